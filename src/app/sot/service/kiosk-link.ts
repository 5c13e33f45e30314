import { DestroyRef, inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Subject } from 'rxjs';
import { CoreLogService } from '../../core/log/core-log.service';
import { CoreUtils } from '../../core/utilities/core-utils';
import { SOTWebSocketService } from './bridge/sot-web-socket.service';
import { SOTDialogService } from './sot-dialog.service';

const bufferedLines = 200;
/** Milliseconds between two attempts; they grow by the shortest. */
const shortestPause = 1000;
const longestPause = 5000;

/** Keeps the link to the bridge open, and tells the point of sale every error line. */
@Service()
export class KioskLink {
  private readonly log = inject(CoreLogService);
  private readonly socket = inject(SOTWebSocketService);
  private readonly dialogs = inject(SOTDialogService);
  private readonly destroyRef = inject(DestroyRef);

  private readonly openings = new Subject<void>();
  /** Emits after the greeting. The bridge may have restarted and lost its state. */
  readonly opened = this.openings.asObservable();

  /** Oldest first. */
  private readonly errorLogBuffer: string[] = [];
  private isWaiting = false;

  constructor() {
    this.log.errorLogReceived
      .pipe(takeUntilDestroyed())
      .subscribe((line) => this.sendErrorLogToSOTServer(line));
  }

  keepOpen(): void {
    this.socket.connectionStatusChanged
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe((isOpen) => {
        if (isOpen) {
          this.send('SOTService.BindSOTConnection', '$01:Connection success');
          this.sendBufferedLines();
          this.dialogs.hideLoaderDialog();
          this.openings.next();
        } else {
          void this.WaitOpenSOTConnection(true);
        }
      });
  }

  /** Covers the screen meanwhile. It gives up only at the start, on a port that cannot be used. */
  async WaitOpenSOTConnection(isReconnect = false): Promise<boolean> {
    this.dialogs.showLoaderDialog();
    if (this.isWaiting) {
      return true;
    }
    this.isWaiting = true;
    let hasFailed = false;
    for (let attempt = isReconnect ? 1 : 0; !this.destroyRef.destroyed; attempt++) {
      if (attempt) {
        await CoreUtils.wait(Math.min(attempt * shortestPause, longestPause));
      }
      try {
        if (this.destroyRef.destroyed || (await this.socket.OpenConnection())) {
          break;
        }
      } catch (error) {
        if (!hasFailed) {
          this.log.error(
            'SOTService.BindSOTConnection',
            '_sotWebSocketService.OpenConnection',
            error,
          );
        }
        hasFailed = true;
        if (!isReconnect) {
          break;
        }
      }
    }
    this.isWaiting = false;
    this.dialogs.hideLoaderDialog();
    return this.socket.isConnected;
  }

  /** The screen stays covered until the bridge has accepted a new link. */
  renew(): void {
    this.socket.CloseConnection();
  }

  /** Whether the frame went out. A failure is logged under the tag. */
  send(tag: string, frame: string): boolean {
    try {
      this.socket.Send(frame);
      return true;
    } catch (error) {
      this.log.error(tag, 'try catch', error);
      return false;
    }
  }

  SOTConnectionSendServiceCall(): void {
    this.send('SOTService.SOTConnectionSendServiceCall', '$10:service');
  }

  private sendErrorLogToSOTServer(line: string): void {
    if (this.errorLogBuffer.push(line) > bufferedLines) {
      this.errorLogBuffer.shift();
    }
    this.sendBufferedLines();
  }

  private sendBufferedLines(): void {
    const lines = this.errorLogBuffer;
    while (lines.length && this.socket.isConnected && this.SOTConnectionSendLog(lines[0])) {
      lines.shift();
    }
  }

  /** A failure here is not logged, since the log would send that line through here again. */
  private SOTConnectionSendLog(line: string): boolean {
    try {
      this.socket.Send(`$09:${line}`);
      return true;
    } catch (error) {
      console.error('SOTService.SOTConnectionSendLog', 'try catch', error);
      return false;
    }
  }
}
