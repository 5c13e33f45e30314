/*
 * Checks how touches and requested counts change the extras of a draft line, and which
 * completeness, prices and text rows follow. Each case goes through `burger`, which stocks a test
 * kiosk with one product and one group of extras, opens it and returns the line of a fresh draft.
 * Options are looked up by the title the guest reads, so the tables can state touches and results
 * as plain text.
 */
import { kioskExtra, kioskProduct, TestKiosk } from '../../../../testing/test-kiosk';
import { ContentType } from '../../../core/enumerations';
import {
  areExtraGroupRequirementsMet,
  canAddDirectlytoCart,
  extraRows,
  getBasketProductShownBasePrice,
  getCount,
  isComplete,
  onDishClick,
  optionsOf,
  setExtraCountTo,
  titleOf,
} from './extras-selection';
import { startDraft } from './product-draft';

const dip = kioskExtra(11, 'Dip', 0.4);
const cheese = kioskExtra(12, 'Käse', 1);
/**
 * These three records become one extra with two variants, which the cases below call "Beilage
 * (Pommes)" and "Beilage (Salat)". The price of a variant comes on top of its extra's: 0.50 + 2.00
 * = 2.50 for Pommes.
 */
const side = [
  kioskExtra(20, 'Beilage', 0.5, { SubIndex: 1 }),
  kioskExtra(21, 'Pommes', 2, { SubIndex: -1 }),
  kioskExtra(22, 'Salat', 1.5, { SubIndex: -1 }),
];

/** A burger for 8.90 with one group of extras. */
async function burger(
  extras: (typeof dip)[],
  { max = 1, forced = false, blocked = '', unknown = 0 },
) {
  const kiosk = new TestKiosk();
  // An extra counts as available only through the product with its id. The id given as `unknown`
  // gets none; the default 0 matches no extra used here.
  const ingredients = extras
    .filter(({ id }) => id !== unknown)
    .map(({ id }) => kioskProduct(id, '', 0, { saleable: false }));
  kiosk.stock([kioskProduct(1, 'Burger', 8.9, { hasExtras: true }), ...ingredients], {
    1: { extras, extramode: { q: Number(forced), c1: max }, extratext_de: { q1: 'Dazu' } },
  });
  // Ingredients are offered although their own details have not come.
  kiosk.content.replace({
    type: 'product_details',
    records: kiosk.content.all('product_details').filter(({ id }) => id === 1),
  });
  kiosk.failing.add('menu/GetNewProductDetails3');
  kiosk.put(ContentType.ArticleAvailabililty, [
    {
      id: 1,
      location: 4711,
      product_ids: '',
      product_ids_count: '',
      product_ids_blacklist: blocked,
    },
  ]);
  const sot = await kiosk.open();
  const product = kiosk.product(1);
  const [group] = product.extraGroups;
  // `startDraft` also fills groups without a choice, so such a line has extras before any touch.
  const line = startDraft(sot, product).tempProduct;
  const option = (title: string) =>
    optionsOf(group).find(({ item, sub }) => titleOf(item, sub) === title)!;
  return { sot, product, group, line, option };
}

describe('choosing extras', () => {
  it.each([
    ['a single choice replaces the former', {}, ['Dip', 'Beilage (Salat)', 'Käse'], ['Käse'], true],
    [
      'a second touch empties even an obligatory group',
      { forced: true },
      ['Dip', 'Dip'],
      [],
      false,
    ],
    ['what is sold out replaces nothing', { blocked: '12' }, ['Dip', 'Käse'], ['Dip'], true],
    ['an extra without a product cannot be chosen', { unknown: 12 }, ['Käse'], [], true],
    [
      'one variant may be sold out',
      { max: 2, blocked: '21' },
      ['Beilage (Pommes)', 'Beilage (Salat)'],
      ['Beilage (Salat)'],
      true,
    ],
    [
      'an obligatory group has to be full',
      { max: 3, forced: true },
      ['Dip', 'Dip'],
      ['2x Dip'],
      false,
    ],
    [
      'a full group takes no more',
      { max: 2, forced: true },
      ['Käse', 'Dip', 'Dip'],
      ['Dip', 'Käse'],
      true,
    ],
  ])('%s', async (_, rules, touches, chosen, isMet) => {
    const { line, group, option } = await burger([dip, cheese, ...side], rules);
    // With `max` 2, Käse and Dip fill the group and the second Dip is ignored. The expected result
    // names Dip first although Käse was touched first, so it does not follow the order of touches.
    touches.forEach((title) => onDishClick(line, option(title)));
    expect(line.extrasToStringArray()).toEqual(chosen);
    expect(areExtraGroupRequirementsMet(line, group)).toBe(isMet);
  });

  it('prices a variant with its extra, for each unit', async () => {
    const { line, option } = await burger([dip, ...side], { max: 5 });
    // The group holds 5 units, so asking for 9 stops at 5. Going down to 2 frees three, and Pommes
    // takes one of them.
    setExtraCountTo(line, 9, option('Beilage (Salat)'));
    setExtraCountTo(line, 2, option('Beilage (Salat)'));
    setExtraCountTo(line, 1, option('Beilage (Pommes)'));
    // Pommes is 0.50 + 2.00 = 2.50 for one unit, Salat is 2 x (0.50 + 1.50) = 4.00 for two.
    expect(extraRows(line)).toEqual([
      { text: 'Beilage (Pommes)', price: 2.5 },
      { text: '2x Beilage (Salat)', price: 4 },
    ]);
  });

  it.each<[string, { max?: number; blocked?: string; extra?: object }, number, boolean?]>([
    ['twice', { max: 2 }, 2, true],
    ['never more than 99 times', { max: 150 }, 99],
    ['not when it is sold out', { max: 2, blocked: '11' }, 0, false],
    ['not when it has no price', { extra: { price: null, prices: [] } }, 0, false],
  ])('fills in the only option of an obligatory group: %s', async (_, rules, count, canBeAdded) => {
    const only = kioskExtra(11, 'Dip', 0.4, rules.extra);
    // One obligatory group with a single option leaves nothing to decide, so the draft is expected
    // to be filled without a touch.
    const { line, group, product } = await burger([only], { ...rules, forced: true });
    expect(getCount(line, { group })).toBe(count);
    // For two dips this is 8.90 + 2 x 0.40 = 9.70, compared loosely because sums of decimals are
    // not exact.
    expect(getBasketProductShownBasePrice(line)).toBeCloseTo(8.9 + count * 0.4);
    // Fixed extras are already part of the shown base price, so their rows must carry no price.
    expect(extraRows(line).filter(({ price }) => price !== undefined)).toEqual([]);
    // The case with 150 states no expectation: 99 units leave 51 open, so the line is not complete
    // although its only option is in stock.
    if (canBeAdded !== undefined) {
      expect([canAddDirectlytoCart(product), isComplete(line)]).toEqual([canBeAdded, canBeAdded]);
    }
  });
});
