/*
 * Plays a guest at a table in the real web app, while the `tables` fixture takes the part of the
 * hub, the till and the staff. A guest is seated first, by `sitAt` or by a table link, and then
 * orders, pays or loses the connection. `tables.steer` sets up the next disturbance, such as a
 * replaced answer, a delay, a dropped line or an event, so it has to come before the action it
 * should hit. Results are checked on both sides: what the page shows, and what the hub and the
 * platform have received.
 */
import { expectAccessible } from './fixtures/accessibility.ts';
import {
  arriveOnFriday,
  chooseMethod,
  continueButton,
  dish,
  fillBasket,
  passBasket,
} from './fixtures/ordering.ts';
import { endRoute } from './fixtures/steps.ts';
import { expect, quietTableCode, sitAt, tableBadge, tableCode, test } from './fixtures/table.ts';

test('a guest orders to the table and is told by SMS when it is ready', async ({
  page,
  tables,
}) => {
  await sitAt(page, await tables.seat('Mia'), 'menugroup');
  await expect(page.locator('app-menugroup')).toBeVisible();
  await fillBasket(page, [dish.cookie]);
  const more = page.getByRole('button', { name: /mehr|erhöhen/i }).first();
  // Reads the basket from the hub, not from the page. The dish starts at 1 and the double click
  // adds 2; polling allows for the time the changes take to arrive.
  const amounts = async () => (await tables.table())?.guests[0].basket.map(({ amount }) => amount);
  await more.dblclick();
  await expect.poll(amounts).toEqual([3]);

  // The hub refuses the fourth piece. After the reload the page must show 3, the amount the hub
  // still holds.
  await tables.steer({ method: 'ChangeBasket', result: { status: 1 } });
  await more.click();
  await expect(page.getByText('Fehlgeschlagen')).toBeVisible();
  await page.reload();
  await expect(page.getByRole('button', { name: /^Warenkorb, 3/ })).toBeVisible();

  await page.getByRole('checkbox', { name: /AGB/ }).check();
  await continueButton(page).click();
  const sheet = page.getByRole('dialog');
  await expect(sheet).toContainText('Wir benachrichtigen Dich');
  await expectAccessible(page);
  // The browser's back button closes the sheet, so the button has to open it once more before the
  // guest can answer.
  await page.goBack();
  await expect(sheet).toBeHidden();
  await page.goForward();
  await continueButton(page).click();
  await sheet.getByRole('button', { name: 'Ja, gerne' }).click();
  await sheet.getByRole('textbox').fill('0171 3920040');
  await expectAccessible(page);
  await sheet.getByRole('button', { name: 'Per SMS benachrichtigen' }).click();

  await expect(page).toHaveURL(/#\/inHauseOrderConfirm$/);
  await expect(tableBadge(page)).toHaveAccessibleName('Tischübersicht, 3');
  // An order of the guest's own basket has type 0, and it must go out exactly once.
  expect(await tables.sent('Order')).toEqual([{ order_type: 0 }]);
  expect(await amounts()).toEqual([]);
  await tables.setState(30);
  // The number was typed in national form with a space; the notice must go to the international
  // form, with +49 in place of the leading 0.
  expect((await tables.overview()).notices).toMatchObject([{ kind: 'SMS', to: '+491713920040' }]);
});

test('the seat outlives a reload, a lost line and being offline, but not a hub that stays away', async ({
  page,
  context,
  tables,
}) => {
  await sitAt(page, await tables.seat('Mia'), 'inHouseTableOverview');
  await expect(page).toHaveURL(/#\/inHouseTableOverview$/);
  const waiting = page.getByRole('dialog', { name: /Verbindungsproblem/ });

  // One refused attempt keeps the dialog up long enough to see it. The water is ordered during the
  // outage, so a badge of 2 proves that the page fetched the table again after coming back.
  await tables.steer({ drop: true, refuse: 1 });
  await expect(waiting).toBeVisible();
  await tables.putItems([{ name: 'Wasser', price: 280, amount: 2 }]);
  await expect(waiting).toBeHidden();
  await expect(tableBadge(page)).toHaveAccessibleName('Tischübersicht, 2');

  await context.setOffline(true);
  await expect(waiting).toBeVisible();
  await expect(tableBadge(page)).not.toBeAttached();
  await expectAccessible(page);
  await context.setOffline(false);
  await expect(page).toHaveURL(/#\/inHauseServiceSelector$/);
  await expect(waiting).toBeHidden();
  // Still one guest: the page took its old seat again instead of asking for a new one.
  expect((await tables.table())?.guests).toHaveLength(1);

  // With two refusals instead of one, the app gives up and sends the guest back to the scanner.
  await tables.steer({ drop: true, refuse: 2 });
  const lost = page.getByRole('dialog', { name: 'Verbindung zum Restaurant verloren' });
  await lost.getByRole('button', { name: 'Weiter' }).click();
  await expect(page).toHaveURL(/#\/qrcodescanner$/);
});

test('an answer that is lost costs neither the seat nor a second order or payment', async ({
  page,
  platform,
  tables,
}) => {
  test.slow(true, 'The line is lost and restored three times.');
  /** The hub carries the call out, and the line breaks before its answer. */
  const loseAnswer = async (method: string, action: () => Promise<unknown>) => {
    // The count is taken before the action, and the line is dropped only once the hub has listed
    // the call. Dropped earlier, the call itself might be lost and not just its answer. The delay
    // holds the answer back in the meantime.
    const { length } = await tables.sent(method);
    await tables.steer({ method, delay: 15_000 });
    await action();
    await expect.poll(() => tables.sent(method)).toHaveLength(length + 1);
    await tables.steer({ drop: true });
  };
  await tables.changeSettings({}, { use_tolvin_locations: [] });
  const mia = await tables.seat('Mia');
  await sitAt(page, mia, 'menugroup');
  await fillBasket(page, [dish.cookie]);
  const more = page.getByRole('button', { name: /mehr|erhöhen/i }).first();
  await loseAnswer('ChangeBasket', () => more.click());
  // The one click must count once: 1 + 1 = 2. A repeated change would show 3.
  await expect(page.getByRole('button', { name: /^Warenkorb, 2/ })).toBeVisible();

  await loseAnswer('Order', () => passBasket(page));
  await expect(page).toHaveURL(/#\/inHauseOrderConfirm$/);
  await expect(tableBadge(page)).toHaveAccessibleName('Tischübersicht, 2');
  // The page learns from the table that the order went through, and does not send it again.
  expect(await tables.sent('Order')).toHaveLength(1);

  await loseAnswer('GetStatus', () => continueButton(page).click());
  await page.getByRole('button', { name: /^Bezahlen/ }).click();
  await page.getByRole('checkbox', { name: /^Mia/ }).check();
  // Just one of the two pieces is paid for, which leaves the other for the second payment further
  // down.
  await page.locator('qd-amount button').first().click();
  await continueButton(page).click();
  await page.route('**/MakeAccountingPayment', async (route) => {
    // The request does reach the server and the payment is made; aborting afterwards only keeps
    // the answer from the page.
    await route.fetch();
    await route.abort();
  });
  await chooseMethod(page, 'Auf Rechnung');
  await page.getByRole('checkbox', { name: /AGB/ }).check();
  await page.getByRole('button', { name: 'Jetzt bezahlen' }).click();
  const doubtful = 'Deine Zahlung ist vielleicht schon angekommen';
  await expect(page.getByRole('dialog')).toContainText(doubtful);
  await expect(page).toHaveURL(/#\/inHauseServiceSelector$/);
  expect(await platform.orders()).toMatchObject([{ done: 'Authorised' }]);
  // The payment has arrived: one of two pieces is left and nothing is selected any more. The page
  // cannot know this, hence the cautious wording of its dialog.
  expect(await tables.table()).toMatchObject({ items: [{ am: 1 }], payments: [] });

  await page.reload();
  await page.getByRole('button', { name: /^Bezahlen/ }).click();
  // The doubt has to survive the reload, or the guest could pay twice without a warning.
  const doubt = page.locator('qd-unconfirmedorder');
  await expect(doubt).toContainText('Deine Zahlung von 12:07 Uhr über 3,19');
  // From here on payments get their answer again, as the last one has to reach the result page.
  await endRoute(page, '**/MakeAccountingPayment');
  await page.getByRole('checkbox', { name: /^Mia/ }).check();
  await continueButton(page).click();
  await chooseMethod(page, 'Auf Rechnung');
  await page.getByRole('checkbox', { name: /AGB/ }).check();
  // While a payment is in doubt, the pay button sends nothing yet and asks first.
  const payAgain = async () => {
    await page.getByRole('button', { name: 'Jetzt bezahlen' }).click();
    await expect(page.getByRole('button', { name: 'Trotzdem bezahlen' })).toBeVisible();
  };
  await payAgain();
  // Staff take the dish off the bill, and then put it back.
  const result = await tables.call<{ pos_table: object }>(mia, 'GetTable', 1);
  // Keeps the hub's real answer and empties only the list of items. The table itself stays as it
  // is, so Mia's dish can be selected again below.
  const emptied = { ...result, pos_table: { ...result.pos_table, it: [] } };
  // The answer must be in place before the event, because the event is what makes the page fetch
  // the table.
  await tables.steer({ method: 'GetTable', result: emptied });
  await tables.steer({ event: 'TableChanged', args: [1, 4] });
  await expect(page.getByText('Dein Warenkorb hat sich geändert')).toBeVisible();
  // The question was still open when the bill changed. Agreeing now must not pay for the old
  // selection: the guest has to select again, and the platform still counts one order.
  await page.getByRole('button', { name: 'Trotzdem bezahlen' }).click();
  await page.getByRole('checkbox', { name: /^Mia/ }).check();
  await continueButton(page).click();
  await chooseMethod(page, 'Auf Rechnung');
  expect(await platform.orders()).toHaveLength(1);
  // The consent given before does not carry over to the new selection, so the question comes up
  // again.
  await payAgain();
  await page.getByRole('button', { name: 'Trotzdem bezahlen' }).click();
  await expect(page).toHaveURL(/#\/inHouseOrderresult$/);
});

test('a table link seats a guest who only pays, until the table is closed', async ({
  page,
  context,
  tables,
}) => {
  await tables.changeSettings({ payment_inhouse_without_order: true }, { grouporder: null });
  // The code is written in lower case here and must still be recognised.
  await arriveOnFriday(page, `webshop/?type=QRcodescanner&QRcode=${tableCode.toLowerCase()}`);
  await expect(page).toHaveURL(/#\/inHauseServiceSelector$/);
  // The guest is never asked for a name, and there is no earlier seat to claim. The array also
  // proves that a single request was made.
  expect(await tables.sent('GetPlace')).toMatchObject([
    { table_no: '12', nickname: '', place_no: null, user_token: null },
  ]);
  expect((await tables.overview()).connections).toHaveLength(1);

  await tables.putItems([{ name: 'Wasser', price: 280, amount: 2 }]);
  // A link to another table does not move a seated guest at once. After going back, the badge
  // still shows the two waters of the first table.
  await page.goto(`webshop/?type=QRcodescanner&QRcode=${quietTableCode}`);
  const question = page.getByRole('dialog', { name: 'Möchtest Du den Tisch wirklich verlassen?' });
  await question.getByRole('button', { name: 'Zurück' }).click();
  await expect(tableBadge(page)).toHaveAccessibleName('Tischübersicht, 2');

  await tables.close();
  const closed = page.getByRole('dialog', { name: 'Der Tisch wurde geschlossen' });
  await closed.getByRole('button', { name: 'Schließen' }).click();
  await expect(page).toHaveURL(/#\/$/);
  // Once the seat is gone, opening the payment page directly leads back to the start.
  await page.goto('webshop/#/inHausePayment');
  await expect(page).toHaveURL(/#\/$/);

  // The next table is closed while the guest has no connection.
  await page.goto(`webshop/?type=QRcodescanner&QRcode=${tableCode}`);
  await expect(tableBadge(page)).toBeAttached();
  await context.setOffline(true);
  // Waits until the page has noticed the outage. Otherwise it could still hear of the closing over
  // the open line, and the case of finding out afterwards would go untested.
  await expect(tableBadge(page)).not.toBeAttached();
  await tables.close();
  await context.setOffline(false);
  // The same dialog now offers a different button, which leads to the scanner instead of the start
  // page.
  await closed.getByRole('button', { name: 'Weiter' }).click();
  await expect(page).toHaveURL(/#\/qrcodescanner$/);
});

test('without payment later, the basket is paid before it goes to the kitchen', async ({
  page,
  platform,
  tables,
}) => {
  await tables.changeSettings(
    { order_inhouse_without_payment: false },
    { use_tolvin_locations: [] },
  );
  await sitAt(page, await tables.seat('Mia'));
  await fillBasket(page, [dish.cookie]);
  // With this setting, passing on the basket leads to the choice of payment method and not to the
  // confirmation of an order.
  await passBasket(page);
  await chooseMethod(page, 'Rechnung');
  await page.getByRole('button', { name: /^Jetzt/ }).click();
  await expect(page).toHaveURL(/#\/inHouseOrderresult$/);
  expect(await platform.orders()).toMatchObject([{ done: 'Authorised' }]);
  // The paid dish does not stay open on the bill, and the basket is empty. The guest keeps the
  // seat, so the table is still there.
  expect(await tables.table()).toMatchObject({ items: [], payments: [], guests: [{ basket: [] }] });
});
