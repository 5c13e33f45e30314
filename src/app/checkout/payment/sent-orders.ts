import { inject, Service, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter } from 'rxjs';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { lastOrderKey, sentOrdersKey as key } from '../../core/environment/value-storage-facility';
import { ErrorNotice } from '../../core/http/error-notice';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { escapeMarkup } from '../../core/markup/fill';
import { Lock } from '../../core/utilities/lock';
import { ObjObsInjectHelper } from '../../store/obj-obs-inject-helper';
import type { LastOrderInfo } from './checkout-models';
import { unconfirmedOrderText, unconfirmedOrderTitle } from './unconfirmed-order-text';

const hive = 0;
/** Longer than a stored basket lasts. */
const lifetime = 3 * 60 * 60_000;
/** How many orders are kept, so that a payment that comes back finds its own. */
const memory = 20;

/** An order that has left the device, and what the guest needs to ask the restaurant about it. */
export interface SentOrder {
  /** Tells the orders apart before the backend has named them. */
  key: number;
  /** In milliseconds. */
  sentAt: number;
  /** With the currency symbol. */
  total: string;
  locationName: string;
  locTele: string;
  hasMail: boolean;
  /** The mark of the customer who was signed in. */
  customer?: number;
  /** The guest was handed on to a payment service, and may or may not have paid there. */
  isOutside?: boolean;
  /** A payment at a table, where the staff can be asked. */
  isAtTable?: boolean;
  /** Missing as long as the app does not know. An order that was not taken may still be paid later. */
  isTaken?: boolean;
  /** The backend's name for it, once that is known. */
  id?: string;
  /** For the result page, should another order have gone out since. It names no customer. */
  info?: LastOrderInfo;
  /** Of the address or link by which the payment has come back. */
  token?: string;
}

/** Within the time in which a repeated order would be a mistake. */
export function isRecent({ sentAt }: SentOrder): boolean {
  return Date.now() < sentAt + lifetime;
}

/** Tells the customers of one device apart, and is too short to tell who they are. */
function markOf(mail: string): number {
  return [...mail].reduce((mark, letter) => (mark * 31 + letter.charCodeAt(0)) % 65521, 0);
}

/**
 * The orders that have gone out, the newest last. Each is on the device before it goes, and stays
 * when the answer is lost or the page is closed. The backend cannot tell a repeated order from a new
 * one, so the guest is warned before paying again while an order may have arrived.
 */
@Service()
export class SentOrders {
  private readonly errorNotice = inject(ErrorNotice);
  private readonly language = inject(CoreLanguageService);
  private readonly environment = inject(CoreCOMService).environment;
  private readonly helper = inject(ObjObsInjectHelper);
  private readonly changes = new Lock();
  /** The orders themselves while the storage has not taken them. */
  private unwritten?: SentOrder[];

  /** As of the last `refresh`, so that an answer on its way raises no warning. The newest is last. */
  readonly unconfirmed = signal<readonly SentOrder[]>([]);

  constructor() {
    // Another tab has learnt the outcome.
    this.environment.valueStorage.ObserveOtherTabs.pipe(
      filter((keys) => keys.includes(key) && this.unconfirmed().length > 0),
      takeUntilDestroyed(),
    ).subscribe(() => void this.refresh());
  }

  async all(): Promise<SentOrder[]> {
    const read = <T>(key: string) =>
      this.environment.valueStorage.get<T>(hive, key).catch(() => undefined);
    const stored = this.unwritten ?? (await read<SentOrder | SentOrder[]>(key));
    if (!stored || Array.isArray(stored)) {
      return [...(stored ?? [])];
    }
    // Earlier releases kept a single order. One that was out at a payment page was also the last.
    const last = stored.isOutside ? await read<LastOrderInfo>(lastOrderKey) : undefined;
    return [{ ...stored, key: 0, id: last?.id }];
  }

  /** The mark of the signed-in customer. */
  async customer(): Promise<number | undefined> {
    const record = await this.helper.quendoServer.User.GetStoredUserInfo().catch(() => undefined);
    return record?.email ? markOf(record.email) : undefined;
  }

  /** Adds an order or replaces it. */
  remember(order: SentOrder): Promise<void> {
    return this.write((orders) => {
      const index = orders.findIndex(({ key }) => key === order.key);
      return index < 0 ? [...orders, order].slice(-memory) : orders.with(index, order);
    });
  }

  /** Leaves the other members alone: another tab may have learnt the outcome meanwhile. */
  change({ key }: SentOrder, members: Partial<SentOrder>): Promise<void> {
    return this.write((orders) =>
      orders.map((order) => (order.key === key ? { ...order, ...members } : order)),
    );
  }

  /** The storage logs what it could not do, and the payment goes on. */
  private write(change: (orders: SentOrder[]) => SentOrder[]): Promise<void> {
    return this.changes.run(async () => {
      const changed = change(await this.all());
      this.unwritten = changed;
      try {
        await this.environment.valueStorage.set(hive, key, changed);
        this.unwritten = undefined;
      } catch {
        // They last as long as the page.
      }
    });
  }

  /** For the moment at which the outcome of an order is known. */
  async settle(order: SentOrder, isTaken: boolean): Promise<void> {
    await this.change(order, isTaken ? { isTaken, info: undefined } : { isTaken });
    await this.refresh();
  }

  /** For the moment at which the answer to an order is lost. */
  async warn(order: SentOrder): Promise<void> {
    await this.refresh();
    if (order.isTaken === undefined && isRecent(order)) {
      const text = escapeMarkup(unconfirmedOrderText(this.language, order));
      this.errorNotice.show(unconfirmedOrderTitle(order), text);
    }
  }

  /** Also finds what another tab, or an earlier visit, has sent. */
  async refresh(): Promise<readonly SentOrder[]> {
    const [orders, current] = await Promise.all([this.all(), this.customer()]);
    const isOfAnother = ({ customer = current }: SentOrder) => !!current && customer !== current;
    // Whoever has ordered again since, and successfully, need not be asked about the orders before.
    const isOrderedAgain = ({ isAtTable }: SentOrder, index: number) =>
      orders.slice(index + 1).some((later) => later.isTaken && !later.isAtTable === !isAtTable);
    this.unconfirmed.set(
      orders.filter(
        (order, index) =>
          order.isTaken === undefined &&
          isRecent(order) &&
          !isOfAnother(order) &&
          !isOrderedAgain(order, index),
      ),
    );
    return this.unconfirmed();
  }
}
