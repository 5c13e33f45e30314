/*
 * Shows the voucher handed in by the opener as a QR code with its number. The only answer it gives
 * is true, from the removal button; closing it in another way gives none. The removal itself
 * happens in a second sheet that VoucherSheets opens afterwards.
 */
import { Component, inject } from '@angular/core';
import { MAT_BOTTOM_SHEET_DATA, MatBottomSheetRef } from '@angular/material/bottom-sheet';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { dialogTexts } from '../../dialogs/sheet/dialog-text';
import { SheetFrameComponent } from '../../dialogs/sheet/sheet-frame.component';
import { qrContentOf, UserWebvoucherViewModel } from '../client/web-voucher';
import { keepScreenBright } from '../../core/qr-code/bright-screen';
import { QRCardComponent } from '../parts/qr-card.component';

/** Shows the voucher's code at the till. Answers true when the customer wants to remove it. */
@Component({
  selector: 'bonusWebvocherDialog',
  imports: [LangKeyDirective, QRCardComponent, SheetFrameComponent],
  template: `
    <qd-sheetframe [heading]="text('phBonusAction_Your_QR')">
      <qd-qrcard icon="tessaro-bonus.svg" [content]="content" [text]="voucher.webvoucherNumber" />
      <button
        type="button"
        class="qd-button quiet"
        langkey="phWebvoucherDetail_button_Title"
        (click)="sheet.dismiss(true)"
      ></button>
    </qd-sheetframe>
  `,
})
export class WebvoucherQRCodeDialogComponent {
  protected readonly sheet = inject<MatBottomSheetRef<unknown, true>>(MatBottomSheetRef);
  protected readonly voucher = inject<UserWebvoucherViewModel>(MAT_BOTTOM_SHEET_DATA);
  protected readonly text = dialogTexts();
  /**
   * Worked out once, since the voucher passed in is not exchanged while the sheet is open.
   */
  protected readonly content = qrContentOf(this.voucher);

  constructor() {
    // Without QR content there is nothing to scan, so brightness is requested only when a picture
    // is shown.
    keepScreenBright(!!this.content);
  }
}
