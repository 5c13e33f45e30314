/*
 * Clicks the rating button for four kinds of guest and checks where it leads: to a store page or
 * to the rating dialog. Each case gets its own client and store addresses through fakes, and
 * window.open is replaced so that nothing really opens.
 */
import { TestBed } from '@angular/core/testing';
import { AppEnvironmentConfig } from '../../../settings/app-environment-config';
import { ClientType } from '../../core/environment/client-info';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { IconCacheService } from '../../core/icons/icon-cache.service';
import { RatingDialogService } from '../opinions/rating-dialog.service';
import { RouterHelperService } from '../../shell/routing/router-helper.service';
import { FeedbackComponent } from './feedback.component';

const store = { GooglePlayStore: 'https://play.test/', AppleStore: 'https://apple.test/' };

beforeEach(() => {
  const media = { matches: true, addListener: vi.fn(), removeListener: vi.fn() };
  vi.stubGlobal('matchMedia', () => media);
});
afterEach(() => {
  // Puts back the global and the spied members, so that no case sees the fakes of another.
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

// The last value is the address expected to open; undefined means that the dialog must open
// instead.
it.each([
  ['an Android phone', ClientType.android, store, store.GooglePlayStore],
  ['an iPhone', ClientType.ios, store, store.AppleStore],
  ['an iPhone without a store page', ClientType.ios, { ...store, AppleStore: '' }, undefined],
  ['a browser', ClientType.browser, store, undefined],
])('a happy guest on %s', async (_, type, storeURL, page) => {
  const open = vi.spyOn(window, 'open').mockReturnValue({} as Window);
  // Spied on as a getter, since the component reads the property anew at the click.
  vi.spyOn(AppEnvironmentConfig, 'storeURL', 'get').mockReturnValue(storeURL);
  const openRating = vi.fn();
  const client = { type, isMobile: type !== ClientType.browser };
  TestBed.configureTestingModule({
    providers: [
      { provide: CoreCOMService, useValue: { environment: { client } } },
      {
        provide: IconCacheService,
        useValue: { getSVG: async () => document.createElement('svg') },
      },
      { provide: RouterHelperService, useValue: {} },
      { provide: RatingDialogService, useValue: { openRating } },
    ],
  });
  const fixture = TestBed.createComponent(FeedbackComponent);
  await fixture.whenStable();
  const host: HTMLElement = fixture.nativeElement;
  expect(host.textContent).toContain('Das Team von Brivola hofft');
  // The first button after the paragraph is the one for rating the app.
  host.querySelector<HTMLElement>('p ~ button')!.click();
  expect(open.mock.calls.map(([address]) => address)).toEqual(page ? [page] : []);
  // Together with the line above, this demands that exactly one of the two ways is taken.
  expect(openRating).toHaveBeenCalledTimes(page ? 0 : 1);
});
