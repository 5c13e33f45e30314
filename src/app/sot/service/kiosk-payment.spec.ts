/*
 * Drives a payment from the filled basket to its end through a simulated kiosk and bridge, and
 * checks three outcomes: the page shown, the dialogs open and the frames sent out. The shared
 * kiosk is rebuilt and stocked with one product before each test. Helpers bring it into a starting
 * state, after which the tests feed in bridge frames, touch dialog buttons and let simulated
 * seconds pass. Reading the sent frames also empties their record, so an expectation covers just
 * what went out since the previous reading.
 */
import { kioskProduct, TestKiosk } from '../../../testing/test-kiosk';
import { Ordertype } from '../../core/enumerations';
import type { SimpleMessageDialogData } from './kiosk-dialogs';
import { PayType } from './models/order-post-model';

const done = '$03:paymenttype=1;orderno=815';
const declined = '$05:paymenttype=1;declined';
const printerError = '$91:printererror';
const printerClear = '$91:printerclear';
/**
 * The basket's 20 on top of the amount 30 makes exactly the limit of 50, so this card is just good
 * enough for one product.
 */
const card = '$12:{"cardno":"900","amount":30,"limit":50}';

let kiosk: TestKiosk;

beforeEach(() => {
  kiosk = new TestKiosk();
  kiosk.stock([kioskProduct(1, 'Suppe', 20)]);
});

async function fillBasket(address?: Parameters<TestKiosk['open']>[0]) {
  const sot = await kiosk.open(address);
  sot.GetBasket().addProduct(kiosk.product(1));
  return sot;
}

async function sendOrder() {
  const sot = await fillBasket();
  await kiosk.do(sot.StartPayment());
  // This reading takes the $02 frame off the record, so a later $02 in a test would be a second
  // sending of the order.
  expect(kiosk.sent()).toEqual([expect.stringMatching(/^\$02:/)]);
  return sot;
}

async function restartBridge() {
  kiosk.bridge.stop();
  kiosk.bridge.isRunning = true;
  // Reopening the link takes about a second; without the wait the next step would still meet a
  // closed one.
  await kiosk.wait(1.1);
}

