/*
 * Drives the webshop in a browser through the life of a customer account, from registration and
 * sign-in through password reset, addresses and past orders to sign-out and deletion. The tests
 * act on the page as a customer would and steer the platform behind it: they plant records or a
 * refusal, then compare the messages, the route and the requests that arrived. Elements are found
 * by their German wording, so a changed label breaks the helpers. A test that expects messages has
 * to begin with open, which installs the clock that expectMessage moves. Several tests also search
 * the browser's storage for personal data left behind.
 */
import type { Page } from '@playwright/test';
import { expectAccessible } from './fixtures/accessibility.ts';
import {
  beginOrder,
  dish,
  fillBasket,
  passBasket,
  passCustomerData,
  payCash,
} from './fixtures/ordering.ts';
import { acceptCookies } from './fixtures/steps.ts';
import { storedValues } from './fixtures/stored-values.ts';
import { expect, test, type Platform } from './fixtures/test.ts';
import { skipTime } from './fixtures/time.ts';

test.use({ viewport: { width: 390, height: 800 } });

/**
 * The platform knows this account from the start, with the password lecker123: registering it
 * again is refused. One test changes that password and others still sign in with the old one, so
 * the platform's state must not carry over from test to test.
 */
const emma = 'emma@brivola.example';
/**
 * The tests count on a planned answer serving one request, unless times says otherwise: the same
 * button pressed again reaches the platform's regular answer.
 */
const refusedWith = (code: number) => ({ status: 400, body: { code, status: 'refused' } });
/**
 * The second way to fail: no error status is given, and only success: false in the body tells it.
 * The page has to treat it like a refusal.
 */
const unsuccessful = { body: { data_type: '', data: { success: false } } };

/**
 * A name matches as a part of the text and in any case, so several buttons may fit. The last one
 * in document order is taken, which keeps the locator from failing on more than one match.
 */
const button = (page: Page, name: string) => page.getByRole('button', { name }).last();
/**
 * Without exact, 'Passwort' would also find 'Altes Passwort' and 'Neues Passwort'.
 */
const field = (page: Page, name: string) => page.getByLabel(name, { exact: true });
const submit = (page: Page) => page.locator('form:visible [type=submit]');
/**
 * Bodies in the order of arrival, including requests that got a planned refusal. Counts and
 * positions in the tests must allow for those failed attempts.
 */
const sent = async (platform: Platform, path: string) =>
  (await platform.requests(path)).map(({ body }) => body);
/**
 * The end is anchored, so an empty route matches only an address that ends with '#/'. The route
 * goes into the expression unescaped and must not hold characters with a special meaning there.
 */
const expectRoute = (page: Page, route: string) =>
  expect(page).toHaveURL(new RegExp(`#/${route}$`));

/** Each message counts once. */
async function expectMessage(page: Page, text: string): Promise<void> {
  // Messages already checked carry a mark and are left out, so a second 'Fehlgeschlagen' needs a
  // second message and cannot be satisfied by the first one still on screen.
  const message = page.locator('mat-snack-bar-container:not([data-seen])').last();
  await expect(message).toContainText(text);
  await message.evaluate((element) => element.setAttribute('data-seen', ''));
  // The same message is not shown twice within half a second.
  await page.clock.fastForward(600);
}

/** The locked button says what is missing. Hovering waits until no overlay covers it. */
async function tapLocked(page: Page): Promise<void> {
  // The hover has to come first, because the forced click skips the check for overlays.
  await submit(page).hover();
  // A normal click would wait for the button to become enabled and run into the time-out.
  await submit(page).click({ force: true });
}

async function open(page: Page, route: string): Promise<void> {
  // The clock must be in place before the page loads, so that the page's timers run on it from the
  // start. It holds for the whole browser context, further tabs included.
  await page.clock.install();
  await page.goto(`webshop/#/${route}`);
  await acceptCookies(page);
}

async function enter(page: Page, mail: string, password: string): Promise<void> {
  // The registration form has fields with the same labels. Waiting for this sentence makes sure
  // that the sign-in form is the one being filled.
  await expect(page.getByText('Du bist bereits registriert?')).toBeVisible();
  await field(page, 'E-Mail').fill(mail);
  await field(page, 'Passwort').fill(password);
  // Returns without waiting for an outcome, since callers use it for accepted and for refused
  // sign-ins alike.
  await field(page, 'Passwort').press('Enter');
}

