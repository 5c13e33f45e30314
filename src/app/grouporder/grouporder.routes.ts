import { Routes } from '@angular/router';
import { pendingScreen } from '../shell/page/pending-screen.component';

export const grouporderRoutes: Routes = [
  {
    path: 'groupOrderServiceSelector',
    loadComponent: pendingScreen,
  },
  {
    path: 'groupOrderCreateGroup',
    loadComponent: pendingScreen,
  },
  {
    path: 'groupOrderGuide',
    loadComponent: pendingScreen,
  },
  {
    path: 'groupOrderShare',
    loadComponent: pendingScreen,
  },
  {
    path: 'groupOrderInvite',
    loadComponent: pendingScreen,
  },
  {
    path: 'groupOrderOverview',
    loadComponent: pendingScreen,
  },
  {
    path: 'groupMemberOrderDetail/:userToken',
    loadComponent: pendingScreen,
  },
];
