/*
 * Orders at the kiosk from the menu to the order number, with the test playing the devices behind
 * the bridge. The kiosk's requests and the answers to them are text frames, a `$`, two digits and
 * a colon before the content; `bridge.waitFor` waits for a request and `bridge.send` delivers an
 * answer. Apart from the demo, a test stocks the platform before `startKiosk`, as settings and
 * dishes must be there when the kiosk loads. Tests that need long waits also install a fake clock
 * before that and move it by hand. Comparing the full list of frames shows that nothing was sent
 * twice or too early.
 */
import type { Locator, Page } from '@playwright/test';
import {
  addAtOnce,
  addBowl,
  basketLines,
  beginOrder,
  button,
  card,
  expectFitForFingers,
  fillers,
  kioskDishes,
  scrollTop,
  slip,
  stockKiosk,
  swipe,
  touch,
  touchTwice,
} from './fixtures/kiosk-menu.ts';
import { type Bridge, expect, expectKioskScreen, startKiosk, test } from './fixtures/kiosk.ts';
import { skipTime } from './fixtures/time.ts';

/**
 * A name given as a string matches any part of the title, ignoring case, so a few words such as
 * 'übersteigt das Limit' are enough.
 */
const dialog = (page: Page, name: string) => page.getByRole('dialog', { name });
const stillThere = (page: Page) => dialog(page, 'Bist Du noch da?');
const payFailed = (page: Page) => dialog(page, 'Die Zahlung hat leider nicht geklappt.');
const loader = (page: Page) => dialog(page, 'Bitte warten');
const lines = (page: Page) => page.locator('sot-checkout .main li');
const heading = (page: Page, name: string) => page.getByRole('heading', { name });
/**
 * Cuts off the four characters of the prefix, such as `$02:`, and parses the rest as JSON.
 */
const orderOf = (frame: string) => JSON.parse(frame.slice(4));
/**
 * `cardFrame('901', 0, 3)` gives `$12:{"cardno":"901","amount":0,"limit":3}`, the answer to a
 * request `$11:`.
 */
const cardFrame = (cardno: string, amount: number, limit: number) =>
  `$12:${JSON.stringify({ cardno, amount, limit })}`;

/**
 * Without tip and pager, the choice of a payment leads straight to the order frame `$02:`.
 */
const atOnce = { request_tip: false, use_pager: false };

async function press(within: Page | Locator, ...names: string[]): Promise<void> {
  // Each click waits for its button, so the names may belong to successive screens, as in 'Jetzt
  // bestellen', 'Hier mit Karte'.
  for (const name of names) {
    await button(within, name).click();
  }
}

/** From the start page to the checkout. */
async function orderCola(page: Page): Promise<void> {
  await beginOrder(page);
  await addAtOnce(page, 'Cola');
  await press(page, 'Jetzt bestellen');
  await expectKioskScreen(page, 'checkout');
}

/** Answers the request with that number, once it has come. */
async function reply(bridge: Bridge, request: string, count: number, frame: string): Promise<void> {
  // The count runs through the whole test: a 2 waits for the second frame with that prefix, not
  // for the next one. An answer sent before its request would reach a kiosk that is not asking.
  await bridge.waitFor(request, count);
  await bridge.send(frame);
}

