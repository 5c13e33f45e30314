/*
 * Limits an input to digits up to the voucher's length and emits what was entered. Typing passes
 * through the inherited filter, pasting through its own handler.
 */
import { Directive, output } from '@angular/core';
import { TextFilter } from '../../core/widgets/text-filter';
import { WebVoucherNumberLength } from '../client/web-voucher';

/** A field for a voucher's digits. A complete number can be pasted with its blanks and dashes. */
@Directive({
  selector: 'input[voucherCode]',
  host: { '(paste)': 'paste($event)', '(keydown.enter)': 'field.blur()' },
})
export class VoucherCodeDirective extends TextFilter {
  readonly voucherCode = output<string>();

  protected accepts(text: string): boolean {
    // Empty and partial numbers pass too, otherwise the field could be neither cleared nor filled
    // digit by digit.
    return /^\d*$/.test(text) && text.length <= WebVoucherNumberLength;
  }

  protected report(text: string): void {
    this.voucherCode.emit(text);
  }

  protected paste(event: ClipboardEvent): void {
    const digits = event.clipboardData?.getData('text').replace(/[\s-]/g, '') ?? '';
    if (digits.length === WebVoucherNumberLength && this.accepts(digits)) {
      // The browser would insert the raw text with its blanks, so its own paste is stopped.
      // Setting the value by script fires no input event, hence the direct report. Any other paste
      // is left to the browser.
      event.preventDefault();
      this.report((this.field.value = digits));
    }
  }
}
