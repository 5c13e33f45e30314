import { inject, Service } from '@angular/core';
import { ActivatedRouteSnapshot, GuardResult, Router } from '@angular/router';
import { ViewTypeService } from '../../core/views/view-type.service';

/** What stays open while a fixed basket locks the shop. */
const openPaths = new Set([
  'webshop',
  'orderresult',
  'registration',
  'registrationdata',
  'loginactivation',
  'forgetpassword',
  'userprofile',
  'userprofiledetail/:tabIndex',
  'changepassword',
  'fixedBasketError/:errorCode',
  'load',
  'useraddress/:addresType',
  'useraddress/:addresType/:addressId',
  'billinginfo',
  'bonusaction',
  'bonusactiondetail/:id',
  'userlike',
  'feedback',
  'webvoucher',
  'webvoucherdetail',
]);

@Service()
export class BasketModificationGuard {
  private readonly router = inject(Router);
  // Holds the lock that a fixed basket sets, so that this guard need not load the order's code.
  private readonly view = inject(ViewTypeService);

  canActivateChild(route: ActivatedRouteSnapshot): GuardResult {
    const isOpen = this.view.navigationEnabled || openPaths.has(route.routeConfig?.path ?? '');
    return isOpen || this.router.parseUrl('/webshop');
  }
}
