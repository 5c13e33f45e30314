import { inject, Service } from '@angular/core';
import { filter, fromEvent, merge, Observable } from 'rxjs';
import { WebShopMode } from '../../core/enumerations';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { productType } from '../../core/product-features';
import { CoreUtils } from '../../core/utilities/core-utils';
import type { DeliveryAddressViewModel } from '../../store/models/order-data';
import { definitionOf } from '../../store/models/ordertype-definitions';
import type { BasketItemViewModel } from '../rules/basket-item';
import {
  noTerms,
  orderLifetime,
  OrderPlace,
  OrderState,
  TrinkgeldInputMethod,
} from './order-state';

const hive = 0;
const basketKey = 'WebshopBasket';
const timeKey = 'WebshopBasketTime';

/** An order as it is kept on the device. */
export interface WebshopBasketRestorePoint extends Omit<
  OrderPlace,
  | 'activeItemGroupId'
  | 'addressedTo'
  | 'deliveryAddress'
  | 'serviceOrderTime'
  | 'serviceOpenTimeViewModels'
> {
  serviceMode: WebShopMode;
  addressedTo?: string;
  deliveryAddress?: DeliveryAddressViewModel;
  /** A date text, only where the guest chooses a time. */
  serviceOrderTime?: string;
  useFreeShipping: boolean;
  locationMwst1: number;
  orderComment: string;
  orderASAP: boolean;
  /** Stored as plain objects, without their classes. */
  shippingCartItems: readonly BasketItemViewModel[];
  trinkgeldInputMethod?: TrinkgeldInputMethod;
  trinkgeldValue?: number;
  trinkgeldPercentage?: number;
  /** The basket cannot be changed. */
  fixedBasket: boolean;
}

/** Both unset: no order. A time alone: the guest has taken out the last line. */
interface Stored {
  point?: WebshopBasketRestorePoint;
  time?: string;
}

const noteKey = () => `${basketKey}-${productType()}`;

/**
 * A closing page cannot wait for the database, so the pending write is noted in synchronous
 * storage.
 */
function leaveNote(stored: Stored | undefined): void {
  try {
    if (stored) {
      localStorage.setItem(noteKey(), JSON.stringify(stored));
    } else {
      localStorage.removeItem(noteKey());
    }
  } catch {
    // Some browsers refuse all storage.
  }
}

function readNote(): Stored | null {
  try {
    return JSON.parse(localStorage.getItem(noteKey()) ?? 'null');
  } catch {
    return null;
  }
}

/**
 * Tells whether the guest has chosen the same in two tabs, whatever each of them knows of the
 * restaurant's terms. As soon as possible is another time whenever a tab looks, and courses are
 * chosen only at a table.
 */
function textOf(point: WebshopBasketRestorePoint): string {
  const { locationMwst1, useFreeShipping, shippingCartItems, ...place } = point;
  const { country, orderASAP, serviceOrderTime, ...others } = place;
  const choices = Object.entries(others).filter(([name]) => !(name in noTerms));
  const order = Object.fromEntries(choices);
  const hasCourses = point.serviceMode === WebShopMode.OrderToTable;
  const lines = shippingCartItems.map(({ menucourse, ...line }) =>
    hasCourses ? { ...line, menucourse } : line,
  );
  const time = orderASAP ? undefined : serviceOrderTime;
  return JSON.stringify([order, lines, country?.country_de, time]);
}

/** An unreadable time counts as long ago. */
export function isFresh(savedAt: string | undefined, now: Date): boolean {
  return !!savedAt && now.getTime() < new Date(savedAt).getTime() + orderLifetime;
}

/** The unfinished order on the device, for a guest who comes back within two hours. */
@Service()
export class RestorePoint {
  private readonly environment = inject(CoreCOMService).environment;
  private readonly state = inject(OrderState);
  private writing?: Stored;
  private pendingSave?: ReturnType<typeof setTimeout>;
  /** What the device has of the order beside its lines, as far as this tab knows. */
  private keptChoices = '';
  /** The guest's time, where a screen has found none on offer. Other tabs may know other hours. */
  private unoffered?: Pick<WebshopBasketRestorePoint, 'orderASAP' | 'serviceOrderTime'>;

  /** Another tab has written or removed the order. */
  get changedElsewhere(): Observable<unknown> {
    return this.valueStorage.ObserveOtherTabs.pipe(filter((keys) => keys.includes(basketKey)));
  }

