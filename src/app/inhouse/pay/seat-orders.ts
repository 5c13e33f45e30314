/*
 * Turns the table as the hub reports it into blocks per customer, and tracks how many pieces of
 * each line are chosen. An item can end up as two lines, one that is open to choice and a locked
 * one for what others have taken. A tap changes the count of its line at once; the line works out
 * the difference, its block passes that on, and the owner sends it. The prepare methods change
 * counts without telling the owner, so whoever calls them has to hand on what they return.
 */
import { signal } from '@angular/core';
import { localised } from '../../core/language/current-locale';
import { CoreUtils } from '../../core/utilities/core-utils';
import type {
  InHouseTable,
  PosTableItem,
  TableCustomer,
  TablePaymentItem,
} from '../../server/table-records';
import { seatsOf } from '../table/table-views';

/** Receives the differences when the guest changes the selection. */
export interface SelectionOwner {
  /**
   * The lines have already taken their new counts when this is called. The list can be empty, for
   * instance after an increment at the upper limit.
   */
  changeItemsSelection(items: TablePaymentItem[]): void;
}

/** The part of an ordered item that the guest may choose, or the part that others have taken. */
export class SeatOrderItemViewModel {
  /**
   * Written by choose() for taps and by addSelectedItem() for a count that is taken over; a locked
   * line stays at 0.
   */
  readonly itemCountSelected = signal(0);

  constructor(
    private readonly owner: SeatOrderViewModel,
    readonly itemDataModel: PosTableItem,
    readonly isLockedForPayment: boolean,
    readonly count: number,
  ) {}

  get id(): string {
    // An item that is partly taken has two lines with the same item id, so the lock is part of the
    // key: 13false and 13true.
    return `${this.itemDataModel.id}${this.isLockedForPayment}`;
  }

  get label(): string {
    return localised(this.itemDataModel.name_de, this.itemDataModel.name_en);
  }

  get selectedCount(): number {
    return this.itemCountSelected();
  }

  get isSelected(): boolean {
    return this.selectedCount > 0;
  }

  /** The price of the chosen pieces; when none is chosen, of all that the line stands for. */
  get price(): number {
    const { price } = this.itemDataModel;
    // With 3 pieces at 280 cents, no choice gives 840 cents and one chosen piece gives 280. A sum
    // of the choice must therefore leave out lines on which nothing is chosen.
    return CoreUtils.centsToCurrency(price * (this.selectedCount || this.count));
  }

  toggleSelection(select: boolean): void {
    this.owner.changeItemSelection(this.prepareToggleSelection(select));
  }

  increment(): void {
    this.owner.changeItemSelection(this.choose(Math.min(this.selectedCount + 1, this.count)));
  }

  decrement(): void {
    this.owner.changeItemSelection(this.choose(Math.max(this.selectedCount - 1, 0)));
  }

  prepareToggleSelection(select: boolean): TablePaymentItem[] {
    return this.choose(select ? this.count : 0);
  }

  /** Returns the difference to the former count, if there is one. */
  private choose(count: number): TablePaymentItem[] {
    // Going from 3 chosen pieces to 1 gives -2: the hub is sent the step, not the new count.
    const amount = count - this.selectedCount;
    if (this.isLockedForPayment || !amount) {
      return [];
    }
    // Set before the hub has answered, so a second quick tap counts on from the new value and the
    // two differences add up correctly.
    this.itemCountSelected.set(count);
    return [{ id: this.itemDataModel.id, prod_id: this.itemDataModel.productID, amount }];
  }
}

/** What one guest has ordered. The items of nobody have a block without a customer. */
export class SeatOrderViewModel {
  items: SeatOrderItemViewModel[] = [];

  constructor(
    private readonly owner: SelectionOwner,
    private readonly cusDataModel: TableCustomer | null,
  ) {}

  get id(): number {
    return this.seat ?? 0;
  }

  get seat(): number | undefined {
    return this.cusDataModel?.place_no;
  }

  get name(): string {
    return this.cusDataModel?.nickname ?? '';
  }

  get isGuest(): boolean {
    return !this.cusDataModel || this.cusDataModel.guest;
  }

  get userToken(): string {
    return this.cusDataModel?.user_token ?? '';
  }

