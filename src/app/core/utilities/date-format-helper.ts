/*
 * Turns integer dates into Date objects and dates into text in the current language. A pattern is
 * either given as a string or looked up by its DateFormat number in the table of that language;
 * both are then translated into the spelling of date-fns before formatting. The date pickers get
 * their patterns from the same tables.
 */
import { MatDateFormats } from '@angular/material/core';
import { format } from 'date-fns/format';
import { de } from 'date-fns/locale/de';
import { enGB } from 'date-fns/locale/en-GB';
import { AppEnvironmentConfig } from '../../../settings/app-environment-config';
import { DateFormat } from '../enumerations';
import { currentLocale } from '../language/current-locale';
import { CoreUtils, dateFromIntegers } from './core-utils';

type Patterns = Record<string, string>;

const german: Patterns = {
  dateFormat_0: 'DD.MM.YYYY HH:mm:ss',
  dateFormat_1: 'DD.MM.YYYY HH:mm',
  dateFormat_2: 'DD.MM.YYYY',
  dateFormat_3: 'HH:mm:ss',
  dateFormat_4: 'HH:mm',
  dateFormat_5: 'YYYY',
  dateFormat_6: 'MMMM YYYY',
  dateFormat_7: 'dddd, D.MMMM YYYY',
  dateFormat_8: '[KW] W YYYY',
  dateFormat_9: 'MM.YYYY',
  dateFormat_10: 'dddd',
  dateFormat_11: 'MMM YY',
  dateFormat_12: 'MMM YYYY',
  dateFormat_13: '[KW] W',
  dateFormat_14: 'W',
};

/** English dates are day-first with dots too; only the week's letters differ. */
const english: Patterns = { ...german, dateFormat_8: '[CW] W YYYY', dateFormat_13: '[CW] W' };

/** The date library spells weekdays, days, years, weeks and plain text in its own way. */
function libraryPattern(pattern: string): string {
  return pattern.replace(/'[^']*'|\[([^\]]*)\]|d{3,4}|D+|Y+|W+/g, (token, plain?: string) => {
    if (plain !== undefined) {
      // An apostrophe inside quoted text must be doubled: "[Day's] D" becomes "'Day''s' d". Empty
      // brackets vanish, since two quotes alone would print an apostrophe.
      return plain && `'${plain.replaceAll("'", "''")}'`;
    }
    const letter = { d: 'E', D: 'd', Y: 'y', W: 'I' }[token[0]];
    return letter?.repeat(token.length) ?? token;
  });
}

/** Integer dates of the location models and the date patterns of both languages. */
export class DateFormatHelper {
  /**
   * Later than the minimum in CoreUtils: a date of 0 becomes 1 January 1950 here, but 1900 there.
   */
  static readonly MinYMD = 19500101;
  static readonly MinHMS = 0;

  static GetMomentFromInt(ymd: number, hms = -1): Date {
    return dateFromIntegers(
      Math.max(ymd, DateFormatHelper.MinYMD),
      Math.max(hms, DateFormatHelper.MinHMS),
    );
  }

  static readonly GetYMDFromMoment = CoreUtils.GetYMDFromMoment;
  static readonly GetHMSFromMoment = CoreUtils.GetHMSFromMoment;
  /**
   * These aliases are bare function references. They work because the functions name their class
   * instead of using `this`.
   */
  static readonly GetJSDateFromInt = DateFormatHelper.GetMomentFromInt;
  static readonly GetYMDFromJSDate = CoreUtils.GetYMDFromMoment;
  static readonly GetHMSFromJSDate = CoreUtils.GetHMSFromMoment;

  static getLangFormat(): Patterns {
    return currentLocale() === 'de' ? german : english;
  }

  static getDateFormatKey(dateFormat: DateFormat): string {
    // The number must have an entry in the tables; without one, libraryPattern would get undefined
    // and throw.
    return 'dateFormat_' + dateFormat;
  }

  /** "" for a missing or invalid date. */
  static MomentAsString(date: Date | null | undefined, pattern: string | DateFormat): string {
    // The library's format throws on an invalid date, so this test has to come first.
    if (!date || Number.isNaN(Number(date))) {
      return '';
    }
    const text =
      typeof pattern === 'string'
        ? pattern
        : DateFormatHelper.getLangFormat()[DateFormatHelper.getDateFormatKey(pattern)];
    return format(date, libraryPattern(text), { locale: currentLocale() === 'de' ? de : enGB });
  }

  static MomentDateTimeFormatter(date: Date, withDate: boolean, withTime: boolean): string {
    if (withDate) {
      return DateFormatHelper.MomentAsString(
        date,
        withTime ? DateFormat.DDMMYYYY_HHMM : DateFormat.DDMMYYYY,
      );
    }
    return withTime ? DateFormatHelper.MomentAsString(date, DateFormat.HHMM) : '';
  }

  static datePickerFormats(): MatDateFormats {
    const key = DateFormatHelper.getDateFormatKey(AppEnvironmentConfig.DatePickerFormat);
    const input = libraryPattern(DateFormatHelper.getLangFormat()[key]);
    // Reading and showing share one pattern, so a picker can parse its own text. The other
    // patterns are already in the library's spelling and skip the translation.
    return {
      parse: { dateInput: input, timeInput: 'HH:mm' },
      display: {
        dateInput: input,
        timeInput: 'HH:mm',
        timeOptionLabel: 'HH:mm',
        dateA11yLabel: input,
        monthYearLabel: 'MMM yyyy',
        monthYearA11yLabel: 'MMMM yyyy',
      },
    };
  }
}