describe('a payment', () => {
  it('ends on the confirmation, and with the reset on the start page', async () => {
    const sot = await sendOrder();
    // After 300 seconds the payment counts as overdue and the inactivity watch starts, but its
    // question needs 30 more. At 320 no dialog may be open yet.
    await kiosk.wait(320);
    expect([kiosk.screen, kiosk.dialogs]).toEqual(['payment', []]);
    await kiosk.receive(done);
    expect([kiosk.screen, sot.currentOrderNo]).toEqual(['paymentconfirmation', '815']);
    await kiosk.receive('$04:reset');
    expect([kiosk.screen, sot.GetBasket().getCount(), kiosk.sent()]).toEqual([
      'splashscreen',
      0,
      [],
    ]);
  });

  it('goes out once, however often it is started', async () => {
    const sot = await fillBasket();
    // Both starts run at the same time, so the second must be stopped by the mark that the order
    // is sent and not by a change of page.
    await kiosk.do([sot.StartPayment(), sot.StartPayment()]);
    await kiosk.do([sot.SOTConnectionSendCancelScanning(), sot.GoToCheckout(), sot.StartPayment()]);
    expect(kiosk.sent().map((frame) => frame.slice(0, 3))).toEqual(['$02', '$80']);
    expect(kiosk.screen).toBe('payment');
  });

  // The third button, paying at the cash desk, depends on the pay type named in the frame. Type 2
  // does not get it, nor does type 1 when no further part follows.
  it.each([
    [declined, 3],
    ['$05:paymenttype=2;declined', 2],
    ['$05:paymenttype=1', 2],
  ])('that fails with %s offers %i ways on', async (frame, count) => {
    await sendOrder();
    await kiosk.receive(frame);
    expect((kiosk.dialogData as SimpleMessageDialogData).buttons).toHaveLength(count);
  });

  it('moves to the cash desk, even past another dialog', async () => {
    const sot = await sendOrder();
    const heard: string[] = [];
    sot.evPaymentChanged.subscribe(() => heard.push('changed'));
    sot.evPaymentDone.subscribe(() => heard.push('done'));
    // The service dialog is already open when the failure arrives; the failure dialog has to
    // replace it and not queue behind it.
    sot.OpenServiceDialog();
    await kiosk.receive(declined);
    expect(kiosk.dialogs).toEqual(['dialog_pay_fail']);
    await kiosk.touch('dialog_pay_fail_pos_pay');
    await kiosk.receive('$03:paymenttype=2;orderno=815');
    expect(kiosk.sent()).toEqual(['$07:paymenttype=2;repeat']);
    // A payment at the cash desk is announced through evPaymentDone and leaves the page alone,
    // whereas other pay types lead to the confirmation.
    expect([heard, kiosk.screen, sot.GetPayType()]).toEqual([
      ['changed', 'done'],
      'payment',
      PayType.atPOS,
    ]);
  });

  it('that failed is cancelled once when the guest begins anew', async () => {
    await sendOrder();
    await kiosk.receive(declined);
    await kiosk.wait(30);
    // Beginning anew ends the order while its failure is still unanswered, which is what sends the
    // cancel. The failure is forgotten first, so no second $08 follows.
    await kiosk.answer('no');
    expect([kiosk.sent(), kiosk.screen, kiosk.dialogs]).toEqual([['$08:cancel'], 'ordertype', []]);
  });

  it.each([
    ['a printer error', () => kiosk.receive(printerError)],
    ['a closed link', () => kiosk.do(kiosk.bridge.stop())],
  ])('that %s keeps from going out leads back to the basket', async (_, fault) => {
    const sot = await fillBasket();
    await fault();
    await kiosk.do(sot.StartPayment());
    // The basket must survive a failed sending, and the order must not be marked as sent, or the
    // second attempt below would be refused.
    expect([kiosk.screen, kiosk.sent(), sot.GetBasket().getCount()]).toEqual(['checkout', [], 1]);
    kiosk.bridge.isRunning = true;
    await kiosk.wait(2);
    await kiosk.receive(printerClear);
    await kiosk.wait(30);
    await kiosk.answer('yes');
    await kiosk.do(sot.StartPayment());
    expect(kiosk.sent()).toHaveLength(1);
  });

  it('is repeated only once the printer works again', async () => {
    await sendOrder();
    await kiosk.receive(printerError, declined);
    await kiosk.touch('dialog_pay_fail_retry_pay');
    // The retry is refused while the printer error lasts, yet the failure is kept as not asked, so
    // that the clear frame brings its dialog back.
    expect([kiosk.sent(), kiosk.dialogs]).toEqual([[], ['dialog_printer_error']]);
    await kiosk.receive(printerClear);
    expect(kiosk.dialogs).toEqual(['dialog_pay_fail']);
    await kiosk.touch('dialog_pay_fail_retry_pay');
    expect([kiosk.sent(), kiosk.dialogs]).toEqual([['$06:repeat'], []]);
  });

  it('can be cancelled under a printer error, and the bridge hears of it afterwards', async () => {
    await sendOrder();
    await kiosk.receive(printerError, declined);
    await kiosk.touch('dialog_pay_fail_cancel');
    // The guest gets away at once although nothing can be sent; the cancel stays owed until the
    // printer is clear.
    expect([kiosk.screen, kiosk.sent()]).toEqual(['splashscreen', []]);
    await kiosk.receive(printerClear);
    expect([kiosk.dialogs, kiosk.sent()]).toEqual([[], ['$08:cancel']]);
  });

  it('is watched after a restart of the bridge, and never sent again', async () => {
    await sendOrder();
    await restartBridge();
    await kiosk.wait(30);
    // Staying does not end the watch: the question comes back after another 30 seconds, and
    // leaving it unanswered ends the order without a cancel or a new sending.
    await kiosk.answer('yes');
    await kiosk.wait(30);
    await kiosk.answer('timeout');
    expect([kiosk.screen, kiosk.sent()]).toEqual(['splashscreen', []]);
  });

  it('is watched when its repeat goes to a bridge that has forgotten it', async () => {
    await sendOrder();
    await kiosk.receive(declined);
    await restartBridge();
    await kiosk.touch('dialog_pay_fail_retry_pay');
    // The restart has put the payment in doubt, and that outlives the repeat. Without it the watch
    // would stay off for 300 seconds and no countdown would be open here.
    await kiosk.wait(30);
    expect(kiosk.dialogs).toEqual(['countdown']);
  });

  it('without any answer is watched after five minutes, and still takes its result', async () => {
    const sot = await sendOrder();
    // 300 seconds until overdue plus 30 until the question give 330, so at 331 it is open.
    await kiosk.wait(331);
    await kiosk.answer('yes');
    await kiosk.wait(30);
    await kiosk.receive(done);
    expect([kiosk.screen, kiosk.dialogs, sot.currentOrderNo]).toEqual([
      'paymentconfirmation',
      [],
      '815',
    ]);
    await kiosk.receive('$04:reset');
    await kiosk.wait(400);
    // The result has cleared the overdue mark, so the end of the order does not renew the link and
    // the single connection attempt remains.
    expect([kiosk.dialogs, kiosk.sent(), kiosk.bridge.attempts.length]).toEqual([[], [], 1]);
  });

  it('without any answer is not cancelled, and the next guest gets a new link', async () => {
    await sendOrder();
    await kiosk.wait(331);
    await kiosk.answer('timeout');
    // Answers name no order, so an overdue payment must not share its link with the next guest.
    // The loader shows until the second attempt has connected.
    expect([kiosk.screen, kiosk.dialogs]).toEqual(['splashscreen', ['loader']]);
    await kiosk.wait(1.1);
    expect([kiosk.dialogs, kiosk.sent(), kiosk.bridge.attempts.length]).toEqual([[], [], 2]);
  });

  it('that is done is neither repeated nor cancelled after a late failure', async () => {
    await sendOrder();
    // The success arrives while the printer error freezes the communication state, so the payment
    // has to be remembered separately for the late failure to be ignored.
    await kiosk.receive(printerError, done, printerClear, declined);
    expect([kiosk.screen, kiosk.dialogs]).toEqual(['paymentconfirmation', []]);
    await kiosk.do(kiosk.sot.GoToStartscreen());
    expect(kiosk.sent()).toEqual([]);
  });

  it('that fails after its guest has gone is not offered to the next one', async () => {
    await sendOrder();
    await kiosk.receive(declined);
    await kiosk.touch('dialog_pay_fail_cancel');
    // No order is marked as sent any more, so this second failure is answered to the bridge and
    // not shown to whoever stands there now.
    await kiosk.receive(declined);
    expect([kiosk.screen, kiosk.dialogs]).toEqual(['splashscreen', []]);
  });

  it('that is reported again while the next guest chooses how to eat spares their order', async () => {
    const sot = await sendOrder();
    await kiosk.receive(done);
    await kiosk.do(sot.GoToOrdertype());
    await kiosk.receive(done);
    expect(kiosk.screen).toBe('ordertype');
    await kiosk.do(sot.GoToMenu(Ordertype.inHouse));
    await kiosk.receive('$04:reset');
    expect(kiosk.screen).toBe('menu');
  });

  it('that a pager starts under the still-there question is not watched', async () => {
    const sot = await fillBasket();
    // The subscription must exist before the pager number arrives, because the payment starts from
    // inside that event.
    sot.evScanPagerDone.subscribe(() => void sot.StartPayment());
    sot.SOTConnectionSendScanPager();
    await kiosk.wait(30);
    expect(kiosk.dialogs).toEqual(['countdown']);
    await kiosk.receive('$14:42');
    // Sending the order stops the watch, so the open question goes and none returns in 120
    // seconds, well below the 300 for an overdue payment.
    await kiosk.wait(120);
    expect([kiosk.screen, kiosk.dialogs]).toEqual(['payment', []]);
    expect(kiosk.sent()).toEqual(['$13:pager', expect.stringContaining('"pagerno":42')]);
  });

  it.each(['$04:reset', done, declined])(
    'leaves the next order alone with a late %s',
    async (frame) => {
      const sot = await sendOrder();
      await kiosk.receive(done);
      await kiosk.do(sot.GoToOrdertype());
      await kiosk.do(sot.GoToMenu(Ordertype.inHouse));
      sot.GetBasket().addProduct(kiosk.product(1));
      // The extra reset checks that the late frame has not put the kiosk back into a paying state,
      // in which a reset would discard the new basket.
      await kiosk.receive(frame, '$04:reset');
      expect([kiosk.screen, kiosk.dialogs, sot.GetBasket().getCount()]).toEqual(['menu', [], 1]);
    },
  );

  it('takes an open still-there question away with the reset', async () => {
    await sendOrder();
    await kiosk.receive(done);
    await kiosk.wait(30);
    await kiosk.receive('$04:reset');
    await kiosk.wait(60);
    expect([kiosk.screen, kiosk.dialogs]).toEqual(['splashscreen', []]);
  });
});

