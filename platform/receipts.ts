/*
 * Shows the bill of an order as a web page. The code in the path finds the order; without the
 * right `pin` in the query the guest gets a form that asks for it, and with it the bill. Stored
 * records and orders of this run are brought into one shape first, so the page need not tell them
 * apart.
 */
import { Refusal } from './check.ts';
import { historyRecord } from './checkout/orders.ts';
import type { Handler } from './exchange.ts';
import { html, sendPage } from './pages.ts';
import type { Platform } from './platform.ts';

type Receipt = ReturnType<typeof historyRecord>;

/** Guests without an account have receipts too; the demo customers' older orders are only records. */
function findReceipt({ orders, accounts, content }: Platform, code: string): Receipt | undefined {
  const recorded = accounts.all().flatMap(({ id }) => content.all(1009, id) as Receipt[]);
  const order = orders.all.find(({ receipt }) => receipt?.code === code);
  // A record wins over an order with the same code. An empty code, as in `/receipt/`, matches no
  // record, even one whose own code is empty.
  return (
    recorded.find(({ ravelo_code }) => code && ravelo_code === code) ??
    (order && historyRecord(order))
  );
}

/** The receipt service: an order's bill stands below its code, and its PIN opens it. */
export const receiptPage: Handler = ({ platform, response, url }) => {
  const order = findReceipt(platform, url.pathname.slice('/receipt/'.length));
  if (!order) {
    throw new Refusal(404, 'There is no such receipt');
  }
  const pin = url.searchParams.get('pin');
  if (pin !== order.ravelo_pin) {
    // The form names no target, so the browser asks for the same address again with `?pin=` added.
    const form = html`<p>
        ${pin === null ? 'Bitte gib Deine PIN ein.' : 'Diese PIN stimmt nicht.'}
      </p>
      <form>
        <input name="pin" inputmode="numeric" aria-label="PIN" required />
        <button>Anzeigen</button>
      </form>`;
    sendPage(response, 'Deine Rechnung', form);
    return;
  }
  const row = (label: string, amount: number) => {
    // Amounts are in whole units of the currency, not in cents: 12.5 becomes 12,50.
    const digits = amount.toLocaleString('de', { minimumFractionDigits: 2 });
    return html`<tr>
      <td>${label}</td>
      <td align="right">${digits} ${order.currency}</td>
    </tr>`;
  };
  // A fee or tip that is zero or missing gets no row.
  const rows = [
    ...order.items.map(({ count, name, price }) => row(`${count}x ${name}`, price)),
    ...(order.delivery_fee ? [row('Liefergebühr', order.delivery_fee)] : []),
    ...(order.tip ? [row('Trinkgeld', order.tip)] : []),
    row('Total', order.payment_amount),
  ];
  const { loc_label_de, loc_street, loc_zip, loc_city } = order;
  sendPage(
    response,
    `Rechnung ${order.id}`,
    html`<p>${`${loc_label_de}, ${loc_street}, ${loc_zip} ${loc_city}`}</p>
      <table width="100%">
        ${rows}
      </table>`,
  );
};
