/*
 * Shows an age question in a bottom sheet, with all texts and the icon supplied by the opener
 * through the sheet data. Either button closes the sheet, and the boolean passed to dismiss is
 * what the opener receives.
 */
import { Component, inject } from '@angular/core';
import { MAT_BOTTOM_SHEET_DATA, MatBottomSheetRef } from '@angular/material/bottom-sheet';
import { dialogTexts, TextValue } from '../../dialogs/sheet/dialog-text';
import { SheetFrameComponent } from '../../dialogs/sheet/sheet-frame.component';

/**
 * The title is shown as it is, while the other texts go through text() in the template. A language
 * key given as the title would therefore appear unresolved.
 */
export interface AgeConfirmData {
  /** Already in the guest's language. */
  title: string;
  description: TextValue;
  buttonTextAccept: TextValue;
  buttonTextDeny: TextValue;
  notice: TextValue;
  icon: string;
}

/** Asks for a minimum age; answers true or false. */
@Component({
  selector: 'qd-ageConfirmDialog',
  imports: [SheetFrameComponent],
  template: `
    <qd-sheetframe [icon]="modalData.icon" [heading]="modalData.title">
      <p>{{ text(modalData.description) }}</p>
      <div class="qd-dialog-action">
        <button type="button" class="qd-button" (click)="ConfirmBtn()">
          {{ text(modalData.buttonTextAccept) }}
        </button>
        <button type="button" class="qd-button second" (click)="DenyBtn()">
          {{ text(modalData.buttonTextDeny) }}
        </button>
      </div>
      <p class="notice">{{ text(modalData.notice) }}</p>
    </qd-sheetframe>
  `,
  styles: `
    .notice {
      margin-top: var(--space-2);
      color: var(--app-ink-soft);
      font: var(--type-note);
    }
  `,
})
export class AgeConfirmDialogComponent {
  private readonly bottomSheetRef = inject<MatBottomSheetRef<unknown, boolean>>(MatBottomSheetRef);
  protected readonly modalData = inject<AgeConfirmData>(MAT_BOTTOM_SHEET_DATA);
  protected readonly text = dialogTexts();

  protected ConfirmBtn(): void {
    this.bottomSheetRef.dismiss(true);
  }

  /**
   * An explicit false, which differs from the undefined that results when the sheet is closed
   * without a button.
   */
  protected DenyBtn(): void {
    this.bottomSheetRef.dismiss(false);
  }
}
