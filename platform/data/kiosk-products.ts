/*
 * Makes the products that kiosks need in addition to the menu: the offers behind coupon numbers,
 * and the extras that are no dishes themselves. Both are brought into the form of a dish by
 * `readDish` and joined in `unlisted`. That one list then feeds the pictures, the details and the
 * product records, so the three cover the same numbers. All of this but the records and details is
 * worked out once, when the module loads.
 */
import { extras } from './extras.ts';
import type { ContentSeed } from './index.ts';
import { menu, readDish, type Dish } from './menu.ts';
import { detailsRecord } from './product-details.ts';
import { productRecord, ranges } from './products.ts';

/** On no menu: the number on a coupon opens them. */
const couponOffers = [
  '1234 | 4.90 | Coupon: Cappuccino und Croissant | Coupon: cappuccino and croissant | Unser zweites Frühstück zum Freundschaftspreis | Our mid-morning treat at a friendly price | butter coffee+croissant cookie | veg | Ao Ac Ag Z11 | plain',
  '2468 | 9.90 | Coupon: Cheeseburger vom Hof | Coupon: farmhouse cheeseburger | Doppelt Käse, drei Euro gespart | Double cheese, three euros off | apricot burger+coupon cheese tomato | beef | Ao Ac Ag Aj Ak Z1 |',
  '3101 | 16.80 | Coupon: Burger mit zwei Limonaden | Coupon: burger with two lemonades | Die zweite Hauslimonade geht auf uns | The second house lemonade is on us | sky tropicalDrink+burger lemon herb | beef | Ao Ac Ag | plain',
  '3102 | 9.50 | Coupon: Falafel-Bowl | Coupon: falafel bowl | 20 % günstiger | 20% off | lime salad avocado corn | veg | Ak | plain',
  '3103 | 1.00 | Coupon: Geburtstagskuchen | Coupon: birthday cake | Kerze inklusive | Candle included | rose cake+party strawberry balloon | veg | Ao Ac Ag | plain',
  '3104 | 11.90 | Coupon: Frühstück für zwei | Coupon: breakfast for two | Zwei bestellen, eins bezahlen | Order two, pay for one | butter pancakes+friedEgg coffee blueberries | veg | Ao Ac Ag | plain',
  '3105 | 11.90 | Coupon: Burger mit Pommes | Coupon: burger with fries | Die Pommes gehen aufs Haus | Fries on the house | rose fries+burger tomato potato | beef | Ao Ac Ag | plain',
].map((line) => readDish('burger', line));

/** Picture descriptions, in the form explained at `pictures`. */
const extraPictures: Record<number, string> = {
  9001: 'sky plate',
  9011: 'apricot cheese',
  9012: 'sky cheese+mountain',
  9013: 'lime avocado',
  9014: 'rose bacon',
  9021: 'butter cheese herb',
  9022: 'apricot beans olive',
  9023: 'butter chicken',
  9024: 'sky sushi',
  9025: 'apricot peanuts',
  9026: 'rose cherries',
  9031: 'butter baguette',
  9032: 'sky egg',
  9041: 'butter bread',
  9042: 'lime baguette',
  9043: 'sky flatbread',
  9044: 'sky friedEgg',
  9045: 'butter onion',
  9046: 'lime chilli',
  9047: 'rose steak',
  9051: 'rose tomato',
  9052: 'butter jar+egg',
  9061: 'apricot soup herb',
  9062: 'sky rice',
  9063: 'lime lettuce',
  9071: 'butter pasta',
  9072: 'apricot pasta+bread',
  9073: 'lime pasta+corn',
  9074: 'apricot cheese',
  9075: 'sky dumpling',
  9076: 'rose chilli+jar',
  9081: 'sky cheese',
  9082: 'butter mushroom',
  9083: 'lime olive',
  9084: 'apricot pepper',
  9085: 'rose roast+chilli',
  9086: 'rose bacon',
  9087: 'lime herb',
  9088: 'butter flatbread',
  9091: 'apricot potato',
  9092: 'butter salad+potato',
  9093: 'lime aubergine+pepper',
  9094: 'apricot soup',
  9095: 'lime butter herb',
  9096: 'butter herb+chilli',
  9111: 'butter softIce',
  9112: 'apricot chocolate',
  9113: 'rose strawberry',
  9114: 'lime peanuts',
  9115: 'sky lemon',
  9116: 'apricot custard',
  9117: 'sky almondMilk',
  9118: 'rose softIce',
  9119: 'butter chocolate',
  9120: 'apricot cookie',
  9121: 'butter almondMilk',
  9122: 'sky almondMilk',
  9123: 'apricot coffee',
  9124: 'butter honey',
  9131: 'apricot teapot',
  9132: 'lime herb',
  9133: 'butter sunflower',
  9134: 'rose strawberry+orange',
};

