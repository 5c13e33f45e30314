/*
 * Asks the guest to acknowledge something in a bottom sheet. The injected data decides which parts
 * appear: a check mark, a description as plain text or markup, and either a link or a plain
 * button. Both forms of the button end in the same method, which dismisses the sheet with true.
 */
import { Component, inject } from '@angular/core';
import { MAT_BOTTOM_SHEET_DATA, MatBottomSheetRef } from '@angular/material/bottom-sheet';
import { MarkupPipe } from '../../core/markup/markup.pipe';
import { DrawnMarkComponent } from '../sheet/drawn-mark.component';
import { dialogTexts, TextValue } from '../sheet/dialog-text';
import { SheetFrameComponent } from '../sheet/sheet-frame.component';

export interface ConfirmationData {
  title: TextValue;
  /**
   * Without a description, or when its text is empty, neither the paragraph nor the markup block
   * is rendered.
   */
  description?: TextValue;
  /** The description comes from the company and may be set in markup. */
  isMarkup?: boolean;
  buttonText: TextValue;
  /** Shows the drawn check mark. */
  icon?: boolean;
  /** The button is a link to this address outside the app. */
  link?: string;
}

/** A confirmation with one button; answers true. */
@Component({
  selector: 'QD-confirmationModalDialog',
  imports: [DrawnMarkComponent, MarkupPipe, SheetFrameComponent],
  template: `
    <qd-sheetframe [heading]="text(modalData.title)">
      @if (modalData.icon) {
        <qd-drawnmark kind="check" />
      }
      @if (text(modalData.description); as description) {
        @if (modalData.isMarkup) {
          <div [innerHTML]="description | markup"></div>
        } @else {
          <p>{{ description }}</p>
        }
      }
      <div class="qd-dialog-action">
        @if (modalData.link; as link) {
          <a class="qd-button" target="_blank" rel="noopener" [href]="link" (click)="confirm()">{{
            text(modalData.buttonText)
          }}</a>
        } @else {
          <button type="button" class="qd-button" (click)="confirm()">
            {{ text(modalData.buttonText) }}
          </button>
        }
      </div>
    </qd-sheetframe>
  `,
  styles: `
    qd-drawnmark {
      margin-top: var(--space-3);
    }
  `,
})
export class ConfirmationModalDialogComponent {
  /**
   * The result type is the literal true, so a refusal is never reported as false: an opener gets
   * true, or undefined when the sheet is closed without the button.
   */
  private readonly bottomSheetRef = inject<MatBottomSheetRef<unknown, true>>(MatBottomSheetRef);
  protected readonly modalData = inject<ConfirmationData>(MAT_BOTTOM_SHEET_DATA);
  protected readonly text = dialogTexts({ anyKey: true });

  /**
   * Also runs for the link. The click is not cancelled, so the browser opens the address in a new
   * tab while the sheet closes with true.
   */
  protected confirm(): void {
    this.bottomSheetRef.dismiss(true);
  }
}
