import { computed, inject, Injectable, Service, signal } from '@angular/core';
import { Router } from '@angular/router';
import { Ordertype, WebShopMode } from '../../core/enumerations';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { CoreLogService } from '../../core/log/core-log.service';
import { injectLazy } from '../../core/utilities/inject-lazy';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';
import { rememberLeaving } from '../../inhouse/table/outside-payment';
import { NotSent } from '../../server/quendo-server-api';
import type { InHouseCheckoutData } from '../../server/table-records';
import { OverlaySpinnerService } from '../../shell/page/overlay-spinner.service';
import { withoutCustomer } from '../../store/user/who-ordered';
import { RestorePoint } from '../../webshop/order/restore-point';
import { OutOfStep } from '../../webshop/order/table-seat';
import { WebshopService } from '../../webshop/order/webshop.service';
import type { AddPurchaseOrderDataModel } from '../../webshop/rules/purchase-order';
import { CheckoutPaymentModel, LastOrderInfo, ResponseCode_Done } from '../payment/checkout-models';
import { CheckoutRefusal, CheckoutService } from '../payment/checkout.service';
import { paymentMethodOf } from '../payment/payment-methods';
import { SentOrder, SentOrders } from '../payment/sent-orders';

/** One payment at a time, also when the guest has left the step and opened it again. */
@Service()
export class PaymentTurn {
  readonly _isProcessingOrder = signal(false);

  /** Meanwhile, the other tabs of the browser cannot pay either: they hold the same basket. */
  async take(work: () => Promise<void>): Promise<void> {
    if (this._isProcessingOrder()) {
      throw new Error('Already Processing Order');
    }
    this._isProcessingOrder.set(true);
    try {
      await (navigator.locks?.request('payment', { ifAvailable: true }, (lock) =>
        lock ? work() : Promise.reject(new Error('Already Processing Order')),
      ) ?? work());
    } finally {
      this._isProcessingOrder.set(false);
    }
  }
}

/** The order may have arrived, and the guest has been told so. */
export class LostAnswer extends Error {}

/** A reload would lose the answer to an order that the backend may have taken. */
const askBeforeLeaving = (event: Event) => event.preventDefault();

/** Going back from a payment's page must not bring the pay button of an order that is paid by now. */
function reloadFromCache({ persisted }: PageTransitionEvent): void {
  if (persisted) {
    location.reload();
  }
}

/** The order of one payment step, and its way to the backend. */
@Injectable()
export class OrderSubmission {
  private readonly log = inject(CoreLogService);
  private readonly router = inject(Router);
  private readonly snackBar = inject(SnackBarService);
  private readonly environment = inject(CoreCOMService).environment;
  private readonly overlay = inject(OverlaySpinnerService);
  private readonly webshop = inject(WebshopService);
  private readonly restorePoint = inject(RestorePoint);
  private readonly checkout = inject(CheckoutService);
  private readonly sentOrders = inject(SentOrders);
  private readonly turn = inject(PaymentTurn);
  private readonly table = injectLazy(() =>
    import('../../inhouse/table/in-house-order.service').then((file) => file.InHouseOrderService),
  );
  private _order_id = '';
  private sent?: SentOrder;
  /** What that order holds. The step may have let go of it, because the basket is another by now. */
  private sentData?: AddPurchaseOrderDataModel;

  readonly order = signal<AddPurchaseOrderDataModel | undefined>(undefined);
  readonly in_house = computed(() => this.order()?.ordertype === Ordertype.inHouse);

  change(members: Partial<AddPurchaseOrderDataModel>): void {
    this.order.update((order) => order && { ...order, ...members });
  }

  /**
   * None only for an order that is not a table's. The backend trusts the seat only after the hub has
   * vouched for it.
   */
  async tableData(): Promise<InHouseCheckoutData | null> {
    if (!this.in_house()) {
      return null;
    }
    const table = await this.table();
    const data = table.GetInHouseDataModelForCheckout();
    if (!data) {
      table.OpenWarningTableClosed();
      throw new CheckoutRefusal('The table was closed.');
    }
    await table.SyncConnectionWithServer();
    return data;
  }

