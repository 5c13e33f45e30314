/*
 * Shows the current notices as a stack of buttons and hands a tapped one back to PopUpNotices for
 * dismissal. The list lives in that service, and this component keeps no copy. A notice's kind
 * becomes its CSS class, so a kind without a rule of its own keeps the base colours. Tracking by
 * object means that a replaced notice gets a new button.
 */
import { Component, inject } from '@angular/core';
import { PopUpNotices } from '../../core/environment/pop-up-notices';

/** Notices in a corner of the page, where a phone would show its own. */
@Component({
  selector: 'qd-pop-up-notices',
  host: { role: 'status' },
  template: `
    @for (notice of popUps.notices(); track notice) {
      <button type="button" [class]="notice.kind" (click)="popUps.dismiss(notice)">
        <strong>{{ notice.title }}</strong>
        {{ notice.content }}
      </button>
    }
  `,
  styles: `
    :host {
      position: fixed;
      top: calc(var(--space-3) + env(safe-area-inset-top));
      right: var(--space-3);
      z-index: 3100;
      display: grid;
      gap: var(--space-2);
      width: min(360px, 100vw - 2 * var(--space-3));
    }
    button {
      display: grid;
      padding: var(--space-3) var(--space-4);
      border: 0;
      border-radius: var(--corner-small);
      background: var(--brand-ink);
      color: #fff;
      font: var(--type-note);
      text-align: start;
      box-shadow: var(--depth-float);
    }
    .success {
      background: var(--app-good);
    }
    .warn {
      background: var(--app-note);
      color: var(--brand-ink);
    }
    .error {
      background: var(--app-error);
    }
  `,
})
export class PopUpNoticesComponent {
  /**
   * Protected rather than private, because the template reads it.
   */
  protected readonly popUps = inject(PopUpNotices);
}
