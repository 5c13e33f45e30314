import { signal, untracked } from '@angular/core';
import { exhaustMap, ReplaySubject, Subject, take } from 'rxjs';
import { whileInSight } from '../core/views/while-in-sight';

/** In milliseconds. */
const firstPause = 5000;
const longestPause = 60_000;

type Retry = () => unknown;

/**
 * A store that has nothing on the device and gets nothing from the backend answers as if it were
 * empty. Here the frame learns of it, tells the guest, and has such stores ask again.
 */
export class MissingContent {
  private static readonly waiting = signal(0);
  /** These fail in silence, so they can be asked for while the guest does something else. */
  private static readonly storeRetries = new Set<Retry>();
  private static readonly otherRetries = new Set<Retry>();
  private static readonly storeMissed = new ReplaySubject<void>(1);
  private static pause = firstPause;

  /**
   * Stores have been asked for since the guest last did something. Screens now read because of what
   * has come, and what is still missing is neither asked for once more nor told.
   */
  static isUnasked = false;

  /** A reader got nothing although the device is online. */
  static readonly noticed = new Subject<void>();

  /**
   * While stores are missing: when to ask for them again without the guest. The pauses grow, and
   * differ from tab to tab, so that a backend that comes back is not overrun.
   */
  static readonly storesDue = this.storeMissed.pipe(
    exhaustMap(() => {
      const pause = this.pause * (1 + Math.random() / 2);
      this.pause = Math.min(2 * this.pause, longestPause);
      return whileInSight(pause).pipe(take(1));
    }),
  );

  /** Whether a reader is waiting for a store. */
  static isAwaited(): boolean {
    return this.waiting() > 0;
  }

  static async during<T>(loading: Promise<T>): Promise<T> {
    const count = (change: number) => untracked(() => this.waiting.update((sum) => sum + change));
    count(1);
    try {
      return await loading;
    } finally {
      count(-1);
    }
  }

  static askLater(retry: Retry): void {
    this.otherRetries.add(retry);
  }

  static askStoreLater(retry: Retry): void {
    this.storeRetries.add(retry);
    this.storeMissed.next();
  }

  /** Whenever the guest goes on, and with the next connection. */
  static askAgain(): void {
    this.isUnasked = false;
    const retries = [...this.otherRetries];
    this.otherRetries.clear();
    retries.forEach((retry) => retry());
    void this.askStores();
  }

  /** Without the guest, when `storesDue` says so. */
  static askUnasked(): void {
    this.isUnasked = true;
    void this.askStores();
  }

  /** Records that arrive are announced as a change of their store. */
  private static async askStores(): Promise<void> {
    const retries = [...this.storeRetries];
    this.storeRetries.clear();
    await Promise.all(retries.map((retry) => retry()));
    if (!this.storeRetries.size) {
      this.pause = firstPause;
    }
  }
}
