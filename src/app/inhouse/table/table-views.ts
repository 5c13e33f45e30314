/*
 * Derives what the screens show of a table from its two halves: the items known to the till and
 * the customers of the ordering session, joined by user token. The functions keep no state and
 * take the current time as an argument, so an item can turn from ready to picked up without a
 * change in its record. The notice for ready items builds on the pick-up state, which in turn
 * builds on the time limit.
 */
import { CoreUtils } from '../../core/utilities/core-utils';
import {
  InHouseTable,
  OrderItemStatus,
  PosTableItem,
  TableCustomer,
} from '../../server/table-records';
import type { WebshopSettings } from '../../store/models/webshop-settings';

export enum ItemPickupState {
  None = 0,
  InPreperation = 1,
  ReadyForPickUp = 2,
  PickedUp = 3,
}

export interface TableSeat {
  /** Null for the items that belong to nobody. */
  customer: TableCustomer | null;
  pos_items: PosTableItem[];
}

/** Milliseconds after which a ready item counts as picked up. */
export const pickUpTime = 10 * 60_000;

/**
 * An item ready at 23:55:00 is still ready at 00:05:00 and counts as picked up just after, because
 * the comparison is strict. Without a date there is nothing to measure from, so such an item stays
 * ready until its status changes.
 */
export function isAutoPickedUp(item: PosTableItem, now: Date): boolean {
  const { status, readyAt_YMD, readyAt_HMS } = item;
  return (
    status === OrderItemStatus.PickUpReady &&
    readyAt_YMD > 0 &&
    CoreUtils.GetMomentFromInt(readyAt_YMD, readyAt_HMS).getTime() + pickUpTime < now.getTime()
  );
}

/**
 * Time matters for the ready status alone. A status that is not listed gives None, so a new one
 * stays without a pick-up state until it gets a case here.
 */
export function pickupStateOf(item: PosTableItem, now: Date): ItemPickupState {
  switch (item.status) {
    case OrderItemStatus.Orderd:
    case OrderItemStatus.Preparing:
      return ItemPickupState.InPreperation;
    case OrderItemStatus.PickUpReady:
      return isAutoPickedUp(item, now) ? ItemPickupState.PickedUp : ItemPickupState.ReadyForPickUp;
    case OrderItemStatus.Complete:
      return ItemPickupState.PickedUp;
    default:
      return ItemPickupState.None;
  }
}

/**
 * Owners whom seatsOf adds by itself are not found here, since only the listed customers are
 * searched.
 */
export function customerOf({ qdsTable }: InHouseTable, token: string): TableCustomer | undefined {
  return qdsTable.customers.find(({ user_token }) => user_token === token);
}

export function countOf(items: readonly { amount: number }[]): number {
  return items.reduce((sum, { amount }) => sum + amount, 0);
}

/** In currency units. */
export function valueOf(items: readonly { amount: number; price: number }[]): number {
  // Prices are in cents. The sum is converted once at the end, so no fractions add up on the way:
  // 1 * 450 + 2 * 300 = 1050 becomes 10.5.
  const cents = items.reduce((sum, { amount, price }) => sum + amount * price, 0);
  return CoreUtils.centsToCurrency(cents);
}

/** By user token: the customers, then "" for nobody, then owners of items who are not listed. */
export function seatsOf({ posTable, qdsTable }: InHouseTable): Map<string, TableSeat> {
  const seats = new Map<string, TableSeat>();
  for (const customer of qdsTable.customers) {
    seats.set(customer.user_token, { customer, pos_items: [] });
  }
  // A Map keeps the order of insertion, so this line's place after the customers decides where the
  // seat appears. It exists even when no item needs it.
  seats.set('', { customer: null, pos_items: [] });
  for (const item of posTable.items) {
    // A missing token and an empty one both lead to the seat of nobody.
    const user_token = item.userToken ?? '';
    if (!seats.has(user_token)) {
      // The place number comes from the stranger's first item; later items with the same token
      // join this seat and do not change it.
      const customer = { user_token, guest: true, place_no: item.placeNumber };
      seats.set(user_token, { customer, pos_items: [] });
    }
    seats.get(user_token)!.pos_items.push(item);
  }
  return seats;
}

/** A guest's ready items that were not noticed yet; those in `stillShown` count although they were. */
export function itemsReadyForPickUp(
  table: InHouseTable,
  token: string,
  stillShown: readonly number[],
  now: Date,
): PosTableItem[] {
  const customer = customerOf(table, token);
  if (!customer) {
    return [];
  }
  // Working on a copy keeps the deletions below out of the customer's own list. With 2 and 3
  // noticed and 3 still shown, only 2 is left to be filtered out.
  const noticed = new Set(customer.noticed_items);
  stillShown.forEach((id) => noticed.delete(id));
  return table.posTable.items.filter(
    (item) =>
      item.userToken === token &&
      !noticed.has(item.id) &&
      pickupStateOf(item, now) === ItemPickupState.ReadyForPickUp,
  );
}

/** Whether a location tells its guests that their order is ready. */
export function usesReadyNotices({ in_house_order }: WebshopSettings, location: number): boolean {
  // Either the switch for all locations or an entry in the list is enough. Missing settings count
  // as no.
  return (
    !!in_house_order?.use_tolvin_all_locations ||
    !!in_house_order?.use_tolvin_locations?.includes(location)
  );
}
