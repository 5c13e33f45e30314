/*
 * Plays guests ordering at the kiosk in a browser, from the start page through dishes, filter and
 * basket to a cancelled order. A test that needs its own menu stocks the platform first, then
 * opens the kiosk with the bridge, and from there acts on the page's buttons. What happened is
 * read back from basket lines, total and scroll position, so the sums prove whether a touch
 * counted once, twice or not at all. The small locators at the top look their element up anew at
 * each use, which lets them outlive a change of screen.
 */
import type { Locator, Page } from '@playwright/test';
import { webshopSettings } from '../platform/data/webshop-settings.ts';
import { expectAccessible } from './fixtures/accessibility.ts';
import {
  addAtOnce,
  addBowl,
  basketLines,
  beginOrder,
  button,
  card,
  expectFitForFingers,
  fillers,
  kioskDishes,
  scrollTop,
  slip,
  stockKiosk,
  swipe,
  touch,
  touchTwice,
} from './fixtures/kiosk-menu.ts';
import { expect, expectKioskScreen, startKiosk, test } from './fixtures/kiosk.ts';

const total = (page: Page) => page.getByRole('complementary').locator('.sot-total b');
const list = (page: Page) => page.locator('sot-product-list .area');
const marked = (page: Page) => page.getByRole('navigation').locator('[aria-current]');

