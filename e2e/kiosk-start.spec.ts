/*
 * Checks how a kiosk comes up, what it keeps in the browser and how it talks to its bridge. The
 * first tests drive the page while the bridge, the platform's answers or the location change under
 * it, and then look at the screen shown, the stored names and the requests made. The last group
 * leaves the page out and speaks to the bridge over a bare WebSocket, to pin down which frames it
 * accepts. Since frames and requests pile up in lists, several checks note a length first and
 * judge what comes after it.
 */
import { once } from 'node:events';
import type { Page } from '@playwright/test';
import { WebSocket } from 'ws';
import { expectAccessible } from './fixtures/accessibility.ts';
import { stockKiosk } from './fixtures/kiosk-menu.ts';
import {
  type Bridge,
  expect,
  expectKioskScreen,
  kioskAddress,
  startKiosk,
  test,
} from './fixtures/kiosk.ts';

/**
 * Lists the keys under which the app has stored its data. It reads the first database of the
 * page's origin, so the app must have created one before. Closing the connection matters, as an
 * open one would block a later upgrade or deletion.
 */
function storedNames(page: Page): Promise<string[]> {
  return page.evaluate(async () => {
    // Turns a request of IndexedDB into a promise. The handler is set in the same turn in which
    // the request was made, so its event cannot be missed.
    const done = <T>(request: IDBRequest<T>) =>
      new Promise<T>((resolve) => (request.onsuccess = () => resolve(request.result)));
    const [{ name }] = await indexedDB.databases();
    const database = await done(indexedDB.open(name!));
    const names = await done(database.transaction('dic').objectStore('dic').getAllKeys());
    database.close();
    return names.map(String);
  });
}

test('a kiosk starts once its bridge is there, and outlasts a restart of the bridge', async ({
  page,
  platform,
  bridge,
}) => {
  await stockKiosk(platform);
  await bridge.stop();
  // As after a reload in the middle of an order.
  await page.goto(`${kioskAddress(bridge)}#/sot/menu`);
  await expect(page.getByText('Verbindung zum Tessaro POS wird hergestellt...')).toBeVisible({
    timeout: 30_000,
  });
  await bridge.start();
  // Although the address asked for the menu, the kiosk begins at its start page.
  await expectKioskScreen(page, 'splashscreen');
  await expectAccessible(page);

  // From here on the web server may have lost the app's files.
  const lateFiles: string[] = [];
  // Notes scripts, styles and icons requested from now on. The list must still be empty at the
  // end, so even the dialog for the lost connection has to work with what is already loaded.
  page.on(
    'request',
    (request) => /\.(js|css|svg)$/.test(request.url()) && lateFiles.push(request.url()),
  );
  await page.locator('sot-splashscreen').click();
  await page.getByRole('button', { name: 'Hier essen' }).click();
  await page.getByRole('article').filter({ hasText: 'Cola' }).getByRole('button').last().click();
  const basket = page.getByRole('complementary');
  await expect(basket).toContainText('3,20 €');

  const before = (await bridge.received()).length;
  const attempts: number[] = [];
  page.on('websocket', () => attempts.push(Date.now()));
  await bridge.stop();
  await expect(page.getByRole('dialog')).toBeVisible();
  // Waiting for one attempt while the bridge is down proves that the kiosk tries again after a
  // failure.
  await expect.poll(() => attempts.length).toBe(1);
  await bridge.start();
  await expect(page.getByRole('dialog')).toBeHidden();
  await expect(basket).toContainText('3,20 €');
  // Sends a marker whose arrival shows that earlier frames are in. It is passed as a string
  // because the service is a global of the page that TypeScript does not know here.
  await page.evaluate(`SOTWebSocketService.Send('$10:service')`);
  await bridge.waitFor('$10:');
  const after = (await bridge.received()).slice(before).map(({ text }) => text);
  expect(after[0]).toBe('$01:Connection success');
  // Leaves out the greeting at the start and the marker at the end. At most one other frame may
  // lie between them, so a reconnect does not set off a burst.
  expect(after.slice(1, -1).length).toBeLessThanOrEqual(1);
  expect(lateFiles).toEqual([]);
});

