/*
 * Keeps the visible notices in a signal that other code can only read, and takes each one out five
 * seconds after it was added unless it was dismissed before.
 */
import { Service, signal } from '@angular/core';

export interface PopUpNotice {
  kind: 'info' | 'success' | 'warn' | 'error';
  title: string;
  content: string;
}

const shownFor = 5000;

/** The notices that the page's pop-up outlet shows at present, oldest first. */
@Service()
export class PopUpNotices {
  private readonly current = signal<readonly PopUpNotice[]>([]);
  readonly notices = this.current.asReadonly();

  show(notice: PopUpNotice): void {
    this.current.update((notices) => [...notices, notice]);
    setTimeout(() => this.dismiss(notice), shownFor);
  }

  dismiss(notice: PopUpNotice): void {
    // Compares objects, not texts: two notices with equal words leave separately, and the timer of
    // one already dismissed removes nothing.
    this.current.update((notices) => notices.filter((other) => other !== notice));
  }
}
