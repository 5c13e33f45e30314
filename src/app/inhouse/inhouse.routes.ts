/*
 * Lists the screens for ordering at a table, each behind a dynamic import, so that loading this
 * list loads none of them. Screens that need a seat carry `seatGuard`; those for joining and the
 * order result open without it. The router runs guards before resolvers, so a refused guest
 * triggers no reading of data.
 */
import { mapToResolve, Routes } from '@angular/router';
import { RegisterPrivacyDataResolver } from '../shell/guards/resolvers';
import { ServiceModeResolver } from '../webshop/guards/order.resolvers';
import { seatGuard } from './table/seat.guard';

/**
 * Each path is a single, distinct segment, so the order of the entries does not matter. The router
 * matches case and spelling exactly: keep `inHause` and `inHouse` as they stand, or links to them
 * break.
 */
export const inhouseRoutes: Routes = [
  {
    path: 'servicecall',
    canActivate: [seatGuard],
    loadComponent: () =>
      import('./service-call/service-call.component').then((file) => file.ServiceCallComponent),
    data: { animation: 'servicecallIn' },
    resolve: { settingsViewModel: mapToResolve(RegisterPrivacyDataResolver) },
  },
  {
    path: 'qrcodescanner',
    // `ServiceModeResolver` has to finish before the screen is activated, here as for the typed
    // code.
    loadComponent: () =>
      import('./join/qrcode-scanner.component').then((file) => file.QrcodeScannerComponent),
    data: { hideFooter: true },
    resolve: { serviceId: mapToResolve(ServiceModeResolver) },
  },
  {
    path: 'qrcodeinput',
    loadComponent: () =>
      import('./join/qr-code-input.component').then((file) => file.QRCodeInputComponent),
    data: { simpleBackRoute: '/menuservice', hideFooter: true },
    resolve: { serviceId: mapToResolve(ServiceModeResolver) },
  },
  {
    path: 'inHauseServiceSelector',
    canActivate: [seatGuard],
    loadComponent: () =>
      import('./landing/in-hause-service-selector.component').then(
        (file) => file.InHauseServiceSelectorComponent,
      ),
  },
  {
    path: 'inHouseTableOverview',
    canActivate: [seatGuard],
    loadComponent: () =>
      import('./overview/in-house-table-overview.component').then(
        (file) => file.InHouseTableOverviewComponent,
      ),
  },
  {
    path: 'inHouseOrderresult',
    // No guard here, so the result also opens for a guest whom `seatGuard` would turn away.
    loadComponent: () =>
      import('./pay/in-house-order-result.component').then(
        (file) => file.InHouseOrderResultComponent,
      ),
  },
  {
    path: 'inHausePayment',
    canActivate: [seatGuard],
    // The guard decides first; only then does the resolver fetch `settingsViewModel`.
    loadComponent: () =>
      import('./pay/in-hause-service-payment.component').then(
        (file) => file.InHauseServicePaymentComponent,
      ),
    resolve: { settingsViewModel: mapToResolve(RegisterPrivacyDataResolver) },
  },
  {
    path: 'inHauseOrderConfirm',
    canActivate: [seatGuard],
    loadComponent: () =>
      import('./landing/in-hause-order-confirm.component').then(
        (file) => file.InHauseOrderConfirmComponent,
      ),
  },
  {
    path: 'inHouseUserNameRequest',
    // The exported class really begins with a small letter, and the name here must match it.
    loadComponent: () =>
      import('./join/in-house-user-name-request.component').then(
        (file) => file.inHouseUserNameRequestComponent,
      ),
  },
  {
    path: 'orderModeSelector',
    // Its tile for ordering alone leads on to `inHouseUserNameRequest` above.
    loadComponent: () =>
      import('./join/order-mode-selector.component').then(
        (file) => file.OrderModeSelectorComponent,
      ),
  },
];
