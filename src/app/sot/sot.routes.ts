import { Routes } from '@angular/router';
import { ErrorpageComponent } from './checkout/notices/errorpage.component';
import { OutofOrderComponent } from './checkout/notices/outof-order.component';
import { PagerConfirmationComponent } from './checkout/payment/pager-confirmation.component';
import { PaymentComponent } from './checkout/payment/payment.component';
import { PaymentConfirmationComponent } from './checkout/payment/payment-confirmation.component';
import { CheckoutComponent } from './checkout/review/checkout.component';
import { CardScanComponent } from './checkout/scan/card-scan.component';
import { CouponScanComponent } from './checkout/scan/coupon-scan.component';
import { PagerComponent } from './checkout/scan/pager.component';
import { StartCardScanComponent } from './checkout/scan/start-card-scan.component';
import { SOTLayoutComponent } from './ordering/sot-layout.component';
import { MenuComponent } from './ordering/menu/menu.component';
import { ProductComponent } from './ordering/product/product.component';
import { RecipeLinkComponent } from './ordering/recipe-link/recipe-link.component';
import { InitpageComponent } from './ordering/start/initpage.component';
import { OrderTypeComponent } from './ordering/start/order-type.component';
import { SplashscreenComponent } from './ordering/start/splashscreen.component';
import { UserprofilComponent } from './ordering/start/userprofil.component';
import { startedGuard } from './service/started.guard';

/**
 * No screen is loaded on demand: after an update of the web server its file would be gone. Nothing
 * leads yet to `userprofil`, `pagerconfirmation` and `outoforder`.
 */
const screens: Routes = [
  // Ordering
  { path: 'userprofil', component: UserprofilComponent },
  { path: 'splashscreen', component: SplashscreenComponent },
  { path: 'ordertype', component: OrderTypeComponent },
  { path: 'menu', component: MenuComponent },
  { path: 'product', component: ProductComponent },
  { path: 'recipelink', component: RecipeLinkComponent },

  // Checkout and payment
  { path: 'checkout', component: CheckoutComponent },
  { path: 'cardscan', component: StartCardScanComponent },
  { path: 'pager', component: PagerComponent },
  { path: 'pagerconfirmation', component: PagerConfirmationComponent },
  { path: 'ordercardscan', component: CardScanComponent },
  { path: 'payment', component: PaymentComponent },
  { path: 'paymentconfirmation', component: PaymentConfirmationComponent },
  { path: 'coupon', component: CouponScanComponent },
  { path: 'outoforder', component: OutofOrderComponent },
  { path: '**', component: ErrorpageComponent },
];

/** The kiosk's screens; every unknown address below shows the error page. */
export const sotRoutes: Routes = [
  {
    path: 'sot',
    component: SOTLayoutComponent,
    children: [
      { path: '', pathMatch: 'full', component: InitpageComponent },

      { path: 'error', component: ErrorpageComponent },
      ...screens.map((screen) => ({ ...screen, canActivate: [startedGuard] })),
    ],
  },
  { path: '**', redirectTo: 'sot' },
];
