import { DestroyRef, inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter, fromEvent, map, Observable, Subject } from 'rxjs';
import { ContentType } from '../core/enumerations';
import {
  ValueStorageChange,
  ValueStorageFacility,
} from '../core/environment/value-storage-facility';
import { CoreUtils } from '../core/utilities/core-utils';
import { ValueStorageModel } from './data-model-base';
import { writeGuard } from './model-manager';
import { ObjObsInjectHelper } from './obj-obs-inject-helper';
import { injectStore } from './inject-store';
import { productType } from '../core/product-features';

const onlyHive = 0;
/** Milliseconds between the attempts to read the stored values. */
const shortPause = 300;
const longPause = 5000;

/** These keys belong to the installation: `removeAll` leaves them. */
const lastingKeys = ['storeVersion', 'versionData'];
/** A phone that cannot read its registration gets another for this run, but keeps the first. */
const deviceTokenKey = 'quendoDeviceToken';

interface UnfinishedWrite {
  record: ValueStorageModel;
  /** What the device holds until the write is done. */
  replaced: Promise<ValueStorageModel | undefined>;
}

/** A value that was removed differs from one that was never stored. */
const textOf = (record?: ValueStorageModel) => JSON.stringify(record);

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

  private reading?: Promise<boolean>;
  private isUnread = false;
  /** Set while the stored values could not be read. They are added as soon as these can be. */
  private readonly waiting = new Map<string, ValueStorageModel>();
  /** By key. */
  private unfinished = new Map<string, UnfinishedWrite>();

  constructor() {
    super();
    this.followOtherTabs();
    fromEvent<PageTransitionEvent>(window, 'pageshow')
      .pipe(
        filter(({ persisted }) => persisted && !this.isUnread),
        takeUntilDestroyed(),
      )
      .subscribe(() => {
        this.reading = this.catchUp()
          .catch(() => undefined)
          .then(() => true)
          .finally(() => (this.reading = undefined));
      });
  }

  override async get<T = unknown>(hive: number, key: string): Promise<T | undefined> {
    const text = 'Ein Wert konnte nicht gelesen werden';
    const record = await this.attempt('get', hive, text, key, async () => {
      await this.read();
      return this.waiting.get(key) ?? this.store.GetObject(key);
    });
    return record?.value as T | undefined;
  }

  override set(hive: number, key: string, value: unknown): Promise<void> {
    return this.attempt('set', hive, 'Ein Wert konnte nicht gesetzt werden', key, () =>
      this.write(new ValueStorageModel(key, value)),
    );
  }

  override remove(hive: number, key: string): Promise<void> {
    return this.attempt('remove', hive, 'Ein Wert konnte nicht entfernt werden', key, () =>
      this.write(new ValueStorageModel(key)),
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

  private async write(record: ValueStorageModel): Promise<void> {
    const { key } = record;
    if (await this.read()) {
      const replaced =
        this.unfinished.get(key)?.replaced ?? this.store.GetObject(key).catch(() => undefined);
      this.unfinished.set(key, { record: CoreUtils.GetCopy(record), replaced });
      await this.finish([record]);
    } else {
      this.waiting.set(key, CoreUtils.GetCopy(record));
    }
  }

  /** All values are written together, also those that the device has refused before. */
  private async finish(records: ValueStorageModel[]): Promise<void> {
    const { unfinished } = this;
    const written = [...unfinished];
    await this.store.SetObjects(records);
    for (const [key, write] of written) {
      if (unfinished.get(key) === write) {
        unfinished.delete(key);
      }
    }
  }

  /** Whether the stored values are there. The start waits a little for them, later calls do not. */
  private read(): Promise<boolean> {
    return (this.reading ??= this.tryToRead(this.isUnread ? 1 : 5).finally(
      () => (this.reading = undefined),
    ));
  }

  private async tryToRead(attempts: number): Promise<boolean> {
    const isThere = await this.store.Contains('').then(
      () => true,
      () => false,
    );
    if (!isThere) {
      if (attempts > 1) {
        await CoreUtils.wait(shortPause);
        return this.tryToRead(attempts - 1);
      }
      if (!this.isUnread) {
        this.isUnread = true;
        void this.readLater();
      }
    } else if (this.isUnread) {
      this.isUnread = false;
      await this.addWaiting();
    }
    return isThere;
  }

  private async readLater(): Promise<void> {
    while (this.isUnread) {
      await CoreUtils.wait(longPause);
      await this.read();
    }
  }

  /** For this tab the other values are news, as if another tab had set them. */
  private async addWaiting(): Promise<void> {
    if ((await this.store.GetObject(deviceTokenKey))?.value) {
      this.waiting.delete(deviceTokenKey);
    }
    const added = [...this.waiting.values()];
    const stored = await this.store.GetObjectsByFilter(({ key }) => !this.waiting.has(key));
    this.waiting.clear();
    // A failure to write is logged, and the next write makes up for it.
    await this.store.SetObjects(added).catch(() => undefined);
    this.ObserveOtherTabs.next(stored.map(({ key }) => key));
  }

  /**
   * Safari keeps a page that is left. It neither finishes what that page was writing nor tells it what
   * the next ones store. When the page is shown again, the stored values hold, and its own unfinished
   * ones follow where nobody has written since.
   */
  private async catchUp(): Promise<void> {
    const known = this.store.GetAllObjects();
    // A copy: writes that still wait will count as done, and are deleted from the former map.
    const unfinished = (this.unfinished = new Map(this.unfinished));
    this.store.Forget();
    const own = await known;
    if (await this.helper.coreCOMService.environment.indexedDB.isUnusable) {
      // The values of this page are all there is.
      await this.store.SetObjectsIntern(own, true, writeGuard);
      return;
    }
    const before = new Map(own.map((record) => [record.key, textOf(record)]));
    const stored = new Map((await this.store.GetAllObjects()).map((each) => [each.key, each]));
    const replaced = new Map<string, string>();
    for (const [key, write] of unfinished) {
      replaced.set(key, textOf(await write.replaced));
    }
    const isOthers = (record: ValueStorageModel) =>
      ![before.get(record.key), replaced.get(record.key)].includes(textOf(record));
    const othersHaveWritten = [...stored.values()].some(isOthers);
    for (const [key, { record }] of unfinished) {
      const current = stored.get(key);
      // Others may have had the value, too, and removed it, like the basket of an order that was sent.
      const isGone = current?.value === undefined && othersHaveWritten;
      if (!isGone && textOf(current) === replaced.get(key)) {
        stored.set(key, record);
      } else {
        unfinished.delete(key);
      }
    }
    // A failure to write is logged, and the next write or return makes up for it.
    await this.finish([...unfinished.values()].map(({ record }) => record)).catch(() => undefined);
    const keys = [...new Set([...before.keys(), ...stored.keys()])];
    const changed = keys.filter((key) => before.get(key) !== textOf(stored.get(key)));
    if (changed.length) {
      this.ObserveOtherTabs.next(changed);
    }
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
      records.forEach(({ key }) => this.unfinished.delete(key));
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
