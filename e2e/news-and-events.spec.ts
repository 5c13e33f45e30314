/*
 * Checks news and events of the German app in a browser, from the list to the detail page. Both
 * kinds of records are built by article, whose fields depend on the id, so that dates, places and
 * the order of rows can be worked out from the number in a title. Each test replaces the
 * platform's records before it opens the app; the event test also fixes the clock first, because
 * what is past or to come depends on it.
 */
import { expectAccessible } from './fixtures/accessibility.ts';
import { acceptCookies } from './fixtures/steps.ts';
import { expect, test } from './fixtures/test.ts';

/**
 * The id sets the date and the place: article 5 is dated 20260105 and belongs to 4711, article 6
 * to 4712. Ids above 31 give no real date unless values overrides it. The text holds one newline
 * and an image whose error handler would set the page title to 1, and the customer test checks
 * what becomes of both.
 */
const article = (id: number, values: object = {}) => ({
  id,
  release: true,
  public: true,
  deleted: false,
  date_ymd: 20260100 + id,
  label_de: `Beitrag ${id}`,
  label_en: '',
  text_de: 'Eins\nZwei<img src="data:," alt="" onerror="document.title = 1">',
  text_en: '',
  locations: [id % 2 ? 4711 : 4712],
  last_image_update_at_ymd: 20260101,
  last_image_update_at_hms: 0,
  ...values,
});
const articles = (count: number) => Array.from({ length: count }, (_, index) => article(index + 1));

test('a tile leads to its news item, and all news are within reach', async ({ page, platform }) => {
  const hidden = [article(31, { deleted: true }), article(32, { public: false })];
  await platform.records(0, [...articles(30), ...hidden], { replace: true });
  const tile = {
    ...article(1),
    label_de: 'Zum Beitrag',
    use_label: true,
    sort_nr: 1,
    content_type: 0,
    content_id: 13,
  };
  await platform.records(13, [tile], { replace: true });
  await page.goto('app/');
  await acceptCookies(page);
  await page.getByText('Zum Beitrag').click();
  const rows = page.locator('.news-button');
  // The newest come first, so row index 17 of thirty is 30 - 17 = 13. If the deleted or the
  // non-public article were shown, both of them newer, the row would hold a higher number.
  await expect(rows.nth(17)).toContainText('Beitrag 13');
  await expect
    .poll(async () => (await rows.nth(17).boundingBox())!.y, 'below the header and the bar')
    .toBeLessThan(160);

  await page.getByRole('button', { name: 'Standort auswählen' }).click();
  await page.getByRole('button', { name: /Brivola Altstadt/ }).click();
  await page.getByRole('button', { name: 'Filtern' }).click();
  // Odd ids belong to this place, so the newest is 29 and fifteen of the thirty remain.
  await expect(rows.first()).toContainText('Beitrag 29');
  await page.setViewportSize({ width: 768, height: 1600 });
  await expect(rows).toHaveCount(15);
  await expectAccessible(page);
});

