import { inject, OnDestroy, Service } from '@angular/core';
import { Subject } from 'rxjs';
import { CoreLogService } from '../../core/log/core-log.service';
import { announce, receivedTag } from './bridge/announce';
import { CommunicationState, CommunicationStatus } from './bridge/communication-state';
import { Frame, orderNoOf, payTypeOf } from './bridge/frames';
import { DialogSlot } from './dialog-slot';
import { InactivityWatch } from './inactivity-watch';
import { KioskLink } from './kiosk-link';
import { KioskOrder } from './kiosk-order';
import { KioskScreens } from './kiosk-screens';
import { KioskTerminal } from './kiosk-terminal';
import { PayType } from './models/order-post-model';
import { SOTDialogRef, SOTDialogService } from './sot-dialog.service';

const { free, wait_payment, wait_reset, in_payment } = CommunicationStatus;
const cancelTag = 'SOTService.SOTConnectionSendCancel';
/** Milliseconds without a result, far more than a card terminal allows a guest. */
const longestPayment = 300_000;

/** Follows an order from its sending to the bridge until it has a number or is cancelled. */
@Service()
export class KioskPayment implements OnDestroy {
  private readonly log = inject(CoreLogService);
  private readonly terminal = inject(KioskTerminal);
  private readonly order = inject(KioskOrder);
  private readonly state = inject(CommunicationState);
  private readonly link = inject(KioskLink);
  private readonly watch = inject(InactivityWatch);
  private readonly screens = inject(KioskScreens);
  private readonly dialogs = inject(SOTDialogService);
  private readonly slot = inject(DialogSlot);

  private readonly done = new Subject<void>();
  private readonly resets = new Subject<void>();
  private readonly changes = new Subject<void>();
  private readonly endings = new Subject<void>();
  /** Only for a payment at the point of sale. */
  readonly evPaymentDone = this.done.asObservable();
  readonly evResetAfterPayment = this.resets.asObservable();
  readonly evPaymentChanged = this.changes.asObservable();
  /** The kiosk is to return to its start page. */
  readonly ended = this.endings.asObservable();

  /** A failed payment whose answer has not reached the bridge. */
  private failure?: { posPayOffered: boolean; isAsked: boolean };
  /**
   * The guest left a failed payment while a printer error blocked sending; the cancel is still due.
   */
  private owesCancel = false;
  /** Kept apart from the communication state, which a printer error freezes. */
  private isPaid = false;
  /** The link broke after the order went out, so no result may ever come. */
  private isInDoubt = false;
  /** The link is open, but the bridge has been silent for longer than any payment takes. */
  private isOverdue = false;
  private overdueTimer?: ReturnType<typeof setTimeout>;
  /** A card payment has no page of its own, and the scan page must not be used meanwhile. */
  private cover?: SOTDialogRef;

  /** Whether the order went out. It never does so twice. */
  SOTConnectionSendBasket(): boolean {
    const tag = 'SOTService.SOTConnectionSendBasket';
    if (this.state.refuses(tag)) {
      return false;
    }
    this.state.expect(free, tag);
    if (this.order.isSent) {
      return false;
    }
    this.order.isSent = this.link.send(tag, `$02:${JSON.stringify(this.order.toPostModel())}`);
    if (this.order.isSent) {
      this.awaitResult();
    } else {
      this.state.setComunicationStatus(free);
    }
    return this.order.isSent;
  }

  SOTConnectionSendRepeat(): boolean {
    return this.tryAgain('SOTService.SOTConnectionSendRepeat', '$06:repeat');
  }

  SOTConnectionSendChangePayment(payType: PayType): boolean {
    const tag = 'SOTService.SOTConnectionSendChangePayment';
    const isSent = this.tryAgain(tag, `$07:paymenttype=${payType};repeat`);
    if (isSent) {
      this.order.payType.set(payType);
      announce(this.changes, undefined, this.log, tag, '_evPaymentChanged');
    }
    return isSent;
  }

  SOTConnectionSendCancel(toStartScreen: boolean): void {
    this.failure = undefined;
    this.owesCancel = this.state.refuses(cancelTag);
    if (!this.owesCancel) {
      this.state.expect(in_payment, cancelTag);
      this.state.setComunicationStatus(free);
      this.link.send(cancelTag, '$08:cancel');
    }
    if (toStartScreen) {
      this.endings.next();
    }
  }

  /** At the end of an order. */
  abort(): void {
    if (this.failure) {
      this.SOTConnectionSendCancel(false);
    }
    if (this.isOverdue) {
      // Answers name no order: on the same link the next guest could get this one's result.
      this.link.renew();
    }
    this.isPaid = false;
    this.stopWaiting();
  }

  /** The printer works again, or the link is open again. The order is never sent anew. */
  resume(isNewLink: boolean): void {
    if (isNewLink && this.state.isPaying) {
      this.isInDoubt = true;
      this.stopOverdueTimer();
      if (this.state.base === wait_payment && !this.isPaid) {
        this.watch.inactive_dlg_start();
      }
    }
    if (this.owesCancel) {
      this.owesCancel = false;
      if (!isNewLink) {
        this.link.send(cancelTag, '$08:cancel');
      }
    }
    if (this.failure && !this.failure.isAsked) {
      this.OpenPayFailDialog(this.failure.posPayOffered);
    }
  }

