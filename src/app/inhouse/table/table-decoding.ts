/*
 * Turns the table records that the hub sends into the typed objects the app computes with. One
 * builder translates short keys into long names, the other keeps the names and converts chosen
 * members. Both take small functions that read a single value, and lists nest them, so a billed
 * item brings its extras along. The constants are built while the module loads, so a nested one
 * has to stand above its user.
 */
import type {
  GetPlaceReply,
  PosTable,
  PosTableItem,
  PosTableItemExtra,
  QdsTable,
  ShortRecord,
  TablePayment,
} from '../../server/table-records';

/** Gives a member in the type that the app computes with, or nothing. */
type Reader = (value: unknown) => unknown;
type Readers = Record<string, Reader>;

/**
 * A token sent as 42 becomes "42"; null, booleans and objects count as missing.
 */
function text(value: unknown): string | undefined {
  return typeof value === 'string' || typeof value === 'number' ? String(value) : undefined;
}

function number(value: unknown): number | undefined {
  // Number('') would be 0, so empty text becomes NaN first and ends as undefined. A real zero
  // survives, since text(0) is the non-empty "0". "4.50" gives 4.5, "4,50" nothing.
  const read = Number(text(value) || NaN);
  return Number.isFinite(read) ? read : undefined;
}

const extraCount: Reader = (value) => number(value) ?? 1;
const numberOrZero: Reader = (value) => number(value) ?? 0;
const textOrEmpty: Reader = (value) => text(value) ?? '';
const numbers: Reader = (value) => (Array.isArray(value) ? value.map(number) : undefined);

/** Throws for a list that is none: taken for empty, it would show a bill as paid. */
function listOf(decode: (record: ShortRecord) => unknown): Reader {
  // A missing list stays undefined instead of turning empty; entries that are null or no objects
  // are dropped.
  return (list) =>
    (list as ShortRecord[] | null | undefined)
      ?.filter((record) => record && typeof record === 'object')
      .map(decode);
}

/** For a record that travels under its long names. */
function reader(readers: Readers): (record: object) => ShortRecord {
  const pairs = Object.entries(readers);
  return (record) => {
    // The copy leaves the received record unchanged and carries over members that have no reader.
    const read: ShortRecord = { ...record };
    pairs.forEach(([key, readMember]) => (read[key] = readMember(read[key])));
    return read;
  };
}

/**
 * Gives the short keys their long names. What the hub left out, or sent as null, stays missing
 * unless its reader has a default.
 */
function decoder<T>(
  names: Record<string, keyof T>,
  readers: Readers = {},
): (record: ShortRecord) => T {
  const pairs = Object.entries(names);
  return (record) => {
    const decoded: Partial<Record<keyof T, unknown>> = {};
    for (const [key, name] of pairs) {
      // The reader runs even when the key is missing, so that its default applies: without am an
      // extra gets amount 1, while a billed item gets no amount.
      const value = key in readers ? readers[key](record[key]) : record[key];
      if (value !== undefined && value !== null) {
        decoded[name] = value;
      }
    }
    return decoded as T;
  };
}

const extra = decoder<PosTableItemExtra>(
  {
    am: 'amount',
    pi: 'productID',
    nd: 'name_de',
    ne: 'name_en',
    pr: 'price',
    li: 'linked',
  },
  { am: extraCount, nd: textOrEmpty, ne: textOrEmpty },
);

const billedItem = decoder<PosTableItem>(
  {
    id: 'id',
    oi: 'orderId',
    pn: 'placeNumber',
    ut: 'userToken',
    od: 'orderdAt_YMD',
    ot: 'orderdAt_HMS',
    st: 'status',
    rd: 'readyAt_YMD',
    rt: 'readyAt_HMS',
    mc: 'menuCourse',
    am: 'amount',
    pi: 'productID',
    us: 'usingType',
    nd: 'name_de',
    ne: 'name_en',
    pr: 'price',
    op: 'orgprice',
    pe: 'PE',
    ft: 'FT',
    ih: 'IHAH',
    va: 'vat',
    vd: 'validDate_YMD',
    bi: 'bookInfo',
    di: 'discount',
    ex: 'extras',
  },
  {
    id: number,
    ut: text,
    am: number,
    pr: number,
    op: number,
    nd: textOrEmpty,
    ne: textOrEmpty,
    ex: listOf(extra),
  },
);

/** Without a price before the discount, none was given. */
function item(record: ShortRecord): PosTableItem {
  const read = billedItem(record);
  // With pr "4.50" and no op, both prices become 4.5. An op of 0 is kept, since ?? replaces
  // missing values only.
  return { ...read, orgprice: read.orgprice ?? read.price };
}

const payment = decoder<TablePayment>(
  {
    st: 'status',
    ut: 'userToken',
    am: 'amount',
    sc: 'serviceCharge',
    it: 'items',
  },
  { ut: text, it: listOf(reader({ id: number, amount: numberOrZero })) },
);

const customer = reader({ user_token: text, nickname: text, noticed_items: numbers });

const line = reader({
  user_token: text,
  position: number,
  amount: number,
  price: number,
  name_de: textOrEmpty,
  name_en: textOrEmpty,
  freetext: text,
  extras: listOf(reader({ amount: extraCount, name_de: textOrEmpty, name_en: textOrEmpty })),
});

const place = reader({
  table_no: textOrEmpty,
  group_name: text,
  group_code: text,
  place_no: numberOrZero,
  user_token: textOrEmpty,
  open_amount: number,
  open_price: number,
  customer_count: number,
});

/** Throws unless the reply names a seat that can be asked for again. */
export function decodePlace(reply: GetPlaceReply): GetPlaceReply {
  // The converted members come last to replace the raw ones. A missing place_no has become 0 by
  // now and fails the check below.
  const seat = { ...reply, ...place(reply) };
  if (!seat.user_token || !seat.table_no || seat.place_no <= 0) {
    throw new Error('the reply names no seat');
  }
  return seat;
}

export const DecodePosTable = decoder<Partial<PosTable>>(
  { tn: 'tableNumber', gn: 'groupName', gc: 'groupCode', gp: 'groupUrlPrefix', it: 'items' },
  { it: listOf(item) },
);

/**
 * A list that was not sent stays missing, so a caller can tell it from an empty one.
 */
export const DecodeQdsTable = decoder<Partial<QdsTable>>(
  {
    lo: 'locked',
    cu: 'customers',
    pa: 'payments',
    ub: 'user_basket_items',
    gb: 'group_basket_items',
  },
  { cu: listOf(customer), pa: listOf(payment), ub: listOf(line), gb: listOf(line) },
);
