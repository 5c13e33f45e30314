import { Routes } from '@angular/router';
import { pendingScreen } from '../shell/page/pending-screen.component';
import { seatGuard } from '../inhouse/table/seat.guard';

export const grouporderRoutes: Routes = [
  {
    path: 'groupOrderServiceSelector',
    canActivate: [seatGuard],
    loadComponent: pendingScreen,
  },
  {
    path: 'groupOrderCreateGroup',
    loadComponent: pendingScreen,
  },
  {
    path: 'groupOrderGuide',
    canActivate: [seatGuard],
    loadComponent: pendingScreen,
  },
  {
    path: 'groupOrderShare',
    canActivate: [seatGuard],
    loadComponent: pendingScreen,
  },
  {
    path: 'groupOrderInvite',
    loadComponent: pendingScreen,
  },
  {
    path: 'groupOrderOverview',
    canActivate: [seatGuard],
    loadComponent: pendingScreen,
  },
  {
    path: 'groupMemberOrderDetail/:userToken',
    canActivate: [seatGuard],
    loadComponent: pendingScreen,
  },
];
