/*
 * Browser tests of the consent banner, the legal texts and the notice that precedes an external
 * page. The tests put records on the platform before opening the screen that shows them, then act
 * as a guest through roles and German labels. Stored values are read and changed through
 * storedValues, with a reload wherever the shop has to start from the changed ones. The two
 * locator functions at the top find dialogs by accessible name and are shared by the tests.
 */
import type { Page } from '@playwright/test';
import { expectAccessible } from './fixtures/accessibility.ts';
import { storedValues } from './fixtures/stored-values.ts';
import { expect, test } from './fixtures/test.ts';
import { acceptCookies } from './fixtures/steps.ts';

/**
 * A locator is looked up anew on each use, so the calls keep working after a navigation or reload.
 */
const banner = (page: Page) => page.getByRole('dialog', { name: 'Wir verwenden Cookies' });
const sheet = (page: Page, name: string) => page.getByRole('dialog', { name });

test('a visitor is asked for consent once', async ({ page, platform }) => {
  await platform.reset();
  await page.goto('webshop/');
  // An array fixes the number and order of the buttons as well as their texts.
  await expect(banner(page).locator('.qd-button')).toHaveText([
    'Annehmen',
    'Datenschutz-Information',
  ]);
  const menu = page.getByRole('button', { name: 'Speisekarte' });
  // This click has to fail: Playwright waits until the button can receive the pointer, and the
  // banner lies over it. One second keeps that wait short.
  await expect(menu.click({ timeout: 1000 })).rejects.toThrow('intercepts pointer events');
  await expectAccessible(page);

  // The legal texts can be read before consenting, so the banner makes way here and is back after
  // goBack.
  await page.goto('webshop/#/termcondition');
  await expect(page.getByRole('tab', { name: 'Impressum' })).toBeVisible();
  await expectAccessible(page);
  await expect(banner(page)).toBeHidden();
  await page.goBack();

  await banner(page).getByRole('button', { name: 'Datenschutz-Information' }).click();
  const policy = sheet(page, 'Notwendige Verarbeitung von personenbezogenen Daten');
  await policy.getByRole('button', { name: 'JSESSIONID' }).click();
  await expect(policy.getByRole('link', { name: 'dpo@adyen.com' })).toBeVisible();
  await expectAccessible(page);
  await policy.getByText('Schließen', { exact: true }).click();

  await banner(page).getByRole('button', { name: 'Sprache wählen' }).click();
  await expect(sheet(page, 'Sprache wählen')).toBeVisible();
  await expectAccessible(page);
  await sheet(page, 'Sprache wählen').getByRole('button', { name: 'Englisch' }).click();
  await acceptCookies(page);
  // Without a name the locator matches whatever dialog is open, so banner, policy and language
  // sheet must all have gone.
  await expect(page.getByRole('dialog')).toBeHidden();
  expect(await storedValues(page)).toMatchObject({ cookieConsent: 1.1, languageChoice: 'en' });
  expect(await storedValues(page)).not.toHaveProperty('cookieConsentMeta');
});

test('consent to an older version counts as none', async ({ page }) => {
  await page.goto('webshop/');
  await acceptCookies(page);
  await expect(banner(page)).toBeHidden();
  // With a second argument storedValues writes the given entries before it returns.
  await storedValues(page, { cookieConsentMeta: true });
  await page.reload();
  // A hidden check also passes while nothing is rendered. Waiting for the element first proves
  // that the app has come far enough to decide about the banner.
  await expect(page.locator('cookiebanner')).toBeAttached();
  await expect(banner(page)).toBeHidden();

  // Accepting stores 1.1, as the first test shows, so 1.0 stands for an earlier consent.
  await storedValues(page, { cookieConsent: 1.0 });
  await page.reload();
  await expect(banner(page)).toBeVisible();
  const values = await storedValues(page);
  // The prefix covers cookieConsent and cookieConsentMeta, so an outdated consent must take both
  // entries with it.
  expect(Object.keys(values).filter((key) => key.startsWith('cookieConsent'))).toEqual([]);
});

