/*
 * Switches the guest's language, looks up texts and formats amounts. It keeps no state of its own:
 * the language lives in `InternationalisationService`, and the default language and currency
 * symbol are read from the terminal's settings at each call.
 */
import { inject, Service } from '@angular/core';
import { InternationalisationService } from '../../core/language/internationalisation.service';
import { CoreUtils } from '../../core/utilities/core-utils';
import { KioskTerminal } from './kiosk-terminal';

/** The guest's language, and amounts as it writes them. */
@Service()
export class KioskLocale {
  private readonly internationalisation = inject(InternationalisationService);
  private readonly settings = inject(KioskTerminal).settings;

  readonly LocaleChanged = this.internationalisation.localeChanged;

  GetCurrentLanguage(): string {
    return this.internationalisation.getCurrentLocale();
  }

  /** False for the current language and for one without texts. */
  ChangeLanguage(locale: string): boolean {
    // The comparison comes first, so choosing the current language again does not set it anew.
    return (
      locale !== this.GetCurrentLanguage() && this.internationalisation.setCurrentLocale(locale)
    );
  }

  /**
   * If the default language has no texts, the present one stays.
   */
  SetDefaultLanguage(): void {
    this.ChangeLanguage(this.settings().default_language);
  }

  TranslateKeyToLanguage(locale: string, key: string): string {
    const text = this.internationalisation.getLocaleValue(locale, key);
    // A key without a text is shown itself, rather than leaving a gap on the screen.
    return typeof text === 'string' ? text : key;
  }

  formatCurrency(value: number, withSymbol = true, grouping = true): string {
    return CoreUtils.currencyFormatter(value, this.settings().currencySymbol, withSymbol, grouping);
  }
}
