import { randomBytes, randomInt } from 'node:crypto';
import { Refusal } from '../check.ts';
import type { ContentStore } from '../content.ts';
import { stampMembers, stampOf } from '../stamps.ts';
import type { Vouchers } from '../vouchers.ts';
import type { Bill } from './bill.ts';
import { kinds, uses, type Line } from './purchase-order.ts';

export type Outcome = 'Authorised' | 'Refused' | 'Cancelled';

/** The answer to a step of a payment. */
export interface PaymentAnswer {
  done: string;
  order_id: string;
  action_json: string | null;
  bonuspoints: string | null;
  ravelo: string | null;
  table_name: string;
  items: { ticketnumbers: string; webvouchernumbers: string }[];
}

export interface Payment {
  /** The type key. */
  method: string;
  /** As the point of sale numbers it. */
  posMethod: number;
  /** The page that the guest comes back to from an outside page; none on phones. */
  returnPage?: string;
}

/** A ticket or a voucher that was sold. */
export interface Paper {
  number: string;
  label: string;
  amount: number;
  /** YYYYMMDD, 0 for any day. */
  day: number;
}

export interface Order extends Bill, Payment {
  id: string;
  /** Known to the outside pages and to the address that they return to. */
  token: string;
  /** "DoAction" until the guest has finished outside. */
  answer: PaymentAnswer;
  receipt?: { code: string; pin: string };
  tickets: Paper[];
  soldVouchers: Paper[];
}

const firstId = 71001;

/** One list for each member, joined by ","; the lists are joined by "|". */
function columns(rows: (string | number)[][]): string {
  const column = (index: number) =>
    rows.map((row) => String(row[index]).replaceAll(',', '\\-//')).join();
  return (rows[0] ?? []).map((_, index) => column(index)).join('|');
}

/** Every order that the company was sent, paid or not. */
export class Orders {
  readonly all: Order[] = [];
  /** Of wallee's transactions; each serves one attempt. */
  readonly transactionTokens = new Set<string>();
  private readonly content: ContentStore;
  private readonly vouchers: Vouchers;

  constructor(content: ContentStore, vouchers: Vouchers) {
    this.content = content;
    this.vouchers = vouchers;
  }

  open(bill: Bill, payment: Payment): Order {
    const id = String(firstId + this.all.length);
    const order: Order = {
      ...bill,
      ...payment,
      id,
      // The token contains characters that must be encoded in an address.
      token: `${randomBytes(12).toString('hex')}+/=`,
      tickets: [],
      soldVouchers: [],
      answer: {
        done: 'DoAction',
        order_id: id,
        action_json: null,
        bonuspoints: null,
        ravelo: null,
        table_name: '',
        items: [],
      },
    };
    this.all.push(order);
    this.keep(order);
    return order;
  }

  /** The guest has to act before the payment goes on. */
  goOutside(order: Order, action: object): PaymentAnswer {
    order.answer.action_json = JSON.stringify(action);
    return this.keep(order);
  }

  /** The first outcome holds. Credit or table items that are gone by now refuse the payment. */
  finish(order: Order, outcome: Outcome): PaymentAnswer {
    if (order.answer.done !== 'DoAction') {
      return order.answer;
    }
    Object.assign(order.answer, { done: outcome, action_json: null });
    if (outcome === 'Authorised') {
      if (this.settle(order)) {
        this.deliver(order);
      } else {
        order.answer.done = 'Refused';
      }
    }
    return this.keep(order);
  }

  byToken(token: string | null): Order {
    const order = this.all.find((order) => order.token === token);
    if (!order) {
      throw new Refusal(404, 'There is no such payment');
    }
    return order;
  }

  /** Whether the prepared basket with this token has been paid. */
  hasPaidBasket(token: unknown): boolean {
    return !!token && this.all.some(({ order, receipt }) => receipt && order.token === token);
  }

  /** What was ordered, and how it was paid. */
  list() {
    return this.all.map(({ id, answer, method, customer, order, lines, receipt }) => ({
      order_id: id,
      done: answer.done,
      method,
      customer: customer?.name ?? null,
      lines: lines.map(({ item, name }) => `${item.count} × ${name}`),
      receipt,
      order,
    }));
  }

