import { inject, Service } from '@angular/core';
import { CoreLogService } from '../../core/log/core-log.service';
import { TABLE_SEAT, TableSeat } from './table-seat';
import type { BasketItemViewModel } from '../rules/basket-item';
import { OrderState } from './order-state';
import { HubConnectionState } from '../../server/hub-client';

/** The order's way to the table, whose server keeps the baskets of its guests. */
@Service()
export class TableBasket {
  private readonly log = inject(CoreLogService);
  private readonly state = inject(OrderState);
  private readonly seat = inject(TABLE_SEAT);
  /** Unset until table ordering is loaded; before that nobody sits at a table. */
  private table?: TableSeat;

  async follow(): Promise<void> {
    try {
      this.table = await this.seat();
    } catch (error) {
      this.log.error('TableBasket.follow', 'inHouseOrder', error);
    }
  }

  /** Whether a changed line may be taken over. Nobody is asked away from the table. */
  async updateQDSItem(_line: BasketItemViewModel): Promise<boolean> {
    return !this.state.ordertype()?.useQDSBasket;
  }

  disconnect(): void {
    if (this.table && this.table.Status !== HubConnectionState.disconnected) {
      this.table.Disconnect().catch((error) => {
        const tag = 'WebshopService.resetWebshopLocationService';
        this.log.error(tag, 'inHouseOrderService.Disconnect.catch', error);
      });
    }
  }
}
