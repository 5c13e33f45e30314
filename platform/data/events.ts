/*
 * Describes events by their distance from today and turns them into records of content type 2.
 * Because `events` works out the dates when it is called, the list keeps its mix of coming and
 * past events whatever the day. The texts, picture and restaurant of a row follow the shape that
 * articles share, and `articleRecord` converts that part. A separate lookup gives the picture for
 * each id, and both exports number the rows from 1, so they agree as long as they read the same
 * table.
 */
import type { ContentSeed } from './index.ts';
import { articleRecord, daysFromNow, type Article } from './records.ts';

/**
 * Adds only the timing to an article. Days are relative and can be negative, while times of day
 * are fixed numbers, so 193000 is half past seven in the evening. Inside this module the name
 * hides the global `Event` of the browser's types.
 */
interface Event extends Article {
  /** In days from today; some lie behind us. */
  day: number;
  /**
   * Counted from today like `day`, not from the start of the event, and included in it: 23 and 25
   * make three days. It is left out for events that are over on the day they begin, whose record
   * then carries -1 as end date.
   */
  lastDay?: number;
  /** HHMMSS */
  from?: number;
  /**
   * In the same form as `from`. It may be given without `lastDay`, in which case the record has an
   * end time but -1 as end date; without it the end time is -1 too, as for evenings with an open
   * end.
   */
  to?: number;
}

/**
 * The position gives the id, not the date, and the rows are not in order of time. Likes refer to
 * events by that number: in the customers' data, `like(2, 1)` means the first row here. New events
 * therefore belong at the end, since one inserted further up would shift the ids after it and move
 * such likes to another event.
 */
