import { inject, Service } from '@angular/core';
import { PreloadingStrategy, Route } from '@angular/router';
import { catchError, EMPTY, first, Observable, switchMap } from 'rxjs';
import { ContentType } from '../../core/enumerations';
import { whenOnline } from '../../core/utilities/next-connection';
import { HomeReadyService } from '../routing/home-ready.service';

const wayToAnOrder = [ContentType.Menu, ContentType.Location];

/** Preloads the screens on the way to an order, once the home screen is ready. */
@Service()
export class ScreenPreload implements PreloadingStrategy {
  private readonly homeReady = inject(HomeReadyService);

  preload({ data }: Route, load: () => Observable<unknown>): Observable<unknown> {
    if (!wayToAnOrder.includes(data?.['highlightContentType'])) {
      return EMPTY;
    }
    // Only when online: browsers never retry a failed import, and other screens share these files.
    return this.homeReady.homeready.pipe(
      first(),
      switchMap(whenOnline),
      switchMap(load),
      catchError(() => EMPTY),
    );
  }
}
