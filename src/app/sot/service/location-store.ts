/*
 * Keeps one store open for whichever location is currently saved on the device, and swaps it when
 * that value changes. Changes of the saved value and calls of `refresh` both lead to `bind`, which
 * compares the location and replaces the store where needed. Subscribers of `changes` hear of new
 * records and of a swap alike, and then read `store`, which is undefined without a location. An
 * instance has to be created in an injection context.
 */
import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter, Subject, Subscription } from 'rxjs';
import type { ContentType } from '../../core/enumerations';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { CoreLogService } from '../../core/log/core-log.service';
import { injectStores, ModelOf } from '../../store/inject-store';
import type { ObjectObserver } from '../../store/object-observer';
import { LocationObserverData } from '../../store/object-observer-data';
import { KioskTerminal, locationKey } from './kiosk-terminal';

/** Follows the stored location with its store of one content type. */
export class LocationStore<Type extends ContentType> {
  private readonly values = inject(CoreCOMService).environment.valueStorage;
  private readonly log = inject(CoreLogService);
  private readonly terminal = inject(KioskTerminal);
  private readonly stores = injectStores();
  private readonly changed = new Subject<void>();
  private following?: Subscription;

  /** Other records, or another store. */
  readonly changes = this.changed.asObservable();
  store?: ObjectObserver<ModelOf<Type>>;
  location?: number;

  constructor(private readonly type: Type) {
    this.values.ObserveChanges.pipe(
      filter((changes) => changes.some(({ hive, key }) => hive === 0 && key === locationKey)),
      takeUntilDestroyed(),
    ).subscribe(() => this.bindBehind());
  }

  /** Never a former location's store: its refresh would write back what the clean-up deleted. */
  async bind(): Promise<void> {
    await this.terminal.locationSettled;
    // A null from the storage becomes undefined, so that it equals the initial `location` and
    // causes no swap.
    const location = (await this.values.get<number>(0, locationKey)) ?? undefined;
    // Nothing is awaited from here on, so of two overlapping calls that read the same location the
    // second one stops here and no second store is opened.
    if (location === this.location) {
      return;
    }
    // The subscription ends before the release, so the old store can no longer report through
    // `changes`.
    this.following?.unsubscribe();
    void this.store?.Release();
    this.location = location;
    this.store =
      location === undefined
        ? undefined
        : this.stores(this.type, new LocationObserverData(location));
    this.following = this.store?.ObserveChanges.subscribe(() => this.changed.next());
    // Sent after `store` is replaced, so that listeners find the new one, or none.
    this.changed.next();
  }

  /**
   * For callers that cannot wait: a failure is logged instead of becoming an unhandled rejection.
   */
  bindBehind(): void {
    this.bind().catch((error) => this.log.error('LocationStore.bind', 'valueStorage.get', error));
  }

  /**
   * Binds first, so that the request goes to the current location's store. Without a location it
   * does nothing.
   */
  async refresh(enoughSince?: number): Promise<void> {
    await this.bind();
    await this.store?.RefreshObjectsFromServer(enoughSince);
  }
}
