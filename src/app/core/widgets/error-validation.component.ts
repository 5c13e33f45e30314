import { Component, input } from '@angular/core';
import { LangKeyDirective } from '../language/lang-key.directive';

let count = 0;

/** The sentence under a field that says what is wrong. Place it inside the field's widget. */
@Component({
  selector: 'qd-errorvalidation',
  imports: [LangKeyDirective],
  template: `<div
    class="qd-error-validaton-container"
    aria-live="polite"
    [id]="id"
    [class]="controlValidation() ? 'qd-input-invalid' : 'qd-input-valid'"
  >
    @if (controlValidation()) {
      <span class="error-validation-text" [langkey]="errorMessage()"></span>
    }
  </div>`,
})
export class ErrorValidationComponent {
  readonly id = `qd-error-${++count}`;
  readonly controlValidation = input(false);
  readonly errorMessage = input.required<string>();
}