  get isSelected(): boolean {
    // Locked lines are passed over, so a block that others have taken completely also counts as
    // selected; isLockedForPayment tells that case apart.
    return this.items.every((item) => item.isLockedForPayment || item.selectedCount === item.count);
  }

  get isLockedForPayment(): boolean {
    return this.items.every((item) => item.isLockedForPayment);
  }

  toggleSelection(select: boolean): void {
    this.changeItemSelection(this.prepareToggleSelection(select));
  }

  prepareToggleSelection(select: boolean): TablePaymentItem[] {
    // Gathers the differences of the lines into one list, so a tap on the block leads to one
    // request and not to one per line.
    return this.items.flatMap((item) => item.prepareToggleSelection(select));
  }

  changeItemSelection(differences: TablePaymentItem[]): void {
    this.owner.changeItemsSelection(differences);
  }

  addSelectedItem(item: PosTableItem, count: number, selectedCount: number): void {
    const line = new SeatOrderItemViewModel(this, item, false, count);
    // Set directly, past choose(): a count that is taken over must not go out as a new difference.
    line.itemCountSelected.set(selectedCount);
    this.items.push(line);
  }

  addLockedItem(item: PosTableItem, count: number): void {
    this.items.push(new SeatOrderItemViewModel(this, item, true, count));
  }
}

/** The counts that guests have chosen, by the item's id. */
function takenCounts({ qdsTable }: InHouseTable, isMeant: (userToken: string) => boolean) {
  const counts = new Map<number, number>();
  for (const { items } of qdsTable.payments.filter(({ userToken }) => isMeant(userToken))) {
    // An item can stand in several payments: amounts of 1 and 2 for the same id add up to 3. A
    // payment without items adds nothing.
    items?.forEach(({ id, amount }) => counts.set(id, (counts.get(id) ?? 0) + amount));
  }
  return counts;
}

/** The guest's own block first, then the others by place, and last what belongs to nobody. */
export function getOrdersFromTable(
  table: InHouseTable,
  ownToken: string,
  owner: SelectionOwner,
  ownCounts = takenCounts(table, (token) => token === ownToken),
): SeatOrderViewModel[] {
  const othersCounts = takenCounts(table, (token) => token !== ownToken);
  const blocks = [...seatsOf(table).values()].map(({ customer, pos_items }) => {
    const block = new SeatOrderViewModel(owner, customer);
    for (const item of pos_items) {
      const taken = othersCounts.get(item.id) ?? 0;
      // Of 3 pieces with 1 taken by others, 2 go to an open line and 1 to a locked line. When all
      // 3 are taken, just the locked line is left.
      if (item.amount > taken) {
        // Counts handed in by the caller replace those of the table here; an item without an entry
        // starts at 0.
        block.addSelectedItem(item, item.amount - taken, ownCounts.get(item.id) ?? 0);
      }
      if (taken > 0) {
        block.addLockedItem(item, taken);
      }
    }
    return block;
  });
  // The ranks 1, -1 and 0 are compared before the seats, so a guest at place 5 still sees the own
  // block ahead of places 1 and 2.
  const rank = ({ userToken }: SeatOrderViewModel) =>
    userToken === '' ? 1 : userToken === ownToken ? -1 : 0;
  // A seat at which nothing was ordered gets no block.
  return blocks
    .filter(({ items }) => items.length)
    .sort((a, b) => rank(a) - rank(b) || a.id - b.id);
}

export interface SeatOrderSortOption {
  langkey: string;
  compare(a: SeatOrderItemViewModel, b: SeatOrderItemViewModel): number;
}

/**
 * The payment service starts with the first entry, so moving the entries changes the initial
 * order.
 */
export const sortOptions: readonly SeatOrderSortOption[] = [
  {
    langkey: 'phInHouse_Sort_Option_Added',
    compare: (a, b) => a.itemDataModel.id - b.itemDataModel.id,
  },
  {
    langkey: 'phInHouse_Sort_Option_Name',
    // Gives 1, -1 or 0 by plain string comparison, which puts capitals before small letters and
    // umlauts after z.
    compare: (a, b) => Number(a.label > b.label) - Number(a.label < b.label),
  },
  { langkey: 'phInHouse_Sort_Option_Price_Ascending', compare: (a, b) => a.price - b.price },
  { langkey: 'phInHouse_Sort_Option_Price_Descending', compare: (a, b) => b.price - a.price },
];
