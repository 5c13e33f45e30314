/*
 * Lets guests at a restaurant table choose items of a shared bill and pay for them, with several
 * tabs, staff and the payment service getting in the way. The helpers follow the guest's path:
 * layTable fills the bill, tick and select choose, expectTotal reads the sum on the continue
 * button, pay or payPal finish. Chosen items are locked for others as payments of the table, and
 * expectNothingLocked checks that they are released again. Unless a tip is typed in, 10 % is added
 * to the items, which explains most sums. The tables fixture plays the other guests, the staff and
 * the hub, with prices in cents.
 */
import type { Page } from '@playwright/test';
import { webshopSettings } from '../platform/data/webshop-settings.ts';
import type { Item } from '../platform/tables/records.ts';
import { expectAccessible } from './fixtures/accessibility.ts';
import {
  chooseMethod,
  continueButton,
  dish,
  expectStep,
  fillBasket,
  fridayNoon,
  passBasket,
  passCustomerData,
} from './fixtures/ordering.ts';
import { signIn } from './fixtures/steps.ts';
import { expect, sitAt, tableBadge, tableCode, test, type Tables } from './fixtures/table.ts';
import type { Platform } from './fixtures/test.ts';
import { skipTime } from './fixtures/time.ts';

/** Six items for 29,00 €. */
async function layTable(tables: Tables) {
  // Seated one after the other, so that Mia gets seat 1 and Ben seat 2.
  const [mia, ben] = [await tables.seat('Mia'), await tables.seat('Ben')];
  // 3 × 3,50 € + 12,90 € + 2 × 2,80 € = 29,00 €. The water belongs to nobody, and only the burger
  // has the lower tax rate, 7 %.
  const [cappuccino, burger, water] = await tables.putItems([
    { name: 'Cappuccino', amount: 3, price: 350, owner: mia },
    { name: 'Burger', price: 1290, vat: 700, owner: ben },
    { name: 'Wasser', amount: 2, price: 280 },
  ]);
  return { mia, ben, cappuccino, burger, water };
}

/**
 * A plain string fits any part of the label, whatever its case; patterns are used where the
 * beginning or the price matters.
 */
const tick = (page: Page, name: string | RegExp) => page.getByRole('checkbox', { name });
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name });
const heading = (page: Page, name: string) => page.getByRole('heading', { name });
const thanks = (page: Page) => heading(page, 'Vielen Dank für Deinen Besuch');
const refusal = (page: Page) => heading(page, 'Deine Bezahlung konnte leider nicht angenommen');
const landingPage = /#\/inHauseServiceSelector$/;

function expectTotal(page: Page, total: string): Promise<void> {
  // Anchored at both ends, so that 3,85 does not also pass for 13,85. The space before the euro
  // sign may be a non-breaking one.
  return expect(continueButton(page)).toHaveText(new RegExp(`^Weiter\\s*${total}\\s€$`));
}

async function select(page: Page, option: string): Promise<void> {
  // The exact name is needed, since the options of the menu contain the same word.
  await page.getByRole('button', { name: 'Auswählen', exact: true }).click();
  await button(page, option).click();
}

async function pay(page: Page, method: string | RegExp): Promise<void> {
  await chooseMethod(page, method);
  await tick(page, /AGB/).check();
  // The double click stands for an impatient guest; tests that compare the list of orders would
  // notice a second payment.
  await button(page, 'Jetzt bezahlen').dblclick();
}

async function payPal(page: Page, outcome: string): Promise<void> {
  await pay(page, 'PayPal');
  await page.getByRole('link', { name: outcome, exact: true }).click();
}

function expectNothingLocked(tables: Tables, code?: string): Promise<void> {
  // Polled, because the release reaches the table after the screen has changed. The table has to
  // exist still: for a closed one there is no list to compare.
  return expect.poll(async () => (await tables.table(code))?.payments).toEqual([]);
}