test('a bowl is put together step by step, changed, and joined by other dishes', async ({
  page,
  platform,
  bridge,
}) => {
  await stockKiosk(platform);
  // The location names no colours for the text on these.
  const style = [
    { key: '--color1', value: '#1d4f2a' },
    { key: '--color3', value: '#ffe08a' },
  ];
  await platform.records(1016, style, { key: '4711', replace: true });
  await startKiosk(page, bridge);
  await page.locator('sot-splashscreen').click();
  await expect(page.getByRole('heading', { name: 'Sprache / Language' })).toBeVisible();
  await expectFitForFingers(page);
  await button(page, 'Hier essen').click();

  await expect(card(page, 'Bowl')).toContainText('9,50 €');
  // A bowl has steps to go through, so its card offers no direct way to add it, unlike the wrap
  // and the cola further down.
  await expect(button(card(page, 'Bowl'), 'Hinzufügen')).toHaveCount(0);
  await expect(card(page, 'Wrap')).toContainText('7,30 €');
  // The card names the price without the deposit, the basket includes it: two colas later make
  // 6,40, which is 2 × (3,05 + 0,15).
  await expect(card(page, 'Cola')).toContainText('3,05 € (zzgl. Pfand)');
  await expect(card(page, 'Pasta')).toContainText('6,80 €');
  // With an empty basket this touch must lead nowhere; the next steps still find the menu.
  await touch(button(page, 'Jetzt bestellen'));

  const requirement = page.locator('sot-requirement');
  const add = button(page, 'Hinzufügen');
  await button(page, 'Bowl').click();
  await expect(requirement).toHaveText('Bitte wählen: 0/1');
  // Going on without a choice is refused: the requirement gets its warning class and the step with
  // the heading Basis stays.
  await button(page, 'Weiter').click();
  await expect(requirement).toHaveClass('obligation');
  await expect(page.getByRole('heading', { name: 'Basis' })).toBeVisible();
  // This step takes one choice, so a new one replaces the last. After three presses a single
  // button may be pressed, and the locator below would fail on two.
  for (const name of ['Quinoa', 'Reis', 'Quinoa']) {
    await button(page, name).click();
  }
  await expect(page.getByRole('button', { pressed: true })).toHaveAccessibleName('Quinoa');
  await button(page, 'Weiter').click();

  // Tofu cannot be chosen: the count must still be 0 of 3 after the touch.
  await touch(button(page, 'Tofu'));
  await expect(requirement).toHaveText('Bitte wählen: 0/3');
  // Four presses meet a limit of three. The second Mais is dropped, which is why the basket later
  // shows 2x Avocado but a single Mais.
  for (const name of ['Avocado', 'Avocado', 'Mais', 'Mais']) {
    await button(page, name).click();
  }
  await expect(requirement).toHaveText('Bitte wählen: 3/3');
  await expectFitForFingers(page);
  // The dish cannot be added before the last step, neither on the way there nor after stepping
  // back. These touches would otherwise end the composing early.
  await touch(add);
  await button(page, 'Weiter').click();
  await button(page.locator('sot-extras-steps'), 'Zurück').click();
  await expect(add).toBeDisabled();
  await touch(add);
  await button(page, 'Weiter').click();
  await expect(basketLines(page)).toHaveText([
    'Bowl9,50 €',
    'Quinoa+1,00 €',
    'Mais+0,50 €',
    '2x Avocado+3,00 €',
  ]);
  // The bowl counts while it is still being put together: 9,50 + 1,00 + 0,50 + 3,00 = 14,00.
  await expect(total(page)).toHaveText('14,00 €');
  // Two quick touches add one bowl. The total stays at 14,00, where a second bowl would make it
  // 28,00.
  await touchTwice(add);
  await expectKioskScreen(page, 'menu');
  await expect(total(page)).toHaveText('14,00 €');

  // An edited line keeps its place and its count.
  await addAtOnce(page, 'Wrap');
  await addAtOnce(page, 'Cola');
  await addAtOnce(page, 'Cola');
  // 14,00 for the bowl, 7,30 for the wrap and 2 × 3,20 for the colas.
  await expect(total(page)).toHaveText('27,70 €');
  await expectFitForFingers(page);
  const bowl = basketLines(page).first();
  await button(bowl, 'Mehr').click();
  await button(bowl, 'Ändern').click();
  // While a line is being changed, the total shows that line alone: 2 × 14,00, without the wrap
  // and the colas.
  await expect(total(page)).toHaveText('28,00 €');
  for (const name of ['Reis', 'Weiter', 'Weiter', 'Fertig']) {
    await button(page, name).click();
  }
  // Reis costs nothing extra, so a bowl is now 13,00 and two are 26,00. Patterns are matched
  // against the text as it stands, without the whitespace clean-up that plain strings get, hence
  // the dots and \s in place of spaces.
  await expect(basketLines(page)).toHaveText([
    /^Bowl26,00.€Reis,\s+Mais,\s+2x Avocado2$/,
    /^Wrap7,30.€2x Dip1$/,
    /^Cola6,40.€\(inkl. Pfand\)2$/,
  ]);
  // Taking one from a count of one removes the line. The wrap has to go first, since it is found
  // as the second line and would move up once the bowl is gone.
  await button(basketLines(page).nth(1), 'Weniger').click();
  await button(bowl, 'Entfernen').click();
  await expect(total(page)).toHaveText('6,40 €');

  // A recipe link is the way back from its products.
  await button(page, 'Pasta').click();
  await expect(card(page, 'Penne')).toContainText('7,20 €');
  await expectFitForFingers(page);
  await button(page, 'Penne').click();
  await expectKioskScreen(page, 'product');
  await button(page, 'Zurück').click();
  await button(page, 'Spaghetti').click();
  await add.click();
  await expectKioskScreen(page, 'menu');
  // The two colas at 6,40 and the Spaghetti at 6,80, the price that the Pasta card showed from the
  // start.
  await expect(total(page)).toHaveText('13,20 €');

  // What a product contains follows the language.
  const properties = page.locator('sot-properties');
  await button(page, 'Cola').click();
  await expect(properties).toContainText(/2,50g.*Farbstoff/);
  await expectFitForFingers(page);
  // Its links are for other products. Here they would lead out of the order.
  await touch(properties.getByText('Seebrunnen'));
  // A field would open a window of the system.
  await touch(properties.getByText('Konstanz'));
  await expect(properties.getByRole('checkbox')).not.toBeChecked();
  await button(page, 'Sprache').click();
  await button(page, 'English').click();
  // The change of language keeps the product open and also turns the decimal comma into a point.
  await expect(properties).toContainText(/2\.50g.*artificial colours/);
  await button(page, 'Back').click();
  await expectKioskScreen(page, 'menu');

  // A product's address without a product leads to the menu.
  await page.evaluate(() => (location.hash = '#/sot/product'));
  await expectKioskScreen(page, 'menu');
  // The basket has survived the detour, and the total now follows the English number format.
  await expect(total(page)).toHaveText('13.20 €');
  await button(page, 'Cancel').click();
  await button(page, 'Yes, cancel').click();
  await beginOrder(page);
  // Cancelling has to empty the basket, or the next guest would begin with this one's dishes.
  await expect(basketLines(page)).toHaveCount(0);
  expect(await bridge.frames('$09:')).toEqual([]);
});

