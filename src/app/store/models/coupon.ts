import { ContentType } from '../../core/enumerations';
import { ContentRow } from '../content-table';
import { ArticleDataModel, ArticleViewModel } from './bases';
import { CoreUtils } from '../../core/utilities/core-utils';

/** `date_ymd` is the first day on which it is valid. */
export class CouponDataModel extends ArticleDataModel {
  end_date_ymd!: number;
  /** Empty for a coupon that only members can redeem. */
  anonym_code!: string;
  /** What the till or the kiosk reads. */
  code!: string;

  override FillGaps(): void {
    super.FillGaps();
    this.end_date_ymd ??= CoreUtils.MinYMD;
    this.anonym_code ??= '';
    this.code ??= '';
  }

  get date(): Date {
    return CoreUtils.GetMomentFromInt(this.date_ymd);
  }

  get has_end_date(): boolean {
    return this.end_date_ymd > CoreUtils.MinYMD;
  }

  get end_date(): Date {
    return CoreUtils.GetMomentFromInt(this.end_date_ymd);
  }

  /** It is valid all of its last day. */
  isOver(now: Date): boolean {
    return this.has_end_date && this.end_date_ymd < CoreUtils.GetYMDFromMoment(now);
  }
}

export class CouponViewModel extends ArticleViewModel {
  anonym_code!: string;
  locations!: number[];
  momentFromDate!: Date;
}

export class CouponDetailViewModel extends ArticleViewModel {
  anonym_code!: string;
  /** The guest's own rating in stars. */
  rate!: number;
  startDate!: string;
  endDate!: string;
  qrCodeUrl!: string;
  qrCodeText!: string;
}

export const couponRows: ContentRow[] = [
  {
    type: ContentType.Coupon,
    endpoint: 'coupon/GetNewCoupons',
    list: 'coupons',
    model: CouponDataModel,
    synced: 'always',
  },
];
