/*
 * Runs the complete synchronisation against a simulated device and judges it by the requests that
 * the device records. The tests cover the limit on parallel requests, the repetition of failed
 * stores, reads by screens during a run, and a device that is offline for a while.
 * `DataSynchronizer` keeps its state in static members, which outlive a single test.
 */
import { AppEnvironmentConfig } from '../../settings/app-environment-config';
import { StoreDevice } from '../../testing/store-device';
import { ContentType } from '../core/enumerations';
import { ContentTypeHelper } from './content-types';
import { DataSynchronizer } from './data-synchronizer';
import { ObjectObserverRegistry } from './object-observer-registry';

const types = ContentTypeHelper.autoSyncAllowedContentTypes(
  AppEnvironmentConfig.producttype,
  false,
);
let device: StoreDevice;

beforeEach(() => {
  device = new StoreDevice();
  // Without a last run the next one is due, and a due run also replaces the failed types left by
  // the test before.
  DataSynchronizer.last_complete_synchronize_with_server = undefined;
});

const synchronize = (force = false) =>
  DataSynchronizer.CompleteSynchronizeWithServer(device.helper, force);
/**
 * Empties the record, so each call gives only the paths requested since the last one.
 */
const paths = () => new Set(device.requests.splice(0).map(({ path }) => path));

it('refreshes every store, a few at a time, whichever of them fail', async () => {
  let running = 0;
  let most = 0;
  device.answer = async (path) => {
    most = Math.max(most, ++running);
    // Keeps the request open for a turn of the event loop, so that parallel ones overlap and
    // `most` can see them.
    await new Promise((resolve) => setTimeout(resolve));
    running--;
    if (path.includes('Home')) {
      throw new Error('500');
    }
    return { request_at_ymd: 20240115, request_at_hms: 0 };
  };
  await synchronize();
  expect(paths().size).toBe(types.length);
  expect(most).toBe(4);
  await synchronize();
  // The interval has not passed, so only the three failed stores are asked for again.
  expect([...paths()]).toEqual(Array(3).fill(expect.stringContaining('Home')));
  await synchronize(true);
  expect(paths().size).toBe(types.length);
});

it('asks for each list once at the start, though screens read their stores meanwhile', async () => {
  device.answer = () => ({ request_at_ymd: 20240115, request_at_hms: 0, news: [], terms: [] });
  device.documents.set('news', '{"data_models":{}}');
  const read = (type: ContentType) =>
    ObjectObserverRegistry.GetObjectObserverByInjectionHelper(type, device.helper).GetAllObjects();
  await Promise.all([read(ContentType.News), read(ContentType.Term), synchronize()]);
  // Counts the raw requests, since a set of paths would hide a list that was asked for twice.
  expect(device.requests).toHaveLength(types.length);
});

it('tries again at the next occasion when nothing got through', async () => {
  await synchronize();
  paths();
  // The offline check comes before the list of failed types is taken, so the whole list is still
  // there for the run after it.
  device.network.isOnline = false;
  await synchronize();
  expect(paths().size).toBe(0);
  device.network.isOnline = true;
  await synchronize();
  expect(paths().size).toBe(types.length);
});