test('a filter narrows menu and recommendations for one guest only', async ({
  page,
  platform,
  bridge,
}) => {
  await stockKiosk(platform, {
    dishes: [...kioskDishes, ...fillers(12)],
    blocked: [41],
    recommends: true,
  });
  // With this setting the filter dialog opens by itself when an order begins, so the test uses it
  // without pressing anything first.
  await platform.records(1013, [{ ...webshopSettings().records[0], is_itemtag_sot_forced: true }]);
  await startKiosk(page, bridge);
  await beginOrder(page);

  const dialog = page.getByRole('dialog');
  const arrow = page.locator('sot-product-list .arrows');
  const offers = dialog.locator('sot-recommendationDish h3');
  await button(dialog, 'Vegetarisch').click();
  await expectFitForFingers(page);
  await button(dialog, 'Filter anwenden').click();
  await expect(page.getByRole('article').getByRole('heading')).toHaveText(['Bowl', 'Cola']);
  await addBowl(page);
  // Recommendations obey the filter as well. Without it, the same dialog offers Cola and Espresso
  // further down.
  await expect(offers).toHaveText(['Cola']);
  await expectFitForFingers(page);
  await button(dialog, 'Cola').click();
  await touchTwice(button(dialog, 'Hinzufügen'));
  await expect(dialog).toHaveCount(0);
  // The bowl at 14,00 and one cola at 3,20. Had both touches counted, it would be 20,40.
  await expect(total(page)).toHaveText('17,20 €');

  // The list fitted its box when the menu opened; grown, it is followed all the same.
  await expect(button(page, 'Filter setzen (1)')).toBeVisible();
  await expect(arrow).toHaveCount(0);
  await button(page, 'Filter löschen').click();
  await expect(arrow).toBeVisible();
  await expect(marked(page)).toHaveText('Essen');
  await button(page, 'Getränke').click();
  // The jump to the drinks ends at the bottom of the list, where nothing is left for the arrow to
  // point to.
  await expect(arrow).toHaveCount(0);

  // Whoever only looks into the filter keeps their place.
  await list(page).evaluate((area) => area.scrollTo(0, 300));
  await button(page, 'Filter setzen').click();
  // Choosing the tag twice leaves it off, so the filter is applied unchanged and the list must not
  // jump back to its top.
  for (const name of ['Vegetarisch', 'Vegetarisch', 'Filter anwenden']) {
    await button(dialog, name).click();
  }
  await expect(dialog).toHaveCount(0);
  expect(await scrollTop(list(page))).toBe(300);

  // Its dip is sold out, so the wrap can be added neither here nor on its screen.
  await expect(button(card(page, 'Wrap'), 'Hinzufügen')).toHaveCount(0);
  await button(page, 'Wrap').click();
  await expectKioskScreen(page, 'product');
  await expect(button(page, 'Hinzufügen')).toBeDisabled();
  await button(page, 'Allergene und Infos').click();
  await expectFitForFingers(page);
  await button(dialog, 'Zurück').click();
  await button(page, 'Zurück').click();

  await addAtOnce(page, 'Gericht 1');
  await expect(offers).toHaveText(['Cola', 'Espresso']);
  // Declining the offers keeps the dish that brought them: 17,20 + 5,00 = 22,20.
  await button(dialog, 'Abbrechen').click();
  await expect(total(page)).toHaveText('22,20 €');
});

