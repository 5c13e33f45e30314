import { inject, Injector, onIdle, runInInjectionContext, Service } from '@angular/core';
import { PreloadingStrategy, Route } from '@angular/router';
import { catchError, defer, EMPTY, Observable, switchMap } from 'rxjs';
import { ContentType } from '../core/enumerations';

const wayToAnOrder = [ContentType.Menu, ContentType.Location];

/** The screens on the way to an order lie ready before the guest gets there. */
@Service()
export class ScreenPreload implements PreloadingStrategy {
  private readonly injector = inject(Injector);

  preload({ data }: Route, load: () => Observable<unknown>): Observable<unknown> {
    if (!wayToAnOrder.includes(data?.['highlightContentType'])) {
      return EMPTY;
    }
    // A screen that does not arrive now is fetched when it is opened.
    return defer(() => runInInjectionContext(this.injector, () => onIdle())).pipe(
      switchMap(load),
      catchError(() => EMPTY),
    );
  }
}
