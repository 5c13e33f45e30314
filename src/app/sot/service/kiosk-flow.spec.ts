/*
 * Plays orders on a `TestKiosk` and checks the shown screen, the open dialogs, the hand-overs and
 * the frames sent. Each test starts from a fresh kiosk with the same four products, opens it, and
 * then calls the service as the screens would. `kiosk.answer` closes a dialog with a result, and
 * `kiosk.wait` takes seconds. The cases cover inactivity, the end of an order, hand-overs, the
 * dialog slot and coupons.
 */
import { kioskProduct, TestKiosk } from '../../../testing/test-kiosk';
import { ContentType, Ordertype } from '../../core/enumerations';

let kiosk: TestKiosk;

beforeEach(() => {
  kiosk = new TestKiosk();
  // Each product serves one coupon case: 1 can be had, 2 is on the blacklist below, the schedule
  // of 3 ended long ago, and 4 has the number 123, so that the code 0123 can be told from it.
  kiosk.stock([
    kioskProduct(1, 'Espresso', 2.2, { free_item_nr: 1234 }),
    kioskProduct(2, 'Tofu', 1, { free_item_nr: 2222 }),
    kioskProduct(3, 'Eis', 1, { free_item_nr: 3333, scheduled: true, scheduled_to_ymd: 20200101 }),
    kioskProduct(4, 'Tee', 1, { free_item_nr: 123 }),
  ]);
  kiosk.put(ContentType.ArticleAvailabililty, [
    { id: 1, location: 4711, product_ids_blacklist: '2' },
  ]);
});

describe('the still-there question', () => {
  // Settings outside the range are clamped: 3 and 2 rise to 5 and 5, 200 and 100 fall to 120 and
  // 60. Missing ones give 30 and 10.
  it.each([
    [3, 2, 5, 5],
    [200, 100, 120, 60],
    [undefined, null, 30, 10],
  ])(
    'with the settings %s and %s comes after %i s and counts %i s',
    async (show, close, after, timeout) => {
      kiosk.settings({ inactive_dlg_show_timeout: show, inactive_dlg_close_timeout: close });
      const sot = await kiosk.open();
      // With 5 s: a touch after 4 s starts the count again, 4.9 s later nothing has come, and 0.2
      // s after that the question is there. The second touch shows that touching alone does not
      // close it.
      await kiosk.wait(after - 1);
      sot.userActionDetected();
      await kiosk.wait(after - 0.1);
      expect(kiosk.dialogs).toEqual([]);
      await kiosk.wait(0.2);
      sot.userActionDetected();
      expect([kiosk.dialogs, kiosk.dialogData]).toEqual([['countdown'], { timeout }]);
    },
  );

  // The last column is what another 30 s bring. The order type page asks again, as the menu does,
  // but the splash screen has nobody to ask.
  it.each([
    ['yes', 'menu', ['countdown']],
    ['no', 'ordertype', ['countdown']],
    ['timeout', 'splashscreen', []],
  ])('answered with %s leads to the %s', async (answer, screen, later) => {
    await kiosk.open();
    await kiosk.wait(30);
    await kiosk.answer(answer);
    await kiosk.wait(30);
    expect([kiosk.screen, kiosk.dialogs]).toEqual([screen, later]);
  });
});

describe('the end of an order', () => {
  it('leaves nothing for the next guest', async () => {
    const sot = await kiosk.open();
    const then = vi.fn();
    // Changes the language, filter, basket, tip and pager, keeps a checkout position and leaves a
    // dialog open, so that whatever the clean-up misses shows below.
    sot.ChangeLanguage('en');
    sot.SetProductTagFilter([1]);
    sot.GetBasket().addProduct(kiosk.product(1));
    sot.OpenTippingDialog();
    await kiosk.answer(10);
    sot.OpenManualPagerInput(() => undefined);
    await kiosk.answer('042');
    await kiosk.do(sot.GoToCheckout(300));
    sot.OpenManualPagerInput(then);
    await kiosk.do(sot.GoToStartscreen());
    expect([kiosk.dialogs, sot.GetCurrentLanguage(), sot.GetProductTagFilter()]).toEqual([
      [],
      'de',
      [],
    ]);
    expect([then.mock.calls, sot.GetAndClearCheckoutComponentBuffer()]).toEqual([[], null]);

    // The frame of a second order shows the rest: a surviving tip or pager would not be 0, and a
    // surviving basket would cost more than one Espresso.
    await kiosk.do(sot.GoToMenu(Ordertype.pickup));
    sot.GetBasket().addProduct(kiosk.product(1));
    await kiosk.do(sot.StartPayment());
    expect(kiosk.sent()[0]).toMatch(/"pagerno":0,.*"tip":0,"price":2.2,.*"vat_level":2,"count":1/);
  });

  it('is not undone by a touch at that very moment', async () => {
    const sot = await kiosk.open();
    const back = vi.fn();
    await kiosk.do(sot.OpenProduct(kiosk.product(1), null, null, back));
    const { callback } = sot.GetAndClearProductComponentBuffer()!;
    // The calls follow each other without a pause, so the order has already ended when the last
    // three run. The callback belongs to the old order, `GoToMenu` finds none running, and
    // `StartPayment` sends nothing.
    await kiosk.do([sot.GoToStartscreen(), callback(), sot.GoToMenu(null, 80), sot.StartPayment()]);
    expect([kiosk.screen, back.mock.calls, kiosk.sent()]).toEqual(['splashscreen', [], []]);
  });
});

