/*
 * Covers what a signed-in customer or a guest does with vouchers, bonus points and coupons in the
 * app. Most tests create an account on the platform, sign in and then prepare the platform's
 * answers, or fail a request, before the press that causes it. Results are read from the page,
 * from the requests the platform received and from the code on the screen, which is decoded as a
 * picture. Voucher, points and account hang together: removing the voucher resets the points, and
 * signing out clears both from another open tab.
 */
import type { Page } from '@playwright/test';
import jsQR from 'jsqr';
import sharp from 'sharp';
import { expectAccessible } from './fixtures/accessibility.ts';
import {
  expectThanks,
  fridayNoon,
  passBasket,
  passCustomerData,
  payOutside,
} from './fixtures/ordering.ts';
import { acceptCookies, signIn } from './fixtures/steps.ts';
import { expect, test, type Platform } from './fixtures/test.ts';
import { skipTime } from './fixtures/time.ts';

/**
 * Eighteen digits, the full length of a code; a shorter one is refused below.
 */
const number = '123456789012345678';
const data = (values: object) => ({ body: { data_type: '', data: values } });

/**
 * Creates the account, signs in and waits until the app has asked for the user's data. The account
 * has to exist before the sign-in. Values in record are added to the name or replace it.
 */
async function arriveAsCustomer(page: Page, platform: Platform, record = {}): Promise<void> {
  await platform.customer('lea@post.example', 'passwor1', {
    record: { fname: 'Lea', name: 'Roth', ...record },
  });
  await page.goto('app/');
  await acceptCookies(page);
  await signIn(page, 'lea@post.example', 'passwor1');
  await expect.poll(() => platform.requests('account/GetUserInfo3')).not.toHaveLength(0);
}

/** What a scanner reads from the code on the screen. */
async function scan(page: Page): Promise<string | undefined> {
  // Animations are stopped so that the code is not caught halfway through a transition.
  const picture = sharp(
    await page.locator('qd-qrcard .frame').screenshot({ animations: 'disabled' }),
  );
  // The decoder expects four bytes per pixel, so an alpha channel is added where the picture has
  // none.
  const { data, info } = await picture.ensureAlpha().raw().toBuffer({ resolveWithObject: true });
  // Gives undefined when no code is found, which lets callers poll until it is drawn.
  return jsQR.default(new Uint8ClampedArray(data), info.width, info.height)?.data;
}

