/*
 * Drives the product page of the webshop in a phone-sized window, from the choice of options to
 * the basket, and compares the price on the buy button along the way. Each test enters through
 * enterShop with the shop it needs, finds the button through buyButton and reads amounts as the
 * guest sees them. One test also changes records on the simulated platform while the page stays
 * open, and expects price and options to follow without a reload. Prices are compared as formatted
 * German text, so a change of the demo data or of the number format shows up here.
 */
import type { Page } from '@playwright/test';
import { demoCompany } from '../platform/data/index.ts';
import { expectAccessible } from './fixtures/accessibility.ts';
import { expect, test } from './fixtures/test.ts';
import { enterShop } from './fixtures/steps.ts';
import { skipTime } from './fixtures/time.ts';

test.use({ viewport: { width: 390, height: 844 } });

const burger = 20101;

/**
 * The name is matched as a part of the button's label, so the button is found whatever price
 * stands beside it.
 */
const buyButton = (page: Page) =>
  page.locator('qd-buybar').getByRole('button', { name: 'In den Warenkorb' });

test('a burger with everything is put together, priced, and goes into the basket once', async ({
  page,
}) => {
  await enterShop(page, 1, 4716);
  await page.getByRole('link', { name: 'Burger' }).click();
  await page.getByRole('link', { name: 'Brivola-Burger' }).click();

  const buy = buyButton(page);
  // The exact match keeps a short name from also fitting a longer label that contains it.
  const choice = (name: string) => page.getByRole('checkbox', { name, exact: true });
  const more = (name: string) =>
    page.locator('qd-extraoption', { hasText: name }).getByRole('button', { name: 'Mehr' });
  await expect(page.getByText('Bitte wähle noch: Dein Brötchen')).toBeVisible();
  await expect(buy).toBeDisabled();
  await expectAccessible(page);
  await choice('Glutenfreies Brötchen').click();
  await expect(buy).toContainText('14,90 €');

  await expect(choice('Vollkornbrötchen')).toBeDisabled();

  await choice('Cheddar').click();
  await more('Cheddar').click();
  await expect(page.getByText('(2/5)')).toBeVisible();
  await expect(page.getByText('[momentan nicht verfügbar] Avocado')).toBeVisible();
  await expect(choice('Zweites Patty')).toBeHidden();
  // The second patty has to be hidden before this click and selectable after it.
  await page.getByRole('button', { name: 'Weitere Optionen anzeigen' }).click();
  await choice('Zweites Patty').click();
  // Two portions of Cheddar and the second patty add 7,00 € to the 14,90 € of the burger with its
  // bun.
  await expect(buy).toContainText('21,90 €');

  await page.getByText('Pommes frites', { exact: true }).click();
  await choice('groß').click();
  await choice('Süßkartoffel-Pommes (mit Limettenmayo)').click();
  await expect(more('groß')).toBeDisabled();
  await page.locator('qd-buybar').getByRole('button', { name: 'Mehr' }).click();
  // The side dish with its choices adds 7,90 € to 21,90 €; two burgers at 29,80 € make 59,60 €.
  await expect(buy).toContainText('59,60 €');
  await expectAccessible(page);

  // A double click must count as one purchase: the basket then shows 2, the chosen amount, and not
  // 4.
  await buy.dblclick();
  await expect(page).toHaveURL(/menugroup/);
  await page.getByRole('button', { name: 'Warenkorb, 2' }).click();
  await expect(page.locator('qd-basket li').first()).toContainText('59,60 €');
  await page.goBack();
  await page.goBack();
  // Two steps back lead to the product again, which has forgotten its choices and asks for a bun.
  await expect(page.getByText('Bitte wähle noch: Dein Brötchen')).toBeVisible();
});

