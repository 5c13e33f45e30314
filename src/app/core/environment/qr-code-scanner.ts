import type { CoreLogService } from '../log/core-log.service';
import { deviceService, type DeviceScanner } from './device-bridge';
import { hidePageBackgrounds, restorePageBackgrounds } from './page-backgrounds';

/** The phone's camera behind the page. Call `prepare`, `show`, `scan` and always `destroy`. */
export class QRCodeScanner {
  constructor(private readonly log: CoreLogService) {
    window.QRScanner_SCAN_INTERVAL = 300;
  }

  /** Asks for the camera where needed; fails with the reason as text. */
  async prepare(): Promise<unknown> {
    const status = await this.ask('prepare');
    hidePageBackgrounds();
    return status;
  }

  /** Never fails. */
  show(): Promise<unknown> {
    return this.ask('show').catch(() => undefined);
  }

  /** The text of the next code. */
  scan(): Promise<string> {
    return this.ask('scan') as Promise<string>;
  }

  /** Never fails. */
  destroy(): Promise<unknown> {
    restorePageBackgrounds();
    return this.ask('destroy').catch(() => undefined);
  }

  enableLight(): Promise<unknown> {
    return this.ask('enableLight');
  }

  disableLight(): Promise<unknown> {
    return this.ask('disableLight');
  }

  private async ask(operation: keyof DeviceScanner): Promise<unknown> {
    try {
      return await deviceService('scanner')[operation]();
    } catch (error) {
      const { code, message } = error as { code?: unknown; message: string };
      this.log.error(`QRCodeScanner Plugin ${operation}()`, String(code), message);
      throw message;
    }
  }
}
