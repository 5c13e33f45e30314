import { InjectionToken } from '@angular/core';
import type { HubConnectionState } from '../../server/hub-client';
import type { InHouseTable, TableBasketItem, TableDataType } from '../../server/table-records';
import type { BasketItemViewModel } from '../rules/basket-item';

/** The lines of the basket, on their way to the table and back. */
export interface TableLines {
  updateQDSItem(line: BasketItemViewModel): Promise<boolean>;
  syncQDSServerBasketToLocal(): Promise<void>;
  mapQDSBasketItemToBasketItemViewModel(item: TableBasketItem): Promise<BasketItemViewModel>;
}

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
