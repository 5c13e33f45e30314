/*
 * Drives the shop's payment step in a browser and on simulated phones, from the filled basket to
 * the thanks or back again. Small helpers lead a guest to that step and pay there. The tests
 * meanwhile prepare vouchers, settings and single answers on the `platform` fixture, or catch
 * requests with `page.route`. Most checks come in pairs: what the page shows, and which orders the
 * platform has booked with which outcome. Prepared answers, routes and clock changes have to be in
 * place before the click or page load that they are meant to affect.
 */
import type { Page } from '@playwright/test';
import type { ShopSettings } from '../platform/checkout/price-list.ts';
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
  guestWithPhone,
  passBasket,
  passCustomerData,
  payButton,
  payOutside,
} from './fixtures/ordering.ts';
import { endRoute, signIn } from './fixtures/steps.ts';
import { storedValues } from './fixtures/stored-values.ts';
import { expect, test, type Platform } from './fixtures/test.ts';

/**
 * The label goes on with the names of the methods behind it, so only its beginning is matched.
 * Both the card form and wallee are reached through this entry.
 */
const more = /^Weitere Zahlungsmöglichkeiten/;
/**
 * The start lies so far back that settings and order history are returned in full, not just what
 * changed lately.
 */
const since = { changes_since_ymd: 19000101, changes_since_hms: 0 };
/**
 * Eighteen digits, the length the form insists on. What the voucher is worth is set by each test,
 * as a balance or as a discount.
 */
const tenEuros = '100000000000000010';

/**
 * The text can stand on the page more than once, and Playwright refuses to check an ambiguous
 * locator, hence the last match.
 */
const failure = (page: Page) => page.getByText('Fehlgeschlagen', { exact: true }).last();
const overlay = (page: Page) => page.locator('overlayspinner');
const doubt = (page: Page) => page.locator('qd-unconfirmedorder');
const orderAnyway = (page: Page) => page.getByRole('button', { name: 'Trotzdem bestellen' });
const sums = (page: Page) => page.locator('qd-paymentsums');
const useVoucher = (page: Page) => page.getByRole('checkbox', { name: /^Gutschein verwenden/ });
/**
 * Turns each booked order into text such as "tr_cash Authorised". Comparing the whole list also
 * shows that no further order was booked.
 */
const outcomes = async (platform: Platform) =>
  (await platform.orders()).map(({ method, done }) => `${method} ${done}`);

/** A pizza and a cookie for pickup: 13,40 € with the tip. */
async function orderLunch(page: Page): Promise<void> {
  await fillBasket(page, [dish.pizza, dish.cookie]);
  await goToPayment(page);
}

/**
 * Has to start on the basket step. The visible pay button proves that the payment step has opened,
 * so callers can act at once.
 */
async function goToPayment(page: Page): Promise<void> {
  await passBasket(page);
  await passCustomerData(page);
  await expect(payButton(page)).toBeVisible();
}

async function reachPayment(page: Page): Promise<void> {
  await beginOrder(page, 1);
  await orderLunch(page);
}

/**
 * Opens an address that picks order type and location, and returns once the app has moved on to a
 * menu page. Filling the basket earlier would find no dishes.
 */