test('a customer attaches a voucher, shows it and removes it', async ({ page, platform }) => {
  await arriveAsCustomer(page, platform);
  await page.goto('app/#/webvoucherdetail');
  const field = page.getByRole('textbox', { name: 'Code hier eingeben' });
  const next = page.getByRole('button', { name: 'Weiter' });
  // The field drops the comma and the letter. From 19 typed characters 17 digits remain, one too
  // few for a code.
  await field.pressSequentially('1234,5678x901234567');
  await expect(field).toHaveValue(number.slice(0, 17));
  // Skips the checks for whether the button can be pressed. Even a forced click must send nothing,
  // as the empty list of requests shows.
  await next.click({ force: true });
  await expect(page.getByText('Der eingegebene Code ist ungültig')).toBeVisible();
  await expectAccessible(page);
  expect(await platform.requests('webvoucher/')).toEqual([]);

  await field.fill(number);
  await platform.answer('webvoucher/SetWebVoucher', { status: 500, body: { code: 500 } });
  await next.click();
  await expect(page.getByText('Fehlgeschlagen')).toBeVisible();
  await expect(page.locator('.failure')).toBeEmpty();
  // The message carries the minutes to wait, which the page puts into its sentence.
  await platform.answer('webvoucher/SetWebVoucher', {
    status: 403,
    body: { code: 105, message: '15' },
  });
  await next.click();
  await expect(page.getByRole('alert').filter({ hasText: 'in 15 Minuten erneut' })).toBeVisible();
  await next.dblclick();
  await expect(page.locator('.amounts p')).toHaveText([/Guthaben: 12,50\s€/, 'Rabatt: 10,00 %']);
  // One request for the failure, one for the block and one for the success. The double click
  // therefore sent a single request.
  expect(await platform.requests('webvoucher/SetWebVoucher')).toHaveLength(3);
  expect((await platform.requests('bonussystem/GetBounspoints'))[0].body).toEqual({ version: 1 });
  await expect.poll(() => scan(page)).toBe(number);
  await expectAccessible(page);

  // A balance that is not a number counts as a failure and must not replace the last good one.
  await platform.answer('webvoucher/GetWebVoucherBalance', data({ balance: 'viel' }));
  await page.getByRole('button', { name: 'Aktualisieren' }).click();
  await expect(page.getByText('Fehlgeschlagen')).toBeVisible();
  await page.context().setOffline(true);
  await page.getByRole('button', { name: 'Aktualisieren' }).click();
  // Offline, the page shows the stored amounts together with the time they date from.
  await expect(page.getByText(/Daten vom \d\d\.\d\d\.\d{4} \d\d:\d\d/)).toBeVisible();
  await expect(page.locator('.amounts')).toContainText('12,50');
  await page.context().setOffline(false);

  await page.getByRole('button', { name: 'Code entfernen' }).click();
  await expect(page.getByRole('dialog')).toContainText(number);
  await expectAccessible(page);
  // The button in the dialog has the same name as the one that opened it, so it is looked up
  // inside the dialog.
  await page.getByRole('dialog').getByRole('button', { name: 'Code entfernen' }).click();
  await expect(page).toHaveURL(/#\/webvoucher$/);

  await platform.answer('webvoucher/CreateWebVoucher', data({ too_much_tries: true }));
  await page.getByRole('button', { name: 'Code erstellen' }).click();
  await expect(page.getByRole('dialog')).toContainText('Du hast bereits einige Gutscheincodes');
});

test('points grow while the bonus actions are shown', async ({ page, platform }) => {
  const stamp = { last_image_update_at_ymd: 20260101, last_image_update_at_hms: 0 };
  const action = {
    id: 7,
    label_de: 'Mittagstisch',
    start_at_ymd: 20250101,
    locations: [],
    ...stamp,
  };
  const benefit = (id: number, label_de: string, points: number) => ({
    id,
    bonusaction_id: 7,
    label_de,
    points,
    ...stamp,
  });
  await platform.records(1007, [action], { replace: true });
  await platform.records(1008, [benefit(1, 'Suppe', 20), benefit(2, 'Dessert', 5)], {
    replace: true,
  });
  // Builds an answer with a given count of points and the mark of the last action. The app sends
  // that mark back when it asks for news.
  const points = (last: string, count: number) =>
    data({
      version: 1,
      bonuspoints: `1§${last}|Mittagstisch§7§${count}~0§19000101§Suppe~Dessert§11~12§0~0§20~5§19000101~19000101§0§`,
    });
  await platform.answer('bonussystem/GetBounspoints', points('A17', 7));
  // Answers are used up in this order: the first request for news brings 21 points, the following
  // ones bring nothing new.
  await platform.answer('bonussystem/GetNewBounspoints', points('A18', 21));
  await platform.answer('bonussystem/GetNewBounspoints', {
    ...data({ version: 1, bonuspoints: '' }),
    times: 100,
  });
  const ticks = async () =>
    (await platform.requests('bonussystem/GetNewBounspoints')).map(({ body }) => body);

  // Comes before the sign-in, so that the app's repeated requests run on the controlled clock.
  await page.clock.install();
  await arriveAsCustomer(page, platform, { card_number: number });
  await page.goto('app/#/bonusaction');
  const soup = page.getByRole('button', { name: /Suppe/ });
  // The arc is a percentage: 7 of the 20 points for the soup make 35. The dessert costs 5 and can
  // be had at once.
  await expect(soup.locator('.arc')).toHaveAttribute('stroke-dasharray', '35, 100');
  await expect(page.getByRole('button', { name: /Dessert/ })).toContainText('Jetzt Einlösen!');
  await skipTime(page, 5000);
  await expect(page.locator('.points')).toHaveText('Deine Punkte: 21');
  // The count above has moved on to 21, while the arc keeps its old share. Once the details are
  // opened, the soup is offered, as 21 covers its 20 points.
  await expect(soup.locator('.arc')).toHaveAttribute('stroke-dasharray', '35, 100');
  expect((await ticks())[0]).toEqual({ version: 1, last_point_action: 'A17' });
  await expectAccessible(page);

  await page.getByRole('button', { name: 'Zu den Details' }).click();
  await expect(
    page.locator('bonussystemdetail').getByRole('button', { name: /Suppe/ }),
  ).toContainText('Jetzt Einlösen!');
  await skipTime(page, 5000);
  // The next request names the newer action, so the same points are not reported twice.
  await expect.poll(async () => (await ticks()).at(-1)).toMatchObject({ last_point_action: 'A18' });
  await expectAccessible(page);

  await soup.click();
  await expect(page.getByRole('dialog')).toContainText(number);
  await expectAccessible(page);
  await page.getByRole('button', { name: 'Code entfernen' }).click();
  // The first button opens a question and this one confirms it.
  await page
    .locator('qd-webvoucher-dialog')
    .getByRole('button', { name: 'Code entfernen' })
    .click();
  await expect(page.getByText('Erfolgreich ausgeführt')).toBeVisible();
  await expect(page.locator('.points')).toHaveText('Deine Punkte: 0');
  // Without a voucher there is no code to show, so the same press now offers to create one.
  await soup.click();
  await expect(page.getByRole('button', { name: 'Code erstellen' })).toBeVisible();
  await page.getByRole('button', { name: 'Code erstellen' }).click();
  await expect(page.locator('.points')).toHaveText('Deine Punkte: 0');

  await page.goto('app/#/event');
  await expect(page.locator('app-event')).toBeVisible();
  const sent = (await ticks()).length;
  // Four times the interval that brought news before. The press on the tab shows that the page is
  // still at work, and yet no request may have been added.
  await page.clock.fastForward(20_000);
  await page.getByRole('tab', { name: 'Vergangen' }).click();
  expect(await ticks()).toHaveLength(sent);
});

test('a bonus tap asks the account for the voucher, whose code goes with the sign-in', async ({
  page,
  context,
  platform,
}) => {
  await arriveAsCustomer(page, platform);
  await page.goto('app/#/bonusaction');
  const benefit = page.locator('qd-benefits button').first();
  await expect(benefit).toBeVisible();
  // A second tab of the same browser context, and so of the same signed-in customer. The voucher
  // is attached there, and the first tab has not been told.
  const other = await context.newPage();
  await other.goto('app/#/webvoucher');
  await other.getByRole('textbox').fill(number);
  await other.getByRole('button', { name: 'Weiter' }).click();
  await expect(other.locator('.amounts')).toContainText('12,50');
  await other.goto('app/#/userprofile');
  await expect(other.getByText('lea@post.example')).toBeVisible();

  // Fails just one request. The first press reports this, the second asks the account again and
  // gets the code.
  await page.route('**/GetUserInfo3', (route) => route.fulfill({ status: 500 }), { times: 1 });
  await benefit.click();
  await expect(page.getByText('Fehlgeschlagen')).toBeVisible();
  await benefit.click();
  await expect(page.getByRole('dialog')).toContainText(number);

  await other.getByRole('button', { name: 'Abmelden' }).last().click();
  // The first tab is not touched here. It has to notice the sign-out by itself and drop the code
  // and the points.
  await expect(page.locator('qd-membersbadge').first()).toBeVisible();
  await expect(page.getByText(number)).toHaveCount(0);
  await expect(page.locator('.points, .voucher')).toHaveCount(0);
});

test("a guest redeems a coupon on a phone; members' coupons ask for a sign-in", async ({
  page,
  platform,
  request,
}) => {
  await page.goto('app/?device=android#/coupon');
  const birthday = page.locator('qd-contentrow', { hasText: 'Geburtstag' });
  await expect(birthday).toContainText('Nur für Mitglieder');
  await expect(page.getByText('Entwurf')).toBeHidden();
  await expectAccessible(page);
  await birthday.click();
  await expect(page.getByRole('heading', { name: 'Nur für Brivola Mitglieder!' })).toBeVisible();
  // A guest can read about a members' coupon but gets no button to redeem it.
  await expect(page.getByRole('button', { name: 'Coupon Einlösen' })).toBeHidden();
  await expectAccessible(page);

  await page.goBack();
  await page.getByRole('link', { name: 'Zweite Limonade gratis' }).click();
  await page.getByRole('button', { name: 'Coupon Einlösen' }).click();
  await expectAccessible(page);
  await expect.poll(() => scan(page)).toBe('TSAR=3101');
  await page.getByRole('dialog').getByRole('button', { name: 'Schließen' }).click();
  const calls = async () =>
    JSON.stringify((await (await request.get(`${platform.address}control/device`)).json()).calls);
  // Opening the code sets the brightness to 0.85 and closing it sets -1, in that order. Excluding
  // the brace keeps each match within one recorded call.
  await expect.poll(calls).toMatch(/setBrightness[^}]*0\.85.*setBrightness[^}]*-1/);
});

