import { Service } from '@angular/core';
import { EMPTY, Observable } from 'rxjs';
import { KioskLanguages } from '../../core/language/kiosk-languages';
import { LocaleSet } from '../../core/language/locale-set';

/** The texts of the kiosk's location; none while no location is chosen. */
@Service()
export class SOTLanguageService extends KioskLanguages {
  readonly ObserveChanges: Observable<void> = EMPTY;

  async getLanguages(): Promise<LocaleSet> {
    return {};
  }
}
