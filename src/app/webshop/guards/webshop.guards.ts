import { inject, Service } from '@angular/core';
import { GuardResult, Router } from '@angular/router';
import { WebShopMode } from '../../core/enumerations';
import { CoreLogService } from '../../core/log/core-log.service';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';
import { injectWebshop, injectWhenRestored } from './inject-webshop';

/** No order without an open shop. A shop that says nothing about its vacation is closed. */
@Service()
export class WebshopVactationGuard {
  protected readonly log = inject(CoreLogService);
  private readonly snackBar = inject(SnackBarService);
  protected readonly webshop = injectWebshop();
  protected readonly tag: string = 'WebshopVactationGuard.canActivate';

  async canActivate(): Promise<GuardResult> {
    const webshop = await this.webshop();
    try {
      const settings = await webshop.getWebshopSettingsDataModel();
      if (settings.vacation_notification ?? true) {
        webshop.openVacationWarningDialog();
        return false;
      }
      return true;
    } catch (error) {
      this.log.error(this.tag, '_webshopService.getWebshopSettingsDataModel', error);
      this.snackBar.showFailure();
      return false;
    }
  }
}

/** The shop's screens need a service and a location. */
@Service()
export class WebshopServiceGuard extends WebshopVactationGuard {
  private readonly router = inject(Router);
  private readonly whenRestored = injectWhenRestored();
  protected override readonly tag = 'WebshopServiceGuard.canActivate';

  override async canActivate(): Promise<GuardResult> {
    const webshop = await this.webshop();
    await this.whenRestored(webshop);
    if (!(await super.canActivate())) {
      return false;
    }
    if (webshop.getServiceMode() !== null && webshop.getServiceLocation()) {
      return true;
    }
    // While the basket is locked, the service choice would only lead back here.
    return this.router.parseUrl(
      webshop.allowBasketModification ? '/menuservice' : '/fixedBasketError/0',
    );
  }
}

/** A voucher needs no menu: its product opens at once. */
@Service()
export class WebvoucherModeGuard {
  private readonly webshop = injectWebshop();

  async canActivate(): Promise<boolean> {
    const webshop = await this.webshop();
    if (webshop.getServiceMode() !== WebShopMode.Webvoucher) {
      return true;
    }
    webshop.tryAndRouteToSingleVariableWebvoucher();
    return false;
  }
}
