import { Location } from '@angular/common';
import { ErrorHandler, inject, Injector, Service } from '@angular/core';
import { Router } from '@angular/router';
import { filter } from 'rxjs';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { SnackBarPanelClass } from '../../core/enumerations';
import { CoreLogService } from '../../core/log/core-log.service';
import { RouterHelperService } from '../routing/router-helper.service';
import { SnackBarMessage, SnackBarService } from '../../dialogs/messages/snack-bar.service';

/** How browsers say that a part of the app could not be fetched. */
const missingFile = /dynamically imported module|Importing a module script failed/i;

/**
 * Screens and sheets are fetched when they are first needed. When that fails, the tap must not stay
 * without an answer. Some browsers never ask again for a file that did not arrive, and a new
 * release takes the old files away: then only the page loaded anew has what the guest asked for.
 */
@Service()
export class MissingFileNotice extends ErrorHandler {
  /** Dependencies are looked up on use, because this service is created before all others. */
  private readonly injector = inject(Injector);

  constructor() {
    super();
    // Who catches the failure logs it and tells the guest, but would fail at every further tap.
    inject(CoreLogService)
      .errorLogReceived.pipe(filter((line) => missingFile.test(line)))
      .subscribe((line) => void this.loadAnew(line));
  }

  override handleError(error: unknown): void {
    super.handleError(error);
    if (missingFile.test(String(error))) {
      void this.answer(String(error));
    }
  }

  private get isOnline(): boolean {
    return this.injector.get(CoreCOMService).environment.networkInformation.isOnline;
  }

  private async answer(failure: string): Promise<void> {
    if (!(await this.loadAnew(failure))) {
      const message = this.isOnline ? SnackBarMessage.failed : SnackBarMessage.deviceOffline;
      this.injector.get(SnackBarService).ShowMessage(message, SnackBarPanelClass.Error);
    }
  }

  /** At the address that the guest wanted to open. False when the page stays. */
  private async loadAnew(failure: string): Promise<boolean> {
    // Without a tap, a file that is gone for good would load the page over and over.
    const shown = this.injector.get(Router).lastSuccessfulNavigation();
    const isWanted = this.isOnline && shown && navigator.userActivation?.isActive;
    if (!isWanted || !(await isPageInReach())) {
      return false;
    }
    const { failedNavigation: failed } = this.injector.get(RouterHelperService);
    if (failed && failed.id > shown.id && failure.includes(failed.error?.message)) {
      this.injector.get(Location).go(failed.url);
    }
    window.location.reload();
    return true;
  }
}

/** A device that takes itself to be online may still have no network. */
function isPageInReach(): Promise<boolean> {
  return fetch(window.location.href, { cache: 'no-store' }).then(
    ({ ok }) => ok,
    () => false,
  );
}
