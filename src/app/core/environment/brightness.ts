/*
 * Puts screen brightness and keeping the screen on behind one interface with two implementations.
 * One passes each call through a shared helper to the device bridge; the other logs and rejects
 * each call, so callers need to handle a rejection with both.
 */
import type { CoreLogService } from '../log/core-log.service';
import { deviceService, type DeviceBrightness } from './device-bridge';

export interface Brightness extends DeviceBrightness {
  /** Returns the brightness to the system's setting. */
  resetBrightness(): Promise<void>;
}

export class BrightnessDevice implements Brightness {
  constructor(private readonly log: CoreLogService) {}

  getBrightness(): Promise<number> {
    return this.call('getBrightness', (service) => service.getBrightness());
  }

  /** From 0 to 1; -1 is the system's own brightness. */
  setBrightness(level: number): Promise<void> {
    return this.call('setBrightness', (service) => service.setBrightness(level));
  }

  resetBrightness(): Promise<void> {
    return this.setBrightness(-1);
  }

  setKeepScreenOn(on: boolean): Promise<void> {
    return this.call('setKeepScreenOn', (service) => service.setKeepScreenOn(on));
  }

  /**
   * Catches what is thrown while the service is fetched or called, logs it and throws it on as a
   * rejection. The answer is returned outside the try, so its own later rejection reaches the
   * caller without this log entry.
   */
  private async call<Result>(
    name: string,
    run: (service: DeviceBrightness) => Promise<Result>,
  ): Promise<Result> {
    let answer: Promise<Result>;
    try {
      answer = run(deviceService('brightness'));
    } catch (error) {
      this.log.error('BrightnessDevice', `brightness.${name} ist fehlgeschlagen.`, error);
      throw error;
    }
    return answer;
  }
}

/** Browsers do not let a page change the screen's brightness. */
export class BrightnessDefault implements Brightness {
  constructor(private readonly log: CoreLogService) {}

  getBrightness(): Promise<number> {
    return this.refuse('getBrightness');
  }

  setBrightness(): Promise<void> {
    return this.refuse('setBrightness');
  }

  resetBrightness(): Promise<void> {
    // Goes through setBrightness, so the log names that operation for a reset too.
    return this.setBrightness();
  }

  setKeepScreenOn(): Promise<void> {
    return this.refuse('setKeepScreenOn');
  }

  private async refuse(operation: string): Promise<never> {
    this.log.error('BrightnessDefault', `${operation}: Brightness not exists.`);
    // The rejection reason is a plain string, not an Error, so it has no message or stack to read.
    throw 'Brightness not exists';
  }
}
