/*
 * Shows labelled values beside an icon, one paragraph per line, in the order given by the parent.
 */
import { Component, input } from '@angular/core';
import { InlineSVGDirective } from '../../core/icons/inline-svg.directive';
import { LangKeyDirective } from '../../core/language/lang-key.directive';

/**
 * The key is looked up as a language key for the label, while the value is printed as it stands
 * and must arrive formatted.
 */
export type DateLine = [key: string, value: string];

/** When something takes place or is valid. A line without a value is left out. */
@Component({
  selector: 'section[dateLines]',
  imports: [InlineSVGDirective, LangKeyDirective],
  template: `
    <span inlineSVG="tessaro-events.svg"></span>
    <div>
      @for (line of dateLines(); track line[0]) {
        @if (line[1]) {
          <p>
            <span [langkey]="line[0]"></span><strong>{{ line[1] }}</strong>
          </p>
        }
      }
    </div>
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: var(--space-3);
      font-variant-numeric: tabular-nums;
    }
  `,
})
export class DateLinesComponent {
  /**
   * Keys also identify the rows when the list changes, so each should occur only once.
   */
  readonly dateLines = input.required<readonly DateLine[]>();
}
