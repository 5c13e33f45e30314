/*
 * Checks the basket from the first dish to the request for payment or the order at a table. Most
 * sums rest on one small restaurant that openDemoMitte plants, with a pizza, a cola and round
 * conditions, so each expected amount can be worked out by hand. It has to be set up before the
 * shop opens, because the page reads its records from there. The date is fixed for the whole
 * context, which makes pickup times and weekdays predictable. Other tests follow one order across
 * two tabs, or a guest at a table with the fixtures for tables.
 */
import type { Page } from '@playwright/test';
import { menuSettings } from '../platform/data/menu-settings.ts';
import { products, ranges } from '../platform/data/products.ts';
import { webshopSettings } from '../platform/data/webshop-settings.ts';
import { expectAccessible } from './fixtures/accessibility.ts';
import { endRoute, enterShop } from './fixtures/steps.ts';
import { expect, quietTableCode, sitAt, test } from './fixtures/table.ts';
import type { Platform } from './fixtures/test.ts';
import { altstadt } from './fixtures/three-restaurants.ts';

const menu = products().find(({ key }) => key === `4711_${ranges.toGo}`)!.records;
// They take the place of two dishes without extras, whose details the platform knows.
const plainDishes = menu.filter(({ hasExtras, scheduled }) => !hasExtras && !scheduled);
/**
 * Ids of the first two dishes without extras or a schedule. They serve as numbers in the routes
 * and in the expected request.
 */
const [pizza, cola] = plainDishes.map(({ id }) => Number(id));

/** One restaurant with a pizza and a cola. Only pickup asks for a tip, and it asks for no data. */
async function openDemoMitte(platform: Platform, changes = {}): Promise<void> {
  // A delivery needs goods worth 15 €, and costs 2,50 € until the threshold of 30 € set further
  // down.
  const area = { zip: '10115', city: '', minimum_order_value: 15, delivery_fee: 2.5 };
  // The changes are spread last, so a caller can replace any of these values, as the test with the
  // new opening hours does.
  const location = {
    ...altstadt,
    ...{ tes_cus_nr: 101, label_de: 'Demo Mitte', mwst1: 19, currencySymbol: '€' },
    ...{ pickup_lead_time: 30, delivery_areas: [area], ...changes },
  };
  // Replacing the records leaves this restaurant as the only one.
  await platform.records(4, [location], { replace: true });
  await platform.records(1000, [{ ...menuSettings.records[0], locations: [101] }]);

  const [settings] = webshopSettings().records as { ordertypes: { id: number }[] }[];
  // Only the order type with id 1 asks for a tip, suggested at 10 percent. Deliveries therefore
  // have no tip in their sums.
  const ordertypes = settings.ordertypes.map((type) => ({
    ...type,
    ...{ request_tip: type.id === 1, tip_percentage: 10, customer_input_fields: '' },
  }));
  const plain = { use_menu_course: false, free_shipping_threshold: 30 };
  await platform.records(1013, [{ ...settings, ...plain, ordertypes }]);

  const product = (label_de: string, price: number, dep_ah: number, vat_ah: number) => ({
    label_de,
    price,
    extras: price,
    prices: [],
    dep_ah,
    dep_with_extras_ah: dep_ah,
    vat_ah,
  });
  // The new values are spread over a known dish and replace its name, price, deposit and tax rate,
  // while its id stays and its details can still be opened.
  const dishes = [
    { ...plainDishes[0], ...product('Pizza', 9.5, 0, 7) },
    { ...plainDishes[1], ...product('Cola', 2.8, 0.25, 19) },
  ];
  await platform.records(17, dishes, { key: `101_${ranges.toGo}` });
}

const line = (page: Page, name: string) => page.locator('qd-basket li', { hasText: name });
const more = (page: Page, name: string) => line(page, name).getByRole('button', { name: 'Mehr' });
const amounts = (page: Page) => page.locator('qd-basket dd');
const next = (page: Page) => page.locator('qd-basket').getByRole('button', { name: 'Weiter' });
const terms = (page: Page) => page.locator('qd-basket').getByRole('checkbox');

async function add(page: Page, product: number, name: string): Promise<void> {
  await page.goto(`webshop/#/menudetail/-1/${product}/101`);
  await page.getByRole('button', { name: 'In den Warenkorb' }).click();
  // Leaving the dish's page shows that the basket has taken it. Moving on earlier could cut that
  // short.
  await expect(page).not.toHaveURL(/menudetail/);
  await page.goto('webshop/#/webshop');
  await expect(line(page, name)).toBeVisible();
}

