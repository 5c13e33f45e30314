/*
 * Runs the service against a simulated device whose answers, network state and requests each test
 * controls. The product's change date, the date of the details and the time of the request decide
 * together whether a further request is due, so the tests move these dates by single days and
 * count the requests.
 */
import { TestBed } from '@angular/core/testing';
import { StoreDevice } from '../../../testing/store-device';
import { ProductDataModel } from '../../store/models/product';
import { ObjObsInjectHelper } from '../../store/obj-obs-inject-helper';
import { ProductDetailsHelperService } from './product-details-helper.service';

const changedAt = (change_at_ymd: number) =>
  Object.assign(new ProductDataModel(), { id: 17, change_at_ymd, change_at_hms: 0 });
const detailsOf = (id: number, change_at_ymd: number, fields = {}) => ({
  id,
  change_at_ymd,
  change_at_hms: 0,
  extras: [],
  ...fields,
});

let device: StoreDevice;
let service: ProductDetailsHelperService;
let values: Map<string, unknown>;

beforeEach(() => {
  device = new StoreDevice();
  values = new Map();
  // Only the value storage is replaced. Reading gives a clone because the service changes the
  // object it has read before writing it back; without the clone, such a change would reach the
  // map even if nothing were saved.
  Object.assign(device.helper.coreCOMService.environment, {
    valueStorage: {
      get: async (_hive: number, key: string) => structuredClone(values.get(key)),
      set: async (_hive: number, key: string, value: unknown) => void values.set(key, value),
    },
  });
  TestBed.configureTestingModule({
    providers: [{ provide: ObjObsInjectHelper, useValue: device.helper }],
  });
  service = TestBed.inject(ProductDetailsHelperService);
});

/**
 * The time of the request counts as the last sync, which the freshness check and the next download
 * of changes compare with or start from.
 */
const answerAt = (request_at_ymd: number, product_details: unknown) => {
  device.answer = () => ({ request_at_ymd, request_at_hms: 0, product_details });
};

it('asks once for everybody who asks at the same time', async () => {
  const extras = [{ id: 1, q: 5 }];
  answerAt(20250602, detailsOf(17, 20250601, { extras, extramode: { q: 2 } }));
  // The second call starts while the first is still loading, so it gets the same promise and the
  // same object.
  const [details, same] = await Promise.all(
    [1, 2].map(() => service.GetProductDetails(changedAt(20250601))),
  );
  expect(same).toBe(details);
  // The bits of q stand for questions: 5 is binary 101, so questions 1 and 3 are set and 2 is not.
  expect([1, 2, 3].map((q) => details.extras[0].getQ(q))).toEqual([true, false, true]);
  expect(details.extramode?.getForceMode(2)).toBe(true);
  // Loading is over, so this call checks the stored record: its date equals the product's, which
  // is not older, and no request follows.
  await service.GetProductDetails(changedAt(20250601));
  expect(device.requests).toHaveLength(1);
});

it('asks again when the product changed, and only once when its details did not', async () => {
  answerAt(20250602, detailsOf(17, 20250601, { co2: 1 }));
  await service.GetProductDetails(changedAt(20250601));
  answerAt(20250604, detailsOf(17, 20250603, { co2: 2 }));
  expect(await service.GetProductDetails(changedAt(20250603))).toMatchObject({ co2: 2 });

  // The stored details are from the 3rd and were synced on the 4th, both before the 5th, so the
  // service asks. The null answer keeps the record but moves the sync to the 6th, which is why the
  // same product needs no network afterwards.
  answerAt(20250606, null);
  expect(await service.GetProductDetails(changedAt(20250605))).toMatchObject({ co2: 2 });
  device.network.isOnline = false;
  expect(await service.GetProductDetails(changedAt(20250605))).toMatchObject({ co2: 2 });
  expect(device.requests).toHaveLength(3);
  // The 7th is later than that sync, so a request is due again, and it fails offline.
  await expect(service.GetProductDetails(changedAt(20250607))).rejects.toThrow();
});

it('leaves a kiosk what it has', async () => {
  device.network.isOnline = false;
  expect(await service.GetProductDetails(changedAt(20250601), true)).toBeUndefined();
  await expect(service.GetProductDetails(changedAt(20250601))).rejects.toThrow();
  device.network.isOnline = true;
  answerAt(20250602, null);
  expect(await service.GetProductDetails(changedAt(20250601), true)).toBeNull();
  // Starts the count afresh: the null answer above left nothing stored, so the next call has to
  // ask, and the one after it does not, although the product is newer.
  device.requests.length = 0;
  answerAt(20250602, detailsOf(17, 20250601));
  await service.GetProductDetails(changedAt(20250601), true);
  expect(await service.GetProductDetails(changedAt(20250610), true)).toMatchObject({ id: 17 });
  expect(device.requests).toHaveLength(1);
});

it("fetches all of a location's details, then what changed, or everything for other ranges", async () => {
  answerAt(20250602, [detailsOf(17, 20250601), detailsOf(18, 20250601)]);
  await service.GetAllProductDetails(4711, ['D', 'A', 'D']);
  expect(device.stored('product/18')).toMatchObject({ 18: { id: 18 } });
  await service.GetAllProductDetails(4711, ['A', 'D']);
  await service.GetAllProductDetails(4711, ['A']);
  await service.GetAllProductDetails(4712, ['A']);
  const since = (tes_cus_nr: number, sortiments: string[], changes_since_ymd: number) => ({
    body: { tes_cus_nr, sortiments, changes_since_ymd, changes_since_hms: 0 },
  });
  // Ranges are sorted and freed of duplicates before they are compared, so D, A, D equals A, D and
  // continues from the last request. Other ranges or another location start from the earliest
  // date.
  expect(device.requests).toMatchObject([
    since(4711, ['A', 'D'], 19000101),
    since(4711, ['A', 'D'], 20250602),
    since(4711, ['A'], 19000101),
    since(4712, ['A'], 19000101),
  ]);
});

it('asks for the same changes again when they could not be fetched', async () => {
  await expect(service.GetAllProductDetails(4711, ['A'])).rejects.toThrow('no answer');
  // The time of a download is saved only after an answer, so a failure can't skip changes.
  expect(values.size).toBe(0);
});
