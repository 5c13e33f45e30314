/*
 * Builds the seed of content type 16 from a table of groups, each with its labels and the group
 * numbers it gathers. Ids and sort numbers come from the position in the table, so a new group
 * belongs at the end unless the ids after it may change.
 */
import type { ContentSeed } from './index.ts';
import { favourites } from './products.ts';
import { pictured, published } from './records.ts';

/**
 * One entry may gather several numbers, as Burgers does with 10 and 11, and a number may appear in
 * more than one entry, as 14 does.
 */
type Mappings = number[];

/** By the numbers of the point of sale's groups; the last ones belong to other ways to order. */
const groups: [label_de: string, label_en: string, item_mappings: Mappings, more?: object][] = [
  ['Lieblinge', 'Favourites', [favourites]],
  ['Frühstück', 'Breakfast', [18]],
  ['Burger', 'Burgers', [10, 11]],
  ['Bowls & Salate', 'Bowls & salads', [12]],
  ['Pasta & Pizza', 'Pasta & pizza', [13, 14]],
  ['Vom Grill', 'From the grill', [15]],
  ['Kinder', 'Kids', [16]],
  ['Desserts', 'Desserts', [17]],
  ['Getränke', 'Drinks', [2]],
  ['Spargelzeit', 'Asparagus season', [19]],
  ['Testküche', 'Test kitchen', [14], { public: false }],
  ['Für zuhause', 'For your home', [3]],
  ['Abende', 'Evenings', [4]],
  ['Gutscheine', 'Vouchers', [5]],
];

/**
 * `more` is spread last so that it wins over the common fields: the eleventh group gets id 11,
 * `sort_nr` 110 and `public` false, whatever `published` says.
 */
export const itemGroups: ContentSeed = {
  type: 16,
  records: groups.map(([label_de, label_en, item_mappings, more], index) => ({
    id: index + 1,
    ...published,
    sort_nr: (index + 1) * 10,
    use_label: true,
    label_de,
    label_en,
    item_mappings,
    ...pictured,
    ...more,
  })),
};
