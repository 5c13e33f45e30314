/*
 * Caches the web shop settings in a signal and the menu settings in a plain field, each read from
 * its store on first demand. Once follow() has been called, a change in the store has the web shop
 * settings read again and then fires refreshed, while the menu settings stay as first read. The
 * getters throw if there is no record, whereas a refresh logs its errors and carries on.
 */
import { inject, Service, signal } from '@angular/core';
import { concatMap, Subject } from 'rxjs';
import { ContentType } from '../../core/enumerations';
import { CoreLogService } from '../../core/log/core-log.service';
import { MenuSettingsDataModel, MenuSettingsDMKey } from '../../store/models/menu-settings';
import { WebshopSettings, WebshopSettingsDMKey } from '../../store/models/webshop-settings';
import { injectStore, injectStores } from '../../store/inject-store';

/** The settings that an order goes by. Only the web shop's are kept current. */
@Service()
export class OrderSettings {
  private readonly log = inject(CoreLogService);
  private readonly stores = injectStores();
  private readonly webshopSettingsStore = injectStore(ContentType.WebshopSettings);
  private readonly webshopSettings = signal<WebshopSettings | undefined>(undefined);
  private menuSettings?: MenuSettingsDataModel;

  readonly ObserveChanges = this.webshopSettingsStore.ObserveChanges;
  /** A change has been read. */
  readonly refreshed = new Subject<void>();
  /** Unset before they were first asked for. */
  readonly current = this.webshopSettings.asReadonly();

  follow(): void {
    // concatMap lets one read finish before the next begins, so an older answer cannot overwrite a
    // newer one.
    this.ObserveChanges.pipe(concatMap(() => this.refresh())).subscribe(this.refreshed);
  }

  async getWebshopSettings(): Promise<WebshopSettings> {
    const settings = this.webshopSettings() ?? (await this.read());
    if (!settings) {
      throw new Error('no webshop settings');
    }
    return settings;
  }

  /** For something that the device's copy lacks. Without an answer that copy stays. */
  async askBackend(): Promise<void> {
    // The request has logged why.
    await this.webshopSettingsStore.RefreshObjectsFromServer().catch(() => undefined);
    await this.refresh();
  }

  async getMenuSettings(): Promise<MenuSettingsDataModel> {
    // A missing record is not remembered: the field stays empty, and the next call asks the store
    // again.
    this.menuSettings ??= await this.stores(ContentType.MenuSettings).GetObject(MenuSettingsDMKey);
    if (!this.menuSettings) {
      throw new Error('no menu settings');
    }
    return this.menuSettings;
  }

  private async read(): Promise<WebshopSettings | undefined> {
    const settings = await this.webshopSettingsStore.GetObject(WebshopSettingsDMKey);
    this.webshopSettings.set(settings);
    return settings;
  }

  private async refresh(): Promise<void> {
    try {
      // If this rejects, the signal keeps its last value. The catch also keeps follow() going,
      // since an error would end its subscription.
      await this.read();
    } catch (error) {
      const text = 'subscribe:_webshopSettingsObsServ.GetObject';
      this.log.error('WebshopService.constructor', text, error);
    }
  }
}
