/*
 * Maps the shop, the order result and the basket error to their addresses and loads each page's
 * code only when its route is entered. Only the shop route has a guard and a resolver; the guard
 * decides before the resolver fetches the settings that the page receives as settingsViewModel.
 */
import { mapToResolve, Routes } from '@angular/router';
import { ContentType } from '../core/enumerations';
import { inOrder } from '../shell/guards/in-order';
import { WebshopServiceGuard } from './guards/webshop.guards';
import { RegisterPrivacyDataResolver } from '../shell/guards/resolvers';

export const webshopRoutes: Routes = [
  {
    path: 'webshop',
    loadComponent: () => import('./page/webshop.component').then((file) => file.WebshopComponent),
    data: { highlightContentType: ContentType.Menu, showLocationCheckedIn: true },
    canActivate: inOrder(WebshopServiceGuard),
    resolve: { settingsViewModel: mapToResolve(RegisterPrivacyDataResolver) },
  },
  {
    path: 'orderresult',
    loadComponent: () =>
      import('./result/order-result.component').then((file) => file.OrderResultComponent),
  },
  {
    path: 'fixedBasketError/:errorCode',
    loadComponent: () =>
      import('./result/fixed-basket-error.component').then(
        (file) => file.FixedBasketErrorComponent,
      ),
    data: { highlightContentType: ContentType.Menu },
  },
];
