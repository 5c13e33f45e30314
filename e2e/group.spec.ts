/*
 * Plays group orders at a table, from founding and inviting to ordering, paying and leaving. The
 * tables fixture keeps the shared state: it founds groups and adds members without a browser,
 * seats a page as one of them, and decides with steer how a call is answered. A page is then
 * driven through its visible labels, and the outcome is read from the page, from the table behind
 * the group code or from the calls that were sent. Steered answers are used up by the calls that
 * follow, so they have to be set right before the step they are meant for.
 */
import type { Page } from '@playwright/test';
import { products } from '../platform/data/products.ts';
import { expectAccessible } from './fixtures/accessibility.ts';
import { arriveOnFriday, dish, fillBasket } from './fixtures/ordering.ts';
import { expect, sitAt, tableBadge, tableCode, test, type Tables } from './fixtures/table.ts';
import type { Platform } from './fixtures/test.ts';

/**
 * A string has to match the whole accessible name. A pattern is for names that go on with changing
 * text, such as /^Warenkorb, 1/.
 */
const button = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: typeof name === 'string' });
const sheet = (page: Page, name: string) => page.getByRole('dialog', { name });
/**
 * Goes by the open dialog without naming it. With the same button in two open dialogs,
 * Playwright's strict mode would fail the click.
 */
const answer = (page: Page, name: string) =>
  page.getByRole('dialog').getByRole('button', { name, exact: true }).click();
const title = (page: Page) => page.getByRole('heading', { level: 1 });
const basket = (page: Page) => page.locator('qd-groupbasket').getByRole('status');
const lines = (page: Page) => page.locator('li[qd-groupline]');
const members = (page: Page) => page.locator('.members > li');
const send = (page: Page) => button(page, 'Gruppenbestellung absenden');
/** Product numbers of the point of sale. */
const [cookie, unknown] = [dish.cookie % 1000, 99_999];

/**
 * Has to be called inside a running test, since test.info() throws elsewhere. It doubles whatever
 * limit is configured.
 */
const allowForTwoDevices = () => test.setTimeout(2 * test.info().timeout);

/**
 * The limit counts the founder too: with 2, one friend can join and the group is full. Further
 * settings such as the name blacklist come in through changes.
 */
function limitGroups(tables: Tables, participants_per_group: number, changes = {}) {
  const labels = { group_order_label_de: 'Mit anderen bestellen', single_order_label_de: 'Allein' };
  const grouporder = { ...labels, is_active: true, participants_per_group };
  return tables.changeSettings(changes, { grouporder, use_tolvin_locations: [] });
}

function propose(platform: Platform) {
  const data = { group_limit_reached: false, group_names: ['Alpha', 'Beta', 'Gamma'] };
  return platform.answer('webshop/GetTableGroupInfo', { body: { data } });
}

/**
 * Arrives by the code of the table and stops at the empty form. The heading does not wait for the
 * proposed names, which the test with the held request relies on.
 */
async function beginFounding(page: Page): Promise<void> {
  await arriveOnFriday(page, `webshop/?type=QRcodescanner&QRcode=${tableCode}`);
  await button(page, /^Mit anderen bestellen/).click();
  await expect(title(page)).toHaveText('Neue Gruppenbestellung erstellen');
}

/**
 * Goes through the guest's own basket first and ends on the landing page of the group. Dishes that
 * are only put in with fillBasket stay with the guest.
 */
