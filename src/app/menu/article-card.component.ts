/*
 * Works out what one card in a product list shows and what a tap on it does. The product, the
 * list's options and the webshop feed computed signals for the picture, the price and the reason
 * why it cannot be ordered. That reason in turn decides whether the page may be opened and whether
 * the product may be added at once. Taps on the plus line up in a signal, and the call of the
 * first one works through them. When adding fails, the queue is emptied and the product page is
 * opened instead, if that is allowed.
 */
import { Component, computed, DestroyRef, inject, input, signal } from '@angular/core';
import { Router } from '@angular/router';
import { ContentType, ItemTagType } from '../core/enumerations';
import { InlineSVGDirective } from '../core/icons/inline-svg.directive';
import { CoreLanguageService } from '../core/language/core-language.service';
import { CoreLogService } from '../core/log/core-log.service';
import { DrawingPipe } from '../core/markup/markup.pipe';
import { CoreImageDirective } from '../core/pictures/core-image.directive';
import { photoPath } from '../core/pictures/image-path';
import { WebshopService } from '../webshop/webshop.service';
import { ArticleDescriptionComponent } from './article-description.component';
import { ArtikleLabelHeightDirective } from './artikle-label-height.directive';
import { flyToBasket } from './fly-to-basket';
import { ProductDetailsHelperService } from './product-details-helper.service';
import { defaultExtras } from './product-extras';
import type { ProductViewModel } from './product-view-model';

export interface ArticleCardOptions {
  /** Whether what is out of stock can be ordered all the same. */
  checkAvailability?: boolean;
  /** Whether products without extras go into the basket at once. */
  allowAddingToBasket?: boolean;
  /**
   * True when left out. A product that cannot be ordered keeps its page closed whatever is set
   * here.
   */
  allowViewingDetails?: boolean;
}

/** A product in a list: a tap opens its page, a tap on the plus puts it into the basket. */
@Component({
  selector: 'qd-articlecard',
  imports: [
    ArticleDescriptionComponent,
    ArtikleLabelHeightDirective,
    CoreImageDirective,
    DrawingPipe,
    InlineSVGDirective,
  ],
  host: { '[class.text-only]': '!imagePhoto()', '[class.out]': '!!unavailableText()' },
  templateUrl: './article-card.component.html',
  styleUrl: './article-card.component.scss',
})
export class ArticleCardComponent {
  private readonly destroyRef = inject(DestroyRef);
  private readonly log = inject(CoreLogService);
  private readonly router = inject(Router);
  private readonly productDetails = inject(ProductDetailsHelperService);
  private readonly webshop = inject(WebshopService);
  protected readonly language = inject(CoreLanguageService);
  protected readonly ItemTagType = ItemTagType;

  readonly product = input.required<ProductViewModel>();
  readonly options = input<ArticleCardOptions>({});
  readonly itemTagType = input(ItemTagType.Text);
  /** The item group that the product page belongs to; -1 for none. */
  readonly itemGroupId = input(-1);

  /** A picture that cannot be loaded gives way to the description until there is a newer one. */
  protected readonly failedPhoto = signal('');
  /**
   * Compares paths instead of keeping a flag, so that a path other than the failed one gets its
   * own try. Without a picture the path is "", and so is the result, whatever failed before.
   */
  protected readonly imagePhoto = computed(() => {
    const { model } = this.product();
    const path =
      model.last_image_update_at_hms > -1
        ? photoPath(ContentType.sub_Product, model.product_id, model)
        : '';
    return path === this.failedPhoto() ? '' : path;
  });

  /** Why the product cannot be ordered now; "" when it can. */
  protected readonly unavailableText = computed(() => {
    const { availible, schadule_hint, model } = this.product();
    const { checkAvailability = true } = this.options();
    // With the check turned off, the webshop's stock is not asked and the product counts as in
    // stock.
    const isInStock = !checkAvailability || this.webshop.isProductAvailable(model.product_id);
    // The hint is for a product that is not availible. One that is merely out of stock gets the
    // general text even if it has a hint, and so does an empty hint.
    return availible && isInStock
      ? ''
      : (!availible && schadule_hint) || this.language.value('phArticleCard_ArticleUnavailable');
  });
  protected readonly canView = computed(
    () => (this.options().allowViewingDetails ?? true) && !this.unavailableText(),
  );
  /**
   * Extras must be known to be absent: an undefined hasExtras does not count as false.
   */
  protected readonly isAddToCartTemplate = computed(
    () =>
      (this.options().allowAddingToBasket ?? true) &&
      this.product().model.hasExtras === false &&
      !this.unavailableText(),
  );
  protected readonly address = computed(() => {
    const { id, location } = this.product();
    return `/menudetail/${this.itemGroupId()}/${id}/${location}`;
  });

  protected readonly price = computed(() => {
    const { includeDeposit } = this.webshop;
    const prices = this.webshop.pricesOf(this.product().model);
    const { priceWithExtras: standart, discountPriceWithExtras: final, deposit = 0 } = prices;
    const shown = (amount: number) =>
      this.webshop.formatCurrency(includeDeposit ? amount + deposit : amount);
    // Both amounts get the same deposit, so they are compared without it. With 10 and 8, a deposit
    // of 0.25 and includeDeposit, the card shows 8.25 and 10.25; with equal prices standart stays
    // empty.
    return {
      final: shown(final),
      standart: standart > final ? shown(standart) : '',
      depositKey:
        deposit > 0 && (includeDeposit ? 'phWebshop_includeDeposit' : 'phWebshop_plusDeposit'),
    };
  });

  /**
   * The first tap is the one being answered. The list is replaced, not changed in place, since the
   * signal would not notice a push.
   */
  private readonly taps = signal<readonly MouseEvent[]>([]);
  protected readonly isAdding = computed(() => this.taps().length > 0);

  protected viewDetails(event?: Event): void {
    event?.preventDefault();
    if (this.canView()) {
      void this.router.navigateByUrl(this.address());
    }
  }

  /**
   * Every tap is one more piece. The taps wait for each other, so that a guest is asked for the age
   * only once.
   */
  protected async addToCart(tap: MouseEvent): Promise<void> {
    this.taps.update((taps) => [...taps, tap]);
    // A longer list means that an earlier call is still in its loop and will answer this tap, too.
    // Three quick taps make one call with three rounds.
    if (this.taps().length > 1) {
      return;
    }
    while (this.isAdding()) {
      if (await this.addOne()) {
        flyToBasket(this.taps()[0]);
        this.taps.update(([, ...others]) => others);
      } else {
        // Taps that still wait are dropped as well, which also ends the loop.
        this.taps.set([]);
        this.viewDetails();
      }
    }
  }

  /**
   * Failures become false instead of a rejection, which would leave the tap in the list and make
   * later taps return unanswered.
   */
  private async addOne(): Promise<boolean> {
    const { id, location, model } = this.product();
    try {
      const details = await this.productDetails.GetProductDetails(model);
      // Awaited here, so that a rejection still lands in the catch below.
      return await this.webshop.addItemToShippingCartAndCheckAge(location, id, {
        extras: defaultExtras(this.webshop.sortiment, details),
        count: 1,
      });
    } catch (error) {
      this.log.error('ArticleCard.addToCart', 'catch', error);
      return false;
    }
  }
}