async function signInAsEmma(page: Page): Promise<void> {
  // Needs a page that shows the header tabs, such as the registration route.
  await page.locator('qd-headertabs').getByText('Anmelden').click();
  await enter(page, emma, 'lecker123');
  await expectRoute(page, 'userprofile');
}

async function followMail(page: Page, subject: string): Promise<Page> {
  // The inbox opens in the same browser context, so the page behind the link shares storage and
  // sign-in with the shop's tab. The caller gets the tab on the page that the link led to, and may
  // go on there or close it.
  const inbox = await page.context().newPage();
  await inbox.goto('mail/');
  await inbox.getByRole('link', { name: subject }).first().click();
  return inbox;
}

/** Everything that the browser keeps for the page, as one text. */
function keptOnDevice(page: Page): Promise<string> {
  return page.evaluate(async () => {
    const done = <T>(request: IDBRequest<T>) =>
      new Promise<T>((resolve) => (request.onsuccess = () => resolve(request.result)));
    // Without a version number the database opens as it stands. The shop must already have created
    // it together with its store 'dic', otherwise the transaction throws.
    const database = await done(indexedDB.open('quendo'));
    const entries = await done(database.transaction('dic').objectStore('dic').getAll());
    // A connection left open would hold up a later upgrade or deletion of the database by the
    // page.
    database.close();
    // The history state and the address count too, because a token or password could linger there
    // without being in any storage.
    return JSON.stringify([entries, localStorage, sessionStorage, history.state, location.href]);
  });
}

