import { Directive, inject } from '@angular/core';
import { NgControl } from '@angular/forms';

/**
 * Unlocks a form's button while the guest is still in the field: a valid value counts as touched at
 * once. An invalid value shows its message only after the field is left.
 */
@Directive({
  selector: '[formTouchedOnClick]',
  host: { '(click)': 'inputOnClick()', '(input)': 'inputOnClick()', '(change)': 'inputOnClick()' },
})
export class FormTouchedOnClickDirective {
  private readonly control = inject(NgControl, { self: true });

  protected inputOnClick(): void {
    if (this.control.valid) {
      this.control.control?.markAsTouched();
    }
  }
}
