import { Observable } from 'rxjs';
import { LocaleSet } from './locale-set';

/** Where a kiosk's texts come from: its location's language data. The kiosk provides it. */
export abstract class KioskLanguages {
  /** Emits whenever the location's language data may have changed. */
  abstract readonly ObserveChanges: Observable<void>;
  /** Empty while no location is chosen. */
  abstract getLanguages(): Promise<LocaleSet>;
}
