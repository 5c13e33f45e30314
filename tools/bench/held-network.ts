import { setTimeout as wait } from 'node:timers/promises';
import type { CDPSession, Locator, Page } from '@playwright/test';

/** The page is quiet when it has been idle and asked for nothing so many times in a row. */
const quietLooks = 4;
const mostRounds = 20;
const longestWait = 30_000;

/**
 * Counts round trips whatever the speed of the machine: every request waits until the page is
 * quiet, then all go at once, as over HTTP/2. What the browser's cache may answer does not wait.
 */
export class HeldNetwork {
  /** The addresses of each round trip since the count began. */
  rounds: string[][] = [];

  private readonly page: Page;
  private readonly session: CDPSession;
  private readonly fresh = new Set<string>();
  /** Addresses by request, held ones too. */
  private readonly unanswered = new Map<string, string>();
  private held: { requestId: string; networkId?: string; url: string }[] = [];
  private isHolding = false;
  private events = 0;

  private constructor(page: Page, session: CDPSession) {
    this.page = page;
    this.session = session;
    session.on('Fetch.requestPaused', ({ requestId, networkId, request: { url } }) => {
      this.events++;
      if (this.isHolding && !this.fresh.has(url)) {
        this.held.push({ requestId, networkId, url });
      } else {
        this.letGo(requestId);
      }
    });
    page.on('response', (response) => {
      if (/max-age=[1-9]/.test(response.headers()['cache-control'] ?? '')) {
        this.fresh.add(response.url());
      }
    });
    session.on('Network.requestWillBeSent', ({ requestId, request: { url }, type }) => {
      // Only these types are tracked: the end of other requests is not always reported.
      if (['Script', 'Stylesheet', 'XHR', 'Fetch', 'Document'].includes(type ?? '')) {
        this.unanswered.set(requestId, url);
      }
    });
    for (const end of ['Network.loadingFinished', 'Network.loadingFailed'] as const) {
      session.on(end, ({ requestId }) => {
        this.events++;
        this.unanswered.delete(requestId);
      });
    }
  }

  // Playwright's own routes would switch the cache off.
  static async of(page: Page): Promise<HeldNetwork> {
    const session = await page.context().newCDPSession(page);
    const network = new HeldNetwork(page, session);
    await session.send('Network.enable');
    await session.send('Fetch.enable');
    return network;
  }

  /** From an address until the content shows; the page itself is the first round trip. */
  async open(address: string, content: Locator): Promise<number> {
    await this.page.goto('about:blank');
    this.unanswered.clear();
    this.isHolding = true;
    const opening = this.page.goto(address, { waitUntil: 'commit' });
    while (!this.held.length) {
      await Promise.race([wait(10), opening]);
    }
    this.rounds = [this.release()];
    await opening;
    return this.countUntil(content);
  }

  /** From something the guest does until the content shows. Go on counting with `countUntil`. */
  async after(action: () => Promise<unknown>, content: Locator): Promise<number> {
    this.isHolding = true;
    this.rounds = [];
    await action();
    return this.countUntil(content);
  }

  /** Ends with the requests behind the content still held. */
  async countUntil(content: Locator): Promise<number> {
    for (let look = 0; look < mostRounds; look++) {
      await this.quiet();
      if (await content.first().isVisible()) {
        return this.rounds.length;
      }
      if (this.held.length) {
        this.rounds.push(this.release());
      }
    }
    throw new Error(`${content} did not show.`);
  }

  /** Holds nothing back any more, and waits until the page has all it wants. */
  async settle(): Promise<void> {
    this.isHolding = false;
    this.release();
    await this.quiet(3 * quietLooks);
  }

  private release(): string[] {
    const requests = this.held.splice(0);
    requests.forEach(({ requestId }) => this.letGo(requestId));
    return requests.map(({ url }) => url);
  }

  private letGo(requestId: string): void {
    // The page may have withdrawn it meanwhile.
    this.session.send('Fetch.continueRequest', { requestId }).catch(() => undefined);
  }

  private underWay(): string[] {
    return [...this.unanswered]
      .filter(([id]) => !this.held.some(({ networkId }) => networkId === id))
      .map(([, url]) => url);
  }

  private async quiet(looks = quietLooks): Promise<void> {
    const end = Date.now() + longestWait;
    for (let calm = 0; calm < looks;) {
      if (Date.now() > end) {
        throw new Error(`The page does not come to rest. Under way: ${this.underWay()}`);
      }
      const before = this.events;
      await wait(60);
      await this.page.evaluate(async () => {
        // Takes its turn behind what the app reads and writes.
        await indexedDB.databases();
        await new Promise((idle) => requestIdleCallback(idle, { timeout: 500 }));
      });
      calm = before === this.events && !this.underWay().length ? calm + 1 : 0;
    }
  }
}
