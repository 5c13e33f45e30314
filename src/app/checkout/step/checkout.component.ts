/*
 * Takes an order from its host, lets the guest choose how to pay, and sends it that way.
 * `initilize` passes order and voucher to `PaymentChoice`, while `OrderSubmission` holds the order
 * from which the signals here derive whether the guest may pay and, if not, why.
 * `onConfirmOrderData` asks its questions first and then lets `pay` pick the PayPal or Wallee
 * page, the Adyen form or a direct request. The order can be withdrawn during any of the waits, so
 * it is checked again before paying. The helpers in `providers` live and end with the component.
 */
import {
  afterRenderEffect,
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { merge } from 'rxjs';
import { InlineSVGDirective } from '../../core/icons/inline-svg.directive';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { CoreLogService } from '../../core/log/core-log.service';
import { whenOnline } from '../../core/utilities/next-connection';
import { loadErrorDialog } from '../../dialogs/messages/dialog-error-notice';
import {
  SecureCheckData,
  SecureCheckDialogComponent,
} from '../../dialogs/generic/secure-check-dialog.component';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';
import {
  BottomSheetHelperService,
  SheetHeight,
} from '../../dialogs/sheet/bottom-sheet-helper.service';
import { TermsCheckComponent } from '../../dialogs/terms/terms-check.component';
import { OverlaySpinnerService } from '../../shell/page/overlay-spinner.service';
import { injectRegisterPrivacyData } from '../../shell/routing/route-data';
import type { UserWebvoucherBalance } from '../../store/models/order-data';
import { WebshopService } from '../../webshop/order/webshop.service';
import type { AddPurchaseOrderDataModel } from '../../webshop/rules/purchase-order';
import { CheckoutService } from '../payment/checkout.service';
import { CheckboxPaymentMethod, paymentMethods } from '../payment/payment-methods';
import { SentOrders } from '../payment/sent-orders';
import { DropIn } from './drop-in';
import { OrderSubmission, PaymentTurn } from './order-submission';
import { OrderTime } from './order-time';
import { PaymentChoice } from './payment-choice';
import { PaymentMethodsComponent } from './payment-methods.component';
import { PaymentPages } from './payment-pages';
import { PaymentSumsComponent } from './payment-sums.component';
import { PaymentVoucherComponent } from './payment-voucher.component';
import { unconfirmedOrderText, unconfirmedOrderTitle } from '../payment/unconfirmed-order-text';

const { None, Webvoucher, PayPal, Adyen, Wallee } = CheckboxPaymentMethod;

/** The payment step. Its host hands it the order each time the step opens. */
@Component({
  selector: 'qd-checkout',
  imports: [
    InlineSVGDirective,
    LangKeyDirective,
    PaymentMethodsComponent,
    PaymentSumsComponent,
    PaymentVoucherComponent,
    TermsCheckComponent,
  ],
  providers: [
    OverlaySpinnerService,
    OrderSubmission,
    OrderTime,
    PaymentPages,
    DropIn,
    PaymentChoice,
  ],
  templateUrl: './checkout.component.html',
  styleUrl: './checkout.component.scss',
})
export class CheckoutComponent {
  private readonly log = inject(CoreLogService);
  private readonly snackBar = inject(SnackBarService);
  private readonly bottomSheet = inject(BottomSheetHelperService);
  private readonly sentOrders = inject(SentOrders);
  private readonly time = inject(OrderTime);
  private readonly checkout = inject(CheckoutService);
  private readonly submission = inject(OrderSubmission);
  private readonly pages = inject(PaymentPages);
  private readonly dropIn = inject(DropIn);
  private readonly turn = inject(PaymentTurn);
  private readonly privacyData = injectRegisterPrivacyData();
  private readonly lifetime = inject(DestroyRef);
  protected readonly language = inject(CoreLanguageService);
  protected readonly webshop = inject(WebshopService);
  protected readonly choice = inject(PaymentChoice);

  /**
   * Read only while the provider's form is shown. The element has to be in the template, as a
   * required query throws without it.
   */
  private readonly dropInArea = viewChild.required<ElementRef<HTMLElement>>('dropInArea');
  /**
   * Covers the questions before the payment too, when `isPaying` is still false.
   */
  private isConfirming = false;

  /** An order is on its way to the backend, or its payment is confirmed in the step's form. */
  readonly isPaying = computed(
    () => this.turn._isProcessingOrder() || this.dropIn.isChallengeOpen(),
  );
  protected readonly order = this.submission.order.asReadonly();
  protected readonly in_house = this.submission.in_house;
  protected readonly AGB_innerhtml = computed(
    () => this.privacyData()?.settingsViewModel.register_term_text ?? '',
  );
  /**
   * Also true without an order, since a missing amount is not 0.
   */
  protected readonly needsMethod = computed(
    () => this.choice.selectedPaymentMethod() === None && this.order()?.paymentAmount !== 0,
  );
  protected readonly isAllowedToPay = computed(
    () => this.webshop.hasAcceptedAGB && !!this.order() && !this.needsMethod(),
  );
  /**
   * The missing method comes before the terms: with neither settled, the guest is first told to
   * choose, and reads about the terms once a method is ticked.
   */
  protected readonly lockReason = computed(() => {
    if (this.needsMethod() && this.choice.offersNothing()) {
      return this.language.value('phPayment_NoPaymentMethod');
    }
    const key = this.needsMethod()
      ? 'phPayment_ChooseYourPaymentMethod'
      : 'phWebshop_AcceptTerms_Hint';
    return this.isAllowedToPay() ? '' : this.language.value(key);
  });

  /**
   * `takeUntilDestroyed` without an argument and `afterRenderEffect` need the injection context,
   * so they cannot move to a later method. An order at a table is kept when the events below
   * arrive; any other is withdrawn.
   */
  constructor() {
    // Fetched ahead, because it opens when the connection is lost during a payment.
    whenOnline()
      .then(loadErrorDialog)
      .catch(() => undefined);
    // The basket is another by now, or paid in another tab, or the customer is somebody else.
    merge(
      this.webshop.orderTakenOver,
      this.webshop.webshopOrderDataViewModelChangedAfterUserLoginStatusChangedObserver,
    )
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.in_house() || this.withdraw());
    this.lifetime.onDestroy(() => this.checkout.closeOutsidePayment());
    // The button that had the focus is hidden then.
    afterRenderEffect(() => this.showWebDropIn && this.dropInArea().nativeElement.focus());
  }

  /** The provider's form stands in place of the step's own. */
  get showWebDropIn(): boolean {
    return this.dropIn.showWebDropIn();
  }

  toggleWebDropInVisibility(isShown: boolean): void {
    this.dropIn.showWebDropIn.set(isShown);
  }

  /**
   * What is left of an earlier attempt is closed before the new offer is fetched. The call returns
   * without waiting for that offer.
   */
  initilize(order: AddPurchaseOrderDataModel, voucher?: UserWebvoucherBalance | null): void {
    this.toggleWebDropInVisibility(false);
    this.checkout.closeOutsidePayment();
    void this.choice.handOver(order, voucher ?? null);
  }

  /** The guest would pay for something else by now. */
  withdraw(): void {
    // Makes `isAllowedToPay` false, which also stops a confirmation that is still waiting for an
    // answer. Paying is possible again after the next handover.
    this.submission.order.set(undefined);
  }

  protected changeComment(comment: string): void {
    // The comment is kept twice: in the order that will be sent, and in the webshop, from where
    // `setOrderComment` stores it.
    this.submission.change({ comment });
    this.webshop.orderComment = comment;
  }

  protected setOrderComment(): void {
    void this.webshop.saveToStorage();
  }

  protected async onConfirmOrderData(): Promise<void> {
    if (this.isConfirming || !this.isAllowedToPay()) {
      return;
    }
    // Set before the first wait, so that a second tap returns at the check above and cannot send
    // the order twice.
    this.isConfirming = true;
    try {
      // An order that is paid but whose result page did not open. Showing it comes before anything
      // else, or the same tap would pay a second time.
      if (this.checkout.unshownSuccess) {
        await this.checkout.ShowFinalResult(this.checkout.unshownSuccess);
      } else if (
        (await this.isOnPurpose()) &&
        (await this.time.confirm()) &&
        this.isAllowedToPay() &&
        !this.lifetime.destroyed
      ) {
        // Reached only after both questions and a second look at the order. A guest who chose to
        // wait still has the order and gets no message.
        await this.pay();
      } else if (!this.order() && !this.lifetime.destroyed) {
        // It changed while the guest was asked something, and nothing was sent.
        this.snackBar.showBasketChange();
      }
    } catch (error) {
      this.log.error('CheckoutComponent.onConfirmOrderData', 'catch', error);
      this.snackBar.showFailure();
    } finally {
      this.isConfirming = false;
    }
  }

  /** Where an earlier order may have arrived, the guest has to ask for another one. */
  private async isOnPurpose(): Promise<boolean> {
    // Read afresh, to include what another tab has sent. Orders at a table and others are kept
    // apart, and the newest of the same kind counts; a missing `isAtTable` is taken as false.
    const earlier = (await this.sentOrders.refresh()).findLast(
      ({ isAtTable }) => !!isAtTable === this.in_house(),
    );
    if (!earlier) {
      return true;
    }
    // Waiting is the main button, which a stray tap or key would press.
    const waits = await this.bottomSheet.ask<SecureCheckData, boolean>(SecureCheckDialogComponent, {
      panelClass: SheetHeight.full,
      data: {
        title: unconfirmedOrderTitle(earlier),
        description: () => unconfirmedOrderText(this.language, earlier),
        buttonTextAccept: 'phPayment_Unconfirmed_Wait',
        buttonTextDeny: earlier.isAtTable
          ? 'phInHouse_Payment_Unconfirmed_PayAgain'
          : 'phPayment_Unconfirmed_OrderAgain',
        icon: 'tessaro-achtung.svg',
      },
    });
    // Only the second button gives false. A sheet that ends without an answer counts as waiting.
    return waits === false;
  }

  private async pay(): Promise<void> {
    const method = this.methodToPayWith();
    if (method === PayPal) {
      await this.pages.PayPal();
    } else if (method === Adyen) {
      // Not awaited, as the order is sent later, when the guest submits the form.
      this.dropIn.Adyen();
    } else if (method === Wallee) {
      await this.pages.Wallee();
      // The methods are fetched again while the page still needs a transaction, but not for a step
      // that has been left.
      if (this.pages.needsTransaction && !this.lifetime.destroyed) {
        await this.choice.TryGetPaymentMethods();
      }
    } else if (method === None) {
      // Only an amount of 0 gets here without a method, when no direct one is on offer.
      // `onConfirmOrderData` catches the error and shows a failure.
      throw new Error('No method can complete an order that costs nothing.');
    } else {
      await this.submission.payDirectly(paymentMethods[method].key);
    }
  }

  /** A voucher that covers all beats any tick. An order that costs nothing needs no tick. */
  private methodToPayWith(): CheckboxPaymentMethod {
    const { choice } = this;
    // With a voucher in use and nothing left to pay, even a ticked PayPal is passed over, so the
    // guest is not sent to a page to pay 0.
    if (choice.useWebvoucherBalance() && this.order()?.paymentAmount === 0) {
      return Webvoucher;
    }
    const direct = choice.methods().find((method) => paymentMethods[method].kind === 'direct');
    // The tick wins. The first direct method steps in only when nothing is ticked, which
    // `isAllowedToPay` permits for an amount of 0 alone.
    return choice.selectedPaymentMethod() || (direct ?? None);
  }
}
