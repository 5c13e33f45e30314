/*
 * Lets a guest with a web voucher pass and sends others to /webvoucher, since a UrlTree returned
 * from a guard redirects. If the check itself fails, the error is logged, a message is shown and
 * false cancels the navigation without a redirect.
 */
import { inject, Service } from '@angular/core';
import { GuardResult, Router } from '@angular/router';
import { CoreLogService } from '../../core/log/core-log.service';
import { UserHelperService } from '../../store/user/user-helper.service';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';

@Service()
export class WebvoucherGuard {
  private readonly log = inject(CoreLogService);
  private readonly router = inject(Router);
  private readonly userHelper = inject(UserHelperService);
  private readonly snackBar = inject(SnackBarService);

  async canActivate(): Promise<GuardResult> {
    try {
      return (await this.userHelper.HasWebVoucher()) || this.router.parseUrl('/webvoucher');
    } catch (error) {
      this.log.error('WebvoucherGuard.canActivate', '_userHelperService.hasWebVoucher', error);
      this.snackBar.showFailure();
      return false;
    }
  }
}
