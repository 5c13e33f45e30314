/*
 * Shows a bare number in a round badge and adds a visually hidden text, so that a screen reader
 * also says what is counted.
 */
import { Component, input } from '@angular/core';
import { LangKeyDirective } from '../../core/language/lang-key.directive';

/** How many of the guest's items wait to be picked up. */
@Component({
  selector: 'qd-readybadge',
  imports: [LangKeyDirective],
  template: `
    {{ count() }}
    <span class="visually-hidden" langkey="phGroupOrder_MemberOrder_Detail_State_Pickup"></span>
  `,
  styles: `
    :host {
      flex: none;
      min-width: var(--space-6);
      padding: var(--space-1) 6px;
      border-radius: var(--corner-round);
      background: var(--brand-ink);
      color: var(--app-card);
      font: var(--type-mini);
      text-align: center;
    }
  `,
})
export class ReadyBadgeComponent {
  /**
   * Zero is drawn like another number, so the parent decides whether the badge appears.
   */
  readonly count = input.required<number>();
}
