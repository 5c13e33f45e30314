/*
 * Checks how a basket line is priced, refused and compared, with one bowl and one set of extras as
 * the shared menu. The helper below builds every line through createBasketItem, so each case
 * states only what differs from plain terms: the guest's choice, the terms of the order or fields
 * of the product. The tables then compare amounts for one piece, and isSameItem is tried on two
 * finished lines.
 */
import { CoreUtils } from '../../core/utilities/core-utils';
import { ProductDataModel, ProductDetailsDataModel } from '../../store/models/product';
import { createBasketItem, isSameItem, LineTerms, ProductConfiguration } from './basket-line';

/**
 * Price level 1 applies here, so a plain bowl costs 11 and not its own 12.
 */
const noTerms: LineTerms = {
  servicePe: 1,
  userPe: null,
  discountPercent: 0,
  isFixed: false,
  takeAway: false,
  sortiment: 'A',
  useMenuCourse: false,
  isVoucherCharge: false,
};

/** 12.00, or 11.00 at level 1 and 11.50 at level 2. */
const bowl = CoreUtils.GetExtend(new ProductDataModel(), {
  id: 20100,
  product_id: 100,
  usingtype: 0,
  price: 12,
  dep: 2,
  dep_ah: 3,
  vat: 19,
  vat_ah: 7,
  prices: [
    { pe: 1, price: 11, dep: 9, dep_ah: 9, vat: 9, vat_ah: 9 },
    { pe: 2, price: 11.5 },
  ],
});

/** Cheese and ham are free to choose; the dressing of group 3 is forced, twice. */
const details = CoreUtils.GetExtend(new ProductDetailsDataModel(), {
  extramode: { q: 0b100, c1: 5, c3: 2 },
  extras: [
    { id: 1, title_de: 'Käse', q: 0b1, price: 1, dep: 0.5, dep_ah: 0.6 },
    { id: 2, title_de: 'Schinken', q: 0b1, price: 2, dep: 0, dep_ah: 0 },
    { id: 3, title_de: 'Dressing', q: 0b100, price: 0.3, dep: 0, dep_ah: 0 },
  ].map((extra) => ({
    SubIndex: 0,
    ...extra,
    prices: [
      { ...extra, pe: 1, price: extra.price + 0.1 },
      { ...extra, pe: 7 },
    ],
  })),
});
// Runs before the first line is built, as all cases share these details.
details.DeserializeSubTypes();

/**
 * The overrides go onto a copy of the bowl, which the other cases use as well. Forced extras join
 * only when the choice names at least one extra, so a plain line stays at 11 without the dressing.
 */
const line = (
  configuration: ProductConfiguration = {},
  terms: Partial<LineTerms> = {},
  product: Partial<ProductDataModel> = {},
) =>
  createBasketItem(CoreUtils.GetExtend(CoreUtils.GetCopy(bowl), product), configuration, details, {
    ...noTerms,
    ...terms,
  });

/**
 * Costs 14 at level 1: 11 for the bowl, 2 x 1.10 for the cheese and 2 x 0.40 for the forced
 * dressing. The deposit is 2 + 2 x 0.50 = 3.
 */
const cheese = { extras: [{ id: 1, count: 2 }] };

