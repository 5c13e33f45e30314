import { AppSettings } from '../../settings/app-settings';
import { ContentType } from '../core/enumerations';
import { ContentTypeHelper } from './content-types';
import type { ObjObsInjectHelper } from './obj-obs-inject-helper';
import { ObjectObserverRegistry } from './object-observer-registry';
import { productType } from '../core/product-features';

const requestsAtOnce = 4;
/** In milliseconds. Screens ask for their stores themselves, most of all at the start. */
const aMoment = 10_000;

export class DataSynchronizer {
  static last_complete_synchronize_with_server?: Date;

  /**
   * Refreshes every store that guests may look at next and sends what they changed offline. Unless
   * forced, once per interval. Never fails: a store that does is logged and the rest goes on.
   */
  static async CompleteSynchronizeWithServer(
    helper: ObjObsInjectHelper,
    force: boolean,
  ): Promise<void> {
    const last = this.last_complete_synchronize_with_server;
    const isDue = !last || Date.now() - last.getTime() >= AppSettings.sync_interval * 60_000;
    if (!helper.coreCOMService.environment.networkInformation.isOnline || !(force || isDue)) {
      return;
    }
    const now = Date.now();
    this.last_complete_synchronize_with_server = new Date(now);
    const enoughSince = force ? undefined : now - aMoment;
    const types = ContentTypeHelper.autoSyncAllowedContentTypes(productType(), false).values();
    let refreshed = 0;
    const takeTurns = async () => {
      for (const type of types) {
        refreshed += Number(await synchronize(type, helper, enoughSince));
      }
    };
    await Promise.all(Array.from({ length: requestsAtOnce }, takeTurns));
    if (!refreshed) {
      this.last_complete_synchronize_with_server = last;
    }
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
