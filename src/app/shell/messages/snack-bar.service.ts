import { inject, Service } from '@angular/core';
import {
  MatSnackBar,
  MatSnackBarHorizontalPosition,
  MatSnackBarVerticalPosition,
} from '@angular/material/snack-bar';
import { SnackBarPanelClass } from '../../core/enumerations';
import { CoreLanguageService } from '../../core/language/core-language.service';

/** The messages with a text of their own; any other text is shown as it is. */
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

/** Short messages at the edge of the screen that go by themselves. */
@Service()
export class SnackBarService {
  private readonly snackBar = inject(MatSnackBar);
  private readonly languageService = inject(CoreLanguageService);

  ShowMessage(
    message: string,
    panelClass: SnackBarPanelClass,
    duration = 3000,
    horizontalPosition: MatSnackBarHorizontalPosition = 'center',
    verticalPosition: MatSnackBarVerticalPosition = 'bottom',
  ): void {
    const text = Object.hasOwn(SnackBarMessage, message)
      ? this.languageService.value('phSnackBarMessages.' + message)
      : message;
    this.snackBar.open(text, undefined, {
      panelClass,
      duration,
      horizontalPosition,
      verticalPosition,
    });
  }
}
