import { inject, Service, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter } from 'rxjs';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { unconfirmedOrderKey as key } from '../../core/environment/value-storage-facility';
import { ErrorNotice } from '../../core/http/error-notice';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { escapeMarkup } from '../../core/markup/fill';
import { unconfirmedOrderText, unconfirmedOrderTitle } from './unconfirmed-order-text';

const hive = 0;
/** Longer than a stored basket lasts. */
const lifetime = 3 * 60 * 60_000;

/** What the guest needs in order to ask the restaurant about an order. */
export interface SentOrder {
  /** In milliseconds. */
  sentAt: number;
  /** With the currency symbol. */
  total: string;
  locationName: string;
  locTele: string;
  hasMail: boolean;
  /** The guest was handed on to a payment service, and may or may not have paid there. */
  isOutside?: boolean;
  /** A payment at a table, where the staff can be asked. */
  isAtTable?: boolean;
  /** The guest has paid again since. How that ended says nothing about this order. */
  isSetAside?: boolean;
  /** The order that was set aside for this one. */
  earlier?: SentOrder;
}

/**
 * The order whose outcome the app has not learnt. The backend cannot tell a repeated order from a
 * new one, so the guest is warned before paying again. The record is on the device before the order
 * goes out, and stays when the answer is lost or the page is closed.
 */
@Service()
export class UnconfirmedOrder {
  private readonly errorNotice = inject(ErrorNotice);
  private readonly language = inject(CoreLanguageService);
  private readonly environment = inject(CoreCOMService).environment;
  /** The record itself while the storage has not taken it. */
  private unwritten?: SentOrder;

  /** As of the last `refresh`, so that an answer on its way raises no warning. */
  readonly current = signal<SentOrder | undefined>(undefined);

  constructor() {
    // Another tab has learnt the outcome.
    this.environment.valueStorage.ObserveOtherTabs.pipe(
      filter((keys) => keys.includes(key) && !!this.current()),
      takeUntilDestroyed(),
    ).subscribe(() => void this.refresh());
  }

  /** The storage logs what it could not do, and the payment goes on. */
  async remember(order: SentOrder): Promise<void> {
    this.unwritten = order;
    try {
      await this.environment.valueStorage.set(hive, key, order);
      this.unwritten = undefined;
    } catch {
      // It lasts as long as the page.
    }
  }

  /** For the moment before another order goes out. The record of that order holds this one. */
  async setAside(): Promise<SentOrder | undefined> {
    const order = await this.refresh();
    if (!order || order.isSetAside) {
      return order;
    }
    const earlier = { ...order, isSetAside: true };
    await this.remember(earlier);
    return earlier;
  }

  /** The order that went out last was not taken. One that was set aside for it may still be. */
  async withdraw(): Promise<void> {
    const order = await this.read();
    if (order?.earlier) {
      await this.remember(order.earlier);
      await this.refresh();
    } else if (!order?.isSetAside) {
      await this.forget();
    }
  }

  async forget(): Promise<void> {
    this.unwritten = undefined;
    this.current.set(undefined);
    await this.environment.valueStorage.remove(hive, key).catch(() => undefined);
  }

  /** For the moment at which an answer is lost. */
  async warn(): Promise<void> {
    const order = await this.refresh();
    if (order) {
      const text = escapeMarkup(unconfirmedOrderText(this.language, order));
      this.errorNotice.show(unconfirmedOrderTitle(order), text);
    }
  }

  /** Also finds what another tab, or an earlier visit, has sent. */
  async refresh(): Promise<SentOrder | undefined> {
    this.current.set(await this.read());
    return this.current();
  }

  private async read(): Promise<SentOrder | undefined> {
    const order =
      this.unwritten ??
      (await this.environment.valueStorage.get<SentOrder>(hive, key).catch(() => undefined));
    return order && Date.now() < order.sentAt + lifetime ? order : undefined;
  }
}
