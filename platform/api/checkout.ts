/*
 * Offers payment methods for an order and takes the payment. Both steps work out the bill again
 * from the order and the seat, so a method counts only if that bill lists it. `payment` builds the
 * endpoints that open an order: it checks request and bill, lets the provider's part check its
 * data, then opens the order and either finishes it or sends the guest outside. A card payment
 * that the bank asks about is finished by a second request, `checkout/MakeAdyenPaymentDetails`.
 */
import {
  anyRecord,
  check,
  filled,
  integer,
  nothing,
  oneOf,
  record,
  Refusal,
  text,
  type Check,
} from '../check.ts';
import { billOf } from '../checkout/bill.ts';
import type { Order, Orders, PaymentAnswer } from '../checkout/orders.ts';
import { cents, purchaseOrder } from '../checkout/purchase-order.ts';
import { randomToken } from '../sign-ins.ts';
import { endpoint, type Caller, type Endpoint, type Endpoints } from './endpoint.ts';

const seat = record({
  table_no: filled,
  group_name: text,
  group_code: text,
  place_no: integer,
  user_token: filled,
  auth_token: text,
});
/**
 * Null stands for an order without a seat. Anything else, a missing field included, has to be a
 * complete seat.
 */
const ih_data = (value: unknown, at: string) => (value === null ? null : seat(value, at));

const aboutOrder = {
  locale: oneOf('de', 'en'),
  device: oneOf('android', 'ios', 'browser'),
  channel: oneOf('Android', 'iOS', 'Web'),
  order: purchaseOrder,
  ih_data,
};

/**
 * `text` sits inside the `try`, so a value that is no text gets the same refusal as broken JSON.
 * The inner check runs outside it and keeps its own messages.
 */
function asJson<T>(inner: Check<T>): Check<T> {
  return (value, at) => {
    let parsed: unknown;
    try {
      parsed = JSON.parse(text(value, at));
    } catch {
      throw new Refusal(400, `${at} should be a JSON text`);
    }
    return inner(parsed, at);
  };
}

/**
 * Inside `asJson` this asks for the JSON text `null`; leaving `data_json` out is refused.
 */
const noData = check<null>('null', (value) => value === null);

/** `begin` checks the provider's data before the order is kept, and says how it goes on. */
function payment<Data>(
  method: string,
  posMethod: number,
  data: Check<Data>,
  begin: (data: Data, caller: Caller) => (order: Order, orders: Orders) => PaymentAnswer,
): Endpoint {
  const body = record({
    ...aboutOrder,
    return_url: text,
    return_url_params: oneOf(''),
    data_json: asJson(data),
  });
  return endpoint(body, ({ order, ih_data, device, return_url, data_json }, caller) => {
    if (return_url !== (device === 'browser' ? caller.origin : '')) {
      throw new Refusal(400, 'Browsers return to where the app is served, phones by a link');
    }
    const bill = billOf(order, ih_data, caller);
    if (!bill.payments.includes(method)) {
      throw new Refusal(400, `${method} is not offered for this order`);
    }
    // A voucher may pay a part next to another method, so it has to be offered for this bill as
    // well as the method itself.
    if (order.partialPaymentAmount > 0 && !bill.payments.includes('tr_webvoucher')) {
      throw new Refusal(400, 'A voucher cannot pay for this order');
    }
    // As the only method, the voucher has to leave nothing to pay and needs a card on the bill.
    if (method === 'tr_webvoucher' && (order.paymentAmount > 0 || !bill.card)) {
      throw new Refusal(400, 'The voucher does not pay all of this order');
    }
    // Runs before `orders.open`, so a refusal by the provider's check leaves no order behind.
    const goOn = begin(data_json, caller);
    // The front page leads to the web shop; other products have to be named.
    const [page] = /^\/(app|plavo)\//.exec(caller.page) ?? ['/'];
    // `page` is the whole match with both slashes: `/app/menu` leads back to the origin plus
    // `/app/`, any other page to `/`. Phones have no return address.
    const returnPage = return_url ? return_url + page : undefined;
    const { orders } = caller.platform;
    return goOn(orders.open(bill, { method, posMethod, returnPage }), orders);
  });
}

/**
 * Methods without an outside provider: the order is opened and authorised within the same request.
 */
const direct = (method: string, posMethod: number) =>
  payment(method, posMethod, noData, () => (order, orders) => orders.finish(order, 'Authorised'));

const pageOf = ({ home }: Caller, name: string, { token }: Order) =>
  `${home}pay/${name}?${new URLSearchParams({ token })}`;

/**
 * Maps what the guest pays with to the order's `posMethod`. The keys of `brands` are also the
 * brands that the offer lists, so a new card brand is added here alone.
 */
const brands: Record<string, number> = { visa: 25, mc: 26 };
const otherMethods: Record<string, number> = { directEbanking: 49, applepay: 81 };

