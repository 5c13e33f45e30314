import { Ordertype, WebShopMode } from '../../core/enumerations';
import { CoreUtils } from '../../core/utilities/core-utils';
import type { PosTableItem, PosTableItemExtra, TablePaymentItem } from '../../server/table-records';
import type {
  DeliveryAddressViewModel,
  WebshopOrderDataViewModel,
} from '../../store/models/order-data';
import type { ProductUsingType } from '../../store/models/product';
import type { BasketItemExtraViewModel, BasketItemViewModel } from './basket-item';
import { VatStat, vatStatsOf } from './basket-sums';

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
  /** Of the prepared basket that this order pays, else empty. */
  token: string;
}

/** What a web voucher covers, and its card number. */
export interface PartialPayment {
  amount: number;
  code: string;
}

/** What is ordered or paid, and what it comes to without the tip. */
export type OrderGoods = Pick<
  AddPurchaseOrderDataModel,
  'items' | 'baseprice' | 'discountTotal' | 'deposit' | 'deliveryCost' | 'vatStats'
>;

type UnnumberedItem = Omit<AddPurchaseOrderItemDataModel, 'position'>;

const { centsToCurrency, moneyRound } = CoreUtils;

function roundedSum<T>(list: readonly T[], amountOf: (entry: T) => number): number {
  return moneyRound(list.reduce((sum, entry) => sum + amountOf(entry), 0));
}

function numbered(items: UnnumberedItem[]): AddPurchaseOrderItemDataModel[] {
  return items.map((item, index) => ({ position: index + 1, ...item }));
}

/** Both have the same numbers, but the backend takes vouchers as deliveries. */
export function mapWebShopModeToOrderType(mode: WebShopMode | null, isFixed = false): Ordertype {
  if (mode === WebShopMode.Webvoucher) {
    return isFixed ? Ordertype.externalBasket : Ordertype.delivery;
  }
  return mode === WebShopMode.ExternalBasket ? Ordertype.allUnknown : Number(mode);
}

/** The sign of the date is the only mark of "as soon as possible". */
export function handoverOf(time: Date | null, asap: boolean) {
  const date = time ? CoreUtils.GetYMDFromMoment(time) : 0;
  return {
    wantedHandoverDate: asap ? -date || -1 : date,
    wantedHandoverTime: time ? CoreUtils.GetHMSFromMoment(time) : 0,
  };
}

/** The time that an order is wanted for. */
export function wantedTimeOf(order: AddPurchaseOrderDataModel): Date | null {
  const date = Math.abs(order.wantedHandoverDate);
  return date > 1 ? CoreUtils.GetMomentFromInt(date, order.wantedHandoverTime) : null;
}

/** Without a delivery address the delivery fields stay empty. */
export function customerOf(data: WebshopOrderDataViewModel, delivery?: DeliveryAddressViewModel) {
  const phone = data.telephone_mobile || data.telephone1 || data.telephone2 || '';
  const mail = data.email ?? '';
  return {
    cusDeliveryCo: delivery?.co ?? '',
    cusDeliveryAdress: delivery?.address ?? '',
    cusDeliveryAddition: delivery?.addition ?? '',
    cusDeliveryPlz: delivery?.zip_code ?? '',
    cusDeliveryCity: delivery?.city ?? '',
    cusDeliveryCountry: delivery?.country ?? '',
    cusDeliveryTel: delivery ? phone : '',
    cusDeliveryMail: delivery ? mail : '',
    cusTitle: '',
    cusName: data.name ?? '',
    cusFname: data.fname ?? '',
    cusPrefix: data.prefix ?? '',
    cusBillCo: data.co ?? '',
    cusBillAdress: data.address ?? '',
    cusBillAddition: data.addition ?? '',
    cusBillPlz: data.zip_code ?? '',
    cusBillCity: data.city ?? '',
    cusBillCountry: data.country ?? '',
    cusBillTel: phone,
    cusBillMail: mail,
    tel1: data.telephone1 ?? '',
    tel2: data.telephone2 ?? '',
    telM: data.telephone_mobile ?? '',
    birth: data.bday_ymd || 0,
  };
}

export function mapBasketExtraToAddPurchaseOrderItemExtraDataModel(
  extra: BasketItemExtraViewModel,
): AddPurchaseOrderItemExtraDataModel {
  return { product_extra_id: extra.product_extra_id, count: extra.count };
}

export function mapBasketItemToAddPurchaseOrderItemDataModel(
  line: BasketItemViewModel,
  isVoucherCharge: boolean,
): UnnumberedItem {
  return {
    product_id: line.product_id,
    count: line.count,
    comment: line.comment,
    usingtype: isVoucherCharge ? -4 : line.usingtype,
    variable_price: line.variable_price || 0,
    valid_date: line.valid_date || 0,
    product_extras: line.product_extras.map(mapBasketExtraToAddPurchaseOrderItemExtraDataModel),
  };
}

