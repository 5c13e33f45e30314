import { Component } from '@angular/core';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { CheckoutComponent } from './checkout.component';

/** The payment step on a page of its own, where nobody hands it an order. */
@Component({
  selector: 'qd-checkoutpage',
  imports: [CheckoutComponent, LangKeyDirective],
  template: `
    <main>
      <h1 class="visually-hidden" langkey="phPayment_Tab_Order_Pay"></h1>
      <qd-checkout />
    </main>
  `,
})
export class CheckoutPageComponent {}
