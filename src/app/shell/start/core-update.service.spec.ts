/*
 * Drives the version check with fake time, a mocked backend call and a map in place of the device
 * storage. Each test builds its service with setUp, then counts the backend calls or looks at what
 * was logged and stored. The mock, the map and the console spy are shared, so they are reset
 * before each test.
 */
import { TestBed } from '@angular/core/testing';
import { AppSettings } from '../../../settings/app-settings';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { ObjObsInjectHelper } from '../../store/obj-obs-inject-helper';
import { CoreUpdateService } from './core-update.service';

const current = { version: AppSettings.version, force: false, notify: true };
const newer = { version: '99.0', force: false, notify: true };
const required = { ...newer, force: true };

const GetNewVersion = vi.fn();
const stored = new Map<string, unknown>();
const valueStorage = {
  get: async (_hive: number, key: string) => stored.get(key),
  set: async (_hive: number, key: string, value: unknown) => void stored.set(key, value),
};
let errors: ReturnType<typeof vi.spyOn>;

function setUp({ isMobile = true, isOnline = true } = {}): CoreUpdateService {
  const environment = { client: { isMobile }, networkInformation: { isOnline }, valueStorage };
  TestBed.configureTestingModule({
    providers: [
      { provide: CoreCOMService, useValue: { environment } },
      { provide: ObjObsInjectHelper, useValue: { quendoServer: { Api: { GetNewVersion } } } },
    ],
  });
  return TestBed.inject(CoreUpdateService);
}

beforeEach(() => {
  // Fake timers also replace Date, so moving the clock on moves the Date.now() that the interval
  // is measured with.
  vi.useFakeTimers();
  GetNewVersion.mockReset().mockResolvedValue(current);
  stored.clear();
  errors = vi.spyOn(console, 'error').mockImplementation(() => undefined);
});
afterEach(() => {
  vi.useRealTimers();
  errors.mockRestore();
});

// The rows for 719 and 720 minutes pin the limit: at exactly 720 a check is due again. In the last
// row even force sends no second request, because a required version ends further checks.
it.each([
  ['719 minutes later', 719, false, current, 1],
  ['720 minutes later', 720, false, current, 2],
  ['at once when forced', 0, true, current, 2],
  ['never again once this version is out of use', 2000, true, required, 1],
])('the backend is asked for the version %s', async (_, minutes, force, answer, requests) => {
  GetNewVersion.mockResolvedValue(answer);
  const service = setUp();
  await service.check();
  vi.advanceTimersByTime(minutes * 60_000);
  await service.check(force);
  expect(GetNewVersion).toHaveBeenCalledTimes(requests);
});

it('without an answer the last one counts, and the next check asks again', async () => {
  stored.set('versionData', newer);
  // Only the first request fails; the second gets the default answer, which equals the running
  // version and replaces the stored one.
  GetNewVersion.mockRejectedValueOnce(new Error('lost'));
  const service = setUp();
  await service.check();
  expect(errors.mock.calls.flat().join()).toContain('existst a new version');
  expect(service.has_checked).toBe(false);
  await service.check();
  expect(service.has_checked).toBe(true);
  expect(stored.get('versionData')).toEqual(current);
});

it('browsers always load the current version', async () => {
  await setUp({ isMobile: false }).check(true);
  expect(GetNewVersion).not.toHaveBeenCalled();
});
