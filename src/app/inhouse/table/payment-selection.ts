import { inject, Service } from '@angular/core';
import { Subscription, take } from 'rxjs';
import { CoreCOMService } from '../../core/environment/core-com.service';
import {
  ChangePaymentSelectRequest,
  HubRequestStatus,
  StatusReply,
  TablePayment,
} from '../../server/table-records';
import { Basket } from '../../webshop/order/basket';
import { isPaidElsewhere } from './outside-payment';
import { Seat } from './seat';
import { TableConnection } from './table-connection';
import { TableHub } from './table-hub';

/** Milliseconds from each failed abort to the next try. */
const abortPauses = [2000, 10_000];
/** The browser's lock that each tab holds in which the guest chooses or pays. */
const lockName = 'payment selection';

/** The items that the hub keeps from the other guests while this one pays. */
@Service()
export class PaymentSelection {
  private readonly basket = inject(Basket);
  private readonly connection = inject(TableConnection);
  private readonly hub = inject(TableHub);
  private readonly seat = inject(Seat);
  private readonly storage = inject(CoreCOMService).environment.valueStorage;
  private starts = 0;
  /** Set while the guest chooses or pays here. */
  private releaseLock?: () => void;
  /** Open while the guest may be paying outside the app. */
  private nextTry?: Subscription;

  start(): Promise<StatusReply> {
    this.starts++;
    this.releaseLock?.();
    const end = new Promise<void>((resolve) => (this.releaseLock = resolve));
    void navigator.locks?.request(lockName, { mode: 'shared' }, () => end);
    return this.inTurn(() =>
      this.connection.repeatIfLost(() => this.hub.ask('StartPaymentSelect')),
    );
  }

  /** The request holds a difference that must not be applied twice, so it is never repeated. */
  change(request: ChangePaymentSelectRequest): Promise<StatusReply> {
    return this.inTurn(() => this.hub.ask('ChangePaymentSelect', request));
  }

  /** Answers with the first try. Further ones follow a failure, unless a new selection has begun. */
  abort([pause, ...pauses] = abortPauses): Promise<StatusReply> {
    const { starts } = this;
    this.releaseLock?.();
    this.releaseLock = undefined;
    const abort = this.inTurn(() =>
      this.connection.repeatIfLost(() => this.hub.ask('AbortPaymentSelect')),
    );
    const tryAgain = () =>
      setTimeout(() => {
        if (pause && starts === this.starts && this.seat.isHeld) {
          void this.abort(pauses);
        }
      }, pause);
    abort.then(({ status }) => status === HubRequestStatus.Okay || tryAgain(), tryAgain);
    return abort;
  }

  /**
   * For every join, once the table has been read: what an earlier visit has left chosen is free for
   * the other guests again. What the guest may be paying outside the app waits for that to end.
   */
  async giveBackLeftover(): Promise<void> {
    const { table, data, isHeld } = this.seat;
    const isOwn = ({ userToken }: TablePayment) => userToken === data().userToken;
    // A table that could not be read may hold a selection.
    const isLeft = isHeld && (!table || table.qdsTable.payments.some(isOwn));
    const locks = await navigator.locks?.query();
    const isInUse = this.releaseLock || locks?.held?.some(({ name }) => name === lockName);
    if (!isLeft || isInUse) {
      return;
    }
    if (await isPaidElsewhere(this.storage)) {
      this.nextTry?.unsubscribe();
      this.nextTry = this.storage.ObserveChanges.pipe(take(1)).subscribe(
        () => void this.giveBackLeftover(),
      );
    } else {
      // The hub client has logged why.
      await this.abort().catch(() => undefined);
    }
  }

  /** No call overtakes the selection's start, and each waits for a seat that is being taken again. */
  private inTurn(call: () => Promise<StatusReply>): Promise<StatusReply> {
    return this.basket.inTurn(async () => {
      // The call runs outside the lock: it may be held for a reconnection, which needs the lock.
      await this.connection.whenSettled();
      return call();
    });
  }
}
