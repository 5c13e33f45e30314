import { Component, computed, DestroyRef, inject, input, OnInit, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NgControl } from '@angular/forms';
import { startWith } from 'rxjs';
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
    [class]="isShown() ? 'qd-input-invalid' : 'qd-input-valid'"
  >
    @if (isShown()) {
      <span class="error-validation-text" [langkey]="errorMessage()"></span>
    }
  </div>`,
})
export class ErrorValidationComponent implements OnInit {
  private readonly field = inject(NgControl, { optional: true });
  private readonly destroyRef = inject(DestroyRef);
  private readonly isFieldWrong = signal(false);

  readonly id = `qd-error-${++count}`;
  /** Without it, the sentence shows while the field around it is touched and invalid. */
  readonly controlValidation = input<boolean>();
  readonly errorMessage = input.required<string>();
  readonly isShown = computed(() => this.controlValidation() ?? this.isFieldWrong());

  ngOnInit(): void {
    const control = this.field?.control;
    control?.events
      .pipe(startWith(null), takeUntilDestroyed(this.destroyRef))
      .subscribe(() => this.isFieldWrong.set(control.invalid && control.touched));
  }
}
