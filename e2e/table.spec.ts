/*
 * Plays guests who order at a restaurant table, in real browser pages, from reading the table code
 * to the pickup notice, payment or leaving. The tests act through buttons, headings and dialogs as
 * a guest sees them, while the `tables` fixture works the server side: it seats guests, puts items
 * on the table, changes states and steers single answers into errors. A test reaches its seat
 * either through the code and a name, or at once through `sitAt`. What the server received is then
 * compared with what the page shows.
 */
import type { Page } from '@playwright/test';
import { expectAccessible } from './fixtures/accessibility.ts';
import { installCamera, isCameraOn, showToCamera } from './fixtures/camera.ts';
import {
  arriveOnFriday,
  continueButton,
  dish,
  fillBasket,
  fridayNoon,
  passBasket,
} from './fixtures/ordering.ts';
import { storedValues } from './fixtures/stored-values.ts';
import { expect, sitAt, tableBadge, tableCode, test } from './fixtures/table.ts';

/**
 * The query that marks a table link. It works behind the platform's address for the camera as well
 * as behind `webshop/` for a link that is opened directly.
 */
const linkTo = (code: string) => `?type=QRcodescanner&QRcode=${code}`;
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name });
const heading = (page: Page, name: string) => page.getByRole('heading', { name, exact: true });
/**
 * The first figure is the number of items, the second the total, as in `['4', '32,60 €']`.
 */
const figures = (page: Page) => page.locator('qd-tablefigures dd');
const seats = (page: Page) => page.locator('.seat');

/**
 * Waits for the dialog to go, so that the next step cannot hit a button of the old one. `last()`
 * settles on one button where several share the name; Playwright would otherwise refuse the
 * ambiguous click.
 */
async function answer(page: Page, title: string | RegExp, choice: string): Promise<void> {
  const sheet = page.getByRole('dialog', { name: title });
  await sheet.getByRole('button', { name: choice, exact: true }).last().click();
  await expect(sheet).toBeHidden();
}

async function openScanner(page: Page): Promise<void> {
  await arriveOnFriday(page, 'webshop/#/menuservice');
  await button(page, 'Am Tisch bestellen').click();
}

/**
 * Needs a page that already knows the table code. The heading at the end proves that the guest has
 * a seat at table 12.
 */
async function sitDownAs(page: Page, name: string): Promise<void> {
  await button(page, 'Für mich bestellen').click();
  await page.getByRole('textbox').fill(name);
  await continueButton(page).click();
  await expect(heading(page, `Tisch 12, ${name}`)).toBeVisible();
}

/** Test browsers have no push service. */
function giveSubscription(page: Page, endpoint: string) {
  // Init scripts run before the page's own scripts on later navigations, so this has to be called
  // before the page is opened. The endpoint is handed over as an argument because the function
  // runs in the browser and cannot see variables of the test.
  return page.addInitScript((endpoint) => {
    const subscription = { endpoint, keys: { p256dh: 'public', auth: 'secret' } };
    Notification.requestPermission = async () => 'granted';
    // Patching the prototype reaches whichever push manager the page gets from its service worker.
    Object.assign(PushManager.prototype, { subscribe: async () => subscription });
  }, endpoint);
}

