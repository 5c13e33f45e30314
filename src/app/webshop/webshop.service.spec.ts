/*
 * Runs the order service against the demo shop and checks sums, merged lines, the life of a stored
 * basket and age checks. Each test gets a new shop and therefore an empty device; a reload within
 * a test keeps that device. Only the date is faked, because closing the shop and answering a sheet
 * both wait for real timeouts.
 */
import { DemoShop } from '../../testing/demo-shop';
import { WebShopMode } from '../core/enumerations';
import type { WebshopService } from './webshop.service';

const minutes = 60_000;

let shop: DemoShop;
let order: WebshopService;

const lines = () => order.getShippingCartItems().map(({ count, label }) => `${count} ${label}`);

/** Leaves the app and comes back later. */
async function reloadAfter(time: number): Promise<void> {
  // The app is closed before the clock moves, so that pending work still ends at the old time.
  await shop.close();
  vi.setSystemTime(Date.now() + time);
  order = await shop.open();
}

beforeEach(async () => {
  // Months count from zero: this is 18 December 2026, 12:07, within the demo locations' opening
  // hours of 11:00 to 22:00.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 11, 18, 12, 7) });
  shop = new DemoShop();
  order = await shop.open();
});

afterEach(async () => {
  await shop.close();
  vi.useRealTimers();
});

it('adds up a basket to the cent', async () => {
  await shop.choose(WebShopMode.TakeAway);
  await order.addItemToShippingCart(101, 1, { count: 2 });
  await order.addItemToShippingCart(101, 2, { count: 3 });
  // Two pizzas at 9.50 make 19.00 and three colas at 2.80 plus 0.25 deposit make 9.15, together
  // 28.15. With the tip of 2.70 the total is 30.85.
  expect(order.getBasketSumDiscounted()).toBe(28.15);
  expect(order.trinkgeldValue).toBe(2.7);
  expect(order.formatCurrency(order.getBasketSumTotal())).toBe('30,85\u00a0€');
  const stats = order.getBasketVatStats().sort((a, b) => b.percent - a.percent);
  // The amounts include their tax: 9.15 * 19 / 119 gives 1.46 and 19 * 7 / 107 gives 1.24. The tip
  // is in neither group, and the pizza counts with its vat_ah of 7.
  expect(stats).toEqual([
    { percent: 19, assessedAmount: expect.closeTo(9.15, 10), vat: 1.46 },
    { percent: 7, assessedAmount: 19, vat: 1.24 },
  ]);
});

it('merges equal lines, up to 99 pieces', async () => {
  await shop.choose(WebShopMode.TakeAway);
  await order.addItemToShippingCart(101, 1, { count: 60, comment: 'scharf' });
  // 60 and 50 would be 110, so the line stops at 99. The second call has no comment and must leave
  // the first one in place.
  await order.addItemToShippingCart(101, 1, { count: 50 });
  expect(lines()).toEqual(['99 Pizza']);
  const [pizza] = order.getShippingCartItems();
  expect(pizza.comment).toBe('scharf');
  await order.addCountItem(pizza);
  expect(lines()).toEqual(['99 Pizza']);
});

it('counts every tap, and takes out a line with its last piece', async () => {
  await shop.choose(WebShopMode.TakeAway);
  await Promise.all([1, 2, 1, 2].map((id) => order.addItemToShippingCart(101, id)));
  expect(lines()).toEqual(['2 Pizza', '2 Cola']);
  const [pizza, cola] = order.getShippingCartItems();
  expect([pizza.id, cola.id]).toEqual([1, 2]);
  await Promise.all([order.addCountItem(cola), order.addCountItem(cola)]);
  // The third removal comes when the line is already gone and must neither fail nor touch the
  // cola.
  await Promise.all([1, 2, 3].map(() => order.removeCountItem(pizza)));
  expect(lines()).toEqual(['4 Cola']);
});

it('keeps an order for two hours after its last change', async () => {
  await shop.choose(WebShopMode.TakeAway);
  await order.addItemToShippingCart(101, 1, { count: 2 });
  await order.addItemToShippingCart(101, 2, { count: 3 });
  order.setTrinkgeldPercentage(20);
  order.hasAcceptedAGB = true;
  // The second pass ends 238 minutes after the last change, so the order survives only if
  // reopening the app starts the two hours anew. The accepted terms are not kept over a reload.
  for (const _ of ['once', 'and once more']) {
    await reloadAfter(119 * minutes);
    expect(lines()).toEqual(['2 Pizza', '3 Cola']);
    expect(order.locationName).toBe('Demo Mitte');
    expect(order.trinkgeldPercentage).toBe(20);
    expect(order.hasAcceptedAGB).toBe(false);
  }
  await order.addCountItem(order.getShippingCartItems()[0]);
  expect(lines()).toEqual(['3 Pizza', '3 Cola']);
  // Exactly 120 minutes is already too late, and the stored entries go as well.
  await reloadAfter(120 * minutes);
  expect(lines()).toEqual([]);
  expect(order.getServiceMode()).toBeNull();
  const { valueStorage } = shop.device.helper.coreCOMService.environment;
  expect(await valueStorage.get(0, 'WebshopBasket')).toBeUndefined();
  expect(await valueStorage.get(0, 'WebshopBasketTime')).toBeUndefined();
});

it('asks for an age once, and again only for a higher one', async () => {
  await shop.choose(WebShopMode.TakeAway);
  // No answer is queued, so the sheet closes with undefined, which must count as a refusal.
  expect(await order.addItemToShippingCartAndCheckAge(101, 3)).toBe(false);
  expect(shop.sheets[0]['title']).toBe('Altersfreigabe erst ab 18 Jahren!');
  expect(lines()).toEqual([]);
  shop.answers.push(true);
  expect(await order.addItemToShippingCartAndCheckAge(101, 3)).toBe(true);
  await reloadAfter(0);
  expect(await order.addItemToShippingCartAndCheckAge(101, 3)).toBe(true);
  expect(shop.sheets).toHaveLength(2);
  expect(await order.addItemToShippingCartAndCheckAge(101, 4)).toBe(false);
  expect(shop.sheets[2]['title']).toBe('Altersfreigabe erst ab 21 Jahren!');
  expect(lines()).toEqual(['2 Wein']);
});
