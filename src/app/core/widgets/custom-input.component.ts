import { Component, inject, input, output, signal } from '@angular/core';
import { NG_VALUE_ACCESSOR } from '@angular/forms';
import { CoreCOMService } from '../environment/core-com.service';
import { InlineSVGDirective } from '../icons/inline-svg.directive';
import { IosHelperService } from '../views/ios-helper.service';
import { FormWidget } from './form-widget';

/** One line of text. Passwords get a switch that shows them. */
@Component({
  selector: 'qd-customInput',
  imports: [InlineSVGDirective],
  templateUrl: './custom-input.component.html',
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: CustomInputComponent, multi: true }],
})
export class CustomInputComponent extends FormWidget {
  private readonly com = inject(CoreCOMService);
  private readonly iosHelper = inject(IosHelperService);

  readonly inputType = input('text');
  readonly inputMaxLength = input(200);
  /** What the browser may fill in, such as "given-name". */
  readonly autocomplete = input('');
  /** True on phones, where the keyboard has been closed. */
  readonly enterKeyUp = output<boolean>();

  protected readonly text = signal('');
  protected readonly registerPasswordVisibility = signal(false);

  writeValue(value: string | null | undefined): void {
    this.text.set(value ?? '');
    if (value === '') {
      this.change(null);
    }
  }

  protected onInputChange(text: string): void {
    this.text.set(text);
    this.change(text);
  }

  protected onBlur(): void {
    this.touch();
    this.iosHelper.setWebviewAfterBlur();
  }

  protected handleKeyup(field: HTMLInputElement): void {
    const { isMobile } = this.com.environment.client;
    if (isMobile) {
      field.blur();
    }
    this.enterKeyUp.emit(isMobile);
  }

  /** No value begins with a blank, except a password. */
  protected handleKeyDown(event: Event): void {
    if (!this.text() && this.inputType() !== 'password') {
      event.preventDefault();
    }
  }
}
