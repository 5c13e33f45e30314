import { CoreUtils } from '../../core/utilities/core-utils';
import { ExtraChoice, forcedExtras } from '../../menu/catalogue/product-extras';
import { applyDiscount, calculateBestPricelevel } from '../../menu/catalogue/product-prices';
import {
  ProductDataModel,
  ProductDetailsDataModel,
  ProductUsingType,
} from '../../store/models/product';
import { BasketItemExtraViewModel, BasketItemPrices, BasketItemViewModel } from './basket-item';

/** A product as the guest wants it. */
export interface ProductConfiguration {
  extras?: readonly ExtraChoice[];
  /** Defaults to 1. */
  count?: number;
  /** Only where the guest sets the price, or in a basket that was put together elsewhere. */
  variable_price?: number;
  /** The line of the basket that this one is to replace. */
  id?: number | null;
  comment?: string;
  menu_course?: number;
  /** YYYYMMDD */
  valid_date?: number;
}

/** What the order itself says about the price of a line. */
export interface PriceTerms {
  servicePe: number | null;
  userPe: number | null;
  discountPercent: number;
  /** The basket was put together elsewhere, with prices of its own. */
  isFixed: boolean;
}

export interface LineTerms extends PriceTerms {
  /** Goods that leave the house have their own deposit and VAT. */
  takeAway: boolean;
  sortiment: string;
  useMenuCourse: boolean;
  /** Credit for the customer's own voucher. */
  isVoucherCharge: boolean;
}

/** The menu has no such product, the product has no such extra, or one of them has no price. */
export class NotOnMenu extends Error {}

const missingExtra = (extra: number, product: number) =>
  new NotOnMenu(`Can't find Extra:${extra} for Product:${product}`);

/** Details are needed only for extras and menu courses. */
export function createBasketItem(
  product: ProductDataModel,
  configuration: ProductConfiguration,
  details: ProductDetailsDataModel | undefined,
  terms: LineTerms,
): BasketItemViewModel {
  const { usingtype, price } = product;
  const isVariableVoucher = usingtype === ProductUsingType.Webvoucher && !price;
  if (isVariableVoucher && CoreUtils.IsNull(configuration.variable_price)) {
    throw new Error('A Variable Webvoucher needs a variable_price defined');
  }
  const line = new BasketItemViewModel();
  line.id = configuration.id || null;
  line.product_id = product.id;
  line.pos_product_id = product.product_id;
  line.labelDE = terms.isVoucherCharge ? 'Aufladung Guthaben' : product.label_de;
  line.labelEN = terms.isVoucherCharge ? 'Charging Credit' : product.label_en;
  line.usingtype = usingtype;
  line.noDiscount = product.noDiscount;
  line.minDiscountPrice = product.minDiscountPrice;
  line.wgrGroupId = product.wgr_grp_id_item;
  line.default_menucourse = (terms.useMenuCourse && details?.menu_course) || 0;
  line.menucourse = configuration.menu_course ?? line.default_menucourse;
  line.count = configuration.count || 1;
  line.valid_date = configuration.valid_date ?? 0;
  // A basket that was put together elsewhere brings all of its prices along.
  const noPrice = terms.isFixed ? NaN : 0;
  line.variable_price = CoreUtils.moneyRound(configuration.variable_price ?? noPrice);
  line.comment = configuration.comment ?? '';

  const { takeAway } = terms;
  const pricesOf = (amounts: { price: number; extras: number }): BasketItemPrices => ({
    price: amounts.price,
    priceWithDefaultExtras: amounts.extras,
    deposit: takeAway ? product.dep_ah : product.dep,
    vat: takeAway ? product.vat_ah : product.vat,
    extraPrices: {},
  });
  line.fallbackPrices = pricesOf(product);
  for (const level of product.prices) {
    line.pePrices[level.pe] = pricesOf(level);
  }
  if (details && configuration.extras?.length) {
    addExtras(line, configuration.extras, details, terms);
  }
  priceBasketItem(line, terms);
  return line;
}

function addExtras(
  line: BasketItemViewModel,
  chosen: readonly ExtraChoice[],
  details: ProductDetailsDataModel,
  { sortiment, takeAway }: LineTerms,
): void {
  for (const extra of details.extras) {
    const pricesOf = (amounts: { price: number; dep: number; dep_ah: number }) => ({
      price: amounts.price,
      deposit: takeAway ? amounts.dep_ah : amounts.dep,
    });
    line.fallbackPrices.extraPrices[extra.id] = pricesOf(extra);
    for (const level of extra.prices) {
      const prices: BasketItemPrices | undefined = line.pePrices[level.pe];
      if (prices) {
        prices.extraPrices[extra.id] = pricesOf(level);
      }
    }
  }
  const forced = forcedExtras(sortiment, details);
  const free = chosen.filter(({ id }) => !forced.some((extra) => extra.id === id));
  line.product_extras = [...forced, ...free].map(({ id, count }) => {
    const extra = details.extras.find((extra) => extra.id === id);
    if (!extra) {
      throw missingExtra(id, line.product_id);
    }
    return Object.assign(new BasketItemExtraViewModel(), {
      product_extra_id: id,
      pos_rez_id: extra.rez_id,
      pos_product_id: extra.product_id,
      count,
      titleDE: extra.title_de,
      titleEN: extra.title_en,
      subIndex: extra.SubIndex,
    });
  });
}

export function priceBasketItem(line: BasketItemViewModel, terms: PriceTerms): void {
  const { servicePe, userPe, isFixed, discountPercent } = terms;
  line.servicePe = servicePe;
  line.userPe = userPe;
  const levels = Object.keys(line.pePrices).map((pe) => ({ pe: Number(pe) }));
  const level = calculateBestPricelevel({ prices: levels }, servicePe, userPe);
  const prices = level === undefined ? line.fallbackPrices : line.pePrices[level];
  line.vatPercent = prices.vat;
  line.deposit = prices.deposit;
  line.basePrice = isFixed || line.variable_price > 0 ? line.variable_price : prices.price;
  for (const { product_extra_id, count } of line.product_extras) {
    const extra = prices.extraPrices[product_extra_id];
    if (!extra) {
      throw missingExtra(product_extra_id, line.product_id);
    }
    line.basePrice += extra.price * count;
    line.deposit += extra.deposit * count;
  }
  if (!Number.isFinite(line.basePrice)) {
    throw new NotOnMenu(`No price for Product:${line.product_id}`);
  }
  discountBasketItem(line, discountPercent);
}

export function discountBasketItem(line: BasketItemViewModel, percent: number): void {
  line.appliedDiscount = percent;
  line.price = applyDiscount(line.basePrice, percent, line.minDiscountPrice, line.noDiscount);
}

/** Comment and menu course make no difference. The price does: what was shown is charged. */
export function isSameItem(a: BasketItemViewModel, b: BasketItemViewModel): boolean {
  return (
    a.product_id === b.product_id &&
    a.price === b.price &&
    a.basePrice === b.basePrice &&
    a.variable_price === b.variable_price &&
    a.valid_date === b.valid_date &&
    a.product_extras.length === b.product_extras.length &&
    a.product_extras.every(({ product_extra_id, count }) =>
      b.product_extras.some(
        (extra) => extra.product_extra_id === product_extra_id && extra.count === count,
      ),
    )
  );
}
