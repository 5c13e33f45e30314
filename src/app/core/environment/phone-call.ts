import type { CoreLogService } from '../log/core-log.service';
import { deviceService } from './device-bridge';

export class PhoneCall {
  constructor(private readonly log: CoreLogService) {}

  /** Opens the dialer with the number. Neither callback runs where there is no dialer. */
  dial(number: string, onError: (code: string) => void, onSuccess: () => void): void {
    try {
      deviceService('dialer').dial(number, onError, onSuccess);
    } catch (error) {
      this.log.error('PhoneCall.dial', 'dial function try catch', error);
    }
  }

  /** The same without a stop at the dialer; the option is the device's own. */
  call(
    number: string,
    onError: (code: string) => void,
    onSuccess: () => void,
    option?: unknown,
  ): void {
    try {
      deviceService('dialer').call(number, onError, onSuccess, option);
    } catch (error) {
      this.log.error('PhoneCall.call', 'call function try catch', error);
    }
  }
}
