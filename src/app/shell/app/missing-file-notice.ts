import { Location } from '@angular/common';
import { ErrorHandler, inject, Injector, Service } from '@angular/core';
import { Router } from '@angular/router';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { SnackBarPanelClass } from '../../core/enumerations';
import { RouterHelperService } from '../routing/router-helper.service';
import { SnackBarMessage, SnackBarService } from '../../dialogs/messages/snack-bar.service';

/** How browsers say that a part of the app could not be fetched. */
const missingFile = /dynamically imported module|Importing a module script failed/i;

/**
 * Screens and sheets are fetched when they are first needed. When that fails, the tap must not stay
 * without an answer. Browsers never ask again for a file that did not arrive, and a new release
 * takes the old files away: then only the page loaded anew has what the guest asked for.
 */
@Service()
export class MissingFileNotice extends ErrorHandler {
  /** Dependencies are looked up on use, because this service is created before all others. */
  private readonly injector = inject(Injector);

  override handleError(error: unknown): void {
    super.handleError(error);
    if (missingFile.test(String(error))) {
      void this.answer(error);
    }
  }

  private async answer(error: unknown): Promise<void> {
    const { isOnline } = this.injector.get(CoreCOMService).environment.networkInformation;
    // Reloads only after a tap: otherwise a file that is gone for good would reload the page
    // forever.
    const hasScreen = this.injector.get(Router).lastSuccessfulNavigation() !== null;
    const isWanted = isOnline && hasScreen && navigator.userActivation?.isActive;
    if (isWanted && (await isPageInReach())) {
      const { failedNavigation } = this.injector.get(RouterHelperService);
      if (failedNavigation && failedNavigation.error === error) {
        this.injector.get(Location).go(failedNavigation.url);
      }
      window.location.reload();
      return;
    }
    const message = isOnline ? SnackBarMessage.failed : SnackBarMessage.deviceOffline;
    this.injector.get(SnackBarService).ShowMessage(message, SnackBarPanelClass.Error);
  }
}

/** A device that takes itself to be online may still have no network. */
function isPageInReach(): Promise<boolean> {
  return fetch(window.location.href, { cache: 'no-store' }).then(
    ({ ok }) => ok,
    () => false,
  );
}
