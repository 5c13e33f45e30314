import { mapToResolve, Routes } from '@angular/router';
import { ContentType } from '../core/enumerations';
import { inOrder } from '../shell/guards/in-order';
import { WebshopServiceGuard } from './guards/webshop.guards';
import { RegisterPrivacyDataResolver } from '../shell/guards/resolvers';
import { pendingScreen } from '../shell/page/pending-screen.component';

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
    loadComponent: pendingScreen,
  },
  {
    path: 'fixedBasketError/:errorCode',
    loadComponent: pendingScreen,
    data: { highlightContentType: ContentType.Menu },
  },
];
