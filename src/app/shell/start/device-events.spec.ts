/*
 * Plays device events into DeviceEvents and records, in order, what it calls on its stubbed
 * neighbours. setUp builds the environment from subjects that a test fires by hand; the recording
 * stubs append their name and arguments to the shared calls list, which setUp empties. The cases
 * cover pauses, a lost and regained connection, the version check and push messages.
 */
import { TestBed } from '@angular/core/testing';
import { ReplaySubject, Subject } from 'rxjs';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { WebShopMode } from '../../core/enumerations';
import { BottomSheetHelperService } from '../../dialogs/sheet/bottom-sheet-helper.service';
import { ObjObsInjectHelper } from '../../store/obj-obs-inject-helper';
import { TableSummary } from '../../webshop/order/table-summary';
import { CoreUpdateService } from './core-update.service';
import { FeatureServices } from './feature-services';
import { HomeReadyService } from '../routing/home-ready.service';
import { NavigationHelper } from '../routing/navigation-helper';
import { RootOverlay } from '../page/root-overlay';
import { DeviceEvents } from './device-events';
import { ProductPreload } from './product-preload';
import { TableReturn } from './table-return';

let calls: unknown[][];
/**
 * Builds a stub that records its call at once and returns the given result, or undefined if there
 * is none.
 */
const note =
  (name: string, result?: unknown) =>
  (...values: unknown[]) => {
    calls.push([name, ...values]);
    return result;
  };
/**
 * Records only after a turn of the microtask queue. If leaveTable were not awaited, 'mode' would
 * be noted before 'left' and the order expected below would fail.
 */
const later = (name: string) => async () => {
  await Promise.resolve();
  calls.push([name]);
};

/**
 * isAtTable follows the mode unless a test sets it: true for OrderToTable, otherwise null, which
 * leads neither to the landing page nor to the notice of a closed table. That notice needs false.
 */
function setUp({
  isOnline = true,
  isNewFCMUsed = false,
  mode = WebShopMode.OrderToTable,
  place_no = 1,
  isAtTable = (mode === WebShopMode.OrderToTable || null) as boolean | null,
} = {}) {
  calls = [];
  const events = {
    deviceReady: new ReplaySubject<void>(),
    pause: new Subject<void>(),
    resume: new Subject<void>(),
    online: new Subject<void>(),
    offline: new Subject<void>(),
    externIntent: new Subject<string>(),
  };
  const messages = new Subject<object>();
  const taps = new Subject<object>();
  // A client that is not mobile skips the payment return, so the stub of FeatureServices can do
  // without paymentReturn.
  const environment = {
    events,
    client: { isMobile: false },
    networkInformation: { isOnline },
    isNewFCMUsed,
    firebaseCloudMessaging: { onNotification: () => messages },
    notification: { observeClick: () => taps, globalCustomData: note('notice') },
  };
  const webshop = {
    getServiceMode: () => mode,
    setServiceMode: note('mode'),
    restoreFromValueStorage: () => undefined,
  };
  const table = {
    Pause: note('pause'),
    Resume: note('resume'),
    leaveTable: later('left'),
    openInHauseLandingPage: note('landing page'),
  };
  TestBed.configureTestingModule({
    providers: [
      { provide: CoreCOMService, useValue: { environment } },
      {
        provide: ObjObsInjectHelper,
        useValue: {
          coreCOMService: { environment },
          quendoServer: { Auth: { SignInAnonymousOrNobodyIfNeed: note('sign in') } },
        },
      },
      {
        provide: FeatureServices,
        useValue: { webshop: async () => webshop, inHouseOrder: async () => table },
      },
      {
        provide: BottomSheetHelperService,
        useValue: {
          open: (_: unknown, { disableClose }: { disableClose: boolean }) => {
            calls.push(['sheet', disableClose]);
            return { dismiss: note('sheet closed') };
          },
        },
      },
      { provide: NavigationHelper, useValue: { tryNavigateToContent: note('open') } },
      { provide: RootOverlay, useValue: {} },
      { provide: TableSummary, useValue: { current: () => ({ place_no }) } },
      { provide: ProductPreload, useValue: { run: () => undefined } },
      {
        provide: TableReturn,
        useValue: {
          TryGetBackToStoredTableOrGroup: async () => isAtTable,
          tellOfClosedTable: note('table closed'),
        },
      },
      { provide: CoreUpdateService, useValue: { has_checked: false, check: note('version') } },
    ],
  });
  TestBed.inject(DeviceEvents).follow();
  return { events, messages, taps, homeReady: TestBed.inject(HomeReadyService) };
}

