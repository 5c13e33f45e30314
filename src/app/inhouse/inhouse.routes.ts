import { mapToResolve, Routes } from '@angular/router';
import { RegisterPrivacyDataResolver } from '../shell/guards/resolvers';
import { ServiceModeResolver } from '../webshop/guards/order.resolvers';
import { pendingScreen } from '../shell/page/pending-screen.component';
import { seatGuard } from './table/seat.guard';

export const inhouseRoutes: Routes = [
  {
    path: 'servicecall',
    canActivate: [seatGuard],
    loadComponent: pendingScreen,
    data: { animation: 'servicecallIn', isOldDesignRoute: true },
    resolve: { settingsViewModel: mapToResolve(RegisterPrivacyDataResolver) },
  },
  {
    path: 'qrcodescanner',
    loadComponent: pendingScreen,
    data: { hideFooter: true },
    resolve: { serviceId: mapToResolve(ServiceModeResolver) },
  },
  {
    path: 'qrcodeinput',
    loadComponent: pendingScreen,
    data: { simpleBackRoute: '/menuservice', hideFooter: true },
    resolve: { serviceId: mapToResolve(ServiceModeResolver) },
  },
  {
    path: 'inHauseServiceSelector',
    canActivate: [seatGuard],
    loadComponent: pendingScreen,
  },
  {
    path: 'inHouseTableOverview',
    canActivate: [seatGuard],
    loadComponent: pendingScreen,
  },
  {
    path: 'inHouseOrderresult',
    loadComponent: pendingScreen,
  },
  {
    path: 'inHausePayment',
    canActivate: [seatGuard],
    loadComponent: pendingScreen,
    resolve: { settingsViewModel: mapToResolve(RegisterPrivacyDataResolver) },
  },
  {
    path: 'inHauseOrderConfirm',
    canActivate: [seatGuard],
    loadComponent: pendingScreen,
  },
  {
    path: 'inHouseUserNameRequest',
    loadComponent: pendingScreen,
  },
  {
    path: 'orderModeSelector',
    loadComponent: pendingScreen,
  },
];
