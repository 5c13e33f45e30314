import { inject, Service, signal } from '@angular/core';
import { Router } from '@angular/router';
import { Ordertype } from '../../core/enumerations';
import { ClientType } from '../../core/environment/client-info';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { lastOrderKey } from '../../core/environment/value-storage-facility';
import { ErrorNotice } from '../../core/http/error-notice';
import type { HttpResponse } from '../../core/http/http.service';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { CoreLogService } from '../../core/log/core-log.service';
import { logFailure } from '../../core/log/log-failure';
import { injectLazy } from '../../core/utilities/inject-lazy';
import type { RequestOptions } from '../../server/quendo-server-api';
import type { ReplyClass } from '../../server/service-response';
import type { InHouseCheckoutData } from '../../server/table-records';
import { RouterHelperService } from '../../shell/routing/router-helper.service';
import { ObjObsInjectHelper } from '../../store/obj-obs-inject-helper';
import type { AddPurchaseOrderDataModel } from '../../webshop/rules/purchase-order';
import {
  CheckoutApplePaySessionModel,
  CheckoutApplePaySessionRequestModel,
  CheckoutOriginKeyModel,
  CheckoutOriginKeyRequestModel,
  CheckoutPaymentDetailsRequestModel,
  CheckoutPaymentmethodsModel,
  CheckoutPaymentmethodsRequestModel,
  CheckoutPaymentModel,
  CheckoutPaymentRequestModel,
  CheckoutPublicKeyModel,
  CheckoutStoredPaymentRequestModel,
  LastOrderInfo,
  finalResults,
} from './checkout-models';
import { paymentMethodOf } from './payment-methods';
import { SentOrders } from './sent-orders';

const hive = 0;

/** A payment without an answer may have arrived, so the guest must not be told to try again. */
const paymentCall: RequestOptions = { withoutNotice: true };

/** As the `qd_error_code` of a reply: the backend has sent no code of its own. */
const noCode = 100;

/** The backend has refused, with its status text as the message, or the table was closed. */
export class CheckoutRefusal extends Error {}

/**
 * A gateway says so when the backend's answer did not come, and a server when the backend broke
 * down. By then the order may have been taken.
 */
function isAnswerLost({ status, qd_error_code }: HttpResponse): boolean {
  return [502, 504].includes(status) || (status === 500 && qd_error_code === noCode);
}

/** Outside pages encode the token once more at every hop. */
function fullyDecoded(token: string): string {
  const decoded = decodeURIComponent(token);
  return decoded === token ? token : fullyDecoded(decoded);
}

/** Takes payments and remembers the last order. It never repeats a call. */
@Service()
export class CheckoutService {
  private readonly log = inject(CoreLogService);
  private readonly router = inject(Router);
  private readonly routerHelper = inject(RouterHelperService);
  private readonly language = inject(CoreLanguageService);
  private readonly errorNotice = inject(ErrorNotice);
  private readonly helper = inject(ObjObsInjectHelper);
  private readonly sentOrders = inject(SentOrders);
  private readonly environment = inject(CoreCOMService).environment;
  private readonly table = injectLazy(() =>
    import('../../inhouse/table/in-house-order.service').then((file) => file.InHouseOrderService),
  );

  /**
   * The last order, when writing it to the storage failed. The stored record is then out of date.
   */
  private unwrittenOrder?: LastOrderInfo;
  private outsidePaymentEnded?: () => void;

  /** The guest is paying on a page or in a form outside the app, whose answer is still to come. */
  readonly isOutsidePaymentOpen = signal(false);
  /** A successful payment whose result page could not be opened. */
  unshownSuccess?: CheckoutPaymentModel;

  /** Resolves when the outside payment has ended, however it did. */
  openOutsidePayment(): Promise<void> {
    this.closeOutsidePayment();
    this.isOutsidePaymentOpen.set(true);
    return new Promise((resolve) => (this.outsidePaymentEnded = resolve));
  }

