/*
 * Drives the text field, birth date, choice, amount and repeated password through small host
 * components, much as a guest would. `show` renders a host into the document, `type` and `press`
 * send it events, and the tests then compare the host's state with what the fields hold. After a
 * host signal is set, `settle` has to be awaited, because the value reaches the widget through
 * change detection and the asynchronous update of ngModel. The `client` object is shared by all
 * tests and its `isMobile` is reset before each one.
 */
import { Component, signal, Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormsModule } from '@angular/forms';
import { CoreCOMService } from '../environment/core-com.service';
import { InlineSVGDirective } from '../icons/inline-svg.directive';
import { CoreLanguageService } from '../language/core-language.service';
import { CustomCalendarComponent } from './custom-calendar.component';
import { CustomInputComponent } from './custom-input.component';
import { CustomSelectInputComponent } from './custom-select-input.component';
import { ErrorValidationComponent } from './error-validation.component';
import { FormTouchedOnClickDirective } from './form-touched-on-click.directive';
import { NumberInputDirective } from './number-input.directive';
import { EmailConfirmationValidator } from './validators';

/**
 * Provided by reference, so a test can switch `isMobile` before it renders.
 */
const client = { isMobile: false, type: 0 };

beforeEach(() => {
  client.isMobile = false;
  TestBed.configureTestingModule({
    providers: [{ provide: CoreCOMService, useValue: { environment: { client } } }],
  });
  TestBed.overrideComponent(CustomInputComponent, { remove: { imports: [InlineSVGDirective] } });
});

async function show<T>(screen: Type<T>) {
  const fixture = TestBed.createComponent(screen);
  const element: HTMLElement = fixture.nativeElement;
  // Focus and `getElementById` work on the document's tree; a detached element could not be
  // focused or found.
  document.body.append(element);
  await fixture.whenStable();
  return {
    screen: fixture.componentInstance,
    settle: () => fixture.whenStable(),
    // Looks the element up anew at each call. Without a selector it is the first input, which for
    // the birth date is the day.
    field: (selector = 'input') => element.querySelector<HTMLInputElement>(selector)!,
    text: () => element.textContent,
  };
}

/** As a browser does it: a field may refuse the text before it is there. */
function type(field: HTMLInputElement, text: string): void {
  for (const data of text) {
    // Looked up for each character, since a widget may move the focus on: the eight digits of a
    // date spread over three fields. With nothing focused, the text goes to the given field.
    const target = document.activeElement === document.body ? field : document.activeElement!;
    const focused = target as HTMLInputElement;
    const what = { data, inputType: 'insertText', bubbles: true, cancelable: true };
    if (
      focused.dispatchEvent(new KeyboardEvent('keydown', { key: data, ...what })) &&
      focused.dispatchEvent(new InputEvent('beforeinput', what))
    ) {
      // Events sent by a script write no text themselves, so the character is put in here, in
      // place of the selection. This happens only if neither event before it was prevented, and
      // ahead of `input`, whose handlers read the new value.
      focused.setRangeText(data, focused.selectionStart!, focused.selectionEnd!, 'end');
      focused.dispatchEvent(new InputEvent('input', what));
    }
  }
}

/**
 * Gives false when a handler has prevented the key.
 */
const press = (field: HTMLElement, kind: string, key: string) =>
  field.dispatchEvent(new KeyboardEvent(kind, { key, bubbles: true, cancelable: true }));

describe('text field', () => {
  @Component({
    imports: [
      CustomInputComponent,
      ErrorValidationComponent,
      FormsModule,
      FormTouchedOnClickDirective,
    ],
    template: `<qd-customInput
      #control="ngModel"
      formTouchedOnClick
      required
      inputPlaceholder="phQRCode_PlaceHolder"
      [(ngModel)]="code"
      (enterKeyUp)="entered = $event"
    >
      <qd-errorvalidation
        [controlValidation]="!!control.invalid && !!control.touched"
        errorMessage="phQRCode_Manual_Validate"
      />
    </qd-customInput>`,
  })
  class Screen {
    readonly code = signal<string | null>('old');
    entered?: boolean;
  }

  it('shows what the form holds, also nothing', async () => {
    const { screen, settle, field } = await show(Screen);
    expect(field().value).toBe('old');
    screen.code.set('');
    await settle();
    expect(field().value).toBe('');
    // The form wrote an empty text and got null back, the widget's value for nothing.
    expect(screen.code()).toBeNull();
  });

  it('takes no blank at the beginning', async () => {
    const { screen, settle, field } = await show(Screen);
    screen.code.set('');
    await settle();
    field().focus();
    // The first blank is refused, the one after the `a` is kept.
    type(field(), ' a b');
    expect(screen.code()).toBe('a b');
  });

  it('says what is wrong once it is left, to screen readers too', async () => {
    const { screen, settle, field } = await show(Screen);
    screen.code.set('');
    await settle();
    // The click marks a valid control as touched, but `required` fails on the empty text. The
    // field therefore stays untouched, and the message waits for the blur.
    field().click();
    await settle();
    expect(field().ariaInvalid).toBe('false');
    field().dispatchEvent(new FocusEvent('blur'));
    await settle();
    expect(field().ariaInvalid).toBe('true');
    // Found by the id in `aria-describedby`, which proves that the field points to its message.
    const message = document.getElementById(field().getAttribute('aria-describedby')!)!;
    expect(message.textContent).toBe(
      TestBed.inject(CoreLanguageService).value('phQRCode_Manual_Validate'),
    );
  });

  it.each([false, true])('Enter closes the keyboard of a phone only: %s', async (isMobile) => {
    client.isMobile = isMobile;
    const { screen, field } = await show(Screen);
    field().focus();
    press(field(), 'keyup', 'Enter');
    // `entered` starts undefined, so false means that the output fires on a desktop too.
    expect(screen.entered).toBe(isMobile);
    expect(document.activeElement === field()).toBe(!isMobile);
  });
});

