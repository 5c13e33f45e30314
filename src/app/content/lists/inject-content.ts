import { inject, Signal, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { EMPTY, catchError, defer, merge, Observable, of, skip, switchMap } from 'rxjs';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { CoreLogService } from '../../core/log/core-log.service';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';
import { OverlaySpinnerService } from '../../shell/page/overlay-spinner.service';
import { UserHelperService } from '../../store/user/user-helper.service';

export interface ContentSource<T> {
  /** The tag and step under which a failure is logged. */
  log: [tag: string, step: string];
  load(): Promise<T | undefined>;
  /** What triggers a reload, in addition to coming online and signing in or out. */
  reloadOn: Observable<unknown>[];
  /** Emits when the screen switches to another item, which clears the shown one at once. */
  turnsOn?: Observable<unknown>;
}

/**
 * What a content screen shows: `undefined` until the first answer, `null` when there is nothing. It
 * loads under the screen's overlay, and the newest load wins. After a failure the guest is told,
 * and what was shown stays.
 */
export function injectContent<T>(source: ContentSource<T>): Signal<T | null | undefined> {
  const log = inject(CoreLogService);
  const snackBar = inject(SnackBarService);
  const overlay = inject(OverlaySpinnerService);
  const reloads = merge(
    of(undefined),
    inject(CoreCOMService).environment.events.online,
    inject(UserHelperService).RegisterObserver.pipe(skip(1)),
    ...source.reloadOn,
  );
  const content = signal<T | null | undefined>(undefined);
  const load = defer(() => overlay.during(source.load())).pipe(
    catchError((error) => {
      log.error(...source.log, error);
      snackBar.showFailure();
      content.update((shown) => shown ?? null);
      return EMPTY;
    }),
  );
  (source.turnsOn ?? of(undefined))
    .pipe(
      switchMap(() => {
        content.set(undefined);
        return reloads;
      }),
      switchMap(() => load),
      takeUntilDestroyed(),
    )
    .subscribe((loaded) => content.set(loaded ?? null));
  return content.asReadonly();
}