test('two guests split the bill: one pays by PayPal, the last one on account', async ({
  page,
  secondPage,
  platform,
  tables,
}) => {
  const { mia, ben, cappuccino, burger, water } = await layTable(tables);
  // Both guests are on the bill at the same time, so that each sees what the other locks.
  await Promise.all([sitAt(page, mia, 'inHausePayment'), sitAt(secondPage, ben, 'inHausePayment')]);
  await expect(heading(page, 'Tisch 12')).toBeVisible();
  await expect(page.locator('qd-stepbar li')).toHaveText(['Bestellübersicht', 'Bezahlung']);
  await expect(secondPage.locator('qd-seatorder .head')).toHaveText([
    /Ben\s+Platz 2/,
    /Mia\s+Platz 1/,
    'Gast',
  ]);
  await expect(continueButton(page)).toBeDisabled();

  await tick(secondPage, '3x Cappuccino').check();
  // Two clicks on the first button lower the amount from 3 to 1, leaving two cups for Mia.
  await secondPage.locator('qd-amount button').first().dblclick();
  await expect(secondPage.locator('qd-amount')).toHaveText('(1/3)');
  await expect(tick(secondPage, /3x Cappuccino 3,50/)).toBeChecked();
  // 3,50 € and 10 % tip of 0,35 €.
  await expectTotal(secondPage, '3,85');

  await expect(tick(page, /^2x Cappuccino 7,00/)).toBeVisible();
  // The cup that Ben has locked can be tapped but not chosen; a dialog explains why.
  await button(page, /^Cappuccino .* 3,50/).click();
  await expect(heading(page, 'Artikel wird bereits bezahlt')).toBeVisible();
  await expectAccessible(page);
  await page.getByRole('dialog').locator('.qd-button').click();
  await select(page, 'Alle auswählen');
  // All that is free: 2 × 3,50 € + 12,90 € + 5,60 € = 25,50 €, and 2,55 € tip.
  await expectTotal(page, '28,05');
  await expect(page.locator('.summary dd').first()).toHaveText(/25,50/);
  await expect(page.getByRole('textbox', { name: 'Trinkgeld' })).toHaveValue('2,55');
  await expectAccessible(page);
  const record = ({ id, pi }: typeof water, amount: number) => ({ id, prod_id: pi, amount });
  // Changes travel as differences: Ben's 3 cups, then twice -1, and after that Mia's whole
  // selection in one message. The tap on the locked cup sends nothing.
  expect(await tables.sent('ChangePaymentSelect')).toEqual(
    [
      [record(cappuccino, 3)],
      [record(cappuccino, -1)],
      [record(cappuccino, -1)],
      [record(cappuccino, 2), record(burger, 1), record(water, 2)],
    ].map((items) => ({ change_type: 1, items, return_items: false })),
  );
  // Ben waits at the payment step while Mia pays, and his cup has to stay locked for him.
  await continueButton(secondPage).click();

  await continueButton(page).click();
  // Tax is contained in the prices: 12,60 € × 19 / 119 = 2,01 € and 12,90 € × 7 / 107 = 0,84 €.
  // The tip appears in neither sum.
  await expect(page.locator('qd-paymentsums .vat')).toHaveText([
    /MwSt. A 19% \( 12,60\s€ \)\s*2,01\s€/,
    /MwSt. B 7% \( 12,90\s€ \)\s*0,84\s€/,
  ]);
  await pay(page, 'PayPal');
  // The service encodes the token once more on its way back.
  const finish = await page.getByRole('link', { name: 'Bezahlen' }).getAttribute('href');
  // Without following the redirect, the address of the way back can be read and altered first.
  const reply = await page.request.get(finish!, { maxRedirects: 0 });
  const back = new URL(reply.headers()['location']);
  const token = back.searchParams.get('token')!;
  // searchParams encodes by itself when writing, so the token is now encoded twice.
  back.searchParams.set('token', encodeURIComponent(token));
  await page.goto(back.href);
  await expect(thanks(page)).toBeVisible();
  await expect(page.getByText(/^Auf Deinem Tisch/)).toHaveText(
    /befinden sich noch 1 unbezahlte Artikel, mit einer Summe von 3,50\s€\.$/,
  );
  await expectAccessible(page);
  const [{ order_id }] = await platform.orders();
  // The backend must receive the token in its plain form, with the order it belongs to.
  expect(await platform.requests('checkout/GetStoredCheckoutPaymentModel')).toMatchObject([
    { body: { token, order_id } },
  ]);
  await button(page, 'Zur Tischübersicht').click();
  await expect(page).toHaveURL(landingPage);

  // Ben pays the last item, which closes the table. Mia is told so by a message, while he sees
  // only his thanks and no dialog on top.
  await pay(secondPage, 'Auf Rechnung');
  await expect(thanks(secondPage)).toBeVisible();
  await expect(heading(page, 'Der Tisch wurde geschlossen')).toBeVisible();
  await expect(secondPage.locator('qd-resultframe button')).toHaveText([
    'Zur Rechnung',
    'Zum Startbildschirm',
  ]);
  await expect(secondPage.getByRole('dialog')).toHaveCount(0);
  await button(secondPage, 'Zur Rechnung').click();
  // The receipt opens in a new tab, so waiting for it has to begin before the click.
  const [receipt] = await Promise.all([
    secondPage.context().waitForEvent('page'),
    secondPage.getByRole('dialog').getByRole('button', { name: 'Weiter' }).click(),
  ]);
  await expect(receipt).toHaveURL(/receipt\/\w+\?pin=\d+$/);
  await secondPage.goBack();
  await expect(secondPage).toHaveURL(/#\/(home)?$/);

  // In the order of payment, and exactly two, although both buttons were clicked twice.
  expect(await platform.orders()).toMatchObject([
    { method: 'tr_paypal', done: 'Authorised', order: { grossprice: 28.05, tip: 2.55 } },
    { method: 'tr_mpa', done: 'Authorised', order: { grossprice: 3.85, tip: 0.35 } },
  ]);
});

test('a payment that is refused or given up leaves nothing locked', async ({
  page,
  platform,
  tables,
}) => {
  const { mia, ben, water } = await layTable(tables);
  await sitAt(page, mia, 'inHausePayment');
  await select(page, 'Meine eigenen auswählen');
  // Her own items include the water that nobody has claimed: 10,50 € + 5,60 € = 16,10 €, with tip
  // 17,71 €.
  await expectTotal(page, '17,71');
  await continueButton(page).click();
  await payPal(page, 'Zahlung scheitern lassen');
  await expect(refusal(page)).toBeVisible();
  await expectAccessible(page);
  await expectNothingLocked(tables);

  await button(page, 'Zurück zum Check-Out').click();
  // The heading with her name ticks all that stands below it.
  await tick(page, /^Mia/).check();
  await continueButton(page).click();
  // Giving up at the payment service is not a refusal: the guest returns to the table overview
  // without a failure message.
  await payPal(page, 'Zurück zum Shop');
  await expect(page).toHaveURL(landingPage);
  await expectNothingLocked(tables);

  // Another guest is quicker.
  await page.goto('webshop/#/inHausePayment');
  // The table answers Mia half a second late and with a refusal, which leaves Ben time to lock the
  // water first.
  await tables.steer({ method: 'ChangePaymentSelect', delay: 500, result: { status: 1 } });
  // A click and not check, which would insist on a ticked box; here the tick is taken back.
  await tick(page, '2x Wasser').click();
  await tables.select(ben, [water, 2]);
  await expect(button(page, /^Gast .*bereits bezahlt/)).toBeVisible();
  // Ben's release makes the water free again, but it does not bring back Mia's tick.
  await tables.call(ben, 'AbortPaymentSelect');
  await expectTotal(page, '0,00');
  await expect(tick(page, '2x Wasser')).not.toBeChecked();
  await select(page, 'Alle auswählen');
  await expectTotal(page, '31,90');
  await continueButton(page).click();

  // The refusal on account comes from the shop's backend, before any order exists.
  await platform.answer('checkout/MakeAccountingPayment', { status: 409 });
  await chooseMethod(page, 'Auf Rechnung');
  await button(page, 'Jetzt bezahlen').click();
  await page.locator('.cdk-overlay-container .qd-button').click();
  // One step back keeps the selection with its 31,90 €; the second one leaves the bill and gives
  // it up.
  await page.locator('qd-subheader').getByRole('button').click();
  await expectTotal(page, '31,90');
  await page.locator('qd-subheader').getByRole('button').click();
  await expect(page).toHaveURL(landingPage);
  await expectNothingLocked(tables);

  // The warning that a payment had silenced is given again.
  await tables.close();
  await expect(heading(page, 'Der Tisch wurde geschlossen')).toBeVisible();
  // The refused and the abandoned PayPal payment remain as orders; the attempt on account has left
  // none.
  expect((await platform.orders()).map(({ done }) => done)).toEqual(['Refused', 'DoAction']);
});

test('what staff change on the bill leads back to the choice, what others order does not', async ({
  page,
  platform,
  tables,
}) => {
  const { mia, burger, water } = await layTable(tables);
  const countReads = async () => (await tables.sent('GetTable')).length;
  /** The next reads of the table find the item changed, or gone. Those for the last tap come first. */
  const correct = async ({ id }: Item, change: object | null, times = 1) => {
    let count = -1;
    // The old count is read before the new one is assigned, so this is true once two looks 400 ms
    // apart find no further read. Starting at -1 rules out a hit on the first look.
    const isQuiet = async () => count === (count = await countReads());
    await expect.poll(isQuiet, { intervals: [400] }).toBe(true);
    const result = await tables.call<{ pos_table: { it: Item[] } }>(mia, 'GetTable', 1);
    // Returning an empty list from flatMap drops the item, a change is laid over it, and other
    // items pass unaltered.
    result.pos_table.it = result.pos_table.it.flatMap((item) =>
      item.id === id ? (change ? { ...item, ...change } : []) : item,
    );
    // Only this many reads are answered so; after that the table shows its true content again, and
    // the item is back.
    await tables.steer({ method: 'GetTable', result, times });
  };
  // Tells the app that the table has changed, which makes it read the bill again.
  const tell = () => tables.steer({ event: 'TableChanged', args: [1, 4] });
  const news = page.getByText('Dein Warenkorb hat sich geändert');
  await sitAt(page, mia, 'inHausePayment');
  await tick(page, 'Burger').check();
  await expectTotal(page, '14,19');
  await continueButton(page).click();
  await expectStep(page, 'Bezahlung');
  await tables.putItems([{ name: 'Tee', price: 300 }]);
  // Six items and the tea make 7. The new item is not part of the payment, so the guest stays
  // where she is.
  await expect(tableBadge(page)).toHaveAccessibleName('Tischübersicht, 7');
  await expectStep(page, 'Bezahlung');

  // 10,90 € and 10 % tip make 11,99 €. Two reads are prepared, so that the price still holds when
  // the guest goes on to the payment.
  await correct(burger, { pr: 1090, op: null }, 2);
  await tell();
  await expect(news).toBeVisible();
  await expectStep(page, 'Bestellübersicht');
  await expectTotal(page, '11,99');
  await continueButton(page).click();
  await expect(page.locator('qd-paymentsums')).toContainText('11,99');

  await correct(burger, null);
  await tell();
  // The only chosen item is gone, so the guest returns to an empty selection instead of paying for
  // nothing.
  await expectStep(page, 'Bestellübersicht');
  await expectTotal(page, '0,00');
  await tick(page, '2x Wasser').check();
  await expectTotal(page, '6,16');
  // This time no event is sent: the change is found only by the read that the continue button
  // causes.
  await correct(water, null);
  await continueButton(page).click();
  await expectTotal(page, '0,00');
  // The one prepared answer is used up, so the water is on the bill again and can be chosen.
  await tick(page, '2x Wasser').check();
  await continueButton(page).click();

  // What the guest is confirming to the bank is finished first.
  await pay(page, /^Weitere Zahlungsmöglichkeiten/);
  // This card number leads to the extra confirmation, during which the bill changes.
  await page.getByRole('textbox', { name: 'Kartennummer' }).fill('4000 0000 0000 3220');
  await button(page, /mit Karte zahlen/).click();
  await expect(button(page, 'Zahlung bestätigen')).toBeVisible();
  await correct(water, null);
  await tell();
  // Gives the app time to react to the news, which it must not do at this moment.
  await page.waitForTimeout(500);
  await button(page, 'Zahlung bestätigen').click();
  await expect(thanks(page)).toBeVisible();
  // 5,60 € and 10 % tip: the amount the guest confirmed is charged, in spite of the change.
  expect(await platform.orders()).toMatchObject([{ order: { grossprice: 6.16 } }]);
});

test('a customer who is signed out at the payment step can pay as a guest', async ({
  page,
  platform,
  tables,
}) => {
  const { mia } = await layTable(tables);
  await sitAt(page, mia);
  await signIn(page, 'emma@brivola.example', 'lecker123');
  await page.goto('webshop/#/inHausePayment');
  await tick(page, 'Burger').check();
  // Both calls answer that the sign-in is no longer valid; together with the refused renewal
  // below, this ends it in the middle of the step.
  for (const path of ['checkout/GetPaymentMethods', 'like/GetNewLikes']) {
    await platform.answer(path, { status: 401, body: {} });
  }
  await platform.answer('/token', { status: 400, body: {} });
  await continueButton(page).click();
  await expect(page.getByText('Du wurdest abgemeldet.')).toBeVisible();
  await expectStep(page, 'Bestellübersicht');

  // The burger is not ticked again: the selection has to outlive the sign-out.
  await continueButton(page).click();
  await pay(page, 'Auf Rechnung');
  await expect(thanks(page)).toBeVisible();
  // The same sum as chosen before, but on the order of a guest.
  expect((await platform.orders())[0].order).toMatchObject({ cusGuest: true, grossprice: 14.19 });
});

test('a selection lasts as long as a tab pays, and a payment ends with its table', async ({
  page,
  context,
  platform,
  tables,
}) => {
  const { mia } = await layTable(tables);
  const choose = async (tab: Page) => {
    await tick(tab, 'Burger').check();
    await expectTotal(tab, '14,19');
  };
  await sitAt(page, mia, 'inHausePayment');
  await choose(page);
  const second = await context.newPage();
  await second.goto(`webshop/?type=QRcodescanner&QRcode=${tableCode}`);
  await expect(second).toHaveURL(landingPage);
  // Waits until the second tab shows the table, or the next check could come before it had a
  // chance to release anything.
  await expect(button(second, /bezahlen/i)).toBeVisible();
  // The selection belongs to the first tab, which is still open, so the second one must leave it
  // alone.
  expect((await tables.table())?.payments).toHaveLength(1);
  await page.close();
  // With the first tab closed, the selection has no owner, and the next start gives it back.
  await second.reload();
  await expectNothingLocked(tables);

  await button(second, /bezahlen/i).click();
  await choose(second);
  await continueButton(second).click();
  // The delay of a second lets the table close while the payment is still on its way.
  await platform.answer('checkout/MakeAccountingPayment', { delay: 1000 });
  await pay(second, 'Auf Rechnung');
  await tables.close();
  await expect(heading(second, 'Der Tisch wurde geschlossen')).toBeVisible();
  // A single dialog tells of the closed table; the failed payment must not add another.
  await expect(second.getByRole('dialog')).toHaveCount(1);
  expect(await platform.orders()).toEqual([]);
});

test('what is being paid at PayPal stays chosen in a second tab, until the staff close the table', async ({
  page,
  context,
  tables,
}) => {
  const { mia } = await layTable(tables);
  await sitAt(page, mia, 'inHausePayment');
  await tick(page, 'Burger').check();
  await expectTotal(page, '14,19');
  await continueButton(page).click();
  await pay(page, 'PayPal');
  const payLink = page.getByRole('link', { name: 'Bezahlen', exact: true });
  // The tab has left the shop for the payment service, so no page of the app is open that could
  // speak for the selection.
  await expect(payLink).toBeVisible();
  const second = await context.newPage();
  await second.goto(`webshop/?type=QRcodescanner&QRcode=${tableCode}`);
  await expect(second).toHaveURL(landingPage, { timeout: 30_000 });
  // The second tab gives back a selection that is left over as soon as it has read the table.
  await second.waitForTimeout(1000);
  expect((await tables.table())?.payments).toHaveLength(1);

  await tables.close();
  // The link is still there for a payment that no longer has a table; the way back must end with
  // the message.
  await payLink.click();
  await button(page, 'Zurück zum Check-Out').click();
  await expect(heading(page, 'Der Tisch wurde geschlossen')).toBeVisible();
});

test('a selection ends with idleness, a resume or the hub’s word', async ({
  page,
  platform,
  tables,
}) => {
  const { mia } = await layTable(tables);
  const failure = page.getByText('Fehlgeschlagen');
  // The same event that a phone sends when the app returns to the front.
  const resume = () => page.evaluate(() => document.dispatchEvent(new Event('resume')));
  const open = () => page.goto('webshop/#/inHausePayment');
  const choose = async () => {
    await open();
    await tick(page, 'Burger').check();
    await expectTotal(page, '14,19');
  };
  // Each case ends like this, so the next one starts at the overview with nothing chosen.
  const expectGivenBack = async () => {
    await expect(page).toHaveURL(landingPage);
    await expectNothingLocked(tables);
  };
  await sitAt(page, mia, 'inHauseServiceSelector');

  // The table refuses to open a selection, so the guest sees the failure and is sent back at once.
  await tables.steer({ method: 'StartPaymentSelect', result: { status: 1 } });
  await open();
  await expect(failure).toBeVisible();
  await expectGivenBack();

  await choose();
  // An order that cannot be built does not stop the clock.
  await expect(failure).toBeHidden();
  // Makes building the order fail once. The guest then stays on the bill, where the idle time has
  // to go on running.
  await tables.steer({ method: 'GetTable', result: { status: 1 }, times: 1 });
  await continueButton(page).click();
  await expect(failure).toBeVisible();
  // Just over a minute without input is enough to be asked and to lose the selection.
  await skipTime(page, 61_000);
  await expect(heading(page, 'Bist Du noch da?')).toBeVisible();
  await expectGivenBack();
  await page.getByRole('dialog').getByRole('button', { name: 'Weiter' }).click();

  await choose();
  // The hub itself ends the selection, without anything done on the page.
  await tables.steer({ event: 'PaymentSelectAborted' });
  await expectGivenBack();

  await choose();
  await continueButton(page).click();
  await expectStep(page, 'Bezahlung');
  // In the webshop, a resume gives up the selection even at the payment step.
  await resume();
  await expectGivenBack();

  await choose();
  await continueButton(page).click();
  // The payment is accepted but not decided, so the guest gets neither thanks nor refusal, and
  // nothing may stay locked.
  await platform.answer('checkout/MakeAccountingPayment', {
    body: { data_type: 'CheckoutPaymentModel', data: { done: 'Pending', order_id: '7' } },
  });
  await pay(page, 'Auf Rechnung');
  await expect(heading(page, 'Deine Zahlung ist noch nicht bestätigt')).toBeVisible();
  await button(page, 'Zur Tischübersicht').click();
  await expectGivenBack();

  await choose();
  // The connection is cut and new ones are refused. The long limit below leaves the app time for
  // its attempts before it gives up and goes to the start screen.
  await tables.steer({ refuse: 10, drop: true, forget: true });
  await expect(heading(page, 'Verbindung zum Restaurant verloren')).toBeVisible({
    timeout: 45_000,
  });
  await expect(page).toHaveURL(/#\/(home)?$/);
});

test('a basket is paid before it is ordered, at the second try', async ({
  page,
  platform,
  tables,
}) => {
  // With this setting, a guest at the table has to pay for a basket before the kitchen gets it.
  await tables.changeSettings(
    { order_inhouse_without_payment: false },
    { use_tolvin_locations: [] },
  );
  await sitAt(page, await tables.seat('Mia'));
  await fillBasket(page, [dish.pizza, dish.cookie]);
  await passBasket(page);
  await expectStep(page, 'Bezahlung');
  // Going back from the payment must not leave a lock, although here a basket is paid and not the
  // bill.
  await page.locator('qd-subheader').getByRole('button').click();
  await expectNothingLocked(tables);
  await continueButton(page).click();
  await payPal(page, 'Zahlung scheitern lassen');
  await button(page, 'Zurück zum Check-Out').click();
  // The refused payment leaves the basket as it was, so the guest can try again.
  await expect(page.locator('qd-basket li')).toHaveCount(2);
  await expectNothingLocked(tables);

  await passBasket(page);
  await pay(page, 'Auf Rechnung');
  await expect(thanks(page)).toBeVisible();
  await button(page, 'Zur Tischübersicht').click();
  await expect(page).toHaveURL(landingPage);
  await page.goto('webshop/#/webshop');
  // The reload shows that the basket is empty in storage too, and not just on the screen.
  await page.reload();
  await expect(page.locator('qd-basket qd-emptypage')).toBeVisible();
  // What was paid in advance does not appear on the bill as something to be paid.
  expect(await tables.table()).toMatchObject({ guests: [{ basket: [] }], items: [], payments: [] });
  const [refused, paid, ...more] = await platform.orders();
  expect([refused.done, paid.done, paid.lines.length, more]).toEqual([
    'Refused',
    'Authorised',
    2,
    [],
  ]);
  // The second try must cost the same, with no tip or item counted twice.
  expect(paid.order.grossprice).toBe(refused.order.grossprice);
});

test('a group pays its bill where single guests pay first, with name and a typed tip', async ({
  page,
  platform,
  tables,
}) => {
  const ordertypes = webshopSettings().records[0]['ordertypes'] as Record<string, unknown>[];
  // Both are found in the list itself, so the change to the table's entry below also reaches the
  // settings that are passed on.
  const [pickup, table] = [1, 3].map((kind) => ordertypes.find(({ id }) => id === kind)!);
  // The table now asks for the same customer data as a pickup, which adds a step before the
  // payment.
  table['customer_input_fields'] = pickup['customer_input_fields'];
  await tables.changeSettings({ order_inhouse_without_payment: false, ordertypes });
  const mia = await tables.foundGroup('Naschkatzen', 'Mia');
  const dishes = [{ name: 'Tiramisu', amount: 2, price: 650, owner: mia }];
  await tables.putItems(dishes, mia.group_code);
  await sitAt(page, mia, 'inHausePayment');
  await expect(heading(page, 'Bestellgruppe Naschkatzen')).toBeVisible();
  await expect(page.locator('qd-seatorder .head')).toHaveText('Mia');
  // A typed tip replaces the 10 % and stays fixed, whatever is chosen afterwards.
  await page.getByRole('textbox', { name: 'Trinkgeld' }).fill('1,5');
  await tick(page, 'Tiramisu').check();
  await page.locator('qd-amount button').first().click();
  // One of two portions at 6,50 € and the tip of 1,50 €.
  await expectTotal(page, '8,00');
  await continueButton(page).click();
  await passCustomerData(page);
  await pay(page, 'Auf Rechnung');
  await expect(thanks(page)).toBeVisible();
  await button(page, 'Zur Gruppenübersicht').click();
  await expect(page).toHaveURL(/#\/groupOrderServiceSelector$/);
  // Paying at the group leaves the guest at her table, as the badge shows.
  await expect(tableBadge(page)).toBeAttached();
  expect(await platform.orders()).toMatchObject([{ order: { grossprice: 8, cusFname: 'Mia' } }]);
  // One portion is left on the group's bill and free for others.
  expect(await tables.table(mia.group_code)).toMatchObject({ items: [{ am: 1 }], payments: [] });
});

/** Up to the payment step. */
async function chooseBurgerOnPhone(page: Page, platform: Platform): Promise<void> {
  await page.clock.setFixedTime(fridayNoon);
  await page.goto('app/?device=android');
  // The app has to be up before the link arrives, as when a phone hands a scanned code to a
  // running app.
  await expect(page.locator('main').getByRole('heading').first()).toBeAttached();
  await platform.device({ link: `quendo4711://type=QRcodescanner&QRcode=${tableCode}` });
  await button(page, /^Für mich bestellen/).click();
  await page.getByRole('textbox').fill('Cem');
  await continueButton(page).click();
  await expect(page).toHaveURL(landingPage);
  await button(page, /bezahlen/i).click();
  await tick(page, 'Burger').check();
  await continueButton(page).click();
}

test('on a phone the selection outlasts the visit to PayPal, and a tip alone can be paid', async ({
  page,
  context,
  platform,
  tables,
}) => {
  const isConnected = async () =>
    (await tables.overview()).connections.some(({ isOpen }) => isOpen);
  await layTable(tables);
  await chooseBurgerOnPhone(page, platform);
  // On the phone, PayPal opens outside the app; the new page is awaited from before the click, and
  // the app's own page stays.
  const [outside] = await Promise.all([context.waitForEvent('page'), pay(page, 'PayPal')]);

  await page.evaluate(() => document.dispatchEvent(new Event('pause')));
  // Six seconds in the background are enough for the app to drop its connection to the table.
  await page.clock.fastForward(6000);
  await expect.poll(isConnected).toBe(false);
  await platform.device({ resume: true });
  await expect.poll(isConnected).toBe(true);
  await expectStep(page, 'Bezahlung');
  // The selection may neither be given back in the pause nor on the return, because it is still
  // being paid outside.
  expect(await tables.sent('AbortPaymentSelect')).toEqual([]);
  // The app is not touched here: it has to notice by itself that the payment outside is done. Of
  // 29,00 €, 16,10 € remain without the burger.
  await outside.getByRole('link', { name: 'Bezahlen' }).click();
  await expect(
    page.getByText(/noch 5 unbezahlte Artikel, mit einer Summe von 16,10/),
  ).toBeVisible();
  await outside.close();

  await page.goBack();
  // No item is ticked, so the order consists of the tip alone and the number of unpaid items stays
  // at 5.
  await page.getByRole('textbox', { name: 'Trinkgeld' }).fill('2');
  await page.keyboard.press('Enter');
  await continueButton(page).click();
  await pay(page, 'Auf Rechnung');
  await expect(page.getByText(/noch 5 unbezahlte Artikel/)).toBeVisible();
  expect((await platform.orders()).map(({ order }) => order.grossprice)).toEqual([14.19, 2]);
  await expectNothingLocked(tables);
});

test('the last payer is thanked, although the app was ended at PayPal and the table is closed', async ({
  page,
  context,
  platform,
  tables,
}) => {
  // A single item, so that paying for it closes the table.
  await tables.putItems([{ name: 'Burger', price: 1290, vat: 700 }]);
  await chooseBurgerOnPhone(page, platform);
  const [outside] = await Promise.all([context.waitForEvent('page'), pay(page, 'PayPal')]);
  // Leaving the page ends the app while the payment is open. The new start has to find the table
  // and the unfinished payment again.
  await page.goto('about:blank');
  await page.goto('app/?device=android');
  await expect(tableBadge(page)).toBeAttached();

  // The hub is quicker than the payment's result.
  let answer = () => {};
  // The function passed in is kept outside the promise, so that the test decides when the held
  // request may go on.
  const held = new Promise<void>((resolve) => (answer = resolve));
  // Holds back the question for the payment's result until answer is called; the closing of the
  // table therefore arrives first.
  await page.route('**/GetStoredCheckoutPaymentModel', (route) =>
    held.then(() => route.continue()),
  );
  await outside.getByRole('link', { name: 'Bezahlen' }).click();
  await expect(heading(page, 'Der Tisch wurde geschlossen')).toBeVisible();
  answer();
  // The result has to clear the message about the closed table away, or it would cover the thanks.
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await expect(thanks(page)).toBeVisible();
});
