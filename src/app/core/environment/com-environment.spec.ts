/*
 * Plays a phone, a browser or a bare `navigator` to the environment and checks what the app then
 * gets from it. The client is read from `window.deviceBridge` when the environment is built, and
 * that happens at the first call of `environment()`. So a test sets up its phone or bridge first,
 * then calls `environment()`, then sends events through `phone.obey` or the document. Stubs of
 * `navigator` come after building, because geolocation and network state read it when they are
 * asked.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom, take, toArray } from 'rxjs';
import { playSimulatedPhone } from '../../../testing/simulated-phone';
import type { ComEnvironment } from './com-environment';
import { CoreCOMService } from './core-com.service';
import { NavigationBarProvider } from './navigation-bar-provider';
import { NetworkState } from './network-information-default';
import { openOutside } from './outside-links';
import { StatusBarProvider } from './status-bar-provider';

/**
 * Repeated calls within a test give the same object, since the service keeps the one it built
 * first.
 */
const environment = (): ComEnvironment => TestBed.inject(CoreCOMService).environment;

beforeEach(() => {
  vi.spyOn(console, 'error').mockReturnValue();
  window.skipLocalNotificationReady = true;
  // The environment assigns this handler on `window`, where it would outlast the test that built
  // it.
  window.handleOpenURL = undefined;
  document.body.innerHTML = '<div class="routeMainLayer"><div id="maincontent"></div></div>';
});

