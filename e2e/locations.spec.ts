/*
 * Follows a guest on a narrow screen from the list of restaurants to the menu of one of them.
 * Position, permission and clock are set before a page opens, because distances, opening hours and
 * the order of the cards depend on them. The tests then look at the cards, the map and a
 * restaurant's own page, go back through the history to see what was remembered, and check what
 * becomes of a basket at a second restaurant.
 */
import { expectAccessible } from './fixtures/accessibility.ts';
import { expect, test } from './fixtures/test.ts';
import {
  altstadt,
  konstanz,
  noon,
  openThreeRestaurants,
  seeblick,
} from './fixtures/three-restaurants.ts';
import { acceptCookies } from './fixtures/steps.ts';

test.use({ viewport: { width: 400, height: 800 } });

test('the nearest of many restaurants comes first, wherever the company lists it', async ({
  page,
  context,
}) => {
  await context.grantPermissions(['geolocation']);
  await context.setGeolocation({ latitude: 48.77, longitude: 9.18 });
  // Starts on the page of one restaurant, so the list is reached with the button for going back
  // and not by its own address.
  await page.goto('webshop/#/locationdetail/4711');
  await acceptCookies(page);
  await page.getByRole('button', { name: 'Zurück' }).click();
  await expect(page.locator('qd-locationcard').first()).toContainText('Brivola Markthalle');
});

test('a guest finds the nearest restaurant and orders before it opens', async ({
  page,
  context,
  platform,
}) => {
  await openThreeRestaurants(platform);
  await context.grantPermissions(['geolocation']);
  await context.setGeolocation(konstanz);
  await page.clock.setFixedTime(noon);
  await page.goto('webshop/#/location');
  await acceptCookies(page);

  const cards = page.locator('qd-locationcard');
  // The cards have to come in this order. The s flag lets the dot run across line breaks within a
  // card.
  await expect(cards).toContainText([/Altstadt.*< 1 km/s, /Seeblick.*10 km/s, /Berlin/]);
  await expect(cards.last()).not.toContainText('km');
  await expectAccessible(page);
  // Moves one restaurant a little further away. The distance changes after a reload, and its
  // decimal sign follows the language.
  await platform.records(4, [{ ...seeblick, latitude: 47.7724 }]);
  await page.reload();
  await expect(cards.nth(1)).toContainText('12,5 km');
  await page.goto('webshop/?lng=en#/location');
  await expect(cards.nth(1)).toContainText('12.5 km');
  // The steps below look for German texts.
  await page.goto('webshop/?lng=de#/location');

  const search = page.getByRole('searchbox');
  await search.fill('see');
  await expect(cards).toHaveCount(1);
  await page.getByRole('tab', { name: 'Karte' }).click();
  const seeblickOnMap = page.getByRole('link', { name: 'Seeblick' });
  await page.getByRole('button', { name: 'Seeblick' }).click();
  await expect(seeblickOnMap).toBeVisible();
  await expectAccessible(page);
  // A search also applies to the map: the link opened there goes away with its restaurant. It has
  // to be opened again after the next search.
  await search.fill('alt');
  await expect(seeblickOnMap).toBeHidden();
  await search.fill('see');
  await page.getByRole('button', { name: 'Seeblick' }).click();
  await seeblickOnMap.click();

  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Seeblick');
  await expect(page.getByRole('button', { name: 'Öffnungszeiten' })).toContainText('Geöffnet');
  await expectAccessible(page);
  await page.getByRole('tab', { name: 'Bestellen' }).click();
  await expectAccessible(page);
  await page.getByRole('button', { name: 'Abholen' }).click();
  const notice = page.getByRole('dialog');
  // The restaurant is open at this hour, but pick-up begins at 17:00. The notice says so and still
  // lets the guest go on to the menu.
  await expect(notice).toContainText('17:00 - 22:00');
  await expectAccessible(page);
  await notice.getByRole('button', { name: 'Weiter' }).click();
  await expect(page).toHaveURL(/#\/menugroup$/);

  // From here on the test walks back through the history. The tab, the restaurant, the search text
  // and the map view must each be found as they were left.
  await page.goBack();
  await expect(page.getByRole('tab', { name: 'Bestellen' })).toHaveAttribute(
    'aria-selected',
    'true',
  );
  await page.goto('webshop/#/locationdetail/501');
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Altstadt');
  await page.goBack();
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Seeblick');
  await page.goBack();
  await expect(search).toHaveValue('see');
  await expect(page.getByRole('tab', { name: 'Karte' })).toHaveAttribute('aria-selected', 'true');
});

test('a list that was left open tells the hours of the new day', async ({ page, platform }) => {
  const specialday = 20250611;
  // A closed day that begins and ends on the same date, the one after the day on which the list is
  // opened.
  const holiday = { type: 0, specialday, specialdayTo: specialday, open: false, times: [] };
  await openThreeRestaurants(platform);
  await platform.records(4, [{ ...altstadt, open_specialdays: [holiday] }]);
  await page.clock.setFixedTime(noon);
  await page.goto('webshop/#/location');
  const card = page.locator('qd-locationcard', { hasText: 'Altstadt' });
  await expect(card).toContainText('11:00 - 22:00');
  await page.clock.setFixedTime('2025-06-11T08:00:00');
  // Changing the fixed time fires no timers, so the page has noticed nothing yet. This event
  // stands for the guest returning to the tab and makes the list work out its hours again.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await expect(card).toContainText('Geschlossen');
});

test('a basket is not lost on the page of another restaurant', async ({ page, platform }) => {
  await openThreeRestaurants(platform);
  await page.clock.setFixedTime('2025-06-10T18:00:00');
  // Asks for pick-up but does not wait for the outcome, because that differs: the first restaurant
  // leads to the menu, the second raises a question about the basket.
  const pickUpAt = async (location: number) => {
    await page.goto(`webshop/#/locationdetail/${location}`);
    await page.getByRole('tab', { name: 'Bestellen' }).click();
    await page.getByRole('button', { name: 'Abholen' }).click();
  };
  await page.goto('webshop/#/location');
  await acceptCookies(page);
  await pickUpAt(501);
  await page.getByRole('link', { name: 'Desserts' }).click();
  const cookie = page.locator('qd-articlecard', { hasText: 'Schokocookie' });
  await cookie.getByRole('button').click();
  const basket = page.locator('#header-icon-basket').locator('..');
  await expect(basket).toHaveText('1');

  await pickUpAt(502);
  const question = page.getByRole('dialog');
  await expect(question).toContainText('Du hast noch Produkte für Standort Altstadt hinterlegt.');
  await question.getByRole('button', { name: 'Fortsetzen' }).click();
  await expect(question).toHaveCount(0);
  // Keeping the basket leaves the guest on the second restaurant's page, with the product still
  // counted.
  await expect(page).toHaveURL(/locationdetail\/502$/);
  await expect(basket).toHaveText('1');

  // The question comes again, as the conflict was put off and not solved. A new order empties the
  // basket, and its counter disappears instead of showing 0.
  await page.getByRole('button', { name: 'Abholen' }).click();
  await question.getByRole('button', { name: 'Neue Bestellung' }).click();
  await expect(page).toHaveURL(/#\/menugroup$/);
  await expect(basket).toHaveCount(0);
});
