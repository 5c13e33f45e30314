/*
 * Browser tests of the ways into an order: by position or postcode, by a link, with a prepared
 * basket and in a second tab. The clock is fixed at a time when restaurants are open, and
 * restaurants or baskets are put on the platform before the page loads. The guest then moves
 * between the screens for service, restaurant and product groups. Where a basket exists, the tests
 * follow it through storage and the badge in the navigation, and it may disappear only after the
 * guest has chosen a new order.
 */
import type { Page } from '@playwright/test';
import { expectAccessible } from './fixtures/accessibility.ts';
import { storedValues } from './fixtures/stored-values.ts';
import { expect, test } from './fixtures/test.ts';
import {
  altstadt,
  konstanz,
  noon,
  openThreeRestaurants,
  seeblick,
} from './fixtures/three-restaurants.ts';
import { beginOrder, dish, fillBasket, fridayNoon } from './fixtures/ordering.ts';
import { acceptCookies } from './fixtures/steps.ts';

/** Everything is open at noon. */
async function arriveAtNoon(page: Page, address: string): Promise<void> {
  // setHours returns the time in milliseconds, here 12:30 today. It is fixed before goto so that
  // the app already starts with it.
  await page.clock.setFixedTime(new Date().setHours(12, 30, 0, 0));
  await page.goto(address);
  await acceptCookies(page);
}

