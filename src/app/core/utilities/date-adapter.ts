import { effect, inject, Injectable, Provider } from '@angular/core';
import { DateFnsAdapter } from '@angular/material-date-fns-adapter';
import { DateAdapter, MAT_DATE_FORMATS } from '@angular/material/core';
import { de } from 'date-fns/locale/de';
import { enGB } from 'date-fns/locale/en-GB';
import { currentLocale } from '../language/current-locale';
import { DateFormatHelper } from './date-format-helper';

/** The one adapter of all date pickers; it follows the guest's language. */
@Injectable({ providedIn: 'root' })
export class AppDateAdapter extends DateFnsAdapter {
  constructor() {
    super();
    const follow = () => this.setLocale(currentLocale() === 'de' ? de : enGB);
    follow();
    effect(follow);
  }
}

/** For screens with a date picker: provided by the root, it would be in the first download. */
export const datePickerProviders: Provider[] = [
  { provide: DateAdapter, useFactory: () => inject(AppDateAdapter) },
  { provide: MAT_DATE_FORMATS, useFactory: () => DateFormatHelper.datePickerFormats() },
];
