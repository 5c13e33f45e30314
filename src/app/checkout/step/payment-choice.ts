import { computed, DestroyRef, inject, Injectable, signal } from '@angular/core';
import { WebShopMode } from '../../core/enumerations';
import { CoreLogService } from '../../core/log/core-log.service';
import {
  SecureCheckData,
  SecureCheckDialogComponent,
} from '../../dialogs/generic/secure-check-dialog.component';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';
import {
  BottomSheetHelperService,
  SheetHeight,
} from '../../dialogs/sheet/bottom-sheet-helper.service';
import { WebVoucherService } from '../../loyalty/client/web-voucher.service';
import { OverlaySpinnerService } from '../../shell/page/overlay-spinner.service';
import type { UserWebvoucherBalance } from '../../store/models/order-data';
import { CustomerTerms } from '../../webshop/order/customer-terms';
import { WebshopService } from '../../webshop/order/webshop.service';
import { AddPurchaseOrderDataModel, partialPaymentOf } from '../../webshop/rules/purchase-order';
import type { CheckoutPaymentmethodsModel } from '../payment/checkout-models';
import { CheckoutService } from '../payment/checkout.service';
import { CheckboxPaymentMethod, PaymentMethod } from '../payment/payment-methods';
import { DropIn } from './drop-in';
import { OrderSubmission } from './order-submission';
import { PaymentPages } from './payment-pages';
import { listedMethods } from './payment-rules';

const { None, Webvoucher, Adyen, Wallee } = CheckboxPaymentMethod;

export interface AttachedVoucher {
  cardnumber: string;
  /** With the bonus balance. */
  balance: number;
  /** In percent. */
  discount: number;
  /** True when the guest typed the code here; false when the voucher belongs to the account. */
  isTyped: boolean;
}

/** How the order is to be paid: what the backend offers, the voucher's part, the guest's choice. */
@Injectable()
export class PaymentChoice {
  private readonly log = inject(CoreLogService);
  private readonly snackBar = inject(SnackBarService);
  private readonly bottomSheet = inject(BottomSheetHelperService);
  private readonly overlay = inject(OverlaySpinnerService);
  private readonly webshop = inject(WebshopService);
  private readonly customerTerms = inject(CustomerTerms);
  private readonly lifetime = inject(DestroyRef);
  private readonly webVoucher = inject(WebVoucherService);
  private readonly checkout = inject(CheckoutService);
  private readonly submission = inject(OrderSubmission);
  private readonly pages = inject(PaymentPages);
  private readonly dropIn = inject(DropIn);

  private newestRequest = 0;
  private readonly listed = signal<PaymentMethod[] | undefined>(undefined);
  private readonly ticked = signal(None);

  readonly isInitialised = computed(() => !!this.listed());
  /** The latest request for the payment methods failed. */
  readonly hasFailed = signal(false);
  readonly voucher = signal<AttachedVoucher | undefined>(undefined);
  readonly useWebvoucherBalance = signal(true);

  readonly show_tr_webvoucher = computed(() => !!this.listed()?.includes(Webvoucher));
  readonly canUseWebvoucher = computed(
    () => this.show_tr_webvoucher() || this.webshop.canCollectBonuspoints,
  );
  /** What the guest can tick. */
  readonly methods = computed(() =>
    (this.listed() ?? []).filter(
      (method) =>
        method !== Webvoucher &&
        (method !== Adyen || this.dropIn.isReady()) &&
        (method !== Wallee || this.pages.walleePaymentMethods().length > 0),
    ),
  );
  /** There is nothing to tick, and no drop-in is on its way. */
  readonly offersNothing = computed(
    () => !this.methods().length && (!this.listed()?.includes(Adyen) || this.dropIn.hasFailed()),
  );
  readonly selectedPaymentMethod = computed(
    () => this.methods().find((method) => method === this.ticked()) ?? None,
  );

  constructor() {
    // A typed voucher ends with the step, and the basket shows no discount that would not be given.
    this.lifetime.onDestroy(() => this.customerTerms.setTypedDiscount(0));
  }

  selectPaymentMethod(method: CheckboxPaymentMethod): void {
    this.ticked.set(method);
  }

  /** A typed voucher stays as it was, ticked or not, when the guest goes back and forward again. */
  handOver(order: AddPurchaseOrderDataModel, own: UserWebvoucherBalance | null): Promise<void> {
    this.submission.order.set(order);
    if (own && this.allowsDiscount(own.discountBonus)) {
      const { cardnumber, balance, balanceBonus, discountBonus: discount } = own;
      this.voucher.set({
        cardnumber,
        balance: balance + balanceBonus || 0,
        discount,
        isTyped: false,
      });
      this.customerTerms.setTypedDiscount(0);
      return this.setUseWebvoucher(this.useWebvoucherBalance());
    }
    this.voucher.update((voucher) => (voucher?.isTyped ? voucher : undefined));
    return this.setUseWebvoucher(!!this.voucher() && this.useWebvoucherBalance());
  }

