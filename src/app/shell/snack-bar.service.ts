/*
 * Shows short messages through Angular Material's snack bar, whose code is loaded on demand. The
 * constructor fetches it once the app is idle, and each message waits for the same import before
 * it opens.
 */
import { inject, Injector, Service } from '@angular/core';
import type {
  MatSnackBarConfig,
  MatSnackBarHorizontalPosition,
  MatSnackBarVerticalPosition,
} from '@angular/material/snack-bar';
import { SnackBarPanelClass } from '../core/enumerations';
import { CoreLanguageService } from '../core/language/core-language.service';
import { whenIdle } from '../core/utilities/when-idle';

/**
 * Each value repeats its key, so ShowMessage can look up a passed value among the keys.
 */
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
}

@Service()
export class SnackBarService {
  private readonly injector = inject(Injector);
  private readonly language = inject(CoreLanguageService);

  constructor() {
    // Behind the first screen, but before a lost connection is what there is to say.
    whenIdle()
      .then(() => this.load())
      .catch(() => undefined);
  }

  /** A text that is no message key is shown as it is. */
  ShowMessage(
    message: string,
    panelClass: SnackBarPanelClass,
    duration = 3000,
    horizontalPosition: MatSnackBarHorizontalPosition = 'center',
    verticalPosition: MatSnackBarVerticalPosition = 'bottom',
  ): void {
    // 'failed' becomes the text under phSnackBarMessages.failed. Object.hasOwn ignores inherited
    // names, so a text such as 'toString' is not taken for a key.
    const text = Object.hasOwn(SnackBarMessage, message)
      ? this.language.value('phSnackBarMessages.' + message)
      : message;
    void this.open(text, { duration, panelClass, horizontalPosition, verticalPosition });
  }

  private async open(text: string, options: MatSnackBarConfig): Promise<void> {
    // The class serves as the injection token and exists at run time only after the import; the
    // static import above brings types alone.
    const { MatSnackBar } = await this.load();
    this.injector.get(MatSnackBar).open(text, undefined, options);
  }

  private load() {
    return import('@angular/material/snack-bar');
  }
}
