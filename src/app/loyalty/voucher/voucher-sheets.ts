import { inject, Service } from '@angular/core';
import { SnackBarPanelClass } from '../../core/enumerations';
import { CoreLogService } from '../../core/log/core-log.service';
import { SnackBarMessage, SnackBarService } from '../../dialogs/messages/snack-bar.service';
import { BottomSheetHelperService } from '../../dialogs/sheet/bottom-sheet-helper.service';
import type { UserWebvoucherViewModel } from '../client/web-voucher';
import { RemovalOutcome, WebvoucherDialogComponent } from './webvoucher-dialog.component';
import { WebvoucherQRCodeDialogComponent } from './webvoucher-qr-code-dialog.component';

/** The sheets around the customer's voucher. Both give true when it was removed. */
@Service()
export class VoucherSheets {
  private readonly log = inject(CoreLogService);
  private readonly snackBar = inject(SnackBarService);
  private readonly bottomSheet = inject(BottomSheetHelperService);

  async openQRCodeDialog(data: UserWebvoucherViewModel): Promise<boolean> {
    const wantsRemoval = await this.bottomSheet.ask(WebvoucherQRCodeDialogComponent, {
      data,
      autoFocus: false,
    });
    return !!wantsRemoval && this.OpenWebVoucherModal(data.webvoucherNumber);
  }

  async OpenWebVoucherModal(data: string): Promise<boolean> {
    const outcome = await this.bottomSheet.ask<string, RemovalOutcome>(WebvoucherDialogComponent, {
      data,
      autoFocus: false,
    });
    if (!outcome) {
      return false;
    }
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
}
