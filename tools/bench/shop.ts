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
  const records = Array.from({ length: count }, (_, index) => ({
    ...products[index % products.length],
    ...changes,
    id: 100_000 + index,
  }));
  await post('control/records', { type: 17, key: `4711_${sortiment}`, records, replace: true });
}

/**
 * A guest comes back to a long item group, by its tab or as markup: until so many cards are
 * painted.
 */
async function productList(page: Page, asMarkup: boolean, count: number): Promise<number> {
  await page.goto('webshop/?type=jump&ser=1&loc=4711');
  await page.dispatchEvent('app-menugroup a.photo', 'click');
  await page.waitForSelector(`qd-articlecard:nth-child(${cardCount})`);
  await page.waitForLoadState('networkidle');
  const comeBack = await page.evaluateHandle(
    async ({ asMarkup, count }) => {
      const painted = () => new Promise((done) => requestAnimationFrame(() => setTimeout(done)));
      const list = document.getElementById('menuComponent')!;
      const [long, short] = document.querySelectorAll<HTMLElement>('qd-headertabs button');
      const markup = list.innerHTML.replaceAll('<!---->', '');
      const cards = list.getElementsByTagName('qd-articlecard');
      if (asMarkup) {
        list.replaceChildren();
      } else {
        short.click();
      }
      await painted();
      return async () => {
        if (asMarkup) {
          list.innerHTML = markup;
        } else {
          long.click();
        }
        do {
          await painted();
        } while (cards.length < count);
      };
    },
    { asMarkup, count },
  );
  return (await processorTime(page))(() => comeBack.evaluate((work) => work()));
}

export const list: Part = {
  builds: ['webshop'],
  async run(bench) {
    await fillMenu(bench, 'B', cardCount, {
      ugr_grp_id_item: favourites,
      scheduled: false,
      saleable: true,
      deleted: false,
      usingtype: 0,
    });
    const until = (count: number, asMarkup: boolean) => () =>
      bench.visit(desktop, (page) => productList(page, asMarkup, count));
    const floor = { what: 'all cards as static HTML', measure: until(cardCount, true) };
    const back = `back to a list of ${cardCount} cards until`;
    await bench.compare(`${back} those in view stand`, until(cardsInView, false), {
      ...floor,
      limit: 2,
    });
    await bench.compare(`${back} all are built`, until(cardCount, false), floor);
  },
};

export const store: Part = {
  builds: ['bench'],
  async run(bench) {
    const measure = (work: (page: Page) => Promise<number>) => () =>
      bench.visit(phone, async (page) => {
        await page.goto('bench/');
        await page.waitForFunction(() => 'parts' in window);
        return work(page);
      });
    await fillMenu(bench, 'A', productCount);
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
    await bench.compare('adding to a basket of 50 lines', add(50), {
      what: 'an empty one',
      limit: 2,
      measure: add(0),
    });
  },
};
