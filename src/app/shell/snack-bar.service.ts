import { inject, Service } from '@angular/core';
import {
  MatSnackBar,
  MatSnackBarHorizontalPosition,
  MatSnackBarVerticalPosition,
} from '@angular/material/snack-bar';
import { SnackBarPanelClass } from '../core/enumerations';
import { CoreLanguageService } from '../core/language/core-language.service';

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
  private readonly snackBar = inject(MatSnackBar);
  private readonly language = inject(CoreLanguageService);

  /** A text that is no message key is shown as it is. */
  ShowMessage(
    message: string,
    panelClass: SnackBarPanelClass,
    duration = 3000,
    horizontalPosition: MatSnackBarHorizontalPosition = 'center',
    verticalPosition: MatSnackBarVerticalPosition = 'bottom',
  ): void {
    const text = Object.hasOwn(SnackBarMessage, message)
      ? this.language.value('phSnackBarMessages.' + message)
      : message;
    this.snackBar.open(text, undefined, {
      duration,
      panelClass,
      horizontalPosition,
      verticalPosition,
    });
  }
}
