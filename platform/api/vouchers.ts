/*
 * Links voucher cards to guests and reports what is on them. `platform.vouchers` finds, enters and
 * issues cards, while a customer's account holds just the card's number in `card_number`. Setting,
 * creating and removing a voucher therefore change the account through `attach`, and the balance
 * and point requests start from the account through `ownCard`.
 */
import {
  check,
  integer,
  nothing,
  oneOf,
  optional,
  record,
  Refusal,
  text,
  type Check,
} from '../check.ts';
import type { VoucherCard } from '../vouchers.ts';
import { endpoint, type Caller, type Endpoints } from './endpoint.ts';

const version = oneOf(1);
/**
 * Stays a text throughout: 18 digits are more than a JavaScript number holds exactly, so
 * converting it could change the last digits.
 */
export const voucherNumber = check<string>(
  '18 digits',
  (value) => typeof value === 'string' && /^\d{18}$/.test(value),
);
const typed = record({ web_voucher_number: voucherNumber });
const location: Check<number | null> = (value, at) => (value === null ? null : integer(value, at));

/**
 * Refuses in steps: 401 without a sign-in, 403 for anyone but a customer, 404 when no card belongs
 * to the account's number.
 */
function ownCard(caller: Caller): VoucherCard {
  const card = caller.platform.vouchers.find(caller.customer().record.card_number.trim());
  if (!card) {
    throw new Refusal(404, 'The customer has no voucher');
  }
  return card;
}

/**
 * An empty number detaches the card from the account.
 */
function attach(card_number: string, caller: Caller): void {
  caller.platform.accounts.change(caller.customer(), { card_number });
}

/**
 * Without a card all three values are 0, so a failed entry has the same reply members as a
 * successful one.
 */
function valuesOf(card?: VoucherCard) {
  const { balance = 0, balance_bonus = 0, discount_bonus = 0 } = card ?? {};
  return { balance, balance_bonus, discount_bonus };
}

export const voucherEndpoints: Endpoints = {
  'webvoucher/GetWebVoucherForLocation': endpoint(
    record({ web_voucher_number: voucherNumber, location }),
    ({ web_voucher_number }, caller) => {
      // Uses `owner()`, so a sign-in without an account will do. For a customer it is the same id
      // that `SetWebVoucher` passes.
      const card = caller.platform.vouchers.enter(web_voucher_number, caller.owner());
      return { success: !!card, cardnumber: card?.cardnumber ?? '', ...valuesOf(card) };
    },
  ),
  'webvoucher/CreateWebVoucher': endpoint(record({}), (_, caller) => {
    attach(caller.platform.vouchers.issue().cardnumber, caller);
    return { success: true, too_much_tries: false };
  }),
  'webvoucher/SetWebVoucher': endpoint(typed, ({ web_voucher_number }, caller) => {
    const card = caller.platform.vouchers.enter(web_voucher_number, caller.customer().id);
    // A number that is not accepted leaves the card already on the account in place.
    if (card) {
      attach(card.cardnumber, caller);
    }
    return { success: !!card };
  }),
  'webvoucher/RemoveWebVoucher': endpoint(
    record({ web_voucher_number: text }),
    ({ web_voucher_number }, caller) => {
      // Only the number now on the account can be removed; any other changes nothing and replies
      // false.
      const success = caller.customer().record.card_number === web_voucher_number;
      if (success) {
        attach('', caller);
      }
      return { success };
    },
  ),
  'webvoucher/GetWebVoucherBalance': endpoint(nothing, (_, caller) => valuesOf(ownCard(caller))),
  'bonussystem/GetBounspoints': endpoint(record({ version }), (body, caller) => ({
    ...body,
    bonuspoints: caller.platform.vouchers.pointString(ownCard(caller)),
  })),
  'bonussystem/GetNewBounspoints': endpoint(
    record({ version, last_point_action: optional(text) }),
    ({ version, last_point_action }, caller) => {
      const { vouchers } = caller.platform;
      const card = ownCard(caller);
      // An app that already knows the card's last action gets an empty text in place of the
      // points.
      const isUnchanged = last_point_action === vouchers.lastPointAction(card);
      return { version, bonuspoints: isUnchanged ? '' : vouchers.pointString(card) };
    },
  ),
};
