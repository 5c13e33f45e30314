/*
 * Opens the voucher's QR sheet and its removal sheet and turns their answers into one boolean. The
 * QR sheet can lead to the removal sheet, which opens only after the first has closed. Logging and
 * the success or failure message happen here, so callers only have to react to true.
 */
import { inject, Service, Type } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { SnackBarPanelClass } from '../../core/enumerations';
import { CoreLogService } from '../../core/log/core-log.service';
import { SnackBarMessage, SnackBarService } from '../../dialogs/messages/snack-bar.service';
import { BottomSheetHelperService } from '../../dialogs/sheet/bottom-sheet-helper.service';
import { UserHelperService } from '../../store/user/user-helper.service';
import type { UserWebvoucherViewModel } from '../client/web-voucher';
import { RemovalOutcome, WebvoucherDialogComponent } from './webvoucher-dialog.component';
import { WebvoucherQRCodeDialogComponent } from './webvoucher-qr-code-dialog.component';

/** The sheets around the customer's voucher. Both give true when it was removed. */
@Service()
export class VoucherSheets {
  private readonly log = inject(CoreLogService);
  private readonly snackBar = inject(SnackBarService);
  private readonly bottomSheet = inject(BottomSheetHelperService);
  private readonly userHelper = inject(UserHelperService);

  async openQRCodeDialog(data: UserWebvoucherViewModel): Promise<boolean> {
    const wantsRemoval = await this.ask(WebvoucherQRCodeDialogComponent, data);
    return !!wantsRemoval && this.OpenWebVoucherModal(data.webvoucherNumber);
  }

  async OpenWebVoucherModal(data: string): Promise<boolean> {
    const outcome = await this.ask<RemovalOutcome>(WebvoucherDialogComponent, data);
    // Closed without an attempt, for instance by a tap beside the sheet or by the end of the
    // sign-in, so no message is due.
    if (!outcome) {
      return false;
    }
    // The key tells the two forms of the outcome apart. An exception is logged and then shares the
    // failure message below with a plain removed: false.
    if ('failure' in outcome) {
      const tag = 'WebvoucherDetailComponent.openWebVoucherModal';
      this.log.error(tag, 'webvoucherModal.afterClosed (catch)', outcome.failure);
    } else if (outcome.removed) {
      this.snackBar.ShowMessage(
        SnackBarMessage.successfullyExecuted,
        SnackBarPanelClass.Successful,
      );
      return true;
    }
    this.snackBar.showFailure();
    return false;
  }

  /** The voucher's number is worth money, so its sheets close when the sign-in ends. */
  private async ask<Answer>(component: Type<unknown>, data: unknown): Promise<Answer | undefined> {
    const sheet = this.bottomSheet.open<unknown, unknown, Answer>(component, {
      data,
      autoFocus: false,
    });
    // Only a false value closes the sheet; it then closes without an answer, which ask returns as
    // undefined.
    const signOut = this.userHelper.RegisterObserver.subscribe(
      (isRegistered) => isRegistered || sheet.dismiss(),
    );
    // The default covers a stream that completes without a value, where firstValueFrom would
    // otherwise reject. The subscription ends with the sheet, or each opened sheet would leave a
    // listener behind.
    return firstValueFrom(sheet.afterDismissed(), { defaultValue: undefined }).finally(() =>
      signOut.unsubscribe(),
    );
  }
}
