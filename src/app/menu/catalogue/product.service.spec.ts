/*
 * Runs the real product service against a simulated device whose backend answers from `replies`.
 * Each test starts with the settings and the stock already taken; it then edits a reply, triggers
 * a refresh or lets time pass, and checks the lookups, the requests that went out or the changes
 * that were heard. Replies after the first may be partial: records and fields they leave out keep
 * their stored values, and several expectations rest on that.
 */
import { TestBed } from '@angular/core/testing';
import { settled } from '../../../testing/settled';
import { StoreDevice } from '../../../testing/store-device';
import { CoreLogService } from '../../core/log/core-log.service';
import { ObjObsInjectHelper } from '../../store/obj-obs-inject-helper';
import { ObjectObserverRegistry } from '../../store/object-observer-registry';
import { ContentType } from '../../core/enumerations';
import { ProductService } from './product.service';

const product = (id: number, product_id: number, fields = {}) => ({
  id,
  product_id,
  saleable: true,
  ...fields,
});

let device: StoreDevice;
let service: ProductService;
let request_at_hms: number;
/**
 * By request path. It is read when a request is answered, so an edit shows only after the next
 * refresh.
 */
let replies: Record<string, object>;

/** The backend answers each store with its list, always a second later. */
const changed = (fields: Partial<typeof replies>) => Object.assign(replies, fields);
const refresh = (type: ContentType) =>
  ObjectObserverRegistry.GetObjectObserverByInjectionHelper(
    type,
    device.helper,
  ).RefreshObjectsFromServer();
const asked = (path: string) => device.requests.filter((request) => request.path === path);

/**
 * Collects both kinds of announcement in one list, so that a test can check their order as well as
 * their number.
 */
function follow() {
  const heard: string[] = [];
  service.ProductChanges.subscribe(() => heard.push('products'));
  service.MenuSettingsChangedChanges.subscribe(() => heard.push('settings'));
  return heard;
}

afterEach(() => vi.useRealTimers());

/**
 * Creating the service already starts loading the settings and the stock; `settled` lets that
 * finish, so that tests begin with known locations and ranges. Needs `device` to be set up first.
 */
function start(): Promise<void> {
  TestBed.configureTestingModule({
    providers: [
      { provide: ObjObsInjectHelper, useValue: device.helper },
      { provide: CoreLogService, useValue: device.log },
    ],
  });
  service = TestBed.inject(ProductService);
  return settled();
}

beforeEach(async () => {
  request_at_hms = 100000;
  replies = {
    'menu/GetNewMenuSettings2': { settings: [{ id: 0, locations: [501, 502] }] },
    'webshop/GetNewWebshopSettings2': {
      settings: [{ id: 0, ordertypes: [{ id: 1, sortiment: 'A' }] }],
    },
    'menu/GetNewProducts4': { products: [product(2, 900), product(1, 900), product(3, 901)] },
    'webshop/GetNewArticleAvailabilities': {
      article_availability: [
        {
          id: 1,
          location: 501,
          product_ids: '900|901|902',
          product_ids_count: '3|2|-1',
          product_ids_blacklist: '903',
        },
        {
          id: 2,
          location: 502,
          product_ids: '900|901',
          product_ids_count: '3',
          product_ids_blacklist: '',
        },
      ],
    },
  };
  device = new StoreDevice();
  // Each answer carries a later stamp than the one before. A path without an entry gets the stamp
  // alone.
  device.answer = (path) => ({
    request_at_ymd: 20250610,
    request_at_hms: request_at_hms++,
    ...replies[path],
  });
  await start();
});

// The key ignores the case of the range, so both spellings share one store and one request.
// Looking for the unknown id 4 does not ask the backend again.
it('keeps one store for each location and range, however the range is written', async () => {
  expect(service.GetProductObsServ(501, 'a')).toBe(service.GetProductObsServ(501, 'A'));
  expect(await service.GetProduct(501, 'a', 3)).toMatchObject({ product_id: 901 });
  expect(await service.GetProduct(501, 'A', 4)).toBeUndefined();
  expect(asked('menu/GetNewProducts4')).toMatchObject([
    { body: { tes_cus_nr: 501, sortiment: 'A' } },
  ]);
});

it('finds products by their number at the point of sale, also new ones', async () => {
  const ids = async (posId: number) =>
    (await service.GetProductsByPosId(501, 'A', posId)).map(({ id }) => id);
  expect(await ids(900)).toEqual([1, 2]);
  // Product 1 moves from 900 to 905 and product 4 is new, while product 2 is not mentioned and
  // stays. The first lookup has already built the index by number; unless the refresh discards it,
  // 900 would still lead to 1 and 2.
  changed({ 'menu/GetNewProducts4': { products: [product(4, 904), product(1, 905)] } });
  await service.RefreshLocationProductData(501, 'A');
  expect([await ids(900), await ids(904), await ids(906)]).toEqual([[2], [4], []]);
});

// The two -1 differ in origin: for 902 it is the count that was sent, for 903 it is the fallback,
// since that number is only on the blacklist. Location 503 has no record at all.
it('knows what a location has left', () => {
  const counts = [900, 901, 902, 903].map((id) => service.getProductAvailabilityCount(501, id));
  expect(counts).toEqual([3, 2, -1, -1]);
  expect(service.isProductAvailabilityBlacklisted(501, 903)).toBe(true);
  expect(service.isProductAvailabilityBlacklisted(501, 900)).toBe(false);
  // Two numbers and one count do not go together.
  expect(service.getProductAvailabilityCount(502, 900)).toBe(-1);
  expect(service.getProductAvailabilityCount(503, 900)).toBe(-1);
});

