import { Observable } from 'rxjs';

/** Fires once, when an element is on the screen or will be soon. */
export function nearView(element: Element): Observable<void> {
  return new Observable((subscriber) => {
    const observer = new IntersectionObserver(
      (changes) => {
        if (changes.some((change) => change.isIntersecting)) {
          subscriber.next();
          subscriber.complete();
        }
      },
      // The page or a layer in it may scroll.
      { rootMargin: '100%', scrollMargin: '100%' },
    );
    observer.observe(element);
    return () => observer.disconnect();
  });
}