  private keep({ token, answer }: Order): PaymentAnswer {
    this.content.put({ type: 'payment', key: token, records: [{ ...answer }] });
    return answer;
  }

  private settle({ order, card, table }: Order): boolean {
    const isCovered = !card || this.vouchers.covers(card, order.partialPaymentAmount);
    if (!isCovered || this.hasPaidBasket(order.token)) {
      return false;
    }
    try {
      table?.settle();
    } catch (error) {
      if (error instanceof Refusal) {
        return false;
      }
      throw error;
    }
    if (card) {
      this.vouchers.spend(card, order.partialPaymentAmount);
    }
    return true;
  }

  private deliver(order: Order): void {
    const { answer, card, kind, customer } = order;
    const code = randomBytes(3).toString('hex').toUpperCase();
    order.receipt = { code, pin: String(randomInt(1000, 10000)) };
    answer.ravelo = `|${code}|${order.receipt.pin}`;
    answer.table_name = order.table?.table_name ?? `Nr. ${order.id.slice(-3)}`;
    answer.items = order.lines.map((line) => this.handOut(order, line));
    if (card && kind !== kinds.voucher && kind !== kinds.fixedBasket) {
      answer.bonuspoints = this.vouchers.earn(card);
    }
    if (customer) {
      this.content.put({ type: 1009, key: customer.id, records: [historyRecord(order)] });
    }
  }

  private handOut(order: Order, { item, name, base }: Line): PaymentAnswer['items'][number] {
    const amount = base / 100;
    const pieces = (number: (index: number) => string): Paper[] =>
      Array.from({ length: item.count }, (_, index) => ({
        number: number(index),
        label: name,
        amount,
        day: item.valid_date,
      }));
    let tickets: Paper[] = [];
    let vouchers: Paper[] = [];
    if (item.usingtype === uses.credit) {
      this.vouchers.charge(order.ownCard!, amount * item.count);
    } else if (item.usingtype === uses.voucher) {
      vouchers = pieces(() => this.vouchers.issue({ balance: amount }).cardnumber);
    } else if (order.kind === kinds.ticket || item.valid_date) {
      tickets = pieces((index) => String(Number(order.id) * 1000 + order.tickets.length + index));
    }
    order.tickets.push(...tickets);
    order.soldVouchers.push(...vouchers);
    const document = documentOf(order);
    return {
      ticketnumbers: columns(
        tickets.map(({ number, day }) => [number, day, day, 0, 235959, name, amount, 1, document]),
      ),
      webvouchernumbers: columns(vouchers.map(({ number }) => [number, amount, document])),
    };
  }
}

/** All tickets or vouchers of an order stand in one document, whose name cannot be guessed. */
export function documentOf({ token }: Order): string {
  return token.slice(0, 16);
}

export function historyRecord({ id, order, kind, lines, location, posMethod, receipt }: Order) {
  const now = stampOf(new Date());
  const never = { ymd: -1, hms: -1 };
  const day = Math.abs(order.wantedHandoverDate);
  const handover = day > 1 ? { ymd: day, hms: order.wantedHandoverTime } : now;
  const isHandedOver = [kinds.table, kinds.ticket, kinds.voucher].includes(kind);
  return {
    id: Number(id),
    status: 1,
    deleted: false,
    order_type: order.ordertype,
    ...stampMembers('order_at', now),
    ...stampMembers('wanted_handover_at', handover),
    ...stampMembers('pickedupfrom_pos_at', now),
    ...stampMembers('in_processing_pos_at', now),
    ...stampMembers('process_completed_pos_at', isHandedOver ? now : never),
    ...stampMembers('operation_failure_pos_at', never),
    location: order.location,
    loc_label_de: location['label_de'],
    loc_label_en: location['label_en'],
    loc_street: location['street'],
    loc_zip: location['zip'],
    loc_city: location['location'],
    payment_method: posMethod,
    currency: order.currencySymbol,
    payment_amount: order.grossprice,
    delivery_fee: order.deliveryCost,
    tip: order.tip,
    ravelo_code: receipt?.code,
    ravelo_pin: receipt?.pin,
    items: lines.map(({ item: { count }, name, price, deposit, extras }) => ({
      count,
      name,
      price: ((price + deposit) * count) / 100,
      extras,
    })),
  };
}
