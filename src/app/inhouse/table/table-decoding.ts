import type {
  PosTable,
  PosTableItem,
  PosTableItemExtra,
  QdsTable,
  ShortRecord,
  TablePayment,
} from '../../server/table-records';

type Decoder<T> = (record: ShortRecord) => T;

/** Gives the short keys their long names. What the hub left out, or sent as null, stays missing. */
function decoder<T>(
  names: Record<string, keyof T>,
  lists: Record<string, Decoder<unknown>> = {},
): Decoder<T> {
  const pairs = Object.entries(names);
  return (record) => {
    const decoded: Partial<Record<keyof T, unknown>> = {};
    for (const [key, name] of pairs) {
      const value = record[key];
      if (value !== undefined && value !== null) {
        decoded[name] =
          key in lists ? (value as ShortRecord[]).filter(Boolean).map(lists[key]) : value;
      }
    }
    return decoded as T;
  };
}

const asSent = (record: ShortRecord) => record;

const extra = decoder<PosTableItemExtra>({
  am: 'amount',
  pi: 'productID',
  nd: 'name_de',
  ne: 'name_en',
  pr: 'price',
  li: 'linked',
});

const item = decoder<PosTableItem>(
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
  { ex: extra },
);

const payment = decoder<TablePayment>({
  st: 'status',
  ut: 'userToken',
  am: 'amount',
  sc: 'serviceCharge',
  it: 'items',
});

export const DecodePosTable = decoder<Partial<PosTable>>(
  { tn: 'tableNumber', gn: 'groupName', gc: 'groupCode', gp: 'groupUrlPrefix', it: 'items' },
  { it: item },
);

export const DecodeQdsTable = decoder<Partial<QdsTable>>(
  {
    lo: 'locked',
    cu: 'customers',
    pa: 'payments',
    ub: 'user_basket_items',
    gb: 'group_basket_items',
  },
  { cu: asSent, pa: payment, ub: asSent, gb: asSent },
);
