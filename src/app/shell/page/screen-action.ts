import { DestroyRef, inject } from '@angular/core';
import { SnackBarPanelClass } from '../../core/enumerations';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';
import { OverlaySpinnerService } from './overlay-spinner.service';

/**
 * Runs a screen's requests one at a time, under the screen's overlay, and shows a message when one
 * fails. Created in an injection context.
 */
export class ScreenAction {
  private readonly overlay = inject(OverlaySpinnerService);
  private readonly snackBar = inject(SnackBarService);
  private readonly screen = inject(DestroyRef);
  private isRunning = false;

  /** `goOn` is not called when the guest has left the screen meanwhile. */
  async run<T>(request: () => Promise<T>, goOn: (result: T) => unknown): Promise<void> {
    if (this.isRunning) {
      return;
    }
    this.isRunning = true;
    try {
      const result = await this.overlay.during(request());
      if (!this.screen.destroyed) {
        await goOn(result);
      }
    } catch {
      this.snackBar.showFailure();
    } finally {
      this.isRunning = false;
    }
  }

  showSuccess(): void {
    this.snackBar.ShowMessage('successfullyExecuted', SnackBarPanelClass.Successful);
  }

  /** The backend has answered, but not with what was asked for. */
  showRefusal(): void {
    this.snackBar.ShowMessage('failed', SnackBarPanelClass.Warning);
  }
}