test('a newcomer registers, activates, gives a name, and in the end deletes the account', async ({
  page,
  platform,
}) => {
  const consent = 'Ja zu {5} und {3}.';
  await platform.records(14, [{ id: 0, language: '', register_term_text_de: consent }]);
  const logged: string[] = [];
  // Listening starts before the page opens, so output from the first load is included when the log
  // is searched for the password further down.
  page.on('console', (message) => logged.push(message.text()));
  await open(page, 'registration');

  await tapLocked(page);
  // Three things are missing: the address, the password and the consent.
  await expect(page.locator('.error-validation-text')).toHaveCount(3);
  await expectAccessible(page);
  // The link sits with the consent, and reading the legal text must not count as agreeing to it.
  await page.locator('form').getByRole('link', { name: 'Datenschutz' }).click();
  await expect(page.getByRole('dialog')).toContainText('Was wir speichern');
  await button(page, 'Schließen').click();
  await expect(page.getByRole('checkbox')).not.toBeChecked();

  await field(page, 'E-Mail').fill(emma);
  await field(page, 'Passwort').fill('passwor1');
  await page.getByRole('checkbox').check();
  // An answer without any success entry has to count as a failure. The second submit then gets the
  // platform's own reply, that the address is taken.
  await platform.answer('account/RegisterCustomer', { body: { data: {} } });
  await submit(page).click();
  await expectMessage(page, 'Fehlgeschlagen');
  await submit(page).click();
  await expect(page.getByRole('alert')).toContainText(`${emma} ist bereits registert`);
  await page.locator('qd-headertabs').getByText('Anmelden').click();
  // Changing between the tabs carries the address over, but neither the password nor the tick.
  await expect(field(page, 'Passwort')).toHaveValue('');
  await expect(field(page, 'E-Mail')).toHaveValue(emma);
  await page.locator('qd-headertabs').getByText('Registrieren').click();
  await expect(page.getByRole('checkbox')).not.toBeChecked();

  await field(page, 'E-Mail').fill('anna@example.org');
  await field(page, 'Passwort').fill('passwor1');
  await page.getByRole('checkbox').check();
  await submit(page).click();
  await expect(page.getByText('die wir an anna@example.org geschickt haben')).toBeVisible();
  // The first two requests were the planned failure and the attempt with the known address, so
  // Anna's is the third.
  const [, , registration] = await sent(platform, 'account/RegisterCustomer');
  // The consent text names 5 before 3, yet the ids are expected in ascending order.
  expect(registration.terms.map(({ id }: { id: number }) => id)).toEqual([3, 5]);

  // This refusal may show only the passing message. The lasting alert belongs to the platform's
  // own answer that the address is not yet confirmed, which the next press brings.
  await platform.answer('account/SignInCustomer', refusedWith(102));
  await button(page, 'Weiter').click();
  await expectMessage(page, 'Fehlgeschlagen');
  await expect(page.locator('loginActivation [role=alert]')).toHaveCount(0);
  await button(page, 'Weiter').click();
  await expect(page.getByText('anna@example.org wurde noch nicht bestätigt')).toBeVisible();
  await platform.answer('account/RetryVeryfication', unsuccessful);
  await button(page, 'erneut senden').click();
  await expectMessage(page, 'Fehlgeschlagen');
  await button(page, 'erneut senden').click();
  await expectMessage(page, 'Erfolgreich ausgeführt');
  await expectAccessible(page);
  // Following the link confirms the address in another tab. The first tab then gets in with
  // 'Weiter' alone, without the password being typed again.
  await (await followMail(page, 'Bitte bestätige')).close();
  await button(page, 'Weiter').click();
  await expectRoute(page, 'registrationdata');

  await expect(button(page, 'Standorte auswählen')).toBeVisible();
  await tapLocked(page);
  // Two things are missing here: the first name and a location.
  await expect(page.locator('.error-validation-text')).toHaveCount(2);
  await expectAccessible(page);
  await field(page, 'Dein Vorname').fill('Anna ');
  await button(page, 'Standorte auswählen').click();
  await button(page, 'Brivola Insel').click();
  await expect(page.locator('#locationList button').first()).toContainText('Brivola Insel');
  await expectAccessible(page);
  await button(page, 'Bestätigen').click();
  await expect(button(page, '1 Standort ausgewählt')).toBeVisible();
  await platform.answer('account/SetUserInfo', refusedWith(400));
  await submit(page).click();
  await expectMessage(page, 'Fehlgeschlagen');
  await submit(page).click();
  await expectRoute(page, 'userprofile');
  await expect(page.getByRole('heading', { name: 'Anna', exact: true })).toBeVisible();
  // The form was submitted twice and the first attempt refused, yet the one chosen location may be
  // sent only once.
  expect(await sent(platform, 'like/SetLike')).toHaveLength(1);
  await expectAccessible(page);

  // The steps behind have nobody to activate any more, and sign nobody out.
  await page.goBack();
  await expect(page.getByText('Du bist bereits registriert?')).toBeVisible();
  // The password was typed in several steps by now. It must have reached neither the browser's
  // storage, history state and address nor the console.
  expect((await keptOnDevice(page)) + logged.join()).not.toContain('passwor1');
  await page.goto('webshop/#/userlike');
  // Anna has liked nothing but a location, so no other kind of like is offered.
  await expect(page.locator('.service-button')).toHaveText(['Standorte']);
  await expectAccessible(page);
  await page.goto('webshop/#/userprofiledetail/1');
  await expect(page.getByText('Sobald Du etwas in unserem Shop')).toBeVisible();

  await button(page, 'Mein Konto').click();
  await button(page, 'Profil löschen').click();
  const deleteButton = page.getByRole('dialog').getByRole('button', { name: 'Profil löschen' });
  await expect(deleteButton).toBeVisible();
  await expectAccessible(page);
  // Both kinds of failure close the dialog and leave the account alone. Each round opens the
  // dialog again, so it stands open for the successful deletion after the loop.
  for (const answer of [refusedWith(400), unsuccessful]) {
    await platform.answer('account/AnonymizeCustomer', answer);
    await deleteButton.click();
    await expectMessage(page, 'Fehlgeschlagen');
    await expect(deleteButton).toBeHidden();
    await button(page, 'Profil löschen').click();
  }
  await deleteButton.click();
  await expect(page.getByRole('heading', { name: 'erfolgreich gelöscht' })).toBeVisible();
  await expect(field(page, 'Vorname *')).toHaveCount(0);
  await button(page, 'Zum Startbildschirm').click();
  await expectRoute(page, '');
  // Polled, because the stored data may disappear a little after the start page shows.
  await expect.poll(() => keptOnDevice(page)).not.toContain('anna@');
});

