import type { Observable } from 'rxjs';
import type { FileSystemDefault } from '../files/file-system-default';
import type { ClientInfo } from './client-info';
import type { EventsDefault } from './events-default';
import type { GeoPosition } from './geo-position';
import type { ValueStorageFacility } from './value-storage-facility';

/** What the app reaches of the phone or the browser. */
export class ComEnvironment {
  readonly client!: ClientInfo;
  readonly events!: EventsDefault;
  readonly networkInformation!: { readonly isOnline: boolean };
  readonly valueStorage!: ValueStorageFacility;
  readonly notification!: Notifications;
  /** Follows the build setting `useNewAndroidVersion`. */
  readonly isNewFCMUsed!: boolean;
  readonly firebaseCloudMessaging!: PushMessaging;
  readonly geolocation!: {
    /** Always ends within the time limit, also while the browser still asks for permission. */
    currentPosition(
      enableHighAccuracy: boolean,
      timeout: number,
      maximumAge: number,
    ): Promise<GeoPosition>;
  };
  /** Only after the ready event. */
  readonly Diagnostic?: {
    isLocationEnabled(): Promise<boolean>;
    isLocationAuthorized(): Promise<boolean>;
    isLocationAvailable(): Promise<boolean>;
  };
  /** Only after the ready event. */
  readonly QRCodeScanner?: {
    prepare(): Promise<unknown>;
    show(): Promise<unknown>;
    scan(): Promise<string>;
    destroy(): Promise<unknown>;
    enableLight(): Promise<unknown>;
    disableLight(): Promise<unknown>;
  };
  readonly brightness!: {
    getBrightness(): Promise<number>;
    /** 0 to 1; -1 gives the screen back to the system. */
    setBrightness(level: number): Promise<void>;
    resetBrightness(): Promise<void>;
    setKeepScreenOn(on: boolean): Promise<void>;
  };
  /** Only on phones. */
  readonly statusBar?: {
    overlaysWebView(overlay: boolean): Promise<void>;
    setStatusBarTextstyle(): Promise<void>;
    backgroundColorByHexString(colour: string): Promise<void>;
    hide(): Promise<void>;
    show(): Promise<void>;
  };
  /** Only on Android. */
  readonly navigationBar?: {
    backgroundColorByHexString(colour: string): Promise<void>;
    hide(): Promise<void>;
    show(): Promise<void>;
  };
  readonly splashscreen!: { show(): void; hide(): void };
  readonly phoneCall!: {
    dial(number: string, onError: (code: string) => void, onSuccess: () => void): void;
  };
  readonly loader!: {
    /** A signal: true while a task is left. */
    visible(): boolean;
    addTask(name: string): void;
    removeTask(name: string): void;
    isTaskAdded(name: string): boolean;
    clear(): void;
  };
  readonly indexedDB!: {
    get<T = unknown>(key: string): Promise<T | undefined>;
    put(key: string, value: unknown): Promise<void>;
    delete(key: string): Promise<void>;
    /** Everything below prefix + "/". */
    deleteStartWith(prefix: string): Promise<void>;
    /** Both ends included. */
    deleteRange(from: string, to: string): Promise<void>;
  };
  readonly fileSystem!: FileSystemDefault;
}

export interface Notifications {
  /** Title and text are text keys unless `raw` is set. */
  info(title: string, content: string, raw?: boolean): void;
  success(title: string, content: string, raw?: boolean): void;
  warn(title: string, content: string, raw?: boolean): void;
  error(title: string, content: string, raw?: boolean): void;
  global(title: string, text: string, raw?: boolean): void;
  globalCustomData(
    title: string,
    text: string,
    data?: Record<string, unknown>,
    raw?: boolean,
  ): void;
  /** Tapped local notifications; the first subscription also gets the tap that started the app. */
  observeClick(): Observable<{ data?: Record<string, unknown> }>;
}

export interface PushMessaging {
  /** Empty in browsers. */
  getToken(): Promise<string | undefined>;
  onTokenRefresh(): Observable<string | undefined>;
  onNotification(): Observable<IFCMNotificationData>;
}

export interface IFCMNotificationData {
  wasTapped: boolean;
  notification?: { title?: string; body?: string; sound?: string; icon?: string };
  data?: Record<string, unknown>;
}
