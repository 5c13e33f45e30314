/*
 * Describes the self-order kiosks and turns them into content seeds. Sections, start pages and
 * banners are defined once, and each entry of `kiosks` picks from them and adds its own settings,
 * style and texts. `content` makes seven seeds from such an entry, all under the location's key,
 * and `kioskContent` adds the products for the same locations. `kioskMedia` derives file names
 * from the same start pages and banners, so their ids and property names have to fit both uses.
 */
import { stampMembers } from '../stamps.ts';
import type { ContentSeed } from './index.ts';
import { kioskProducts } from './kiosk-products.ts';
import { kioskTexts } from './kiosk-texts.ts';
import { favourites, groups, ranges } from './products.ts';
import { pictured } from './records.ts';

/**
 * Common state of the records. `inOrder` puts it before the record's own fields, so a single
 * record can still switch itself off.
 */
const inUse = { active: true, deleted: false };
const everyService = { use_in_house_service: true, use_pickup_service: true };
/**
 * Borrows the time stamp of the other pictures, so kiosk media count as changed when those do.
 */
const uploaded = { ymd: pictured.last_image_update_at_ymd, hms: pictured.last_image_update_at_hms };
/**
 * Zeros in both parts are the default for the payment picture, until a location's settings put
 * `uploaded` in their place.
 */
const notUploaded = { ymd: 0, hms: 0 };

/**
 * An entry of `groups` starts with a main group and then its subgroup; this takes the second,
 * while `food` and `drinks` below take the first.
 */
const subGroup = (section: keyof typeof groups) => groups[section][1];
const [food] = groups.burger;
/**
 * Stands for drinks as a whole in the Drinks section and in the first checkout rule, where
 * `coldDrinks` and `hotDrinks` name only a subgroup.
 */
const [drinks] = groups.cold;

type Offer = [articleGroup: number, de: string, en: string];
const sides: Offer = [subGroup('sides'), 'Eine Beilage dazu?', 'Something on the side?'];
const coldDrinks: Offer = [subGroup('cold'), 'Etwas zu trinken?', 'Something to drink?'];
const hotDrinks: Offer = [subGroup('hot'), 'Einen Kaffee dazu?', 'A coffee to go with it?'];

/**
 * The id is written by hand, unlike the sort number, so sections can change places without getting
 * a new id.
 */
interface Section {
  id: number;
  /**
   * Without a description, the record carries an empty string in its place.
   */
  de: [label: string, description?: string];
  en: [label: string, description?: string];
  articleGroups: number[];
  /** What is recommended after a product of the section was added. */
  offers?: Offer[];
}

/**
 * The order here is the order on the kiosk, whatever the ids: Sides has id 10 but stands sixth and
 * gets `sort_no` 60. The banners' `item_group_id` values 2, 3, 4 and 8 match the ids of the
 * sections with the same subjects, so keep them in step.
 */
const sections: Section[] = [
  {
    id: 1,
    de: ['Lieblinge', 'Das bestellen unsere Gäste am häufigsten.'],
    en: ['Favourites', 'What our guests order most.'],
    articleGroups: [favourites],
  },
  {
    id: 3,
    de: ['Burger', 'Frisch vom Grill, mit Rind aus der Region.'],
    en: ['Burgers', 'Fresh from the grill, with local beef.'],
    articleGroups: [subGroup('burger')],
    offers: [sides, coldDrinks],
  },
  {
    id: 4,
    de: ['Bowls & Salate', 'Bunt, frisch und so, wie Du sie magst.'],
    en: ['Bowls & salads', 'Colourful, fresh and just as you like them.'],
    articleGroups: [subGroup('bowls')],
  },
  {
    id: 5,
    de: ['Pasta & Pizza', 'Hausgemachte Nudeln und Teig aus dem Steinofen.'],
    en: ['Pasta & pizza', 'Homemade pasta and stone-baked dough.'],
    articleGroups: [subGroup('pasta'), subGroup('pizza')],
    offers: [coldDrinks],
  },
  {
    id: 6,
    de: ['Vom Grill'],
    en: ['From the grill'],
    articleGroups: [subGroup('grill')],
    offers: [coldDrinks],
  },
  { id: 10, de: ['Beilagen'], en: ['Sides'], articleGroups: [subGroup('sides')] },
  { id: 7, de: ['Kinder'], en: ['Kids'], articleGroups: [subGroup('kids')] },
  {
    id: 2,
    de: ['Frühstück', 'Für alle, die den Tag gut anfangen wollen.'],
    en: ['Breakfast', 'For a good start to the day.'],
    articleGroups: [subGroup('breakfast')],
    offers: [hotDrinks],
  },
  {
    id: 8,
    de: ['Desserts'],
    en: ['Desserts'],
    articleGroups: [subGroup('dessert')],
    offers: [hotDrinks],
  },
  { id: 9, de: ['Getränke'], en: ['Drinks'], articleGroups: [drinks] },
];

