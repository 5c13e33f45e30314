import { CoreUtils } from '../../core/utilities/core-utils';
import type { BasketItemViewModel } from './basket-item';

type Amounts = Pick<BasketItemViewModel, 'price' | 'deposit' | 'count' | 'vatPercent'>;

/** What is taxed at one rate. */
export interface VatStat {
  percent: number;
  /** Gross, not rounded. */
  assessedAmount: number;
  /** The VAT in it. */
  vat: number;
}

export interface ShippingTerms {
  deliveryFee: number;
  useFreeShipping: boolean;
  freeShippingThreshold: number;
}

/** Without a threshold, delivery is never free. */
export function offersFreeShipping(terms: {
  use_free_shipping?: boolean;
  free_shipping_threshold?: number;
}): boolean {
  return !!terms.use_free_shipping && terms.free_shipping_threshold !== undefined;
}

/** With deposits; not rounded. */
export function sumOf(lines: readonly Amounts[]): number {
  return lines.reduce((sum, { price, deposit, count }) => sum + (price + deposit) * count, 0);
}

/** What a tip is reckoned from: without deposits; not rounded. */
export function tipBaseOf(lines: readonly Amounts[]): number {
  return lines.reduce((sum, { price, count }) => sum + price * count, 0);
}

/** In steps of ten cents; the half step counts up, also where the sum falls a hair short of it. */
export function tipOf(base: number, percentage: number): number {
  const steps = (base * percentage) / 10;
  return Math.round(Number(steps.toPrecision(12))) / 10;
}

export function deliveryFeeFor(basketSum: number, terms: ShippingTerms): number {
  const isFree = terms.useFreeShipping && basketSum >= terms.freeShippingThreshold;
  return isFree ? 0 : terms.deliveryFee;
}

/** One entry for each rate, not yet rounded. */
export function addVatStat(stats: VatStat[], percent: number, amount: number): void {
  const vat = (amount * percent) / (100 + percent);
  const stat = stats.find((stat) => stat.percent === percent);
  if (stat) {
    stat.assessedAmount += amount;
    stat.vat += vat;
  } else {
    stats.push({ percent, assessedAmount: amount, vat });
  }
}

/** Deposits are taxed like their product, the fee at the location's own rate. */
export function vatStatsOf(
  lines: readonly Amounts[],
  deliveryFee: number,
  locationVat: number,
): VatStat[] {
  const stats: VatStat[] = [];
  if (deliveryFee && locationVat) {
    addVatStat(stats, locationVat, deliveryFee);
  }
  for (const line of lines) {
    addVatStat(stats, line.vatPercent, sumOf([line]));
  }
  return stats.map((stat) => ({ ...stat, vat: CoreUtils.moneyRound(stat.vat) }));
}
