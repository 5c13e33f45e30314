/*
 * Turns the menu into sale records and sorts them into one list for each pair of restaurant and
 * product range. The main group of a dish's section steers most of this: whether its price varies
 * by level, which VAT rates apply and which ranges it belongs to. The ids, groups, ranges and
 * extras lookup are exported because the detail records and shop settings must agree with them.
 */
import { stampMembers } from '../stamps.ts';
import { extras } from './extras.ts';
import type { ContentSeed } from './index.ts';
import { restaurants, type Restaurant } from './locations.ts';
import { menu, type Dish, type Section } from './menu.ts';
import { pictured } from './records.ts';

/** Numbers of the point of sale's main and sub groups. */
export const groups: Record<Section, [main: number, sub: number]> = {
  breakfast: [1, 18],
  burger: [1, 10],
  sides: [1, 11],
  bowls: [1, 12],
  pasta: [1, 13],
  pizza: [1, 14],
  grill: [1, 15],
  kids: [1, 16],
  dessert: [1, 17],
  cold: [2, 21],
  hot: [2, 22],
  bar: [2, 23],
  shop: [3, 31],
  tickets: [4, 41],
  vouchers: [5, 51],
};
/** The third level marks the guests' favourites. */
export const favourites = 900;

/** One product range for each way to order: in the house, to go, by parcel, tickets or vouchers. */
export const ranges = { house: 'A', toGo: 'B', parcel: 'C', evenings: 'D' };

/** House, delivery, regular guests; only what the kitchen makes costs more or less by level. */
export const priceLevels = [1, 2, 3];
/**
 * Each price level other than 1 needs a factor here, or cooked dishes would cost NaN at that
 * level.
 */
const levelFactors: Record<number, number> = { 1: 1, 2: 1.05, 3: 0.9 };

/**
 * A tag without a number here would come out as undefined in tag_ids.
 */
const tagIds: Record<string, number> = { veg: 1, beef: 2, hot: 3, fish: 4, gluten: 5, egg: 6 };

/** The products' own numbers, as opposed to those at the point of sale. */
export const productId = (dish: Dish) => 20000 + dish.number;

/**
 * The note "plain" beats everything else; the note "x" borrows the extras listed under another
 * key. The result is an array even when nothing is found, so callers can test its length directly.
 */
export function extrasOf({ notes, section }: Dish) {
  return notes.has('plain') ? [] : (extras[notes.get('x') ?? section] ?? []);
}

const roundTo10Cents = (amount: number) => Math.round(amount * 10) / 10;

/**
 * Only main group 1 varies by level, and level 1 returns the price unrounded. A dish at 8.90 costs
 * 9.30 at level 2 (9.345 rounded) and 8.00 at level 3 (8.01 rounded).
 */
function priceAt(level: number, { price, section }: Dish): number {
  const isCooked = groups[section][0] === 1;
  return isCooked && level !== 1 ? roundTo10Cents(price * levelFactors[level]) : price;
}

/** The price of the extras that are always chosen because they have no alternative. */
function defaultExtrasPrice(dish: Dish): number {
  // A forced group with a single option is charged at its maximum: an option at 0.50 with max 2
  // adds 1.00. These extras cost the same at each price level.
  return extrasOf(dish)
    .filter(({ forced, options }) => forced && options.length === 1)
    .reduce((sum, { max, options: [[, , , price = 0]] }) => sum + max * price, 0);
}

function vatOf(section: Section): { vat: number; vat_ah: number } {
  // Keyed by main group, so a new main group needs a row here; without one the destructuring below
  // would throw.
  const vats: Record<number, [number, number]> = {
    1: [19, 7],
    2: [19, 19],
    3: [7, 7],
    4: [19, 19],
    5: [0, 0],
  };
  const [vat, vat_ah] = vats[groups[section][0]];
  return { vat, vat_ah };
}

/** "1101-0228" as a window of this year's dates, "220000-20000" as one of times. */
const windowOf = (note: string | undefined) => (note ?? '0-0').split('-').map(Number);

/**
 * The level 1 amounts stand twice, at the top of the record and as the first entry of prices.
 */
