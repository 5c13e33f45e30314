/*
 * Shows a fixed notice with a single button. The button closes the dialog and passes no result, so
 * whoever opened it learns that the notice is gone, but not of any choice.
 */
import { DialogRef } from '@angular/cdk/dialog';
import { Component, inject } from '@angular/core';
import { InlineSVGDirective } from '../../../core/icons/inline-svg.directive';
import { LangKeyDirective } from '../../../core/language/lang-key.directive';
import { dialogTitleId } from '../../service/kiosk-dialogs';

/** Says that the basket is too much for the operation card. */
@Component({
  selector: 'sot-cardlimitdialog',
  imports: [InlineSVGDirective, LangKeyDirective],
  host: { class: 'sot-dialog' },
  template: `
    <header>
      <span class="box-icon" inlineSVG="sot/pay_at_terminal.svg"></span>
      <h2 [id]="titleId" langkey="process_operation_card_limit"></h2>
    </header>
    <footer class="sot-buttons">
      <button type="button" class="btn action" (click)="dialogRef.close()">
        <span langkey="process_operation_card_basket"></span>
      </button>
    </footer>
  `,
})
export class CardlimitDialogComponent {
  protected readonly dialogRef = inject(DialogRef);
  /**
   * Field initialisers run from top to bottom, so dialogRef has to stand above this line, which
   * reads it.
   */
  protected readonly titleId = dialogTitleId(this.dialogRef);
}
