/*
 * Checks the patterns in both directions: dates written as German text, and a date picker reading
 * back what it shows.
 */
import { TestBed } from '@angular/core/testing';
import { DateFormat } from '../enumerations';
import { AppDateAdapter } from './date-adapter';
import { DateFormatHelper } from './date-format-helper';

const date = new Date(2024, 11, 30, 9, 5);

// 30 December 2024 is the Monday of ISO week 1, while YYYY still prints the calendar year, hence
// "KW 1 2024".
it.each([
  [date, 'DD.MM.YYYY HH:mm', '30.12.2024 09:05'],
  [date, DateFormat.DDDD_D_MMMM_YYYY, 'Montag, 30.Dezember 2024'],
  [date, DateFormat.CW_YYYY, 'KW 1 2024'],
  [date, "[Day's] D", "Day's 30"],
  [undefined, DateFormat.DDMMYYYY, ''],
  [new Date(NaN), DateFormat.DDMMYYYY, ''],
])('%s as %s', (value, pattern, text) => {
  expect(DateFormatHelper.MomentAsString(value, pattern)).toBe(text);
});

it('date pickers read what they show', () => {
  const adapter = TestBed.inject(AppDateAdapter);
  const { parse, display } = DateFormatHelper.datePickerFormats();
  expect(adapter.format(adapter.parse('04.07.1985', parse.dateInput)!, display.dateInput)).toBe(
    '04.07.1985',
  );
  // Month names count from 0, so index 2 is March.
  expect(adapter.getMonthNames('long')[2]).toBe('März');
});
