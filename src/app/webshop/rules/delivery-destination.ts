import type { DeliveryArea } from '../../store/models/location';

export function isSameText(a: string, b: string): boolean {
  return a.trim().toLowerCase() === b.trim().toLowerCase();
}

/** Where a location names towns for a postal code, the town has to be one of them. */
export function isInDeliveryArea(
  zipCode: string,
  city: string,
  areas: readonly DeliveryArea[] | null,
): boolean {
  if (!zipCode || !city) {
    return false;
  }
  if (!areas?.length) {
    return true;
  }
  const served = areas.filter(({ zip }) => isSameText(zip, zipCode));
  const hasTowns = served.some((area) => area.city);
  return served.length > 0 && (!hasTowns || served.some((area) => isSameText(area.city, city)));
}

/**
 * The area that a destination lies in. One without a town stands for the whole postal code. Without
 * a town, the destination lies in any of them as long as they cost the same.
 */
export function findDeliveryArea(
  areas: readonly DeliveryArea[],
  zipCode: string,
  city: string,
): DeliveryArea | undefined {
  const served = areas.filter(({ zip }) => isSameText(zip, zipCode));
  const termsOf = (area: DeliveryArea) => `${area.minimum_order_value} ${area.delivery_fee}`;
  const costSame = new Set(served.map(termsOf)).size === 1;
  return (
    served.find((area) => isSameText(area.city, city)) ??
    served.find((area) => !area.city) ??
    (!city && costSame ? served[0] : undefined)
  );
}
