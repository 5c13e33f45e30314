/*
 * Shows and hides the phone's start-up picture through the device bridge; a failure to reach or
 * call the service is logged and never gets to the caller.
 */
import type { CoreLogService } from '../log/core-log.service';
import { deviceService } from './device-bridge';

/** The phone's start-up picture. */
export class SplashscreenDefault {
  constructor(private readonly log: CoreLogService) {}

  show(): void {
    try {
      deviceService('splashscreen').show();
    } catch {
      this.log.error('SplashscreenDefault', 'Splashscreen konnte nicht angezeigt werden.');
    }
  }

  hide(): void {
    try {
      deviceService('splashscreen').hide();
    } catch {
      this.log.error('SplashscreenDefault', 'Splashscreen konnte nicht ausgeblendet werden.');
    }
  }
}
