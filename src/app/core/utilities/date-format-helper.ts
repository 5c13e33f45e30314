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
  dateFormat_0: 'dd.MM.yyyy HH:mm:ss',
  dateFormat_1: 'dd.MM.yyyy HH:mm',
  dateFormat_2: 'dd.MM.yyyy',
  dateFormat_3: 'HH:mm:ss',
  dateFormat_4: 'HH:mm',
  dateFormat_5: 'yyyy',
  dateFormat_6: 'MMMM yyyy',
  dateFormat_7: 'EEEE, d.MMMM yyyy',
  dateFormat_8: "'KW' I yyyy",
  dateFormat_9: 'MM.yyyy',
  dateFormat_10: 'EEEE',
  dateFormat_11: 'MMM yy',
  dateFormat_12: 'MMM yyyy',
  dateFormat_13: "'KW' I",
  dateFormat_14: 'I',
};

/** English dates are day-first with dots too; only the week's letters differ. */
const english: Patterns = { ...german, dateFormat_8: "'CW' I yyyy", dateFormat_13: "'CW' I" };

/** Integer dates of the location models and the date patterns of both languages. */
export class DateFormatHelper {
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
  static readonly GetJSDateFromInt = DateFormatHelper.GetMomentFromInt;
  static readonly GetYMDFromJSDate = CoreUtils.GetYMDFromMoment;
  static readonly GetHMSFromJSDate = CoreUtils.GetHMSFromMoment;

  static getLangFormat(): Patterns {
    return currentLocale() === 'de' ? german : english;
  }

  static getDateFormatKey(dateFormat: DateFormat): string {
    return 'dateFormat_' + dateFormat;
  }

  static MomentAsString(date: Date, pattern: string | DateFormat): string {
    const text =
      typeof pattern === 'string'
        ? pattern
        : DateFormatHelper.getLangFormat()[DateFormatHelper.getDateFormatKey(pattern)];
    return format(date, text, { locale: currentLocale() === 'de' ? de : enGB });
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
    const input =
      DateFormatHelper.getLangFormat()[
        DateFormatHelper.getDateFormatKey(AppEnvironmentConfig.DatePickerFormat)
      ];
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
