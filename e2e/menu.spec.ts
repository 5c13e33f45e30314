/*
 * Drives the menu pages of the shop in a browser, in English and at phone size unless a test sets
 * another. Most tests shape the platform's data through serve, open the menu by pickUp and read
 * the article cards. Records have to be in place before the page loads them; a test that changes
 * them later lets the app ask again by skipping time or announcing a connection. Titles follow
 * from the position in the array, so the first dish passed to serve is Dish 1.
 */
import { demoCompany } from '../platform/data/index.ts';
import { expectAccessible } from './fixtures/accessibility.ts';
import { expect, test, type Platform } from './fixtures/test.ts';
import { endRoute, pickUp, signIn } from './fixtures/steps.ts';
import { skipTime } from './fixtures/time.ts';

test.use({ locale: 'en-GB', viewport: { width: 400, height: 800 } });

/**
 * Puts dishes of the demo menu into the item group "Breakfast", numbered from 1 and without extras,
 * and changes the shop's settings.
 */
async function serve(platform: Platform, dishes: object[], settings: object = {}): Promise<void> {
  const company = demoCompany(platform.address);
  const recordsOf = (type: number, key?: string) =>
    company.find((seed) => seed.type === type && seed.key === key)!.records;
  const menu = recordsOf(17, '4711_B');
  // Demo dishes serve as templates and are used in turn when more are asked for than exist. From
  // the second round on the id is replaced, so that it does not repeat a template's: with a menu
  // of 50, index 50 takes the first template again but gets id 100050. The caller's fields are
  // spread last and win over the defaults.
  const records = dishes.map((dish, index) => ({
    ...menu[index % menu.length],
    ...(index >= menu.length && { id: 100_000 + index }),
    artikel_nr: index + 1,
    label_en: `Dish ${index + 1}`,
    hgr_grp_id_item: 1,
    wgr_grp_id_item: 18,
    ugr_grp_id_item: 0,
    tag_ids: [],
    scheduled: false,
    price: 9.99,
    extras: 9.99,
    dep_ah: 0,
    dep_with_extras_ah: 0,
    prices: [],
    minDiscountPrice: 0,
    noDiscount: false,
    hasExtras: false,
    ...dish,
  }));
  await platform.records(17, records, { key: '4711_B', replace: true });
  await platform.records(1013, [{ ...recordsOf(1013)[0], ...settings }]);
}

test('a customer sees the own price beside the list price', async ({ page, platform }) => {
  const dep_ah = 0.25;
  const stamp = { last_image_update_at_ymd: 20250101, last_image_update_at_hms: 93000 };
  // The second one has its deposit from an extra that always comes with it.
  const dishes = [{ dep_ah, ...stamp }, { dep_with_extras_ah: dep_ah, minDiscountPrice: 9.5 }, {}];
  // With a deposit of 0.25 the list price 9.99 is shown as 10.24 and the customer's 8.49 as 8.74.
  // The second dish may not go below 9.5, so it ends at 9.5 + 0.25 = 9.75. The third has no
  // deposit and shows the plain 9.99 and 8.49.
  await serve(platform, dishes, { deposit_view: 1 });
  await pickUp(page);
  await signIn(page, 'jonas@brivola.example', 'lecker123');
  await page.goto('webshop/?type=jump&ser=1&loc=4711');
  // Listening has to start before the click, since the request may be over once the cards are
  // checked.
  const picture = page.waitForRequest((request) => request.url().includes('file=801_photo'));
  await page.getByRole('link', { name: 'Breakfast' }).click();

  const prices = page.locator('qd-articlecard .price');
  await expect(prices).toHaveText(['10.24 € 8.74 €', '10.24 € 9.75 €', '9.99 € 8.49 €']);
  await expect(prices.first().locator('s')).toHaveText('10.24 €');
  await expect(page.locator('qd-articlecard h3')).toHaveText([
    'incl. deposit Dish 1',
    'incl. deposit Dish 2',
    'Dish 3',
  ]);
  const { searchParams } = new URL((await picture).url());
  expect(Object.fromEntries(searchParams)).toMatchObject({
    type: '17',
    file: '801_photo_102',
    v: '20250101_93000',
  });

  await expectAccessible(page);

  await page.setViewportSize({ width: 360, height: 740 });
  const plus = page.getByRole('button', { name: 'Add to basket' }).first();
  await expect(plus).toBeInViewport({ ratio: 1 });
});

