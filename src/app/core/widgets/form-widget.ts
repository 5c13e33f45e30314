import { contentChild, Directive, inject, input, signal } from '@angular/core';
import { ControlValueAccessor } from '@angular/forms';
import { CoreLanguageService } from '../language/core-language.service';
import { ErrorValidationComponent } from './error-validation.component';

let count = 0;

/** What the widgets bound to a form value have in common. */
@Directive()
export abstract class FormWidget implements ControlValueAccessor {
  protected readonly language = inject(CoreLanguageService);
  private readonly error = contentChild(ErrorValidationComponent);

  /** A text key, or what gives the text itself. */
  readonly inputPlaceholder = input<string | (() => string)>('');

  protected readonly id = `qd-field-${++count}`;
  protected readonly disabled = signal(false);
  protected change: (value: unknown) => void = () => {};
  protected touch: () => void = () => {};

  abstract writeValue(value: unknown): void;

  registerOnChange(change: (value: unknown) => void): void {
    this.change = change;
  }

  registerOnTouched(touch: () => void): void {
    this.touch = touch;
  }

  setDisabledState(disabled: boolean): void {
    this.disabled.set(disabled);
  }

  protected setPalceholder(): string {
    const placeholder = this.inputPlaceholder();
    if (typeof placeholder === 'function') {
      return placeholder();
    }
    return placeholder && this.language.value(placeholder);
  }

  /** The id of the message, while there is one. */
  protected errorId(): string | null {
    const error = this.error();
    return error?.isShown() ? error.id : null;
  }
}
