/*
 * Builds one detail record for each dish on the menu, with its nutrition, declarations, unit,
 * provider and extras. The list from extrasOf is the thread through it: a group's place in that
 * list gives its bit in the forced mask, the number in its q and c members, and the q bit on each
 * of its options. All three must therefore come from the same list in the same order. The records
 * are built once, when the module loads.
 */
import type { ExtraGroup } from './extras.ts';
import type { ContentSeed } from './index.ts';
import { menu, type Dish, type Section } from './menu.ts';
import { extrasOf, groups, priceLevels, productId, ranges } from './products.ts';

type Option = ExtraGroup['options'][number];

/**
 * Numbers 1 to 16 become the members q1 to q16 and c1 to c16, so a dish can describe at most
 * sixteen extra groups.
 */
const queryGroups = Array.from({ length: 16 }, (_, index) => index + 1);

/** For 100 g: kcal, grams of fat, saturated fat, carbohydrates, sugar, protein and salt. */
const nutrients: Partial<Record<Section, number[]>> = {
  breakfast: [231, 10.2, 4.1, 26.4, 8.2, 7.6, 0.9],
  burger: [248, 12.8, 5.2, 19.6, 3.4, 13.1, 1.3],
  sides: [214, 10.9, 1.6, 25.2, 2.9, 3.4, 0.8],
  bowls: [142, 5.8, 1.1, 15.3, 3.1, 6.4, 0.7],
  pasta: [158, 5.1, 2.3, 20.8, 2.7, 6.6, 0.8],
  pizza: [238, 9.4, 4.3, 27.9, 3.2, 10.2, 1.4],
  grill: [176, 9.3, 3.7, 8.4, 1.9, 15.2, 1.1],
  kids: [187, 7.6, 2.5, 22.3, 3.3, 7.1, 0.8],
  dessert: [264, 12.1, 6.9, 34.5, 22.8, 4.2, 0.2],
  cold: [34, 0, 0, 8.1, 7.7, 0.1, 0],
  hot: [42, 1.9, 1.2, 4.3, 4.1, 2.3, 0.1],
  bar: [46, 0, 0, 3.2, 0.9, 0.4, 0],
};
/**
 * The order must match the columns of the nutrient table after energy, because values are paired
 * with names by index alone.
 */
const nutrientNames = [
  'Fettgehalt',
  'gesättigte Fettsäuren',
  'Kohlehydrate',
  'Zucker',
  'Protein',
  'Salz',
];

/** The lines carry German names in both languages; the app translates them. */
function nutritionLines(section: Section, locale: string): string {
  // Sections without a row, such as shop, leave energy undefined and get an empty text instead of
  // lines full of NaN.
  const [energy, ...grams] = nutrients[section] ?? [];
  if (energy === undefined) {
    return '';
  }
  const format = new Intl.NumberFormat(locale);
  // A tab parts name and value, a line break parts the entries. For burger, 248 kcal × 4.184 =
  // 1037.6, shown as 1.038 kJ in German and 1,038 kJ in English.
  return [
    `Energie\t${format.format(Math.round(energy * 4.184))} kJ / ${energy} kcal`,
    ...nutrientNames.map((name, index) => `${name}\t${format.format(grams[index])} g`),
  ].join('\n');
}

/** Grams for one portion. */
function co2Of({ tags, section }: Dish): number {
  // Main group 1 is food and goes on to the tags, group 2 is drinks with a flat value, and the
  // rest count as 0.
  const [main] = groups[section];
  if (main !== 1) {
    return main === 2 ? 180 : 0;
  }
  // Beef is tested first, so a dish tagged both beef and veg gets 2900.
  return tags.includes('beef') ? 2900 : tags.includes('veg') ? 420 : 1150;
}