test('every mark of a dish can be seen beside a long price', async ({ page, platform }) => {
  const places = demoCompany(platform.address).find(({ type }) => type === 4)!.records;
  await platform.records(
    4,
    places.map((place) => ({ ...place, currencySymbol: 'CHF' })),
  );
  const tags = [1, 2, 3, 4, 5];
  const soldOut = [903, 904];
  await platform.records(1014, [
    { id: 1, location: 4711, product_ids_blacklist: soldOut.join('|') },
  ]);
  // The first two cards are sold out and carry a reason, one beside four marks. The five after
  // them carry one to five marks, so the last card is the fullest.
  await serve(platform, [
    { tag_ids: tags.slice(0, 4), price: 49.99, product_id: soldOut[0] },
    { tag_ids: [1], price: 49.99, product_id: soldOut[1], last_image_update_at_hms: -1 },
    ...tags.map((count) => ({ tag_ids: tags.slice(0, count), price: 49.99 })),
  ]);
  await pickUp(page);
  await page.getByRole('link', { name: 'Breakfast' }).click();
  const cards = page.locator('qd-articlecard');
  // Bounding boxes are measured once without retrying, so the list has to be drawn up to its last
  // card before.
  await expect(cards.last().locator('.tags span')).toHaveCount(5);
  for (const screen of [320, 560]) {
    await page.setViewportSize({ width: screen, height: 900 });
    const reason = (await cards.first().locator('.why').boundingBox())!;
    const besideReason = (await cards.first().locator('.tags').boundingBox())!;
    expect(reason.x + reason.width).toBeLessThanOrEqual(besideReason.x);
    const plain = cards.nth(1);
    const plainReason = (await plain.locator('.why').boundingBox())!;
    const besidePlain = (await plain.locator('.price').boundingBox())!;
    expect(plainReason.x + plainReason.width).toBeLessThanOrEqual(besidePlain.x);
    for (const card of await cards.all()) {
      const [price, box] = [await card.locator('.price').boundingBox(), await card.boundingBox()];
      expect(price!.x + price!.width).toBeLessThan(box!.x + box!.width);
      const marks = card.locator('.tags');
      // A difference above 0 would mean that marks wrap below the visible box and are cut off.
      expect(
        await marks.evaluate(({ clientHeight, scrollHeight }) => scrollHeight - clientHeight),
      ).toBe(0);
      const { x, width } = (await marks.boundingBox())!;
      expect(x + width).toBeLessThanOrEqual(price!.x + 1);
    }
  }
});

