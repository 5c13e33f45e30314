import { DateFormat } from '../../core/enumerations';
import type { CoreLanguageService } from '../../core/language/core-language.service';
import { fillPlain } from '../../core/markup/fill';
import { DateFormatHelper } from '../../core/utilities/date-format-helper';
import type { SentOrder } from './unconfirmed-order';

/** Plain text: that the order may have arrived, and how the guest can find out. */
export function unconfirmedOrderText(language: CoreLanguageService, order: SentOrder): string {
  const values = {
    time: DateFormatHelper.MomentAsString(new Date(order.sentAt), DateFormat.HHMM),
    total: order.total.replaceAll(' ', '\u00a0'),
    location: order.locationName,
    phone: order.locTele.replaceAll(' ', '\u00a0'),
  };
  return [
    order.isOutside ? 'phPayment_Unconfirmed_Outside' : 'phPayment_Unconfirmed_NoAnswer',
    ...(order.hasMail ? ['phPayment_Unconfirmed_CheckMail'] : []),
    order.locTele ? 'phPayment_Unconfirmed_Call' : 'phPayment_Unconfirmed_Ask',
  ]
    .map((key) => fillPlain(language.value(key), values))
    .join(' ');
}
