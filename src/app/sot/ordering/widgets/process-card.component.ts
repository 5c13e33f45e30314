/*
 * Sets an amount against a card's limit and shows both as prices. A single comparison drives
 * everything that marks an excess: the classes that recolour and shake the amount, and a warning
 * in the alert role, which screen readers announce when it appears. The component only displays
 * and emits nothing, so holding back an order that exceeds the limit is up to the code around it.
 */
import { Component, computed, input } from '@angular/core';
import { LangKeyDirective } from '../../../core/language/lang-key.directive';
import { SOTPricePipe } from '../../service/sot-price.pipe';

/** How much of the guest's operation card is used once the order is booked. */
@Component({
  selector: 'sot-processcard',
  imports: [LangKeyDirective, SOTPricePipe],
  template: `
    <h2 langkey="process_operation_card"></h2>
    <div class="card-container" [class.over]="over_limit()">
      <svg viewBox="0 0 64 64" aria-hidden="true">
        <path
          class="col2"
          d="M26 40H7a4 4 0 0 1-4-4V16a4 4 0 0 1 4-4h28a4 4 0 0 1 4 4v20a4 4 0 0 1-4 4M3 21h36M14 58l-4-18m18 18 6-11-2-14a4 4 0 0 0-8 1l2 9"
        />
        <path d="M46 21a8 8 0 0 1 0 10m5-14a14 14 0 0 1 0 18m5-22a20 20 0 0 1 0 26" />
      </svg>
      <p>
        <span class="note" langkey="process_card_limit"></span><br />
        <span class="cardlimit" [class.over]="over_limit()"
          ><b>{{ amount() | sotPrice }}</b
          >/ {{ limit() | sotPrice }}</span
        >
      </p>
    </div>
    @if (over_limit()) {
      <p class="warning" role="alert" langkey="process_card_limit_exceeded"></p>
    }
  `,
  styles: `
    :host {
      display: block;
      margin-bottom: var(--space-2);
      padding: 16px 20px 0;
      border-radius: var(--corner-small);
      box-shadow: inset 0 0 0 2px var(--app-line);
    }
    h2 {
      font: var(--type-name);
    }
    .card-container {
      display: flex;
      align-items: center;
      gap: 16px;
      padding-block: var(--space-1) 16px;

      &.over {
        padding-bottom: 0;
      }
    }
    svg {
      flex: none;
      width: 64px;
      fill: none;
      stroke: var(--brand-strong);
      stroke-width: 3.5;
      stroke-linecap: round;
      stroke-linejoin: round;
    }
    .col2 {
      stroke: currentColor;
    }
    .cardlimit {
      display: inline-block;
      font-variant-numeric: tabular-nums;

      &.over {
        animation: sot-shake var(--motion-fly);
      }
    }
    .over b,
    .warning {
      color: var(--brand-deal);
    }
    .warning {
      padding-bottom: 16px;
      font: var(--type-note);
      font-weight: 600;
      animation: fade-in var(--motion-fly);
    }
  `,
})
export class ProcessCardComponent {
  /**
   * Must be in the same unit as the limit, since the two are compared as they come and pass
   * through the same price pipe.
   */
  readonly amount = input.required<number>();
  readonly limit = input.required<number>();

  /**
   * Reaching the limit exactly is still allowed: 50 of 50 shows no warning, 50.01 of 50 does. It
   * follows both inputs, so the warning goes away once the amount drops back.
   */
  protected readonly over_limit = computed(() => this.amount() > this.limit());
}