test('an order is right to the cent, and a late reset spares the next one', async ({
  page,
  platform,
  bridge,
}) => {
  await stockKiosk(platform, { settings: { deposit_view: false } });
  await startKiosk(page, bridge);
  await beginOrder(page);
  await addBowl(page);
  for (const name of ['Wrap', 'Cola', 'Cola']) {
    await addAtOnce(page, name);
  }
  await press(page, 'Jetzt bestellen');

  // The taxes are contained in the total. The two colas give 6.40 × 19 / 119 = 1.02, and bowl and
  // wrap give 21.30 × 7 / 107 = 1.39. The three lines add up to 27.70.
  await expect(page.locator('.amounts p')).toHaveText([
    /^inkl\. Pfand\s*0,30\s€$/,
    /^inkl\. MwSt\. 19 % \s*1,02\s€$/,
    /^inkl\. MwSt\. 7 % \s*1,39\s€$/,
    /^Gesamt\s*27,70\s€$/,
  ]);
  await expect(lines(page).locator('.price')).toHaveText(['14,00 €', '7,30 €', '6,40 €']);
  // Two of the three lines can be changed. In the order frame below, bowl and wrap carry add-ons
  // and the cola has none.
  await expect(button(lines(page), 'Ändern')).toHaveCount(2);
  await expect(card(page, 'Espresso')).toContainText('2,20 €');
  await expectFitForFingers(page);

  await press(page, 'Hier mit Karte');
  const tip = dialog(page, 'Trinkgeld');
  await touch(button(tip, 'Mit Trinkgeld weiter'));
  // The second choice replaces the first. 15 % of 27.70 is 4.155, rounded to 4.16, which makes
  // 31.86 in all.
  await press(tip, '10%', '15%');
  await expect(tip.getByRole('button', { pressed: true })).toHaveText('15%');
  await expect(tip.locator('p > :last-child')).toHaveText(['27,70 €', '4,16 €', '31,86 €']);
  await expectFitForFingers(page);
  await press(tip, 'Mit Trinkgeld weiter');

  await bridge.waitFor('$13:');
  await expectFitForFingers(page);
  await touchTwice(button(page, 'Nummer eintippen'));
  // The second touch must not open a second pad.
  await expect(page.getByRole('dialog')).toHaveCount(1);
  await expectFitForFingers(page);
  // 000 is refused with a message. After that, OK without any digit just leads back to the scan,
  // where the pad can be opened again.
  await press(page, '0', '0', '0', 'OK');
  await press(dialog(page, 'Pager nicht erkennen'), 'OK');
  await press(page, 'Nummer eintippen', 'OK');
  // 049 loses its last digit and becomes 04, then 042. The 7 is a fourth digit and is not taken,
  // so the order carries pager number 42.
  await press(page, 'Nummer eintippen', '0', '4', '9', 'Letzte Ziffer löschen', '2', '7', 'OK');

  // Compared as text, so the order of the keys and the form of the numbers count too. An add-on
  // taken twice is listed twice, as in `33,33`. A product's price already includes its add-ons and
  // is for one piece: 14 + 7.3 + 2 × 3.2 = 27.70, and the tip of 4.16 makes the 31.86 at the top.
  expect(await bridge.waitFor('$02:')).toBe(
    '$02:{"paymenttype":1,"cardno":"","pagerno":42,"customer":0,"webvoucherno":0,"tip":4.16,"price":31.86,"discount_percentage":0,"products":[{"product_id":104,"pe":1,"price":14,"vat_level":1,"count":1,"addons":"31,32,33,33","addons_price":4.5,"valid_date":0},{"product_id":103,"pe":1,"price":7.3,"vat_level":1,"count":1,"addons":"41,41","addons_price":0.8,"valid_date":0},{"product_id":102,"pe":1,"price":3.2,"vat_level":1,"count":2,"addons":"","addons_price":0,"valid_date":0}]}',
  );
  // Opening the pad cancels the scan for the pager, and closing it without a valid number asks
  // again. The pad was opened three times, which makes three pairs before the order itself.
  expect((await bridge.frames()).slice(0, -1)).toEqual(
    Array(3).fill(['$13:pager', '$80:cancel']).flat(),
  );
  await expect(heading(page, 'Zahle am Kartenterminal')).toBeVisible();
  await expectFitForFingers(page);

  await bridge.send('$03:paymenttype=1;orderno=815');
  // Stops the countdown, which would otherwise leave this screen during the checks that follow.
  await press(page, 'Anhalten');
  await expect(page.getByText('815', { exact: true })).toBeVisible();
  await expectFitForFingers(page);

  await press(page, 'Neue Bestellung', 'Hier essen');
  await addAtOnce(page, 'Cola');
  // This reset still belongs to the finished order, while the next guest already has a cola in the
  // basket.
  await bridge.send('$04:reset');
  // The kiosk's own report proves that the reset has been handled. Without it, the two checks
  // below could pass before anything had happened.
  await expect.poll(async () => String(await bridge.frames('$09:'))).toContain('msg:reset');
  await expectKioskScreen(page, 'menu');
  await expect(basketLines(page)).toHaveText([/Cola/]);
});

