import { TestBed } from '@angular/core/testing';
import { NEVER } from 'rxjs';
import { demoCompanyBackend } from '../../../testing/demo-company';
import { settled } from '../../../testing/settled';
import { StoreDevice } from '../../../testing/store-device';
import { ContentType } from '../../core/enumerations';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { CoreLogService } from '../../core/log/core-log.service';
import { MissingContent } from '../../store/missing-content';
import type { ProductDataModel } from '../../store/models/product';
import { WebshopSettings, WebshopSettingsDMKey } from '../../store/models/webshop-settings';
import { ObjObsInjectHelper } from '../../store/obj-obs-inject-helper';
import { ObjectObserverRegistry } from '../../store/object-observer-registry';
import { UserHelperService } from '../../store/user/user-helper.service';
import { WebshopService } from '../../webshop/order/webshop.service';
import {
  extractAdditivesAndAllergiesKeysFromText,
  getTranslationsFromAdditivesAndAllergiesKeys,
} from '../catalogue/additives-and-allergies';
import { ItemTagHelperService } from '../catalogue/item-tag-helper.service';
import { MenuService } from './menu.service';
import { MenugroupService } from './menugroup.service';
import { getNutritionsViewModel } from '../catalogue/nutrition';
import { ProductDetailsHelperService } from '../catalogue/product-details-helper.service';
import { createProductExtras } from '../catalogue/product-extras';
import { calculateProductPrices } from '../catalogue/product-prices';
import { ProductService } from '../catalogue/product.service';

const oldTown = 4711;
const parcels = 4717;
/**
 * An item group that is listed for test users and left out for other guests.
 */
const testKitchen = 11;
const melonSalad = 20211;
const noon = new Date('2025-06-10T12:00');

const device = new StoreDevice();
const order = {
  sortiment: 'B',
  // Hands the product back unchanged, so the prices in the demo data apply. One test replaces it
  // to take them away.
  pricesOf: (product: ProductDataModel) => product,
  getWebshopSettingsDataModel: () =>
    ObjectObserverRegistry.GetObjectObserverByInjectionHelper<WebshopSettings>(
      ContentType.WebshopSettings,
      device.helper,
    ).GetObject(WebshopSettingsDMKey),
};
/**
 * NEVER emits nothing, so no registration happens during a test.
 */
const guest = { IsTestUser: false, IsRegistered: false, RegisterObserver: NEVER };

beforeAll(() => {
  // Only Date is faked here; real timers keep running, so that waiting for promises works. Two
  // tests further down fake the interval as well.
  vi.useFakeTimers({ toFake: ['Date'], now: noon });
  device.answer = demoCompanyBackend();
});
afterAll(() => vi.useRealTimers());

beforeEach(() => {
  // Changed in place, because the services get these very objects through useValue.
  Object.assign(order, { sortiment: 'B' });
  Object.assign(guest, { IsTestUser: false });
  TestBed.configureTestingModule({
    providers: [
      { provide: ObjObsInjectHelper, useValue: device.helper },
      { provide: CoreCOMService, useValue: device.helper.coreCOMService },
      { provide: CoreLogService, useValue: device.log },
      { provide: UserHelperService, useValue: guest },
      { provide: WebshopService, useValue: order },
    ],
  });
});

it('shows the parts of the menu that have something to offer', async () => {
  const service = TestBed.inject(MenugroupService);
  // Reads location, user and range at each call, so the steps below can alter them one after the
  // other on the same service.
  const ids = async (location: number | null) =>
    (await service.GetItemGroupsWithProducts(location)).map(({ id }) => id);
  const atOldTown = await ids(oldTown);
  expect(atOldTown).toEqual([1, 2, 3, 4, 5, 6, 7, 8, 9]);
  guest.IsTestUser = true;
  expect(await ids(oldTown)).toEqual([...atOldTown, testKitchen]);
  order.sortiment = 'C';
  expect(await ids(parcels)).toEqual([12]);
  // Without a location there is nothing to look up: the list is empty and the number of requests
  // stays the same.
  const { length } = device.requests;
  expect(await ids(null)).toEqual([]);
  expect(device.requests).toHaveLength(length);
  // A product without any price cannot be sold, and a group left with no such product disappears.
  // Group 12, found just before, is gone.
  const prices = vi.spyOn(order, 'pricesOf').mockReturnValue({} as ProductDataModel);
  expect(await ids(parcels)).toEqual([]);
  // The order outlives this test, so the replaced method would otherwise take the prices from the
  // next ones.
  prices.mockRestore();
});

it('lists products with their tags, and says why one cannot be ordered now', async () => {
  const service = TestBed.inject(MenuService);
  const itemTags = await TestBed.inject(ItemTagHelperService).GetProductTags();
  const [vegetarian, gluten, egg] = [1, 5, 6];
  // The last argument holds the liked tags. Pancakes carry vegetarian and egg; of egg and gluten
  // just egg matches, which makes one liked tag.
  const list = await service.GetProducts(oldTown, [18], itemTags, [egg, gluten]);
  const products = new Map(list.map((product) => [product.product_id, product]));
  const pancakes = products.get(801)!;
  // It is noon, so the hint names the next opening at 9:00. A product that can be ordered has an
  // empty hint.
  expect(pancakes).toMatchObject({ availible: false, schadule_hint: 'Wieder ab 9:00 Uhr' });
  expect(pancakes).toMatchObject({ label: 'Pancakes mit Ahornsirup', amountOfLikedTags: 1 });
  expect(pancakes.itemTags.map(({ id }) => id)).toEqual([vegetarian, egg]);
  expect(products.get(807)).toMatchObject({ availible: true, schadule_hint: '' });
});

