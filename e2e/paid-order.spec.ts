/*
 * Takes orders in the German shop through the whole checkout, from the basket through customer
 * data and payment method to the result page, and then asks the platform what it received. The
 * steps come from the ordering fixtures and have to run in that order, since a later one cannot be
 * reached before the earlier is done. Reloads, second tabs, slow or refused answers and changed
 * prices are put between the steps, to show that an order is sent once and on the terms last
 * shown. Platform answers and records are prepared before the action that needs them.
 */
import type { Page } from '@playwright/test';
import { demoCompany } from '../platform/data/index.ts';
import { expectAccessible } from './fixtures/accessibility.ts';
import {
  arriveOnFriday,
  beginOrder,
  cash,
  chooseDelivery,
  chooseMethod,
  continueButton,
  dish,
  expectStep,
  expectThanks,
  fillBasket,
  fridayNoon,
  guest,
  guestWithPhone,
  passBasket,
  passCustomerData,
  payButton,
  payCash,
  payOutside,
} from './fixtures/ordering.ts';
import { signIn } from './fixtures/steps.ts';
import { storedValues } from './fixtures/stored-values.ts';
import { expect, type Platform, test } from './fixtures/test.ts';

const [pickup, goods, tickets, vouchers] = [1, 6, 7, 8];

const result = (page: Page) => page.locator('qd-orderresult');
const back = (page: Page) => page.locator('qd-subheader').getByRole('button', { name: 'Zurück' });
/**
 * The button is missing while the basket is empty, so a count of 0 below means that nothing is
 * left to buy.
 */
const basketBadge = (page: Page) =>
  page.locator('main-nav').getByRole('button', { name: /^Warenkorb/ });

async function paidOrders(platform: Platform) {
  // A refused attempt is left out, so tests that compare the whole list also prove that nothing
  // else was paid.
  return (await platform.orders()).filter(({ done }) => done === 'Authorised');
}

async function openDocument(page: Page, name: string): Promise<Page> {
  // The new page may open during the click, so the wait is started first. Its promise is handed
  // back as it is, and the caller's await covers it.
  const opened = page.context().waitForEvent('page');
  await page.getByRole('button', { name }).click();
  return opened;
}

