import { inject, Service } from '@angular/core';
import { PreloadingStrategy, Route } from '@angular/router';
import { catchError, EMPTY, first, Observable, switchMap } from 'rxjs';
import { ContentType } from '../../core/enumerations';
import { HomeReadyService } from '../routing/home-ready.service';

const wayToAnOrder = [ContentType.Menu, ContentType.Location];

/** The screens on the way to an order come behind the home screen, before the guest gets there. */
@Service()
export class ScreenPreload implements PreloadingStrategy {
  private readonly homeReady = inject(HomeReadyService);

  preload({ data }: Route, load: () => Observable<unknown>): Observable<unknown> {
    if (!wayToAnOrder.includes(data?.['highlightContentType'])) {
      return EMPTY;
    }
    // A screen that does not arrive now is fetched when it is opened.
    return this.homeReady.homeready.pipe(
      first(),
      switchMap(load),
      catchError(() => EMPTY),
    );
  }
}
