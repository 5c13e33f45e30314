/*
 * Drives the app in a browser page while the `platform` fixture plays the phone around it:
 * network, back key, position and the links that open the app or reach it while it runs. The tests
 * then judge by what the screen shows and by the requests, orders and tables that the fixtures
 * recorded. Going to `about:blank` and loading `app/` again plays a closed app, so whatever
 * survives that must have been kept outside the memory of the page. Tests that order fix the clock
 * before the first load, because the app reads the time from then on.
 */
import { expectAccessible } from './fixtures/accessibility.ts';
import {
  chooseMethod,
  dish,
  expectThanks,
  fillBasket,
  fridayNoon,
  passBasket,
  passCustomerData,
  payButton,
  payCash,
} from './fixtures/ordering.ts';
import { quietTableCode, tableBadge, tableCode, test as tableTest } from './fixtures/table.ts';
import { expect, test } from './fixtures/test.ts';

/**
 * Takes `news/GetNewNews` but not a path with `/GetNewVersion`, which may be asked for repeatedly
 * without breaking the rule on lists.
 */
const isList = (path: string) => /\/GetNew(?!Version)/.test(path);

test('a phone registers once and stays signed in when the app starts again', async ({
  page,
  platform,
}) => {
  // Asks the fixture anew at each call, so `expect.poll` can repeat it until the requests have
  // come in.
  const sent = async (path: string) => (await platform.requests(path)).map(({ body }) => body);

  await page.goto('app/?device=android');
  // The complete synchronisation asks for these last.
  await expect.poll(() => sent('webshop/GetOrderHistory')).not.toHaveLength(0);
  // The array must match in length too, so a second registration would fail here even with the
  // same content.
  expect(await sent('account/GetDeviceToken')).toEqual([
    expect.objectContaining({ platform: 'Android', version: '15' }),
  ]);
  const lists = (await platform.requests('')).map(({ path }) => path).filter(isList);
  // A set drops repeats: a, b, a would shrink to a, b and no longer equal the list. The line thus
  // holds only if no list was asked for twice.
  expect(lists).toEqual([...new Set(lists)]);
  // The build brings the news, so only what has changed since is asked for.
  expect((await sent('news/GetNewNews'))[0].changes_since_ymd).toBeGreaterThan(19000101);

  await page.reload();
  // The date is text here, while the news request above carries a number, and the comparison tells
  // the two apart. Waiting for this request also gives the restarted app time to register again,
  // if it were to; the counts below would otherwise be read too early.
  const signInCheck = expect.objectContaining({ changes_since_ymd: '20300101' });
  await expect.poll(() => sent('like/GetNewLikes')).toContainEqual(signInCheck);
  // The record spans both loads, so one request in total means that the reload used what the first
  // start had stored.
  expect(await sent('account/GetDeviceToken')).toHaveLength(1);
  expect(await sent('account/SignInAnonymous')).toHaveLength(1);
});

test('a phone that starts without network shows what it has on board, and that alone', async ({
  page,
  platform,
}) => {
  // The network is off before the first load, so no earlier answer can have filled the screen.
  await platform.device({ device: 'android', online: false });
  await page.goto('app/');
  await expect(page.getByText('Keine Verbindung')).toBeVisible();
  await expect(page.getByText('Gutscheine')).toBeVisible();
  // A count of zero passes at once on a screen that is still empty. The two visible texts above
  // must therefore come first.
  await expect(page.getByText('Fehlgeschlagen')).toHaveCount(0);
  await expect(page.getByRole('dialog')).toHaveCount(0);
});

