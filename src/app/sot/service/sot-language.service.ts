import { Service } from '@angular/core';
import { ContentType } from '../../core/enumerations';
import { KioskLanguages } from '../../core/language/kiosk-languages';
import { LocaleSet } from '../../core/language/locale-set';
import { SOTLanguagesKey } from '../../store/models/sot';
import { LocationStore } from './location-store';

/** The texts of the kiosk's location; none while no location is chosen. */
@Service()
export class SOTLanguageService extends KioskLanguages {
  private readonly source = new LocationStore(ContentType.SOTLanguages);

  readonly ObserveChanges = this.source.changes;

  async getLanguages(): Promise<LocaleSet> {
    if (!this.source.store) {
      await this.bindSOTLanguage();
    }
    return (await this.source.store?.GetObject(SOTLanguagesKey))?.languages ?? {};
  }

  bindSOTLanguage(): Promise<void> {
    return this.source.bind();
  }

  /** Fails only while the device holds no texts either: guests would read nothing but keys. */
  async refresh(enoughSince?: number): Promise<void> {
    try {
      await this.source.refresh(enoughSince);
    } catch (error) {
      if (!(await this.source.store?.Contains(SOTLanguagesKey))) {
        throw error;
      }
    }
  }

  async getCurrentLanguageLocation(): Promise<number | undefined> {
    return this.source.location;
  }
}
