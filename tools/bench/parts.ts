import { createApplication } from '@angular/platform-browser';
import { firstValueFrom } from 'rxjs';
import { ContentType } from '../../src/app/core/enumerations';
import { CoreCOMService } from '../../src/app/core/environment/core-com.service';
import { ValueStorageFacility } from '../../src/app/core/environment/value-storage-facility';
import { ErrorNotice } from '../../src/app/core/http/error-notice';
import { UserLoginStatusProvider } from '../../src/app/shell/start/user-login-status-provider';
import '../../src/app/store/models';
import { ProductObserverData } from '../../src/app/store/object-observer-data';
import { ObjectObserverRegistry } from '../../src/app/store/object-observer-registry';
import { ObjObsInjectHelper } from '../../src/app/store/obj-obs-inject-helper';
import { ValueStorage } from '../../src/app/store/value-storage';
import './measurements';

async function timed(work: () => Promise<unknown>): Promise<number> {
  const begin = performance.now();
  await work();
  return performance.now() - begin;
}

/** Signs in and offers the measurements to whoever drives the page. */
export async function offerParts(): Promise<void> {
  const { injector } = await createApplication({
    providers: [
      { provide: ValueStorageFacility, useExisting: ValueStorage },
      { provide: ErrorNotice, useValue: { isOpen: true, show: () => undefined } },
    ],
  });
  await injector.get(UserLoginStatusProvider).checkLoginStatus();
  const helper = injector.get(ObjObsInjectHelper);
  const { indexedDB } = injector.get(CoreCOMService).environment;

  window.parts = {
    syncProducts: (location, range) =>
      timed(async () => {
        const store = ObjectObserverRegistry.GetObjectObserverByInjectionHelper(
          ContentType.sub_Product,
          helper,
          new ProductObserverData(location, range),
        );
        // The store announces what it has saved.
        const saved = firstValueFrom(store.ObserveChanges);
        await store.ContainsByFilter(() => false);
        await saved;
      }),
    parseAndStore: (tes_cus_nr, sortiment) =>
      timed(async () => {
        const reply = await fetch('/api/menu/GetNewProducts4', {
          method: 'POST',
          headers: {
            'Content-Type': 'application/json',
            Authorization: `Bearer ${helper.quendoServer.Auth.BearerToken}`,
          },
          body: JSON.stringify({
            changes_since_ymd: 19000101,
            changes_since_hms: 0,
            tes_cus_nr,
            sortiment,
          }),
        });
        await indexedDB.put('floor', JSON.stringify(JSON.parse(await reply.text())));
      }),
  };
}
