// A full table against an empty one, and many changes at once.
import { setTimeout as wait } from 'node:timers/promises';
import type { Page } from '@playwright/test';
import { sitAt, tableBadge, tableCode, Tables } from '../../e2e/fixtures/table.ts';
import { expect } from '../../e2e/fixtures/test.ts';
import { phone, processorTime, type Bench, type Part } from './bench.ts';

/**
 * Lays tables with dishes through `Tables` and takes two measurements on them. The first times a
 * change of state until it is painted, at a full table and at a tiny one side by side. The second
 * counts how often a page asks for its table while a burst of new items arrives. Both lay their
 * tables with `layTable` under numbers of their own, so that no measurement changes what another
 * one is looking at.
 */
const changesPerRound = 4;
const burstSize = 20;
const states = { preparing: 20, pickedUp: 40 };

async function layTable(tables: Tables, number: number, guestCount: number, itemCount: number) {
  // A code ends in its table's number.
  const code = tableCode.slice(0, -2) + String(number).padStart(2, '0');
  const guests = [];
  for (let place = 1; place <= guestCount; place++) {
    guests.push(await tables.seat(`Gast ${place}`, code));
  }
  const dishes = [];
  for (let index = 0; index < itemCount; index++) {
    // Dishes go round the guests: with 8 guests, dish 8 costs 508 and belongs to `guests[0]`
    // again. This needs at least one guest.
    dishes.push({
      name: `Gericht ${index}`,
      price: 500 + index,
      owner: guests[index % guestCount],
    });
  }
  return { code, guests, items: await tables.putItems(dishes, code) };
}

type Table = Awaited<ReturnType<typeof layTable>>;

/** The kitchen reports on the guest's first dish: from the hub's event until it is painted. */
async function watchChanges(page: Page, tables: Tables, { code, guests, items }: Table) {
  await sitAt(page, guests[0], 'inHouseTableOverview');
  await expect(page.locator('.seats li')).toHaveCount(items.length, { timeout: 30_000 });
  const stopwatch = await processorTime(page);
  const change = async (state: number) => {
    // The promise is wrapped in an object because `evaluateHandle` would wait for a bare one. So
    // the observer is in place before the state is set.
    const watch = await page.evaluateHandle(() => ({
      shown: new Promise((painted) => {
        const observer = new MutationObserver(() => {
          observer.disconnect();
          // A frame callback runs before the painting, a timeout set in it comes after.
          requestAnimationFrame(() => setTimeout(painted));
        });
        const changes = { subtree: true, childList: true, characterData: true };
        observer.observe(document.querySelector('.seats')!, changes);
      }),
    }));
    // Apart from the change before, with which it would share a read.
    await wait(300);
    return stopwatch(async () => {
      await tables.setState(state, { code, items: items.slice(0, 1) });
      await watch.evaluate(({ shown }) => shown);
    });
  };
  return async () => {
    let taken = 0;
    for (let turn = 0; turn < changesPerRound; turn++) {
      // The turns send 40, 20, 40, 20. Each differs from the one before, also across rounds, so
      // there is something new to paint.
      taken += await change(turn % 2 ? states.preparing : states.pickedUp);
    }
    return taken / changesPerRound;
  };
}

async function compareTables(bench: Bench, tables: Tables): Promise<void> {
  const full = await layTable(tables, 1, 8, 100);
  const small = await layTable(tables, 2, 1, 1);
  // The visits are nested because both pages have to be open while `compare` measures them.
  await bench.visit(phone, (fullPage) =>
    bench.visit(phone, async (smallPage) =>
      bench.compare(
        'a change at a table of 8 guests and 100 items until it shows',
        await watchChanges(fullPage, tables, full),
        {
          what: '1 guest and 1 item',
          limit: 2,
          measure: await watchChanges(smallPage, tables, small),
        },
      ),
    ),
  );
}

/** Each screen follows the table in its own way. */
async function countReads(bench: Bench, tables: Tables, screen: string, number: number) {
  const { code, guests, items } = await layTable(tables, number, 2, 2);
  await tables.fillBasket(guests[0], [{ name: 'Pizza', price: 990 }]);
  await bench.visit(phone, async (page) => {
    await sitAt(page, guests[0], screen);
    // Reads that belong to opening the screen should be over before the count begins.
    await wait(2000);
    const reads = async () => (await tables.sent('GetTable')).length;
    const before = await reads();
    const begin = performance.now();
    await Promise.all(
      Array.from({ length: burstSize }, (_, index) =>
        tables.putItems([{ name: `Runde ${index}`, price: 350, owner: guests[1] }], code),
      ),
    );
    const lasted = `within ${Math.round(performance.now() - begin)} ms`;
    // With 2 items laid and 20 added, the label has to end in 22. The pizza in the basket is not
    // part of that number.
    const allItems = new RegExp(`, ${items.length + burstSize}$`);
    await expect(tableBadge(page)).toHaveAttribute('aria-label', allItems);
    // Reads that come after the last item is shown count as well.
    await wait(2000);
    // Had the page moved on, the count would belong to another screen.
    await expect(page).toHaveURL(new RegExp(`#/${screen}$`));
    const what = `table reads of a guest on /${screen} for ${burstSize} changes`;
    bench.report(what, (await reads()) - before, 3, lasted);
  });
}

export const table: Part = {
  builds: ['webshop'],
  async run(bench) {
    const tables = new Tables(bench.platform.address, bench.request);
    await tables.steer({ kitchen: false });
    await compareTables(bench, tables);
    const screens = ['inHouseTableOverview', 'inHauseServiceSelector', 'webshop', 'inHausePayment'];
    for (const [index, screen] of screens.entries()) {
      await countReads(bench, tables, screen, 3 + index);
    }
  },
};
