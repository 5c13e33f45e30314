/*
 * Feeds plain baskets, times and table bills through the order rules and compares the sums. Basket
 * prices come in currency units and table prices in cents, yet both end as goods that amountsOf
 * adds up.
 */
import type { PosTableItem } from '../../server/table-records';
import { BasketItemViewModel } from './basket-item';
import { amountsOf, goodsOfBasket, goodsOfTable, handoverOf, itemsToPay } from './purchase-order';

const line = (values: Partial<BasketItemViewModel>) => new BasketItemViewModel().with(values);
/**
 * Prices are cents and vat is hundredths of a percent: 350 is 3.50, 1900 is 19 %.
 */
const billed = { id: 7, productID: 901, amount: 3, price: 350, orgprice: 400, vat: 1900, FT: '' };
const bill = [{ ...billed, extras: [{ productID: 55, amount: 2 }] }] as PosTableItem[];

it.each([
  [0, 14.3, 0],
  [5, 9.3, 5],
  [20, 0, 14.3],
])('adds up a basket of which a voucher covers %d', (amount, paymentAmount, covered) => {
  const lines = [
    line({ basePrice: 4.5, price: 4.05, deposit: 0.25, count: 2, vatPercent: 7 }),
    line({ basePrice: 3, price: 2.7, vatPercent: 19 }),
  ];
  const goods = goodsOfBasket(lines, { deliveryFee: 2, locationVat: 7, isVoucherCharge: false });
  // The total is 12 - 1.2 + 0.5 + 2 and a tip of 1, so 14.3. The 7 % rate covers 8.1 + 0.5 + 2 =
  // 10.6, which contains 0.69 of tax; the tip enters no rate.
  expect(amountsOf(goods, 1, { amount, code: 'V' })).toMatchObject({
    items: [{ position: 1 }, { position: 2 }],
    baseprice: 12,
    discountTotal: 1.2,
    deposit: 0.5,
    deliveryCost: 2,
    grossprice: 14.3,
    vatStats: [
      { percent: 19, vat: 0.43 },
      { percent: 7, vat: 0.69 },
    ],
    vat: 1.12,
    paymentAmount,
    partialPaymentAmount: covered,
  });
});

// Without a time the negated date is -0, which is falsy, so asap falls back to -1. Month 11 is
// December.
it.each([
  [null, false, 0, 0],
  [null, true, -1, 0],
  [new Date(2026, 11, 18, 12, 45), false, 20261218, 124500],
  [new Date(2026, 11, 18, 12, 45), true, -20261218, 124500],
])('marks the handover at %s, soonest: %s', (time, asap, date, hms) => {
  expect(handoverOf(time, asap)).toEqual({ wantedHandoverDate: date, wantedHandoverTime: hms });
});

it('pays a part of the table’s bill', () => {
  const items = itemsToPay(bill, [{ id: 7, prod_id: 901, amount: 2 }]);
  expect(amountsOf(goodsOfTable(items), 0)).toMatchObject({
    items: [{ product_id: 901, count: 2, product_extras: [{ product_extra_id: 55, count: 2 }] }],
    baseprice: 8,
    discountTotal: 1,
    grossprice: 7,
    vatStats: [{ percent: 19, assessedAmount: 7, vat: 1.12 }],
  });
  // The chosen amount must land on a copy, or paying a part would change the bill itself.
  expect(bill[0].amount).toBe(3);
});

it.each([
  ['more than there is', [{ id: 7, prod_id: 901, amount: 4 }]],
  ['another product', [{ id: 7, prod_id: 902, amount: 1 }]],
  ['what is gone', [{ id: 8, prod_id: 901, amount: 1 }]],
  ['without a choice', undefined],
])('refuses to pay %s', (_, choice) => {
  expect(() => itemsToPay(bill, choice)).toThrow('Payment item not found in pos items to pay');
});
