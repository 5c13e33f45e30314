/*
 * Lets the guest pass on the group's link. ShareLink first turns to the full-group warning, then
 * to the device's share sheet where the browser has one, and otherwise offers to copy the link;
 * openQrCode shows the same link as a code. The link and the fullness come from the provided share
 * service, so the ways of sharing hand out one and the same address.
 */
import { Component, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import { SnackBarPanelClass } from '../../core/enumerations';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { QRCodePipe } from '../../core/qr-code/qr-code.pipe';
import { IosHelperService } from '../../core/views/ios-helper.service';
import type { WarningData } from '../../dialogs/generic/warning-dialog.component';
import { SnackBarMessage, SnackBarService } from '../../dialogs/messages/snack-bar.service';
import { BottomSheetHelperService } from '../../dialogs/sheet/bottom-sheet-helper.service';
import { GroupPageComponent } from '../parts/group-page.component';
import { GroupSheets } from '../parts/group-sheets';
import { GroupTable } from '../parts/group-table';
import { copyText } from './copy-text';
import { GroupOrderQrCodeDialogComponent } from './group-order-qr-code-dialog.component';
import { GroupOrderShareService } from './group-order-share.service';

const groupFull: WarningData = {
  title: 'phGroupOrder_GroupIsFull_Title',
  content: 'phGroupOrder_GroupIsFull_SubText',
  btnLabel: 'phGroupOrder_GroupIsFull_Btn',
};

/** Hands out the group's invitation: by the device's share sheet, the clipboard or a QR code. */
@Component({
  selector: 'groupOrderShare',
  imports: [GroupPageComponent, LangKeyDirective, QRCodePipe, RouterLink],
  providers: [GroupOrderShareService, GroupTable],
  templateUrl: './group-order-share.component.html',
  styleUrl: './group-order-share.component.scss',
})
export class GroupOrderShareComponent {
  private readonly bottomSheet = inject(BottomSheetHelperService);
  private readonly iosHelper = inject(IosHelperService);
  private readonly sheets = inject(GroupSheets);
  private readonly snackBar = inject(SnackBarService);
  protected readonly share = inject(GroupOrderShareService);

  /**
   * Nothing is awaited before navigator.share, because browsers open the share sheet only in
   * direct response to a user's action; an await put in front can make the call fail.
   */
  protected async ShareLink(): Promise<void> {
    // groupIsFull gives false until settings and table are known, so a press before that goes on
    // to sharing.
    if (this.share.groupIsFull()) {
      await this.sheets.warn(groupFull, '/menuservice');
    } else if (typeof navigator.share === 'function') {
      // `share` also rejects when the guest cancels the share sheet.
      await navigator.share({ url: this.share.groupLink }).catch(() => undefined);
    } else {
      await this.offerCopy();
    }
  }

  protected openQrCode(): void {
    this.bottomSheet.open(GroupOrderQrCodeDialogComponent, {
      data: this.share.groupLink,
      autoFocus: false,
    });
  }

  private async offerCopy(): Promise<void> {
    const wantsCopy = await this.sheets.ask({
      title: 'phGroupOrder_Share_Link_NotAvailable_Title',
      description: 'phGroupOrder_Share_Link_NotAvailable_Subtext',
      buttonTextAccept: 'phGroupOrder_Share_Link_Copy_Btn',
      buttonTextDeny: 'phGlobal_Continue',
    });
    if (!wantsCopy) {
      return;
    }
    // copyText reports failure as false instead of throwing, so both outcomes end in a message.
    if (await copyText(this.share.groupLink)) {
      this.snackBar.ShowMessage(SnackBarMessage.copiedToClipboard, SnackBarPanelClass.Successful);
    } else {
      this.snackBar.showFailure();
    }
    // Reached after success and failure alike, but not when the guest turns the copy down.
    this.iosHelper.setWebviewAfterBlur();
  }
}
