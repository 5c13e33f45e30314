import {
  afterRenderEffect,
  Component,
  computed,
  ElementRef,
  inject,
  resource,
  viewChild,
} from '@angular/core';
import { ItemTagStatus, ItemTagType, WebShopMode } from '../../core/enumerations';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { CoreLogService } from '../../core/log/core-log.service';
import { ArticleCardComponent, ArticleCardOptions } from '../../menu/card/article-card.component';
import { MenuService } from '../../menu/list/menu.service';
import { WebshopService } from '../order/webshop.service';

const shownAtOnce = 3;

/** What goes well with the basket. Read once, so that no card moves away under a second tap. */
@Component({
  selector: 'qd-basketrecommendations',
  imports: [ArticleCardComponent, LangKeyDirective],
  template: `
    @let found = recommendationProducts.value();
    @if (found && found.products.length) {
      <h2 langkey="phWebshop_Recommendation_Title"></h2>
      <div #cards>
        @for (product of found.products; track product.id) {
          <qd-articlecard
            [product]="product"
            [options]="ArticleCardConfig()"
            [itemTagType]="found.itemTagType"
          />
        }
      </div>
    }
  `,
  styles: `
    h2 {
      margin: var(--space-6) 0 var(--space-3);
      font: var(--type-name);
      font-size: 19px;
    }
    div {
      position: relative;
      display: grid;
      grid-auto-rows: max-content;
      gap: 10px;
      overflow-y: auto;
      scrollbar-width: thin;
    }
  `,
})
export class BasketRecommendationsComponent {
  private readonly log = inject(CoreLogService);
  private readonly menu = inject(MenuService);
  private readonly webshop = inject(WebshopService);
  private readonly cards = viewChild<ElementRef<HTMLElement>>('cards');

  protected readonly ArticleCardConfig = computed((): ArticleCardOptions => ({
    allowAddingToBasket: this.webshop.getServiceMode() !== WebShopMode.Viewing,
  }));
  protected readonly recommendationProducts = resource({
    params: computed(() => this.webshop.locationID ?? undefined),
    loader: ({ params: location }) => this.load(location).catch((error) => this.note(error)),
  });

  constructor() {
    afterRenderEffect((onCleanup) => {
      const column = this.cards()?.nativeElement;
      const firstHidden = column?.children[shownAtOnce] as HTMLElement | undefined;
      if (column && firstHidden) {
        const observer = new ResizeObserver(() => {
          column.style.maxHeight = `${firstHidden.offsetTop - 8}px`;
        });
        observer.observe(firstHidden);
        onCleanup(() => observer.disconnect());
      }
    });
  }

  private async load(location: number) {
    const ids = this.webshop.recommendationProductIds;
    if (!ids.length) {
      return undefined;
    }
    const tags = await this.menu.GetItemTags().catch((error) => this.note(error));
    const likeIds = tags?.itemTags
      .filter(({ itemTagStatus }) => itemTagStatus === ItemTagStatus.like)
      .map(({ id }) => id);
    const products = await this.menu.GetProductsByProductIds(
      location,
      ids,
      tags?.itemTags,
      likeIds,
    );
    return {
      products: products.sort((a, b) => b.amountOfLikedTags - a.amountOfLikedTags),
      itemTagType: tags?.itemTagType ?? ItemTagType.Text,
    };
  }

  /** The basket does without them. */
  private note(error: unknown): undefined {
    this.log.error('BasketComponent.initialShippingCartData', 'recommendationProducts', error);
  }
}
