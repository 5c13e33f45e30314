import { ContentType } from '../../core/enumerations';
import { ContentRow } from '../content-table';
import { NumberedDataModel } from './bases';

/** Key of the only record. */
export const MenuSettingsDMKey = 0;

export enum MenuSortType {
  Alphabetic = 0,
  Itemnumber = 1,
  FreeItemnumber = 2,
}

export class MenuSettingsDataModel extends NumberedDataModel {
  /** Customer numbers of the locations that the menu covers. */
  locations!: number[];
  sort_type!: MenuSortType;
  /** What the product page tells; trade facts also when this is missing. */
  use_eCommerce?: boolean;
  use_app_description!: boolean;
  use_co2!: boolean;
  use_additives!: boolean;
  use_allergens!: boolean;
  use_nutrition_values!: boolean;
  /** Kept as the backend sends them. Range and price levels in use are the order types' own. */
  declare sortiment?: string;
  declare use_description?: boolean;
  declare use_article_label?: boolean;
  declare browse_default_pe?: number;
  declare pickup_default_pe?: number;
  declare delivery_default_pe?: number;
  declare inhouse_default_pe?: number;
  declare orderahead_default_pe?: number;

  override FillGaps(): void {
    this.locations ??= [];
  }
}

export const menuSettingsRows: ContentRow[] = [
  {
    type: ContentType.MenuSettings,
    endpoint: 'menu/GetNewMenuSettings2',
    list: 'settings',
    model: MenuSettingsDataModel,
    synced: 'always',
  },
];
