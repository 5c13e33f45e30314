/** What the app runs on: a browser (type 0) or, as the device bridge tells, a phone or desktop. */
export class ClientInfo {
  /** 0 browser or other, 1 Android, 2 iOS, 3 Windows, 4 Mac OS X, 5 Ubuntu. */
  readonly type: number = 0;
  readonly isMobile: boolean = false;
  readonly platform: string = '';
  readonly manufacturer: string = '';
  readonly model: string = '';
  /** The system's version on devices, the browser's own version text elsewhere. */
  readonly version: string = '';
  /** Serial number and unique id as the device reports them, empty in browsers. */
  readonly serial: string = '';
  readonly uuid: string = '';
  readonly userAgent: string = '';
  readonly isBrowserMobileSafari: boolean = false;
  readonly isBrowserSafari: boolean = false;
}
