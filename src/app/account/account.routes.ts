import { mapToResolve, Routes } from '@angular/router';
import { inOrder } from '../shell/guards/in-order';
import { RegisteredUserGuard } from './access/registered-user.guard';
import { RegisterPrivacyDataResolver } from '../shell/guards/resolvers';
import { pendingScreen } from '../shell/page/pending-screen.component';

export const accountRoutes: Routes = [
  {
    path: 'registration',
    loadComponent: pendingScreen,
    data: { hideFooter: true },
    resolve: { settingsViewModel: mapToResolve(RegisterPrivacyDataResolver) },
  },
  {
    path: 'loginactivation',
    loadComponent: pendingScreen,
    data: { hideFooter: true, isOldDesignRoute: true },
  },
  {
    path: 'registrationdata',
    loadComponent: pendingScreen,
    data: { hideFooter: true, isOldDesignRoute: true },
  },
  {
    path: 'forgetpassword',
    loadComponent: pendingScreen,
    data: { hideFooter: true, isOldDesignRoute: true },
  },
  {
    path: 'userprofile',
    loadComponent: pendingScreen,
    data: { animation: 'userIn', isOldDesignRoute: true },
    canActivate: inOrder(RegisteredUserGuard),
  },
  {
    path: 'userprofiledetail/:tabIndex',
    loadComponent: pendingScreen,
    data: { animation: 'userOut', isOldDesignRoute: true },
    canActivate: inOrder(RegisteredUserGuard),
  },
  {
    path: 'userOrderDetail/:id',
    loadComponent: pendingScreen,
    data: { animation: 'userOut', isOldDesignRoute: true },
    canActivate: inOrder(RegisteredUserGuard),
  },
  {
    path: 'changepassword',
    loadComponent: pendingScreen,
    data: { hideFooter: true, isOldDesignRoute: true },
    canActivate: inOrder(RegisteredUserGuard),
  },
  {
    path: 'userlike',
    loadComponent: pendingScreen,
    data: { animation: 'userOut', isOldDesignRoute: true },
  },
  {
    path: 'useraddress/:addresType',
    loadComponent: pendingScreen,
    canActivate: inOrder(RegisteredUserGuard),
  },
  {
    path: 'useraddress/:addresType/:addressId',
    loadComponent: pendingScreen,
    canActivate: inOrder(RegisteredUserGuard),
  },
  {
    path: 'billinginfo',
    loadComponent: pendingScreen,
    canActivate: inOrder(RegisteredUserGuard),
  },
];
