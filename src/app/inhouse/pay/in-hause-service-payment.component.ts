import {
  Component,
  computed,
  DestroyRef,
  effect,
  inject,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { CheckoutService } from '../../checkout/payment/checkout.service';
import { CheckoutComponent } from '../../checkout/step/checkout.component';
import { PaymentTurn } from '../../checkout/step/order-submission';
import { UnconfirmedOrderComponent } from '../../checkout/step/unconfirmed-order.component';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { CoreLogService } from '../../core/log/core-log.service';
import { SwipeDirective } from '../../core/views/swipe.directive';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';
import type { InHouseTable } from '../../server/table-records';
import { OverlaySpinnerService } from '../../shell/page/overlay-spinner.service';
import { StepBarComponent } from '../../shell/page/step-bar.component';
import { SubheaderComponent } from '../../shell/page/subheader.component';
import { fetchScreen } from '../../shell/routing/fetch-screen';
import { injectSwipeBack } from '../../shell/routing/inject-swipe-back';
import { RouterHelperService } from '../../shell/routing/router-helper.service';
import { CustomerDataComponent } from '../../webshop/customer-data/customer-data.component';
import { WebshopService } from '../../webshop/order/webshop.service';
import { BillChanged, itemsToPay } from '../../webshop/rules/purchase-order';
import { InHouseOrderService } from '../table/in-house-order.service';
import { InhousePaymentOrderComponent } from './inhouse-payment-order.component';

/** The steps; each value is the text key of its label. */
enum Step {
  order = 'phPayment_Tab_Order_Overview',
  customerData = 'phPayment_Tab_Order_Data',
  payment = 'phPayment_Tab_Order_Pay',
}

/** Equal for as long as the guest pays the same. Empty once the bill does not hold all of it. */
function describeChoice({ posTable, qdsTable }: InHouseTable, userToken: string): string {
  const own = qdsTable.payments.find((payment) => payment.userToken === userToken);
  try {
    const items = itemsToPay(posTable.items, own && (own.items ?? []));
    const parts = items.map(({ id, amount, price, vat }) => [id, amount, price, vat].join());
    return JSON.stringify(parts.sort());
  } catch {
    return '';
  }
}

/** From choosing items of the table's bill to paying them. Leaving gives the choice back. */
@Component({
  selector: 'inHausePayment',
  imports: [
    CheckoutComponent,
    CustomerDataComponent,
    InhousePaymentOrderComponent,
    StepBarComponent,
    SubheaderComponent,
    SwipeDirective,
    UnconfirmedOrderComponent,
  ],
  providers: [OverlaySpinnerService],
  templateUrl: './in-hause-service-payment.component.html',
  styleUrl: '../../webshop/page/webshop.component.scss',
})
export class InHauseServicePaymentComponent {
  private readonly checkoutService = inject(CheckoutService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly log = inject(CoreLogService);
  private readonly overlay = inject(OverlaySpinnerService);
  private readonly paymentTurn = inject(PaymentTurn);
  private readonly router = inject(Router);
  private readonly routerHelper = inject(RouterHelperService);
  private readonly snackBar = inject(SnackBarService);
  private readonly table = inject(InHouseOrderService);
  private readonly webshop = inject(WebshopService);
  private readonly inhousePaymentOrder = viewChild.required(InhousePaymentOrderComponent);
  private readonly checkout = viewChild.required(CheckoutComponent);

  protected readonly Step = Step;
  protected readonly SwiperNavigateBack = injectSwipeBack(() => this.navigateBack());
  protected readonly paymentNavigations = signal([Step.order]);
  protected readonly matGroupSelectedIndex = signal(0);
  protected readonly activeLink = computed(
    () => this.paymentNavigations()[this.matGroupSelectedIndex()],
  );
  protected readonly getCustomerData = computed(() =>
    this.paymentNavigations().includes(Step.customerData),
  );

  /**
   * A payment in progress, here or outside the app, needs the page and the selection until it ends.
   */
  private readonly isPaying = computed(
    () => this.checkoutService.isOutsidePaymentOpen() || this.checkout().isPaying(),
  );
  private readonly isAborted = signal(false);
  /** The guest can still go back from the payment step. */
  private readonly isAboutToPay = computed(
    () => this.activeLink() === Step.payment && !this.isPaying() && !this.isAborted(),
  );
  /** What the guest has chosen, as the table has it. Unset while there is no table. */
  private readonly chosenBill = computed(() => {
    const table = this.table.Table();
    return table && describeChoice(table, this.table.UserToken);
  });
  /** The same as the payment step shows it. */
  private shownBill?: string;
  /** The order says who pays, and the guest has signed in or out since it was made. */
  private readonly isOfAnother = signal(false);
  private isOpeningCheckout = false;

  constructor() {
    void this.checkSeat();
    this.table.ObserveOnPaymentSelectAborted.pipe(takeUntilDestroyed()).subscribe(() =>
      this.isAborted.set(true),
    );
    effect(() => {
      if (this.isAborted() && !this.isPaying()) {
        untracked(() => this.retrunToInHauseServiceSelector());
      }
    });
    // Staff may correct the bill at any time. What it was before can no longer be paid.
    effect(() => {
      if (this.isAboutToPay() && ![undefined, this.shownBill].includes(this.chosenBill())) {
        untracked(() => this.returnToChoice());
      }
    });
    this.webshop.webshopOrderDataViewModelChangedAfterUserLoginStatusChangedObserver
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.isOfAnother.set(true));
    effect(() => {
      if (this.isAboutToPay() && this.isOfAnother()) {
        untracked(() => this.navigateBack());
      }
    });
    inject(CoreCOMService)
      .environment.events.resume.pipe(takeUntilDestroyed())
      .subscribe(() => this.isPaying() || this.retrunToInHauseServiceSelector());
    this.destroyRef.onDestroy(() => this.onLeave());
  }

  protected onContinue_order(): void {
    if (this.getCustomerData()) {
      this.changeTab(1);
    } else {
      void this.NavigateToCheckout();
    }
  }

  protected onContinue_customerData(): void {
    void this.NavigateToCheckout();
  }

  protected navigateBack(): void {
    if (this.matGroupSelectedIndex() > 0) {
      this.checkoutService.closeOutsidePayment();
      this.checkout().toggleWebDropInVisibility(false);
      this.changeTab(this.matGroupSelectedIndex() - 1);
    } else {
      this.routerHelper.navigateBackOr('/');
    }
  }

  private async checkSeat(): Promise<void> {
    const tag = 'InHauseServicePaymentComponent.ngOnInit';
    try {
      const { has_pos_connection, table_no, customer } = await this.table.GetStatus();
      if (has_pos_connection && table_no && customer) {
        const asked = this.webshop.hasCustomerInputFields ? [Step.customerData] : [];
        return this.paymentNavigations.set([Step.order, ...asked, Step.payment]);
      }
      this.log.debug(tag, 'status is not okay');
    } catch (error) {
      this.log.error(tag, 'GetStatus', error);
    }
    if (!this.destroyRef.destroyed) {
      this.snackBar.showFailure();
      await this.router.navigateByUrl('/', { replaceUrl: true });
    }
  }

  /** The overlay stops taps, but not the keyboard. */
  private async NavigateToCheckout(): Promise<void> {
    if (!this.isOpeningCheckout) {
      this.isOpeningCheckout = true;
      await this.overlay.during(this.openCheckout());
      this.isOpeningCheckout = false;
    }
  }

  private async openCheckout(): Promise<void> {
    const index = this.matGroupSelectedIndex();
    this.shownBill = this.chosenBill();
    this.isOfAnother.set(false);
    try {
      // No payment begins without the screen for its result, which must open even offline.
      await Promise.all([
        fetchScreen(this.router, 'inHouseOrderresult'),
        this.webshop.onUserChange(),
      ]);
      const order = await this.webshop.createAddPurchaseOrderDataModel(false);
      if (!this.destroyRef.destroyed && index === this.matGroupSelectedIndex()) {
        this.inhousePaymentOrder().stopIdleOrderTimeout();
        this.changeTab(index + 1);
        this.checkout().initilize(order, this.webshop.userWebvoucher);
      }
    } catch (error) {
      this.log.error('InHauseServicePaymentComponent.openCheckout', 'catch', error);
      if (this.destroyRef.destroyed) {
        return;
      }
      if (error instanceof BillChanged) {
        this.returnToChoice();
      } else {
        this.snackBar.showFailure();
        this.inhousePaymentOrder().resertIdleOrderTimeout();
      }
    }
  }

  private returnToChoice(): void {
    this.checkout().withdraw();
    this.changeTab(0);
    this.snackBar.showBasketChange();
    const choice = this.inhousePaymentOrder();
    if (this.chosenBill()) {
      choice.resertIdleOrderTimeout();
    } else {
      // What staff have taken off the bill cannot be given back one by one.
      void choice.start();
    }
  }

  private changeTab(index: number): void {
    this.matGroupSelectedIndex.set(index);
  }

  private retrunToInHauseServiceSelector(): void {
    // After a pause only the restored connection can give the selection back.
    this.table.Resume();
    void this.table.openInHauseLandingPage({ replaceUrl: true });
  }

  private onLeave(): void {
    const { table } = this;
    if (!this.paymentTurn._isProcessingOrder()) {
      // Left over from a payment that was begun outside and never finished.
      table.suppressNextTableClosedWarning = false;
    }
    // Without a seat the next join gives the selection back. The hub client has logged why.
    table.AbortPaymentSelect().catch(() => undefined);
  }
}
