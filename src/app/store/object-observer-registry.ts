/*
 * Keeps one store per content type and key in a static map, so that whoever asks for the same data
 * shares the same records and announcements. A request creates the store when it is not filed yet;
 * releasing removes it from the map and leaves its stored data alone.
 */
import { ContentType } from '../core/enumerations';
import { DataModelBase } from './data-model-base';
import { ObjectObserver } from './object-observer';
import { ObjectObserverData } from './object-observer-data';
import type { ObjObsInjectHelper } from './obj-obs-inject-helper';

/** Hands out the data stores, one per content type and key. */
export class ObjectObserverRegistry {
  private static readonly observers = new Map<string, ObjectObserver>();

  /**
   * `helper` matters only for the first request; a store that is already filed keeps the one it
   * was made with.
   */
  static GetObjectObserverByInjectionHelper<T extends DataModelBase>(
    type: ContentType,
    helper: ObjObsInjectHelper,
    data?: ObjectObserverData,
  ): ObjectObserver<T> {
    const id = this.idOf(type, data);
    let observer = this.observers.get(id);
    if (!observer) {
      observer = new ObjectObserver(type, data, helper);
      this.observers.set(id, observer);
    }
    // The map does not know the record type, so nothing checks that `T` fits `type`; the caller
    // must see to it.
    return observer as unknown as ObjectObserver<T>;
  }

  static ContainsObjectObserver(type: ContentType, data?: ObjectObserverData): boolean {
    return this.observers.has(this.idOf(type, data));
  }

  /** Whoever still holds the store keeps using it; the next request gets a new one. */
  static ReleaseObjectObserver(type: ContentType, data?: ObjectObserverData): Promise<void> {
    return this.ReleaseObjectObserverByID(this.idOf(type, data));
  }

  /**
   * Searches by identity, for callers that hold a store but not its key.
   */
  static async ReleaseObjectObserverByObserver<T extends DataModelBase>(
    observer: ObjectObserver<T>,
  ): Promise<void> {
    for (const [id, filed] of this.observers) {
      if (filed === (observer as unknown)) {
        this.observers.delete(id);
      }
    }
  }

  static async ReleaseObjectObserverByID(id: string): Promise<void> {
    this.observers.delete(id);
  }

  static DeleteLocalStoredDataObjectObserver(
    type: ContentType,
    helper: ObjObsInjectHelper,
    data?: ObjectObserverData,
  ): Promise<void> {
    // Creates the store if need be, and it stays filed after its data is deleted.
    return this.GetObjectObserverByInjectionHelper(type, helper, data).DeleteLocalStoredData();
  }

  private static idOf(type: ContentType, data?: ObjectObserverData): string {
    // A type numbered 5 with the key `4711_A` is filed under `5_4711_A`, without data under `5`.
    return data ? `${type}_${data.GetKey()}` : String(type);
  }
}
