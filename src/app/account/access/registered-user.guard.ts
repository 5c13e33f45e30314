/*
 * Lets registered users into member screens and deals with everybody else. A guest who opens such
 * a screen gets the login dialog, or is moved past it when going through the history. The guard
 * also remembers the routes it has admitted, so that when the registration ends while one of them
 * is open, it leads to the start page.
 */
import { Location } from '@angular/common';
import { inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRouteSnapshot, Route, Router } from '@angular/router';
import { PopStateDirection } from '../../core/enumerations';
import { BottomSheetHelperService } from '../../dialogs/sheet/bottom-sheet-helper.service';
import { UserHelperService } from '../../store/user/user-helper.service';
import { fetchScreen } from '../../shell/routing/fetch-screen';
import { RouterHelperService } from '../../shell/routing/router-helper.service';

/**
 * These are compared with the path in the route configuration, so ':tabIndex' stands here
 * literally and the texts must match those in the account routes.
 */
const profilePaths = ['userprofile', 'userprofiledetail/:tabIndex', 'changepassword'];

@Service()
export class RegisteredUserGuard {
  private readonly userHelper = inject(UserHelperService);
  private readonly routerHelper = inject(RouterHelperService);
  private readonly bottomSheet = inject(BottomSheetHelperService);
  private readonly location = inject(Location);
  private readonly router = inject(Router);
  /**
   * Holds route configurations, not addresses, so 'userprofiledetail/1' and 'userprofiledetail/2'
   * count as one entry. Entries stay for the life of the guard; what matters is whether one of
   * them is on screen.
   */
  private readonly admitted = new Set<Route | null>();

  constructor() {
    // The sign-in may also end in another tab, or run out.
    this.userHelper.RegisterObserver.pipe(takeUntilDestroyed()).subscribe((isRegistered) => {
      // A screen open to guests is left alone when the registration ends.
      if (!isRegistered && this.isAdmitted(this.router.routerState.snapshot.root)) {
        void this.router.navigateByUrl('/');
      }
    });
  }

  canActivate(route: ActivatedRouteSnapshot): boolean {
    if (this.userHelper.IsRegistered) {
      this.admitted.add(route.routeConfig);
      // The way out, should the sign-in end without a connection.
      fetchScreen(this.router, '').catch(() => undefined);
      return true;
    }
    const direction = this.routerHelper.PopStateDirection;
    const isProfile = profilePaths.includes(route.routeConfig?.path ?? '');
    if (direction !== PopStateDirection.Imprative && isProfile) {
      // After a sign-out, back and forward skip the profile screens in the history.
      this.location.historyGo(direction === PopStateDirection.Backward ? -1 : 1);
    } else {
      // Not awaited: the navigation is refused at once and the dialog appears when its code has
      // loaded.
      void this.openLogin();
    }
    return false;
  }

  /**
   * Walks from the root down the chain of first children, because the guarded route may be nested
   * below others.
   */
  private isAdmitted({ routeConfig, firstChild }: ActivatedRouteSnapshot): boolean {
    return this.admitted.has(routeConfig) || (!!firstChild && this.isAdmitted(firstChild));
  }

  private async openLogin(): Promise<void> {
    const { LoginDialogComponent } = await import('./login-dialog.component');
    this.bottomSheet.open(LoginDialogComponent);
  }
}
