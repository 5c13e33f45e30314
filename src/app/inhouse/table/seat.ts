import { inject, Service, signal } from '@angular/core';
import type { GetPlaceRequest, InHouseTable } from '../../server/table-records';
import { TableSummary } from '../../webshop/order/table-summary';
import { TableQRCodeData } from './table-codes';

/** A seat at a table; a new, empty instance means no seat. */
export class InHouseOrderData {
  tableData = new TableQRCodeData();
  /** The table's number at the point of sale. */
  posTableNr = '';
  groupName = '';
  groupCode = '';
  groupCreator = '';
  userNickname = '';
  placeNo = NaN;
  userToken = '';
  /** The guest has left by choice. */
  hasLeft = false;
  /** The guest has left for another table: only this table's or group's code leads back. */
  hasMovedOn = false;
  cachedAt_YMD = -1;
  cachedAt_HMS = -1;
}

/** Asks for a seat that was held before. */
export function requestFor(seat: InHouseOrderData): GetPlaceRequest {
  return {
    table_no: seat.posTableNr,
    group_name: seat.groupName,
    group_code: seat.groupCode,
    release_group_names: [],
    nickname: seat.userNickname,
    place_no: seat.placeNo,
    user_token: seat.userToken,
  };
}

/** The seat that the guest holds, and the table as seen from it: state only. */
@Service()
export class Seat {
  private readonly summary = inject(TableSummary);

  /** Every join makes a new record, also of the same seat. */
  readonly data = signal(new InHouseOrderData());
  /** Unset until the first read after a join. */
  table?: InHouseTable;
  /** Follows every read. Screens keep their table while the same seat is taken again. */
  readonly shownTable = signal<InHouseTable | undefined>(undefined, { equal: () => false });
  /** The first read has failed, and none has succeeded since. */
  readonly isUnread = signal(false);
  /** The connection was closed on purpose, and the seat is to be taken again. */
  isSuspended = false;

  get isHeld(): boolean {
    return this.data().userToken !== '';
  }

  take(seat: InHouseOrderData): void {
    if (seat.userToken !== this.data().userToken) {
      this.shownTable.set(undefined);
    }
    this.data.set(seat);
    this.table = undefined;
    this.isUnread.set(false);
    this.isSuspended = false;
  }

  /** The seat stays in the cache. */
  CleanUp(): void {
    this.take(new InHouseOrderData());
    this.summary.publish({});
  }
}
