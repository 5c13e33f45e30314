/*
 * Draws a small rounded pill with a user icon and a translated text. It takes no inputs and holds
 * no state: the text follows from its language key, and fit-content keeps the pill narrow inside a
 * wide parent.
 */
import { Component } from '@angular/core';
import { InlineSVGDirective } from '../../core/icons/inline-svg.directive';
import { LangKeyDirective } from '../../core/language/lang-key.directive';

@Component({
  selector: 'qd-membersbadge',
  imports: [InlineSVGDirective, LangKeyDirective],
  template: `<span class="sign" inlineSVG="tessaro-user-single.svg"></span
    ><span langkey="phCoupon_Members"></span>`,
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: var(--space-1);
      width: fit-content;
      margin-bottom: 2px;
      padding: 2px var(--space-2) 2px 6px;
      border-radius: var(--corner-round);
      background: var(--app-note);
      font: var(--type-mini);
    }
    .sign {
      width: 14px;
    }
  `,
})
export class MembersBadgeComponent {}
