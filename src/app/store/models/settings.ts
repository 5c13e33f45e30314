/*
 * Describes two kinds of settings records, general ones and those for reservations, with the rows
 * that name their endpoints. The smaller view types repeat some fields of SettingsDataModel under
 * the same names, and two of them add a getter that picks the text for the language.
 */
import { ContentType } from '../../core/enumerations';
import { localised } from '../../core/language/current-locale';
import { ContentRow } from '../content-table';
import { NumberedDataModel } from './bases';

/** Key of the only record. */
export const SettingsDMKey = 0;

export class SettingsDataModel extends NumberedDataModel {
  /** "" when the guest may choose the language. */
  language!: string;
  register_term_text_de!: string;
  register_term_text_en!: string;
  register_welcome_text_de!: string;
  register_welcome_text_en!: string;
}

/** Key of the only record. */
export const ReservationSettingsDMKey = 0;

export class ReservationSettingsDataModel extends NumberedDataModel {
  /** Customer numbers of the locations that take reservations. */
  locations!: number[];
}

/**
 * The getter lives on the class, so a plain object with the same fields lacks register_term_text.
 */
export class SettingRegistrationViewModel {
  id!: number;
  register_term_text_de!: string;
  register_term_text_en!: string;

  get register_term_text(): string {
    return localised(this.register_term_text_de, this.register_term_text_en);
  }
}

export class SettingRegistrationDataViewModel {
  id!: number;
  register_welcome_text_de!: string;
  register_welcome_text_en!: string;

  get register_welcome_text(): string {
    return localised(this.register_welcome_text_de, this.register_welcome_text_en);
  }
}

/**
 * Exists for type checks alone and has no getter, so a plain object will do.
 */
export interface SettingsMainNavDataViewModel {
  id: number;
  language: string;
}

export const settingsRows: ContentRow[] = [
  {
    type: ContentType.Settings,
    endpoint: 'settings/GetNewSettings',
    list: 'settings',
    model: SettingsDataModel,
    synced: 'always',
  },
];

/**
 * The reply list is called settings here too; type and endpoint tell the two rows apart.
 */
export const reservationSettingsRows: ContentRow[] = [
  {
    type: ContentType.ReservationSettings,
    endpoint: 'reservation/GetNewReservationSettings',
    list: 'settings',
    model: ReservationSettingsDataModel,
    synced: 'always',
  },
];
