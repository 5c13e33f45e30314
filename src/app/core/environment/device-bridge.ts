import type { DirectoryEntry, FileError } from '../files/entries.ts';

/**
 * What the phone shell offers the page. The bridge's script stands beside the page and raises
 * "deviceready" on the document; in browsers it brings no services.
 */
export interface DeviceBridge {
  readonly device?: DeviceRecord;
  readonly files?: DeviceFiles;
  readonly intents?: DeviceIntents;
  readonly localNotifications?: DeviceNotifications;
  readonly push?: DevicePush<PushMessage>;
  /** The push service of phone shells from before `useNewAndroidVersion`. */
  readonly legacyPush?: DevicePush<Record<string, unknown>>;
  readonly diagnostics?: DeviceDiagnostics;
  readonly scanner?: DeviceScanner;
  readonly brightness?: DeviceBrightness;
  readonly statusBar?: DeviceStatusBar;
  readonly navigationBar?: DeviceNavigationBar;
  readonly splashscreen?: DeviceSplashscreen;
  readonly dialer?: DeviceDialer;
}

export interface DeviceRecord {
  readonly platform: string;
  readonly manufacturer: string;
  readonly model: string;
  readonly version: string;
  readonly serial: string;
  readonly uuid: string;
}

/** Addresses end with a slash. */
export interface DeviceFiles {
  readonly applicationDirectory: string;
  readonly dataDirectory: string;
  readonly cacheDirectory: string;
  resolveLocalFileSystemURL(
    address: string,
    done: (entry: DirectoryEntry) => void,
    failed: (error: FileError) => void,
  ): void;
}

export interface Intent {
  /** The link that the app was opened with, if any. */
  readonly data?: string;
}

export interface DeviceIntents {
  /** What started the app. */
  getIntent(): Promise<Intent>;
  onNewIntent(listener: (intent: Intent) => void): void;
}

export interface LocalNotification {
  readonly title: string;
  readonly text: string;
  /** Shown also while the app is in front. */
  readonly foreground: boolean;
  readonly smallIcon: string;
  readonly data?: Record<string, unknown>;
  /** Only reminders have an id. A new reminder replaces the one with the same id. */
  readonly id?: number;
  readonly trigger?: { readonly in: number; readonly unit: string } | { readonly every: string };
}

export interface DeviceNotifications {
  schedule(notification: LocalNotification): void;
  /** The ids of the reminders that are set. */
  getIds(): Promise<number[]>;
  cancel(id: number): Promise<void>;
  /** Returns a function that removes the listener. */
  onClick(listener: (notification: LocalNotification) => void): () => void;
  /** Delivers the taps held back since the start while `skipLocalNotificationReady` is set. */
  fireQueuedEvents(): void;
}

export interface PushMessage {
  readonly gcm?: { readonly title?: string; readonly body?: string; readonly imageUrl?: string };
}

export interface DevicePush<Message> {
  getToken(): Promise<string>;
  onTokenRefresh(listener: (token: string) => void): void;
  onMessage(listener: (message: Message) => void): Promise<void>;
}

export interface DeviceDiagnostics {
  isLocationEnabled(): Promise<boolean>;
  isLocationAuthorized(): Promise<boolean>;
  isLocationAvailable(): Promise<boolean>;
}

/** Failures are {code, message}; the other results tell the camera's status. */
export interface DeviceScanner {
  prepare(): Promise<unknown>;
  show(): Promise<unknown>;
  scan(): Promise<string>;
  destroy(): Promise<unknown>;
  enableLight(): Promise<unknown>;
  disableLight(): Promise<unknown>;
}

export interface DeviceBrightness {
  getBrightness(): Promise<number>;
  setBrightness(level: number): Promise<void>;
  setKeepScreenOn(on: boolean): Promise<void>;
}

interface DeviceBar {
  hide(): void;
  show(): void;
}

export interface DeviceStatusBar extends DeviceBar {
  overlaysWebView(overlay: boolean): void;
  styleDefault(): void;
  styleLightContent(): void;
  styleBlackTranslucent(): void;
  styleBlackOpaque(): void;
  backgroundColorByName(name: string): void;
  backgroundColorByHexString(colour: string): void;
}

/** A light bar has dark content. */
export interface DeviceNavigationBar extends DeviceBar {
  backgroundColorByName(name: string, light: boolean): void;
  backgroundColorByHexString(colour: string, light: boolean): void;
}

export interface DeviceSplashscreen {
  show(): void;
  hide(): void;
}

export interface DeviceDialer {
  /** Fails with a `PhoneCallErrorCode`. */
  dial(number: string, failed: (code: string) => void, done: () => void): void;
  call(number: string, failed: (code: string) => void, done: () => void, option?: unknown): void;
}

declare global {
  interface Window {
    deviceBridge?: DeviceBridge;
    /** Set before the bridge is loaded: taps on notifications wait until the app asks for them. */
    skipLocalNotificationReady?: boolean;
    /** Milliseconds between two scan attempts. */
    QRScanner_SCAN_INTERVAL?: number;
    /** The phone calls it when the app is opened through its link scheme. */
    handleOpenURL?: (link: string) => void;
  }
}

/** A service of the phone. Raises an error where there is none, as in browsers. */
export function deviceService<Name extends keyof DeviceBridge>(
  name: Name,
): NonNullable<DeviceBridge[Name]> {
  const service = window.deviceBridge?.[name];
  if (!service) {
    throw new Error(`The device has no service "${name}"`);
  }
  return service;
}
