import { inject, Service } from '@angular/core';
import { firstValueFrom, merge } from 'rxjs';
import { CoreLogService } from '../../core/log/core-log.service';
import { CoreUtils } from '../../core/utilities/core-utils';
import { Lock } from '../../core/utilities/lock';
import { within } from '../../core/utilities/time-limit';
import { HubConnectionState } from '../../server/hub-client';
import { Seat } from './seat';
import { hubPatience, TableHub } from './table-hub';

const retryDelay = 2000;

/** Opens and closes the connection to a location's hub. */
@Service()
export class TableConnection {
  private readonly log = inject(CoreLogService);
  private readonly hub = inject(TableHub);
  private readonly seat = inject(Seat);
  private closings = 0;

  /** Lock for everything that opens the connection or asks for a seat. */
  readonly turns = new Lock();
  /** False once the app itself has closed the connection. */
  autoreconnect = false;
  /** The hub client reports every failed attempt as a closed connection. */
  isOpening = false;

  get Status(): HubConnectionState {
    return this.hub.socket.Status;
  }

  /** Returns a check that stays true until the app next closes the connection. */
  watch(): () => boolean {
    const { closings } = this;
    return () => closings === this.closings;
  }

  /** Resolves when a line that was lost is back with its seat, or has been given up. */
  async whenSettled(): Promise<void> {
    if (this.Status === HubConnectionState.reconnecting) {
      const { ObserveReconnected, ObserveClosed } = this.hub.socket;
      await firstValueFrom(merge(ObserveReconnected, ObserveClosed));
    }
    await this.turns.run(async () => undefined);
  }

  /**
   * Repeats the call when the connection was lost before or during it. Only for calls that may
   * arrive twice.
   */
  async repeatIfLost<Reply>(call: () => Promise<Reply>): Promise<Reply> {
    const { userToken } = this.seat.data();
    // The line may be back before the call is reported as failed.
    let wasLost = this.Status !== HubConnectionState.connected;
    const losses = this.hub.socket.ObserveReconnecting.subscribe(() => (wasLost = true));
    try {
      return await call();
    } catch (error) {
      if (userToken && (wasLost || this.Status !== HubConnectionState.connected)) {
        await this.whenSettled();
        if (this.seat.data().userToken === userToken) {
          return call();
        }
      }
      throw error;
    } finally {
      losses.unsubscribe();
    }
  }

  /** Keeps a connection that already leads there. A seat at another location is given up. */
  async Connect(location: number): Promise<void> {
    const isElsewhere = this.seat.isHeld && this.seat.data().tableData.location !== location;
    if (isElsewhere) {
      await this.close();
    }
    this.autoreconnect = true;
    const isThere = this.hub.socket.Connection.location === location;
    if (isThere && this.Status === HubConnectionState.connected) {
      return;
    }
    const isWanted = this.watch();
    this.isOpening = true;
    try {
      await this.attempt(location, isWanted).catch(async (error) => {
        this.log.error('InHouseOrderService.Connect', 'first attempt', error);
        if (isWanted()) {
          await CoreUtils.wait(retryDelay);
        }
        await this.attempt(location, isWanted);
      });
    } finally {
      this.isOpening = false;
    }
  }

  /** Rejects when there is no connection to close. */
  Disconnect(cleanUp = true): Promise<void> {
    this.closings++;
    this.autoreconnect = false;
    if (cleanUp) {
      this.seat.CleanUp();
    }
    return this.hub.socket.Disconnect(cleanUp);
  }

  /** Gives up seat and connection, whichever there is. */
  async close(): Promise<void> {
    if (this.seat.isHeld || this.Status !== HubConnectionState.disconnected) {
      // The hub client has logged why.
      await this.Disconnect().catch(() => undefined);
    }
  }

  private async attempt(location: number, isWanted: () => boolean): Promise<void> {
    const { socket } = this.hub;
    if (isWanted()) {
      await this.stop();
      await within(hubPatience, socket.Connect(location), new Error('no connection in time'));
    }
    if (!isWanted()) {
      this.autoreconnect = false;
      await this.stop();
      throw new Error('the connection was closed meanwhile');
    }
  }

  private async stop(): Promise<void> {
    if (this.Status !== HubConnectionState.disconnected) {
      await this.hub.socket.Disconnect(false);
    }
  }
}
