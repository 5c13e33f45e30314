/*
 * Maps the paths of ordering, from the choice of a service through location and item groups to a
 * single product, to their screens. For each visit the router runs the guards first and then the
 * resolvers, and creates the screen once these have delivered. Resolved values reach the screen in
 * the route data under the keys used here, so renaming a key means changing its readers too.
 */
import { mapToResolve, Routes } from '@angular/router';
import { ContentType } from '../core/enumerations';
import { inOrder } from '../shell/guards/in-order';
import {
  WebshopServiceGuard,
  WebshopVactationGuard,
  WebvoucherModeGuard,
} from '../webshop/guards/webshop.guards';
import {
  BrowserHistoryResolver,
  LocationFilterResolver,
  WebshopSettingsResolver,
} from '../shell/guards/resolvers';
import { ServiceLocationResolver, ServiceModeResolver } from '../webshop/guards/order.resolvers';
import { ItemGroupMenuResolver } from './list/item-group-menu.resolver';

export const menuRoutes: Routes = [
  {
    path: 'menuservice',
    // The import inside the function keeps the screen out of the initial bundle until the path is
    // first visited; a static import would undo that.
    loadComponent: () =>
      import('./service-choice/menu-service-selector.component').then(
        (file) => file.MenuServiceSelectorComponent,
      ),
    data: { highlightContentType: ContentType.Menu },
    resolve: { menuSettingData: mapToResolve(LocationFilterResolver) },
  },
  {
    path: 'menulocation',
    // The screen reads serviceId and menuSettingData while its fields are being initialized, so
    // both resolvers below must remain.
    loadComponent: () =>
      import('./location-choice/menu-location.component').then(
        (file) => file.MenuLocationComponent,
      ),
    data: { highlightContentType: ContentType.Menu },
    canActivate: inOrder(WebshopVactationGuard),
    resolve: {
      serviceId: mapToResolve(ServiceModeResolver),
      menuSettingData: mapToResolve(LocationFilterResolver),
    },
  },
  {
    path: 'menugroup',
    loadComponent: () =>
      import('./list/menu-group.component').then((file) => file.MenuGroupComponent),
    data: { highlightContentType: ContentType.Menu, showLocationCheckedIn: true },
    canActivate: inOrder(WebshopServiceGuard, WebvoucherModeGuard),
    resolve: {
      serviceId: mapToResolve(ServiceModeResolver),
      locationId: mapToResolve(ServiceLocationResolver),
      menuSettingData: mapToResolve(LocationFilterResolver),
      useBrowserHistory: mapToResolve(BrowserHistoryResolver),
    },
  },
  {
    path: 'menu/:activeItemGroupId',
    // Path segments are compared as a whole, so "menu" does not catch menugroup or menudetail.
    loadComponent: () => import('./list/menu.component').then((file) => file.MenuComponent),
    data: { highlightContentType: ContentType.Menu, showLocationCheckedIn: true },
    canActivate: inOrder(WebshopServiceGuard, WebvoucherModeGuard),
    resolve: {
      serviceId: mapToResolve(ServiceModeResolver),
      locationId: mapToResolve(ServiceLocationResolver),
      itemGroups: mapToResolve(ItemGroupMenuResolver),
      menuSettingData: mapToResolve(LocationFilterResolver),
      webshopSettings: mapToResolve(WebshopSettingsResolver),
    },
  },
  {
    path: 'menudetail/:activeItemGroupId/:productId/:locationId',
    // All three parameters are needed for a match. The locationId of the path is found in the
    // route's params, the resolved one in its data, so neither overwrites the other there.
    loadComponent: () =>
      import('./detail/menu-detail.component').then((file) => file.MenuDetailComponent),
    data: { highlightContentType: ContentType.Menu, showLocationCheckedIn: true },
    canActivate: inOrder(WebshopServiceGuard),
    resolve: {
      serviceId: mapToResolve(ServiceModeResolver),
      locationId: mapToResolve(ServiceLocationResolver),
      useBrowserHistory: mapToResolve(BrowserHistoryResolver),
    },
  },
];
