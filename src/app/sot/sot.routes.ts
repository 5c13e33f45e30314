import { Routes } from '@angular/router';
import { SOTLayoutComponent } from './ordering/sot-layout.component';
import { MenuComponent } from './ordering/menu/menu.component';
import { ProductComponent } from './ordering/product/product.component';
import { RecipeLinkComponent } from './ordering/recipe-link/recipe-link.component';
import { InitpageComponent } from './ordering/start/initpage.component';
import { OrderTypeComponent } from './ordering/start/order-type.component';
import { SplashscreenComponent } from './ordering/start/splashscreen.component';
import { UserprofilComponent } from './ordering/start/userprofil.component';
import { PendingKioskComponent } from './pending-kiosk.component';
import { startedGuard } from './service/started.guard';

/** None is loaded on demand: after weeks and an update of the web server it would be gone. */
const screens: Routes = [
  // Ordering
  { path: 'userprofil', component: UserprofilComponent },
  { path: 'splashscreen', component: SplashscreenComponent },
  { path: 'ordertype', component: OrderTypeComponent },
  { path: 'menu', component: MenuComponent },
  { path: 'product', component: ProductComponent },
  { path: 'recipelink', component: RecipeLinkComponent },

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
      { path: '', pathMatch: 'full', component: InitpageComponent },

      { path: 'error', component: PendingKioskComponent },
      ...screens.map((screen) => ({ ...screen, canActivate: [startedGuard] })),
    ],
  },
  { path: '**', redirectTo: 'sot' },
];