it('leaves out what is out of season, unless it is asked for by name', async () => {
  const service = TestBed.inject(MenuService);
  // In November the salad is out of season: the list drops it, but asking for its id still finds
  // it, marked as not available.
  vi.setSystemTime('2025-11-11T12:00');
  const bowls = await service.GetProducts(oldTown, [12]);
  expect(bowls.map(({ id }) => id)).not.toContain(melonSalad);
  const [salad] = await service.GetProductsByProductIds(oldTown, [melonSalad]);
  expect(salad).toMatchObject({ id: melonSalad, availible: false });
  // The faked clock carries over to later tests, so noon has to be restored. It also shows that
  // the salad returns with its season.
  vi.setSystemTime(noon);
  expect((await service.GetProducts(oldTown, [12])).map(({ id }) => id)).toContain(melonSalad);
});

it('finds all prices, extras and allergens of the whole menu', async () => {
  const complaints = vi.spyOn(console, 'error');
  const productService = TestBed.inject(ProductService);
  const detailsHelper = TestBed.inject(ProductDetailsHelperService);
  // Two locations with four ranges each make eight menus; the const assertion keeps each pair a
  // tuple.
  const menus = [oldTown, parcels].flatMap((location) =>
    ['A', 'B', 'C', 'D'].map((range) => [location, range] as const),
  );
  // A set, as the same product can be in several menus and should count once.
  const seen = new Set<number>();
  for (const [location, range] of menus) {
    for (const product of await productService.GetProductsByFilter(location, range, () => true)) {
      const details = await detailsHelper.GetProductDetails(product);
      // Each product is calculated with three price levels and with none given.
      for (const level of [1, 2, 3, undefined]) {
        const log = TestBed.inject(CoreLogService);
        const prices = calculateProductPrices(product, true, level, 0, true, details, log);
        const groups = createProductExtras(range, details, prices);
        // The flag on the product has to agree with the groups that are really built from its
        // details.
        expect(groups.length > 0).toBe(product.hasExtras);
        expect(prices.priceWithExtras).toBeGreaterThanOrEqual(prices.price);
      }
      const { additives_de, allergens_en } = details;
      const keys = extractAdditivesAndAllergiesKeysFromText(additives_de + allergens_en);
      // The results of this call and the next are not compared with anything; they have to get
      // through without throwing or logging an error.
      getTranslationsFromAdditivesAndAllergiesKeys(keys, 'en');
      getNutritionsViewModel(details, false, true);
      seen.add(product.id);
    }
  }
  // Guards against loops that ran over empty menus, in which case nothing above would have been
  // checked.
  expect(seen.size).toBeGreaterThan(140);
  expect(complaints).not.toHaveBeenCalled();
  expect(device.log.error).not.toHaveBeenCalled();
});

it('has a list made anew when hours begin or end, not every minute', async () => {
  // Three minutes before the hours that begin at 9:00. The interval is faked too, so that minutes
  // can be advanced by hand.
  const start = new Date('2025-06-11T08:57');
  vi.useFakeTimers({ toFake: ['Date', 'setInterval', 'clearInterval'], now: start });
  let changes = 0;
  const list = TestBed.inject(MenuService)
    .ObserveChanges(oldTown)
    .subscribe(() => changes++);
  // The first refresh brings the products once more.
  await vi.waitFor(() => expect(changes).toBe(1));
  const changesAfter = async (minutes: number) => {
    for (let minute = 0; minute < minutes; minute++) {
      // One minute at a time, with a pause for the promises each tick has started; a single large
      // step would leave no room for them in between.
      vi.advanceTimersByTime(60_000);
      await settled();
    }
    return changes;
  };
  // Counted from 8:57: at 8:59 nothing new, at 9:00 the second change, and ten minutes later still
  // two.
  expect(await changesAfter(2)).toBe(1);
  expect(await changesAfter(1)).toBe(2);
  expect(await changesAfter(10)).toBe(2);
  list.unsubscribe();
});

it('says nothing of a menu that stays missing while its list is open', async () => {
  vi.useFakeTimers({ toFake: ['Date', 'setInterval', 'clearInterval'], now: noon });
  const notice = vi.fn();
  const notices = MissingContent.noticed.subscribe(notice);
  // Takes an object with a path, so it can filter the recorded requests as well as test the path
  // of a new one.
  const isMenu = ({ path }: { path: string }) => path === 'menu/GetNewProducts4';
  const { answer } = device;
  // Requests for the menu fail, and all others still get the demo answer kept above.
  device.answer = (path, body) => {
    if (isMenu({ path })) {
      throw new Error('no answer');
    }
    return answer(path, body);
  };
  // The device has recorded the requests of earlier tests too, so only the increase counts.
  const before = device.requests.filter(isMenu).length;
  const list = TestBed.inject(MenuService).ObserveChanges(4712).subscribe();
  for (let minute = 0; minute < 3; minute++) {
    await settled();
    vi.advanceTimersByTime(60_000);
  }
  await settled();
  // At least three more requests: this proves that the menu was asked for again each time, without
  // which the missing notice would mean little.
  expect(device.requests.filter(isMenu).length).toBeGreaterThan(before + 2);
  expect(notice).not.toHaveBeenCalled();
  list.unsubscribe();
  notices.unsubscribe();
  // The device is shared, so its former answers are put back.
  device.answer = answer;
});
