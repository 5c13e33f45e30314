/*
 * Opens the start screens of the app and the web shop in a browser and checks slides, tiles,
 * pictures, tabs and the feedback sheet. Tests that depend on certain content write it with
 * `platform.records` first and only then load the page, which reads it while starting. What a
 * click or a page load sets off is listened for before that action and awaited after it, so a
 * quick request or tab is not missed. `item` is the shared base of the slide and tile records.
 */
import { expectAccessible } from './fixtures/accessibility.ts';
import { expect, test } from './fixtures/test.ts';
import { acceptCookies } from './fixtures/steps.ts';
import { altstadt } from './fixtures/three-restaurants.ts';

/**
 * Both numbers return in the picture's address, joined by an underscore: the first test expects
 * `v=20210323_150038`.
 */
const pictured = { last_image_update_at_ymd: 20210323, last_image_update_at_hms: 150038 };
const labelled = { release: true, public: true, use_label: true, use_content_label: false };
/**
 * Tests spread this record and put their own fields after it. The order matters, since the later
 * key wins.
 */
const item = {
  ...{ ...pictured, ...labelled, sort_nr: 1, use_content_image: false },
  ...{ label_de: '', label_en: '', content_type: -1, content_id: 0, content_extra: '' },
};

test('a slide has words only in a language that has them, and its own picture', async ({
  page,
  platform,
}) => {
  // Only the German label gets a text, so the English page further down has no heading to show.
  // The id 7 comes back in the file name `7_photo_102`.
  await platform.records(11, [{ ...item, id: 7, label_de: 'Sommerkarte' }], { replace: true });
  const picture = page.waitForRequest(/type=11&/);
  await page.goto('app/');
  const { searchParams } = new URL((await picture).url());
  expect(searchParams.get('file')).toBe('7_photo_102');
  expect(searchParams.get('v')).toBe('20210323_150038');
  await acceptCookies(page);
  const slider = page.locator('.slider');
  await expect(slider.getByRole('heading')).toHaveText('Sommerkarte');
  await expectAccessible(page);

  await page.goto('app/?lng=en');
  // The English link and the picture show that the page is drawn. Without this wait, the count of
  // zero headings would also hold on a page that is still loading.
  await expect(page.getByRole('link', { name: 'Order' })).toBeVisible();
  await expect(slider.locator('img')).toBeVisible();
  await expect(slider.getByRole('heading')).toHaveCount(0);
});

test('a tile leads out of the app, with the legal notice where it asks for it', async ({
  page,
  context,
  platform,
}) => {
  // The route belongs to the context because the links open new tabs, which a route on `page`
  // would not cover. The answer is made up here, so no request leaves the machine.
  await context.route('https://example.org/**', (route) => route.fulfill({ body: 'Outside' }));
  const link = { ...item, content_type: 19, content_id: 1 };
  const address = 'https://example.org/a?b=1|2';
  await platform.records(
    13,
    [
      { ...link, id: 1, label_de: 'Mit Hinweis', content_extra: '1|' + address },
      { ...link, id: 2, label_de: 'Ohne Hinweis', content_extra: '0|' + address },
    ],
    { replace: true },
  );
  await page.goto('app/');
  await acceptCookies(page);

  const direct = context.waitForEvent('page');
  await page.getByRole('link', { name: 'Ohne Hinweis' }).click();
  await expect(await direct).toHaveURL(address);

  await page.getByRole('link', { name: 'Mit Hinweis' }).click();
  const notice = page.getByRole('dialog', { name: 'Du verlässt unsere Anwendung' });
  await expect(notice).toBeVisible();
  // These are the app and the tab from the first link. The notice alone has opened nothing yet.
  expect(context.pages()).toHaveLength(2);
  const asked = context.waitForEvent('page');
  await notice.getByRole('button', { name: 'Weiter' }).click();
  await expect(await asked).toHaveURL(address);
});

