import type { Router } from '@angular/router';

/** Fetches a screen's code ahead of the router. */
export async function fetchScreen(router: Router, path: string): Promise<void> {
  const screens = router.config.flatMap((route) => route.children ?? route);
  await screens.find((route) => route.path === path)?.loadComponent?.();
}
