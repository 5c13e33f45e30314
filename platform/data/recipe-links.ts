import type { ContentSeed } from './index.ts';
import { menu } from './menu.ts';
import { pictured } from './records.ts';

/** The kiosk shows these products behind one tile; numbers are those of the point of sale. */
const links: [name_de: string, name_en: string, products: number[]][] = [
  ['Cola', 'Cola', [704, 705]],
  ['Mineralwasser', 'Mineral water', [706, 707]],
  ['Weizenbier', 'Wheat beer', [762, 764]],
];
const drinks = { content_type: 904, content_id: 9 };

export const recipeLinks: ContentSeed = {
  type: 28,
  records: links.map(([name_de, name_en, products], index) => ({
    id: index + 1,
    name_de,
    name_en,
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
