/*
 * Checks which addresses the service opens and how many sheets it shows, one table row per case.
 * Each case fakes the store, `window.open` and the sheets, which all answer `true`, then makes a
 * single call and compares.
 */
import { TestBed } from '@angular/core/testing';
import { EMPTY, of } from 'rxjs';
import { CoreLogService } from '../../core/log/core-log.service';
import { ObjectObserverRegistry } from '../../store/object-observer-registry';
import { ObjObsInjectHelper } from '../../store/obj-obs-inject-helper';
import { ExternalLinksSettingsService } from './external-links-settings.service';
import { provideSheets } from '../../../testing/messages';

const jobs = 'https://brivola.example/jobs';
const own = 'https://brivola.example/own';
const notice = { url: jobs, use_legal_notice: true };
const direct = { url: jobs, use_legal_notice: false };

// The service loads its sheet when it needs it; here it is there at once.
beforeAll(() => import('../generic/confirmation-modal-dialog.component'));

// Columns: case, stored record, call arguments, windows expected, sheets expected. In the second
// row `notice` is called without arguments, so one sheet is confirmed and `jobs` opens.
it.each([
  ['the configured link', direct, [], [jobs], 0],
  ['the configured link after its notice', notice, [], [jobs], 1],
  ['no link where none is configured', undefined, [], [], 0],
  ['an own address', notice, [own], [own], 0],
  ['an own address after the notice', direct, [own, true], [own], 1],
  ['an own address without a notice to show', undefined, [own, true], [own], 0],
  ['nothing but known kinds of addresses', direct, ['javascript:alert(1)'], [], 0],
  ['what the browser held back as a link', direct, ['https://held.example/'], [], 1],
] as const)('opens %s', async (_, record, [address, withNotice], opened, sheets) => {
  const store = { ObserveChanges: EMPTY, GetObject: async () => record };
  vi.spyOn(ObjectObserverRegistry, 'GetObjectObserverByInjectionHelper').mockReturnValue(
    store as never,
  );
  const windows: string[] = [];
  vi.spyOn(window, 'open').mockImplementation((url) => {
    // Browsers return `null` for a blocked window, which makes the service offer the address in a
    // sheet.
    if (String(url).includes('held')) {
      return null;
    }
    windows.push(String(url));
    return {} as Window;
  });
  const open = vi.fn(() => ({ afterDismissed: () => of(true) }));
  TestBed.configureTestingModule({
    providers: [
      { provide: CoreLogService, useValue: { info: () => {} } },
      { provide: ObjObsInjectHelper, useValue: {} },
      provideSheets(open),
    ],
  });

  // Called before the constructor's own read has resolved, so the service has to read the store
  // within the call.
  await TestBed.inject(ExternalLinksSettingsService).RouteToExternalLinks(address, withNotice);
  // The call does not wait for its sheets, so a macrotask lets their promises settle first.
  await new Promise((resolve) => setTimeout(resolve));

  expect(windows).toEqual(opened);
  expect(open).toHaveBeenCalledTimes(sheets);
});
