/*
 * Holds the sums that an order was sent with against sums worked out from priced lines.
 * `agreeingLines` first checks the numbering of the items, then takes the candidate pricings in
 * turn and hands back the first that `disagreement` has nothing against. Lines count in cents,
 * while the order's own amounts go through `cents` before they are compared.
 */
import { Refusal } from '../check.ts';
import { kinds, cents, type Line, type PurchaseOrder } from './purchase-order.ts';

/** Describes where the order's sums differ from those of its lines; undefined when they agree. */
export function disagreement(
  order: PurchaseOrder,
  lines: Line[],
  feeVat: number,
): string | undefined {
  const sum = (amountOf: (line: Line) => number) =>
    lines.reduce((total, line) => total + amountOf(line) * line.item.count, 0);
  const fee = cents(order.deliveryCost);
  const gross = sum(({ price, deposit }) => price + deposit) + fee + cents(order.tip);
  // The fee brings its rate along only when there is a fee and it is taxed.
  const rates = new Set([...lines.map(({ vat }) => vat), ...(fee && feeVat ? [feeVat] : [])]);
  // Not sorted, unlike the expected rates: the order has to send them from highest to lowest, so
  // 19,7 passes and 7,19 does not.
  const sentRates = order.vatStats.map(({ percent }) => percent).join();
  const expectedRates = [...rates].sort((a, b) => b - a).join();

  const sums: [name: string, sent: number, expected: number, leeway?: number][] = [
    ['baseprice', order.baseprice, sum(({ base }) => base)],
    ['discountTotal', order.discountTotal, sum(({ base, price }) => base - price)],
    ['deposit', order.deposit, sum(({ deposit }) => deposit)],
    ['grossprice', order.grossprice, gross],
    ['paymentAmount', order.paymentAmount, gross - cents(order.partialPaymentAmount)],
    ['vat', order.vat, order.vatStats.reduce((total, { vat }) => total + cents(vat), 0)],
  ];
  // Prices include the VAT: 1190 cents taxed at 19 % hold 1190 × 19 / 119 = 190 cents. The tip
  // counts towards no rate.
  for (const { percent, assessedAmount, vat } of order.vatStats) {
    const taxed =
      sum((line) => (line.vat === percent ? line.price + line.deposit : 0)) +
      (feeVat && percent === feeVat ? fee : 0);
    sums.push([`the amount taxed at ${percent} %`, assessedAmount, taxed]);
    // Exactly half a cent may be rounded either way.
    sums.push([`the VAT at ${percent} %`, vat, (taxed * percent) / (100 + percent), 0.5]);
  }
  for (const [name, sent, expected, leeway = 0] of sums) {
    if (Math.abs(cents(sent) - expected) > leeway) {
      return `${name} should be ${Math.round(expected) / 100}, got ${sent}`;
    }
  }
  return sentRates === expectedRates
    ? undefined
    : `The VAT rates should be ${expectedRates}, got ${sentRates}`;
}

/** The first of the ways to price an order that gives its sums. */
export function agreeingLines(order: PurchaseOrder, ways: Line[][], feeVat: number): Line[] {
  // At a table a guest may pay nothing but a tip.
  const isTip = order.ordertype === kinds.table && order.tip > 0;
  if (
    (!order.items.length && !isTip) ||
    order.items.some(({ position }, index) => position !== index + 1)
  ) {
    throw new Refusal(400, 'An order has items, numbered from 1');
  }
  const lines = ways.find((way) => !disagreement(order, way, feeVat));
  if (!lines) {
    // The message compares with the first way, so `ways` must not be empty.
    throw new Refusal(400, `The order does not add up: ${disagreement(order, ways[0], feeVat)}`);
  }
  return lines;
}
