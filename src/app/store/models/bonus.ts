import { ContentType } from '../../core/enumerations';
import { ContentRow } from '../content-table';
import { NumberedDataModel } from './bases';

export class BonusactionDataModel extends NumberedDataModel {}
export class BonusactionBenefitDataModel extends NumberedDataModel {}
export class BonusactionSettingsDataModel extends NumberedDataModel {}

export const bonusRows: ContentRow[] = [
  {
    type: ContentType.Bonusaction,
    endpoint: 'bonussystem/GetNewBonusactions',
    list: 'bonusactions',
    model: BonusactionDataModel,
  },
  {
    type: ContentType.BonusactionBenefit,
    endpoint: 'bonussystem/GetNewBonusactionBenefits',
    list: 'benefits',
    model: BonusactionBenefitDataModel,
  },
  {
    type: ContentType.BonusactionSettings,
    endpoint: 'bonussystem/GetNewBonusactionSettings',
    list: 'settings',
    model: BonusactionSettingsDataModel,
  },
];
