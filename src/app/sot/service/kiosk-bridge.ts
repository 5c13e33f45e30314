/*
 * Turns the text frames of the bridge into calls on the payment and scan services, and keeps the
 * printer error state and its dialog in step. BindSOTConnection() subscribes to two streams: each
 * message is read into a frame and dispatched by its code, and each opened link clears the errors
 * from before. A cleared printer and a new link both end in resume(), which informs payment and
 * scans.
 */
import { DestroyRef, inject, Service, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { CoreLogService } from '../../core/log/core-log.service';
import { receivedTag } from './bridge/announce';
import { CommunicationState, CommunicationStatus } from './bridge/communication-state';
import { Frame, FrameCode, readFrame } from './bridge/frames';
import { SOTWebSocketService } from './bridge/sot-web-socket.service';
import { KioskLink } from './kiosk-link';
import { KioskPayment } from './kiosk-payment';
import { KioskScans } from './kiosk-scans';
import { SOTDialogRef, SOTDialogService } from './sot-dialog.service';

const tag = 'SOTService.BindSOTConnection';
const { printer_error } = CommunicationStatus;

/** Passes each frame of the bridge to the service that it concerns, and tracks printer errors. */
@Service()
export class KioskBridge {
  private readonly log = inject(CoreLogService);
  private readonly socket = inject(SOTWebSocketService);
  private readonly link = inject(KioskLink);
  private readonly state = inject(CommunicationState);
  private readonly payment = inject(KioskPayment);
  private readonly scans = inject(KioskScans);
  private readonly dialogs = inject(SOTDialogService);
  private readonly destroyRef = inject(DestroyRef);

  private readonly printerDialog = signal<SOTDialogRef | undefined>(undefined);

  /**
   * Reads a signal, so templates and computed values follow the dialog.
   */
  get hasPrinterNotice(): boolean {
    return !!this.printerDialog();
  }

  BindSOTConnection(): void {
    this.link.keepOpen();
    this.link.opened.pipe(takeUntilDestroyed(this.destroyRef)).subscribe(() => this.linked());
    this.socket.messageReceived.pipe(takeUntilDestroyed(this.destroyRef)).subscribe((text) => {
      this.log.debug(tag, '_sotWebSocketService.messageReceived', text);
      this.SOTConnectionMessageReceived(text);
    });
  }

  SOTConnectionMessageReceived(text: string | undefined): void {
    const frame = readFrame(text);
    // A handler that throws is logged here, and its exception does not reach the message stream.
    // Text that gives no frame is dropped.
    try {
      if (frame) {
        this.dispatch(frame);
      }
    } catch (error) {
      this.log.error(tag, '_sotWebSocketService.OpenConnection', error);
    }
  }

  private dispatch(frame: Frame): void {
    const { code, payload, text } = frame;
    // Reset and printer frames count only with the exact payloads below; with any other payload
    // they fall through to the log of unknown messages.
    if (code === FrameCode.paymentDone) {
      this.payment.paymentDone(frame);
    } else if (code === FrameCode.paymentFailed) {
      this.payment.paymentFailed(frame);
    } else if (code === FrameCode.reset && payload === 'reset') {
      this.payment.reset();
    } else if (code === FrameCode.card) {
      this.scanned('card', payload, (data) => this.scans._setCard(data));
    } else if (code === FrameCode.pager) {
      this.scanned('pager', payload, (data) => this.scans._setPager(data));
    } else if (code === FrameCode.coupon) {
      // A coupon is ignored unless one is accepted now. A failed scan is passed on as no_coupon,
      // so _scanCoupon() hears of it too.
      if (this.scans.accepts('coupon')) {
        this.scans._scanCoupon(payload === 'error_scan' ? 'no_coupon' : payload);
      }
    } else if (code === FrameCode.printer && payload === 'printererror') {
      this.printerFailed();
    } else if (code === FrameCode.printer && payload === 'printerclear') {
      this.printerCleared();
    } else {
      this.log.error(receivedTag, 'msg is unknown', text);
    }
  }

  /**
   * Drops a frame silently if its kind is not accepted now. error_card becomes no_card and
   * error_pager becomes no_pager, after the printer dialog has been closed; other payloads are
   * handed over unchanged.
   */
  private scanned(kind: 'card' | 'pager', payload: string, take: (data: string) => void): void {
    if (!this.scans.accepts(kind)) {
      return;
    }
    if (payload === `error_${kind}`) {
      this.closePrinterDialog();
      take(`no_${kind}`);
    } else {
      take(payload);
    }
  }

  private printerFailed(): void {
    // An error that already stands, even an earlier printer error, is logged and removed first, so
    // that printer_error takes its place.
    if (this.state.hasComunicationError()) {
      this.log.error(
        receivedTag,
        'msg:printererror > comunication_status has error',
        this.state.value,
      );
      this.state.removeComunicationError();
    }
    this.state.setComunicationError(printer_error);
    // Only one dialog reference is kept. Opening a second dialog before closing the first would
    // leave the first one out of reach.
    this.closePrinterDialog();
    this.printerDialog.set(this.dialogs.openPrinterErrorDialog());
  }

  private printerCleared(): void {
    // Only a printer error is removed. Any other state is logged and stays, but the dialog still
    // closes and the services still resume.
    if (this.state.hasComunicationError(printer_error)) {
      this.state.removeComunicationError(printer_error);
    } else {
      this.log.error(
        receivedTag,
        'msg:printerclear > comunication_status is not printer_error',
        this.state.value,
      );
    }
    this.closePrinterDialog();
    this.resume(false);
  }

  /** A restarted bridge never clears an error that was reported before its restart. */
  private linked(): void {
    if (this.state.hasComunicationError()) {
      this.state.removeComunicationError();
    }
    this.closePrinterDialog();
    this.resume(true);
  }

  private closePrinterDialog(): void {
    this.printerDialog()?.close();
    this.printerDialog.set(undefined);
  }

  /**
   * isNewLink is false after printerclear and true after the link has opened.
   */
  private resume(isNewLink: boolean): void {
    this.payment.resume(isNewLink);
    this.scans.resume(isNewLink);
  }
}
