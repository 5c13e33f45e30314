/*
 * Binds a text input to a control that the parent owns, and shows a message below it for the rules
 * that the name breaks. The control's events feed `broken`, which switches the messages and
 * `aria-invalid`. `kind` selects the set of messages and the autocomplete hint.
 */
import { Component, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { map, startWith, switchMap } from 'rxjs';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { IosHelperService } from '../../core/views/ios-helper.service';
import { ErrorValidationComponent } from '../../core/widgets/error-validation.component';

/** In the order in which they are shown. */
const messagesWith = (forbiddenName: string, required: string) => [
  ['minlength', 'phGroupOrder_Input_Validate_Length'],
  ['forbiddenName', forbiddenName],
  ['required', required],
  ['pattern', 'phGroupOrder_Input_Validate_Characters'],
];

/**
 * The keys are the permitted values of `kind` and also serve as element ids, so a page can hold
 * one field of each kind.
 */
const messages = {
  nickname: messagesWith(
    'phGroupOrder_Input_Validate_Forbbiden_UserName',
    'phGroupOrder_Input_Validate_Name',
  ),
  group: messagesWith('phGroupOrder_Input_Validate_Forbbiden', 'phGroupOrder_Input_Validate_Empty'),
};

/**
 * An untouched field reports nothing, although an empty one already breaks `required`. The
 * template marks it as touched at the first input, so typing "M!" gives `minlength` and `pattern`,
 * and both messages show.
 */
function brokenRules(control: FormControl<string>): string[] {
  // `errors` is null for a valid name and also while the asynchronous check runs, which clears the
  // messages.
  return control.touched ? Object.keys(control.errors ?? {}) : [];
}

/** The name by which the table knows a guest or a group. */
@Component({
  selector: 'qd-nicknamefield',
  imports: [ErrorValidationComponent, ReactiveFormsModule],
  host: { class: 'qd-input-wrapper' },
  template: `
    <label class="qd-input-label" [for]="kind()">{{ language.value(placeholder()) }}</label>
    <input
      [id]="kind()"
      class="qd-input-text"
      [autocomplete]="kind() === 'group' ? 'off' : 'given-name'"
      [attr.aria-describedby]="kind() + '-messages'"
      [attr.aria-invalid]="broken().length > 0"
      [placeholder]="language.value(placeholder())"
      [formControl]="control()"
      (input)="control().markAsTouched()"
      (blur)="iosHelper.setWebviewAfterBlur()"
    />
    <div [id]="kind() + '-messages'">
      @for (message of messages[kind()]; track $index) {
        <qd-errorvalidation
          [controlValidation]="broken().includes(message[0])"
          [errorMessage]="message[1]"
        />
      }
    </div>
  `,
  styles: `
    :host {
      display: block;
      width: 100%;
      text-align: start;
    }
    // The button below stays where it is when a message comes.
    div {
      display: flow-root;
      min-height: var(--space-6);
    }
  `,
})
export class NicknameFieldComponent {
  protected readonly language = inject(CoreLanguageService);
  protected readonly iosHelper = inject(IosHelperService);
  protected readonly messages = messages;

  /**
   * The parent may pass another control later; `broken` then follows the new one.
   */
  readonly control = input.required<FormControl<string>>();
  readonly kind = input<keyof typeof messages>('nickname');
  /** A text key. */
  readonly placeholder = input('phInHouse_UseName_Request_InputPh');

  /**
   * `events` is used because it also reports a change of touched, which `statusChanges` does not.
   * It does not replay the present state, so `startWith` triggers a first look at each control.
   * `switchMap` drops the former control, and the empty list serves until `toObservable` first
   * emits.
   */
  protected readonly broken = toSignal(
    toObservable(this.control).pipe(
      switchMap((control) =>
        control.events.pipe(
          startWith(null),
          map(() => brokenRules(control)),
        ),
      ),
    ),
    { initialValue: [] },
  );
}
