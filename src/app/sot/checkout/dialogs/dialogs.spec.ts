/*
 * Draws several of the dialogs and checks what the guest sees and which results they close with.
 * show() supplies the data and a DialogRef whose close is a mock, so a dialog stays drawn after
 * closing and its calls can be compared as lists of arguments. The countdown is drawn directly,
 * with its reports collected. Time is moved on through the kiosk, and labels are matched in
 * German.
 */
import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { outputBinding, Type } from '@angular/core';
import { TestKiosk } from '../../../../testing/test-kiosk';
import { CountDown } from './count-down.component';
import { CountdownDialogComponent } from './countdown-dialog.component';
import { CouponNumberPadDialogComponent } from './coupon-number-pad-dialog.component';
import { SimpleMessageDialogComponent } from './simple-message-dialog.component';
import { TipDialogComponent } from './tip-dialog.component';

let kiosk: TestKiosk;

beforeEach(async () => {
  kiosk = new TestKiosk();
  await kiosk.start();
});

function show(component: Type<unknown>, data: unknown) {
  const close = vi.fn();
  const view = kiosk.draw(component, {
    providers: [
      { provide: DIALOG_DATA, useValue: data },
      { provide: DialogRef, useValue: { id: 'dialog', close } },
    ],
  });
  return { ...view, close };
}

describe('a message', () => {
  const buttons = [{ langkey: 'ok', style: 'clear' }, { langkey: 'button_back' }];

  // The default may be given by index or by the entry itself. An equal but separate object marks
  // nothing, nor does an index outside the list. The first entry also shows that "action" replaces
  // its own style "clear", since the selector rejects the two together.
  it.each([
    [1, ['Zurück']],
    [buttons[0], ['OK']],
    [2, []],
    [-1, []],
    [{ langkey: 'ok' }, []],
  ])('with the default button %o', (default_button, highlighted) => {
    const { texts } = show(SimpleMessageDialogComponent, {
      langkey: 'ok',
      buttons,
      default_button,
    });
    expect(texts('.action:not(.clear)')).toEqual(highlighted);
  });

  it('has a paragraph for each key', () => {
    const { texts } = show(SimpleMessageDialogComponent, { langkey: ['main_sum', 'ok'] });
    expect(texts('p')).toEqual(['Summe', 'OK']);
  });
});

it.each([
  [3, 5],
  [75, 60],
  [30, 30],
  [undefined, 10],
])('the still-there question, given %s s, gives up after %i', async (timeout, seconds) => {
  const { close } = show(CountdownDialogComponent, { timeout });
  // Stops a tenth of a second short of the last tick, to show that the dialog does not close
  // early.
  await kiosk.wait(seconds - 0.1);
  expect(close).not.toHaveBeenCalled();
  await kiosk.wait(0.1);
  expect(close.mock.calls).toEqual([['timeout']]);
});

describe('a countdown', () => {
  function count() {
    const reports: string[] = [];
    const view = kiosk.draw(CountDown, {
      bindings: [outputBinding<string>('statusChanged', (status) => reports.push(status))],
    });
    return { ...view, reports };
  }

  it('goes on from the whole second at which it was paused', async () => {
    const { texts, touch, reports } = count();
    await kiosk.wait(3.6);
    touch('Anhalten');
    await kiosk.wait(30);
    touch('Fortsetzen');
    // 3.6 s leave 7 on the dial. 0.9 s after the resume it is still 7, and 0.9 + 6.1 makes the
    // full seven seconds to zero.
    await kiosk.wait(0.9);
    expect(texts('[role=timer]')).toEqual(['7']);
    await kiosk.wait(6.1);
    // Pressing play at zero must add no further "start" to the reports.
    touch('Fortsetzen');
    expect(texts('[role=timer]')).toEqual(['0']);
    expect(reports).toEqual(['start', 'stop', 'start', 'stop', 'done']);
  });

  it('leaves no timer behind', async () => {
    const { destroy } = count();
    await kiosk.do();
    const running = vi.getTimerCount();
    await kiosk.do(destroy());
    expect(vi.getTimerCount()).toBe(running - 1);
  });
});

it.each([
  ['1234567 Weiter', false, [['123456']]],
  ['12345 Weiter', true, []],
  ['012345 Weiter', true, []],
  ['012345 Weiter Weiter', false, []],
  ['12345 Weiter 6', true, []],
  ['12345 Weiter <', false, []],
  ['Weiter <', true, []],
  ['123456 Abbrechen', false, [[]]],
])('a coupon pad of six digits after "%s"', (touches, isRefused, results) => {
  const { texts, touch, close } = show(CouponNumberPadDialogComponent, 6);
  // Digits match one at a time because \d stands before \w+ in the pattern; words stay whole, and
  // < stands for the erase key.
  touches.match(/\d|<|\w+/g)!.forEach((key) => touch(key === '<' ? 'Letzte Ziffer löschen' : key));
  expect(texts('.input_not_valid')).toHaveLength(Number(isRefused));
  expect(close.mock.calls).toEqual(results);
});

// 5% of 8.50 is 0.425, so the total shows 8,93 €. In the second row the refusal overrides the 15%
// already chosen and closes with 0. In the third nothing is chosen, so close is not called.
it.each([
  [8.5, ['5%', 'Mit Trinkgeld weiter'], '8,93 €', [[5]]],
  [12.34, ['15%', 'Kein Trinkgeld'], '12,34 €', [[0]]],
  [12.34, ['Mit Trinkgeld weiter'], '12,34 €', []],
])('the tip on %d after %s', (basketprice, touches, total, results) => {
  const { texts, touch, close } = show(TipDialogComponent, { basketprice });
  touches.forEach(touch);
  expect(texts('b')).toEqual([total]);
  expect(close.mock.calls).toEqual(results);
});
