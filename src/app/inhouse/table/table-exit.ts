import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { WebShopMode } from '../../core/enumerations';
import { CoreLogService } from '../../core/log/core-log.service';
import { WebshopService } from '../../webshop/order/webshop.service';
import { Seat } from './seat';
import { SeatCache } from './seat-cache';
import { TableSheets } from './table-sheets';

/** Ends ordering at the table. The seat stays in the cache, for a later return. */
@Service()
export class TableExit {
  private readonly log = inject(CoreLogService);
  private readonly router = inject(Router);
  private readonly webshop = inject(WebshopService);
  private readonly cache = inject(SeatCache);
  private readonly seat = inject(Seat);
  private readonly sheets = inject(TableSheets);

  /** As the guest wishes, who may now scan another table without a question. */
  async leaveByChoice(): Promise<void> {
    if (this.seat.isHeld) {
      this.cache.CacheData({ ...this.seat.data(), hasLeft: true });
    }
    await this.leaveTable(false);
  }

  /** Until the guest sits at the table with that code, there is none to order at. */
  async leaveFor(code: string): Promise<void> {
    // A cache that cannot be read leads nobody back.
    const former = this.seat.isHeld
      ? this.seat.data()
      : await this.cache.LoadCachedData().catch(() => null);
    if (former && former.tableData.qrCode !== code) {
      this.cache.CacheData({ ...former, hasLeft: true, hasMovedOn: true });
      this.webshop.resetWebshopService();
    }
  }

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
