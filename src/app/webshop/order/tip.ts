/*
 * Keeps percentage and amount of the tip in step with the basket. The input method in the state
 * tells which of the two the guest entered, and calculate derives the other from it. The readable
 * values are 0 while the order type takes no tip, whatever the state holds.
 */
import { computed, inject, Service } from '@angular/core';
import { tipBaseOf, tipOf } from '../rules/basket-sums';
import { OrderState, TrinkgeldInputMethod } from './order-state';

/** The tip, as a percentage of the basket or as an amount. */
@Service()
export class Tip {
  private readonly state = inject(OrderState);

  readonly isEnabled = computed(() => {
    const ordertype = this.state.ordertype();
    return !!ordertype?.request_tip && !!ordertype.can_request_tip;
  });
  readonly percentage = computed(() => (this.isEnabled() ? this.state.trinkgeldPercentage() : 0));
  readonly value = computed(() => (this.isEnabled() ? this.state.trinkgeldValue() : 0));

  setPercentage(percentage: number): void {
    this.state.trinkgeldInputMethod.set(TrinkgeldInputMethod.Percentage);
    this.state.trinkgeldPercentage.set(percentage);
    this.calculate();
  }

  setAmount(amount: number): void {
    this.setFixAmount(amount);
    this.calculate();
  }

  /** Leaves everything else as it is. */
  setFixAmount(amount: number): void {
    this.state.trinkgeldInputMethod.set(TrinkgeldInputMethod.Fixed);
    this.state.trinkgeldValue.set(amount);
  }

  /** Follows the basket, and announces it. */
  calculate(): void {
    // With a base of 10, an amount of 2 becomes 20 percent. With an empty base neither branch
    // runs, so both values outlast a basket that is empty for a moment.
    const { trinkgeldInputMethod, trinkgeldPercentage, trinkgeldValue } = this.state;
    const base = tipBaseOf(this.state.lines());
    if (!this.isEnabled()) {
      trinkgeldPercentage.set(0);
      trinkgeldValue.set(0);
    } else if (base > 0 && trinkgeldInputMethod() === TrinkgeldInputMethod.Percentage) {
      trinkgeldValue.set(tipOf(base, trinkgeldPercentage()));
    } else if (base > 0) {
      trinkgeldPercentage.set(Math.round((trinkgeldValue() / base) * 100));
    }
    this.state.announceBasket();
  }
}
