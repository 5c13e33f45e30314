import { inject, Service } from '@angular/core';
import {
  defer,
  filter,
  fromEvent,
  map,
  merge,
  Observable,
  startWith,
  switchMap,
  throttleTime,
} from 'rxjs';
import { ViewType, ViewTypeService } from '../../core/views/view-type.service';
import { PlavoService } from '../product/plavo.service';

/** Knows what scrolls: the page layer in the small layout, the document elsewhere. */
@Service()
export class ScrollHelper {
  private readonly viewTypeService = inject(ViewTypeService);
  private readonly plavoService = inject(PlavoService);

  readonly scrollElement = 'page';
  /** Where a guest who comes back left the screen, until its list is long enough again. */
  returnsTo = 0;

  getScrollElement(): HTMLElement | null {
    return this.pageScrolls()
      ? document.getElementById(this.scrollElement)
      : (document.scrollingElement as HTMLElement);
  }

  /** Emits true each time the guest comes within half a window of the end. */
  InfiniteScrollObserver(): Observable<true> {
    const scrolls = defer(() =>
      fromEvent(this.pageScrolls() ? this.getScrollElement()! : document, 'scroll', {
        passive: true,
      }),
    );
    return this.viewTypeService.observeViewTypeChanges.pipe(
      startWith(undefined),
      switchMap(() => merge(scrolls, fromEvent(window, 'resize'))),
      // The last event of a burst counts: a guest who has reached the end causes no more.
      throttleTime(10, undefined, { leading: true, trailing: true }),
      filter(() => this.isNearEnd()),
      map(() => true as const),
    );
  }

  ScrollElementToTop(position: number): void {
    this.getScrollElement()?.scrollTo(0, position);
  }

  /** Puts an element directly beneath the screen's own bar. */
  scrollTo(element: Element | null): void {
    const page = this.getScrollElement();
    const bar = document.querySelector('qd-subheader.bar');
    if (element && page) {
      const top = bar ? parseFloat(getComputedStyle(bar).top) + bar.clientHeight : 0;
      const origin = page === document.scrollingElement ? 0 : page.getBoundingClientRect().top;
      page.scrollBy(0, element.getBoundingClientRect().top - origin - (top || 0));
    }
  }

  /** Downwards only. */
  SmoothScroll(target: number, start = 0): void {
    const element = this.getScrollElement();
    if (element && start <= target) {
      element.scrollTo({ top: start });
      element.scrollTo({ top: target, behavior: 'smooth' });
    }
  }

  /** Less than half a window is left below. */
  isNearEnd(): boolean {
    const element = this.getScrollElement();
    const position = Math.max(element?.scrollTop ?? 0, this.returnsTo);
    return (
      !!element && element.scrollHeight - (position + window.innerHeight) < window.innerHeight / 2
    );
  }

  private pageScrolls(): boolean {
    return this.viewTypeService.viewType === ViewType.Small && !this.plavoService.isActive;
  }
}
