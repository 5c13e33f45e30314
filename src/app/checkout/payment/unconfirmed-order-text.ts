/*
 * Puts into words the warning about an order whose outcome is unknown. The title is returned as a
 * key that the caller has translated, the text as finished sentences. `sentencesFor` picks the
 * keys from the flags of the order, and each is then translated and filled with the same four
 * values.
 */
import { DateFormat } from '../../core/enumerations';
import type { CoreLanguageService } from '../../core/language/core-language.service';
import { fillPlain } from '../../core/markup/fill';
import { DateFormatHelper } from '../../core/utilities/date-format-helper';
import type { SentOrder } from './sent-orders';

/** A text key. */
export function unconfirmedOrderTitle({ isAtTable }: SentOrder): string {
  return isAtTable ? 'phInHouse_Payment_Unconfirmed_Title' : 'phPayment_Unconfirmed_Title';
}

/** Plain text: that the order may have arrived, and how the guest can find out. */
export function unconfirmedOrderText(language: CoreLanguageService, order: SentOrder): string {
  // The non-breaking spaces keep a sum such as "12,50 €", or a phone number, from being torn apart
  // at a line end.
  const values = {
    time: DateFormatHelper.MomentAsString(new Date(order.sentAt), DateFormat.HHMM),
    total: order.total.replaceAll(' ', '\u00a0'),
    location: order.locationName,
    phone: order.locTele.replaceAll(' ', '\u00a0'),
  };
  return sentencesFor(order)
    .map((key) => fillPlain(language.value(key), values))
    .join(' ');
}

function sentencesFor({ isAtTable, isOutside, hasMail, locTele }: SentOrder): string[] {
  if (isAtTable) {
    return [
      isOutside ? 'phPayment_Unconfirmed_Outside' : 'phInHouse_Payment_Unconfirmed_NoAnswer',
      'phInHouse_Payment_Unconfirmed_Ask',
    ];
  }
  // An unanswered order with a mail address but no phone number gives NoAnswer, CheckMail and Ask.
  return [
    isOutside ? 'phPayment_Unconfirmed_Outside' : 'phPayment_Unconfirmed_NoAnswer',
    ...(hasMail ? ['phPayment_Unconfirmed_CheckMail'] : []),
    locTele ? 'phPayment_Unconfirmed_Call' : 'phPayment_Unconfirmed_Ask',
  ];
}