describe('on a phone', () => {
  it('camera and diagnostics are there before anybody hears of the ready event', async () => {
    playSimulatedPhone();
    const { events } = environment();
    // Scanner and diagnostics are made in the environment's own subscription to `deviceReady`, so
    // nothing is there before the event.
    expect(environment().QRCodeScanner).toBeUndefined();
    document.dispatchEvent(new Event('deviceready'));
    // The environment subscribes in its constructor, ahead of whoever gets `events` from it, and
    // subscribers are served in order. When this await resolves, both services exist. The replay
    // lets it resolve although the event has already passed.
    await firstValueFrom(events.deviceReady);
    expect(environment().QRCodeScanner).toBeDefined();
    expect(await environment().Diagnostic!.isLocationEnabled()).toBe(true);
  });

  it.each(['Android', 'iOS'] as const)(
    'every app link reaches who comes late, %s',
    async (name) => {
      const phone = playSimulatedPhone(name);
      phone.obey({ link: 'quendo4711://1' });
      await firstValueFrom(environment().events.externIntent);
      // Nobody is subscribed at this moment: `firstValueFrom` left after the first link. The late
      // subscriber below can get both links only from the replay.
      phone.obey({ link: 'quendo4711://2' });
      const links = environment().events.externIntent.pipe(take(2), toArray());
      expect(await firstValueFrom(links)).toEqual(['quendo4711://1', 'quendo4711://2']);
    },
  );

  it('a phone that cannot tell its links does not stop the start', async () => {
    playSimulatedPhone();
    // Throws at once instead of returning a rejected promise, so it lands in the `try` block
    // around the intents and not in the promise's `catch`.
    const fail = () => {
      throw new Error('There is no such service');
    };
    window.deviceBridge = {
      ...window.deviceBridge!,
      intents: { onNewIntent: fail, getIntent: fail },
    };
    const { events } = environment();
    document.dispatchEvent(new Event('deviceready'));
    await firstValueFrom(events.deviceReady);
    // The handler is assigned before the intents are touched, so links still arrive this way after
    // they have failed.
    window.handleOpenURL!('quendo4711://1');
    expect(await firstValueFrom(events.externIntent)).toBe('quendo4711://1');
  });

  it('the tap that started the app waits until the app asks for it', async () => {
    const phone = playSimulatedPhone();
    // The tap comes before the environment is built, so no listener of the app can have heard it
    // live.
    phone.obey({ tap: { data: { ContentType: 0, ContentID: 7 } } });
    const click = await firstValueFrom(environment().notification.observeClick());
    expect(click.data).toEqual({ ContentType: 0, ContentID: 7 });
  });

  it('a renewed push token arrives, and messages do', async () => {
    const phone = playSimulatedPhone();
    const { firebaseCloudMessaging } = environment();
    // `firstValueFrom` subscribes immediately, so both listeners are in place before the phone
    // sends anything. Awaiting here would block the test.
    const token = firstValueFrom(firebaseCloudMessaging.onTokenRefresh());
    const message = firstValueFrom(firebaseCloudMessaging.onNotification());
    phone.obey({ pushToken: 'second', push: { title: 'Heute', body: 'Spargel' } });
    expect(await token).toBe('second');
    expect(await message).toMatchObject({ wasTapped: true, notification: { title: 'Heute' } });
  });

  it('the back button closes an open sheet first', () => {
    const phone = playSimulatedPhone();
    const closed = vi.fn();
    const wentBack = vi.fn();
    environment().events.navigationBack.subscribe(wentBack);
    document.body.innerHTML = '<div class="cdk-overlay-backdrop"></div>';
    const backdrop = document.querySelector<HTMLElement>('.cdk-overlay-backdrop')!;
    backdrop.addEventListener('click', closed);
    // With a backdrop in the page, the back button becomes a click on it and `navigationBack`
    // stays silent. Once the backdrop is removed, the second press reaches the subscriber, hence
    // exactly one call in the end.
    phone.obey({ back: true });
    expect(closed).toHaveBeenCalled();
    expect(wentBack).not.toHaveBeenCalled();
    backdrop.remove();
    phone.obey({ back: true });
    expect(wentBack).toHaveBeenCalledOnce();
  });

  it('the camera shows through the page while it reads a code', async () => {
    const phone = playSimulatedPhone();
    // `offsetWidth` is a getter without a setter, so a plain assignment would not change it. The
    // widths 1000 and 800 leave 200 of 1000 beside the content, which is the 20% expected below.
    const width = (selector: string, value: number) =>
      Object.defineProperty(document.querySelector(selector), 'offsetWidth', { value });
    width('.routeMainLayer', 1000);
    width('#maincontent', 800);
    environment();
    document.dispatchEvent(new Event('deviceready'));
    const scanner = environment().QRCodeScanner!;

    // The refusal comes first, while the page is untouched, to show that a failed `prepare` leaves
    // no class behind.
    phone.obey({ camera: false });
    await expect(scanner.prepare()).rejects.toBe('Camera access was refused');
    expect(document.querySelector('.hide-background')).toBeNull();

    phone.obey({ camera: true });
    await scanner.prepare();
    expect(document.querySelector('#maincontent.hide-background')).not.toBeNull();
    expect(document.querySelector('.routeMainLayer.gradient-background')).not.toBeNull();
    expect(document.documentElement.style.getPropertyValue('--lpercent')).toBe('20%');
    phone.obey({ scan: 'table 7' });
    expect(await scanner.scan()).toBe('table 7');
    await scanner.destroy();
    expect(document.querySelector('.hide-background, .gradient-background')).toBeNull();
  });

  it.each([
    [
      'Android',
      ['statusBar.backgroundColorByHexString', 'navigationBar.backgroundColorByHexString'],
    ],
    ['iOS', ['statusBar.overlaysWebView', 'statusBar.backgroundColorByHexString']],
  ] as const)('the bars get the colour of the styles, %s', async (name, expected) => {
    // The leading space is deliberate input: the bars must receive `#000000` without it.
    document.documentElement.style.setProperty('--statusbar-background-color', ' #000000');
    const phone = playSimulatedPhone(name);
    await TestBed.inject(StatusBarProvider).SetStausBarBackgroundStyle();
    await TestBed.inject(NavigationBarProvider).backgroundColorByHexString();
    // Keeps the calls to `statusBar` and `navigationBar`. The comparison below also checks their
    // order, such as the overlay before the colour on iOS.
    const bars = phone.calls.filter(({ service }) => service.endsWith('Bar'));
    expect(bars.map(({ service, operation }) => `${service}.${operation}`)).toEqual(expected);
    // Only the first argument is compared, because the navigation bar also takes a flag for a
    // light bar.
    expect(bars.at(-1)!.arguments[0]).toBe('#000000');
  });

  it('a missing bar service does not stop the start', async () => {
    playSimulatedPhone();
    // The device record stays, so the client still counts as a phone and gets a status bar object,
    // but the service behind it is gone. The test has no `expect`: a rejection of either call
    // would fail it.
    window.deviceBridge = { device: window.deviceBridge!.device };
    await TestBed.inject(StatusBarProvider).SetStausBarTextStyle();
    await TestBed.inject(StatusBarProvider).SetStausBarBackgroundStyle();
  });
});

