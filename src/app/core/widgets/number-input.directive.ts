import { Directive, inject, output } from '@angular/core';
import { CoreLanguageService } from '../language/core-language.service';
import { TextFilter } from './text-filter';

/** A field for amounts: digits, with at most two after the decimal separator of the language. */
@Directive({
  selector: 'input[numericInput]',
  host: { '(keydown.enter)': 'leave($event)' },
})
export class NumberInputDirective extends TextFilter {
  private readonly language = inject(CoreLanguageService);

  readonly customKeyUp = output<string>();

  protected accepts(text: string): boolean {
    return this.language.getCurrentLanguage() === 'de'
      ? /^(?=.*\d)\d*(,\d{0,2})?$/.test(text)
      : /^(?=.*\d)\d*(\.\d{0,2})?$/.test(text);
  }

  protected report(text: string): void {
    this.customKeyUp.emit(text);
  }

  protected leave(event: Event): void {
    event.preventDefault();
    this.field.blur();
  }
}