describe('a payment by card', () => {
  async function payWith(frame: string) {
    const sot = await fillBasket({ payByCard: true });
    expect(kiosk.screen).toBe('cardscan');
    sot.SetPayType(PayType.atCard);
    // Subscribed before the scan is requested, so that the card frame leads straight into the
    // payment.
    sot.evScanCardDone.subscribe(() => sot.TryCardPayment());
    sot.SOTConnectionSendScanCard();
    await kiosk.receive(frame);
    return sot;
  }

  it('covers the page until its result, up to the very limit', async () => {
    const sot = await payWith(card);
    // The card event has already started the payment; this second try must not send another order.
    sot.TryCardPayment();
    await kiosk.wait(120);
    expect(kiosk.dialogs).toEqual(['loader']);
    expect(kiosk.sent()).toEqual([
      '$11:card',
      expect.stringContaining('"paymenttype":3,"cardno":"900"'),
    ]);
    await kiosk.receive('$03:paymenttype=3;orderno=7');
    expect([kiosk.screen, kiosk.dialogs]).toEqual(['paymentconfirmation', []]);
  });

  it('leads back to the basket a cent above the limit', async () => {
    // The first "50" in the frame is the limit, so only that changes: 30 + 20 = 50 now exceeds
    // 49.99.
    await payWith(card.replace('50', '49.99'));
    expect(kiosk.dialogs).toEqual(['cardlimit']);
    await kiosk.answer();
    expect([kiosk.screen, kiosk.sent()]).toEqual(['checkout', ['$11:card']]);
  });
});

