/*
 * Placeholders for a screen and a dialog. The dialog shows the key it was given as plain text and
 * a button for each one in its data, and passes its own reference to the handler that was clicked.
 */
import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { Component, inject } from '@angular/core';
import { LangKeyDirective } from '../core/language/lang-key.directive';
import { dialogTitleId, SimpleMessageDialogData } from './service/kiosk-dialogs';

/** Stands where a kiosk screen is still to come. */
@Component({ template: `<h1>…</h1>` })
export class PendingKioskComponent {}

/** Stands where a kiosk dialog is still to come. */
@Component({
  imports: [LangKeyDirective],
  styles: `
    :host {
      display: block;
      padding: 2rem;
      background: Canvas;
    }
  `,
  template: `
    <p [id]="titleId">{{ data?.langkey ?? '…' }}</p>
    @for (button of data?.buttons; track button) {
      <button type="button" [langkey]="button.langkey" (click)="button.onClick(dialog)"></button>
    }
  `,
})
export class PendingKioskDialogComponent {
  protected readonly dialog = inject<DialogRef<string>>(DialogRef);
  /**
   * Null when the dialog was opened without data; the template then shows an ellipsis and no
   * buttons.
   */
  protected readonly data = inject<Partial<SimpleMessageDialogData> | null>(DIALOG_DATA, {
    optional: true,
  });
  protected readonly titleId = dialogTitleId(this.dialog);
}
