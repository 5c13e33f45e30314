import { ComponentType } from '@angular/cdk/portal';
import { inject, Service } from '@angular/core';
import {
  MatBottomSheet,
  MatBottomSheetConfig,
  MatBottomSheetRef,
} from '@angular/material/bottom-sheet';
import { CoreCOMService } from '../core/environment/core-com.service';

const iOS = 2;

export type SheetOptions<D> = Pick<
  MatBottomSheetConfig<D>,
  'data' | 'panelClass' | 'autoFocus' | 'disableClose'
>;

export const SheetHeight = {
  medium: 'mat-bottom-sheet-container-medium',
  full: 'mat-bottom-sheet-container--full-height',
} as const;

/** Opens every sheet of the app, one at a time. A sheet closed without an answer gives none. */
@Service()
export class BottomSheetHelperService {
  private readonly bottomSheet = inject(MatBottomSheet);
  private readonly coreCOMService = inject(CoreCOMService);

  open<T, D = unknown, R = unknown>(
    component: ComponentType<T>,
    options: SheetOptions<D> = {},
  ): MatBottomSheetRef<T, R> {
    const sheet = this.bottomSheet.open<T, D, R>(component, {
      ...options,
      // A sheet that the guest may not close must not go with a step back either.
      closeOnNavigation: !options.disableClose,
    });
    if (this.coreCOMService.environment.client.type === iOS) {
      sheet.afterOpened().subscribe(() => this.lockPageForIOS(true));
      sheet.afterDismissed().subscribe(() => this.lockPageForIOS(false));
    }
    return sheet;
  }

  /** Keeps the page behind an open sheet from coasting on. */
  lockPageForIOS(lock: boolean): void {
    document
      .getElementById('matDrawerContainer')
      ?.classList.toggle('ios-touch-scrolling-disabled', lock);
  }
}
