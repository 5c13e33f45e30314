import { localisedUnlessBlank } from '../../core/language/current-locale';
import { CoreUtils } from '../../core/utilities/core-utils';
import type { InHouseTable, PosTableItem } from '../../server/table-records';
import { ItemPickupState, pickupStateOf, seatsOf } from '../table/table-views';

export interface TableSeatItemExtra {
  title: string;
  count: number;
}

export interface TableSeatItem {
  label: string;
  count: number;
  /** Of one piece, in currency units. */
  price: number;
  extras: TableSeatItemExtra[];
  state: ItemPickupState;
}

export interface SummedSeatItem extends TableSeatItem {
  /** What its items have in common. */
  key: string;
}

export interface ITableSeat {
  /** The user token; "" for the items that belong to nobody. */
  id: string;
  nickname: string;
  isGuest: boolean;
  seat: number;
  items: TableSeatItem[];
}

function seatItemOf(item: PosTableItem, now: Date): TableSeatItem {
  return {
    label: localisedUnlessBlank(item.name_de, item.name_en),
    count: item.amount,
    price: CoreUtils.centsToCurrency(item.price),
    extras: (item.extras ?? []).map(({ name_de, name_en, amount }) => ({
      title: localisedUnlessBlank(name_de, name_en),
      count: amount,
    })),
    state: pickupStateOf(item, now),
  };
}

/** The seats that have items: the guest's own, the others by place, then nobody's. */
export function seatListOf(table: InHouseTable, ownToken: string, now: Date): ITableSeat[] {
  const rank = ({ id }: ITableSeat) => (id === '' ? 1 : id === ownToken ? -1 : 0);
  return [...seatsOf(table).values()]
    .filter(({ pos_items }) => pos_items.length > 0)
    .map(({ customer, pos_items }) => ({
      id: customer?.user_token ?? '',
      nickname: customer?.nickname ?? '',
      isGuest: !!customer?.guest,
      seat: customer?.place_no ?? 0,
      items: pos_items.map((item) => seatItemOf(item, now)),
    }))
    .sort((one, other) => rank(one) - rank(other) || one.seat - other.seat);
}

/** Items of one name, price and state with the same extras in the same order become one line. */
export function sumItems(items: readonly TableSeatItem[]): SummedSeatItem[] {
  const lines = new Map<string, SummedSeatItem>();
  for (const item of items) {
    const key = JSON.stringify([item.label, item.price, item.state, item.extras]);
    lines.set(key, { ...item, key, count: item.count + (lines.get(key)?.count ?? 0) });
  }
  return [...lines.values()];
}

export function counted(count: number, name: string): string {
  return count > 1 ? `${count}x ${name}` : name;
}

export function setExtraString(extras: readonly TableSeatItemExtra[]): string {
  return extras.map(({ count, title }) => counted(count, title)).join(', ');
}
