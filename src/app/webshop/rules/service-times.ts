import { OpeningTimeTexts } from '../../core/texts/opening-time-texts';
import { CoreUtils } from '../../core/utilities/core-utils';
import { LocationDataModel, nextYMD, OpenTime, Weekday } from '../../store/models/location';
import { OpenDayViewModel } from './open-day-view-model';

const minute = 60_000;
/** A chosen time that has passed by no more than this is still accepted. */
const grace = 5 * minute;
/** Guests who order for as soon as possible expect their meal within this time. */
const soon = 60 * minute;
/** Minutes between two times where a location names none. */
const usualStep = 15;

/** A time at which the order may be ready. */
export interface ServiceTimeOptionViewModel {
  /** "12:45", or a sentence for the special entries. */
  display: string;
  /** A date text; empty where no time is possible. */
  value: string;
  asap: boolean;
  /** As soon as possible is not soon, so that the guest is told the time. */
  namesTime?: boolean;
}

export type ServiceTimeViewModel = ServiceTimeOptionViewModel;

/** "Sat Dec 19 2026 15:08:43 GMT+0100", without the name of the time zone. */
export function dateText(date: Date): string {
  return String(date).replace(/ \(.*/, '');
}

const twoDigits = (value: number) => CoreUtils.padLeft(value, 2);

function optionAt(time: Date): ServiceTimeViewModel {
  const start = new Date(time.getTime() - (time.getTime() % minute));
  const display = `${twoDigits(start.getHours())}:${twoDigits(start.getMinutes())}`;
  return { display, value: dateText(start), asap: false };
}

/** The current service day, open or not, and the open ones among those that follow. */
export function openDaysOf(
  location: LocationDataModel,
  type: number,
  now: Date,
  limit: number,
): OpenDayViewModel[] {
  const first = location.businessDay(now, type);
  return Array.from({ length: limit }, (_, days) => nextYMD(first, days))
    .filter((ymd) => ymd === first || location.GetOpenDayForYMD(ymd, type).open)
    .map((ymd) => {
      // The night before may reach into any hour of a date, but never into its last second.
      const date = CoreUtils.GetMomentFromInt(ymd, 23_59_59);
      const name = `ph${Weekday[date.getDay() || Weekday.Sunday]}Full`;
      const [day, month] = [date.getDate(), date.getMonth() + 1].map(twoDigits);
      return new OpenDayViewModel(
        `${OpeningTimeTexts.de[name]}, ${day}.${month}.${date.getFullYear()}`,
        `${OpeningTimeTexts.en[name]}, ${month}/${day}/${date.getFullYear()}`,
        dateText(date),
      );
    });
}

/** The slots of one range, both ends included. */
export function calculateServicePickuptimeViewModel(
  { start, end }: OpenTime,
  stepMinutes: number,
): ServiceTimeViewModel[] {
  const minutes = Math.floor(end.getTime() / minute) - Math.floor(start.getTime() / minute);
  const step = stepMinutes > 0 ? stepMinutes : usualStep;
  return Array.from({ length: Math.floor(minutes / step) + 1 }, (_, index) =>
    optionAt(new Date(start.getTime() + index * step * minute)),
  );
}

/** The slots of a day's hours that lie more than the lead time ahead. */
export function slotsOf(
  hours: readonly OpenTime[],
  stepMinutes: number,
  leadMinutes: number,
  now: Date,
): ServiceTimeViewModel[] {
  const earliest = now.getTime() + leadMinutes * minute;
  return hours
    .flatMap((range) => calculateServicePickuptimeViewModel(range, stepMinutes))
    .filter(({ value }) => Date.parse(value) > earliest);
}

export function isSoon({ value }: ServiceTimeViewModel, now: Date): boolean {
  return Date.parse(value) <= now.getTime() + soon;
}

/** At a table the only time is now. */
export function tableSlotsOf(hours: readonly OpenTime[], now: Date): ServiceTimeViewModel[] {
  return hours.some(({ start, end }) => start < now && now < end) ? [optionAt(now)] : [];
}

/** Whether the kitchen can still make a time, given the hours of that time's service day. */
export function isInTime(
  time: Date,
  hours: readonly OpenTime[],
  leadMinutes: number,
  now: Date,
): boolean {
  const earliest = now.getTime() + leadMinutes * minute - grace;
  return earliest <= time.getTime() && hours.some(({ end }) => earliest <= end.getTime());
}
