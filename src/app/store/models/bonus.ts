import { ContentType } from '../../core/enumerations';
import { ContentRow } from '../content-table';
import { NumberedDataModel, PicturedDataModel } from './bases';
import { CoreUtils } from '../../core/utilities/core-utils';

export class BonusactionDataModel extends PicturedDataModel {
  label_de!: string;
  description_de!: string;
  description_en!: string;
  start_at_ymd!: number;
  /** The end that the customer is told. */
  end_at_ymd!: number;
  /** From the start of this day the action is no longer listed. */
  total_end_at_ymd!: number;
  /** An action without this member is not listed. */
  locations?: number[];
  /** True: `locations` take part. False: all but these do. */
  locations_participation!: boolean;
  deleted!: boolean;

  override FillGaps(): void {
    this.label_de ??= '';
    this.description_de ??= '';
    this.description_en ??= '';
    this.start_at_ymd ??= CoreUtils.MinYMD;
    this.end_at_ymd ??= CoreUtils.MinYMD;
    this.total_end_at_ymd ??= CoreUtils.MinYMD;
    this.locations_participation ??= false;
    this.deleted ??= false;
  }

  get start_at(): Date {
    return CoreUtils.GetMomentFromInt(this.start_at_ymd);
  }

  get has_end_at(): boolean {
    return this.end_at_ymd > CoreUtils.MinYMD;
  }

  get end_at(): Date {
    return CoreUtils.GetMomentFromInt(this.end_at_ymd);
  }

  get has_total_end_at(): boolean {
    return this.total_end_at_ymd > CoreUtils.MinYMD;
  }

  get total_end_at(): Date {
    return CoreUtils.GetMomentFromInt(this.total_end_at_ymd);
  }
}

export class BonusactionBenefitDataModel extends PicturedDataModel {
  bonusaction_id!: number;
  label_de!: string;
  /** What the benefit costs. */
  points!: number;

  override FillGaps(): void {
    this.label_de ??= '';
    this.points ??= 0;
  }
}

/** Kept in step with the backend; no feature reads its members. */
export class BonusactionSettingsDataModel extends NumberedDataModel {}

export const bonusRows: ContentRow[] = [
  {
    type: ContentType.BonusactionSettings,
    endpoint: 'bonussystem/GetNewBonusactionSettings',
    list: 'settings',
    model: BonusactionSettingsDataModel,
    synced: 'always',
  },
  {
    type: ContentType.Bonusaction,
    endpoint: 'bonussystem/GetNewBonusactions',
    list: 'bonusactions',
    model: BonusactionDataModel,
    synced: 'always',
  },
  {
    type: ContentType.BonusactionBenefit,
    endpoint: 'bonussystem/GetNewBonusactionBenefits',
    list: 'benefits',
    model: BonusactionBenefitDataModel,
    synced: 'always',
  },
];
