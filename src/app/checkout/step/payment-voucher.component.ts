/*
 * Takes a voucher code and hands it to PaymentChoice, or describes the voucher that is attached
 * there. Leaving the field starts the check, and Enter merely blurs the field, so both take the
 * same path through validateWebvoucherCode. A code of the right form goes to UseWebVoucher; on
 * success the voucher signal is set and the template swaps the field for the voucher. That one has
 * a checkbox only while the backend lists the voucher as a way to pay.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { InlineSVGDirective } from '../../core/icons/inline-svg.directive';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { CoreLogService } from '../../core/log/core-log.service';
import { emphasized, escapeMarkup, fill } from '../../core/markup/fill';
import { MarkupPipe } from '../../core/markup/markup.pipe';
import { WebVoucherNumberLength } from '../../loyalty/client/web-voucher';
import { WebshopService } from '../../webshop/order/webshop.service';
import { PaymentChoice } from './payment-choice';

/** The field for a voucher's code, or the voucher that is attached. */
@Component({
  selector: 'qd-paymentvoucher',
  imports: [InlineSVGDirective, LangKeyDirective, MarkupPipe],
  template: `
    @if (choice.voucher()) {
      <label class="choice" for="use-voucher">
        @if (choice.show_tr_webvoucher()) {
          <input
            #box
            id="use-voucher"
            type="checkbox"
            [checked]="choice.useWebvoucherBalance()"
            (change)="choice.setUseWebvoucher(box.checked)"
          />
        } @else {
          <span inlineSVG="tessaro-gutschein.svg"></span>
        }
        <span>
          <span class="name" langkey="phPayment_Webvoucher_Usage"></span>
          <span class="note" [innerHTML]="webvoucherInfoText() | markup"></span>
        </span>
      </label>
    } @else {
      <input
        #code
        class="qd-input-text"
        inputmode="numeric"
        autocomplete="off"
        enterkeyhint="done"
        aria-describedby="voucher-problem"
        [maxLength]="codeLength"
        [placeholder]="language.value('phPayment_RedeemWebvoucher')"
        [attr.aria-label]="language.value('phPayment_RedeemWebvoucher')"
        [attr.aria-invalid]="!!problem()"
        (blur)="validateWebvoucherCode(code.value)"
        (keydown.enter)="code.blur()"
      />
      <div id="voucher-problem" aria-live="polite">
        @if (problem(); as key) {
          <p class="error-validation-text">
            <span inlineSVG="close.svg"></span><span [langkey]="key"></span>
          </p>
        }
      </div>
    }
  `,
  styleUrl: './_choice.scss',
  styles: `
    p {
      display: flex;
      gap: var(--space-1);
    }
    .icon {
      flex: none;
    }
    p .icon {
      width: 20px;
      height: 20px;
    }
  `,
})
export class PaymentVoucherComponent {
  private readonly log = inject(CoreLogService);
  private readonly webshop = inject(WebshopService);
  protected readonly language = inject(CoreLanguageService);
  protected readonly choice = inject(PaymentChoice);

  /** Wrong codes count against the guest, so none is sent twice in a row. */
  private sentCode = '';

  /**
   * Limits what can be typed and is also the exact length a code must have before it is sent.
   */
  protected readonly codeLength = WebVoucherNumberLength;
  /** A text key. */
  protected readonly problem = signal('');

  /** Names the voucher's value only where it may pay. */
  protected readonly webvoucherInfoText = computed(() => {
    const { cardnumber = '', balance = 0, discount = 0 } = this.choice.voucher() ?? {};
    // Each pair holds the text without and with a discount. A listed voucher with a discount of 10
    // takes the second text of the first pair; with a discount of 0 it takes the first.
    const [plain, withDiscount] = this.choice.show_tr_webvoucher()
      ? ['phPayment_Webvoucher_Info_BASE', 'phPayment_Webvoucher_Info_Discount_BASE']
      : ['phPayment_Webvoucher_OnlyNr_BASE', 'phPayment_Webvoucher_OnlyNrAndDiscount_BASE'];
    // The text is escaped before the values go in, because the result is bound as innerHTML.
    // Escaping afterwards would also hit the markup of the emphasized values.
    return fill(escapeMarkup(this.language.value(discount ? withDiscount : plain)), {
      Nr: emphasized(`Nr. ${cardnumber}`),
      SimpleNr: emphasized(cardnumber),
      Amount: emphasized(this.webshop.formatCurrency(balance)),
      Discount: emphasized(`${discount}%`),
    });
  });

  protected async validateWebvoucherCode(code: string): Promise<void> {
    // Each blur ends up here, even when the code is unchanged. An empty field passes on, so that
    // it clears an earlier message.
    if (code && code === this.sentCode) {
      return;
    }
    // The numeric input mode only suggests a keyboard, so letters can still arrive and the digits
    // are checked here.
    const isCode = code.length === this.codeLength && /^\d+$/.test(code);
    // Stored before the request starts, so another blur during the wait does not send the code
    // again. An empty or malformed entry resets it, and the earlier code may then be sent once
    // more.
    this.sentCode = isCode ? code : '';
    this.problem.set(code && !isCode ? 'phPayment_Validate_WebvoucherPattern' : '');
    if (!isCode) {
      return;
    }
    const isAttached = await this.choice.UseWebVoucher(code).catch((error) => {
      this.log.error('CheckoutComponent.UseWebVoucher', 'GetWebVoucherForLocation', error);
      // No verdict on the code was reached, so the guest may send the same one again. After a
      // plain refusal it stays stored and is not repeated.
      this.sentCode = '';
      return false;
    });
    this.problem.set(isAttached ? '' : 'phPayment_Validate_WebvoucherExists');
  }
}
