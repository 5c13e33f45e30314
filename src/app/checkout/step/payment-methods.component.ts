/*
 * Shows one checkbox per payment method that PaymentChoice offers and writes the guest's tick back
 * to it. The component keeps no selection of its own: the checked state comes from
 * selectedPaymentMethod, and a change goes through selectPaymentMethod, so ticking one box unticks
 * the one before. Texts depend on the service mode, and the brand signs come from DropIn for Adyen
 * and from PaymentPages for wallee.
 */
import { Component, computed, inject } from '@angular/core';
import { WebShopMode } from '../../core/enumerations';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { WebshopService } from '../../webshop/order/webshop.service';
import { CheckboxPaymentMethod, paymentMethods } from '../payment/payment-methods';
import { DropIn } from './drop-in';
import { PaymentChoice } from './payment-choice';
import { PaymentPages } from './payment-pages';

const { None, Adyen, Wallee } = CheckboxPaymentMethod;

/** The ways to pay, of which one can be ticked. */
@Component({
  selector: 'qd-paymentmethods',
  imports: [LangKeyDirective],
  host: { role: 'group', 'aria-labelledby': 'payment-methods' },
  template: `
    <h2 id="payment-methods" langkey="phPayment_ChooseYourPaymentMethod"></h2>
    @for (option of options(); track option.method) {
      <label class="choice">
        <input
          #box
          type="checkbox"
          [checked]="option.method === choice.selectedPaymentMethod()"
          (change)="choice.selectPaymentMethod(box.checked ? option.method : none)"
        />
        <span class="words">
          <span class="name" [langkey]="option.name"></span>
          @if (option.note) {
            <span class="note" [langkey]="option.note"></span>
          }
          @if (option.signs.length) {
            <span class="signs">
              @for (sign of option.signs; track $index) {
                <img #image alt="" [src]="sign.src" (error)="image.hidden = true" />
                <span class="visually-hidden">{{ sign.name }}</span>
              }
            </span>
          }
        </span>
      </label>
    }
  `,
  styleUrl: './_choice.scss',
  styles: `
    :host {
      display: grid;
      gap: var(--space-2);
    }
    h2 {
      margin-bottom: var(--space-1);
      font: var(--type-price);
    }
    .signs {
      position: relative;
      display: flex;
      flex-wrap: wrap;
      gap: var(--space-1);
      margin-top: var(--space-1);
    }
    img {
      width: 42px;
      height: 28px;
      object-fit: contain;
    }
  `,
})
export class PaymentMethodsComponent {
  private readonly language = inject(CoreLanguageService);
  private readonly webshop = inject(WebshopService);
  private readonly dropIn = inject(DropIn);
  private readonly pages = inject(PaymentPages);
  protected readonly choice = inject(PaymentChoice);

  /**
   * Unticking a box selects this value. A template can reach members of the class but not the
   * constants of the module, hence the field.
   */
  protected readonly none = None;
  protected readonly options = computed(() => {
    const isPickup = this.webshop.getServiceMode() === WebShopMode.TakeAway;
    return this.choice.methods().map((method) => {
      const { text, pickupText } = paymentMethods[method];
      // The pickup wording replaces the whole text object, name and note together. A method
      // without one keeps its normal text, also in TakeAway mode.
      const shown = (isPickup && pickupText) || text;
      return { method, ...shown, signs: this.signsOf(method) };
    });
  });

  private signsOf(method: CheckboxPaymentMethod): { src: string; name: string }[] {
    if (method === Wallee) {
      return this.pages.walleePaymentMethods().map(({ imageUrl: src, name }) => ({ src, name }));
    }
    // Methods without icons map over an empty list, so the template draws no signs for them. The
    // key is encoded because it becomes one segment of the image path. Where the language service
    // hands back the text key itself, stripping the prefix leaves the bare key:
    // 'phPayment_MethodName_visa' reads 'visa'.
    return (method === Adyen ? this.dropIn.adyenPaymentIcons() : []).map((key) => ({
      src: `assets/core/svg/adyenpmicons/${encodeURIComponent(key)}.svg`,
      name: this.language.value('phPayment_MethodName_' + key).replace('phPayment_MethodName_', ''),
    }));
  }
}
