import type { CoreLogService } from '../../core/log/core-log.service';
import { CoreUtils } from '../../core/utilities/core-utils';
import type { ProductDataModel, ProductDetailsDataModel } from '../../store/models/product';

/** Without amounts, the extra is not sold at that price level. */
export interface ProductExtraPrice {
  price?: number;
  deposit?: number;
  discountPrice?: number;
}

/** What a product costs a guest, in currency units. */
export interface ProductPrices {
  /** The price level; none: the product's own price. */
  bestPE: number | null | undefined;
  price: number;
  /** With the extras that always come with the product. */
  priceWithExtras: number;
  deposit: number;
  depositWithExtras: number;
  /** In percent. */
  vat: number;
  discountPrice: number;
  discountPriceWithExtras: number;
  /** By the extra's id. */
  extras: Record<number, ProductExtraPrice>;
}

/** What has no price is not on the menu. */
export function isPriced({ price }: Pick<ProductPrices, 'price'>): boolean {
  return Number.isFinite(price);
}

/**
 * The level that the basket charges: the customer's own goes before the service's, though only
 * where the product knows both.
 */
export function calculateBestPricelevel(
  { prices }: { prices: readonly { pe: number }[] },
  serviceLevel: number | null | undefined,
  customerLevel: number | null | undefined,
): number | undefined {
  const known = (level: number | null | undefined) => prices.find(({ pe }) => pe === level)?.pe;
  const service = known(serviceLevel);
  return service === undefined ? undefined : (known(customerLevel) ?? service);
}

/** Never below the minimum, and never above the amount itself. */
export function applyDiscount(
  amount: number,
  percent: number,
  minimum = 0,
  noDiscount = false,
): number {
  if (noDiscount || percent === 0) {
    return amount;
  }
  const discounted = Math.max((amount * (100 - percent)) / 100, minimum);
  return CoreUtils.moneyRound(Math.min(discounted, amount));
}

/** `takeAway` asks for the deposit and VAT of what leaves the house. */
export function calculateProductPrices(
  product: ProductDataModel,
  takeAway: boolean,
  level: number | null | undefined,
  discountPercent: number,
  withExtras: boolean,
  details: ProductDetailsDataModel | null | undefined,
  log: CoreLogService,
): ProductPrices {
  const { minDiscountPrice, noDiscount } = product;
  const amounts = product.prices.find(({ pe }) => pe === level) ?? product;
  const { price, extras: priceWithExtras = price } = amounts;
  const discounted = (amount: number) =>
    applyDiscount(amount, discountPercent, minDiscountPrice, noDiscount);
  const prices: ProductPrices = {
    bestPE: level,
    price,
    priceWithExtras,
    deposit: takeAway ? amounts.dep_ah : amounts.dep,
    depositWithExtras: takeAway ? amounts.dep_with_extras_ah : amounts.dep_with_extras,
    vat: takeAway ? amounts.vat_ah : amounts.vat,
    discountPrice: discounted(price),
    discountPriceWithExtras: discounted(priceWithExtras),
    extras: {},
  };
  if (!withExtras) {
    return prices;
  }
  const tag = 'ProductDetailsHelperService.calculateProductPrices';
  if (!details) {
    log.error(tag, `withExtras for product id: ${product.id} without productDetails`);
    return prices;
  }
  for (const extra of details.extras) {
    const amounts = CoreUtils.IsNull(level) ? extra : extra.prices.find(({ pe }) => pe === level);
    if (amounts && Number.isFinite(amounts.price)) {
      const { price, dep, dep_ah } = amounts;
      prices.extras[extra.id] = {
        price,
        deposit: takeAway ? dep_ah : dep,
        discountPrice: applyDiscount(price, discountPercent, 0, noDiscount),
      };
    } else {
      log.error(tag, `Extra with id: ${extra.id} does not have prices for pe:${level}`);
      prices.extras[extra.id] = {};
    }
  }
  return prices;
}
