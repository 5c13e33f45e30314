import { filter, fromEvent, interval, map, merge, Observable } from 'rxjs';

/**
 * Emits at that interval, in milliseconds, and as soon as the guest or the network is back; never
 * in the background.
 */
export function whileInSight(period: number): Observable<void> {
  return merge(
    interval(period),
    fromEvent(document, 'visibilitychange'),
    fromEvent(window, 'online'),
  ).pipe(
    filter(() => !document.hidden),
    map(() => undefined),
  );
}
