/*
 * Takes a calling code and a typed number and combines them into one international number. The
 * form control validates the raw text, and a signal fed by its changes drives the cleaned digits,
 * the error messages and the completeness check. Users of the component should consult isComplete
 * before they read PhoneNumber.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, ReactiveFormsModule, Validators } from '@angular/forms';
import { InlineSVGDirective } from '../../core/icons/inline-svg.directive';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { PhoneCountryCodesDE, PhoneCountryCodesEN } from '../../core/texts/phone-country-codes';
import { IosHelperService } from '../../core/views/ios-helper.service';
import { ErrorValidationComponent } from '../../core/widgets/error-validation.component';

const homeCode = '+49';

/** A mobile number: the country's calling code and the digits that follow it. */
@Component({
  selector: 'qd-phone-number-input',
  imports: [ErrorValidationComponent, InlineSVGDirective, ReactiveFormsModule],
  templateUrl: './phone-number-input.component.html',
  styleUrl: './phone-number-input.component.scss',
})
export class PhoneNumberInputComponent {
  protected readonly language = inject(CoreLanguageService);
  protected readonly iosHelper = inject(IosHelperService);

  /**
   * Chosen once on creation; a later change of language does not replace the list.
   */
  protected readonly countryData =
    this.language.getCurrentLanguage() === 'de' ? PhoneCountryCodesDE : PhoneCountryCodesEN;
  protected readonly homeCode = homeCode;
  protected readonly numberTemplate = '123456789';
  protected readonly selectedCode = signal(homeCode);

  /**
   * The lengths count the raw text, spaces included: "555 0100" counts as 8 characters.
   */
  readonly inputFormControl = new FormControl('', {
    nonNullable: true,
    validators: [
      Validators.minLength(6),
      Validators.maxLength(16),
      Validators.pattern(/^[\d\s]*$/),
    ],
  });
  private readonly inputNumber = toSignal(this.inputFormControl.valueChanges, { initialValue: '' });
  /**
   * Other characters go first, then the leading zeros: " 0171 234" becomes "0171234" and then
   * "171234". In the reverse order the leading space would protect the zero.
   */
  private readonly nationalNumber = computed(() =>
    this.inputNumber().replace(/\D/g, '').replace(/^0+/, ''),
  );

  protected readonly messages = computed(() => {
    // Reading inputNumber() also makes this computed run again, as the control's errors are no
    // signal. Empty input shows no message.
    const errors = (this.inputNumber() && this.inputFormControl.errors) || {};
    return [
      { text: 'phPhoneInput_Min_Error', isShown: 'minlength' in errors },
      { text: 'phPhoneInput_Max_Error', isShown: 'maxlength' in errors },
      { text: 'phPhoneInput_NumbersOnly_Error', isShown: 'pattern' in errors },
    ];
  });

  /** Whether there is a number to send a message to. */
  readonly isComplete = computed(
    () => this.nationalNumber() !== '' && !this.messages().some(({ isShown }) => isShown),
  );

  /** In international form. */
  get PhoneNumber(): string {
    // Does not check anything itself: "12345" would give "+4912345" although it is too short.
    return this.selectedCode() + this.nationalNumber();
  }
}
