/*
 * Types numbers into the rendered component and checks the resulting number and the error message.
 * Each row holds the typed text, the calling code, the expected number and the expected message.
 */
import { TestBed } from '@angular/core/testing';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { InlineSVGDirective } from '../../core/icons/inline-svg.directive';
import { PhoneNumberInputComponent } from './phone-number-input.component';

// The rows test both sides of the limits, 5 and 6 as well as 16 and 17 characters. Six spaces or
// six zeros pass the validators but leave no digits, so no number results and no message appears.
it.each([
  ['', '+49', '', undefined],
  ['12345', '+49', '', 'Bitte mindestens 6 Ziffern eingeben.'],
  ['123456', '+49', '+49123456', undefined],
  ['1234567890123456', '+49', '+491234567890123456', undefined],
  ['12345678901234567', '+49', '', 'Bitte maximal 16 Ziffern eingeben.'],
  ['1234-567', '+49', '', 'Bitte nur Ziffern eintragen.'],
  [' 0171 234', '+49', '+49171234', undefined],
  ['555 0100', '+1', '+15550100', undefined],
  ['      ', '+49', '', undefined],
  ['000000', '+49', '', undefined],
])('"%s" after %s', async (typed, code, number, message) => {
  const client = { isMobile: false, type: 0 };
  TestBed.configureTestingModule({
    providers: [{ provide: CoreCOMService, useValue: { environment: { client } } }],
  });
  TestBed.overrideComponent(PhoneNumberInputComponent, {
    remove: { imports: [InlineSVGDirective] },
  });
  const fixture = TestBed.createComponent(PhoneNumberInputComponent);
  const { componentInstance: input, nativeElement: element } = fixture;
  await fixture.whenStable();
  // Setting a value from code fires no event, so the event is dispatched by hand.
  const enter = (selector: string, value: string, event: string) => {
    const field = element.querySelector(selector);
    field.value = value;
    field.dispatchEvent(new Event(event, { bubbles: true }));
  };
  enter('select', code, 'change');
  enter('input', typed, 'input');
  await fixture.whenStable();

  // PhoneNumber alone would give "+49" for empty input, so completeness is asked first.
  expect(input.isComplete() ? input.PhoneNumber : '').toBe(number);
  expect(element.querySelector('.error-validation-text')?.textContent.trim()).toBe(message);
});
