/*
 * Works through the shop with the keyboard and checks after each change where the focus has gone.
 * `use` reaches a control through `tabTo` and presses a key there, while `tabTo` runs
 * `coveredControl` in the page after each press and fails if a bar hides the focused control.
 * `expectHeading` ties the screens together: it waits until the new screen's heading has the
 * focus, so that the next walk starts there and not on the screen being left. Some steps use
 * `press` or `dispatchEvent` on a locator instead, where the way to the control is not the point.
 */
import type { Locator, Page } from '@playwright/test';
import { expectAccessible } from './fixtures/accessibility.ts';
import {
  beginOrder,
  cash,
  continueButton,
  dish,
  fillBasket,
  fridayNoon,
  guestWithPhone,
  payButton,
} from './fixtures/ordering.ts';
import { expect, test } from './fixtures/test.ts';

/**
 * Retries until the heading is focused, which makes it the wait for a change of screen too.
 */
const expectHeading = (page: Page, name: string | RegExp) =>
  expect(page.getByRole('heading', { level: 1, name })).toBeFocused();

/** In the page: the name of the focused control, if one of the screen's bars lies over it. */
function coveredControl(): string | undefined {
  // This function is sent to the browser as text, so it can use nothing from the module around it.
  const control = document.activeElement!;
  const { x, y, width, height } = control.getBoundingClientRect();
  // Asks which element lies on top at the centre of the control and climbs from there to a bar. A
  // centre outside the window gives null, which counts as not covered.
  const bar = document
    .elementFromPoint(x + width / 2, y + height / 2)
    ?.closest('#mainNav, qd-subheader, qd-buybar, qd-basketbutton, .floating');
  // A control that belongs to the bar itself is fine. The markup is returned, rather than true, so
  // that a failed test names the control.
  return bar && !bar.contains(control) ? control.outerHTML : undefined;
}

/** Every control on the way must be in sight. */
async function tabTo(control: Locator, key = 'Tab'): Promise<void> {
  const page = control.page();
  await expect(control).toBeEnabled();
  // The focus is checked before each press, so a control that already has it needs none. The limit
  // ends the walk when a control cannot be reached, and the expectation after the loop judges the
  // last press.
  for (let presses = 0; presses < 80; presses++) {
    if (await control.evaluate((element) => element === document.activeElement)) {
      return;
    }
    await page.keyboard.press(key);
    expect(await page.evaluate(coveredControl)).toBeUndefined();
  }
  await expect(control).toBeFocused();
}

async function use(control: Locator, key = 'Enter'): Promise<void> {
  await tabTo(control);
  // The key goes to the page and not to the locator. `Locator.press` would focus the control by
  // itself and hide that Tab had not got there.
  await control.page().keyboard.press(key);
}

test('a whole order is placed by keyboard alone', async ({ page, platform }) => {
  const button = (name: string) => page.getByRole('button', { name });
  const link = (name: string) => page.getByRole('link', { name });
  const checkbox = (name: string | RegExp) => page.getByRole('checkbox', { name }).first();
  const announced = page.locator('qd-headertools [aria-live]');
  // The fixed time must be set before the page loads, so that the shop sees Friday noon from its
  // first look at the clock. Timers keep running.
  await page.clock.setFixedTime(fridayNoon);
  await page.goto('webshop/');
  await use(button('Annehmen'));

  await expectHeading(page, 'Startseite');
  await use(page.locator('.bottom-navigation').getByRole('button', { name: 'Speisekarte' }));
  await expect(page.locator('h1[langkey=phMenuService_Choice]')).toBeFocused();
  await use(button('Abholen'));
  await expectHeading(page, /Standort/);
  await use(button('Brivola Altstadt'));
  await expectHeading(page, 'Speisekarte');
  await use(link('Desserts'));
  await expectHeading(page, 'Desserts');
  await use(button('Schokocookie: In den Warenkorb'));
  await expect(announced).toHaveText('Artikel im Warenkorb: 1, zusammen 2,90 €');
  // Adding from the list does not change the screen, so here the focus has to stay on the pressed
  // button and only the live region speaks.
  await expect(button('Schokocookie: In den Warenkorb')).toBeFocused();

  await tabTo(link('Warenkorb ansehen'));
  // Walks backwards from the basket link, so the way up is checked for covered controls too. `use`
  // only walks with Tab, hence the separate Enter.
  await tabTo(button('Bowls & Salate'), 'Shift+Tab');
  await page.keyboard.press('Enter');
  await use(link('Falafel-Bowl'));
  await expectHeading(page, /^Falafel-Bowl/);
  await use(checkbox('Sesamreis'), 'Space');
  await use(button('In den Warenkorb'));
  await expectHeading(page, 'Speisekarte');
  await expect(announced).toContainText('Artikel im Warenkorb: 2');
  await use(link('Warenkorb ansehen'));

  await expectHeading(page, 'Warenkorb');
  await use(page.getByRole('group', { name: 'Schokocookie' }).getByLabel('Mehr'));
  await use(checkbox(/AGB/), 'Space');
  await use(continueButton(page));
  await expectHeading(page, 'Kundendaten');
  // The keys are the names of the text boxes. They are visited in the order in which
  // `guestWithPhone` lists them, and `tabTo` walks forwards from one to the next.
  for (const [name, value] of Object.entries(guestWithPhone)) {
    await tabTo(page.getByRole('textbox', { name }));
    await page.keyboard.type(value);
  }
  await use(continueButton(page));
  await expectHeading(page, 'Bezahlung');
  await use(checkbox(cash), 'Space');
  await use(payButton(page));
  await expectHeading(page, 'Vielen Dank für Deine Bestellung');
  // The array must match in length as well, so this also proves that only one order was placed.
  expect(await platform.orders()).toMatchObject([{ done: 'Authorised' }]);
});

