/*
 * Follows a sign-in through restarts, expiry, lost connections and parallel tabs, in the webshop
 * and on a simulated phone. The tests steer the platform's answers, start the app with the start
 * helper and then count with sent how often each account address was called; a surplus call is as
 * much a failure as a missing one. What the app keeps on the device is read from IndexedDB, and
 * keepCustomer writes there directly. Since storing happens after the start, tests that depend on
 * stored values wait for them before they restart.
 */
import type { Page } from '@playwright/test';
import {
  beginOrder,
  continueButton,
  dish,
  expectStep,
  fillBasket,
  passBasket,
} from './fixtures/ordering.ts';
import { signIn } from './fixtures/steps.ts';
import { storedValues } from './fixtures/stored-values.ts';
import { expect, test, type Platform } from './fixtures/test.ts';

const customer = { mail: 'mia@example.com', password: 'geheim-4711' };

/** Loads the product and waits until its root stands. */
async function start(page: Page, address = 'webshop/'): Promise<void> {
  await page.goto(address);
  // Angular sets this attribute on the root element when it has created it, so the app's own code
  // is running by then.
  await expect(page.locator('app[ng-version]')).toBeAttached();
}

async function sent(platform: Platform, path: string): Promise<number> {
  return (await platform.requests(path)).length;
}

/** Leaves the tokens and a like of a customer on the device, as a visit does. */
async function keepCustomer(page: Page): Promise<void> {
  // Runs inside the page, because the storage belongs to its origin. The page must therefore have
  // been started before, and has to be started again afterwards to read what was written.
  await page.evaluate(async (credentials) => {
    const reply = await fetch('/api/account/SignInCustomer', {
      method: 'POST',
      headers: { 'Content-Type': 'application/json' },
      body: JSON.stringify({ client_id: 'Quendo', client_fingerprint: '', ...credentials }),
    });
    const { data } = await reply.json();
    // Turns an IndexedDB request into a promise for its result.
    const opened = <T>(request: IDBRequest<T>) =>
      new Promise<T>((resolve) => (request.onsuccess = () => resolve(request.result)));
    const database = await opened(indexedDB.open('quendo'));
    // Each access gets a new transaction, since one ends by itself as soon as no request is
    // pending in it.
    const store = () => database.transaction('dic', 'readwrite').objectStore('dic');
    let entry;
    let stored;
    // The sign-in as nobody may still be on its way, and would replace this one.
    do {
      entry = await opened(store().get('local_value_storage'));
      stored = JSON.parse(entry?.value ?? '{}');
    } while (!stored.data_models?.quendoAuthData?.value);
    // Turns the stored sign-in of nobody into that of the customer and leaves its other fields as
    // they are.
    Object.assign(stored.data_models.quendoAuthData.value, {
      nobody: false,
      bearerToken: data.access_token,
      refreshToken: data.refresh_token,
      userName: data.fullname,
    });
    // The spread keeps the entry's key, without which put would not replace the old entry; the
    // values themselves are one JSON text.
    await opened(store().put({ ...entry, value: JSON.stringify(stored) }));
    const like = { DM_iPE: 0, content_type: 4, content_id: 4711, deleted: false };
    const likes = { last_sync_at_ymd: 20240115, last_sync_at_hms: 0, data_models: { like } };
    await opened(store().put({ key: 'like', value: JSON.stringify(likes) }));
  }, customer);
}

/**
 * Counts by key, so an entry deleted by the app gives 0 and false.
 */
function keepsLikes(page: Page): Promise<boolean> {
  return page.evaluate(
    () =>
      new Promise<boolean>((resolve) => {
        indexedDB.open('quendo').onsuccess = ({ target }) => {
          const database = (target as IDBOpenDBRequest).result;
          const count = database.transaction('dic').objectStore('dic').count('like');
          count.onsuccess = () => resolve(count.result > 0);
        };
      }),
  );
}

/** Whether the simulated phone has written the sign-in to both files of its small values. */
function phoneKeepsSignIn(page: Page): Promise<boolean> {
  // The files hold bytes, so each is decoded before the search. Exactly two must contain the
  // token: one alone means that the second copy is not written yet.
  return page.evaluate(
    () =>
      new Promise<boolean>((resolve) => {
        indexedDB.open('simulated phone').onsuccess = ({ target }) => {
          const database = (target as IDBOpenDBRequest).result;
          const files = database.transaction('files').objectStore('files').getAll();
          files.onsuccess = () => {
            const texts = files.result.map(({ content }) => new TextDecoder().decode(content));
            resolve(texts.filter((text) => text.includes('bearerToken')).length === 2);
          };
        };
      }),
  );
}

