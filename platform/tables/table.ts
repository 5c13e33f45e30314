import { randomToken } from '../sign-ins.ts';
import type { BasketLine, Item, SelectionChange } from './records.ts';

/** Positions in the group's basket start here, so that they never collide with an own basket's. */
const groupPositions = 1000;

/** What a guest has chosen to pay: counts by the item's id. */
export interface Selection {
  counts: Map<number, number>;
  isPaid: boolean;
  expiry?: NodeJS.Timeout;
}

export interface Guest {
  readonly table: Table;
  readonly token: string;
  readonly place: number;
  nickname: string;
  basket: BasketLine[];
  selection?: Selection;
  /** Push 1 with its subscription, SMS 2 with its number. */
  notice?: { type: 1 | 2; data: string };
  readonly noticed: Set<number>;
}

export interface Group {
  name: string;
  code: string;
  creator: string;
}

const sum = <T>(list: T[], amountOf: (entry: T) => number) =>
  list.reduce((total, entry) => total + amountOf(entry), 0);

/** Replaces the line that `isMeant`; an amount of 0 removes it. */
function withLine(lines: BasketLine[], line: BasketLine, isMeant: (other: BasketLine) => boolean) {
  const changed = lines.some(isMeant)
    ? lines.map((other) => (isMeant(other) ? line : other))
    : [...lines, line];
  return changed.filter(({ amount }) => amount > 0);
}

/** One bill of the point of sale: that of a table's single guests, or that of one group at it. */
export class Table {
  readonly location: number;
  /** The table number as it stands in the table's code. */
  readonly number: string;
  readonly posNumber: string;
  readonly group?: Group;
  readonly guests: Guest[] = [];
  items: Item[] = [];
  groupBasket: BasketLine[] = [];
  private lastGroupPosition = groupPositions;

  constructor(location: number, number: string, posNumber = number, group?: Group) {
    this.location = location;
    this.number = number;
    this.posNumber = posNumber;
    this.group = group;
  }

  seat(nickname: string): Guest {
    const place = this.guests.length + 1;
    const token = randomToken();
    const guest = { table: this, token, place, nickname, basket: [], noticed: new Set<number>() };
    this.guests.push(guest);
    return guest;
  }

  /** All or nothing: false for another guest's line, or for a group's line that is gone. */
  changeBasket(guest: Guest, lines: BasketLine[], isWhole: boolean): boolean {
    let basket = isWhole ? [] : guest.basket;
    let { groupBasket } = this;
    for (const line of lines) {
      const isMeant = ({ position }: BasketLine) => position === line.position;
      const shared = groupBasket.find(isMeant);
      if (line.user_token !== guest.token || line.place_number !== guest.place) {
        return false;
      } else if (line.position <= groupPositions) {
        basket = withLine(basket, line, isMeant);
      } else if (shared?.user_token === guest.token && shared.product_id === line.product_id) {
        groupBasket = withLine(groupBasket, line, isMeant);
      } else {
        return false;
      }
    }
    guest.basket = basket;
    this.groupBasket = groupBasket;
    return true;
  }

  moveToGroupBasket(guest: Guest): void {
    for (const line of guest.basket.splice(0)) {
      this.groupBasket.push({ ...line, position: ++this.lastGroupPosition });
    }
  }

  /** How many of an item the other guests have left to this one. */
  freeFor(guest: Guest, id: number): number {
    const others = this.guests.filter((other) => other !== guest);
    const taken = sum(others, ({ selection }) => selection?.counts.get(id) ?? 0);
    return (this.item(id)?.am ?? 0) - taken;
  }

  /** All or nothing: false when more is asked for than is free. */
  select(guest: Guest, selection: Selection, change: SelectionChange, isWhole: boolean): boolean {
    const counts = new Map(isWhole ? [] : selection.counts);
    for (const { id, prod_id, amount } of change) {
      const count = (counts.get(id) ?? 0) + amount;
      if (this.item(id)?.pi !== prod_id || count < 0 || count > this.freeFor(guest, id)) {
        return false;
      }
      counts.set(id, count);
    }
    selection.counts = new Map([...counts].filter(([, count]) => count > 0));
    return true;
  }

  takeOff(counts: ReadonlyMap<number, number>): void {
    this.items.forEach((item) => (item.am -= counts.get(item.id) ?? 0));
    this.items = this.items.filter(({ am }) => am > 0);
  }

  item(id: number): Item | undefined {
    return this.items.find((item) => item.id === id);
  }

  placeOf({ place, token }: Guest) {
    return {
      table_no: this.posNumber,
      group_name: this.group?.name ?? '',
      group_code: this.group?.code ?? '',
      place_no: place,
      user_token: token,
      open_amount: sum(this.items, ({ am }) => am),
      open_price: sum(this.items, ({ am, pr }) => am * pr),
      customer_count: this.guests.length,
    };
  }

  get payments() {
    return this.guests.flatMap(({ token, selection }) => {
      const it = [...(selection?.counts ?? [])].map(([id, amount]) => ({
        id,
        prod_id: this.item(id)!.pi,
        amount,
      }));
      const am = sum(it, ({ id, amount }) => this.item(id)!.pr * amount);
      return selection ? { st: 0, ut: token, am, sc: 0, it } : [];
    });
  }

  /** From 1: all, own basket, group basket, items, payments, customers, lock. */
  read(guest: Guest, part: number) {
    const { name: gn = '', code: gc = '' } = this.group ?? {};
    const pos_table = { tn: this.posNumber, gn, gc, gp: 'group/', it: this.items };
    const [lo, cu, pa] = [false, this.guests.map(customerOf), this.payments];
    const [ub, gb] = [guest.basket, this.groupBasket];
    return [
      { pos_table, qds_table: { lo, cu, pa, ub, gb } },
      { qds_table: { ub } },
      { qds_table: { gb } },
      { pos_table },
      { qds_table: { pa } },
      { qds_table: { cu } },
      { qds_table: { lo } },
    ][part - 1];
  }
}

export function customerOf({ token, nickname, place, notice, noticed, basket }: Guest) {
  return {
    user_token: token,
    nickname,
    place_no: place,
    guest: true,
    notification_typ: notice?.type ?? 0,
    noticed_items: [...noticed],
    is_ordering: basket.length > 0,
  };
}
