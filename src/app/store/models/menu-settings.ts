import { ContentType } from '../../core/enumerations';
import { ContentRow } from '../content-table';
import { NumberedDataModel } from './bases';

/** Key of the only record. */
export const MenuSettingsDMKey = 0;

export class MenuSettingsDataModel extends NumberedDataModel {
  /** Customer numbers of the locations that the menu covers. */
  locations!: number[];
  sort_type!: number;
}

export const menuSettingsRows: ContentRow[] = [
  {
    type: ContentType.MenuSettings,
    endpoint: 'menu/GetNewMenuSettings2',
    list: 'settings',
    model: MenuSettingsDataModel,
  },
];
