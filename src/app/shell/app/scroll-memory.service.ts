import { inject, Service } from '@angular/core';
import { NavigationEnd, NavigationStart, Router } from '@angular/router';
import { ScrollHelper } from '../routing/scroll-helper';

/** How long a list reached through the history may take to grow back to its length. */
const patience = 3000;

/** A new screen opens at the top; one reached through the history opens where it was left. */
@Service()
export class ScrollMemory {
  private readonly scrollHelper = inject(ScrollHelper);
  private readonly offsets = new Map<number, number>();
  /** Id of the navigation that wrote the present history entry. */
  private entry = 0;
  private wanted = 0;
  private returning?: AbortController;

  constructor() {
    history.scrollRestoration = 'manual';
    inject(Router).events.subscribe((event) => {
      if (event instanceof NavigationStart) {
        this.returning?.abort();
        this.offsets.set(this.entry, this.scrollHelper.getScrollElement()?.scrollTop ?? 0);
        const restored =
          event.navigationTrigger === 'popstate' ? event.restoredState?.navigationId : undefined;
        this.wanted = this.offsets.get(restored ?? -1) ?? 0;
      } else if (event instanceof NavigationEnd) {
        this.entry = event.id;
        this.returnTo(this.wanted);
      }
    });
  }

  /** Retries the scroll until the content has grown long enough. */
  private returnTo(offset: number): void {
    this.scrollHelper.ScrollElementToTop(0);
    this.scrollHelper.returnsTo = offset;
    if (!offset) {
      return;
    }
    const { signal } = (this.returning = new AbortController());
    signal.addEventListener('abort', () => (this.scrollHelper.returnsTo = 0));
    const giveUp = () => this.returning?.abort();
    for (const sign of ['wheel', 'touchstart', 'keydown', 'pointerdown']) {
      addEventListener(sign, giveUp, { signal, passive: true });
    }
    const end = performance.now() + patience;
    const step = () => {
      const element = this.scrollHelper.getScrollElement();
      if (signal.aborted) {
        return;
      }
      element?.scrollTo(0, offset);
      if ((element && element.scrollTop >= offset - 1) || performance.now() > end) {
        giveUp();
      } else {
        requestAnimationFrame(step);
      }
    };
    requestAnimationFrame(step);
  }
}
