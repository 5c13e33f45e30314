/*
 * Shows a spinner and a line of text without any button. The text names the spinner through its
 * id, and after the first render the surrounding dialog is given the same name.
 */
import { afterNextRender, Component, ElementRef, inject } from '@angular/core';
import { LangKeyDirective } from '../../core/language/lang-key.directive';

/** Shown while the connection to the table is being restored; only its opener closes it. */
@Component({
  selector: 'reconnectDialog',
  imports: [LangKeyDirective],
  template: `
    <div class="qd-spinner" role="progressbar" aria-labelledby="reconnect-info"></div>
    <p id="reconnect-info" langkey="phInHouse_Reconnect_Dialog_Info"></p>
  `,
  styles: `
    :host {
      display: grid;
      place-content: center;
      justify-items: center;
      gap: var(--space-6);
      width: 300px;
      min-height: 350px;
      margin: auto;
      text-align: center;
    }
  `,
})
export class ReconnectDialogComponent {
  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // The dialog element belongs to the container around this component, so it is looked up once
    // the host is in the page; without such an ancestor nothing happens.
    afterNextRender(() =>
      host.closest('[role=dialog]')?.setAttribute('aria-labelledby', 'reconnect-info'),
    );
  }
}
