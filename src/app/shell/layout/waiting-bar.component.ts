import { Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationSkipped, NavigationStart, Router } from '@angular/router';
import { filter, fromEvent, merge } from 'rxjs';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';
import { MissingContent } from '../../store/missing-content';

/**
 * Shows that content is slow in coming and says when it does not come. The next screen and the next
 * connection ask for it again, and so does the bar itself after a pause.
 */
@Component({
  selector: 'qd-waitingbar',
  template: '',
  host: { '[class.waiting]': 'isWaiting()' },
  styles: `
    :host(.waiting) {
      position: fixed;
      z-index: 2000;
      inset: 0 0 auto;
      height: 4px;
      visibility: hidden;
      background: linear-gradient(90deg, var(--brand-action) 35%, var(--app-tint) 0) 0 / 100vw;
      pointer-events: none;
      animation: waiting 1.4s 600ms linear infinite;

      @media (prefers-reduced-motion: reduce) {
        animation-timing-function: step-end;
      }
    }
    @keyframes waiting {
      from {
        visibility: visible;
      }
      to {
        visibility: visible;
        background-position: 100vw;
      }
    }
  `,
})
export class WaitingBarComponent {
  protected readonly isWaiting = () => MissingContent.isAwaited();

  constructor() {
    const snackBar = inject(SnackBarService);
    MissingContent.noticed.pipe(takeUntilDestroyed()).subscribe(() => snackBar.showFailure());
    const taps = inject(Router).events.pipe(
      filter((event) => event instanceof NavigationStart || event instanceof NavigationSkipped),
    );
    merge(taps, inject(CoreCOMService).environment.events.online)
      .pipe(takeUntilDestroyed())
      .subscribe(() => MissingContent.askAgain());
    MissingContent.storesDue
      .pipe(takeUntilDestroyed())
      .subscribe(() => MissingContent.askUnasked());
    // Before the tap itself is answered: a sheet, say, reads at once.
    fromEvent(document, 'click', { capture: true })
      .pipe(takeUntilDestroyed())
      .subscribe(() => (MissingContent.isUnasked = false));
  }
}
