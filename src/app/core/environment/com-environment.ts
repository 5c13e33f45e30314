import type { Injector } from '@angular/core';
import { AppEnvironmentConfig } from '../../../settings/app-environment-config';
import { FileSystemDefault } from '../files/file-system-default';
import { CoreLanguageService } from '../language/core-language.service';
import type { CoreLogService } from '../log/core-log.service';
import { BrightnessDefault, BrightnessDevice, type Brightness } from './brightness';
import { ClientInfo, ClientType } from './client-info';
import { Diagnostic } from './diagnostic';
import { EventsDefault } from './events-default';
import { Geolocation } from './geolocation';
import { IndexedDBDefault } from './indexed-db-default';
import { NetworkInformationDefault } from './network-information-default';
import {
  NotificationsDefault,
  NotificationsDevice,
  type NotificationsBaseDefault,
} from './notifications';
import { PhoneCall } from './phone-call';
import { PopUpNotices } from './pop-up-notices';
import { CurrentPushMessaging, LegacyPushMessaging, type PushMessaging } from './push-messaging';
import { QRCodeScanner } from './qr-code-scanner';
import { SoundFactory } from './sound-factory';
import { SplashscreenDefault } from './splashscreen-default';
import { NavigationBarDevice, StatusBarDevice } from './system-bars';
import { TaskLoader } from './task-loader';
import { ValueStorageFacility } from './value-storage-facility';

/** What the app reaches of the phone or the browser, each in the form that fits the client. */
export class ComEnvironment {
  client = new ClientInfo();
  readonly media = new SoundFactory();
  fileSystem = new FileSystemDefault();
  readonly indexedDB = new IndexedDBDefault(this.log);
  readonly loader = new TaskLoader();
  readonly trigger = { lifecycleTrigger: {} };
  readonly events = new EventsDefault(this.log);
  readonly geolocation = new Geolocation(this.log);
  readonly networkInformation = new NetworkInformationDefault(this.log);
  readonly splashscreen = new SplashscreenDefault(this.log);
  readonly phoneCall = new PhoneCall(this.log);
  readonly brightness: Brightness = this.client.isMobile
    ? new BrightnessDevice(this.log)
    : new BrightnessDefault(this.log);
  /** Only on phones. */
  readonly statusBar = this.client.isMobile ? new StatusBarDevice(this.log) : undefined;
  /** Only on Android. */
  readonly navigationBar =
    this.client.type === ClientType.android ? new NavigationBarDevice(this.log) : undefined;

  private usesNewFCM = AppEnvironmentConfig.useNewAndroidVersion;
  private heldMessaging?: PushMessaging;
  private heldNotification?: NotificationsBaseDefault;
  private readyServices?: { scanner: QRCodeScanner; diagnostic: Diagnostic };

  constructor(
    private readonly log: CoreLogService,
    private readonly injector: Injector,
  ) {
    this.events.deviceReady.subscribe(
      () =>
        (this.readyServices = {
          scanner: new QRCodeScanner(log),
          diagnostic: new Diagnostic(log),
        }),
    );
  }

  /** Follows the phone shell that the build is made for. */
  get isNewFCMUsed(): boolean {
    return this.usesNewFCM;
  }

  get firebaseCloudMessaging(): PushMessaging {
    const Messaging = this.usesNewFCM ? CurrentPushMessaging : LegacyPushMessaging;
    return (this.heldMessaging ??= new Messaging(this.log, this.client));
  }

  /** Call before push messaging is first used. */
  useLegacyFCM(): void {
    this.usesNewFCM = false;
  }

  /** A platform that the device reports overrides this one. */
  fakseClientType(platform: string): void {
    this.client = new ClientInfo(platform);
  }

  /** For running the app without a window. */
  fakeFileSystem(fileSystem: FileSystemDefault): void {
    if (typeof window === 'undefined') {
      this.fileSystem = fileSystem;
    }
  }

  /** Undefined before the device's ready event. */
  get QRCodeScanner(): QRCodeScanner | undefined {
    return this.readyServices?.scanner;
  }

  /** Undefined before the device's ready event. */
  get Diagnostic(): Diagnostic | undefined {
    return this.readyServices?.diagnostic;
  }

  // The next two services are looked up on use, because they depend on this environment.

  get valueStorage(): ValueStorageFacility {
    return this.injector.get(ValueStorageFacility);
  }

  get notification(): NotificationsBaseDefault {
    const { isMobile, type } = this.client;
    const Notifications =
      isMobile || type === ClientType.windows ? NotificationsDevice : NotificationsDefault;
    return (this.heldNotification ??= new Notifications(
      this.injector.get(PopUpNotices),
      this.injector.get(CoreLanguageService),
      this.log,
    ));
  }
}
