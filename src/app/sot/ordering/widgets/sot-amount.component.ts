/*
 * Lets the guest change a number in steps of one between two bounds. Each button works out the
 * next number, clamped to its bound, and hands it to a shared method that emits it if it differs
 * from the present one. The number shown moves only when the parent passes the new value back in.
 */
import { Component, input, output } from '@angular/core';
import { InlineSVGDirective } from '../../../core/icons/inline-svg.directive';
import { controlName } from './control-names';

/** Minus, number, plus. The parent owns the number. */
@Component({
  selector: 'sot-amount',
  imports: [InlineSVGDirective],
  template: `
    <button
      type="button"
      class="sot-sign"
      [class.disabled]="amount() === min()"
      [attr.aria-disabled]="amount() === min()"
      [attr.aria-label]="controlName('less')"
      (click)="less($event)"
    >
      <span inlineSVG="sot/minus.svg"></span>
    </button>
    <span aria-live="polite">{{ amount() }}</span>
    <button
      type="button"
      class="sot-sign"
      [class.disabled]="amount() === max()"
      [attr.aria-disabled]="amount() === max()"
      [attr.aria-label]="controlName('more')"
      (click)="more($event)"
    >
      <span inlineSVG="sot/plus.svg"></span>
    </button>
  `,
  styles: `
    :host {
      display: inline-grid;
      flex: none;
      grid-template-columns: auto 36px auto;
      place-content: center;
      align-items: center;
      height: 64px;
      margin-block: 8px;
      border-radius: var(--corner-round);
      background: var(--brand-page);
      font: var(--type-label);
      font-variant-numeric: tabular-nums;
      text-align: center;
    }
    .icon {
      width: 28px;
      transition: scale var(--motion-press);
    }
    .disabled {
      opacity: 0.3;
      cursor: default;
    }
    /* The signs are smaller, the targets are not. */
    :host(.small) {
      grid-template-columns: auto 28px auto;
      height: 56px;
      margin-block: 12px;
    }
    :host(.small) button:not(:hover, :focus) .icon {
      scale: 0.85;
    }
  `,
})
export class SOTAmountComponent {
  /**
   * Both bounds can be reached. A sign at its bound only looks disabled and still receives clicks,
   * so the clamping below is what holds the limit.
   */
  readonly amount = input(0);
  readonly min = input(0);
  readonly max = input(99);
  readonly amountChange = output<number>();

  protected readonly controlName = controlName;

  protected less(touch: Event): void {
    // With amount 0 and min 0 this gives max(-1, 0) = 0, which equals the amount, so nothing is
    // emitted.
    this.propose(touch, Math.max(this.amount() - 1, this.min()));
  }

  protected more(touch: Event): void {
    this.propose(touch, Math.min(this.amount() + 1, this.max()));
  }

  private propose(touch: Event, amount: number): void {
    // Comes before the comparison, so that a touch on a sign at its bound does not reach a click
    // handler around this component either.
    touch.stopPropagation();
    if (amount !== this.amount()) {
      this.amountChange.emit(amount);
    }
  }
}
