import { PlainReply } from '../../server/service-response';

export const WebVoucherNumberLength = 18;

/** Only with such a number does a customer have a balance, points and a QR code. */
export function isVoucherCard(cardNumber: string | null | undefined): boolean {
  return cardNumber?.trim().length === WebVoucherNumberLength;
}

/** Too many wrong numbers were entered. */
export class VoucherEntryBlocked extends Error {
  constructor(readonly minutes: number) {
    super(`voucher entry is blocked for ${minutes} minutes`);
  }
}

/** Amounts are in currency units, the discount in percent. */
export class WebVoucherBalanceReply extends PlainReply {
  balance = 0;
  /** The invitation amount. */
  balance_bonus = 0;
  discount_bonus = 0;

  override DeserializeType(): void {
    for (const name of ['balance', 'balance_bonus', 'discount_bonus'] as const) {
      if (!Number.isFinite((this[name] ??= 0))) {
        throw new Error(`${name} is no number`);
      }
    }
  }
}

export class WebVoucherForLocationReply extends WebVoucherBalanceReply {
  success = false;
  cardnumber = '';
}

export class WebVoucherChangeReply extends PlainReply {
  success = false;
}

export class CreateWebVoucherReply extends WebVoucherChangeReply {
  too_much_tries = false;
}

/** Kept on the device as it is, for guests who are offline. */
export interface WebVoucherBalanceViewModel {
  balance: number;
  balanceBonus: number;
  discountBonus: number;
  /** When it was fetched, "DD.MM.YYYY HH:mm". */
  storageDate: string;
  showBalance: boolean;
  showBalanceBonus: boolean;
  showDiscountBonus: boolean;
}

export interface UserWebvoucherViewModel {
  /** Empty without a card. The card's QR code holds the number, not this address. */
  webvoucherQRCode: string;
  webvoucherNumber: string;
}

/** What the voucher's QR code holds; "" for a number that is not of full length. */
export function qrContentOf(voucher: UserWebvoucherViewModel | null | undefined): string {
  return isVoucherCard(voucher?.webvoucherNumber) ? voucher!.webvoucherNumber.trim() : '';
}
