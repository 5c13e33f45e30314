import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { LoginDialogTab } from '../../core/enumerations';
import { RouterHelperService } from '../../shell/routing/router-helper.service';

/** For a registration step whose data is lost, as after a reload: opens the sign-in tab. */
export function injectBackToSignIn(): () => void {
  const router = inject(Router);
  const routerHelper = inject(RouterHelperService);
  return () => {
    routerHelper.setRouteTargetDataByKey('tabIndex', LoginDialogTab.Login);
    void router.navigateByUrl('/registration', { replaceUrl: true });
  };
}