test('the checkout keeps its place, follows the basket and takes no empty one', async ({
  page,
  platform,
  bridge,
}) => {
  // Eight fillers and the wrap make nine lines, enough for the list to scroll and the arrows to
  // appear.
  await stockKiosk(platform, { dishes: [...kioskDishes, ...fillers(8)], settings: atOnce });
  await startKiosk(page, bridge, { pay: 'pay_pos=1' });
  await beginOrder(page);
  for (const name of [...fillers(8).map(({ label }) => label), 'Wrap']) {
    await addAtOnce(page, name);
  }
  await press(page, 'Jetzt bestellen');
  await expect(button(page, 'An der Kasse')).toBeVisible();
  // With the cash desk as the only way to pay, there is nothing to choose and the question is left
  // out.
  await expect(button(page, 'Hier mit Karte')).toBeHidden();
  await expect(page.getByText('Wie möchtest Du bezahlen?')).toBeHidden();

  const list = page.locator('sot-checkout .area');
  const arrows = page.locator('sot-checkout .arrows');
  await expect(arrows).toBeVisible();
  await list.evaluate((area) => area.scrollTo(0, area.scrollHeight));
  await expect(arrows).toBeHidden();
  // Read after scrolling, because the browser stops at the end of the list and not at the height
  // that was asked for.
  const position = await scrollTop(list);
  // Playwright's own click may scroll the list first.
  await button(lines(page), 'Ändern').dispatchEvent('click');
  await expectKioskScreen(page, 'product');
  await button(page, 'Zurück').last().click();
  // Polled, since the list may get its place back a moment after the screen has changed.
  await expect.poll(() => scrollTop(list)).toBe(position);

  await press(page, 'Espresso', 'Hinzufügen');
  // The espresso makes ten lines. One 'Weniger' on the last line takes it away again, which leaves
  // the nine that the loop counts down from.
  await expect(lines(page)).toHaveCount(10);
  await press(lines(page).first(), 'Mehr');
  await expect(page.locator('.sot-total b')).toHaveText('54,50 €');
  await press(lines(page).last(), 'Weniger');
  for (let left = 9; left > 0; left--) {
    // Waits for the list to shrink before the next click, which could otherwise hit a line that is
    // about to vanish. The first line holds two pieces by now and still goes with one 'Entfernen'.
    await expect(lines(page)).toHaveCount(left);
    await press(lines(page).first(), 'Entfernen');
  }
  await expect(arrows).toBeHidden();
  await expect(page.locator('.amounts p')).toHaveText([/^Gesamt\s*0,00\s€$/]);
  // With an empty basket this must lead nowhere: 'Zurück' still finds the menu, and the list of
  // frames stays empty to the end.
  await touch(button(page, 'An der Kasse'));
  await press(page, 'Zurück');
  await expectKioskScreen(page, 'menu');
  expect(await bridge.frames()).toEqual([]);
});

