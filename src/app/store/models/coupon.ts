import { ContentType } from '../../core/enumerations';
import { ContentRow } from '../content-table';
import { NumberedDataModel } from './bases';

export class CouponDataModel extends NumberedDataModel {}

export const couponRows: ContentRow[] = [
  {
    type: ContentType.Coupon,
    endpoint: 'coupon/GetNewCoupons',
    list: 'coupons',
    model: CouponDataModel,
  },
];
