/*
 * Checks how the web shop stores and refreshes its data: what a first visit leaves in IndexedDB,
 * how changed content is merged into stored content, and how the shop copes with failed requests
 * or no storage at all. The tests steer the answers of the platform or the browser, open a screen,
 * and then compare three things: the page, the stored entry and the requests that were sent.
 * Writing to the store happens in the background, so stored values are polled before a next visit
 * builds on them.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './fixtures/test.ts';
import { acceptCookies, endRoute } from './fixtures/steps.ts';

/** What the browser keeps under a name. */
function kept(page: Page, name: string) {
  // The function runs in the page, where the database of the shop's origin can be reached. A key
  // without an entry gives undefined, which lets callers poll until something has been written. An
  // entry holds its value as JSON text.
  return page.evaluate(
    (key) =>
      new Promise<{ data_models: Record<string, Record<string, unknown>> } | undefined>(
        (resolve) => {
          indexedDB.open('quendo').onsuccess = ({ target }) => {
            const database = (target as IDBOpenDBRequest).result;
            const entry = database.transaction('dic').objectStore('dic').get(key);
            entry.onsuccess = () => resolve(entry.result && JSON.parse(entry.result.value));
          };
        },
      ),
    name,
  );
}

test('a first visit leaves its sign-in and the version of its stores', async ({
  page,
  platform,
}) => {
  await page.goto('webshop/');
  await expect
    .poll(async () => (await kept(page, 'local_value_storage'))?.data_models)
    .toMatchObject({
      storeVersion: { value: 8 },
      quendoAuthData: {
        value: { nobody: true, userName: 'Nobody', expiresUtcUnix: 4070908800000 },
      },
    });
  expect((await platform.requests('account/'))[0].path).toBe('account/SignInNobody');
});

test('content comes by change date and keeps what a change leaves out', async ({
  page,
  platform,
}) => {
  const path = 'homecontent/GetNewHomeTiles';
  // The answer has to be set before the page is opened, because loading the page sends the
  // request.
  const visit = async (request_at_ymd: number, request_at_hms: number, home_tiles: object[]) => {
    const data = { request_at_ymd, request_at_hms, home_tiles };
    await platform.answer(path, { body: { data_type: 'GetNewHomeTiles', data } });
    await page.goto('webshop/');
  };
  const asked = async () =>
    (await platform.requests(path)).map(
      ({ body }) => `${body.changes_since_ymd}/${body.changes_since_hms}`,
    );
  const tile = (id: number) => ({
    id,
    sort_nr: id,
    release: true,
    public: true,
    use_label: true,
    label_de: `Kachel ${id}`,
    content_type: 4,
    content_id: 0,
    last_image_update_at_ymd: 20240110,
    last_image_update_at_hms: 93000,
  });

  await visit(20240115, 101500, [tile(1), tile(2)]);
  await expect(page.getByText('Kachel 2')).toBeVisible();
  // The next visit loads the page anew and builds on the stored tiles, so they must be written
  // before it starts.
  await expect.poll(() => kept(page, 'home_tile')).toBeDefined();

  // Only the id and the new title are sent. The tile can stay on screen only if release, sort_nr
  // and the rest come from the stored record.
  await visit(20240116, 80000, [{ id: 2, label_de: 'Neuer Titel' }]);
  await expect(page.getByText('Neuer Titel')).toBeVisible();
  await expect
    .poll(async () => (await kept(page, 'home_tile'))?.data_models)
    .toMatchObject({ 2: { label_de: 'Neuer Titel' } });

  // An empty list means no change, not that the tiles are gone.
  await visit(20240117, 0, []);
  await expect(page.getByText('Neuer Titel')).toBeVisible();
  await expect(page.getByText('Kachel 1')).toBeVisible();
  await expect.poll(asked).toHaveLength(3);

  await page.goto('webshop/');
  // Each request names the time of the last answer that brought tiles. The first has none and asks
  // from 19000101/0. The third answer, 20240117/0, was empty, so the fourth request repeats
  // 20240116/80000.
  await expect
    .poll(asked)
    .toEqual(['19000101/0', '20240115/101500', '20240116/80000', '20240116/80000']);
});

test('what did not arrive is there with the next screen', async ({ page }) => {
  const lists = /GetNewLocations2|GetNewNavigation/;
  await page.route(lists, (route) => route.fulfill({ status: 500 }));
  await page.goto('webshop/#/location');
  await expect(page.getByText('Hier gibt es zur Zeit leider nichts zu sehen')).toBeVisible();
  await endRoute(page, lists);
  // Only the hash differs from the address before, so the document stays and no reload can be what
  // fetches the lists again.
  await page.goto('webshop/#/termcondition');
  await expect(page.getByRole('tab', { name: 'Impressum' })).toBeVisible();
  await page.goto('webshop/#/location');
  await expect(page.locator('qd-locationcard').first()).toBeVisible();
  await expect(page.getByRole('navigation').getByText('Speisekarte')).toBeVisible();
});

test('a browser that keeps nothing sells all the same', async ({ page }) => {
  // The script runs before those of the page, so the very first attempt to open a database already
  // throws.
  await page.addInitScript(() => {
    IDBFactory.prototype.open = () => {
      throw new DOMException('Storage is switched off.', 'SecurityError');
    };
  });
  // Only the date stands still; timers go on running, so the page keeps working.
  await page.clock.setFixedTime(new Date('2026-12-18T12:07:00'));
  await page.goto('webshop/#/menuservice');
  await acceptCookies(page);
  await page.getByRole('button', { name: 'Abholen' }).click();
  await page.getByRole('button', { name: 'Brivola Altstadt' }).click();
  await page.getByRole('link', { name: 'Desserts' }).click();
  await page
    .locator('qd-articlecard', { hasText: 'Schokocookie' })
    .getByRole('button', { name: 'In den Warenkorb' })
    .click();
  await page.getByRole('link', { name: 'Warenkorb ansehen' }).click();
  // The \s also accepts a no-break space between the amount and the euro sign.
  await expect(page.locator('qd-basket li').first()).toHaveText(/Schokocookie.*12,90\s€/);
});
