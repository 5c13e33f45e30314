/*
 * Draws the inputs for a list of customer fields and reports each edit to the parent, which keeps
 * the values and decides what is invalid. Only the set of fields already left by the guest is kept
 * here; a field is marked when it is both in that set, or too long, and in the parent's list of
 * invalid ones. The birth date travels separately, as a two-way model of its three parts.
 */
import { Component, ElementRef, inject, input, model, output, signal } from '@angular/core';
import { InputFieldType } from '../../core/enumerations';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { IosHelperService } from '../../core/views/ios-helper.service';
import { BirthdateDigitInputDirective } from '../../core/widgets/birthdate-digit-input.directive';
import type { CustomerInputFieldViewModel } from '../rules/customer-input-fields';
import { BirthDate, isTooLong, maxLengthOf, noBirthDate, textOf } from './customer-form';

/** What the browser may fill in. */
const autocomplete: Record<string, string | undefined> = {
  prefix: 'honorific-prefix',
  fname: 'given-name',
  name: 'family-name',
  address: 'address-line1',
  addition: 'address-line2',
  zip_code: 'postal-code',
  city: 'address-level2',
  country: 'country-name',
  email: 'email',
  telephone1: 'home tel',
  telephone2: 'work tel',
  telephone_mobile: 'mobile tel',
};

/**
 * The `part` values are the keys of `BirthDate`, and `as const` keeps them usable as such.
 */
const dateParts = [
  { part: 'day', pattern: 'DD', label: 'phAccessibility_Day' },
  { part: 'month', pattern: 'MM', label: 'phAccessibility_Month' },
  { part: 'year', pattern: 'YYYY', label: 'phAccessibility_Year' },
] as const;

/**
 * Shared by all instances, so two forms on one page get different id prefixes: "qd-customer-1-",
 * then "qd-customer-2-".
 */
let count = 0;

/** The inputs that an order type asks for. What is wrong shows once the guest has left it. */
@Component({
  selector: 'qd-customerfields',
  imports: [BirthdateDigitInputDirective],
  templateUrl: './customer-fields.component.html',
  styleUrl: './customer-fields.component.scss',
})
export class CustomerFieldsComponent {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly iosHelper = inject(IosHelperService);
  protected readonly language = inject(CoreLanguageService);

  readonly fields = input.required<readonly CustomerInputFieldViewModel[]>();
  readonly record = input.required<object>();
  /** Field names. */
  readonly invalid = input.required<readonly string[]>();
  readonly locked = input.required<readonly string[]>();
  readonly birthDate = model(noBirthDate);
  /**
   * Carries one field at a time, as in { city: 'Bonn' }; the receiver merges it into its record.
   */
  readonly edited = output<Record<string, string>>();

  protected readonly id = `qd-customer-${++count}-`;
  protected readonly orderDataInputType = InputFieldType;
  protected readonly autocomplete = autocomplete;
  protected readonly dateParts = dateParts;
  protected readonly maxLengthOf = maxLengthOf;
  protected readonly textOf = textOf;
  private readonly touched = signal<readonly string[]>([]);

  /** Marks all that is wrong, and takes the guest to the first of it. */
  showInvalid(): void {
    this.touched.set(this.fields().map(({ fieldName }) => fieldName));
    // Focuses the first input within the field, which matters for a date with its several inputs.
    // If nothing is invalid, the selector matches no element and the focus stays.
    this.element.querySelector<HTMLElement>(`[data-field="${this.invalid()[0]}"] input`)?.focus();
  }

  protected getInputFieldPlaceholder({ fieldName, isRequired }: CustomerInputFieldViewModel) {
    return this.language.value('phOrderDataInputs_' + fieldName) + (isRequired ? ' *' : '');
  }

  protected typeOf(fieldName: string): string {
    if (fieldName.startsWith('telephone')) {
      return 'tel';
    }
    return fieldName === 'email' ? 'email' : 'text';
  }

  protected isMarked(fieldName: string): boolean {
    // Text over the limit is marked while the guest is still typing, without waiting for the field
    // to be left.
    const isSeen = this.touched().includes(fieldName) || isTooLong(this.record(), fieldName);
    return isSeen && this.invalid().includes(fieldName);
  }

  protected edit(fieldName: string, text: string): void {
    this.edited.emit({ [fieldName]: text });
  }

  protected onKeyUpDateInput(part: keyof BirthDate, text: string): void {
    // Makes a new object, because `noBirthDate` is a shared default and must not be changed in
    // place.
    this.birthDate.update((date) => ({ ...date, [part]: text }));
  }

  /** The focus may only have moved on to the next part of the date. */
  protected leave(fieldName: string, { currentTarget, relatedTarget }: FocusEvent): void {
    // With no next element `relatedTarget` is null, which `contains` answers with false, so the
    // field counts as left.
    if (!(currentTarget as Node).contains(relatedTarget as Node | null)) {
      // A name can be added twice; that does no harm, since the list is only searched.
      this.touched.update((names) => [...names, fieldName]);
    }
    this.setWebView();
  }

  private setWebView(): void {
    this.iosHelper.setWebviewAfterBlur();
  }
}
