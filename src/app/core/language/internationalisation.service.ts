import { Service, signal } from '@angular/core';
import { Subject } from 'rxjs';
import { escapeMarkup } from '../markup/fill';
import { currentLocale, switchLocale } from './current-locale';
import { LocaleSet, TranslationEntry, TranslationMap } from './locale-set';

/**
 * Holds the configured locales and answers every lookup. Whatever looks up a text in a template or
 * a computed value follows both a switch of the locale and newly delivered texts.
 */
@Service()
export class InternationalisationService {
  private readonly locales = signal<ReadonlyMap<string, TranslationMap>>(new Map());
  private initialized = false;
  private readonly changes = new Subject<void>();

  /** For what must happen once per change; texts on a screen need no subscription. */
  readonly localeChanged = this.changes.asObservable();

  static get locale(): string {
    return currentLocale();
  }

  getCurrentLocale(): string {
    return currentLocale();
  }

  /** The key itself when the current locale has no text for it; no other locale steps in. */
  getCurrentLocaleValue(key: string): string {
    const entry = this.find(currentLocale(), key);
    if (typeof entry === 'string') {
      return entry;
    }
    if (entry !== undefined) {
      this.reportMissing(currentLocale(), key);
    }
    return key;
  }

  getCurrentLocaleValueSafe(key: string): string {
    return escapeMarkup(this.getCurrentLocaleValue(key));
  }

  /** Also returns a whole group. */
  getLocaleValue(locale: string, key: string): TranslationEntry {
    const entry = this.find(locale, key);
    if (entry === '') {
      this.reportMissing(locale, key);
    }
    return entry || key;
  }

  setCurrentLocale(locale: string): boolean {
    if (!this.validateIdString(locale)) {
      return false;
    }
    if (!this.locales().has(locale)) {
      this.err(`Locale '${locale}' is not configured and cannot be set.`);
      return false;
    }
    this.initialized = true;
    switchLocale(locale);
    this.changes.next();
    return true;
  }

  setLocales(locales: LocaleSet): void {
    for (const [locale, translations] of Object.entries(locales)) {
      this.addLocale(locale, translations, true);
    }
    this.changes.next();
    this.conditionalInit();
  }

  addLocale(locale: string, translations: TranslationMap, quiet = false): void {
    if (!this.validateIdString(locale, quiet)) {
      return;
    }
    if (typeof translations !== 'object' || translations === null) {
      this.err(`Translation map for locale '${locale}' has to be an object.`);
      return;
    }
    if (this.locales().has(locale)) {
      this.warn(`Locale '${locale}' is already configured. Old values are being overridden.`);
    }
    this.locales.update((locales) => new Map(locales).set(locale, translations));
    if (!quiet) {
      this.conditionalInit();
    }
  }

  private conditionalInit(): void {
    if (!this.initialized && this.locales().size) {
      this.initialized = true;
      this.setCurrentLocale('de');
    }
  }

  /** The entry of a key, dotted keys leading into groups. Reports what is not there. */
  private find(locale: string, key: string): TranslationEntry | undefined {
    if (!this.validateIdString(locale)) {
      return undefined;
    }
    const translations = this.locales().get(locale);
    if (!translations) {
      this.err(`Locale '${locale}' is not configured and cannot be used.`);
      return undefined;
    }
    let entry: TranslationEntry | undefined = translations;
    for (const name of key.split('.')) {
      entry = typeof entry === 'object' && Object.hasOwn(entry, name) ? entry[name] : undefined;
    }
    if (entry === undefined) {
      this.reportMissing(locale, key);
    }
    return entry;
  }

  private validateIdString(locale: unknown, quiet = false): boolean {
    const valid = typeof locale === 'string' && locale.length > 0;
    if (!valid && !quiet) {
      this.warn(`'${locale}' is not a valid locale identifier.`);
    }
    return valid;
  }

  private reportMissing(locale: string, key: string): void {
    this.err(`Locale '${locale}' does not provide a translation for the key '${key}'.`);
  }

  private err(text: string): void {
    console.error('Internationalisation: ' + text);
  }

  private warn(text: string): void {
    console.warn('Internationalisation: ' + text);
  }
}