test('a guest finds out who delivers, here and elsewhere', async ({ page, platform }) => {
  await openThreeRestaurants(platform);
  await page.context().grantPermissions(['geolocation']);
  await page.context().setGeolocation(konstanz);
  await page.clock.setFixedTime(noon);
  await page.goto('webshop/?lng=en#/menuservice');
  await acceptCookies(page);
  // A double click must lead no further than a single one: the list follows, and no restaurant is
  // chosen by the second click.
  await page.getByRole('button', { name: 'Delivery' }).dblclick();

  const search = page.getByRole('searchbox');
  const places = page.locator('qd-locationcard h3');
  const question = page.getByText('Where would you like to be delivered to?');
  await expect(search).toHaveValue('Current postcode: 78462');
  // Berlin is missing because it does not deliver to 78462. The array fixes the order too.
  await expect(places).toHaveText(['Altstadt', 'Seeblick']);
  await expectAccessible(page);
  const [{ body }] = await platform.requests('location/GetZipFromGeolocation');
  // toEqual allows no further fields, so the position is all that is sent, as one text with the
  // latitude first.
  expect(body).toEqual({ latlng: '47.66,9.175' });

  // The postcode found by position is enough for the list, but not for an order: the guest still
  // has to name the place.
  await page.getByRole('button', { name: 'Altstadt' }).click();
  await expect(question).toBeVisible();
  await expectAccessible(page);
  await page.getByRole('button', { name: 'Enter postal code' }).click();
  // Without exact, longer names that contain Konstanz would match as well.
  await page.getByRole('button', { name: 'Konstanz', exact: true }).click();
  await page.getByRole('button', { name: 'Altstadt' }).dblclick();
  await expect(page).toHaveURL(/#\/menugroup$/);

  await page.goBack();
  await expect(page.getByRole('button', { name: 'Konstanz', pressed: true })).toBeVisible();
  await page.getByRole('button', { name: 'Other postal code' }).click();
  // The keyboard types into whatever has the focus, so the search box must have it before the next
  // step.
  await expect(search).toBeFocused();
  await page.keyboard.type('10115');
  await expect(places).toHaveText(['Seeblick', 'Berlin']);
  const town = page.locator('.cities').getByRole('button');
  await expect(town).toHaveText(['Berlin']);
  // Even a single town is not chosen for the guest. The restaurant therefore asks first, and the
  // same button leads on once the town has been tapped.
  await expect(town).toHaveAttribute('aria-pressed', 'false');
  await places.last().getByRole('button').click();
  await expect(question).toBeVisible();
  await page.getByRole('button', { name: 'Enter postal code' }).click();
  await town.click();
  await places.last().getByRole('button').click();
  await expect(page).toHaveURL(/#\/menugroup$/);
});

test('nobody waits for a position, and out of reach the guest is told so', async ({
  page,
  platform,
}) => {
  await openThreeRestaurants(platform);
  // The copies keep their ids and lose only delivery, which leaves Berlin as the one restaurant
  // that delivers.
  const elsewhere = [altstadt, seeblick].map((place) => ({ ...place, service_delivery: false }));
  await platform.records(4, elsewhere);
  // The script runs before those of the page, so the app finds the replaced function. It is sent
  // to the browser as text and cannot reach variables of the test, hence the coordinates as an
  // argument. The position is held back until the permit event.
  await page.addInitScript((coords) => {
    navigator.geolocation.getCurrentPosition = (found) =>
      addEventListener('permit', () => found({ coords } as GeolocationPosition));
  }, konstanz);
  await arriveAtNoon(page, 'webshop/#/menuservice');
  await page.getByRole('button', { name: 'Liefern lassen' }).click();
  const places = page.locator('qd-locationcard h3');
  await expect(places).toHaveText(['Berlin']);

  // The position arrives after the list is shown, and nobody delivers there. The guest is told,
  // and the list stays as it was.
  await page.evaluate(() => dispatchEvent(new Event('permit')));
  await page.getByRole('dialog').getByRole('button', { name: 'Andere Postleitzahl' }).click();
  await expect(places).toHaveText(['Berlin']);
  await expect(page.getByRole('searchbox')).toBeFocused();
});

test('a basket is given up only when the guest says so', async ({ page, platform }) => {
  // Two vouchers at 25 give the 50,00 € expected below. The key T1/H1 joins the token and hash of
  // the link.
  const voucher = { id: 20982, count: 2, variable_price: 25, valid_date_ymd: 0, comment: '' };
  const basket = { location: 4711, token: 'T1', items: [voucher] };
  await platform.records('fixed_basket', [basket], { key: 'T1/H1' });
  await arriveAtNoon(page, 'webshop/?token=T1&hash=H1');
  await expect(page.getByText('50,00 €').first()).toBeVisible();
  const held = async () => (await storedValues(page))['WebshopBasket'] as object;
  // The sum can be on the screen before the basket is stored. Without this wait held could give
  // undefined, and the spread below would store a basket without its content.
  await expect.poll(held).toBeDefined();
  // This turns the prepared basket into one that the guest may give up; the reload makes the app
  // start from the changed entry.
  await storedValues(page, { WebshopBasket: { ...(await held()), fixedBasket: false } });
  await page.goto('webshop/#/menuservice');
  await page.reload();

  const basketBadge = page.locator('main-nav').getByRole('button', { name: /Warenkorb/ });
  await page.getByRole('button', { name: 'Abholen' }).click();
  await expect(page.getByText('Produkte für Standort Brivola Altstadt')).toBeVisible();
  await expectAccessible(page);
  await page.getByRole('button', { name: 'Fortsetzen' }).click();
  await expect(basketBadge).toContainText('2');
  await expect(page).toHaveURL(/#\/menuservice$/);

  // The same tap asks again, since continuing has kept the basket. This time the other answer
  // empties it.
  await page.getByRole('button', { name: 'Abholen' }).click();
  await page.getByRole('button', { name: 'Neue Bestellung' }).click();
  await expect(page).toHaveURL(/#\/menulocation$/);
  await expect(basketBadge).toHaveCount(0);
});

test('the arrows of a new tab never lead out of the shop', async ({ page, context }) => {
  await beginOrder(page, 1);
  await fillBasket(page, [dish.pizza]);
  // The new tab takes the basket from storage, so it must have been written before the tab opens.
  await expect.poll(async () => (await storedValues(page))['WebshopBasket']).toBeDefined();
  const tab = await context.newPage();
  await tab.clock.setFixedTime(fridayNoon);
  await tab.goto('webshop/#/menugroup');
  await expect(tab.locator('app-menugroup')).toBeVisible();
  await tab.goto('webshop/#/menulocation');
  await tab.getByRole('button', { name: 'Brivola Altstadt' }).click();
  const [groups, places] = [tab.locator('app-menugroup'), tab.locator('qd-locationcard').first()];
  // The tab has been at the groups, the restaurants and the groups again, and the arrow goes back
  // through them. At the third step no earlier screen of the shop is left, and the arrow must
  // still end at the restaurants.
  for (const screen of [groups, places, groups]) {
    await expect(screen).toBeVisible();
    await tab.locator('qd-subheader').getByRole('button', { name: 'Zurück' }).click();
    await expect(screen).toBeHidden();
  }
  await expect(tab).toHaveURL(/#\/menulocation$/);
});

test('a link asks before it ends an order, and one that leads nowhere costs nothing', async ({
  page,
}) => {
  const basketBadge = page.locator('main-nav').getByRole('button', { name: /^Warenkorb, 1/ });
  const gone = page.getByRole('dialog', { name: 'Nicht mehr verfügbar' });
  await beginOrder(page, 1);
  await fillBasket(page, [dish.pizza]);

  await page.goto('webshop/?type=jump&ser=1&loc=9999');
  await expect(gone).toBeVisible();
  await expectAccessible(page);
  // The dialog belongs to the link and not to the order, so after a reload only the basket is
  // still there.
  await page.reload();
  await expect(basketBadge).toBeVisible();
  await expect(gone).toBeHidden();
  await page.goto('webshop/?type=jump&ser=4');
  await gone.getByRole('button', { name: 'Bestelltyp wählen' }).click();
  await expect(page).toHaveURL(/#\/menuservice$/);
  // A link to an unknown basket shows an error page, but must not replace the basket that the
  // guest has.
  await page.goto('webshop/?token=none&hash=none');
  await expect(page.locator('#fixedBasketErrorPage')).toBeVisible();
  await expect(basketBadge).toBeVisible();

  // This link is valid and would begin a new order, so it asks. The first answer keeps the basket,
  // and the second gives it up.
  await page.goto('webshop/?type=jump&ser=1');
  await page.getByRole('button', { name: 'Fortsetzen' }).click();
  await expect(basketBadge).toBeVisible();
  await page.goto('webshop/?type=jump&ser=1');
  await page.getByRole('button', { name: 'Neue Bestellung' }).click();
  await expect(page).toHaveURL(/#\/menulocation$/);
  await expect(basketBadge).toHaveCount(0);
  // The reload shows that the basket has gone from storage too, and not just from the screen.
  await page.reload();
  await expect(page.locator('menu-service-selector')).toBeVisible();
  await expect(basketBadge).toHaveCount(0);
});
