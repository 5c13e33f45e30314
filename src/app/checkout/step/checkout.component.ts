import { Component, signal } from '@angular/core';
import type { UserWebvoucherBalance } from '../../store/models/order-data';
import type { AddPurchaseOrderDataModel } from '../../webshop/rules/purchase-order';

/** The payment step. Its host hands it the order each time the step opens. */
@Component({
  selector: 'qd-checkout',
  template: '',
})
export class CheckoutComponent {
  private readonly isDropInShown = signal(false);

  /** The provider's form stands in place of the step's own. */
  get showWebDropIn(): boolean {
    return this.isDropInShown();
  }

  initilize(_order: AddPurchaseOrderDataModel, _voucher?: UserWebvoucherBalance | null): void {}

  toggleWebDropInVisibility(isShown: boolean): void {
    this.isDropInShown.set(isShown);
  }
}
