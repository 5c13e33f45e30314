/*
 * Lists the coupons with a favourite button on each row and a members badge on those without an
 * `anonym_code`. `injectLocatedList` receives the loader, the change source and the sort date, and
 * the template draws its rows from the list that comes back. The list's own badge appears only
 * while no location filter is set.
 */
import { Component, inject } from '@angular/core';
import { ContentRowComponent } from '../../content/lists/content-row.component';
import { injectLocatedList } from '../../content/lists/inject-located-list';
import { LocatedListComponent } from '../../content/lists/located-list.component';
import { FavoritebuttonComponent } from '../../content/opinions/favorite-button.component';
import { ContentType } from '../../core/enumerations';
import { OverlaySpinnerService } from '../../shell/page/overlay-spinner.service';
import { MembersBadgeComponent } from '../parts/members-badge.component';
import { CouponService } from './coupon.service';

/** The coupons, newest first. */
@Component({
  selector: 'coupon',
  imports: [
    ContentRowComponent,
    FavoritebuttonComponent,
    LocatedListComponent,
    MembersBadgeComponent,
  ],
  providers: [OverlaySpinnerService],
  template: `
    <qd-locatedlist
      name="phUserLike_ContentType.Coupon"
      [list]="list"
      [hasBadge]="!list.locationFilterIds().length"
    >
      @for (item of list.shown(); track item.id) {
        <qd-contentrow detailPath="/coupondetail" icon="tessaro-coupon.svg" [item]="item">
          @if (!item.anonym_code) {
            <qd-membersbadge caption />
          }
          <qd-favoritebutton
            customClass="custom-favorite-button"
            [contentType]="contentType"
            [modelId]="item.id"
            [likeStatus]="list.isLiked(item)"
          />
        </qd-contentrow>
      }
    </qd-locatedlist>
  `,
})
export class CouponComponent {
  private readonly couponService = inject(CouponService);

  protected readonly contentType = ContentType.Coupon;
  /**
   * Must stay below `couponService`, because `changes` reads that field while this one is being
   * initialised.
   */
  protected readonly list = injectLocatedList({
    type: ContentType.Coupon,
    log: ['CouponComponent.ReloadDataAndRender', 'GetCouponViewModel'],
    load: () => this.couponService.GetCouponViewModel(),
    changes: this.couponService.ObserveChanges,
    // The unary plus turns the start date into a plain number, so two coupons can be compared by
    // value and not as objects.
    dateOf: ({ momentFromDate }) => +momentFromDate,
    beginsWithLiked: true,
  });
}
