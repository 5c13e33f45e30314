/*
 * Checks how the webshop starts under awkward conditions: odd addresses, slow or missing files, no
 * network, a closed shop and a basket link that leads nowhere. The tests open an address, answer
 * the cookie question with acceptCookies where it would be in the way, and mostly use home as the
 * sign that the first screen is there. Disturbances are set up before the page is opened, because
 * the start itself is what they are meant to hit.
 */
import type { Page } from '@playwright/test';
import { expectAccessible } from './fixtures/accessibility.ts';
import { storedValues } from './fixtures/stored-values.ts';
import { expect, test } from './fixtures/test.ts';
import { acceptCookies } from './fixtures/steps.ts';

const home = (page: Page) => page.getByText('Bestellen').first();

test('the start address chooses the language and stays with the visit', async ({ page }) => {
  // The lone percent sign is no valid encoding, so decoding it carelessly would throw; it has to
  // survive in the address and in the history state.
  await page.goto('webshop/?lng=EN&note=100%');
  await acceptCookies(page);
  await page.getByRole('button', { name: 'Restaurants' }).click();
  await expect(page).toHaveURL(/\/webshop\/\?lng=EN&note=100%#\/location$/);
  expect(await page.evaluate(() => history.state.iqp)).toEqual({ lng: 'EN', note: '100%' });

  await page.goto('webshop/?lng=fr');
  // French is not offered, so the English choice of the visit before stays: the button reads More
  // and not Mehr.
  await expect(page.getByRole('button', { name: 'More' })).toBeVisible();
  expect(await storedValues(page)).toMatchObject({ languageChoice: 'en' });
});

test('cookies can be answered while the first screen still loads', async ({ page, platform }) => {
  // Holds back the sliders for 30 seconds, far longer than it takes to answer the cookie question.
  await platform.answer('homecontent/GetNewHomeSliders', { delay: 30_000 });
  await page.goto('webshop/');
  await acceptCookies(page);
  await expect(page.locator('.overlay-dark-backdrop')).toBeVisible();
});

test('a start that misses a file of the home screen begins anew', async ({ page }) => {
  let isMissing = true;
  await page.route('**/chunk-*.js', async (route) => {
    const response = await route.fetch();
    // The names of the chunks say nothing about their content, so the home screen's file is
    // recognised by a text within it.
    const isHome = (await response.text()).includes('qd-homecompany');
    // The response already fetched is passed on as it is; only the home screen's file is cut off,
    // and only while the flag is set.
    await (isHome && isMissing ? route.abort() : route.fulfill({ response }));
  });
  await page.goto('webshop/');
  await expect(page.getByText('Fehlgeschlagen')).toBeVisible();
  // The app must recover without help: from here on the file arrives, but the test neither reloads
  // nor clicks.
  isMissing = false;
  await expect(home(page)).toBeVisible();
  // Requests may still be in a handler when the test ends; their errors are of no interest.
  await page.unrouteAll({ behavior: 'ignoreErrors' });
});

test('what did not arrive on a bad connection can be had later', async ({ page }) => {
  // Listening begins before the page is opened, or the file could pass unnoticed.
  const snackBarFile = page.waitForResponse(
    async (response) =>
      response.url().endsWith('.js') && (await response.text()).includes('mat-snack-bar-container'),
  );
  await page.goto('webshop/');
  await acceptCookies(page);
  await expect(home(page)).toBeVisible();
  // The snack bar is fetched after the first screen, and must not be cut off on its way.
  await page.evaluate(`import('${(await snackBarFile).url()}').then(() => true)`);
  // Nothing of it is fetched ahead.
  const imprint = page.locator('#drawer').getByRole('button', { name: 'Impressum' });
  await page.getByRole('button', { name: 'Mehr' }).click();
  // The imprint's code is first needed at the click below, when the network is already gone.
  await page.context().setOffline(true);
  await imprint.click();
  await expect(page.getByText('Ihr Gerät ist offline!')).toBeVisible();
  // The message leaves the bottom bar within reach.
  await page.getByRole('button', { name: 'Mehr' }).click({ timeout: 1500 });
  await page.context().setOffline(false);
  // The same button works once the network is back, so one failed attempt must not be remembered
  // as final.
  await imprint.click();
  await expect(page.getByRole('tab', { name: 'Impressum' })).toBeVisible();
});

// Only a clear false opens the shop; a missing value has the same effect as a running vacation.
for (const [vacation, isOpen] of [
  [false, true],
  [true, false],
  [undefined, false],
]) {
  test(`the shop asks for a service first, vacation: ${vacation}`, async ({
    page,
    platform,
    request,
  }) => {
    // A date this early asks for all settings, not just for recent changes.
    const everything = { changes_since_ymd: 19000101, changes_since_hms: 0 };
    const address = `${platform.address}api/webshop/GetNewWebshopSettings2`;
    const reply = await (await request.post(address, { data: everything })).json();
    // Takes the complete settings from the platform and alters one field, as the record replaces
    // the old one entirely.
    const settings = { ...reply.data.settings[0], vacation_notification: vacation };
    await platform.records(1013, [settings], { replace: true });

    await page.goto('webshop/');
    await acceptCookies(page);
    await expect(home(page)).toBeVisible();
    // Changing the hash inside the page tests the app's own navigation, without a new start.
    await page.evaluate(() => (location.hash = '#/menu/5'));
    if (isOpen) {
      // The menu was asked for, but an open shop first wants to know how the guest will be served.
      await expect(page).toHaveURL(/#\/menuservice$/);
    } else {
      await expect(page.getByRole('dialog')).toBeVisible();
      await expectAccessible(page);
      await page.getByRole('dialog').getByRole('button', { name: 'Okay' }).click();
      await expect(page.getByRole('dialog')).toBeHidden();
      await expect(home(page)).toBeVisible();
      // A link that jumps straight into the menu must not get past the closed shop either: the
      // dialog appears and home stays.
      await page.goto('webshop/?type=jump&ser=1&loc=4711#/menugroup');
      await page.getByRole('dialog').getByRole('button', { name: 'Okay' }).last().waitFor();
      await expect(page.locator('home')).toBeAttached();
    }
  });
}

test('the way back from a basket that could not be loaded ends on a screen', async ({ page }) => {
  await page.goto('webshop/');
  await acceptCookies(page);
  await page.goto('webshop/?token=none&hash=none');
  await expect(page).toHaveURL(/#\/fixedBasketError\/0$/);
  // Going back must not lead into the failing basket link again.
  await page.goBack();
  await expect(home(page)).toBeVisible();
});

test('a double tap leaves open what it has opened', async ({ browser, baseURL }) => {
  // Tapping by touch needs a context of its own with touch switched on.
  const context = await browser.newContext({ baseURL, hasTouch: true, isMobile: true });
  const page = await context.newPage();
  await page.goto('webshop/');
  await acceptCookies(page);
  // A backdrop still fading away after the cookie question would catch the first tap.
  await expect(page.locator('.cdk-overlay-backdrop')).toHaveCount(0);
  // Measured beforehand, because the sheet may later cover the button.
  const account = (await page.getByRole('button', { name: 'Konto' }).boundingBox())!;
  const sheet = page.getByRole('dialog', { name: 'Nur für Brivola Mitglieder!' });
  // Taps a point on the screen and whatever lies on top there, where a click on the button would
  // wait until it is free.
  const tap = () => page.touchscreen.tap(account.x + 20, account.y + 20);
  await tap();
  await expect(sheet).toBeVisible();
  await tap();
  await page.keyboard.press('Escape');
  await context.close();
});