export function mapBasketItemsToAddPurchaseOrderItemDataModels(
  lines: readonly BasketItemViewModel[],
  isVoucherCharge: boolean,
): AddPurchaseOrderItemDataModel[] {
  return numbered(
    lines.map((line) => mapBasketItemToAddPurchaseOrderItemDataModel(line, isVoucherCharge)),
  );
}

export function goodsOfBasket(
  lines: readonly BasketItemViewModel[],
  terms: { deliveryFee: number; locationVat: number; isVoucherCharge: boolean },
): OrderGoods {
  return {
    items: mapBasketItemsToAddPurchaseOrderItemDataModels(lines, terms.isVoucherCharge),
    baseprice: roundedSum(lines, ({ basePrice, count }) => basePrice * count),
    discountTotal: roundedSum(lines, ({ basePrice, price, count }) => (basePrice - price) * count),
    deposit: roundedSum(lines, ({ deposit, count }) => deposit * count),
    deliveryCost: moneyRound(terms.deliveryFee),
    vatStats: vatStatsOf(lines, terms.deliveryFee, terms.locationVat),
  };
}

/** The guest has chosen to pay what the table's bill does not hold any more. */
export class BillChanged extends Error {}

/** Copies of the billed items, each with the count to pay. Throws when the bill has changed. */
export function itemsToPay(
  bill: readonly PosTableItem[],
  choice: readonly TablePaymentItem[] | undefined,
): PosTableItem[] {
  const mismatch = new BillChanged('Payment item not found in pos items to pay');
  if (!choice) {
    throw mismatch;
  }
  return choice.map(({ id, prod_id, amount }) => {
    const item = bill.find((billed) => billed.id === id);
    if (!item || Number(item.productID) !== Number(prod_id) || item.amount < amount) {
      throw mismatch;
    }
    return { ...CoreUtils.GetCopy(item), amount };
  });
}

export function mapInHousePOSTableItemExtraToAddPurchaseOrderItemExtraDataModel(
  extra: PosTableItemExtra,
): AddPurchaseOrderItemExtraDataModel {
  return { product_extra_id: extra.productID, count: extra.amount };
}

/** Such items carry the ids of the point of sale, not those of the shop. */
export function mapInHousePOSTableItemToAddPurchaseOrderItemDataModel(
  item: PosTableItem,
): UnnumberedItem {
  return {
    product_id: item.productID,
    count: item.amount,
    comment: item.FT ?? '',
    usingtype: item.usingType,
    variable_price: 0,
    valid_date: item.validDate_YMD || 0,
    product_extras: (item.extras ?? []).map(
      mapInHousePOSTableItemExtraToAddPurchaseOrderItemExtraDataModel,
    ),
  };
}

export function mapInHousePOSTableItemsToAddPurchaseOrderItemDataModels(
  items: readonly PosTableItem[],
): AddPurchaseOrderItemDataModel[] {
  return numbered(items.map(mapInHousePOSTableItemToAddPurchaseOrderItemDataModel));
}

export function getVatStatsFromInHouseOrder(items: readonly PosTableItem[]): VatStat[] {
  const lines = items.map(({ price, amount, vat }) => ({
    price: centsToCurrency(price),
    deposit: 0,
    count: amount,
    vatPercent: vat / 100,
  }));
  return vatStatsOf(lines, 0, 0);
}

export function goodsOfTable(items: readonly PosTableItem[]): OrderGoods {
  return {
    items: mapInHousePOSTableItemsToAddPurchaseOrderItemDataModels(items),
    baseprice: roundedSum(items, ({ orgprice, amount }) => centsToCurrency(orgprice) * amount),
    discountTotal: roundedSum(
      items,
      ({ orgprice, price, amount }) => centsToCurrency(orgprice - price) * amount,
    ),
    deposit: 0,
    deliveryCost: 0,
    vatStats: getVatStatsFromInHouseOrder(items),
  };
}

/** A voucher covers no more than the total. */
export function partialPaymentOf(grossprice: number, { amount, code }: PartialPayment) {
  const paymentAmount = moneyRound(Math.max(grossprice - amount, 0));
  return {
    paymentAmount,
    partialPaymentAmount: moneyRound(grossprice - paymentAmount),
    partialpaymentInfo: code,
  };
}

export function amountsOf(
  goods: OrderGoods,
  tipAmount: number,
  partialPayment: PartialPayment = { amount: 0, code: '' },
) {
  const { baseprice, discountTotal, deposit, deliveryCost, vatStats } = goods;
  const tip = moneyRound(tipAmount);
  const grossprice = moneyRound(baseprice - discountTotal + deposit + tip + deliveryCost);
  return {
    ...goods,
    vatStats: vatStats.toSorted((a, b) => b.percent - a.percent),
    tip,
    grossprice,
    vat: roundedSum(vatStats, ({ vat }) => vat),
    ...partialPaymentOf(grossprice, partialPayment),
  };
}
