/*
 * Loads the product named in the address, keeps what the guest chooses for it, and leads back to
 * where the guest came from. Each new address clears the product and starts follow, which calls
 * load at once and again after each change of the menu or return of the connection. Choices,
 * amount, typed price and tab are signals tied to the address and not to the product's data, so
 * they outlast such reloads. The questions are computed from both, which applies old choices to
 * new data.
 */
import { Component, computed, inject, linkedSignal, Signal, WritableSignal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
import { concat, map, merge, Observable, of, startWith, switchMap } from 'rxjs';
import { ContentType, ItemTagType, WebShopMode } from '../../core/enumerations';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { localised } from '../../core/language/current-locale';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { CoreLogService } from '../../core/log/core-log.service';
import { fillPlain } from '../../core/markup/fill';
import { DrawingPipe, MarkupPipe } from '../../core/markup/markup.pipe';
import { CoreImageDirective } from '../../core/pictures/core-image.directive';
import { FailedPicture } from '../../core/pictures/failed-picture';
import { CoreUtils } from '../../core/utilities/core-utils';
import { SwipeDirective } from '../../core/views/swipe.directive';
import { StarBarComponent } from '../../core/widgets/star-bar.component';
import { FavoritebuttonComponent } from '../../content/opinions/favorite-button.component';
import { RatingDialogService } from '../../content/opinions/rating-dialog.service';
import { EmptyPageComponent } from '../../core/widgets/empty-page.component';
import { SubheaderComponent } from '../../shell/page/subheader.component';
import { PlavoService } from '../../shell/product/plavo.service';
import { injectSwipeBack } from '../../shell/routing/inject-swipe-back';
import { RouterHelperService } from '../../shell/routing/router-helper.service';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';
import { ProductBaseUnit } from '../../store/models/product';
import { WebshopService } from '../../webshop/order/webshop.service';
import { BuyBarComponent } from './buy-bar.component';
import { ChosenExtras, createChoiceExtras } from './extra-choices';
import { ExtraChoicesComponent } from './extra-choices.component';
import { MenudetailService } from './menudetail.service';
import {
  ProductDetailHeaderGroup,
  ProductDetailViewModel,
  TradeFacts,
} from './product-detail-view-model';
import { ProductInformationComponent } from './product-information.component';
import { VoucherAmountComponent } from './voucher-amount.component';

const { Additives, Allergens, eCommerce } = ProductDetailHeaderGroup;
/**
 * Neighbouring groups from this list become one tab. For a description followed by additives and
 * allergens, tabs keeps the description and the additives, and the allergens are dropped as a tab
 * of their own.
 */
const labelling = [Additives, Allergens, eCommerce];

/**
 * These are functions so that the name is looked up in the current language at each use. An
 * unlisted number gives undefined, which baseUnit logs, whereas the empty name means that there is
 * no unit and is no error.
 */
const unitNames: Record<number, (() => string) | undefined> = {
  [ProductBaseUnit.NONE]: () => '',
  [ProductBaseUnit.PIECE]: () => localised('Stk', 'pc'),
  [ProductBaseUnit.LITER]: () => 'l',
  [ProductBaseUnit.KILO]: () => 'kg',
};

/** One product, which the guest puts together here and buys. */
@Component({
  selector: 'menudetail',
  imports: [
    BuyBarComponent,
    CoreImageDirective,
    DrawingPipe,
    EmptyPageComponent,
    ExtraChoicesComponent,
    FavoritebuttonComponent,
    LangKeyDirective,
    MarkupPipe,
    ProductInformationComponent,
    StarBarComponent,
    SubheaderComponent,
    SwipeDirective,
    VoucherAmountComponent,
  ],
  providers: [MenudetailService],
  templateUrl: './menu-detail.component.html',
  styleUrl: './menu-detail.component.scss',
})
export class MenuDetailComponent {
  private readonly log = inject(CoreLogService);
  private readonly menudetailService = inject(MenudetailService);
  private readonly ratingDialog = inject(RatingDialogService);
  private readonly route = inject(ActivatedRoute);
  private readonly router = inject(Router);
  private readonly routerHelper = inject(RouterHelperService);
  private readonly snackBar = inject(SnackBarService);
  private readonly webshop = inject(WebshopService);
  protected readonly language = inject(CoreLanguageService);

  protected readonly contentType = ContentType.sub_Product;
  protected readonly groups = ProductDetailHeaderGroup;
  protected readonly ItemTagType = ItemTagType;
  /**
   * One empty map can serve as the start for every product, because changeCount builds a new map
   * and does not write to the old one.
   */
  protected readonly nothing: ChosenExtras = new Map();
  protected readonly isPlavo = inject(PlavoService).isActive;
  private readonly environment = inject(CoreCOMService).environment;
  protected readonly isOnline = this.environment.networkInformation.isOnline;

  /**
   * A missing parameter becomes 0, since Number(null) is 0. Every emission creates a new object,
   * which is what makes the signals from perProduct start again.
   */
  private readonly address$ = this.route.paramMap.pipe(
    map((parameters) => ({
      activeItemGroupId: Number(parameters.get('activeItemGroupId')),
      productId: Number(parameters.get('productId')),
      locationId: Number(parameters.get('locationId')),
    })),
  );
  /**
   * The route's parameters are there on subscription, so the address never has to be undefined. If
   * they were not, toSignal would throw.
   */
  private readonly address = toSignal(this.address$, { requireSync: true });
  protected readonly locationId = computed(() => this.address().locationId);

  protected readonly isVoucherMode = computed(
    () => this.webshop.getServiceMode() === WebShopMode.Webvoucher,
  );

  /** Undefined while it loads, null when there is no such product. */
  protected readonly product: Signal<ProductDetailViewModel | null | undefined> = toSignal(
    this.address$.pipe(
      switchMap(({ locationId, productId }) =>
        concat(of(undefined), this.follow(locationId, productId)),
      ),
    ),
  );
  /** Name and picture, shown until the product has loaded. */
  private readonly preview = toSignal(
    this.address$.pipe(
      switchMap(({ locationId, productId }) =>
        // A failure is reported by the load of the whole product.
        this.menudetailService.GetPreview(locationId, productId).catch(() => undefined),
      ),
    ),
  );
  /**
   * The preview fills in both while the product is loading and when it turns out to be null.
   */
  protected readonly label = computed(() => (this.product() ?? this.preview())?.label);
  /**
   * This follows the product but can also be written, so a new rating shows immediately. The next
   * product data that arrives replaces it.
   */
  protected readonly rate = linkedSignal(() => this.product()?.rate ?? 0);

  // The guest's choices survive a reload of the product's data. Another product starts afresh.
  protected readonly chosenExtras = this.perProduct(this.nothing);
  protected readonly buyAmount = this.perProduct(1);
  protected readonly variablePriceInputValue = this.perProduct('');
  protected readonly currentProductSettingIndex = this.perProduct(0);

  /**
   * There are no questions while the product loads. The choices are kept by question and extra,
   * not by object, so they find their place again in reloaded data.
   */
  protected readonly choiceExtras = computed(() =>
    createChoiceExtras(this.product()?.productExtraItems ?? [], this.chosenExtras()),
  );

  /** All labelling shares the tab of its first group. */
  protected readonly tabs = computed(() =>
    (this.product()?.productHeaderGroups ?? []).filter(
      ({ id }, index, groups) =>
        !(labelling.includes(id) && labelling.includes(groups[index - 1].id)),
    ),
  );
  /**
   * A reload may leave fewer tabs than before, and then the index points past the end and the
   * first tab is used. At least one tab has to exist when this is read.
   */
  protected readonly currentGroup = computed(
    () => (this.tabs()[this.currentProductSettingIndex()] ?? this.tabs()[0]).id,
  );

  protected readonly imagePhoto = computed(() => (this.product() ?? this.preview())?.imagePhoto);
  protected readonly failedPhoto = new FailedPicture();

  /** Caffeine, alcohol, and the price by which products compare. */
  protected readonly facts = computed(() => {
    // This may be read only once the product has loaded. As a computed value it does not run
    // before that.
    const { eCommerce, basePrice } = this.product()!;
    if (!eCommerce) {
      return [];
    }
    // A value of 0 makes its entry false, and the filter at the end removes it together with an
    // empty price per unit.
    const { item_caffeine, item_alcohol } = eCommerce;
    const text = (key: string, value: number) => fillPlain(this.language.value(key), { value });
    return [
      item_caffeine > 0 && `${text('phProductDetail_Caffeine_Content', item_caffeine)} mg`,
      item_alcohol > 0 && `${text('phProductDetail_Alcohol_Content', item_alcohol)} % Vol.`,
      this.baseUnit(eCommerce, basePrice),
    ].filter((fact) => !!fact);
  });
  protected readonly SwiperNavigateBack = injectSwipeBack(() => void this.navigateBack());

  protected isLabelling(group: ProductDetailHeaderGroup): boolean {
    return labelling.includes(group);
  }

  protected async openRateModel({ productId, label }: ProductDetailViewModel): Promise<void> {
    const { stars } = await this.ratingDialog.openRating({
      contentId: productId,
      contentType: ContentType.sub_Product,
      title: label,
    });
    // Without stars in the dialog's result, the shown rating stays as it is.
    if (stars !== undefined) {
      this.rate.set(stars);
    }
  }

  protected swipeLeftHandler(): void {
    const { length } = this.tabs();
    // With three tabs the index stops at 2, so swiping on at the last tab changes nothing.
    this.currentProductSettingIndex.update((index) => Math.min(index + 1, length - 1));
  }

  protected swipeRightHandler(): void {
    if (this.currentProductSettingIndex() > 0) {
      this.currentProductSettingIndex.update((index) => index - 1);
    } else {
      // On the first tab there is nothing further to the left, so the same gesture leaves the
      // page.
      this.SwiperNavigateBack();
    }
  }

  /** The list opens again on the group that the guest came from. Vouchers have no list. */
  protected async navigateBack(): Promise<void> {
    const isVoucher = this.webshop.getServiceMode() === WebShopMode.Webvoucher;
    const { useBrowserHistory } = this.route.snapshot.data;
    // A voucher page whose route asks for the browser history takes the common way below instead.
    if (isVoucher && !useBrowserHistory) {
      await this.leaveVoucher();
      return;
    }
    // A remembered group wins over the one in the address. Since 0 counts as not remembered, the
    // address is used then too.
    const group =
      this.routerHelper.getRouteTargetData('activeItemGroupId') || this.address().activeItemGroupId;
    if (!isVoucher) {
      // The group is stored before the navigation, so that the list can find it when it opens.
      this.routerHelper.setRouteTargetDataByKey('activeItemGroupId', group);
    }
    // Group 3 gives "/menu/3" as the target, and without a group it is the overview of groups.
    this.routerHelper.navigateBackOr(group > 0 ? `/menu/${group}` : '/menugroup');
  }

  /** Goes back to the step of the order that leads to the voucher's page. */
  private async leaveVoucher(): Promise<void> {
    try {
      const hasSingleLocation = await this.webshop.HasSingleLocation(WebShopMode.Webvoucher);
      const { is_vouchercharge_enabled } = await this.webshop.getWebshopSettingsDataModel();
      // With one location and no sale of credit, neither the choice of location nor the credit
      // page was a step, so the services come next. One location with credit gives
      // "/vouchercredit", and several give "/menulocation" whatever the credit setting is.
      const isServiceNext = hasSingleLocation && !is_vouchercharge_enabled;
      if (!isServiceNext) {
        // This has to be set before the navigation starts, so that the screen it leads to finds
        // the value. The services do not get it.
        this.routerHelper.setRouteTargetDataByKey('useBrowserHistory', false);
      }
      const formerScreen = hasSingleLocation ? '/vouchercredit' : '/menulocation';
      // The voucher's entry in the history is replaced, so the browser's back button does not
      // return to it from the former step.
      await this.router.navigateByUrl(isServiceNext ? '/menuservice' : formerScreen, {
        replaceUrl: true,
      });
    } catch (error) {
      const text = '_webShopService.HasSingleLocation';
      this.log.error('MenuDetailComponent.navigateBack', text, error);
      this.snackBar.showFailure();
    }
  }

  /** "5,80 € / 1l" */
  private baseUnit({ item_base_unit_id, item_base_factor }: TradeFacts, basePrice: number): string {
    // A price of 5 for 0.7 litres gives about 7.14 for one litre. The factor is the quantity that
    // the base price buys.
    const unit = unitNames[item_base_unit_id]?.();
    if (unit === undefined) {
      const text = 'unknown item_base_unit';
      // An unknown unit is only logged. The result is then an empty text, and facts leaves it out
      // while the other facts still show.
      this.log.error('MenuDetailComponent.baseUnit', text, item_base_unit_id);
    }
    const price = CoreUtils.pricePerUnit(basePrice, item_base_factor);
    // The check for a finite number keeps a price that cannot be calculated off the page. The
    // empty name of NONE is falsy and ends in the empty text as well.
    return unit && Number.isFinite(price) ? `${this.webshop.formatCurrency(price)} / 1${unit}` : '';
  }

  private perProduct<T>(start: T): WritableSignal<T> {
    // The source alone triggers the restart: the computation ignores its value and returns the
    // start. Between two addresses the signal can be written like any other.
    return linkedSignal({ source: this.address, computation: () => start });
  }

  /** Reloads the product after each change and when the device comes online. */
  private follow(location: number, id: number): Observable<ProductDetailViewModel | null> {
    const { menudetailService } = this;
    // The three sources only say that something has changed, and their values are not used. The
    // empty first value starts the initial load without waiting for one of them. If another signal
    // arrives during a load, switchMap ignores the older result, so a slow answer cannot overwrite
    // a newer one.
    return merge(
      menudetailService.ProductObserveChanges(location),
      menudetailService.MenuSettingObserveChanges,
      this.environment.events.online,
    ).pipe(
      startWith(undefined),
      switchMap(() => this.load(location, id)),
    );
  }

  /** When the load fails, the shown product stays, and the guest has not asked for another. */
  private async load(location: number, id: number): Promise<ProductDetailViewModel | null> {
    try {
      // The await is needed for the catch below to see a rejected promise. A rejection that got
      // out would end the stream, and later changes would no longer reload the product.
      return await this.menudetailService.GetProductDetailById(location, id);
    } catch (error) {
      const tag = 'MenuDetailComponent.reloadDataAndRender';
      this.log.error(tag, 'GetProductDetailById', error);
      // A new address sets the product to undefined first, so what is found here belongs to the
      // same address. Returning the same object leaves the signal unchanged, and the guest notices
      // nothing.
      const shown = this.product();
      if (!shown) {
        this.snackBar.showFailure();
      }
      // With nothing to keep, null ends the loading state, and the page then looks as it does for
      // a product that does not exist. The next change or online event tries again.
      return shown ?? null;
    }
  }
}
