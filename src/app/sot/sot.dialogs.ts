import { ProductDialogComponent } from './ordering/dialogs/product-dialog.component';
import { ProductTagFilterDialogComponent } from './ordering/dialogs/product-tag-filter-dialog.component';
import { SingleProductDialogComponent } from './ordering/dialogs/single-product-dialog.component';
import { PendingKioskDialogComponent } from './pending-kiosk.component';
import type { KioskDialogComponents } from './service/kiosk-dialogs';

export const sotDialogs: KioskDialogComponents = {
  // Ordering
  singleProduct: SingleProductDialogComponent,
  recommendation: ProductDialogComponent,
  tagFilter: ProductTagFilterDialogComponent,

  // Checkout and payment
  message: PendingKioskDialogComponent,
  loader: PendingKioskDialogComponent,
  countdown: PendingKioskDialogComponent,
  cardlimit: PendingKioskDialogComponent,
  numberPad: PendingKioskDialogComponent,
  couponNumberPad: PendingKioskDialogComponent,
  tip: PendingKioskDialogComponent,
};