async function jumpTo(page: Page, address: string): Promise<void> {
  await page.goto(address);
  // On a busy machine the simulated phone needs half a minute for its first start.
  await expect(page).toHaveURL(/#\/menu(group|detail)/, { timeout: 60_000 });
}

async function reachPaymentOnPhone(page: Page, device: string): Promise<void> {
  // The time is fixed before the app loads, so that it reckons with Friday noon from its first
  // moment.
  await page.clock.setFixedTime(fridayNoon);
  await jumpTo(page, `app/?device=${device}&type=jump&ser=1&loc=4711`);
  await orderLunch(page);
}

/**
 * Only sends the code off with Enter. Whether it was accepted, refused or led to another step is
 * for the caller to check.
 */
async function enterCode(page: Page, code: string): Promise<void> {
  const field = page.getByRole('textbox', { name: /^Gutscheincode/ });
  await field.fill(code);
  await field.press('Enter');
}

/**
 * Does not wait for a result, because callers expect anything from thanks to a dialog. The click
 * itself waits until the button is enabled.
 */
async function payWith(page: Page, method: string | RegExp): Promise<void> {
  await chooseMethod(page, method);
  await payButton(page).click();
}

/**
 * Needs the open card form. The amount stands before the matched words on its button, so the same
 * helper serves any sum.
 */
async function payByCard(page: Page, number: string): Promise<void> {
  await page.getByRole('textbox', { name: 'Kartennummer' }).fill(number);
  await page.getByRole('button', { name: /mit Karte zahlen/ }).click();
}

/**
 * Calls the API past the page's own logic, which allows requests the page would not send. The HTTP
 * status is not checked; the parsed body is returned, and its `status` or `data` tells how the
 * call went.
 */
async function backend(page: Page, path: string, data: object, headers = {}) {
  return (await page.request.post(`api/${path}`, { data, headers })).json();
}

async function changeSettings(
  page: Page,
  platform: Platform,
  change: (settings: ShopSettings) => void,
) {
  // Reads the present settings, lets the caller alter the first record in place and stores the
  // whole list again, so that the other values stay as they were. It works before a page is open,
  // and callers use it before the page load that should see the change.
  const { settings } = (await backend(page, 'webshop/GetNewWebshopSettings2', since)).data;
  change(settings[0]);
  await platform.records(1013, settings);
}

const offerWallee = (page: Page, platform: Platform) =>
  changeSettings(page, platform, (settings) =>
    Object.assign(settings, { has_adyen: false, has_wallee: true }),
  );

test('a typed voucher pays a part, cash the rest, and the platform takes no wrong sum', async ({
  page,
  platform,
}) => {
  // 8 € of balance and 2 € of bonus together make the 10 € shown later.
  await platform.voucher(tenEuros, { balance: 8, balance_bonus: 2 });
  await reachPayment(page);
  // The tip of 0,60 € is added to 12,80 € and carries no VAT. The tax is contained in the price:
  // 12,80 × 7 / 107 gives 0,84.
  await expect(sums(page)).toHaveText(
    /Summe\s*12,80\s€\s*Trinkgeld\s*0,60\s€\s*Total\s*13,40\s€\s*MwSt\.\s+7% \( 12,80\s€ \)\s*0,84\s€/,
  );

  // Seventeen digits are refused by the form itself, which the empty request list proves. The next
  // code has the right length, so it takes the backend to turn it down.
  await enterCode(page, tenEuros.slice(1));
  await expect(page.getByText('Gutschein-Code muss eine 18-stellige Nummer sein')).toBeVisible();
  expect(await platform.requests('webvoucher/GetWebVoucherForLocation')).toEqual([]);
  await enterCode(page, '999999999999999999');
  await expect(page.getByText('Kein gültiger Gutschein konnte gefunden werden')).toBeVisible();
  await expectAccessible(page);

  await enterCode(page, tenEuros);
  await expect(useVoucher(page)).toHaveAccessibleName(/Nr\. 1\d+\) hat einen Wert von 10,00\s€/);
  // A voucher that covers only a part is offered but not used until the guest ticks it. After that
  // 13,40 − 10,00 leaves 3,40 €, and the button stays disabled until a method for this rest is
  // chosen.
  await expect(sums(page)).not.toContainText('Webgutschein');
  await useVoucher(page).check();
  await expect(sums(page)).toHaveText(/Webgutschein\s*-10,00\s€\s*Zu zahlender Betrag\s*3,40\s€/);
  await expect(payButton(page)).toBeDisabled();

  // An order that is handed over anew is still paid with the voucher.
  await page.getByRole('textbox', { name: /Anmerkungen/ }).fill('Bitte ohne Tüte');
  // The first button of the subheader leads one step back, to the customer data. Continuing from
  // there hands the order over again, now with the remark.
  await page.locator('qd-subheader').getByRole('button').first().click();
  await continueButton(page).click();
  await expect(useVoucher(page)).toBeChecked();
  await payWith(page, cash);
  await expectThanks(page);

  // The body that the page sent is checked here and then serves as the template for the altered
  // orders below.
  const [{ body }] = await platform.requests('checkout/MakeCashPayment');
  expect(body).toMatchObject({ data_json: 'null', ih_data: null, device: 'browser' });
  expect(body.order).toMatchObject({
    paymentAmount: 3.4,
    partialPaymentAmount: 10,
    partialpaymentInfo: tenEuros,
    comment: 'Bitte ohne Tüte',
  });

  // The voucher is spent by now, so sending the body unchanged is refused for that reason alone.
  // The other cases drop the voucher first, and so reach the check of the one sum they falsify.
  const plain = { paymentAmount: 13.4, partialPaymentAmount: 0, partialpaymentInfo: '' };
  const [pizza, cookie] = body.order.items;
  // Each complaint names the first sum that does not add up. A second pizza at 9,90 € lifts 12,80
  // to 22,70; a tip of 0,70 makes 13,50; without a voucher the full 13,40 has to be paid.
  for (const [change, complaint] of [
    [{}, 'No voucher of that number covers 10'],
    [{ ...plain, items: [{ ...pizza, count: 2 }, cookie] }, 'baseprice should be 22.7'],
    [{ ...plain, discountTotal: 1 }, 'discountTotal should be 0'],
    [{ ...plain, tip: 0.7 }, 'grossprice should be 13.5'],
    [{ ...plain, paymentAmount: 3.4 }, 'paymentAmount should be 13.4'],
    [
      { ...plain, vat: 0.9, vatStats: [{ percent: 7, assessedAmount: 12.8, vat: 0.9 }] },
      'VAT at 7',
    ],
  ] as const) {
    const order = { ...body.order, ...change };
    const { status } = await backend(page, 'checkout/MakeCashPayment', { ...body, order });
    expect(status).toContain(complaint);
  }
  // None of the refused calls has left an order behind, only the guest's own payment.
  expect(await outcomes(platform)).toEqual(['tr_cash Authorised']);
});

