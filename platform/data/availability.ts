import type { ContentSeed } from './index.ts';

/** What is left of a product at a location; -1 is plenty, `gone` is off the menu until tomorrow. */
const stocks: { location: number; left: Record<number, number>; gone: number[] }[] = [
  { location: 4711, left: { 602: 0, 202: 7, 951: 12 }, gone: [9024] },
  { location: 4716, left: { 406: 3, 602: -1 }, gone: [9013, 607] },
];

export const availability: ContentSeed = {
  type: 1014,
  records: stocks.map(({ location, left, gone }, index) => ({
    id: index + 1,
    location,
    product_ids: Object.keys(left).join('|'),
    product_ids_count: Object.values(left).join('|'),
    product_ids_blacklist: gone.join('|'),
  })),
};
