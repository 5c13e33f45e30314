/*
 * Lets a guest choose what to pay of the table's bill and holds that choice only while the guest
 * is active. The selection service keeps the choice and talks to the hub, while this component
 * runs the idle timer around it. The timer starts once the hub has opened the selection, starts
 * again with activity, and stops when the guest continues or leaves. The surrounding payment page
 * also calls start and the two timer methods, when it opens the checkout or has to return to the
 * choice.
 */
import { Component, DestroyRef, inject, output, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { InlineSVGDirective } from '../../core/icons/inline-svg.directive';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { EmptyPageComponent } from '../../core/widgets/empty-page.component';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';
import { OverlaySpinnerService } from '../../shell/page/overlay-spinner.service';
import { TipComponent } from '../../webshop/basket/tip.component';
import { WebshopService } from '../../webshop/order/webshop.service';
import { TableSheets } from '../table/table-sheets';
import { InhousePaymentOrderService } from './inhouse-payment-order.service';
import { SeatOrderComponent } from './seat-order.component';
import { sortOptions } from './seat-orders';

/** Milliseconds for which an untouched choice keeps its items from the other guests. */
const idleTime = 60_000;

/** The table's bill by guest: what to pay of it, and the tip. */
@Component({
  selector: 'qd-inhouse-payment-order',
  imports: [
    EmptyPageComponent,
    InlineSVGDirective,
    LangKeyDirective,
    SeatOrderComponent,
    TipComponent,
  ],
  providers: [InhousePaymentOrderService, OverlaySpinnerService],
  templateUrl: './inhouse-payment-order.component.html',
  // The page is laid out like the basket.
  styleUrls: [
    '../../webshop/basket/basket.component.scss',
    './inhouse-payment-order.component.scss',
  ],
})
export class InhousePaymentOrderComponent {
  private readonly destroyRef = inject(DestroyRef);
  private readonly overlay = inject(OverlaySpinnerService);
  private readonly sheets = inject(TableSheets);
  private readonly snackBar = inject(SnackBarService);
  protected readonly language = inject(CoreLanguageService);
  protected readonly selection = inject(InhousePaymentOrderService);
  protected readonly webshop = inject(WebshopService);

  /**
   * Emitted only after the hub has agreed to the choice and the selection service has continued.
   */
  readonly onContinue = output<void>();

  protected readonly sortOptions = sortOptions;
  protected readonly selectOptions = [
    { langkey: 'phInHouse_Payment_Select_All', select: () => this.selection.selectAll() },
    { langkey: 'phInHouse_Payment_Select_Own_Items', select: () => this.selection.selectMyItems() },
    { langkey: 'phInHouse_Payment_Select_None', select: () => this.selection.selectNone() },
  ];
  protected readonly selectOptionsShown = signal(false);
  protected readonly isStarted = signal(false);
  private isContinuing = false;
  private idleOrderTimeout?: ReturnType<typeof setTimeout>;

  constructor() {
    this.selection.activityTriggerd$
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.resertIdleOrderTimeout());
    // A timer that outlived the page would give up the selection and navigate away from wherever
    // the guest is by then.
    this.destroyRef.onDestroy(() => this.stopIdleOrderTimeout());
    void this.start();
  }

  /** With nothing chosen. */
  async start(): Promise<void> {
    const isStarted = await this.overlay.during(this.selection.startPaymentSelect());
    // The guest may leave during the wait. Going on would start a timer after the destroy hook has
    // already cleared it.
    if (this.destroyRef.destroyed) {
      return;
    }
    this.isStarted.set(isStarted);
    if (isStarted) {
      this.resertIdleOrderTimeout();
    } else {
      this.snackBar.showFailure();
      this.selection.retrunToInHauseServiceSelector();
    }
  }

  resertIdleOrderTimeout(): void {
    // Clearing first keeps a single timer: activity after 50 seconds moves the end to 110 seconds
    // instead of adding a second one.
    this.stopIdleOrderTimeout();
    this.idleOrderTimeout = setTimeout(() => {
      // Not awaited, so the warning and the way back do not depend on the hub's answer.
      void this.selection.abortPaymentSelect();
      this.OpenStillThereDialog();
      this.selection.retrunToInHauseServiceSelector();
    }, idleTime);
  }

  stopIdleOrderTimeout(): void {
    clearTimeout(this.idleOrderTimeout);
  }

  protected showSelectOptions(): void {
    this.selectOptionsShown.update((isShown) => !isShown);
  }

  /**
   * Waits for the hub's answer to the last tick, so that the tip is computed from the final sum.
   */
  protected async continue(): Promise<void> {
    // The flag keeps a second call from emitting twice while the first still waits for the hub.
    if (this.isContinuing || !this.selection.canContinue()) {
      return;
    }
    this.isContinuing = true;
    const isAgreed = await this.overlay.during(this.selection.whenAnswered());
    this.isContinuing = false;
    if (!isAgreed) {
      // Checked again because the choice can change during the wait, for instance when the hub's
      // answer leaves nothing to pay.
      this.snackBar.showFailure();
    } else if (this.selection.canContinue() && !this.destroyRef.destroyed) {
      // From here the time limit no longer applies. The payment page starts it again if the
      // checkout cannot be opened or the bill has changed.
      this.stopIdleOrderTimeout();
      this.selection.continue();
      this.onContinue.emit();
    }
  }

  private OpenStillThereDialog(): void {
    this.sheets.warn({
      title: 'phInHouse_Still_There_Title',
      content: 'phInHouse_Still_There_Description',
      btnLabel: 'phInHouse_Continue_Btn',
    });
  }
}
