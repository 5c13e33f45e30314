import { inject, Injectable, linkedSignal } from '@angular/core';
import { currentLocale } from '../../core/language/current-locale';
import { InHouseOrderService } from '../table/in-house-order.service';
import { ITableSeat, seatListOf } from './seat-list';

/** The table seat by seat. Each overview provides its own. */
@Injectable()
export class InHouseTableOrderOverviewService {
  private readonly inHouseOrder = inject(InHouseOrderService);

  /** Follows table and language. A table that was closed keeps its last list. */
  readonly tableSeats = linkedSignal({
    source: () => ({ table: this.inHouseOrder.Table(), locale: currentLocale() }),
    computation: ({ table }, former): ITableSeat[] =>
      table ? seatListOf(table, this.inHouseOrder.UserToken, new Date()) : (former?.value ?? []),
  });

  constructor() {
    // A failure is logged, and the next change reads again.
    this.inHouseOrder.GetTable().catch(() => undefined);
  }
}
