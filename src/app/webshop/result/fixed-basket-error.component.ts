/*
 * Shows the message for the error code in the route, with a link to the return address where that
 * is a web address, and ends the fixed mode of the shop if its basket is empty.
 */
import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { isWebAddress } from '../../core/environment/outside-links';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { BasketError } from '../order/shop-entries';
import { WebshopService } from '../order/webshop.service';
import { ResultFrameComponent } from './result-frame.component';

const messages: Record<number, string | undefined> = {
  [BasketError.noBasket]: 'phFixedBasketErrorPage_NoBasket_Text',
  [BasketError.tryAgainLater]: 'phFixedBasketErrorPage_PleaseTryAgainLater_Text',
};

/** Why a basket that was put together elsewhere cannot be paid. */
@Component({
  selector: 'fixedBasketErrorPage',
  imports: [LangKeyDirective, ResultFrameComponent],
  host: { id: 'fixedBasketErrorPage' },
  template: `
    <qd-resultframe icon="tessaro-achtung.svg" heading="phEmptyPage_Title">
      @if (messagePlaceholder(); as key) {
        <p [langkey]="key"></p>
      }
      @if (returnURL(); as address) {
        <a class="qd-button wide" target="_self" [href]="address" langkey="phGlobal_Return"></a>
      }
    </qd-resultframe>
  `,
  styles: ':host { display: flow-root; }',
})
export class FixedBasketErrorComponent {
  private readonly webshop = inject(WebshopService);
  /**
   * requireSync works because paramMap gives its present value on subscribing, so the signal has
   * no undefined phase to handle.
   */
  private readonly parameters = toSignal(inject(ActivatedRoute).paramMap, { requireSync: true });

  /**
   * A code that is no number becomes NaN, which finds no message, and the paragraph is left out.
   * The same holds for a number that is not in the table.
   */
  private readonly errorCode = computed(() => Number(this.parameters().get('errorCode')));
  protected readonly messagePlaceholder = computed(() => messages[this.errorCode()]);
  protected readonly returnURL = computed(() => {
    const address = this.webshop.returnURLBasket;
    // The empty text makes the template leave out the link.
    return isWebAddress(address) ? address : '';
  });

  constructor() {
    // Without a basket to pay, a locked shop would leave the guest nowhere to go.
    if (!this.webshop.shippingCartItems.length) {
      this.webshop.toggleFixedMode(false);
    }
  }
}
