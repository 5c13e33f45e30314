// What a guest on a phone waits for: bytes and round trips. None of it depends on the machine.
import type { Page } from '@playwright/test';
import {
  beginOrder,
  continueButton,
  dish,
  expectStep,
  fillBasket,
  fridayNoon,
  guestWithPhone,
  passBasket,
} from '../../e2e/fixtures/ordering.ts';
import { acceptCookies } from '../../e2e/fixtures/steps.ts';
import { desktop, phone, type Bench, type Part } from './bench.ts';
import { HeldNetwork } from './held-network.ts';

/**
 * Measures what loading costs a guest, as round trips, bytes and layout shift, and reports each
 * against a limit. `start` covers the opening of the shop, by a first visit, a second one and a
 * jump link; `steps` covers two stretches within an order. Each page gets its `HeldNetwork` before
 * it goes anywhere, and `reportRounds` reads the rounds collected there. Calls of `settle`
 * separate the measured stretches from what still loads behind them.
 */
export const homeContent = (page: Page) => page.locator('qd-homeitem.tile');
const itemGroups = (page: Page) => page.locator('app-menugroup a.photo');

/** Scripts and styles that have arrived, and the page, which holds styles too, with their compressed sizes. */
export function receivedCode(page: Page): Promise<{ file: string; bytes: number }[]> {
  // The page itself is found by its entry type, since its address has no such ending. For
  // `webshop/` the file name is empty. Files from another origin report a size of 0 unless their
  // server allows timing.
  return page.evaluate(() =>
    (performance.getEntries() as PerformanceResourceTiming[])
      .filter(({ name, entryType }) => entryType === 'navigation' || /\.(js|css)$/.test(name))
      .map(({ name, encodedBodySize }) => ({
        file: name.split('/').at(-1)!,
        bytes: encodedBodySize,
      })),
  );
}

/** Of all shifts since the page began to load, not only of the worst second. */
function layoutShift(page: Page): Promise<number> {
  return page.evaluate(() => {
    // The callback stays empty: `buffered` brings in the earlier entries, and `takeRecords`
    // fetches them at once. Without any shift the sum is 0.
    const observer = new PerformanceObserver(() => undefined);
    observer.observe({ type: 'layout-shift', buffered: true });
    const shifts = observer.takeRecords() as unknown as { value: number }[];
    return shifts.reduce((sum, { value }) => sum + value, 0);
  });
}

/** Playwright's clock would replace the timings and idle callbacks that are measured with. */
function beOnFriday(page: Page): Promise<unknown> {
  // An init script runs in every new document before the page's own scripts, so it has to be added
  // before the page is opened. The offset is worked out here and handed over, and the clock goes
  // on running from Friday noon.
  return page.addInitScript((offset) => {
    // Kept from before the replacement, or the new `Date.now` would call itself without end.
    const { now } = Date;
    Date.now = () => now() + offset;
    window.Date = new Proxy(Date, {
      // Only `new Date()` without arguments is moved to Friday. A date made from a given value
      // stays as it is.
      construct: (date, args, target) =>
        Reflect.construct(date, args.length ? args : [Date.now()], target),
    });
  }, fridayNoon.getTime() - Date.now());
}

function reportRounds(bench: Bench, what: string, network: HeldNetwork, limit: number): void {
  bench.report(`round trips ${what}`, network.rounds.length, limit);
  if (bench.isVerbose) {
    for (const [index, round] of network.rounds.entries()) {
      // An address that ends in a slash, such as `/webshop/`, leaves an empty name and is listed
      // as `page`.
      const names = round.map((address) => new URL(address).pathname.split('/').at(-1) || 'page');
      console.log(`          ${index + 1}: ${names.join(' ')}`);
    }
  }
}

async function reportBytes(bench: Bench, what: string, page: Page): Promise<void> {
  const files = await receivedCode(page);
  const bytes = files.reduce((sum, { bytes }) => sum + bytes, 0);
  const label = `kB of scripts and styles, gzip, received before ${what}`;
  // A kB is 1000 bytes here: 236,500 bytes are reported as 236.5 against the limit of 240.
  bench.report(label, bytes / 1000, 240, `${files.length} files`);
}