test('a heading takes the focus when it comes late, and once a sheet has closed', async ({
  page,
}) => {
  await page.setViewportSize({ width: 1280, height: 700 });
  await beginOrder(page, 1);
  await expectHeading(page, 'Speisekarte');
  await expectAccessible(page);

  let deliver!: () => void;
  const delivered = new Promise<void>((resolve) => (deliver = resolve));
  await page.route(/NewProductDetails/, async (route) => {
    await delivered;
    await route.continue();
  });
  await page.goto(`webshop/#/menudetail/-1/${dish.pizza}/4711`);
  // The progress bar proves that the screen is up while its data is still held back. Only then
  // does `deliver` make the heading come late.
  await expect(page.getByRole('progressbar').first()).toBeVisible();
  deliver();
  await expect(page.locator('qd-buybar')).toBeVisible();
  await expectHeading(page, /Pizza/);

  // A finger opens a sheet without taking the focus from the heading.
  await page.evaluate(() => scrollTo(0, 300));
  // A dispatched click moves no focus, unlike a real click with the mouse in most browsers.
  await page.locator('button.stars').dispatchEvent('click');
  await page.getByRole('dialog').getByRole('button', { name: 'Schließen' }).press('Escape');
  await expectHeading(page, /Pizza/);
  // Focusing an element normally scrolls it into view. The heading must get the focus back without
  // moving the page from 300.
  expect(await page.evaluate(() => scrollY)).toBe(300);

  await page.goto('webshop/#/locationdetail/1');
  await expect(page.locator('qd-emptypage h1')).toBeFocused();

  // The sheet hands the focus back to its opener, on the screen that was left.
  await use(page.getByRole('button', { name: 'Konto' }));
  await use(page.getByRole('dialog').getByRole('button', { name: 'AGB' }));
  await expectHeading(page, 'AGB');
});

test('the keyboard goes on where a control has vanished', async ({ page }) => {
  const button = (name: string | RegExp) => page.getByRole('button', { name });
  const checkbox = (name: string) => page.getByRole('checkbox', { name });
  await beginOrder(page, 1);
  await fillBasket(page, [dish.pizza, dish.cookie, dish.lemonade]);
  await page.goto(`webshop/#/menudetail/-1/${dish.pizza}/4711`);
  await button(/Weitere Optionen anzeigen/).press('Enter');
  await expect(checkbox('Parmaschinken')).toBeFocused();
  await checkbox('Parmaschinken').press('Space');
  // Lowering the amount takes the option off again, and the button just pressed goes with it. The
  // checkbox has to catch the focus.
  await use(page.getByRole('group', { name: 'Parmaschinken' }).getByLabel('Weniger'));
  await expect(checkbox('Parmaschinken')).toBeFocused();
  await expect(checkbox('Parmaschinken')).not.toBeChecked();
  // Where a tap gives a button no focus, as on an iPhone, there is none to keep.
  await checkbox('Parmaschinken').press('Space');
  await checkbox('Parmaschinken').blur();
  await page
    .getByRole('group', { name: 'Parmaschinken' })
    .getByLabel('Weniger')
    .dispatchEvent('click');
  await expect(checkbox('Parmaschinken')).not.toBeChecked();
  await expect(checkbox('Parmaschinken')).not.toBeFocused();
  const [less, more] = ['Weniger', 'Mehr'].map((name) =>
    page.locator('qd-buybar').getByLabel(name),
  );
  // One up and one down again brings the amount back to its lowest value. `less` is then disabled
  // under the guest's finger but must keep the focus, or the next Tab would start elsewhere.
  await more.press('Enter');
  await expect(less).toBeEnabled();
  await less.press('Enter');
  await expect(less).toBeDisabled();
  await expect(less).toBeFocused();

  await page.goto('webshop/#/webshop');
  const names = page.locator('qd-basket li h3');
  const remove = (index: number) => button('Weniger').nth(index).press('Enter');
  // `allInnerTexts` does not wait, so the count has to be right before the names are read.
  await expect(names).toHaveCount(3);
  const [first, , last] = await names.allInnerTexts();
  // With lines A, B and C, removing index 1 moves C up, and C gets the focus. Removing index 1
  // again leaves no line after it, so A gets it. When A goes too, the heading takes over.
  await remove(1);
  await expect(names.filter({ hasText: last })).toBeFocused();
  await remove(1);
  await expect(names.filter({ hasText: first })).toBeFocused();
  await remove(0);
  await expectHeading(page, 'Warenkorb');
});