/** The kiosk offers an extra only when it knows the product behind it, saleable or not. */
function ingredients(): Dish[] {
  // Sub-options become products too: the syrup 9124 brings along 9125, 9126 and 9127. Only one
  // level is followed, so options nested inside a sub-option would not be found.
  const options = Object.values(extras)
    .flat()
    .flatMap((group) => group.options)
    .flatMap((option) => [option, ...(option[4]?.subs ?? [])]);
  // An option offered in several groups, such as avocado 9013, is kept once. The last occurrence
  // supplies names and price, so one number should not carry different prices: French fries 152 is
  // listed with 0, 2 and no price.
  const byNumber = new Map(options.map((option) => [option[0], option]));
  // A number that is also on the menu already has its dish, so no second one is made here.
  // Deleting a number that is not in the map does nothing, which is why the whole menu can be
  // walked.
  for (const { number } of menu) {
    byNumber.delete(number);
  }
  // Writes a line with the same ten fields as the coupon offers, where empty strings hold the
  // places of descriptions and other unused fields. A missing price becomes 0, so 9041 starts with
  // '9041|0|Briochebrötchen'. An extra without a picture, such as 9101, gets an empty field,
  // because `join` writes undefined as nothing. A name must not contain '|', or the later fields
  // would move.
  return [...byNumber.values()].map(([number, de, en, price = 0]) =>
    readDish(
      'sides',
      [number, price, de, en, '', '', extraPictures[number], '', '', 'plain'].join('|'),
    ),
  );
}

/**
 * Holds the very objects of `couponOffers`, not copies. `kioskProducts` depends on that to tell
 * offers from ingredients.
 */
const unlisted = [...couponOffers, ...ingredients()];

/**
 * Keyed by product number, so a coupon number that equalled the number of an extra would lose its
 * picture to the extra, which comes later in the list.
 */
export const kioskProductPictures = Object.fromEntries(
  unlisted.map(({ number, picture }) => [number, picture]),
);

/** What only kiosks need of the product ranges. It belongs to no group, so no menu lists it. */
export function kioskProducts(locations: number[]): ContentSeed[] {
  // `includes` compares by identity, which works because the dishes were never copied. An offer
  // keeps what `productRecord` says about selling it, while an ingredient is overwritten as not
  // saleable with `free_item_nr` 0. For an offer the condition is false, and spreading false adds
  // nothing.
  const records = unlisted.map((dish) => ({
    ...productRecord(dish),
    hgr_grp_id_item: 0,
    wgr_grp_id_item: 0,
    ...(!couponOffers.includes(dish) && { saleable: false, free_item_nr: 0 }),
  }));
  // Details are sent once without a key, products once for each location and range: two locations
  // give 1 + 2 × 2 = 5 seeds. The product seeds share one `records` array, so changing it in place
  // for one location would change it for all.
  return [
    { type: 'product_details', records: unlisted.map(detailsRecord) },
    ...locations.flatMap((location) =>
      [ranges.house, ranges.toGo].map((range) => ({
        type: 17,
        key: `${location}_${range}`,
        records,
      })),
    ),
  ];
}
