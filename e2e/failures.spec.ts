/*
 * Browser tests of what the shop does when the platform refuses, sends nonsense or cannot be
 * reached, and of changes on the platform between visits. Routes placed before the first page load
 * make the API fail, endRoute lifts them, and the shop then has to recover without a reload. Where
 * recovery depends on time, the clock is installed before goto and moved on with skipTime. The
 * steps from home to a product come from one list, of which the tests take the part they need.
 */
import type { Page } from '@playwright/test';
import { demoCompany } from '../platform/data/index.ts';
import { fridayNoon } from './fixtures/ordering.ts';
import { acceptCookies, endRoute } from './fixtures/steps.ts';
import { expect, test, type Platform, type ScriptedAnswer } from './fixtures/test.ts';
import { skipTime } from './fixtures/time.ts';

// Messages of failures cover what is tapped next, and stay longer on a busy machine.
test.use({ viewport: { width: 1280, height: 600 }, actionTimeout: 60_000 });

const failed = (page: Page) => page.getByText('Fehlgeschlagen').first();
const entry = (page: Page, name: string) => page.locator('#mainNav').getByRole('button', { name });
/**
 * The demo data are built anew on each call, so a test can change its copies freely. The first
 * seed of the type counts, whatever its key, and a type without a seed throws.
 */
const recordsOf = (platform: Platform, type: number) =>
  demoCompany(platform.address).find((seed) => seed.type === type)!.records;

/** From home to a product's page. */
const road = (page: Page) => [
  entry(page, 'Speisekarte'),
  page.locator('menu-service-selector').getByRole('button', { name: 'Abholen' }),
  page.getByRole('button', { name: 'Brivola Altstadt' }),
  page.getByRole('link', { name: 'Bowls & Salate' }),
  page.getByRole('link', { name: 'Falafel-Bowl' }),
];

/**
 * The reply is valid JSON with a text where a list belongs, so it fails by its content and not by
 * its form.
 */
const textAsList = { data: { request_at_ymd: 20990101, request_at_hms: 0, locations: 'none' } };

// With the number of steps that a guest can take before the failure shows.
const failures: [string, string, ScriptedAnswer, number][] = [
  ['location/GetNewLocations2', 'a text as list', { body: textAsList }, 0],
  ['menu/GetNewMenuSettings2', 'a refusal', { status: 500 }, 0],
  ['webshop/GetNewWebshopSettings2', 'an empty reply', { body: { data: null } }, 0],
  ['navigation/GetNewNavigation', 'a refusal', { status: 500 }, 0],
  ['menu/GetNewItemGroups', 'a refusal', { status: 500 }, 3],
  ['menu/GetNewProducts4', 'a refusal', { status: 500 }, 3],
];

// Entries without a status are answered with 200, the default of fulfill, and those without a body
// with an empty object.
for (const [path, name, { status, body = {} }, steps] of failures) {
  test(`after ${name} of ${path} the guest is told and needs no reload`, async ({ page }) => {
    // The listeners are attached before goto, so errors during loading are collected too. The list
    // has to stay empty: a failure must be handled and not only shown.
    const errors: string[] = [];
    page.on('pageerror', ({ message }) => errors.push(message));
    page.on('console', (line) => line.text().startsWith('ERROR') && errors.push(line.text()));
    await page.route('**/api/' + path, (route) => route.fulfill({ status, json: body }));
    // The message may show before the page is loaded, which takes a while on a busy machine.
    const told = failed(page).waitFor({ timeout: 60_000 });
    // A restaurant that is closed would ask first.
    await page.clock.setFixedTime(fridayNoon);
    await page.goto('webshop/');
    await acceptCookies(page);
    // With 3 steps the guest taps the menu, pickup and the restaurant; with 0 the failure shows
    // without a tap.
    for (const step of road(page).slice(0, steps)) {
      await step.click();
    }
    // The wait began before the page was opened, so a message that has come and gone in the
    // meantime still counts.
    await told;

    await endRoute(page, '**/api/' + path);
    // Changing the hash keeps the app running, whereas a reload would hide whether it recovers.
    // Leaving for the legal texts and returning makes it enter the screen afresh.
    await page.evaluate(() => (location.hash = '#/termcondition'));
    await expect(page.locator('#term')).toBeVisible();
    await page.evaluate(() => (location.hash = '#/menuservice'));
    await expect(entry(page, 'Speisekarte')).toBeVisible();
    // The first step is left out because the hash has already led to the choice of service.
    for (const step of road(page).slice(1)) {
      await step.click();
    }
    await expect(page.locator('qd-buybar')).toBeVisible();
    expect(errors).toEqual([]);
  });
}

