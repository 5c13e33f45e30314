/*
 * Passes on the in-house order part of the webshop settings and their change stream from
 * TableSettings, so that a caller can read again after a change.
 */
import { inject, Injectable } from '@angular/core';
import type { InHouseOrderSettings } from '../../store/models/webshop-settings';
import { TableSettings } from '../landing/table-settings';

@Injectable()
export class OrderModeSelectorService {
  private readonly settings = inject(TableSettings);

  readonly ObserveWebshopSettingsInHouseOrderChanges = this.settings.ObserveChanges;

  async GetWebshopSettingsInHouseOrder(): Promise<InHouseOrderSettings | undefined> {
    return (await this.settings.read()).in_house_order;
  }
}
