/*
 * Sends a customer without a voucher to the next step: the voucher screen if registered, otherwise
 * the login sheet.
 */
import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { LoginDialogComponent } from '../../account/access/login-dialog.component';
import { BottomSheetHelperService } from '../../dialogs/sheet/bottom-sheet-helper.service';
import { RouterHelperService } from '../../shell/routing/router-helper.service';
import { UserHelperService } from '../../store/user/user-helper.service';

@Service()
export class LoyaltyAccess {
  private readonly bottomSheet = inject(BottomSheetHelperService);
  private readonly router = inject(Router);
  private readonly routerHelper = inject(RouterHelperService);
  private readonly userHelper = inject(UserHelperService);

  /** For whoever needs a voucher and has none. A guest is asked to sign in first. */
  leadToVoucher(): void {
    if (this.userHelper.IsRegistered) {
      // The address must be stored before navigating, since router.url changes afterwards.
      // WebvoucherComponent reads it under the same key and goes there once a voucher exists, for
      // example back to /vouchercredit.
      this.routerHelper.setRouteTargetDataByKey('returnUrl', this.router.url);
      void this.router.navigateByUrl('/webvoucher');
    } else {
      this.bottomSheet.open(LoginDialogComponent);
    }
  }
}
