/*
 * Follows a guest's basket in the German shop: filled from the menu, held up by an age question,
 * or handed over ready-made from elsewhere. The tests start through arrive, which fixes the clock
 * before the page loads, so that the two-hour limit does not depend on the time of the run.
 * Whether a basket survives is mostly checked by reload, which first waits until the device has
 * stored it.
 */
import type { Page } from '@playwright/test';
import { expectAccessible } from './fixtures/accessibility.ts';
import { storedValues } from './fixtures/stored-values.ts';
import { expect, test } from './fixtures/test.ts';
import { acceptCookies } from './fixtures/steps.ts';

const friday = new Date('2026-12-18T12:07:00');
const minutesLater = (minutes: number) => new Date(friday.getTime() + minutes * 60_000);

async function arrive(page: Page, address: string): Promise<void> {
  await page.clock.setFixedTime(friday);
  await page.goto(address);
  await acceptCookies(page);
}

async function choosePickup(page: Page): Promise<void> {
  await arrive(page, 'webshop/#/menuservice');
  await page.getByRole('button', { name: 'Abholen' }).click();
  await page.getByRole('button', { name: 'Brivola Altstadt' }).click();
  await expect(page).toHaveURL(/menugroup/);
}

const plusOn = (page: Page, product: string) =>
  page
    .locator('qd-articlecard', { hasText: product })
    .getByRole('button', { name: 'In den Warenkorb' });
const lines = (page: Page) => page.locator('qd-basket li');

/** Once the device holds the order as it is shown. */
async function reload(page: Page, pieces: number): Promise<void> {
  // The stored basket is missing until it is first written, which gives undefined here and lets
  // the poll go on. Counting pieces rather than lines also notices a changed quantity. Without the
  // wait a reload could overtake the writing.
  const held = async () => {
    const { WebshopBasket } = await storedValues(page);
    const basket = WebshopBasket as { shippingCartItems: { itemcount: number }[] } | undefined;
    return basket?.shippingCartItems.reduce((sum, { itemcount }) => sum + itemcount, 0);
  };
  await expect.poll(held).toBe(pieces);
  await page.reload();
}

const amounts = (page: Page) => page.locator('qd-basket dd');

test('a guest picks a meal from the menu, and finds it again within two hours', async ({
  page,
}) => {
  await choosePickup(page);
  await page.getByRole('link', { name: 'Bowls & Salate' }).click();
  await page.getByRole('link', { name: 'Falafel-Bowl' }).click();
  await page.getByRole('checkbox', { name: 'Sesamreis' }).click();
  await page.getByRole('checkbox', { name: 'Halloumi' }).click();
  const buy = page.getByRole('button', { name: 'In den Warenkorb' });
  await expect(buy).toContainText('14,40 €');
  await buy.click();
  await page.getByRole('link', { name: 'Desserts' }).click();
  await plusOn(page, 'Schokocookie').dblclick();
  const bar = page.getByRole('link', { name: 'Warenkorb ansehen' });
  await expect(bar).toContainText('22,20 €');
  await bar.click();

  // Quantity and price stand next to each other without a space: 116,40 € is 1 piece at 16,40 €,
  // made of 14,40 € and 2,00 € deposit, and 25,80 € is 2 cookies for 5,80 €.
  await expect(lines(page)).toHaveText([
    'Falafel-Bowl mit Zitronen-Tahiniinkl. 2,00 € Pfand · Sesamreis, Halloumi vom GrillKommentar 116,40 €',
    'SchokocookieKommentar 25,80 €',
  ]);
  await expect(amounts(page)).toHaveText('23,20 €');
  await lines(page).first().getByRole('button', { name: 'Mehr' }).dblclick();
  await lines(page).last().getByRole('button', { name: 'Weniger' }).click();
  await expect(amounts(page)).toHaveText('54,40 €');

  // The second visit comes 238 minutes after the start and still finds the basket, so the two
  // hours run from its last use and not from its beginning. Further down, 120 minutes after that
  // visit, it is gone.
  for (const time of [119, 2 * 119]) {
    await page.clock.setFixedTime(minutesLater(time));
    await reload(page, 4);
    await expect(lines(page)).toContainText(['349,20 €', '12,90 €']);
    await expect(amounts(page)).toHaveText('54,40 €');
  }
  await lines(page).last().getByRole('button', { name: 'Weniger' }).dblclick();
  await expect(lines(page)).toHaveCount(1);
  await page.clock.setFixedTime(minutesLater(2 * 119 + 120));
  await page.reload();
  await expect(page).toHaveURL(/#\/menuservice$/);
  await expect(page.getByRole('button', { name: /^Warenkorb/ })).toHaveCount(0);
});

test('a guest says once to be old enough', async ({ page }) => {
  await choosePickup(page);
  const buy = async (product: number) => {
    await page.goto(`webshop/#/menudetail/9/${product}/4711`);
    await page.getByRole('button', { name: 'In den Warenkorb' }).click();
  };
  const question = page.getByRole('dialog');
  const basket = page.getByRole('button', { name: /^Warenkorb/ });
  const [beer, wheatBeer] = [20761, 20762];
  await buy(beer);
  await expect(question).toContainText('Altersfreigabe erst ab 16 Jahren!');
  await expectAccessible(page);
  // A no is not remembered: nothing is bought, and the same beer brings the question again. A yes
  // is, even across the reload, so the second beer goes in without an answer.
  await question.getByRole('button', { name: /^Nein/ }).click();
  await expect(page).toHaveURL(/menugroup/);
  await expect(basket).toHaveCount(0);
  await buy(beer);
  await question.getByRole('button', { name: /^Ja/ }).click();
  await reload(page, 1);
  await buy(wheatBeer);
  await expect(basket).toHaveText('2');
});

test('a basket put together elsewhere is shown, kept, and cannot be changed', async ({
  page,
  platform,
}) => {
  const item = { valid_date_ymd: 0, comment: '' };
  const basket = {
    location: 4711,
    token: 'T1',
    urlBasket: `${platform.address}control/requests?path=shop`,
    items: [
      { ...item, id: 20982, count: 2, variable_price: 25 },
      { ...item, id: 20981, count: 1, variable_price: 33.5 },
    ],
  };
  // The key joins the token and the hash from the address that is opened next.
  await platform.records('fixed_basket', [basket], { key: 'T1/H1' });
  await arrive(page, 'webshop/?token=T1&hash=H1');
  const expectBasket = async () => {
    // 2 x 25,00 € and 1 x 33,50 € give the 83,50 € of the total.
    await expect(lines(page)).toHaveText([
      'Gutschein über 25 €25,00 €2x50,00 €',
      'Gutschein mit Wunschbetrag33,50 €1x33,50 €',
    ]);
    await expect(amounts(page)).toHaveText('83,50 €');
    await expect(lines(page).getByRole('button')).toHaveCount(0);
  };
  await expectBasket();
  await expectAccessible(page);
  // This address carries no token, so the basket shown after it has to come from what the device
  // has kept.
  await page.goto('webshop/#/webshop');
  await page.reload();
  await expectBasket();
  await page.locator('qd-basket').getByRole('button', { name: 'Zurück' }).click();
  await expect(page).toHaveURL(/path=shop/);
});
