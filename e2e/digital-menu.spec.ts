/*
 * Takes guests through the digital menu under plavo/ and through a restaurant's link into the web
 * shop. The first guest only reads, the second orders and pays, and the platform's list of orders
 * shows the difference at the end. The ordering helpers have to follow the guest's path: basket,
 * customer data, payment, thanks. The last test cuts the connection only after a first visit has
 * loaded the menu, as the reload depends on the copy kept then.
 */
import { expectAccessible } from './fixtures/accessibility.ts';
import {
  arriveOnFriday,
  dish,
  expectThanks,
  passBasket,
  passCustomerData,
  payOutside,
} from './fixtures/ordering.ts';
import { expect, test } from './fixtures/test.ts';

test('a guest reads the digital menu, down to the allergens and in English', async ({
  page,
  platform,
}) => {
  const button = (name: string) => page.getByRole('button', { name });
  const heading = page.getByRole('heading', { level: 1 });
  await arriveOnFriday(page, 'plavo/');
  await expect(page).toHaveTitle(/PLAVO|Speisekarte/);
  await expect(page.getByRole('link', { name: 'Bestellen' })).toBeVisible();
  await expect(page.getByRole('navigation')).toHaveCount(0);
  await page.getByRole('link', { name: 'Bestellen' }).click();
  await expect(button('Speisekarte ansehen')).toBeVisible();
  await expectAccessible(page);
  await button('Speisekarte ansehen').click();
  await button('Brivola Altstadt').click();
  await expect(page.getByRole('link', { name: 'Desserts' })).toBeVisible();
  await expectAccessible(page);

  await page.getByRole('link', { name: 'Desserts' }).click();
  await expect(page.locator('qd-articlecard', { hasText: 'Schokocookie' })).toContainText('2,90 €');
  // A count of 0 would also pass on an empty screen; the card checked before proves that the
  // products are there.
  await expect(button('In den Warenkorb')).toHaveCount(0);
  await button('Bowls & Salate').click();
  await page.getByRole('link', { name: 'Falafel-Bowl' }).click();
  await page.getByRole('checkbox', { name: 'Halloumi' }).click();
  // The button is named by the price, so the click waits until the Halloumi is included in it.
  // Here it opens a dialog instead of filling a basket.
  await button('14,40 €').click();
  await expect(page.getByRole('dialog', { name: 'Keine Bestellung möglich' })).toBeVisible();
  await expectAccessible(page);
  await button('Weiter stöbern').click();

  await page.getByRole('tab', { name: 'Kennzeichnung' }).click();
  await expect(page.locator('qd-productinformation')).toContainText('Sesam');
  await expectAccessible(page);
  await page.getByRole('tab', { name: 'Nährwerte' }).click();
  await expect(page.locator('qd-productinformation')).toContainText('kcal');
  await expectAccessible(page);

  await button('Sprache wählen').click();
  await button('Englisch').click();
  await expect(heading).toHaveText(/^Falafel bowl/i);
  // From here on the labels are English too, so the way back is called Return.
  await button('Return').click();
  await expect(heading).toHaveText(/^Bowls & salads/i);
  // The language also changes how prices are written, with a point in place of the comma.
  await expect(page.locator('qd-articlecard').first()).toContainText('11.90 €');
  expect(await platform.orders()).toEqual([]);
});

test('the digital menu takes orders and payments, but seats nobody at a table', async ({
  page,
  platform,
}) => {
  await arriveOnFriday(page, 'plavo/?type=QRcodescanner&QRcode=B2101');
  await page.getByRole('link', { name: 'Bestellen' }).click();
  // Pickup has to be visible first; otherwise the missing table order below could just mean that
  // the screen is still empty.
  await expect(page.getByRole('button', { name: 'Abholen' })).toBeVisible();
  await expect(page.getByText('Am Tisch bestellen')).toHaveCount(0);
  // This link does not lead straight to the menu of 4711: the guest still chooses pickup and a
  // restaurant.
  await page.goto('plavo/?type=jump&ser=3&loc=4711');
  await page.getByRole('button', { name: 'Abholen' }).click();
  await page.getByRole('button', { name: 'Brivola Altstadt' }).click();
  await expect(page).toHaveURL(/#\/menugroup$/);

  await page.goto(`plavo/#/menudetail/-1/${dish.pizza}/4711`);
  await page.getByRole('button', { name: 'In den Warenkorb' }).click();
  await page.getByRole('link', { name: 'Warenkorb ansehen' }).click();
  await passBasket(page);
  await passCustomerData(page);
  await payOutside(page);
  await expectThanks(page);
  // Paying leads out of the app, and the return must end in the digital menu, not in the web shop.
  await expect(page).toHaveURL(/\/plavo\//);
  // The array must match in length as well, so exactly one order has arrived.
  expect(await platform.orders()).toMatchObject([{ done: 'Authorised' }]);
});

test("a restaurant's link outlives a reload, until the guest orders", async ({ page }) => {
  await arriveOnFriday(page, 'webshop/?type=jump&ser=0&loc=4711');
  await page.getByRole('link', { name: 'Desserts' }).click();
  const cookie = page.getByRole('link', { name: 'Schokocookie' });
  await expect(cookie).toBeVisible();
  // Without an answer the device's own copy is shown, and no dialog covers it.
  await page.route(/\/(api|ImageHandler)/, (route) => route.abort());
  await page.reload();
  await expect(cookie).toBeVisible();
  await expect(page).toHaveURL(/#\/menu\/\d+$/);
  // Absence can only be judged after the time in which a dialog could have come, and a count of 0
  // passes at once without this wait.
  await page.waitForTimeout(1500);
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await page.unrouteAll();

  // Only the part from # on is replaced, so path and query stay as the link left them.
  await page.goto(page.url().replace(/#.*/, '#/menuservice'));
  await page.getByRole('button', { name: 'Abholen' }).click();
  // A tap on the heart is one on the card.
  await page
    .locator('qd-locationcard', { hasText: 'Brivola Hafenplatz' })
    .click({ position: { x: 345, y: 22 } });
  // The pattern allows nothing between webshop/ and #, so the link's parameters must have gone
  // once another restaurant is chosen. That is why the reload below leads to the choice of service
  // and not back to the linked menu.
  await expect(page).toHaveURL(/webshop\/#\/menugroup$/);
  await page.reload();
  await expect(page).toHaveURL(/#\/menuservice$/);
});
