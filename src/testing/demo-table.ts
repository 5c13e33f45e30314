/*
 * Puts a table with its hub connection under the in-house order service, so tests can play a
 * guest's visit without a server. The service's calls go to the demo hub, which records them and
 * answers from its own basket, items and payments, unless a scripted reply is waiting. Tests
 * disturb the connection or emit events on the hub, and let time pass through the run method,
 * because all timers are faked. Restarting the app keeps the hub and the device, so a guest can
 * come back to the same table.
 */
import { reflectComponentType, Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { AsyncSubject, of, Subject } from 'rxjs';
import { InHouseOrderService } from '../app/inhouse/table/in-house-order.service';
import { HubConnectionState, HubEventHandler } from '../app/server/hub-client';
import type {
  ChangeBasketRequest,
  ChangePaymentSelectRequest,
  GetPlaceRequest,
  ShortRecord,
  TableBasketItem,
  TablePaymentItem,
} from '../app/server/table-records';
import { RootOverlay } from '../app/shell/page/root-overlay';
import { RouterHelperService } from '../app/shell/routing/router-helper.service';
import { DemoShop } from './demo-shop';
import { provideSheets } from './messages';

const { connected, disconnected, reconnecting } = HubConnectionState;

/** The hub client and one table behind it. Like the real one it reports a close before it returns. */
export class DemoHub {
  Status = disconnected;
  Connection = { location: NaN, token: '' };
  readonly ObserveOpend = new Subject<void>();
  readonly ObserveReconnecting = new Subject<void>();
  readonly ObserveReconnected = new Subject<void>();
  readonly ObserveClosed = new Subject<void>();

  /** The locations of all attempts, and how many of the next ones fail. */
  readonly attempts: number[] = [];
  refusals = 0;
  readonly calls: { method: string; argument: unknown }[] = [];
  items: ShortRecord[] = [];
  payments: ShortRecord[] = [];
  basket: TableBasketItem[] = [];
  readonly customer = { user_token: '', notification_typ: 0 };

  /**
   * Holds one handler per event: registering a second one replaces the first.
   */
  private readonly handlers = new Map<string, HubEventHandler>();
  private readonly scripts: { method: string; reply?: object; delay: number }[] = [];
  /**
   * The reject functions of calls sent so far, so that a lost connection can fail those still
   * waiting.
   */
  private readonly running = new Set<(error: Error) => void>();
  private seatCount = 0;

  /** For the next call. Without a reply the hub gives its own, as of the moment it was asked. */
  script(method: string, reply?: object | Error, delay = 0): void {
    // Each entry serves one call. Entries for the same method are used in the order they were
    // added, and an Error makes the call fail after its delay.
    this.scripts.push({ method, reply, delay });
  }

  sent(method: string): unknown[] {
    return this.calls.filter((call) => call.method === method).map(({ argument }) => argument);
  }

  emit(event: string, ...args: unknown[]): void {
    this.handlers.get(event)?.(...args);
  }

  /** Interrupts the connection so that the hub client starts its own reconnection. */
  stumble(): void {
    this.Status = reconnecting;
    this.ObserveReconnecting.next();
  }

  recover(): void {
    this.Status = connected;
    this.ObserveReconnected.next();
  }

  /**
   * Observers hear of the reconnecting first and of the close after it, as when the client's own
   * attempts have failed.
   */
  drop(): void {
    this.stumble();
    this.stop();
  }

  On(event: string, handler: HubEventHandler): void {
    this.handlers.set(event, handler);
  }

  Off(event: string): void {
    this.handlers.delete(event);
  }

  async Connect(location: number): Promise<void> {
    this.attempts.push(location);
    await new Promise((resolve) => setTimeout(resolve, 10));
    // Set before the refusal is decided, so location and token are there even after a failed
    // attempt, and a later Disconnect does not throw.
    this.Connection = { location, token: 'hub token' };
    if (this.refusals > 0) {
      this.refusals--;
      this.ObserveClosed.next();
      throw new Error('refused');
    }
    this.Status = connected;
    this.ObserveOpend.next();
  }

  /**
   * Goes by the token, not by the status. Without unbinding, location and token stay for another
   * connection.
   */
  async Disconnect(unbind = true): Promise<void> {
    if (!this.Connection.token) {
      throw new Error('not connected');
    }
    this.stop();
    if (unbind) {
      this.Connection = { location: NaN, token: '' };
    }
  }

  async Send(method: string, argument?: unknown): Promise<unknown> {
    if (this.Status !== connected) {
      throw new Error('not connected');
    }
    this.calls.push({ method, argument });
    const index = this.scripts.findIndex((script) => script.method === method);
    const [script] = index < 0 ? [] : this.scripts.splice(index, 1);
    // The reply is cloned before the wait, so changes during the delay do not show in it. A change
    // sent by the guest takes effect at once, even if the connection drops before the reply. A
    // scripted reply skips the table's own answer and so leaves the table as it is.
    const reply = script?.reply ?? structuredClone(this.answer(method, argument));
    await new Promise((resolve, reject) => {
      // Calls that have ended may stay in the set, since rejecting a settled promise does nothing.
      this.running.add(reject);
      setTimeout(resolve, script?.delay ?? 0);
    });
    if (reply instanceof Error) {
      throw reply;
    }
    return reply;
  }

  private stop(): void {
    // A second stop does nothing, so one loss of connection reports one close.
    if (this.Status !== disconnected) {
      this.Status = disconnected;
      this.running.forEach((reject) => reject(new Error('disconnected')));
      this.ObserveClosed.next();
    }
  }

  /**
   * Amounts are differences to the guest's own selection: 2 of an item and a change of -2 leave 0,
   * and the item drops out. The selections of other guests stay untouched.
   */
  private select(changes: TablePaymentItem[]): void {
    const ut = this.customer.user_token;
    const own = this.payments.find((payment) => payment['ut'] === ut);
    const items = structuredClone((own?.['it'] ?? []) as TablePaymentItem[]);
    for (const change of changes) {
      const item = items.find(({ id }) => id === change.id);
      if (item) {
        item.amount += change.amount;
      } else {
        items.push({ ...change });
      }
    }
    const others = this.payments.filter((payment) => payment !== own);
    this.payments = [...others, { ut, it: items.filter(({ amount }) => amount > 0) }];
  }

  private answer(method: string, argument: unknown): object {
    switch (method) {
      case 'GetStatus':
        return { has_pos_connection: true };
      case 'GetPlace': {
        const { group_name, place_no, user_token } = argument as GetPlaceRequest;
        // A guest who brings a token keeps it; without one the seat counter gives "secret-1", then
        // "secret-2".
        this.customer.user_token = user_token ?? `secret-${++this.seatCount}`;
        const seat = { ...this.customer, place_no: place_no ?? this.seatCount };
        const group_code = group_name && 'G1';
        return { ...seat, status: 0, table_no: '912', group_name, group_code, customer_count: 1 };
      }
      case 'GetTable': {
        const qds_table = { cu: [this.customer], ub: this.basket, pa: this.payments };
        return { status: 0, pos_table: { it: this.items }, qds_table };
      }
      case 'ChangeBasket':
        // Here an amount is the new total for its position, unlike in the payment selection: it
        // replaces the former entry, and 0 removes it.
        for (const item of (argument as ChangeBasketRequest).items) {
          const others = this.basket.filter(({ position }) => position !== item.position);
          this.basket = item.amount ? [...others, item] : others;
        }
        return { status: 0 };
      case 'ChangePaymentSelect':
        this.select((argument as ChangePaymentSelectRequest).items);
        return { status: 0 };
      default:
        return { status: 0 };
    }
  }
}

/** The demo shop with table 12 ("AB12C") at location 101 and table 5 ("OST5") at 102. Needs fake timers. */
export class DemoTable {
  readonly shop = new DemoShop();
  hub = new DemoHub();
  service!: InHouseOrderService;
  /** By its title's key, else by its selector. It stays until it is dismissed. */
  sheet?: { name: string; dismiss(answer?: unknown): void };
  readonly handedOver: Record<string, unknown> = {};

  constructor() {
    const { company, providers } = this.shop;
    // One table number is a string and the other a number, so code that compares them meets both
    // forms.
    company.settings['customer_location_qrCode'] = [
      { locationId: 101, tableQRCode: [{ qrCode: 'AB12C', tableNr: '12', tableName: 'Fenster' }] },
      { locationId: 102, tableQRCode: [{ qrCode: 'OST5', tableNr: 5, tableName: 'Hof' }] },
    ];
    for (const { open_days } of company.locations) {
      // The first seven entries are the weekdays of type 1; their copies give type 3 the same
      // hours at both locations.
      open_days.push(...open_days.slice(0, 7).map((day) => ({ ...day, type: 3 })));
    }
    // Only location 101 offers in-house service; the table at 102 belongs to a location without
    // it.
    Object.assign(company.locations[0], { service_inhouse: true });
    const setRouteTargetDataByKey = (key: string, value: unknown) => (this.handedOver[key] = value);
    providers.push(
      provideSheets((type: Type<unknown>, options: never) => this.openSheet(type, options)),
      { provide: RouterHelperService, useValue: { setRouteTargetDataByKey } },
      { provide: RootOverlay, useValue: { during: (work: unknown) => work } },
    );
  }

  /** Opens the app anew, with what it has kept on the device. */
  start(): InHouseOrderService {
    TestBed.resetTestingModule();
    // Set without a close event, because the observers belonged to the app that has just been
    // reset.
    this.hub.Status = disconnected;
    const { helper } = this.shop.device;
    Object.assign(helper, { ObserveOnInit: of(undefined) });
    // Takes the hub that is current now, so a test that puts in another hub must do so before
    // starting.
    Object.assign(helper.quendoServer, { Socket: this.hub });
    this.shop.start();
    this.service = TestBed.inject(InHouseOrderService);
    return this.service;
  }

  /** Lets time pass until the work has ended, and what it has left running for a moment more. */
  async run<Result>(work: Promise<Result>): Promise<Result> {
    let hasEnded = false;
    // Settling covers failure too, so rejected work ends the loop and its error reaches the caller
    // through the returned promise. Work that never settles keeps the loop going.
    void Promise.allSettled([work]).then(() => (hasEnded = true));
    while (!hasEnded) {
      await vi.advanceTimersByTimeAsync(10);
    }
    await vi.advanceTimersByTimeAsync(50);
    return work;
  }

  async sitDown(nickname = 'Mia'): Promise<InHouseOrderService> {
    await this.run(this.start().SetTableCode('AB12C', nickname));
    return this.service;
  }

  private openSheet(type: Type<unknown>, { data }: { data?: { title: string } }) {
    // One sheet is open at a time; a new one closes its predecessor without an answer.
    this.sheet?.dismiss();
    // An AsyncSubject gives its value even to those who subscribe after it has completed, so a
    // test may dismiss the sheet early. Further dismissals have no effect.
    const dismissed = new AsyncSubject<unknown>();
    const sheet = {
      name: data?.title ?? reflectComponentType(type)!.selector,
      afterDismissed: () => dismissed,
      dismiss: (answer?: unknown) => {
        // Cleared before the answer goes out: a subscriber may open the next sheet at once, and
        // that one must stay. A late dismissal of an old sheet leaves its successor alone for the
        // same reason.
        if (this.sheet === sheet) {
          this.sheet = undefined;
        }
        dismissed.next(answer);
        dismissed.complete();
      },
    };
    this.sheet = sheet;
    return sheet;
  }
}

/** Gives each test of a file a table of its own, on a Friday noon that only the test moves on. */
export function withDemoTable(take: (table: DemoTable) => void): void {
  beforeEach(() => {
    // Timeouts are faked along with the date, so the hub's delays pass only when a test advances
    // the clock.
    vi.useFakeTimers({ now: new Date(2026, 11, 18, 12, 0) });
    take(new DemoTable());
  });
  afterEach(() => {
    // The app is torn down while the fake timers are still in place, so its cleanup meets the same
    // timer functions that it used.
    TestBed.resetTestingModule();
    vi.useRealTimers();
    vi.unstubAllGlobals();
  });
}