describe('birth date', () => {
  @Component({
    imports: [CustomCalendarComponent, FormsModule],
    template: `<qd-customcalendar [(ngModel)]="date" (dateNotValid)="wrong.push($event)" />
      <button>Next</button>`,
  })
  class Screen {
    /**
     * Year, month and day as one number: 19850704 is 4 July 1985.
     */
    readonly date = signal<number | null>(19850704);
    readonly wrong: boolean[] = [];
  }
  const shown = () =>
    ['birthdateDD', 'birthdateMM', 'birthdateYYYY'].map(
      (id) => (document.getElementById(id) as HTMLInputElement).value,
    );

  it('shows a date, or none', async () => {
    const { screen, settle } = await show(Screen);
    expect(shown()).toEqual(['04', '07', '1985']);
    screen.date.set(0);
    await settle();
    expect(shown()).toEqual(['', '', '']);
    expect(screen.date()).toBeNull();
  });

  // The digits typed, the number expected and what `dateNotValid` tells. A day that does not exist
  // still becomes a number: 31 April 1990 gives 19900431 together with true.
  it.each([
    ['31041990', 19900431, true],
    ['29022024', 20240229, false],
    ['29022023', 20230229, true],
    ['01011899', 18990101, true],
  ])('typed in one go: %s', async (digits, value, isWrong) => {
    const { screen, field } = await show(Screen);
    field().focus();
    // Selects the day shown, so that the first digit replaces it.
    field().select();
    type(field(), digits);
    expect(screen.date()).toBe(value);
    // A single entry: the widget reports once for the whole date, not for each digit.
    expect(screen.wrong).toEqual([isWrong]);
  });

  it('lets only digits in and every other key work', async () => {
    const { field } = await show(Screen);
    field().focus();
    field().select();
    type(field(), 'a-');
    expect(shown()[0]).toBe('04');
    expect(press(field(), 'keydown', 'Tab')).toBe(true);
    press(field(), 'keydown', 'Backspace');
    // A key event from a script deletes nothing by itself, so the widget must have emptied the
    // field.
    expect(shown()[0]).toBe('');
  });
});

describe('choice', () => {
  @Component({
    imports: [CustomSelectInputComponent, FormsModule],
    template: `<qd-customselectinput
      inputPlaceholder="phUserProfileDetail_PlaceHolder_Gender"
      [inputDataList]="genders"
      [(ngModel)]="gender"
    />`,
  })
  class Screen {
    readonly genders = [
      { value: 1, key: 'phGender_Woman' },
      { value: 2, key: 'phGender_Man' },
    ];
    readonly gender = signal<number | string>(2);
  }

  it('shows a written value and reports a chosen one as text', async () => {
    const { screen, settle, field } = await show(Screen);
    expect(field('select').value).toBe('2');
    // Writing a real choice reports nothing back, so the form keeps its number and does not get
    // the select's text.
    expect(screen.gender()).toBe(2);
    field('select').value = '1';
    field('select').dispatchEvent(new Event('change'));
    expect(screen.gender()).toBe('1');
    // `writeValue` takes both for nothing chosen and calls `change('')`, which replaces the 0 in
    // the form.
    for (const none of [0, '0']) {
      screen.gender.set(none);
      await settle();
      expect(field('select').value).toBe('');
      expect(screen.gender()).toBe('');
    }
  });
});

// In `12,567` the 7 would be a third decimal and is refused. In `1.5,0` the comma would be a
// second sign, so the 0 joins the 5 and gives `1.50`. The `de` rows take a point as well as a
// comma.
it.each([
  ['de', '12,5', '12,5'],
  ['de', '12,567', '12,56'],
  ['de', '2.50', '2.50'],
  ['de', ',5-', ',5'],
  ['en', '1.5,0', '1.50'],
])('an amount in %s typed as %s becomes %s', async (language, typed, expected) => {
  @Component({
    imports: [NumberInputDirective],
    template: `<input numericInput (customKeyUp)="text = $event" />`,
  })
  class Screen {
    text = '';
  }
  const texts = TestBed.inject(CoreLanguageService);
  texts.setCurrentLanguage(language);
  const { screen, field } = await show(Screen);
  field().focus();
  type(field(), typed);
  // A refused character sends no `input`, so this is the last accepted text.
  expect(screen.text).toBe(expected);
  texts.setCurrentLanguage('de');
});

it('a repeated password is checked again when the first one changes', async () => {
  @Component({
    imports: [FormsModule, EmailConfirmationValidator],
    template: `<input #control="ngModel" ngModel="abcdefg1" [newPassword]="first()" />{{
        control.errors?.['emailConfirmation'] ? 'different' : 'equal'
      }}`,
  })
  class Screen {
    readonly first = signal('abcdefg1');
  }
  const { screen, settle, field } = await show(Screen);
  expect(field().className).toContain('ng-valid');
  // The field's own value stays as it is; the new result comes from `ngOnChanges` asking for
  // another check.
  screen.first.set('abcdefg2');
  await settle();
  expect(field().className).toContain('ng-invalid');
});
