/*
 * Joins the group bar, the product list and the basket, and starts whatever the guest opens from
 * here. Products, basket lines and typed coupons are each given a callback from wayBack, which
 * holds the scroll position and leads to a new menu at the same place. The groups are kept in a
 * signal that only filterBy renews, after it has changed the tags in the service. The filter
 * dialog opens on the guest's wish or, when it is forced, by a timer shortly after the menu
 * appears.
 */
import { Component, computed, inject, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { timer } from 'rxjs';
import { InlineSVGDirective } from '../../../core/icons/inline-svg.directive';
import { LangKeyDirective } from '../../../core/language/lang-key.directive';
import { SOTBasketProductViewModel } from '../../service/models/basket-line';
import { SOTItemGroupViewModel } from '../../service/models/item-group-view-model';
import { SOTAdvertisementViewModel } from '../../service/models/media-view-models';
import { SOTProductViewModel } from '../../service/models/product-view-model';
import { SOTMenuEntry } from '../../service/models/recipe-linking-view-model';
import { SOTPricePipe } from '../../service/sot-price.pipe';
import { SOTService } from '../../service/sot.service';
import { startDraft } from '../extras/product-draft';
import { showProductRecommendations } from '../extras/recommend';
import { controlName } from '../widgets/control-names';
import { LangCall } from '../widgets/lang-call.component';
import { ProcessCardComponent } from '../widgets/process-card.component';
import { SOTScrollerComponent } from '../widgets/sot-scroller.component';
import { itemTagSettings } from '../widgets/display-settings';
import { BannerComponent } from './banner.component';
import { BasketLineComponent } from './basket-line.component';
import { enterCoupon } from './coupon-entry';
import { GroupBarComponent } from './group-bar.component';
import { ProductListComponent } from './product-list.component';

/** Milliseconds for which the menu is seen before a forced filter opens over it. */
const forcedFilterDelay = 500;

/** Where the guest fills the basket. It is created anew on every return. */
@Component({
  selector: 'sot-menu',
  imports: [
    BannerComponent,
    BasketLineComponent,
    GroupBarComponent,
    InlineSVGDirective,
    LangCall,
    LangKeyDirective,
    ProcessCardComponent,
    ProductListComponent,
    SOTPricePipe,
    SOTScrollerComponent,
  ],
  host: { class: 'sot-columns' },
  templateUrl: './menu.component.html',
  styleUrl: './menu.component.scss',
})
export class MenuComponent {
  protected readonly sot = inject(SOTService);
  private readonly list = viewChild.required(ProductListComponent);

  protected readonly controlName = controlName;
  /**
   * Read once, while the menu is created. Without a buffer the list starts at its top.
   */
  protected readonly startPosition =
    this.sot.GetAndClearMenuComponentBuffer()?.scroll_position ?? 0;
  /**
   * Holds the groups as they were when read and doesn't follow the filter by itself, so filterBy
   * has to read them again.
   */
  protected readonly itemGroups = signal(this.sot.GetItemGroups());
  protected readonly selectedTags = this.sot.GetProductTagFilter;
  protected readonly tagSettings = itemTagSettings(this.sot);
  protected readonly basket = this.sot.GetBasket();
  protected readonly processCard = this.sot.currentCard;
  protected readonly useCoupon = this.sot.GetSettings().use_coupons;
  protected readonly is_basket_empty = computed(() => this.basket.getCount() === 0);

  constructor() {
    // Without an argument, takeUntilDestroyed works only in an injection context, so this has to
    // be set up during construction. It stops the timer when the guest leaves within the half
    // second, and no filter then opens over the next screen.
    timer(forcedFilterDelay)
      .pipe(takeUntilDestroyed())
      .subscribe(() => {
        const { isItemTagEnabled, isItemtagForced } = this.tagSettings;
        // The menu is created anew on every return and the timer runs each time. Once
        // getForceTagFilterClosed is true, the filter no longer opens by itself.
        if (isItemTagEnabled && isItemtagForced && !this.sot.getForceTagFilterClosed()) {
          void this.openFilterTagDialog();
        }
      });
  }

  protected navigationByAdvertisement({ item_group_id }: SOTAdvertisementViewModel): void {
    const group = this.itemGroups().find(({ id }) => id === item_group_id);
    if (group) {
      this.list().scrollToItemGroup(group);
    } else if (item_group_id > 0) {
      // An id of zero or less counts as no target and is passed over silently. A positive one is
      // logged when its group isn't in the current list.
      this.sot.coreLogService.error(
        'MenuComponent.navigationByAdvertisement',
        'adv item_group_id not found in item groups',
        item_group_id,
      );
    }
  }

  protected openProduct(product: SOTMenuEntry, group: SOTItemGroupViewModel): void {
    // The way back is made before the product opens, while the list is still there to tell its
    // position.
    void this.sot.OpenProduct(product, group, null, this.wayBack());
  }

  protected addToBasket(product: SOTProductViewModel, group: SOTItemGroupViewModel): void {
    // Merges the draft just as startDraft made it, without a screen for choices. Whether a product
    // may take this short way isn't checked here; the product list has canAddDirectlytoCart for
    // that.
    this.basket.merge(startDraft(this.sot, product).tempBasket);
    showProductRecommendations(this.sot, group, this.tagSettings.isItemTagEnabled);
  }

  protected editProduct(line: SOTBasketProductViewModel): void {
    const copy = this.basket.getProductForEdit(line);
    if (copy) {
      void this.sot.OpenEditBasketProduct(copy, this.wayBack());
    }
  }

  protected goToCheckout(): void {
    if (!this.is_basket_empty()) {
      void this.sot.GoToCheckout();
    }
  }

  protected openCancelDialog(): void {
    this.sot.OpenOrderCancelDialog(true);
  }

  protected AddCoupon(): void {
    // A typed coupon needs the way back because enterCoupon calls it in several cases: when the
    // guest gives up, after a refused code that isn't tried again, and once the product has been
    // shown.
    if (this.sot.GetSettings().scan_coupons) {
      void this.sot.GoToCouponScan();
    } else {
      enterCoupon(this.sot, this.wayBack());
    }
  }

  protected async openFilterTagDialog(): Promise<void> {
    const tags = await this.sot.openProductTagFilterDialog();
    // An answer that isn't a list leaves the filter as it was. An empty list is a choice as well
    // and clears it.
    if (Array.isArray(tags)) {
      this.filterBy(tags);
    }
  }

  protected resetTagFilter(): void {
    this.filterBy([]);
  }

  /** A new choice shows the list from its top; the same one leaves it where it is. */
  private filterBy(tags: number[]): void {
    // The order of the tags doesn't matter: with 3 and 7 chosen, [7, 3] ends here, while [3] and
    // [3, 8] go on. Going on with the same choice would give the product list a new array, and it
    // would jump to its top.
    const chosen = new Set(this.selectedTags());
    if (chosen.size === tags.length && tags.every((id) => chosen.has(id))) {
      return;
    }
    // The tags must be set before the groups are read, or the list would still show the old
    // choice.
    this.sot.SetProductTagFilter(tags);
    this.itemGroups.set(this.sot.GetItemGroups());
  }

  /** Leads to the menu as it is scrolled now, unless the order has ended by then. */
  private wayBack(): () => void {
    const { sot } = this;
    // Read now and not in the callback, because this menu and its list are gone by the time the
    // guest returns.
    const position = this.list().scroll_position;
    return sot.whileThisOrder(() => sot.GoToMenu(null, position));
  }
}
