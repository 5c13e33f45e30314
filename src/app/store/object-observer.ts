import { Observable, Subject } from 'rxjs';
import { ContentType } from '../core/enumerations';
import { CoreUtils } from '../core/utilities/core-utils';
import { Lock } from '../core/utilities/lock';
import { ContentRow, contentRow, listResponse } from './content-table';
import { ContentTypeHelper, GetContentStorageName } from './content-types';
import { DataModelBase, ModelKey, SyncListResponseBase } from './data-model-base';
import { MissingContent } from './missing-content';
import { ModelManager, writeGuard } from './model-manager';
import { ObjectObserverData } from './object-observer-data';
import type { ObjObsInjectHelper } from './obj-obs-inject-helper';
import { StoredDocument } from './stored-document';
import { productType } from '../core/product-features';

/** Milliseconds before readers have a failed refresh tried again. */
const retryPause = 60_000;

/** One data store: all records of a content type, kept on the device and refreshed by change date. */
export class ObjectObserver<T extends DataModelBase = DataModelBase> {
  private readonly observerChanged = new Subject<ModelKey[]>();

  /** Keys of changed records. */
  readonly ObserveChanges: Observable<ModelKey[]> = this.observerChanged.asObservable();

  /** Loading, writing and dropping run one at a time. */
  private readonly lock = new Lock();
  private manager?: ModelManager<T>;
  /** What the loaded store has still to ask the backend for. */
  private due?: 'everything' | 'changes';
  /** In milliseconds, like `Date.now`. */
  private askedAt = 0;
  private failedAt = 0;
  private loading?: Promise<void>;
  /** What a load leaves to do behind its readers: saving the first records, or asking for changes. */
  private afterLoad?: Promise<void>;
  /** The device's copy is all that the next load needs. */
  private isStoredAhead = false;
  private nextSave?: Promise<void>;

  constructor(
    readonly ContentType: ContentType,
    readonly ObserverData: ObjectObserverData | undefined,
    private readonly helper: ObjObsInjectHelper,
  ) {}

  get StorageName(): string {
    const name = GetContentStorageName(this.row.type);
    return this.ObserverData ? `${name}_${this.ObserverData.GetKey()}` : name;
  }

  /** A customer's own records are asked for only while somebody is signed in. */
  get SynchronizingWithServer(): boolean {
    const { endpoint, isPersonal } = this.row;
    return !!endpoint && !(isPersonal && this.helper.quendoServer.Auth.IsNobody);
  }

  GetObject(key: ModelKey): Promise<T | undefined> {
    return this.read('GetObject', (manager) => manager.get(key));
  }

  /** The filter sees the stored records and must not change them. */
  GetObjectsByFilter(filter: (record: T) => boolean): Promise<T[]> {
    return this.read('GetObjectsByFilter', (manager) => manager.getByFilter(filter));
  }

  GetAllObjects(): Promise<T[]> {
    return this.read('GetAllObjects', (manager) => manager.getAll());
  }

  Contains(key: ModelKey): Promise<boolean> {
    return this.withManager('Contains', (manager) => manager.contains(key));
  }

  ContainsByFilter(filter: (record: T) => boolean): Promise<boolean> {
    return this.withManager('ContainsByFilter', (manager) => manager.containsByFilter(filter));
  }

  GetLastSyncAt(): Promise<Date> {
    return this.withManager('GetLastSyncAt', (manager) => manager.LastSyncAt);
  }

  /** Replaces the whole record of that key. */
  SetObject(record: T): Promise<void> {
    return this.SetObjects([record]);
  }

  async SetObjects(records: T[]): Promise<void> {
    await this.withManager('SetObjects', (manager) => {
      records.forEach((record) => manager.set(record));
      return this.save(manager);
    });
    this.announce(records.map(({ DM_Key }) => DM_Key));
  }

  SetObjectIntern(record: T, silent: boolean, guard: number): Promise<void> {
    return this.SetObjectsIntern([record], silent, guard);
  }

