/*
 * Offers two ways on from a bottom sheet, and both close it. One leaves the guest on the current
 * page, the other then navigates to the basket page. Neither passes a value to dismiss, so an
 * opener cannot tell from the result which button was used.
 */
import { Component, inject } from '@angular/core';
import { MatBottomSheetRef } from '@angular/material/bottom-sheet';
import { Router } from '@angular/router';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { SheetFrameComponent } from '../../dialogs/sheet/sheet-frame.component';

/** After a ticket has gone into the basket: more of them, or on to the basket. Gives no answer. */
@Component({
  selector: 'continueShoppingDialog',
  imports: [LangKeyDirective, SheetFrameComponent],
  template: `
    <qd-sheetframe icon="tessaro-ticketshop.svg">
      <p langkey="phContinueShoppingDialog_Description"></p>
      <div class="qd-dialog-action">
        <button
          type="button"
          class="qd-button"
          langkey="phContinueShoppingDialog_Button_Continue"
          (click)="stay()"
        ></button>
        <button
          type="button"
          class="qd-button second"
          langkey="phContinueShoppingDialog_Button_End"
          (click)="goToWebshop()"
        ></button>
      </div>
    </qd-sheetframe>
  `,
})
export class ContinueShoppingDialogComponent {
  private readonly bottomSheetRef = inject(MatBottomSheetRef);
  private readonly router = inject(Router);

  protected stay(): void {
    this.bottomSheetRef.dismiss();
  }

  /**
   * The sheet is dismissed by hand before the page changes. The navigation is not awaited, since
   * nothing here depends on its outcome.
   */
  protected goToWebshop(): void {
    this.bottomSheetRef.dismiss();
    void this.router.navigateByUrl('/webshop');
  }
}
