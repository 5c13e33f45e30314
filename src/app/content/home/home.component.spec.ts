import { DeferBlockBehavior, TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { Subject } from 'rxjs';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { ContentType } from '../../core/enumerations';
import { IconCacheService } from '../../core/icons/icon-cache.service';
import { CoreLogService } from '../../core/log/core-log.service';
import { CoreImageService } from '../../core/pictures/core-image.service';
import { ExternalLinksSettingsService } from '../../dialogs/terms/external-links-settings.service';
import { TableSummary } from '../../webshop/order/table-summary';
import { WebshopService } from '../../webshop/order/webshop.service';
import { HomeReadyService } from '../../shell/routing/home-ready.service';
import { NavigationHelper } from '../../shell/routing/navigation-helper';
import { HomeContentViewModel, HomeTileViewModel } from '../../store/models/home';
import { HomeComponent } from './home.component';
import { HomeService } from './home.service';
import { provideSnackBar } from '../../../testing/messages';

/**
 * One subject serves all three change streams, so a single next() reaches the component's merged
 * subscription three times.
 */
const changes = new Subject<void>();
const homeService = {
  HomeSliderObserveChanges: changes,
  HomePriorityObserveChanges: changes,
  HomeTileObserveChanges: changes,
  GetHomeSliderViewModel: vi.fn<() => Promise<HomeContentViewModel[]>>(),
  GetHomePriorityTileViewModel: vi.fn<() => Promise<HomeContentViewModel[]>>(),
  GetHomeTileViewModel: vi.fn<() => Promise<HomeContentViewModel[]>>(),
};
const ShowMessage = vi.fn();
const RouteToExternalLinks = vi.fn();
const hide = vi.fn();

function tile(label: string, fields: Partial<HomeTileViewModel> = {}): HomeTileViewModel {
  const target = { contentType: ContentType.Menu, contentId: 0 };
  return Object.assign(
    new HomeTileViewModel(),
    { use_label: true, label_de: label, label_en: label, imagePhoto: '' },
    target,
    fields,
  );
}

beforeEach(() => {
  // The component waits 500 ms before it reports readiness and up to 5000 ms for a list, so tests
  // move the clock themselves. With shouldAdvanceTime the clock also moves on with real time, so
  // code that waits for a timer does not hang.
  vi.useFakeTimers({ shouldAdvanceTime: true });
  // The mocks live at module level and would otherwise carry their calls from one test into the
  // next, breaking expectations such as toHaveBeenCalledOnce().
  vi.clearAllMocks();
  const media = { matches: true, addListener: vi.fn(), removeListener: vi.fn() };
  vi.stubGlobal('matchMedia', () => media);
  homeService.GetHomeSliderViewModel.mockResolvedValue([]);
  homeService.GetHomePriorityTileViewModel.mockResolvedValue([]);
  homeService.GetHomeTileViewModel.mockResolvedValue([]);
  const environment = {
    client: { isMobile: true },
    loader: { removeTask: vi.fn() },
    splashscreen: { hide },
  };
  TestBed.configureTestingModule({
    providers: [
      { provide: WebshopService, useValue: { formatCurrency: String } },
      provideRouter([]),
      { provide: CoreCOMService, useValue: { environment } },
      { provide: CoreLogService, useValue: { error: () => undefined } },
      { provide: CoreImageService, useValue: {} },
      {
        provide: IconCacheService,
        useValue: { getSVG: async () => document.createElement('svg') },
      },
      { provide: ExternalLinksSettingsService, useValue: { RouteToExternalLinks } },
      { provide: NavigationHelper, useValue: {} },
      provideSnackBar(ShowMessage),
    ],
  });
  TestBed.overrideComponent(HomeComponent, {
    remove: { providers: [HomeService] },
    add: { providers: [{ provide: HomeService, useValue: homeService }] },
  });
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

async function open() {
  // Loads what the screen itself loads on demand.
  await TestBed.compileComponents();
  const fixture = TestBed.createComponent(HomeComponent);
  // Advancing by 0 ms runs due timers and pending promise callbacks without skipping over the 500
  // ms delay; whenStable() then waits for rendering.
  const settle = async () => {
    await vi.advanceTimersByTimeAsync(0);
    await fixture.whenStable();
  };
  await settle();
  const host: HTMLElement = fixture.nativeElement;
  return { fixture, host, settle };
}

const tiles = (count: number) =>
  Array.from({ length: count }, (_, index) => tile(`Kachel ${index + 1}`));

it('keeps the order of tiles and priority tiles when there are fewer than before', async () => {
  // Two tiles stand before the priority tiles and the rest after them, so three tiles and one
  // offer give 1, 2, Angebot, 3. With one tile left, the priority tiles move up directly behind
  // it.
  homeService.GetHomeTileViewModel.mockResolvedValue(tiles(3));
  homeService.GetHomePriorityTileViewModel.mockResolvedValue([tile('Angebot')]);
  const { host, settle } = await open();
  const words = () => [...host.querySelectorAll('.tiles h2')].map((one) => one.textContent.trim());
  expect(words()).toEqual(['Kachel 1', 'Kachel 2', 'Angebot', 'Kachel 3']);
  // A single priority tile is shown without a carousel; the second load brings two and expects
  // one.
  expect(host.querySelector('qd-carousel.priority')).toBeNull();

  homeService.GetHomeTileViewModel.mockResolvedValue(tiles(1));
  homeService.GetHomePriorityTileViewModel.mockResolvedValue([tile('Angebot'), tile('Tipp')]);
  changes.next();
  await settle();
  expect(words()).toEqual(['Kachel 1', 'Angebot', 'Tipp']);
  expect(host.querySelector('qd-carousel.priority')).not.toBeNull();
});

// Any number of priority tiles counts as two places in rows of four. So 2 tiles and 3 priority
// tiles give (2 + 2) / 4 = 1 row, 3 and 1 give 5 / 4, rounded up to 2, 4 and 0 give 1, and 5 and 0
// give 2. Only more than one row can be unfolded.
it.each([
  [2, 3, false],
  [3, 1, true],
  [4, 0, false],
  [5, 0, true],
])('%i tiles and %i priority tiles have more to unfold: %s', async (count, priority, hasMore) => {
  const media = { matches: false, addListener: vi.fn(), removeListener: vi.fn() };
  // Replaces the matching media query from beforeEach, and must do so before open() creates the
  // component.
  vi.stubGlobal('matchMedia', () => media);
  // Deferred blocks stay in their placeholder state unless a test renders them, so this test
  // covers only the tile area itself.
  TestBed.configureTestingModule({ deferBlockBehavior: DeferBlockBehavior.Manual });
  homeService.GetHomeTileViewModel.mockResolvedValue(tiles(count));
  homeService.GetHomePriorityTileViewModel.mockResolvedValue(tiles(priority));
  const { host } = await open();
  expect(host.querySelector('.expand') !== null).toBe(hasMore);
});

it('runs one load at a time and ends with the newest state', async () => {
  let finish!: (tiles: HomeTileViewModel[]) => void;
  const slow = new Promise<HomeTileViewModel[]>((resolve) => (finish = resolve));
  // Holds only the first load open; the default answer set after open() serves the second.
  homeService.GetHomeTileViewModel.mockReturnValueOnce(slow);
  const { host, settle } = await open();
  homeService.GetHomeTileViewModel.mockResolvedValue([tile('Neu')]);
  // Two emissions on three merged streams make six reload requests. While the first load is
  // pending they only mark it as outdated, so the service is still called once, and finishing
  // leads to exactly one further load.
  changes.next();
  changes.next();
  expect(homeService.GetHomeTileViewModel).toHaveBeenCalledOnce();
  finish([tile('Alt')]);
  await settle();
  expect(homeService.GetHomeTileViewModel).toHaveBeenCalledTimes(2);
  expect(host.textContent).toContain('Neu');
  expect(host.textContent).not.toContain('Alt');
});

it('hides a block that never came, and keeps what was there when a later load fails', async () => {
  // The slider list fails from the first load on. It then turns from unset into empty, which
  // removes its block, and the one failed list yields one message.
  homeService.GetHomeSliderViewModel.mockRejectedValue(new Error('unreadable'));
  homeService.GetHomeTileViewModel.mockResolvedValueOnce([tile('Bestellen')]);
  const { host, settle } = await open();
  expect(host.querySelector('.slider')).toBeNull();
  expect(ShowMessage).toHaveBeenCalledOnce();

  homeService.GetHomeTileViewModel.mockRejectedValue(new Error('unreadable'));
  // By now the tiles have been loaded once, so the failing reload must leave them as they are.
  changes.next();
  await settle();
  expect(host.textContent).toContain('Bestellen');
});

// 1000 ms covers the 500 ms delay after the initial load. 10,000 ms covers the 5000 ms limit for a
// list that never settles, plus that same delay.
it.each([
  ['the guest has gone on', () => undefined, 1000],
  ['one list never comes', () => new Promise<never>(() => undefined), 10_000],
])('takes the start picture away although %s', async (_, answer, wait) => {
  homeService.GetHomeSliderViewModel.mockImplementation(async () => (await answer()) ?? []);
  const ready = vi.fn();
  TestBed.inject(HomeReadyService).homeready.subscribe(ready);
  const { fixture } = await open();
  // Destroying the screen before the delay has passed shows that the readiness subscription does
  // not end with the component.
  fixture.destroy();
  await vi.advanceTimersByTimeAsync(wait);
  expect(ready).toHaveBeenCalledOnce();
  expect(hide).toHaveBeenCalledOnce();
});

it.each([
  [1, '0|https://example.org/a', ['https://example.org/a', false]],
  [1, '1|https://example.org/?q=a|b', ['https://example.org/?q=a|b', true]],
  [1, '', [undefined, false]],
  [0, '1|https://example.org/a', [undefined, false]],
])('link %i with "%s"', async (contentId, content_extra, call) => {
  const contentType = ContentType.ExternalLink;
  const link = tile('Catering', { contentType, contentId, content_extra });
  homeService.GetHomeTileViewModel.mockResolvedValue([link]);
  const { host } = await open();
  host.querySelector<HTMLElement>('[role=link]')!.click();
  expect(RouteToExternalLinks).toHaveBeenCalledWith(...call);
});

it('shows the way back to the table while the guest sits there', async () => {
  const { host, settle } = await open();
  const button = () => host.querySelector('qd-inHouseTableButton');
  expect(button()).toBeNull();
  // Place number 7 counts as having a seat and 0 as having none. The button's appearance is polled
  // for, while its removal is expected right after settle().
  TestBed.inject(TableSummary).publish({ place_no: 7 });
  await settle();
  await vi.waitFor(() => expect(button()).not.toBeNull());
  TestBed.inject(TableSummary).publish({ place_no: 0 });
  await settle();
  expect(button()).toBeNull();
});
