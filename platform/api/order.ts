/*
 * Answers requests around ordering: baskets and payments come from the content store by the token
 * the app holds, while the hub requests tell the app where to connect. `socket/GetToken` has to
 * come before `socket/SyncConnection`, because it files the token and key in `platform.hub.tokens`
 * that the latter compares.
 */
import { check, filled, integer, oneOf, record, Refusal, text } from '../check.ts';
import { randomToken } from '../sign-ins.ts';
import { requestAt, since } from './content.ts';
import { endpoint, type Endpoints } from './endpoint.ts';

const version = oneOf(1);
/**
 * Takes letters of either case but does not convert them, and `SyncConnection` compares exactly:
 * 'Ab12c' and 'ab12c' are different keys.
 */
const hubKey = check<string>('five letters or digits', (value) =>
  /^[a-z\d]{5}$/i.test(String(value)),
);

/** Around an order: prepared baskets, payments made elsewhere, the way to the table hub. */
export const orderEndpoints: Endpoints = {
  'reservation/GetBasket': endpoint(
    record({ ...since, token: filled, hash: filled }),
    ({ token, hash }, { platform }) => ({
      ...requestAt(),
      basket: platform.content
        .all('fixed_basket', `${token}/${hash}`)
        .filter((basket) => !platform.orders.hasPaidBasket(basket['token'])),
    }),
  ),
  'checkout/GetStoredCheckoutPaymentModel': endpoint(
    record({ token: filled, order_id: filled }),
    ({ token, order_id }, { platform }) => {
      const payments = platform.content.all('payment', token);
      // The token selects the payments and the order's id must match as well; failing either ends
      // in the same 404.
      const payment = payments.find((entry) => entry['order_id'] === order_id);
      if (!payment) {
        throw new Refusal(404, 'There is no such payment');
      }
      return payment;
    },
  ),
  'checkout/HasPayment': endpoint(record({ order_type: oneOf(3), location: integer }), () => ({
    has_payment: true,
  })),
  'socket/GetURLs': endpoint(record({ version, location: integer }), (_, { home }) => ({
    urls: [home],
  })),
  'socket/GetToken': endpoint(
    record({ version, location: integer, key: hubKey }),
    ({ location, key }, { platform }) => {
      const token = randomToken();
      // The location is kept with the key, so whoever looks the token up learns both. For an
      // unknown token `SyncConnection` compares undefined with a text and replies false.
      platform.hub.tokens.set(token, { location, key });
      return { token };
    },
  ),
  'socket/SyncConnection': endpoint(
    record({ token: text, key: text }),
    ({ token, key }, { platform }) => ({ success: platform.hub.tokens.get(token)?.key === key }),
  ),
};
