import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { LoginDialogTab } from '../../core/enumerations';
import { RouterHelperService } from '../../shell/routing/router-helper.service';

/** A step that has lost its guest, as after a reload, gives way to the sign-in, which leads back. */
export function injectBackToSignIn(): () => void {
  const router = inject(Router);
  const routerHelper = inject(RouterHelperService);
  return () => {
    routerHelper.setRouteTargetDataByKey('tabIndex', LoginDialogTab.Login);
    void router.navigateByUrl('/registration', { replaceUrl: true });
  };
}
