/*
 * Plays the outside payment services and shows the tickets and vouchers that an order brought. The
 * payment pages find their order by the `token` in the address, and their links lead to `finish`,
 * which records the outcome and then picks the way back: an empty answer, a redirect to the shop's
 * page, or a link into the app. Documents go by a shorter name instead, cut from the token.
 */
import type { ServerResponse } from 'node:http';
import { oneOf, Refusal } from '../check.ts';
import { redirect, sendJson, type Handler } from '../exchange.ts';
import { html, sendPage } from '../pages.ts';
import { documentOf, type Order, type Paper } from './orders.ts';
import {
  paymentForm,
  paymentStyles,
  paymentWindow,
  playLightbox,
  playWebDropIn,
} from './payment-forms.ts';
import { kinds } from './purchase-order.ts';

const appLink = 'quendo4711://';

/**
 * Takes whole currency units, not cents: 12.5 becomes 12,50 €.
 */
const money = (amount: number) =>
  amount.toLocaleString('de', { style: 'currency', currency: 'EUR' });
/**
 * The token ends in `+/=`, and a bare `+` in a query would be read back as a space, so it has to
 * go through `URLSearchParams`. As the address already has a query, callers append further members
 * with `&`.
 */
const finishing = ({ token }: Order) => `/pay/finish?${new URLSearchParams({ token })}`;

function sendFile(response: ServerResponse, type: string, content: string): void {
  response.writeHead(200, { 'Content-Type': `${type}; charset=utf-8` }).end(content);
}

/** The page of a payment service, where a person pays, fails or turns back. */
const servicePage =
  (title: string): Handler =>
  ({ platform, response, url }) => {
    const order = platform.orders.byToken(url.searchParams.get('token'));
    const finish = finishing(order);
    sendPage(
      response,
      title,
      html`<p>
          ${String(order.location['label_de'])} bittet um ${money(order.order.paymentAmount)}. Hier
          fließt kein Geld.
        </p>
        <p><a href="${finish}&outcome=Authorised">Bezahlen</a></p>
        <p><a href="${finish}&outcome=Refused">Zahlung scheitern lassen</a></p>
        <p><a href="${finish}">Zurück zum Shop</a></p>`,
    );
  };

/** Without an outcome the guest has turned back, and the payment stays open. */
const finish: Handler = ({ platform, response, url: { searchParams: query } }) => {
  const order = platform.orders.byToken(query.get('token'));
  if (query.has('outcome')) {
    // An unknown outcome is refused with 400 before the order changes.
    const outcome = oneOf('Authorised', 'Refused', 'Cancelled')(query.get('outcome'), 'outcome');
    // A second visit changes nothing, since `Orders.finish` keeps the first outcome; the guest is
    // still led back.
    platform.orders.finish(order, outcome);
  }
  const { returnPage, token, kind, method } = order;
  // Asked for by the lightbox when its window is closed: that request runs in the background and
  // needs no page to go to.
  if (query.has('quiet')) {
    sendJson(response, {});
  } else if (returnPage) {
    const type = kind === kinds.table ? 'checkout_ih' : 'checkout';
    redirect(response, `${returnPage}?${new URLSearchParams({ type, token })}`);
  } else {
    // A text, not a boolean, because it travels in the link: "false" for adyen, "true" for the
    // other methods.
    const outside = String(method !== 'adyen');
    const link = appLink + new URLSearchParams({ type: 'checkout', token, outside });
    platform.phones.comeBack(link);
    // A real phone has to be asked: its browser opens the app by the link.
    sendPage(response, 'Zurück zur App', html`<a href="${link}">In der App geht es weiter.</a>`);
  }
};

const walleeScript: Handler = ({ platform, response, url }) => {
  const order = platform.orders.byToken(url.searchParams.get('token'));
  // In the order of `playLightbox`'s parameters after `openWindow`. An order without a return page
  // comes from a phone, which makes the last value true.
  const values = [finishing(order), money(order.order.paymentAmount), !order.returnPage];
  // Both functions are written into the script as their source, and the values as JSON, so the
  // page can run it without loading anything else.
  const call = `(${playLightbox})(${paymentWindow}, ...${JSON.stringify(values)});`;
  sendFile(response, 'text/javascript', call);
};

const methodSign: Handler = ({ response, url }) => {
  const sign = html`<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 60 40">
    <rect width="60" height="40" rx="6" fill="#00112c" />
    <text x="30" y="25" fill="#fff" font-family="sans-serif" font-size="14" text-anchor="middle">
      ${url.searchParams.get('name') ?? ''}
    </text>
  </svg>`;
  sendFile(response, 'image/svg+xml', sign.source);
};

/**
 * 20250314 becomes 14.03.2025.
 */
const dayOf = (ymd: number) => String(ymd).replace(/(\d{4})(\d\d)(\d\d)/, '$3.$2.$1');

const document =
  (title: string, papersOf: (order: Order) => Paper[]): Handler =>
  ({ platform, response, url }) => {
    const name = url.searchParams.get('ON');
    // The name is the first 16 characters of the token, so knowing it does not give away the token
    // that finishes a payment.
    const order = platform.orders.all.find((order) => documentOf(order) === name);
    // Papers are handed out once the payment is authorised; until then an order has none and is
    // answered like an unknown name.
    if (!order || !papersOf(order).length) {
      throw new Refusal(404, 'There is no such document');
    }
    const papers = papersOf(order).map(
      ({ label, number, amount, day }) =>
        html`<h2>${label}</h2>
          <p>Nr. ${number} · ${money(amount)}${day ? ` · ${dayOf(day)}` : ''}</p>`,
    );
    sendPage(response, title, html`${papers}`);
  };

/** The payment services, and the documents that an order brings. */
export const checkoutPages: Record<string, Handler> = {
  '/pay/paypal': servicePage('PayPal'),
  '/pay/bank': servicePage('Deine Bank'),
  '/pay/finish': finish,
  '/pay/wallee.js': walleeScript,
  '/pay/sign.svg': methodSign,
  '/pay/drop-in.js': ({ response }) =>
    sendFile(response, 'text/javascript', `(${playWebDropIn})(${paymentForm});`),
  '/pay/drop-in.css': ({ response }) => sendFile(response, 'text/css', paymentStyles),
  // The app puts a slash behind the base address, which ends with one.
  '//TicketHandler.ashx': document('Deine Tickets', ({ tickets }) => tickets),
  '//VoucherHandler.ashx': document('Deine Gutscheine', ({ soldVouchers }) => soldVouchers),
};
