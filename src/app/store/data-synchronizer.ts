import { AppSettings } from '../../settings/app-settings';
import { ContentType } from '../core/enumerations';
import { ContentTypeHelper } from './content-types';
import type { ObjObsInjectHelper } from './obj-obs-inject-helper';
import { ObjectObserverRegistry } from './object-observer-registry';
import { productType } from '../core/product-features';

const requestsAtOnce = 4;
/** Milliseconds for which a refresh by a screen spares the store this synchronisation. */
const aMoment = 10_000;

export class DataSynchronizer {
  static last_complete_synchronize_with_server?: Date;
  /** These did not come in the last run. */
  private static failed: ContentType[] = [];

  /**
   * Refreshes every store that guests may look at next and sends what they changed offline. Unless
   * forced, once per interval. Never fails: a store that does is logged, the rest goes on, and the
   * next call asks for it again.
   */
  static async CompleteSynchronizeWithServer(
    helper: ObjObsInjectHelper,
    force: boolean,
  ): Promise<void> {
    const last = this.last_complete_synchronize_with_server;
    const isDue = !last || Date.now() - last.getTime() >= AppSettings.sync_interval * 60_000;
    if (!helper.coreCOMService.environment.networkInformation.isOnline) {
      return;
    }
    const now = Date.now();
    let types = this.failed.splice(0);
    if (force || isDue) {
      this.last_complete_synchronize_with_server = new Date(now);
      types = ContentTypeHelper.autoSyncAllowedContentTypes(productType(), false);
    }
    const enoughSince = force ? undefined : now - aMoment;
    const waiting = types.values();
    const takeTurns = async () => {
      for (const type of waiting) {
        if (!(await synchronize(type, helper, enoughSince))) {
          this.failed.push(type);
        }
      }
    };
    await Promise.all(Array.from({ length: requestsAtOnce }, takeTurns));
  }

  /** Sends the likes and ratings that the guest made offline. What fails is logged and stays. */
  static async SendOpinions(helper: ObjObsInjectHelper): Promise<void> {
    await Promise.allSettled(
      [ContentType.Like, ContentType.Rating].map((type) =>
        ObjectObserverRegistry.GetObjectObserverByInjectionHelper(type, helper).SendUnsent(),
      ),
    );
  }
}

async function synchronize(
  type: ContentType,
  helper: ObjObsInjectHelper,
  enoughSince?: number,
): Promise<boolean> {
  try {
    const store = ObjectObserverRegistry.GetObjectObserverByInjectionHelper(type, helper);
    await store.RefreshObjectsFromServer(enoughSince);
    await store.SynchronizeObjectsWithServer();
    return true;
  } catch (error) {
    helper.coreLogService.error(
      'DataSynchronizer.CompleteSynchronizeWithServer',
      'RefreshObjectsFromServer',
      type,
      error,
    );
    return false;
  }
}
