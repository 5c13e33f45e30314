export enum ClientType {
  /** A browser, or an unknown platform. */
  browser = 0,
  android = 1,
  ios = 2,
  windows = 3,
  macOS = 4,
  ubuntu = 5,
}

/** By the names that devices report. */
const types: Record<string, ClientType | undefined> = {
  Android: ClientType.android,
  iOS: ClientType.ios,
  Windows: ClientType.windows,
  'Mac OS X': ClientType.macOS,
  Ubuntu: ClientType.ubuntu,
};

/** What the app runs on: a browser or, as the device bridge tells, a phone or desktop. */
export class ClientInfo {
  readonly type: ClientType;
  /** Android or iOS. */
  readonly isMobile: boolean;
  readonly platform: string;
  readonly manufacturer: string;
  readonly model: string;
  /** The system's version on devices, the browser's own version text elsewhere. */
  readonly version: string;
  /** As the device reports them, empty in browsers. */
  readonly serial: string;
  readonly uuid: string;
  readonly userAgent = navigator.userAgent;
  readonly isBrowserMobileSafari = /(iPhone|iPad).*Mobile.*Safari/.test(navigator.userAgent);
  readonly isBrowserSafari = /(Macintosh).*Version.*Safari/.test(navigator.userAgent);

  /** What the device reports wins over the arguments. */
  constructor(platform = '', manufacturer = '', model = '') {
    const device = window.deviceBridge?.device;
    this.platform = device ? device.platform : platform;
    this.manufacturer = device ? device.manufacturer : manufacturer;
    this.model = device ? device.model : model;
    this.serial = device?.serial ?? '';
    this.uuid = device?.uuid ?? '';
    this.type = types[this.platform] ?? ClientType.browser;
    this.isMobile = this.type === ClientType.android || this.type === ClientType.ios;
    this.version = this.type ? (device?.version ?? '') : navigator.appVersion;
  }
}
