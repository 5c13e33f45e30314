/*
 * Passes on the stream of order types and tells whether vouchers can be charged, which it reads
 * from the shop's settings on each call.
 */
import { inject, Injectable } from '@angular/core';
import { CoreLogService } from '../../core/log/core-log.service';
import { logFailure } from '../../core/log/log-failure';
import { WebshopOrdertypesService } from '../../webshop/order/webshop-ordertypes.service';
import { WebshopService } from '../../webshop/order/webshop.service';

/** The ways to order that the shop offers. */
@Injectable()
export class MenuServiceSelectorService {
  private readonly log = inject(CoreLogService);
  private readonly webshop = inject(WebshopService);

  readonly getSupportServices$ = inject(WebshopOrdertypesService).supportedOrdertypes$;

  async getIsVoucherChargeEnabled(): Promise<boolean> {
    // The request is already running when logFailure receives its promise; the two texts name the
    // place and the call for the log.
    const settings = await logFailure(
      this.log,
      'MenuServiceSelectorService.isVoucherChargeEnabled',
      '_webShopService.getWebshopSettingsDataModel',
      this.webshop.getWebshopSettingsDataModel(),
    );
    // A flag that is missing from the settings counts as false.
    return !!settings.is_vouchercharge_enabled;
  }
}
