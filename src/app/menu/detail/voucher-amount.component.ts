/*
 * Takes the amount for a voucher as text and keeps it between the two limits while the guest
 * types. Each key press either passes the raw text to the model or replaces it with a limit;
 * leaving the field rewrites it in currency format.
 */
import { Component, inject, model } from '@angular/core';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { CoreUtils } from '../../core/utilities/core-utils';
import { IosHelperService } from '../../core/views/ios-helper.service';
import { NumberInputDirective } from '../../core/widgets/number-input.directive';
import { WebshopService } from '../../webshop/order/webshop.service';

export const variablePriceMin = 1;
export const variablePriceMax = 3000;

/** 0 for an empty field, and for a text that is no amount. */
export function parseVariablePriceInputValue(text: string): number {
  // Replaces the first comma only: '12,5' gives 12.5, but '1.234,5' turns into '1.234.5', which is
  // no number and so gives 0. Negative amounts are raised to 0.
  return Math.max(CoreUtils.moneyRound(Number(text.replace(',', '.'))) || 0, 0);
}

/** Where the guest says what a voucher is to be worth. */
@Component({
  selector: 'qd-voucheramount',
  imports: [LangKeyDirective, NumberInputDirective],
  template: `
    <label>
      <span langkey="phProductDetail_EnterYourDesiredAmount"></span>:
      <span class="field">
        <input
          #field
          numericInput
          class="qd-input-text"
          inputmode="decimal"
          autocomplete="off"
          [value]="variablePriceInputValue()"
          (customKeyUp)="onInputVariablePriceChange(field)"
          (blur)="onInputVariablePriceBlur(field)"
          (copy)="$event.preventDefault()"
          (cut)="$event.preventDefault()"
          (paste)="$event.preventDefault()"
          (dragstart)="$event.preventDefault()"
          (drop)="$event.preventDefault()"
        />
        {{ webshop.currencySymbol }}
      </span>
    </label>
  `,
  styles: `
    label {
      display: block;
      font: var(--type-name);
    }
    .field {
      display: flex;
      align-items: center;
      gap: var(--space-3);
      margin-top: var(--space-2);
      font: var(--type-title);
    }
    input {
      max-width: 200px;
      font: inherit;
      font-variant-numeric: tabular-nums;
      text-align: right;
    }
  `,
})
export class VoucherAmountComponent {
  private readonly iosHelper = inject(IosHelperService);
  protected readonly webshop = inject(WebshopService);

  /**
   * Holds the text as it stands in the field, not a number, so its users have to parse it.
   */
  readonly variablePriceInputValue = model.required<string>();

  /**
   * An empty field is left alone so that the guest can clear it. '0' becomes the minimum of 1 at
   * once and '3500' becomes 3000. Anything between is passed on unformatted, so an unfinished
   * '12,' is not disturbed.
   */
  protected onInputVariablePriceChange(field: HTMLInputElement): void {
    const amount = parseVariablePriceInputValue(field.value);
    if (field.value && amount < variablePriceMin) {
      this.show(field, variablePriceMin);
    } else if (amount >= variablePriceMax) {
      this.show(field, variablePriceMax);
    } else {
      this.variablePriceInputValue.set(field.value);
    }
  }

  protected onInputVariablePriceBlur(field: HTMLInputElement): void {
    // An empty field stays empty instead of turning into a formatted 0.
    if (field.value) {
      this.show(field, parseVariablePriceInputValue(field.value));
    }
    this.iosHelper.setWebviewAfterBlur();
  }

  /** Writes the field directly: the binding would skip a text that equals the former one. */
  private show(field: HTMLInputElement, amount: number): void {
    // The written text is parsed again at the next key press or blur, so its format has to suit
    // parseVariablePriceInputValue. The model takes it from the field, which keeps the two
    // identical.
    field.value = this.webshop.formatCurrency(amount, false, false);
    this.variablePriceInputValue.set(field.value);
  }
}
