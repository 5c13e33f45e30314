import { DestroyRef, inject, Service } from '@angular/core';
import { map, Observable, Subject } from 'rxjs';
import { ContentType } from '../core/enumerations';
import {
  ValueStorageChange,
  ValueStorageFacility,
} from '../core/environment/value-storage-facility';
import { ValueStorageModel } from './data-model-base';
import { writeGuard } from './model-manager';
import { ObjObsInjectHelper } from './obj-obs-inject-helper';
import { injectStore } from './inject-store';
import { productType } from '../core/product-features';

const onlyHive = 0;
/** These keys belong to the installation and survive a change of guest. */
const lastingKeys = ['storeVersion', 'versionData'];

/** The app's small named values, each a record of a data store that never leaves the device. */
@Service()
export class ValueStorage extends ValueStorageFacility {
  private readonly helper = inject(ObjObsInjectHelper);
  private readonly store = injectStore(ContentType.Local_ValueStorage);

  override readonly ObserveChanges: Observable<ValueStorageChange[]> =
    this.store.ObserveChanges.pipe(
      map((keys) => keys.map((key) => ({ hive: onlyHive, key: String(key) }))),
    );

  override readonly ObserveOtherTabs = new Subject<string[]>();

  constructor() {
    super();
    this.followOtherTabs();
  }

  override async get<T = unknown>(hive: number, key: string): Promise<T | undefined> {
    const record = await this.attempt(
      'get',
      hive,
      'Ein Wert konnte nicht gelesen werden',
      key,
      () => this.store.GetObject(key),
    );
    return record?.value as T | undefined;
  }

  override set(hive: number, key: string, value: unknown): Promise<void> {
    return this.attempt('set', hive, 'Ein Wert konnte nicht gesetzt werden', key, () =>
      this.store.SetObject(new ValueStorageModel(key, value)),
    );
  }

  override remove(hive: number, key: string): Promise<void> {
    return this.attempt('remove', hive, 'Ein Wert konnte nicht entfernt werden', key, () =>
      this.store.SetObject(new ValueStorageModel(key)),
    );
  }

  override removeAll(hive: number): Promise<void> {
    const text = 'Alle Werte konnten nicht entfernt werden';
    return this.attempt('removeAll', hive, text, undefined, async () => {
      const held = await this.store.GetObjectsByFilter(
        ({ key, value }) => value !== undefined && !lastingKeys.includes(key),
      );
      await this.store.SetObjects(held.map(({ key }) => new ValueStorageModel(key)));
    });
  }

  /** Every tab writes all values, so it has to know the others' or it would bring back old ones. */
  private followOtherTabs(): void {
    const tabs = new BroadcastChannel(`values-${productType()}`);
    inject(DestroyRef).onDestroy(() => tabs.close());
    this.store.ObserveChanges.subscribe((keys) => {
      this.store
        .GetObjectsByFilter(({ key }) => keys.includes(key))
        .then((records) => tabs.postMessage(records))
        .catch(() => undefined);
    });
    tabs.onmessage = ({ data }: MessageEvent<ValueStorageModel[]>) => {
      const records = data.map(({ key, value }) => new ValueStorageModel(key, value));
      this.store
        .SetObjectsIntern(records, true, writeGuard)
        .catch(() => undefined)
        .finally(() => this.ObserveOtherTabs.next(records.map(({ key }) => key)));
    };
  }

  /** The log names the key and never the value, which may be a token or somebody's address. */
  private async attempt<Result>(
    operation: string,
    hive: number,
    text: string,
    key: string | undefined,
    work: () => Promise<Result>,
  ): Promise<Result> {
    const { coreLogService } = this.helper;
    const tag = `comEnvironmentStorage ${operation}`;
    if (hive !== onlyHive) {
      coreLogService.error(tag, 'Unknown hive', hive);
      throw new Error('Unknown hive');
    }
    try {
      return await work();
    } catch (error) {
      coreLogService.error(tag, text, hive, key, error);
      throw error;
    }
  }
}
