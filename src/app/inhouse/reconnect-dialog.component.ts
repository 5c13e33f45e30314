import { Component } from '@angular/core';
import { MatProgressSpinner } from '@angular/material/progress-spinner';

/** Stands while the connection to the table is looked for; only its opener closes it. */
@Component({
  selector: 'reconnectDialog',
  imports: [MatProgressSpinner],
  template: `<mat-progress-spinner mode="indeterminate" diameter="50" />`,
  styles: `
    :host {
      display: grid;
      place-items: center;
      padding: var(--space-12);
    }
  `,
})
export class ReconnectDialogComponent {}
