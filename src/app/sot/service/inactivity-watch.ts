import { inject, OnDestroy, Service } from '@angular/core';
import { Subject } from 'rxjs';
import { CommunicationState } from './bridge/communication-state';
import type { StillThereAnswer } from './kiosk-dialogs';
import { KioskTerminal } from './kiosk-terminal';
import { SOTDialogRef, SOTDialogService } from './sot-dialog.service';

function seconds(setting: number | undefined, otherwise: number, most: number): number {
  const value = Number(setting ?? NaN);
  return Number.isNaN(value) ? otherwise : Math.min(Math.max(value, 5), most);
}

/** Asks a guest who does nothing whether they are still there. */
@Service()
export class InactivityWatch implements OnDestroy {
  private readonly settings = inject(KioskTerminal).settings;
  private readonly state = inject(CommunicationState);
  private readonly dialogs = inject(SOTDialogService);

  private readonly endings = new Subject<'no' | 'timeout'>();
  /** The guest wants to begin anew, or has gone. */
  readonly abandoned = this.endings.asObservable();

  private timer?: ReturnType<typeof setTimeout>;
  /** Each action only records its time; a single timer checks that time when it fires. */
  private lastActionAt = 0;
  private stillThere?: SOTDialogRef<StillThereAnswer>;

  get inactive_dlg_show_timeout(): number {
    return seconds(this.settings().model.inactive_dlg_show_timeout, 30, 120);
  }

  get inactive_dlg_close_timeout(): number {
    return seconds(this.settings().model.inactive_dlg_close_timeout, 10, 60);
  }

  inactive_dlg_start(): void {
    this.lastActionAt = performance.now();
    this.inactive_dlg_startTimer(this.inactive_dlg_show_timeout * 1000);
  }

  inactive_dlg_stop(): void {
    clearTimeout(this.timer);
  }

  /** Also takes an open question back; an answer that is already on its way no longer counts. */
  end(): void {
    this.inactive_dlg_stop();
    this.stillThere?.close();
    this.stillThere = undefined;
  }

  /** A scan answers the question; a touch beside its buttons does not. */
  userActionDetected(fromDevice = false): void {
    this.lastActionAt = performance.now();
    if (fromDevice) {
      this.stillThere?.close('yes');
    }
  }

  ngOnDestroy(): void {
    this.inactive_dlg_stop();
  }

  private inactive_dlg_startTimer(milliseconds: number): void {
    const { lastActionAt } = this;
    clearTimeout(this.timer);
    this.timer = setTimeout(() => {
      if (lastActionAt === this.lastActionAt) {
        this.inactive_dlg_userInactive();
      } else {
        const idle = performance.now() - this.lastActionAt;
        this.inactive_dlg_startTimer(this.inactive_dlg_show_timeout * 1000 - idle);
      }
    }, milliseconds);
  }

  private inactive_dlg_userInactive(): void {
    if (this.state.hasComunicationError()) {
      this.inactive_dlg_start();
    } else if (!this.stillThere) {
      void this.ask();
    }
  }

  private async ask(): Promise<void> {
    const dialog = this.dialogs.openStillThereDialog(this.inactive_dlg_close_timeout);
    this.stillThere = dialog;
    const answer = await dialog.closed;
    if (this.stillThere !== dialog) {
      return;
    }
    this.stillThere = undefined;
    if (answer === 'yes') {
      this.inactive_dlg_start();
    } else {
      this.endings.next(answer === 'no' ? 'no' : 'timeout');
    }
  }
}
