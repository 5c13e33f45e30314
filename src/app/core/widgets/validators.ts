/*
 * Checks an email address, a password, a repeated password and a star rating. Each directive
 * registers itself under NG_VALIDATORS: `useExisting` hands the form the instance on the element,
 * and `multi` lets it stand beside other validators. `validate` answers null for a valid value, or
 * an object under the rule's own key, by which a template can tell what is wrong.
 */
import { Directive, input, OnChanges } from '@angular/core';
import { AbstractControl, NG_VALIDATORS, ValidationErrors, Validator } from '@angular/forms';

/**
 * Before the @ stand parts joined by single dots, or any text in quotes. After it comes a
 * bracketed group of four numbers, or a domain whose last part has at least two letters.
 */
const email =
  /^(?:[^<>()[\]\\.,;:@"\s]+(?:\.[^<>()[\]\\.,;:@"\s]+)*|".+")@(?:\[\d{1,3}(?:\.\d{1,3}){3}\]|(?:[a-zA-Z\d-]+\.)+[a-zA-Z]{2,})$/;

/**
 * Each lookahead searches the text from its start, so digit and letter may come in any order:
 * `abcdefg1` passes, `1234567,` has no letter.
 */
const password = /^(?=.*\d)(?=.*[a-zA-Z]).{8,}$/;

@Directive({
  selector: '[appEmailValidator]',
  providers: [{ provide: NG_VALIDATORS, useExisting: EmailValidator, multi: true }],
})
export class EmailValidator implements Validator {
  validate({ value }: AbstractControl): ValidationErrors | null {
    // A missing value passes, which leaves it to `required` to ask for one. The empty text is
    // tested and fails.
    return value == null || email.test(value) ? null : { emailValidation: { value: true } };
  }
}

/** At least eight characters, with a digit and a letter among them. */
@Directive({
  selector: '[appPasswordValidator]',
  providers: [{ provide: NG_VALIDATORS, useExisting: PasswordValidator, multi: true }],
})
export class PasswordValidator implements Validator {
  validate({ value }: AbstractControl): ValidationErrors | null {
    return value == null || password.test(value) ? null : { passwordValidation: { value: true } };
  }
}

/** For the second entry of a new password. It is checked again when the first one changes. */
@Directive({
  selector: '[newPassword]',
  providers: [{ provide: NG_VALIDATORS, useExisting: EmailConfirmationValidator, multi: true }],
})
export class EmailConfirmationValidator implements Validator, OnChanges {
  readonly newPassword = input<string | null>();
  /**
   * Does nothing at first, so `ngOnChanges` may run before the form has registered its callback.
   */
  private checkAgain = () => {};

  registerOnValidatorChange(checkAgain: () => void): void {
    this.checkAgain = checkAgain;
  }

  /**
   * The form validates when this field's own value changes. A change of the first entry arrives
   * here as an input, so the new check has to be requested.
   */
  ngOnChanges(): void {
    this.checkAgain();
  }

  validate({ value }: AbstractControl): ValidationErrors | null {
    // Two missing values are not a match, but two empty texts are.
    return value != null && value === this.newPassword()
      ? null
      : { emailConfirmation: { value: 0 } };
  }
}

/** Stars chosen: at least one. No form uses it yet. */
@Directive({
  selector: '[appRatingValueValidator]',
  providers: [{ provide: NG_VALIDATORS, useExisting: RateValidator, multi: true }],
})
export class RateValidator implements Validator {
  validate({ value }: AbstractControl): ValidationErrors | null {
    return value > 0 ? null : { rateValue: { value: 0 } };
  }
}
