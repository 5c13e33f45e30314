/*
 * Tests the consent banner and the cookie sheet against a storage kept in a map. `stored` is what
 * an earlier visit left behind, `full` makes writing fail, and the spies on `pixel` tell whether
 * the pixel was loaded or removed. A test fills `stored`, renders the component, taps a button by
 * its German label and then looks at the storage, the page and the spies. The company's settings
 * are shared as well, so they are set before each test and emptied after it.
 */
import { CdkTrapFocus } from '@angular/cdk/a11y';
import { TestBed } from '@angular/core/testing';
import { MatBottomSheetRef } from '@angular/material/bottom-sheet';
import { BehaviorSubject } from 'rxjs';
import { AppIdentity } from '../../../settings/company';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { IconCacheService } from '../../core/icons/icon-cache.service';
import { CoreLogService } from '../../core/log/core-log.service';
import { CommunicationData } from '../../store/user/communication-data.service';
import { BottomSheetHelperService } from '../sheet/bottom-sheet-helper.service';
import { CookiebannerComponent } from './cookiebanner.component';
import { CookiePolicyComponent } from './cookie-policy.component';
import { CookiePolicyService } from './cookie-policy.service';
import { MetaPixelService } from './meta-pixel.service';
import { TermService } from '../terms/term.service';

const stored = new Map<string, unknown>();
const pixel = { load: vi.fn(), remove: vi.fn() };
const sheetRef = { dismiss: vi.fn() };
const policy = {
  IsAdyenActive: vi.fn(async () => true),
  IsWalleeActive: vi.fn(async () => true),
  // Read at each call, so a test can switch the pixel off by emptying the setting.
  IsMetaActive: () => AppIdentity.meta_pixel !== '',
};
/**
 * While true, writing throws, but reading and removing still work.
 */
let full: boolean;

const valueStorage = {
  // The first argument is ignored, so a key means the same entry whatever is passed there.
  get: async (_: number, key: string) => stored.get(key),
  set: async (_: number, key: string, value: unknown) => {
    if (full) {
      throw new Error('no space left');
    }
    stored.set(key, value);
  },
  remove: async (_: number, key: string) => void stored.delete(key),
};

beforeEach(() => {
  full = false;
  stored.clear();
  // Forgets the recorded calls but keeps the implementations, so both payment checks still answer
  // true.
  vi.clearAllMocks();
  AppIdentity.meta_pixel = '4711';
  // Nothing can take the focus without a layout.
  TestBed.overrideComponent(CookiebannerComponent, { remove: { imports: [CdkTrapFocus] } });
  // A component's own providers win over those of the test module, so the policy is replaced here.
  TestBed.overrideComponent(CookiePolicyComponent, {
    set: { providers: [{ provide: CookiePolicyService, useValue: policy }] },
  });
  TestBed.configureTestingModule({
    providers: [
      { provide: CoreCOMService, useValue: { environment: { valueStorage } } },
      { provide: CoreLogService, useValue: { error: () => {} } },
      {
        provide: IconCacheService,
        useValue: { getSVG: async () => document.createElement('svg') },
      },
      {
        provide: CommunicationData,
        useValue: { LanguageChoice: () => new BehaviorSubject('de') },
      },
      { provide: BottomSheetHelperService, useValue: {} },
      { provide: MetaPixelService, useValue: pixel },
      { provide: MatBottomSheetRef, useValue: sheetRef },
      { provide: TermService, useValue: { GetImpressumTermViewModel: async () => [] } },
    ],
  });
});
// `AppIdentity` is a module's object that TestBed does not reset.
afterEach(() => {
  AppIdentity.meta_pixel = '';
});

async function tap(element: HTMLElement, text: string): Promise<void> {
  const buttons = [...element.querySelectorAll('button')];
  // The whole label has to match after trimming. If no button has it, the call on undefined fails
  // the test.
  buttons.find((button) => button.textContent?.trim() === text)!.click();
  // A timer fires after the pending promise steps, so the handler's storage calls are through by
  // then.
  await new Promise((resolve) => setTimeout(resolve));
}

