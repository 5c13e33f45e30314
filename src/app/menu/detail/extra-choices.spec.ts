/*
 * Checks the rules for choosing extras by replaying taps written as short strings and comparing
 * the result as text such as "2x1 1x2". The helper tap builds the questions from the choices so
 * far, applies one change and repeats. The helper summary then builds them once more, possibly
 * from another menu, and lists what would go into the basket.
 */
import {
  changeCount,
  ChosenExtras,
  createChoiceExtras,
  extrasOf,
  visibleExtragroups,
} from './extra-choices';
import { ProductExtraGroupViewModel, ProductExtraItemViewModel } from '../catalogue/product-extras';

/**
 * The id also serves as order and title, so extras sort by their number unless a test overrides
 * the order.
 */
const extra = (id: number, fields: Partial<ProductExtraItemViewModel> = {}) =>
  Object.assign(new ProductExtraItemViewModel(), {
    id,
    order: id,
    titleDE: `${id}`,
    subIndex: 0,
    price: 1,
    isAvailable: true,
    ...fields,
  });
const question = (
  queryOrder: number,
  maxChoices: number,
  productExtraItem: ProductExtraItemViewModel[],
  forceMode = false,
) =>
  Object.assign(new ProductExtraGroupViewModel(), {
    queryOrder,
    maxChoices,
    forceMode,
    productExtraItem,
  });

const soldOut = { isAvailable: false };
const toppings = () => [extra(1), extra(2), extra(3, soldOut)];
/**
 * Extra 4 has subIndex 1, and 5 and 6 have -1, which makes them its sub extras. Only 5 and 6 can
 * be chosen, and 4 gets their sum.
 */
const sizes = () => [
  extra(4, { subIndex: 1 }),
  extra(5, { subIndex: -1 }),
  extra(6, { subIndex: -1 }),
];

/** Taps on answers of the only question: an id chooses or clears it, +id and -id count. */
function tap(group: ProductExtraGroupViewModel, taps: string): ChosenExtras {
  let chosen: ChosenExtras = new Map();
  for (const [, sign, id] of taps.matchAll(/([+-]?)(\d+)/g)) {
    // The question is rebuilt for each tap, as on the page, because the counts inside it are fixed
    // when it is made.
    const [choice] = createChoiceExtras([group], chosen);
    const options = choice.items.flatMap((item) => [...item.subExtras, item]);
    const option = options.find((option) => option.id === Number(id))!;
    // With a sign, the text "+" or "-" and 1 join to "+1" or "-1". Without one, a count of 3 gives
    // -3 and clears the option, while a count of 0 gives -0, which is falsy, so 1 is added.
    const difference = sign ? Number(sign + 1) : -option.count || 1;
    chosen = changeCount(chosen, choice, option, difference);
  }
  return chosen;
}

const summary = (group: ProductExtraGroupViewModel, chosen: ChosenExtras) =>
  extrasOf(createChoiceExtras([group], chosen))
    .map(({ id, count }) => `${count}x${id}`)
    .join(' ');

// In the third case, "1 +1 2" makes 2 + 1 = 3, the maximum, so "+2" and "+1" change nothing and
// "2x1 1x2" remains.
it.each([
  ['one tap chooses', 3, toppings(), '1 2', '1x1 1x2'],
  ['another clears, however many there are', 3, toppings(), '1 +1 +1 2 1', ''],
  ['a full question takes no more', 3, toppings(), '1 +1 2 +2 +1', '2x1 1x2'],
  ['with one choice, the first has to go first', 1, toppings(), '1 2', '1x1'],
  ['no maximum means one', 0, toppings(), '1 +1', '1x1'],
  ['never less than nothing', 3, toppings(), '1 -1 -1', ''],
  ['what is sold out does not count', 3, toppings(), '3', ''],
  ['a sub extra brings its extra', 3, sizes(), '5 6 +6', '3x4 1x5 2x6'],
  ['and takes it along', 3, sizes(), '5 6 +6 6', '1x4 1x5'],
])('%s', (_, max, extras, taps, expected) => {
  const group = question(1, max, extras);
  expect(summary(group, tap(group, taps))).toBe(expected);
});