  /**
   * One attempt to pay, from the tap to the result page, behind the overlay. A tap during an attempt
   * does nothing; a failure is logged and told.
   */
  async attempt(name: string, work: () => Promise<void>): Promise<void> {
    if (this.turn._isProcessingOrder()) {
      return;
    }
    try {
      await this.overlay.during(this.turn.take(work));
    } catch (error) {
      this.log.error('CheckoutComponent.' + name, 'catch', error);
      // The guest has been told of these.
      if (![CheckoutRefusal, LostAnswer, OutOfStep].some((type) => error instanceof type)) {
        this.snackBar.showFailure();
      }
    }
    await this.sentOrders.refresh();
  }

  /** Voucher, cash, cashless and on account need nothing but the backend. */
  payDirectly(type: string): Promise<void> {
    return this.attempt(type, async () =>
      this.checkout.ShowFinalResult(await this._MakePaymentOnServer(type, null)),
    );
  }

  /** Resolves once all is on the device that a return from an outside page needs. */
  async _MakePaymentOnServer(type: string, data: object | null): Promise<CheckoutPaymentModel> {
    const order = (this.sentData = this.requireOrder());
    if (this.in_house() && !(await this.webshop.syncAndCompareBasket())) {
      throw new OutOfStep();
    }
    const record = await this.describe(order);
    this.sent = {
      key: Math.random(),
      sentAt: Date.now(),
      total: this.webshop.formatCurrency(order.grossprice),
      locationName: this.webshop.locationName,
      locTele: record.locTele,
      hasMail: !!record.customerMail,
      customer: await this.sentOrders.customer(),
      isAtTable: this.in_house(),
    };
    return this.send(order, async (tableData) => {
      const call = () => this.checkout.MakePaymentOnServer(type, order, tableData, data);
      const needsPage = paymentMethodOf(type)?.kind === 'page';
      const answer = await (needsPage ? call() : this.track(call));
      await this.setOrderID(answer.order_id, record, needsPage);
      return answer;
    });
  }

  async MakeAdyenPaymentDetails(data: { details?: unknown }): Promise<CheckoutPaymentModel> {
    const order = this.sentData!;
    return this.send(order, (tableData) =>
      this.track(() =>
        this.checkout.MakeAdyenPaymentDetailsOnServer(
          order.location,
          this._order_id,
          tableData,
          data,
        ),
      ),
    );
  }

  /** To be awaited before a payment service takes over: its result may never reach the app. */
  async goOutside(): Promise<void> {
    window.addEventListener('pageshow', reloadFromCache);
    if (this.sent) {
      // A phone opens the page beside the app.
      if (!this.environment.client.isMobile) {
        rememberLeaving(this.sent.sentAt);
      }
      await this.sentOrders.remember({ ...this.sent, isOutside: true });
    }
  }

  /** The order was not taken, as far as the app knows. */
  async withdraw(): Promise<void> {
    if (this.sent) {
      await this.sentOrders.settle(this.sent, false);
    }
  }

  /** The order counts as unconfirmed until it is refused, or its result is shown. */
  private async track(call: () => Promise<CheckoutPaymentModel>): Promise<CheckoutPaymentModel> {
    const { sent } = this;
    if (!sent || !this.environment.networkInformation.isOnline) {
      return call();
    }
    await this.sentOrders.remember(sent);
    try {
      return await call();
    } catch (error) {
      if (error instanceof CheckoutRefusal || error instanceof NotSent) {
        await this.withdraw();
        throw error;
      }
      return this.loseAnswer(error);
    }
  }

  /** For an answer that did not come, or that cannot be acted on: the guest may have paid. */
  async loseAnswer(error: unknown): Promise<never> {
    if (this.sent) {
      await this.sentOrders.warn(this.sent);
    }
    if (this.sent?.isAtTable) {
      await this.returnToTable();
    }
    throw new LostAnswer(String(error));
  }