describe('a hand-over', () => {
  it('is read once, and leads back once', async () => {
    const sot = await kiosk.open();
    // The menu is already on the screen, so position 80 is not kept for a later visit.
    await kiosk.do(sot.GoToMenu(null, 80));
    expect(sot.GetAndClearMenuComponentBuffer()).toBeNull();
    const back = vi.fn(() => sot.GoToMenu(null, 90));
    await kiosk.do(sot.OpenProduct(kiosk.product(1), null, null, back));
    const { callback } = sot.GetAndClearProductComponentBuffer()!;
    // Like a double tap: only the first call leads back. Its position 90 is kept, because the
    // product screen is showing at that moment.
    await kiosk.do([callback(), callback()]);
    expect([back.mock.calls.length, sot.GetAndClearProductComponentBuffer()]).toEqual([1, null]);
    expect(sot.GetAndClearMenuComponentBuffer()).toEqual({ scroll_position: 90 });
  });
});

describe('the dialog slot', () => {
  it('holds one dialog, and a replaced one has no follow-up', async () => {
    const sot = await kiosk.open();
    const then = vi.fn();
    // The coupon input holds the slot, so the tip dialog is refused. The service dialog may
    // replace it, and the waiting code then settles with "cancel" instead of hanging.
    const code = sot.OpenManualCouponInput();
    expect(sot.OpenTippingDialog(then)).toBe(false);
    await kiosk.do(sot.OpenServiceDialog());
    expect([await code, sot.OpenCardlimitDialog(then), kiosk.dialogs]).toEqual([
      'cancel',
      false,
      ['dialog_service_call'],
    ]);
    await kiosk.touch('dialog_service_call_yes');
    expect([kiosk.sent(), then.mock.calls]).toEqual([['$10:service'], []]);
  });

  it('is free for the notice of a typed pager 000', async () => {
    const sot = await kiosk.open();
    const then = vi.fn();
    // The notice opens from within the pager event, so the number pad must have freed the slot by
    // then, or the notice would be refused.
    sot.evScanPagerDone.subscribe((isRead) => isRead || sot.OpenPagerCouldNotBeReadDialog());
    sot.OpenManualPagerInput(then);
    await kiosk.answer('000');
    expect([kiosk.dialogs, then.mock.calls]).toEqual([['dialog_pager_cannot_be_read'], [[true]]]);
  });

  it('remembers for this order that the tag filter was answered', async () => {
    const sot = await kiosk.open();
    const ids = sot.openProductTagFilterDialog();
    // An empty choice is an answer too. A dialog closed by the end of the order gives undefined
    // and leaves the flag false.
    await kiosk.answer([]);
    expect([await ids, sot.getForceTagFilterClosed()]).toEqual([[], true]);
    const dismissed = sot.openProductTagFilterDialog();
    await kiosk.do(sot.GoToOrdertype());
    expect([await dismissed, sot.getForceTagFilterClosed()]).toEqual([undefined, false]);
  });
});

describe('a coupon', () => {
  it('is refused unless its product can be had now', async () => {
    const sot = await kiosk.open();
    // Zero, a leading zero, an unknown number and a product whose schedule is over are refused
    // just like a missing code.
    for (const code of [undefined, 'none', '0', '0123', '9999', '3333']) {
      expect([code, await sot.openCouponProduct(code)]).toEqual([code, 'code_not_valid']);
    }
    // Tofu is known but blacklisted, which has an answer of its own.
    expect(await sot.openCouponProduct('2222')).toBe('product_not_available');
  });

  it('is done when the guest leaves its product', async () => {
    const sot = await kiosk.open();
    const settled = vi.fn();
    // The promise stays pending while the guest is at the product; the hand-over's callback
    // settles it.
    await kiosk.do(sot.openCouponProduct('1234').then(settled));
    expect([kiosk.screen, settled.mock.calls]).toEqual(['product', []]);
    await kiosk.do(sot.GetAndClearProductComponentBuffer()!.callback());
    expect(settled).toHaveBeenCalledWith('done');
  });
});
