/*
 * Turns the opener's data once, at construction, into paragraphs and buttons. A press only calls
 * the entry's own onClick with the DialogRef. That handler decides whether to close and with what
 * result; a button without one does nothing.
 */
import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { Component, inject } from '@angular/core';
import { LangKeyDirective } from '../../../core/language/lang-key.directive';
import { dialogTitleId, SimpleMessageDialogData } from '../../service/kiosk-dialogs';

/** A question or notice. One without buttons stays until its opener closes it. */
@Component({
  selector: 'sot-simplemessagedialog',
  imports: [LangKeyDirective],
  host: { class: 'sot-dialog' },
  template: `
    <header>
      <svg class="box-icon sot-drawing" viewBox="0 0 64 64" aria-hidden="true">
        <path
          d="M28.5 9 5 50a4 4 0 0 0 3.5 6h47a4 4 0 0 0 3.5-6L35.5 9a4 4 0 0 0-7 0ZM32 25v12m0 9v.5"
        />
      </svg>
      <div [id]="titleId">
        @for (key of texts; track $index) {
          <p [langkey]="key"></p>
        }
      </div>
    </header>
    @if (buttons.length) {
      <footer class="sot-buttons" [class.in_column]="!buttons_in_row">
        @for (button of buttons; track $index) {
          <button
            type="button"
            class="btn"
            [class]="button.style"
            (click)="button.onClick?.(dialogRef)"
          >
            <span [langkey]="button.langkey"></span>
          </button>
        }
      </footer>
    }
  `,
  styles: `
    svg {
      background: var(--app-note);
      color: var(--brand-ink);
    }
    p {
      font: var(--type-title);
    }
    p + p {
      margin-top: var(--space-3);
    }
  `,
})
export class SimpleMessageDialogComponent {
  private readonly data = inject<SimpleMessageDialogData>(DIALOG_DATA);

  protected readonly dialogRef = inject<DialogRef<string>>(DialogRef);
  protected readonly titleId = dialogTitleId(this.dialogRef);
  /**
   * Accepts one key or a list: a single ok becomes a list of one, and a list keeps its entries.
   */
  protected readonly texts = [this.data.langkey].flat();
  /**
   * Only null or undefined falls back to true; an explicit false puts the buttons in a column.
   */
  protected readonly buttons_in_row = this.data.buttons_in_row ?? true;
  protected readonly buttons = (this.data.buttons ?? []).map((entry, index) => {
    const { default_button } = this.data;
    // Compares with the opener's own object, so it has to use entry and not the copy made below.
    // Without a default_button neither test holds, and each entry keeps its style.
    const isDefault = default_button === index || default_button === entry;
    return { ...entry, langkey: entry.langkey ?? '', style: isDefault ? 'action' : entry.style };
  });
}