test('no question interrupts a payment, and a guest who has gone leaves nothing', async ({
  page,
  platform,
  bridge,
}) => {
  // In seconds: the question comes after 5 without a touch, and 60 more without an answer end the
  // order. The clock is moved by 5100 ms and 60,000 ms to pass just these limits.
  const settings = {
    request_tip: false,
    inactive_dlg_show_timeout: 5,
    inactive_dlg_close_timeout: 60,
  };
  await stockKiosk(platform, { settings });
  await page.clock.install();
  await startKiosk(page, bridge);
  const waitAtPager = async (way: string) => {
    // A slow machine may take five seconds for a step.
    await page.addLocatorHandler(stillThere(page), () => press(page, 'Ja, weiter'));
    await orderCola(page);
    await press(page, way);
    await expectKioskScreen(page, 'pager');
    // The handler answers the question whenever it gets in the way of the steps above. It has to
    // go before the clock moves, or it would dismiss the very question expected next.
    await page.removeLocatorHandler(stillThere(page));
    await page.clock.runFor(5100);
    await expect(stillThere(page)).toBeVisible();
  };

  await waitAtPager('Hier mit Karte');
  await page.emulateMedia({ reducedMotion: 'reduce' });
  await expectFitForFingers(page);
  // The pager is recognised while the question is open. That counts as an answer: the question
  // closes and the order goes out.
  await bridge.send('$14:42');
  await bridge.waitFor('$02:');
  await expect(stillThere(page)).toBeHidden();
  // Four times the limit passes during the payment, and no question may come up.
  await page.clock.runFor(20_000);
  await expectKioskScreen(page, 'payment');
  await expect(stillThere(page)).toBeHidden();
  await bridge.send('$03:paymenttype=1;orderno=815');
  await expect(page.getByText('815', { exact: true })).toBeVisible();
  await page.clock.runFor(6000);
  await expect(stillThere(page)).toBeHidden();

  // Without a receipt the guest needs the number, for as long as that takes.
  await bridge.send('$91:printererror');
  const notice = await dialog(page, 'Der Drucker braucht kurz Hilfe.').boundingBox();
  const number = await page.getByText('815', { exact: true }).boundingBox();
  // The lower edge of the number must lie above the notice, so that the guest can read both.
  expect(number!.y + number!.height).toBeLessThan(notice!.y);
  // Without the printer error, the countdown would have led back to the start page well before
  // this.
  await page.clock.runFor(60_000);
  await expectKioskScreen(page, 'paymentconfirmation');
  await bridge.send('$91:printerclear');
  // Once the countdown is stopped, nothing else would free the kiosk, so the question is allowed
  // again after five seconds.
  await press(page, 'Anhalten');
  await page.clock.runFor(5100);
  await expect(stillThere(page)).toBeVisible();
  await bridge.send('$04:reset');
  await expectKioskScreen(page, 'splashscreen');
  await expect(stillThere(page)).toBeHidden();

  await waitAtPager('An der Kasse');
  await bridge.send('$14:43');
  // The second order of this test, hence the count of 2.
  await reply(bridge, '$02:', 2, '$03:paymenttype=2;orderno=816');
  await expect(page.getByRole('timer')).toBeVisible();
  await page.clock.runFor(6000);
  await expect(stillThere(page)).toBeHidden();
  // Together with the six seconds before, this makes the 20 of the countdown. The start page comes
  // back without a reset from the bridge.
  await page.clock.runFor(14_000);
  await expectKioskScreen(page, 'splashscreen');

  await waitAtPager('Hier mit Karte');
  // The question is already open and gets no answer. The kiosk drops the order, cancels the scan
  // with `$80:` and sends no third `$02:`.
  await page.clock.runFor(60_000);
  await expectKioskScreen(page, 'splashscreen');
  await bridge.waitFor('$80:');
  expect(await bridge.frames('$02:')).toHaveLength(2);
});

