/*
 * Takes a chosen way to order through a fixed sequence: ask whether the change is allowed, set the
 * service mode, then navigate. The mode is set before the page opens, and a refusal leaves both
 * untouched. One running flag spans the whole sequence, and a failure in any awaited step ends in
 * the same error message.
 */
import { inject, Service, signal } from '@angular/core';
import { Router } from '@angular/router';
import { SnackBarPanelClass, VoucherServiceType, WebShopMode } from '../core/enumerations';
import { CoreLogService } from '../core/log/core-log.service';
import { SnackBarMessage, SnackBarService } from '../shell/snack-bar.service';
import { WebshopService } from './webshop.service';

/** Leads the guest who has tapped a way to order on to the first page of it. */
@Service()
export class ServiceChoice {
  private readonly webshopService = inject(WebshopService);
  private readonly router = inject(Router);
  private readonly snackBar = inject(SnackBarService);
  private readonly log = inject(CoreLogService);
  private readonly running = signal(false);

  /** Until the next page opens, further taps do nothing. */
  readonly isRunning = this.running.asReadonly();

  async choose(mode: WebShopMode): Promise<void> {
    // There is no await between this check and setting the flag, so two quick taps cannot both
    // pass.
    if (this.running()) {
      return;
    }
    this.running.set(true);
    try {
      if (await this.mayChangeTo(mode)) {
        // Awaited inside the try, so that a rejection reaches the catch and the flag stays up
        // until the step is done.
        await (mode === WebShopMode.Webvoucher ? this.beginVoucher() : this.begin(mode));
      }
    } catch (error) {
      this.log.error('ServiceChoice.choose', 'catch', mode, error);
      this.snackBar.ShowMessage(SnackBarMessage.failed, SnackBarPanelClass.Error);
    } finally {
      this.running.set(false);
    }
  }

  /** The guest is asked when an order would be lost. */
  private async mayChangeTo(mode: WebShopMode): Promise<boolean> {
    // Stays false if the callback is never called, so no answer counts as a refusal.
    let mayChange = false;
    const { locationID } = this.webshopService;
    await this.webshopService.openWarningResetBasketDialogIfNeed(locationID, mode, (answer) => {
      mayChange = answer;
    });
    return mayChange;
  }

  private async begin(mode: WebShopMode): Promise<void> {
    await this.webshopService.setServiceMode(mode);
    if (mode === WebShopMode.OrderToTable) {
      await this.router.navigateByUrl('/qrcodescanner');
      return;
    }
    // The only location that hands out orders is chosen with the question.
    const needsNoLocation =
      mode === WebShopMode.TakeAway && (await this.webshopService.HasSingleLocation(mode));
    await this.router.navigateByUrl(needsNoLocation ? '/menugroup' : '/menulocation');
  }

  /**
   * An enabled voucher charge wins over everything else. Otherwise the mode is set for ordering a
   * voucher, and only several locations lead to the location page.
   */
  private async beginVoucher(): Promise<void> {
    const mode = WebShopMode.Webvoucher;
    const { is_vouchercharge_enabled } = await this.webshopService.getWebshopSettingsDataModel();
    if (is_vouchercharge_enabled) {
      // Hands back the voucher service type that the shop already holds, whereas the ordering
      // branch below sets its own.
      await this.webshopService.setServiceMode(mode, true, this.webshopService.voucherServiceType);
      await this.router.navigateByUrl('/vouchercredit');
      return;
    }
    await this.webshopService.setServiceMode(mode, true, VoucherServiceType.Order);
    if (await this.webshopService.HasSingleLocation(mode)) {
      this.webshopService.tryAndRouteToSingleVariableWebvoucher();
    } else {
      await this.router.navigateByUrl('/menulocation');
    }
  }
}