/** What the checkout recommends when the basket has the one and lacks the other. */
const rules: [has: number, lacks: number, products: number[]][] = [
  [food, drinks, [701, 703, 708]],
  [subGroup('burger'), subGroup('sides'), [151, 153]],
  [food, subGroup('dessert'), [603, 606, 610]],
];

/** A banner has its words in its picture, so each comes in German (`id`) and English (`id` + 1). */
const banners = {
  breakfast: { id: 1, item_group_id: 2, use_limitation: true, limitation_end_hms: 110000 },
  burger: { id: 3, item_group_id: 3 },
  bowls: { id: 5, item_group_id: 4 },
  dessert: { id: 7, item_group_id: 8 },
};
/**
 * The property name is part of the file name and the video flag picks the ending: `film` leads to
 * 'start-film.webm', `burger` to 'start-burger.webp'. Renaming a property therefore means renaming
 * its file.
 */
const startpages = {
  burger: { id: 1, media_is_video: false },
  film: { id: 2, media_is_video: true },
  bowls: { id: 3, media_is_video: false },
};

interface Kiosk {
  location: number;
  /**
   * Only what differs from the defaults in `settingsRecord`; an empty object takes them all.
   */
  settings: object;
  style: Record<string, string>;
  texts: ReturnType<typeof kioskTexts>;
  startpages: object[];
  /**
   * The type asks only for the id, but the objects carry further fields, which `bannerRecords`
   * copies into the record.
   */
  banners: { id: number }[];
  sections: Section[];
}

/**
 * The second location leaves out breakfast by its article group, not by section id, so a section
 * that mixed breakfast with other groups would go as well. The sections after the gap move up:
 * Desserts has `sort_no` 90 at the first location and 80 at the second.
 */
const kiosks: Kiosk[] = [
  {
    location: 4711,
    settings: {},
    // Whatever a location leaves out is the brand's.
    style: { '--color4': '#c23c17', '--spacingcategory': '26px' },
    texts: kioskTexts(),
    startpages: [startpages.burger, startpages.film, startpages.bowls],
    banners: [banners.breakfast, banners.burger, banners.bowls],
    sections,
  },
  {
    location: 4712,
    settings: {
      use_pager: false,
      scan_coupons: true,
      deposit_view: true,
      extra_as_image: false,
      ...stampMembers('last_payment_image_update_at', uploaded),
    },
    style: {
      '--color1': '#ffc53d',
      '--color2': '#2b1f00',
      '--color3': '#0f3550',
      '--color4': '#b8321a',
      '--color5': '#14232e',
      '--color6': '#eef4f6',
      '--color7': '#14587f',
      '--borderradius': '8px',
      '--borderradiuslarge': '12px',
    },
    texts: kioskTexts({
      ordertype_title: ['Willkommen am See!', 'Welcome to the lake!'],
      ordertype_inhouse: ['Auf der Terrasse', 'On the terrace'],
    }),
    startpages: [startpages.film],
    banners: [banners.dessert],
    sections: sections.filter(
      ({ articleGroups }) => !articleGroups.includes(subGroup('breakfast')),
    ),
  },
];

/**
 * The location's settings come last and win. For 4712, `use_pager` turns false and the payment
 * picture's zeros give way to `uploaded`; that works only because both calls of `stampMembers` use
 * the same name.
 */
function settingsRecord({ location, settings }: Kiosk) {
  return {
    id: 0,
    location,
    allow_in_house: true,
    allow_pickup: true,
    in_house_sortiment: ranges.house,
    pickup_sortiment: ranges.toGo,
    in_house_default_pe: 1,
    pickup_default_pe: 1,
    sort_type: 1,
    use_product_availability: true,
    min_product_availability: 0,
    use_co2: true,
    use_nutrition_values: true,
    use_allergens: true,
    use_additives: true,
    use_eCommerce: true,
    languages: ['de', 'en'],
    default_language: 'de',
    currencySymbol: '€',
    extra_as_image: true,
    request_tip: true,
    use_pager: true,
    use_coupons: true,
    scan_coupons: false,
    coupons_length: 4,
    deposit_view: false,
    inactive_dlg_show_timeout: 90,
    inactive_dlg_close_timeout: 20,
    ...stampMembers('last_logo_image_update_at', uploaded),
    ...stampMembers('last_payment_image_update_at', notUploaded),
    ...settings,
  };
}

