import { InjectionToken } from '@angular/core';
import type { HubConnectionState } from '../../server/hub-client';
import type { InHouseTable, TableBasketItem, TableDataType } from '../../server/table-records';
import type { BasketItemViewModel } from '../rules/basket-item';

/** The lines of the basket, on their way to the table and back. */
export interface TableLines {
  /** Reads a basket that may be out of step. False when that fails, which the guest is told. */
  catchUp(): Promise<boolean>;
  /** Shows what the table holds. True if the guest had seen just that; else a message tells of it. */
  syncAndCompare(): Promise<boolean>;
  /** For when the table's basket may have changed without this device. Never rejects. */
  readAgain(): Promise<void>;
  updateQDSItem(line: BasketItemViewModel): Promise<boolean>;
  syncQDSServerBasketToLocal(): Promise<void>;
  mapQDSBasketItemToBasketItemViewModel(item: TableBasketItem): Promise<BasketItemViewModel>;
}

/** Nothing was sent: the guest saw another basket than the table holds, and has been told. */
export class OutOfStep extends Error {}

/** What the order needs of table ordering. */
export interface OrderTable {
  readonly Status: HubConnectionState;
  readonly UserToken: string;
  readonly lines: TableLines;
  GetTable(part?: TableDataType | null): Promise<InHouseTable>;
  HasGroupBasketItems(): Promise<boolean>;
  Disconnect(): Promise<void>;
  submitTableCodeData(code: string, nickname: string, checksOpening?: boolean): Promise<void>;
}

/** Table ordering builds on the order, so the product hands it in, loaded on first use. */
export const TABLE_SEAT = new InjectionToken<() => Promise<OrderTable>>('TableSeat');
