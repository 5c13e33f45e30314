import { ContentType } from '../../core/enumerations';
import { ContentRow } from '../content-table';
import { NumberedDataModel } from './bases';

/** Key of the only record. */
export const WebshopSettingsDMKey = 0;

export class WebshopSettings extends NumberedDataModel {
  ordertypes!: { sortiment: string }[];
  vacation_notification?: boolean;
  vacation_notification_text?: string;
  has_adyen?: boolean;
  has_wallee?: boolean;
}

export const webshopSettingsRows: ContentRow[] = [
  {
    type: ContentType.WebshopSettings,
    endpoint: 'webshop/GetNewWebshopSettings2',
    list: 'settings',
    model: WebshopSettings,
  },
];