/**
 * Recommendations count from 0 in the order of `offers`, so burgers get sides with 0 and cold
 * drinks with 1. The section's own `sort_no` is missing here, as `inOrder` adds it. Without offers
 * the list is empty.
 */
function sectionRecord({ id, de, en, articleGroups, offers = [] }: Section) {
  return {
    id,
    article_group_ids: articleGroups,
    labels: { de: de[0], description_de: de[1] ?? '', en: en[0], description_en: en[1] ?? '' },
    recommendations: offers.map(([article_group_id, de, en], sort_no) => ({
      active: true,
      sort_no,
      article_group_id,
      titles: { de, en },
    })),
  };
}

/**
 * The order of the spreads matters: defaults first, then the banner, then the id for the language.
 * Breakfast thus replaces the end 235959 with 110000 and switches its limitation on, and its two
 * records get ids 1 and 2. Since each banner takes two ids, the ids in `banners` have to be at
 * least two apart.
 */
function bannerRecords(banner: { id: number }) {
  return ['de', 'en'].map((language, index) => ({
    ...everyService,
    use_limitation: false,
    limitation_days: 0b1111111,
    limitation_start_hms: 0,
    limitation_end_hms: 235959,
    ...pictured,
    ...banner,
    id: banner.id + index,
    languages: [language],
  }));
}

/**
 * Numbers by position in steps of ten. The first record gets 10, unless it brings a `sort_no` of
 * its own, which would win.
 */
const inOrder = (records: object[]) =>
  records.map((record, index) => ({ ...inUse, sort_no: (index + 1) * 10, ...record }));

/**
 * Every location gets all seven types, even where the records are alike, as with the checkout
 * rules of type 1018.
 */
function content(kiosk: Kiosk): ContentSeed[] {
  const media = stampMembers('last_media_update_at', uploaded);
  // Banners are doubled by language before they are numbered, so three banners make six records
  // with `sort_no` 10 to 60. The style becomes one record for each variable, and a variable the
  // location leaves out has no record at all.
  const recordsByType: Record<number, ContentSeed['records']> = {
    902: inOrder(kiosk.startpages.map((page) => ({ ...page, ...media }))),
    903: inOrder(kiosk.banners.flatMap(bannerRecords)),
    904: inOrder(kiosk.sections.map(sectionRecord)),
    1015: [{ id: 0, languages: kiosk.texts }],
    1016: Object.entries(kiosk.style).map(([key, value]) => ({ key, value })),
    1017: [settingsRecord(kiosk)],
    1018: rules.map(([has, lacks, product_ids], index) => ({
      id: index + 1,
      ...inUse,
      ...everyService,
      needed_article_group_ids: [has],
      missing_article_group_ids: [lacks],
      product_ids,
    })),
  };
  // Object keys come back as strings, so the type is made a number again, as `ContentSeed` has it.
  // The location goes the other way, because `key` is a string.
  return Object.entries(recordsByType).map(([type, records]) => ({
    type: Number(type),
    key: String(kiosk.location),
    records,
  }));
}

/** Two of the restaurants have self-order kiosks. */
export function kioskContent(): ContentSeed[] {
  // The product seeds take their locations from `kiosks`, so a new entry there is enough to supply
  // both. Two locations give 2 × 7 seeds of content and 5 of products, 19 in all.
  return [...kiosks.flatMap(content), ...kioskProducts(kiosks.map(({ location }) => location))];
}

/** Start pages and banners are finished files in `kiosk-media`, by content type and id. */
export const kioskMedia: Record<number, Record<number, string>> = {
  902: Object.fromEntries(
    Object.entries(startpages).map(([name, { id, media_is_video }]) => [
      id,
      `start-${name}.${media_is_video ? 'webm' : 'webp'}`,
    ]),
  ),
  903: Object.fromEntries(
    Object.entries(banners).flatMap(([name, { id }]) => [
      [id, `banner-${name}-de.webp`],
      [id + 1, `banner-${name}-en.webp`],
    ]),
  ),
};