test('a guest is signed in as nobody once and stays so over a restart', async ({
  page,
  platform,
}) => {
  await start(page);
  const [signIn] = await platform.requests('account/SignInNobody');
  // The whole body is compared: in the webshop, nothing but the client is sent, no fingerprint.
  expect(signIn.body).toEqual({ client_id: 'Quendo' });
  expect(signIn.headers).toMatchObject({ 'qd-version': '1.5.0915' });
  expect(signIn.headers).not.toHaveProperty('authorization');
  // The sign-in is stored some time after the answer. A restart before that would rightly ask
  // again and spoil the count below.
  await expect(async () => {
    expect(await storedValues(page)).toHaveProperty('quendoAuthData');
  }).toPass();

  await start(page);
  expect(await sent(platform, 'account/SignInNobody')).toBe(1);
});

test('an expired sign-in is replaced at the next start', async ({ page, platform }) => {
  // Sign-ins given out from here on are short-lived; the wait of 2000 ms outlasts them, and the
  // later call without a number returns to the usual span.
  await platform.tokens(2);
  await start(page);
  // A page that stays open would replace it before.
  await page.goto('about:blank');
  await page.waitForTimeout(2000);
  await platform.tokens();
  // Counted only after the wait, so that the comparison covers just the coming start.
  const before = await sent(platform, 'account/SignInNobody');
  await start(page);
  expect(await sent(platform, 'account/SignInNobody')).toBe(before + 1);
});

test('the app starts without the backend and signs in when it is online again', async ({
  page,
  platform,
}) => {
  // Runs before the app's own code, which thus finds itself offline at the start. The property is
  // writable so that the test can switch it later.
  await page.addInitScript(() => {
    Object.defineProperty(navigator, 'onLine', { value: false, writable: true });
  });
  await start(page);
  expect(await sent(platform, 'account/SignInNobody')).toBe(0);

  // The first attempt after the return to the network gets no answer at all, which the app has to
  // survive.
  await platform.answer('account/SignInNobody', { drop: true });
  await page.evaluate(() => {
    Object.assign(navigator, { onLine: true });
    window.dispatchEvent(new Event('online'));
  });
  await expect.poll(() => sent(platform, 'account/SignInNobody')).toBeGreaterThan(0);
  // The app may still be waiting for the answer that never comes.
  await expect
    .poll(async () => {
      // Repeats the event on each look until the newest sign-in has been answered with 200.
      await page.evaluate(() => window.dispatchEvent(new Event('online')));
      return (await platform.requests('account/SignInNobody')).at(-1)?.status;
    })
    .toBe(200);
});

test('a customer stays signed in over a restart', async ({ page, platform }) => {
  // The record with a first name makes this a completed registration; without one the customer
  // would be signed out at the start, as a later test shows.
  await platform.customer(customer.mail, customer.password, { record: { fname: 'Mia' } });
  await start(page);
  await keepCustomer(page);
  await start(page);
  const [load] = await platform.requests('account/GetUserInfo3');
  expect(load.status).toBe(200);
  // The only sign-in as nobody is that of the first start; the second one must use the stored
  // customer.
  expect(await sent(platform, 'account/SignInNobody')).toBe(1);
  expect(await keepsLikes(page)).toBe(true);
});

// Each row names the outcome, the step where the guest ends up and the status of the token
// renewal. A missing status means 200, for which the platform answers normally.
for (const [outcome, step, status = 200] of [
  ['is renewed', 'Bezahlung'],
  ['has ended', 'Warenkorb', 400],
  ['is not renewed for a minute', 'Warenkorb', 500],
] as const) {
  test(`an order goes out under its customer's name: her sign-in ${outcome} after a sleep`, async ({
    page,
    platform,
  }) => {
    await beginOrder(page, 1);
    await fillBasket(page, [dish.cookie]);
    // Waits until the single cookie is stored in the basket, so that it is not lost in what
    // follows.
    await expect(async () => {
      expect(await storedValues(page)).toMatchObject({
        WebshopBasket: { shippingCartItems: [{}] },
      });
    }).toPass();
    await signIn(page, 'emma@brivola.example', 'lecker123', new Date('2026-12-18T13:00:00+01:00'));
    await passBasket(page);
    await expect(page.getByRole('textbox', { name: 'Nachname' })).toHaveValue('Lindner');
    // Moves the clock an hour past the date given to signIn, as if the device had slept.
    await page.clock.setFixedTime(new Date('2026-12-18T14:00:00+01:00'));
    if (status !== 200) {
      // Nine times covers repeated attempts of the app, which would otherwise succeed on the
      // second one.
      await platform.answer('/token', { status, body: {}, times: 9 });
    }
    await continueButton(page).click();
    // A server error is not yet the end of the sign-in: the guest is offered another try, and only
    // when that fails a minute later is she signed out.
    if (status === 500) {
      const retry = page.getByRole('button', { name: 'Erneut versuchen' });
      await expect(retry).toBeVisible();
      await page.clock.setFixedTime(new Date('2026-12-18T14:01:00+01:00'));
      await retry.click();
    }
    await expectStep(page, step);
    // After a server error the app may ask more than once, so the count is fixed only for a
    // renewal and a clear refusal.
    if (status !== 500) {
      expect(await sent(platform, '/token')).toBe(1);
    }
    if (step === 'Warenkorb') {
      await expect(page.getByText('Du wurdest abgemeldet.')).toBeVisible();
      await continueButton(page).click();
      // An empty name shows that the order can go on, but no longer under the customer's data.
      await expect(page.getByRole('textbox', { name: 'Nachname' })).toHaveValue('');
    }
  });
}

