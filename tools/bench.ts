// Measures the web shop against floors built for the purpose, in one browser and one run, and
// prints how many times longer the app takes. Aim: 2 or less each.
import { spawn, spawnSync } from 'node:child_process';
import { once } from 'node:events';
import { chromium, type Browser, type Page } from '@playwright/test';
import { chromiumPath } from './browser.ts';
import './bench/measurements.ts';

const host = '127.0.2.1';
const home = `http://${host}:8000/`;
const rounds = 7;
const productCount = 5000;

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

const median = (values: number[]) => values.sort((a, b) => a - b)[Math.floor(values.length / 2)];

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

async function measuringPage(page: Page): Promise<Page> {
  await page.goto(home + 'bench/#parts');
  await page.waitForFunction(() => 'parts' in window);
  return page;
}

async function sync(page: Page, name: 'syncProducts' | 'parseAndStore'): Promise<number> {
  return (await measuringPage(page)).evaluate((name) => window.parts[name](4711, 'A'), name);
}

async function addToBasket(page: Page, lines: number): Promise<number> {
  return (await measuringPage(page)).evaluate((n) => window.parts.addToBasket(4711, n), lines);
}

/** The demo menu, repeated until it is as long as a large company's. */
async function fillMenu(): Promise<void> {
  const post = async (path: string, body: object, token = '') => {
    const reply = await fetch(home + path, {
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
  const menu = { tes_cus_nr: 4711, sortiment: 'A' };
  const { products } = await post('api/menu/GetNewProducts4', { ...since, ...menu }, access_token);
  const records = Array.from({ length: productCount }, (_, index) => ({
    ...products[index % products.length],
    id: 100_000 + index,
  }));
  await post('control/records', { type: 17, key: '4711_A', records, replace: true });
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
];

try {
  await fillMenu();
  for (const { what, against, app, floor } of ratios) {
    const taken = { app: [] as number[], floor: [] as number[] };
    for (let round = 0; round < rounds; round++) {
      taken.app.push(await app());
      taken.floor.push(await floor());
    }
    const [ours, least] = [median(taken.app), median(taken.floor)];
    const ratio = (ours / least).toFixed(2);
    console.log(
      `${ratio}  ${what} (${ours.toFixed(1)} ms) against ${against} (${least.toFixed(1)} ms)`,
    );
  }
} finally {
  await browser.close();
  platform.kill();
}