it('asks again for what is left every five minutes', async () => {
  vi.useFakeTimers({ toFake: ['Date', 'setInterval', 'clearInterval'] });
  // The service from `beforeEach` began its interval on the real clock, which the fake one cannot
  // advance. A second service has to be created once the timers are faked.
  TestBed.resetTestingModule();
  await start();
  expect(service.getProductAvailabilityCount(501, 901)).toBe(2);
  // Only the counts are sent, now two for the three stored numbers 900, 901 and 902. They no
  // longer pair up, so 901 falls from 2 to unknown, while the blacklist from the first answer
  // still holds 903.
  changed({
    'webshop/GetNewArticleAvailabilities': {
      article_availability: [{ id: 1, product_ids_count: '3|2' }],
    },
  });
  vi.advanceTimersByTime(300_000);
  await settled();
  expect(service.getProductAvailabilityCount(501, 901)).toBe(-1);
  expect(service.isProductAvailabilityBlacklisted(501, 903)).toBe(true);
});

it('keeps the menu that is looked at up to date, at most every five minutes', async () => {
  vi.useFakeTimers({ toFake: ['Date', 'setInterval', 'clearInterval'] });
  const isHidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(false);
  // Sets the visibility before the time passes, so that intervals ending meanwhile already meet
  // it, and announces it afterwards. Returns the total of product requests so far.
  const minutesLater = async (minutes: number, hidden: boolean) => {
    isHidden.mockReturnValue(hidden);
    vi.advanceTimersByTime(minutes * 60_000);
    document.dispatchEvent(new Event('visibilitychange'));
    await settled();
    return asked('menu/GetNewProducts4').length;
  };
  // The first request, for a menu that nobody watches. Subscribing to 501 makes the second; from
  // then on the total grows by one at a time, so 502 is not refreshed along with it.
  await service.GetProduct(502, 'A', 1);
  const screen = service.ProductChangesOf(501, 'A').subscribe();
  vi.advanceTimersByTime(1);
  expect(await minutesLater(0, false)).toBe(2);
  expect(await minutesLater(3, false)).toBe(2);
  changed({ 'menu/GetNewProducts4': { products: [product(1, 900, { price: 9 })] } });
  expect(await minutesLater(2, false)).toBe(3);
  expect(await service.GetProduct(501, 'A', 1)).toMatchObject({ price: 9 });
  // Ten hours out of sight cost no request; coming back into view costs one at once. After
  // unsubscribing, even a visible page asks no more.
  expect(await minutesLater(600, true)).toBe(3);
  expect(await minutesLater(0, false)).toBe(4);
  screen.unsubscribe();
  expect(await minutesLater(600, false)).toBe(4);
  isHidden.mockRestore();
});

it('drops the stores of a location that leaves the menu, and all when the ranges change', async () => {
  const stores = () => [501, 502].map((location) => service.GetProductObsServ(location, 'A'));
  const [first, second] = stores();
  const heard = follow();
  // The locations are left out and so stay 501 and 502. Nothing is dropped, and only the settings
  // are announced.
  changed({ 'menu/GetNewMenuSettings2': { settings: [{ id: 0, sort_type: 1 }] } });
  await refresh(ContentType.MenuSettings);
  await settled();
  expect(heard.splice(0)).toEqual(['settings']);
  expect(stores()).toEqual([first, second]);

  changed({ 'menu/GetNewMenuSettings2': { settings: [{ id: 0, locations: [501] }] } });
  await refresh(ContentType.MenuSettings);
  await settled();
  expect(heard.splice(0)).toEqual(['settings', 'products']);
  expect(service.GetProductObsServ(501, 'A')).toBe(first);
  expect(service.GetProductObsServ(502, 'A')).not.toBe(second);

  changed({
    'webshop/GetNewWebshopSettings2': {
      settings: [{ id: 0, ordertypes: [{ id: 1, sortiment: 'B' }] }],
    },
  });
  await refresh(ContentType.WebshopSettings);
  await settled();
  expect(heard.splice(0)).toEqual(['settings', 'products']);
  expect(service.GetProductObsServ(501, 'A')).not.toBe(first);
  // The dropped store still works for whoever holds it, but the service has unsubscribed, so its
  // refresh is not announced.
  await first.RefreshObjectsFromServer();
  expect(heard).toEqual([]);
});

// Another location and another range have other keys and are filtered out. The two refreshes of
// 501 fall within one settling time of 200 ms, so waiting 250 ms is enough to see a single
// emission.
it('tells whoever shows a menu about that menu only, once for a burst of changes', async () => {
  await service.GetProduct(501, 'A', 1);
  await settled();
  // Faked only after the first load has settled, so that its own announcement cannot reach the
  // subscriber below.
  vi.useFakeTimers();
  const shown = vi.fn();
  service.ProductChangesOf(501, 'a').subscribe(shown);
  await service.RefreshLocationProductData(502, 'A');
  await service.RefreshLocationProductData(501, 'B');
  await vi.advanceTimersByTimeAsync(250);
  expect(shown).not.toHaveBeenCalled();
  await service.RefreshLocationProductData(501, 'A');
  await service.RefreshLocationProductData(501, 'A');
  await vi.advanceTimersByTimeAsync(250);
  expect(shown).toHaveBeenCalledTimes(1);
});
