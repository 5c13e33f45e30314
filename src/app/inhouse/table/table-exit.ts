import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { WebShopMode } from '../../core/enumerations';
import { CoreLogService } from '../../core/log/core-log.service';
import { WebshopService } from '../../webshop/order/webshop.service';
import { TableSheets } from './table-sheets';

/** Ends ordering at the table. The seat stays in the cache, for a later return. */
@Service()
export class TableExit {
  private readonly log = inject(CoreLogService);
  private readonly router = inject(Router);
  private readonly webshop = inject(WebshopService);
  private readonly sheets = inject(TableSheets);

  async leaveTable(lostConnection: boolean): Promise<void> {
    if (this.webshop.getServiceMode() !== WebShopMode.OrderToTable) {
      return;
    }
    // The reset gives up seat and connection.
    this.webshop.resetWebshopService();
    this.sheets.closeReconnectDialog();
    if (lostConnection) {
      this.sheets.OpenWarningLostConnection();
    }
    try {
      await this.router.navigateByUrl('/');
    } catch (error) {
      this.log.error('InHouseOrderService.leaveTable', 'navigate', error);
    }
  }
}
