import type { Router } from '@angular/router';

/** Fetches a screen's code ahead. If it does not arrive now, it is fetched when the screen opens. */
export function fetchScreen(router: Router, path: string): void {
  const screens = router.config.flatMap((route) => route.children ?? route);
  const screen = screens.find((route) => route.path === path)?.loadComponent?.();
  Promise.resolve(screen).catch(() => undefined);
}