test('a customer signs in where she is, resets and changes her password, and signs out', async ({
  page,
  platform,
}) => {
  await open(page, 'locationdetail/4711');
  const heart = page.locator('qd-favoritebutton button');
  await heart.click();
  await button(page, 'Anmelden').click();
  // The delay keeps the first sign-in under way while Enter is pressed again. Only one request may
  // arrive, so the second press has to be ignored.
  await platform.answer('account/SignInCustomer', { delay: 200 });
  await enter(page, emma, 'falsch');
  await page.keyboard.press('Enter');
  await expect(page.getByText('Dein Benutzername oder das Passwort ist falsch.')).toBeVisible();
  expect(await sent(platform, 'account/SignInCustomer')).toHaveLength(1);
  // A failed sign-in must leave the entry that stands for nobody in storage.
  await expect
    .poll(async () => (await storedValues(page))['quendoAuthData'])
    .toMatchObject({ nobody: true });
  await expectAccessible(page);

  // Who is told that it failed is not signed in.
  await platform.answer('account/GetUserInfo3', { ...refusedWith(400), times: 2 });
  await enter(page, emma, 'lecker123');
  await expectMessage(page, 'Fehlgeschlagen');
  await expect
    .poll(async () => (await storedValues(page))['quendoAuthData'])
    .toMatchObject({ nobody: true });
  // Both fields still hold their values, so pressing the button is enough. The guest returns to
  // the restaurant she came from, and the like that asked for the sign-in is carried out.
  await submit(page).click();
  await expectRoute(page, 'locationdetail/4711');
  await expect(heart).toHaveAttribute('aria-pressed', 'true');

  await page.goto('webshop/#/changepassword');
  // Both fields bear the same label: the first takes the new password, the second its repetition.
  const [chosen, repeated] = [0, 1].map((index) => field(page, 'Neues Passwort').nth(index));
  await field(page, 'Altes Passwort').fill('falsch');
  await chosen.fill('neues1234');
  await repeated.fill('neues1234');
  // The mismatch arises in the first field after the repetition was already right, so the
  // comparison has to run when either field changes.
  await chosen.fill('neues12345');
  await expect(page.getByText('Bitte gib das gleiche Passwort erneut ein')).toBeVisible();
  await expectAccessible(page);
  await chosen.fill('neues1234');
  await expect(submit(page)).toBeEnabled();
  await chosen.press('Enter');
  await expectMessage(page, 'Fehlgeschlagen');
  await field(page, 'Altes Passwort').fill('lecker123');
  await submit(page).click();
  await expectMessage(page, 'Erfolgreich ausgeführt');

  // Although the backend refuses the sign-out, the device must forget the customer: the failure is
  // reported, the start page opens and the personal data goes.
  await platform.answer('account/logout', refusedWith(400));
  await button(page, 'Abmelden').click();
  await expectMessage(page, 'Fehlgeschlagen');
  await expectRoute(page, '');
  await expect.poll(() => keptOnDevice(page)).not.toMatch(/emma@|Lindner|Schottenstra|neues1234/);

  // Without its legal texts nobody registers, but customers still sign in.
  await platform.records(14, [{ id: 0, language: '', register_term_text_de: 'Ja zu {99}.' }]);
  await page.reload();
  // The new consent text has to be stored before the test moves on, or the next route might still
  // work with the old one.
  await expect.poll(() => keptOnDevice(page)).toContain('{99}');
  await page.goto('webshop/#/loginactivation');
  await expectMessage(page, 'Fehlgeschlagen');
  await field(page, 'E-Mail').fill(emma);
  await field(page, 'Passwort').focus();
  // Pressing takes the focus from the password field. The button stays down for 50 ms, so the page
  // handles the lost focus before the release completes the click.
  await button(page, 'Passwort vergessen?').click({ delay: 50 });
  await expect(button(page, 'Passwort zurücksetzen')).toBeEnabled();
  await expectAccessible(page);
  // The account icon leads away from here, and the sign-in does not lead back.
  await button(page, 'Mein Konto').click();
  await page.getByRole('dialog').getByRole('button', { name: 'Jetzt registrieren' }).click();
  await expectRoute(page, 'registration');
  await expect(page.getByRole('dialog')).toBeHidden();
  await button(page, 'Mein Konto').click();
  await page.getByRole('dialog').getByRole('button', { name: 'Anmelden' }).click();
  await expect(button(page, 'Passwort vergessen?')).toBeVisible();
  await field(page, 'E-Mail').fill(emma);
  await button(page, 'Passwort vergessen?').click({ delay: 50 });
  await expect(button(page, 'Passwort zurücksetzen')).toBeVisible();
  await platform.answer('account/ForgotPassword', unsuccessful);
  await field(page, 'E-Mail').press('Enter');
  await expectMessage(page, 'Fehlgeschlagen');
  await button(page, 'Passwort zurücksetzen').click();
  await expect(button(page, 'Erneut anfordern')).toBeVisible();
  // The new password is set in the tab that the mail opened, while the first tab still shows its
  // sign-in form and accepts the new password there.
  const reset = await followMail(page, 'Dein neues Passwort');
  await field(reset, 'Neues Passwort').fill('drittes123');
  await button(reset, 'Speichern').click();
  await expect(reset.getByText('Ab jetzt gilt')).toBeVisible();
  await enter(page, emma, 'drittes123');
  await expectRoute(page, 'userprofile');
});

