// A page with the services of the app and none of its screens.
import { createApplication } from '@angular/platform-browser';
import { provideRouter } from '@angular/router';
import { filter, firstValueFrom } from 'rxjs';
import { ContentType, WebShopMode } from '../../src/app/core/enumerations';
import { CoreCOMService } from '../../src/app/core/environment/core-com.service';
import { ValueStorageFacility } from '../../src/app/core/environment/value-storage-facility';
import { ErrorNotice } from '../../src/app/core/http/error-notice';
import { ProductService } from '../../src/app/menu/catalogue/product.service';
import { UserLoginStatusProvider } from '../../src/app/shell/start/user-login-status-provider';
import { ProductObserverData } from '../../src/app/store/object-observer-data';
import { ObjectObserverRegistry } from '../../src/app/store/object-observer-registry';
import { ObjObsInjectHelper } from '../../src/app/store/obj-obs-inject-helper';
import { ValueStorage } from '../../src/app/store/value-storage';
import { TABLE_SEAT } from '../../src/app/webshop/order/table-seat';
import { WebshopService } from '../../src/app/webshop/order/webshop.service';
import './measurements';

const taps = 20;

async function timed(work: () => Promise<unknown>): Promise<number> {
  const begin = performance.now();
  await work();
  return performance.now() - begin;
}

/** Signs in and offers the measurements to whoever drives the page. */
async function offerParts(): Promise<void> {
  // Creates the injector without a root component, so nothing is rendered. The seat's promise is
  // rejected only when somebody asks for it, not at the start.
  const { injector } = await createApplication({
    providers: [
      provideRouter([]),
      { provide: ValueStorageFacility, useExisting: ValueStorage },
      { provide: TABLE_SEAT, useValue: () => Promise.reject(new Error('no table')) },
      { provide: ErrorNotice, useValue: { isOpen: true, show: () => undefined } },
    ],
  });
  await injector.get(UserLoginStatusProvider).checkLoginStatus();
  const helper = injector.get(ObjObsInjectHelper);
  // Hides the browser's global of the same name: below, `indexedDB` is the storage from the app's
  // environment.
  const { indexedDB } = injector.get(CoreCOMService).environment;

  /** The device keeps the order's time in the same write as its lines. */
  const orderKept = () =>
    firstValueFrom(
      injector
        .get(ValueStorage)
        .ObserveChanges.pipe(
          filter((changes) => changes.some(({ key }) => key === 'WebshopBasketTime')),
        ),
    );

  // Set last, after the sign-in: whoever drives the page waits for `parts` to appear, and no
  // measurement includes the start.
  window.parts = {
    syncProducts: (location, range) =>
      timed(async () => {
        // Getting the store is part of the measured time. The sync is a first one because every
        // visit has a new browser context, with nothing stored yet.
        const store = ObjectObserverRegistry.GetObjectObserverByInjectionHelper(
          ContentType.sub_Product,
          helper,
          new ProductObserverData(location, range),
        );
        // The store announces what it has saved.
        const saved = firstValueFrom(store.ObserveChanges);
        // No product passes the filter, and the answer is not used. The clock stops after both
        // this call and the first announcement, which is subscribed to beforehand so that it
        // cannot slip by.
        await store.ContainsByFilter(() => false);
        await saved;
      }),
    addToBasket: async (location, lines) => {
      const order = injector.get(WebshopService);
      // Mode and location are set before `order.sortiment` is read for the product query.
      await order.setServiceMode(WebShopMode.TakeAway);
      await order.setServiceLocationByID(location);
      const products = await injector
        .get(ProductService)
        .GetProductsByFilter(location, order.sortiment, () => true);
      // With 50 lines, 51 products are taken: one to tap and 50 to fill the basket. With 0 lines
      // only the tapped one is left. The location needs at least one product, or `tapped.id`
      // throws.
      const [tapped, ...others] = products.slice(0, lines + 1);
      for (const { id } of others) {
        await order.addItemToShippingCart(location, id);
      }
      let taken = 0;
      for (let tap = 0; tap < taps; tap++) {
        taken += await timed(async () => {
          // `firstValueFrom` subscribes at once, so a write announced while the item is still
          // being added is noticed.
          const kept = orderKept();
          await order.addItemToShippingCart(location, tapped.id);
          await kept;
        });
        // Undone off the clock, so that the basket does not grow from tap to tap. Without waiting
        // for this write, the next tap could take it for its own and stop too early.
        const kept = orderKept();
        await order.removeCountItem(order.getShippingCartItems().at(-1)!);
        await kept;
      }
      // The mean of one tap: 20 taps that took 1800 ms together give 90 ms.
      return taken / taps;
    },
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
        // The reply is parsed, turned into text again and written as a single value, so the floor
        // pays for both conversions but for no work on single products.
        await indexedDB.put('floor', JSON.stringify(JSON.parse(await reply.text())));
      }),
  };
}

void offerParts();