test('a failed payment finds its way on, also past a printer error and a restart of the bridge', async ({
  page,
  platform,
  bridge,
}) => {
  await stockKiosk(platform, { settings: atOnce });
  await page.clock.install();
  await startKiosk(page, bridge);
  const declined = '$05:paymenttype=1;declined';

  await test.step('to the cash desk', async () => {
    await orderCola(page);
    // Two touches must still send a single order, as the list of frames at the end of the test
    // confirms.
    await touchTwice(button(page, 'Hier mit Karte'));
    await reply(bridge, '$02:', 1, declined);
    await expect(payFailed(page).getByRole('button')).toHaveText([
      'Noch einmal versuchen',
      'An der Kasse zahlen',
      'Bestellung abbrechen',
    ]);
    await expectFitForFingers(page);
    await press(page, 'An der Kasse zahlen');
    // The order is not sent anew. `$07:` moves the declined one to the cash desk, which has
    // payment type 2.
    expect(await bridge.waitFor('$07:')).toBe('$07:paymenttype=2;repeat');
    await expect(heading(page, 'Bitte geh zur Kasse')).toBeVisible();
    await expect(page.getByRole('timer')).toBeHidden();
    await bridge.send('$03:paymenttype=2;orderno=815');
    // The countdown starts only with the order number. It may have lost some seconds before it is
    // read, so anything from 20 down to 10 passes.
    await expect(page.getByRole('timer')).toHaveText(/20|1\d/);
    await bridge.send('$04:reset');
    await expectKioskScreen(page, 'splashscreen');
  });

  await test.step('printer error', async () => {
    const printer = dialog(page, 'Der Drucker braucht kurz Hilfe.');
    await orderCola(page);
    await press(page, 'Hier mit Karte');
    expect(orderOf(await bridge.waitFor('$02:', 2))).toMatchObject({ paymenttype: 1, price: 3.2 });
    // Both frames come together, so the printer error and the declined payment are there at once.
    await bridge.send('$91:printererror', declined);
    await press(page, 'Noch einmal versuchen');
    await expect(payFailed(page)).toBeHidden();
    await expect(printer).toBeVisible();
    // While the printer is out of order, another try only brings up its notice. The request `$06:`
    // goes out after the error has been cleared and the button pressed again.
    expect(await bridge.frames('$06:')).toEqual([]);
    await bridge.send('$91:printerclear');
    await expect(printer).toBeHidden();
    await press(page, 'Noch einmal versuchen');
    await reply(bridge, '$06:', 1, declined);
    await press(page, 'Bestellung abbrechen');
    await expectKioskScreen(page, 'splashscreen');
    await bridge.waitFor('$08:');
  });

  await test.step('restart of the bridge', async () => {
    await orderCola(page);
    await press(page, 'Hier mit Karte');
    // The bridge must not stop before the order has reached it, so that the kiosk is caught in the
    // middle of a payment.
    await bridge.waitFor('$02:', 3);
    await bridge.stop();
    await expect(loader(page)).toBeVisible();
    await expectFitForFingers(page);
    await bridge.start();
    await expect(loader(page)).toBeHidden();
    // The restarted bridge sends no result for the order under way. The question whether the guest
    // is still there is the way out.
    await skipTime(page, 91_000);
    await press(stillThere(page), 'Neu anfangen');
    await press(page, 'Hier essen');
    await expect(page.getByText('Noch ist hier nichts.')).toBeVisible();
  });

  // Only the two digits of each frame are kept. The steps give 02 07, then 02 06 08, then 02, so
  // neither the double touch nor the restart has repeated an order.
  expect((await bridge.frames()).map((frame) => frame.slice(1, 3)).join(' ')).toBe(
    '02 07 02 06 08 02',
  );
});