test('a customer edits her data, addresses and tastes', async ({ page, context, platform }) => {
  await open(page, 'registration');
  await signInAsEmma(page);
  await button(page, 'Mein Konto').click();
  await expect(field(page, 'Nachname *')).toHaveValue('Lindner');
  await field(page, 'Nachname *').fill('Roth');
  await field(page, 'Geschlecht').selectOption('Divers');
  const typeDay = async (day: string) => {
    await field(page, 'Tag').click();
    await page.keyboard.type(day);
  };
  // The stored birthday is in June 1993, and June has 30 days, so 31 makes the date invalid. The
  // message waits for the submit and does not come on leaving the field; once the day is 30,
  // leaving the field removes it.
  await typeDay('31');
  const dateMessage = page.getByText('Geburtsdatum ist ungültig.');
  await field(page, 'Vorname *').focus();
  await expect(dateMessage).toBeHidden();
  await submit(page).click();
  await expect(dateMessage).toBeVisible();
  await expectAccessible(page);
  await typeDay('30');
  await field(page, 'Vorname *').focus();
  await expect(dateMessage).toBeHidden();
  await context.setOffline(true);
  await expect(submit(page)).toBeDisabled();
  await context.setOffline(false);
  await submit(page).click();
  await expectMessage(page, 'Erfolgreich ausgeführt');
  // After saving there is nothing left to save, so the button locks again.
  await expect(submit(page)).toBeDisabled();
  // One entry in the list means exactly one request: the attempt with 31 June sent nothing. The
  // date travels as one number, year, month and day in a row, so 30 June 1993 becomes 19930630.
  expect(await sent(platform, 'account/SetUserInfo')).toMatchObject([
    { data: { fname: 'Emma', name: 'Roth', bday_ymd: 19930630, gender: '3' } },
  ]);

  await page.goto('webshop/#/userprofile');
  await button(page, 'Vorlieben').click();
  await button(page, 'Scharf: Mag ich').click();
  await expectAccessible(page);
  await button(page, 'Speichern').click();
  await expectMessage(page, 'Erfolgreich ausgeführt');
  // The reload shows that the taste was really kept and not just marked on the open page.
  await page.reload();
  await expect(button(page, 'Scharf: Mag ich')).toHaveAttribute('aria-pressed', 'true');

  await page.goto('webshop/#/userprofiledetail/0');
  await expect(field(page, 'Nachname *')).toBeVisible();
  await button(page, 'Meine Adressen').click();
  const cards = page.locator('qd-addressestab [accountTile] strong');
  await expect(cards).toHaveText(['Schottenstraße 8', 'Seeblick Architekten, Bücklestraße 3']);
  await expectAccessible(page);
  await button(page, 'Neue Adresse').click();
  await field(page, 'Straße & Hausnummer *').fill('Hauptstr. 1 ');
  // Typing in one field must not yet blame the empty ones. Only the tap on the locked button
  // reports the postcode and the town.
  await expect(page.locator('.error-validation-text')).toHaveCount(0);
  await tapLocked(page);
  await expect(page.locator('.error-validation-text')).toHaveCount(2);
  await expectAccessible(page);
  await field(page, 'PLZ *').fill('78462');
  await field(page, 'Ort *').fill('Konstanz');
  // A refused read of the customer's data must not turn a stored address into a failure, and the
  // new card has to appear all the same.
  await platform.answer('account/GetUserInfo3', refusedWith(400));
  await submit(page).click();
  await expectMessage(page, 'Erfolgreich ausgeführt');
  await expect(cards).toHaveText([/Schotten/, /Seeblick/, 'Hauptstr. 1']);
  // The street was typed with a trailing space, which must be gone from the request.
  expect(await sent(platform, 'account/SetCustomerFurtherAddress')).toEqual([
    {
      token: '',
      address: { AddresstypeID: 1, Adress: 'Hauptstr. 1', Plz: '78462', City: 'Konstanz' },
    },
  ]);

  await button(page, 'Seeblick').click();
  await button(page, 'Adresse löschen').click();
  // Exact, because 'Ja' would otherwise match inside longer button names.
  await page.getByRole('button', { name: 'Ja', exact: true }).click();
  await expectMessage(page, 'Erfolgreich ausgeführt');
  await expect(cards).toHaveText([/Schotten/, 'Hauptstr. 1']);

  // An address that could not be read is not saved over.
  await platform.answer('account/GetUserInfo3', refusedWith(400));
  await button(page, 'Schottenstraße').click();
  await expectMessage(page, 'Fehlgeschlagen');
  await field(page, 'Straße & Hausnummer *').fill('Seeweg 2');
  await tapLocked(page);
  // After the tap the stored town appears in the form, and the street typed in the meantime
  // survives, as the request below shows.
  await expect(field(page, 'Ort *')).toHaveValue('Konstanz');
  await submit(page).click();
  await expectMessage(page, 'Erfolgreich ausgeführt');
  expect(await sent(platform, 'account/SetCustomerMainAddress')).toMatchObject([
    { address: { address: 'Seeweg 2', city: 'Konstanz', country: 'Deutschland' } },
  ]);

  // When no address can be found for the route, the page reports it and offers the form for a new
  // one, which has nothing to delete.
  await page.goto('webshop/#/useraddress/1/office');
  await expectMessage(page, 'Fehlgeschlagen');
  await expect(page.getByRole('heading', { name: 'Neue Lieferadresse' })).toBeVisible();
  await expect(button(page, 'Adresse löschen')).toHaveCount(0);
});