  /** Stores records that are not the guest's own changes. */
  async SetObjectsIntern(records: T[], silent: boolean, guard: number): Promise<void> {
    await this.withManager('SetObjectsIntern', (manager) => {
      records.forEach((record) => manager.setIntern(record, guard));
      return this.save(manager);
    });
    if (!silent) {
      this.announce(records.map(({ DM_Key }) => DM_Key));
    }
  }

  /** Fetches what changed since the last time, unless the backend was asked after `enoughSince`. */
  async RefreshObjectsFromServer(enoughSince = Infinity): Promise<void> {
    if (!this.isOnline) {
      throw new Error('no internet');
    }
    const manager = await this.withManager('RefreshObjectsFromServer', (loaded) => loaded, false);
    if (!this.SynchronizingWithServer || this.askedAt > enoughSince) {
      return;
    }
    const reply = await this.fetch(manager);
    // A store dropped in the meantime may have been a former customer's: nothing is written back.
    if (manager === this.manager) {
      const changed = this.merge(manager, reply);
      await this.saveAndAnnounce(manager, changed);
    }
  }

  /** Sends what changed on this device; a later refresh brings it back as confirmed. */
  async SynchronizeObjectsWithServer(): Promise<unknown> {
    const operation = 'SynchronizeObjectsWithServer';
    const changed = await this.withManager(operation, (manager) => manager.getUnsynced(), false);
    if (!this.SynchronizingWithServer || !changed.length) {
      return undefined;
    }
    const { row } = this;
    if (!row.uploads) {
      this.log(operation, 'ContentType has no CallHelperForSync or is unknown', this.ContentType);
      throw new Error('ServerCall can not create');
    }
    if (!this.isOnline) {
      throw new Error('no internet');
    }
    const uploads = row
      .uploads(changed)
      .map(({ endpoint, body }) => this.request(operation, row, endpoint, body));
    // An upload that the backend refuses must not hold up the others.
    await Promise.allSettled(uploads);
    return (await Promise.all(uploads)).at(-1);
  }

  /** The next access loads the store again. */
  Release(): Promise<void> {
    return this.lock.run(async () => {
      this.manager = undefined;
    });
  }

  /** For a copy that has fallen behind the device's: it must not be written any more. */
  Forget(): void {
    this.manager?.markSaved(writeGuard);
    this.manager = undefined;
  }

  /**
   * Brings the device's copy up to date for later readers. The records do not stay in memory, unless
   * somebody follows them or the device has not kept them.
   */
  async StoreAhead(): Promise<void> {
    await this.withManager('StoreAhead', () => undefined);
    await this.afterLoad;
    await this.lock.run(async () => {
      const { document, manager } = this;
      const isKept = (await document.isLasting()) && !manager?.needSave();
      // Nothing is written for an empty store, and the next load would ask for everything again.
      if (isKept && !this.observerChanged.observed && manager?.containsByFilter(() => true)) {
        this.manager = undefined;
        this.isStoredAhead = !this.due;
      }
    });
  }

  /** Sends what changed on this device, if anything did, and has it confirmed. */
  async SendUnsent(): Promise<void> {
    if (await this.withManager('SendUnsent', (manager) => manager.hasUnsynced(), false)) {
      await this.RefreshObjectsFromServer();
      if (await this.SynchronizeObjectsWithServer()) {
        await this.RefreshObjectsFromServer();
      }
    }
  }

  /** Only the stores that belong to a customer can be deleted. */
  async DeleteLocalStoredData(keepUnsent = false): Promise<void> {
    const allowed = ContentTypeHelper.deleteLocalStoragedDataAllowedContentTypes(productType());
    if (!allowed.includes(this.ContentType)) {
      throw new Error(`DeleteLocalStoredData is not allowed for ContentType: ${this.ContentType}`);
    }
    await this.lock.run(async () => {
      const unsent = keepUnsent
        ? (this.manager ?? (await this.document.read()))?.getUnsynced()
        : [];
      await this.document.remove();
      // A save that still waits for its turn finds nothing to write.
      this.manager?.markSaved(writeGuard);
      this.manager = undefined;
      this.askedAt = 0;
      if (unsent?.length && this.row.uploads) {
        const manager = new ModelManager(this.row.model, this.helper.coreLogService);
        unsent.forEach((record) => manager.set(record));
        this.manager = manager;
        this.due = 'everything';
        await this.document.write(manager);
      }
    });
  }

