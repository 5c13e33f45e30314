import { mapToResolve, Routes } from '@angular/router';
import { RegisterPrivacyDataResolver } from '../shell/guards/resolvers';
import { ServiceModeResolver } from '../webshop/guards/order.resolvers';
import { pendingScreen } from '../shell/page/pending-screen.component';

export const inhouseRoutes: Routes = [
  {
    path: 'servicecall',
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
    loadComponent: pendingScreen,
  },
  {
    path: 'inHouseTableOverview',
    loadComponent: pendingScreen,
  },
  {
    path: 'inHouseOrderresult',
    loadComponent: pendingScreen,
  },
  {
    path: 'inHausePayment',
    loadComponent: pendingScreen,
    resolve: { settingsViewModel: mapToResolve(RegisterPrivacyDataResolver) },
  },
  {
    path: 'inHauseOrderConfirm',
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
