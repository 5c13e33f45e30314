import { inject } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';
import { KioskTerminal } from './kiosk-terminal';

/** After a reload the screens have nothing to show until the start-up is done. */
export const startedGuard: CanActivateFn = () =>
  inject(KioskTerminal).hasStarted || inject(Router).parseUrl('/sot');