test('a customer’s voucher that covers all beats the tick, once, and cannot buy vouchers', async ({
  page,
  platform,
}) => {
  const formerCard = '444455556666777788';
  await platform.voucher(formerCard, { balance: 3 });
  // In this test the voucher is worth 20 €, enough for the whole lunch of 13,40 €, while the
  // former card with its 3 € is not.
  await platform.voucher(tenEuros, { balance: 10, balance_bonus: 10 });
  await platform.customer('mia@post.example', 'geheim123', {
    record: {
      fname: 'Mia',
      name: 'Brandt',
      telephone_mobile: '+491713920040',
      card_number: formerCard,
    },
  });
  await arriveOnFriday(page, 'webshop/');
  await signIn(page, 'mia@post.example', 'geheim123');
  await jumpTo(page, 'webshop/?type=jump&ser=1&loc=4711');
  await fillBasket(page, [dish.pizza, dish.cookie]);
  // On another device she replaces the card meanwhile.
  const [{ headers: mia }] = await platform.requests('account/GetUserInfo3');
  // The 3 € card is taken off before the 20 € voucher is put on, both with the authorization that
  // the page itself sent. The page is not told, so the payment step has to find out about the new
  // voucher by itself.
  for (const [change, web_voucher_number] of [
    ['Remove', formerCard],
    ['Set', tenEuros],
  ]) {
    const path = `webvoucher/${change}WebVoucher`;
    const authorization = mia['authorization'];
    const { data } = await backend(page, path, { web_voucher_number }, { authorization });
    expect(data.success).toBe(true);
  }
  await passBasket(page);
  await passCustomerData(page, {});
  // 20 € cover 13,40 €, so nothing is left to pay and the button is enabled before a method has
  // been chosen.
  await expect(sums(page)).toHaveText(/Zu zahlender Betrag\s*0,00\s€/);
  await expect(payButton(page)).toBeEnabled();

  await chooseMethod(page, 'PayPal');
  // The slow answer keeps the first request under way while the second click and the Enter key
  // arrive. PayPal is chosen, yet the order must go out as one voucher payment.
  await platform.answer('checkout/MakeWebvoucherPayment', { delay: 200 });
  await payButton(page).focus();
  await payButton(page).dblclick();
  await page.keyboard.press('Enter');
  await expectThanks(page);
  await expect(page.getByText(/1 Punkt/).first()).toBeVisible();
  expect(await outcomes(platform)).toEqual(['tr_webvoucher Authorised']);

  // 6,60 € are left on the voucher, but vouchers cannot be bought with it: the sums end with the
  // total of 25,00 €, with no deduction after it.
  await jumpTo(page, 'webshop/?type=jump&ser=8&loc=4711');
  await page.goto(`webshop/#/menudetail/-1/${dish.voucher}/4711`);
  await page.getByRole('button', { name: /^In den Warenkorb 25,00/ }).click();
  await page.getByRole('button', { name: /^Warenkorb, 1/ }).click();
  await passBasket(page);
  await passCustomerData(page, {});
  await expect(sums(page)).toHaveText(/Total\s*25,00\s€$/);
  await payOutside(page);
  await expectThanks(page);
  expect((await platform.orders())[1].order).toMatchObject({ paymentAmount: 25 });

  // The same order as credit for the customer's own voucher.
  const [{ body, headers }] = await platform.requests('checkout/MakePayPalPayment');
  const asCustomer = (path: string, data: object) =>
    backend(page, path, data, { authorization: headers['authorization'] });
  body.order.items[0].usingtype = -4;
  const data_json = JSON.stringify({ paymentMethod: { type: 'applepay' } });
  await asCustomer('checkout/MakeAdyenPayment', { ...body, data_json });
  // An array has to match in length too, so the history holds exactly these three orders.
  expect((await asCustomer('webshop/GetOrderHistory', since)).data.orders).toMatchObject([
    { payment_amount: 13.4, payment_method: 1001 },
    { payment_amount: 25, payment_method: 52 },
    { items: [{ name: 'Aufladung Guthaben' }] },
  ]);
  const lookUp = { web_voucher_number: tenEuros, location: 4711 };
  const { data } = await asCustomer('webvoucher/GetWebVoucherForLocation', lookUp);
  // The lunch used up the bonus of 10 first and then 3,40 of the balance, which left 6,60. The
  // top-up of 25 makes 31,60, and the bonus stays at 0.
  expect(data).toMatchObject({ balance: 31.6, balance_bonus: 0 });
});

test('a typed voucher’s discount is charged as long as the basket shows it', async ({
  page,
  platform,
}) => {
  await platform.voucher(tenEuros, { discount_bonus: 10 });
  await reachPayment(page);
  await enterCode(page, tenEuros);
  await expect(useVoucher(page)).toHaveAccessibleName(/Rabatt/);
  // The discount is a tenth of the dishes, not of the tip: 12,80 gives 1,28, and 13,40 − 1,28 is
  // 12,12.
  await expect(sums(page)).toHaveText(/Rabatt\s*1,28\s€.*Total\s*12,12\s€/);
  const back = page.locator('qd-subheader').getByRole('button').first();
  // Two steps back, over the customer data to the basket. The locator is looked up anew for each
  // click, so it finds the button of the step then shown. The basket still shows the lower sum,
  // and that is what must be charged.
  await back.click();
  await back.click();
  await expect(continueButton(page)).toContainText('12,12 €');
  await goToPayment(page);
  await expect(sums(page)).toHaveText(/Total\s*12,12\s€/);

  await page.goto('webshop/#/menugroup');
  // Makes sure that the payment step has been left before the next address is opened. On this way
  // round the basket shows 13,40 € again, so the code has to be typed once more before the
  // discount counts.
  await expect(payButton(page)).toBeHidden();
  await page.goto('webshop/#/webshop');
  await expect(continueButton(page)).toContainText('13,40 €');
  await goToPayment(page);
  await enterCode(page, tenEuros);
  await expect(sums(page)).toHaveText(/Total\s*12,12\s€/);
  await payWith(page, cash);
  await expectThanks(page);
  expect((await platform.orders())[0].order).toMatchObject({
    discountTotal: 1.28,
    paymentAmount: 12.12,
    partialpaymentInfo: tenEuros,
  });
});