test('a short swipe with the mouse shows the next slide and opens nothing', async ({ page }) => {
  // No slide moves by itself.
  await page.emulateMedia({ reducedMotion: 'reduce' });
  await page.goto('webshop/');
  await acceptCookies(page);
  const slides = page.locator('.slider qd-homeitem');
  const { x, y, width } = (await slides.first().boundingBox())!;
  await page.mouse.move(x + width / 2, y + 50);
  await page.mouse.down();
  // The steps yield mouse moves on the way, so the page sees a drag of 20 pixels to the left and
  // not a single jump.
  await page.mouse.move(x + width / 2 - 20, y + 50, { steps: 5 });
  await page.mouse.up();
  await expect(slides.nth(1)).toBeInViewport({ ratio: 0.9 });
});

test('without slides and tiles, a wide screen begins with the ways to order', async ({
  page,
  platform,
}) => {
  // Type 4 has to be emptied as well: one record of it, written below, is enough to make the
  // notice go away.
  for (const type of [4, 11, 12, 13, 16]) {
    await platform.records(type, [], { replace: true });
  }
  const nothing = page.getByText('leider nichts zu sehen');
  await page.setViewportSize({ width: 785, height: 900 });
  await page.goto('webshop/');
  await acceptCookies(page);
  await expect(nothing).toBeVisible();

  await platform.records(4, [{ ...altstadt, tes_cus_nr: 4711 }]);
  await page.reload();
  // A trial click checks that the button can be hit but does not press it, so the next line still
  // looks at the same screen.
  await page.getByRole('button', { name: 'Abholen' }).click({ trial: true });
  await expect(nothing).toBeHidden();
});

for (const width of [390, 1280]) {
  test(`nothing moves when the pictures arrive, ${width} px wide`, async ({ page }) => {
    let deliver!: () => void;
    // The executor runs at once, so `deliver` is set before anything can call it. Held requests
    // share this one promise, and a single call lets them all go.
    const delivered = new Promise<void>((resolve) => (deliver = resolve));
    await page.route(/type=1[123]&/, async (route) => {
      await delivered;
      await route.continue();
    });
    await page.setViewportSize({ width, height: 900 });
    await page.goto('webshop/');
    const items = page.locator('qd-homeitem');
    await expect(items.last()).toBeAttached();
    const places = () =>
      items.evaluateAll((all: HTMLElement[]) =>
        all.map(({ offsetTop, offsetHeight }) => [offsetTop, offsetHeight]),
      );
    const before = await places();
    deliver();
    // Waits until pictures are shown in the slider and in two tiles. Measured earlier, the places
    // would match simply because nothing had arrived.
    await expect(page.locator('.slider .shown').first()).toBeAttached();
    await expect(page.locator('.tile .shown').nth(1)).toBeAttached();
    expect(await places()).toEqual(before);
  });
}

test('a guest says how the visit was', async ({ page, context, platform }) => {
  await page.goto('app/#/feedback');
  await acceptCookies(page);
  const sheet = page.getByRole('dialog', { name: 'Bewertung' });
  await expect(page.getByRole('heading', { level: 1 })).toBeFocused();
  await expectAccessible(page);
  const open = () => page.getByRole('button', { name: 'Ich war voll zufrieden!' }).click();
  const give = (stars: number) =>
    sheet
      .locator('qd-stars label')
      .nth(stars - 1)
      .click();

  await open();
  await sheet.getByRole('button', { name: 'Schließen' }).click();
  await expect(sheet).toBeHidden();
  await expect(page.getByText('Erfolgreich ausgeführt')).toBeHidden();

  await open();
  await give(3);
  await sheet.getByRole('textbox').fill('Mehr Nachtisch!');
  await expectAccessible(page);
  // The second click of the pair must not send again: the list of requests below holds exactly one
  // entry.
  await sheet.getByRole('button', { name: 'Absenden' }).dblclick();
  await expect(page.getByText('Erfolgreich ausgeführt')).toBeVisible();
  const sent = await platform.requests('feedback/AddFeedback');
  expect(sent.map(({ body }) => body)).toEqual([{ message: 'Mehr Nachtisch!', rating: 3 }]);

  await context.setOffline(true);
  await open();
  await give(1);
  await sheet.getByRole('button', { name: 'Absenden' }).click();
  await expect(page.getByText('Fehlgeschlagen')).toBeVisible();
});
