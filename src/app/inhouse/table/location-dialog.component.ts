/*
 * Shows a bottom sheet with one message and one button. The opener passes text keys as the sheet's
 * data, the template turns them into words through `text`, and a click on the button closes the
 * sheet.
 */
import { Component, inject } from '@angular/core';
import { MAT_BOTTOM_SHEET_DATA, MatBottomSheetRef } from '@angular/material/bottom-sheet';
import { dialogTexts } from '../../dialogs/sheet/dialog-text';
import { SheetFrameComponent } from '../../dialogs/sheet/sheet-frame.component';

/** Text keys. */
export interface LocationDialogData {
  title: string;
  description: string;
  buttonText: string;
}

/** The guest's position is unknown, or too far from the restaurant. */
@Component({
  selector: 'locationDialog',
  imports: [SheetFrameComponent],
  template: `
    <qd-sheetframe icon="tessaro-standort-crossed.svg" [heading]="text(modalData.title)">
      <p>{{ text(modalData.description) }}</p>
      <div class="qd-dialog-action">
        <button type="button" class="qd-button" (click)="confirm()">
          {{ text(modalData.buttonText) }}
        </button>
      </div>
    </qd-sheetframe>
  `,
})
export class LocationDialogComponent {
  private readonly bottomSheetRef = inject(MatBottomSheetRef);
  protected readonly modalData = inject<LocationDialogData>(MAT_BOTTOM_SHEET_DATA);
  protected readonly text = dialogTexts();

  protected confirm(): void {
    // The `true` tells the opener that the button was pressed; a sheet that closes in another way,
    // such as by a tap on the backdrop, answers undefined.
    this.bottomSheetRef.dismiss(true);
  }
}