test('an order is booked on an operation card, within its limit', async ({
  page,
  platform,
  bridge,
}) => {
  await stockKiosk(platform, { settings: { use_pager: false } });
  await startKiosk(page, bridge, { pay: 'pay_card=1' });
  let scans = 0;
  // Each call waits for one more scan request than the last, so `scans` has to rise with every
  // request that the kiosk sends.
  const present = (frame: string) => reply(bridge, '$11:', ++scans, frame);
  const unreadable = dialog(page, 'Karte nicht lesen');
  const overLimit = dialog(page, 'übersteigt das Limit');
  // 46.80 are already spent, so one cola at 3.20 reaches the limit of 50.00 exactly. Two colas
  // make 53.20 and exceed it.
  const own = cardFrame('900', 46.8, 50);

  await beginOrder(page, 'cardscan');
  await expectFitForFingers(page);
  await present('$12:error_card');
  await press(unreadable, 'OK');
  await present(own);
  await addAtOnce(page, 'Cola');
  await addAtOnce(page, 'Cola');
  await press(page, 'Jetzt bestellen');

  // The button looks disabled but still takes a click, which explains the limit instead of
  // booking.
  await expect(button(page, 'Auf Karte buchen')).toContainClass('disabled');
  await expect(button(page, 'Hier mit Karte')).toBeHidden();
  await press(page, 'Auf Karte buchen');
  await expect(overLimit).toBeVisible();
  await expectFitForFingers(page);
  await press(page, 'Warenkorb ändern', 'Weniger');
  // An amount equal to the limit is allowed, and the booking goes on from here.
  await expect(page.locator('.cardlimit')).toHaveText('50,00 €/ 50,00 €');
  await press(page, 'Auf Karte buchen');
  await expectKioskScreen(page, 'ordercardscan');
  await expectFitForFingers(page);

  // The kiosk forgets a card that it cannot read, and asks for it on the way back.
  await present('$12:error_card');
  await press(unreadable, 'OK');
  // Takes note of the request that follows the error and leaves it open. Without raising the
  // counter here, the next answer would be sent too early.
  await bridge.waitFor('$11:', ++scans);
  await press(page, 'Zurück');
  await expectKioskScreen(page, 'cardscan');
  await present(own);
  await press(page, 'Jetzt bestellen', 'Auf Karte buchen');

  // A different card from the one the order began with, so the kiosk asks before it books on it.
  // Its limit of 3.00 is below the 3.20 of the cola.
  await present(cardFrame('901', 0, 3));
  await press(page, 'Noch einmal scannen');
  await present(cardFrame('901', 0, 3));
  await press(page, 'Auf diese Karte buchen', 'Warenkorb ändern');
  await expect(page.locator('.cardlimit')).toHaveText('3,20 €/ 3,00 €');
  await press(page, 'Entfernen', 'Zurück');
  // At 2.20 the espresso fits under the limit of 3.00. The card 901 now belongs to this order, so
  // presenting it again brings no further question.
  await addAtOnce(page, 'Espresso');
  await press(page, 'Jetzt bestellen', 'Auf Karte buchen');
  await present(cardFrame('901', 0, 3));

  expect(orderOf(await bridge.waitFor('$02:'))).toMatchObject({
    paymenttype: 3,
    cardno: '901',
    tip: 0,
    price: 2.2,
  });
  await expect(loader(page)).toBeVisible();
  await bridge.send('$05:paymenttype=3;declined');
  // Only another try and giving up are left. The cash desk, offered after a failed payment at the
  // terminal, is missing here.
  await expect(payFailed(page).getByRole('button')).toHaveCount(2);
  await press(page, 'Noch einmal versuchen');
  await reply(bridge, '$06:', 1, '$03:paymenttype=3;orderno=a7');
  await expect(page.getByText('a7', { exact: true })).toBeVisible();
  await expect(page.getByRole('dialog')).toHaveCount(0);
});

