import { inject, Injector, Type } from '@angular/core';
import {
  ActivatedRouteSnapshot,
  CanActivateFn,
  GuardResult,
  RouterStateSnapshot,
} from '@angular/router';

export interface RouteGuard {
  canActivate(
    route: ActivatedRouteSnapshot,
    state: RouterStateSnapshot,
  ): Promise<GuardResult> | GuardResult;
}

/** The router asks all guards of a route at once; these are asked in turn, until one refuses. */
export function inOrder(...guards: Type<RouteGuard>[]): CanActivateFn[] {
  return [
    async (route, state) => {
      const injector = inject(Injector);
      for (const guard of guards) {
        const answer = await injector.get(guard).canActivate(route, state);
        if (answer !== true) {
          return answer;
        }
      }
      return true;
    },
  ];
}
