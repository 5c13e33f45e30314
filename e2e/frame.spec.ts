/*
 * Drives the shop and the app in a browser and checks what surrounds the screens: the navigation
 * in its narrow and wide form, the drawer, the return to a scroll position, the offline line and
 * the home screen as a fallback. Where the navigation matters, the module records go to the
 * platform fixture before the page loads, since the expected buttons are derived from that list.
 * Page state such as window size, scroll position and connection is then changed step by step
 * within one test, so the steps depend on their order.
 */
import type { Page } from '@playwright/test';
import { expectAccessible } from './fixtures/accessibility.ts';
import { expect, test, type Platform } from './fixtures/test.ts';
import { acceptCookies } from './fixtures/steps.ts';

/**
 * The order is part of the expectation: release writes the index as sort_nr, and the buttons are
 * compared in that order.
 */
const modules: [number, string][] = [
  [11, 'Start'],
  [5, 'Karte'],
  [4, 'Orte'],
  [0, 'Neues'],
  [2, 'Feste'],
  [1, 'Coupons'],
  [6, 'Bonus'],
  [9, 'Impressum'],
];

/** The first ones of the list above. */
function release(platform: Platform, count: number): Promise<void> {
  // A count of 4 releases the indexes 0 to 3, Start to Neues. The other four records are still
  // sent, with release false.
  const records = modules.map(([content_type, label], index) => ({
    content_type,
    release: index < count,
    sort_nr: index,
    label_de: label,
    label_en: '',
  }));
  return platform.records(15, records, { replace: true });
}

const openWindow = async (page: Page, address: string, width: number, height = 800) => {
  await page.setViewportSize({ width, height });
  await page.goto(address);
};
const bar = (page: Page) => page.locator('.bottom-navigation');
const names = (page: Page, place: string) => page.locator(place).getByRole('button');

test('the frame follows the window and what the company offers', async ({ page, platform }) => {
  await release(platform, 8);
  // 784 px still gets the bottom bar and 785 px, set further down, the wide navigation. The two
  // widths hold the switch from both sides.
  await openWindow(page, 'app/#/news', 784);
  await acceptCookies(page);
  await expect(bar(page).getByRole('button')).toHaveText([
    'Start',
    'Karte',
    'Orte',
    'Neues',
    'Mehr',
  ]);
  await expect(bar(page).locator('[aria-current]')).toHaveText('Neues');

  const more = page.getByRole('button', { name: 'Mehr' });
  await more.click();
  // The modules that found no place in the bar follow here in list order, with Cookies added after
  // them.
  await expect(names(page, '#drawer nav')).toHaveText([
    'Feste',
    'Coupons',
    'Bonus',
    'Impressum',
    'Cookies',
  ]);
  await expect(page.locator('#drawer hr + button')).toHaveText('Impressum');
  await expect(page.locator('#drawer')).toContainText('v1.5.0915');
  await expectAccessible(page);
  await page.keyboard.press('Tab');
  // The focus belongs to the element around the logo, hence the step from the image to its parent.
  await expect(page.locator('#drawer').getByAltText('Logo').locator('..')).toBeFocused();
  await page.keyboard.press('Escape');
  await expect(more).toBeFocused();

  await page.setViewportSize({ width: 785, height: 800 });
  await expect(bar(page)).toHaveCount(0);
  // The slice leaves out Impressum, the last entry, which the wide navigation does not list.
  await expect(names(page, '#mainNav nav')).toHaveText(modules.slice(0, 7).map(([, name]) => name));
  await expect(page.locator('#mainNav [aria-current]')).toHaveText('Neues');
  const footer = page.locator('qd-widefooter');
  await expect(footer).toContainText(/© \d{4} Brivola v1\.5\.0915/);
  await expectAccessible(page);
  await page.setViewportSize({ width: 785, height: 350 });
  await expect(footer).toBeHidden();

  await release(platform, 4);
  await page.setViewportSize({ width: 390, height: 800 });
  // The records changed while the page was open, so it has to load again. Neues is the fourth
  // released module, yet at 390 px the bar ends with Orte and Mehr.
  await page.reload();
  await expect(bar(page).getByRole('button')).toHaveText(['Start', 'Karte', 'Orte', 'Mehr']);
});