test('a customer likes and rates news; a guest is asked to sign in', async ({ page, platform }) => {
  await platform.records(0, articles(6), { replace: true });
  await page.goto('app/#/news');
  await acceptCookies(page);
  const heart = page.locator('#scrollTargetId-5').getByRole('button', { name: 'Favorit' });
  await heart.click();
  await expect(page.getByText('Nur für Brivola Mitglieder!')).toBeVisible();
  await expect(page).toHaveURL(/#\/news$/);
  await page.getByRole('dialog').getByRole('button', { name: 'Anmelden' }).click();
  await expect(page.getByText('Du bist bereits registriert?')).toBeVisible();
  await page.getByRole('textbox', { name: 'E-Mail' }).fill('jonas@brivola.example');
  await page.getByRole('textbox', { name: 'Passwort' }).fill('lecker123');
  await page.keyboard.press('Enter');
  await expect(page).toHaveURL(/#\/news$/);

  // The refusal covers a single call, as the next click is expected to get 200. In between the
  // heart must be back to unpressed, though the tap had aimed at a like.
  await platform.answer('like/SetLike', { status: 400, body: { code: 400 } });
  await heart.click();
  await expect(page.getByText('Fehlgeschlagen')).toBeVisible();
  await expect(heart).toHaveAttribute('aria-pressed', 'false');
  await heart.click();
  await expect
    .poll(async () => (await platform.requests('like/SetLike')).at(-1))
    .toMatchObject({ status: 200, body: { content_type: 0, content_id: 5, like: true } });

  await page.getByRole('link', { name: 'Beitrag 5' }).click();
  await expect(page.locator('newsdetail .date')).toHaveText(/05\.01\.\s*2026/);
  await expect(page.locator('newsdetail section br')).toHaveCount(1);
  await expect(page.getByRole('button', { name: 'Favorit' })).toHaveAttribute(
    'aria-pressed',
    'true',
  );
  await page.getByRole('button', { name: 'Bewertung' }).click();
  // Index 3 is the fourth star, hence 4 / 5 below.
  await page.getByRole('dialog').locator('qd-stars label').nth(3).click();
  await page.getByRole('button', { name: 'Absenden' }).click();
  await expect(page.locator('newsdetail').getByRole('img', { name: '4 / 5' })).toBeVisible();
  await expectAccessible(page);
  expect(await page.title()).not.toBe('1');

  await page.goto('app/#/userlike');
  await page.locator('main').getByText('News', { exact: true }).click();
  await expect(page.locator('.news-button')).toHaveText([/Beitrag 5/]);
});

test('an event counts down to its start', async ({ page, platform }) => {
  const event = (id: number, date_ymd: number, values = {}) =>
    article(id, {
      date_ymd,
      date_hms: 14_03_30,
      end_date_ymd: -1,
      end_date_hms: 18_00_00,
      ...values,
    });
  // Seen from 10 June, events 2 and 1 lie ahead and are listed soonest first, while 4 and 3 are
  // over and listed latest first. The deleted 5 is in neither list.
  const events = [
    event(1, 20260701),
    event(2, 20260611),
    event(3, 20260501),
    event(4, 20260601),
    event(5, 20260801, { deleted: true }),
  ];
  await platform.records(2, events, { replace: true });
  await page.clock.setFixedTime('2026-06-10T12:00:00+02:00');
  await page.goto('app/#/event');
  await acceptCookies(page);
  const titles = page.locator('.event-item h2');
  await expect(titles).toHaveText(['Beitrag 2', 'Beitrag 1']);
  await expectAccessible(page);
  await page.getByRole('tab', { name: 'Vergangen' }).click();
  await expect(titles).toHaveText(['Beitrag 4', 'Beitrag 3']);
  await page.getByRole('tab', { name: 'Aktuell' }).click();

  await page.getByRole('link', { name: 'Beitrag 2' }).click();
  await expect(page.locator('.dates p')).toHaveText([
    'Datum: 11.06.2026',
    'Uhrzeit: 14:03 - 18:00',
  ]);
  // From 12:00 on 10 June to 14:03:30 on the next day it is 1 day, 2 hours and 3.5 minutes; the
  // minutes are rounded up to 04.
  await expect(page.locator('date-countdown .digits')).toHaveText(['001', '02', '04']);
  // Its text is markup, which breaks its lines itself.
  await expect(page.locator('qd-article .qd-rich-text')).toContainText('Zwei');
  await expect(page.locator('qd-article br')).toHaveCount(0);
  await page.getByText('Standorte:').click();
  await expect(page.locator('qd-locationpanel li')).toHaveCount(1);
  await expectAccessible(page);
  // At the very second of the start the countdown is gone, while event 1 in July still has one.
  await page.clock.setFixedTime('2026-06-11T14:03:30+02:00');
  await expect(page.getByRole('timer')).toBeHidden();

  await page.goto('app/#/eventdetail/1');
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Beitrag 1');
  await expect(page.getByRole('timer')).toBeVisible();
  await page.goto('app/#/eventdetail/5');
  await expect(page.getByText('Entschuldigung')).toBeVisible();
});
