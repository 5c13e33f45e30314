/*
 * Puts three yes-or-no questions about location to the phone, all through one private method that
 * logs a failure and passes it on.
 */
import type { CoreLogService } from '../log/core-log.service';
import { deviceService, type DeviceDiagnostics } from './device-bridge';

/** Whether the phone's position can be had at all. */
export class Diagnostic {
  constructor(private readonly log: CoreLogService) {}

  isLocationEnabled(): Promise<boolean> {
    return this.ask('isLocationEnabled');
  }

  isLocationAuthorized(): Promise<boolean> {
    return this.ask('isLocationAuthorized');
  }

  isLocationAvailable(): Promise<boolean> {
    return this.ask('isLocationAvailable');
  }

  private async ask(question: keyof DeviceDiagnostics): Promise<boolean> {
    try {
      // The `await` keeps a rejected answer inside the `try`. A missing service throws here too
      // and is logged alike.
      return await deviceService('diagnostics')[question]();
    } catch (error) {
      this.log.error(`comEnvironmentDiagnostic.${question}`, 'callback error', error);
      throw error;
    }
  }
}
