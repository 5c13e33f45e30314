/*
 * Renders an error as a modal dialog with a title, a cross, a description and one button. The
 * injected texts are resolved first, and the description then passes through the markup pipe. The
 * button closes the dialog, which lets a waiting opener continue.
 */
import { Component, inject } from '@angular/core';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { MarkupPipe } from '../../core/markup/markup.pipe';
import { dialogTexts, TextValue } from '../sheet/dialog-text';
import { DrawnMarkComponent } from '../sheet/drawn-mark.component';

export interface ErrorDialogData {
  title: TextValue;
  /** Shown as markup. */
  description: TextValue;
}

/** The only modal dialog outside the kiosk. */
@Component({
  selector: 'errorDialog',
  imports: [DrawnMarkComponent, LangKeyDirective, MarkupPipe],
  template: `
    <h2 [id]="dialogRef.id + '-title'">{{ text(modalData.title) }}</h2>
    <qd-drawnmark kind="cross" />
    <p [id]="dialogRef.id + '-text'" [innerHTML]="text(modalData.description) | markup"></p>
    <button
      type="button"
      class="qd-button"
      langkey="phErrorMessage_Button"
      (click)="confirmationBtn()"
    ></button>
  `,
  styles: `
    :host {
      display: grid;
      justify-items: center;
      gap: var(--space-4);
      padding: var(--space-6);
      text-align: center;
    }
    h2 {
      font: var(--type-title);
    }
    .qd-button {
      min-width: 200px;
    }
  `,
})
export class ErrorDialogComponent {
  /**
   * The template reads the id of this reference to name the title and the text. DialogErrorNotice
   * passes the same names as ariaLabelledBy and ariaDescribedBy, so a changed suffix would leave
   * the dialog without its accessible label or description.
   */
  protected readonly dialogRef = inject(MatDialogRef);
  protected readonly modalData = inject<ErrorDialogData>(MAT_DIALOG_DATA);
  protected readonly text = dialogTexts();

  /**
   * Closes without a result: the opener learns that the dialog is gone, not how it was closed.
   */
  protected confirmationBtn(): void {
    this.dialogRef.close();
  }
}
