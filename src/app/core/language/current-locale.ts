import { signal } from '@angular/core';

const locale = signal('de');

/**
 * The id of the current locale, one value for the whole app. Everything derived from it, in a
 * template or a computed value, follows a change of language by itself.
 */
export const currentLocale = locale.asReadonly();

/** Only the translation service switches the locale. */
export function switchLocale(id: string): void {
  locale.set(id);
}

/** German unless the guest reads another language and that text exists. */
export function localised(german: string, other: string): string {
  return locale() === 'de' || !other ? german : other;
}

/** Like `localised`, but a blank text counts as missing. */
export function localisedUnlessBlank(german: string, other: string): string {
  return localised(german, other?.trim() ? other : '');
}
