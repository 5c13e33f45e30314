/*
 * Opens error dialogs on request and keeps count of those not yet closed. A call to show() raises
 * the count, loads the dialog code, waits for the overlay container and then waits for the dialog
 * to close.
 */
import { createNoopScrollStrategy } from '@angular/cdk/overlay';
import { inject, Injector, Service, signal } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { ErrorNotice } from '../../core/http/error-notice';
import { AppOverlayContainer } from '../sheet/app-overlay-container';
import type { TextValue } from '../sheet/dialog-text';

export const loadErrorDialog = () =>
  Promise.all([import('@angular/material/dialog'), import('./error-dialog.component')]);

/**
 * Gives each dialog its own id, so that the ARIA references of two open dialogs do not collide.
 */
let opened = 0;

/** Shows the modal error dialog, waiting for the root view if necessary. */
@Service()
export class DialogErrorNotice extends ErrorNotice {
  private readonly injector = inject(Injector);
  private readonly overlayContainer = inject(AppOverlayContainer);
  private readonly shown = signal(0);

  get isOpen(): boolean {
    return this.shown() > 0;
  }

  show(title: TextValue, description: TextValue): void {
    void this.open(title, description);
  }

  private async open(title: TextValue, description: TextValue): Promise<void> {
    const id = `error-dialog-${++opened}`;
    // Raised before the first await, so isOpen is true as soon as show() returns.
    this.shown.update((count) => count + 1);
    try {
      const [{ MatDialog }, { ErrorDialogComponent }] = await loadErrorDialog();
      await this.overlayContainer.whenPlaced;
      // For "error-dialog-1" the labels point to "error-dialog-1-title" and "error-dialog-1-text".
      // ErrorDialogComponent builds the same ids from its reference, so the suffixes must change
      // together.
      const dialog = this.injector.get(MatDialog).open(ErrorDialogComponent, {
        id,
        data: { title, description },
        ariaLabelledBy: `${id}-title`,
        ariaDescribedBy: `${id}-text`,
        panelClass: 'error-dialog-styles',
        scrollStrategy: createNoopScrollStrategy(),
      });
      // Without the default value, a stream that completes without emitting would reject here.
      await firstValueFrom(dialog.afterClosed(), { defaultValue: undefined });
    } finally {
      // Also reached when loading or opening fails; otherwise isOpen would stay true for good.
      this.shown.update((count) => count - 1);
    }
  }
}
