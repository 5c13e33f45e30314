import {
  between,
  check,
  integer,
  listOf,
  number,
  oneOf,
  optional,
  record,
  text,
} from '../check.ts';

export const cents = (amount: number) => Math.round(amount * 100);

const amount = check<number>(
  'an amount in whole cents',
  (value) => typeof value === 'number' && value >= 0 && cents(value) / 100 === value,
);

export const purchaseOrder = record({
  language: oneOf('de', 'en'),
  location: integer,
  ordertype: between(1, 7),
  currencySymbol: text,
  comment: text,
  wantedHandoverDate: integer,
  wantedHandoverTime: between(0, 235959),
  cusGuest: oneOf(true, false),
  cusDeliveryCo: text,
  cusDeliveryAdress: text,
  cusDeliveryAddition: text,
  cusDeliveryPlz: text,
  cusDeliveryCity: text,
  cusDeliveryCountry: text,
  cusDeliveryTel: text,
  cusDeliveryMail: text,
  cusTitle: text,
  cusName: text,
  cusFname: text,
  cusPrefix: text,
  cusBillCo: text,
  cusBillAdress: text,
  cusBillAddition: text,
  cusBillPlz: text,
  cusBillCity: text,
  cusBillCountry: text,
  cusBillTel: text,
  cusBillMail: text,
  tel1: text,
  tel2: text,
  telM: text,
  birth: integer,
  items: listOf(
    record({
      position: between(1, 999),
      product_id: integer,
      count: between(1, 999),
      comment: text,
      usingtype: integer,
      variable_price: amount,
      valid_date: integer,
      product_extras: listOf(record({ product_extra_id: integer, count: integer })),
    }),
  ),
  baseprice: amount,
  discountTotal: amount,
  deposit: amount,
  deliveryCost: amount,
  vatStats: listOf(record({ percent: number, assessedAmount: number, vat: amount })),
  tip: amount,
  grossprice: amount,
  vat: amount,
  paymentAmount: amount,
  partialPaymentAmount: amount,
  partialpaymentInfo: text,
  qrCode: optional(text),
  token: text,
});

export type PurchaseOrder = ReturnType<typeof purchaseOrder>;
export type OrderItem = PurchaseOrder['items'][number];

/** The order types. A bought voucher arrives as a delivery, and is known by its products. */
export const kinds = {
  pickup: 1,
  delivery: 2,
  table: 3,
  fixedBasket: 5,
  ticket: 7,
  voucher: 8,
};

/** What an item is used for, where it is no ordinary product. */
export const uses = { voucher: 4, credit: -4 };

/** One item as the platform prices it. Amounts are in cents, for one piece. */
export interface Line {
  item: OrderItem;
  name: string;
  extras: { count: number; name: string }[];
  base: number;
  /** After the discount. */
  price: number;
  deposit: number;
  /** In percent. */
  vat: number;
}
