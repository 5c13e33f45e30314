import { inject, Injector, Type } from '@angular/core';
import { ActivatedRouteSnapshot, CanActivateFn, RouterStateSnapshot } from '@angular/router';

export interface RouteGuard {
  canActivate(
    route: ActivatedRouteSnapshot,
    state: RouterStateSnapshot,
  ): Promise<boolean> | boolean;
}

/** The router asks all guards of a route at once; these are asked in turn, until one refuses. */
export function inOrder(...guards: Type<RouteGuard>[]): CanActivateFn[] {
  return [
    async (route, state) => {
      const injector = inject(Injector);
      for (const guard of guards) {
        if (!(await injector.get(guard).canActivate(route, state))) {
          return false;
        }
      }
      return true;
    },
  ];
}
