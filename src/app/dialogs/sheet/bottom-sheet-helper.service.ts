import { createNoopScrollStrategy } from '@angular/cdk/overlay';
import type { ComponentType } from '@angular/cdk/portal';
import { inject, Service } from '@angular/core';
import type { MatBottomSheetConfig, MatBottomSheetRef } from '@angular/material/bottom-sheet';
import { firstValueFrom, from, switchMap } from 'rxjs';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { afterFirstScreen } from '../../core/utilities/after-first-screen';
import { injectLazy } from '../../core/utilities/inject-lazy';
import { ClientType } from '../../core/environment/client-info';

export type SheetOptions<D> = Pick<
  MatBottomSheetConfig<D>,
  'data' | 'panelClass' | 'autoFocus' | 'disableClose' | 'closeOnNavigation'
>;

/** What an opener can do with a sheet. */
export type SheetRef<R> = Pick<
  MatBottomSheetRef<unknown, R>,
  'afterOpened' | 'afterDismissed' | 'dismiss'
>;

export const SheetHeight = {
  medium: 'mat-bottom-sheet-container-medium',
  full: 'mat-bottom-sheet-container--full-height',
} as const;

/** Opens every sheet of the app, one at a time. A sheet closed without an answer gives `undefined`. */
@Service()
export class BottomSheetHelperService {
  // The first screen needs no sheet.
  private readonly bottomSheet = injectLazy(
    () => import('@angular/material/bottom-sheet').then((kit) => kit.MatBottomSheet),
    { prefetch: afterFirstScreen },
  );
  private readonly coreCOMService = inject(CoreCOMService);
  private latest?: SheetRef<unknown>;

  open<T, D = unknown, R = unknown>(
    component: ComponentType<T>,
    options: SheetOptions<D> = {},
  ): SheetRef<R> {
    const opening = this.openSheet<T, D, R>(component, options);
    const ref: SheetRef<R> = {
      afterOpened: () => from(opening).pipe(switchMap((sheet) => sheet.afterOpened())),
      afterDismissed: () => from(opening).pipe(switchMap((sheet) => sheet.afterDismissed())),
      dismiss: (answer) => void opening.then((sheet) => sheet.dismiss(answer)),
    };
    this.latest = ref as SheetRef<unknown>;
    return ref;
  }

  /** Waits until no sheet is open, whoever opened it. */
  async whenClosed(): Promise<void> {
    let sheet: SheetRef<unknown> | undefined;
    while (this.latest && this.latest !== sheet) {
      sheet = this.latest;
      await firstValueFrom(sheet.afterDismissed()).catch(() => undefined);
    }
  }

  /** Opens a sheet, whose code may still be on its way, and waits for the guest's answer. */
  async ask<Data, Answer>(
    component: ComponentType<unknown> | Promise<ComponentType<unknown>>,
    options: SheetOptions<Data> = {},
  ): Promise<Answer | undefined> {
    const loaded = typeof component === 'function' ? component : await component;
    const sheet = this.open<unknown, Data, Answer>(loaded, options);
    return firstValueFrom(sheet.afterDismissed(), { defaultValue: undefined });
  }

  private async openSheet<T, D, R>(
    component: ComponentType<T>,
    options: SheetOptions<D>,
  ): Promise<MatBottomSheetRef<T, R>> {
    const sheet = (await this.bottomSheet()).open<T, D, R>(component, {
      // A sheet that the guest may not close does not go with a step back either, unless asked to.
      closeOnNavigation: !options.disableClose,
      ...options,
      // Styles lock the page's scrolling. The CDK's block strategy would lose the scroll position.
      scrollStrategy: createNoopScrollStrategy(),
    });
    if (this.coreCOMService.environment.client.type === ClientType.ios) {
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
