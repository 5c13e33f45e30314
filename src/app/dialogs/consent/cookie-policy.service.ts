/*
 * Answers which payment providers and whether the pixel are in use. The payment flags are read
 * from the stored web shop settings on each call, the pixel flag comes straight from AppIdentity.
 */
import { Injectable } from '@angular/core';
import { AppIdentity } from '../../../settings/company';
import { ContentType } from '../../core/enumerations';
import { WebshopSettings, WebshopSettingsDMKey } from '../../store/models/webshop-settings';
import { injectStore } from '../../store/inject-store';

/** Which groups of cookies this company's guests may meet. */
@Injectable()
export class CookiePolicyService {
  private readonly store = injectStore(ContentType.WebshopSettings);

  GetWebshopSettingsDataModel2(): Promise<WebshopSettings | undefined> {
    return this.store.GetObject(WebshopSettingsDMKey);
  }

  async IsAdyenActive(): Promise<boolean> {
    return !!(await this.settings()).has_adyen;
  }

  async IsWalleeActive(): Promise<boolean> {
    return !!(await this.settings()).has_wallee;
  }

  IsMetaActive(): boolean {
    return AppIdentity.meta_pixel !== '';
  }

  /**
   * Rejects when there are no settings, so that callers can tell this from a provider that is
   * switched off; CookiePolicyComponent logs it.
   */
  private async settings(): Promise<WebshopSettings> {
    const settings = await this.GetWebshopSettingsDataModel2();
    if (!settings) {
      throw new Error('no web shop settings');
    }
    return settings;
  }
}
