import type { Ordertype } from '../../core/enumerations';
import type { ProductUsingType } from '../../store/models/product';
import type { VatStat } from './basket-sums';

export interface AddPurchaseOrderItemExtraDataModel {
  product_extra_id: number;
  count: number;
}

export interface AddPurchaseOrderItemDataModel {
  /** From 1. */
  position: number;
  product_id: number;
  count: number;
  comment: string;
  /** -4: credit for the customer's own voucher. */
  usingtype: ProductUsingType | -4;
  /** 0 for none. */
  variable_price: number;
  /** YYYYMMDD, 0 for none. */
  valid_date: number;
  product_extras: AddPurchaseOrderItemExtraDataModel[];
}

/** An order as the backend takes it. Amounts are in currency units, texts without a value empty. */
export interface AddPurchaseOrderDataModel {
  language: string;
  location: number;
  ordertype: Ordertype;
  currencySymbol: string;
  comment: string;
  /** YYYYMMDD, 0 for none. As soon as possible: the day below 0, or -1. */
  wantedHandoverDate: number;
  /** HHMMSS, 0 for none. */
  wantedHandoverTime: number;
  /** Has no account. */
  cusGuest: boolean;
  cusDeliveryCo: string;
  cusDeliveryAdress: string;
  cusDeliveryAddition: string;
  cusDeliveryPlz: string;
  cusDeliveryCity: string;
  cusDeliveryCountry: string;
  cusDeliveryTel: string;
  cusDeliveryMail: string;
  /** Always empty; the salutation is the prefix. */
  cusTitle: string;
  cusName: string;
  cusFname: string;
  cusPrefix: string;
  cusBillCo: string;
  cusBillAdress: string;
  cusBillAddition: string;
  cusBillPlz: string;
  cusBillCity: string;
  cusBillCountry: string;
  cusBillTel: string;
  cusBillMail: string;
  tel1: string;
  tel2: string;
  telM: string;
  /** YYYYMMDD, 0 for none. */
  birth: number;
  items: AddPurchaseOrderItemDataModel[];
  /** Before the discount. */
  baseprice: number;
  discountTotal: number;
  deposit: number;
  deliveryCost: number;
  /** The highest rate first. */
  vatStats: VatStat[];
  tip: number;
  /** All that is to be paid. */
  grossprice: number;
  vat: number;
  /** What the chosen way to pay and what a web voucher covers. */
  paymentAmount: number;
  partialPaymentAmount: number;
  /** The voucher's card number. */
  partialpaymentInfo: string;
  /** The table's code, only there. */
  qrCode?: string;
  /** Of a basket that was put together elsewhere. */
  token: string;
}
