/*
 * Turns a sent order into a `Bill`, or throws a `Refusal` at the first thing that does not fit.
 * Location, seat, basket token and vouchers are looked up before any price is worked out; then the
 * order's sums must match one of the candidate pricings. The bill carries the cards and the table
 * payment along, and `Orders` settles them once the payment is authorised.
 */
import type { Account } from '../accounts.ts';
import type { Caller } from '../api/endpoint.ts';
import { Refusal } from '../check.ts';
import type { PayingSeat, TablePayment } from '../tables/tables.ts';
import type { VoucherCard } from '../vouchers.ts';
import { agreeingLines } from './add-up.ts';
import { PriceList } from './price-list.ts';
import { kinds, uses, type Line, type PurchaseOrder } from './purchase-order.ts';
import { checkBasket, chosenLines } from './table-lines.ts';

/** An order that the platform has added up and found right. */
export interface Bill {
  order: PurchaseOrder;
  /**
   * Comes from the price list, not straight from `order.ordertype`.
   */
  kind: number;
  lines: Line[];
  location: Record<string, unknown>;
  /** The type keys that it may be paid with. */
  payments: string[];
  customer?: Account;
  /** Pays the voucher part and collects the points. */
  card?: VoucherCard;
  /** The customer's own, which bought credit goes to. */
  ownCard?: VoucherCard;
  table?: TablePayment;
}

const paymentKeys = {
  tr_webvoucher: 'use_webvoucher',
  tr_cash: 'use_cash',
  tr_cashless: 'use_cashless',
  tr_mpa: 'use_accounting',
  tr_paypal: 'use_paypal',
} as const;

function paymentsOf({ ordertype, settings }: PriceList): string[] {
  // Both providers need a setting of their own and share one flag of the order type; the other
  // keys depend on their flag alone.
  const providers = { adyen: settings.has_adyen, wallee: settings.has_wallee };
  return [
    ...Object.entries(paymentKeys).filter(([, flag]) => ordertype[flag]),
    ...Object.entries(providers).filter(([, isUsed]) => isUsed && ordertype['use_tessaropay']),
  ].map(([key]) => key);
}

/** Refuses an order with which anything is wrong. */
export function billOf(order: PurchaseOrder, seat: PayingSeat | null, caller: Caller): Bill {
  const { content, vouchers, orders, tables } = caller.platform;
  const location = content.all(4).find(({ tes_cus_nr }) => tes_cus_nr === order.location);
  if (!location) {
    throw new Refusal(400, `There is no location ${order.location}`);
  }
  if ((order.ordertype === kinds.table) !== (seat !== null)) {
    throw new Refusal(400, 'The orders of a table, and only those, name a seat');
  }
  if (orders.hasPaidBasket(order.token)) {
    throw new Refusal(409, 'This basket has been paid');
  }
  const customer = order.cusGuest ? undefined : caller.customer();
  const ownCard = vouchers.find(customer?.record.card_number ?? '');
  if (!ownCard && order.items.some(({ usingtype }) => usingtype === uses.credit)) {
    throw new Refusal(400, 'Credit is bought for a voucher of one’s own');
  }
  const card = vouchers.find(order.partialpaymentInfo);
  // A number without an amount, or an amount without a number, counts too, so either one needs a
  // card that covers the amount.
  const namesVoucher = order.partialpaymentInfo !== '' || order.partialPaymentAmount > 0;
  if (namesVoucher && !(card && vouchers.covers(card, order.partialPaymentAmount))) {
    throw new Refusal(400, `No voucher of that number covers ${order.partialPaymentAmount}`);
  }

  const prices = new PriceList(content, order);
  // A guest has no record and is priced with -1 and no discount.
  const { pe = -1, discount = 0 } = customer?.record ?? {};
  // The larger discount holds, they are not added up: 5 from the customer and 10 from the card
  // give 10.
  const withCard = (used?: VoucherCard) => Math.max(discount, used?.discount_bonus ?? 0);
  // A group always orders first and pays later.
  const paysBill = !!(prices.settings.order_inhouse_without_payment || seat?.group_code);
  const table = seat ? tables.checkPayment(seat, order.location, paysBill) : undefined;
  if (table && !paysBill) {
    checkBasket(order, table);
  }
  // The bill of a table has a single pricing. Otherwise the discounts are tried in this order, and
  // the first that gives the sent sums decides the lines.
  const ways =
    table && paysBill
      ? [chosenLines(order, table)]
      : prices.ways(pe, [withCard(ownCard), withCard(card), discount]);
  return {
    order,
    kind: prices.kind,
    lines: agreeingLines(order, ways, Number(location['mwst1'] ?? 0)),
    location,
    payments: paymentsOf(prices),
    customer,
    card,
    ownCard,
    table,
  };
}