test('a typed coupon leads back to the same place of the menu', async ({
  page,
  platform,
  bridge,
}) => {
  // The fillers make the menu long enough to be scrolled by 900 pixels.
  await stockKiosk(platform, { dishes: [...kioskDishes, ...fillers(20)] });
  await startKiosk(page, bridge);
  await beginOrder(page);
  const menu = page.locator('sot-product-list .area');
  const pad = dialog(page, 'Gib den Code');
  // Scrolling a list that has no dishes yet would leave it at 0.
  await expect(card(page, 'Bowl')).toBeVisible();
  await menu.evaluate((area) => area.scrollTo(0, 900));

  await press(page, 'Coupon einlösen');
  // Spreading the string gives one name per digit, so each digit is a key to press.
  await press(pad, ...'0123', 'Weiter');
  await expect(pad.getByRole('status')).toContainClass('input_not_valid');
  await expectFitForFingers(page);
  // The refused digits stay in the pad and have to be deleted one by one. The pad marks 0123 as
  // invalid itself, while 9999 further down is answered with a message of its own.
  await press(pad, ...Array(4).fill('Letzte Ziffer löschen'), ...'1234', 'Weiter');
  await expect(page.getByRole('heading', { name: 'Espresso', level: 1 })).toBeVisible();
  await button(page, 'Zurück').last().click();
  await expect.poll(() => scrollTop(menu)).toBe(900);

  await press(page, 'Coupon einlösen');
  await press(pad, ...'9999', 'Weiter');
  await press(dialog(page, 'Dieser Code ist leider nicht gültig.'), 'Anderen Code versuchen');
  await press(pad, 'Abbrechen');
  await expect(pad).toBeHidden();
  expect(await scrollTop(menu)).toBe(900);

  await press(page, 'Abbrechen', 'Ja, abbrechen');
  await beginOrder(page);
  await expect(card(page, 'Bowl')).toBeInViewport();
  // The kept place belongs to one order. The next guest starts at the top and not at 900.
  expect(await scrollTop(menu)).toBe(0);
});

test('a coupon is scanned, and the scanner is free for the pager afterwards', async ({
  page,
  platform,
  bridge,
}) => {
  await stockKiosk(platform, { settings: { scan_coupons: true, request_tip: false } });
  await startKiosk(page, bridge);
  await beginOrder(page);

  await press(page, 'Coupon einlösen');
  await bridge.waitFor('$15:');
  await expectFitForFingers(page);
  await bridge.send('$16:error_scan');
  await press(page, 'Anderen Code versuchen');
  // The scanned text is a whole address with the code in it. It leads to a product just as the
  // typed 1234 does below.
  await reply(bridge, '$15:', 2, '$16:https://example.com/?TSAR=1234');
  await expectKioskScreen(page, 'product');
  await press(page, 'Hinzufügen');
  await expectKioskScreen(page, 'menu');

  await press(page, 'Coupon einlösen');
  await touchTwice(button(page, 'Code eintippen'));
  await press(page, ...'1234', 'Weiter');
  await expectKioskScreen(page, 'product');
  await press(page, 'Hinzufügen');
  await expectKioskScreen(page, 'menu');

  await press(page, 'Jetzt bestellen', 'Hier mit Karte');
  await reply(bridge, '$13:', 1, '$14:7');
  expect(orderOf(await bridge.waitFor('$02:'))).toMatchObject({ pagerno: 7, price: 4.4 });
  // Each coupon scan, 15, is ended by 80, whether it failed, succeeded or gave way to the pad. The
  // scanner is therefore free when 13 asks for the pager. The price of 4.40 is the espresso at
  // 2.20, taken twice.
  expect((await bridge.frames()).map((frame) => frame.slice(1, 3)).join(' ')).toBe(
    '15 80 15 80 15 80 13 02',
  );
});

