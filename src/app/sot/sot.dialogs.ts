import { PendingKioskDialogComponent } from './pending-kiosk.component';
import type { KioskDialogComponents } from './service/kiosk-dialogs';

export const sotDialogs: KioskDialogComponents = {
  // Ordering
  singleProduct: PendingKioskDialogComponent,
  recommendation: PendingKioskDialogComponent,
  tagFilter: PendingKioskDialogComponent,

  // Checkout and payment
  message: PendingKioskDialogComponent,
  loader: PendingKioskDialogComponent,
  countdown: PendingKioskDialogComponent,
  cardlimit: PendingKioskDialogComponent,
  numberPad: PendingKioskDialogComponent,
  couponNumberPad: PendingKioskDialogComponent,
  tip: PendingKioskDialogComponent,
};
