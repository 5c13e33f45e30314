/*
 * Checks the basket from the guest's choices to the order sent over the bridge: merging and limits
 * of lines, validity and prices of extras, deposits, VAT and tips. Each basket test stocks the
 * kiosk or keeps its demo content, opens it, and only then builds lines, because their products
 * are read from the opened kiosk. The demo test hands whole orders to the bridge's own
 * checkOrder(), so both sides must agree on the format.
 */
import { checkOrder } from '../../../../platform/bridge/orders';
import { kioskExtra, kioskProduct, TestKiosk } from '../../../testing/test-kiosk';
import { Ordertype } from '../../core/enumerations';
import { SOTBasketProductViewModel } from './models/basket-line';
import { PayType, tipAmount } from './models/order-post-model';

type Choice = [query: number, extra: number, subExtra?: number];

let kiosk: TestKiosk;

beforeEach(() => {
  kiosk = new TestKiosk();
});

/**
 * Side belongs to group 2 and needs Fries or Salad as its sub-extra: its SubIndex of 1 is met by
 * the extras with -1. Cheese is a plain extra of group 1.
 */
function stockBurger(extras: object[] = []): void {
  kiosk.stock(
    [
      kioskProduct(101, 'Burger', 8.9),
      kioskProduct(102, 'Cola', 3.05, { vat: 19, vat_ah: 19, dep: 0.15, dep_ah: 0.25 }),
    ],
    {
      101: {
        extramode: { q: 0, c2: 0 },
        extras: [
          kioskExtra(11, 'Cheese', 1, { title_en: 'Cheddar' }),
          kioskExtra(12, 'Side', 0.5, { q: 2, SubIndex: 1 }),
          kioskExtra(21, 'Fries', 2, { SubIndex: -1 }),
          kioskExtra(22, 'Salad', 1.5, { SubIndex: -1 }),
          ...extras,
        ],
      },
    },
  );
}

function burger(...choices: Choice[]): SOTBasketProductViewModel {
  const line = new SOTBasketProductViewModel(kiosk.product(101));
  choices.forEach((choice) => line.addExtraGroup(...choice));
  return line;
}

