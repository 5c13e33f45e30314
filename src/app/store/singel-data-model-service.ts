import {
  DataModelBase,
  ModelClass,
  ModelKey,
  SyncRequestBase,
  SyncSingleResponseBase,
} from './data-model-base';
import { ModelManager } from './model-manager';
import type { ObjObsInjectHelper } from './obj-obs-inject-helper';
import { StoredDocument } from './stored-document';

/** Asks the backend for one record. */
export interface SingleServerCallHelper<T extends DataModelBase> {
  /** With the record's key. */
  RequestData: SyncRequestBase;
  /** Path below "api/". */
  FunctionName: string;
  SyncSingleDataModelConstructor: new () => SyncSingleResponseBase<T>;
}

/** The backend has sent the record, but it could not be stored on the device. */
export class UnsavedRecord<T> extends Error {
  constructor(
    readonly record: T | undefined,
    cause: unknown,
  ) {
    super('The record could not be saved.', { cause });
  }
}

/** Large records that are kept one by one, such as the details of a product. */
export class SingelDataModelService {
  /**
   * Returns the stored record. With `fetch`, the backend is asked when there is none, or when
   * `force` is true or returns true for what is stored. With `answerOnFailure`, a request or a save
   * that fails is passed over, and the record that is there is returned.
   */
  static async GetDataModel<T extends DataModelBase>(
    model: ModelClass<T>,
    directory: string,
    key: ModelKey,
    helper: ObjObsInjectHelper,
    fetch: boolean,
    call: SingleServerCallHelper<T> | undefined,
    force: boolean | ((stored: ModelManager<T>) => boolean),
    answerOnFailure: boolean,
  ): Promise<T | undefined> {
    const document = documentOf(model, directory, key, helper);
    const stored = await document.read();
    if (!fetch) {
      return stored?.get(key);
    }
    const isStored = stored?.contains(key);
    if (isStored && !(typeof force === 'function' ? force(stored!) : force)) {
      return stored!.get(key);
    }
    // A document without the record must not narrow the question to what changed since.
    const manager = isStored ? stored! : new ModelManager(model, helper.coreLogService);
    try {
      const reply = await request(manager, helper, call);
      if (reply) {
        manager.extendWithSyncSingleData(reply);
      }
    } catch (error) {
      if (!answerOnFailure) {
        throw error;
      }
    }
    try {
      await document.write(manager);
    } catch (cause) {
      if (!answerOnFailure) {
        throw new UnsavedRecord(manager.get(key), cause);
      }
    }
    return manager.get(key);
  }

  /** Merges a record that came without being asked for one by one. */
  static async SetNewDataModel<T extends DataModelBase>(
    model: ModelClass<T>,
    directory: string,
    reply: SyncSingleResponseBase<T>,
    helper: ObjObsInjectHelper,
  ): Promise<true> {
    const document = documentOf(model, directory, reply.model!.DM_Key, helper);
    const manager = (await document.read()) ?? new ModelManager(model, helper.coreLogService);
    manager.extendWithSyncSingleData(reply);
    await document.write(manager);
    return true;
  }

  /**
   * Like `SetNewDataModel`, for a kiosk's thousands of records in one transaction. A record that
   * cannot be merged is left out.
   */
  static async SetNewDataModels<T extends DataModelBase>(
    model: ModelClass<T>,
    directory: string,
    replies: readonly SyncSingleResponseBase<T>[],
    helper: ObjObsInjectHelper,
  ): Promise<true> {
    const { indexedDB } = helper.coreCOMService.environment;
    const records = replies.filter((reply) => reply.model);
    const documents = records.map((reply) =>
      documentOf(model, directory, reply.model!.DM_Key, helper),
    );
    const stored = await indexedDB.getMany<string>(documents.map(({ name }) => name));
    const merged = documents.flatMap((document, index) => {
      const manager =
        document.parse(stored[index]) ?? new ModelManager(model, helper.coreLogService);
      try {
        manager.extendWithSyncSingleData(records[index]);
        return [[document.name, manager.serialize()] as const];
      } catch {
        // The manager has logged it.
        return [];
      }
    });
    await indexedDB.putMany(merged);
    return true;
  }
}

function documentOf<T extends DataModelBase>(
  model: ModelClass<T>,
  directory: string,
  key: ModelKey,
  helper: ObjObsInjectHelper,
): StoredDocument<T> {
  return new StoredDocument('SingelDataModelService', `${directory}/${key}`, model, helper);
}

async function request<T extends DataModelBase>(
  { last_sync_at_ymd, last_sync_at_hms }: ModelManager<T>,
  { coreCOMService, quendoServer }: ObjObsInjectHelper,
  call: SingleServerCallHelper<T> | undefined,
): Promise<SyncSingleResponseBase<T> | undefined> {
  if (!coreCOMService.environment.networkInformation.isOnline) {
    throw new Error('no internet');
  }
  if (!call) {
    throw new Error('no serverCall');
  }
  return quendoServer.Api.RequestData(
    'SingelDataModelService._GetObjectsFromServer',
    call.SyncSingleDataModelConstructor,
    call.FunctionName,
    {
      ...call.RequestData,
      changes_since_ymd: last_sync_at_ymd,
      changes_since_hms: last_sync_at_hms,
    },
    // A list also asks for what the guest has not opened. Whoever needs the record tells of a failure.
    { scope: 'public', withoutNotice: true },
  );
}
