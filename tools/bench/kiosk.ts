// The kiosk: a very long menu, and a long day.
import { setTimeout as wait } from 'node:timers/promises';
import type { CDPSession, Page } from '@playwright/test';
import { fillers, stockKiosk } from '../../e2e/fixtures/kiosk-menu.ts';
import { Bridge, kioskAddress } from '../../e2e/fixtures/kiosk.ts';
import { processorTime, type Bench, type Part } from './bench.ts';

const screen = { width: 1080, height: 1920 };
const productCount = 1000;
const orderCount = 300;
/** After so many orders, every kind has been placed and all one-time loading is done. */
const warmedUpAfter = 20;

async function startBridge({ platform, request }: Bench): Promise<Bridge> {
  const bridge = new Bridge(platform, request);
  await bridge.answerByItself(undefined);
  await bridge.start();
  return bridge;
}

/**
 * Touches each in turn as soon as it is there: a button by its name, or an element by a selector
 * that begins with "sot-". Playwright's locators would keep elements alive and wait for motions.
 */
function touch(page: Page, ...targets: string[]): Promise<void> {
  return page.evaluate(async (targets) => {
    const find = (target: string) =>
      target.startsWith('sot-')
        ? document.querySelector<HTMLElement>(target)
        : [...document.querySelectorAll('button')].findLast(
            (button) => (button.ariaLabel ?? button.textContent).trim() === target,
          );
    for (const target of targets) {
      const end = performance.now() + 30_000;
      do {
        await new Promise((updated) => setTimeout(updated, 10));
        if (performance.now() > end) {
          throw new Error(`No ${target} on ${location.hash}`);
        }
      } while (!find(target));
      find(target)!.click();
    }
  }, targets);
}

async function openMenu(page: Page, bridge: Bridge): Promise<void> {
  await page.goto(kioskAddress(bridge));
  await touch(page, 'sot-splashscreen', 'Hier essen', 'sot-menu:has(article)');
  await wait(500);
}

/** From a product's page until the menu is painted. */
async function backToMenu(page: Page): Promise<number> {
  await touch(page, 'Gericht 1', 'sot-product');
  await wait(500);
  const goBack = await page.evaluateHandle(() => {
    const back = [...document.querySelectorAll('button')].findLast(
      (button) => (button.ariaLabel ?? button.textContent).trim() === 'Zurück',
    )!;
    return async () => {
      back.click();
      do {
        await new Promise((painted) => requestAnimationFrame(() => setTimeout(painted)));
      } while (!document.querySelector('sot-menu article'));
    };
  });
  return (await processorTime(page))(() => goBack.evaluate((work) => work()));
}

/** The menu's own markup, with all rows or with those that the kiosk builds at first. */
async function menuAsMarkup(page: Page, isWhole: boolean): Promise<number> {
  const insert = await page.evaluateHandle(
    async (count) => {
      const painted = () => new Promise((done) => requestAnimationFrame(() => setTimeout(done)));
      const menu = document.querySelector('sot-menu')!;
      while (menu.querySelectorAll('article').length < count) {
        const unbuilt = menu.querySelector('.dishes:not(:has(article))')!;
        unbuilt.scrollIntoView({ behavior: 'instant' });
        await painted();
      }
      menu.querySelector('sot-product-list .area')!.scrollTo({ top: 0, behavior: 'instant' });
      const markup = menu.innerHTML.replaceAll('<!---->', '');
      menu.replaceChildren();
      await painted();
      return async () => {
        menu.innerHTML = markup;
        await painted();
      };
    },
    isWhole ? productCount : 1,
  );
  await wait(500);
  return (await processorTime(page))(() => insert.evaluate((work) => work()));
}

export const kioskMenu: Part = {
  builds: ['sot'],
  async run(bench) {
    await stockKiosk(bench.platform, { dishes: fillers(productCount) });
    const bridge = await startBridge(bench);
    const inMenu = (measure: (page: Page) => Promise<number>) => () =>
      bench.visit(screen, async (page) => {
        await openMenu(page, bridge);
        return measure(page);
      });
    await bench.compare(
      `back to a menu of ${productCount} products, of which the kiosk builds those near the view`,
      inMenu(backToMenu),
      { what: 'all rows as static HTML', limit: 2, measure: inMenu((p) => menuAsMarkup(p, true)) },
      { what: 'only those rows as static HTML', measure: inMenu((p) => menuAsMarkup(p, false)) },
    );
    await bridge.stop();
  },
};

