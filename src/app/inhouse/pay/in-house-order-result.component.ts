import { Component, computed, DestroyRef, effect, inject, signal, untracked } from '@angular/core';
import { Router } from '@angular/router';
import { firstValueFrom } from 'rxjs';
import {
  CheckoutPaymentModel,
  paymentFailures,
  ResponseCode_Done,
} from '../../checkout/payment/checkout-models';
import { CheckoutService } from '../../checkout/payment/checkout.service';
import { openOutside } from '../../core/environment/outside-links';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { CoreLogService } from '../../core/log/core-log.service';
import { emphasized, fill } from '../../core/markup/fill';
import { MarkupPipe } from '../../core/markup/markup.pipe';
import { CoreUtils } from '../../core/utilities/core-utils';
import {
  ConfirmationData,
  ConfirmationModalDialogComponent,
} from '../../dialogs/generic/confirmation-modal-dialog.component';
import { BottomSheetHelperService } from '../../dialogs/sheet/bottom-sheet-helper.service';
import { OverlaySpinnerService } from '../../shell/page/overlay-spinner.service';
import { RouterHelperService } from '../../shell/routing/router-helper.service';
import { Basket } from '../../webshop/order/basket';
import { PurchaseOrderBuilder } from '../../webshop/order/purchase-order-builder';
import { TableSummary } from '../../webshop/order/table-summary';
import { WebshopService } from '../../webshop/order/webshop.service';
import { BonusLinesComponent } from '../../webshop/result/bonus-lines.component';
import { PaidOrder } from '../../webshop/result/paid-order';
import { ResultFrameComponent } from '../../webshop/result/result-frame.component';
import { InHouseOrderService } from '../table/in-house-order.service';

/** Milliseconds that calls to the hub get to finish. */
const hubGrace = 1000;