test('a typed voucher whose discount undercuts the minimum leads back to the basket', async ({
  page,
  platform,
}) => {
  // The location is copied with a single delivery area whose minimum is 13 €. The dishes reach it
  // at full price and miss it once a tenth is taken off.
  const [altstadt] = demoCompany(platform.address).find(({ type }) => type === 4)!.records;
  const area = { zip: '78462', city: 'Konstanz', minimum_order_value: 13, delivery_fee: 2.5 };
  await platform.records(4, [{ ...altstadt, delivery_areas: [area] }]);
  await platform.voucher(tenEuros, { discount_bonus: 10 });
  await arriveOnFriday(page, 'webshop/');
  await chooseDelivery(page);
  await fillBasket(page, [dish.pizza, dish.cookie]);
  await passBasket(page);
  await passCustomerData(page, { ...guestWithPhone, Straße: 'Seestraße 1' });
  await enterCode(page, tenEuros);
  // Typing the code on the payment step throws the guest back to the basket, with a message and a
  // blocked button, because the order can no longer be delivered as it stands.
  await expectStep(page, 'Warenkorb');
  await expect(page.getByText('Dein Warenkorb hat sich geändert')).toBeVisible();
  await expect(continueButton(page)).toBeDisabled();

  // One more of the first dish lifts the sum over the minimum. Customer data and voucher are both
  // kept: nothing is typed again, and the order still carries a discount, now 2,38 € on 23,80 €.
  await page.getByRole('button', { name: 'Mehr' }).first().click();
  await continueButton(page).click();
  await expectStep(page, 'Kundendaten');
  await continueButton(page).click();
  await payWith(page, cash);
  await expectThanks(page);
  expect((await platform.orders())[0].order).toMatchObject({ discountTotal: 2.38 });
});

test('no failure orders twice or leaves the guest without a way on', async ({ page, platform }) => {
  // Invoice has to be allowed before the shop loads, because the last payment of this test uses
  // it.
  await changeSettings(
    page,
    platform,
    ({ ordertypes }) => (ordertypes[0]['use_accounting'] = true),
  );
  await beginOrder(page, 1);
  await fillBasket(page, [dish.pizza, dish.cookie]);
  await passBasket(page);
  // Set just before the payment step opens and asks for its methods. The prepared failure is used
  // up by that one request, so the retry succeeds.
  await platform.answer('checkout/GetPaymentMethods', { status: 500, body: { code: 500 } });
  await passCustomerData(page);
  await expect(failure(page)).toBeVisible();
  await page.getByRole('button', { name: 'Erneut versuchen' }).click();

  // A refusal with a code is a clear answer: the order was not taken, so the dialog says so and no
  // doubt remains.
  await platform.answer('checkout/MakeCashlessPayment', { status: 409, body: { code: 409 } });
  await payWith(page, /Bargeldlos/);
  await expect(page.getByRole('dialog', { name: 'Entschuldigung...' })).toHaveAccessibleDescription(
    /^Der Bestellvorgang konnte nicht/,
  );
  await page.getByRole('dialog').getByRole('button').click();

  // No payment call without an answer is followed by the general advice to try again.
  await expect(failure(page)).toBeHidden();
  await page.route('**/MakePayPalPayment', (route) => route.abort(), { times: 1 });
  await payWith(page, 'PayPal');
  await expect(failure(page)).toBeVisible();
  // The message goes away by itself. Waiting for that matters, because the next failure could
  // otherwise be "seen" in the old message.
  await expect(failure(page)).toBeHidden();
  await expect(page.getByRole('dialog')).toHaveCount(0);

  // The action sends the browser to an address that the shop does not follow. The guest gets the
  // failure message, and the spinner must be gone so that the page can be used again.
  const action = { done: 'DoAction', order_id: '1', action_json: '{"url":"http://127.9.9.9/"}' };
  await platform.answer('checkout/MakePayPalPayment', { body: { data: action } });
  await payWith(page, 'PayPal');
  await expect(failure(page)).toBeVisible();
  await expect(overlay(page)).toHaveCount(0);

  // The backend takes the order, and its answer is lost.
  await expect(doubt(page)).toBeEmpty();
  // The request is passed on first and its answer thrown away afterwards, so the order is booked
  // while the page sees only a broken connection.
  await page.route('**/MakeCashlessPayment', (route) => route.fetch().then(() => route.abort()));
  await payWith(page, /Bargeldlos/);
  await expect(page.getByRole('dialog')).toContainText('vielleicht schon angekommen');
  await page.getByRole('dialog').getByRole('button').click();
  // The second click sends nothing but asks first. The guest declines and gets a notice with the
  // sum and ways to check; one order is booked, and both dishes are still in the stored basket.
  await payButton(page).click();
  await expect(orderAnyway(page)).toBeVisible();
  await expectAccessible(page);
  await page.getByRole('button', { name: 'Erst nachsehen' }).click();
  await expect(doubt(page)).toHaveText(/über 13,40\s€ wurde abgeschickt.*E-Mail.*Altstadt an.*\d/);
  expect(await outcomes(platform)).toEqual(['tr_cashless Authorised']);
  expect(await storedValues(page)).toHaveProperty('WebshopBasket.shippingCartItems.length', 2);

  // The guest has lingered; paying again is on purpose.
  await page.clock.setFixedTime(new Date('2026-12-18T14:07:00+01:00'));
  await payWith(page, 'Auf Rechnung');
  await orderAnyway(page).click();
  // At 14:07 the chosen time has passed, so a new one is asked for even after the guest insisted.
  // The order then carries 14:30.
  await page.locator('qd-setnewordertimedialog').getByRole('button', { name: 'Weiter' }).click();
  await expectThanks(page);
  // The first order is the one whose answer was lost. Nothing may follow the second.
  const [, { method, order }, ...others] = await platform.orders();
  expect([method, others]).toEqual(['tr_mpa', []]);
  expect(order).toMatchObject({ wantedHandoverDate: -20261218, wantedHandoverTime: 143000 });
});

