/*
 * Provides coupons, bonus actions and the benefits that points buy, with all running times
 * relative to today. Ids come from the position in the row tables, and the picture maps at the end
 * use the same ids as keys, so records and picture descriptions find each other that way. loyalty
 * turns the rows into seeds and computes the dates on each call, while the tables and maps are
 * built once on import.
 */
import type { ContentSeed } from './index.ts';
import { articleRecord, daysFromNow, pictured, type Article } from './records.ts';

interface Coupon extends Article {
  /** In days from today. */
  from: number;
  to: number;
  /** The free item number of the product that it opens at a kiosk. */
  code: string;
  /** Guests without an account cannot redeem it. */
  membersOnly?: boolean;
}

/**
 * The position plus one is the coupon's id, so a row inserted in the middle shifts the ids of all
 * later ones. New coupons belong at the end.
 */
const couponRows: Coupon[] = [
  {
    from: -10,
    to: 30,
    de: ['Zweite Limonade gratis', 'Zum Burger gibt es die zweite Hauslimonade von uns.'],
    en: ['Second lemonade free', 'Order a burger and the second house lemonade is on us.'],
    code: '3101',
    picture: 'sky tropicalDrink+gift lemon herb',
  },
  {
    from: -3,
    to: 18,
    de: ['20 % auf alle Bowls', 'Gilt von Montag bis Donnerstag, auch zum Mitnehmen.'],
    en: ['20% off all bowls', 'Monday to Thursday, takeaway included.'],
    code: '3102',
    picture: 'lime salad avocado corn',
  },
  {
    from: -20,
    to: 60,
    de: ['Ein Dessert zum Geburtstag', 'Für einen Euro, Kerze inklusive.'],
    en: ['A birthday dessert', 'For one euro, candle included.'],
    code: '3103',
    membersOnly: true,
    picture: 'rose cake+party strawberry balloon',
  },
  {
    from: 0,
    to: 14,
    de: ['Frühstück für zwei', 'Zwei Frühstücke bestellen, eins bezahlen. Nur am Marienplatz.'],
    en: ['Breakfast for two', 'Order two breakfasts, pay for one. At Marienplatz only.'],
    code: '3104',
    membersOnly: true,
    picture: 'butter pancakes+friedEgg coffee blueberries',
    restaurant: 4718,
  },
  {
    from: -1,
    to: 6,
    de: ['Pommes aufs Haus', 'Zu jedem Burger, die ganze Woche lang.'],
    en: ['Fries on the house', 'With every burger, all week long.'],
    code: '3105',
    picture: 'rose fries+burger tomato potato',
  },
  {
    from: 0,
    to: 90,
    de: ['Entwurf: Suppe zum Salat', 'Noch nicht freigegeben.'],
    en: ['Draft: soup with your salad', 'Not released yet.'],
    code: '3106',
    picture: 'apricot stew+salad carrot herb',
    draft: true,
  },
];

/**
 * A coupon for members keeps its code but gets an empty anonym_code: the third row becomes id 3
 * with code 3103 and anonym_code "". The fields of articleRecord are spread last and would win
 * over any of the same name above them.
 */
function coupons(restaurants: number[]): ContentSeed {
  return {
    type: 1,
    records: couponRows.map((row, index) => ({
      id: index + 1,
      date_ymd: daysFromNow(row.from),
      end_date_ymd: daysFromNow(row.to),
      anonym_code: row.membersOnly ? '' : row.code,
      code: row.code,
      ...articleRecord(row, restaurants),
    })),
  };
}

interface BonusAction {
  de: [title: string, text: string];
  /**
   * Fills description_en; the title exists in German only.
   */
  en: string;
  /**
   * In days from today. When it is missing, both end fields get 19000101. With 120, end_at_ymd
   * lies 120 days ahead and total_end_at_ymd 134, two weeks later.
   */
  end?: number;
  /** What the points buy, cheapest first. */
  benefits: [label: string, points: number, picture: string][];
  picture: string;
}

/**
 * The position counts here too: it gives the action's id and the hundreds in the ids of its
 * benefits. An action can hold up to 99 benefits, as the hundredth of the first would get 200 and
 * the one after it 201, which belongs to the second.
 */
const bonusRows: BonusAction[] = [
  {
    de: [
      'Mittagspass',
      'Jedes Mittagessen bringt einen Punkt.\nZehn Punkte sind ein Mittagessen von uns.',
    ],
    en: 'Every lunch earns one point.\nTen points are a lunch on us.',
    benefits: [
      ['Ein Espresso', 3, 'apricot coffee cookie chocolate'],
      ['Ein Dessert', 6, 'rose cake strawberry herb'],
      ['Ein Mittagessen', 10, 'butter plate+salad tomato herb'],
    ],
    picture: 'butter plate+star tomato herb',
  },
  {
    de: [
      'Becher zurück, Punkte vor',
      'Für jeden Mehrwegbecher, den Du zurückbringst, gibt es fünf Punkte.',
    ],
    en: 'Five points for every reusable cup that you bring back.',
    end: 120,
    benefits: [
      ['Eine Hauslimonade', 25, 'sky tropicalDrink lemon herb'],
      ['Eine Brivola-Tasche', 60, 'lime shoppingBags heart herb'],
    ],
    picture: 'lime cup+star herb lemon',
  },
];

/** Benefits of the first action are 101, 102, …, those of the second 201, 202, … */
const benefitRows = bonusRows.flatMap(({ benefits }, index) =>
  benefits.map(([label, points, picture], place) => ({
    id: (index + 1) * 100 + place + 1,
    bonusaction_id: index + 1,
    label_de: label,
    points,
    picture,
  })),
);

/** Vouchers without an owner, to be typed at the checkout or attached to an account. */
export const demoVouchers = [
  { cardnumber: '111122223333444455', balance: 25 },
  { cardnumber: '123456789012345678', balance: 12.5, discount_bonus: 10 },
];

/**
 * The start is staggered by position, 60 days ago for the first action and 59 for the second.
 * Benefits lose their picture description before they become records and get the fields of
 * pictured instead.
 */
export function loyalty(restaurants: number[]): ContentSeed[] {
  return [
    coupons(restaurants),
    { type: 1011, records: [{ id: 0 }] },
    {
      type: 1007,
      records: bonusRows.map(({ de, en, end }, index) => ({
        id: index + 1,
        label_de: de[0],
        description_de: de[1],
        description_en: en,
        start_at_ymd: daysFromNow(-60 + index),
        end_at_ymd: end === undefined ? 19000101 : daysFromNow(end),
        total_end_at_ymd: end === undefined ? 19000101 : daysFromNow(end + 14),
        locations: restaurants,
        locations_participation: true,
        deleted: false,
        ...pictured,
      })),
    },
    {
      type: 1008,
      records: benefitRows.map(({ picture: _, ...benefit }) => ({ ...benefit, ...pictured })),
    },
  ];
}

/**
 * Keys match the ids that coupons assigns, so both have to count from 1 over the same rows.
 */
export const couponPictures = Object.fromEntries(
  couponRows.map(({ picture }, index) => [index + 1, picture]),
);
export const bonusPictures = Object.fromEntries(
  bonusRows.map(({ picture }, index) => [index + 1, picture]),
);
/**
 * Takes the id from the row instead of counting, because benefit ids have gaps: 103 is followed by
 * 201.
 */
export const benefitPictures = Object.fromEntries(
  benefitRows.map(({ id, picture }) => [id, picture]),
);
