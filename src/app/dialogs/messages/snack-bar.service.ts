import { inject, Service } from '@angular/core';
import type {
  MatSnackBarConfig,
  MatSnackBarHorizontalPosition,
  MatSnackBarVerticalPosition,
} from '@angular/material/snack-bar';
import { SnackBarPanelClass } from '../../core/enumerations';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { CoreLogService } from '../../core/log/core-log.service';
import { afterFirstScreen } from '../../core/utilities/after-first-screen';
import { injectLazy } from '../../core/utilities/inject-lazy';

export enum SnackBarMessage {
  successfullyExecuted = 'successfullyExecuted',
  unkownLocation = 'unkownLocation',
  failed = 'failed',
  locationNotFound = 'locationNotFound',
  UpdateFailed = 'UpdateFailed',
  deviceOffline = 'deviceOffline',
  deviceOnline = 'deviceOnline',
  unsupported = 'unsupported',
  scanAgain = 'scanAgain',
  copiedToClipboard = 'copiedToClipboard',
  basketChanged = 'basketChanged',
  signedOut = 'signedOut',
}

/** Milliseconds for a message of a whole sentence. */
export const readingTime = 7000;

@Service()
export class SnackBarService {
  // Prefetched after the first screen, so that it is there to report a lost connection.
  private readonly snackBar = injectLazy(
    () => import('@angular/material/snack-bar').then((kit) => kit.MatSnackBar),
    { prefetch: afterFirstScreen },
  );
  private readonly language = inject(CoreLanguageService);
  private readonly log = inject(CoreLogService);
  private justShown?: { text: string; duration?: number };

  /** A text that is no message key is shown as it is. */
  ShowMessage(
    message: string,
    panelClass: SnackBarPanelClass,
    duration = 3000,
    horizontalPosition: MatSnackBarHorizontalPosition = 'center',
    verticalPosition: MatSnackBarVerticalPosition = 'bottom',
  ): void {
    const text = Object.hasOwn(SnackBarMessage, message) ? this.text(message) : message;
    const options = { duration, panelClass, horizontalPosition, verticalPosition };
    // A failure to load the snack bar is only logged: reporting it would need the snack bar.
    this.open(text, options).catch((error) =>
      this.log.error('SnackBarService.ShowMessage', 'open', error),
    );
  }

  showFailure(): void {
    this.ShowMessage(SnackBarMessage.failed, SnackBarPanelClass.Error);
  }

  /** For a guest who was about to order, and has to look at the basket first. */
  showBasketChange(): void {
    this.ShowMessage(SnackBarMessage.basketChanged, SnackBarPanelClass.Warning, readingTime);
  }

  private text(message: string): string {
    return this.language.value('phSnackBarMessages.' + message);
  }

  private async open(text: string, options: MatSnackBarConfig): Promise<void> {
    // One cause often fails in several places at once. A sentence that explains it stays.
    const { justShown } = this;
    const isExplained =
      justShown?.duration === readingTime && text === this.text(SnackBarMessage.failed);
    if (text === justShown?.text || isExplained) {
      return;
    }
    this.justShown = { text, duration: options.duration };
    setTimeout(() => (this.justShown = undefined), 500);
    (await this.snackBar()).open(text, undefined, options);
  }
}
