import { inject, Service, signal } from '@angular/core';
import { Router } from '@angular/router';
import { firstValueFrom } from 'rxjs';
import { VoucherServiceType, WebShopMode } from '../../core/enumerations';
import { CoreLogService } from '../../core/log/core-log.service';
import { ServiceTimeNotice } from '../../locations/sheets/service-time-notice';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';
import type { LocationDataModel } from '../../store/models/location';
import { definitionOf } from '../../store/models/ordertype-definitions';
import { WebshopService } from './webshop.service';

/** Leads the guest who has tapped a way to order on to the first page of it. */
@Service()
export class ServiceChoice {
  private readonly webshopService = inject(WebshopService);
  private readonly router = inject(Router);
  private readonly serviceTimeNotice = inject(ServiceTimeNotice);
  private readonly snackBar = inject(SnackBarService);
  private readonly log = inject(CoreLogService);
  private readonly running = signal(false);
  private startPage = '';

  /** Until the next page opens, further taps do nothing. */
  readonly isRunning = this.running.asReadonly();

  /** The order begins at `shownLocation`, unless the mode first leads to another page. */
  choose(mode: WebShopMode, shownLocation?: LocationDataModel): Promise<void> {
    return this.run(mode, async () => {
      const isNextElsewhere = await this.leadsElsewhere(mode);
      const location = isNextElsewhere ? undefined : shownLocation;
      // Where no credit is sold, any in the basket would go.
      const isVoucher = mode === WebShopMode.Webvoucher && !isNextElsewhere;
      const voucher = isVoucher ? VoucherServiceType.Order : undefined;
      if (!(await this.mayChangeTo(mode, location?.tes_cus_nr, voucher))) {
        return;
      }
      if (location) {
        await this.beginAt(location, mode);
      } else {
        await (mode === WebShopMode.Webvoucher ? this.beginVoucher() : this.begin(mode));
      }
    });
  }

  /** `isReady` is asked once the guest has agreed to give up another order. */
  chooseVoucher(type: VoucherServiceType, isReady: () => Promise<boolean>): Promise<void> {
    return this.run(WebShopMode.Webvoucher, async () => {
      const mayChange = await this.mayChangeTo(WebShopMode.Webvoucher, undefined, type);
      if (mayChange && (await isReady())) {
        await this.beginVoucherOf(type);
      }
    });
  }

  /** An order at that location goes on. Anywhere else the guest begins by looking. */
  showMenuAt(location: number, page: string): Promise<void> {
    const { Viewing } = WebShopMode;
    return this.run(Viewing, async () => {
      await firstValueFrom(this.webshopService.getFullyLoadedObservable);
      if (this.webshopService.locationID !== location) {
        if (!(await this.mayChangeTo(Viewing, location))) {
          return;
        }
        await this.webshopService.setServiceMode(Viewing);
        await this.webshopService.setServiceLocationByID(location);
      }
      await this.goOn(page);
    });
  }

  private async run(mode: WebShopMode, steps: () => Promise<void>): Promise<void> {
    if (this.running()) {
      return;
    }
    this.running.set(true);
    this.startPage = this.router.url;
    try {
      await steps();
    } catch (error) {
      this.log.error('ServiceChoice.choose', 'catch', mode, error);
      this.snackBar.showFailure();
    } finally {
      this.running.set(false);
    }
  }

  /** The guest is asked when an order would be lost. */
  private async mayChangeTo(
    mode: WebShopMode,
    location?: number,
    voucher?: VoucherServiceType,
  ): Promise<boolean> {
    let mayChange = false;
    const id = location ?? this.webshopService.locationID;
    const take = (answer: boolean) => (mayChange = answer);
    await this.webshopService.openWarningResetBasketDialogIfNeed(id, mode, take, voucher);
    return mayChange;
  }

  /** Whether the mode first leads to another page: address, table, menu or voucher choice. */
  private async leadsElsewhere(mode: WebShopMode): Promise<boolean> {
    return (
      !definitionOf(mode)?.beginsAtLocation ||
      (mode === WebShopMode.Webvoucher && (await this.sellsCredit()))
    );
  }

  private async sellsCredit(): Promise<boolean> {
    return !!(await this.webshopService.getWebshopSettingsDataModel()).is_vouchercharge_enabled;
  }

  private async beginAt(location: LocationDataModel, mode: WebShopMode): Promise<void> {
    const isVoucher = mode === WebShopMode.Webvoucher;
    // A guest who stays because it is closed keeps the order.
    if (!isVoucher && !(await this.serviceTimeNotice.openIfClosed(location, mode))) {
      return;
    }
    const voucherServiceType = isVoucher ? VoucherServiceType.Order : null;
    await this.webshopService.setServiceMode(mode, isVoucher, voucherServiceType);
    await this.webshopService.setServiceLocationByID(location.tes_cus_nr);
    await this.goOn(isVoucher ? undefined : '/menugroup');
  }

  private async begin(mode: WebShopMode): Promise<void> {
    await this.webshopService.setServiceMode(mode);
    if (mode === WebShopMode.OrderToTable) {
      await this.goOn('/qrcodescanner');
      return;
    }
    // The only location is chosen with the question.
    const needsNoLocation =
      definitionOf(mode)?.takesOnlyLocation && (await this.webshopService.HasSingleLocation(mode));
    await this.goOn(needsNoLocation ? '/menugroup' : '/menulocation');
  }

  private async beginVoucher(): Promise<void> {
    const mode = WebShopMode.Webvoucher;
    if (await this.sellsCredit()) {
      await this.webshopService.setServiceMode(mode, true, this.webshopService.voucherServiceType);
      await this.goOn('/vouchercredit');
      return;
    }
    await this.beginVoucherOf(VoucherServiceType.Order);
  }

  private async beginVoucherOf(type: VoucherServiceType): Promise<void> {
    const mode = WebShopMode.Webvoucher;
    await this.webshopService.setServiceMode(mode, true, type);
    const needsNoLocation = await this.webshopService.HasSingleLocation(mode);
    await this.goOn(needsNoLocation ? undefined : '/menulocation');
  }

  /**
   * Opens the page, by default the voucher's. Does nothing when the guest has navigated elsewhere
   * while the account was loading.
   */
  private async goOn(page?: string): Promise<void> {
    if (this.router.url !== this.startPage) {
      return;
    }
    if (page) {
      await this.router.navigateByUrl(page);
    } else {
      this.webshopService.tryAndRouteToSingleVariableWebvoucher();
    }
  }
}
