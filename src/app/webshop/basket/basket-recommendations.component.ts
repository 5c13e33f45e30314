/*
 * Loads the products recommended for the basket and shows them as cards in a column that scrolls
 * after the third. The path runs from the webshop's product ids through `ids`, which settles on
 * one list, to a resource that fetches tags first and products second. After rendering, an effect
 * measures the cards and limits the height of the column. A failed request ends in `note`, so an
 * error costs at most the recommendations or their tags.
 */
import {
  afterRenderEffect,
  Component,
  computed,
  ElementRef,
  inject,
  linkedSignal,
  resource,
  viewChild,
} from '@angular/core';
import { ItemTagStatus, ItemTagType, WebShopMode } from '../../core/enumerations';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { CoreLogService } from '../../core/log/core-log.service';
import { ArticleCardComponent, ArticleCardOptions } from '../../menu/card/article-card.component';
import { MenuService } from '../../menu/list/menu.service';
import { WebshopService } from '../order/webshop.service';

/**
 * Also serves as an index: `children[3]` is the fourth card, the first to be hidden.
 */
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
  /**
   * Undefined until there are products, because the template creates the column only then.
   */
  private readonly cards = viewChild<ElementRef<HTMLElement>>('cards');

  protected readonly ArticleCardConfig = computed((): ArticleCardOptions => ({
    allowAddingToBasket: this.webshop.getServiceMode() !== WebShopMode.Viewing,
  }));
  /** Keeps the first list that is not empty: at a table the lines arrive later, from the hub. */
  private readonly ids = linkedSignal<readonly number[], readonly number[] | undefined>({
    source: () => this.webshop.recommendationProductIds,
    // Undefined keeps the resource from loading. With [], then [7, 9], then [9], the result is
    // undefined, [7, 9] and again [7, 9].
    computation: (ids, previous) => previous?.value ?? (ids.length ? ids : undefined),
  });
  protected readonly recommendationProducts = resource({
    params: this.ids,
    loader: ({ params: ids }) => this.load(ids).catch((error) => this.note(error)),
  });

  constructor() {
    // Positions exist only after rendering, so this cannot be an ordinary computed value. It runs
    // again when the column appears.
    afterRenderEffect((onCleanup) => {
      const column = this.cards()?.nativeElement;
      // With three cards or fewer this is undefined, and the column keeps its natural height.
      const firstHidden = column?.children[shownAtOnce] as HTMLElement | undefined;
      if (column && firstHidden) {
        const observer = new ResizeObserver(() => {
          // `offsetTop` counts from the column because that is positioned. Three cards of 100px
          // with gaps of 10px put the fourth at 330, so the limit is 322, just below the third
          // card's end at 320.
          column.style.maxHeight = `${firstHidden.offsetTop - 8}px`;
        });
        // An observer also reports once at the start, which sets the first height without a
        // resize.
        observer.observe(firstHidden);
        onCleanup(() => observer.disconnect());
      }
    });
  }

  private async load(ids: readonly number[]) {
    const location = this.webshop.locationID!;
    // Tags are optional. If they fail, the products are still requested, without tags or liked
    // ids, and the type falls back to `Text`.
    const tags = await this.menu.GetItemTags().catch((error) => this.note(error));
    const likeIds = tags?.itemTags
      .filter(({ itemTagStatus }) => itemTagStatus === ItemTagStatus.like)
      .map(({ id }) => id);
    // A failure here is not caught in this method; it reaches the loader, which then yields
    // undefined.
    const products = await this.menu.GetProductsByProductIds(
      location,
      ids,
      tags?.itemTags,
      likeIds,
    );
    // Most liked tags first: amounts 0, 2, 1 become 2, 1, 0. Equal amounts keep the order in which
    // the service returned them.
    return {
      products: products.sort((a, b) => b.amountOfLikedTags - a.amountOfLikedTags),
      itemTagType: tags?.itemTagType ?? ItemTagType.Text,
    };
  }

  /** Logs the failure; the basket is shown without recommendations. */
  private note(error: unknown): undefined {
    this.log.error('BasketComponent.initialShippingCartData', 'recommendationProducts', error);
  }
}
