/*
 * Brings a guest who holds a seat back to it after the line drops, by reacting to the socket's
 * events and to pauses of the app. A planned break marks the seat as suspended and later goes
 * through `retake`; an unexpected close goes from `OnSocketClosed` to `restore`, which connects
 * again and asks for the place. Both run in `connection.turns` and check `isWanted`, taken from
 * `connection.watch()`, before they tell the guest of a loss. `follow` has to run first, since it
 * hooks up the socket's events.
 */
import { inject, OnDestroy, Service } from '@angular/core';
import { Subject, Subscription } from 'rxjs';
import { CoreLogService } from '../../core/log/core-log.service';
import { CoreUtils } from '../../core/utilities/core-utils';
import { HubConnectionState } from '../../server/hub-client';
import { JoinTableStatus } from '../../server/table-records';
import { Basket } from '../../webshop/order/basket';
import { WebshopService } from '../../webshop/order/webshop.service';
import { requestFor, Seat } from './seat';
import { TableChanges } from './table-changes';
import { TableConnection } from './table-connection';
import { TableExit } from './table-exit';
import { TableHub } from './table-hub';
import { TableJoin } from './table-join';
import { TableSheets } from './table-sheets';

/** After that many reconnections that failed, a lost line ends the visit at once. */
const reconnectLimit = 3;
/** Milliseconds that a hub takes to restart. */
const restartTime = 3000;

/** Keeps the seat over lost lines, pauses of the app and restarts of the hub. */
@Service()
export class ConnectionLife implements OnDestroy {
  private readonly log = inject(CoreLogService);
  private readonly webshop = inject(WebshopService);
  private readonly basket = inject(Basket);
  private readonly changes = inject(TableChanges);
  private readonly connection = inject(TableConnection);
  private readonly exit = inject(TableExit);
  private readonly hub = inject(TableHub);
  private readonly join = inject(TableJoin);
  private readonly seat = inject(Seat);
  private readonly sheets = inject(TableSheets);
  private readonly subscriptions = new Subscription();
  /**
   * True from the start of `restore` to its end. Meanwhile a further close starts no second one,
   * and `OnSocketReconnected` leaves the dialog and the leaving of the table to `restore`.
   */
  private isInReconnection = false;
  /**
   * Grows with each `restore` and returns to 0 once a connection opens. Counts 0, 1 and 2 still
   * allow a try; at 3 the next lost line gives up.
   */
  private reconnectCount = 0;

  readonly closed = new Subject<void>();
  readonly seatLost = new Subject<void>();

  follow(): void {
    const { socket } = this.hub;
    // Kept in a constant because `Off` needs the same function that `On` was given.
    const onRestart = () => void this.OnServerIsDisconnecting();
    socket.On('ServerIsDisconnecting', onRestart);
    [
      () => socket.Off('ServerIsDisconnecting', onRestart),
      socket.ObserveOpend.subscribe(() => (this.connection.autoreconnect = true)),
      socket.ObserveReconnecting.subscribe(() => this.OnSocketReconnecting()),
      socket.ObserveReconnected.subscribe(() => void this.OnSocketReconnected()),
      socket.ObserveClosed.subscribe(() => this.OnSocketClosed()),
    ].forEach((teardown) => this.subscriptions.add(teardown));
  }

  ngOnDestroy(): void {
    this.subscriptions.unsubscribe();
    this.sheets.closeReconnectDialog();
  }

  Pause(): void {
    if (this.connection.Status === HubConnectionState.connected) {
      void this.suspend();
    }
  }

  Resume(): void {
    if (this.seat.isSuspended) {
      // Cleared before the seat is taken again, so a second `Resume` starts nothing.
      this.seat.isSuspended = false;
      void this.Reconnect();
    }
  }

  Reconnect(): Promise<void> {
    // Taken before the work queues, so the check also spans the wait for its turn.
    const isWanted = this.connection.watch();
    return this.comeBack(() => this.retake(isWanted));
  }

  /** What the guest does meanwhile waits for the seat, instead of failing for want of a line. */
  private comeBack(work: () => Promise<void>): Promise<void> {
    return this.hub.holdCallsDuring(this.connection.turns.run(work));
  }

  /** Takes the held seat again; when that fails, the open page decides what the guest is told. */
  private async retake(isWanted: () => boolean): Promise<void> {
    if (!isWanted() || !this.seat.isHeld) {
      return;
    }
    try {
      if ((await this.join.takeAgain(this.seat.data())).success) {
        // The `await` matters: without it a failed reread would reject past the `catch` below.
        return await this.changes.reread();
      }
      // The table was closed meanwhile, and its baskets with it.
      this.basket.clear();
    } catch (error) {
      this.log.error('InHouseOrderService.Reconnect', 'catch', error);
    }
    // Reached by a refusal and by an error alike. A visit that is no longer wanted ends silently.
    if (isWanted()) {
      await this.connection.close();
      this.seatLost.next();
    }
  }

