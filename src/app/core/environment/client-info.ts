export class ClientInfo {
  readonly type: number = 0;
  readonly isMobile: boolean = false;
  readonly platform: string = '';
  readonly manufacturer: string = '';
  readonly model: string = '';
  readonly version: string = '';
  readonly serial: string = '';
  readonly uuid: string = '';
  readonly userAgent: string = '';
}
