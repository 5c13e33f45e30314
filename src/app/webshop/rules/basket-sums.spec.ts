/*
 * Pins the borders of the basket's sums: the threshold that waives the delivery fee, the rounding
 * of tips and the VAT per rate.
 */
import { deliveryFeeFor, tipOf, vatStatsOf } from './basket-sums';

const terms = { deliveryFee: 2.5, useFreeShipping: true, freeShippingThreshold: 30 };

it.each([
  ['a cent below the threshold', 29.99, terms, 2.5],
  ['at the threshold', 30, terms, 0],
  ['where nothing is free', 99, { ...terms, useFreeShipping: false }, 2.5],
])('charges the delivery fee %s', (_, sum, terms, fee) => {
  expect(deliveryFeeFor(sum, terms)).toBe(fee);
});

// 23.50 at 10 percent is 23.5 steps and counts up to 2.40; 23.49 stays at 2.30.
it.each([
  [20, 12, 2.4],
  [23.5, 10, 2.4],
  [23.49, 10, 2.3],
  [3 * 21.15 + 0.05, 10, 6.4],
])('takes a tip in steps of ten cents (%d €, %d %%)', (base, percentage, tip) => {
  expect(tipOf(base, percentage)).toBe(tip);
});

it('adds up the VAT of each rate before it rounds', () => {
  const lines = [
    { price: 2, deposit: 0.25, count: 4, vatPercent: 19 },
    { price: 11.9, deposit: 0, count: 2, vatPercent: 19 },
  ];
  expect(vatStatsOf(lines, 0, 7)).toEqual([{ percent: 19, assessedAmount: 32.8, vat: 5.24 }]);
  // The fee is entered before the lines, so its rate stands first.
  expect(vatStatsOf(lines, 10.7, 7)[0]).toEqual({ percent: 7, assessedAmount: 10.7, vat: 0.7 });
});
