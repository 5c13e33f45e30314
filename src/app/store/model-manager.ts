import { CoreLogService } from '../core/log/core-log.service';
import { CoreUtils } from '../core/utilities/core-utils';
import { clearAsIn, withoutNulls } from '../core/utilities/without-nulls';
import {
  DataModelBase,
  ModelClass,
  ModelKey,
  SyncListResponseBase,
  SyncSingleResponseBase,
  typed,
  ValueStorageModel,
} from './data-model-base';
import type { ObjObsInjectHelper } from './obj-obs-inject-helper';

/** A record class may have one as its static member `postLoadData`. */
export type PostLoad<T extends DataModelBase> = (
  manager: ModelManager<T>,
  keys: ModelKey[],
  helper: ObjObsInjectHelper,
) => Promise<void>;

/** Callers pass this value to confirm that they mean to bypass the local-change flag. */
export const writeGuard = 480_713;

interface Stamp {
  request_at_ymd: number;
  request_at_hms: number;
}

interface Saleable {
  product_id: number;
  saleable: boolean;
  change_at_ymd: number;
  change_at_hms: number;
}

/** Names with a leading underscore are never stored, at any depth. */
function recordText(record: unknown): string {
  const text = JSON.stringify(record);
  return text.includes('"_')
    ? JSON.stringify(record, (name, value) => (name.startsWith('_') ? undefined : value))
    : text;
}

/** The records of one data store in memory. Whatever leaves it is a copy. */
export class ModelManager<T extends DataModelBase = DataModelBase> {
  last_sync_at_ymd = CoreUtils.MinYMD;
  last_sync_at_hms = CoreUtils.MinHMS;

  /** Whole numbers come first and rising, as in every object. Without prototype any key is safe. */
  private readonly data_models: Record<ModelKey, T> = Object.create(null);
  private changeCount = 0;
  private savedCount = 0;

  constructor(
    private readonly model: ModelClass<T>,
    private readonly log: CoreLogService,
  ) {}

  get LastSyncAt_ymd(): number {
    return this.last_sync_at_ymd;
  }

  get LastSyncAt_hms(): number {
    return this.last_sync_at_hms;
  }

  get LastSyncAt(): Date {
    return CoreUtils.GetMomentFromInt(this.LastSyncAt_ymd, this.LastSyncAt_hms);
  }

  get changes(): number {
    return this.changeCount;
  }

  needSave(): boolean {
    return this.changeCount !== this.savedCount;
  }

  /** What changed after `changes` was read still needs to be saved. */
  markSaved(guard: number, changes = this.changeCount): void {
    this.checkGuard('markSaved', guard);
    this.savedCount = changes;
  }

  serialize(): string {
    // Record by record and joined once: a large store in one go takes twice as long.
    const { last_sync_at_ymd, last_sync_at_hms, data_models } = this;
    const parts = [
      `{"last_sync_at_ymd":${last_sync_at_ymd},"last_sync_at_hms":${last_sync_at_hms},`,
      '"data_models":{',
    ];
    let separator = '';
    for (const key in data_models) {
      parts.push(separator, JSON.stringify(key), ':', recordText(data_models[key]));
      separator = ',';
    }
    parts.push('}}');
    return parts.join('');
  }

  /** Fails on a damaged document; the manager is then not to be used. */
  deserialize(text: string): void {
    const {
      last_sync_at_ymd = CoreUtils.MinYMD,
      last_sync_at_hms = CoreUtils.MinHMS,
      data_models,
    } = JSON.parse(text);
    if (!Number.isInteger(last_sync_at_ymd) || !Number.isInteger(last_sync_at_hms)) {
      throw new Error('The sync time is damaged.');
    }
    const holdsValues = (this.model as unknown) === ValueStorageModel;
    const hasNulls = !holdsValues && text.includes('null');
    for (const [key, stored] of Object.entries<T>(data_models)) {
      const record = typed(hasNulls ? withoutNulls(stored) : stored, this.model);
      if (record instanceof this.model) {
        record.FillGaps();
        this.data_models[key] = record;
      } else if (!holdsValues) {
        // The backend would not send this record again.
        throw new Error('A record is damaged.');
      }
    }
    this.last_sync_at_ymd = last_sync_at_ymd;
    this.last_sync_at_hms = last_sync_at_hms;
  }

  contains(key: ModelKey): boolean {
    return key in this.data_models;
  }

  containsByFilter(filter: (record: T) => boolean): boolean {
    return this.records.some(filter);
  }

  get(key: ModelKey): T | undefined {
    return this.contains(key) ? CoreUtils.GetCopy(this.data_models[key]) : undefined;
  }

  /** The filter sees the stored records and must not change them. */
  getByFilter(filter: (record: T) => boolean): T[] {
    return this.records.filter(filter).map((record) => CoreUtils.GetCopy(record));
  }

  getAll(): T[] {
    return CoreUtils.GetCopy(this.records);
  }