test('a long menu is built as it comes near, and is found again where it was left', async ({
  page,
  platform,
  bridge,
}) => {
  // Indexes 0 to 499 go to group 1 and 500 to 599 to group 2. Gericht 501, at index 500, is thus
  // the first of these fillers in the second group, with hundreds of dishes above it.
  const drinks = fillers(600).map((dish, index) => ({
    ...dish,
    record: { hgr_grp_id_item: index < 500 ? 1 : 2 },
  }));
  await stockKiosk(platform, { dishes: [...kioskDishes, ...drinks] });
  await startKiosk(page, bridge);
  await beginOrder(page);
  await expect(card(page, 'Bowl')).toBeVisible();
  // Counting does not wait, so the line above first makes sure that the list is there. Fewer than
  // 50 of more than 600 dishes may have been built.
  expect(await page.getByRole('article').count()).toBeLessThan(50);

  // Measured before any scrolling, while most dishes above are not built yet. The jump must end at
  // exactly this offset, so the room kept for them has to match their later height.
  const top = await page
    .locator('#itemgroup2')
    .evaluate((section: HTMLElement) => section.offsetTop);
  await button(page, 'Getränke').click();
  await expect.poll(() => scrollTop(list(page))).toBe(top);
  await expect(marked(page)).toHaveText('Getränke');
  await button(page, 'Gericht 501').click();
  await button(page, 'Zurück').click();
  await expect(card(page, 'Gericht 501')).toBeInViewport({ ratio: 1 });
  // Coming back restores the exact position, not just a place near the dish.
  expect(await scrollTop(list(page))).toBe(top);
  await expect(marked(page)).toHaveText('Getränke');

  await button(page, 'Abbrechen').click();
  await button(page, 'Ja, abbrechen').click();
  await beginOrder(page);
  // The kept position belongs to the old order; the next one begins at the top.
  await expect(card(page, 'Bowl')).toBeInViewport();
});

test('neither a thousand francs nor a dozen steps push anything off the screen', async ({
  page,
  platform,
  bridge,
}) => {
  const price = 1234.5;
  // Twelve optional steps with a long price on each extra strain the width of the product screen.
  // The cast is needed because TypeScript would otherwise read each extra as a plain array and not
  // as a tuple.
  const groups = Array.from({ length: 12 }, (_, index) => ({
    title: `Gang ${index + 1}`,
    forced: false,
    max: 2,
    extras: [[41 + index, 'Trüffel', price] as [number, string, number]],
  }));
  await stockKiosk(platform, {
    dishes: [
      { number: 108, label: 'Festmahl', price, groups },
      { number: 109, label: 'Wein', price },
    ],
    settings: { currencySymbol: 'CHF' },
  });
  await startKiosk(page, bridge);
  await beginOrder(page);
  await addAtOnce(page, 'Wein');
  await expect(total(page)).toHaveText('1.234,50 CHF');
  await expect(total(page)).toBeInViewport({ ratio: 1 });

  await button(page, 'Festmahl').click();
  await expect(page.locator('sot-requirement')).toBeInViewport({ ratio: 1 });
  await expect(button(page, 'Mehr')).toBeInViewport({ ratio: 1 });
  await button(page, 'Mehr').click();
  // Two Festmahl at 1.234,50 each. The wine in the basket is not part of the sum while a dish is
  // open.
  await expect(total(page)).toHaveText('2.469,00 CHF');
  await expect(total(page)).toBeInViewport({ ratio: 1 });
});