test('a customer creates a voucher and charges it', async ({ page, platform }) => {
  await page.clock.setFixedTime(fridayNoon);
  await arriveAsCustomer(page, platform, { telephone_mobile: '+491713920040' });
  await page.goto('app/#/vouchercredit');
  await expectAccessible(page);
  await page.getByRole('button', { name: /Guthaben aufladen/ }).click();
  await page.getByRole('button', { name: 'Code erstellen' }).click();
  const amount = page.getByRole('textbox', { name: /Wunschbetrag/ });
  await expect(amount).toBeVisible();
  // Going back and forward again must lead to the same amount field, and the voucher created
  // before stays usable.
  await page.goBack();
  await expect(page).toHaveURL(/vouchercredit$/);
  await page.goForward();
  await amount.fill('30');
  await page.getByRole('button', { name: 'In den Warenkorb' }).click();
  await page
    .locator('main-nav')
    .getByRole('button', { name: /^Warenkorb/ })
    .click();
  await expect(page.locator('qd-basket')).toContainText('Aufladung Guthaben');
  await passBasket(page);
  await passCustomerData(page, {});
  await payOutside(page);
  await expectThanks(page);

  await page.goto('app/#/webvoucherdetail');
  // The list of texts must match in number too: the new voucher shows its balance of 30,00 and no
  // line for a discount.
  await expect(page.locator('.amounts p')).toHaveText([/Guthaben: 30,00\s€/]);
});
