import { Directive, output } from '@angular/core';
import { TextFilter } from './text-filter';

/**
 * A field for amounts: digits, with at most two after the decimal sign. Point and comma both serve as
 * that sign, since a phone's keypad may offer only one of them.
 */
@Directive({
  selector: 'input[numericInput]',
  host: { '(keydown.enter)': 'leave($event)' },
})
export class NumberInputDirective extends TextFilter {
  readonly customKeyUp = output<string>();

  protected accepts(text: string): boolean {
    return /^\d*([.,]\d{0,2})?$/.test(text);
  }

  protected report(text: string): void {
    this.customKeyUp.emit(text);
  }

  protected leave(event: Event): void {
    event.preventDefault();
    this.field.blur();
  }
}
