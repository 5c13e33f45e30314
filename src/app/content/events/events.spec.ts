/*
 * Checks the countdown digits, the date lines and the expiry of events through plain functions,
 * without a component. The tables pair an input with the expected result, and the last one runs
 * each record through both the detail view and the list row.
 */
import { EventDataModel } from '../../store/models/event';
import { countdownDigits } from './countdown';
import { dateLinesOf, eventDetailOf, eventRowOf } from './event-view-models';

const [second, minute, hour, day] = [1000, 60_000, 3_600_000, 86_400_000];

// The last unit is rounded up and does not carry over: 59.5 minutes read 60 minutes, not one hour.
it.each([
  [day + 2 * hour + 3 * minute + 30 * second, '001 02 04'],
  [59 * minute + 30 * second, '000 00 60'],
  [hour, '000 01 00'],
  [1234 * day, '1234 00 00'],
  [-5 * minute, '000 00 00'],
])('%i ms before the start read %s', (remaining, digits) => {
  expect(countdownDigits(remaining, ['Days', 'Hours', 'Minutes']).join(' ')).toBe(digits);
});

it.each([
  [['Days', 'days'], 'Cannot repeat unit: days'],
  [['Weeks'], 'Unit: Weeks is not supported'],
])('refuses the units %s', (units, error) => {
  expect(() => countdownDigits(day, units)).toThrow(error);
});

/**
 * Times are written as hour, minute and second, so 14_03_30 is 14:03:30, and -1 leaves a value
 * unset.
 */
const event = (date_hms: number, end_date_ymd: number, end_date_hms: number) =>
  Object.assign(new EventDataModel(), {
    id: 1,
    date_ymd: 20260611,
    date_hms,
    end_date_ymd,
    end_date_hms,
  });

it.each([
  ['times', event(14_03_30, -1, 18_00_00), ['Date 11.06.2026', 'Time 14:03 - 18:00'], true],
  ['a start time', event(14_03_30, -1, -1), ['Date 11.06.2026', 'Time 14:03'], false],
  ['a late end', event(22_00_00, -1, 2_00_00), ['Date 11.06.2026', 'Time 22:00 - 02:00'], false],
  ['an end time', event(-1, -1, 23_30_00), ['Date 11.06.2026', 'Time - 23:30'], false],
  ['no time', event(-1, -1, -1), ['Date 11.06.2026'], false],
  ['an end date', event(0, 20260613, -1), ['From 11.06.2026, 00:00', 'To 13.06.2026'], false],
])('an event with %s', (_, record, lines, isOverAtNine) => {
  const shown = dateLinesOf(eventDetailOf(record, new Set()));
  expect(shown.map(([key, value]) => `${key.split('_')[1]} ${value}`)).toEqual(lines);
  // Months count from 0, so this is 21:00 on 11 June. The event from 22:00 to 02:00 is not over
  // then, because its end moves to the next day.
  expect(eventRowOf(record, new Set(), new Date(2026, 5, 11, 21)).isExpired).toBe(isOverAtNine);
});
