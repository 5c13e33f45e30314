/*
 * Puts a single question about the guest's age and returns the answer as the result of the dialog.
 * The wording is fixed in German instead of coming from language keys, which is why the host sets
 * its own lang attribute.
 */
import { DialogRef } from '@angular/cdk/dialog';
import { Component, inject } from '@angular/core';
import { dialogTitleId } from '../../service/kiosk-dialogs';

/** Asks whether the guest is 16, and closes with "yes" or "no". No screen opens it yet. */
@Component({
  selector: 'sot-agedialog',
  host: { class: 'sot-dialog', lang: 'de' },
  template: `
    <header>
      <svg viewBox="0 0 100 100" width="144" aria-hidden="true">
        <circle cx="50" cy="50" r="45" fill="none" stroke="currentColor" stroke-width="8" />
        <text
          x="50"
          y="66"
          text-anchor="middle"
          font-size="46"
          font-weight="700"
          fill="currentColor"
        >
          16
        </text>
      </svg>
      <h2 [id]="titleId">
        Hiermit bestätige ich, dass ich 16 Jahre oder älter bin und diesen Artikel bestellen darf.
      </h2>
    </header>
    <footer class="sot-buttons">
      <button type="button" class="btn action" (click)="dialogRef.close('yes')">
        Ja, ich bin bereits 16
      </button>
      <button type="button" class="btn" (click)="dialogRef.close('no')">
        Nein, ich bin noch nicht 16.
      </button>
    </footer>
  `,
})
export class AgeDialogComponent {
  /**
   * The type lists only the two buttons' answers. A dialog closed in another way yields undefined,
   * so a caller should treat only "yes" as consent.
   */
  protected readonly dialogRef = inject<DialogRef<'yes' | 'no'>>(DialogRef);
  /**
   * Needs dialogRef, so it must stay below that field.
   */
  protected readonly titleId = dialogTitleId(this.dialogRef);
}
