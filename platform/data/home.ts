/*
 * Turns three hand-written lists into the seeds of content types 11, 12 and 13, and the same lists
 * into a table of picture descriptions. Neither an id nor a sort number is written down: `records`
 * and `pictures` both count positions from 1, which is how a record finds its picture. An
 * insertion or a new order therefore renumbers both sides together. Drafts take part in the
 * counting like any other item.
 */
import type { ContentSeed } from './index.ts';
import { pictured } from './records.ts';

/** Where a slide or tile leads: content type and id, 0 for the whole type. */
type Target = [type: number, id: number, extra?: string];

/**
 * An item splits in two: all but `picture` goes into the record, and `picture` goes into
 * `homePictures` under the id that the record gets.
 */
interface HomeItem {
  de: string;
  en: string;
  /**
   * Without a third element, the record's `content_extra` is an empty string.
   */
  target: Target;
  /**
   * A description in words, not a file name. It is missing from the record, so a change here shows
   * up only in `homePictures`.
   */
  picture: string;
  /** Takes the title of the content it leads to. */
  contentLabel?: boolean;
  /** Only test users see it. */
  draft?: boolean;
}

/**
 * `home` has to end with a slash, because the path is appended as it stands: '/' gives
 * '1|/web/catering', while '/demo' would give '1|/demoweb/catering'.
 */
const slides = (home: string): HomeItem[] => [
  {
    de: 'Sommerkarte: leicht & frisch',
    en: 'Summer menu: light & fresh',
    target: [5, 0],
    picture: 'butter burger+fries+tropicalDrink strawberry avocado lemon',
  },
  {
    de: 'Grillabend',
    en: 'Barbecue',
    target: [2, 1],
    contentLabel: true,
    picture: 'apricot skewer+steak corn pepper',
  },
  {
    de: 'Feiern? Wir kochen bei Dir',
    en: 'Throwing a party? We cook at your place',
    target: [19, 1, `1|${home}web/catering`],
    picture: 'rose paella+sparklingWine party lemon',
  },
  {
    de: 'Vorschau: Herbstkarte',
    en: 'Preview: autumn menu',
    target: [5, 0],
    picture: 'apricot pumpkin+stew mapleLeaf herb',
    draft: true,
  },
];

/**
 * Needs no `home`, as no target here carries an address. It is still a function like its two
 * siblings, so each call builds new items.
 */
const priorityTiles = (): HomeItem[] => [
  {
    de: 'Montags: Kaffee & Kuchen 5,90 €',
    en: 'Mondays: coffee & cake €5.90',
    target: [16, 0],
    picture: 'rose cake+coffee strawberry lemon herb',
  },
  {
    de: 'Neues aus der Küche',
    en: 'News from the kitchen',
    target: [0, 0],
    picture: 'lime salad+avocado carrot',
  },
  {
    de: 'Testküche',
    en: 'Test kitchen',
    target: [5, 0],
    picture: 'sky chef carrot',
    draft: true,
  },
];

/**
 * The order here sets both id and sort number: Catering, the fifth entry, becomes id 5 with
 * `sort_nr` 50. Anything that remembers a tile by its id is affected when an entry is put in
 * before it.
 */
const tiles = (home: string): HomeItem[] => [
  { de: 'Bestellen', en: 'Order', target: [5, 0], picture: 'lime pita tomato herb' },
  { de: 'Standorte', en: 'Restaurants', target: [4, 0], picture: 'apricot pizza herb' },
  { de: 'Gutscheine', en: 'Vouchers', target: [8, 0], picture: 'butter gift' },
  { de: 'Events', en: 'Events', target: [2, 0], picture: 'sky party' },
  {
    de: 'Catering',
    en: 'Catering',
    target: [19, 1, `0|${home}web/catering`],
    picture: 'lime picnicBasket+bread cheese grapes',
  },
  {
    de: 'Reservieren',
    en: 'Book a table',
    target: [19, 0],
    picture: 'apricot plate+wine herb tomato',
  },
  {
    de: 'Kartentest',
    en: 'Card test',
    target: [6, 0],
    picture: 'rose star',
    draft: true,
  },
];

/**
 * A draft is released like the rest and differs only in `public`: the fourth slide becomes id 4,
 * `sort_nr` 40, `release` true and `public` false. The gaps of ten leave room between neighbours.
 */
function records(items: HomeItem[]) {
  return items.map(({ de, en, target: [type, id, extra = ''], contentLabel, draft }, index) => ({
    id: index + 1,
    sort_nr: (index + 1) * 10,
    release: true,
    public: !draft,
    use_label: true,
    use_content_label: !!contentLabel,
    use_content_image: false,
    label_de: de,
    label_en: en,
    content_type: type,
    content_id: id,
    content_extra: extra,
    ...pictured,
  }));
}

/**
 * The type numbers have to stay the same as the keys of `homePictures`, or the records lose their
 * pictures.
 */
export function homeScreen(home: string): ContentSeed[] {
  return [
    { type: 11, records: records(slides(home)) },
    { type: 12, records: records(priorityTiles()) },
    { type: 13, records: records(tiles(home)) },
  ];
}

/**
 * Has to count exactly as `records` does, over the same unfiltered list. Leaving out drafts on one
 * side only would shift the pictures of whatever follows them.
 */
const pictures = (items: HomeItem[]) =>
  Object.fromEntries(items.map(({ picture }, index) => [index + 1, picture]));
/**
 * The empty `home` does no harm, since only `picture` is read from these items and the incomplete
 * addresses are thrown away with the rest.
 */
export const homePictures = {
  11: pictures(slides('')),
  12: pictures(priorityTiles()),
  13: pictures(tiles('')),
};
