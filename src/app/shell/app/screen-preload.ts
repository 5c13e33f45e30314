import { inject, Service } from '@angular/core';
import { PreloadingStrategy, Route } from '@angular/router';
import { catchError, EMPTY, first, Observable, switchMap } from 'rxjs';
import { ContentType } from '../../core/enumerations';
import { whenOnline } from '../../core/utilities/next-connection';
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
    // Browsers never ask again for a file that did not arrive, and other screens share these.
    return this.homeReady.homeready.pipe(
      first(),
      switchMap(whenOnline),
      switchMap(load),
      catchError(() => EMPTY),
    );
  }
}