// Deposit and VAT come from the product even where a level sets the price, so the 9s in level 1
// must never turn up. With 15 percent off, 11 would become 9.35: a lowest price of 10 lifts that
// to 10, while one of 20 leaves 11.
it.each<[string, Parameters<typeof line>, price: number, deposit: number, vat: number]>([
  ['at the level of the service, with deposit and VAT of the product', [], 11, 2, 19],
  ['out of the house', [{}, { takeAway: true }], 11, 3, 7],
  ['at the customer’s level, though it is dearer', [{}, { userPe: 2 }], 11.5, 2, 19],
  [
    'at the product’s own price without the service’s level',
    [{}, { servicePe: 5, userPe: 2 }],
    12,
    2,
    19,
  ],
  ['with chosen and forced extras', [cheese], 11 + 2 * 1.1 + 2 * 0.4, 3, 19],
  [
    'with the forced extra as often as it is forced',
    [{ extras: [{ id: 3, count: 1 }] }],
    11.8,
    2,
    19,
  ],
  ['with a discount on everything', [cheese, { discountPercent: 10 }], 12.6, 3, 19],
  [
    'not below the lowest price',
    [{}, { discountPercent: 15 }, { minDiscountPrice: 10 }],
    10,
    2,
    19,
  ],
  ['not above its own price', [{}, { discountPercent: 15 }, { minDiscountPrice: 20 }], 11, 2, 19],
  [
    'without discount where there is none',
    [cheese, { discountPercent: 15 }, { noDiscount: true }],
    14,
    3,
    19,
  ],
  ['at the price that the guest set', [{ variable_price: 24.999 }], 25, 2, 19],
  [
    'at the price of a basket from elsewhere, also for nothing',
    [{ variable_price: 0 }, { isFixed: true }],
    0,
    2,
    19,
  ],
])('prices a product %s', (_, choice, price, deposit, vat) => {
  const { price: actual, deposit: withDeposit, vatPercent } = line(...choice);
  // Sums such as 2 x 1.1 are not exact in floating point, so only the VAT rate is compared
  // exactly.
  expect([actual, withDeposit, vatPercent]).toEqual([
    expect.closeTo(price, 10),
    expect.closeTo(deposit, 10),
    vat,
  ]);
});

it('refuses what it cannot price', () => {
  const extra = (id: number) => ({ extras: [{ id, count: 1 }] });
  expect(() => line(extra(9))).toThrow("Can't find Extra:9 for Product:20100");
  // Level 2 prices the bowl but no extra. Forced extras come first in the line, so the error names
  // the dressing and not the chosen cheese.
  expect(() => line(extra(1), { servicePe: 2 })).toThrow("Can't find Extra:3 for Product:20100");
  const noPrice = 'No price for Product:20100';
  // No level 5 exists, so the product's own price counts, and NaN has to be caught before the
  // discount is applied.
  expect(() => line({}, { servicePe: 5, discountPercent: 10 }, { price: NaN })).toThrow(noPrice);
  expect(() => line({}, { isFixed: true })).toThrow(noPrice);
  const voucher = { usingtype: 4, price: 0 };
  expect(() => line({}, {}, voucher)).toThrow('needs a variable_price');
  const openVoucher = { usingtype: 4, price: NaN, prices: [] };
  // A price of 0 passes as given, but only one above 0 replaces the product's own, which is NaN
  // here.
  expect(() => line({ variable_price: 0 }, {}, openVoucher)).toThrow(noPrice);
  expect(line({ variable_price: 30 }, {}, openVoucher).price).toBe(30);
  expect(line({ variable_price: 30 }, { isVoucherCharge: true }, voucher)).toMatchObject({
    price: 30,
    labelDE: 'Aufladung Guthaben',
  });
});

it('leaves the choice that it was given as it is', () => {
  const choice = { extras: [{ id: 3, count: 1 }, ...cheese.extras] };
  const { product_extras } = line(choice);
  expect(product_extras.map(({ titleDE, count }) => `${count} ${titleDE}`)).toEqual([
    '2 Dressing',
    '2 Käse',
  ]);
  // The forced dressing replaces the chosen one in the line only; the caller's array keeps both
  // entries.
  expect(choice.extras).toHaveLength(2);
});

// Each choice is compared with two portions of cheese. The other day is the one case where price
// and extras agree and the date alone separates the lines.
it.each<[string, ProductConfiguration, boolean]>([
  ['another comment and course', { ...cheese, comment: 'warm', menu_course: 2 }, true],
  ['another count of an extra', { extras: [{ id: 1, count: 1 }] }, false],
  ['another extra', { extras: [{ id: 2, count: 2 }] }, false],
  ['one extra more', { extras: [...cheese.extras, { id: 2, count: 1 }] }, false],
  ['another day', { ...cheese, valid_date: 20261224 }, false],
  ['another price', { ...cheese, variable_price: 5 }, false],
])('compares lines: %s', (_, choice, isSame) => {
  expect(isSameItem(line(choice), line(cheese))).toBe(isSame);
});