test('the order just paid is in the history, with its receipt', async ({ page, context }) => {
  await beginOrder(page, 1);
  await page.goto('webshop/#/registration');
  await signInAsEmma(page);
  await button(page, 'Meine Bestellungen').click();
  const orders = page.locator('qd-orderstab [accountTile]');
  await expect(orders.first()).toContainText('19,80');

  await page.goto('webshop/#/menudetail/-1/20101/4711');
  await expect(page.locator('qd-favoritebutton button')).toHaveAttribute('aria-pressed', 'true');
  await fillBasket(page, [dish.cookie]);
  await passBasket(page);
  await passCustomerData(page, {});
  await payCash(page);
  await page.goto('webshop/#/userprofiledetail/1');
  // The newest order stands first, so the older one over 19,80 has moved down.
  await expect(orders.first()).not.toContainText('19,80');
  await expectAccessible(page);
  await orders.first().click();
  await expect(page.locator('dd')).toContainText(['Abholung', 'In Bearbeitung', '71001']);
  await expectAccessible(page);
  const total = await page.locator('tfoot td').innerText();
  const pin = await page.getByRole('heading', { name: 'PIN:' }).innerText();
  // The wait starts before the click, otherwise the new tab could open unnoticed.
  const opening = context.waitForEvent('page');
  await button(page, 'Zur Rechnung').click();
  const receipt = await opening;
  // The heading holds a label as well, and its last four characters are the PIN.
  await field(receipt, 'PIN').fill(pin.slice(-4));
  await button(receipt, 'Anzeigen').click();
  await expect(receipt.getByRole('row', { name: 'Total' })).toContainText(total);

  await page.goto('webshop/#/userprofile');
  await button(page, 'Abmelden').click();
  await expectRoute(page, '');
  // The order's number stays, for a payment that may still come back from an outside page.
  await expect.poll(() => keptOnDevice(page)).not.toMatch(/emma@|Lindner|3920030/);
});