  closeOutsidePayment(): void {
    this.isOutsidePaymentOpen.set(false);
    this.outsidePaymentEnded?.();
  }

  GetLocale(): string {
    return this.language.getCurrentLanguage();
  }

  GetDevice(): string {
    return this.environment.client.isMobile ? this.GetChannel().toLowerCase() : 'browser';
  }

  GetChannel(): string {
    const { type } = this.environment.client;
    return type === ClientType.android ? 'Android' : type === ClientType.ios ? 'iOS' : 'Web';
  }

  GetPaymentMethodsFromServer(
    order: AddPurchaseOrderDataModel,
    ih_data: InHouseCheckoutData | null,
  ): Promise<CheckoutPaymentmethodsModel> {
    return this.request(
      CheckoutPaymentmethodsModel,
      'GetPaymentMethods',
      {
        ...this.client(),
        order,
        ih_data,
        with_dropin_config: true,
      } satisfies CheckoutPaymentmethodsRequestModel,
      { isOrder: true },
    );
  }

  GenerateOriginKey(origin: string): Promise<CheckoutOriginKeyModel> {
    return this.request(CheckoutOriginKeyModel, 'GenerateOriginKey', {
      origin,
    } satisfies CheckoutOriginKeyRequestModel);
  }

  GetPublicKey(): Promise<CheckoutPublicKeyModel> {
    return this.request(CheckoutPublicKeyModel, 'GetPublicKey');
  }

  /** The guest is told of a refusal. */
  async MakePaymentOnServer(
    type: string,
    order: AddPurchaseOrderDataModel,
    ih_data: InHouseCheckoutData | null,
    providerData: object | null,
  ): Promise<CheckoutPaymentModel> {
    const path = paymentMethodOf(type)?.path;
    if (!path) {
      this.log.error('CheckoutService.MakePaymentOnServer', 'unknown payment type', type);
    }
    try {
      return await this.request(
        CheckoutPaymentModel,
        path ?? 'MakeAdyenPayment',
        {
          ...this.client(),
          order,
          ih_data,
          return_url: this.environment.client.type === ClientType.browser ? location.origin : '',
          return_url_params: '',
          data_json: JSON.stringify(providerData),
        } satisfies CheckoutPaymentRequestModel,
        { ...paymentCall, isOrder: true },
      );
    } catch (error) {
      if (error instanceof CheckoutRefusal) {
        await this.tellOfRefusal(!!ih_data);
      }
      throw error;
    }
  }

  MakeAdyenPaymentDetailsOnServer(
    location: number,
    order_id: string,
    ih_data: InHouseCheckoutData | null,
    { details }: { details?: unknown },
  ): Promise<CheckoutPaymentModel> {
    return this.request(
      CheckoutPaymentModel,
      'MakeAdyenPaymentDetails',
      {
        location,
        order_id,
        ih_data,
        details_json: JSON.stringify(details ?? null),
      } satisfies CheckoutPaymentDetailsRequestModel,
      paymentCall,
    );
  }

  GetApplePaySessionFromServer(
    location: number,
    validation_url: string,
  ): Promise<CheckoutApplePaySessionModel> {
    return this.request(CheckoutApplePaySessionModel, 'GenerateApplePaySession', {
      location,
      validation_url,
    } satisfies CheckoutApplePaySessionRequestModel);
  }

  /** How a payment ended that was finished outside the app. */
  GetStoredCheckoutPaymentModel(
    token: string,
    order_id: string,
    options?: RequestOptions,
  ): Promise<CheckoutPaymentModel> {
    const body = { token: fullyDecoded(token), order_id };
    return this.request(
      CheckoutPaymentModel,
      'GetStoredCheckoutPaymentModel',
      body satisfies CheckoutStoredPaymentRequestModel,
      options,
    );
  }

  /** Resolves once the record is written. */
  async setLastOrderInfo(record: LastOrderInfo): Promise<void> {
    this.unwrittenOrder = record;
    await this.environment.valueStorage.set(hive, lastOrderKey, record);
    this.unwrittenOrder = undefined;
  }

