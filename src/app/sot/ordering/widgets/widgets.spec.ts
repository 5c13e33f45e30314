/*
 * Renders the stepper and the operation card on their own, on a test kiosk, and compares the texts
 * they show.
 */
import { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { TestKiosk } from '../../../../testing/test-kiosk';
import { PayType } from '../../service/models/order-post-model';
import { ProcessCardComponent } from './process-card.component';
import { SOTStepperComponent } from './sot-stepper.component';

/**
 * Sets the inputs before the first change detection, because the stepper's required input is read
 * while rendering.
 */
function draw(component: Type<unknown>, inputs: object): HTMLElement {
  const fixture = TestBed.createComponent(component);
  Object.entries(inputs).forEach(([name, value]) => fixture.componentRef.setInput(name, value));
  fixture.detectChanges();
  return fixture.nativeElement;
}

/**
 * Gives an empty string when nothing matches, which is how the rows below express no active step
 * or no warning.
 */
const texts = (host: HTMLElement, selector: string) =>
  Array.from(host.querySelectorAll(selector), ({ textContent }) => textContent).join(' ');

it.each([
  [PayType.ecTerminal, true, 'Bestellung Pager Zahlung Fertig', 'Pager'],
  [PayType.atPOS, false, 'Bestellung Zahlung', ''],
  [PayType.atCard, false, 'Bestellung Gästekarte Fertig', ''],
])('the steps of pay type %i, pager %s', async (payType, use_pager, steps, active) => {
  const kiosk = new TestKiosk();
  kiosk.settings({ use_pager });
  // The pay type has to be set before drawing, since the stepper fixes its steps on creation.
  (await kiosk.open({ payByCard: payType === PayType.atCard })).SetPayType(payType);
  const bar = draw(SOTStepperComponent, { activeStep: 'pager' });
  expect([texts(bar, '.step'), texts(bar, '.active')]).toEqual([steps, active]);
});

// An amount equal to the limit passes; one cent more brings the warning.
it.each([
  [50, ''],
  [50.01, 'Das Limit Deiner Karte ist überschritten.'],
])('an operation card with %d of 50', async (amount, warning) => {
  await new TestKiosk().open();
  expect(texts(draw(ProcessCardComponent, { amount, limit: 50 }), '[role=alert]')).toBe(warning);
});
