/*
 * Lets the guest type a phone number and closes the sheet with it. The accept button and the Enter
 * key both lead to `setNotification`, which lets only a complete number through. Registering the
 * number with the hub is left to the opener, which opens a new sheet if the hub refuses it.
 */
import { Component, inject, viewChild } from '@angular/core';
import { MatBottomSheetRef } from '@angular/material/bottom-sheet';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { PhoneNumberInputComponent } from '../../dialogs/phone/phone-number-input.component';
import { dialogTexts } from '../../dialogs/sheet/dialog-text';
import { SheetFrameComponent } from '../../dialogs/sheet/sheet-frame.component';

/** Asks for a mobile number when the browser gives no notices; answers the number. */
@Component({
  selector: 'notificateViaSMSDialog',
  imports: [LangKeyDirective, PhoneNumberInputComponent, SheetFrameComponent],
  template: `
    <qd-sheetframe icon="tessaro-achtung.svg" [heading]="text('phNotificateVieSMS_Dialog_Title')">
      <p langkey="phNotificateVieSMS_Content"></p>
      <p langkey="phNotificateVieSMS_RequestContent"></p>
      <qd-phone-number-input (keydown.enter)="setNotification()" />
      <div class="qd-dialog-action">
        <button
          type="button"
          class="qd-button"
          langkey="phNotificateVieSMS_AcceptButton"
          [disabled]="!phoneNumber().isComplete()"
          (click)="setNotification()"
        ></button>
      </div>
      <p class="note" langkey="phNotificateVieSMS_Annotation"></p>
    </qd-sheetframe>
  `,
  styleUrl: './notice-sheet.scss',
})
export class NotificateViaSMSDialogComponent {
  /**
   * The opener takes an undefined or empty result as the end of the question, so a number must be
   * passed on success.
   */
  private readonly bottomSheetRef = inject<MatBottomSheetRef<unknown, string>>(MatBottomSheetRef);
  protected readonly text = dialogTexts();
  /**
   * A required query throws when it is read before the view exists, so it is read in the template
   * and its handler, not in the constructor.
   */
  protected readonly phoneNumber = viewChild.required(PhoneNumberInputComponent);

  protected setNotification(): void {
    // The disabled button does not stop the Enter key, so the number is checked here again; an
    // incomplete one leaves the sheet open.
    if (this.phoneNumber().isComplete()) {
      this.bottomSheetRef.dismiss(this.phoneNumber().PhoneNumber);
    }
  }
}