  private get isOnline(): boolean {
    return this.helper.coreCOMService.environment.networkInformation.isOnline;
  }

  private get row(): ContentRow<T> {
    const row = contentRow(this.ContentType);
    if (!row) {
      throw new Error(`ContentType unknown: ${this.ContentType}`);
    }
    return row as ContentRow<T>;
  }

  private get document(): StoredDocument<T> {
    return new StoredDocument('ObjectObserver', this.StorageName, this.row.model, this.helper);
  }

  /** For records that the guest is to see. */
  private async read<Result>(operation: string, use: (manager: ModelManager<T>) => Result) {
    const { isUnasked } = MissingContent;
    const isSeen = !this.row.isUnseen && !isUnasked;
    const asks = !isUnasked || this.due !== 'everything';
    const reading = this.withManager(operation, use, asks, isSeen);
    if (this.manager && this.due !== 'everything') {
      return reading;
    }
    const result = await (isSeen ? MissingContent.during(reading) : reading);
    if (this.isMissing) {
      MissingContent.askStoreLater(this.askAgain);
      if (isSeen && this.isOnline) {
        MissingContent.noticed.next();
      }
    }
    return result;
  }

  private readonly askAgain = (): Promise<void> =>
    this.withManager('askAgain', () => {
      if (this.isMissing) {
        MissingContent.askStoreLater(this.askAgain);
      }
    }).catch(() => undefined);

  private get isMissing(): boolean {
    return this.due === 'everything' && this.SynchronizingWithServer;
  }

  /** Uses the store as soon as it is loaded, before anybody can drop it. */
  private async withManager<Result>(
    operation: string,
    use: (manager: ModelManager<T>) => Result,
    refreshOnLoad = true,
    isSeen = false,
  ): Promise<Awaited<Result>> {
    try {
      do {
        const canFetch = refreshOnLoad && this.due === 'everything' && this.canAsk;
        if (!this.manager || canFetch) {
          await (this.loading ??= this.load(isSeen));
        }
      } while (!this.manager);
    } catch (error) {
      this.log(operation, 'SafeGetManager', error);
      throw error;
    }
    const mayAskAgain = Date.now() - this.failedAt >= retryPause;
    if (this.due === 'changes' && this.canAsk && mayAskAgain) {
      this.due = undefined;
      if (refreshOnLoad) {
        this.afterLoad = this.refreshInBackground();
      }
    }
    return await use(this.manager);
  }

  private get canAsk(): boolean {
    return this.SynchronizingWithServer && this.isOnline;
  }

  private load(isSeen: boolean): Promise<void> {
    return this.lock
      .run(() => this._GetManager(isSeen))
      .finally(() => {
        this.loading = undefined;
      });
  }

  /** Readers wait for the backend only as long as the device holds nothing to show. */
  private async _GetManager(isSeen: boolean): Promise<void> {
    let { manager } = this;
    if (!manager) {
      manager = await this.document.read();
      if (manager) {
        this.manager = manager;
        this.due = this.isStoredAhead ? undefined : 'changes';
        return;
      }
      manager = new ModelManager(this.row.model, this.helper.coreLogService);
      this.due = 'everything';
    }
    if (this.SynchronizingWithServer) {
      try {
        const changed = this.merge(manager, await this.fetch(manager, isSeen));
        this.afterLoad = this.saveBehind(manager, changed);
      } catch (error) {
        this.askedAt = 0;
        this.log('_GetManager', '_GetObjectsFromServer', error);
      }
    }
    this.manager = manager;
  }

