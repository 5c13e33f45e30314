/*
 * Fetches the state of the table from the hub and keeps one copy of it on the seat. A call to
 * `GetTable` waits for its turn in the lock, asks the hub, has the reply decoded and checked, and
 * merges it into the copy. The signals on the seat and the summary follow only after that, so a
 * failed read leaves them without half a table. The first read for a seat fetches everything,
 * whatever part was asked for.
 */
import { inject, Service } from '@angular/core';
import { CoreLogService } from '../../core/log/core-log.service';
import { Lock } from '../../core/utilities/lock';
import {
  GetTableReply,
  HubRequestStatus,
  InHouseTable,
  QdsTable,
  TableDataType,
} from '../../server/table-records';
import { TableSummary } from '../../webshop/order/table-summary';
import { Seat } from './seat';
import { DecodePosTable, DecodeQdsTable } from './table-decoding';
import { TableHub } from './table-hub';
import { countOf, valueOf } from './table-views';

/**
 * Parts that are a single member of `qdsTable`. `OrderdItems` and `All` are left out, as `merge`
 * treats them separately.
 */
const qdsParts: Partial<Record<TableDataType, keyof QdsTable>> = {
  [TableDataType.MyBasked]: 'user_basket_items',
  [TableDataType.GroupBasked]: 'group_basket_items',
  [TableDataType.PayStatus]: 'payments',
  [TableDataType.Customers]: 'customers',
  [TableDataType.Locked]: 'locked',
};

/** A list that the hub left out is empty. A price or a count is never guessed: the read fails. */
function tableOf({ pos_table, qds_table }: GetTableReply): InHouseTable {
  // The defaults are spread first so that decoded lists replace them.
  const lists = { customers: [], payments: [], user_basket_items: [], group_basket_items: [] };
  const posTable = { items: [], ...DecodePosTable(pos_table ?? {}) };
  const qdsTable = { ...lists, ...DecodeQdsTable(qds_table ?? {}) };
  const lines = [...posTable.items, ...qdsTable.user_basket_items, ...qdsTable.group_basket_items];
  // Only undefined is refused: a price of 0 passes.
  if (lines.some(({ amount, price }) => amount === undefined || price === undefined)) {
    throw new Error('a line without count or price');
  }
  return { posTable, qdsTable };
}

/**
 * Changes `held` in place and returns it, so whoever has the object sees the new part, while the
 * other parts stay as they were read before.
 */
function merge(held: InHouseTable, read: InHouseTable, part: TableDataType): InHouseTable {
  const member = qdsParts[part];
  if (member) {
    Object.assign(held.qdsTable, { [member]: read.qdsTable[member] });
  } else if (part === TableDataType.OrderdItems) {
    held.posTable.items = read.posTable.items;
  } else if (part === TableDataType.All) {
    Object.assign(held, read);
  } else {
    throw new Error('unknown TableData type');
  }
  return held;
}

/** Reads the table, one read at a time: an older reply can never replace a newer one. */
@Service()
export class TableReads {
  private readonly log = inject(CoreLogService);
  private readonly hub = inject(TableHub);
  private readonly seat = inject(Seat);
  private readonly summary = inject(TableSummary);
  private readonly reads = new Lock();
  /** The reads that have not gone out yet; whoever asks for the same part shares one. */
  private readonly waiting = new Map<TableDataType | null, Promise<InHouseTable>>();

  /** Without `part`, returns the cached table if there is one. */
  GetTable(part: TableDataType | null = null): Promise<InHouseTable> {
    if (part === null && this.seat.table) {
      return Promise.resolve(this.seat.table);
    }
    let read = this.waiting.get(part);
    if (!read) {
      read = this.reads.run(() => {
        // Removed as the read starts, not when it ends. Someone who asks during the request may
        // have changed the table since, and so needs a read of their own.
        this.waiting.delete(part);
        return this.read(part).catch((error) => {
          this.log.error('InHouseOrderService.GetTable', 'catch', error);
          // A failure counts as unread only while nothing has been read for this seat; otherwise
          // the earlier table stays valid for display.
          this.seat.isUnread.set(this.seat.isHeld && !this.seat.table);
          throw error;
        });
      });
      this.waiting.set(part, read);
    }
    return read;
  }

  private async read(wanted: TableDataType | null): Promise<InHouseTable> {
    const { seat } = this;
    if (!seat.isHeld) {
      throw new Error('no table');
    }
    // Asked again here, because a read ahead in the queue may have filled the copy meanwhile. It
    // also means `wanted` cannot be null below when there is a table.
    if (wanted === null && seat.table) {
      return seat.table;
    }
    const asker = seat.data();
    const part = seat.table ? wanted! : TableDataType.All;
    const reply = await this.hub.ask('GetTable', part);
    // The seat changed during the request, so this reply belongs to the former one. The read
    // starts over for the new seat, or fails if none is held.
    if (asker !== seat.data()) {
      return this.read(wanted);
    }
    if (reply.status !== HubRequestStatus.Okay) {
      throw new Error('no table');
    }
    const table = seat.table ? merge(seat.table, tableOf(reply), part) : tableOf(reply);
    seat.table = table;
    seat.shownTable.set(table);
    seat.isUnread.set(false);
    // The remaining fields of the summary are carried over, as only these three are known from the
    // read.
    this.summary.publish({
      ...this.summary.current(),
      customer_count: table.qdsTable.customers.length,
      open_amount: countOf(table.posTable.items),
      open_price: valueOf(table.posTable.items),
    });
    return table;
  }
}
