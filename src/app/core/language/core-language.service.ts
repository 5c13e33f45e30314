import { DestroyRef, inject, Injector, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TextOverrideTable } from '../../../settings/company';
import { DefaultTextTable } from '../texts/default-text-table';
import { InternationalisationService } from './internationalisation.service';
import { KioskLanguages } from './kiosk-languages';
import { LocaleSet } from './locale-set';
import { productFeatures } from '../product-features';

/**
 * Every text on a screen, by key, in the current language. Read in a template or a computed value,
 * it follows a change of language by itself.
 */
@Service()
export class CoreLanguageService {
  private readonly internationalisation = inject(InternationalisationService);
  private readonly injector = inject(Injector);
  private newestRequest = 0;

  constructor() {
    if (productFeatures().kiosk) {
      const destroyed = takeUntilDestroyed<void>(inject(DestroyRef));
      // The kiosk's languages come from a store, which itself reaches this service.
      queueMicrotask(() => {
        this.injector
          .get(KioskLanguages)
          .ObserveChanges.pipe(destroyed)
          .subscribe(() => void this.setSOTLanguages());
        void this.setSOTLanguages();
      });
    } else {
      this.setLanguages();
    }
  }

  /** The key itself when the current language has no text for it. */
  value(key: string): string {
    return this.internationalisation.getCurrentLocaleValue(key);
  }

  /** Like `value`, with all markup escaped. */
  valueSafe(key: string): string {
    return this.internationalisation.getCurrentLocaleValueSafe(key);
  }

  setCurrentLanguage(locale: string): void {
    this.internationalisation.setCurrentLocale(locale);
  }

  getCurrentLanguage(): string {
    return this.internationalisation.getCurrentLocale();
  }

  /** The built-in texts, with the company's own wording laid over them. */
  setLanguages(): void {
    const languages: LocaleSet = { ...DefaultTextTable };
    for (const [locale, texts] of Object.entries(TextOverrideTable)) {
      languages[locale] = { ...languages[locale], ...texts };
    }
    this.internationalisation.setLocales(languages);
  }

  async setSOTLanguages(): Promise<void> {
    const request = ++this.newestRequest;
    let languages: LocaleSet = {};
    try {
      languages = await this.injector.get(KioskLanguages).getLanguages();
    } catch (error) {
      console.error({
        msg: 'CoreLanguageService.setSOTLanguages error on _sotLanguageService.getLanguages',
        error,
      });
    }
    if (request === this.newestRequest) {
      this.internationalisation.setLocales(languages);
    }
  }
}