test('terms stand beside the imprint, without what is dangerous in them', async ({
  page,
  platform,
}) => {
  const text =
    '<h2 id="orders" onclick="document.title = 1">Bestellen</h2><script>document.title = 2</script>';
  const version = { version_ymd: 20240101, version_hms: 0 };
  const term = { id: 3, sort_nr: 20, release: true, deleted: false, ...version };
  const texts = { label_de: 'AGB', label_en: '', text_html_de: text, text_html_en: '' };
  await platform.records(10, [{ ...term, ...texts }]);
  await page.goto('webshop/#/termcondition/3');

  await expect(page.getByRole('tab')).toHaveText(['Impressum', 'Datenschutz', 'AGB']);
  await expect(page.getByRole('tab', { selected: true })).toHaveText('AGB');
  const shown = page.getByRole('article', { name: 'AGB' });
  // The exact comparison shows that the id survives, while the onclick attribute and the script
  // element, including its text, are dropped.
  expect(await shown.innerHTML()).toBe('<h2 id="orders">Bestellen</h2>');

  // From another tab, a link to the same address leads back.
  await page.getByRole('tab', { name: 'Datenschutz' }).click();
  await expect(shown).toBeHidden();
  await page.getByRole('button', { name: 'Konto' }).click();
  await expect(page.getByRole('dialog')).toBeVisible();
  await expectAccessible(page);
  await page.getByRole('dialog').getByRole('button', { name: 'AGB' }).click();
  await expect(shown).toBeVisible();
});

test('a guest is told before leaving the app', async ({ page, platform }) => {
  const shop = 'https://shop.brivola.example/';
  // Set on the context rather than the page, the route also answers the popup, and nothing goes
  // out to the network.
  await page.context().route(shop, (route) => route.fulfill({ body: 'Shop' }));
  await page.setViewportSize({ width: 1280, height: 900 });
  const entry = { content_type: 19, release: true, sort_nr: 5, label_de: 'Shop', label_en: 'Shop' };
  await platform.records(15, [entry]);
  const start = async (url: string) => {
    const notice = { use_legal_notice: true, legal_text_de: '<b>Hinweis</b>', legal_text_en: '' };
    await platform.records(1012, [{ id: 0, url, ...notice }]);
    // The wait begins before goto, since an answer that came earlier than the listener would be
    // missed. Awaiting it afterwards ensures that the link settings have arrived before the guest
    // taps.
    const settings = page.waitForResponse('**/GetNewExternalLinksSettings');
    await page.goto('webshop/');
    await settings;
  };
  const leave = () => page.getByRole('navigation').getByText('Shop').click();
  const notice = sheet(page, 'Du verlässt unsere Anwendung');
  const windows = () => page.context().pages().length;

  await start(shop);
  await acceptCookies(page);
  await leave();
  // Finding a b element shows that the notice is rendered as markup and not as plain text.
  await expect(notice.locator('b')).toHaveText('Hinweis');
  await expectAccessible(page);
  await notice.getByRole('button', { name: 'Schließen' }).click();
  await expect(notice).toBeHidden();
  expect(windows()).toBe(1);

  await leave();
  // Not awaited yet: the popup comes from the click below, so waiting here would block the test.
  const opening = page.waitForEvent('popup');
  await notice.getByRole('button', { name: 'Weiter' }).click();
  const opened = await opening;
  await expect(opened).toHaveURL(shop);
  // A null opener means that the opened page has no handle on the shop's window.
  expect(await opened.evaluate(() => window.opener)).toBeNull();

  await start('javascript:document.title=1');
  await leave();
  await notice.getByRole('button', { name: 'Weiter' }).click();
  await expect(notice).toBeHidden();
  // The popup from before is still open, so two windows mean that no third was added. The
  // unchanged title shows that the script in the address did not run.
  expect(windows()).toBe(2);
  await expect(page).toHaveTitle('Brivola');
});
