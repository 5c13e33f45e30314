import { mapToResolve, Routes } from '@angular/router';
import { ContentType } from '../core/enumerations';
import { inOrder } from '../shell/guards/in-order';
import { RegisteredUserGuard } from '../account/access/registered-user.guard';
import { WebvoucherGuard } from '../shell/guards/webvoucher.guard';
import { LikeFilterResolver, LocationFilterResolver } from '../shell/guards/resolvers';
import { pendingScreen } from '../shell/page/pending-screen.component';

export const loyaltyRoutes: Routes = [
  {
    path: 'coupon',
    loadComponent: pendingScreen,
    data: {
      animation: 'couponIn',
      highlightContentType: ContentType.Coupon,
      isOldDesignRoute: true,
    },
    resolve: { hasLikeFilter: mapToResolve(LikeFilterResolver) },
  },
  {
    path: 'coupondetail/:id',
    loadComponent: pendingScreen,
    data: {
      animation: 'couponOut',
      highlightContentType: ContentType.Coupon,
      isOldDesignRoute: true,
    },
  },
  {
    path: 'webvoucher',
    loadComponent: pendingScreen,
    data: {
      moduleNameReference: 'webvoucherdetail',
      highlightContentType: ContentType.WebVoucher,
      isOldDesignRoute: true,
    },
    canActivate: inOrder(RegisteredUserGuard),
  },
  {
    path: 'webvoucherdetail',
    loadComponent: pendingScreen,
    data: { highlightContentType: ContentType.WebVoucher, isOldDesignRoute: true },
    canActivate: inOrder(RegisteredUserGuard, WebvoucherGuard),
  },
  {
    path: 'bonusaction',
    loadComponent: pendingScreen,
    data: {
      animation: 'bonusIn',
      highlightContentType: ContentType.Bonussystem,
      isOldDesignRoute: true,
    },
    resolve: { hasLikeFilter: mapToResolve(LikeFilterResolver) },
  },
  {
    path: 'bonusactiondetail/:id',
    loadComponent: pendingScreen,
    data: {
      animation: 'bonusOut',
      moduleNameReference: 'bonusaction',
      highlightContentType: ContentType.Bonussystem,
      isOldDesignRoute: true,
    },
    canActivate: inOrder(RegisteredUserGuard),
  },
  {
    path: 'vouchercredit',
    loadComponent: pendingScreen,
    data: { highlightContentType: ContentType.Menu },
    resolve: { menuSettingData: mapToResolve(LocationFilterResolver) },
  },
];