  hasUnsynced(): boolean {
    return this.containsByFilter(({ DM_iPE }) => DM_iPE !== 0);
  }

  getUnsynced(): T[] {
    return this.getByFilter(({ DM_iPE }) => DM_iPE !== 0);
  }

  /** Replaces the whole record as a change made on this device. */
  set(record: T): void {
    const copy = CoreUtils.GetCopy(record);
    copy.DM_iPE = 1;
    this.file(copy);
  }

  /** Replaces the whole record and leaves its local-change flag as it is. */
  setIntern(record: T, guard: number): void {
    this.checkGuard('setIntern', guard);
    this.file(CoreUtils.GetCopy(record));
  }

  extendOverKey(key: ModelKey, part: Partial<T>): void {
    if (!this.contains(key)) {
      throw this.failure('extendOverKey', 'model for extend not found', key);
    }
    const record = CoreUtils.GetExtend(this.data_models[key], part);
    record.DM_iPE = 1;
    this.file(record);
  }

  /**
   * Merges the changes that the backend sent and takes over its records. Nothing is ever removed:
   * what the backend withdraws says so itself. Gives the keys of the changed records.
   */
  extendWithSyncData(reply: SyncListResponseBase<T>): ModelKey[] {
    this.checkAge('extendWithSyncData', reply);
    const withdrawn = this.withdraw(reply);
    if (!reply.models?.length) {
      return withdrawn;
    }
    const merged = reply.models.flatMap((record) => {
      try {
        return this.extendWithSyncDataModel(record);
      } catch (error) {
        // One bad record must not hold up the others.
        this.log.error('ModelManager.extendWithSyncData', 'record skipped', error);
        return [];
      }
    });
    if (!merged.length) {
      throw this.failure('extendWithSyncData', 'DM_Key of model is null');
    }
    this.takeSyncTime(reply);
    return [...withdrawn, ...merged];
  }

  extendWithSyncSingleData(reply: SyncSingleResponseBase<T>): void {
    this.checkAge('extendWithSyncSingleData', reply);
    if (reply.model) {
      this.extendWithSyncDataModel(reply.model);
    }
    // An empty reply confirms the stored records as of the reply's time.
    if (this.records.length) {
      this.takeSyncTime(reply);
    }
  }

  /** Runs the record class's `postLoadData` on the merged records; true when the class has one. */
  async postLoadData(keys: ModelKey[], helper: ObjObsInjectHelper): Promise<boolean> {
    const { postLoadData } = this.model as { postLoadData?: PostLoad<T> };
    await postLoadData?.(this, keys, helper);
    return !!postLoadData;
  }

  private get records(): T[] {
    return Object.values(this.data_models);
  }

  private extendWithSyncDataModel(record: T): ModelKey {
    const key = record?.DM_Key;
    if (CoreUtils.IsNull(key)) {
      throw this.failure('extendWithSyncDataModel', 'DM_Key of model is null', record);
    }
    const known = this.data_models[key];
    if (known?.outlasts(record)) {
      return key;
    }
    if (known) {
      clearAsIn(record, known);
    }
    const merged = known ? CoreUtils.GetExtend(known, record) : record;
    merged.DM_iPE = 0;
    this.file(merged);
    return key;
  }

  /** Products outside the store's range stay, but nobody can order them. */
  private withdraw(reply: SyncListResponseBase<T>): ModelKey[] {
    if (!reply.productsNotInSortiment?.length) {
      return [];
    }
    const withdrawn = new Set(reply.productsNotInSortiment);
    const products = this.records as (T & Saleable)[];
    return products
      .filter(({ saleable, product_id }) => saleable && withdrawn.has(product_id))
      .map((product) => {
        product.saleable = false;
        product.change_at_ymd = reply.request_at_ymd;
        product.change_at_hms = reply.request_at_hms;
        this.file(product);
        return product.DM_Key;
      });
  }

  private file(record: T): void {
    record.FillGaps();
    this.data_models[record.DM_Key] = record;
    this.changeCount++;
  }

  private takeSyncTime({ request_at_ymd, request_at_hms }: Stamp): void {
    this.last_sync_at_ymd = request_at_ymd;
    this.last_sync_at_hms = request_at_hms;
    this.changeCount++;
  }

  private checkAge(operation: string, { request_at_ymd, request_at_hms }: Stamp): void {
    const lastSync = this.last_sync_at_ymd * 1e6 + this.last_sync_at_hms;
    if (request_at_ymd * 1e6 + request_at_hms < lastSync) {
      const text = `${operation} SyncDataModel is older then local data`;
      throw this.failure(operation, text, lastSync, request_at_ymd, request_at_hms);
    }
  }

  private checkGuard(operation: string, guard: number): void {
    if (guard !== writeGuard) {
      throw this.failure(operation, 'key is wrong');
    }
  }

  private failure(operation: string, text: string, ...details: unknown[]): Error {
    this.log.error(`ModelManager.${operation}`, text, ...details);
    return new Error(text);
  }
}