async function pickUpPizza(page: Page, platform: Platform): Promise<void> {
  await openDemoMitte(platform);
  await enterShop(page, 1, 101);
  await expect(page).toHaveURL(/menugroup/);
  await add(page, pizza, 'Pizza');
}

test.beforeEach(async ({ context }) => {
  // Only the date stands still, at 12:07 on a Friday, while timers run on. Pickup times are worked
  // out from this moment.
  await context.clock.setFixedTime(new Date('2026-12-18T12:07:00+01:00'));
});

test('a pickup goes to payment with the sums, time and comment that were shown', async ({
  page,
  platform,
}) => {
  await pickUpPizza(page, platform);
  await add(page, cola, 'Cola');
  await more(page, 'Pizza').click();
  // The double click adds two, which makes three colas beside two pizzas.
  await more(page, 'Cola').dblclick();
  const slider = page.getByRole('slider', { name: 'Trinkgeld' });
  const tip = page.getByRole('textbox', { name: 'Trinkgeld' });
  const time = page.getByRole('combobox', { name: 'Abholzeit' });
  await expect(time.locator(':checked')).toHaveText('So schnell wie möglich');
  // The goods cost 2 × 9,50 + 3 × 2,80 = 27,40 €. Ten percent of that is 2,74 €, shown as 2,70 €.
  // With 3 × 0,25 € deposit the total is 27,40 + 0,75 + 2,70 = 30,85 €.
  await expect(tip).toHaveValue('2,70');
  await expect(slider).toHaveAttribute('aria-valuetext', /^10\s%$/);
  await expect(amounts(page)).toHaveText('30,85 €');

  await tip.fill('5');
  await tip.press('Enter');
  await expect(tip).toHaveValue('5,00');
  // 5 € of 27,40 € is about 18.2 percent, so the slider goes to 18 while the typed amount stays.
  await expect(slider).toHaveValue('18');
  // Raw mouse positions do not scroll by themselves, so the slider has to be in view before it is
  // measured.
  await slider.evaluate((element) => element.scrollIntoView({ block: 'center' }));
  const { x, y, width, height } = (await slider.boundingBox())!;
  // The scale runs from 0 to 50. The thumb is taken to be as wide as the slider is high, so its
  // centre travels width minus height, starting half a height from the left edge.
  const thumbAt = (percent: number) => x + height / 2 + ((width - height) * percent) / 50;
  await page.mouse.click(thumbAt(45), y + height / 2);
  // A click on the track away from the thumb must change nothing: 28,15 € for goods and deposit
  // plus the 5 € tip is still 33,15 €.
  await expect(amounts(page)).toHaveText('33,15 €');
  await page.mouse.move(thumbAt(18), y + height / 2);
  await page.mouse.down();
  await page.mouse.move(thumbAt(11), y + height / 2, { steps: 3 });
  await page.mouse.up();
  // Dragging the thumb does count: 11 percent of 27,40 € is 3,01 €, shown as 3,00 €. One step left
  // returns to 10 percent.
  await expect(tip).toHaveValue('3,00');
  await slider.press('ArrowLeft');
  await expect(amounts(page)).toHaveText('30,85 €');

  await line(page, 'Pizza').getByRole('button', { name: 'Kommentar hinzufügen' }).click();
  await expect(line(page, 'Pizza').getByRole('textbox')).toBeFocused();
  await page.keyboard.type('gut durch');
  await page.locator('qd-basket').getByRole('link', { name: 'AGB' }).press('Enter');
  await page.getByRole('dialog').getByRole('button', { name: 'Schließen' }).click();
  await expect(page.getByRole('dialog')).toBeHidden();
  await expect(next(page)).toBeDisabled();
  // Enter on the locked button leads to what is missing, here the tick for the terms.
  await next(page).press('Enter');
  await expect(terms(page)).toBeFocused();
  await expectAccessible(page);
  await terms(page).check();
  await next(page).click();

  const asked = () => platform.requests('checkout/GetPaymentMethods');
  await expect.poll(async () => (await asked()).length).toBe(1);
  // Lead time of 30 minutes from 12:07 gives 12:37, and the next quarter hour is 12:45. The tax is
  // contained in the prices: colas with deposit make 8,40 + 0,75 = 9,15, of which 19/119 is 1,46;
  // pizzas make 19, of which 7/107 is 1,24. Together that is 2,70, which equals the tip only by
  // chance. The tip is in neither assessed amount.
  expect((await asked())[0].body.order).toMatchObject({
    ...{ baseprice: 27.4, deposit: 0.75, tip: 2.7, grossprice: 30.85, vat: 2.7 },
    ...{ wantedHandoverDate: -20261218, wantedHandoverTime: 124500 },
    items: [
      { product_id: pizza, count: 2, comment: 'gut durch' },
      { product_id: cola, count: 3 },
    ],
    vatStats: [
      { percent: 19, assessedAmount: expect.closeTo(9.15, 10), vat: 1.46 },
      { percent: 7, assessedAmount: 19, vat: 1.24 },
    ],
  });
});