/** How a payment at the table ended, and what the table still has open. */
@Component({
  selector: 'inHouseOrderresult',
  imports: [BonusLinesComponent, LangKeyDirective, MarkupPipe, ResultFrameComponent],
  providers: [OverlaySpinnerService, PaidOrder],
  templateUrl: './in-house-order-result.component.html',
  styles: `
    :host {
      display: flow-root;
      animation: step-arrives var(--motion-settle);
    }
    .open {
      width: 100%;
      padding: var(--space-3) var(--space-4);
      border-radius: var(--corner-small);
      background: var(--brand-page);
    }
  `,
})
export class InHouseOrderResultComponent {
  private readonly basket = inject(Basket);
  private readonly bottomSheet = inject(BottomSheetHelperService);
  private readonly checkout = inject(CheckoutService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly language = inject(CoreLanguageService);
  private readonly log = inject(CoreLogService);
  private readonly orderBuilder = inject(PurchaseOrderBuilder);
  private readonly overlay = inject(OverlaySpinnerService);
  private readonly paidOrder = inject(PaidOrder);
  private readonly router = inject(Router);
  private readonly routerHelper = inject(RouterHelperService);
  private readonly summary = inject(TableSummary);
  private readonly table = inject(InHouseOrderService);
  private readonly webshop = inject(WebshopService);

  protected readonly checkoutpaymentmodel = signal<CheckoutPaymentModel | undefined>(undefined);
  protected readonly isPaid = computed(
    () => this.checkoutpaymentmodel()?.done === ResponseCode_Done.Authorised,
  );
  protected readonly hasFailed = computed(() =>
    paymentFailures.includes(this.checkoutpaymentmodel()?.done ?? ''),
  );
  private readonly returnURL = signal('');

  /** Ends when the guest is back at the table, or cannot be. False when the table did not answer. */
  private rejoin?: Promise<boolean>;
  private readonly isBack = signal(false);
  private readonly formerSeat = this.summary.current();
  /** The way to the table stays in its place while the seat is taken again. */
  private readonly seat = computed(() =>
    this.isBack() ? this.summary.current() : this.formerSeat,
  );

  protected readonly isGroupOrder = computed(() => !!this.seat().group_name);
  protected readonly showInHauseLandingPageBtn = computed(() => this.seat().place_no > 0);
  protected readonly showReturnToHomeBtn = computed(() => !this.returnURL());
  protected readonly showToRaveloBtn = computed(
    () => !!this.checkoutpaymentmodel()?.RaveloData?.code,
  );
  protected readonly hasOpenItems = computed(() => this.isBack() && this.seat().open_amount > 0);
  protected readonly openItems = computed(() =>
    fill(this.language.valueSafe('phInHouseOrderResult_OpenItems'), {
      items: emphasized(String(this.seat().open_amount)),
      total: emphasized(this.webshop.formatCurrency(this.seat().open_price)),
    }),
  );

  constructor() {
    this.table.suppressNextTableClosedWarning = true;
    this.destroyRef.onDestroy(() => (this.table.suppressNextTableClosedWarning = false));
    // While a payment is pending the page stays open, and is handed the result when that comes.
    effect(() => {
      const payment = this.routerHelper.getRouteTargetData('CheckoutPaymentModel');
      untracked(() => this.show(payment));
    });
  }

  private show(payment: CheckoutPaymentModel | undefined): void {
    if (!payment) {
      void this.leave();
      return;
    }
    this.checkoutpaymentmodel.set(payment);
    this.rejoin = this.summary.expect(this.getBackToTable(this.summary.whenSeated()));
    void this.readLastOrder();
  }

  protected async gotoRavelo(): Promise<void> {
    const data = {
      title: 'phConfirmDialog_Ravelo_Title',
      description: 'phConfirmDialog_Ravelo_Text',
      buttonText: 'phConfirmDialog_Ravelo_Button',
    };
    const sheet = ConfirmationModalDialogComponent;
    if (await this.bottomSheet.ask<ConfirmationData, boolean>(sheet, { data })) {
      openOutside(this.checkoutpaymentmodel()!.RaveloUrlWithPin!);
    }
  }

  protected async openInHauseLandingPage(): Promise<void> {
    if (await this.isAtTable()) {
      await this.table.openInHauseLandingPage();
    }
  }

  protected gotoHome(): void {
    void this.router.navigateByUrl('/');
  }

  /** In this page's place. A basket that is paid before it is ordered is not on the table's bill. */
  protected async returnToPayment(): Promise<void> {
    if (await this.isAtTable()) {
      const paysBill = await this.orderBuilder.paysTableBill().catch(() => true);
      await this.router.navigateByUrl(paysBill ? '/inHausePayment' : '/webshop', {
        replaceUrl: true,
      });
    }
  }

  /**
   * Resolves once the seat is taken again. A guest without a seat hears that the table was closed,
   * or is led home if it did not answer.
   */
  private async isAtTable(): Promise<boolean> {
    const isAnswered = await this.overlay.during(this.rejoin!);
    if (this.destroyRef.destroyed) {
      return false;
    }
    if (!this.table.UserToken && isAnswered) {
      this.table.OpenWarningTableClosed();
    } else if (!this.table.UserToken) {
      this.gotoHome();
    }
    return !!this.table.UserToken;
  }

  /** For when the payment's answer is gone, as after a reload. */
  private async leave(): Promise<void> {
    const isSeated = await this.summary.whenSeated();
    if (this.destroyRef.destroyed) {
      return;
    }
    await (isSeated
      ? this.table.openInHauseLandingPage({ replaceUrl: true })
      : this.router.navigateByUrl('/', { replaceUrl: true, skipLocationChange: true }));
  }

  /** Emptying the order gives up the seat, so it comes before the seat is taken again. */
  private async getBackToTable(earlierReturn: Promise<unknown>): Promise<boolean> {
    await firstValueFrom(this.webshop.getFullyLoadedObservable);
    if (this.isPaid()) {
      // A guest who was offline may just be getting back, which emptying the order would cut off.
      await earlierReturn;
      // The previous page still releases its selection over the connection that is about to be
      // closed.
      await Promise.race([this.basket.inTurn(async () => {}), CoreUtils.wait(hubGrace)]);
      this.paidOrder.empty(await this.checkout.getLastOrderInfo().catch(() => undefined));
    }
    const isAnswered = await this.table.TryGetBackToStoredTableOrGroup().then(
      () => true,
      (error) => {
        this.log.error('InHouseOrderResultComponent.ngOnInit', 'get back to the table', error);
        return false;
      },
    );
    this.isBack.set(true);
    return isAnswered;
  }

  private async readLastOrder(): Promise<void> {
    try {
      const lastOrder = await this.checkout.getLastOrderInfo();
      const address = this.isPaid() ? lastOrder?.returnURLSuccess : lastOrder?.returnURLFail;
      this.returnURL.set(address ?? '');
      this.paidOrder.keepAddress(lastOrder);
    } catch (error) {
      this.log.error('InHouseOrderResultComponent.ngOnInit', 'getLastOrderInfo', error);
    }
  }
}
