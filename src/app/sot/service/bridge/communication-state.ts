import { inject, Service } from '@angular/core';
import { CoreLogService } from '../../../core/log/core-log.service';

export enum CommunicationStatus {
  free = 0,
  wait_payment = 1,
  wait_reset = 2,
  /** The payment has failed, and the guest is choosing what to do. */
  in_payment = 3,
  wait_scan_pager = 4,
  wait_scan_card = 5,
  wait_scan_coupon = 6,
  printer_error = 1000,
}

const errorUnit = 1000;

/**
 * What the kiosk expects of the bridge, whose answers name no request: a base state plus an error
 * part. While that part is set, no base state matches and none can be set.
 */
@Service()
export class CommunicationState {
  private readonly log = inject(CoreLogService);
  private status: number = CommunicationStatus.free;

  get value(): number {
    return this.status;
  }

  /** The state without its error part. */
  get base(): CommunicationStatus {
    return this.status % errorUnit;
  }

  /** From the sending of an order to its reset or its cancelling. */
  get isPaying(): boolean {
    return (
      this.base >= CommunicationStatus.wait_payment && this.base <= CommunicationStatus.in_payment
    );
  }

  get isScanning(): boolean {
    return this.base >= CommunicationStatus.wait_scan_pager;
  }

  hasComunicationStatus(state: CommunicationStatus): boolean {
    if (state >= errorUnit) {
      this.complain('hasComunicationStatus', 'status is from type error', state);
      return false;
    }
    return this.status === state;
  }

  hasComunicationError(error = CommunicationStatus.free): boolean {
    return error < errorUnit ? this.status >= errorUnit : this.status - this.base === error;
  }

  setComunicationStatus(state: CommunicationStatus): void {
    if (state >= errorUnit) {
      this.complain('setComunicationStatus', 'status is from type error', state);
    } else if (this.hasComunicationError()) {
      this.complain('setComunicationStatus', 'comunication has already a error', this.status);
    } else {
      this.status = state;
    }
  }

  setComunicationError(error: CommunicationStatus): void {
    if (error < errorUnit) {
      this.complain('setComunicationError', 'error is not from type error', error);
    } else if (this.hasComunicationError()) {
      this.complain('setComunicationError', 'comunication has already a error', this.status);
    } else {
      this.status += error;
    }
  }

  removeComunicationError(error = CommunicationStatus.free): void {
    if (!this.hasComunicationError()) {
      this.complain('removeComunicationError', 'comunication has no error', this.status);
    } else if (!this.hasComunicationError(error)) {
      this.complain(
        'removeComunicationError',
        'comunication has not the specific_error',
        this.status,
        error,
      );
    } else {
      this.status = this.base;
    }
  }

  /** Whether the state is the expected one. An unexpected state is logged. */
  expect(state: CommunicationStatus, tag: string, prefix = ''): boolean {
    if (this.status !== state) {
      this.log.error(
        tag,
        `${prefix}comunication_status is not ${CommunicationStatus[state]}`,
        this.status,
      );
    }
    return this.status === state;
  }

  /** Whether an error part forbids sending. A refusal is logged. */
  refuses(tag: string): boolean {
    if (this.hasComunicationError()) {
      this.log.error(tag, 'hasComunicationError', this.status);
    }
    return this.hasComunicationError();
  }

  /** Returns to the free state and clears any error part. */
  reset(): void {
    this.status = CommunicationStatus.free;
  }

  private complain(operation: string, text: string, ...details: unknown[]): void {
    this.log.error(`SOTService.${operation}`, text, ...details);
  }
}