test('a sign-in at another provider ends on the profile and leaves no tokens behind', async ({
  page,
}) => {
  await open(page, '');
  // The consent must be stored before the page is left, as leaving could cut the writing short.
  await expect.poll(() => keptOnDevice(page)).toContain('cookieConsent');
  await page.goto('providers/');
  await page.getByRole('link', { name: 'Über Google anmelden' }).click();
  await page.getByRole('link', { name: 'Weiter als Mika Sommer' }).click();
  await expect(page.getByText('mika@google.example')).toBeVisible();
  // The anchored end also shows that nothing from the provider is still attached to the address.
  await expect(page).toHaveURL(/webshop\/#\/userprofile$/);
  expect(await keptOnDevice(page)).not.toContain('extern_login');
  // Going back must not lead to an address that carries the provider's answer, so the history is
  // checked as well.
  await page.goBack();
  await expect(page).toHaveURL(/webshop\/(#\/)?$/);
  expect(await keptOnDevice(page)).not.toContain('extern_login');

  await page.goto('webshop/#/onboarding');
  await button(page, 'Anmelden').click();
  await expect(page.getByText('Du bist bereits registriert?')).toBeVisible();
  // The changed query forces a full load, unlike the moves before it that change only the part
  // after '#'.
  await page.goto('webshop/?start#/login');
  await expectRoute(page, '');
});

test('two tabs share the sign-in, its renewal and its end', async ({ page, context, platform }) => {
  await open(page, 'locationdetail/4711');
  const heart = page.locator('qd-favoritebutton button');
  await expect(heart).toHaveAttribute('aria-pressed', 'false');
  const other = await context.newPage();
  await other.goto('webshop/#/registration');
  // These first tokens are short-lived. The two skips below add up to 361 seconds, more than the
  // 280 given here, so a tab that missed the renewal would be left with expired ones.
  await platform.tokens(280);
  await signInAsEmma(other);
  await expect(heart).toHaveAttribute('aria-pressed', 'true');

  // One tab gets the new tokens, and both outlast the old ones.
  await platform.tokens();
  await skipTime(page, 61_000);
  // The expiry in 2099 belongs to the tokens planned just above. Finding it in storage proves the
  // renewal before the clock passes the end of the old tokens.
  await expect.poll(() => keptOnDevice(page)).toContain(String(Date.UTC(2099, 0)));
  await skipTime(page, 300_000);
  for (const tab of [other, page]) {
    await tab.goto('webshop/#/billinginfo');
    await expect(field(tab, 'Ort *')).toHaveValue('Konstanz');
  }

  // Back from the billing page to the profile, where the sign-out is. The other tab must leave its
  // own billing page without being touched.
  await other.goBack();
  await button(other, 'Abmelden').click();
  await expectRoute(page, '');
  await expect(field(page, 'Ort *')).toHaveCount(0);
  await expect.poll(() => keptOnDevice(page)).not.toMatch(/emma@|Lindner|Schottenstra/);
});

test('on a phone an unfinished registration is taken up, or given up', async ({
  page,
  platform,
}) => {
  // This customer has an account but no name yet, which is why the sign-in leads to the form for
  // the missing data and not to the profile.
  await platform.customer('anna@example.org', 'passwor1');
  await page.goto('app/?device=android#/registration');
  await page.locator('qd-headertabs').getByText('Anmelden').click();
  await enter(page, 'anna@example.org', 'passwor1');
  await expectRoute(page, 'registrationdata');
  await button(page, 'Zurück').click();
  await expectRoute(page, '');
  // One anonymous sign-in comes with the start, and a second one follows when Anna's unfinished
  // registration is given up.
  expect(await sent(platform, 'account/SignInAnonymous')).toHaveLength(2);

  // The name of somebody who is not signed in would go to the phone's own record.
  await page.goto('app/?device=android#/registrationdata');
  // Emma's name is known, so signing in takes her past the form.
  await enter(page, emma, 'lecker123');
  await expect(button(page, 'Bonuspunkte einsehen')).toBeVisible();
  await button(page, 'Meine Likes').click();
  await expect(page.locator('.service-button')).toHaveText([/News|Standorte|Events/, /./, /./]);
});
