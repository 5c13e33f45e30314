/*
 * Puts a question to the guest in a bottom sheet and reports the decision as a boolean. Icon and
 * texts come from the injected data, and each button dismisses the sheet with its own answer.
 */
import { Component, inject } from '@angular/core';
import { MAT_BOTTOM_SHEET_DATA, MatBottomSheetRef } from '@angular/material/bottom-sheet';
import { dialogTexts, TextValue } from '../sheet/dialog-text';
import { SheetFrameComponent } from '../sheet/sheet-frame.component';

export interface SecureCheckData {
  title: TextValue;
  description: TextValue;
  buttonTextAccept: TextValue;
  /**
   * Without this text the second button is not rendered, and the sheet offers acceptance alone.
   */
  buttonTextDeny?: TextValue;
  icon: string;
}

/** A question; answers true or false. */
@Component({
  selector: 'qd-secureCheckDialog',
  imports: [SheetFrameComponent],
  template: `
    <qd-sheetframe [icon]="modalData.icon" [heading]="text(modalData.title)">
      <p class="content-text">{{ text(modalData.description) }}</p>
      <div class="qd-dialog-action">
        <button type="button" class="qd-button" (click)="acceptBtn()">
          {{ text(modalData.buttonTextAccept) }}
        </button>
        @if (text(modalData.buttonTextDeny); as deny) {
          <button type="button" class="qd-button second" (click)="denyBtn()">{{ deny }}</button>
        }
      </div>
    </qd-sheetframe>
  `,
})
export class SecureCheckDialogComponent {
  /**
   * Besides true and false an opener can receive undefined, when the sheet is closed without
   * either button. Compare with false where a refusal must differ from closing.
   */
  private readonly bottomSheetRef = inject<MatBottomSheetRef<unknown, boolean>>(MatBottomSheetRef);
  protected readonly modalData = inject<SecureCheckData>(MAT_BOTTOM_SHEET_DATA);
  protected readonly text = dialogTexts();

  protected acceptBtn(): void {
    this.bottomSheetRef.dismiss(true);
  }

  protected denyBtn(): void {
    this.bottomSheetRef.dismiss(false);
  }
}