test('an order that may have arrived is asked about, also after a refusal', async ({
  page,
  platform,
}) => {
  await reachPayment(page);
  // The backend books the order and then breaks down, so that only its server answers.
  await page.route(
    '**/MakeCashPayment',
    async (route) => {
      // The order has to be booked before the error is returned. An HTML page with status 500
      // leaves open what became of the order, unlike the 409 with a code further down. The route
      // serves one request, so the second attempt meets the prepared refusal.
      await route.fetch();
      await route.fulfill({ status: 500, contentType: 'text/html', body: '<h1>Server Error</h1>' });
    },
    { times: 1 },
  );
  await payWith(page, cash);
  await expect(page.getByRole('dialog')).toContainText('vielleicht schon angekommen');
  await page.getByRole('dialog').getByRole('button').click();

  await platform.answer('checkout/MakeCashPayment', { status: 409, body: { code: 409 } });
  await payButton(page).click();
  await orderAnyway(page).click();
  await expect(page.getByRole('dialog')).toContainText('Der Bestellvorgang konnte nicht');
  await page.getByRole('dialog').getByRole('button').click();
  // The refusal concerns only the second attempt. The first order may still have arrived, so its
  // notice has to survive.
  await expect(doubt(page)).toContainText('über 13,40');
  expect(await outcomes(platform)).toEqual(['tr_cash Authorised']);
});

test('code that was cut off by a lost connection costs neither the basket nor the result', async ({
  page,
}) => {
  await beginOrder(page, 1);
  let cutOff = '';
  // Looks into each script chunk that is loaded from now on and cuts off the one with the result
  // page, but only once. Its address is kept to recognise a second request.
  await page.route('**/chunk-*.js', async (route) => {
    const response = await route.fetch();
    const isResult = (await response.text()).includes('qd-orderresult');
    if (isResult && !cutOff) {
      cutOff = response.url();
      await route.abort();
    } else {
      await route.fulfill({ response });
    }
  });
  await fillBasket(page, [dish.pizza, dish.cookie]);
  // The chunk is fetched while the guest is still choosing dishes. The route is lifted only after
  // the loss has happened, so that a later attempt gets through.
  await expect.poll(() => cutOff).not.toBe('');
  await endRoute(page, '**/chunk-*.js');

  // The wait starts together with the click, otherwise a quick request could be missed. Either the
  // lost file is asked for again or the page is loaded anew; both count as a recovery.
  const [request] = await Promise.all([
    page.waitForRequest((sent) => sent.isNavigationRequest() || sent.url() === cutOff),
    passBasket(page),
  ]);
  // Where the browser does not ask for that file again, the page is loaded anew.
  if (request.isNavigationRequest()) {
    await expectStep(page, 'Warenkorb');
    await expect(continueButton(page)).toContainText('13,40 €');
    await passBasket(page);
  }
  await passCustomerData(page);
  await payWith(page, cash);
  await expectThanks(page);
});

test('a basket that one tab is paying cannot be paid in another', async ({
  page,
  context,
  platform,
}) => {
  await reachPayment(page);
  // A page of the same context shares the stored basket with the first tab, so it can open the
  // basket step directly.
  const other = await context.newPage();
  await other.clock.setFixedTime(fridayNoon);
  await other.goto('webshop/#/webshop');
  await goToPayment(other);
  await chooseMethod(other, cash);

  let answer = () => {};
  // The promise hands out its `resolve` as `answer`. Until that is called, the first tab's payment
  // stays on its way.
  const held = new Promise<void>((resolve) => (answer = resolve));
  await page.route('**/MakeCashPayment', (route) => held.then(() => route.continue()));
  const sent = page.waitForRequest('**/MakeCashPayment');
  await payWith(page, cash);
  // Only now is the first payment certain to be under way. The second tab asks before ordering,
  // and even a guest who insists gets a failure instead of a second order.
  await sent;
  await payButton(other).click();
  await orderAnyway(other).click();
  await expect(failure(other)).toBeVisible();

  answer();
  await expectThanks(page);
  // Once the first tab is done, the other one leaves the payment step and keeps no notice, as its
  // basket has been paid for.
  await expect(payButton(other)).toBeHidden();
  await expect(doubt(other)).toBeEmpty();
  expect(await outcomes(platform)).toEqual(['tr_cash Authorised']);
});

