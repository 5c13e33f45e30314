/*
 * Shows a turning ring with a visually hidden heading as its name. It has no button and never
 * closes itself, so the opener has to keep the reference and close it when the wait is over.
 */
import { DialogRef } from '@angular/cdk/dialog';
import { Component, inject } from '@angular/core';
import { controlName } from '../../ordering/widgets/control-names';
import { dialogTitleId } from '../../service/kiosk-dialogs';

/** Covers the screen while the kiosk waits for the point of sale. */
@Component({
  selector: 'sot-loaderdialog',
  template: `
    <h2 class="visually-hidden" [id]="titleId">{{ controlName('wait') }}</h2>
    <svg class="sot-drawing" viewBox="0 0 64 64" aria-hidden="true">
      <circle cx="32" cy="32" r="28" />
      <path d="M32 4a28 28 0 0 1 28 28" />
    </svg>
  `,
  styles: `
    :host {
      display: flex;
      padding: var(--space-8);
    }
    svg {
      width: 144px;
      color: var(--brand-strong);
      stroke-width: 6;
      animation: turn 1s linear infinite;
    }
    circle {
      stroke: var(--app-line);
    }
  `,
})
export class LoaderDialogComponent {
  protected readonly controlName = controlName;
  /**
   * The reference is needed for the heading's id alone, so it is not kept in a field.
   */
  protected readonly titleId = dialogTitleId(inject(DialogRef));
}
