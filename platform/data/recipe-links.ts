/*
 * Bundles variants of a drink into one tile and gives each tile a picture. A link's place in the
 * list, counted from 1, is its id in both the records and the pictures, so reordering renumbers
 * both. The first product of a link must be on the menu, or loading the module fails.
 */
import type { ContentSeed } from './index.ts';
import { menu } from './menu.ts';
import { pictured } from './records.ts';

/** The kiosk shows these products behind one tile; numbers are those of the point of sale. */
const links: [name_de: string, name_en: string, products: number[], de: string, en: string][] = [
  ['Cola', 'Cola', [704, 705], 'Eiskalt, mit oder ohne Zucker', 'Ice-cold, with or without sugar'],
  ['Mineralwasser', 'Mineral water', [706, 707], 'Spritzig oder still', 'Sparkling or still'],
  ['Weizenbier', 'Wheat beer', [762, 764], 'Mit oder ohne Alkohol', 'With or without alcohol'],
];
const drinks = { content_type: 904, content_id: 9 };

/**
 * The first product lends the tile its item number, and all of them are marked hidden: Cola gets
 * id 1, item 704, and hides 704 and 705.
 */
export const recipeLinks: ContentSeed = {
  type: 28,
  records: links.map(([name_de, name_en, products, details_de, details_en], index) => ({
    id: index + 1,
    name_de,
    name_en,
    details_de,
    details_en,
    item_number: products[0],
    free_item_number: '0',
    products: products.map((product_id) => ({ product_id, hide: true })),
    groups: [drinks],
    sot_ordertype_inhouse: true,
    sot_ordertype_takeaway: true,
    use_sot: true,
    deleted: false,
    ...pictured,
  })),
};

/** Each looks like its first product. */
export const recipeLinkPictures = Object.fromEntries(
  links.map(([, , [first]], index) => [
    index + 1,
    menu.find(({ number }) => number === first)!.picture,
  ]),
);