describe('in a browser', () => {
  // A bridge without a device record makes the client fall back to an empty platform, which maps
  // to `ClientType.browser`, the 0 expected below.
  beforeEach(() => (window.deviceBridge = {}));

  it('there are no bars, no push messages and no brightness', async () => {
    const { client, brightness, firebaseCloudMessaging, statusBar } = environment();
    expect(client).toMatchObject({ type: 0, isMobile: false, platform: '', uuid: '' });
    expect(statusBar).toBeUndefined();
    expect(await firebaseCloudMessaging.getToken()).toBe('');
    await expect(brightness.resetBrightness()).rejects.toBe('Brightness not exists');
  });

  it.each([
    ['a device that finds no position', 'granted', 5000],
    ['a guest who never answers the question for it', 'prompt', 30_000],
    ['such a guest, in a browser that cannot tell', undefined, 30_000],
  ])('waiting for a position ends with %s', async (_, state, limit) => {
    vi.useFakeTimers();
    const { geolocation } = environment();
    // Without a state, `permissions` is undefined, so the query throws and counts as not
    // permitted. That gives the limit of 30,000 ms, as "prompt" does; only "granted" uses the 5000
    // ms passed in.
    const permissions = state && { query: async () => ({ state }) };
    // `getCurrentPosition` never calls back, so nothing but the time limit can end the wait.
    vi.stubGlobal('navigator', { permissions, geolocation: { getCurrentPosition: vi.fn() } });
    const ended = vi.fn();
    geolocation.currentPosition(true, 5000, 0).catch(ended);
    // One millisecond short of the limit nothing may have ended; the next one must end it. This
    // pins the limit exactly.
    await vi.advanceTimersByTimeAsync(limit - 1);
    expect(ended).not.toHaveBeenCalled();
    await vi.advanceTimersByTimeAsync(1);
    expect(ended).toHaveBeenCalled();
    vi.unstubAllGlobals();
    vi.useRealTimers();
  });
});

// Being offline outweighs the reported type, as the wifi row shows. Online, a type without a match
// gives `Unknown`, while a missing connection object gives `None`.
it.each([
  [true, { type: '3g' }, NetworkState.Cell_3G],
  [true, { type: 'cellular' }, NetworkState.Cell],
  [true, { type: 'bluetooth' }, NetworkState.Unknown],
  [true, undefined, NetworkState.None],
  [false, { type: 'wifi' }, NetworkState.None],
])('the kind of connection, online %s with %o', (onLine, connection, state) => {
  const { networkInformation } = environment();
  vi.stubGlobal('navigator', { onLine, connection });
  expect(networkInformation.state).toBe(state);
  vi.unstubAllGlobals();
});

it('a position watch gives every fix and ends with its error', () => {
  const { geolocation } = environment();
  const watchPosition = vi.fn();
  vi.stubGlobal('navigator', { geolocation: { watchPosition } });
  const heard: unknown[] = [];
  const hear = (news: unknown) => heard.push(news);
  geolocation.watchPosition()!.subscribe({ next: hear, error: hear });
  // These are the success and error callbacks handed to the browser. They are called only after
  // subscribing, because the stream does not replay earlier fixes.
  const [found, failed] = watchPosition.mock.lastCall!;
  found({ coords: { latitude: 47.6, longitude: 9.1 } });
  failed('refused');
  expect(heard).toMatchObject([{ success: true, latitude: 47.6, longitude: 9.1 }, 'refused']);
  // Without `geolocation` the call throws inside the method, which turns that into undefined
  // instead of a stream.
  vi.stubGlobal('navigator', {});
  expect(geolocation.watchPosition()).toBeUndefined();
  vi.unstubAllGlobals();
});

it('an address that a phone opens in its browser is not held back', () => {
  playSimulatedPhone();
  expect(openOutside('https://example.org/')).toBe(true);
});
