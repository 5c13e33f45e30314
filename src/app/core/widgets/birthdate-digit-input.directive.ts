import { booleanAttribute, Directive, input, output } from '@angular/core';
import { TextFilter } from './text-filter';

const dayId = 'birthdateDD';
const monthId = 'birthdateMM';
const yearId = 'birthdateYYYY';

export interface BirthdatePart {
  value: string;
  id: string;
}

/**
 * One of the three fields of a birth date. The guest types the digits in one go: a full field hands
 * the focus to the next one. The fields find each other by their ids, so a page holds one date.
 */
@Directive({
  selector: 'input[numericDateInput]',
  host: { '(keydown.backspace)': 'clear($event)', '(keydown.enter)': 'goOn($event)' },
})
export class BirthdateDigitInputDirective extends TextFilter {
  readonly isYear = input(false, { transform: booleanAttribute });
  readonly customDateKeyUp = output<BirthdatePart>();

  protected accepts(text: string): boolean {
    return this.isYear() ? /^\d{1,4}$/.test(text) : /^\d{1,2}$/.test(text);
  }

  protected report(value: string, isTyped: boolean): void {
    const id = [dayId, monthId].includes(this.field.id) ? this.field.id : yearId;
    this.customDateKeyUp.emit({ value, id });
    if (isTyped && value.length === (this.isYear() ? 4 : 2)) {
      this.moveOn();
      if (this.isYear()) {
        // Whoever checks the date when it is left does so now.
        this.field.focus();
      }
    }
  }

  protected clear(event: Event): void {
    event.preventDefault();
    this.field.value = '';
    this.field.dispatchEvent(new Event('input', { bubbles: true }));
  }

  protected goOn(event: Event): void {
    event.preventDefault();
    this.moveOn();
  }

  private moveOn(): void {
    const nextId = { [dayId]: monthId, [monthId]: yearId }[this.field.id];
    const next = nextId && (document.getElementById(nextId) as HTMLInputElement | null);
    if (next) {
      next.focus();
      next.select();
    } else {
      this.field.blur();
    }
  }
}