export const start: Part = {
  builds: ['webshop'],
  async run(bench) {
    await bench.visit(phone, async (page) => {
      const network = await HeldNetwork.of(page);
      await network.open('webshop/', homeContent(page));
      // Comes before `settle`, so that files loaded behind the first content are not counted.
      await reportBytes(bench, 'the first content', page);
      reportRounds(bench, 'to the content of a first visit', network, 4);
      await network.settle();
      // Read after `settle`, to include shifts caused by what arrives late.
      bench.report('layout shift of a first visit', await layoutShift(page), 0.02);
      await acceptCookies(page);
      await network.settle();

      // The same page opens the shop again, with the cookie question answered and the files of the
      // first visit behind it.
      await network.open('webshop/', homeContent(page));
      reportRounds(bench, 'to the content of a second visit', network, 2);
      await network.settle();
      bench.report('layout shift of a second visit', await layoutShift(page), 0.02);
    });
    await bench.visit(phone, async (page) => {
      await beOnFriday(page);
      const network = await HeldNetwork.of(page);
      await network.open('webshop/?type=jump&ser=1&loc=4711', itemGroups(page));
      reportRounds(bench, 'from a jump link to the item groups', network, 5);
      await network.settle();
      bench.report('layout shift after a jump link', await layoutShift(page), 0.02);
    });
  },
};

/** The guest has looked at the home screen long enough for what comes behind it. */
async function fromServiceToProducts(bench: Bench, page: Page, isPhone: boolean): Promise<void> {
  await beOnFriday(page);
  const network = await HeldNetwork.of(page);
  await page.goto('webshop/');
  await acceptCookies(page);
  await homeContent(page).first().waitFor();
  // What the home screen still loads must not be charged to the tap that follows.
  await network.settle();
  if (isPhone) {
    await page.locator('.bottom-navigation').getByRole('button', { name: 'Speisekarte' }).click();
  }
  const service = page.getByRole('button', { name: 'Abholen' });
  const restaurant = page.getByRole('button', { name: 'Brivola Altstadt' });
  await service.waitFor();
  // The click is handed over as a function, for `after` to carry out as the start of the stretch.
  await network.after(() => service.click(), restaurant);
  await restaurant.click();
  await network.countUntil(itemGroups(page));
  await itemGroups(page).first().click();
  await network.countUntil(page.locator('qd-articlecard'));
  const what = `from the tap on a service to the product list, ${isPhone ? 'phone' : 'desktop'}`;
  // The limit of 0 leaves no room for a single request: all that is needed up to the product list
  // has to be there before the tap.
  reportRounds(bench, what, network, 0);
}

async function fromContinueToMethods(bench: Bench, page: Page): Promise<void> {
  const network = await HeldNetwork.of(page);
  await beginOrder(page, 1);
  await fillBasket(page, [dish.pizza]);
  await passBasket(page);
  await expectStep(page, 'Kundendaten');
  // The keys of `guestWithPhone` are the labels by which the text fields are found.
  for (const [name, value] of Object.entries(guestWithPhone)) {
    await page.getByRole('textbox', { name }).fill(value);
  }
  // Requests set off by filling in the form end here, so that only those after Continue are
  // counted.
  await network.settle();
  await network.after(
    () => continueButton(page).click(),
    page.getByRole('checkbox', { name: 'PayPal' }),
  );
  reportRounds(bench, 'from Continue to the payment methods, as a guest', network, 1);
}

export const steps: Part = {
  builds: ['webshop'],
  async run(bench) {
    await bench.visit(phone, (page) => fromServiceToProducts(bench, page, true));
    await bench.visit(desktop, (page) => fromServiceToProducts(bench, page, false));
    await bench.visit(phone, (page) => fromContinueToMethods(bench, page));
  },
};
