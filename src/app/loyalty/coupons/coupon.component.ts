import { Component, inject } from '@angular/core';
import { ContentRowComponent } from '../../content/lists/content-row.component';
import { injectLocatedList } from '../../content/lists/inject-located-list';
import { ListHeaderComponent } from '../../content/lists/list-header.component';
import { LocationFilterButtonComponent } from '../../content/lists/location-filter-button.component';
import { FavoritebuttonComponent } from '../../content/opinions/favorite-button.component';
import { ContentType } from '../../core/enumerations';
import { SwipeDirective } from '../../core/views/swipe.directive';
import { EmptyPageComponent } from '../../core/widgets/empty-page.component';
import { OverlaySpinnerService } from '../../shell/page/overlay-spinner.service';
import { RouterHelperService } from '../../shell/routing/router-helper.service';
import { MembersBadgeComponent } from '../parts/members-badge.component';
import { CouponService } from './coupon.service';

/** The coupons, newest first. */
@Component({
  selector: 'coupon',
  imports: [
    ContentRowComponent,
    EmptyPageComponent,
    FavoritebuttonComponent,
    ListHeaderComponent,
    LocationFilterButtonComponent,
    MembersBadgeComponent,
    SwipeDirective,
  ],
  providers: [OverlaySpinnerService],
  template: `
    <qd-listheader name="phUserLike_ContentType.Coupon">
      <qd-locationfilterbutton
        [ids]="list.locationFilterIds()"
        [hasBadge]="!list.locationFilterIds().length"
        (chosen)="list.chooseLocations($event)"
      />
    </qd-listheader>
    <div class="page" (swipeRight)="routerHelper.navigateBackSimple()">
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
      @if (list.isEmpty()) {
        <qd-emptypage emptyTitle="phEmptyPage_Title" emptyContent="phEmptyPage_Message" />
      }
    </div>
  `,
  styles: `
    @use '../../content/lists/content-page';
    @include content-page.list;
  `,
})
export class CouponComponent {
  private readonly couponService = inject(CouponService);
  protected readonly routerHelper = inject(RouterHelperService);

  protected readonly contentType = ContentType.Coupon;
  protected readonly list = injectLocatedList({
    type: ContentType.Coupon,
    log: ['CouponComponent.ReloadDataAndRender', 'GetCouponViewModel'],
    load: () => this.couponService.GetCouponViewModel(),
    changes: this.couponService.ObserveChanges,
    dateOf: ({ momentFromDate }) => +momentFromDate,
    beginsWithLiked: true,
  });
}