test('a guest at the demo kiosk orders in English, tips, and reads the order number', async ({
  page,
  bridge,
}) => {
  // The bridge now answers the kiosk's requests on its own, so this test sends no frames.
  await bridge.answerByItself(750);
  await page.clock.install({ time: new Date('2030-01-07T12:00:00+01:00') });
  // The start pages move on all the same, and may be moved by hand.
  await page.emulateMedia({ reducedMotion: 'reduce' });
  await startKiosk(page, bridge);
  const film = page.locator('sot-splashscreen video');
  await expect(film).not.toBeInViewport();
  await page.clock.runFor(5000);
  await expect(film).toBeInViewport({ ratio: 1 });
  await slip(page, 400);
  // The click that may end a swipe is kept back for an instant.
  await page.clock.runFor(1);
  await expect(film).not.toBeInViewport();

  // Before the first page comes the last, and behind the last the first.
  const pages = page.locator('sot-splashscreen button');
  const expectPlaces = (...places: number[]) =>
    expect
      .poll(() => pages.evaluateAll((all) => all.map((each) => each.getBoundingClientRect().x)))
      .toEqual(places);
  await swipe(page, 400);
  // The places are the left edges of the three pages, each 1080 pixels wide, and the page at 0 is
  // in sight. Here it is the last one, with the first waiting to its right.
  await expectPlaces(1080, 2160, 0);
  await slip(page, 400);
  await expectPlaces(-1080, 0, 1080);
  await page.clock.runFor(5000);
  await expectPlaces(-2160, -1080, 0);
  await page.clock.runFor(5000);
  // After the last page the first is at 0 again, and the last now lies to its left, ready for a
  // swipe back.
  await expectPlaces(0, 1080, -1080);
  await slip(page, -25);
  await press(page, 'English', 'Take away');
  await expect(page.locator('html')).toHaveAttribute('lang', 'en');
  // An offer can be tapped while it still moves.
  await button(page, 'Offer 1').hover();
  await swipe(page, 400, 100);
  await page.clock.runFor(1);
  await swipe(page, 0, 100);
  // The swipes have moved the menu on to another section, and the navigation must mark it.
  await expect(page.locator('nav [aria-current]')).toHaveText(/Burgers|Bowls/);
  await button(page, 'Add').last().click();
  await press(page, 'Order now', 'Here by card');
  const sum = page.locator('sot-tipdialog b');
  // The sums are read from the screen and compared with each other, so the test depends on no
  // particular price.
  const withoutTip = await sum.innerText();
  await press(page, '10%');
  await expect(sum).not.toHaveText(withoutTip);
  const total = await sum.innerText();
  // Watched in the page: the bridge's reset soon takes the number away again.
  const shown = page.waitForFunction(() => document.querySelector('.number')?.textContent);
  await press(page, 'Continue with tip');
  expect(await (await shown).jsonValue()).toBe('815');
  const order = orderOf(await bridge.waitFor('$02:'));
  expect(order).toMatchObject({ pagerno: 42, products: [{ vat_level: 2 }] });
  expect(order.tip).toBeGreaterThan(0);
  // `toFixed(2)` restores zeros that a number drops, so 3.5 is looked for as 3.50. The sum shown
  // to the guest and the price in the order must agree.
  expect(total).toContain(order.price.toFixed(2));
  await expectKioskScreen(page, 'splashscreen');
  // The browser has no screen of the kiosk to go back to.
  await page.goBack();
  // The tab was blank before the kiosk started. One step back reaches that page, so the screens in
  // between have left no entries in the history.
  await expect(page).toHaveURL('about:blank');
});

test('the pages that only their address leads to', async ({ page, platform, bridge }) => {
  await stockKiosk(platform);
  await startKiosk(page, bridge);
  // `as const` keeps each entry a fixed pair, so `text` may be a string or a pattern without
  // mixing with `address`.
  for (const [address, text] of [
    ['outoforder', 'Außer Betrieb'],
    ['nowhere', /^Version: \d/],
    ['pagerconfirmation', '1234565'],
  ] as const) {
    await page.emulateMedia({ reducedMotion: 'reduce' });
    // Changes only the part after the `#`, so the running kiosk switches screens without loading
    // again.
    await page.evaluate((hash) => (location.hash = hash), `#/sot/${address}`);
    await expect(page.getByText(text)).toBeVisible();
    await expectFitForFingers(page);
  }
});