test('terms that could not be read come with the connection, and a tick stays', async ({
  page,
  context,
  platform,
}) => {
  await page.route('**/GetNewTerms', (route) => route.abort());
  await pickUpPizza(page, platform);
  await page.getByRole('dialog').getByRole('button', { name: 'Ok' }).click();
  const text = page.locator('qd-basket qd-termscheck');
  // The tick can be set even while the text is missing, and must survive its arrival.
  await terms(page).check();
  await expect(text).toHaveText('');

  await endRoute(page, '**/GetNewTerms');
  // Going offline and back is the signal on which the page asks for the terms again; nothing is
  // reloaded here.
  await context.setOffline(true);
  await context.setOffline(false);
  await expect(text).toContainText('mit den AGB von');
  await expect(terms(page)).toBeChecked();
  await next(page).click();
  await expect(page.locator('qd-checkout qd-termscheck')).toContainText('mit den AGB von');
});

test('a delivery has its minimum, and is free from a sum on', async ({ page, platform }) => {
  await openDemoMitte(platform);
  await enterShop(page, 2, 101);
  await page.getByRole('searchbox').fill('10115');
  await page.getByRole('button', { name: 'Demo Mitte' }).click();
  await expect(page).toHaveURL(/menugroup/);
  await add(page, pizza, 'Pizza');
  const notices = page.locator('qd-basket .hint');
  await terms(page).check();
  // One pizza for 9,50 € is below the minimum of 15 €, so the order stays locked although the
  // terms are accepted.
  await expect(notices.first()).toContainText('15,00 €');
  await expect(next(page)).toBeDisabled();

  await more(page, 'Pizza').click();
  // Two pizzas cost 19 €, plus 2,50 € delivery. To the threshold of 30 € there are 11 € left, as
  // the notice says.
  await expect(amounts(page)).toHaveText(['2,50 €', '21,50 €']);
  await expect(notices).toHaveText([
    'Füge noch Artikel im Wert von 11,00 € hinzu, um keine Liefergebühren zu zahlen.',
  ]);
  await expect(next(page)).toBeEnabled();

  await page.getByRole('combobox', { name: 'Liefertag' }).selectOption('Samstag, 19.12.2026');
  const time = page.getByRole('combobox', { name: 'Lieferzeit' });
  await expect(time.locator(':checked')).toHaveText('11:00');
  await time.selectOption('18:30');
  await more(page, 'Pizza').click();
  await add(page, cola, 'Cola');
  // Three pizzas and a cola are 31,30 €, past the threshold, so delivery is free. The deposit of
  // 0,25 € brings the total to 31,55 €.
  await expect(amounts(page)).toHaveText(['0,00 €', '31,55 €']);
  await expect(notices).toHaveCount(0);
  await expect(page.locator('qd-select :checked')).toHaveText(['Samstag, 19.12.2026', '18:30']);
});

