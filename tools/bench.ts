// Measures the web shop against floors built for the purpose, in one browser and one run, and
// prints how many times longer the app takes. Aim: 2 or less each.
import { spawn, spawnSync } from 'node:child_process';
import { once } from 'node:events';
import { chromium, type Browser, type Page } from '@playwright/test';
import { favourites } from '../platform/data/products.ts';
import { chromiumPath } from './browser.ts';
import './bench/measurements.ts';

const host = '127.0.2.1';
const home = `http://${host}:8000/`;
const rounds = 7;
const productCount = 5000;
/** As many as the wide layout shows at once. */
const cardCount = 400;

interface Ratio {
  what: string;
  against: string;
  app: () => Promise<number>;
  floor: () => Promise<number>;
}

function build(...args: string[]): void {
  const { status } = spawnSync('ng', ['build', ...args, '--progress', 'false'], {
    stdio: ['ignore', 'ignore', 'inherit'],
  });
  if (status !== 0) {
    process.exit(1);
  }
}

/** A visitor who has never been here. */
async function visit<T>(browser: Browser, measure: (page: Page) => Promise<T>): Promise<T> {
  const context = await browser.newContext({ viewport: { width: 390, height: 844 } });
  const page = await context.newPage();
  try {
    return await measure(page);
  } finally {
    await context.close();
  }
}

/** Until the largest part of the first screen is painted. */
async function firstScreen(page: Page, address: string): Promise<number> {
  await page.goto(home + address, { waitUntil: 'networkidle' });
  return page.evaluate(
    () =>
      new Promise<number>((resolve) =>
        new PerformanceObserver((list) => resolve(list.getEntries().at(-1)!.startTime)).observe({
          type: 'largest-contentful-paint',
          buffered: true,
        }),
      ),
  );
}

/** A guest comes back to a long item group, by its tab or as markup, until all is painted. */
async function productList(page: Page, asMarkup: boolean): Promise<number> {
  await page.setViewportSize({ width: 1280, height: 900 });
  await page.goto(home + 'webshop/?type=jump&ser=1&loc=4711');
  await page.dispatchEvent('app-menugroup a.photo', 'click');
  await page.waitForSelector(`qd-articlecard:nth-child(${cardCount})`);
  await page.waitForLoadState('networkidle');
  return page.evaluate(async (asMarkup) => {
    const painted = () => new Promise((done) => requestAnimationFrame(() => setTimeout(done)));
    const list = document.getElementById('menuComponent')!;
    const [long, short] = document.querySelectorAll<HTMLElement>('qd-headertabs button');
    const markup = list.innerHTML.replaceAll('<!---->', '');
    const count = list.querySelectorAll('qd-articlecard').length;
    if (asMarkup) {
      list.replaceChildren();
    } else {
      short.click();
    }
    await painted();

    const begin = performance.now();
    if (asMarkup) {
      list.innerHTML = markup;
    } else {
      long.click();
    }
    do {
      await painted();
    } while (list.querySelectorAll('qd-articlecard').length < count);
    return performance.now() - begin;
  }, asMarkup);
}

async function measuringPage(page: Page): Promise<Page> {
  await page.goto(home + 'bench/#parts');
  await page.waitForFunction(() => 'parts' in window);
  return page;
}

async function sync(page: Page, name: 'syncProducts' | 'parseAndStore'): Promise<number> {
  return (await measuringPage(page)).evaluate((name) => window.parts[name](4711, 'A'), name);
}

async function addToBasket(page: Page, lines: number): Promise<number> {
  // Another location than the one whose menu is repeated.
  return (await measuringPage(page)).evaluate((n) => window.parts.addToBasket(4712, n), lines);
}

async function post(path: string, body: object, token = '') {
  const reply = await fetch(home + path, {
    method: 'POST',
    headers: {
      'Content-Type': 'application/json',
      ...(token && { Authorization: `Bearer ${token}` }),
    },
    body: JSON.stringify(body),
  });
  return reply.json();
}

