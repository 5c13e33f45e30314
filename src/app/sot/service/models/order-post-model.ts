import { CoreUtils } from '../../../core/utilities/core-utils';
import { sumOf } from './basket-extras';
import type { SOTBasketProductViewModel } from './basket-line';

export enum PayType {
  ecTerminal = 1,
  atPOS = 2,
  /** Booked on an operation card. */
  atCard = 3,
}

export enum VatLevel {
  inHouse = 1,
  pickup = 2,
}

export interface SOTOrderPostProduct {
  product_id: number;
  pe: number;
  /** Of one item, with extras and deposits. */
  price: number;
  vat_level: VatLevel;
  count: number;
  /** A `rez_id` for each unit, with commas in between. */
  addons: string;
  addons_price: number;
  valid_date: 0;
}

/** The order as the bridge takes it, members in this order. */
export interface SOTOrderPostModel {
  paymenttype: PayType;
  cardno: string;
  pagerno: number;
  customer: 0;
  webvoucherno: 0;
  tip: number;
  /** With the tip. */
  price: number;
  discount_percentage: number;
  products: SOTOrderPostProduct[];
}

/** What is shown and what is charged: reckoned in whole cents, halves upwards. */
export function tipAmount(price: number, percent: number): number {
  return Math.floor((Math.round(price * 100) * percent + 50) / 100) / 100;
}

export function withTip(order: SOTOrderPostModel, percent: number): SOTOrderPostModel {
  const tip = percent > 0 ? tipAmount(order.price, percent) : 0;
  return { ...order, tip, price: CoreUtils.moneyRound(order.price + tip) };
}

export function postProductOf(
  line: SOTBasketProductViewModel,
  vat_level: VatLevel,
): SOTOrderPostProduct {
  const repeated = (count: number, ...ids: number[]) => Array<number[]>(count).fill(ids).flat();
  const addons = line.extra_groups
    .flatMap(({ extras }) => extras)
    .flatMap(({ count, rez_id, sub_extras }) =>
      sub_extras.length
        ? sub_extras.flatMap((sub) => repeated(sub.count, rez_id, sub.rez_id))
        : repeated(count, rez_id),
    );
  return {
    product_id: line.model.product_id,
    pe: line.model.bestPE,
    price: CoreUtils.moneyRound(line.price + line.deposit),
    vat_level,
    count: line.count,
    addons: addons.join(','),
    addons_price: CoreUtils.moneyRound(sumOf(line.extra_groups, (group) => group.priceSum)),
    valid_date: 0,
  };
}