test('two tabs have one order, and a hasty reload loses nothing of it', async ({
  page,
  platform,
  context,
}) => {
  await pickUpPizza(page, platform);
  // The wait is set up before the reload is triggered, so the event cannot be missed.
  const reloaded = page.waitForEvent('load');
  await more(page, 'Pizza').evaluate(async (button: HTMLElement) => {
    button.click();
    // Leaves the page a single turn of its event loop between the click and the reload. The second
    // pizza must be stored by then.
    await new Promise((resolve) => setTimeout(resolve));
    location.reload();
  });
  await reloaded;
  await expect(line(page, 'Pizza')).toContainText('19,00 €');
  await terms(page).check();
  await next(page).click();
  await expect(line(page, 'Pizza')).toBeHidden();

  const other = await context.newPage();
  await other.goto('webshop/#/webshop');
  await expect(line(other, 'Pizza')).toContainText('19,00 €');
  await expect(line(page, 'Pizza')).toBeHidden();
  await add(other, cola, 'Cola');
  // The first tab was already at the payment step. A change made in the other tab brings it back
  // to the basket, so nobody pays for an outdated order.
  await expect(line(page, 'Cola')).toBeVisible();
  await more(page, 'Cola').click();
  // Two colas with their deposit: 2 × (2,80 + 0,25) = 6,10 €.
  await expect(line(other, 'Cola')).toContainText('6,10 €');
  await other.getByRole('combobox', { name: 'Abholtag' }).selectOption('Samstag, 19.12.2026');
  await expect(page.locator('qd-select :checked')).toHaveText(['Samstag, 19.12.2026', '11:00']);

  // A tab that knows newer hours shows what it can offer, and leaves the guest's choice alone.
  const times = [{ start_hms: 12_00_00, end_hms: 22_00_00 }];
  const open_days = altstadt.open_days.map((day) => ({ ...day, times }));
  await openDemoMitte(platform, { open_days });
  const chosenTime = (tab: Page) => tab.locator('qd-select :checked').last();
  // The first reload may still show the old hours, so it is repeated until the new ones arrive.
  // The short inner time-out leaves room for another round.
  await expect(async () => {
    await other.reload();
    await expect(chosenTime(other)).toHaveText(/^12:/, { timeout: 5000 });
  }).toPass();
  await other.reload();
  await expect(chosenTime(other)).toHaveText(/^12:/);
  await expect(chosenTime(page)).toHaveText('11:00');

  // Two pizzas and two colas make four pieces. The first button is looked up anew each time, so it
  // passes to the cola once the pizzas are gone.
  for (let piece = 0; piece < 4; piece++) {
    await other.getByRole('button', { name: 'Weniger' }).first().click();
  }
  await expect(page.getByText('Dein Warenkorb ist noch leer.')).toBeVisible();

  await add(page, cola, 'Cola');
  await expect(line(other, 'Cola')).toBeVisible();
  // The chosen day outlives the emptied basket in both tabs.
  for (const tab of [page, other]) {
    await expect(tab.locator('qd-select :checked').first()).toHaveText('Samstag, 19.12.2026');
  }
});

test('at a table, comment and course reach the kitchen with the order', async ({
  page,
  tables,
}) => {
  const ben = await tables.seat('Ben', quietTableCode);
  const ada = await tables.seat('Ada', quietTableCode);
  // Prices at the table are in cents: 3 × 350 appears below as 10,50 €. Ben's colas belong to the
  // table's overview and not to Ada's basket.
  await tables.putItems([{ name: 'Cola', price: 350, amount: 3, owner: ben }], quietTableCode);
  await tables.fillBasket(ada, [{ name: 'Pommes', price: 490, product_id: 151, menu_course: 2 }]);
  await sitAt(page, ada);
  await page.getByRole('button', { name: /^Warenkorb/ }).click();
  const basket = page.locator('qd-basket');
  await expect(basket).toContainText('Ada · Platz 2');
  await expect(basket.getByRole('slider')).toHaveCount(0);
  await basket.getByRole('button', { name: 'Tischübersicht' }).click();
  await expect(basket).toContainText('3x Cola10,50 €');
  // The fries were put in for course 2. This choice moves them to course 1, as the last request
  // shows.
  await basket.getByRole('button', { name: 'Vorspeise' }).click();
  await terms(page).check();
  await expectAccessible(page);
  await basket.getByRole('button', { name: 'Kommentar hinzufügen' }).click();
  await basket.getByRole('textbox').pressSequentially('ohne Salz');
  // The double click follows right after typing. The order may go out only once, and the complete
  // comment must have reached the basket on the server with the last change.
  await next(page).dblclick();
  await expect(page).toHaveURL(/inHauseOrderConfirm/);
  expect(await tables.sent('Order')).toHaveLength(1);
  expect((await tables.sent('ChangeBasket')).at(-1)).toMatchObject({
    items: [{ freetext: 'ohne Salz', menu_course: 1 }],
  });
});
