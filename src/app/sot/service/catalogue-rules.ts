/*
 * Orders products, tells whether an advertisement runs at a given moment, and picks
 * recommendations to suit a basket.
 */
import { CoreUtils } from '../../core/utilities/core-utils';
import { MenuSortType } from '../../store/models/menu-settings';
import type { ProductDataModel } from '../../store/models/product';
import type {
  SOTAdvertisementDataModel,
  SOTRecommendationRuleDataModel,
} from '../../store/models/sot';
import type { SOTProductViewModel } from './models/product-view-model';

/** Texts compare by their character codes, as the point of sale sorts them. */
const compare = <T>(a: T, b: T) => (a < b ? -1 : a > b ? 1 : 0);

export function sortedProducts(
  products: readonly SOTProductViewModel[],
  sortType: MenuSortType,
): SOTProductViewModel[] {
  // Any other sort type gives all products the same key, so artikel_nr alone decides.
  const keyOf = (product: SOTProductViewModel) =>
    sortType === MenuSortType.Alphabetic
      ? product.label
      : sortType === MenuSortType.FreeItemnumber
        ? product.free_item_nr
        : 0;
  // The mapping makes a new array, so sorting in place leaves the caller's list untouched. Equal
  // keys compare as 0 and fall through to artikel_nr.
  return products
    .map((product) => ({ product, key: keyOf(product) }))
    .sort((a, b) => compare(a.key, b.key) || compare(a.product.artikel_nr, b.product.artikel_nr))
    .map(({ product }) => product);
}

export function isAdvertisedAt(advertisement: SOTAdvertisementDataModel, now: Date): boolean {
  const { use_limitation, limitation_days, limitation_start_hms, limitation_end_hms } =
    advertisement;
  const hms = CoreUtils.GetHMSFromMoment(now);
  // getDay() counts from Sunday as 0. Monday becomes (1 + 6) % 7 = 0 and Sunday (0 + 6) % 7 = 6.
  const daysSinceMonday = (now.getDay() + 6) % 7;
  return (
    !use_limitation ||
    (CoreUtils.isBitInBitfieldSet(limitation_days, daysSinceMonday) &&
      limitation_start_hms <= hms &&
      hms <= limitation_end_hms)
  );
}

/** A product that two rules name comes twice. */
export function recommendedIds(
  rules: readonly SOTRecommendationRuleDataModel[],
  inBasket: readonly ProductDataModel[],
): number[] {
  const hasGroup = (id: number) => inBasket.some((product) => product.inGroup([id]));
  // A rule needs all its needed groups in the basket and none of its missing ones. Without either
  // list it applies to any basket, even an empty one. Products already in the basket are dropped
  // last.
  return rules
    .filter((rule) => (rule.needed_article_group_ids ?? []).every(hasGroup))
    .filter((rule) => !rule.missing_article_group_ids?.some(hasGroup))
    .flatMap((rule) => rule.product_ids ?? [])
    .filter((id) => !inBasket.some(({ product_id }) => product_id === id));
}
