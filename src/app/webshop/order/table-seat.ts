import { InjectionToken } from '@angular/core';
import { HubConnectionState } from '../../server/hub-client';

/** What the order needs of table ordering. */
export interface TableSeat {
  readonly UiData: { readonly open_amount: number };
  readonly Status: HubConnectionState;
  HasGroupBasketItems(): Promise<boolean>;
  Disconnect(): Promise<void>;
}

/** Table ordering builds on the order, so the product hands it in, loaded on first use. */
export const TABLE_SEAT = new InjectionToken<() => Promise<TableSeat>>('TableSeat');