test.describe('a double tap', () => {
  // The raw taps on page.touchscreen below need a browser context with touch support.
  test.use({ hasTouch: true });

  test('presses nothing that its first touch has brought, and quick touches all count', async ({
    page,
    platform,
    bridge,
  }) => {
    await stockKiosk(platform, { dishes: [...kioskDishes, ...fillers(12)] });
    await startKiosk(page, bridge);
    await beginOrder(page);
    // Touches a control, and with a second argument touches the same spot again once that element
    // has appeared. Raw taps neither wait nor scroll, so the trial click does both beforehand. The
    // box is measured once, since the control may be gone by the second touch.
    const tap = async (control: Locator, arrives?: Locator) => {
      // Runs inside the page and therefore gets the time as an argument. An empty string removes
      // the inline value, and the stylesheet's own applies again.
      const settleIn = (time: string) =>
        page.evaluate((time) => {
          document.documentElement.style.setProperty('--motion-settle', time);
        }, time);
      await control.click({ trial: true });
      const { x, y, width, height } = (await control.boundingBox())!;
      await page.touchscreen.tap(x + width / 2, y + height / 2);
      if (arrives) {
        await expect(arrives).toBeVisible();
        // A slow machine needs longer for the second touch than a guest.
        await settleIn('60s');
        await page.touchscreen.tap(x + width / 2, y + height / 2);
        await settleIn('');
      }
    };

    await button(page, 'Bowl').click();
    await button(page, 'Quinoa').click();
    await tap(button(page, 'Weiter'), page.getByRole('heading', { name: 'Toppings' }));
    await expect(page.locator('sot-requirement')).toHaveText('Bitte wählen: 0/3');
    // If the second touch had pressed Weiter in the new step, the unmet requirement would carry
    // its warning class.
    await expect(page.locator('sot-requirement')).not.toHaveClass('obligation');
    for (const name of ['Mais', 'Mais', 'Mais', 'Weiter']) {
      await button(page, name).click();
    }
    await tap(button(page, 'Fertig'), card(page, 'Gericht 1'));
    // The second touch met the menu and must neither add a dish nor open one.
    await expect(basketLines(page)).toHaveText([/^Bowl/]);
    await expectKioskScreen(page, 'menu');

    const cola = basketLines(page).filter({ hasText: 'Cola' });
    const more = button(card(page, 'Wrap'), 'Hinzufügen');
    // Without a second argument these are three separate touches, and the count of 3 shows that
    // none was swallowed.
    for (let count = 0; count < 3; count++) {
      await tap(more);
    }
    await expect(basketLines(page).last()).toHaveText(/^Wrap.*3$/);
    await addAtOnce(page, 'Cola');
    await expect(cola).toBeVisible();
    // With the first line gone, another can lie under the finger. The second touch must not remove
    // that one too.
    await tap(button(basketLines(page).first(), 'Entfernen'), cola);
    await expect(basketLines(page)).toHaveText([/^Wrap/, /^Cola/]);
  });
});

test("in a laptop's window a location has its own film, colours and banner", async ({
  page,
  bridge,
}) => {
  await page.setViewportSize({ width: 1366, height: 680 });
  await startKiosk(page, bridge, { location: 4712 });
  await expect
    .poll(() =>
      page.locator('sot-splashscreen video').evaluate((film: HTMLVideoElement) => film.currentTime),
    )
    .toBeGreaterThan(0);
  await expectAccessible(page);
  // There is no other page to swipe to.
  await slip(page, 100);
  await button(page, 'English').click();
  await button(page, 'On the terrace').click();

  // Browsers report colours as rgb; this is #0f3550, with 0f = 15, 35 = 53 and 50 = 80.
  await expect(page.locator('sot-menu > header')).toHaveCSS('background-color', 'rgb(15, 53, 80)');
  await expect(page.locator('sot-banner img')).toHaveAttribute('src', /file=8_photo/);
  await expect(button(page, 'Language')).toBeInViewport({ ratio: 1 });
  await button(page, 'Offer 1').click();
  await expect(marked(page)).toHaveText('Desserts');
  await expect(page.getByRole('heading', { name: 'Desserts' })).toBeInViewport();

  // A swipe moves nothing here, and the next tap counts.
  await button(page, 'Burgers').click();
  await expect(marked(page)).toHaveText('Burgers');
  await swipe(page, 400, 50);
  await swipe(page, 0, 50);
  await expect(marked(page)).toHaveText('Desserts');
});
