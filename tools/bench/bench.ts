import type { APIRequestContext, Browser, Page } from '@playwright/test';
import { Platform } from '../../e2e/fixtures/test.ts';

export interface Part {
  /** Products, or "bench" for the page with the app's services alone. */
  builds: string[];
  run(bench: Bench): Promise<void>;
}

export const phone = { width: 390, height: 844 };
export const desktop = { width: 1280, height: 900 };

/** Gives milliseconds. */
type Measurement = () => Promise<number>;

interface Floor {
  what: string;
  measure: Measurement;
  /** Without a limit, the ratio is only reported. */
  limit?: number;
}

const rounds = 5;

/** What the parts measure with, and where they report. */
export class Bench {
  readonly platform: Platform;
  readonly request: APIRequestContext;
  private readonly browser: Browser;
  isVerbose = false;
  missed = 0;

  constructor(home: string, browser: Browser, request: APIRequestContext) {
    this.platform = new Platform(home, request);
    this.request = request;
    this.browser = browser;
  }

  /** A visitor who has never been here. */
  async visit<T>(viewport: typeof phone, measure: (page: Page) => Promise<T>): Promise<T> {
    const context = await this.browser.newContext({
      viewport,
      baseURL: this.platform.address,
      locale: 'de-DE',
      timezoneId: 'Europe/Berlin',
    });
    try {
      return await measure(await context.newPage());
    } finally {
      await context.close();
    }
  }

  report(what: string, value: number, limit: number, detail = ''): void {
    const isKept = value <= limit;
    this.missed += Number(!isKept);
    const [shown, most] = [
      Number(value.toFixed(value < 1 ? 3 : 2)),
      limit < Infinity ? `≤ ${limit}` : '',
    ].map(String);
    const verdict = limit === Infinity ? '' : isKept ? 'ok' : 'MISSED';
    const row = [verdict.padStart(8), shown.padStart(7), most.padEnd(6), what];
    console.log(row.join(' ') + (detail && ` (${detail})`));
  }

  /** All take turns, and the best round of each counts: other work can only slow a round down. */
  async compare(what: string, app: Measurement, ...floors: Floor[]): Promise<void> {
    const measurements = [app, ...floors.map(({ measure }) => measure)];
    const best = measurements.map(() => Infinity);
    for (let round = 0; round < rounds; round++) {
      for (const [index, measure] of measurements.entries()) {
        best[index] = Math.min(best[index], await measure());
      }
    }
    const [ours, ...others] = best;
    for (const [index, floor] of floors.entries()) {
      const times = `${ours.toFixed(1)} ms, ${others[index].toFixed(1)} ms`;
      const ratio = ours / others[index];
      this.report(`${what}, against ${floor.what}`, ratio, floor.limit ?? Infinity, times);
    }
  }
}

/**
 * Gives a stopwatch for the milliseconds that the page's main thread really works: scripts, styles,
 * layout and painting, but no waiting for the next frame or for a busy processor.
 */
export async function processorTime(page: Page) {
  const session = await page.context().newCDPSession(page);
  await session.send('Performance.enable', { timeDomain: 'threadTicks' });
  const now = async () => {
    const { metrics } = await session.send('Performance.getMetrics');
    return 1000 * metrics.find(({ name }) => name === 'TaskDuration')!.value;
  };
  return async (work: () => Promise<unknown>) => {
    const begin = await now();
    await work();
    return (await now()) - begin;
  };
}