test('wallee: a foreign script stays out, a closed page can be opened again', async ({
  page,
  platform,
}) => {
  await offerWallee(page, platform);
  await reachPayment(page);
  const scripts: string[] = [];
  // Records each attempt to reach the foreign host before stopping it. An empty list therefore
  // proves that the script was not even asked for.
  await page.route('https://foreign.example/**', (route) => {
    scripts.push(route.request().url());
    return route.abort();
  });
  const action_json = '{"javascript_url":"https://foreign.example/pay.js"}';
  await platform.answer('checkout/PrepareWalleeCompletion', {
    body: { data: { done: 'DoAction', order_id: '1', action_json } },
  });
  await payWith(page, more);
  await expect(failure(page)).toBeVisible();
  await expect(overlay(page)).toHaveCount(0);
  expect(scripts).toEqual([]);

  await payButton(page).click();
  await page.getByRole('button', { name: 'Abbrechen' }).click();
  // After the cancelled page the step asks for its payment methods anew. Paying again before this
  // third request could hit a button that is about to be replaced.
  await expect.poll(() => platform.requests('checkout/GetPaymentMethods')).toHaveLength(3);
  await payButton(page).click();
  await page.getByRole('button', { name: /13,40\s€ zahlen/ }).click();
  await expectThanks(page);
  expect(await outcomes(platform)).toEqual(['wallee Cancelled', 'wallee Authorised']);
});

test('the drop-in follows the voucher, refuses an unknown brand and carries out a challenge', async ({
  page,
  platform,
}) => {
  await platform.voucher(tenEuros, { balance: 10 });
  await reachPayment(page);
  await enterCode(page, tenEuros);
  await useVoucher(page).check();
  // The direct child of the container is the mounted form. The amount on its button shows for
  // which sum it was made.
  const form = page.locator('#dropin-container > *');
  await expect(form).toContainText(/3,40\s€ mit Karte/);

  // The answer for the ticked box comes after that for the unticked one.
  await useVoucher(page).uncheck();
  await expect(form).toContainText(/13,40\s€ mit Karte/);
  // Only the request for the ticked box is slowed down. Unticking then gets its answer sooner, and
  // the late one for 3,40 € has to be ignored.
  await platform.answer('checkout/GetPaymentMethods', { delay: 250 });
  const sent = page.waitForRequest('**/GetPaymentMethods');
  await useVoucher(page).press('Space');
  await sent;
  await useVoucher(page).press('Space');
  await expect(overlay(page)).toHaveCount(0);
  // A list with one pattern demands exactly one form, so a second one left beside it would fail
  // here. The origin key is fetched once and serves the later forms too.
  await expect(form).toHaveText([/13,40\s€ mit Karte/]);
  expect(await platform.requests('checkout/GenerateOriginKey')).toHaveLength(1);

  await payWith(page, /Visa Mastercard Sofort Apple Pay/);
  await expect(page.locator('qd-checkout .drop-in')).toBeFocused();
  await expect(payButton(page)).toBeHidden();
  await expectAccessible(page);
  // The brand is turned down in the page, and no payment request leaves it. The form stays usable
  // for the next card.
  await payByCard(page, '9111 1111 1111 1111');
  await expect(page.getByRole('heading', { name: 'Nicht unterstützer Kartentyp' })).toBeVisible();
  await page.getByRole('dialog').getByRole('button', { name: 'Zurück' }).click();
  expect(await platform.requests('checkout/MakeAdyenPayment')).toEqual([]);

  await payByCard(page, '4000 0000 0000 3220');
  const confirmation = page.getByRole('button', { name: 'Zahlung bestätigen' });
  await expect(confirmation).toBeVisible();
  // What is under way is finished first, whatever the restaurant changes.
  const [altstadt] = demoCompany(platform.address).find(({ type }) => type === 4)!.records;
  await platform.records(4, [{ ...altstadt, service_pickup: false }]);
  // The wait is set up before the page is told that it is visible again, which makes it read the
  // locations. The short pause gives it time to act on them, since there is nothing on screen to
  // wait for when it rightly stays put.
  const read = page.waitForEvent('requestfinished', (request) =>
    request.url().endsWith('/GetNewLocations2'),
  );
  await page.clock.setFixedTime(new Date('2026-12-18T13:37:00+01:00'));
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await read;
  await page.waitForTimeout(500);
  await confirmation.click();
  await expectThanks(page);
  const [{ body }] = await platform.requests('checkout/MakeAdyenPayment');
  expect(JSON.parse(body.data_json).paymentMethod.brand).toBe('visa');
  expect(await outcomes(platform)).toEqual(['adyen Authorised']);
});

