/*
 * Reads the one settings record from the store at each call and keeps no copy, so a page that
 * hears of a change through ObserveChanges has to call read again.
 */
import { inject, Service } from '@angular/core';
import { CoreLogService } from '../../core/log/core-log.service';
import { logFailure } from '../../core/log/log-failure';
import { ContentType } from '../../core/enumerations';
import { injectStore } from '../../store/inject-store';
import { WebshopSettings, WebshopSettingsDMKey } from '../../store/models/webshop-settings';

/** The settings as the store has them now, for the pages that the restaurant words itself. */
@Service()
export class TableSettings {
  private readonly log = inject(CoreLogService);
  private readonly store = injectStore(ContentType.WebshopSettings);

  readonly ObserveChanges = this.store.ObserveChanges;

  read(): Promise<WebshopSettings> {
    // A missing record becomes a rejection, so callers get either real settings or an error, and
    // the gap is logged like a failed read.
    const reading = this.store
      .GetObject(WebshopSettingsDMKey)
      .then((settings) => settings ?? Promise.reject(new Error('no webshop settings')));
    return logFailure(this.log, 'TableSettings.read', 'GetObject', reading);
  }
}