test('an open page takes over a new price, and asks again for a bun that is gone', async ({
  page,
  platform,
}) => {
  // The clock has to be in place before the app loads, so that its timers can be moved on by
  // skipTime.
  await page.clock.install();
  await enterShop(page, 1, 4716);
  await page.getByRole('link', { name: 'Burger' }).click();
  await page.getByRole('link', { name: 'Brivola-Burger' }).click();
  const buy = buyButton(page);
  await page.getByRole('checkbox', { name: 'Glutenfreies Brötchen' }).click();
  await expect(buy).toContainText('14,90 €');

  const company = demoCompany(platform.address);
  // Finds the burger's record in the demo data by the type and key of its seed; a missing one
  // fails the test at once.
  const recordOf = (type: number | 'product_details', key?: string) =>
    company
      .find((seed) => seed.type === type && seed.key === key)!
      .records.find(({ id }) => id === burger)!;
  // A change date far ahead makes the altered records newer than what the page has already loaded.
  const newer = { change_at_ymd: 20990101, change_at_hms: 0 };
  const details = recordOf('product_details');
  const [brioche] = details['extras'] as object[];
  // Only the first extra remains, so the gluten-free bun the guest has chosen no longer exists.
  await platform.records('product_details', [{ ...details, ...newer, extras: [brioche] }]);
  const price = { price: 15.9, extras: 15.9, prices: [] };
  const key = '4716_B';
  await platform.records(17, [{ ...recordOf(17, key), ...newer, ...price }], { key });
  await skipTime(page, '05:00');
  await expect(page.getByText('Bitte wähle noch: Dein Brötchen')).toBeVisible();
  await expect(buy).toContainText('15,90 €');
  // The new price alone would leave the button usable; it is the lost bun that blocks it until
  // another one is chosen.
  await expect(buy).toBeDisabled();
  await page.getByRole('checkbox', { name: 'Briochebrötchen' }).click();
  await buy.click();
  await page.getByRole('button', { name: 'Warenkorb, 1' }).click();
  await expect(page.locator('qd-basket li').first()).toContainText('15,90 €');
});

test('a guest stays for more tickets, then goes to the basket', async ({ page }) => {
  await enterShop(page, 7, 4712);
  await page.getByRole('link', { name: 'Abende' }).click();
  await page.getByRole('link', { name: 'Dinner auf dem See' }).click();
  const buy = buyButton(page);
  await buy.click();
  await expect(page.getByRole('dialog', { name: /Ticket/ })).toBeVisible();
  await expectAccessible(page);
  await page.getByRole('button', { name: 'Weitere Tickets' }).click();
  // The first purchase leaves the guest on the product, so the same button can be used again; the
  // basket's first line then holds 158,00 € for both.
  await buy.click();
  await page.getByRole('button', { name: 'Zum Warenkorb' }).click();
  await expect(page).toHaveURL(/webshop$/);
  await expect(page.locator('qd-basket li').first()).toContainText('158,00 €');
});

test('a guest types what a voucher is to be worth', async ({ page }) => {
  await enterShop(page, 8, 4711);
  const amount = page.getByLabel('Gib Deinen Wunschbetrag ein');
  const buy = buyButton(page);
  await expect(buy).toBeDisabled();
  // Values are pulled into the range from 1 to 3000. Of two separators the first is kept, and
  // decimals are cut after two digits: 24.,567 becomes 24.56.
  for (const [typed, expected] of [
    ['0', '1,00'],
    ['5000', '3000,00'],
    ['24.,567', '24.56'],
    ['24,.567', '24,56'],
  ]) {
    await amount.selectText();
    // Single key presses let the field react to each character, as it would to a guest's typing.
    await amount.pressSequentially(typed);
    await expect(amount).toHaveValue(expected);
  }
  // Selects the last two characters, so that 24,56 becomes 24,7 when the 7 is typed. The button
  // already counts this as 24,70 €, while the field is only completed on Enter.
  await amount.press('Shift+ArrowLeft');
  await amount.press('Shift+ArrowLeft');
  await amount.pressSequentially('7');
  await expect(buy).toContainText('24,70 €');
  await expectAccessible(page);
  await amount.press('Enter');
  await expect(amount).toHaveValue('24,70');
  await buy.click();
  await expect(page.getByRole('button', { name: 'Warenkorb, 1' })).toBeVisible();
  await expect(buy).toContainText('24,70 €');
});
