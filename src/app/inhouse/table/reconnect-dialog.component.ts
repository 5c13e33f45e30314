import { Component } from '@angular/core';

/** Stands while the connection to the table is looked for; only its opener closes it. */
@Component({
  selector: 'reconnectDialog',
  template: `<div class="qd-spinner" role="progressbar"></div>`,
  styles: `
    :host {
      display: grid;
      place-items: center;
      padding: var(--space-12);
    }
  `,
})
export class ReconnectDialogComponent {}
