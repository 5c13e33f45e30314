import { Refusal } from '../check.ts';
import type { ContentStore } from '../content.ts';
import type { Hub, HubConnection } from '../hub.ts';
import { stampOf } from '../stamps.ts';
import { flags, itemOf, states, type BasketLine, type Item } from './records.ts';
import { isAt, Seating } from './seating.ts';
import type { Guest, Table } from './table.ts';

/** The seat as a payment names it. */
export interface PayingSeat {
  table_no: string;
  group_code: string;
  place_no: number;
  user_token: string;
  auth_token: string;
}

/** What a guest is about to pay. */
export interface TablePayment {
  table_name: string;
  /** The chosen items, each with the count to pay. */
  items: Item[];
  /** Paid instead of the items when no item is chosen. */
  basket: BasketLine[];
  /** Call once the money has arrived. Refuses when another guest has paid the items meanwhile. */
  settle(): void;
}

/** Milliseconds from the order to each state. */
const kitchenTimes = [
  [states.preparing, 5000],
  [states.ready, 15_000],
];
/** A selection outlives its connection, since its guest may be on an outside payment page. */
const selectionTime = 5 * 60_000;

/** The point of sale behind the hub: its tables, its kitchen and its till. */
export class Tables {
  readonly seating: Seating;
  readonly serviceCalls: { table_no: string; nickname: string; message: string }[] = [];
  /** The notices that would have gone out: `to` is a number or a push subscription. */
  readonly notices: { kind: 'push' | 'SMS'; to: string; message: string }[] = [];
  hasKitchen = true;
  hasPointOfSale = true;
  private readonly hub: Hub;
  private readonly seats = new WeakMap<HubConnection, Guest>();
  private itemCount = 0;
  private orderCount = 0;

  constructor(content: ContentStore, hub: Hub) {
    this.seating = new Seating(content);
    this.hub = hub;
  }

  bind(connection: HubConnection, guest: Guest): void {
    this.seats.set(connection, guest);
  }

  guestAt(connection: HubConnection): Guest | undefined {
    const guest = this.seats.get(connection);
    return guest && this.seating.open.has(guest.table) ? guest : undefined;
  }

  announce(table: Table, change: number): void {
    this.tell((guest) => guest.table === table, 'TableChanged', 1, change);
  }

  /** Puts the lines on the bill and hands them to the kitchen. */
  order(table: Table, lines: BasketLine[]): Item[] {
    const items = this.cook(table, lines);
    table.items.push(...items);
    this.announce(table, flags.items);
    return items;
  }

  setState(table: Table, items: Item[], state: number, at = stampOf(new Date())): void {
    for (const item of items) {
      item.st = state;
      if (state === states.ready) {
        Object.assign(item, { rd: at.ymd, rt: at.hms });
      }
    }
    this.announce(table, flags.items);
    if (state === states.ready) {
      const owners = table.guests.filter(({ token }) => items.some(({ ut }) => ut === token));
      owners.forEach((guest) => this.sendNotice(guest));
    }
  }

  /** Closes the table, which invalidates its seats and its group code. */
  close(table: Table): void {
    this.announce(table, flags.closed);
    this.seating.open.delete(table);
  }

  startSelection(guest: Guest): void {
    clearTimeout(guest.selection?.expiry);
    guest.selection = { counts: new Map(), isPaid: false };
    this.selectionChanged(guest);
  }

  selectionChanged(guest: Guest): void {
    const selection = guest.selection!;
    clearTimeout(selection.expiry);
    selection.expiry = setTimeout(() => {
      this.endSelection(guest);
      this.tell((other) => other === guest, 'PaymentSelectAborted');
    }, selectionTime).unref();
    this.announce(guest.table, flags.payment);
  }

  endSelection(guest: Guest): void {
    if (guest.selection) {
      this.forgetSelection(guest);
      this.announce(guest.table, flags.payment);
    }
  }

  /** Refuses a payment that does not come from a seat with an open selection. */
  checkPayment(seat: PayingSeat, location: number, paysBill: boolean): TablePayment {
    const guest = this.seating.guestWith(seat.user_token);
    const isSeated =
      guest?.place === seat.place_no &&
      isAt(guest.table, location, seat.table_no) &&
      (guest.table.group?.code ?? '') === seat.group_code;
    if (!isSeated || this.hub.tokens.get(seat.auth_token)?.location !== location) {
      throw new Refusal(403, 'There is no such seat');
    }
    return this.paymentOf(guest, paysBill);
  }

  /** Paying the bill leaves the guest's basket alone, also when it is nothing but a tip. */
  paymentOf(guest: Guest, paysBill = false): TablePayment {
    const { table, selection } = guest;
    if (!selection || !this.hasPointOfSale) {
      throw new Refusal(409, 'No payment has been begun at this seat');
    }
    const { counts } = selection;
    const basket = paysBill ? [] : [...guest.basket];
    const isStillOpen = () =>
      this.seating.open.has(table) &&
      !selection.isPaid &&
      (counts.size
        ? [...counts].every(([id, count]) => count <= table.freeFor(guest, id))
        : basket.every((line) => guest.basket.includes(line)));
    return {
      table_name: this.seating.codeOf(table.location, table.number)?.name ?? table.number,
      items: [...counts].map(([id, am]) => ({ ...table.item(id)!, am })),
      basket,
      settle: () => {
        if (!isStillOpen()) {
          throw new Refusal(409, 'These items are no longer open');
        }
        selection.isPaid = true;
        this.settle(guest, counts, basket);
      },
    };
  }

  /** A basket that is paid in advance goes to the kitchen, but never onto the bill. */
  private settle(guest: Guest, counts: ReadonlyMap<number, number>, basket: BasketLine[]): void {
    const { table } = guest;
    this.forgetSelection(guest);
    if (counts.size) {
      table.takeOff(counts);
    } else {
      guest.basket = guest.basket.filter((line) => !basket.includes(line));
      this.cook(table, basket);
    }
    if (counts.size && !table.items.length && !table.groupBasket.length) {
      this.close(table);
    } else {
      this.announce(table, flags.items | flags.payment);
    }
  }

  private forgetSelection(guest: Guest): void {
    clearTimeout(guest.selection?.expiry);
    guest.selection = undefined;
  }

  private cook(table: Table, lines: BasketLine[]): Item[] {
    const orderId = ++this.orderCount;
    const items = lines.map((line) => itemOf(line, ++this.itemCount, orderId, stampOf(new Date())));
    for (const [state, delay] of this.hasKitchen ? kitchenTimes : []) {
      setTimeout(() => {
        if (this.hasKitchen && this.seating.open.has(table)) {
          const behind = items.filter(({ st }) => st < state);
          this.setState(table, behind, state);
        }
      }, delay).unref();
    }
    return items;
  }

  private sendNotice(guest: Guest): void {
    const { notice, nickname } = guest;
    if (notice) {
      const kind = notice.type === 1 ? 'push' : 'SMS';
      const message = 'Deine Bestellung steht zur Abholung bereit.';
      this.notices.push({ kind, to: notice.data, message });
      this.tell((other) => other === guest, 'Notification', 1, notice.type, message);
      console.log(`By ${kind} to ${nickname || 'a guest'}: ${message}`);
    }
  }

  private tell(isMeant: (guest: Guest) => boolean, event: string, ...args: unknown[]): void {
    for (const connection of this.hub.connections.values()) {
      const guest = this.guestAt(connection);
      if (guest && isMeant(guest)) {
        this.hub.send(connection, event, ...args);
      }
    }
  }
}
