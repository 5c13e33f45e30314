import { ContentType } from '../core/enumerations';
import { DataModelBase } from './data-model-base';
import { ObjectObserver } from './object-observer';
import { ObjectObserverData } from './object-observer-data';
import { ObjObsInjectHelper } from './obj-obs-inject-helper';

/** Hands out the data stores, one per content type and key. */
export class ObjectObserverRegistry {
  private static readonly observers = new Map<string, ObjectObserver>();

  static GetObjectObserverByInjectionHelper<T extends DataModelBase>(
    type: ContentType,
    helper: ObjObsInjectHelper,
    data?: ObjectObserverData,
  ): ObjectObserver<T> {
    const id = data ? `${type}_${data.GetKey()}` : String(type);
    let observer = this.observers.get(id);
    if (!observer) {
      observer = new ObjectObserver(type, data, helper);
      this.observers.set(id, observer);
    }
    return observer as unknown as ObjectObserver<T>;
  }
}
