import type {
  DeviceBridge,
  DeviceBrightness,
  DeviceDiagnostics,
  DeviceDialer,
  DeviceIntents,
  DeviceNavigationBar,
  DeviceNotifications,
  DevicePush,
  DeviceRecord,
  DeviceScanner,
  DeviceSplashscreen,
  DeviceStatusBar,
  Intent,
  LocalNotification,
  PushMessage,
} from '../../src/app/core/environment/device-bridge.ts';

/** What a simulated phone is told: how things are from now on, and what happens once. */
export interface PhoneOrders {
  /** Offline, the page reaches only the files that were shipped with the app. */
  online?: boolean;
  position?: { latitude: number; longitude: number; accuracy?: number };
  /** Location services: switched on and allowed, switched off, or not allowed for this app. */
  location?: 'on' | 'off' | 'refused';
  /** Whether the guest lets the app use the camera. */
  camera?: boolean;
  /** The push service gives out a new token. */
  pushToken?: string;
  /** The link that once started the app: Android hands it over again at every later start. */
  startLink?: string;

  pause?: true;
  resume?: true;
  back?: true;
  /** The app is opened through a link. */
  link?: string;
  push?: { title: string; body?: string; imageUrl?: string; data?: Record<string, string> };
  /** The guest taps a notification that the app had shown. */
  tap?: Partial<LocalNotification>;
  /** The camera sees a code. */
  scan?: string;
}

/** What the app asked of the phone. */
export interface PhoneCall {
  service: string;
  operation: string;
  arguments: unknown[];
}

/**
 * Plays the phone shell for the page, with the bridge's services, and gives the function that
 * carries out orders. It is sent to the page as text: whatever it needs stands inside.
 */
