/*
 * Turns stored event records into the texts that the list and the detail page show. Both views
 * start from the common article fields and the dates of datesOf; rows add split dates and whether
 * the event is over, details add times. dateLinesOf then works on the finished detail model, where
 * an empty text means that a date or time is not set.
 */
import { ContentType, DateFormat } from '../../core/enumerations';
import { DateFormatHelper } from '../../core/utilities/date-format-helper';
import { EventDataModel, EventDetailViewModel, EventViewModel } from '../../store/models/event';
import { articleOf } from '../lists/articles';

const dateText = (date: Date) => DateFormatHelper.MomentAsString(date, DateFormat.DDMMYYYY);
const timeText = (date: Date) => DateFormatHelper.MomentAsString(date, DateFormat.HHMM);

function datesOf(record: EventDataModel) {
  return {
    momentStartDate: record.date,
    startDate: dateText(record.date),
    endDate: record.has_end_date_ymd ? dateText(record.end_date) : '',
  };
}

/** "22:00 - 02:00" without an end date ends on the next day. */
function endOf({ date, end_date, has_end_date_ymd }: EventDataModel): Date {
  // An end at 02:00 on the day of a 22:00 start lies before it, so it moves on by one day. setDate
  // also carries over the end of a month.
  if (!has_end_date_ymd && end_date < date) {
    end_date.setDate(end_date.getDate() + 1);
  }
  return end_date;
}

/**
 * Takes now as a parameter, so that a caller can judge all rows of a list by the same instant.
 */
export function eventRowOf(
  record: EventDataModel,
  liked: ReadonlySet<number>,
  now: Date,
): EventViewModel {
  // The year is the last four characters: 11.06.2026 is split into 11.06. and 2026. An empty end
  // date gives two empty texts.
  const { momentStartDate, startDate, endDate } = datesOf(record);
  return Object.assign(new EventViewModel(), articleOf(ContentType.Event, record, liked), {
    momentStartDate,
    startDayMonth: startDate.slice(0, -4),
    startYear: startDate.slice(-4),
    endDate,
    endDayMonth: endDate.slice(0, -4),
    endYear: endDate.slice(-4),
    isExpired: endOf(record) < now,
  });
}

export function eventDetailOf(
  record: EventDataModel,
  liked: ReadonlySet<number>,
): EventDetailViewModel {
  return Object.assign(new EventDetailViewModel(), articleOf(ContentType.Event, record, liked), {
    ...datesOf(record),
    startTime: record.has_date_hms ? timeText(record.date) : '',
    endTime: record.has_end_date_hms ? timeText(record.end_date) : '',
  });
}

/** The lines under "when": each a text key and its value. */
export function dateLinesOf(event: EventDetailViewModel): [key: string, value: string][] {
  const { startDate, startTime, endDate, endTime } = event;
  const joined = (separator: string, ...texts: string[]) => texts.filter(Boolean).join(separator);
  if (endDate) {
    return [
      ['phEventDetail_From', joined(', ', startDate, startTime)],
      ['phEventDetail_To', joined(', ', endDate, endTime)],
    ];
  }
  const date: [string, string] = ['phEventDetail_Date', startDate];
  // With only an end time the text begins with a space, which trim removes: "- 23:30".
  const time = endTime ? `${startTime} - ${endTime}`.trim() : startTime;
  return time ? [date, ['phEventDetail_Time', time]] : [date];
}