const rows: Event[] = [
  {
    day: 4,
    from: 180000,
    to: 230000,
    de: [
      'Grillabend am See',
      'Forelle, Würste und Gemüse vom Holzfeuer, dazu der Sonnenuntergang über der Mainau. Bei Regen rücken wir drinnen zusammen.',
    ],
    en: [
      'Barbecue by the lake',
      'Trout, sausages and vegetables from the wood fire, with the sun going down over Mainau. If it rains, we move closer together inside.',
    ],
    picture: 'apricot skewer+steak corn pepper',
    restaurant: 4712,
  },
  {
    day: 9,
    from: 193000,
    de: [
      'Kneipenquiz mit Jonas',
      'Sechs Runden, vier Köpfe pro Team. Die Frage nach dem Eierkochen kommt bestimmt wieder dran.',
    ],
    en: [
      'Pub quiz with Jonas',
      'Six rounds, four heads per team. The question about boiling eggs is sure to return.',
    ],
    picture: 'rose beers+pretzel star party',
    restaurant: 4711,
  },
  {
    day: 16,
    from: 100000,
    to: 130000,
    de: [
      'Pizza backen mit Kindern',
      'Von sechs bis zwölf Jahren. Schürzen sind da, Mehl ist überall, und am Ende essen wir alles auf.',
    ],
    en: [
      'Pizza baking for children',
      'Aged six to twelve. We have aprons, flour gets everywhere, and in the end we eat it all.',
    ],
    picture: 'butter pizza+chef tomato cheese',
    restaurant: 4718,
  },
  {
    day: 23,
    lastDay: 25,
    de: [
      'Straßenfest in der Altstadt',
      'Drei Tage, zwei Bühnen, ein sehr langer Tisch. Wir stehen mit Burgern und Limonade vor der Tür.',
    ],
    en: [
      'Street festival in the old town',
      'Three days, two stages, one very long table. Find us outside with burgers and lemonade.',
    ],
    picture: 'lime burger+tropicalDrink balloon party',
    restaurant: 4711,
  },
  {
    day: 31,
    from: 190000,
    to: 220000,
    de: [
      'Weinprobe: sechs vom See',
      'Weiß, rosé und rot aus Hagnau, Meersburg und von der Reichenau. Mit Käse und Geschichten.',
    ],
    en: [
      'Wine tasting: six from the lake',
      'White, rosé and red from Hagnau, Meersburg and Reichenau island. With cheese and stories.',
    ],
    picture: 'rose wine+cheese grapes bread',
    restaurant: 4712,
  },
  {
    day: 45,
    from: 200000,
    de: [
      'Jazz zum Nachtisch',
      'Das Trio Luft spielt, die Küche schickt Mousse au Chocolat. Eintritt frei, der Hut geht herum.',
    ],
    en: [
      'Jazz for dessert',
      'The Luft trio plays, the kitchen sends chocolate mousse. Free entry, the hat goes round.',
    ],
    picture: 'apricot saxophone+custard chocolate wine',
    restaurant: 4718,
  },
  {
    day: -5,
    from: 110000,
    to: 150000,
    de: [
      'Brunch für Langschläfer',
      'Eier in allen Formen, warme Waffeln und Kaffee, bis die Augen offen sind.',
    ],
    en: [
      'Brunch for late risers',
      'Eggs in every shape, warm waffles, and coffee until your eyes are open.',
    ],
    picture: 'butter waffle+coffee egg strawberry',
  },
  {
    day: -19,
    from: 180000,
    de: [
      'Pasta-Abend mit Familie Conti',
      'Linguine, Tagliatelle und Ravioli, vor Deinen Augen gerollt, geschnitten und gefüllt.',
    ],
    en: [
      'Pasta night with the Conti family',
      'Linguine, tagliatelle and ravioli, rolled, cut and filled before your eyes.',
    ],
    picture: 'apricot pasta tomato garlic',
    restaurant: 4713,
  },
  {
    day: -40,
    from: 140000,
    to: 180000,
    de: ['Tag der offenen Küche', 'Einmal hinter den Tresen schauen, rühren und probieren.'],
    en: ['Open kitchen day', 'Step behind the counter for once, stir and taste.'],
    picture: 'lime chef+plate carrot onion',
    restaurant: 4717,
  },
  {
    day: -62,
    from: 190000,
    de: [
      'Lesung: Geschichten vom Herd',
      'Miriam Voss liest aus ihrem neuen Buch. Dazu gibt es, was darin gekocht wird.',
    ],
    en: [
      'Reading: stories from the stove',
      'Miriam Voss reads from her new book. We serve what is cooked in it.',
    ],
    picture: 'rose stew+bread herb heart',
    restaurant: 4711,
  },
  {
    day: -90,
    lastDay: -88,
    de: [
      'Burgerwoche',
      'Drei Tage lang jeden Abend ein neuer Burger. Gewonnen hat der mit Birne und Blauschimmel.',
    ],
    en: [
      'Burger days',
      'A new burger on each of three evenings. The one with pear and blue cheese won.',
    ],
    picture: 'butter burger+fries pear cheese',
  },
  {
    day: 38,
    from: 183000,
    de: ['Entwurf: Probeessen', 'Fünf neue Gerichte, und Du sagst, welches bleibt.'],
    en: ['Draft: tasting evening', 'Five new dishes, and you decide which one stays.'],
    picture: 'sky plate+chef herb lemon',
    restaurant: 4711,
    draft: true,
  },
];

/**
 * Missing values become -1. The first row gets 180000 as start time, -1 as end date and 230000 as
 * end time; the street festival has -1 for both times but a real end date. `lastDay` is compared
 * with `undefined` rather than tested for truth because 0 stands for today, and `??` likewise
 * keeps a time of 0, which is midnight. The members from `articleRecord` are spread last and would
 * replace any of the same name.
 */
export function events(restaurants: number[]): ContentSeed {
  return {
    type: 2,
    records: rows.map((row, index) => ({
      id: index + 1,
      date_ymd: daysFromNow(row.day),
      date_hms: row.from ?? -1,
      end_date_ymd: row.lastDay === undefined ? -1 : daysFromNow(row.lastDay),
      end_date_hms: row.to ?? -1,
      ...articleRecord(row, restaurants),
    })),
  };
}

/**
 * Uses the same numbering as `events`, drafts included, so skipping a row in only one of the two
 * would pair events with the wrong pictures.
 */
export const eventPictures = Object.fromEntries(
  rows.map(({ picture }, index) => [index + 1, picture]),
);