/** A card whose number ends in 0002 is refused; for one that ends in 3220 the bank asks back. */
function adyenPayment(data: Record<string, unknown>, caller: Caller) {
  const { type, brand, encryptedCardNumber } = anyRecord(data['paymentMethod'], 'paymentMethod');
  // Cards are looked up by brand, other methods by type. An unknown one finds no number and is
  // refused below.
  const posMethod = type === 'scheme' ? brands[String(brand)] : otherMethods[String(type)];
  if (!posMethod) {
    throw new Refusal(400, `${String(type)} (${String(brand)}) is not offered`);
  }
  // Only cards have a number, and a missing one is refused here, before the order exists.
  const number = type === 'scheme' ? filled(encryptedCardNumber, 'The card number') : '';
  return (order: Order, orders: Orders) => {
    // Replaces the 0 that the endpoint passes in, as the method is known only from the payment
    // data.
    order.posMethod = posMethod;
    if (type === 'directEbanking') {
      const url = pageOf(caller, 'bank', order);
      return orders.goOutside(order, { type: 'redirect', method: 'GET', url });
    }
    // The challenge leaves the order open until the details arrive; any other card is decided at
    // once.
    return number.endsWith('3220')
      ? orders.goOutside(order, { type: 'threeDS2Challenge', paymentMethodType: 'scheme' })
      : orders.finish(order, number.endsWith('0002') ? 'Refused' : 'Authorised');
  };
}

function adyenOffer(amount: number, channel: string) {
  // Apple Pay is left out on Android only; the web gets it as well as iOS.
  const applePay = channel === 'Android' ? [] : [{ type: 'applepay', name: 'Apple Pay' }];
  return {
    json: {
      paymentMethods: [
        { type: 'scheme', name: 'Kreditkarte', brands: Object.keys(brands) },
        { type: 'directEbanking', name: 'Sofort' },
        ...applePay,
      ],
    },
    config: {
      countryCode: 'DE',
      amount: { currency: 'EUR', value: cents(amount) },
      card: { hasHolderName: false },
      applepay: { configuration: { merchantName: 'Brivola', merchantIdentifier: 'demo' } },
    },
  };
}

function walleeOffer({ home, platform }: Caller) {
  const transaction_token = randomToken();
  // Remembered so that `checkout/PrepareWalleeCompletion` can tell a token issued here from an
  // invented one.
  platform.orders.transactionTokens.add(transaction_token);
  const payment_methods = ['Card', 'TWINT'].map((name, index) => ({
    ConnectorId: 100 + index,
    PaymentMethodId: 200 + index,
    NameTable: { en: name },
    ImageUrl: `${home}pay/sign.svg?name=${name}`,
  }));
  return { json: { payment_methods }, config: { transaction_token } };
}

/** Taking orders and their payments. */
export const checkoutEndpoints: Endpoints = {
  'checkout/GetPaymentMethods': endpoint(
    record({ ...aboutOrder, with_dropin_config: oneOf(true) }),
    ({ order, ih_data, channel }, caller) => {
      const { payments } = billOf(order, ih_data, caller);
      // Adyen goes first if a bill allows both providers. With neither, `offer` is false and both
      // JSON fields are null.
      const offer = payments.includes('adyen')
        ? adyenOffer(order.paymentAmount, channel)
        : payments.includes('wallee') && walleeOffer(caller);
      return {
        payments,
        location: order.location,
        json: offer ? JSON.stringify(offer.json) : null,
        config_json: offer ? JSON.stringify(offer.config) : null,
      };
    },
  ),

  'checkout/MakeWebvoucherPayment': direct('tr_webvoucher', 1001),
  'checkout/MakeCashPayment': direct('tr_cash', 1),
  'checkout/MakeCashlessPayment': direct('tr_cashless', 1003),
  'checkout/MakeAccountingPayment': direct('tr_mpa', 1002),
  'checkout/MakePayPalPayment': payment(
    'tr_paypal',
    52,
    noData,
    (_, caller) => (order, orders) =>
      orders.goOutside(order, { url: pageOf(caller, 'paypal', order) }),
  ),
  'checkout/PrepareWalleeCompletion': payment(
    'wallee',
    75,
    record({ walleePaymentInformation: record({ transaction_token: filled }) }),
    ({ walleePaymentInformation: { transaction_token } }, caller) => {
      // `delete` tells whether the token was there and uses it up in the same step, so a second
      // try is refused. The bill was checked before, so an order that fails there does not cost
      // the token.
      if (!caller.platform.orders.transactionTokens.delete(transaction_token)) {
        throw new Refusal(400, 'This transaction is unknown or used up');
      }
      return (order, orders) =>
        orders.goOutside(order, { javascript_url: pageOf(caller, 'wallee.js', order) });
    },
  ),
  'checkout/MakeAdyenPayment': payment('adyen', 0, anyRecord, adyenPayment),
  'checkout/MakeAdyenPaymentDetails': endpoint(
    record({
      location: integer,
      order_id: filled,
      ih_data,
      details_json: asJson(record({ 'threeds2.challengeResult': oneOf('Y', 'N') })),
    }),
    ({ location, order_id, details_json }, { platform: { orders } }) => {
      const order = orders.all.find(({ id }) => id === order_id);
      // An unknown id gives `undefined`, which is not 'adyen' either, so this one test also covers
      // the missing order. The location has to match too.
      if (order?.method !== 'adyen' || order.order.location !== location) {
        throw new Refusal(404, 'There is no such payment');
      }
      const isConfirmed = details_json['threeds2.challengeResult'] === 'Y';
      return orders.finish(order, isConfirmed ? 'Authorised' : 'Refused');
    },
  ),

  'checkout/GenerateOriginKey': endpoint(record({ origin: filled }), ({ origin }) => ({
    origin_key: `pub.v2.demo.${Buffer.from(origin).toString('base64')}.key`,
  })),
  'checkout/GetPublicKey': endpoint(nothing, () => ({ public_key: '10001|DEMO' })),
  'checkout/GenerateApplePaySession': endpoint(
    record({ location: integer, validation_url: filled }),
    ({ location }) => ({
      session_json: JSON.stringify({ merchantSessionIdentifier: `demo-${location}` }),
    }),
  ),
};
