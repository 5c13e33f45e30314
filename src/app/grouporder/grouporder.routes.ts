/*
 * Maps the addresses of the group order pages to components that are fetched only when a route is
 * first opened. Five of the seven routes are behind seatGuard; creating a group and answering an
 * invitation are open without it.
 */
import { Routes } from '@angular/router';
import { seatGuard } from '../inhouse/table/seat.guard';

export const grouporderRoutes: Routes = [
  {
    path: 'groupOrderServiceSelector',
    canActivate: [seatGuard],
    loadComponent: () =>
      import('./landing/group-order-service-selector.component').then(
        (file) => file.GroupOrderServiceSelectorComponent,
      ),
  },
  {
    path: 'groupOrderCreateGroup',
    loadComponent: () =>
      import('./create/group-order-create-group.component').then(
        (file) => file.GroupOrderCreateGroupComponent,
      ),
  },
  {
    path: 'groupOrderGuide',
    canActivate: [seatGuard],
    loadComponent: () =>
      import('./create/group-order-guide.component').then((file) => file.GroupOrderGuideComponent),
  },
  {
    path: 'groupOrderShare',
    canActivate: [seatGuard],
    loadComponent: () =>
      import('./invite/group-order-share.component').then((file) => file.GroupOrderShareComponent),
  },
  {
    path: 'groupOrderInvite',
    // No seatGuard here: the invited guest gets a seat only by joining on this page, and a guard
    // that asks for one would stop newcomers from reaching it.
    loadComponent: () =>
      import('./invite/group-order-invite.component').then(
        (file) => file.GroupOrderInviteComponent,
      ),
  },
  {
    path: 'groupOrderOverview',
    canActivate: [seatGuard],
    loadComponent: () =>
      import('./overview/group-order-overview.component').then(
        (file) => file.GroupOrderOverviewComponent,
      ),
  },
  {
    path: 'groupMemberOrderDetail/:userToken',
    canActivate: [seatGuard],
    loadComponent: () =>
      import('./overview/group-member-order-detail.component').then(
        (file) => file.GroupMemberOrderDetailComponent,
      ),
  },
];
