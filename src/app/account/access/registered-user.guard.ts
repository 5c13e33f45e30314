import { Location } from '@angular/common';
import { inject, Service } from '@angular/core';
import { ActivatedRouteSnapshot } from '@angular/router';
import { PopStateDirection } from '../../core/enumerations';
import { BottomSheetHelperService } from '../../dialogs/sheet/bottom-sheet-helper.service';
import { UserHelperService } from '../../store/user/user-helper.service';
import { RouterHelperService } from '../../shell/routing/router-helper.service';

const profilePaths = ['userprofile', 'userprofiledetail/:tabIndex', 'changepassword'];

@Service()
export class RegisteredUserGuard {
  private readonly userHelper = inject(UserHelperService);
  private readonly routerHelper = inject(RouterHelperService);
  private readonly bottomSheet = inject(BottomSheetHelperService);
  private readonly location = inject(Location);

  canActivate(route: ActivatedRouteSnapshot): boolean {
    if (this.userHelper.IsRegistered) {
      return true;
    }
    const direction = this.routerHelper.PopStateDirection;
    const isProfile = profilePaths.includes(route.routeConfig?.path ?? '');
    if (direction !== PopStateDirection.Imprative && isProfile) {
      // Who signed out on a profile screen passes over it on the way through the history.
      this.location.historyGo(direction === PopStateDirection.Backward ? -1 : 1);
    } else {
      void this.openLogin();
    }
    return false;
  }

  private async openLogin(): Promise<void> {
    const { LoginDialogComponent } = await import('./login-dialog.component');
    this.bottomSheet.open(LoginDialogComponent);
  }
}
