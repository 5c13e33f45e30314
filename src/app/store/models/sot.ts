import { ContentType } from '../../core/enumerations';
import { ContentRow } from '../content-table';
import { StampedDataModel } from '../data-model-base';
import { NumberedDataModel } from './bases';

/** Key of a location's only record. */
export const SOTLanguagesKey = 0;

export class SOTLanguagesDataModel extends NumberedDataModel {
  /** Locale id to the texts by key. */
  languages!: Record<string, Record<string, string>>;
}

export class SOTSettingsDataModel extends NumberedDataModel {}

export class SOTStyleDataModel extends StampedDataModel {
  key!: string;

  get DM_Key(): string {
    return this.key;
  }
}

export class SOTItemGroupDataModel extends NumberedDataModel {}
export class SOTRecommendationRuleDataModel extends NumberedDataModel {}
export class SOTStartpageDataModel extends NumberedDataModel {}
export class SOTAdvertisementDataModel extends NumberedDataModel {}

/** Only the kiosk brings these. */
export const sotRows: ContentRow[] = [
  {
    type: ContentType.SOTLanguages,
    endpoint: 'sot/GetNewLanguages',
    list: 'languages',
    model: SOTLanguagesDataModel,
  },
  {
    type: ContentType.SOTSettings,
    endpoint: 'sot/GetNewSettings',
    list: 'settings',
    model: SOTSettingsDataModel,
  },
  {
    type: ContentType.SOTStyle,
    endpoint: 'sot/GetNewStyle',
    list: 'styles',
    model: SOTStyleDataModel,
  },
  {
    type: ContentType.SOTItemGroup,
    endpoint: 'sot/GetNewItemGroups',
    list: 'item_groups',
    model: SOTItemGroupDataModel,
  },
  {
    type: ContentType.SOTRecommendationRules,
    endpoint: 'sot/GetNewRecommendationRules',
    list: 'rules',
    model: SOTRecommendationRuleDataModel,
  },
  {
    type: ContentType.SOTStartpage,
    endpoint: 'sot/GetNewStartpages',
    list: 'startpages',
    model: SOTStartpageDataModel,
  },
  {
    type: ContentType.SOTAdvertisement,
    endpoint: 'sot/GetNewAdvertisement',
    list: 'advertisements',
    model: SOTAdvertisementDataModel,
  },
];