/** Bytes, without the code that the engine compiles and without the browser's own objects. */
async function dataOnHeap(session: CDPSession): Promise<number> {
  let text = '';
  session.on('HeapProfiler.addHeapSnapshotChunk', ({ chunk }) => (text += chunk));
  await session.send('HeapProfiler.takeHeapSnapshot');
  const { snapshot, nodes } = JSON.parse(text);
  const { node_fields: fields, node_types: types } = snapshot.meta;
  const [type, size] = [fields.indexOf('type'), fields.indexOf('self_size')];
  let bytes = 0;
  for (let node = 0; node < nodes.length; node += fields.length) {
    if (!['code', 'native'].includes(types[type][nodes[node + type]])) {
      bytes += nodes[node + size];
    }
  }
  return bytes;
}

/** What the page holds once its garbage is gone; elements count in and out of the document. */
async function holdings(page: Page) {
  await touch(page, 'sot-layout:has(sot-splashscreen)');
  // Until the last screen's timers have run out.
  await wait(3000);
  const session = await page.context().newCDPSession(page);
  await session.send('Runtime.discardConsoleEntries');
  for (let sweep = 0; sweep < 3; sweep++) {
    await session.send('HeapProfiler.collectGarbage');
  }
  const { nodes, jsEventListeners } = await session.send('Memory.getDOMCounters');
  const { usedSize } = await session.send('Runtime.getHeapUsage');
  const data = await dataOnHeap(session);
  await session.detach();
  return { nodes, listeners: jsEventListeners, heap: usedSize, data };
}

/** Of five guests one leaves, and the card of another is declined. True when it was sent. */
async function order(page: Page, bridge: Bridge, number: number): Promise<boolean> {
  const bowl = ['Bowl', 'Quinoa', 'Weiter', 'Mais', 'Avocado', 'Avocado', 'Weiter', 'Fertig'];
  const dish = number % 2 ? ['Hinzufügen'] : bowl;
  await touch(page, 'sot-splashscreen', 'Hier essen', ...dish, 'sot-menu:has(li)');
  if (number % 5 === 2) {
    await touch(page, 'Abbrechen', 'Ja, abbrechen');
    return false;
  }
  const { length: before } = await bridge.frames('$02:');
  await touch(page, 'Jetzt bestellen', 'Hier mit Karte', 'sot-payment');
  // The page stands before its order has gone out.
  await bridge.waitFor('$02:', before + 1);
  if (number % 5 === 4) {
    await bridge.send('$05:paymenttype=1;declined');
    await touch(page, 'Noch einmal versuchen', 'sot-payment');
  }
  await bridge.send(`$03:paymenttype=1;orderno=${number}`);
  await touch(page, 'sot-layout:has([role=timer])');
  await bridge.send('$04:reset');
  return true;
}

export const kioskDay: Part = {
  builds: ['sot'],
  async run(bench) {
    await stockKiosk(bench.platform, { settings: { request_tip: false, use_pager: false } });
    const bridge = await startBridge(bench);
    // The kiosk scales itself to the window, and a small one is painted sooner.
    await bench.visit({ width: 405, height: 720 }, async (page) => {
      await page.goto(kioskAddress(bridge));
      let sent = 0;
      const serve = async (first: number, last: number) => {
        for (let number = first; number <= last; number++) {
          sent += Number(await order(page, bridge, number));
        }
        return holdings(page);
      };
      const early = await serve(1, warmedUpAfter);
      const late = await serve(warmedUpAfter + 1, orderCount);

      const frames = (await bridge.received()).filter(({ text }) => text.startsWith('$02:'));
      const refused = frames.filter(({ refused }) => refused).length;
      const faults = Math.abs(frames.length - sent) + refused;
      const counts = `${frames.length} frames for ${sent} sent of ${orderCount} orders`;
      bench.report('orders lost, doubled or refused by the bridge', faults, 0, counts);
      const since = `between order ${warmedUpAfter} and order ${orderCount}`;
      for (const kind of ['nodes', 'listeners'] as const) {
        const detail = `${early[kind]}, ${late[kind]}`;
        bench.report(`${kind} gained ${since}`, late[kind] - early[kind], 0, detail);
      }
      const reportGrowth = (what: string, kind: 'data' | 'heap', limit: number) => {
        const sizes = [early, late].map((held) => `${(held[kind] / 1e6).toFixed(2)} MB`).join(', ');
        bench.report(`growth of ${what} ${since}`, late[kind] / early[kind], limit, sizes);
      };
      reportGrowth('the data on the heap', 'data', 1.2);
      // The engine goes on optimising for hundreds of orders, mostly the framework's functions, which
      // alone adds a fifth. With --js-flags="--no-opt --no-maglev" the whole heap grows by 1 %.
      reportGrowth('the whole heap, with compiled code,', 'heap', Infinity);
    });
    await bridge.stop();
  },
};