export function playPhone(
  device: DeviceRecord,
  files: DeviceBridge['files'],
  report: (call: PhoneCall) => void,
): (orders: PhoneOrders) => void {
  const state: PhoneOrders = {
    online: true,
    position: { latitude: 47.66, longitude: 9.175 },
    location: 'on',
    camera: true,
    pushToken: 'token-of-the-simulated-phone',
  };
  let brightness = 0.5;
  let launch: Intent = {};
  /** Links that came before the app listened for them, after the one that started it. */
  const heldLinks: Intent[] = [];
  /** Notification taps that came before the app listened for them. */
  let heldTaps: LocalNotification[] | undefined = [];
  let codeSeen: string | undefined;
  let codeWanted: ((text: string) => void) | undefined;
  const intentListeners: ((intent: Intent) => void)[] = [];
  const reminders = new Set<number>();
  const tapListeners = new Set<(notification: LocalNotification) => void>();
  const tokenListeners: ((token: string) => void)[] = [];
  const messageListeners: ((message: PushMessage) => void)[] = [];
  const legacyMessageListeners: ((message: Record<string, unknown>) => void)[] = [];

  /** A service whose calls are reported. Orders that need no answer need no code either. */
  function service<Service extends object>(name: string, answers: Partial<Service> = {}): Service {
    return new Proxy(answers, {
      get:
        (_, operation: string) =>
        (...values: unknown[]) => {
          const isData = (value: unknown) => typeof value !== 'function';
          report({ service: name, operation, arguments: values.filter(isData) });
          const answer: unknown = Reflect.get(answers, operation);
          return typeof answer === 'function' ? answer(...values) : Promise.resolve();
        },
    }) as Service;
  }

  const push = <Message>(name: string, messages: ((message: Message) => void)[]) =>
    service<DevicePush<Message>>(name, {
      getToken: async () => state.pushToken!,
      onTokenRefresh: (listener) => void tokenListeners.push(listener),
      onMessage: async (listener) => void messages.push(listener),
    });

  window.deviceBridge = {
    device,
    files,
    intents: service<DeviceIntents>('intents', {
      getIntent: async () => launch,
      onNewIntent(listener) {
        intentListeners.push(listener);
        setTimeout(() => heldLinks.splice(0).forEach(listener));
      },
    }),
    localNotifications: service<DeviceNotifications>('localNotifications', {
      schedule: ({ id }) => void (id !== undefined && reminders.add(id)),
      getIds: async () => [...reminders],
      cancel: async (id) => void reminders.delete(id),
      onClick(listener) {
        tapListeners.add(listener);
        return () => tapListeners.delete(listener);
      },
      fireQueuedEvents() {
        const taps = heldTaps ?? [];
        heldTaps = undefined;
        taps.forEach(tap);
      },
    }),
    push: push('push', messageListeners),
    legacyPush: push('legacyPush', legacyMessageListeners),
    diagnostics: service<DeviceDiagnostics>('diagnostics', {
      isLocationEnabled: async () => state.location !== 'off',
      isLocationAuthorized: async () => state.location !== 'refused',
      isLocationAvailable: async () => state.location === 'on',
    }),
    scanner: service<DeviceScanner>('scanner', {
      async prepare() {
        if (!state.camera) {
          throw { code: 1, message: 'Camera access was refused' };
        }
      },
      scan: () =>
        new Promise((resolve) => {
          codeWanted = resolve;
          showCode(codeSeen);
        }),
    }),
    brightness: service<DeviceBrightness>('brightness', {
      getBrightness: async () => brightness,
      async setBrightness(level) {
        brightness = level < 0 ? 0.5 : level;
      },
    }),
    statusBar: service<DeviceStatusBar>('statusBar'),
    navigationBar: service<DeviceNavigationBar>('navigationBar'),
    splashscreen: service<DeviceSplashscreen>('splashscreen'),
    dialer: service<DeviceDialer>('dialer', {
      dial: (_number, _failed, done) => done(),
      call: (_number, _failed, done) => done(),
    }),
  };

  const { fetch: request, open } = window;
  const shipped = new URL('./', document.baseURI).href;
  window.fetch = async (input, init) => {
    const address = input instanceof Request ? input.url : new URL(input, shipped).href;
    if (!state.online && !address.startsWith(shipped)) {
      throw new TypeError('The simulated phone is offline');
    }
    return request(input, init);
  };
  window.open = (address, target, features) => {
    if (target !== '_system') {
      return open.call(window, address, target, features);
    }
    report({ service: 'browser', operation: 'open', arguments: [String(address)] });
    // A payment goes on only if somebody can reach its page.
    if (String(address).startsWith(`${location.origin}/pay/`)) {
      open.call(window, address, '_blank', 'noopener');
      document.dispatchEvent(new Event('pause'));
    }
    return null;
  };
  const geolocation: Pick<Geolocation, 'getCurrentPosition'> = {
    getCurrentPosition(done, failed) {
      if (state.location === 'on') {
        const coords = { accuracy: 10, ...state.position } as GeolocationCoordinates;
        done({ coords, timestamp: Date.now() } as GeolocationPosition);
      } else {
        failed?.({ code: 1, message: 'The position is not available' } as GeolocationPositionError);
      }
    },
  };
  Object.defineProperties(navigator, {
    onLine: { configurable: true, get: () => state.online },
    geolocation: { configurable: true, value: geolocation },
  });

  function tap(notification: LocalNotification): void {
    if (heldTaps && window.skipLocalNotificationReady) {
      heldTaps.push(notification);
    } else {
      tapListeners.forEach((listener) => listener(notification));
    }
  }

  function showCode(text: string | undefined): void {
    codeSeen = text;
    if (text !== undefined && codeWanted) {
      codeWanted(text);
      codeSeen = codeWanted = undefined;
    }
  }

  /** iOS hands links to the page, Android tells whoever listens; the first one started the app. */
  function openLink(data: string): void {
    if (device.platform === 'iOS' && window.handleOpenURL) {
      window.handleOpenURL(data);
    } else if (intentListeners.length) {
      intentListeners.forEach((listener) => listener({ data }));
    } else if (launch.data) {
      heldLinks.push({ data });
    } else {
      launch = { data };
    }
  }

  function receive({ title, body, imageUrl, data }: NonNullable<PhoneOrders['push']>): void {
    messageListeners.forEach((listener) => listener({ gcm: { title, body, imageUrl } }));
    const legacyMessage = {
      notification: JSON.stringify({ title, body }),
      wasTapped: false,
      ...data,
    };
    legacyMessageListeners.forEach((listener) => listener(legacyMessage));
  }

  return (orders) => {
    Object.assign(state, orders);
    const { online, pushToken, startLink, link, push, scan } = orders;
    if (online !== undefined) {
      window.dispatchEvent(new Event(online ? 'online' : 'offline'));
    }
    if (pushToken) {
      tokenListeners.forEach((listener) => listener(pushToken));
    }
    if (startLink) {
      launch = { data: startLink };
    }
    if (orders.pause) {
      document.dispatchEvent(new Event('pause'));
    }
    if (orders.resume) {
      document.dispatchEvent(new Event('resume'));
    }
    if (orders.back) {
      document.dispatchEvent(new Event('backbutton'));
    }
    if (link) {
      openLink(link);
    }
    if (push) {
      receive(push);
    }
    if (orders.tap) {
      tap(orders.tap as LocalNotification);
    }
    if (scan) {
      showCode(scan);
    }
  };
}
