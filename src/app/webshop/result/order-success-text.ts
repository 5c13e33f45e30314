/*
 * Builds the sentence of thanks after an order, as markup: a template chosen by service and street
 * is filled with the order's number, day, time and street.
 */
import type { LastOrderInfo } from '../../checkout/payment/checkout-models';
import { DateFormat, WebShopMode } from '../../core/enumerations';
import { emphasized, escapeMarkup, fill, fillPlain, Markup } from '../../core/markup/fill';
import { CoreUtils } from '../../core/utilities/core-utils';
import { DateFormatHelper } from '../../core/utilities/date-format-helper';
import { currentOpeningTimeTexts } from '../../store/models/location';
import { Weekday } from '../../store/models/location';
import { definitionOf } from '../../store/models/ordertype-definitions';

type Handover = Pick<
  LastOrderInfo,
  'id' | 'handoverDate' | 'handoverTime' | 'namesTime' | 'handoverStreet'
>;

export function formatDate(ymd: number): string {
  return DateFormatHelper.MomentAsString(CoreUtils.GetMomentFromInt(ymd), DateFormat.DDMMYYYY);
}

/** "Freitag, 18.12.2026" */
function dayText(ymd: number): string {
  // getDay gives 0 for a Sunday, which the || replaces by the enum's own value: 20261220 leads to
  // Sunday and so to the key phSundayFull.
  const weekday = Weekday[CoreUtils.GetMomentFromInt(ymd).getDay() || Weekday.Sunday];
  return `${currentOpeningTimeTexts()[`ph${weekday}Full`]}, ${formatDate(ymd)}`;
}

/** "9:05" */
function timeText(hms: number): string {
  // 90500 is cut to 905, whose last two digits give 5, padded to 05; the hour is 9. Seconds are
  // dropped.
  const minute = CoreUtils.padLeft(Math.floor(hms / 100) % 100, 2);
  return `${Math.floor(hms / 10000) % 100}:${minute}`;
}

/** Markup: the order's number, when and where. The day is named where the guest could choose one. */
export function orderSuccessText(
  service: WebShopMode | null,
  { id, handoverDate, handoverTime, namesTime, handoverStreet }: Handover,
  hadChoiceOfDay: boolean,
  text: (key: string) => string,
): string {
  const thanks = definitionOf(service)?.thanks;
  if (!thanks) {
    return '';
  }
  // A negative date means as soon as possible. Only its sign is used, and no day is named for it.
  const day =
    hadChoiceOfDay && handoverDate > 0
      ? ` ${text('phOrderResult_DayAtPrefix')} ${dayText(handoverDate)}`
      : '';
  const about = escapeMarkup(text('phOrderResult_TimeAboutPrefix'));
  const asapKey = namesTime
    ? 'phOrderResult_AsSoonAsPossible_From'
    : 'phOrderResult_AsSoonAsPossible';
  const time =
    handoverDate < 0
      ? emphasized(fillPlain(text(asapKey), { time: timeText(handoverTime) }))
      : new Markup(`${about} ${emphasized(timeText(handoverTime)).markup}`);
  // The template is escaped before the values go in, because those bring markup of their own. An
  // empty day stays empty, without emphasis around it.
  return fill(escapeMarkup(text(handoverStreet ? thanks.text : thanks.withoutStreet)), {
    orderid: emphasized(`Nr. ${id}`),
    day: day && emphasized(day),
    time,
    street: emphasized(handoverStreet ?? ''),
  });
}
