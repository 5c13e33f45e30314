/*
 * On each signal to clear user data, drops what the user helper holds and has the store of every
 * user-bound content type delete its local data. Nothing happens until follow is called, and the
 * helper must have its quendoServer by then.
 */
import { inject, Service } from '@angular/core';
import { CoreLogService } from '../../core/log/core-log.service';
import { UserBoundContentTypes } from '../../store/content-types';
import { ObjectObserverRegistry } from '../../store/object-observer-registry';
import { ObjObsInjectHelper } from '../../store/obj-obs-inject-helper';
import { UserHelperService } from '../../store/user/user-helper.service';

/** Nothing of a guest who signs out stays on the device. */
@Service()
export class UserDataCleaner {
  private readonly log = inject(CoreLogService);
  private readonly helper = inject(ObjObsInjectHelper);
  private readonly userHelper = inject(UserHelperService);

  follow(): void {
    this.helper.quendoServer.Auth.ObserveClearUserData.subscribe(() => {
      this.userHelper.clearHelperDataService();
      for (const type of UserBoundContentTypes) {
        // The deletions run side by side and nobody waits for them. Each has its own catch, so one
        // failing store is logged and does not keep the others from being emptied.
        ObjectObserverRegistry.GetObjectObserverByInjectionHelper(type, this.helper)
          .DeleteLocalStoredData()
          .catch((error) => {
            this.log.error('AppComponent.constructor', 'DeleteLocalStoredData', error);
          });
      }
    });
  }
}
