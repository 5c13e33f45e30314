import { inject, linkedSignal, Service } from '@angular/core';
import { CoreLogService } from '../../core/log/core-log.service';
import { HubConnectionState } from '../../server/hub-client';
import type { BasketItemViewModel } from '../rules/basket-item';
import { OrderState } from './order-state';
import { OrderTable, TABLE_SEAT } from './table-seat';
import { TableSummary } from './table-summary';

/** The order's way to the table, whose server keeps the baskets of its guests. */
@Service()
export class TableBasket {
  private readonly log = inject(CoreLogService);
  private readonly state = inject(OrderState);
  private readonly summary = inject(TableSummary);

  readonly load = inject(TABLE_SEAT);
  /** Set by table ordering once its code is loaded; before that no guest has a seat. */
  loaded?: OrderTable;
  /** The table may hold lines that the guest does not see. */
  readonly isUnread = linkedSignal({ source: this.summary.hasSeat, computation: () => false });

  /** To be awaited before each change. False when nothing may be changed now; the guest is told. */
  async catchUp(): Promise<boolean> {
    const table = await this.current();
    return !table || table.lines.catchUp();
  }

  /** Shows the basket that the order is going to be. True if the guest had seen just that. */
  async syncAndCompare(): Promise<boolean> {
    const table = await this.current();
    return !table || table.lines.syncAndCompare();
  }

  /** Whether a changed line may be taken over. Only at a table is the hub asked. */
  async updateQDSItem(line: BasketItemViewModel): Promise<boolean> {
    if (!this.state.ordertype()?.useQDSBasket) {
      return true;
    }
    const table = await this.load().catch(() => undefined);
    return !!table && table.lines.updateQDSItem(line);
  }

  async syncQDSServerBasketToLocal(): Promise<void> {
    const table = await this.load().catch(() => undefined);
    await table?.lines.syncQDSServerBasketToLocal();
  }

  private async current(): Promise<OrderTable | undefined> {
    return this.state.ordertype()?.useQDSBasket ? this.load().catch(() => undefined) : undefined;
  }

  /** A seat is given up also while its connection is paused or being restored. */
  disconnect(): void {
    const { loaded: table } = this;
    if (table && (table.Status !== HubConnectionState.disconnected || this.summary.hasSeat())) {
      table.Disconnect().catch((error) => {
        const tag = 'WebshopService.resetWebshopLocationService';
        this.log.error(tag, 'inHouseOrderService.Disconnect.catch', error);
      });
    }
  }
}
