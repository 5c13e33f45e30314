/*
 * Maps the addresses of the account area to their screens. Each screen is imported only when its
 * route is opened, which keeps it out of the code loaded at the start. Screens that show a
 * customer's own data run RegisteredUserGuard first, while those for signing in, and the likes,
 * are open to guests. The sign-in test page is exported separately, so the list of account routes
 * does not contain it.
 */
import { isDevMode } from '@angular/core';
import { mapToResolve, Route, Routes } from '@angular/router';
import { AppEnvironmentConfig } from '../../settings/app-environment-config';
import { inOrder } from '../shell/guards/in-order';
import { RegisteredUserGuard } from './access/registered-user.guard';
import { RegisterPrivacyDataResolver } from '../shell/guards/resolvers';

/**
 * Shared by the two useraddress routes, with and without an address id, so that both open the same
 * component.
 */
const addressScreen = () =>
  import('./addresses/user-address.component').then((file) => file.UserAddressComponent);

export const accountRoutes: Routes = [
  {
    path: 'registration',
    // The resolver runs before the screen is activated, so the component finds settingsViewModel
    // in its route data from the start.
    loadComponent: () =>
      import('./registration/registration.component').then((file) => file.RegistratinComponent),
    data: { hideFooter: true },
    resolve: { settingsViewModel: mapToResolve(RegisterPrivacyDataResolver) },
  },
  {
    path: 'loginactivation',
    // This path, like registration, registrationdata and forgetpassword, is also listed with the
    // sign-in buttons, which do not store such a screen as the place to return to. A renamed path
    // has to change there too.
    loadComponent: () =>
      import('./registration/login-activation.component').then(
        (file) => file.LoginActivationComponent,
      ),
    data: { hideFooter: true },
  },
  {
    path: 'registrationdata',
    // Has no guard, since an external sign-in leads here precisely when the registration is not
    // yet confirmed.
    loadComponent: () =>
      import('./registration/registration-data.component').then(
        (file) => file.RegistrationDataComponent,
      ),
    data: { hideFooter: true },
  },
  {
    path: 'forgetpassword',
    loadComponent: () =>
      import('./password/forget-password.component').then((file) => file.ForgetPasswordComponent),
    data: { hideFooter: true },
  },
  {
    path: 'userprofile',
    // The guard knows this path, userprofiledetail/:tabIndex and changepassword by their text and
    // skips them when a guest moves through the history. A path renamed only here would open the
    // login dialog instead.
    loadComponent: () =>
      import('./profile/user-profile.component').then((file) => file.UserProfileComponent),
    data: { animation: 'userIn' },
    canActivate: inOrder(RegisteredUserGuard),
  },
  {
    path: 'userprofiledetail/:tabIndex',
    loadComponent: () =>
      import('./profile/user-profile-detail.component').then(
        (file) => file.UserProfileDetailComponent,
      ),
    data: { animation: 'userOut' },
    canActivate: inOrder(RegisteredUserGuard),
  },
  {
    path: 'userOrderDetail/:id',
    // Guarded, but not among the guard's profile paths: a guest who reaches it by back or forward
    // gets the login dialog and is not moved on.
    loadComponent: () =>
      import('./orders/user-order-detail.component').then((file) => file.UserOrderDetailComponent),
    data: { animation: 'userOut' },
    canActivate: inOrder(RegisteredUserGuard),
  },
  {
    path: 'changepassword',
    loadComponent: () =>
      import('./password/change-password.component').then((file) => file.ChangePasswordComponent),
    data: { hideFooter: true },
    canActivate: inOrder(RegisteredUserGuard),
  },
  {
    path: 'userlike',
    // Without a guard, so guests can open their likes as well.
    loadComponent: () =>
      import('./likes/user-likes.component').then((file) => file.UserLikesComponent),
    data: { animation: 'userOut' },
  },
  {
    path: 'useraddress/:addresType',
    loadComponent: addressScreen,
    canActivate: inOrder(RegisteredUserGuard),
  },
  {
    path: 'useraddress/:addresType/:addressId',
    loadComponent: addressScreen,
    canActivate: inOrder(RegisteredUserGuard),
  },
  {
    path: 'billinginfo',
    loadComponent: () =>
      import('./addresses/billing-info.component').then((file) => file.BillingInfoComponent),
    canActivate: inOrder(RegisteredUserGuard),
  },
];

/** Only in builds for developers: the page shows the device's token. */
export const signInTestRoute: Route = {
  path: 'login',
  canMatch: [() => isDevMode() || !AppEnvironmentConfig.production],
  // When canMatch gives false, the router goes on as if this route did not exist, and the page's
  // code is not fetched.
  loadComponent: () => import('./sign-in-test/login.component').then((file) => file.LoginComponent),
};
