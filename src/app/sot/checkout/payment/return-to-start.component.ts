import { Component, inject, input } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { LangKeyDirective } from '../../../core/language/lang-key.directive';
import { SOTService } from '../../service/sot.service';
import { CountDown, CountdownStatus } from '../dialogs/count-down.component';

/**
 * Counts down to the start page, but not while the printer fails: the guest has no receipt then.
 * While the guest holds it, the inactivity watch takes over.
 */
@Component({
  selector: 'sot-return-to-start',
  imports: [CountDown, LangKeyDirective],
  template: `
    @if (!sot.hasPrinterNotice) {
      <sot-countdown [countdown_sec]="20" (statusChanged)="countdownStatusChanged($event)" />
      <p langkey="done_home"></p>
      @if (offersNewOrder()) {
        <button type="button" class="btn action" (click)="newOrder()">
          <span langkey="button_home"></span>
        </button>
      }
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: auto auto;
      place-content: center;
      align-items: center;
      gap: var(--space-6) var(--space-4);
      --dial: 104px;
    }
    p {
      font: var(--type-label);
      text-align: start;
    }
    .btn {
      grid-column: 1 / -1;
      min-height: 116px;
      font-size: 36px;
    }
  `,
})
export class ReturnToStartComponent {
  protected readonly sot = inject(SOTService);

  readonly offersNewOrder = input(true);

  protected readonly newOrder = this.sot.whileThisOrder(this.sot.GoToOrdertype);
  protected readonly countdownStatusChanged = this.sot.whileThisOrder((status: CountdownStatus) => {
    if (status === 'start') {
      this.sot.StopInactiveDialogTimer();
    } else if (status === 'stop') {
      this.sot.StartInactiveDialogTimer();
    } else {
      this.sot.GoToStartscreen();
    }
  });
}

/** For the pages that close an order: the point of sale's reset leads to the start page. */
export function leaveOnReset(): void {
  const sot = inject(SOTService);
  sot.evResetAfterPayment.pipe(takeUntilDestroyed()).subscribe(() => sot.GoToStartscreen());
}
