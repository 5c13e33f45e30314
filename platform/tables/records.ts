/*
 * Defines what devices may send to the tables and what an ordered line becomes. The checks run on
 * incoming arguments, and the types are derived from them, so a change to a check changes the type
 * with it. A line that has passed its check is turned by `itemOf` into the short-keyed item that
 * travels back. The numbers for status, refusal, flags and states are shared with the code that
 * answers.
 */
import { between, filled, integer, listOf, oneOf, record, text, type Check } from '../check.ts';
import type { Stamp } from '../stamps.ts';

export const status = { error: -1, okay: 0, fail: 1 };
/**
 * These go on where `status` ends, so both can travel in the same `status` member without
 * clashing.
 */
export const refusal = { userName: 2, groupName: 3, groupFull: 4, tableFull: 5 };
/** What a change of the table was about. */
export const flags = { customers: 2, items: 4, payment: 8, closed: 128 };
export const states = { ordered: 10, preparing: 20, ready: 30 };

/**
 * Lets null through and leaves every other value, undefined included, to the inner check.
 */
const orNull =
  <T>(inner: Check<T>): Check<T | null> =>
  (value, at) =>
    value === null ? null : inner(value, at);

/**
 * The upper limit is 1,000,000.00 in whole units of the currency.
 */
const cents = between(0, 100_000_000);

export const placeRequest = record({
  table_no: filled,
  group_name: text,
  group_code: text,
  release_group_names: listOf(text),
  nickname: text,
  place_no: orNull(integer),
  user_token: orNull(filled),
});

/**
 * `position` is checked but not carried into the item, and extras have to come with a price of 0.
 */
const basketLine = record({
  user_token: filled,
  place_number: integer,
  ihah: oneOf('IH'),
  position: between(1, 1_000_000),
  product_id: integer,
  name_de: text,
  name_en: text,
  freetext: text,
  amount: between(0, 99),
  menu_course: integer,
  orgprice: cents,
  price: cents,
  pe: integer,
  discount: between(0, 10_000),
  vat: between(0, 10_000),
  usingType: integer,
  validDate_YMD: integer,
  extras: listOf(
    record({
      amount: integer,
      name_de: text,
      name_en: text,
      price: oneOf(0),
      product_id: integer,
      linked: integer,
    }),
  ),
  book_info: text,
});

/**
 * The envelope that basket and payment changes share; only the check of a single item differs.
 */
const change = <T>(item: Check<T>) =>
  record({ change_type: oneOf(0, 1), items: listOf(item), return_items: oneOf(false) });

export const basketChange = change(basketLine);
export const selectionChange = change(record({ id: integer, prod_id: integer, amount: integer }));
/**
 * What `data` must look like depends on `type`, so RegisterNotification checks that itself.
 */
export const noticeRequest = record({ type: oneOf(0, 1), data: text });

export type PlaceRequest = ReturnType<typeof placeRequest>;
export type BasketLine = ReturnType<typeof basketLine>;
export type SelectionChange = ReturnType<typeof selectionChange>['items'];

/** What the point of sale makes of a line, under the keys that it travels with. */
export function itemOf(line: BasketLine, id: number, orderId: number, at: Stamp) {
  // A new item starts as ordered, with state 10. Its date and time come from one stamp: 15 January
  // 2024, 9:30:00 gives `od` 20240115 and `ot` 93000.
  return {
    id,
    oi: orderId,
    pn: line.place_number,
    ut: line.user_token,
    od: at.ymd,
    ot: at.hms,
    st: states.ordered,
    rd: 0,
    rt: 0,
    mc: line.menu_course,
    am: line.amount,
    pi: line.product_id,
    us: line.usingType,
    nd: line.name_de,
    ne: line.name_en,
    pr: line.price,
    op: line.orgprice,
    pe: line.pe,
    ft: line.freetext,
    ih: line.ihah,
    va: line.vat,
    vd: line.validDate_YMD,
    bi: line.book_info,
    di: line.discount,
    ex: line.extras.map(({ amount, product_id, name_de, name_en, price, linked }) => ({
      am: amount,
      pi: product_id,
      nd: name_de,
      ne: name_en,
      pr: price,
      li: linked,
    })),
  };
}

/**
 * `st` is typed as a plain number, so an item can move on to 20 and 30.
 */
export type Item = ReturnType<typeof itemOf>;
