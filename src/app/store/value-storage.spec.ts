/*
 * Runs `ValueStorage` against a simulated device shared by the tabs of a test. `openTab` builds a
 * storage of its own over that device, so calling it again acts as another page or a later start
 * of the app. The tests disturb the device through `beforeWrite`, `documents` or `isUnusable`,
 * then check both what a storage returns and what the device holds. Since a tab writes all its
 * values together, many cases ask whether a write could replace something that the tab has not
 * read or heard of.
 */
import { createEnvironmentInjector, EnvironmentInjector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { StoreDevice } from '../../testing/store-device';
import { ContentType } from '../core/enumerations';
import { ObjObsInjectHelper } from './obj-obs-inject-helper';
import { ObjectObserverRegistry } from './object-observer-registry';
import { ValueStorage } from './value-storage';

let device: StoreDevice;
let storage: ValueStorage;

/** Another page of the same browser. */
function openTab(): ValueStorage {
  void ObjectObserverRegistry.ReleaseObjectObserver(ContentType.Local_ValueStorage);
  // Providing `ValueStorage` in this child injector gives every call a new instance with empty
  // maps; the device's helper stays shared.
  const providers = [{ provide: ObjObsInjectHelper, useValue: device.helper }, ValueStorage];
  return createEnvironmentInjector(providers, TestBed.inject(EnvironmentInjector)).get(
    ValueStorage,
  );
}

beforeEach(() => {
  device = new StoreDevice();
  storage = openTab();
});

it('keeps copies of values, and the key alone once a value is removed', async () => {
  expect(await storage.get(0, 'gtc')).toBeUndefined();
  const choice = { location: 4711 };
  await storage.set(0, 'choice', choice);
  // The object that was stored and the one that was read are both changed; 4711 must survive
  // either.
  choice.location = 1;
  (await storage.get<typeof choice>(0, 'choice'))!.location = 2;
  expect(await storage.get(0, 'choice')).toEqual({ location: 4711 });
  await storage.remove(0, 'choice');
  expect(await storage.get(0, 'choice')).toBeUndefined();
  // `remove` writes a record without a value, and JSON leaves out undefined members. The key stays
  // behind.
  expect(device.documents.get('local_value_storage')).toContain(
    '"data_models":{"choice":{"DM_iPE":1,"key":"choice"}}',
  );
});

it('starts anew when the stored document is torn', async () => {
  // The text ends inside a member name and cannot be parsed. Unlike a failed read, this must not
  // hold back the next write.
  device.documents.set('local_value_storage', '{"last_sync_at_ymd":19000101,"data_mod');
  await storage.set(0, 'gtc', true);
  expect(await storage.get(0, 'gtc')).toBe(true);
});

const phoneFile = 'data/store/local_value_storage.json';
/** Earlier versions of the app had nothing but the one file. */
const forgetCopy = () => device.documents.delete('data/store/local_value_storage.copy.json');

it.each([
  ['a write that was cut off', () => device.documents.set(phoneFile, '')],
  [
    'a write into a full storage',
    async () => {
      // The case above leaves the copy in place. Without it, the main file alone can still hold
      // the customer.
      forgetCopy();
      device.beforeWrite = () => Promise.reject(new Error('full'));
      await expect(openTab().set(0, 'gtc', false)).rejects.toThrow('full');
      device.beforeWrite = async () => {};
    },
  ],
  [
    'a failure to read them',
    () => {
      forgetCopy();
      // One call throws and later ones work again. A storage that starts tries up to five times,
      // 300 ms apart.
      vi.spyOn(device.documents, 'get').mockImplementationOnce(() => {
        throw new Error('unreadable');
      });
    },
  ],
])('a phone keeps its values after %s', async (_, interrupt) => {
  device.client.isMobile = true;
  await storage.set(0, 'quendoAuthData', 'customer');
  await interrupt();
  // This tab has read nothing yet. If its read came back empty, writing its values would drop
  // `quendoAuthData`.
  await openTab().set(0, 'gtc', true);
  expect(device.stored(phoneFile)).toMatchObject({
    quendoAuthData: { value: 'customer' },
    gtc: { value: true },
  });
});

it.each([false, true])('never replaces what could not be read, phone: %s', async (isMobile) => {
  device.client.isMobile = isMobile;
  const stored = () => device.stored(isMobile ? phoneFile : 'local_value_storage');
  await storage.set(0, 'quendoAuthData', 'customer');
  await storage.set(0, 'languageChoice', 'de');
  await storage.set(0, 'quendoDeviceToken', 'first');
  // Fails until `mockRestore`. The first call of the new tab thus makes five attempts with four
  // pauses, about 1.2 seconds, and later calls try once each.
  const reading = vi.spyOn(device.documents, 'get').mockImplementation(() => {
    throw new Error('unreadable');
  });
  const later = openTab();
  const news: string[][] = [];
  later.ObserveOtherTabs.subscribe((keys) => news.push(keys));
  // Both calls resolve without touching the device: their records go into `waiting`.
  await later.set(0, 'languageChoice', 'en');
  await later.set(0, 'quendoDeviceToken', 'second');
  expect(await later.get(0, 'languageChoice')).toBe('en');
  // This key is not among the waiting ones, so the store is asked and its error reaches the caller
  // instead of a false undefined.
  await expect(later.get(0, 'quendoAuthData')).rejects.toThrow('unreadable');

  reading.mockRestore();
  expect(stored()).toMatchObject({ languageChoice: { value: 'de' } });
  // This call reads successfully, and that read writes the waiting values before it returns. The
  // language becomes 'en', but the waiting token is dropped because the device already has
  // 'first'.
  expect(await later.get(0, 'quendoAuthData')).toBe('customer');
  expect(stored()).toMatchObject({
    quendoAuthData: { value: 'customer' },
    languageChoice: { value: 'en' },
    quendoDeviceToken: { value: 'first' },
  });
  // 'languageChoice' is missing because this tab set it itself. The token counts as news since the
  // stored one won.
  expect(news).toEqual([['quendoAuthData', 'quendoDeviceToken']]);
});

it('clears everything but what belongs to the installation', async () => {
  await storage.set(0, 'storeVersion', 8);
  await storage.set(0, 'gtc', true);
  // An awkward key, since a plain object would take it for its prototype. Its null also counts as
  // a value, as only undefined means removed.
  await storage.set(0, '__proto__', null);
  const changes: unknown[] = [];
  storage.ObserveChanges.subscribe((change) => changes.push(change));
  await storage.removeAll(0);
  // Nothing is left to clear but the lasting key, so no second list of changes may be emitted.
  await storage.removeAll(0);
  expect(await storage.get(0, 'storeVersion')).toBe(8);
  expect(changes).toEqual([
    [
      { hive: 0, key: 'gtc' },
      { hive: 0, key: '__proto__' },
    ],
  ]);
});

it('never brings back what another tab has changed', async () => {
  const other = openTab();
  await other.set(0, 'quendoAuthData', 'nobody');
  await storage.set(0, 'quendoAuthData', 'customer');
  // The message between the tabs arrives asynchronously. Until then `other` still holds 'nobody'.
  await vi.waitFor(async () => expect(await other.get(0, 'quendoAuthData')).toBe('customer'));
  // Writes everything `other` knows, which would put 'nobody' back had it missed the message.
  await other.set(0, 'layoutClass', 'large');
  expect(await openTab().get(0, 'quendoAuthData')).toBe('customer');
});

/** Safari shows a page again that it has kept. */
const comeBack = () =>
  window.dispatchEvent(new PageTransitionEvent('pageshow', { persisted: true }));

it('a page that comes back takes over what others have stored, and adds to it', async () => {
  await storage.set(0, 'basket', 'old');
  await storage.set(0, 'gtc', true);
  const text = device.documents.get('local_value_storage')!;
  // Changing the text directly sends no message, so `storage` goes on believing 'old', like a page
  // that was kept while others wrote.
  device.documents.set('local_value_storage', text.replace('"old"', '"new"'));
  const news: string[][] = [];
  storage.ObserveOtherTabs.subscribe((keys) => news.push(keys));

  // The handler sets `reading` at once, so the `set` that follows waits until the stored values
  // have been taken over.
  comeBack();
  await storage.set(0, 'layoutClass', 'large');
  expect(await storage.get(0, 'basket')).toBe('new');
  expect(device.stored('local_value_storage')).toMatchObject({
    basket: { value: 'new' },
    layoutClass: { value: 'large' },
  });
  // 'gtc' is unchanged and 'layoutClass' is this page's own, so neither is reported.
  expect(news).toEqual([['basket']]);
});

it('a write that was cut off when the page was left is repeated, unless the value has changed since', async () => {
  await storage.set(0, 'seat', 1);
  await storage.set(0, 'basket', 'old');
  const text = device.documents.get('local_value_storage')!;
  device.beforeWrite = () => Promise.reject(new Error('dropped'));
  await expect(storage.set(0, 'seat', 2)).rejects.toThrow('dropped');
  await expect(storage.set(0, 'basket', 'late')).rejects.toThrow('dropped');
  device.beforeWrite = async () => {};
  device.documents.set('local_value_storage', text.replace('"old"', '"new"'));

  // The device now holds seat 1 and basket 'new'. Seat 1 is what the refused write was to replace,
  // so 2 is written again; the basket is no longer 'old', so 'late' is given up.
  comeBack();
  expect(await storage.get(0, 'basket')).toBe('new');
  expect(await storage.get(0, 'seat')).toBe(2);
  expect(device.stored('local_value_storage')).toMatchObject({
    seat: { value: 2 },
    basket: { value: 'new' },
  });
});

it('what others have removed since does not come back with a write that was cut off', async () => {
  await storage.set(0, 'sentOrders', 1);
  await storage.set(0, 'basket', 'former');
  await storage.remove(0, 'basket');
  const text = device.documents.get('local_value_storage')!;
  device.beforeWrite = () => Promise.reject(new Error('dropped'));
  await expect(storage.set(0, 'basket', 'sent')).rejects.toThrow('dropped');
  device.beforeWrite = async () => {};
  // The stored basket still equals what the refused write was to replace, which alone would allow
  // a repeat. The changed `sentOrders` shows that others have written, so an absent basket counts
  // as removed by them.
  device.documents.set('local_value_storage', text.replace('"value":1', '"value":2'));

  comeBack();
  expect(await storage.get(0, 'basket')).toBeUndefined();
  expect(await storage.get(0, 'sentOrders')).toBe(2);
});

it.each([
  ['stores nothing', () => (device.database.isUnusable = true)],
  ['refuses a value', () => (device.beforeWrite = () => Promise.reject(new Error('full')))],
])('a page keeps its values however often it comes back where the browser %s', async (_, begin) => {
  // The fault lasts for the whole test, so no return can bring the value onto the device.
  begin();
  await storage.set(0, 'basket', 'only here').catch(() => undefined);
  // More than one return, because the first must not use up the record that the next one needs.
  for (const _return of [1, 2, 3]) {
    comeBack();
    expect(await storage.get(0, 'basket')).toBe('only here');
  }
});

it('names the key of a failed value in the log, never the value', async () => {
  device.beforeWrite = () => Promise.reject(new Error('quota'));
  await expect(storage.set(0, 'quendoAuthData', { refresh_token: 'secret' })).rejects.toThrow();
  const log = JSON.stringify(device.log.error.mock.calls);
  expect(log).toContain('quendoAuthData');
  expect(log).not.toContain('secret');
  // The hive is checked before any work, so the refusing device is not reached and the last entry
  // names just the hive.
  await expect(storage.set(1, 'gtc', true)).rejects.toThrow();
  expect(device.log.error).toHaveBeenLastCalledWith('comEnvironmentStorage set', 'Unknown hive', 1);
});
