/*
 * Draws a row of places and a grid of keys, but keeps no text of its own. Each press goes out as
 * typed or erased; the parent changes its string and hands it back as entry, from which the places
 * are computed again. The parent therefore decides on the limit and on what is refused.
 */
import { Component, computed, input, output } from '@angular/core';
import { InlineSVGDirective } from '../../../core/icons/inline-svg.directive';
import { controlName } from '../../ordering/widgets/control-names';

/** The display and the keys of a number pad. Its content fills the place beside the zero. */
@Component({
  selector: 'sot-key-field',
  imports: [InlineSVGDirective],
  template: `
    <output [class.input_not_valid]="isRefused()">
      @for (digit of positions(); track $index) {
        <span [class.open]="!digit" [attr.aria-hidden]="!digit">{{ digit || '●' }}</span>
      }
    </output>
    <div class="keys">
      @for (digit of [1, 2, 3, 4, 5, 6, 7, 8, 9]; track digit) {
        <button type="button" (click)="typed.emit(digit)">{{ digit }}</button>
      }
      <button type="button" [attr.aria-label]="controlName('erase')" (click)="erased.emit()">
        <span inlineSVG="sot/backx.svg"></span>
      </button>
      <button type="button" (click)="typed.emit(0)">0</button>
      <ng-content />
    </div>
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--space-4);
      font: 700 48px/56px var(--brand-font-display);
      font-variant-numeric: tabular-nums;
      text-align: center;
    }
    output {
      display: flex;
      padding-block: var(--space-4);
      border-radius: var(--corner);
      box-shadow: inset 0 0 0 2px var(--app-line);

      > span {
        flex: 1;
      }
      > span + span {
        border-left: 2px solid var(--app-line);
      }
    }
    .open {
      color: var(--app-ink-soft);
      font-size: 20px;
    }
    .input_not_valid {
      background: var(--app-error-tint);
      box-shadow: inset 0 0 0 5px var(--app-error);
      animation: sot-shake var(--motion-fly);
    }
    .keys {
      display: grid;
      grid-template: repeat(4, 116px) / repeat(3, 1fr);
      gap: var(--space-2);

      @media (orientation: landscape) {
        grid-template-rows: repeat(4, 96px);
      }
    }
    button {
      display: grid;
      place-items: center;
      border-radius: var(--corner);
      background: var(--brand-page);

      &:active {
        background: var(--app-line);
      }
    }
    .icon {
      width: 52px;
    }
  `,
})
export class KeyFieldComponent {
  readonly entry = input.required<string>();
  readonly length = input.required<number>();
  /**
   * Stays false for a parent that has no check, such as the pager pad.
   */
  readonly isRefused = input(false);
  /**
   * The digit as a number from 0 to 9; the parents append it to a string.
   */
  readonly typed = output<number>();
  readonly erased = output<void>();

  protected readonly controlName = controlName;
  /**
   * One character per place: entry 12 with length 3 gives 1, 2 and an empty string, which charAt()
   * returns past the end. The places hold strings, so a typed 0 counts as filled and is not shown
   * as open.
   */
  protected readonly positions = computed(() =>
    Array.from({ length: this.length() }, (_, index) => this.entry().charAt(index)),
  );
}
