/*
 * Shows the group link as a QR code in a bottom sheet, with a button to close it. The opener
 * passes the link as the sheet's data, and the template turns it into the code through the qrCode
 * pipe, while the language service supplies the label that screen readers announce for the
 * picture. The constructor asks for a bright screen as soon as the sheet is created.
 */
import { Component, inject } from '@angular/core';
import { MAT_BOTTOM_SHEET_DATA, MatBottomSheetRef } from '@angular/material/bottom-sheet';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { keepScreenBright } from '../../core/qr-code/bright-screen';
import { QRCodePipe } from '../../core/qr-code/qr-code.pipe';
import { SheetFrameComponent } from '../../dialogs/sheet/sheet-frame.component';

/** The invitation link, large enough to be scanned across the table. */
@Component({
  selector: 'groupOrderQrCodeDialog',
  imports: [LangKeyDirective, QRCodePipe, SheetFrameComponent],
  template: `
    <qd-sheetframe>
      <h2 class="visually-hidden" langkey="phGroupOrder_Share_Title"></h2>
      <p langkey="phGroupOrder_Share_SubText"></p>
      <div
        class="code"
        role="img"
        [attr.aria-label]="language.value('phGroupOrder_Invite_QRCode_Title')"
        [innerHTML]="link | qrCode"
      ></div>
      <div class="qd-dialog-action">
        <button
          type="button"
          class="qd-button"
          langkey="phGroupOrder_Continue_Btn"
          (click)="closeBottomSheet()"
        ></button>
      </div>
    </qd-sheetframe>
  `,
  styles: `
    .code {
      width: min(100%, 44vh);
      aspect-ratio: 1;
      padding: var(--space-4);
    }
  `,
})
export class GroupOrderQrCodeDialogComponent {
  private readonly bottomSheetRef = inject(MatBottomSheetRef);
  protected readonly language = inject(CoreLanguageService);
  /**
   * The type given to inject is not checked at run time, so whoever opens the sheet must pass the
   * plain link as data, not an object around it.
   */
  protected readonly link = inject<string>(MAT_BOTTOM_SHEET_DATA);

  constructor() {
    keepScreenBright(true);
  }

  protected closeBottomSheet(): void {
    this.bottomSheetRef.dismiss();
  }
}
