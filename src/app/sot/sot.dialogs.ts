/*
 * Binds the dialog names of `KioskDialogComponents` to the component classes behind them, for
 * ordering as well as for checkout and payment. The table holds classes and no open dialogs, so it
 * has no state of its own. The components are imported statically and are loaded together with it,
 * while `KioskDialogComponents` is imported for its type only and adds no dependency at run time.
 */
import { CardlimitDialogComponent } from './checkout/dialogs/cardlimit-dialog.component';
import { CountdownDialogComponent } from './checkout/dialogs/countdown-dialog.component';
import { CouponNumberPadDialogComponent } from './checkout/dialogs/coupon-number-pad-dialog.component';
import { LoaderDialogComponent } from './checkout/dialogs/loader-dialog.component';
import { NumberPadDialogComponent } from './checkout/dialogs/number-pad-dialog.component';
import { SimpleMessageDialogComponent } from './checkout/dialogs/simple-message-dialog.component';
import { TipDialogComponent } from './checkout/dialogs/tip-dialog.component';
import { AgeDialogComponent } from './ordering/dialogs/age-dialog.component';
import { ProductDialogComponent } from './ordering/dialogs/product-dialog.component';
import { ProductTagFilterDialogComponent } from './ordering/dialogs/product-tag-filter-dialog.component';
import { SingleProductDialogComponent } from './ordering/dialogs/single-product-dialog.component';
import type { KioskDialogComponents } from './service/kiosk-dialogs';

/**
 * The annotation lets the compiler check the entries, which matters where names are close:
 * `recommendation` takes `ProductDialogComponent`, `singleProduct` takes
 * `SingleProductDialogComponent`.
 */
export const sotDialogs: KioskDialogComponents = {
  // Ordering
  singleProduct: SingleProductDialogComponent,
  recommendation: ProductDialogComponent,
  tagFilter: ProductTagFilterDialogComponent,
  age: AgeDialogComponent,

  // Checkout and payment
  message: SimpleMessageDialogComponent,
  loader: LoaderDialogComponent,
  countdown: CountdownDialogComponent,
  cardlimit: CardlimitDialogComponent,
  numberPad: NumberPadDialogComponent,
  couponNumberPad: CouponNumberPadDialogComponent,
  tip: TipDialogComponent,
};
