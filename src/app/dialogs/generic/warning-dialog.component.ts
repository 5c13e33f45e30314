/*
 * Warns the guest in a bottom sheet with a fixed warning icon. The injected data supplies the
 * title, the content, the button label and an optional note, and the button dismisses the sheet
 * with true.
 */
import { Component, inject } from '@angular/core';
import { MAT_BOTTOM_SHEET_DATA, MatBottomSheetRef } from '@angular/material/bottom-sheet';
import { dialogTexts, TextValue } from '../sheet/dialog-text';
import { SheetFrameComponent } from '../sheet/sheet-frame.component';

export interface WarningData {
  title: TextValue;
  content?: TextValue;
  btnLabel: TextValue;
  /** A further note below the button. */
  option?: TextValue;
}

/** A warning with one button; answers true. */
@Component({
  selector: 'qd-warningdialog',
  imports: [SheetFrameComponent],
  template: `
    <qd-sheetframe icon="tessaro-achtung.svg" [heading]="text(warningObg.title)">
      <p>{{ text(warningObg.content) }}</p>
      <div class="qd-dialog-action">
        <button type="button" class="qd-button" (click)="closeBottomSheet()">
          {{ text(warningObg.btnLabel) }}
        </button>
      </div>
      @if (text(warningObg.option); as option) {
        <p class="note">{{ option }}</p>
      }
    </qd-sheetframe>
  `,
  styles: `
    .note {
      margin-top: var(--space-2);
      color: var(--app-ink-soft);
      font: var(--type-note);
    }
  `,
})
export class WarningDialogComponent {
  /**
   * The literal type true means that there is no negative answer: closing the sheet in another way
   * gives undefined.
   */
  private readonly bottomSheetRef = inject<MatBottomSheetRef<unknown, true>>(MatBottomSheetRef);
  protected readonly warningObg = inject<WarningData>(MAT_BOTTOM_SHEET_DATA);
  /**
   * Resolves each TextValue for the template. The note is rendered only if its resolved text is
   * not empty, so an absent option leaves no gap.
   */
  protected readonly text = dialogTexts({ anyKey: true });

  protected closeBottomSheet(): void {
    this.bottomSheetRef.dismiss(true);
  }
}