/** The point of sale sends everything beyond plain letters as character references. */
function asReferences(text: string): string {
  // The class keeps printable ASCII except &, < and >. So "ü" becomes "&#252;" and "&" becomes
  // "&#38;", which also means that markup in a dish text arrives as plain characters.
  return text.replace(/[^ -%'-;=?-~]/g, (sign) => `&#${sign.codePointAt(0)};`);
}

/**
 * Additives and allergens share one list and are told apart by their first letter: A1, Z2 and A7
 * with letter A give "*A1 *A7".
 */
const marked = (contains: string[], letter: string) =>
  contains
    .filter((key) => key.startsWith(letter))
    .map((key) => `*${key}`)
    .join(' ');

/**
 * Sections not listed fall back to course 2. The zeros for drinks survive because the fallback
 * uses ?? and not ||.
 */
const courses: Partial<Record<Section, number>> = { sides: 1, dessert: 3, cold: 0, hot: 0, bar: 0 };

/**
 * The first note found in this order decides the unit, and the same note's value becomes the base
 * factor.
 */
const units: [note: string, id: number, name: string][] = [
  ['pc', 1, 'Stück'],
  ['l', 2, 'Liter'],
  ['kg', 3, 'Kilogramm'],
];

/** What packed goods have to say about themselves. */
const ingredients: Record<number, string> = {
  701: 'Wasser, Zitronensaft (12 %), Zucker, Minze',
  704: 'Wasser, Zucker, Kohlensäure, Farbstoff E 150d, Säuerungsmittel Phosphorsäure, Aroma Koffein',
  901: 'Blütenhonig aus Deutschland',
  902: 'Erdbeeren (70 %), Rohrzucker, Zitronensaft',
  903: 'Tomaten, Rapsöl, <b>Eigelb</b>, <b>Senf</b>, Branntweinessig, Gewürze',
  904: 'Arabica (80 %), Robusta (20 %)',
  905: 'Natives Olivenöl extra',
  906: '<b>Weizenmehl</b>, <b>Butter</b>, Zucker, Schokolade, <b>Ei</b>, Meersalz',
};
/**
 * Spread over two empty members for shop goods only, so the record has both members in either
 * case.
 */
const provider = {
  item_provider_name: 'Brivola Manufaktur',
  item_provider_addr: 'Industriestraße 44<br>78224 Singen',
};

/**
 * Flattens groups, options and sub-options into one list. SubIndex keeps the family ties: an
 * option with subs gets a positive number, its subs the same number negated, and an option without
 * subs gets 0.
 */
function extraRecords(dish: Dish) {
  // Ids run on from the dish number: dish 151 starts at 15101. More than 99 records would run into
  // the ids of dish 152.
  const prefix = dish.number * 100;
  let count = 0;
  let families = 0;
  const record = (option: Option, group: number, place: number, family: number) => {
    const [number, title_de, title_en, price = 0, { deposit = 0, only = '' } = {}] = option;
    const id = prefix + ++count;
    const amounts = { price, dep: 0, dep_ah: deposit };
    // An option limited to range B gets NoSortB false and the other three true; without a limit
    // all four are false.
    const isLeftOut = (range: string) => only !== '' && only !== range;
    return {
      id,
      rez_id: id,
      product_id: number,
      sort_nr: place,
      title_de,
      title_en,
      ...amounts,
      q: 1 << (group - 1),
      prices: priceLevels.map((pe) => ({ pe, ...amounts })),
      SubIndex: family,
      ...Object.fromEntries(
        Object.values(ranges).map((range) => [`NoSort${range}`, isLeftOut(range)]),
      ),
    };
  };
  return extrasOf(dish).flatMap(({ options }, index) =>
    options.flatMap((option, place) => {
      // The parent is recorded before its subs because each call to record takes the next id. Subs
      // count their sort_nr from 0 again.
      const subs = option[4]?.subs ?? [];
      const family = subs.length ? ++families : 0;
      return [
        record(option, index + 1, place, family),
        ...subs.map((sub, subPlace) => record(sub, index + 1, subPlace, -family)),
      ];
    }),
  );
}

/**
 * Beyond the dish's last group, value is called with undefined, so callers must supply a default.
 * That way all sixteen members are present.
 */
function groupMembers<T>(dish: Dish, prefix: string, value: (group?: ExtraGroup) => T) {
  const chosen = extrasOf(dish);
  return Object.fromEntries(queryGroups.map((q) => [prefix + q, value(chosen[q - 1])]));
}

export function detailsRecord(dish: Dish): Record<string, unknown> {
  const { section, notes, contains } = dish;
  const chosen = extrasOf(dish);
  const [unitNote, unitId, unitName] = units.find(([note]) => notes.has(note)) ?? ['', 0, ''];
  // Bit 0 stands for the first group: if the first and third are forced, the mask is 1 | 4 = 5.
  const forced = chosen.reduce((bits, group, index) => bits | (Number(group.forced) << index), 0);
  return {
    id: productId(dish),
    baseprice: dish.price,
    co2: co2Of(dish),
    menu_course: courses[section] ?? 2,
    nutrition_title_de: 'Nährwerte pro 100 g',
    nutrition_title_en: 'Nutritional value per 100 g',
    nutrition_values_de: nutritionLines(section, 'de'),
    nutrition_values_en: nutritionLines(section, 'en'),
    additives_de: marked(contains, 'Z'),
    additives_en: marked(contains, 'Z'),
    allergens_de: marked(contains, 'A'),
    allergens_en: marked(contains, 'A'),
    details_de: asReferences(dish.text_de),
    details_en: asReferences(dish.text_en),
    item_content: ingredients[dish.number] ?? '',
    item_provider_name: '',
    item_provider_addr: '',
    ...(section === 'shop' && provider),
    item_base_unit: unitName,
    item_base_unit_id: unitId,
    item_base_factor: Number(notes.get(unitNote) ?? 0),
    item_caffeine: Number(notes.get('caf') ?? 0),
    item_alcohol: Number(notes.get('alc') ?? 0),
    extratext_de: chosen.length ? groupMembers(dish, 'q', (group) => group?.de ?? '') : null,
    extratext_en: chosen.length ? groupMembers(dish, 'q', (group) => group?.en ?? '') : null,
    extramode: chosen.length
      ? { q: forced, ...groupMembers(dish, 'c', (group) => group?.max ?? 0) }
      : null,
    extras: extraRecords(dish),
  };
}

export const productDetails: ContentSeed = {
  type: 'product_details',
  records: menu.map(detailsRecord),
};
