import { afterEveryRender, inject } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';

const sheet = '[role=dialog]';

/**
 * Gives the focus to the heading of each new screen, so that a screen reader names it and the
 * keyboard goes on from there. Waits for a heading that comes late and for an open sheet to close,
 * and leaves the focus where the screen or the guest has put it meanwhile.
 */
export function focusScreenHeadings(): void {
  let path: string | undefined;
  let isDue = false;
  /** The element that had the focus on the former screen; later the heading that took it. */
  let holder: Element | null = null;

  inject(Router).events.subscribe((event) => {
    const next = event instanceof NavigationEnd && event.urlAfterRedirects.split('?')[0];
    if (next && next !== path) {
      [path, isDue, holder] = [next, true, document.activeElement];
    }
  });

  function focus(heading: HTMLElement): void {
    if (!heading.hasAttribute('tabindex')) {
      heading.tabIndex = -1;
      // A closing sheet must not hand the focus back itself: that would scroll to the top.
      heading.onblur = ({ relatedTarget }) => {
        if (document.activeElement !== heading) {
          heading.removeAttribute('tabindex');
          isDue ||= relatedTarget instanceof Element && !!relatedTarget.closest(sheet);
        }
      };
    }
    heading.focus({ preventScroll: true });
  }

  afterEveryRender({
    read: () => {
      const focused = document.activeElement;
      // A placeholder's heading gives way to the real one.
      isDue ||= focused === document.body && holder?.localName === 'h1' && !holder.isConnected;
      const heading = isDue && document.querySelector('h1');
      if (!heading || !heading.textContent.trim() || document.querySelector(sheet)) {
        return;
      }
      const isTaken = focused !== holder && heading.closest('router-outlet + *')?.contains(focused);
      if (!isTaken) {
        focus(heading);
      }
      isDue = !isTaken && document.activeElement !== heading;
      holder = isDue ? holder : document.activeElement;
    },
  });
}