describe('the banner', () => {
  async function visit(values: Record<string, unknown> = {}): Promise<HTMLElement> {
    // Must come before the component is created, which reads the storage as it starts.
    Object.entries(values).forEach(([key, value]) => stored.set(key, value));
    const banner = TestBed.createComponent(CookiebannerComponent);
    banner.autoDetectChanges();
    await new Promise((resolve) => setTimeout(resolve));
    await banner.whenStable();
    return banner.nativeElement;
  }
  const isShown = (element: HTMLElement) => element.querySelector('[role=dialog]') !== null;

  // The columns after the values: whether the banner asks, then the calls of `load` and `remove`.
  // The number 1.1 counts as consent, while 1 and the text '1.1' do not. With consent, a missing
  // answer about the pixel is treated like a no; while the banner asks, the pixel is left alone.
  it.each([
    ['nothing', {}, true, 0, 0],
    ['consent', { cookieConsent: 1.1 }, false, 0, 1],
    ['consent with pixel', { cookieConsent: 1.1, cookieConsentMeta: true }, false, 1, 0],
    ['consent without pixel', { cookieConsent: 1.1, cookieConsentMeta: false }, false, 0, 1],
    ['an older consent', { cookieConsent: 1, cookieConsentMeta: true }, true, 0, 0],
    ['a consent as text', { cookieConsent: '1.1', cookieConsentMeta: true }, true, 0, 0],
  ])('with %s stored', async (_, values, asks, loads, removes) => {
    const element = await visit(values);
    expect(isShown(element)).toBe(asks);
    expect(pixel.load).toHaveBeenCalledTimes(loads);
    expect(pixel.remove).toHaveBeenCalledTimes(removes);
    // An outdated consent is deleted together with its answer about the pixel. A current one stays
    // as it was.
    expect(stored.size).toBe(asks ? 0 : Object.keys(values).length);
  });

  it('leaves no older yes to the pixel when the visitor declines', async () => {
    const element = await visit();
    // Stored once the banner is open, so it is the decline that has to delete it and not the
    // clean-up at the start.
    stored.set('cookieConsentMeta', true);
    await tap(element, 'Ablehnen');
    expect(Object.fromEntries(stored)).toEqual({ cookieConsent: 1.1 });
    expect(isShown(element)).toBe(false);
  });

  it('closes for this visit when the consent cannot be stored', async () => {
    const element = await visit();
    // Set after rendering, so that the failure meets the write that follows the tap.
    full = true;
    await tap(element, 'Annehmen');
    expect(isShown(element)).toBe(false);
    expect(pixel.load).toHaveBeenCalled();
  });
});

describe('the cookie sheet', () => {
  async function open(): Promise<HTMLElement> {
    const sheet = TestBed.createComponent(CookiePolicyComponent);
    sheet.autoDetectChanges();
    await new Promise((resolve) => setTimeout(resolve));
    await sheet.whenStable();
    return sheet.nativeElement;
  }
  const rows = (element: HTMLElement) => element.querySelectorAll('input');

  it('lists what this company uses, and leaves out what it cannot find out', async () => {
    expect(rows(await open())).toHaveLength(10);
    AppIdentity.meta_pixel = '';
    // Rejects for the next call only. Without the pixel and this payment service the list is three
    // rows shorter, and the sheet still opens.
    policy.IsAdyenActive.mockRejectedValueOnce(new Error('no settings'));
    expect(rows(await open())).toHaveLength(7);
  });

  it('stops the pixel for this visit when a withdrawal cannot be stored', async () => {
    stored.set('cookieConsentMeta', true);
    const element = await open();
    const box = element.querySelector<HTMLInputElement>('#_fbp')!;
    expect(box.checked).toBe(true);
    // Takes the tick away; the withdrawal is written with the tap below.
    box.click();
    // `full` would fail every write. Here just the answer about the pixel fails, and other keys
    // resolve without being stored.
    const set = vi.spyOn(valueStorage, 'set').mockImplementation(async (_, key) => {
      if (key === 'cookieConsentMeta') {
        throw new Error('no space left');
      }
    });
    await tap(element, 'Annehmen');
    // `clearAllMocks` would not bring the real method back for later tests.
    set.mockRestore();
    // The old yes is still stored at this point, yet the pixel has to go.
    expect(pixel.remove).toHaveBeenCalled();
    expect(sheetRef.dismiss).toHaveBeenCalledWith(false);
  });
});
