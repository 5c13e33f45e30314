/*
 * Plays the typed coupon through on a test kiosk: a wrong code that is tried again, a good one
 * that opens its product, and an order that ends too early. Both tests start with the number pad
 * open and a spy in place of the way back.
 */
import { TestKiosk } from '../../../../testing/test-kiosk';
import { enterCoupon } from './coupon-entry';

async function padOpened() {
  const kiosk = new TestKiosk();
  const sot = await kiosk.open();
  const backToMenu = vi.fn();
  await kiosk.do(enterCoupon(sot, backToMenu));
  return { kiosk, sot, backToMenu };
}

describe('a typed coupon', () => {
  it('is asked for again after a wrong code, and leads back once its product was shown', async () => {
    const { kiosk, sot, backToMenu } = await padOpened();
    await kiosk.answer('9999');
    await kiosk.touch('coupons_enter_new_code');
    expect(kiosk.dialogs).toEqual(['couponNumberPad']);
    await kiosk.answer('1234');
    expect(kiosk.screen).toBe('product');
    expect(backToMenu).not.toHaveBeenCalled();
    await kiosk.do(sot.GetAndClearProductComponentBuffer()!.callback());
    expect(backToMenu).toHaveBeenCalledOnce();
  });

  it('ends with its order', async () => {
    const { kiosk, sot, backToMenu } = await padOpened();
    // Not awaited yet, so that the order ends while the code is still being dealt with. The late
    // result must then open no dialog.
    const typed = kiosk.answer('9999');
    sot.GoToStartscreen();
    await typed;
    expect([kiosk.screen, kiosk.dialogs]).toEqual(['splashscreen', []]);
    expect(backToMenu).not.toHaveBeenCalled();
  });
});