for (const [product, width] of [
  ['webshop', 390],
  ['webshop', 1000],
  ['plavo', 390],
] as const) {
  // Product and width stand in the title because Playwright refuses two tests of the same title in
  // one file.
  test(`the way back leads to where a screen was left (${product}, ${width} px)`, async ({
    page,
    platform,
  }) => {
    await release(platform, 8);
    await openWindow(page, `${product}/#/`, width, 500);
    await acceptCookies(page);
    // Adds both offsets, so the test need not know whether the element or the window scrolls.
    // Below, both are set to 120 and the one that cannot scroll stays at 0, which makes 120 and
    // not 240.
    const position = () =>
      page.evaluate(() => document.getElementById('page')!.scrollTop + scrollY);
    // The content has to be there first, as a page too short to scroll would cut the 120 down.
    await expect(page.getByText('Bestellen').first()).toBeVisible();
    await page.evaluate(() => {
      document.getElementById('page')!.scrollTop = 120;
      scrollTo(0, 120);
    });
    expect(await position()).toBe(120);

    if (product === 'webshop') {
      await page.getByRole('button', { name: 'Konto' }).click();
      await page.getByRole('dialog').getByRole('button', { name: 'AGB' }).click();
    } else {
      // Setting the hash keeps the document and adds a history entry, which goBack needs.
      await page.evaluate(() => (location.hash = '#/termcondition/3'));
    }
    await expect(page.getByRole('tab', { name: 'AGB' })).toBeVisible();
    expect(await position()).toBe(0);
    await page.goBack();
    // Polled because going back can finish before the old position is restored.
    await expect.poll(position).toBe(120);
  });
}

test('a phone has no cookies to speak of, and its back button closes the drawer', async ({
  page,
  platform,
}) => {
  await page.goto('app/?device=ios#/');
  await expect(page.getByText('Bestellen').first()).toBeVisible();
  // The button closes what lies above the drawer first, the cover of a load included.
  await expect(page.locator('.cdk-overlay-backdrop')).toHaveCount(0);
  await page.getByRole('button', { name: 'Mehr' }).click();
  const drawer = page.locator('#drawer');
  await expect(drawer.getByRole('button', { name: 'Impressum' })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Cookies' })).toHaveCount(0);
  await platform.device({ back: true });
  await expect(drawer.getByRole('button', { name: 'Impressum' })).toBeHidden();
  await expect(bar(page)).toBeVisible();
});

test('the frame says when the connection is gone and when it is back', async ({ page }) => {
  await page.goto('webshop/');
  await expect(bar(page)).toBeVisible();
  const line = page.locator('#offlineindicator');
  await expect(line).toBeHidden();
  await page.context().setOffline(true);
  await expect(line).toHaveText('Keine Verbindung');
  await expectAccessible(page);
  // The accessibility check took its time in between, so this also shows that the message stays
  // while the connection is gone.
  await expect(line).toBeVisible();
  await page.context().setOffline(false);
  await expect(line).toHaveText('Wieder Online');
  // Nothing is clicked here: the good news has to go away by itself.
  await expect(line).toBeHidden();
});

test('an old link and a refused screen end on the home screen', async ({ page }) => {
  // The addresses differ in their query, so the second one loads the page anew instead of only
  // changing the hash. The heading after the loop belongs to that second address.
  for (const address of ['webshop/?old#/no-such-screen', 'webshop/#/userprofile']) {
    await page.goto(address);
    await expect(page.getByText('Bestellen').first()).toBeVisible();
  }
  await expect(page.getByRole('heading', { name: 'Nur für Brivola Mitglieder!' })).toBeVisible();
  await expectAccessible(page);
});
