/*
 * Holds the guest's current choices and publishes them to subscribers, who get the present value
 * at once and each later one. On creation the stored choices are read in the background, so
 * subscribers first see initial values. The plain setters save a choice and publish it, while
 * their NoDatabase counterparts change it for the running app only. Language takes its own path:
 * it is asked from the API, and a language fixed in the settings replaces it whenever the settings
 * change, except on a kiosk.
 */
import { inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { BehaviorSubject, Observable } from 'rxjs';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { currentLocale } from '../../core/language/current-locale';
import { CoreLogService } from '../../core/log/core-log.service';
import { productFeatures } from '../../core/product-features';
import { ObjObsInjectHelper } from '../obj-obs-inject-helper';
import { SettingsService } from '../settings.service';

/**
 * These names are also the storage keys, so renaming one loses what guests have stored. The
 * language is missing because it is not read through readChoice.
 */
type StoredChoice = 'layoutClass' | 'pushChoice' | 'soundChoice';

/** The guest's choices of layout, language, push messages and sound. */
@Service()
export class CommunicationData {
  private readonly log = inject(CoreLogService);
  private readonly language = inject(CoreLanguageService);
  private readonly helper = inject(ObjObsInjectHelper);
  private readonly settings = inject(SettingsService);
  private readonly valueStorage = inject(CoreCOMService).environment.valueStorage;

  private readonly _showMenu = new BehaviorSubject(false);
  private readonly _layoutClass = new BehaviorSubject('layout-colorful');
  private readonly _languageChoice = new BehaviorSubject('');
  /**
   * Push and sound start as false and turn true once the read finds nothing stored. Subscribers
   * can therefore see false first, even on a new device.
   */
  private readonly _pushChoice = new BehaviorSubject(false);
  private readonly _soundChoice = new BehaviorSubject(false);

  constructor() {
    void this.readChoice('layoutClass', this._layoutClass, 'layout-colorful');
    void this.readChoice('pushChoice', this._pushChoice, true);
    void this.readChoice('soundChoice', this._soundChoice, true);
    // A kiosk speaks its location's language, whose texts are not there yet.
    if (!productFeatures().kiosk) {
      void this.readLanguage();
    }
    // Without an argument, takeUntilDestroyed works only in an injection context such as this
    // constructor. It ends the subscription together with the service.
    this.settings.ObserveChanges.pipe(takeUntilDestroyed()).subscribe(
      () => void this.followFixedLanguage(),
    );
  }

  LayoutClass(): Observable<string> {
    return this._layoutClass;
  }

  LanguageChoice(): Observable<string> {
    return this._languageChoice;
  }

  PushChoice(): Observable<boolean> {
    return this._pushChoice;
  }

  SoundChoice(): Observable<boolean> {
    return this._soundChoice;
  }

  ShowMenu(): Observable<boolean> {
    return this._showMenu;
  }

  setShowMenu(show: boolean): void {
    this._showMenu.next(show);
  }

  /**
   * The write is not awaited, so the new layout shows at once, even if saving it fails.
   */
  setLayoutClass(layout: string): void {
    this.store('layoutClass', layout);
    this._layoutClass.next(layout);
  }

  setLayoutClassNoDatabase(layout: string): void {
    this._layoutClass.next(layout);
  }

  setPushChoice(push: boolean): void {
    this.store('pushChoice', push);
    this._pushChoice.next(push);
  }

  /**
   * The stored choice stays as it is and applies again at the next start.
   */
  setPushChoiceNoDatabase(push: boolean): void {
    this._pushChoice.next(push);
  }

  setSoundChoice(sound: boolean): void {
    this.store('soundChoice', sound);
    this._soundChoice.next(sound);
  }

  setSoundChoiceNoDatabase(sound: boolean): void {
    this._soundChoice.next(sound);
  }

  /**
   * The current language is switched before the backend is told and before subscribers hear of it,
   * so whoever reacts to the new value already finds the app in that language.
   */
  setLanguageChoice(language: string): void {
    this.store('languageChoice', language);
    this.language.setCurrentLanguage(language);
    this.updateDevice();
    this._languageChoice.next(language);
  }

  /**
   * Used for a language that was read or fixed by the settings. Storing it would overwrite the
   * guest's own choice.
   */
  setLanguageChoiceNoDatabase(language: string): void {
    this.language.setCurrentLanguage(language);
    this._languageChoice.next(language);
  }

  /** Tells the backend under which language to address this installation. */
  updateDevice(): void {
    const tag = 'communicationdataService.updateDevice';
    this.helper.quendoServer.Api.UpdateDevice().then(
      () => this.log.debug(tag, 'Updated Device after Language Select='),
      (error) => this.log.error(tag, 'quendoServer.Api.UpdateDevice', error),
    );
  }

  /**
   * A failed write is ignored: the choice then holds until the app ends. The 0 has to match the
   * one in readChoice, or stored choices would not be found again.
   */
  private store(key: string, value: unknown): void {
    this.valueStorage.set(0, key, value).catch(() => undefined);
  }

  /** A choice made while the stored one is read wins. */
  private async readChoice<T>(
    key: StoredChoice,
    holder: BehaviorSubject<T>,
    byDefault: T,
  ): Promise<void> {
    // If push is false here and the guest turns it on during the read, the values differ below and
    // the stored one is dropped.
    const before = holder.value;
    try {
      const stored = await this.valueStorage.get<T>(0, key);
      if (holder.value === before) {
        holder.next(stored ?? byDefault);
      }
      // Writes the value now in force, which may be a choice made during the read and not the
      // default. A stored false is kept, as only a missing value gives way to the default.
      if (stored === undefined) {
        this.store(key, holder.value);
      }
    } catch {
      // When the read fails, the choice keeps its initial value and nothing is written.
    }
  }

  /** The settings on the device may be those of the last visit. */
  private async followFixedLanguage(): Promise<void> {
    // Settings that cannot be read count as fixing no language, so the current one stays.
    const settings = await this.settings.GetSettingsMainNavDataViewModel().catch(() => undefined);
    if (settings?.language && !productFeatures().kiosk) {
      this.setLanguageChoiceNoDatabase(settings.language);
    }
  }

  /** A choice made while the stored one is read wins, unless the company has fixed a language. */
  private async readLanguage(): Promise<void> {
    let choice: string;
    let language: string;
    // If the guest picks 'de' while the first request runs, its answer may still be the old
    // language. The value then differs from the one noted, and the API is asked again, until no
    // choice falls into the wait. A failed request gives the current locale.
    do {
      choice = this._languageChoice.value;
      language = await this.helper.quendoServer.Api.getLanguage().catch((error) => {
        this.log.error('CommunicationData.constructor', 'quendoServer.Api.getLanguage', error);
        return currentLocale();
      });
    } while (choice !== this._languageChoice.value);
    this.setLanguageChoiceNoDatabase(language);
  }
}