test('two guests sit down by camera and by link, order, and watch the kitchen', async ({
  page: mia,
  secondPage: ben,
  platform,
  tables,
}) => {
  test.slow(true, 'Two devices go all the way from the code to the notice.');
  await installCamera(mia);
  await openScanner(mia);
  await expect.poll(() => isCameraOn(mia)).toBe(true);
  await expectAccessible(mia);
  // An address of the platform that carries no table code has to be turned down like a foreign
  // one.
  await showToCamera(mia, `${platform.address}group/ABC`);
  await expect(mia.getByRole('dialog', { name: 'Falscher Tischcode' })).toBeVisible();
  expect(await isCameraOn(mia)).toBe(false);
  // The next code is held up while the dialog is still open and the camera is off. It is read when
  // 'Zurück' lets the scan go on, which brings up a dialog again.
  await showToCamera(mia, platform.address + linkTo('NOWHERE'));
  await answer(mia, 'Falscher Tischcode', 'Zurück');
  await expect(mia.getByRole('dialog')).toBeVisible();
  await showToCamera(mia, platform.address + linkTo(tableCode));
  await mia.getByRole('dialog').getByRole('button', { name: 'Schließen' }).first().click();
  await sitDownAs(mia, 'Mia');
  expect(await isCameraOn(mia)).toBe(false);

  const endpoint = 'https://push.example/ben';
  // Has to come before the visit below, or Ben's page would load without the replaced push
  // functions.
  await giveSubscription(ben, endpoint);
  await arriveOnFriday(ben, `webshop/${linkTo(tableCode)}`);
  await sitDownAs(ben, 'Ben');
  await fillBasket(ben, [dish.cookie]);
  await passBasket(ben);
  await button(ben, 'Ja, gerne').click();
  await expect(ben.getByText('Deine Bestellung auf Tischnummer 12 ist')).toBeVisible();
  await continueButton(ben).click();
  await button(ben, 'Tisch 12, Ben').click();
  await expect(seats(ben)).toHaveText([/Wir benachrichtigen Dich.*Ben.*in Zubereitung/]);
  // Ben's cookie shows up in Mia's count without any action on her page, so the table is updated
  // live.
  await expect(figures(mia).first()).toHaveText('1');

  await button(mia, /^Bestellen/).click();
  await expect(mia.locator('app-menugroup')).toBeVisible();
  await fillBasket(mia, [dish.pizza]);
  // Looks at the latest basket change only. Prices are in cents: 990 is the pizza's 9,90 €.
  expect((await tables.sent('ChangeBasket')).at(-1)).toMatchObject({
    change_type: 1,
    items: [{ position: 1, amount: 1, price: 990, orgprice: 990, vat: 1900 }],
  });
  // The double click adds two more pizzas, which makes three.
  await button(mia, /^mehr/i).first().dblclick();
  await passBasket(mia);
  await button(mia, 'Ja, gerne').click();
  // Mia's page has no replaced push functions, so the same 'Ja, gerne' that was enough for Ben
  // asks her for a phone number.
  await mia.getByRole('dialog').getByRole('textbox').fill('0171 3920040');
  await button(mia, 'Per SMS benachrichtigen').click();
  await expect(heading(mia, 'Vielen Dank für Deine Bestellung')).toBeVisible();
  await expectAccessible(mia);
  await continueButton(mia).click();
  await expect(seats(ben)).toHaveText([/Ben/, /^Mia3x .*in Zubereitung/]);
  // Three pizzas at 9,90 € are 29,70 €; with Ben's cookie at 2,90 € the table comes to four items
  // and 32,60 €.
  await expect(figures(mia)).toHaveText(['4', '32,60 €']);

  await tables.setState(30);
  // Three is the number of Mia's own pizzas, not the four items of the table.
  await expect(mia.getByRole('status').getByText('3 Abholbereit')).toBeVisible();
  await expect(ben.locator('qd-pickupstate')).toHaveText(['Abholbereit', 'Abholbereit']);
  const { notices } = await tables.overview();
  // Sorting makes the check independent of the sending order; capital 'SMS' comes before small
  // 'push'. The typed 0171 3920040 must have become +491713920040, with the country code in place
  // of the leading zero.
  expect(notices.map(({ kind, to }) => `${kind} ${to}`).sort()).toEqual([
    'SMS +491713920040',
    expect.stringContaining(`push {"endpoint":"${endpoint}"`),
  ]);

  await button(mia, 'Tisch 12, Mia').click();
  // A guest's own seat comes first: here Mia leads, while Ben's page lists Ben first.
  await expect(seats(mia)).toHaveText([/SMS an \+491713920040.*Mia/, /^Ben/]);
  await expectAccessible(mia);
  const changeNumber = async () => {
    await button(mia, 'Rufnummer bearbeiten').click();
    await mia.getByRole('dialog').getByRole('textbox').fill('0171 3920041');
    await button(mia, 'Übernehmen').click();
  };
  // The steered answer serves one call. The first change of the number therefore fails and the
  // second, with the same input, goes through.
  await tables.steer({ method: 'RegisterNotification', result: { status: 1 } });
  await changeNumber();
  await answer(mia, /leider ist ein Fehler aufgetreten/, 'Weiter');
  await changeNumber();
  await expect(seats(mia).first()).toContainText('SMS an +491713920041');
});