export function productRecord(dish: Dish) {
  const { number, section, notes } = dish;
  const [main, sub] = groups[section];
  const deposit = Number(notes.get('pf') ?? 0);
  // The extras amount is a total, the dish's own price included, not a surcharge. The deposit goes
  // only into the two members ending in _ah.
  const amountsAt = (level: number) => {
    const price = priceAt(level, dish);
    return {
      price,
      extras: price + defaultExtrasPrice(dish),
      dep: 0,
      dep_ah: deposit,
      dep_with_extras: 0,
      dep_with_extras_ah: deposit,
      ...vatOf(section),
    };
  };
  // Without a note both ends are 0, and the && further down keeps that 0 instead of adding the
  // year. In 2030, "0401-0930" becomes 20300401 to 20300930.
  const [firstDay, lastDay] = windowOf(notes.get('season'));
  const [from, to] = windowOf(notes.get('night'));
  const year = new Date().getFullYear();
  const timeSet = Number(notes.get('set') ?? 0);
  return {
    id: productId(dish),
    product_id: number,
    artikel_nr: number,
    free_item_nr: number,
    label_de: dish.label_de,
    label_en: dish.label_en,
    usingtype: section === 'vouchers' ? 4 : 0,
    hgr_grp_id_item: main,
    wgr_grp_id_item: sub,
    ugr_grp_id_item: notes.has('fav') ? favourites : 0,
    tag_ids: dish.tags.map((tag) => tagIds[tag]),
    saleable: true,
    deleted: false,
    scheduled: timeSet > 0 || lastDay > 0 || from > 0,
    scheduled_from_ymd: firstDay && year * 10000 + firstDay,
    scheduled_to_ymd: lastDay && year * 10000 + lastDay,
    scheduled_from_hms: from,
    scheduled_to_hms: to,
    time_set: timeSet,
    ...amountsAt(1),
    prices: priceLevels.map((pe) => ({ pe, ...amountsAt(pe) })),
    noDiscount: notes.has('full'),
    minDiscountPrice: Number(notes.get('min') ?? 0),
    hasExtras: extrasOf(dish).length > 0,
    ask_age: Number(notes.get('age') ?? 0),
    ...(dish.picture ? pictured : stampMembers('last_image_update_at', { ymd: -1, hms: -1 })),
  };
}

/**
 * Shop goods go by parcel, tickets and vouchers under evenings. For food and drinks a note named
 * after the range letter limits the dish to that range, house winning if both are set; with
 * neither it is in both.
 */
function rangesOf({ section, notes }: Dish): string[] {
  const [main] = groups[section];
  if (main > 2) {
    return [main === 3 ? ranges.parcel : ranges.evenings];
  }
  const { house, toGo } = ranges;
  return notes.has(house) ? [house] : notes.has(toGo) ? [toGo] : [house, toGo];
}

/**
 * Shop, tickets and vouchers depend on what the restaurant offers, kitchen and bar sections on
 * what it serves. A restaurant without a serves list sells all of the latter.
 */
function isSoldAt({ offers, serves }: Restaurant, section: Section): boolean {
  switch (section) {
    case 'shop':
      return offers.includes('retail');
    case 'tickets':
      return offers.includes('ticket');
    case 'vouchers':
      return offers.includes('webvoucher');
    default:
      return serves?.includes(section) ?? true;
  }
}

export function products(): ContentSeed[] {
  // Built once per dish and shared between the lists, so changing a record in one list would
  // change it in the others. The lookup works by object identity, which holds because both passes
  // use the same menu.
  const records = new Map(menu.map((dish) => [dish, productRecord(dish)]));
  // Each pair yields a seed with a key like "4711_A", even when no dish is left for it.
  return restaurants.flatMap((restaurant) =>
    Object.values(ranges).map((range) => ({
      type: 17,
      key: `${restaurant.id}_${range}`,
      records: menu
        .filter((dish) => rangesOf(dish).includes(range) && isSoldAt(restaurant, dish.section))
        .map((dish) => records.get(dish)!),
    })),
  );
}
