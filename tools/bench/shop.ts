// The web shop's work in the browser, against floors built for the purpose.
import type { Page } from '@playwright/test';
import { favourites } from '../../platform/data/products.ts';
import { desktop, phone, processorTime, type Bench, type Part } from './bench.ts';
import './measurements.ts';

const productCount = 5000;
/** As many as the wide layout shows at once. */
const cardCount = 400;
const cardsInView = 24;

/** The demo menu, repeated until it is as long as a large company's. */
async function fillMenu(
  bench: Bench,
  sortiment: string,
  count: number,
  changes?: object,
): Promise<void> {
  // Runs in Node, not in the page. Paths come without a leading slash, so the platform's address
  // has to end with one. Callers get the `data` of the reply.
  const post = async (path: string, body: object, token = '') => {
    const reply = await fetch(bench.platform.address + path, {
      method: 'POST',
      headers: {
        'Content-Type': 'application/json',
        ...(token && { Authorization: `Bearer ${token}` }),
      },
      body: JSON.stringify(body),
    });
    return (await reply.json()).data;
  };
  const { access_token } = await post('api/account/SignInNobody', { client_id: 'Quendo' });
  const since = { changes_since_ymd: 19000101, changes_since_hms: 0 };
  const menu = { tes_cus_nr: 4711, sortiment };
  const { products } = await post('api/menu/GetNewProducts4', { ...since, ...menu }, access_token);
  // A card without a picture would ask for details, which the copies do not have.
  const pictured = products.filter(
    (product: { last_image_update_at_hms: number }) => product.last_image_update_at_hms > -1,
  );
  // Later entries win: `changes` override the copied product, and the new id overrides both. With
  // 3 pictured products, indexes 0 to 4 copy products 0, 1, 2, 0, 1, under the ids 100000 to
  // 100004. At least one pictured product is needed to copy from.
  const records = Array.from({ length: count }, (_, index) => ({
    ...pictured[index % pictured.length],
    ...changes,
    id: 100_000 + index,
  }));
  // The key joins location and sortiment, so the long menu "A" and the list's menu "B" are kept
  // apart.
  await bench.platform.records(17, records, { key: `4711_${sortiment}`, replace: true });
}

/** How a long item group comes to the screen. */
type Way = 'back by its tab' | 'by its tab for the first time' | 'as markup';

/** Until so many of its cards are painted. */
async function productList(page: Page, way: Way, count: number): Promise<number> {
  await page.goto('webshop/?type=jump&ser=1&loc=4711');
  const groups = page.locator('app-menugroup a.photo');
  await groups.first().dispatchEvent('click');
  // Waits for the last card, as the markup taken next has to hold the whole list. Angular's empty
  // comment nodes are dropped from it, since static HTML would not have them.
  await page.waitForSelector(`qd-articlecard:nth-child(${cardCount})`);
  const markup = (await page.innerHTML('#menuComponent')).replaceAll('<!---->', '');
  if (way === 'by its tab for the first time') {
    // Leaves the menu until it is gone from the document, then enters by the second group. So the
    // long list has not been built in the new menu when its tab is clicked. The second group may
    // be empty, hence the wait for either element.
    await page.goBack();
    await page.waitForSelector('qd-menu', { state: 'detached' });
    await groups.nth(1).dispatchEvent('click');
    await page.waitForSelector('#menuComponent :is(qd-articlecard, qd-emptypage)');
  }
  await page.waitForLoadState('networkidle');
  // Prepares the page off the clock and hands back a function that does only the work to be
  // measured.
  const show = await page.evaluateHandle(
    async ({ markup, count }) => {
      // A frame's callback runs before painting; the timeout set in it comes after, when the frame
      // is normally on the screen.
      const painted = () => new Promise((done) => requestAnimationFrame(() => setTimeout(done)));
      const list = document.getElementById('menuComponent')!;
      const [long, short] = document.querySelectorAll<HTMLElement>('qd-headertabs button');
      // A live collection: its length follows the document, so the loop below need not search
      // again.
      const cards = list.getElementsByTagName('qd-articlecard');
      if (markup) {
        list.replaceChildren();
      } else {
        // Moves away from the long list, so that the click on its tab has something to bring back.
        short.click();
      }
      await painted();
      return async () => {
        if (markup) {
          list.innerHTML = markup;
        } else {
          long.click();
        }
        // Paints at least once, even when all the cards are there straight away, so that layout
        // and painting are counted.
        do {
          await painted();
        } while (cards.length < count);
      };
    },
    { markup: way === 'as markup' ? markup : '', count },
  );
  return (await processorTime(page))(() => show.evaluate((work) => work()));
}

export const list: Part = {
  builds: ['webshop'],
  async run(bench) {
    // All copies go into one group and can be sold, because `productList` waits for card number
    // 400 there.
    await fillMenu(bench, 'B', cardCount, {
      ugr_grp_id_item: favourites,
      scheduled: false,
      saleable: true,
      deleted: false,
      usingtype: 0,
    });
    // Gives a function, since `compare` calls each measurement once a round, and each call needs a
    // visit of its own.
    const until = (count: number, way: Way) => () =>
      bench.visit(desktop, (page) => productList(page, way, count));
    const floor = { what: 'all cards as static HTML', measure: until(cardCount, 'as markup') };
    const limited = { ...floor, limit: 2 };
    await bench.compare(
      `back to a list of ${cardCount} cards, until all stand`,
      until(cardCount, 'back by its tab'),
      limited,
    );
    // The first comparison stops at 24 cards, yet its floor inserts all 400. The second builds all
    // 400 and has no limit, so its ratio is only reported.
    const anew = (count: number) => until(count, 'by its tab for the first time');
    await bench.compare(
      'the list built anew, until those in view stand',
      anew(cardsInView),
      limited,
    );
    await bench.compare('the list built anew, until all stand', anew(cardCount), floor);
  },
};

export const store: Part = {
  builds: ['bench'],
  async run(bench) {
    const measure = (work: (page: Page) => Promise<number>) => () =>
      bench.visit(phone, async (page) => {
        await page.goto('bench/');
        // The app's services start and sign in first; `parts` appears when they are ready.
        await page.waitForFunction(() => 'parts' in window);
        return work(page);
      });
    await fillMenu(bench, 'A', productCount);
    // The name is passed as an argument because the inner function runs in the page, where
    // variables from here do not exist.
    const sync = (name: 'syncProducts' | 'parseAndStore') =>
      measure((page) => page.evaluate((name) => window.parts[name](4711, 'A'), name));
    await bench.compare(`first sync of ${productCount} products`, sync('syncProducts'), {
      what: 'parsing and storing the same JSON once',
      limit: 1.5,
      measure: sync('parseAndStore'),
    });
    // Another location than the one whose menu is repeated.
    const add = (lines: number) =>
      measure((page) => page.evaluate((lines) => window.parts.addToBasket(4712, lines), lines));
    // The floor is the same tap with no other lines, so the ratio shows what the lines cost: 30 ms
    // against 20 ms gives 1.5 and is kept, 50 ms gives 2.5 and is missed.
    await bench.compare('adding to a basket of 50 lines', add(50), {
      what: 'an empty one',
      limit: 2,
      measure: add(0),
    });
  },
};
