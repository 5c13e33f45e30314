/*
 * Puts a countdown without a pause button beside a question and turns the outcome into one of
 * three results. The buttons close with "yes" or "no", and the countdown's last report closes with
 * "timeout".
 */
import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { Component, inject } from '@angular/core';
import { LangKeyDirective } from '../../../core/language/lang-key.directive';
import { CountdownDialogData, dialogTitleId, StillThereAnswer } from '../../service/kiosk-dialogs';
import { CountDown, CountdownStatus } from './count-down.component';

/** Asks whether the guest is still there, and gives up when its countdown runs out. */
@Component({
  selector: 'sot-countdowndialog',
  imports: [CountDown, LangKeyDirective],
  host: { class: 'sot-dialog' },
  template: `
    <header>
      <sot-countdown
        [countdown_sec]="timeout"
        [controls]="false"
        (statusChanged)="countdownStatusChanged($event)"
      />
      <h2 [id]="titleId" langkey="dialog_still_there"></h2>
    </header>
    <footer class="sot-buttons">
      <button type="button" class="btn" (click)="dialogRef.close('no')">
        <span langkey="dialog_still_there_no"></span>
      </button>
      <button type="button" class="btn action" (click)="dialogRef.close('yes')">
        <span langkey="dialog_still_there_yes"></span>
      </button>
    </footer>
  `,
})
export class CountdownDialogComponent {
  private readonly data = inject<CountdownDialogData | null>(DIALOG_DATA);

  protected readonly dialogRef = inject<DialogRef<StillThereAnswer>>(DialogRef);
  protected readonly titleId = dialogTitleId(this.dialogRef);
  /**
   * Data or timeout may be absent, which gives 10 s. Other values are held between 5 and 60, so 3
   * becomes 5 and 75 becomes 60.
   */
  protected readonly timeout = Math.min(Math.max(this.data?.timeout ?? 10, 5), 60);

  /**
   * The countdown also reports "start" and "stop". These must be ignored: closing on "start" would
   * end the question as soon as it appears.
   */
  protected countdownStatusChanged(status: CountdownStatus): void {
    if (status === 'done') {
      this.dialogRef.close('timeout');
    }
  }
}