test('a guest orders on the phone, and loses nothing to a tunnel or a closed app', async ({
  page,
  platform,
}) => {
  const button = (name: string) => page.getByRole('button', { name });
  const link = (name: string) => page.getByRole('link', { name });
  const position = { latitude: 47.6633, longitude: 9.175 };
  await platform.device({ device: 'android', position });
  await page.clock.setFixedTime(fridayNoon);
  await page.goto('app/');
  await link('Standorte').click();
  // The `s` flag lets the dot run across line breaks between the name and the distance. Looking at
  // the first card checks the order as well: the place near the given position leads.
  await expect(page.locator('qd-locationcard').first()).toContainText(/Altstadt.*< 1 km/s);
  await link('Brivola Altstadt').click();
  await page.getByRole('tab', { name: 'Bestellen' }).click();
  await button('Abholen').click();
  await link('Desserts').click();
  await button('Schokocookie: In den Warenkorb').click();
  await expect(link('Warenkorb ansehen')).toContainText('2,90 €');

  await button('Standort wählen').click();
  await expect(page.getByRole('dialog')).toContainText('Hussenstraße 12');
  await expectAccessible(page);
  // The first back closes only the dialog, the second leaves the desserts for the menu groups.
  // Waiting for the dialog to go keeps the second press from arriving too early.
  await platform.device({ back: true });
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await platform.device({ back: true });
  await expect(page).toHaveURL(/#\/menugroup$/);

  await platform.device({ online: false });
  await expect(page.getByText('Keine Verbindung')).toBeVisible();
  // This group has not been opened before in the test, so its dishes must already be on board when
  // the network fails.
  await link('Bowls & Salate').click();
  await expect(link('Falafel-Bowl')).toBeVisible();
  await platform.device({ online: true });
  await expect(page.getByText('Keine Verbindung')).toBeHidden();

  await page.goto('about:blank');
  await page.goto('app/');
  await button('Warenkorb, 1').click();
  await passBasket(page);
  await passCustomerData(page);
  await payCash(page);
  // Exactly one order with exactly one line, whatever the line holds: the tunnel and the restart
  // have neither lost nor doubled anything.
  expect(await platform.orders()).toMatchObject([{ done: 'Authorised', lines: [{}] }]);
  await expect(button('Warenkorb, 1')).toHaveCount(0);
});

test('a payment’s result reaches the phone, past a tunnel, a closed app and old links', async ({
  page,
  context,
  platform,
}) => {
  const tableLink = 'quendo4711://type=QRcodescanner&QRcode=B1112';
  // Orders a pizza and stops at the open PayPal page. The function it returns completes the
  // payment there, so a test can cut the network or close the app in between.
  const payByPayPal = async () => {
    await page.goto('app/?type=jump&ser=1&loc=4711');
    await expect(page).toHaveURL(/#\/menugroup$/);
    await fillBasket(page, [dish.pizza]);
    await passBasket(page);
    await passCustomerData(page);
    await chooseMethod(page, 'PayPal');
    // The wait for the new window starts before the click; the other way round, the window could
    // open unnoticed.
    const [payPal] = await Promise.all([context.waitForEvent('page'), payButton(page).click()]);
    return async () => {
      await payPal.getByRole('link', { name: 'Bezahlen' }).click();
      await expect(payPal.getByText('In der App geht es weiter.')).toBeVisible();
    };
  };
  const restart = async () => {
    await page.goto('about:blank');
    await page.goto('app/');
  };
  await platform.device({ device: 'android' });
  await page.clock.setFixedTime(fridayNoon);

  const finishFirst = await payByPayPal();
  // The payment succeeds in its own window while the app cannot ask for the result, hence the
  // dialog with "vielleicht". Once the network is back, the thanks must appear without another
  // tap.
  await platform.device({ online: false });
  await finishFirst();
  await expect(page.getByRole('dialog')).toContainText('vielleicht schon angekommen');
  await platform.device({ online: true });
  await expectThanks(page);
  await expect(page.getByRole('dialog')).toHaveCount(0);

  // The first recorded request belongs to the first payment, which is settled by now. Its token
  // makes a link to an old payment, and `payByPayPal` must still reach the menu when the app
  // starts with it.
  const [{ body }] = await platform.requests('checkout/GetStoredCheckoutPaymentModel');
  const oldPayment = new URLSearchParams({ type: 'checkout', token: body.token, outside: 'true' });
  await platform.device({ startLink: `quendo4711://${oldPayment}` });
  const finishSecond = await payByPayPal();
  await page.goto('about:blank');
  // An answer scripted without `times` serves one request. The app thus finds the payment
  // unconfirmed at this start and can learn the real result at a later one.
  await platform.answer('checkout/GetStoredCheckoutPaymentModel', {
    body: { data: { done: 'Pending' } },
  });
  await finishSecond();
  await page.goto('app/');
  await expect(page.getByText('Deine Zahlung ist noch nicht bestätigt')).toBeVisible();

  // The start link now names a table, yet the outstanding payment comes first and the thanks are
  // shown. Only the second restart, with the same link, leads to the table.
  await platform.device({ startLink: tableLink });
  await restart();
  await expectThanks(page);
  await page.getByRole('button', { name: 'Zum Startbildschirm' }).click();
  await expect(page.getByText('Gutscheine')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Warenkorb, 1' })).toHaveCount(0);
  await restart();
  await expect(page.getByRole('button', { name: /^Für mich bestellen/ })).toBeVisible();
  expect(await platform.orders()).toMatchObject([{ done: 'Authorised' }, { done: 'Authorised' }]);
});

tableTest(
  'the guest sits where the last link led, and is not asked about an old one again',
  async ({ page, platform, tables }) => {
    const linkTo = (code: string) => `quendo4711://type=QRcodescanner&QRcode=${code}`;
    const start = async () => {
      await page.goto('about:blank');
      await page.goto('app/');
    };
    // Gives undefined for a table that does not exist, as opposed to 0 for one without guests.
    const guests = async (code: string) => (await tables.table(code))?.guests.length;
    await platform.device({ device: 'android', startLink: linkTo(tableCode) });
    await page.clock.setFixedTime(fridayNoon);
    await start();
    await expect(page.getByRole('button', { name: /^Für mich bestellen/ })).toBeVisible();
    await platform.device({ link: linkTo(quietTableCode) });
    // Both tables show the same button, so the text on the screen cannot tell which link won. The
    // code in the history state can.
    const codeOfScreen = () => page.evaluate(() => history.state.tablecode);
    await expect.poll(codeOfScreen).toBe(quietTableCode);
    await page.getByRole('button', { name: /^Für mich bestellen/ }).click();
    await page.getByRole('textbox').fill('Mia');
    await page.getByRole('button', { name: 'Weiter' }).click();
    await expect(page.getByRole('heading', { name: 'Tisch 12, Mia' })).toBeVisible();
    // Opening the first link alone has created no table; the guest sits only at the second one.
    expect([await guests(tableCode), await guests(quietTableCode)]).toEqual([undefined, 1]);

    await tables.putItems([{ name: 'Wasser', price: 280, amount: 2 }], quietTableCode);
    // The start link still names the first table. The badge counts the two waters of the second,
    // and no dialog asks about moving.
    await start();
    await expect(tableBadge(page)).toHaveAccessibleName('Tischübersicht, 2');
    await expect(page.getByRole('dialog')).toHaveCount(0);
    await platform.device({ link: linkTo('B1101') });
    // The locator is looked up at each use, so it also serves for the dialog that the second link
    // opens.
    const question = page.getByRole('dialog', {
      name: 'Möchtest Du den Tisch wirklich verlassen?',
    });
    await question.getByRole('button', { name: 'Zurück' }).click();
    await expect(question).toBeHidden();
    await expect(tableBadge(page)).toHaveAccessibleName('Tischübersicht, 2');

    // Staying once does not silence the question: the same link asks again.
    await platform.device({ link: linkTo('B1101') });
    await question.getByRole('button', { name: 'Tisch verlassen' }).click();
    await page.getByRole('button', { name: /^Für mich bestellen/ }).click();
    await expect(page.getByRole('textbox')).toBeVisible();
    // Going back from the name field must end at the start of the new table, not at the one just
    // left.
    await page.goBack();
    await expect(page.getByRole('button', { name: /^Für mich bestellen/ })).toBeVisible();
  },
);