test('a card form that failed to load can be loaded again, and asks for a time that has not passed', async ({
  page,
  platform,
}) => {
  // With the direct methods off in each order type, the card form is the only way to pay. If its
  // script fails to load, nothing is left to choose.
  await changeSettings(page, platform, ({ ordertypes }) => {
    const direct = { use_cash: false, use_cashless: false, use_paypal: false };
    ordertypes.forEach((ordertype) => Object.assign(ordertype, direct));
  });
  await page.route('**/pay/drop-in.js', (route) => route.abort());
  await reachPayment(page);
  await expect(page.getByText('Zurzeit ist keine Zahlungsart verfügbar')).toBeVisible();
  await endRoute(page, '**/pay/drop-in.js');
  await page.getByRole('button', { name: 'Erneut versuchen' }).click();

  await payWith(page, more);
  // The time runs out while the form is already open. The new time is asked for after the card has
  // been entered, and the payment then goes through with 14:30.
  await page.clock.setFixedTime(new Date('2026-12-18T14:07:00+01:00'));
  await payByCard(page, '4111 1111 1111 1111');
  await page.locator('qd-setnewordertimedialog').getByRole('button', { name: 'Weiter' }).click();
  await expectThanks(page);
  const [{ method, order }] = await platform.orders();
  expect(method).toBe('adyen');
  expect(order).toMatchObject({ wantedHandoverDate: -20261218, wantedHandoverTime: 143000 });
});

test('a card whose answer cannot be acted on is not offered a second time', async ({
  page,
  platform,
}) => {
  await reachPayment(page);
  await payWith(page, more);
  // The answer asks for a further step, but its content is not JSON. The payment has perhaps
  // begun, so the page warns and asks before another attempt instead of reporting a plain failure.
  await platform.answer('checkout/MakeAdyenPayment', {
    body: { data: { done: 'DoAction', order_id: '1', action_json: '<html>' } },
  });
  await payByCard(page, '4111 1111 1111 1111');
  await expect(page.getByRole('dialog')).toContainText('vielleicht schon angekommen');
  await page.getByRole('dialog').getByRole('button').click();
  await payButton(page).click();
  await expect(orderAnyway(page)).toBeVisible();

  // A browser can bring the step back from its page cache, after the guest has paid elsewhere.
  await page.evaluate(() =>
    dispatchEvent(new PageTransitionEvent('pageshow', { persisted: true })),
  );
  // The hand-made event is marked as persisted, as for a page restored from that cache. The step
  // must then give way to the basket rather than stay open in its old state.
  await expectStep(page, 'Warenkorb');
});

test('a refused card keeps the basket, and Apple Pay has the backend vouch for the shop', async ({
  page,
  platform,
}) => {
  await reachPayment(page);
  await payWith(page, more);
  await payByCard(page, '5000 0000 0000 0002');
  // A refusal is a final result with a page of its own. The basket outlives it, so the guest can
  // go through the steps again.
  await page.getByRole('button', { name: 'Zurück zum Check-Out' }).click();
  await expectStep(page, 'Warenkorb');
  await goToPayment(page);
  await payWith(page, more);

  // The wallet needs a session from the backend before it can pay. The first request for it fails
  // and leaves no order; tapping again asks a second time, and that request is the one checked
  // below.
  await platform.answer('checkout/GenerateApplePaySession', { status: 500, body: { code: 500 } });
  await page.getByRole('button', { name: 'Apple Pay' }).click();
  await expect(failure(page)).toBeVisible();
  await page.getByRole('button', { name: 'Apple Pay' }).click();
  await expectThanks(page);
  expect((await platform.requests('checkout/GenerateApplePaySession'))[1].body).toEqual({
    location: 4711,
    validation_url: 'https://wallet.example/paymentservices/startSession',
  });
  expect(await outcomes(platform)).toEqual(['adyen Refused', 'adyen Authorised']);
});

test('the provider’s own drop-in is mounted, replaced, submits and follows a redirect', async ({
  page,
  platform,
}) => {
  // Keeps the provider's library from calling its own servers, so that the test depends on nothing
  // but the local platform.
  await page.route(
    (url) => !url.href.startsWith(platform.address),
    (route) => route.abort(),
  );
  // Script and style sheet come from the installed package, in place of the simple form the other
  // tests use.
  for (const kind of ['js', 'css']) {
    await page.route(`**/pay/drop-in.${kind}`, (route) =>
      route.fulfill({ path: `node_modules/@adyen/adyen-web/dist/adyen.${kind}` }),
    );
  }
  await platform.voucher(tenEuros, { balance: 10 });
  await reachPayment(page);
  await enterCode(page, tenEuros);
  await useVoucher(page).check();
  await payWith(page, more);
  // Ticking the voucher changed the sum, so the form was made anew. Just one may remain.
  await expect(page.locator('.adyen-checkout__dropin')).toHaveCount(1);

  // Its failure view has no button of its own.
  await platform.answer('checkout/MakeAdyenPayment', { status: 500, body: { code: 500 } });
  const payBySofort = async () => {
    const method = page.locator('.adyen-checkout__payment-method--directEbanking');
    await method.click();
    await method.locator('.adyen-checkout__button--pay').click();
  };
  await payBySofort();
  await page.getByRole('dialog').getByRole('button').click();
  // Going back and pressing the pay button again brings up a fresh form. The method is still
  // chosen, and the voucher still counts, as the 3,40 € on the next page show.
  await page.locator('qd-subheader').getByRole('button').first().click();
  await payButton(page).click();

  await payBySofort();
  await expect(page.getByText(/bittet um 3,40\s€/)).toBeVisible();
  await page.getByRole('link', { name: 'Bezahlen' }).click();
  await expectThanks(page);
  expect(await outcomes(platform)).toEqual(['adyen Authorised']);
});

