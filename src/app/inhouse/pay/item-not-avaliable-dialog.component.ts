/*
 * Shows a bottom sheet with a heading, a text and one button that closes it and hands true to the
 * opener; the three texts come in as sheet data and are resolved in the template.
 */
import { Component, inject } from '@angular/core';
import { MAT_BOTTOM_SHEET_DATA, MatBottomSheetRef } from '@angular/material/bottom-sheet';
import { dialogTexts, TextValue } from '../../dialogs/sheet/dialog-text';
import { SheetFrameComponent } from '../../dialogs/sheet/sheet-frame.component';

export type ItemNotAvaliableData = Record<'title' | 'description' | 'buttonText', TextValue>;

/** Says that another guest is already paying for an item; answers true. */
@Component({
  selector: 'itemNotAvaliableDialog',
  imports: [SheetFrameComponent],
  template: `
    <qd-sheetframe icon="tessaro-bezahlen.svg" [heading]="evaluateLanguageString(modalData.title)">
      <p>{{ evaluateLanguageString(modalData.description) }}</p>
      <div class="qd-dialog-action">
        <button type="button" class="qd-button" (click)="confirm()">
          {{ evaluateLanguageString(modalData.buttonText) }}
        </button>
      </div>
    </qd-sheetframe>
  `,
})
export class ItemNotAvaliableDialogComponent {
  private readonly bottomSheetRef = inject<MatBottomSheetRef<unknown, true>>(MatBottomSheetRef);
  /**
   * Must be handed over by the opener, because the template reads the three texts without a check.
   */
  protected readonly modalData = inject<ItemNotAvaliableData>(MAT_BOTTOM_SHEET_DATA);
  protected readonly evaluateLanguageString = dialogTexts({ anyKey: true });

  protected confirm(): void {
    // A sheet that is closed in another way, such as by a tap beside it, gives its opener
    // undefined instead of true.
    this.bottomSheetRef.dismiss(true);
  }
}