test('a kiosk that moves keeps nothing of its former location', async ({
  page,
  platform,
  bridge,
}) => {
  const style = page.locator('style#global');
  await startKiosk(page, bridge);
  expect(await storedNames(page)).toEqual(
    expect.arrayContaining(['sot_settings_4711', 'sot_style_4711', 'product_4711_B']),
  );
  expect(await style.textContent()).toContain('--color4:#c23c17;');
  await expect
    .poll(async () => (await platform.requests('/ImageHandler.ashx')).length, { timeout: 30_000 })
    .toBeGreaterThan(12);

  // The same page and thus the same browser storage, now with another location.
  await startKiosk(page, bridge, { location: 4712 });
  await page.locator('sot-splashscreen').click();
  // The greeting has to be awaited, since the style and the stored names below are read once and
  // without a retry.
  await expect(page.getByText('Willkommen am See!')).toBeVisible();
  expect(await style.textContent()).toContain('--color3:#0f3550;');
  const stored = await storedNames(page);
  expect(stored.filter((name) => name.includes('_4711'))).toEqual([]);

  // Requests made so far; the slice below keeps those caused by the reload.
  const asked = (await platform.requests('')).length;
  await page.reload();
  await expectKioskScreen(page, 'splashscreen');
  const syncs = (await platform.requests(''))
    .slice(asked)
    .filter(({ path }) => /^(sot|menu)\//.test(path));
  expect(syncs.map(({ path }) => path)).toEqual(
    expect.arrayContaining(['sot/GetNewStyle', 'menu/GetAllNewProductDetails3']),
  );
  // After a reload the kiosk asks for what has changed since its last sync. This value would mean
  // fetching everything again.
  expect(syncs.filter(({ body }) => body.changes_since_ymd === 19000101)).toEqual([]);
  expect(await storedNames(page)).toEqual(expect.arrayContaining(stored));
});

test('a kiosk shows the error page until it has its data', async ({ page, platform, bridge }) => {
  // The clock has to be in place before the page loads, so that the app's timers obey it.
  await page.clock.install();
  await page.goto('/sot/');
  await expectKioskScreen(page, 'error');
  await platform.answer('sot/GetNewItemGroups', { status: 500, times: 10 });
  await page.goto(kioskAddress(bridge));
  await expectKioskScreen(page, 'error');
  await expectAccessible(page);
  // Without its data the kiosk does not even greet the bridge.
  expect(await bridge.received()).toEqual([]);
  await platform.reset();
  await page.route(/ImageHandler/, (route) => route.abort());
  // Fires the timers due within 15 seconds, among them the one that tries again, without really
  // waiting.
  await page.clock.runFor(15_000);
  await expectKioskScreen(page, 'splashscreen');
  // Without its pictures the start page still says what to do.
  await expect(page.getByText('Jetzt bestellen').first()).toBeVisible();
});

test.describe('the bridge', () => {
  // A valid order line. Its addons_price covers both extras, 2 × 0.4 = 0.8, and is not added on
  // top of the price.
  const wrap = {
    product_id: 103,
    pe: 1,
    price: 7.3,
    vat_level: 1,
    count: 2,
    addons: '41,41',
    addons_price: 0.8,
    valid_date: 0,
  };
  // Builds a valid order unless told otherwise: 2 × 7.30 = 14.60, plus a tip of 1.46, gives 16.06.
  // The order of the members counts, and a member that is overridden keeps its place.
  const order = (changes: object = {}, line: object = {}) =>
    '$02:' +
    JSON.stringify({
      ...{ paymenttype: 1, cardno: '', pagerno: 0, customer: 0, webvoucherno: 0 },
      ...{ tip: 1.46, price: 16.06, discount_percentage: 0, products: [{ ...wrap, ...line }] },
      ...changes,
    });

  async function connect(bridge: Bridge) {
    const socket = new WebSocket(`ws://127.0.0.1:${bridge.port}`);
    const answers: string[] = [];
    // Listening starts before the connection opens, so no answer is lost. The empty error handler
    // keeps a late socket error from ending the process.
    socket.on('message', (data) => answers.push(String(data))).on('error', () => undefined);
    await once(socket, 'open');
    socket.send('$01:Connection success');
    return { socket, answers };
  }

  test('refuses what does not agree with its menu, or comes out of turn', async ({
    platform,
    bridge,
  }) => {
    bridge.expectsRefusals = true;
    await stockKiosk(platform);
    // Apart from the last two, the cases start from the valid order. A case keeps the rest
    // consistent, so that the intended rule is the one that refuses it: a tip of 1.47 comes with a
    // price of 16.07.
    const cases: [frames: string[], reason: string][] = [
      [[order({ price: 16.05 })], 'price should be 16.06'],
      [[order({ tip: 1.47, price: 16.07 })], 'tip'],
      [[order({}, { addons: '41' })], 'addons_price should be 0.4'],
      [[order({}, { addons: '41,33' })], 'has no extra 33'],
      [[order({}, { price: null })], 'whole cents'],
      [[order({}, { product_id: 1 })], 'not on the menu'],
      [[order({ paymenttype: 3 })], 'needs a card'],
      [[order().replace('"cardno":"","pagerno":0', '"pagerno":0,"cardno":""')], 'members'],
      [[order(), order()], 'while the till is paying'],
      [['$06:repeat'], 'while the till is idle'],
      [['$09:no line end'], 'no such frame'],
    ];
    const refusals = async () => (await bridge.received()).flatMap(({ refused }) => refused ?? []);
    for (const [index, [frames, reason]] of cases.entries()) {
      // A new connection begins with an idle till. The case of the repeat relies on this, as the
      // one before it leaves the till paying.
      const { socket } = await connect(bridge);
      frames.forEach((frame) => socket.send(frame));
      // Refusals add up over the connections. One more per case keeps the index of a reason equal
      // to that of its case.
      await expect.poll(refusals).toHaveLength(index + 1);
      expect((await refusals())[index]).toContain(reason);
      socket.close();
    }
  });

  test('answers by itself in the demo', async ({ platform, bridge }) => {
    await stockKiosk(platform);
    await bridge.answerByItself(10);
    const { socket, answers } = await connect(bridge);
    socket.send('$13:pager');
    // The exact list also shows that the greeting itself gets no answer.
    await expect.poll(() => answers).toEqual(['$14:42']);
    socket.send(order());
    await expect
      .poll(() => answers.slice(1))
      .toEqual(['$03:paymenttype=1;orderno=815', '$04:reset']);
  });
});
