import { DestroyRef, inject, Service } from '@angular/core';
import { Subject } from 'rxjs';
import { CoreLogService } from '../../core/log/core-log.service';
import { CoreUtils } from '../../core/utilities/core-utils';
import type { HubEventHandler } from '../../server/hub-client';
import {
  HubNotification,
  InHouseTable,
  TableChangeFlags,
  TableDataType,
} from '../../server/table-records';
import { Basket } from '../../webshop/order/basket';
import { InHouseOrderData, Seat } from './seat';
import { SeatCache } from './seat-cache';
import { TableConnection } from './table-connection';
import { TableHub } from './table-hub';
import { TableReads } from './table-reads';
import { TableSheets } from './table-sheets';

/** The seat and the table as they were before the table was closed. */
export interface TableClosedInfo extends Pick<
  InHouseOrderData,
  'tableData' | 'groupName' | 'groupCode' | 'placeNo' | 'userNickname' | 'userToken'
> {
  table?: InHouseTable;
}

/** Changes that follow a read within that many milliseconds share the next one. */
const readPause = 100;
/** Milliseconds from each failed read in a row to the next try; after these a change must come. */
const retryPauses = [2000, 5000, 15_000];

/** What the hub reports of the table. */
@Service()
export class TableChanges {
  private readonly log = inject(CoreLogService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly basket = inject(Basket);
  private readonly cache = inject(SeatCache);
  private readonly connection = inject(TableConnection);
  private readonly hub = inject(TableHub);
  private readonly reads = inject(TableReads);
  private readonly seat = inject(Seat);
  private readonly sheets = inject(TableSheets);
  /** The flags of the events that no read covers yet. */
  private readonly unread: TableChangeFlags[] = [];
  private isReading = false;
  private failedReads = 0;
  private retry?: ReturnType<typeof setTimeout>;

  readonly tableChanged = new Subject<TableChangeFlags>();
  readonly tableClosed = new Subject<TableClosedInfo>();
  readonly paymentSelectAborted = new Subject<void>();
  readonly notification = new Subject<HubNotification>();
  suppressNextTableClosedWarning = false;

  follow(): void {
    const { socket } = this.hub;
    const handlers: Record<string, HubEventHandler> = {
      TableChanged: (version, flags) => this.OnTableChanged(version, flags),
      PaymentSelectAborted: () => this.OnPaymentSelectAborted(),
      Notification: (version, type, message) => this.OnNotification(version, { type, message }),
    };
    for (const [event, handler] of Object.entries(handlers)) {
      socket.On(event, handler);
      this.destroyRef.onDestroy(() => socket.Off(event, handler));
    }
  }

  /** Reads the whole table, and then tells the screens. */
  async reread(events = [TableChangeFlags.All]): Promise<void> {
    await this.reads.GetTable(TableDataType.All);
    clearTimeout(this.retry);
    this.failedReads = 0;
    events.forEach((flags) => this.tableChanged.next(flags));
  }

  /** The pause grows with the number of failures before this one. */
  readAgainLater(failures: number): void {
    const pause = retryPauses[failures];
    if (pause) {
      clearTimeout(this.retry);
      this.retry = setTimeout(() => this.OnTableChanged(1, TableChangeFlags.All), pause);
    }
  }

  private OnTableChanged(version: number, flags: TableChangeFlags): void {
    // A guest who is still sitting down reads the table afterwards.
    if (!this.isKnown('OnTableChanged', version) || !this.seat.isHeld) {
      return;
    }
    if (flags & TableChangeFlags.Closed) {
      this.OnTableClosedChanged();
    } else {
      this.unread.push(flags);
      void this.catchUp();
    }
  }

  private async catchUp(): Promise<void> {
    if (this.isReading) {
      return;
    }
    this.isReading = true;
    while (this.unread.length && this.seat.isHeld) {
      // The read has logged why.
      await this.reread(this.unread.splice(0)).catch(() => this.readAgainLater(this.failedReads++));
      await CoreUtils.wait(readPause);
    }
    this.unread.length = 0;
    this.isReading = false;
  }

  private OnTableClosedChanged(): void {
    const { tableData, groupName, groupCode, placeNo, userNickname, userToken } = this.seat.data();
    const { table } = this.seat;
    void this.cache.CleanupCacheData();
    void this.connection.close();
    // The table has kept it, and is gone.
    this.basket.clear();
    if (!this.suppressNextTableClosedWarning) {
      this.sheets.OpenWarningTableClosed();
    }
    this.suppressNextTableClosedWarning = false;
    const seat = { tableData, groupName, groupCode, placeNo, userNickname, userToken };
    this.tableClosed.next({ ...seat, table });
  }

  private OnPaymentSelectAborted(): void {
    this.log.info('InHouseOrderService.OnPaymentSelectAborted', 'the hub ended the selection');
    this.paymentSelectAborted.next();
  }

  private OnNotification(version: number, notification: HubNotification): void {
    if (this.isKnown('OnNotification', version)) {
      this.notification.next(notification);
    }
  }

  private isKnown(handler: string, version: number): boolean {
    if (version !== 1) {
      this.log.error(`InHouseOrderService.${handler}`, 'unknown version', version);
    }
    return version === 1;
  }
}