/** Taps something that opens the phone's browser, and a link on the page there. */
async function inPhoneBrowser(page: Page, open: () => Promise<void>, link: string): Promise<void> {
  // The new page is awaited together with the tap, as it could open before a later wait began. The
  // text on the last page shows that the app has been called back, so the browser page can be
  // closed.
  const [outside] = await Promise.all([page.context().waitForEvent('page'), open()]);
  await outside.getByRole('link', { name: link, exact: true }).click();
  await expect(outside.getByText('In der App geht es weiter.')).toBeVisible();
  await outside.close();
}

test('on a phone PayPal leads back by a link, also into an app that was closed', async ({
  page,
  context,
  platform,
}) => {
  await reachPaymentOnPhone(page, 'android');
  // Returning without having paid counts as a failure, and the first order keeps its state
  // "DoAction" to the end.
  await inPhoneBrowser(page, () => payWith(page, 'PayPal'), 'Zurück zum Shop');
  await expect(failure(page)).toBeVisible();

  const [payPal] = await Promise.all([context.waitForEvent('page'), payButton(page).click()]);
  // The address without its route starts the app afresh. The payment is made while the app is
  // gone, and on its return it has to find the result by itself.
  const app = page.url().split('#')[0];
  await page.goto('about:blank');
  await payPal.getByRole('link', { name: 'Bezahlen' }).click();
  await expect(payPal.getByText('In der App geht es weiter.')).toBeVisible();
  await page.goto(app);
  await expectThanks(page);

  const [{ body }] = await platform.requests('checkout/MakePayPalPayment');
  expect(body).toMatchObject({ device: 'android', channel: 'Android', return_url: '' });
  expect(await outcomes(platform)).toEqual(['tr_paypal DoAction', 'tr_paypal Authorised']);
});

test('a payment that was given up can still be made, and costs a later basket nothing', async ({
  page,
  platform,
}) => {
  await reachPayment(page);
  await payWith(page, 'PayPal');
  const payLink = page.getByRole('link', { name: 'Bezahlen', exact: true });
  await expect(payLink).toBeVisible();
  // The address of the payment page is kept, so that it can be opened again after the guest has
  // paid in cash and begun another basket.
  const payPal = page.url();
  await page.getByRole('link', { name: 'Zurück zum Shop' }).click();
  await expect(failure(page)).toBeVisible();
  await page.goto('webshop/#/webshop');
  await goToPayment(page);
  await payWith(page, cash);
  await expectThanks(page);

  await jumpTo(page, 'webshop/?type=jump&ser=1&loc=4711');
  await fillBasket(page, [dish.pizza]);
  await page.goto(payPal);
  await payLink.click();
  await expectThanks(page);
  await expect(page.locator('qd-orderresult')).toContainText('(Nr. 71001)');
  // The late payment settles the old order only. The new basket with its one pizza must not be
  // emptied by it.
  await expect(page.getByRole('button', { name: 'Warenkorb, 1' })).toBeVisible();
  expect(await outcomes(platform)).toEqual(['tr_paypal Authorised', 'tr_cash Authorised']);
});

test('a phone has a drop-in of its own, and wallee’s page leads back by a link', async ({
  page,
  platform,
}) => {
  await reachPaymentOnPhone(page, 'ios');
  await payWith(page, more);
  // Closing the form leaves the method chosen, so the pay button alone opens it again. The same
  // holds after the unknown card brand.
  await page.getByRole('button', { name: 'Abbrechen' }).click();
  await payButton(page).click();
  await payByCard(page, '9111 1111 1111 1111');
  await page.getByRole('dialog').getByRole('button', { name: 'Zurück' }).click();

  await payButton(page).click();
  const paySofort = () => page.getByRole('button', { name: 'Sofort' }).click();
  await inPhoneBrowser(page, paySofort, 'Bezahlen');
  await expectThanks(page);
  await expect(page.getByRole('dialog')).toHaveCount(0);
  // Until then a restart would show the thanks once more.
  await expect(overlay(page)).toHaveCount(0);

  // The change reaches the app with the jump that follows, which loads it anew.
  await offerWallee(page, platform);
  await jumpTo(page, 'app/?type=jump&ser=1&loc=4711');
  await orderLunch(page);
  await payWith(page, more);
  await page.getByRole('button', { name: /13,40\s€ zahlen/ }).click();
  await expectThanks(page);
  await expect(overlay(page)).toHaveCount(0);
  expect(await outcomes(platform)).toEqual(['adyen Authorised', 'wallee Authorised']);
});
