/*
 * Prepares the guest for the browser's permission prompt and closes with `true` on the button. The
 * sheet asks for no permission itself: its opener starts the push registration after the answer.
 * As the frame has no cross and the opener disables closing by backdrop or Escape, the button or a
 * navigation ends it.
 */
import { Component, inject } from '@angular/core';
import { MatBottomSheetRef } from '@angular/material/bottom-sheet';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { dialogTexts } from '../../dialogs/sheet/dialog-text';
import { SheetFrameComponent } from '../../dialogs/sheet/sheet-frame.component';

/** Announces the browser's own question about notices; answers true. */
@Component({
  selector: 'notificationsDialog',
  imports: [LangKeyDirective, SheetFrameComponent],
  template: `
    <qd-sheetframe
      icon="tessaro-handy-notification.svg"
      [heading]="text('phNotification_Dialog_Title')"
      [closable]="false"
    >
      <p langkey="phNotification_Dialog_Content"></p>
      <div class="qd-dialog-action">
        <button
          type="button"
          class="qd-button"
          langkey="phNotification_Dialog_AcceptButton"
          (click)="setNotification()"
        ></button>
      </div>
      <p class="note" langkey="phNotification_Dialog_Annotation"></p>
    </qd-sheetframe>
  `,
  styleUrl: './notice-sheet.scss',
})
export class NotificationsDialogComponent {
  /**
   * `true` is the one typed result; a navigation gives undefined, which the opener reads as a step
   * back.
   */
  private readonly bottomSheetRef = inject<MatBottomSheetRef<unknown, true>>(MatBottomSheetRef);
  protected readonly text = dialogTexts();

  /**
   * Despite its name it sets nothing up; it only hands the agreement to the opener.
   */
  protected setNotification(): void {
    this.bottomSheetRef.dismiss(true);
  }
}
