/*
 * Reads the one settings record from its store and shapes it into small view models for
 * registration and navigation. Each getter fetches the record anew, so a caller that hears from
 * ObserveChanges has to call the getter again. Without a record the getters reject.
 */
import { Service } from '@angular/core';
import { AppEnvironmentConfig } from '../../settings/app-environment-config';
import { ContentType } from '../core/enumerations';
import {
  SettingRegistrationDataViewModel,
  SettingRegistrationViewModel,
  SettingsDataModel,
  SettingsDMKey,
  SettingsMainNavDataViewModel,
} from './models/settings';
import { injectStore } from './inject-store';

/** Fills in the company's name at its first placeholder. English texts may be missing. */
function withCustomerName(text: string | null): string {
  // The function inserts the name literally; given as a plain string, a name containing "$&" would
  // be expanded as a replacement pattern.
  return (text ?? '').replace('<customername>', () => AppEnvironmentConfig.CustomerName);
}

/** The company's texts for the registration and the language it fixed for the app. */
@Service()
export class SettingsService {
  private readonly store = injectStore(ContentType.Settings);

  readonly ObserveChanges = this.store.ObserveChanges;

  async GetSettingRegistrationViewModel(): Promise<SettingRegistrationViewModel> {
    const { id, register_term_text_de, register_term_text_en } = await this.settings();
    return Object.assign(new SettingRegistrationViewModel(), {
      id,
      register_term_text_de: withCustomerName(register_term_text_de),
      register_term_text_en: withCustomerName(register_term_text_en),
    });
  }

  async GetSettingRegistrationDataViewModel(): Promise<SettingRegistrationDataViewModel> {
    const { id, register_welcome_text_de, register_welcome_text_en } = await this.settings();
    // Assigning onto an instance keeps what the class itself provides, such as
    // register_welcome_text, which is not set here.
    return Object.assign(new SettingRegistrationDataViewModel(), {
      id,
      register_welcome_text_de: withCustomerName(register_welcome_text_de),
      register_welcome_text_en: withCustomerName(register_welcome_text_en),
    });
  }

  async GetSettingsMainNavDataViewModel(): Promise<SettingsMainNavDataViewModel> {
    // The default covers only an undefined language; null would pass through unchanged.
    const { id, language = '' } = await this.settings();
    return { id, language };
  }

  private async settings(): Promise<SettingsDataModel> {
    const record = await this.store.GetObject(SettingsDMKey);
    if (!record) {
      throw new Error('no settings');
    }
    return record;
  }
}