  /**
   * Without an answer the guest is led from the pay button to what the table still has open. Until
   * then the payment counts as under way, because its page would follow the bill.
   */
  private async returnToTable(): Promise<void> {
    const table = await this.table();
    if (table.UserToken) {
      // A basket that was paid in advance is gone from the table.
      void this.webshop.syncQDSServerBasketToLocal();
      await table.openInHauseLandingPage({ replaceUrl: true });
    } else {
      await this.router.navigateByUrl('/', { replaceUrl: true });
    }
  }

  private requireOrder(): AddPurchaseOrderDataModel {
    const order = this.order();
    if (!order) {
      throw new Error('There is no order.');
    }
    return order;
  }

  private async send(
    { ordertype }: AddPurchaseOrderDataModel,
    call: (tableData: InHouseCheckoutData | null) => Promise<CheckoutPaymentModel>,
  ): Promise<CheckoutPaymentModel> {
    const table = ordertype === Ordertype.inHouse ? await this.table() : undefined;
    // Paying the last items closes the table, which is then nothing to warn of.
    const expectClosedTable = (isExpected: boolean) =>
      table && (table.suppressNextTableClosedWarning = isExpected);
    expectClosedTable(true);
    window.addEventListener('beforeunload', askBeforeLeaving);
    try {
      const answer = await call(await this.tableData());
      answer.sentKey = this.sent?.key;
      if (answer.done === ResponseCode_Done.Authorised && !table) {
        // Neither a reload nor another tab may offer the paid basket again.
        await this.restorePoint.remove();
      }
      return answer;
    } catch (error) {
      expectClosedTable(false);
      throw error;
    } finally {
      window.removeEventListener('beforeunload', askBeforeLeaving);
    }
  }

  /** The payment is made: a record that cannot be written must not hide that. */
  private async setOrderID(
    id: string,
    record: Omit<LastOrderInfo, 'id'>,
    needsPage: boolean,
  ): Promise<void> {
    const info = { ...record, id };
    this._order_id = id;
    this.sent = { ...this.sent!, id, info: withoutCustomer(info) };
    await this.sentOrders.remember(needsPage ? { ...this.sent, isTaken: false } : this.sent);
    try {
      await this.checkout.setLastOrderInfo(info);
    } catch (error) {
      this.log.error('CheckoutComponent.setOrderID', 'saveLastOrderInfo', error);
    }
  }

  /** Taken before the call, since the guest's order may have changed by the time it returns. */
  private async describe(order: AddPurchaseOrderDataModel): Promise<Omit<LastOrderInfo, 'id'>> {
    const { webshop } = this;
    const orEmpty = (text: Promise<string>) =>
      text.catch((error) => {
        this.log.error('CheckoutComponent.saveLastOrderInfo', 'read location', error);
        return '';
      });
    const [locTele, locationStreet] = await Promise.all([
      orEmpty(webshop.getLocationPhoneNumber()),
      orEmpty(webshop.getLocationStreet()),
      this.in_house() || webshop.saveToStorage(),
    ]);
    const isDelivery = webshop.getServiceMode() === WebShopMode.Delivery;
    const address = isDelivery ? webshop.getDelivaryAddress() : null;
    return {
      ordertype: order.ordertype,
      locTele,
      handoverDate: order.wantedHandoverDate,
      handoverTime: order.wantedHandoverTime,
      namesTime: webshop.getLocationPickupTime()?.some(({ namesTime }) => namesTime),
      handoverStreet: isDelivery
        ? address?.address || webshop.webshopOrderDataViewModel?.address || ''
        : locationStreet,
      customerMail: order.cusBillMail,
      deliveryAddressViewModel: address,
      fixedBasket: !webshop.allowBasketModification,
      basket: webshop.describeBasket(),
      returnURLSuccess: webshop.returnURLSuccess,
      returnURLFail: webshop.returnURLFail,
    };
  }
}