  private async suspend(): Promise<void> {
    // Set before disconnecting, so that `OnSocketClosed` finds the flag and keeps the seat.
    // Without a held seat it stays false, and the close then counts as final.
    this.seat.isSuspended = this.seat.isHeld;
    // The hub client has logged why.
    await this.connection.Disconnect(false).catch(() => undefined);
  }

  private async OnServerIsDisconnecting(): Promise<void> {
    this.log.info('InHouseOrderService.OnServerIsDisconnecting', 'the hub restarts');
    // Starts at once, outside the turn, so the flag is set before anything waits. The turn then
    // awaits it, and the restart time counts from the end of the disconnect.
    const suspended = this.suspend();
    await this.comeBack(async () => {
      await suspended;
      await CoreUtils.wait(restartTime);
      // `Resume` may have cleared the flag during the wait and queued its own reconnect; the seat
      // is then not taken twice.
      if (this.seat.isSuspended) {
        this.seat.isSuspended = false;
        await this.retake(this.connection.watch());
      }
    });
  }

  private OnSocketReconnecting(): void {
    if (this.seat.isHeld) {
      this.sheets.openReconnectDialog();
    }
  }

  private async OnSocketReconnected(): Promise<void> {
    const isWanted = this.connection.watch();
    try {
      if (this.seat.isHeld) {
        await this.catchUp();
      }
    } catch (error) {
      this.log.error('InHouseOrderService.OnSocketReconnected', 'GetTable', error);
      if (isWanted() && !this.isInReconnection) {
        await this.exit.leaveTable(true);
      }
    }
    if (!this.isInReconnection) {
      this.sheets.closeReconnectDialog();
    }
  }

  private OnSocketClosed(): void {
    const { connection, seat } = this;
    // A close counts as lost only if reconnecting is on and a seat is held. The branches below
    // depend on their order: a running reconnection comes first, then a planned break, then a
    // final close.
    const isLost = connection.autoreconnect && seat.isHeld;
    if (isLost && this.isInReconnection) {
      this.log.info('InHouseOrderService.OnSocketClosed', 'a reconnection is running');
    } else if (seat.isSuspended || connection.isOpening) {
      this.sheets.closeReconnectDialog();
    } else if (!isLost) {
      seat.CleanUp();
      this.closed.next();
      this.sheets.closeReconnectDialog();
    } else if (this.reconnectCount < reconnectLimit) {
      void this.restore();
    } else {
      void this.giveUp();
    }
  }

  private async restore(): Promise<void> {
    // Compares the old value, then counts, so only the first try in a row opens the dialog.
    if (this.reconnectCount++ === 0) {
      this.sheets.openReconnectDialog();
    }
    const isWanted = this.connection.watch();
    this.isInReconnection = true;
    try {
      await this.connection.turns.run(async () => {
        // Checked again when the turn comes, since the guest may have left while this waited.
        if (isWanted()) {
          await this.reopen();
        }
      });
    } catch (error) {
      this.log.error('InHouseOrderService.OnSocketClosed', 'reconnect', error);
      // A guest who has left the table meanwhile has lost nothing.
      if (isWanted()) {
        await this.giveUp();
      }
    } finally {
      this.isInReconnection = false;
      this.sheets.closeReconnectDialog();
    }
  }

  private async reopen(): Promise<void> {
    const held = this.seat.data();
    await this.connection.Connect(held.tableData.location);
    this.reconnectCount = 0;
    const { status } = await this.hub.ask('GetPlace', requestFor(held));
    if (status !== JoinTableStatus.Okay) {
      // Ends in the `catch` of `restore`, which gives up the seat if it is still wanted.
      throw new Error(`place on table error ${status}`);
    }
    await this.catchUp();
  }

  /** The basket too: a call whose answer was lost with the line may have changed it. */
  private async catchUp(): Promise<void> {
    await this.changes.reread();
    // Not awaited, so callers go on once the table is reread, and a failed sync does not count as
    // a failed return.
    void this.webshop.syncQDSServerBasketToLocal();
  }

  private async giveUp(): Promise<void> {
    // Cleaned up before `closed` fires, so listeners no longer find the old seat.
    this.seat.CleanUp();
    this.closed.next();
    this.sheets.closeReconnectDialog();
    await this.exit.leaveTable(true);
  }
}
