/*
 * Checks how single product records are fetched, merged and stored, with a simulated device
 * standing in for the network, the database and the files. Each test sets what the backend answers
 * or what is already stored, calls the service, and then looks at the result, the requests sent
 * and the documents left behind. The device keeps its state within a test, so the order of the
 * calls matters: a later read finds what an earlier one has saved.
 */
import { StoreDevice } from '../../testing/store-device';
import { CoreUtils } from '../core/utilities/core-utils';
import { SyncRequestBase, SyncSingleResponseBase } from './data-model-base';
import { ProductDetailsDataModel } from './models';
import { SingelDataModelService } from './singel-data-model-service';

class DetailsReply extends SyncSingleResponseBase<ProductDetailsDataModel> {
  product_details?: ProductDetailsDataModel;

  get model() {
    return this.product_details;
  }

  setModel(model: ProductDetailsDataModel): void {
    this.product_details = model;
  }

  DeserializeType(): void {
    this._DeserializeType(ProductDetailsDataModel);
  }
}

const call = {
  RequestData: Object.assign(new SyncRequestBase(), { id: 17 }),
  FunctionName: 'menu/GetNewProductDetails3',
  SyncSingleDataModelConstructor: DetailsReply,
};
/**
 * Without fields the reply carries no record at all, while an empty object gives a record with
 * nothing but its id.
 */
const replyAt = (request_at_ymd: number, fields?: object) => ({
  request_at_ymd,
  request_at_hms: 0,
  product_details: fields && { id: 17, ...fields },
});

let device: StoreDevice;
const get = ({ fetch = true, force = false, answerOnFailure = false } = {}) =>
  SingelDataModelService.GetDataModel(
    ProductDetailsDataModel,
    'product',
    17,
    device.helper,
    fetch,
    fetch ? call : undefined,
    force,
    answerOnFailure,
  );

beforeEach(() => {
  device = new StoreDevice();
});

it('fetches a record once and again only when forced, merging what changed', async () => {
  expect(await get({ fetch: false })).toBeUndefined();
  device.answer = () => replyAt(20240115, { details_de: 'Mit Basilikum', co2: 3 });
  expect(await get()).toBeInstanceOf(ProductDetailsDataModel);
  expect(await get()).toMatchObject({ details_de: 'Mit Basilikum' });
  expect(device.requests).toHaveLength(1);

  device.answer = () => replyAt(20240116, { details_de: 'Ohne Basilikum' });
  expect(await get({ force: true })).toMatchObject({ details_de: 'Ohne Basilikum', co2: 3 });
  // The second request asks for changes since 20240115, the date of the first reply. That answer
  // leaves out co2, so the 3 is still there only because the records are merged and not replaced.
  expect(device.requests[1].body).toEqual({
    id: 17,
    changes_since_ymd: 20240115,
    changes_since_hms: 0,
  });
  expect(device.stored('product/17')).toMatchObject({ 17: { details_de: 'Ohne Basilikum' } });
});

it('keeps asking as long as the backend has nothing to give', async () => {
  device.answer = () => replyAt(20240115);
  expect(await get()).toBeUndefined();
  expect(device.documents.size).toBe(0);
  // This document exists but lacks record 17. Asking for changes since its date could miss a
  // record that has not changed since, so the request starts at 19000101, as for an empty device.
  const empty = { last_sync_at_ymd: 20240115, last_sync_at_hms: 0, data_models: {} };
  device.documents.set('product/17', JSON.stringify(empty));
  device.answer = () => replyAt(20240116, {});
  expect(await get()).toBeDefined();
  expect(device.requests[1].body['changes_since_ymd']).toBe(19000101);
});

it('gives what is there when it may, and fails otherwise', async () => {
  // No answer is set up, so the request fails. Nothing is stored either, which leaves undefined
  // when failures are passed over.
  await expect(get()).rejects.toThrow();
  expect(await get({ answerOnFailure: true })).toBeUndefined();
  // Phones fall back to the shipped copy when their own file is missing. The forced call fails
  // offline before a request goes out and then returns that copy.
  device.client.isMobile = true;
  const shipped = {
    last_sync_at_ymd: 20230926,
    last_sync_at_hms: 0,
    data_models: { 17: { id: 17 } },
  };
  device.documents.set('assets/store/product/17.json', JSON.stringify(shipped));
  device.network.isOnline = false;
  expect(await get({ force: true, answerOnFailure: true })).toMatchObject({ id: 17 });
  await expect(get({ force: true })).rejects.toThrow('no internet');
});

it('gives a record that the device has no room for, or reports that', async () => {
  device.answer = () => replyAt(20240115, { details_de: 'Mit Basilikum' });
  device.beforeWrite = () => Promise.reject(new Error('full'));
  const record = { details_de: 'Mit Basilikum' };
  expect(await get({ answerOnFailure: true })).toMatchObject(record);
  // The failed save left nothing behind, so this call asks the backend again. The error carries
  // the record, which the caller can still use.
  await expect(get()).rejects.toMatchObject({ record });
  expect(device.log.error).toHaveBeenCalled();
});

it("merges a kiosk's many records into what is stored, without those that don't fit", async () => {
  device.answer = () => replyAt(20240115, { details_de: 'Mit Basilikum' });
  await get();
  device.documents.set(
    'product/19',
    JSON.stringify({ last_sync_at_ymd: 20240117, last_sync_at_hms: 0, data_models: {} }),
  );
  // The first reply has no record and is skipped. Product 17 gains co2 beside its stored text, 18
  // gets a new document, and 19 stays empty: its document is dated 20240117, later than the
  // reply's 20240116.
  const replies = [undefined, { id: 19 }, { id: 17, co2: 17 }, { id: 18, co2: 18 }].map((fields) =>
    CoreUtils.GetExtend(new DetailsReply(), replyAt(20240116, fields)),
  );
  // The service takes each document's name from the model's DM_Key, so the plain data must become
  // model instances first.
  replies.forEach((reply) => reply.DeserializeType());
  await SingelDataModelService.SetNewDataModels(
    ProductDetailsDataModel,
    'product',
    replies,
    device.helper,
  );
  expect(device.stored('product/17')).toMatchObject({
    17: { details_de: 'Mit Basilikum', co2: 17 },
  });
  expect(device.stored('product/18')).toMatchObject({ 18: { co2: 18 } });
  expect(device.stored('product/19')).toEqual({});
});