  /** The changes of one turn are written together, at the latest when the page is left. */
  follow(): void {
    const { lines, placeChanged, ShippingCartObserver } = this.state;
    const choices = placeChanged.pipe(
      filter(() => lines().length > 0 && this.choices() !== this.keptChoices),
    );
    merge(ShippingCartObserver, choices).subscribe(() => {
      if (!lines().length && !this.state.emptiedAt) {
        // The next order, maybe at another location, begins without this time.
        this.unoffered = undefined;
      }
      if (this.state.isInitialized()) {
        this.pendingSave ??= setTimeout(() => this.savePending());
      }
    });
    fromEvent(window, 'pagehide').subscribe(() => {
      this.savePending();
      if (this.writing) {
        leaveNote(this.writing);
      }
    });
  }

  /** Resolves once the device has it, or has failed to take it. */
  save(): Promise<void> {
    // The name of the time zone in brackets is no part of a date text.
    const time = String(new Date()).replace(/ \(.*/, '');
    const { lines, emptiedAt } = this.state;
    const point = lines().length ? CoreUtils.GetCopy(this.compose()) : undefined;
    return this.write(point || emptiedAt ? { point, time } : {});
  }

  remove(): Promise<void> {
    return this.write({});
  }

  async readTime(): Promise<string | undefined> {
    const note = readNote();
    return note ? note.time : this.valueStorage.get(hive, timeKey);
  }

  async read(): Promise<WebshopBasketRestorePoint | undefined> {
    const note = readNote();
    return note ? note.point : this.valueStorage.get(hive, basketKey);
  }

  /** Whether a stored order is this tab's own. */
  isCurrent(point: WebshopBasketRestorePoint): boolean {
    return textOf(point) === textOf(this.compose());
  }

  /**
   * The device has the order as it is now. One that was read from there is not written back: the
   * tabs would trigger each other forever.
   */
  dropPendingSave(): void {
    clearTimeout(this.pendingSave);
    this.pendingSave = undefined;
    this.keptChoices = this.choices();
  }

  /**
   * For what a screen chooses by itself. A time that it finds reaches the device with the guest's
   * next change: two tabs that know different hours would overrule each other forever.
   */
  withoutSaving(choose: () => void): void {
    const { pendingSave, state } = this;
    const { orderASAP, serviceOrderTime } = this.compose();
    choose();
    const hasFoundTime = !!state.place().serviceOrderTime;
    this.unoffered = hasFoundTime ? undefined : { orderASAP, serviceOrderTime };
    if (!pendingSave) {
      this.dropPendingSave();
    }
  }

  /** Another location, chosen in the meantime, leaves the stored order as it is. */
  private savePending(): void {
    if (this.pendingSave && this.state.isInitialized()) {
      void this.save();
    }
    this.pendingSave = undefined;
  }

  private get valueStorage() {
    return this.environment.valueStorage;
  }

  /** The storage logs what it could not write, and the order goes on. */
  private async write(stored: Stored): Promise<void> {
    const { valueStorage } = this;
    const put = (key: string, value: unknown) =>
      value ? valueStorage.set(hive, key, value) : valueStorage.remove(hive, key);
    if (!stored.point) {
      this.unoffered = undefined;
    }
    this.dropPendingSave();
    this.writing = stored;
    // The time first: other tabs look at both when they hear of the basket.
    await Promise.allSettled([put(timeKey, stored.time), put(basketKey, stored.point)]);
    if (this.writing === stored) {
      this.writing = undefined;
      leaveNote(undefined);
    }
  }

  private choices(): string {
    return textOf({ ...this.compose(), shippingCartItems: [] });
  }

  private compose(): WebshopBasketRestorePoint {
    const { state } = this;
    const { activeItemGroupId, serviceOrderTime, serviceOpenTimeViewModels, ...place } =
      state.place();
    return {
      ...place,
      ...(definitionOf(state.serviceMode())?.hasTimeSelection && {
        serviceOrderTime: serviceOrderTime?.toISOString(),
      }),
      serviceMode: state.serviceMode()!,
      useFreeShipping: state.useFreeShipping(),
      locationMwst1: state.locationMwst1(),
      orderComment: state.orderComment(),
      orderASAP: state.orderASAP(),
      shippingCartItems: state.lines(),
      trinkgeldInputMethod: state.trinkgeldInputMethod(),
      trinkgeldValue: state.trinkgeldValue(),
      trinkgeldPercentage: state.trinkgeldPercentage(),
      fixedBasket: !state.allowBasketModification(),
      ...(!serviceOrderTime && this.unoffered),
    };
  }
}
