import { inject, Injector, onIdle, runInInjectionContext } from '@angular/core';
import { NavigationEnd, NavigationError, Router } from '@angular/router';
import { filter, firstValueFrom, mergeWith, NEVER } from 'rxjs';

/**
 * Resolves when it is time to fetch what the first screen does not need. The browser's idle
 * callback comes too early: during the sign-in the network is still busy.
 */
export async function afterFirstScreen(): Promise<void> {
  const injector = inject(Injector);
  const router = inject(Router);
  if (!router.lastSuccessfulNavigation()) {
    const ends = router.events.pipe(
      filter((event) => event instanceof NavigationEnd || event instanceof NavigationError),
      // Never resolves when the app ends before its first screen.
      mergeWith(NEVER),
    );
    await firstValueFrom(ends);
  }
  await runInInjectionContext(injector, () => onIdle());
}