  setUseWebvoucher(isUsed: boolean): Promise<void> {
    const { balance = 0, cardnumber: code = '' } = this.voucher() ?? {};
    const amount = isUsed ? Math.max(balance, 0) : 0;
    const grossprice = this.submission.order()?.grossprice ?? 0;
    this.useWebvoucherBalance.set(isUsed);
    this.submission.change(partialPaymentOf(grossprice, { amount, code }));
    return this.TryGetPaymentMethods();
  }

  /** Attaches the voucher of a typed code; false when there is none that may be used. */
  async UseWebVoucher(code: string): Promise<boolean> {
    const { success, cardnumber, balance, balance_bonus, discount_bonus } =
      await this.overlay.during(
        this.webVoucher.GetWebVoucherForLocation(code, this.webshop.getServiceLocation()),
      );
    const isWanted = this.submission.order() && !this.lifetime.destroyed;
    if (!success || !isWanted || !this.allowsDiscount(discount_bonus)) {
      return false;
    }
    this.voucher.set({
      cardnumber,
      balance: balance + balance_bonus,
      discount: discount_bonus,
      isTyped: true,
    });
    if (await this.takeDiscount(discount_bonus)) {
      await this.setUseWebvoucher(false);
    }
    return true;
  }

  TryGetPaymentMethods(): Promise<void> {
    return this.overlay.during(this.askForMethods(++this.newestRequest));
  }

  private async askForMethods(request: number): Promise<void> {
    const order = this.submission.order();
    if (!order) {
      return;
    }
    try {
      const tableData = await this.submission.tableData();
      const answer = await this.checkout.GetPaymentMethodsFromServer(order, tableData);
      if (request === this.newestRequest) {
        await this.take(answer, order);
      }
    } catch (error) {
      this.log.error('CheckoutComponent.TryGetPaymentMethods', 'catch', error);
      if (request === this.newestRequest) {
        // The card services were prepared for another amount.
        this.dropIn.withdraw();
        this.pages.walleePaymentMethods.set([]);
        this.hasFailed.set(true);
        this.snackBar.showFailure();
      }
    }
  }

  private async take(answer: CheckoutPaymentmethodsModel, order: AddPurchaseOrderDataModel) {
    if (!Array.isArray(answer.payments)) {
      throw new Error('The answer lists no methods.');
    }
    const listed = listedMethods(answer.payments);
    if (order.partialPaymentAmount > 0 && !listed.includes(Webvoucher)) {
      // A voucher that may not pay has no checkbox to untick, and the payment would be refused.
      return this.setUseWebvoucher(false);
    }
    if (listed.includes(Wallee)) {
      this.pages.PrepareWallee(answer);
    }
    if (listed.includes(Adyen)) {
      void this.dropIn.PrepareDropIn(answer);
    } else {
      this.dropIn.withdraw();
    }
    this.ticked.update((ticked) => listed.find((method) => method === ticked) ?? None);
    this.listed.set(listed);
    this.hasFailed.set(false);
  }

  /**
   * The basket gets the discount, and so does the order that was built from it. False when the guest
   * has to see the basket first, because the delivery costs something else now or is refused.
   */
  private async takeDiscount(percent: number): Promise<boolean> {
    const { discountPercent, finalDeliveryFee, meetMinimomPrice } = this.webshop;
    this.customerTerms.setTypedDiscount(percent);
    if (this.webshop.discountPercent === discountPercent) {
      return true;
    }
    if (
      this.webshop.finalDeliveryFee !== finalDeliveryFee ||
      this.webshop.meetMinimomPrice !== meetMinimomPrice
    ) {
      this.webshop.showTermsChange();
      return false;
    }
    this.submission.change(await this.webshop.getBasketAmounts());
    return true;
  }

  /** At a table only the staff can grant a voucher's discount; the guest is told so. */
  private allowsDiscount(percent: number): boolean {
    if (percent > 0 && this.webshop.getServiceMode() === WebShopMode.OrderToTable) {
      this.openVoucherCannotBeUsed();
      return false;
    }
    return true;
  }

  private openVoucherCannotBeUsed(): void {
    this.bottomSheet.open<unknown, SecureCheckData>(SecureCheckDialogComponent, {
      panelClass: SheetHeight.medium,
      data: {
        title: 'phInHouse_Discount_Title',
        description: 'phInHouse_Voucher_Info',
        buttonTextAccept: 'phGlobal_Continue',
        icon: 'tessaro-coupon.svg',
      },
    });
  }
}
