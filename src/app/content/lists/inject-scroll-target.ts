import { afterNextRender, effect, inject, signal, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter, fromEvent, map, Subject, switchMap, timer } from 'rxjs';
import { CoreLogService } from '../../core/log/core-log.service';
import type { Paging } from '../../shell/routing/inject-paging';
import { NavigationHelper } from '../../shell/routing/navigation-helper';
import { RouterHelperService } from '../../shell/routing/router-helper.service';
import { ScrollHelper } from '../../shell/routing/scroll-helper';

const scrollsAfter = 200;
/** In pixels. */
const lowestRow = 72;

/**
 * Brings the item that a tile or a push message names to the top. Its row has the id
 * "scrollTargetId-ID". An item that is not listed may still come, until the guest scrolls.
 */
export function injectScrollTarget<T extends { id: number }>(
  tag: string,
  items: () => T[] | undefined,
  paging: Paging<T>,
): void {
  const log = inject(CoreLogService);
  const scrollHelper = inject(ScrollHelper);
  const routerHelper = inject(RouterHelperService);
  const target = signal(0);
  const found = new Subject<number>();

  afterNextRender(() => target.set(routerHelper.getRouteTargetData('targetScrollId') ?? 0));
  inject(NavigationHelper)
    .ObserveScrollTargets.pipe(takeUntilDestroyed())
    .subscribe((id) => target.set(id));
  fromEvent(document, 'scroll', { capture: true, passive: true })
    .pipe(
      filter(() => target() > 0 && !!scrollHelper.getScrollElement()?.scrollTop),
      takeUntilDestroyed(),
    )
    .subscribe(() => target.set(0));

  effect(() => {
    const id = target();
    const index = id ? items()?.findIndex((item) => item.id === id) : undefined;
    if (index === -1) {
      log.error(tag, 'Tried to scroll to a non existing target', id);
    } else if (index !== undefined) {
      // Only with a window's length of rows below it can it stand at the top.
      untracked(() => paging.reach(index + Math.ceil(window.innerHeight / lowestRow)));
      target.set(0);
      found.next(id);
    }
  });
  found
    .pipe(
      switchMap((id) => timer(scrollsAfter).pipe(map(() => id))),
      takeUntilDestroyed(),
    )
    .subscribe((id) => scrollHelper.scrollTo(document.getElementById(`scrollTargetId-${id}`)));
}
