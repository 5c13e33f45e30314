import { inject, Service } from '@angular/core';
import { ActivatedRouteSnapshot, GuardResult, Router } from '@angular/router';
import { injectWebshop } from './inject-webshop';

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
  private readonly webshop = injectWebshop();

  async canActivateChild(route: ActivatedRouteSnapshot): Promise<GuardResult> {
    const webshop = await this.webshop();
    const isOpen = webshop.allowBasketModification || openPaths.has(route.routeConfig?.path ?? '');
    return isOpen || this.router.parseUrl('/webshop');
  }
}
