/*
 * Leads a guest from the basket, by way of the customer data where those are asked for, to the
 * payment. The settings decide a list of steps, and an index into it says which one is shown.
 * Continue either moves the index on or prepares a purchase order, which is handed to the checkout
 * when it is ready. A step back lowers the index and raises a counter, by which a preparation
 * still under way notices that it has been overtaken. A change of customer can lead back to the
 * basket, but waits for a running payment.
 */
import { Component, computed, DestroyRef, inject, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { concatMap, filter, merge, take } from 'rxjs';
import { CheckoutComponent } from '../../checkout/step/checkout.component';
import { UnconfirmedOrderComponent } from '../../checkout/step/unconfirmed-order.component';
import { leaveFor } from '../../core/environment/outside-links';
import { CoreLogService } from '../../core/log/core-log.service';
import { whenOnline } from '../../core/utilities/next-connection';
import { SwipeDirective } from '../../core/views/swipe.directive';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';
import { OverlaySpinnerService } from '../../shell/page/overlay-spinner.service';
import { StepBarComponent } from '../../shell/page/step-bar.component';
import { SubheaderComponent } from '../../shell/page/subheader.component';
import { fetchScreen } from '../../shell/routing/fetch-screen';
import { injectSwipeBack } from '../../shell/routing/inject-swipe-back';
import { RouterHelperService } from '../../shell/routing/router-helper.service';
import { BasketComponent } from '../basket/basket.component';
import { CustomerDataComponent } from '../customer-data/customer-data.component';
import { WebshopService } from '../order/webshop.service';
import { TableOrder } from './table-order';

/** The steps; each value is the text key of its label. */
enum Step {
  basket = 'phWebshop_ShippingCart_Nav_Header',
  customerData = 'phWebshop_OrderData_Nav_Headero',
  payment = 'phWebshop_Payment_Nav_Header',
}

/**
 * From the basket to the payment. All steps stay in the page, hidden, so that each keeps what the
 * guest has entered; they are no entries of the history.
 */
@Component({
  selector: 'qd-webshop',
  imports: [
    BasketComponent,
    CheckoutComponent,
    CustomerDataComponent,
    StepBarComponent,
    SubheaderComponent,
    SwipeDirective,
    UnconfirmedOrderComponent,
  ],
  providers: [OverlaySpinnerService, TableOrder],
  templateUrl: './webshop.component.html',
  styleUrl: './webshop.component.scss',
})
export class WebshopComponent {
  private readonly destroyRef = inject(DestroyRef);
  private readonly log = inject(CoreLogService);
  private readonly overlay = inject(OverlaySpinnerService);
  private readonly router = inject(Router);
  private readonly routerHelper = inject(RouterHelperService);
  private readonly snackBar = inject(SnackBarService);
  private readonly table = inject(TableOrder);
  private readonly webshop = inject(WebshopService);
  private readonly customerData = viewChild(CustomerDataComponent);
  private readonly checkout = viewChild(CheckoutComponent);

  protected readonly Step = Step;
  /** Unset until the settings are read. */
  private readonly steps = signal<Step[] | undefined>(undefined);
  /**
   * The basket stands alone until the list is known. It comes first in each list that decideSteps
   * sets, so index 0 stays valid when the list is replaced.
   */
  protected readonly webshopNavigations = computed(() => this.steps() ?? [Step.basket]);
  protected readonly matGroupSelectedIndex = signal(0);
  protected readonly activeLink = computed(
    () => this.webshopNavigations()[this.matGroupSelectedIndex()],
  );
  protected readonly withCheckout = computed(() => !!this.steps()?.includes(Step.payment));
  protected readonly getCustomerData = computed(() => !!this.steps()?.includes(Step.customerData));
  protected readonly canNavigateBack = computed(
    () =>
      this.webshop.allowBasketModification ||
      !!this.webshop.returnURLBasket ||
      this.matGroupSelectedIndex() > 0,
  );

  /**
   * True while once runs some work. The constructor reads it too: a customer who changes during
   * the preparation of an order makes that order outdated, even though the payment is not shown
   * yet.
   */
  private isBusy = false;
  /** Counts the steps back: a purchase order that was begun before one is not wanted any more. */
  private turn = 0;
  protected readonly SwiperNavigateBack = injectSwipeBack(() => this.navigateBack());

  constructor() {
    // Fetched ahead, so that Continue does not have to wait for files.
    this.fetchAhead().catch(() => undefined);
    void this.decideSteps();
    // The purchase order names its customer, and has that customer's prices. Who has been signed out
    // is asked for a name again, whatever the step.
    const customerChanged =
      this.webshop.webshopOrderDataViewModelChangedAfterUserLoginStatusChangedObserver.pipe(
        filter(() => this.isBusy || this.activeLink() === Step.payment || !this.webshop.loginState),
      );
    // A checkout that is not in the page counts as idle, since its isPaying is undefined then.
    // toObservable also gives the present value, so without a payment the wait below needs no
    // further change to end.
    const isIdle = toObservable(computed(() => !this.checkout()?.isPaying()));
    // What is being paid is finished first.
    const afterPayment = concatMap(() => isIdle.pipe(filter(Boolean), take(1)));
    this.webshop.termsChanged
      .pipe(afterPayment, takeUntilDestroyed())
      .subscribe(() => this.webshop.showTermsChange());
    // concatMap takes these one after another, each once the checkout is idle. goBackTo raises the
    // turn, so an order still being prepared is dropped, and the steps are decided anew for the
    // customer who is there now.
    merge(this.webshop.orderTakenOver, customerChanged)
      .pipe(afterPayment, takeUntilDestroyed())
      .subscribe(() => {
        this.checkout()?.toggleWebDropInVisibility(false);
        this.goBackTo(0);
        void this.decideSteps();
      });
  }

  protected onContinue_basket(toGroupBasket: boolean): void {
    // The steps are missing while the settings are being read, or after that has failed. This tap
    // then only starts another read; the guest goes on with a later one.
    if (!this.steps()) {
      void this.decideSteps();
    } else if (this.getCustomerData()) {
      this.openCustomerData();
    } else if (this.withCheckout()) {
      void this.once(() => this.openCheckout(false));
    } else if (toGroupBasket) {
      void this.once(() => this.table._moveUserBasketToGroupBasketInhouse());
    } else {
      void this.once(() => this.table._orderInhouse());
    }
  }

  protected onContinue_customerData(withDeliveryAddress: boolean): void {
    void this.once(() => this.openCheckout(withDeliveryAddress));
  }

  protected navigateBack(): void {
    const [checkout, customerData] = [this.checkout(), this.customerData()];
    // From the inside out: first the drop-in closes, then the customer data return to their
    // billing part, and only then does the step itself change. Closing the drop-in leaves the turn
    // as it is.
    if (checkout?.showWebDropIn) {
      checkout.toggleWebDropInVisibility(false);
    } else if (this.activeLink() === Step.customerData && !customerData?.showBillingInfo) {
      customerData?.toggleBillingInfo(true);
    } else {
      this._navigateToPreviousTab();
    }
  }

  protected get isAtTable(): boolean {
    return !!this.webshop.ordertype?.useQDSBasket;
  }

  private async decideSteps(): Promise<void> {
    try {
      const settings = await this.webshop.getWebshopSettingsDataModel();
      // At a table the basket is the whole way if the settings let orders go without payment, or
      // if the guest is in a group. Otherwise a payment follows, at index 2 after the customer
      // data and at index 1 without them.
      if (this.isAtTable && (settings.order_inhouse_without_payment || this.table.isInGroup)) {
        this.steps.set([Step.basket]);
      } else if (this.webshop.hasCustomerInputFields) {
        this.steps.set([Step.basket, Step.customerData, Step.payment]);
      } else {
        this.steps.set([Step.basket, Step.payment]);
      }
    } catch (error) {
      this.log.error('WebshopComponent.ngOnInit', 'getWebshopSettingsDataModel', error);
      this.snackBar.showFailure();
    }
  }

  /** The overlay stops taps, but not the keyboard. */
  private async once(work: () => Promise<void>): Promise<void> {
    if (this.isBusy) {
      return;
    }
    // Set before work is called, so that a second key press during the first await finds it. The
    // finally clears it after a failure too; otherwise Continue would stay dead.
    this.isBusy = true;
    try {
      await this.overlay.during(work());
    } finally {
      this.isBusy = false;
    }
  }

  private openCustomerData(): void {
    this._changeTab(1);
    // A file that is missing loads the page anew: better now than after the guest has typed.
    this.fetchAhead().catch((error) => {
      this.log.error('WebshopComponent.openCustomerData', 'fetchAhead', error);
    });
  }

  private async fetchAhead(): Promise<void> {
    await whenOnline();
    await Promise.all([import('../order/purchase-order-builder'), this.fetchResultScreen()]);
  }

  private async openCheckout(withDeliveryAddress: boolean): Promise<void> {
    // The turn is noted before the first await and compared after the later ones. With 0 noted,
    // one step back makes it 1: an order that arrives afterwards neither starts a payment at the
    // table nor is shown.
    const { turn } = this;
    const isWanted = () => turn === this.turn && !this.destroyRef.destroyed;
    try {
      // Both must succeed before an order is created. If either fails, the guest stays on the
      // present step and gets the failure message.
      await Promise.all([this.fetchResultScreen(), this.webshop.onUserChange()]);
      const order = await this.webshop.createAddPurchaseOrderDataModel(withDeliveryAddress);
      if (this.isAtTable && isWanted()) {
        await this.table.startPayment();
      }
      // Asked again, because the guest may have gone back while startPayment ran; goBackTo has
      // then called abortPayment.
      if (isWanted()) {
        this._changeTab(this.webshopNavigations().indexOf(Step.payment));
        this.checkout()!.initilize(order, this.webshop.userWebvoucher);
      }
    } catch (error) {
      this.log.error('WebshopComponent.openCheckout', 'catch', error);
      this.snackBar.showFailure();
    }
  }

  /** No payment begins without it: the result of a paid order must open even without a connection. */
  private fetchResultScreen(): Promise<void> {
    return fetchScreen(this.router, this.isAtTable ? 'inHouseOrderresult' : 'orderresult');
  }

  private _changeTab(index: number): void {
    // Moving between the first two steps starts the customer data at their billing part. From a
    // payment at index 2 back to 1 the second test fails, so the guest returns to the part that
    // was left.
    if (index <= 1 && this.matGroupSelectedIndex() <= 1) {
      this.customerData()?.toggleBillingInfo(true);
    }
    this.matGroupSelectedIndex.set(index);
  }

  private goBackTo(index: number): void {
    this.turn++;
    if (this.isAtTable) {
      this.table.abortPayment();
    }
    this._changeTab(index);
  }

  /** The menu opens again on the group that the guest came from. */
  private _navigateToPreviousTab(): void {
    const { activeItemGroupId, allowBasketModification } = this.webshop;
    // On the first step, back means leaving: to the menu if the basket may be changed, otherwise
    // to the return address. canNavigateBack rests on the same three cases.
    if (this.matGroupSelectedIndex() > 0) {
      this.goBackTo(this.matGroupSelectedIndex() - 1);
    } else if (allowBasketModification) {
      if (activeItemGroupId !== null) {
        this.routerHelper.setRouteTargetDataByKey('activeItemGroupId', activeItemGroupId);
      }
      this.routerHelper.navigateBackOr('/menugroup');
    } else {
      this._navigateToUrlBasket();
    }
  }

  private _navigateToUrlBasket(): void {
    leaveFor(this.webshop.returnURLBasket);
  }
}