  paymentDone(frame: Frame): void {
    const prefix = 'msg:payment_success > ';
    this.state.expect(wait_payment, receivedTag, prefix);
    // A late result must not count for the next guest's order. On the start page, though, the guest
    // who paid may still be waiting for the number.
    const isAwaited =
      this.order.isSent ||
      (this.screens.isShown('splashscreen') && this.order.payType() !== PayType.atPOS);
    if (this.isPaid || !isAwaited) {
      return;
    }
    this.isPaid = true;
    this.takeResult(frame, wait_reset, `${prefix}success_paymenttype`);
    this.failure = undefined;
    this.slot.dismiss();
    this.order.orderNo.update((known) => orderNoOf(frame) ?? known);
    if (this.order.payType() === PayType.atPOS) {
      announce(this.done, undefined, this.log, receivedTag, `${prefix}_evPaymentDone`);
    } else {
      void this.GoToPaymentConfimation();
    }
    // At once: the confirmation's countdown comes later, and stops the watch again.
    this.watch.inactive_dlg_start();
  }

  paymentFailed(frame: Frame): void {
    const prefix = 'msg:payment_fail > ';
    this.state.expect(wait_payment, receivedTag, prefix);
    // What has been paid is neither repeated nor cancelled.
    if (this.isPaid) {
      return;
    }
    if (this.order.isSent) {
      this.takeResult(frame, in_payment, `${prefix}fail_paymenttype`);
      this.OpenPayFailDialog(this.terminal.payAtPOS && payTypeOf(frame) === PayType.ecTerminal);
    } else {
      // The guest has gone, and the next guest must not be offered to pay for this order.
      this.link.send(cancelTag, '$08:cancel');
    }
  }

  reset(): void {
    const prefix = 'msg:reset > ';
    this.state.expect(wait_reset, receivedTag, prefix);
    // A frame that arrives after the guest has left would discard the next guest's order.
    if (!this.state.isPaying) {
      return;
    }
    this.failure = undefined;
    this.stopOverdueTimer();
    this.state.setComunicationStatus(free);
    if (!announce(this.resets, undefined, this.log, receivedTag, `${prefix}_evResetAfterPayment`)) {
      this.endings.next();
    }
  }

  async GoToPaymentConfimation(): Promise<void> {
    await this.screens.show('paymentconfirmation');
  }

  ngOnDestroy(): void {
    this.stopOverdueTimer();
  }

  private takeResult(frame: Frame, next: CommunicationStatus, name: string): void {
    this.state.setComunicationStatus(next);
    const named = payTypeOf(frame);
    if (named && named !== this.order.payType()) {
      this.log.error(receivedTag, `${name} is not _payType`, named, this.order.payType());
    }
    this.stopWaiting();
    this.watch.end();
  }

  private OpenPayFailDialog(posPayOffered: boolean): void {
    const failure = { posPayOffered, isAsked: true };
    this.failure = failure;
    this.watch.inactive_dlg_start();
    this.slot.replace(
      () => this.dialogs.openPayFailDialog(posPayOffered),
      (answer) => {
        // An answer that cannot be sent is asked for again, and the watch goes on meanwhile.
        failure.isAsked = false;
        if (answer === 'retry_pay') {
          this.SOTConnectionSendRepeat();
        } else if (answer === 'pos_pay') {
          this.SOTConnectionSendChangePayment(PayType.atPOS);
        } else {
          this.SOTConnectionSendCancel(true);
        }
      },
    );
  }

  private tryAgain(tag: string, frame: string): boolean {
    if (this.state.refuses(tag)) {
      return false;
    }
    this.state.expect(in_payment, tag);
    const isSent = this.link.send(tag, frame);
    if (isSent) {
      this.awaitResult();
    }
    return isSent;
  }

  private awaitResult(): void {
    this.failure = undefined;
    this.state.setComunicationStatus(wait_payment);
    this.watch.end();
    if (this.isInDoubt) {
      this.watch.inactive_dlg_start();
    }
    this.stopOverdueTimer();
    this.overdueTimer = setTimeout(() => this.resultOverdue(), longestPayment);
    if (this.order.payType() === PayType.atCard) {
      this.cover ??= this.dialogs.openLoaderDialog();
    }
  }

  /** A guest who is still there may wait on; the order is neither cancelled nor sent anew. */
  private resultOverdue(): void {
    this.log.error('SOTService.SOTConnectionSendBasket', 'no payment result', this.state.value);
    this.isOverdue = true;
    this.watch.inactive_dlg_start();
  }

  private stopOverdueTimer(): void {
    clearTimeout(this.overdueTimer);
    this.isOverdue = false;
  }

  private stopWaiting(): void {
    this.isInDoubt = false;
    this.stopOverdueTimer();
    this.cover?.close();
    this.cover = undefined;
  }
}