describe('whatever the bridge sends', () => {
  const states: Record<string, () => Promise<unknown>> = {
    'on the start page': () => kiosk.start(),
    'in the menu': fillBasket,
    'waiting for a pager': async () => (await fillBasket()).SOTConnectionSendScanPager(),
    'waiting for the payment': sendOrder,
    'after a failed payment': () => sendOrder().then(() => kiosk.receive(declined)),
    'after the payment': () => sendOrder().then(() => kiosk.receive(done)),
  };
  // Besides valid frames this has an unknown code, a code that is too short, an empty body and a
  // value that is not even a string.
  const frames = [
    done,
    declined,
    '$04:reset',
    card,
    '$14:x',
    '$16:error_scan',
    printerError,
    '$99:x',
    '$4:reset',
    '$04:',
    7,
  ];

  it.each(Object.keys(states))(
    '%s, twice, an abandoned kiosk returns to its start page',
    async (state) => {
      for (const frame of frames) {
        // Clears what the previous round left behind, such as a cancel; sendOrder expects its $02
        // to be the only frame on record.
        kiosk.sent();
        await states[state]();
        // The closing clear frame lifts any printer error, which would otherwise carry over into
        // the next round on the same kiosk.
        await kiosk.receive(frame, frame, printerClear);
        await kiosk.wait(331);
        // Some combinations are back on the start page by now and ask nothing, so the question is
        // answered only if it is open.
        if (kiosk.dialogs.includes('countdown')) {
          await kiosk.answer('timeout');
          await kiosk.wait(1.1);
        }
        const orders = kiosk.sent().filter((sent) => sent.startsWith('$02'));
        // The frame is part of the comparison so that a failure tells which round of the loop
        // broke.
        expect([frame, kiosk.screen, kiosk.dialogs, orders]).toEqual([
          frame,
          'splashscreen',
          [],
          [],
        ]);
      }
    },
  );
});
