/*
 * Runs the scan pages against a test kiosk and compares the messages sent, the screen reached and
 * the dialogs open. Together the cases fix the rules of injectScan: when a scan is requested, when
 * it is cancelled and when a late touch must have no effect.
 */
import { kioskProduct, TestKiosk } from '../../../../testing/test-kiosk';
import { PayType } from '../../service/models/order-post-model';
import { CardScanComponent } from './card-scan.component';
import { CouponScanComponent } from './coupon-scan.component';
import { PagerComponent } from './pager.component';

/**
 * Opens a kiosk with one product in stock and in the basket. The pay type is set only for card
 * orders.
 */
async function ordering(payByCard = false, settings = {}) {
  const kiosk = new TestKiosk();
  kiosk.stock([kioskProduct(1, 'Cola', 3)]);
  kiosk.settings(settings);
  const sot = await kiosk.open({ payByCard });
  sot.GetBasket().addProduct(kiosk.product(1));
  if (payByCard) {
    sot.SetPayType(PayType.atCard);
  }
  return { kiosk, sot };
}

describe('a scan page', () => {
  it('asks again at once when its notice cannot open', async () => {
    const { kiosk, sot } = await ordering();
    kiosk.draw(PagerComponent);
    // A dialog that is already open keeps the pager notice from opening, so the second request
    // goes out without a touch.
    sot.OpenServiceDialog();
    await kiosk.receive('$14:error_pager');
    expect(kiosk.sent()).toEqual(['$13:pager', '$13:pager']);
  });

  it('stops its scan when it is left, and begins none afterwards', async () => {
    const { kiosk } = await ordering();
    kiosk.draw(CouponScanComponent).destroy();
    const pager = kiosk.draw(PagerComponent);
    await kiosk.receive('$14:error_pager');
    // The page goes while its notice is still open. Closing the notice then calls ask, which finds
    // the page destroyed, so no second pager request follows. No cancel follows either, as the
    // pager scan had already ended with the error.
    pager.destroy();
    await kiosk.touch('ok');
    expect(kiosk.sent()).toEqual(['$15:raw_scan', '$80:cancel', '$13:pager']);
  });

  it('opens no pad over the payment that its pager has begun', async () => {
    const { kiosk } = await ordering();
    const { touch } = kiosk.draw(PagerComponent);
    // This result ends the waiting, so the touch on the button for typing is ignored.
    await kiosk.receive('$14:42');
    touch('Nummer eintippen');
    expect([kiosk.screen, kiosk.dialogs]).toEqual(['payment', []]);
  });
});

it('books on the card that is read when none was known', async () => {
  const { kiosk } = await ordering(true);
  kiosk.draw(CardScanComponent);
  await kiosk.receive('$12:{"cardno":"900","amount":0,"limit":50}');
  expect(kiosk.sent().at(-1)).toContain('$02:{"paymenttype":3,"cardno":"900"');
});

it.each([
  [true, ['pager', 'cardscan']],
  [false, ['cardscan']],
])('leads back from an unreadable card (with pagers: %s) to %s', async (use_pager, ways) => {
  const { kiosk } = await ordering(true, { use_pager });
  kiosk.draw(CardScanComponent);
  await kiosk.receive('$12:error_card');
  await kiosk.touch('ok');
  const pages = [CardScanComponent, PagerComponent];
  const screens = [];
  // Only the index is used: it picks the page to draw, first the card page and then the pager
  // page. With pagers the card page leads to the pager page; without them it calls GoToCheckout,
  // which in this setup is expected to end on "cardscan".
  for (const [index] of ways.entries()) {
    kiosk.draw(pages[index]).touch('Zurück');
    await kiosk.do();
    screens.push(kiosk.screen);
  }
  expect(screens).toEqual(ways);
});

describe('giving up on a wrong coupon', () => {
  it('leads to the menu after a scan', async () => {
    const { kiosk, sot } = await ordering();
    await kiosk.do(sot.GoToCouponScan());
    kiosk.draw(CouponScanComponent);
    await kiosk.receive('$16:TSAR=9999');
    // After a scan, giving up leads to the menu, so no further scan request is sent.
    await kiosk.touch('coupons_cancel');
    expect([kiosk.screen, ...kiosk.sent()]).toEqual(['menu', '$15:raw_scan', '$80:cancel']);
  });

  it('leads to a new scan after typing', async () => {
    const { kiosk, sot } = await ordering();
    await kiosk.do(sot.GoToCouponScan());
    kiosk.draw(CouponScanComponent).touch('Code eintippen');
    await kiosk.answer('9999');
    await kiosk.touch('coupons_enter_new_code');
    await kiosk.answer('9998');
    // The typed flow gives up into a new scan, which is the last message expected. The single
    // cancel comes from the switch to typing; the second try on the pad sends nothing.
    await kiosk.touch('coupons_cancel');
    expect([kiosk.screen, ...kiosk.sent()]).toEqual([
      'coupon',
      '$15:raw_scan',
      '$80:cancel',
      '$15:raw_scan',
    ]);
  });
});
