/*
 * Works out the order's sums and the prices of products and basket lines from the signals in the
 * order state. The sums are computed signals, so they follow each change of the lines, the place
 * or the tip without being called for. Products and lines are priced on request with the terms
 * that hold at that moment. When discounts or the customer's price level change, the lines are
 * priced again, written back to the state, and the tip is calculated anew.
 */
import { computed, inject, Service } from '@angular/core';
import { VoucherServiceType, WebShopMode } from '../../core/enumerations';
import { CoreLogService } from '../../core/log/core-log.service';
import { CoreUtils } from '../../core/utilities/core-utils';
import { ProductDetailsHelperService } from '../../menu/catalogue/product-details-helper.service';
import {
  calculateBestPricelevel,
  calculateProductPrices,
  ProductPrices,
} from '../../menu/catalogue/product-prices';
import type { ProductDataModel, ProductDetailsDataModel } from '../../store/models/product';
import type { BasketItemViewModel } from '../rules/basket-item';
import {
  createBasketItem,
  discountBasketItem,
  LineTerms,
  priceBasketItem,
  ProductConfiguration,
} from '../rules/basket-line';
import { deliveryFeeFor, sumOf, VatStat, vatStatsOf } from '../rules/basket-sums';
import { OrderState } from './order-state';
import { Tip } from './tip';

export interface Discounts {
  webvoucherDiscount?: number | null;
  userDiscount?: number | null;
}

/** What the order costs, and what a product would cost in it. */
@Service()
export class BasketPrices {
  private readonly log = inject(CoreLogService);
  private readonly state = inject(OrderState);
  private readonly tip = inject(Tip);
  private readonly productDetails = inject(ProductDetailsHelperService);

  /**
   * Kept unrounded so that the total is rounded once, at the end. Adding up from basketSum would
   * round twice.
   */
  private readonly exactSum = computed(() => sumOf(this.state.lines()));
  readonly basketSum = computed(() => CoreUtils.moneyRound(this.exactSum()));
  readonly finalDeliveryFee = computed(() => {
    const { deliveryFee, freeShippingThreshold } = this.state.place();
    const useFreeShipping = this.state.useFreeShipping();
    return deliveryFeeFor(this.basketSum(), {
      deliveryFee,
      freeShippingThreshold,
      useFreeShipping,
    });
  });
  readonly total = computed(() =>
    CoreUtils.moneyRound(this.exactSum() + this.finalDeliveryFee() + this.tip.value()),
  );
  /**
   * A negative minimum is never reached, whatever is in the basket. With a minimum of 25, a sum of
   * 24.99 is too little and 25 is enough; with 0, an empty basket will do.
   */
  readonly isMinimumReached = computed(() => {
    const { minimumOrderValue } = this.state.place();
    return minimumOrderValue >= 0 && this.basketSum() >= minimumOrderValue;
  });
  /**
   * Turns negative once the threshold is passed: a threshold of 30 and a sum of 34.50 give -4.50.
   */
  readonly missingForFreeShipping = computed(
    () => this.state.place().freeShippingThreshold - this.basketSum(),
  );

  getVatStats(): VatStat[] {
    const { lines, locationMwst1 } = this.state;
    return vatStatsOf(lines(), this.finalDeliveryFee(), locationMwst1());
  }

  async getProductPrices(
    product: ProductDataModel,
    withExtras: boolean,
    details: ProductDetailsDataModel | null,
  ): Promise<ProductPrices> {
    // Loads the details only if extras are wanted and the caller has none. Without extras, details
    // that were passed in are ignored.
    if (withExtras && !details) {
      details = await this.productDetails.GetProductDetails(product);
    }
    return this.pricesOf(product, withExtras ? details : null);
  }

  pricesOf(product: ProductDataModel, details: ProductDetailsDataModel | null): ProductPrices {
    const { servicePe, userPe } = this.state;
    const takeAway = this.state.isServiceAusserHaus();
    const prices = calculateProductPrices(
      product,
      takeAway,
      calculateBestPricelevel(product, servicePe(), userPe()),
      this.state.discountPercent(),
      !!details,
      details,
      this.log,
    );
    // The basket takes deposit and VAT from the product, whatever the price level.
    return {
      ...prices,
      deposit: takeAway ? product.dep_ah : product.dep,
      depositWithExtras: takeAway ? product.dep_with_extras_ah : product.dep_with_extras,
      vat: takeAway ? product.vat_ah : product.vat,
    };
  }

  createItem(
    product: ProductDataModel,
    configuration: ProductConfiguration,
    details: ProductDetailsDataModel | undefined,
    useMenuCourse: boolean,
  ): BasketItemViewModel {
    return createBasketItem(product, configuration, details, {
      ...this.terms(),
      useMenuCourse,
    });
  }

  priceItem(line: BasketItemViewModel): void {
    priceBasketItem(line, this.terms());
  }

  /**
   * A discount that is null or left out keeps its present value, while 0 removes it. With a user
   * discount of 10, an empty object changes nothing and a userDiscount of 0 clears it.
   */
  setDiscounts({ webvoucherDiscount, userDiscount }: Discounts): void {
    const { discountPercent, userDiscountPercent, webvoucherDiscountPercent } = this.state;
    // Read before the updates, as they can change the resulting percentage. Lines are touched only
    // if it really differs.
    const before = discountPercent();
    webvoucherDiscountPercent.update((percent) => webvoucherDiscount ?? percent);
    userDiscountPercent.update((percent) => userDiscount ?? percent);
    if (discountPercent() !== before) {
      this.applyDiscount(discountPercent());
    }
  }

  /**
   * A line stays at the price level that it was made at, unless that was of a customer who is gone.
   */
  applyDiscount(percent: number): void {
    const userPe = this.state.userPe();
    // Builds a new array, because a signal that is set to the array it already holds does not
    // notify its readers.
    const discounted = this.state.lines().map((line) => line.with());
    discounted.forEach((line) => {
      // A line made at userPe 3 is priced again once the customer is gone and userPe is null, or
      // when another customer has level 4. A line made without a customer has null here and keeps
      // its price level when someone signs in.
      if (line.userPe !== null && line.userPe !== userPe) {
        this.priceItem(line);
      }
      // Comes after the new pricing, so that a line priced again gets the given percentage like
      // the others.
      discountBasketItem(line, percent);
    });
    this.state.lines.set(discounted);
    this.tip.calculate();
  }

  /**
   * Read afresh on each call, so a line gets the terms of the moment it is priced. The menu course
   * setting is left to createItem, the only one here that needs it.
   */
  private terms(): Omit<LineTerms, 'useMenuCourse'> {
    const { state } = this;
    return {
      servicePe: state.servicePe(),
      userPe: state.userPe(),
      discountPercent: state.discountPercent(),
      isFixed: !state.allowBasketModification(),
      takeAway: state.isServiceAusserHaus(),
      sortiment: state.sortiment(),
      isVoucherCharge:
        state.serviceMode() === WebShopMode.Webvoucher &&
        state.place().voucherServiceType === VoucherServiceType.Charge,
    };
  }
}
