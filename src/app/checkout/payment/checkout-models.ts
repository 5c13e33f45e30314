import { AppEnvironmentConfig } from '../../../settings/app-environment-config';
import type { Ordertype } from '../../core/enumerations';
import { PlainReply } from '../../server/service-response';
import type { InHouseCheckoutData } from '../../server/table-records';
import type { DeliveryAddressViewModel } from '../../store/models/order-data';
import type { OrderedBasket } from '../../webshop/rules/ordered-basket';
import type { AddPurchaseOrderDataModel } from '../../webshop/rules/purchase-order';

declare module '../../shell/routing/route-data' {
  interface HandOver {
    CheckoutPaymentModel: CheckoutPaymentModel;
  }
}

export enum ResponseCode_Done {
  AuthenticationFinished = 'AuthenticationFinished',
  Authorised = 'Authorised',
  Cancelled = 'Cancelled',
  ChallengeShopper = 'ChallengeShopper',
  Error = 'Error',
  IdentifyShopper = 'IdentifyShopper',
  Pending = 'Pending',
  PresentToShopper = 'PresentToShopper',
  Received = 'Received',
  RedirectShopper = 'RedirectShopper',
  Refused = 'Refused',
}

const { Authorised, Cancelled, Error: Failed, Refused } = ResponseCode_Done;
/** The order was not taken. After a result that is neither here nor a success it still may be. */
export const paymentFailures: string[] = [Cancelled, Failed, Refused];
/** After any other result the order may still go through. */
export const finalResults: string[] = [Authorised, ...paymentFailures];

interface CheckoutOrderRequest {
  locale: string;
  device: string;
  channel: string;
  order: AddPurchaseOrderDataModel;
  ih_data: InHouseCheckoutData | null;
}

export interface CheckoutPaymentmethodsRequestModel extends CheckoutOrderRequest {
  with_dropin_config: true;
}

export interface CheckoutPaymentRequestModel extends CheckoutOrderRequest {
  /** Where an outside page sends the guest back to; "" on devices. */
  return_url: string;
  return_url_params: '';
  /** The provider's data; the text "null" when there are none. */
  data_json: string;
}

export interface CheckoutPaymentDetailsRequestModel {
  location: number;
  order_id: string;
  ih_data: InHouseCheckoutData | null;
  details_json: string;
}

export interface CheckoutOriginKeyRequestModel {
  origin: string;
}

export interface CheckoutApplePaySessionRequestModel {
  location: number;
  validation_url: string;
}

export interface CheckoutStoredPaymentRequestModel {
  token: string;
  order_id: string;
}

export class CheckoutOriginKeyModel extends PlainReply {
  origin_key = '';
}

export class CheckoutPublicKeyModel extends PlainReply {
  public_key = '';
}

export class CheckoutApplePaySessionModel extends PlainReply {
  session_json = '';
}

/** Of the providers' own records, only what is read here. The rest is passed on untouched. */
export interface ProviderMethods {
  /** Adyen. */
  paymentMethods?: { type: string; brands?: string[] | null }[] | null;
  /** wallee. */
  payment_methods?:
    | {
        ConnectorId: number;
        PaymentMethodId: number;
        NameTable?: { en?: string } | null;
        ImageUrl: string;
      }[]
    | null;
}

export interface ProviderConfiguration {
  /** Adyen. */
  countryCode?: string;
  amount?: unknown;
  card?: object | null;
  applepay?: object | null;
  /** wallee. */
  transaction_token?: string | null;
}

export class CheckoutPaymentmethodsModel extends PlainReply {
  /** The type keys that this order may be paid with. */
  payments: string[] | null = null;
  location = 0;
  json: string | null = null;
  config_json: string | null = null;

  private methods?: ProviderMethods | null;
  private configuration?: ProviderConfiguration | null;

  get PaymentMethods(): ProviderMethods | null {
    return (this.methods ??= JSON.parse(this.json || 'null'));
  }

  get PaymentMethodsConfig(): ProviderConfiguration | null {
    return (this.configuration ??= JSON.parse(this.config_json || 'null'));
  }
}

export interface CheckoutPaymentItem {
  /** Nine columns joined by "|", each a list joined by ",". */
  ticketnumbers: string | null;
  /** Three such columns: number, amount, document. */
  webvouchernumbers: string | null;
}

export interface RaveloReceiptData {
  url: string;
  code: string;
  pin: string;
}

/** The backend's answer to one step of a payment. */
export class CheckoutPaymentModel extends PlainReply {
  /** "DoAction": the payment goes on outside, as `action_json` says. */
  done!: `${ResponseCode_Done}` | 'DoAction';
  order_id = '';
  action_json: string | null = null;
  /** "version=1|" and the points. */
  bonuspoints: string | null = null;
  /** The digital receipt: "address|code|PIN". */
  ravelo: string | null = null;
  /** What the point of sale calls the order. */
  table_name: string | null = null;
  items: CheckoutPaymentItem[] | null = null;
  /** The app's own key of the order that this answers for: the backend can give two the same id. */
  sentKey?: number;

  /** Without an outcome it is no answer. An unreadable extra must not hide a paid order. */
  override DeserializeType(): void {
    for (const name of ['action_json', 'bonuspoints', 'ravelo'] as const) {
      if (typeof this[name] !== 'string') {
        this[name] = null;
      }
    }
    if (!Array.isArray(this.items)) {
      this.items = null;
    }
    if (typeof this.done !== 'string' && !this.action_json) {
      throw new Error('The reply names no outcome.');
    }
  }

  get BonuspointsVersion(): number {
    return Number(/^version=(\d+)[^|]*\|/.exec(this.bonuspoints ?? '')?.[1] ?? 0);
  }

  get BonuspointsForParsing(): string {
    const text = this.bonuspoints ?? '';
    return text.slice(text.indexOf('|') + 1);
  }

  get RaveloData(): RaveloReceiptData | null {
    if (!this.ravelo) {
      return null;
    }
    const [url, code = '', pin = ''] = this.ravelo.split('|');
    return { url, code, pin };
  }

  get RaveloUrlWithPin(): string | null {
    const receipt = this.RaveloData;
    return (
      receipt &&
      `${receipt.url || AppEnvironmentConfig.ReceiptServiceURI}/${receipt.code}?pin=${receipt.pin}`
    );
  }
}

/** The order that was submitted last, for the result pages and the return from an outside page. */
export interface LastOrderInfo {
  id: string;
  ordertype: Ordertype;
  /** The location's phone number. */
  locTele: string;
  /** YYYYMMDD; below 0 for as soon as possible, 0 for none. */
  handoverDate: number;
  /** HHMMSS. */
  handoverTime: number;
  /** The guest was told the time, although the order is for as soon as possible. */
  namesTime?: boolean;
  /** The guest's street for a delivery, else the location's. */
  handoverStreet: string;
  customerMail: string;
  deliveryAddressViewModel: DeliveryAddressViewModel | null;
  fixedBasket: boolean;
  /** Earlier versions did not keep it. */
  basket?: OrderedBasket;
  returnURLSuccess: string;
  returnURLFail: string;
}
