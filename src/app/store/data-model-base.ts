import { CoreUtils } from '../core/utilities/core-utils';
import { passOnCleared } from '../core/utilities/without-nulls';

export type ModelKey = number | string;

/**
 * Base of every record kept in a data store. Derived classes declare their members without default
 * values: a partial reply may be merged into a new record first, and a default would then overwrite
 * what the stored record knows.
 */
export abstract class DataModelBase {
  /** 1: changed on this device and not yet confirmed; 0: as the backend sent it. */
  DM_iPE = 1;

  abstract get DM_Key(): ModelKey;

  /** Turns nested members into their own types after the record was filled. */
  DeserializeSubTypes(): void {}

  /**
   * Gives a stored record what its readers rely on and the backend may leave out: lists and numbers,
   * mostly, but never a price.
   */
  FillGaps(): void {}

  /** Whether this is a change that the backend has not seen when it sends the given record. */
  outlasts(_received: DataModelBase): boolean {
    return false;
  }
}

/** For lists that a guest can do without: another value in their place would break a screen. */
export function dropUnlessLists<T>(record: T, ...members: (keyof T)[]): void {
  for (const member of members) {
    if (record[member] !== undefined && !Array.isArray(record[member])) {
      delete record[member];
    }
  }
}

/** A record with the time of its last change on the backend. */
export abstract class StampedDataModel extends DataModelBase {
  change_at_ymd!: number;
  change_at_hms!: number;
  change_by?: number;

  get change_at(): Date {
    return CoreUtils.GetMomentFromInt(this.change_at_ymd, this.change_at_hms);
  }
}

export type ModelClass<T extends DataModelBase = DataModelBase> = new () => T;

export class SyncRequestBase {
  changes_since_ymd = CoreUtils.MinYMD;
  changes_since_hms = CoreUtils.MinHMS;

  get changes_since(): Date {
    return CoreUtils.GetMomentFromInt(this.changes_since_ymd, this.changes_since_hms);
  }
}

const computedMembers = new Map<ModelClass, string[]>();

function computedMembersOf(model: ModelClass): string[] {
  let names = computedMembers.get(model);
  if (!names) {
    names = [];
    for (let owner = model.prototype as object; owner; owner = Object.getPrototypeOf(owner)) {
      const members = Object.entries(Object.getOwnPropertyDescriptors(owner));
      names.push(...members.filter(([, member]) => !('value' in member)).map(([name]) => name));
    }
    computedMembers.set(model, names);
  }
  return names;
}

/**
 * Makes a parsed record one of the given class. The record itself changes, unless it carries
 * members that its class computes: copying thousands of records costs more than reading them.
 */
export function typed<T extends DataModelBase>(record: T, model: ModelClass<T>): T {
  if (typeof record !== 'object' || record === null || record instanceof model) {
    return record;
  }
  let result = record;
  if (computedMembersOf(model).some((name) => Object.hasOwn(record, name))) {
    result = CoreUtils.GetExtend(new model(), record);
    passOnCleared(record, result);
  } else {
    record.DM_iPE ??= 1;
    Object.setPrototypeOf(record, model.prototype);
  }
  result.DeserializeSubTypes();
  return result;
}

class SyncResponseBase {
  request_at_ymd = CoreUtils.MinYMD;
  request_at_hms = CoreUtils.MinHMS;

  get request_at(): Date {
    return CoreUtils.GetMomentFromInt(this.request_at_ymd, this.request_at_hms);
  }

  protected checkTime(): void {
    if (!Number.isInteger(this.request_at_ymd) || !Number.isInteger(this.request_at_hms)) {
      throw new Error('The reply holds no time.');
    }
  }
}

export abstract class SyncListResponseBase<
  T extends DataModelBase = DataModelBase,
> extends SyncResponseBase {
  /** Only product replies: point-of-sale numbers of products that left the store's range. */
  productsNotInSortiment?: number[];

  /** The reply's own list, whatever it is called there. */
  abstract get models(): T[] | undefined;

  abstract DeserializeType(): void;

  /** "Nothing has changed" comes with the backend's time; `null` or `{}` is no answer. */
  checkAnswered(): void {
    if (!this.models && this.request_at_ymd <= CoreUtils.MinYMD) {
      throw new Error('The reply holds neither time nor list.');
    }
  }

  _DeserializeType(model: ModelClass<T>): void {
    const { models } = this;
    this.checkTime();
    if (models !== undefined && !Array.isArray(models)) {
      throw new Error('The reply holds no list.');
    }
    models?.forEach((record, index) => (models[index] = typed(record, model)));
  }
}

export abstract class SyncSingleResponseBase<
  T extends DataModelBase = DataModelBase,
> extends SyncResponseBase {
  abstract get model(): T | null | undefined;

  abstract setModel(model: T): void;

  abstract DeserializeType(): void;

  _DeserializeType(model: ModelClass<T>): void {
    this.checkTime();
    if (this.model) {
      this.setModel(typed(this.model, model));
    }
  }
}

export class ValueStorageModel extends DataModelBase {
  key!: string;
  value?: unknown;

  constructor(key?: string, value?: unknown) {
    super();
    if (key !== undefined) {
      this.key = key;
      this.value = value;
    }
  }

  get DM_Key(): string {
    return this.key;
  }
}