test('a guest without a camera types the code and a name', async ({ page, tables }) => {
  await page.addInitScript(() => {
    // Set before the app loads, so its first request for the camera is already refused.
    navigator.mediaDevices.getUserMedia = () => Promise.reject(new Error('refused'));
  });
  await openScanner(page);
  await expect(page.getByText('Leider können wir nicht auf Deine Kamera zugreifen.')).toBeVisible();
  await button(page, 'Tischcode eingeben').click();
  // Sends the event without the checks that `click()` waits for, while the text box is still
  // empty.
  await continueButton(page).dispatchEvent('click');
  await expect(page.getByText('Tischcode ist ungültig')).toBeVisible();
  await expectAccessible(page);
  // Lower case and the Enter key must do as well as the exact code and the button.
  await page.getByRole('textbox').fill(tableCode.toLowerCase());
  await page.keyboard.press('Enter');
  await expect(heading(page, 'Zusammen schmeckt es besser')).toBeVisible();
  await expectAccessible(page);

  // The code outlives a step back and a reload.
  await button(page, 'Für mich bestellen').click();
  await expect(heading(page, 'Bitte nenne uns Deinen Namen')).toBeVisible();
  await button(page, 'Zurück').click();
  await button(page, 'Für mich bestellen').click();
  await expect(heading(page, 'Bitte nenne uns Deinen Namen')).toBeVisible();
  await page.reload();
  for (const [name, message] of [
    ['Mi', 'Bitte gib mindestens 3 Buchstaben ein'],
    ['Mia-Lou', 'Bitte keine Sonderzeichen verwenden'],
    ['Chefin', 'Unzulässiger Name'],
  ]) {
    // Each name breaks a different rule: two letters are too few, the hyphen is a special
    // character, and 'Chefin' is long enough and all letters but still not allowed. The message
    // has to be the field's accessible description, not just text nearby.
    await page.getByRole('textbox').fill(name);
    await expect(page.getByRole('textbox')).toHaveAccessibleDescription(message);
    await expect(continueButton(page)).toBeDisabled();
  }
  await expectAccessible(page);
  await page.getByRole('textbox').fill('Mia');
  // Makes the first request for a place fail; the continue button then has to repeat it without
  // asking for the name again.
  await tables.steer({ method: 'GetPlace', result: { status: 5 } });
  await continueButton(page).click();
  await expect(page.getByText('Erneut scannen')).toBeVisible();
  await continueButton(page).click();
  await expect(heading(page, 'Tisch 12, Mia')).toBeVisible();
  await expect(figures(page)).toHaveText(['0', '0,00 €']);
  const newSeat = { table_no: '12', nickname: 'Mia', place_no: null, user_token: null };
  // An array has to match in length too, so exactly two requests went out. The second is as blank
  // as the first: the failed try left no place or token behind.
  expect(await tables.sent('GetPlace')).toMatchObject([newSeat, newSeat]);

  await button(page, /^Bezahlen/).click();
  await answer(page, 'Keine Artikel zur Zahlung vorhanden', 'Zurück');
  await expectAccessible(page);
  await button(page, 'Tisch 12, Mia').click();
  await answer(page, 'Es sind noch keine Bestellungen vorhanden', 'Zurück');
});

