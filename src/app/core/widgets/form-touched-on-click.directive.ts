import { Directive, inject } from '@angular/core';
import { NgControl } from '@angular/forms';

/**
 * Lets a form's button wake up while the guest is still in the field: a value that is in order
 * counts as touched at once. What is wrong with a value shows only after the field is left.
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
