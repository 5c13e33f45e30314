import { inject, Service } from '@angular/core';
import {
  ChangePaymentSelectRequest,
  HubRequestStatus,
  StatusReply,
} from '../../server/table-records';
import { Basket } from '../../webshop/order/basket';
import { Seat } from './seat';
import { TableConnection } from './table-connection';
import { TableHub } from './table-hub';

/** Milliseconds from each failed abort to the next try. */
const abortPauses = [2000, 10_000];

/** The items that the hub keeps from the other guests while this one pays. */
@Service()
export class PaymentSelection {
  private readonly basket = inject(Basket);
  private readonly connection = inject(TableConnection);
  private readonly hub = inject(TableHub);
  private readonly seat = inject(Seat);
  private starts = 0;

  start(): Promise<StatusReply> {
    this.starts++;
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

  /** No call overtakes the selection's start, and each waits for a seat that is being taken again. */
  private inTurn(call: () => Promise<StatusReply>): Promise<StatusReply> {
    return this.basket.inTurn(async () => {
      // The call runs outside the lock: it may be held for a reconnection, which needs the lock.
      await this.connection.whenSettled();
      return call();
    });
  }
}