test('a guest calls the service, finds back from the home screen and leaves', async ({
  page,
  tables,
}) => {
  await sitAt(page, await tables.seat('Mia'), 'inHauseServiceSelector');
  await button(page, 'Service rufen').click();
  await expect(button(page, 'Abräumen')).toBeVisible();
  await expectAccessible(page);
  const call = async (name: string, choice: string) => {
    await button(page, name).click();
    await answer(page, /Serviceruf jetzt übermitteln/, choice);
  };
  // A cancelled call must not be sent; the list of service calls further down shows that it was
  // not.
  await call('Abräumen', 'Abbrechen');
  await tables.steer({ method: 'ServiceCall', result: { status: 1 } });
  await call('Kinderstuhl', 'Bestätigen');
  await answer(page, 'Serviceruf fehlgeschlagen!', 'Ok');
  await call('Mehr Wasser', 'Bestätigen');
  await answer(page, /erfolgreich übermittelt/, 'Ok');
  // Only the third call arrived, neither the cancelled nor the failed one. Its message is a text
  // of its own and not the label 'Mehr Wasser'.
  expect((await tables.overview()).serviceCalls).toEqual([
    { table_no: '12', nickname: 'Mia', message: 'Karaffe Wasser' },
  ]);

  await button(page, 'Home').click();
  // The items arrive while the guest is on the home page, and the badge there has to follow: 2 ×
  // 2,80 € = 5,60 €.
  await tables.putItems([{ name: 'Wasser', price: 280, amount: 2 }]);
  await button(page, /Du bist eingeloggt auf Tisch 12 2 Artikel 5,60/).click();
  await button(page, 'Tisch verlassen').click();
  await answer(page, /wirklich verlassen/, 'Schließen');
  await button(page, 'Tisch verlassen').click();
  await answer(page, /wirklich verlassen/, 'Tisch verlassen');
  await expect(page).toHaveURL(/#\/$/);
  await expect(tableBadge(page)).not.toBeAttached();
});

test('the landing page outlives a reload and a restart of the hub, but not the point of sale', async ({
  page,
  tables,
}) => {
  // A seat without a nickname is shown as 'Gast 1'.
  const seat = await tables.seat('');
  await tables.putItems([{ name: 'Cappuccino', price: 350, amount: 3, owner: seat }]);
  await sitAt(page, seat);
  await fillBasket(page, [dish.cookie]);
  await tableBadge(page).click();
  await expect(heading(page, 'Tisch 12, Gast 1')).toBeVisible();
  await page.reload();
  // Three cappuccinos at 3,50 € make 10,50 €. The cookie is still in the basket and must not
  // count.
  await expect(figures(page)).toHaveText(['3', '10,50 €']);

  await button(page, /^Bezahlen/).click();
  await answer(page, /noch Artikel in Deinem Warenkorb/, 'Abbrechen');
  // Cancelling the warning keeps the basket; confirming it further down empties it.
  expect((await tables.table())?.guests[0].basket).toHaveLength(1);

  // The guest taps while the hub is away.
  await tables.steer({ event: 'ServerIsDisconnecting' });
  await button(page, 'Tisch 12, Gast 1').click();
  await tables.putItems([{ name: 'Wasser', price: 280, amount: 2 }]);
  // The water was added after the hub had announced its end, so seeing it proves that the page has
  // connected again and caught up.
  await expect(seats(page)).toHaveText([/3x Cappuccino.*10,50/, /2x Wasser.*5,60/]);
  await button(page, 'Zurück').last().click();

  await button(page, /^Bezahlen/).click();
  await answer(page, /noch Artikel in Deinem Warenkorb/, 'Bestätigen');
  await expect(page).toHaveURL(/#\/inHausePayment$/);
  // Polled because the emptied basket may reach the server later than the page reaches the
  // payment.
  await expect.poll(async () => (await tables.table())?.guests).toMatchObject([{ basket: [] }]);

  await button(page, 'Home').click();
  // Without the connection to the point of sale, a tap on the badge must end the visit: the guest
  // lands on the start page and the badge is gone.
  await tables.steer({ method: 'GetStatus', result: { has_pos_connection: false } });
  await tableBadge(page).click();
  await answer(page, 'Keine Verbindung zum Restaurant', 'Weiter');
  await expect(page).toHaveURL(/#\/$/);
  await expect(tableBadge(page)).not.toBeAttached();
});

test("the phone's scanner shows through the page, gives up after 30 seconds and starts again", async ({
  page,
  platform,
}) => {
  await platform.device({ device: 'android' });
  // Installed before the page loads, so the scanner's timeout runs on the clock that is moved on
  // below.
  await page.clock.install({ time: fridayNoon });
  await page.goto('app/#/menuservice');
  await button(page, 'Am Tisch bestellen').click();
  await button(page, 'Licht').click();
  await expect(button(page, 'Licht')).toHaveAttribute('aria-pressed', 'true');
  // Climbs from the scanner's window to the root and collects every background colour, with the
  // last colour of a gradient. Duplicates fall away, so a fully transparent chain leaves one
  // entry; a single painted ancestor would add another and cover the phone's camera picture.
  const groundsBehindWindow = () =>
    page.locator('.window').evaluate((window) => {
      const grounds = [];
      for (let box: Element | null = window; box; box = box.parentElement) {
        const { backgroundColor, backgroundImage } = getComputedStyle(box);
        grounds.push(backgroundColor, ...(backgroundImage.match(/rgba?\(.*?\)/g) ?? []).slice(-1));
      }
      return [...new Set(grounds)];
    });
  await expect.poll(groundsBehindWindow).toEqual(['rgba(0, 0, 0, 0)']);

  await page.clock.fastForward(30_000);
  await answer(page, 'Der QR Code ist nicht lesbar', 'Schließen');
  // The scan is delivered only after the dialog is closed, so sitting down proves that the scanner
  // has started again.
  await platform.device({ scan: platform.address + linkTo(tableCode) });
  await sitDownAs(page, 'Mia');
  await expect(page.locator('.hide-background')).toHaveCount(0);
});

test.describe('in Safari', () => {
  test.use({ userAgent: 'Mozilla/5.0 (iPhone) Version/18.0 Mobile/15E148 Safari/604.1' });

  test('the app is offered until the guest closes the banner', async ({ page, tables }) => {
    await sitAt(page, await tables.seat('Mia'), 'inHauseServiceSelector');
    const banner = page.locator('qd-appbanner');
    await expect(banner).toContainText('Link in App öffnen?');
    await banner.getByRole('button', { name: 'Schließen' }).click();
    // Waits until the choice is stored, as a reload right after the click could come before the
    // write.
    await expect.poll(async () => (await storedValues(page))['bannerBeenClosed']).toBe(true);
    await page.reload();
    // Waits for the loaded page first; otherwise the banner would count as empty merely because
    // nothing has been drawn yet.
    await expect(button(page, 'Service rufen')).toBeVisible();
    await expect(banner).toBeEmpty();
  });
});
