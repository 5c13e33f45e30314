/*
 * Tests scanning and the bridge link through the public SOTService, with TestKiosk playing the
 * bridge. Each test feeds raw frames in and compares the frames sent, the dialogs shown and the
 * events heard. Calling kiosk.sent() also empties its record, so each check sees only what was
 * sent since the previous call.
 */
import { kioskProduct, TestKiosk } from '../../../testing/test-kiosk';
import type { SOTService } from './sot.service';

let kiosk: TestKiosk;
let sot: SOTService;
/**
 * Collects the events of all three scan kinds in order, so a result of the wrong kind or a second
 * one shows up as well.
 */
let heard: unknown[];

beforeEach(async () => {
  kiosk = new TestKiosk();
  kiosk.stock([kioskProduct(1, 'Suppe', 20)]);
  sot = await kiosk.open();
  heard = [];
  // Pushes the card itself when it was read and false otherwise, so one entry checks both the
  // event and currentCard.
  sot.evScanCardDone.subscribe((isRead) => heard.push(isRead && sot.currentCard));
  sot.evScanPagerDone.subscribe((isRead) => heard.push(isRead));
  sot.evScanCouponDone.subscribe((code) => heard.push(code));
});

describe('a scan', () => {
  // The card's amount arrives as text and must come out as a number. For coupons, undefined is an
  // address without the TSAR parameter, "none" the fallback for data that cannot be parsed, and
  // "0" a scan that brought no coupon.
  it.each([
    ['Card', '$12:{"cardno":"900","amount":"30","limit":50}', { no: '900', amount: 30, limit: 50 }],
    ['Card', '$12:{"cardno":"","amount":0,"limit":50}', false],
    ['Card', '$12:error_card', false],
    ['Card', '$12:null', false],
    ['Card', '$12:{', false],
    ['Pager', '$14:042', true],
    ['Pager', '$14:0', false],
    ['Pager', '$14:4x', false],
    ['Pager', '$14:-4', false],
    ['Pager', '$14:4.2', false],
    ['Pager', '$14:error_pager', false],
    ['Coupon', '$16:TSAR=1234', '1234'],
    ['Coupon', '$16: https://shop.example/?a=1&TSAR=1234\r\n', '1234'],
    ['Coupon', '$16:https://shop.example/', undefined],
    ['Coupon', '$16:1234', 'none'],
    ['Coupon', '$16:error_scan', '0'],
  ] as const)('of a %s reads %j once', async (kind, frame, result) => {
    sot[`SOTConnectionSendScan${kind}`]();
    // The frame comes twice, but the first one sets the state back to free, so the second is not
    // accepted and heard keeps a single entry.
    await kiosk.receive(frame, frame);
    expect(heard).toEqual([result]);
  });

  it('of another kind waits for its turn', async () => {
    sot.SOTConnectionSendScanCoupon();
    sot.SOTConnectionSendScanPager();
    await kiosk.receive('$14:42');
    // The card scan is neither pending nor wished for, so stopping it must leave the coupon scan
    // and the waiting pager alone.
    sot.StopScan('card');
    expect([heard, kiosk.sent()]).toEqual([[], ['$15:raw_scan']]);
    sot.StopScan('coupon');
    expect(kiosk.sent()).toEqual(['$80:cancel', '$13:pager']);
  });

  it.each([
    ['before', true],
    ['while', false],
  ])('asked for %s the link is down is asked of the new bridge', async (_, isBefore) => {
    const steps = [() => sot.SOTConnectionSendScanPager(), () => kiosk.bridge.stop()];
    // Asked before the outage, the scan is pending and resume repeats its frame; asked during it,
    // sending fails and the scan is kept as a wish. Both ways must give exactly one new request.
    (isBefore ? steps : steps.reverse()).forEach((step) => step());
    kiosk.sent();
    kiosk.bridge.isRunning = true;
    await kiosk.wait(2);
    await kiosk.receive('$14:42');
    expect([kiosk.sent(), heard]).toEqual([['$13:pager'], [true]]);
  });

  it.each([
    ['nothing', () => undefined, []],
    ['its result', () => kiosk.receive('$14:42'), ['$13:pager']],
    ['the end of the order', () => kiosk.do(sot.GoToStartscreen()), ['$80:cancel']],
    ['its cancelling', () => sot.SOTConnectionSendCancelScanning(), ['$80:cancel']],
    [
      'the next page',
      () => [sot.StopScan('pager'), sot.SOTConnectionSendScanCard()],
      ['$80:cancel', '$11:card'],
    ],
  ])('catches up when %s fell into a printer error', async (_, meanwhile, frames) => {
    sot.SOTConnectionSendScanPager();
    kiosk.sent();
    await kiosk.receive('$91:printererror');
    await meanwhile();
    // During the printer error nothing may go out; what was missed is remembered and made up for
    // when the error clears.
    expect(kiosk.sent()).toEqual([]);
    await kiosk.receive('$91:printerclear');
    expect(kiosk.sent()).toEqual(frames);
  });

  it('goes on under a restarted bridge, which knows of no printer error', async () => {
    sot.SOTConnectionSendScanPager();
    await kiosk.receive('$91:printererror');
    kiosk.sent();
    kiosk.bridge.stop();
    kiosk.bridge.isRunning = true;
    await kiosk.wait(2);
    await kiosk.receive('$14:42');
    expect([kiosk.dialogs, kiosk.sent(), heard]).toEqual([[], ['$13:pager'], [true]]);
  });

  it('ends with the order, as does one that was waiting', async () => {
    sot.SOTConnectionSendScanCoupon();
    sot.SOTConnectionSendScanPager();
    await kiosk.do(sot.GoToStartscreen());
    // Clearing the printer triggers another resume, which would send the pager request if the wish
    // had outlived the order.
    await kiosk.receive('$91:printerclear');
    expect(kiosk.sent()).toEqual(['$15:raw_scan', '$80:cancel']);
  });
});

