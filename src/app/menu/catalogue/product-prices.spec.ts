/*
 * Pins down how a product's price is found: first the price level, then the amounts for eating in
 * or taking away, then the discount with its minimum and rounding. Most tests vary one product
 * with two price levels, whose amounts all differ enough to show which source was used.
 */
import type { CoreLogService } from '../../core/log/core-log.service';
import {
  ProductDataModel,
  ProductDetailsDataModel,
  ProductExtra,
} from '../../store/models/product';
import { applyDiscount, calculateBestPricelevel, calculateProductPrices } from './product-prices';

const log = { error: vi.fn() };

/**
 * The fields ending in _ah apply to take-away, the others to eating in.
 */
const amounts = {
  price: 9.99,
  extras: 10.49,
  dep: 0,
  dep_ah: 0.25,
  dep_with_extras: 0.1,
  dep_with_extras_ah: 0.5,
  vat: 19,
  vat_ah: 7,
};

/**
 * Levels 1 and 3 exist and 2 does not. Level 3 repeats the product's own amounts, while level 1 is
 * cheaper.
 */
function priced(fields: Partial<ProductDataModel> = {}) {
  const prices = [
    { ...amounts, pe: 1, price: 9, extras: 9.5 },
    { ...amounts, pe: 3 },
  ];
  const record = { id: 20101, ...amounts, prices, minDiscountPrice: 0, noDiscount: false };
  return Object.assign(new ProductDataModel(), record, fields);
}

const details = Object.assign(new ProductDetailsDataModel(), {
  extras: [
    { id: 1, price: 2.5, dep: 0, dep_ah: 0.15, prices: [{ pe: 1, price: 2, dep: 0, dep_ah: 0.1 }] },
    { id: 2, price: 1, dep: 0, dep_ah: 0, prices: [] },
  ].map((extra) => Object.assign(new ProductExtra(), extra)),
});

/**
 * Take-away and no discount unless a test says otherwise; without a level the product's own prices
 * apply.
 */
const pricesOf = (product: ProductDataModel, level?: number, percent = 0, takeAway = true) =>
  calculateProductPrices(
    product,
    takeAway,
    level,
    percent,
    true,
    details,
    log as unknown as CoreLogService,
  );

// The minimum limits the discount but never raises a price: 5 stays 5 with a minimum of 9.5.
// Rounding to cents happens only with a discount, so 9.999 passes unchanged at 0 percent.
it.each([
  ['a tenth off', 10, 10, undefined, undefined, 9],
  ['down to the minimum', 10, 10, 9.5, undefined, 9.5],
  ['a minimum above the price', 5, 10, 9.5, undefined, 5],
  ['rounded down', 9.99, 15, undefined, undefined, 8.49],
  ['half a cent goes up', 2.5, 15, undefined, undefined, 2.13],
  ['nothing off', 9.999, 0, undefined, undefined, 9.999],
  ['everything off', 10, 100, undefined, undefined, 0],
  ['no discount on this one', 10, 10, 5, true, 10],
])('%s', (_, amount, percent, minimum, noDiscount, result) => {
  expect(applyDiscount(amount, percent, minimum, noDiscount)).toBe(result);
});

// The customer's level counts only if the product has it, otherwise the service's does. An unknown
// service level gives none, even when the customer's exists.
it.each([
  ['no customer level', 1, undefined, 1],
  ['none either', 1, -1, 1],
  ["the customer's own", 1, 3, 3],
  ['one that the product does not know', 1, 2, 1],
  ["the service's level is unknown", 2, 3, undefined],
  ['no level at all', undefined, undefined, undefined],
])('charges the price level of the basket: %s', (_, service, customer, level) => {
  expect(calculateBestPricelevel(priced(), service, customer)).toBe(level);
});

it('takes prices from the level, deposit and VAT from where the meal is eaten', () => {
  expect(pricesOf(priced(), 1)).toMatchObject({
    bestPE: 1,
    price: 9,
    priceWithExtras: 9.5,
    discountPrice: 9,
    deposit: 0.25,
    depositWithExtras: 0.5,
    vat: 7,
    extras: { 1: { price: 2, deposit: 0.1, discountPrice: 2 } },
  });
  expect(pricesOf(priced(), undefined, 0, false)).toMatchObject({
    price: 9.99,
    deposit: 0,
    depositWithExtras: 0.1,
    vat: 19,
    extras: { 1: { price: 2.5, deposit: 0 }, 2: { price: 1 } },
  });
});

it('discounts a product with its extras, or neither', () => {
  const discounted = pricesOf(priced({ minDiscountPrice: 8.6 }), undefined, 15);
  expect(discounted).toMatchObject({
    discountPrice: 8.6,
    discountPriceWithExtras: 8.92,
    extras: { 1: { discountPrice: 2.13 } },
  });
  const full = pricesOf(priced({ noDiscount: true }), undefined, 15);
  expect(full).toMatchObject({
    discountPrice: 9.99,
    discountPriceWithExtras: 10.49,
    extras: { 1: { discountPrice: 2.5 } },
  });
});

it('leaves an extra without a price that is not sold at the level', () => {
  // The log is shared, and an earlier test at level 1 can leave the same message, which would
  // satisfy the check below.
  log.error.mockClear();
  // The extra's own price of 1 is no fallback once a level applies.
  expect(pricesOf(priced(), 1, 10).extras[2]).toEqual({});
  expect(log.error).toHaveBeenCalledWith(
    'ProductDetailsHelperService.calculateProductPrices',
    'Extra with id: 2 does not have prices for pe:1',
  );
});
