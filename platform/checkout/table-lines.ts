import { Refusal } from '../check.ts';
import type { TablePayment } from '../tables/tables.ts';
import type { Line, PurchaseOrder } from './purchase-order.ts';

/** The items of an order that pays a table's bill: they are what the guest has chosen there. */
export function chosenLines({ items }: PurchaseOrder, payment: TablePayment): Line[] {
  const sent = items.map(({ product_id, count }) => `${count} × ${product_id}`).join();
  const chosen = payment.items.map(({ pi, am }) => `${am} × ${pi}`).join();
  if (sent !== chosen) {
    throw new Refusal(409, `The guest has chosen ${chosen || 'nothing'}, got ${sent}`);
  }
  return payment.items.map(({ nd, ex, op, pr, va }, index) => ({
    item: items[index],
    name: nd,
    extras: ex.map(({ am, nd }) => ({ count: am, name: nd })),
    base: op,
    price: pr,
    deposit: 0,
    vat: va / 100,
  }));
}

/** An order that is paid in advance is the basket that the table keeps for the guest. */
export function checkBasket({ items }: PurchaseOrder, { basket }: TablePayment): void {
  const sent = items.map(({ count }) => count).join();
  const kept = basket.map(({ amount }) => amount).join();
  if (sent !== kept) {
    throw new Refusal(409, `The table keeps the counts ${kept || 'of no basket'}, got ${sent}`);
  }
}
