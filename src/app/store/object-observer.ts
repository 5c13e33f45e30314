import { Observable, Subject } from 'rxjs';
import { ContentType } from '../core/enumerations';
import { DataModelBase, ModelKey } from './data-model-base';
import { ObjectObserverData } from './object-observer-data';
import { ObjObsInjectHelper } from './obj-obs-inject-helper';

/** One data store: all records of a content type, kept on the device and refreshed by change date. */
export class ObjectObserver<T extends DataModelBase = DataModelBase> {
  private readonly observerChanged = new Subject<ModelKey[]>();

  /** Keys of changed records. */
  readonly ObserveChanges: Observable<ModelKey[]> = this.observerChanged.asObservable();

  constructor(
    readonly ContentType: ContentType,
    readonly ObserverData: ObjectObserverData | undefined,
    protected readonly helper: ObjObsInjectHelper,
  ) {}

  GetObject(_key: ModelKey): Promise<T | undefined> {
    return Promise.reject(new Error('not connected yet'));
  }

  /** The filter sees the stored records and must not change them. */
  GetObjectsByFilter(_filter: (record: T) => boolean): Promise<T[]> {
    return Promise.reject(new Error('not connected yet'));
  }

  GetAllObjects(): Promise<T[]> {
    return Promise.reject(new Error('not connected yet'));
  }

  Contains(_key: ModelKey): Promise<boolean> {
    return Promise.reject(new Error('not connected yet'));
  }

  ContainsByFilter(_filter: (record: T) => boolean): Promise<boolean> {
    return Promise.reject(new Error('not connected yet'));
  }

  GetLastSyncAt(): Promise<Date> {
    return Promise.reject(new Error('not connected yet'));
  }

  SetObject(_record: T): Promise<void> {
    return Promise.reject(new Error('not connected yet'));
  }

  SetObjects(_records: T[]): Promise<void> {
    return Promise.reject(new Error('not connected yet'));
  }

  RefreshObjectsFromServer(): Promise<void> {
    return Promise.reject(new Error('not connected yet'));
  }

  SynchronizeObjectsWithServer(): Promise<unknown> {
    return Promise.reject(new Error('not connected yet'));
  }

  Release(): Promise<void> {
    return Promise.reject(new Error('not connected yet'));
  }

  DeleteLocalStoredData(): Promise<void> {
    return Promise.reject(new Error('not connected yet'));
  }
}