test('one tap, one order: a pickup survives reloads, and once paid is offered nowhere', async ({
  page,
  context,
  platform,
}) => {
  await beginOrder(page, pickup);
  await fillBasket(page, [dish.pizza, dish.cookie]);
  await page.reload();
  await expect(continueButton(page)).toContainText('13,40 €');

  await page.getByText('Bezahlung', { exact: true }).first().click();
  await expectStep(page, 'Warenkorb');
  await passBasket(page);
  await expect(continueButton(page)).toBeDisabled();
  await page.getByRole('textbox', { name: 'E-Mail' }).fill('mia@');
  // Enter submits the form although its button is disabled; instead of going on, four fields are
  // marked invalid and the focus moves to Vorname.
  await page.keyboard.press('Enter');
  await expect(page.getByRole('textbox', { name: 'Vorname' })).toBeFocused();
  await expect(page.locator('qd-customerData [aria-invalid=true]')).toHaveCount(4);
  await expectAccessible(page);
  await passCustomerData(page);
  await expectStep(page, 'Bezahlung');
  await back(page).click();
  await expect(page.getByRole('textbox', { name: 'Nachname' })).toHaveValue('Brandt');
  await continueButton(page).dblclick();
  await chooseMethod(page, cash);

  // Tabs of one context share their storage, so this one holds the same basket. It is brought as
  // far as the pay button before the first tab orders, to see it give up once that basket is sold.
  const otherTab = await context.newPage();
  await otherTab.clock.setFixedTime(fridayNoon);
  await otherTab.goto('webshop/#/webshop');
  await passBasket(otherTab);
  await passCustomerData(otherTab);
  await chooseMethod(otherTab, cash);

  await page.bringToFront();
  // The delay keeps the answer outstanding while the second click and Enter arrive; the count of
  // requests at the end has to be 1 despite all three.
  await platform.answer('checkout/MakeCashPayment', { delay: 250 });
  await payButton(page).dblclick();
  await page.keyboard.press('Enter');
  await expectThanks(page);
  const [{ order_id, order }] = await paidOrders(platform);
  // The minus before the day goes with an order for as soon as possible, here on 18 December 2026.
  // A chosen time comes with a positive day, as in the test for another day.
  expect(order).toMatchObject({ grossprice: 13.4, cusFname: 'Mia', wantedHandoverDate: -20261218 });
  await expect(result(page)).toContainText(
    `(Nr. ${order_id}) ist so schnell wie möglich zur Abholung in der Hussenstraße 12 bereit.`,
  );
  await expect(result(page)).toContainText('an mia@post.example geschickt');
  await expectAccessible(page);

  await otherTab.bringToFront();
  await expect(payButton(otherTab)).toBeHidden();
  await expect(basketBadge(otherTab)).toHaveCount(0);
  await otherTab.close();

  // Neither going back nor opening the address of the result again may lead to the paid order or
  // its payment step.
  await page.goBack();
  await expect(page).toHaveURL(/#\/menuservice$/);
  await page.goto('webshop/#/orderresult');
  await page.reload();
  await expect(page.locator('home')).toBeVisible();
  await expect(basketBadge(page)).toHaveCount(0);
  expect(await platform.requests('checkout/MakeCashPayment')).toHaveLength(1);
});

test('a reload while the answer is outstanding neither orders again nor loses the basket', async ({
  page,
  platform,
}) => {
  await beginOrder(page, pickup);
  await fillBasket(page, [dish.pizza]);
  await passBasket(page);
  await passCustomerData(page);
  await chooseMethod(page, cash);
  let calls = 0;
  // The handler counts and does nothing else, so the request is neither answered nor passed on. It
  // hangs as if the answer were lost, and the platform learns of no order, hence the empty list at
  // the end.
  await page.route('**/checkout/MakeCashPayment', () => void calls++);
  await payButton(page).click();
  await expect.poll(() => calls).toBe(1);
  await page.reload();
  await expect(continueButton(page)).toContainText('10,40 €');
  await expect(page.getByText('Deine Bestellung ist vielleicht schon angekommen')).toBeVisible();
  await expectAccessible(page);
  await passBasket(page);
  await passCustomerData(page);
  await chooseMethod(page, cash);
  // The route is still in place and would count a second call. The tap must bring up a question
  // instead, so calls stays at 1.
  await payButton(page).click();
  await expect(page.getByRole('button', { name: 'Trotzdem bestellen' })).toBeVisible();
  expect([calls, await platform.orders()]).toEqual([1, []]);
});

test('a guest orders ahead, for another day', async ({ page, platform }) => {
  await beginOrder(page, pickup);
  await fillBasket(page, [dish.pizza]);
  // Index 0 is the current day, Friday, so 2 is Sunday, 20 December. The time 09:30 travels as the
  // number 93000, without its leading zero.
  await page.getByRole('combobox', { name: 'Abholtag' }).selectOption({ index: 2 });
  await page.getByRole('combobox', { name: 'Abholzeit' }).selectOption({ label: '09:30' });
  await passBasket(page);
  await passCustomerData(page);
  await payCash(page);
  await expect(result(page)).toContainText('ist am Sonntag, 20.12.2026 gegen 9:30 zur Abholung');
  expect(await paidOrders(platform)).toMatchObject([
    { order: { wantedHandoverDate: 20261220, wantedHandoverTime: 93000 } },
  ]);
});

test('whoever orders right before the break reads when the meal will be ready', async ({
  page,
  platform,
}) => {
  const harbour = 4713;
  await beginOrder(page, pickup, harbour);
  // The clock moves on after the order was begun, into the time when the next pickup is at 17:00.
  // The order is still for as soon as possible, hence the negative day, but it carries 170000 as
  // its earliest time.
  await page.clock.setFixedTime(new Date('2026-12-18T14:15:00+01:00'));
  await fillBasket(page, [dish.pizza], harbour);
  const time = page.getByRole('combobox', { name: 'Abholzeit' }).locator(':checked');
  await expect(time).toHaveText('So schnell wie möglich (ab 17:00)');
  await passBasket(page);
  await passCustomerData(page);
  await payCash(page);
  await expect(result(page)).toContainText('ist so schnell wie möglich (ab 17:00) zur Abholung');
  const [{ order }] = await paidOrders(platform);
  expect(order).toMatchObject({ wantedHandoverDate: -20261218, wantedHandoverTime: 170000 });
});

test('a delivery goes to the guest’s street; a refusal costs nothing', async ({
  page,
  platform,
}) => {
  await page.setViewportSize({ width: 1280, height: 900 });
  await arriveOnFriday(page, 'webshop/');
  await chooseDelivery(page);
  await fillBasket(page, [dish.pizza, dish.pizza]);
  await passBasket(page);
  await expect(page.getByRole('textbox', { name: 'PLZ' })).toBeDisabled();
  // The sign < in the street has to come out as typed, on the page and in the order, and not be
  // read as the start of a tag.
  await passCustomerData(page, { ...guest, Handynummer: '0171 3920040', Straße: 'Seeweg <3' });

  const refusal = { data: { done: 'Refused', order_id: '1' } };
  await platform.answer('checkout/MakeCashPayment', { body: refusal });
  await chooseMethod(page, cash);
  await payButton(page).click();
  await expect(result(page)).toContainText('konnte leider nicht angenommen werden');
  await expectAccessible(page);
  await page.getByRole('button', { name: 'Zurück zum Check-Out' }).click();
  // The refusal has left basket and customer data in place, so nothing has to be filled in again;
  // the empty object adds no values.
  await passBasket(page);
  await passCustomerData(page, {});
  await payCash(page);
  await expect(result(page)).toContainText('in der Seeweg <3 ausgeliefert');
  expect(await paidOrders(platform)).toMatchObject([
    { order: { ordertype: 2, cusBillAdress: 'Seeweg <3', cusBillPlz: '78462', deliveryCost: 2.5 } },
  ]);
});

test('an order goes out on today’s terms, which the guest has seen', async ({ page, platform }) => {
  const [altstadt] = demoCompany(platform.address).find(({ type }) => type === 4)!.records;
  // One area with one fee takes the place of the demo areas. A call without changes sends the demo
  // values for the rest, which is how delivery is offered again after service_delivery was false.
  const delivers = (delivery_fee: number, changes = {}) => {
    const area = { zip: '78462', city: 'Konstanz', minimum_order_value: 0, delivery_fee };
    return platform.records(4, [{ ...altstadt, delivery_areas: [area], ...changes }]);
  };
  const recipient = { ...guestWithPhone, Straße: 'Seestraße 1' };
  await delivers(2.5);
  await arriveOnFriday(page, 'webshop/');
  await chooseDelivery(page);
  await fillBasket(page, [dish.pizza]);
  await expect(page.locator('qd-basket dd').first()).toHaveText('2,50 €');

  await delivers(4.9);
  let release!: () => void;
  const released = new Promise<void>((resolve) => (release = resolve));
  // Holding back the locations keeps the reloaded page on the fee it has stored, 2,50 €, right up
  // to the payment step. Once released, the route lets later requests through without waiting, as
  // the promise stays resolved.
  await page.route('**/api/location/GetNewLocations2', async (route) => {
    await released;
    await route.continue();
  });
  await page.reload();
  await passBasket(page);
  await passCustomerData(page, recipient);
  await chooseMethod(page, cash);
  release();
  await expectStep(page, 'Warenkorb');
  await expect(page.getByText('Dein Warenkorb hat sich geändert')).toBeVisible();
  await expect(page.locator('qd-basket dd').first()).toHaveText('4,90 €');

  await delivers(4.9, { service_delivery: false });
  await page.reload();
  const gone = page.getByRole('dialog', { name: 'Nicht mehr verfügbar' });
  await expect(gone).toBeVisible();
  // Delivery is back before the guest chooses again, at yet another fee, and 5.9 is what the order
  // has to carry.
  await delivers(5.9);
  await gone.getByRole('button', { name: 'Bestelltyp wählen' }).click();
  await page.reload();
  await chooseDelivery(page);
  await basketBadge(page).click();
  await passBasket(page);
  await passCustomerData(page, recipient);
  await payCash(page);
  expect(await paidOrders(platform)).toMatchObject([{ order: { deliveryCost: 5.9 } }]);
});

test('a shop left open over a night sells at the next day’s price and fee, to whoever is there', async ({
  page,
  platform,
}) => {
  await arriveOnFriday(page, 'webshop/');
  // The session ends at 13:00 on Friday, well before the clock is moved to Saturday, and the
  // refused token request below keeps it from being renewed. So the order is expected from a guest
  // named Brandt and not from the account.
  const sessionEnd = new Date('2026-12-18T13:00:00+01:00');
  await signIn(page, 'emma@brivola.example', 'lecker123', sessionEnd);
  await chooseDelivery(page);
  await page.getByRole('link', { name: 'Pizza' }).click();
  const noodles = page.locator('qd-articlecard', { hasText: 'Käsespätzle' });
  await expect(noodles).toContainText('12,50 €');

  const company = demoCompany(platform.address);
  const [altstadt] = company.find(({ type }) => type === 4)!.records;
  const area = { zip: '78462', city: 'Konstanz', minimum_order_value: 0, delivery_fee: 4.9 };
  await platform.records(4, [{ ...altstadt, delivery_areas: [area] }]);
  const menu = company.find(({ type, key }) => type === 17 && key === '4711_B')!.records;
  const dearer = { ...menu.find(({ id }) => id === 20306), price: 15.9, extras: 15.9, prices: [] };
  await platform.records(17, [dearer], { key: '4711_B' });
  await platform.answer('/token', { status: 400, body: {} });
  await page.clock.setFixedTime(new Date('2026-12-19T12:07:00+01:00'));
  // The page is not reloaded; the event stands for someone looking at the tab again, and the card
  // must take the new price by itself.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await expect(noodles).toContainText('15,90 €');

  await noodles.getByRole('button', { name: 'In den Warenkorb' }).click();
  await basketBadge(page).click();
  await expect(page.locator('qd-basket dd').first()).toHaveText('4,90 €');
  await passBasket(page);
  await passCustomerData(page, { ...guestWithPhone, Straße: 'Seestraße 1' });
  await payCash(page);
  expect(await paidOrders(platform)).toMatchObject([
    { order: { cusGuest: true, cusName: 'Brandt', baseprice: 15.9, deliveryCost: 4.9 } },
  ]);
});

test('a birth date has to exist, and an address has to be in reach', async ({
  page,
  platform,
  request,
}) => {
  // A starting date in 1900 asks for the complete records and not just for recent changes, so that
  // they can be altered and written back.
  const data = { changes_since_ymd: 19000101, changes_since_hms: 0 };
  const read = async (path: string) =>
    (await (await request.post(`${platform.address}api/${path}`, { data })).json()).data;
  const [settings] = (await read('webshop/GetNewWebshopSettings2')).settings;
  const [birthDate, city] = [
    { field: '18', type: 'date', used: true, required: true },
    { field: '10', type: 'text', used: true, required: false },
  ];
  settings.ordertypes.find(({ id }: { id: number }) => id === 2).customer_input_fields =
    JSON.stringify([birthDate, city]);
  await platform.records(1013, [settings], { replace: true });
  const [altstadt] = (await read('location/GetNewLocations2')).locations;
  altstadt.delivery_areas = [{ zip: '10115', city: '', minimum_order_value: 0, delivery_fee: 0 }];
  await platform.records(4, [altstadt]);

  await arriveOnFriday(page, 'webshop/?type=jump&ser=2');
  await page.getByRole('searchbox').fill('10115');
  await page.getByRole('button', { name: 'Brivola Altstadt' }).click();
  await expect(page).toHaveURL(/#\/menugroup$/);
  await fillBasket(page, [dish.pizza]);
  await passBasket(page);
  const day = page.getByRole('textbox', { name: 'Tag' });
  await day.click();
  // 2001 was no leap year, so 29 February is refused and the field emptied. In 2000 the day
  // exists, and the form gets as far as the address, which is turned down while the town is
  // missing.
  await page.keyboard.type('29022001');
  await continueButton(page).click();
  await expect(day).toBeEmpty();
  await day.click();
  await page.keyboard.type('29022000');
  await continueButton(page).click();
  const sheet = page.getByRole('dialog', { name: 'Das hat nicht geklappt' });
  await expect(sheet).toBeVisible();
  await expectAccessible(page);
  await sheet.getByRole('button', { name: 'Schließen' }).click();
  await passCustomerData(page, { Ort: 'Berlin' });
  // One entry in the list means that the two failed attempts did not ask for payment methods.
  await expect
    .poll(() => platform.requests('checkout/GetPaymentMethods'))
    .toMatchObject([{ body: { order: { birth: 20000229, cusBillCity: 'Berlin' } } }]);
});

test('a customer has it delivered elsewhere, however slow the account is', async ({
  page,
  platform,
}) => {
  // This address lies inside the delivery area and the main one in Hamburg outside, so this one
  // has to be preselected while the other stays visible but disabled.
  const further = { token: 'near', address_type: 1, address: 'Nebenstr. 5', city: 'Konstanz' };
  await platform.customer('ada@post.example', 'geheim123', {
    record: {
      fname: 'Ada',
      name: 'Roth',
      address: 'Elbweg 1',
      zip_code: '20095',
      city: 'Hamburg',
      telephone_mobile: '+491713920041',
      further_addresses: [{ ...further, zip: '78462' }],
    },
  });
  await arriveOnFriday(page, 'webshop/');
  await signIn(page, 'ada@post.example', 'geheim123');
  await chooseDelivery(page);
  await fillBasket(page, [dish.pizza, dish.pizza]);
  await passBasket(page);
  // The slow answer keeps the changed name from being saved in time, so the order must take
  // Roth-Berg from the form.
  await platform.answer('account/SetCustomerMainAddress', { delay: 2000 });
  await passCustomerData(page, { Nachname: 'Roth-Berg' });
  await expect(page.getByRole('radio', { name: 'Elbweg 1, 20095 Hamburg' })).toBeDisabled();
  await expect(page.getByRole('radio', { name: 'Nebenstr. 5, 78462 Konstanz' })).toBeChecked();
  await continueButton(page).click();
  await chooseMethod(page, cash);
  const [{ body }] = await platform.requests('checkout/GetPaymentMethods');
  expect(body.order).toMatchObject({
    cusDeliveryAdress: 'Nebenstr. 5',
    cusDeliveryPlz: '78462',
    cusFname: 'Ada',
    cusName: 'Roth-Berg',
  });

  await back(page).click();
  await page.getByRole('radio', { name: 'Neue Adresse hinzufügen' }).check();
  await expect(continueButton(page)).toBeDisabled();
  await expectAccessible(page);
  await passCustomerData(page, { Straße: 'Uferweg 9' });
  await payOutside(page);
  await expect(result(page)).toContainText('in der Uferweg 9 ausgeliefert');
  // Matching a list of one also shows that the new address is saved a single time. Its postcode is
  // the one chosen for delivery, as just the street was typed.
  const saved = () => platform.requests('account/SetCustomerFurtherAddress');
  await expect
    .poll(saved)
    .toMatchObject([{ body: { token: '', address: { Adress: 'Uferweg 9', Plz: '78462' } } }]);

  await expect(page).toHaveURL(/webshop\/#\/orderresult$/);
  await page.reload();
  await expect(page.locator('home')).toBeVisible();
  expect(await platform.requests('checkout/GetStoredCheckoutPaymentModel')).toHaveLength(1);
});

test('a payment’s result is shown after a sign-out elsewhere, and only once', async ({
  page,
  context,
  platform,
}) => {
  await arriveOnFriday(page, 'webshop/');
  await signIn(page, 'emma@brivola.example', 'lecker123');
  await page.goto(`webshop/?type=jump&ser=${pickup}&loc=4711`);
  await expect(page).toHaveURL(/#\/menugroup$/);
  await fillBasket(page, [dish.pizza]);
  await passBasket(page);
  await passCustomerData(page, {});
  await chooseMethod(page, 'PayPal');
  await payButton(page).click();
  await expect(page.getByRole('link', { name: 'Bezahlen' })).toBeVisible();

  // The sign-out happens in a second tab while the payment is under way. The result must still be
  // shown afterwards, and the account's mail address has to leave the storage.
  const otherTab = await context.newPage();
  await otherTab.goto('webshop/#/userprofile');
  await otherTab.getByRole('button', { name: 'Abmelden' }).click();
  await expect(otherTab.locator('home')).toBeVisible();
  await otherTab.close();

  // The address of the return from payment is caught for use further down, and listening starts
  // before the click that leads there.
  const returning = page.waitForRequest(/type=checkout/);
  await page.getByRole('link', { name: 'Bezahlen' }).click();
  await expectThanks(page);
  await expect(result(page)).toContainText('zur Abholung in der Hussenstraße 12');
  await expect(basketBadge(page)).toHaveCount(0);
  const stored = async () => JSON.stringify(await storedValues(page));
  await expect.poll(stored).not.toContain('emma@');

  await page.goto(`webshop/?type=jump&ser=${pickup}&loc=4711`);
  await expect(page).toHaveURL(/#\/menugroup$/);
  await fillBasket(page, [dish.cookie]);
  // Opening the return address a second time must not show the result again, nor empty the basket
  // that was begun since.
  await page.goto((await returning).url());
  await expect(page).toHaveURL(/webshop\/#\/$/);
  await expect(page.locator('home')).toBeVisible();
  await expect(basketBadge(page)).toHaveAccessibleName(/^Warenkorb, 1/);
  expect(await platform.requests('checkout/GetStoredCheckoutPaymentModel')).toHaveLength(1);
});

test('goods go by post to the address that the customer names', async ({ page, platform }) => {
  await beginOrder(page, goods, 4717);
  await signIn(page, 'emma@brivola.example', 'lecker123');
  await page.goto('webshop/?type=jump&ser=6&loc=4717');
  await expect(page).toHaveURL(/#\/menugroup$/);
  await fillBasket(page, [dish.honey, dish.honey, dish.honey], 4717);
  await passBasket(page);
  await passCustomerData(page, {});
  await page.getByRole('radio', { name: 'Bücklestraße 3' }).check();
  await continueButton(page).click();
  await payOutside(page);
  await expect(result(page)).toContainText('wird nun verpackt');
  const [{ order_id, order }] = await paidOrders(platform);
  await expect(result(page)).toContainText(`Deine Bestellung: Nr. ${order_id}`);
  expect(order).toMatchObject({ cusDeliveryAdress: 'Bücklestraße 3', cusDeliveryPlz: '78467' });
});

test('tickets and a voucher end in documents', async ({ page }) => {
  await beginOrder(page, tickets, 4712);
  await page.goto(`webshop/#/menudetail/-1/${dish.jazz}/4712`);
  await page.getByRole('button', { name: 'In den Warenkorb' }).click();
  await page.getByRole('dialog').getByRole('button').last().click();
  await passBasket(page);
  await passCustomerData(page, guest);
  await payOutside(page);
  await expect(result(page).getByRole('listitem')).toContainText(['Jazz und Brunch']);
  await expectAccessible(page);
  const ticket = await openDocument(page, 'Ticket herunterladen');
  await expect(ticket.getByText('Jazz und Brunch').first()).toBeVisible();
  await ticket.close();

  await page.goto(`webshop/?type=jump&ser=${vouchers}&loc=4711`);
  await page.getByRole('textbox').fill('30');
  await page.getByRole('button', { name: 'In den Warenkorb' }).click();
  await basketBadge(page).click();
  await passBasket(page);
  await passCustomerData(page, guest);
  await payOutside(page);
  // The voucher number is not known beforehand, so just its form is checked, 18 digits. It is then
  // read from the page to compare it with the document.
  await expect(result(page).getByRole('cell')).toHaveText([/^\d{18}$/, '30,00 €']);
  const number = await result(page).getByRole('cell').first().innerText();
  const voucher = await openDocument(page, 'Gutschein herunterladen');
  await expect(voucher.getByText(number)).toBeVisible();
});

test('a fixed basket is paid as it is, once, and leads back to where it came from', async ({
  page,
  platform,
}) => {
  const item = { valid_date_ymd: 0, comment: '' };
  const urlTrue = `${platform.address}control/requests?path=paid`;
  const items = [
    { ...item, id: dish.voucher, count: 1, variable_price: 25 },
    { ...item, id: 20981, count: 2, variable_price: 10 },
  ];
  // The token stays percent-encoded in the key and in the request, T%2B1 and not T+1, while the
  // order carries T1 from the basket record itself.
  await platform.records('fixed_basket', [{ location: 4711, token: 'T1', urlTrue, items }], {
    key: 'T%2B1/H1',
  });
  await arriveOnFriday(page, 'webshop/?token=T%2B1&hash=H1');
  await expectStep(page, 'Warenkorb');
  await page.reload();
  await expect(continueButton(page)).toContainText('45,00 €');
  expect((await platform.requests('reservation/GetBasket'))[0].body.token).toBe('T%2B1');
  await expect(page.getByRole('button', { name: /^(Mehr|Weniger)$/ })).toHaveCount(0);
  await expect(page.getByRole('link', { name: 'Speisekarte' })).toHaveCount(0);
  await expect(back(page)).toBeDisabled();
  // Changing the hash inside the page goes round the buttons, and the shop still has to return to
  // the basket.
  await page.evaluate(() => (location.hash = '/menulocation'));
  await expect(page).toHaveURL(/#\/webshop$/);

  await passBasket(page);
  await passCustomerData(page, guest);
  await payOutside(page);
  await expectThanks(page);
  // The variable prices are taken per piece: 25 + 2 x 10 = 45.
  expect(await paidOrders(platform)).toMatchObject([
    { order: { ordertype: 5, token: 'T1', grossprice: 45 } },
  ]);
  await result(page).getByRole('link', { name: 'Zurück' }).click();
  await expect(page).toHaveURL(urlTrue);

  // The same address again finds the basket already paid and has to end on a page that says so.
  await page.goto('webshop/?token=T%2B1&hash=H1');
  await expect(page.locator('#fixedBasketErrorPage')).toContainText('bereits');
  await expectAccessible(page);
  await page.getByRole('button', { name: 'Startseite' }).click();
  await expect(page.locator('home')).toBeVisible();
});