  /** Saves later, so that the screen waiting for the first records is drawn first. */
  private async saveBehind(manager: ModelManager<T>, changed: ModelKey[]): Promise<void> {
    await CoreUtils.wait(0);
    if (manager !== this.manager) {
      return;
    }
    try {
      await this.saveAndAnnounce(manager, changed);
    } catch (error) {
      this.log('_GetManager', '_SaveManagerToStorage', error);
    }
    if (this.row.uploads) {
      this.SynchronizeObjectsWithServer().catch(() => undefined);
    }
  }

  private async refreshInBackground(): Promise<void> {
    try {
      await this.RefreshObjectsFromServer();
    } catch (error) {
      this.log('_GetManager', '_RefreshObjectsFromServer', error);
      // A later reader tries again: the next synchronisation may be an hour away.
      this.due ??= 'changes';
      this.failedAt = Date.now();
      return;
    }
    // A failure is logged with the request; what was not sent stays marked.
    this.SynchronizeObjectsWithServer().catch(() => undefined);
  }

  /** A guest who is to see the records is told when no answer comes. */
  private async fetch(
    manager: ModelManager<T>,
    isSeen = false,
  ): Promise<SyncListResponseBase<T> | undefined> {
    const operation = '_GetObjectsFromServer';
    const { row, ObserverData: data } = this;
    const { endpoint, isKeyed } = row;
    if (isKeyed && !data) {
      this.log(operation, 'ContentType without key', this.ContentType);
      throw new Error('ServerCall can not create');
    }
    const { last_sync_at_ymd: changes_since_ymd, last_sync_at_hms: changes_since_hms } = manager;
    this.askedAt = Date.now();
    try {
      const key = isKeyed && data?.intern_data;
      const body = { changes_since_ymd, changes_since_hms, ...key };
      const reply = await this.request(operation, row, endpoint, body, isSeen);
      reply?.checkAnswered();
      return reply;
    } catch (error) {
      this.askedAt = 0;
      throw error;
    }
  }

  private request(
    operation: string,
    row: ContentRow<T>,
    endpoint: string,
    body: object,
    isSeen = false,
  ): Promise<SyncListResponseBase<T> | undefined> {
    return this.helper.quendoServer.Api.RequestData(
      `ObjectObserver.${operation}`,
      listResponse(row),
      endpoint,
      body,
      { scope: row.isPersonal ? 'personal' : 'public', withoutNotice: !isSeen },
    );
  }

  private async _CompleteObjectsFromServer(manager: ModelManager<T>, keys: ModelKey[]) {
    try {
      if ((await manager.postLoadData(keys, this.helper)) && manager === this.manager) {
        await this.save(manager);
      }
    } catch (error) {
      this.log('_CompleteObjectsFromServer', '_manager.postLoadData', error);
    }
  }

  /** Gives the keys of the changed records. */
  private merge(manager: ModelManager<T>, reply: SyncListResponseBase<T> | undefined): ModelKey[] {
    if (!reply?.models) {
      const text = 'ServerData or ServerData.models is null';
      this.log('_GetObjectsFromServer', text, this.ContentType);
    }
    if (!reply) {
      return [];
    }
    const changed = manager.extendWithSyncData(reply);
    void this._CompleteObjectsFromServer(manager, changed);
    // A reply without the backend's time did not come from the backend.
    if (reply.request_at_ymd > CoreUtils.MinYMD) {
      this.due = undefined;
    }
    return changed;
  }

  /** Announces the records also when the storage is full and the save fails. */
  private async saveAndAnnounce(manager: ModelManager<T>, changed: ModelKey[]): Promise<void> {
    try {
      await this.save(manager);
    } finally {
      this.announce(changed);
    }
  }

  /** Calls made during a write share the next write. */
  private save(manager: ModelManager<T>): Promise<void> {
    return (this.nextSave ??= this.lock.run(async () => {
      this.nextSave = undefined;
      await this.document.write(manager);
    }));
  }

  private announce(changed: ModelKey[]): void {
    if (changed.length) {
      this.observerChanged.next(changed);
    }
  }

  private log(operation: string, text: string, ...details: unknown[]): void {
    this.helper.coreLogService.error(`ObjectObserver.${operation}`, text, ...details);
  }
}
