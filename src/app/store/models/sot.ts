import { ContentType } from '../../core/enumerations';
import { CoreUtils } from '../../core/utilities/core-utils';
import { ContentRow } from '../content-table';
import { dropUnlessLists, StampedDataModel } from '../data-model-base';
import { NumberedDataModel, PicturedDataModel } from './bases';
import type { MenuSortType } from './menu-settings';

/** Key of a location's only record. */
export const SOTLanguagesKey = 0;

export class SOTLanguagesDataModel extends NumberedDataModel {
  /** Locale id to the texts by key. */
  languages!: Record<string, Record<string, string>>;
}

/** Key of a location's only record. */
export const SOTSettingsKey = 0;

export class SOTSettingsDataModel extends NumberedDataModel {
  location!: number;
  allow_in_house!: boolean;
  allow_pickup!: boolean;
  /** Product range and price level of each order type. */
  in_house_sortiment!: string;
  pickup_sortiment!: string;
  in_house_default_pe!: number;
  pickup_default_pe!: number;
  sort_type!: MenuSortType;
  use_product_availability!: boolean;
  /** A reserve that the kiosk does not sell. */
  min_product_availability!: number;
  use_co2!: boolean;
  use_nutrition_values!: boolean;
  use_allergens!: boolean;
  use_additives!: boolean;
  use_eCommerce?: boolean;
  /** Locale ids, in the order of their buttons. */
  languages!: string[];
  default_language!: string;
  currencySymbol?: string;
  extra_as_image!: boolean;
  request_tip?: boolean;
  use_pager?: boolean;
  use_coupons?: boolean;
  scan_coupons?: boolean;
  coupons_length?: number;
  /** Shown prices include the deposit. */
  deposit_view!: boolean;
  /** In seconds. */
  inactive_dlg_show_timeout?: number;
  inactive_dlg_close_timeout?: number;
  /** Date 0: no picture. */
  last_logo_image_update_at_ymd!: number;
  last_logo_image_update_at_hms!: number;
  last_payment_image_update_at_ymd!: number;
  last_payment_image_update_at_hms!: number;

  get last_logo_image_update_at(): Date {
    return CoreUtils.GetMomentFromInt(
      this.last_logo_image_update_at_ymd,
      this.last_logo_image_update_at_hms,
    );
  }

  get last_payment_image_update_at(): Date {
    return CoreUtils.GetMomentFromInt(
      this.last_payment_image_update_at_ymd,
      this.last_payment_image_update_at_hms,
    );
  }
}

export class SOTStyleDataModel extends StampedDataModel {
  /** A style variable with its dashes, or "[fonts-block]" for font rules. */
  key!: string;
  value!: string;

  get DM_Key(): string {
    return this.key;
  }
}

export interface SOTRecommendationBlock {
  active: boolean;
  sort_no: number;
  article_group_id: number;
  /** By locale id. */
  titles?: Record<string, string>;
}

/** A section of the kiosk's menu. */
export class SOTItemGroupDataModel extends NumberedDataModel {
  active!: boolean;
  deleted!: boolean;
  sort_no!: number;
  article_group_ids!: number[];
  /** The title under a locale id, the description under "description_" and that id. */
  labels?: Record<string, string>;
  recommendations?: SOTRecommendationBlock[];
}

/** What the checkout offers with a basket. */
export class SOTRecommendationRuleDataModel extends NumberedDataModel {
  active!: boolean;
  deleted!: boolean;
  use_in_house_service!: boolean;
  use_pickup_service!: boolean;
  /** The basket has something of each of these groups, and nothing of the missing ones. */
  needed_article_group_ids?: number[];
  missing_article_group_ids?: number[];
  product_ids?: number[];

  override FillGaps(): void {
    dropUnlessLists(this, 'needed_article_group_ids', 'missing_article_group_ids', 'product_ids');
  }
}

export class SOTStartpageDataModel extends NumberedDataModel {
  active!: boolean;
  deleted!: boolean;
  sort_no!: number;
  media_is_video!: boolean;
  last_media_update_at_ymd!: number;
  last_media_update_at_hms!: number;

  get last_media_update_at(): Date {
    return CoreUtils.GetMomentFromInt(this.last_media_update_at_ymd, this.last_media_update_at_hms);
  }
}

export class SOTAdvertisementDataModel extends PicturedDataModel {
  active!: boolean;
  deleted!: boolean;
  sort_no!: number;
  /** The section that a tap leads to; 0 or less: none. */
  item_group_id!: number;
  use_in_house_service!: boolean;
  use_pickup_service!: boolean;
  languages?: string[];
  use_limitation!: boolean;
  /** One bit for each weekday, from Monday on. */
  limitation_days!: number;
  limitation_start_hms!: number;
  limitation_end_hms!: number;

  override FillGaps(): void {
    dropUnlessLists(this, 'languages');
  }
}

/** The content rows that only the kiosk registers. */
export const sotRows: ContentRow[] = [
  {
    type: ContentType.SOTLanguages,
    endpoint: 'sot/GetNewLanguages',
    list: 'languages',
    model: SOTLanguagesDataModel,
    isKeyed: true,
  },
  {
    type: ContentType.SOTSettings,
    endpoint: 'sot/GetNewSettings',
    list: 'settings',
    model: SOTSettingsDataModel,
    isKeyed: true,
  },
  {
    type: ContentType.SOTStyle,
    endpoint: 'sot/GetNewStyle',
    list: 'styles',
    model: SOTStyleDataModel,
    isKeyed: true,
  },
  {
    type: ContentType.SOTItemGroup,
    endpoint: 'sot/GetNewItemGroups',
    list: 'item_groups',
    model: SOTItemGroupDataModel,
    isKeyed: true,
  },
  {
    type: ContentType.SOTRecommendationRules,
    endpoint: 'sot/GetNewRecommendationRules',
    list: 'rules',
    model: SOTRecommendationRuleDataModel,
    isKeyed: true,
  },
  {
    type: ContentType.SOTStartpage,
    endpoint: 'sot/GetNewStartpages',
    list: 'startpages',
    model: SOTStartpageDataModel,
    isKeyed: true,
  },
  {
    type: ContentType.SOTAdvertisement,
    endpoint: 'sot/GetNewAdvertisement',
    list: 'advertisements',
    model: SOTAdvertisementDataModel,
    isKeyed: true,
  },
];
