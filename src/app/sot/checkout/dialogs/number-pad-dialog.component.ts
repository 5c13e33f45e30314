/*
 * Collects up to three digits through the key field and hands them to the opener as a string. The
 * confirm button is placed inside the key field as content, yet its click is handled here. Nothing
 * is checked before closing.
 */
import { DialogRef } from '@angular/cdk/dialog';
import { Component, inject, signal } from '@angular/core';
import { InlineSVGDirective } from '../../../core/icons/inline-svg.directive';
import { LangKeyDirective } from '../../../core/language/lang-key.directive';
import { SOTTextPipe } from '../../ordering/widgets/sot-text.pipe';
import { dialogTitleId } from '../../service/kiosk-dialogs';
import { KeyFieldComponent } from './key-field.component';

/** Takes a pager's number, and closes with whatever has been typed. */
@Component({
  selector: 'sot-numberpaddialog',
  imports: [InlineSVGDirective, KeyFieldComponent, LangKeyDirective, SOTTextPipe],
  host: { class: 'sot-dialog' },
  template: `
    <header><h2 [id]="titleId" langkey="dialog_callsystem_enter"></h2></header>
    <sot-key-field
      [entry]="pagerstring()"
      [length]="pagerlength"
      (typed)="addNumber($event)"
      (erased)="removeLast()"
    >
      <button
        type="button"
        class="btn action"
        [attr.aria-label]="'ok' | sotText"
        (click)="submit()"
      >
        <span inlineSVG="sot/done.svg"></span>
      </button>
    </sot-key-field>
  `,
  styles: `
    .icon {
      width: 52px;
    }
  `,
})
export class NumberPadDialogComponent {
  private readonly dialogRef = inject<DialogRef<string>>(DialogRef);

  protected readonly titleId = dialogTitleId(this.dialogRef);
  protected readonly pagerlength = 3;
  protected readonly pagerstring = signal('');

  protected addNumber(digit: number): void {
    // The string keeps leading zeros, so 0, 0, 7 gives 007. A fourth digit is cut off: 123
    // followed by 4 stays 123.
    this.pagerstring.update((typed) => (typed + digit).slice(0, this.pagerlength));
  }

  protected removeLast(): void {
    this.pagerstring.update((typed) => typed.slice(0, -1));
  }

  /**
   * A short entry is accepted: after a single 7 the result is 7, so a caller that needs three
   * digits must check for itself.
   */
  protected submit(): void {
    this.dialogRef.close(this.pagerstring());
  }
}