  async getLastOrderInfo(): Promise<LastOrderInfo | undefined> {
    return this.unwrittenOrder ?? this.environment.valueStorage.get(hive, lastOrderKey);
  }

  /** Opens the result page, which finds the answer under the hand-over key "CheckoutPaymentModel". */
  async ShowFinalResult(model: CheckoutPaymentModel): Promise<void> {
    this.unshownSuccess = model.done === 'Authorised' ? model : undefined;
    try {
      await this.recall(model);
      const page = (await this.wasTablePayment()) ? '/inHouseOrderresult' : '/orderresult';
      this.routerHelper.setRouteTargetDataByKey('CheckoutPaymentModel', model);
      // The page of a pending payment may be open.
      if (await this.router.navigateByUrl(page, { onSameUrlNavigation: 'reload' })) {
        this.unshownSuccess = undefined;
        await this.settle(model);
      }
    } catch (error) {
      this.log.error('CheckoutService.ShowFinalResult', 'navigate', error);
    } finally {
      this.closeOutsidePayment();
    }
  }

  /** The result page tells of the last order, so the one whose result it shows takes its place. */
  private async recall({ sentKey }: CheckoutPaymentModel): Promise<void> {
    const last = await this.getLastOrderInfo().catch(() => undefined);
    const orders = await this.sentOrders.all();
    const index = orders.findIndex(({ key }) => key === sentKey);
    const { id, info } = orders[index] ?? {};
    if (!info || last?.id === id) {
      return;
    }
    // A basket that was paid since is gone, and any other is a new one.
    const basket = info.basket && { ...info.basket, products: [] };
    const isGone = orders.slice(index + 1).some(({ isTaken }) => isTaken);
    await this.setLastOrderInfo(isGone ? { ...info, basket, fixedBasket: false } : info).catch(
      () => undefined,
    );
  }

  private async settle({ done, sentKey }: CheckoutPaymentModel): Promise<void> {
    const order = (await this.sentOrders.all()).find(({ key }) => key === sentKey);
    if (order && finalResults.includes(done)) {
      await this.sentOrders.settle(order, done === 'Authorised');
    }
  }

  private async wasTablePayment(): Promise<boolean> {
    const lastOrder = await this.getLastOrderInfo().catch(() => undefined);
    return lastOrder
      ? lastOrder.ordertype === Ordertype.inHouse
      : (await this.table()).UiData.place_no > 0;
  }

  /** The staff may have closed the table during the payment, which silences the table's warning. */
  private async tellOfRefusal(isAtTable: boolean): Promise<void> {
    const table = isAtTable ? await this.table() : undefined;
    if (table && !table.GetInHouseDataModelForCheckout()) {
      table.OpenWarningTableClosed();
    } else {
      this.errorNotice.show('phErrorMessage_Title', 'phErrorMessage_Text_Checkout');
    }
  }

  private client() {
    return { locale: this.GetLocale(), device: this.GetDevice(), channel: this.GetChannel() };
  }

  /** Neither request nor reply is logged: they hold tokens, phone numbers and payment data. */
  private async request<T>(
    type: ReplyClass<T>,
    name: string,
    body?: object,
    options?: RequestOptions,
  ): Promise<T> {
    const tag = 'CheckoutService.' + name;
    const reply = this.helper.quendoServer.Api.RequestService(
      type,
      'checkout/' + name,
      body,
      options,
    );
    const { OK, Data, HttpResponse } = await logFailure(this.log, tag, 'RequestService', reply);
    if (!OK || !Data) {
      const { code, codeText, status } = HttpResponse;
      this.log.error(tag, 'RequestService (response not OK)', { code, codeText });
      // A success that cannot be read is no refusal either.
      const isRefused = status >= 400 && !isAnswerLost(HttpResponse);
      throw isRefused ? new CheckoutRefusal(codeText) : new Error(codeText);
    }
    this.log.debug(tag, 'RequestService (response OK)');
    return Data;
  }
}
