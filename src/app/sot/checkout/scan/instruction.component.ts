/*
 * Lays out an icon, a heading, a text and optional further content in a box, with arrows below
 * that point down. The parent's h1 or h2 is placed above the text and all its other content below
 * it. The heading must be a direct child of the element, as content selection doesn't look deeper.
 */
import { Component, input } from '@angular/core';
import { InlineSVGDirective } from '../../../core/icons/inline-svg.directive';
import { LangKeyDirective } from '../../../core/language/lang-key.directive';

/** Tells the guest what to do at the device below the screen. Its content: a heading and a button. */
@Component({
  selector: 'sot-instruction',
  imports: [InlineSVGDirective, LangKeyDirective],
  template: `
    <div class="box">
      <span class="box-icon" [inlineSVG]="icon()"></span>
      <ng-content select="h1, h2" />
      <p [langkey]="textKey()"></p>
      <ng-content />
    </div>
    <span class="arrows" inlineSVG="sot/down_arrows.svg"></span>
  `,
  styles: `
    :host {
      display: grid;
      justify-items: center;
      gap: var(--space-8);
      width: 100%;
    }
    p {
      font-size: 30px;
      text-wrap: balance;
    }
    .arrows {
      width: 96px;

      @media (prefers-reduced-motion: no-preference) {
        animation: point 0.9s ease-in-out infinite alternate;
      }
    }
    @keyframes point {
      from {
        translate: 0 -20px;
      }
    }
    @media (orientation: landscape) {
      :host {
        gap: var(--space-4);
      }
      .box {
        gap: var(--space-3);
        padding-block: var(--space-6);
      }
      .box-icon {
        width: 96px;
        padding: 30px;
      }
    }
  `,
})
export class InstructionComponent {
  /**
   * Path of the icon, passed on to the inlineSVG directive.
   */
  readonly icon = input.required<string>();
  /**
   * Key for the langkey directive, not the text itself.
   */
  readonly textKey = input.required<string>();
}
