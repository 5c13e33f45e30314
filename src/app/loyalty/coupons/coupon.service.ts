/*
 * Turns stored coupon records into view models, once as a list and once as a single detail. Both
 * services read the same coupon store, mix in the customer's likes through articleOf and hand on
 * the store's ObserveChanges. The list drops hidden and expired coupons in the query itself,
 * whereas the detail looks up one id and adds stars, date texts and the QR content. Neither keeps
 * a result, so a caller has to ask again after a change.
 */
import { inject, Service } from '@angular/core';
import { AppEnvironmentConfig } from '../../../settings/app-environment-config';
import { articleOf, isVisibleTo } from '../../content/lists/articles';
import { ContentType } from '../../core/enumerations';
import { CoreLogService } from '../../core/log/core-log.service';
import { logFailure } from '../../core/log/log-failure';
import { DateFormatHelper } from '../../core/utilities/date-format-helper';
import { injectStore } from '../../store/inject-store';
import { CouponDetailViewModel, CouponViewModel } from '../../store/models/coupon';
import { LikeService } from '../../store/user/like.service';
import { RatingService } from '../../store/user/rating.service';
import { UserHelperService } from '../../store/user/user-helper.service';

const dateText = (date: Date) => DateFormatHelper.MomentDateTimeFormatter(date, true, false);

@Service()
export class CouponService {
  private readonly log = inject(CoreLogService);
  private readonly likeService = inject(LikeService);
  private readonly userHelper = inject(UserHelperService);
  private readonly store = injectStore(ContentType.Coupon);

  readonly ObserveChanges = this.store.ObserveChanges;

  /** Those that the guest may see, up to their last day. */
  async GetCouponViewModel(): Promise<CouponViewModel[]> {
    const isVisible = isVisibleTo(this.userHelper.IsTestUser);
    // One moment serves the whole query, so that two coupons ending at the same time are judged
    // alike.
    const now = new Date();
    const visible = this.store.GetObjectsByFilter(
      (coupon) => isVisible(coupon) && !coupon.isOver(now),
    );
    // The query is already running when the likes are requested, so the two overlap. If either
    // promise rejects, the whole call rejects and no partial list is returned.
    const [records, liked] = await Promise.all([
      logFailure(this.log, 'CouponService.GetCouponViewModel', 'GetObjectsByFilter', visible),
      this.likeService.likedIds(ContentType.Coupon),
    ]);
    return records.map((record) =>
      Object.assign(new CouponViewModel(), articleOf(ContentType.Coupon, record, liked), {
        anonym_code: record.anonym_code,
        locations: record.locations,
        momentFromDate: record.date,
      }),
    );
  }
}

@Service()
export class CouponDetailService {
  private readonly log = inject(CoreLogService);
  private readonly likeService = inject(LikeService);
  private readonly ratingService = inject(RatingService);
  private readonly store = injectStore(ContentType.Coupon);

  readonly ObserveChanges = this.store.ObserveChanges;

  /** Any stored coupon opens by its id. */
  async GetCouponViewModel(id: number): Promise<CouponDetailViewModel | undefined> {
    const step = '_couponObsServ.GetObject';
    // None of the three reads needs another's result, so they wait side by side; the likes and
    // stars are fetched even if the id turns out to be unknown.
    const [record, liked, stars] = await Promise.all([
      logFailure(this.log, 'CouponDetailService.' + step, step, this.store.GetObject(id)),
      this.likeService.likedIds(ContentType.Coupon),
      this.ratingService.starsById(ContentType.Coupon),
    ]);
    // An unknown id gives undefined. A coupon without stars gets rate 0, and one without an end
    // date gets an empty endDate. The code AB12 yields the configured prefix followed by
    // TSAR=AB12; an empty code is passed on as it is, so that no link without a code arises.
    return (
      record &&
      Object.assign(new CouponDetailViewModel(), articleOf(ContentType.Coupon, record, liked), {
        anonym_code: record.anonym_code,
        rate: stars.get(id) ?? 0,
        startDate: dateText(record.date),
        endDate: record.has_end_date ? dateText(record.end_date) : '',
        qrCodeUrl: record.code && `${AppEnvironmentConfig.CouponCodePrefix}TSAR=${record.code}`,
        qrCodeText: record.code,
      })
    );
  }
}