test('a reload while the tokens are renewed neither blocks the app nor signs the customer out', async ({
  page,
  platform,
}) => {
  await start(page);
  await expect.poll(() => storedValues(page)).toHaveProperty('quendoAuthData');
  // The first renewal hangs for 20 seconds and is then cut off, so the reload falls into the
  // middle of it.
  await platform.answer('/token', { delay: 20_000, drop: true });
  await signIn(page, 'emma@brivola.example', 'lecker123', new Date('2026-01-01'));
  await expect.poll(() => sent(platform, '/token')).toBe(1);

  await start(page);
  // The new page has to ask by itself instead of waiting for the one that was interrupted.
  await expect.poll(() => sent(platform, '/token')).toBe(2);
  await page.goto('webshop/#/billinginfo');
  // The town comes from the customer's account, so it proves that she is still signed in.
  await expect(page.getByLabel('Ort *', { exact: true })).toHaveValue('Konstanz');
});

test('two tabs that wake at once keep a customer signed in, however slow the device is', async ({
  context,
  page,
  platform,
}) => {
  await context.addInitScript(() => {
    // What one tab tells the others comes late.
    const { postMessage } = BroadcastChannel.prototype;
    // An ordinary function, because the original needs the channel it was called on as its this.
    BroadcastChannel.prototype.postMessage = function (message) {
      setTimeout(() => postMessage.call(this, message), 3000);
    };
  });
  await start(page);
  await expect.poll(() => storedValues(page)).toHaveProperty('quendoAuthData');
  // The answer takes 2 seconds and word of it to the other tab 3 more, so the second tab cannot
  // rely on messages to learn of the renewal.
  await platform.answer('/token', { delay: 2000 });
  await signIn(page, 'emma@brivola.example', 'lecker123', new Date('2026-01-01'));
  const other = await context.newPage();
  await start(other);
  for (const tab of [page, other]) {
    await tab.goto('webshop/#/billinginfo');
    await expect(tab.getByLabel('Ort *', { exact: true })).toHaveValue('Konstanz');
  }
  // Both tabs show the customer's data, yet the tokens were renewed once: a second request would
  // mean that each tab had renewed on its own.
  expect(await sent(platform, '/token')).toBe(1);
});

test('a customer who never finished the registration starts as a new guest', async ({
  page,
  platform,
}) => {
  await platform.customer(customer.mail, customer.password);
  await start(page);
  await keepCustomer(page);
  await start(page);
  expect(await sent(platform, 'account/logout')).toBe(1);
  // One sign-in as nobody belongs to the first start, the other follows the logout.
  expect(await sent(platform, 'account/SignInNobody')).toBe(2);
  // The likes belong to the customer and must not pass to the new guest.
  await expect.poll(() => keepsLikes(page)).toBe(false);
});

test('a phone signs in with its device token, also after an offline start', async ({
  page,
  platform,
}) => {
  // The device is set up before the app starts, which therefore begins without a network.
  await platform.device({ device: 'android', online: false });
  await start(page, 'app/');
  expect(await sent(platform, 'account/SignInAnonymous')).toBe(0);

  await platform.device({ online: true });
  await expect.poll(() => sent(platform, 'account/SignInAnonymous')).toBe(1);
  const [signIn] = await platform.requests('account/SignInAnonymous');
  expect(signIn.body.client_fingerprint).toMatch(/^device-/);
  expect(await sent(platform, 'account/GetDeviceToken')).toBe(1);

  // The restart below can only use a sign-in that has been written, so both files are awaited
  // first.
  await expect.poll(() => phoneKeepsSignIn(page)).toBe(true);
  // It is refused without the new sign-in.
  const updates = () => platform.requests('account/UpdateDevice');
  // The list must hold exactly one update, and that one accepted.
  await expect.poll(updates).toEqual([expect.objectContaining({ status: 200 })]);

  await start(page, 'app/');
  expect(await sent(platform, 'account/SignInAnonymous')).toBe(1);
});

test('a blocked device is told so, and the app goes on', async ({ page, platform }) => {
  await platform.device({ device: 'android' });
  // The record describes the simulated phone by maker, model, platform and version, and marks this
  // combination as blocked.
  await platform.records(1010, [
    {
      id: 1,
      manufacturer: 'SIMULATOR',
      model: 'phone a',
      platform: 'android',
      version_device: '15',
      blocked: true,
      deleted: false,
    },
  ]);
  await start(page, 'app/');
  await expect(page.getByText('Ihr Gerät wird nicht unterstützt!')).toBeVisible();
});
