/*
 * Asks for a different phone number in a bottom sheet. The embedded input component holds and
 * checks what is typed, and this dialog reads its state through a view query. That state enables
 * the confirm button, which dismisses the sheet with the finished number.
 */
import { Component, inject, viewChild } from '@angular/core';
import { MAT_BOTTOM_SHEET_DATA, MatBottomSheetRef } from '@angular/material/bottom-sheet';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { MarkupPipe } from '../../core/markup/markup.pipe';
import { dialogTexts, TextValue } from '../sheet/dialog-text';
import { PhoneNumberInputComponent } from './phone-number-input.component';
import { SheetFrameComponent } from '../sheet/sheet-frame.component';

export interface ChangePhoneNumberData {
  title: TextValue;
  /** Shown as markup: whatever is put into it is escaped. */
  description: TextValue;
}

/** Another number for messages about an order; answers the number, or "" when the guest goes back. */
@Component({
  selector: 'changePhoneNumberDialog',
  imports: [LangKeyDirective, MarkupPipe, PhoneNumberInputComponent, SheetFrameComponent],
  template: `
    <qd-sheetframe icon="tessaro-handy-notification.svg" [heading]="text(dialogData.title)">
      <p [innerHTML]="text(dialogData.description) | markup"></p>
      <qd-phone-number-input />
      <div class="qd-dialog-action">
        <button
          type="button"
          class="qd-button"
          langkey="phChangePhoneNumber_Btn_Label"
          [disabled]="!phoneNumber().isComplete()"
          (click)="bottomSheetRef.dismiss(phoneNumber().PhoneNumber)"
        ></button>
        <button
          type="button"
          class="qd-button second"
          langkey="phGlobal_Return"
          (click)="bottomSheetRef.dismiss('')"
        ></button>
      </div>
    </qd-sheetframe>
  `,
})
export class ChangePhoneNumberDialogComponent {
  /**
   * Used by the template directly. An opener can receive a number such as "+49171234", an empty
   * string for going back, or undefined when the sheet is closed in another way. The last two are
   * both falsy, so a simple truth test finds a number.
   */
  protected readonly bottomSheetRef = inject<MatBottomSheetRef<unknown, string>>(MatBottomSheetRef);
  protected readonly dialogData = inject<ChangePhoneNumberData>(MAT_BOTTOM_SHEET_DATA);
  protected readonly text = dialogTexts();
  /**
   * A required query throws when it is read before the view has been created, so it must not be
   * read in the constructor. The confirm button stays disabled until isComplete() holds, which
   * keeps a bare calling code from being returned.
   */
  protected readonly phoneNumber = viewChild.required(PhoneNumberInputComponent);
}