describe('the basket', () => {
  it('goes to the bridge to the cent', async () => {
    stockBurger();
    const sot = await kiosk.open();
    const basket = sot.GetBasket();
    const choices: Choice[] = [
      [2, 12, 22],
      [1, 11],
      [2, 12, 21],
      [1, 11],
      [2, 12, 22],
    ];
    basket.addBasketProduct(burger(...choices));
    // The same choices in reverse order must land on the same line, which then has a count of 2.
    basket.addBasketProduct(burger(...choices.toReversed()));
    basket.merge(sot.GetNewProductBasket(kiosk.product(102)));
    expect(basket.products[0].extrasToStringArray()).toEqual([
      '2x Cheese',
      'Side (Fries)',
      '2x Side (Salad)',
    ]);
    // One burger is 8.90, plus 2 for two cheeses, 1.50 for three sides, 3 for two salads and 2 for
    // fries: 17.40. Two of them and a cola at 3.05 with 0.15 deposit make 38.
    expect([basket.getTotalSum(), basket.getDepositSum(), basket.getCount()]).toEqual([
      38, 0.15, 3,
    ]);
    // VAT is contained in the amounts: 3.20 × 19 / 119 = 0.51 and 34.80 × 7 / 107 = 2.28. The
    // deposit is taxed at the rate of its product.
    expect(basket.getVats().vats).toEqual([
      { percentage: 19, amount: 3.2, vat: 0.51 },
      { percentage: 7, amount: 34.8, vat: 2.28 },
    ]);

    sot.OpenTippingDialog();
    await kiosk.answer(10);
    sot.SOTConnectionSendScanPager();
    await kiosk.receive('$14:42');
    await kiosk.do(sot.StartPayment());
    // The tip is 10 percent of 38, and the price includes it: 41.80. In addons a sub-extra follows
    // its extra, so 12,21 is a side of fries. The string is compared whole, so the order of the
    // keys counts too.
    expect(kiosk.sent().at(-1)).toBe(
      '$02:{"paymenttype":1,"cardno":"","pagerno":42,"customer":0,"webvoucherno":0,"tip":3.8,"price":41.8,"discount_percentage":0,"products":[{"product_id":101,"pe":1,"price":17.4,"vat_level":1,"count":2,"addons":"11,11,12,21,12,22,12,22","addons_price":8.5,"valid_date":0},{"product_id":102,"pe":1,"price":3.2,"vat_level":1,"count":1,"addons":"","addons_price":0,"valid_date":0}]}',
    );
  });

  it('follows its lines, which hold at most 99', async () => {
    stockBurger();
    const basket = (await kiosk.open()).GetBasket();
    const line = burger([2, 12, 21], [1, 11]);
    basket.addBasketProduct(line);
    expect(basket.getTotalSum()).toBe(12.4);
    // The side was added first, yet the groups come back ordered by query.
    expect(basket.getProductForEdit(line)!.extra_groups).toEqual([
      { query: 1, extras: [{ count: 1, extra_id: 11, sub_extra_id: 0 }] },
      { query: 2, extras: [{ count: 1, extra_id: 12, sub_extra_id: 21 }] },
    ]);
    line.removeExtraGroup(2, 12, 21);
    line.count = 60;
    // Without the side a burger costs 9.90, and 60 of them 594.
    expect([basket.getTotalSum(), line.extra_groups.length]).toEqual([594, 1]);
    basket.addBasketProduct(Object.assign(burger([1, 11]), { count: 50 }));
    basket.addBasketProduct(Object.assign(burger(), { count: 0 }));
    basket.addBasketProduct(burger([1, 11], [1, 11]));
    basket.replaceProduct(basket.products[1], burger([1, 11]));
    // 60 + 50 burgers with cheese would be 110 but stop at 99, and no line with a count of 0
    // remains.
    expect(basket.products.map(({ count }) => count)).toEqual([99, 1]);
  });

  it('takes no extra that the product does not offer so', async () => {
    stockBurger();
    await kiosk.open();
    // In turn: a group that does not exist, an unknown extra, a sub-extra on an extra that takes
    // none, a missing sub-extra, an unknown one, and a sub-extra chosen as an extra.
    expect(
      burger([3, 11], [1, 99], [1, 11, 21], [2, 12], [2, 12, 99], [2, 21]).extra_groups,
    ).toEqual([]);
  });

  it('prices an extra without a row by its own columns, and offers none without a price', async () => {
    stockBurger([
      kioskExtra(13, 'Egg', 0.7, { prices: [] }),
      kioskExtra(14, 'Bacon', 0, { price: null, prices: null }),
    ]);
    await kiosk.open();
    const groups = kiosk.product(101).extraGroups;
    expect(groups[0].extra_items.map(({ id, price }) => [id, price])).toEqual([
      [11, 1],
      [13, 0.7],
    ]);
    expect(groups.map((group) => [group.max_choices, group.countOfExtraOptions])).toEqual([
      [1, 2],
      [0, 2],
    ]);
    // Bacon has no price and is refused, so only the egg is added: 8.90 + 0.70.
    expect(burger([1, 13], [1, 14]).price).toBeCloseTo(9.6);
  });

  it('charges the deposit of the order type', async () => {
    stockBurger();
    const sot = await kiosk.open();
    expect(kiosk.product(102).deposit).toBe(0.15);
    await kiosk.do(sot.GoToMenu(Ordertype.pickup));
    expect(kiosk.product(102).deposit).toBe(0.25);
  });

  it.each([Ordertype.inHouse, Ordertype.pickup])(
    'agrees with the point of sale on every dish and extra of the demo, order type %i',
    async (type) => {
      const sot = await kiosk.open({}, type);
      const products = sot
        .GetItemGroups()
        .flatMap((group) =>
          group.products.flatMap((entry) =>
            entry.is_recipe_linking ? entry.sotProducts : [entry],
          ),
        );
      // The Set orders a product once, even if it stands in several groups.
      for (const product of new Set(products)) {
        const line = new SOTBasketProductViewModel(product);
        for (const { query, extra_items } of product.extraGroups) {
          extra_items.forEach(({ id, sub_items }) =>
            line.addExtraGroup(query, id, sub_items.at(-1)?.id),
          );
        }
        sot.GetBasket().addBasketProduct(line);
      }
      const order = JSON.stringify(
        sot.GetBasket().cretaeCopyAsSOTBasketModel(PayType.atPOS, '', 0),
      );
      // The lower bound keeps the test from passing on an almost empty order.
      expect(checkOrder(order, kiosk.content, 4711).products.length).toBeGreaterThan(50);
    },
  );
});

// Half cents round up: 15 percent of 27.70 is 4.155 and gives 4.16, while 5 percent of 0.09 is
// 0.0045 and gives 0.
it.each([
  [27.7, 15, 4.16],
  [11.3, 5, 0.57],
  [20, 10, 2],
  [0.09, 5, 0],
])('the tip on %d at %i percent is %d', (price, percent, tip) => {
  expect(tipAmount(price, percent)).toBe(tip);
});
