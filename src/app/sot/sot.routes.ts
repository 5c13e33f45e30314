import { Routes } from '@angular/router';
import { SOTLayoutComponent } from './ordering/sot-layout.component';
import { PendingKioskComponent } from './pending-kiosk.component';
import { startedGuard } from './service/started.guard';

/** None is loaded on demand: after weeks and an update of the web server it would be gone. */
const screens: Routes = [
  // Ordering
  { path: 'userprofil', component: PendingKioskComponent },
  { path: 'splashscreen', component: PendingKioskComponent },
  { path: 'ordertype', component: PendingKioskComponent },
  { path: 'menu', component: PendingKioskComponent },
  { path: 'product', component: PendingKioskComponent },
  { path: 'recipelink', component: PendingKioskComponent },

  // Checkout and payment
  { path: 'checkout', component: PendingKioskComponent },
  { path: 'cardscan', component: PendingKioskComponent },
  { path: 'pager', component: PendingKioskComponent },
  { path: 'pagerconfirmation', component: PendingKioskComponent },
  { path: 'ordercardscan', component: PendingKioskComponent },
  { path: 'payment', component: PendingKioskComponent },
  { path: 'paymentconfirmation', component: PendingKioskComponent },
  { path: 'coupon', component: PendingKioskComponent },
  { path: 'outoforder', component: PendingKioskComponent },
  { path: '**', component: PendingKioskComponent },
];

/** The kiosk's screens; every unknown address below shows the error page. */
export const sotRoutes: Routes = [
  {
    path: 'sot',
    component: SOTLayoutComponent,
    children: [
      { path: '', pathMatch: 'full', component: PendingKioskComponent },

      { path: 'error', component: PendingKioskComponent },
      ...screens.map((screen) => ({ ...screen, canActivate: [startedGuard] })),
    ],
  },
  { path: '**', redirectTo: 'sot' },
];
