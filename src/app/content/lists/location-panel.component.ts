/*
 * Lists location labels under a heading inside a native details element. The browser opens and
 * closes it, so the component holds no state for that, and the arrow turns by the open attribute
 * in the styles alone. Both inputs come from the parent and nothing goes back.
 */
import { Component, input } from '@angular/core';
import { InlineSVGDirective } from '../../core/icons/inline-svg.directive';
import { LangKeyDirective } from '../../core/language/lang-key.directive';

/** The locations that take part in something, folded away until the guest asks. */
@Component({
  selector: 'qd-locationpanel',
  imports: [InlineSVGDirective, LangKeyDirective],
  template: `
    <details>
      <summary>
        <span inlineSVG="tessaro-standort.svg"></span>
        <span class="heading" [langkey]="heading()"></span>
        <span class="arrow" inlineSVG="expand_more.svg"></span>
      </summary>
      <ul>
        @for (location of locations(); track $index) {
          <li>{{ location.label }}</li>
        }
      </ul>
    </details>
  `,
  styles: `
    details {
      --inset: var(--space-4);
      border-radius: var(--corner);
      background: var(--app-card);

      @media (min-width: 785px) {
        --inset: var(--space-6);
      }
    }
    summary {
      display: flex;
      gap: var(--space-3);
      padding: var(--space-4) var(--inset);
      border-radius: inherit;
      cursor: pointer;

      &::-webkit-details-marker {
        display: none;
      }
    }
    .heading {
      flex: 1;
    }
    [open] .arrow {
      rotate: 180deg;
    }
    ul {
      margin: 0;
      padding: 0 var(--inset) var(--space-4) calc(var(--inset) + 36px);
      color: var(--app-ink-soft);
      list-style: none;
    }
  `,
})
export class LocationPanelComponent {
  /** A text key. */
  readonly heading = input.required<string>();
  /**
   * Shown in the order given. Rows are tracked by position, so equal labels may occur more than
   * once. An empty array still leaves the heading, with nothing under it.
   */
  readonly locations = input.required<readonly { label: string }[]>();
}
