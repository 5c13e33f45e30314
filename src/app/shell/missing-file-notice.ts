import { ErrorHandler, inject, Injector, Service } from '@angular/core';
import { CoreCOMService } from '../core/environment/core-com.service';
import { SnackBarPanelClass } from '../core/enumerations';
import { SnackBarMessage, SnackBarService } from './snack-bar.service';

/** How browsers say that a part of the app could not be fetched. */
const missingFile = /dynamically imported module|Importing a module script failed/i;

/**
 * Screens and sheets are fetched when they are first needed. When that fails, the tap must not stay
 * without an answer: the guest is offline, or a new release has taken the old files away.
 */
@Service()
export class MissingFileNotice extends ErrorHandler {
  /** What it needs is looked up when it is needed, since it stands before everything else. */
  private readonly injector = inject(Injector);

  override handleError(error: unknown): void {
    super.handleError(error);
    if (missingFile.test(String(error))) {
      const { isOnline } = this.injector.get(CoreCOMService).environment.networkInformation;
      const message = isOnline ? SnackBarMessage.failed : SnackBarMessage.deviceOffline;
      this.injector.get(SnackBarService).ShowMessage(message, SnackBarPanelClass.Error);
    }
  }
}
