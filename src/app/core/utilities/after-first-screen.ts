import { inject, Injector, onIdle, runInInjectionContext } from '@angular/core';
import { NavigationEnd, NavigationError, Router } from '@angular/router';
import { filter, firstValueFrom, mergeWith, NEVER } from 'rxjs';

/**
 * The time to fetch what the first screen does not need. The browser is idle earlier, while the
 * guest is being signed in, but then the line is not.
 */
export async function afterFirstScreen(): Promise<void> {
  const injector = inject(Injector);
  const router = inject(Router);
  if (!router.lastSuccessfulNavigation()) {
    const ends = router.events.pipe(
      filter((event) => event instanceof NavigationEnd || event instanceof NavigationError),
      // An app that ends without a screen needs nothing more.
      mergeWith(NEVER),
    );
    await firstValueFrom(ends);
  }
  await runInInjectionContext(injector, () => onIdle());
}