async function handToGroup(page: Page, product: number): Promise<void> {
  await fillBasket(page, [product]);
  await page.getByRole('checkbox', { name: /AGB/ }).check();
  await button(page, /^In den Gruppenwarenkorb/).click();
  await expect(page).toHaveURL(/#\/groupOrderServiceSelector$/);
}

test('a guest founds a group under a proposed name', async ({ page: anna, platform, tables }) => {
  // The entries differ from what is typed in case, spelling and outer blanks: STRASSE has to catch
  // Große Straße, as ß becomes SS in capitals. The blank entry must not forbid every name, since
  // Beta is accepted below.
  await limitGroups(tables, 4, { name_blacklist: [' admin ', 'STRASSE', ' '] });
  await propose(platform);
  await beginFounding(anna);

  const groupName = anna.getByRole('textbox', { name: 'Gruppenname eingeben' });
  await button(anna, 'Alpha').click();
  await anna.getByRole('textbox', { name: 'Gastname eingeben' }).fill('Anna');
  await groupName.fill('Große Straße');
  await expect(groupName).toHaveAccessibleDescription('Unzulässiger Gruppenname');
  // A group has one name, typed or picked. Typing releases the picked button, and picking Beta
  // empties the field and its error again.
  await expect(button(anna, 'Alpha')).toHaveAttribute('aria-pressed', 'false');
  await expect(button(anna, 'Weiter')).toBeDisabled();
  await expectAccessible(anna);
  await button(anna, 'Beta').click();
  await expect(groupName).toHaveValue('');
  await expect(groupName).toHaveAccessibleDescription('');

  // Only the next GetPlace is answered with status 3. The try after it goes through with the same
  // name.
  await tables.steer({ method: 'GetPlace', result: { status: 3 } });
  await button(anna, 'Weiter').click();
  await expect(sheet(anna, 'Gruppenname bereits in Benutzung')).toBeVisible();
  await answer(anna, 'Zurück');
  await expect(anna.getByRole('dialog')).toBeHidden();
  // The double click must lead to one call. Together with the refused one that makes the two
  // requests compared below.
  await button(anna, 'Weiter').dblclick();
  await expect(anna.getByText('Du hast die Gruppe Beta erfolgreich erstellt.')).toBeVisible();
  // The request offers back the proposed names without the chosen one: Beta is picked, so Alpha
  // and Gamma remain. Both tries have to send the same, since a refusal changes nothing in the
  // form.
  const request = {
    ...{ table_no: '12', group_name: 'Beta', group_code: '', nickname: 'Anna' },
    ...{ release_group_names: ['Alpha', 'Gamma'], place_no: null, user_token: null },
  };
  expect(await tables.sent('GetPlace')).toEqual([request, request]);
  // This call goes out separately, so it is polled. It lists all three proposals, Beta included.
  await expect
    .poll(() => tables.sent('ReleaseGroupNames'))
    .toEqual([{ group_names: ['Alpha', 'Beta', 'Gamma'] }]);
  await expectAccessible(anna);
  await button(anna, 'Weiter').click();
  await answer(anna, 'Freunde einladen');
  await expect(title(anna)).toHaveText('Freunde einladen');
  // The invitation screen has to find its group again after a reload.
  await anna.reload();
  await expect(title(anna)).toHaveText('Freunde einladen');
});

test('an order that the kitchen has is never called failed, and paying keeps the basket', async ({
  page,
  tables,
}) => {
  const anna = await tables.foundGroup('Beta', 'Anna');
  const ben = await tables.joinGroup(anna, 'Ben');
  const code = anna.group_code;
  await tables.fillGroupBasket(anna, [{ name: 'Suppe', price: 450 }]);
  await sitAt(page, ben, 'groupOrderServiceSelector');

  await test.step('the answer is lost with the line', async () => {
    // The delay holds the answer back for 15 seconds, which leaves time to cut the line after the
    // order has arrived.
    await tables.steer({ method: 'Order', delay: 15_000 });
    await send(page).click();
    await answer(page, 'Ja, jetzt bestellen');
    // The line may be dropped only when the table holds the item. Dropped earlier, the order
    // itself could be lost, and the confirmation expected below would be wrong.
    await expect.poll(async () => (await tables.table(code))!.items).toHaveLength(1);
    await tables.steer({ drop: true });
    await expect(page).toHaveURL(/#\/inHauseOrderConfirm$/);
  });

  await test.step('the hub refuses the second of two senders', async () => {
    await tables.fillGroupBasket(anna, [{ name: 'Burger', price: 1295 }]);
    await tableBadge(page).click();
    // Ben's dialog is opened while the burger is still in the basket. Anna's order then empties it
    // before he confirms.
    await send(page).click();
    await tables.call(anna, 'Order', { order_type: 1 });
    // Set after Anna's call, so that the refusal meets Ben's order and not hers. He still gets the
    // confirmation, because the dishes he wanted to send have been ordered.
    await tables.steer({ method: 'Order', result: { status: -1 } });
    await answer(page, 'Ja, jetzt bestellen');
    await expect(page).toHaveURL(/#\/inHauseOrderConfirm$/);
  });

  await test.step('the bill is paid while a dessert waits', async () => {
    // Items stand in the order in which they were sent: the soup from the first step, the burger
    // from the second.
    const [soup, burger] = (await tables.table(code))!.items;
    await tables.fillGroupBasket(ben, [{ name: 'Eis', price: 300 }]);
    // Each pair is an item and how many of it Anna pays. Both are paid in full, so no items
    // remain, while the dessert worth 300 was never sent and stays in the group basket.
    await tables.select(anna, [soup, 1], [burger, 1]);
    await tables.pay(anna);
    expect(await tables.table(code)).toMatchObject({ items: [], groupBasket: [{ price: 300 }] });
  });
});

test('a member shares the link, and a friend joins by it', async ({
  page: anna,
  secondPage: ben,
  platform,
  tables,
}) => {
  allowForTwoDevices();
  // Two places make the group full as soon as Ben has joined, which the end of the test checks on
  // Anna's page.
  await limitGroups(tables, 2);
  const founder = await tables.foundGroup('Beta', 'Anna');
  const code = founder.group_code;
  await sitAt(anna, founder, 'groupOrderShare');

  const link = await test.step('sharing', async () => {
    await expect(title(anna)).toHaveText('Freunde einladen');
    await expectAccessible(anna);
    // Without these permissions the test could not read back the copied link.
    await anna.context().grantPermissions(['clipboard-read', 'clipboard-write']);
    // Hides the share function of the browser behind a property of the same name, so that the page
    // offers its own dialog with the copy button.
    await anna.evaluate(() => Object.assign(navigator, { share: undefined }));
    await button(anna, 'Link teilen').click();
    await answer(anna, 'Link kopieren');
    await expect(anna.getByText('In die Zwischenablage kopieren')).toBeVisible();
    return anna.evaluate(() => navigator.clipboard.readText());
  });
  expect(link).toBe(`${platform.address}group/${code}`);

  await test.step('joining', async () => {
    // Ben starts at a table of his own with a cookie in his basket, so joining means giving
    // something up and has to be asked about.
    const own = await tables.seat('Ben', 'B1101');
    await tables.fillBasket(own, [{ name: 'Schokocookie', price: 290, product_id: cookie }]);
    await sitAt(ben, own);
    await ben.goto(link);
    // The invitation must outlast a reload before it is accepted.
    await ben.reload();
    await expect(title(ben)).toHaveText('Willkommen in der Bestellgruppe Beta von Anna');
    await ben.getByRole('textbox').fill('Anna');
    await expectAccessible(ben);
    // The name Anna is already taken, but the question about the table comes first. The double
    // click may open it only once.
    await button(ben, 'Beitreten').dblclick();
    await expect(sheet(ben, 'Möchtest Du den Tisch wirklich verlassen?')).toBeVisible();
    await answer(ben, 'Zurück');
    // Going back from the question must leave everything as it was: the basket with its one
    // article and the table.
    await expect(button(ben, /^Warenkorb, 1/)).toBeVisible();
    await expect(tableBadge(ben)).toHaveAccessibleName(/^Tischübersicht/);
    await button(ben, 'Beitreten').click();
    await answer(ben, 'Tisch verlassen');
    await expect(sheet(ben, 'Benutzername bereits in Benutzung')).toBeVisible();
    await answer(ben, 'Zurück');
    await expect(ben.getByRole('dialog')).toBeHidden();
    await ben.getByRole('textbox').fill('Ben');
    // This time no question has to be answered: the table was given up in the try before, and the
    // name is free.
    await button(ben, 'Beitreten').click();
    await expect(title(ben)).toHaveText('Bestellgruppe Beta');
    await expect(ben.getByRole('heading', { name: 'von Anna' })).toBeVisible();
    await expect(basket(ben)).toContainText('Keine Artikel ausgewählt');
    await expect(send(ben)).toBeDisabled();

    // Anna's page learns of the full group without a reload. The QR code can still be shown.
    await expect(button(anna, 'Link teilen')).toBeDisabled();
    await button(anna, 'Per QR-Code').click();
    await expect(anna.getByRole('dialog').getByRole('img', { name: 'Per QR-Code' })).toBeVisible();
    await expectAccessible(anna);
    await answer(anna, 'Weiter');
    await ben.reload();
    await expect(title(ben)).toHaveText('Bestellgruppe Beta');
  });
});

test('two members fill the basket, send it at the same moment and cause one order', async ({
  page: anna,
  secondPage: ben,
  tables,
}) => {
  allowForTwoDevices();
  await limitGroups(tables, 4);
  const founder = await tables.foundGroup('Beta', 'Anna');
  const code = founder.group_code;
  await sitAt(anna, founder, 'menugroup');
  // Ben joins after Anna, so guests[0] is Anna and guests[1] is Ben in the checks below.
  await sitAt(ben, await tables.joinGroup(founder, 'Ben'), 'menugroup');

  await test.step('filling the basket', async () => {
    await handToGroup(anna, dish.pizza);
    await button(anna, /^Meine Runde/).click();
    await expect(lines(anna)).toHaveCount(1);
    await handToGroup(ben, dish.cookie);
    // Nothing was done on Anna's page in between: the line that Ben handed over has to reach it by
    // itself.
    await expect(lines(anna)).toHaveCount(2);
    // Anna can set the course of her own pizza but not that of Ben's line.
    await expect(lines(anna).last().getByRole('button', { name: 'Vorspeise' })).toBeDisabled();
    await lines(anna).first().getByRole('button', { name: 'Vorspeise' }).click();
    await expect.poll(async () => (await tables.table(code))!.groupBasket[0].menu_course).toBe(1);
    await expectAccessible(anna);

    // This second cookie is not handed over. It shows Anna that Ben is still choosing, and the
    // group basket goes on counting 2 articles.
    await fillBasket(ben, [dish.cookie]);
    await expect(members(anna).last().getByRole('img', { name: 'wählt gerade aus' })).toBeVisible();
    await tableBadge(ben).click();
    await expect(basket(ben)).toContainText('2 Artikel im Wert von');
  });

  await test.step('sending', async () => {
    // Both dialogs are opened before either is confirmed. If one page went through alone, its
    // order would empty the basket before the other could ask to send it.
    await Promise.all([anna, ben].map((page) => send(page).click()));
    await Promise.all([anna, ben].map((page) => answer(page, 'Ja, jetzt bestellen')));
    for (const page of [anna, ben]) {
      await expect(page).toHaveURL(/#\/inHauseOrderConfirm$/);
    }
    const { items, groupBasket, guests } = (await tables.table(code))!;
    // The array has to match in length too, so a second order of the same dishes would show as
    // extra items. The mc of 1 is the course that Anna chose above.
    expect(items).toMatchObject([
      { am: 1, oi: 1, mc: 1, ut: guests[0].user_token },
      { am: 1, oi: 1, ut: guests[1].user_token },
    ]);
    expect(groupBasket).toEqual([]);
    // What Ben has not handed to the group is still his.
    await expect(button(ben, /^Warenkorb, 1/)).toBeVisible();
  });

  await test.step('following the dishes', async () => {
    await tableBadge(ben).click();
    await button(ben, /^Meine Runde/).click();
    // The guest's own entry comes first, although Anna founded the group.
    await expect(members(ben).getByRole('link')).toHaveText(['Ben', 'Anna']);
    await ben.getByRole('link', { name: 'Ben' }).click();
    await expect(lines(ben)).toHaveText([/in Zubereitung/]);
    // State 30 turns the text to Abholbereit on the open page, without a reload.
    await tables.setState(30, { code });
    await expect(lines(ben)).toHaveText([/Abholbereit/]);
  });
});

test('founding waits for the table, and gives back the names that it does not use', async ({
  page,
  platform,
  tables,
}) => {
  const groupInfo = '**/api/webshop/GetTableGroupInfo';
  let release!: () => void;
  // The executor of a promise runs at once, so release is set before anything can call it. The
  // exclamation mark above tells the compiler so.
  const held = new Promise<void>((resolve) => (release = resolve));
  // Every request for the group info waits for the same promise and goes on to the platform once
  // release is called.
  await page.route(groupInfo, (route) => held.then(() => route.continue()));
  await beginFounding(page);
  // Leaves the form while its request is still held. The names that arrive later belong to a form
  // that is gone and have to be given back all the same.
  await button(page, 'Zurück').click();
  await expect(page).toHaveURL(/#\/orderModeSelector$/);

  await button(page, /^Mit anderen bestellen/).click();
  await page.getByRole('textbox', { name: 'Gruppenname eingeben' }).fill('Delta');
  await page.getByRole('textbox', { name: 'Gastname eingeben' }).fill('Anna');
  await button(page, 'Weiter').click();
  // Weiter was clicked before the table info arrived, so founding can finish only from here on.
  release();
  await expect(page.getByText('Du hast die Gruppe Delta erfolgreich erstellt.')).toBeVisible();
  // One request for each time the form was opened. Delta was typed, so none of the names reserved
  // by the two is used and the list of reserved names has to end up empty.
  expect(await platform.requests('webshop/GetTableGroupInfo')).toHaveLength(2);
  await expect.poll(async () => (await tables.overview()).reservedNames).toEqual([]);
});

test('an invitation goes by what the backend says, and shows names as text', async ({
  page,
  platform,
  tables,
}) => {
  await limitGroups(tables, 3);
  // The names hold markup, something shaped like a placeholder, and $&, which String.replace would
  // expand inside a replacement text. All of it has to appear letter by letter.
  const [hostileGroup, hostileName] = ['<img src=x onerror=alert(1)>', '<b>{groupName}$&</b>'];
  const host = await tables.foundGroup(hostileGroup, hostileName);
  await tables.fillGroupBasket(host, [{ name: '<i>Suppe</i>', price: 450, product_id: unknown }]);
  // The address carries a wrong group name on purpose. The welcome below has to show the one that
  // belongs to the code.
  const invitation = (code = host.group_code) =>
    `webshop/?type=groupcode&loc=4711&groupcode=${code}&groupname=Falsch`;

  await arriveOnFriday(page, invitation());
  const welcome = `Willkommen in der Bestellgruppe ${hostileGroup} von ${hostileName}`;
  await expect(title(page)).toHaveText(welcome);
  await page.getByRole('textbox').fill('Ben');
  // The failure hits the first click on Beitreten. The second click has to succeed from the same
  // screen, with the name still filled in.
  await platform.answer('webshop/GetGroupcodeInfo', { status: 500 });
  await button(page, 'Beitreten').click();
  await expect(page.getByText('Fehlgeschlagen')).toBeVisible();
  await button(page, 'Beitreten').click();
  await expect(title(page)).toHaveText(`Bestellgruppe ${hostileGroup}`);
  await button(page, /^Meine Runde/).click();
  await expect(title(page)).toHaveText(`Bestellgruppe ${hostileGroup} von ${hostileName}`);
  await page.getByRole('link', { name: hostileName }).click();
  await expect(title(page)).toHaveText(`Bestellübersicht von ${hostileName}`);
  await expect(lines(page).getByRole('heading')).toHaveText('<i>Suppe</i>');

  // For a member the invitation leads straight into the group. The number of guests stays at 2, so
  // the guest has not joined a second time.
  await page.goto(invitation());
  await expect(title(page)).toHaveText(`Bestellgruppe ${hostileGroup}`);
  expect((await tables.table(host.group_code))!.guests).toHaveLength(2);

  // Lou takes the third of three places. From now on the invitation is refused, even on the page
  // of a guest who is already in the group.
  await tables.joinGroup(host, 'Lou');
  await page.goto(invitation());
  await sheet(page, 'Kein Beitritt möglich').getByRole('button', { name: 'Schließen' }).click();
  await expect(page).toHaveURL(/webshop\/#\/menuservice$/);

  // A code without a group is told apart from a full group by its own message.
  await page.goto(invitation('GONE'));
  await expect(sheet(page, 'Die Gruppe ist leider abgelaufen')).toBeVisible();
  await answer(page, 'Neue Bestellung');
  // The guest is still in the own group.
  await expect(tableBadge(page)).toHaveAccessibleName('Gruppenübersicht, 3');
});

test('the landing page sums up, sends, asks before paying or leaving, and expires', async ({
  page,
  tables,
}) => {
  const anna = await tables.foundGroup('Beta', 'Anna');
  const ben = await tables.joinGroup(anna, 'Ben');
  await tables.fillGroupBasket(ben, [{ name: 'Wasser', price: 0, amount: 3 }]);
  await sitAt(page, ben, 'groupOrderServiceSelector');
  // Three waters at 0 cost nothing, and the text then has to end without an amount.
  await expect(basket(page)).toHaveText(/3 Artikel im Wert von\s*$/);
  await tables.fillGroupBasket(anna, [{ name: 'Suppe', price: 450, amount: 2 }]);
  await tables.fillGroupBasket(ben, [{ name: 'Burger', price: 1295 }]);
  // 3 waters, 2 soups and 1 burger make 6 articles, and 0 + 2 × 450 + 1295 makes 2195 cents.
  await expect(basket(page)).toContainText('6 Artikel im Wert von 21,95 €');
  // The basket is filled but nothing has been ordered, so there is nothing to pay yet and the
  // dialog only says so.
  await button(page, /^Bezahlen/).click();
  await expect(page.getByRole('dialog')).toContainText(
    'noch keine Artikel in dieser Bestellgruppe',
  );
  await answer(page, 'Zurück');
  await expect(page.getByRole('dialog')).toBeHidden();
  await expectAccessible(page);

  await button(page, 'Gruppe verlassen').click();
  await answer(page, 'Schließen');
  // The same status as in the test with two senders, but here nobody else has sent the basket. It
  // is still full, so this is a real failure, and the guest can send again.
  await tables.steer({ method: 'Order', result: { status: -1 } });
  await send(page).click();
  await answer(page, 'Ja, jetzt bestellen');
  await expect(page.getByText('Fehlgeschlagen')).toBeVisible();
  await send(page).click();
  await answer(page, 'Ja, jetzt bestellen');
  await expect(page).toHaveURL(/#\/inHauseOrderConfirm$/);
  expect(await tables.sent('Order')).toEqual([{ order_type: 1 }, { order_type: 1 }]);

  // The cookie stays in the guest's own basket. Going on to pay asks first, and after Bestätigen
  // that basket has to be empty.
  await fillBasket(page, [dish.cookie]);
  await tableBadge(page).click();
  await button(page, /^Bezahlen/).click();
  await answer(page, 'Bestätigen');
  await expect(page).toHaveURL(/#\/inHausePayment$/);
  // Ben joined second, so his entry is at index 1.
  const ownBasket = async () => (await tables.table(ben.group_code))!.guests[1].basket;
  await expect.poll(ownBasket).toEqual([]);

  await tableBadge(page).click();
  await button(page, 'Gruppe verlassen').click();
  await answer(page, 'Gruppe verlassen');
  await expect(tableBadge(page)).not.toBeAttached();

  await page.goto(`webshop/?type=QRcodescanner&QRcode=${tableCode}`);
  await expect(button(page, /^Für mich bestellen/)).toBeVisible();
  await page.goto('webshop/');
  await tableBadge(page).click();
  await expect(title(page)).toHaveText('Bestellgruppe Beta');
  // The group ends while its page is open. The message has to come by itself, and the page stays
  // where it is until the guest answers.
  await tables.close(ben.group_code);
  await expect(sheet(page, 'Die Gruppe ist leider abgelaufen')).toBeVisible();
  await expect(page).toHaveURL(/#\/groupOrderServiceSelector$/);
  await answer(page, 'Neue Bestellung');
  await expect(page).toHaveURL(/#\/menuservice$/);
});

test("a member's page adds up, follows the kitchen and notices only the own dishes", async ({
  page,
  platform,
  tables,
}) => {
  // Gives the cookie a price of 2 and a deposit of 0.25 in the product lists of location key 4711,
  // so that the sums below are known.
  for (const { key, records } of products()) {
    const product = records.find(({ id }) => id === dish.cookie);
    if (product && key?.startsWith('4711')) {
      await platform.records(17, [{ ...product, price: 2, dep: 0.25, prices: [] }], { key });
    }
  }
  const anna = await tables.foundGroup('Beta', 'Anna');
  const code = anna.group_code;
  // Five names together with Anna and Ben make seven members, one more than the page shows before
  // all are asked for.
  for (const name of ['Cem', 'Dora', 'Emil', 'Finn', 'Gül']) {
    await tables.joinGroup(anna, name);
  }
  const ben = await tables.joinGroup(anna, 'Ben');
  await tables.call(ben, 'RegisterNotification', { type: 1, data: '+491713920040' });
  await tables.fillGroupBasket(ben, [
    { name: 'Keks', price: 200, amount: 3, product_id: cookie, menu_course: 3 },
  ]);
  // The soup is put in twice, for Ben and for Anna, so that noticing one can be told apart from
  // noticing the other.
  const soup = { name: 'Suppe', price: 450, amount: 2 };
  const [own] = await tables.putItems([{ ...soup, owner: ben }], code);
  await tables.putItems([{ ...soup, owner: anna }], code);
  await tables.setState(30, { code, hms: 11_58_00 });
  // Ben joined last, so his is the last entry.
  const noticed = async () => (await tables.table(code))!.guests.at(-1)!.noticed_items;

  await sitAt(page, ben, 'groupOrderOverview');
  await expect(members(page)).toHaveCount(6);
  // Ben's row holds 2 dishes ready, 3 × 200 cents = 6,00 € in the basket and 2 × 450 cents = 9,00
  // € ordered. The deposit is not in this row.
  await expect(members(page).first()).toHaveText(
    /Ben.*2\s+Abholbereit.*6,00\s€ \(3\).*9,00\s€ \(2\)/,
  );
  await button(page, 'Alle Mitglieder anzeigen').click();
  await expect(members(page)).toHaveCount(7);

  await page.getByRole('link', { name: 'Anna' }).click();
  await expect(lines(page)).toHaveText([/Suppe/]);
  // On the page of another member the guest can look but neither order nor pay.
  await expect(button(page, 'Jetzt bestellen')).toBeDisabled();
  await expect(button(page, 'Jetzt bezahlen')).toBeHidden();
  await button(page, 'Zurück').click();
  await expect(members(page)).toHaveCount(6);
  // Anna's soup is ready too, but looking at it must not mark anything as noticed for Ben.
  expect(await noticed()).toEqual([]);

  await page.getByRole('link', { name: 'Ben' }).click();
  // Here the deposit counts: 3 × 0,25 € is 0,75 €, which makes 6,75 € for the cookies. With 9,00 €
  // for the soups the total is 15,75 €.
  await expect(lines(page)).toHaveText([/inkl\. 0,75\s€ Pfand.*6,75\s€/, /9,00\s€.*Abholbereit/]);
  await expect(page.locator('.total')).toHaveText('Gesamtsumme 15,75 €');
  await expect.poll(noticed).toEqual([own.id]);
  await expectAccessible(page);

  const course = (name: string) => lines(page).first().getByRole('button', { name });
  // The change of course is refused once. The page then has to go back to Nachspeise, the course 3
  // that the line was put in with.
  await tables.steer({ method: 'ChangeBasket', result: { status: 1 } });
  await course('Vorspeise').click();
  await expect(page.getByText('Fehlgeschlagen')).toBeVisible();
  await expect(course('Nachspeise')).toHaveAttribute('aria-pressed', 'true');
  // Tapping the chosen course takes it away again, which the table keeps as 0.
  await course('Nachspeise').click();
  await expect(course('Nachspeise')).toBeHidden();
  await expect.poll(async () => (await tables.table(code))!.groupBasket[0].menu_course).toBe(0);
  await expect(page.locator('qd-readybadge')).toContainText('2');

  await button(page, 'Rufnummer bearbeiten').click();
  await expect(page.getByRole('dialog')).toContainText('hinterlegte Rufnummer +491713920040');
  // The number is typed in its national form: the leading 0 has to become +49 and the space has to
  // go.
  await page.getByRole('dialog').getByRole('textbox').fill('0171 3920041');
  await answer(page, 'Übernehmen');
  await expect(page.locator('qd-readynotice')).toContainText('+491713920041');

  // The state is still 30 and only its time is two minutes earlier. That alone makes the page call
  // the dishes abgeholt and drop the badge.
  await tables.setState(30, { code, hms: 11_56_00 });
  await expect(lines(page).last()).toContainText('abgeholt');
  await expect(page.locator('qd-readybadge')).toBeHidden();

  const unread = page.getByText('Die Bestellungen konnten nicht geladen werden.');
  // The failures have to be set before the reload, because the page reads the table while loading.
  const loseTable = async (times: number) => {
    await tables.steer({ method: 'GetTable', result: { status: 1 }, times });
    await page.reload();
    await expect(unread).toBeVisible();
  };
  // Repeats a step until the message is gone, giving it half a second after each. A single step
  // may come too early, before the app has set up its next try.
  const untilRead = (step: () => Promise<void>) =>
    expect(async () => {
      await step();
      await expect(unread).toBeHidden({ timeout: 500 });
    }).toPass({ intervals: [100] });

  // The reads of page and basket fail, and three of the four tries that the app makes by itself.
  await loseTable(5);
  await expectAccessible(page);
  // A jump fires a waiting timer at most once, and each failed try sets a new one, so the clock
  // has to be moved repeatedly.
  await untilRead(() => page.clock.fastForward(5000));
  await expect(title(page)).toHaveText('Bestellübersicht von Ben');
  await expect(button(page, 'Jetzt bezahlen')).toBeEnabled();

  // All of its tries fail, so it takes the guest's taps. The table can come between two of them.
  await loseTable(8);
  await untilRead(async () => {
    // Looks without waiting. If the table has arrived meanwhile, the button is gone, and a click
    // on it would wait in vain.
    if (await unread.isVisible()) {
      await button(page, 'Erneut versuchen').click();
    }
  });
});
