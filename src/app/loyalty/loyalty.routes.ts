/*
 * Maps the addresses of the coupon, voucher and bonus screens to components that are loaded by a
 * dynamic import when first needed. Static data gives each screen its content type and, for some,
 * an animation name; resolvers add values that must be there before the screen opens. Guards stand
 * on the voucher screens and on the bonus detail, while the other routes open for guests too.
 */
import { mapToResolve, Routes } from '@angular/router';
import { ContentType } from '../core/enumerations';
import { inOrder } from '../shell/guards/in-order';
import { RegisteredUserGuard } from '../account/access/registered-user.guard';
import { WebvoucherGuard } from '../shell/guards/webvoucher.guard';
import { LikeFilterResolver, LocationFilterResolver } from '../shell/guards/resolvers';

/**
 * Paths are compared by whole segments, so coupon does not catch /coupondetail/7, and the entries
 * may stand in any order.
 */
export const loyaltyRoutes: Routes = [
  {
    path: 'coupon',
    loadComponent: () => import('./coupons/coupon.component').then((file) => file.CouponComponent),
    data: {
      animation: 'couponIn',
      highlightContentType: ContentType.Coupon,
    },
    resolve: { hasLikeFilter: mapToResolve(LikeFilterResolver) },
  },
  {
    path: 'coupondetail/:id',
    // The id is text in the address, whereas the coupon detail service takes a number.
    loadComponent: () =>
      import('./coupons/coupon-detail.component').then((file) => file.CouponDetailComponent),
    data: {
      animation: 'couponOut',
      highlightContentType: ContentType.Coupon,
    },
  },
  {
    path: 'webvoucher',
    loadComponent: () =>
      import('./voucher/webvoucher.component').then((file) => file.WebvoucherComponent),
    data: {
      moduleNameReference: 'webvoucherdetail',
      highlightContentType: ContentType.WebVoucher,
    },
    canActivate: inOrder(RegisteredUserGuard),
  },
  {
    path: 'webvoucherdetail',
    // Being registered is not enough here: WebvoucherGuard comes on top, after the guard that the
    // webvoucher route has alone.
    loadComponent: () =>
      import('./voucher/webvoucher-detail.component').then(
        (file) => file.WebvoucherDetailComponent,
      ),
    data: { highlightContentType: ContentType.WebVoucher },
    canActivate: inOrder(RegisteredUserGuard, WebvoucherGuard),
  },
  {
    path: 'bonusaction',
    loadComponent: () =>
      import('./bonus/bonus-system.component').then((file) => file.BonusSystemComponent),
    data: {
      animation: 'bonusIn',
      highlightContentType: ContentType.Bonussystem,
    },
    resolve: { hasLikeFilter: mapToResolve(LikeFilterResolver) },
  },
  {
    path: 'bonusactiondetail/:id',
    loadComponent: () =>
      import('./bonus/bonus-system-detail.component').then(
        (file) => file.BonusSystemDetailComponent,
      ),
    data: {
      animation: 'bonusOut',
      moduleNameReference: 'bonusaction',
      highlightContentType: ContentType.Bonussystem,
    },
    canActivate: inOrder(RegisteredUserGuard),
  },
  {
    path: 'vouchercredit',
    // This route has no guard, because the screen checks for sign-in and voucher itself once the
    // customer picks charging.
    loadComponent: () =>
      import('./voucher/voucher-credit.component').then((file) => file.VoucherCreditComponent),
    data: { highlightContentType: ContentType.Menu },
    resolve: { menuSettingData: mapToResolve(LocationFilterResolver) },
  },
];
