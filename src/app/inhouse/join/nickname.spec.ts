/*
 * Runs names through the real nickname control, with stubbed settings and log, and compares the
 * keys of the errors it ends up with.
 */
import { TestBed } from '@angular/core/testing';
import { CoreLogService } from '../../core/log/core-log.service';
import { OrderSettings } from '../../webshop/order/order-settings';
import { injectNicknameControl } from './nickname';

async function faultsOf(name: string, getWebshopSettings: () => Promise<object>) {
  TestBed.configureTestingModule({
    providers: [
      { provide: OrderSettings, useValue: { getWebshopSettings } },
      { provide: CoreLogService, useValue: { error: () => undefined } },
    ],
  });
  const control = TestBed.runInInjectionContext(injectNicknameControl);
  control.setValue(name);
  // The blacklist is checked asynchronously; read earlier, `errors` would still be null.
  await vi.waitUntil(() => !control.pending, { interval: 1 });
  return Object.keys(control.errors ?? {});
}

it.each([
  ['Jörg 2', []],
  ['', ['required']],
  ['M!', ['minlength', 'pattern']],
  ['Mia-Lou', ['pattern']],
  ['Zoë', ['pattern']],
  ['a'.repeat(30), []],
  ['a'.repeat(31), ['maxlength']],
  ['   ', ['forbiddenName']],
  [' der cHEF ', ['forbiddenName']],
  ['Großboß', ['forbiddenName']],
])('the name "%s" breaks %j', async (name, faults) => {
  // Entries are trimmed and put in capitals, and blank ones dropped, since an empty word is found
  // in every name. "Großboß" becomes "GROSSBOSS", which contains "BOSS".
  const settings = { name_blacklist: [' Chef', '  ', 'BOSS'] };
  expect(await faultsOf(name, async () => settings)).toEqual(faults);
});

// "Chef" would be refused if the list above were readable.
it('lets a name pass when the list cannot be read', async () => {
  expect(await faultsOf('Chef', () => Promise.reject(new Error('no settings')))).toEqual([]);
});
