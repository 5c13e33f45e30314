/*
 * Asks for confirmation and then removes the voucher whose number the opener passed in. The sheet
 * does not report the result itself: it closes with an outcome, from which VoucherSheets makes the
 * log entry and the message. While the request runs, the sheet is locked and further clicks are
 * ignored.
 */
import { Component, inject } from '@angular/core';
import { MAT_BOTTOM_SHEET_DATA, MatBottomSheetRef } from '@angular/material/bottom-sheet';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { CoreLogService } from '../../core/log/core-log.service';
import { dialogTexts } from '../../dialogs/sheet/dialog-text';
import { SheetFrameComponent } from '../../dialogs/sheet/sheet-frame.component';
import { OverlaySpinnerService } from '../../shell/page/overlay-spinner.service';
import { WebshopService } from '../../webshop/order/webshop.service';
import { WebVoucherService } from '../client/web-voucher.service';
import { QRCardComponent } from '../parts/qr-card.component';

/**
 * Either the server's answer or the caught error. The opener tells them apart by the failure key,
 * so the first form must not get such a key.
 */
export type RemovalOutcome = { removed: boolean } | { failure: unknown };

/** Takes the voucher whose number it is opened with off the account. */
@Component({
  selector: 'qd-webvoucher-dialog',
  imports: [LangKeyDirective, QRCardComponent, SheetFrameComponent],
  providers: [OverlaySpinnerService],
  template: `
    <qd-sheetframe [heading]="text('phWebvoucherModal_Header')">
      <p langkey="phWebvoucherModal_Text"></p>
      <p><span langkey="phWebvoucherModal_TextNote"></span>:</p>
      <qd-qrcard [text]="webVoucherNumber" />
      <div class="qd-dialog-action">
        <button
          type="button"
          class="qd-button second"
          langkey="phWebvoucherModal_RemoveButton_Label"
          (click)="RemoveWebvoucher()"
        ></button>
      </div>
    </qd-sheetframe>
  `,
})
export class WebvoucherDialogComponent {
  private readonly sheet = inject<MatBottomSheetRef<unknown, RemovalOutcome>>(MatBottomSheetRef);
  private readonly log = inject(CoreLogService);
  private readonly overlay = inject(OverlaySpinnerService);
  private readonly webshop = inject(WebshopService);
  private readonly webVoucher = inject(WebVoucherService);
  private isRemoving = false;

  protected readonly webVoucherNumber = inject<string>(MAT_BOTTOM_SHEET_DATA);
  protected readonly text = dialogTexts();

  protected async RemoveWebvoucher(): Promise<void> {
    // The overlay covers the page, yet a second click or key press could still arrive; this flag
    // keeps it from sending another removal.
    if (this.isRemoving) {
      return;
    }
    // The sheet cannot be closed meanwhile, because its opener needs the outcome.
    this.isRemoving = this.sheet.disableClose = true;
    try {
      const removed = await this.overlay.during(
        this.webVoucher.RemoveWebVoucher(this.webVoucherNumber),
      );
      // The webshop is told without waiting, so the sheet closes without delay.
      void this.webshop.onUserChange();
      // removed can be false, which the opener reports as a failure although nothing was thrown.
      this.sheet.dismiss({ removed });
    } catch (failure) {
      this.log.error(
        'WebvoucherDialogComponent.removeWebvoucher',
        'webVoucherService.RemoveWebVoucher',
        failure,
      );
      // An error closes the sheet as well, and travels as a value because a dismissed sheet cannot
      // reject.
      this.sheet.dismiss({ failure });
    }
  }
}
