import { Component, computed, DestroyRef, inject, input, signal } from '@angular/core';
import { Router } from '@angular/router';
import { ContentType, ItemTagType } from '../../core/enumerations';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { CoreLogService } from '../../core/log/core-log.service';
import { CoreImageDirective } from '../../core/pictures/core-image.directive';
import { FailedPicture } from '../../core/pictures/failed-picture';
import { photoPath } from '../../core/pictures/image-path';
import { WebshopService } from '../../webshop/order/webshop.service';
import { ArticleDescriptionComponent } from './article-description.component';
import { ArtikleLabelHeightDirective } from './artikle-label-height.directive';
import { flyToBasket } from './fly-to-basket';
import { ProductDetailsHelperService } from '../catalogue/product-details-helper.service';
import { defaultExtras } from '../catalogue/product-extras';
import type { ProductViewModel } from '../catalogue/product-view-model';

export interface ArticleCardOptions {
  /** Whether a product that is out of stock cannot be ordered. */
  checkAvailability?: boolean;
  /** Whether a product without extras goes into the basket at once. */
  allowAddingToBasket?: boolean;
  allowViewingDetails?: boolean;
}

/** A product in a list: a tap opens its page, a tap on the plus puts it into the basket. */
@Component({
  selector: 'qd-articlecard',
  imports: [ArticleDescriptionComponent, ArtikleLabelHeightDirective, CoreImageDirective],
  host: { '[class.text-only]': '!card().imagePhoto', '[class.out]': '!!card().unavailableText' },
  templateUrl: './article-card.component.html',
  styleUrl: './article-card.component.scss',
})
export class ArticleCardComponent {
  private readonly destroyRef = inject(DestroyRef);
  private readonly language = inject(CoreLanguageService);
  private readonly log = inject(CoreLogService);
  private readonly router = inject(Router);
  private readonly productDetails = inject(ProductDetailsHelperService);
  private readonly webshop = inject(WebshopService);
  protected readonly ItemTagType = ItemTagType;

  readonly product = input.required<ProductViewModel>();
  readonly options = input<ArticleCardOptions>({});
  readonly itemTagType = input(ItemTagType.Text);
  /** The item group that the product page belongs to; -1 for none. */
  readonly itemGroupId = input(-1);

  /** A picture that cannot be loaded gives way to the description. */
  protected readonly failedPhoto = new FailedPicture();
  protected readonly isAdding = signal(false);
  /** Taps on the plus that are still to be answered. */
  private taps: MouseEvent[] = [];

  /** One value for all that is shown, since lists have hundreds of cards. */
  protected readonly card = computed(() => {
    const { model, availible, schadule_hint } = this.product();
    const {
      checkAvailability = true,
      allowAddingToBasket = true,
      allowViewingDetails = true,
    } = this.options();
    const isAvailable = !checkAvailability || this.webshop.isProductAvailable(model.product_id);
    const isOffered = availible && isAvailable;
    const hint = availible ? '' : schadule_hint;

    const { includeDeposit } = this.webshop;
    const prices = this.webshop.pricesOf(model);
    const { priceWithExtras, discountPriceWithExtras } = prices;
    // The extras that always come with the product bring their deposit, too.
    const deposit = Math.max(prices.deposit ?? 0, prices.depositWithExtras ?? 0);
    const shown = (amount: number) =>
      this.webshop.formatCurrency(includeDeposit ? amount + deposit : amount);
    const depositKey = includeDeposit ? 'phWebshop_includeDeposit' : 'phWebshop_plusDeposit';
    return {
      imagePhoto: this.imagePhoto(),
      finalPrice: shown(discountPriceWithExtras),
      standartPrice: priceWithExtras > discountPriceWithExtras ? shown(priceWithExtras) : '',
      depositText: deposit > 0 ? this.text(depositKey) : '',
      unavailableText: isOffered ? '' : hint || this.text('phArticleCard_ArticleUnavailable'),
      canView: isOffered && allowViewingDetails,
      isAddToCartTemplate: isOffered && allowAddingToBasket && model.hasExtras === false,
    };
  });

  protected get address(): string {
    const { id, location } = this.product();
    return `/menudetail/${this.itemGroupId()}/${id}/${location}`;
  }

  protected viewDetails(event?: Event): void {
    event?.preventDefault();
    if (this.card().canView && !this.destroyRef.destroyed) {
      void this.router.navigateByUrl(this.address);
    }
  }

  /**
   * Every tap is one more piece. The taps wait for each other, so that a guest is asked for the age
   * only once.
   */
  protected async addToCart(tap: MouseEvent): Promise<void> {
    this.taps.push(tap);
    if (this.isAdding()) {
      return;
    }
    this.isAdding.set(true);
    while (this.taps.length) {
      if (await this.addOne()) {
        flyToBasket(this.taps.shift()!);
      } else {
        this.taps = [];
        this.viewDetails();
      }
    }
    this.isAdding.set(false);
  }

  private async addOne(): Promise<boolean> {
    const { id, location, model } = this.product();
    try {
      const details = await this.productDetails.GetProductDetails(model);
      return await this.webshop.addItemToShippingCartAndCheckAge(location, id, {
        extras: defaultExtras(this.webshop.sortiment, details),
        count: 1,
      });
    } catch (error) {
      this.log.error('ArticleCard.addToCart', 'catch', error);
      return false;
    }
  }

  private imagePhoto(): string {
    const { model } = this.product();
    const hasPhoto = model.last_image_update_at_hms > -1;
    const path = hasPhoto ? photoPath(ContentType.sub_Product, model.product_id, model) : '';
    return path === this.failedPhoto.path() ? '' : path;
  }

  protected text(key: string): string {
    return this.language.value(key);
  }
}