/** From the kitchen's word that an item is ready until the overview has painted it. */
async function tableChange(page: Page, guestCount: number, itemCount: number): Promise<number> {
  const code = 'BRI472101';
  await post('control/tables', { kitchen: false });
  await post('control/tables/close', { code });
  await page.goto(`${home}webshop/?type=QRcodescanner&QRcode=${code}`);
  // The link has tried to open the phone app, which may take the mouse from the page.
  await page.dispatchEvent('orderModeSelector button[qd-tile]', 'click');
  await page.fill('#nickname', 'Mia');
  await page.dispatchEvent('form button:enabled', 'click');
  await page.waitForSelector('inHauseServiceSelector');

  const { tables } = await (await fetch(home + 'control/tables')).json();
  const owners: string[] = [tables[0].guests[0].user_token];
  while (owners.length < guestCount) {
    const nickname = `Gast ${owners.length}`;
    owners.push((await post('control/tables/seat', { code, nickname })).user_token);
  }
  const dishes = Array.from({ length: itemCount }, (_, index) => ({
    name: `Gericht ${index}`,
    price: 500 + index,
    owner: owners[index % guestCount],
  }));
  const [item] = await post('control/tables/items', { code, dishes });
  await page.evaluate(() => (location.hash = '/inHouseTableOverview'));
  await page
    .locator('.seat li')
    .nth(itemCount - 1)
    .waitFor();
  await page.waitForTimeout(1000);

  const change = { code, state: 30, ids: [item.id], at: { ymd: 2999_01_01, hms: 0 } };
  return page.evaluate(async (body) => {
    const shown = new Promise((done) =>
      new MutationObserver(done).observe(document.querySelector('.seat ul')!, { childList: true }),
    );
    const begin = performance.now();
    void fetch('/control/tables/state', { method: 'POST', body });
    await shown;
    await new Promise((done) => requestAnimationFrame(() => setTimeout(done)));
    return performance.now() - begin;
  }, JSON.stringify(change));
}

/** The demo menu, repeated until it is as long as a large company's. */
async function fillMenu(sortiment: string, count: number, changes?: object): Promise<void> {
  const { access_token } = (await post('api/account/SignInNobody', { client_id: 'Quendo' })).data;
  const since = { changes_since_ymd: 19000101, changes_since_hms: 0 };
  const menu = { tes_cus_nr: 4711, sortiment };
  const { products } = (await post('api/menu/GetNewProducts4', { ...since, ...menu }, access_token))
    .data;
  const records = Array.from({ length: count }, (_, index) => ({
    ...products[index % products.length],
    ...changes,
    id: 100_000 + index,
  }));
  await post('control/records', { type: 17, key: `4711_${sortiment}`, records, replace: true });
}

console.log('Building …');
build('--configuration', 'webshop');
build('bench');
const platform = spawn('node', ['platform/main.ts', 'webshop', '--host', host, '--quiet'], {
  stdio: ['ignore', 'pipe', 'inherit'],
});
await once(platform.stdout, 'data');
const browser = await chromium.launch({ executablePath: await chromiumPath() });

const ratios: Ratio[] = [
  {
    what: 'first screen',
    against: 'an empty Angular page',
    app: () => visit(browser, (page) => firstScreen(page, 'webshop/')),
    floor: () => visit(browser, (page) => firstScreen(page, 'bench/')),
  },
  {
    what: `back to a product list of ${cardCount} cards`,
    against: 'the same cards as static HTML',
    app: () => visit(browser, (page) => productList(page, false)),
    floor: () => visit(browser, (page) => productList(page, true)),
  },
  {
    what: `first sync of ${productCount} products`,
    against: 'parsing and storing the same JSON once',
    app: () => visit(browser, (page) => sync(page, 'syncProducts')),
    floor: () => visit(browser, (page) => sync(page, 'parseAndStore')),
  },
  {
    what: 'adding to a basket of 50 lines',
    against: 'an empty one',
    app: () => visit(browser, (page) => addToBasket(page, 50)),
    floor: () => visit(browser, (page) => addToBasket(page, 0)),
  },
  {
    what: 'a change at a table of 8 guests and 100 items',
    against: 'one of 1 guest and 1 item',
    app: () => visit(browser, (page) => tableChange(page, 8, 100)),
    floor: () => visit(browser, (page) => tableChange(page, 1, 1)),
  },
];

try {
  await fillMenu('A', productCount);
  await fillMenu('B', cardCount, { ugr_grp_id_item: favourites, scheduled: false });
  for (const { what, against, app, floor } of ratios) {
    // Whatever else the machine does can only slow a round down.
    let [ours, least] = [Infinity, Infinity];
    for (let round = 0; round < rounds; round++) {
      ours = Math.min(ours, await app());
      least = Math.min(least, await floor());
    }
    const ratio = (ours / least).toFixed(2);
    console.log(
      `${ratio}  ${what} (${ours.toFixed(1)} ms) against ${against} (${least.toFixed(1)} ms)`,
    );
  }
} finally {
  await browser.close();
  platform.kill();
}
