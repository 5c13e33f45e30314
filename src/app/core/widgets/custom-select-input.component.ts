import { Component, input, signal } from '@angular/core';
import { NG_VALUE_ACCESSOR } from '@angular/forms';
import { FormWidget } from './form-widget';

export interface SelectEntry {
  value: string | number;
  /** The text key of the label. */
  key: string;
}

/** A choice among a few values. Nothing chosen is the empty text, also for a written 0. */
@Component({
  selector: 'qd-customselectinput',
  templateUrl: './custom-select-input.component.html',
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: CustomSelectInputComponent, multi: true }],
})
export class CustomSelectInputComponent extends FormWidget {
  readonly inputDataList = input.required<readonly SelectEntry[]>();

  protected readonly inputValue = signal('');

  writeValue(value: string | number | null | undefined): void {
    const isChosen = !!value && value !== '0';
    this.inputValue.set(isChosen ? String(value) : '');
    if (!isChosen && value !== '') {
      this.change('');
    }
  }

  protected genderSelectionChanged(value: string): void {
    this.inputValue.set(value);
    this.change(value);
  }
}
