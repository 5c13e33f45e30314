/*
 * Translates between one integer in a form and three text fields for day, month and year. A value
 * from the form is split into the three signals; an input in a field sets its signal, and the
 * whole is put together again and reported. Incomplete or impossible dates are reported too. Their
 * validity is told separately, once the focus leaves the three fields.
 */
import { booleanAttribute, Component, input, output, signal } from '@angular/core';
import { NG_VALUE_ACCESSOR } from '@angular/forms';
import { CoreUtils } from '../utilities/core-utils';
import { BirthdateDigitInputDirective, BirthdatePart } from './birthdate-digit-input.directive';
import { FormWidget } from './form-widget';

/** A birth date in three fields, as the integer YYYYMMDD; null while all three are empty. */
@Component({
  selector: 'qd-customcalendar',
  imports: [BirthdateDigitInputDirective],
  templateUrl: './custom-calendar.component.html',
  host: { '(focusout)': 'checkWhenLeft($event)' },
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: CustomCalendarComponent, multi: true }],
})
export class CustomCalendarComponent extends FormWidget {
  override readonly inputPlaceholder = input<string | (() => string)>('phOrderDataInputs_bday_ymd');
  readonly calenderIsRequired = input(false, { transform: booleanAttribute });
  /** Emits whether the date is invalid, when the guest leaves its fields. */
  readonly dateNotValid = output<boolean>();

  protected readonly birthDateDD = signal('');
  protected readonly birthDateMM = signal('');
  protected readonly birthDateYYYY = signal('');
  /**
   * Each entry holds the signal itself, so setting it here changes the field above. The ids must
   * match those that the digit directive looks for and emits.
   */
  protected readonly parts = [
    {
      id: 'birthdateDD',
      text: this.birthDateDD,
      pattern: 'DD',
      name: 'phAccessibility_Day',
      autocomplete: 'bday-day',
    },
    {
      id: 'birthdateMM',
      text: this.birthDateMM,
      pattern: 'MM',
      name: 'phAccessibility_Month',
      autocomplete: 'bday-month',
    },
    {
      id: 'birthdateYYYY',
      text: this.birthDateYYYY,
      pattern: 'YYYY',
      name: 'phAccessibility_Year',
      autocomplete: 'bday-year',
    },
  ];

  /** What the fields hold, as YYYYMMDD; an empty one counts as 0. */
  get dateValue(): number {
    const [year, month, day] = this.numbers();
    return 10000 * year + 100 * month + day;
  }

  writeValue(value: number | null | undefined): void {
    const isDate = !!value && value > 0;
    // Cuts one part out of the integer: for 19900507, dividing by 100 gives 199005, and the
    // remainder by 100 is month 5.
    const part = (divisor: number, size: number) =>
      isDate ? CoreUtils.padLeft(Math.trunc(value / divisor) % size, 2) : '';
    this.birthDateDD.set(part(1, 100));
    this.birthDateMM.set(part(100, 100));
    this.birthDateYYYY.set(part(10000, 10000));
    // Undefined, 0 or a negative number shows empty fields, so the form is told null as well. A
    // null already agrees with them.
    if (!isDate && value !== null) {
      this.change(null);
    }
  }

  validateDate(): void {
    const [year, month, day] = this.numbers();
    // Three empty fields count as valid here. The month is passed counting from 0.
    this.dateNotValid.emit(!this.isEmpty() && !CoreUtils.isValidateDate(year, month - 1, day));
  }

  protected onKeyUpDateInput({ id, value }: BirthdatePart): void {
    this.parts.find((part) => part.id === id)?.text.set(value);
    // Reads the signals, so the new text must be set first. Day 07 and month 05 without a year
    // give 507.
    this.change(this.isEmpty() ? null : this.dateValue);
  }

  /** Skips the check while the focus only moves between the date's three fields. */
  protected checkWhenLeft({ currentTarget, relatedTarget }: FocusEvent): void {
    // With no new focus relatedTarget is null, which contains() answers with false, so the check
    // runs. A completed year causes this by a short blur.
    if (!(currentTarget as Element).contains(relatedTarget as Element | null)) {
      this.validateDate();
    }
  }

  private isEmpty(): boolean {
    return !this.birthDateDD() && !this.birthDateMM() && !this.birthDateYYYY();
  }

  private numbers(): number[] {
    // An empty text becomes 0.
    return [this.birthDateYYYY(), this.birthDateMM(), this.birthDateDD()].map(Number);
  }
}
