/*
 * Shows a coupon's text and QR code in a bottom sheet, using the coupon handed over on opening.
 * Text and content are worked out once, when the sheet is created.
 */
import { Component, inject } from '@angular/core';
import { MAT_BOTTOM_SHEET_DATA } from '@angular/material/bottom-sheet';
import { AppEnvironmentConfig } from '../../../settings/app-environment-config';
import { SheetFrameComponent } from '../../dialogs/sheet/sheet-frame.component';
import type { CouponDetailViewModel } from '../../store/models/coupon';
import { keepScreenBright } from '../../core/qr-code/bright-screen';
import { QRCardComponent } from '../parts/qr-card.component';

/** Shows a coupon's code to the till or the kiosk. */
@Component({
  selector: 'qd-couponqrcodedialog',
  imports: [QRCardComponent, SheetFrameComponent],
  template: `
    <qd-sheetframe [heading]="coupon.label">
      <p>{{ text }}</p>
      <qd-qrcard [content]="content" [text]="coupon.qrCodeText" />
    </qd-sheetframe>
  `,
  styles: `
    p {
      margin-bottom: var(--space-2);
      white-space: pre-line;
    }
  `,
})
export class CouponQRCodeDialogComponent {
  protected readonly coupon = inject<CouponDetailViewModel>(MAT_BOTTOM_SHEET_DATA);
  protected readonly text = plainText(this.coupon.text);
  /**
   * The code holds what is left of the address without the prefix; an address that lacks the
   * prefix is used whole.
   */
  protected readonly content = this.coupon.qrCodeUrl.replace(
    AppEnvironmentConfig.CouponCodePrefix,
    '',
  );

  constructor() {
    keepScreenBright(true);
  }
}

function plainText(markup: string): string {
  // `textContent` drops tags without a trace, so line ends are put in first: two paragraphs "a"
  // and "b" become two lines, not "ab".
  const lines = markup.replace(/<br\s*\/?>|<\/(?:p|div|li|h\d)>/gi, '\n');
  return new DOMParser().parseFromString(lines, 'text/html').body.textContent.trim();
}