test('a first visit during an outage fills by itself, and only who taps hears of the rest', async ({
  page,
  platform,
}) => {
  // Each slide gets the first legal text as its target, by type 10 and its id, so that tapping a
  // slide needs data that are still refused later.
  const [{ id: content_id }] = recordsOf(platform, 10);
  const slides = recordsOf(platform, 11).map((s) => ({ ...s, content_type: 10, content_id }));
  await platform.records(11, slides);
  await page.clock.install();
  const refuse = (path: string | RegExp) =>
    page.route(path, (route) => route.fulfill({ status: 503 }));
  await refuse('**/api/**');
  await page.goto('webshop/');
  await acceptCookies(page);
  await expect(page.getByText('nichts zu sehen')).toBeVisible();
  await expect(failed(page)).toBeHidden();

  const rest = /GetNew(HomeTiles|Terms)$/;
  // This narrower refusal is set before the general one ends, so tiles and legal texts get no
  // answer in between.
  await refuse(rest);
  await endRoute(page, '**/api/**');
  // Ninety seconds bring the next attempt. Slides and restaurants appear without a tap, while the
  // refused rest stays silent.
  await skipTime(page, '01:30');
  await expect(page.locator('.slider img').first()).toBeVisible();
  await expect(page.getByRole('heading', { name: 'Brivola Altstadt' })).toBeAttached();
  // A message could follow a failure with a short delay, so one more second passes before its
  // absence counts.
  await skipTime(page, '00:01');
  await expect(failed(page)).toBeHidden();
  await expect(page.locator('.tile')).toHaveCount(0);

  await endRoute(page, rest);
  // The guest taps before the next attempt is due, so the text has to be fetched on demand. The
  // tiles follow later by themselves.
  await page.locator('.slider').getByRole('link').first().click();
  await expect(page.locator('#termContent')).toContainText('bestellst Du');
  await skipTime(page, '01:30');
  await expect(page.locator('.tile').first()).toBeVisible();
});

test('a jump link shows that it waits, and says when the shop cannot be read', async ({ page }) => {
  // A Promise runs its function at once, so release is set before the route can use it. The held
  // answer keeps the waiting bar on the screen until the test lets the refusal through.
  let release!: () => void;
  const released = new Promise<void>((resolve) => (release = resolve));
  await page.route('**/api/webshop/GetNewWebshopSettings2', async (route) => {
    await released;
    await route.fulfill({ status: 500 });
  });
  await page.goto('webshop/?type=jump&ser=1&loc=4711');
  await expect(page.locator('qd-waitingbar')).toBeVisible();
  release();
  await expect(failed(page)).toBeVisible();
  await expect(page.locator('qd-waitingbar')).toBeHidden();
});

test('legal texts begin at their top, and an anchor stays in its text', async ({
  page,
  platform,
}) => {
  // Eighty paragraphs before the heading push it out of view, and eighty after it leave room to
  // scroll it up.
  const filling = '<p>Text</p>'.repeat(80);
  const text_html_de = `<a href="#sec2">Zu 2</a>${filling}<h2 id="sec2">Zwei</h2>${filling}`;
  const terms = recordsOf(platform, 10).map((term) => ({ ...term, text_html_de }));
  await platform.records(10, terms);
  await page.goto('webshop/#/termcondition');
  await page.getByRole('tab').nth(1).click();
  await page.getByRole('link', { name: 'Zu 2' }).click();
  await expect(page.getByRole('heading', { name: 'Zwei' })).toBeInViewport();
  // In an app that routes by hash, following #sec2 as an address would leave the page, so the
  // address must stay the same.
  await expect(page).toHaveURL(/#\/termcondition$/);
  // A real click would scroll the tab into view and so spoil the check. The dispatched event
  // leaves the scroll position to the app, and the link at the top is visible only if the new text
  // begins there.
  await page.getByRole('tab').nth(2).dispatchEvent('click');
  await expect(page.getByRole('link', { name: 'Zu 2' })).toBeInViewport();
});

test('a language that the company has fixed since the last visit counts', async ({
  page,
  platform,
}) => {
  await page.goto('webshop/');
  await acceptCookies(page);
  await expect(entry(page, 'Speisekarte')).toBeVisible();
  // The record keeps its id, so it takes the place of the one that the first visit has read.
  await platform.records(14, [{ id: recordsOf(platform, 14)[0]['id'], language: 'en' }]);
  await page.reload();
  await expect(page.locator('html')).toHaveAttribute('lang', 'en');
});

test('a tab left open over night says nothing of a dead network, and then catches up', async ({
  page,
  platform,
}) => {
  await platform.tokens(3600);
  await page.clock.install();
  await page.goto('webshop/');
  await acceptCookies(page);
  // Two steps lead to the list of restaurants, where the tab is left open.
  for (const step of road(page).slice(0, 2)) {
    await step.click();
  }
  const restaurant = (name: string) => page.getByRole('button', { name });
  await expect(restaurant('Brivola Altstadt')).toBeVisible();

  // An abort looks like a dead network, unlike a refusal with a status.
  await page.route('**/api/**', (route) => route.abort());
  await skipTime(page, '20:00:00');
  await skipTime(page, '05:00');
  // A dialog would come half a second after the last failure.
  await skipTime(page, '00:01');

  // The name changes while the page is cut off, so it can only come from a fetch after the route
  // has ended.
  await platform.records(4, [{ ...recordsOf(platform, 4)[0], label_de: 'Brivola Neustadt' }]);
  await endRoute(page, '**/api/**');
  // No tap and no reload: the open list must renew itself within these five minutes.
  await skipTime(page, '05:00');
  await expect(restaurant('Brivola Neustadt')).toBeVisible();
  await expect(page.getByRole('dialog')).toHaveCount(0);
});