describe('the link', () => {
  it('comes back after an outage, and tells the newest error lines', async () => {
    sot.StopInactiveDialogTimer();
    sot.GetBasket().addProduct(kiosk.product(1));
    kiosk.bridge.stop();
    kiosk.bridge.frames.length = kiosk.errors.length = 0;
    await kiosk.wait(60);
    // The whole outage writes one error line, not one for each failed attempt.
    expect([kiosk.dialogs, kiosk.errors.length]).toEqual([['loader'], 1]);
    const { attempts } = kiosk.bridge;
    // Skips the gap between the first two attempts. The pauses then grow by a second each time and
    // stay at five.
    const pauses = attempts.slice(2).map((at, index) => at - attempts[index + 1]);
    expect(pauses.slice(0, 6)).toEqual([2000, 3000, 4000, 5000, 5000, 5000]);

    for (let line = 1; line <= 205; line++) {
      sot.coreLogService.error('Test', `line ${line}`);
    }
    kiosk.bridge.isRunning = true;
    await kiosk.wait(5);
    const { frames } = kiosk.bridge;
    expect([frames.length, frames[0]]).toEqual([201, '$01:Connection success']);
    expect(frames[1]).toMatch(/^\$09:.*line 6\r\n$/);
    expect(frames[200]).toMatch(/line 205\r\n$/);
    expect([kiosk.dialogs, sot.GetBasket().getCount()]).toEqual([[], 1]);
  });

  it('keeps a line that it could not send, without writing another', () => {
    kiosk.bridge.frames.length = kiosk.errors.length = 0;
    // Only the first send fails. The second error then delivers both lines in order, and the
    // length of 2 proves that the failure logged nothing itself.
    vi.spyOn(kiosk.bridge.socket!, 'send').mockImplementationOnce(() => {
      throw new Error('full');
    });
    sot.coreLogService.error('Test', 'first');
    sot.coreLogService.error('Test', 'second', { headers: { Authorization: 'Bearer secret' } });
    expect(kiosk.bridge.frames).toEqual(kiosk.errors.map((line) => `$09:${line}`));
    expect(kiosk.errors).toHaveLength(2);
    expect(kiosk.errors[1]).not.toContain('secret');
  });
});