// The table is paused only after five seconds. At 3000 ms the resume cancels the pending pause; at
// 6000 ms the pause has already gone out at 5000, so both calls appear.
it.each([
  ['short', 3000, [['resume']]],
  ['long', 6000, [['pause'], ['resume']]],
])('a %s pause at a table', async (_, length, expected) => {
  vi.useFakeTimers();
  const { events } = setUp();
  events.pause.next();
  await vi.advanceTimersByTimeAsync(length);
  events.resume.next();
  // Ten more seconds would bring out a pause whose timer had not been cleared.
  await vi.advanceTimersByTimeAsync(10_000);
  vi.useRealTimers();
  expect(calls).toEqual(expected);
});

it('a guest at a table loses the connection and comes back to the seat', async () => {
  const { events } = setUp();
  events.offline.next();
  await vi.waitFor(() => expect(calls).toHaveLength(3));
  expect(calls).toEqual([['sheet', true], ['left'], ['mode', WebShopMode.OrderToTable]]);

  calls = [];
  events.online.next();
  // Signing in and the version check are recorded as well, so the test looks for single calls
  // instead of comparing the whole list.
  await vi.waitFor(() => expect(calls).toContainEqual(['landing page']));
  expect(calls).toContainEqual(['sheet closed']);
});

it('a guest whose table was closed while she was offline is told', async () => {
  const { events } = setUp({ isAtTable: false });
  events.offline.next();
  await vi.waitFor(() => expect(calls).toHaveLength(3));
  events.online.next();
  await vi.waitFor(() => expect(calls).toContainEqual(['table closed']));
  expect(calls).not.toContainEqual(['landing page']);
});

it('a guest who has not sat down yet is not locked out while offline', async () => {
  const { events } = setUp({ place_no: 0 });
  events.offline.next();
  // The mode is set last, so once it is recorded, a sheet would have been recorded too.
  await vi.waitFor(() => expect(calls).toContainEqual(['mode', WebShopMode.OrderToTable]));
  expect(calls).not.toContainEqual(['sheet', true]);
});

it('a connection that is lost for a moment costs neither the seat nor a sheet', async () => {
  const { events } = setUp();
  events.offline.next();
  // Both events fire in one turn, so the device is online again before the sheet would open, and
  // openReconnectDialog leaves it out. The way back waits until the seat has been left, which
  // gives the order left, mode, landing page.
  events.online.next();
  await vi.waitFor(() => expect(calls).toContainEqual(['landing page']));
  const order = ['left', 'mode', 'landing page'];
  expect(calls.map(([name]) => name).filter((name) => order.includes(String(name)))).toEqual(order);
  expect(calls).not.toContainEqual(['sheet', true]);
});

it.each([
  ['an offline start', false, 1],
  ['an online start', true, 0],
])('the version is asked for at the first connection after %s', async (_, isOnline, checks) => {
  // The stub's has_checked stays false, so only the change from offline to online limits the
  // requests: the second event finds the device already online. The request goes out before the
  // first await, so the test need not wait.
  const { events } = setUp({ isOnline, mode: WebShopMode.TakeAway });
  events.online.next();
  events.online.next();
  expect(calls.filter(([name]) => name === 'version')).toHaveLength(checks);
});

const content = { ContentType: '0', ContentID: '17' };
const notification = { title: 'Neu', body: 'Sommerkarte' };

// ContentType '0' and ContentID '17' arrive as text and reach the navigation as 0 and 17; a type
// of 0 still counts as content, since only undefined is ignored. With isNewFCMUsed even a tapped
// message is just shown, and its data is left out.
it.each([
  ['a tapped one opens its content', false, { wasTapped: true, data: content }, [['open', 0, 17]]],
  [
    'another one is shown, with its content',
    false,
    { wasTapped: false, data: content, notification },
    [['notice', 'Neu', 'Sommerkarte', content, true]],
  ],
  ['one without content is ignored', false, { wasTapped: true, data: {}, notification }, []],
  [
    'the current service only shows them',
    true,
    { wasTapped: true, data: content, notification },
    [['notice', 'Neu', 'Sommerkarte', {}, true]],
  ],
])('push messages wait for the home screen: %s', (_, isNewFCMUsed, message, expected) => {
  const { events, messages, homeReady } = setUp({ isNewFCMUsed });
  events.deviceReady.next();
  messages.next(message);
  // The messages are subscribed to only once home is ready, and a plain Subject keeps nothing, so
  // this first message is dropped, not delayed.
  expect(calls).toEqual([]);
  homeReady.triggerHomeReady();
  messages.next(message);
  expect(calls).toEqual(expected);
});