it.each([
  ['a forced question with one answer', true, [extra(1)], '2x1'],
  [
    'also with its sub extra',
    true,
    [extra(1, { subIndex: 1 }), extra(2, { subIndex: -1 })],
    '2x1 2x2',
  ],
  ['also when that is sold out', true, [extra(1, soldOut)], '2x1'],
  ['but not with sub extras to choose from', true, sizes(), undefined],
  ['and not a free one', false, [extra(1)], undefined],
])('the guest is not asked: %s', (_, isForced, extras, taken) => {
  // The maximum of 2 is also the minimum of a forced question, so an answer that is taken unasked
  // counts twice.
  const group = question(1, 2, extras, isForced);
  const choices = createChoiceExtras([group], new Map());
  expect(visibleExtragroups(choices)).toHaveLength(taken ? 0 : 1);
  expect(summary(group, new Map())).toBe(taken ?? '');
  // A forced question that is still asked starts with 0 of 2 and blocks the order. A free one has
  // a minimum of 0 and never does.
  expect(choices[0].count < choices[0].min).toBe(isForced && !taken);
});

it('keeps the choices that are still on offer when the product changes', () => {
  // The map now holds one of extra 1 and two of extra 2. Each line below applies it to a different
  // menu.
  const chosen = tap(question(1, 3, toppings()), '1 2 +2');
  expect(summary(question(1, 3, [extra(2), extra(7)]), chosen)).toBe('2x2');
  // With a maximum of 1, extra 1 comes first and takes the only place, which leaves 0 for extra 2.
  expect(summary(question(1, 1, toppings()), chosen)).toBe('1x1');
  expect(summary(question(1, 3, [extra(1, soldOut), extra(2)]), chosen)).toBe('2x2');
  // The keys start with the question's number, so answers to question 1 mean nothing to question
  // 2.
  expect(summary(question(2, 3, toppings()), chosen)).toBe('');
});

it('asks again when the answer has left the menu, and takes no other unasked', () => {
  const buns = (...extras: ProductExtraItemViewModel[]) => question(1, 1, extras, true);
  const chosen = tap(buns(extra(1), extra(2)), '2');
  const [asked] = createChoiceExtras([buns(extra(1))], chosen);
  // The old answer still marks the question as answered, so the only bun left is not taken
  // silently. The count of 0 is below the minimum of 1, and the guest has to choose.
  expect([asked.hasNoChoice, asked.count, asked.min]).toEqual([false, 0, 1]);
  const other = changeCount(chosen, asked, asked.items[0], 1);
  const [answered] = createChoiceExtras([buns(extra(1))], other);
  expect([answered.hasNoChoice, answered.count]).toEqual([false, 1]);
  // What comes back does not replace the later answer.
  expect(summary(buns(extra(2, { order: 0 }), extra(1)), other)).toBe('1x1');
});

it('keeps the later answer when an earlier one that was sold out is back', () => {
  const before = tap(question(1, 1, [extra(1), extra(2)]), '1');
  const [choice] = createChoiceExtras([question(1, 1, [extra(1, soldOut), extra(2)])], before);
  // The change rewrites all answers to the question with their current counts. The sold-out extra
  // 1 counts 0 at this moment, so its former 1 is gone for good.
  const after = changeCount(before, choice, choice.items[1], 1);
  expect(summary(question(1, 1, [extra(1), extra(2)]), after)).toBe('1x2');
});

it('puts what is settled first, then follows the restaurant’s order', () => {
  const groups = [
    question(3, 1, [extra(2), extra(1)]),
    question(5, 1, [extra(9)], true),
    question(2, 1, [extra(4)]),
  ];
  // Question 5 is forced and has one answer, so it precedes 2 and 3 despite its higher number. The
  // answers within question 3 are sorted too.
  const choices = createChoiceExtras(groups, new Map());
  expect(choices.map(({ items }) => items.map(({ id }) => id))).toEqual([[9], [4], [1, 2]]);
});