test('a long list goes on while it is looked at, and is found again', async ({
  page,
  platform,
}) => {
  const favourite = { wgr_grp_id_item: 0, ugr_grp_id_item: 900 };
  await serve(platform, [favourite, {}, {}, {}, {}, {}, {}, {}, {}, {}]);
  await pickUp(page);
  await page.getByRole('link', { name: 'Favourites' }).click();
  const cards = page.locator('qd-articlecard');
  await expect(cards).toHaveCount(1);

  const breakfast = page.getByRole('button', { name: 'Breakfast' });
  await breakfast.click();
  await expect(page).toHaveURL(/#\/menu\/2$/);
  // One of the ten dishes is in the favourites, which leaves nine here. Eight are drawn at first
  // and the ninth follows on scrolling; the wheel acts on what lies under the pointer, hence the
  // move into the list.
  await expect(cards).toHaveCount(8);
  await page.mouse.move(200, 400);
  await page.mouse.wheel(0, 400);
  await expect(cards).toHaveCount(9);

  // Dish 10 is the ninth card, one that is drawn late, so coming back must draw it again and
  // restore the scroll position.
  const last = page.getByRole('link', { name: 'Dish 10' });
  await last.click();
  await expect(page).toHaveURL(/#\/menudetail\/2\//);
  await page.goBack();
  await expect(last).toBeInViewport();
  await expect(breakfast).toHaveAttribute('aria-current');
  await page.getByRole('button', { name: 'Return' }).click();
  await expect(page).toHaveURL(/#\/menugroup$/);
});

for (const [width, far] of [
  [400, 150],
  [1280, 100],
]) {
  test(`a guest finds dish ${far} of 400 again, ${width} px wide`, async ({ page, platform }) => {
    await page.setViewportSize({ width, height: 800 });
    await serve(platform, Array(400).fill({}));
    await pickUp(page);
    await page.getByRole('link', { name: 'Breakfast' }).click();
    const dish = page.locator('h3 a', { hasText: new RegExp(`Dish ${far}\\s*$`) });
    // A dish that is not drawn yet gives an empty list, and Infinity keeps the scrolling going
    // until it appears.
    const top = () => dish.evaluateAll(([name]) => name?.getBoundingClientRect().top ?? Infinity);
    await page.mouse.move(200, 400);
    // Steps are capped at 2000 px and get shorter near the dish: at a top of 1100 the wheel turns
    // 800, which brings it to about 300. Without the cap the Infinity of an undrawn dish would
    // reach the wheel.
    while ((await top()) > 500) {
      await page.mouse.wheel(0, Math.min((await top()) - 300, 2000));
    }
    await dish.click();
    await expect(page).toHaveURL(/menudetail/);
    await page.goBack();
    await expect(page).toHaveURL(/menu\/2$/);
    await expect.poll(top).toBeLessThan(500);
    // Later steps of drawing the list must not move it.
    await page.waitForTimeout(1000);
    expect(await top()).toBeGreaterThan(0);
  });
}

test('what is sold out cannot be ordered until there is more', async ({ page, platform }) => {
  // Counts belong to the ids by position, so 3|2|-1 gives 3 to product 900, 2 to 901 and -1 to
  // 902. Product 903 is on the blacklist throughout.
  const leave = (product_ids_count: string) =>
    platform.records(1014, [
      {
        id: 1,
        location: 4711,
        product_ids: '900|901|902',
        product_ids_count,
        product_ids_blacklist: '903',
      },
    ]);
  await leave('3|2|-1');
  const dishes = [900, 901, 902, 903].map((product_id) => ({ product_id }));
  const favourite = { wgr_grp_id_item: 0, ugr_grp_id_item: 900 };
  await serve(platform, [...dishes, favourite], { article_availability_minimum: 2 });
  await page.clock.install();
  await pickUp(page);
  await page.getByRole('link', { name: 'Breakfast' }).click();
  const soldOut = page.locator('qd-articlecard', {
    hasText: 'This item is currently not available',
  });
  // With a minimum of 2, a count of 2 is already sold out while 3 is not, and -1 does not count as
  // too few. Dish 4 is out through the blacklist.
  await expect(soldOut.locator('h3')).toHaveText(['Dish 2', 'Dish 4']);
  await expectAccessible(page);
  await expect(soldOut.getByRole('button')).toHaveCount(0);
  await soldOut.first().click({ position: { x: 300, y: 30 } });

  // Two counts for three ids no longer line up, and Dish 2 is expected to be on sale again
  // although its place still reads 2.
  await leave('3|2');
  await skipTime(page, '05:00');
  await expect(soldOut.locator('h3')).toHaveText(['Dish 4']);
  await expect(page).toHaveURL(/#\/menu\/2$/);

  // The cards are kept while another tab is shown, and catch up when they come back.
  const firstCard = await page.locator('qd-articlecard').first().elementHandle();
  await page.getByRole('button', { name: 'Favourites' }).click();
  await expect(page.locator('qd-articlecard h3')).toHaveText(['Dish 5']);
  await leave('0|3|3');
  const synced = page.waitForResponse(/Availab/i);
  await skipTime(page, '05:00');
  await synced;
  await page.getByRole('button', { name: 'Breakfast' }).click();
  await expect(soldOut.locator('h3')).toHaveText(['Dish 1', 'Dish 4']);
  // A handle stays bound to one DOM node, unlike a locator, which searches anew. Being connected
  // here proves that the card was put back and not drawn afresh.
  expect(await firstCard!.evaluate((card) => card.isConnected)).toBe(true);
});

test('what a guest likes comes first, and what not comes last', async ({ page, platform }) => {
  const [vegetarian, beef, gluten] = [1, 2, 5];
  await serve(platform, [{ tag_ids: [beef, gluten] }, {}, { tag_ids: [vegetarian] }]);
  await pickUp(page);
  const preferences = page.getByRole('button', { name: 'Preferences' });
  const choose = async (opinion: string, end: string) => {
    await preferences.click();
    await page.getByRole('button', { name: opinion }).click();
    await page.getByRole('button', { name: end }).click();
  };
  await preferences.click();
  await page.getByRole('button', { name: 'Vegetarian: Like' }).click();
  await expectAccessible(page);
  await page.getByRole('button', { name: 'Accept' }).click();
  await page.getByRole('link', { name: 'Breakfast' }).click();
  // The second half of the selector takes in any h2 of the page, which is how the heading Dislike
  // shows up among the dish names.
  const names = page.locator('qd-articlecard h3, h2');
  await expect(names).toHaveText(['Dish 3', 'Dish 1', 'Dish 2']);
  // Leaving by Return drops the choice, so the order stays. The same tap confirmed by Accept then
  // moves Dish 1 behind the heading, and Dish 2, neither liked nor disliked, moves up.
  await choose('With beef: Dislike', 'Return');
  await expect(names).toHaveText(['Dish 3', 'Dish 1', 'Dish 2']);
  await choose('With beef: Dislike', 'Accept');
  await expect(names).toHaveText(['Dish 3', 'Dish 2', 'Dislike', 'Dish 1']);
  await expectAccessible(page);
});

test('a menu that could not be read comes with the next connection', async ({ page }) => {
  await page.route('**/menu/GetNewProducts4', (route) => route.abort());
  await page.goto('webshop/?type=jump&ser=1&loc=4711');
  await expect(page.locator('qd-emptypage')).toBeAttached();
  await endRoute(page, '**/menu/GetNewProducts4');
  // Emulated connections are announced before they carry a request, and nothing asks a second time.
  await page.evaluate(() => window.dispatchEvent(new Event('online')));
  await expect(page.locator('app-menugroup a')).not.toHaveCount(0);
});
