import { signal, untracked } from '@angular/core';
import { Subject } from 'rxjs';

/**
 * A store that has nothing on the device and gets nothing from the backend answers as if it were
 * empty. Here the frame learns of it, tells the guest, and has such stores ask again.
 */
export class MissingContent {
  private static readonly waiting = signal(0);
  private static readonly retries = new Set<() => void>();

  /** A reader got nothing although the device is online. */
  static readonly noticed = new Subject<void>();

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

  static askLater(retry: () => void): void {
    this.retries.add(retry);
  }

  /** Records that arrive are announced as a change of their store. */
  static askAgain(): void {
    const retries = [...this.retries];
    this.retries.clear();
    retries.forEach((retry) => retry());
  }
}
