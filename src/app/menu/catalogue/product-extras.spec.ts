/*
 * Builds one set of details that covers the cases of the extras logic and runs it through the
 * three functions: the questions shown to the guest, the extras added without asking, and those
 * the guest can't avoid. The tests share the record, so variants are made as copies with another
 * extramode.
 */
import {
  ProductDetailsDataModel,
  ProductExtra,
  ProductExtraMode,
  ProductExtraText,
} from '../../store/models/product';
import { createProductExtras, defaultExtras, forcedExtras } from './product-extras';
import type { ProductPrices } from './product-prices';

/**
 * Sets bit q - 1 for each question: question(1, 3) is 1 | 4 = 5.
 */
const question = (...numbers: number[]) => numbers.reduce((bits, q) => bits | (1 << (q - 1)), 0);
const extra = (id: number, fields: Partial<ProductExtra>) =>
  Object.assign(new ProductExtra(), { id, SubIndex: 0, q: 0, title_de: `Extra ${id}` }, fields);

/** 1: one answer with one sub extra, forced. 2: two answers. 3: like 1, and one out of range. */
const details = Object.assign(new ProductDetailsDataModel(), {
  extras: [
    extra(10, { q: question(1, 3), SubIndex: 1 }),
    extra(20, { q: question(2) }),
    extra(11, { SubIndex: -1 }),
    extra(21, { q: question(2), SubIndex: 2 }),
    extra(22, { SubIndex: -2 }),
    extra(23, { SubIndex: -2 }),
    extra(30, { q: question(3, 5), NoSortB: true }),
  ],
  extramode: Object.assign(new ProductExtraMode(), { q: question(1, 2), c1: 2, c2: 1, c3: 4 }),
  extratext_de: Object.assign(new ProductExtraText(), { q1: 'Beilage', q2: '' }),
  extratext_en: null,
});
/**
 * Only extra 10 has a price, so every other extra counts as unavailable.
 */
const prices = { extras: { 10: { discountPrice: 1.5, deposit: 0.1 } } } as unknown as ProductPrices;

// Extra 10 answers questions 1 and 3 and brings its sub extra 11 to both. The empty title of
// question 2 becomes null, and questions without answers are dropped.
it('asks the questions of a range, each answer followed by its sub extras', () => {
  const groups = createProductExtras('B', details, prices);
  expect(
    groups.map(({ queryOrder, forceMode, maxChoices, titleDE, productExtraItem }) => [
      queryOrder,
      forceMode,
      maxChoices,
      titleDE,
      productExtraItem.map(({ id }) => id),
    ]),
  ).toEqual([
    [1, true, 2, 'Beilage', [10, 11]],
    [2, true, 1, null, [20, 21, 22, 23]],
    [3, false, 4, null, [10, 11]],
  ]);
  // Extra 30 is barred from range B only, so in A it also answers question 5.
  expect(createProductExtras('A', details, prices).at(-1)).toMatchObject({ queryOrder: 5 });
});

it('offers only what has a price', () => {
  const [{ productExtraItem }] = createProductExtras('B', details, prices);
  expect(productExtraItem).toMatchObject([
    { id: 10, price: 1.5, deposit: 0.1, isAvailable: true },
    { id: 11, isAvailable: false },
  ]);
});

it('allows one free choice where nothing else is said', () => {
  const plain = Object.assign(new ProductDetailsDataModel(), details, { extramode: null });
  const [group] = createProductExtras('B', plain, prices);
  expect(group).toMatchObject({ forceMode: false, maxChoices: 1 });
  expect(forcedExtras('B', plain)).toEqual([]);
});

// Question 2 has two answers and is passed over. Extra 10 is the only answer to 1 and 3, so it
// comes twice, each time without its sub extra.
it('knows what comes without asking', () => {
  expect(defaultExtras('B', details)).toEqual([
    { id: 10, count: 1 },
    { id: 10, count: 1 },
  ]);
});

// The count is c1 but at least 1, so 0 and a missing number both give 1. The sub extra is taken as
// often as its main extra.
it.each([
  [2, 2],
  [0, 1],
  [undefined, 1],
])('takes the only answer as often as it is forced: %s, so %d times', (c1, count) => {
  const extramode = Object.assign(new ProductExtraMode(), { q: question(1), c1 });
  const record = Object.assign(new ProductDetailsDataModel(), details, { extramode });
  expect(forcedExtras('B', record)).toEqual([
    { id: 10, count },
    { id: 11, count },
  ]);
});
