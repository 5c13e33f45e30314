/*
 * Runs the order service against a demo shop, from the choice of mode and location through basket,
 * tip and discounts to saving and restoring. A test starts with a new DemoShop and a fixed clock
 * that moves only when it is set. Reopening the same shop stands for a reload, which finds what
 * was stored before; a new shop stands for another device. The order variable has to be replaced
 * at each opening, since the old service belongs to the closed app.
 */
import { inject, provideEnvironmentInitializer } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { firstValueFrom, Subject } from 'rxjs';
import { DemoShop } from '../../../testing/demo-shop';
import { VoucherServiceType, WebShopMode } from '../../core/enumerations';
import { LocationService } from '../../locations/data/location.service';
import { ProductService } from '../../menu/catalogue/product.service';
import { UserHelperService } from '../../store/user/user-helper.service';
import { OrderSettings } from './order-settings';
import { RestorePoint } from './restore-point';
import { Recommendations } from './recommendations';
import type { WebshopService } from './webshop.service';

const minutes = 60_000;
/**
 * Months count from 0, so this is the 19th of December at 19:00, the day after the clock's start.
 * It has no milliseconds and survives the way through String unchanged.
 */
const saturday = new Date(2026, 11, 19, 19);

let shop: DemoShop;
let order: WebshopService;

const lines = () => order.getShippingCartItems().map(({ count, label }) => `${count} ${label}`);

/** Leaves the app and comes back later. */
async function reloadAfter(time: number): Promise<void> {
  // Closed before the clock moves, so that the time passes while the app is not running.
  await shop.close();
  vi.setSystemTime(Date.now() + time);
  order = await shop.open();
}

/** On a new device. */
async function openWith(change: (company: DemoShop['company']) => void): Promise<void> {
  await shop.close();
  shop = new DemoShop();
  // The company is changed before the shop opens, so the first load already reads the changed
  // data.
  change(shop.company);
  order = await shop.open();
}

async function openAsCustomer(): Promise<void> {
  // Unlike open, start is not awaited. The customer can thus be registered before the order has
  // finished loading.
  order = shop.start();
  TestBed.inject(UserHelperService).SetIsRegistered(true);
  await firstValueFrom(order.getFullyLoadedObservable);
}

beforeEach(async () => {
  // Only Date is replaced. Timeouts and promises run for real, which the helper for other tabs
  // relies on.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 11, 18, 12, 7) });
  shop = new DemoShop();
  order = await shop.open();
});

afterEach(async () => {
  await shop.close();
  vi.useRealTimers();
});

// Two pizzas make 19.00 and three colas 9.15, together 28.15; the tip of 2.70 brings the total to
// 30.85. The tax is contained in the amounts: 9.15 × 19 / 119 gives 1.46, and 19 × 7 / 107 gives
// 1.24. The assessed amount is compared loosely because adding fractions leaves a tiny remainder.
it('adds up a basket to the cent', async () => {
  await shop.choose(WebShopMode.TakeAway);
  await order.addItemToShippingCart(101, 1, { count: 2 });
  await order.addItemToShippingCart(101, 2, { count: 3 });
  expect(order.getBasketSumDiscounted()).toBe(28.15);
  expect(order.trinkgeldValue).toBe(2.7);
  expect(order.formatCurrency(order.getBasketSumTotal())).toBe('30,85\u00a0€');
  const stats = order.getBasketVatStats().sort((a, b) => b.percent - a.percent);
  expect(stats).toEqual([
    { percent: 19, assessedAmount: expect.closeTo(9.15, 10), vat: 1.46 },
    { percent: 7, assessedAmount: 19, vat: 1.24 },
  ]);
});

// A missing price has to fail and must not count as 0. Without a threshold the delivery stays
// charged even on 20 × 2.80 = 56.00, which makes 58.50.
it('gives nothing away, whatever the backend leaves out', async () => {
  await openWith(({ settings, products: [pizza, cola] }) => {
    delete settings['free_shipping_threshold'];
    delete pizza['price'];
    delete cola['dep_ah'];
  });
  await order.setServiceMode(WebShopMode.Delivery);
  const place = await TestBed.inject(LocationService).GetWebshopLocationInfoViewModel(2, 101);
  await order.setServiceLocationInfo(place, '10115');
  await expect(order.addItemToShippingCart(101, 1)).rejects.toThrow('No price');
  await order.addItemToShippingCart(101, 2, { count: 20 });
  expect(order.getBasketSumTotal()).toBe(20 * 2.8 + 2.5);
});

// 60 and 50 would be 110 pieces, so the line stops at 99. The second call has no comment, yet it
// joins the line and leaves the comment there. One more tap at the limit changes nothing and
// doesn't fail.
it('merges equal lines, up to 99 pieces', async () => {
  await shop.choose(WebShopMode.TakeAway);
  await order.addItemToShippingCart(101, 1, { count: 60, comment: 'scharf' });
  await order.addItemToShippingCart(101, 1, { count: 50 });
  expect(lines()).toEqual(['99 Pizza']);
  const [pizza] = order.getShippingCartItems();
  expect(pizza.comment).toBe('scharf');
  await order.addCountItem(pizza);
  expect(lines()).toEqual(['99 Pizza']);
});

it('counts every tap, and takes out a line with its last piece', async () => {
  await shop.choose(WebShopMode.TakeAway);
  // The calls start together, without waiting for one another. If two of them read the same old
  // basket, one piece would be lost.
  await Promise.all([1, 2, 1, 2].map((id) => order.addItemToShippingCart(101, id)));
  expect(lines()).toEqual(['2 Pizza', '2 Cola']);
  const [pizza, cola] = order.getShippingCartItems();
  expect([pizza.id, cola.id]).toEqual([1, 2]);
  await Promise.all([order.addCountItem(cola), order.addCountItem(cola)]);
  // Three taps meet two pieces: the last one finds no line any more and must neither fail nor
  // touch the cola.
  await Promise.all([1, 2, 3].map(() => order.removeCountItem(pizza)));
  expect(lines()).toEqual(['4 Cola']);
});

it('leaves a link that could not be followed once the guest has chosen a service', async () => {
  // The parameters stand for a link that is still in the address when the guest chooses for
  // herself. The language is no part of the destination and stays.
  history.replaceState(null, '', '?type=jump&ser=2&loc=102&lng=en');
  await shop.choose(WebShopMode.TakeAway);
  expect(location.search).toBe('?lng=en');
  // The address outlives the test, so it is put back for the next one.
  history.replaceState(null, '', '/');
});

it('keeps an order for two hours after its last change', async () => {
  await shop.choose(WebShopMode.TakeAway);
  await order.addItemToShippingCart(101, 1, { count: 2 });
  await order.addItemToShippingCart(101, 2, { count: 3 });
  order.setTrinkgeldPercentage(20);
  order.hasAcceptedAGB = true;
  // Two rounds make 238 minutes without a change to the basket. They pass only if a reload within
  // the limit starts the two hours anew.
  for (const _ of ['once', 'and once more']) {
    await reloadAfter(119 * minutes);
    expect(lines()).toEqual(['2 Pizza', '3 Cola']);
    expect(order.locationName).toBe('Demo Mitte');
    expect(order.trinkgeldPercentage).toBe(20);
    // Consent to the terms is not restored with the order, so the guest has to give it again.
    expect(order.hasAcceptedAGB).toBe(false);
  }
  await order.addCountItem(order.getShippingCartItems()[0]);
  expect(lines()).toEqual(['3 Pizza', '3 Cola']);
  // The limit itself no longer counts as in time: at 119 minutes the order is there, at 120 it is
  // gone.
  await reloadAfter(120 * minutes);
  expect(lines()).toEqual([]);
  expect(order.getServiceMode()).toBeNull();
  const { valueStorage } = shop.device.helper.coreCOMService.environment;
  // Both entries have to go, since a time left without a basket tells other tabs that the order
  // was emptied and not sent.
  expect(await valueStorage.get(0, 'WebshopBasket')).toBeUndefined();
  expect(await valueStorage.get(0, 'WebshopBasketTime')).toBeUndefined();
});

it('keeps time and destination as long as the basket', async () => {
  await shop.choose(WebShopMode.Delivery);
  await order.addItemToShippingCart(101, 1);
  const place = await TestBed.inject(LocationService).GetWebshopLocationInfoViewModel(2, 101);
  await order.setServiceLocationInfo(place, '10115');
  // No time passes here, so this checks what is stored and not how long it lasts.
  await reloadAfter(0);
  expect([order.DestinationZipCode, order.deliveryFee]).toEqual(['10115', 2.5]);
  order.setServiceOrderTime(String(saturday));
  await reloadAfter(0);
  expect(order.serviceOrderTime).toEqual(saturday);
});

it('keeps a customer’s address for this customer only', async () => {
  const signedIn = provideEnvironmentInitializer(() =>
    inject(UserHelperService).SetIsRegistered(true),
  );
  shop.customer.record = { fname: 'Ada', email: 'ada@post.example' };
  // Stays in the list of providers, so the following reloads start with a signed-in customer until
  // it is taken out again.
  shop.providers.push(signedIn);
  await reloadAfter(0);
  await shop.choose(WebShopMode.Delivery);
  await order.addItemToShippingCart(101, 1);
  order.setDeliveryAddress({ address: 'Uferweg 7' });
  await reloadAfter(0);
  expect(order.deliveryAddressViewModel).toMatchObject({ id: '', address: 'Uferweg 7' });
  // Another customer on the same device. The basket may pass on to him, but the address of the one
  // before must not.
  shop.customer.record = { fname: 'Bo', email: 'bo@post.example' };
  await reloadAfter(0);
  expect(lines()).toEqual(['1 Pizza']);
  expect(order.deliveryAddressViewModel).toEqual({ zip_code: '', city: '' });

  order.setDeliveryAddress({ address: 'Seestr. 1' });
  // The next start has no customer at all, and the address is gone again while the pizza stays.
  shop.providers.pop();
  await reloadAfter(0);
  expect([lines(), order.deliveryAddressViewModel]).toEqual([['1 Pizza'], {}]);
});

it('keeps a customer’s address for a parcel, at today’s fee', async () => {
  const country = { country_de: 'Schweiz', country_en: '', minimum_order_value: 0 };
  const countries = [{ ...country, delivery_fee: 5 }];
  await openWith(({ settings }) => {
    // Built from the fields of the first order type, with only the id changed to Retail.
    const [pickup] = settings['ordertypes'] as object[];
    settings['ordertypes'] = [{ ...pickup, id: WebShopMode.Retail }];
    settings['delivery_countries'] = countries;
  });
  shop.customer.record = { fname: 'Ada', email: 'ada@post.example' };
  shop.providers.push(
    provideEnvironmentInitializer(() => inject(UserHelperService).SetIsRegistered(true)),
  );
  await reloadAfter(0);
  await shop.choose(WebShopMode.Retail);
  await order.addItemToShippingCart(101, 1);
  order.selectDeliveryCountry(countries[0]);
  order.setDeliveryAddress({ address: 'Seestr. 1' });
  // Changed in place, in the list that the settings already hold. The reload must then show 7 and
  // not the 5 that applied when the country was selected.
  countries[0].delivery_fee = 7;
  await reloadAfter(0);
  expect([order.deliveryAddressViewModel, order.deliveryFee]).toMatchObject([
    { address: 'Seestr. 1' },
    7,
  ]);
});

// Without a prepared answer the sheet counts as declined, and nothing is added. The consent to 18
// is remembered across the reload, so the third call opens no sheet and the count stays at two.
// Product 4 needs 21, which that consent doesn't cover.
it('asks for an age once, and again only for a higher one', async () => {
  await shop.choose(WebShopMode.TakeAway);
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

it('drops the order with another mode, and keeps it with the same one', async () => {
  await shop.choose(WebShopMode.TakeAway);
  await order.addItemToShippingCart(101, 1);
  order.setTrinkgeldPercentage(20);
  order.orderASAP = true;
  await order.setServiceMode(WebShopMode.TakeAway);
  expect(lines()).toEqual(['1 Pizza']);
  // 20 percent of 9.50 are 1.90: choosing the same mode again touches neither the lines nor the
  // tip.
  expect([order.trinkgeldPercentage, order.trinkgeldValue]).toEqual([20, 1.9]);
  order.clearItems();
  await order.setServiceMode(WebShopMode.TakeAway);
  // Once the order is cleared, the same call starts a new one, and the tip is back at the usual 10
  // percent.
  expect(order.trinkgeldPercentage).toBe(10);
  await order.addItemToShippingCart(101, 1);
  // The first choice takes longer to load than the second.
  await Promise.all([
    order.setServiceMode(WebShopMode.OrderToTable),
    order.setServiceMode(WebShopMode.Delivery),
  ]);
  expect(order.getServiceMode()).toBe(WebShopMode.Delivery);
  expect(lines()).toEqual([]);
  expect(order.orderASAP).toBe(false);
  // An order without lines is not brought back, so the mode is open again after the reload.
  await reloadAfter(0);
  expect(order.getServiceMode()).toBeNull();
});

const takeOutPizza = () => order.removeCountItem(order.shippingCartItems[0]);

/** Another tab has taken out the last dish, or has sent the order. */
async function endInOtherTab(isSent: boolean): Promise<void> {
  // The own save is finished first. A later one could write the basket back that the other tab is
  // about to remove.
  await order.saveToStorage();
  const { valueStorage } = shop.device.helper.coreCOMService.environment;
  await valueStorage.remove(0, 'WebshopBasket');
  // The two cases differ in this entry alone: a basket that was merely emptied leaves its time
  // behind, a sent one doesn't.
  if (isSent) {
    await valueStorage.remove(0, 'WebshopBasketTime');
  }
  (valueStorage.ObserveOtherTabs as Subject<string[]>).next(['WebshopBasket']);
  // The reaction to the other tab returns no promise to the test, so a short real wait gives it
  // time to finish.
  await new Promise((resolve) => setTimeout(resolve, 10));
}

// The ways in which an order ends. The first one switches between the two locations, so the place
// really changes in both rounds of the loop below. The last one involves no reload: the two hours
// have to be noticed when the next dish is added.
it.each<[string, () => Promise<unknown> | void]>([
  ['elsewhere', () => shop.choose(WebShopMode.TakeAway, order.locationID === 101 ? 102 : 101)],
  ['once the order is sent', () => order.clearItems()],
  ['once another tab has sent the order', () => endInOtherTab(true)],
  [
    'once another tab has sent the order, after the last dish was taken out',
    () => endInOtherTab(false).then(() => endInOtherTab(true)),
  ],
  [
    'with the service chosen anew',
    () => takeOutPizza().then(() => order.setServiceMode(WebShopMode.TakeAway)),
  ],
  [
    'with the restaurant chosen anew',
    async () => {
      const locations = TestBed.inject(LocationService);
      await takeOutPizza();
      const place = await locations.GetWebshopLocationInfoViewModel(1, order.locationID!);
      await order.setServiceLocationInfo(place, '');
    },
  ],
  [
    'two hours after the last dish was taken out',
    () => takeOutPizza().then(() => vi.setSystemTime(Date.now() + 120 * minutes)),
  ],
])('begins the next order with the usual tip and no chosen time: %s', async (_, endOrder) => {
  await shop.choose(WebShopMode.TakeAway);
  // One round with a percentage and one with an amount, because the way of entering has to be
  // reset too. If the typed 2 stayed, the next order would not have 10 percent and a tip of 1.
  for (const chooseTip of [
    () => order.setTrinkgeldPercentage(20),
    () => order.setTrinkgeldAmount(2),
  ]) {
    await order.addItemToShippingCart(order.locationID!, 1);
    chooseTip();
    order.setServiceOrderTime(String(saturday));
    await endOrder();
    expect(lines()).toEqual([]);
    await order.addItemToShippingCart(order.locationID!, 1);
    expect([order.trinkgeldPercentage, order.trinkgeldValue]).toEqual([10, 1]);
    expect(order.serviceOrderTime).toBeNull();
    order.clearItems();
  }
});

// The counterpart to the endings above: the basket is empty for a while, but the order goes on.
it.each<[string, () => Promise<unknown>]>([
  ['here', takeOutPizza],
  ['in another tab', () => endInOtherTab(false)],
])('keeps time and tip for a guest who swaps her only dish %s', async (_, takeOut) => {
  await shop.choose(WebShopMode.TakeAway);
  await order.addItemToShippingCart(101, 1);
  // An amount of 0 is a choice of its own and must not be taken for a missing one, which the usual
  // tip would replace.
  order.setTrinkgeldAmount(0);
  order.setServiceOrderTime(String(saturday));
  await takeOut();
  // The way back from the menu takes the only restaurant once more.
  await order.setServiceLocationByID(101);
  vi.setSystemTime(Date.now() + 119 * minutes);
  await order.addItemToShippingCart(101, 2);
  expect(lines()).toEqual(['1 Cola']);
  expect([order.trinkgeldValue, order.serviceOrderTime]).toEqual([0, saturday]);
});

it('keeps a chosen time for other tabs where the screen of this one finds none on offer', async () => {
  await shop.choose(WebShopMode.TakeAway);
  await order.addItemToShippingCart(101, 1);
  order.setServiceOrderTime(String(saturday));
  const restorePoint = TestBed.inject(RestorePoint);
  const storedTime = async () => {
    await order.saveToStorage();
    return (await restorePoint.read())?.serviceOrderTime;
  };
  // Clears the time in this tab alone. The next save must not carry the null into the storage,
  // where the other tabs would read it.
  restorePoint.withoutSaving(() => order.setServiceOrderTime(null));
  expect(await storedTime()).toBe(saturday.toISOString());
  order.clearItems();
  // Saves the cleared order before the next one begins. The time that was held back belongs to the
  // old order and must not turn up in the new one.
  await storedTime();
  await order.addItemToShippingCart(101, 1);
  expect(await storedTime()).toBeUndefined();
});

// After the last dish is gone, the time entry is the only sign that nothing was sent. It therefore
// has to survive a reload at 119 minutes, and to be cleaned up once the limit is reached.
it('tells other tabs for two hours that the basket was emptied and not sent', async () => {
  const readTime = () =>
    shop.device.helper.coreCOMService.environment.valueStorage.get(0, 'WebshopBasketTime');
  await shop.choose(WebShopMode.TakeAway);
  await order.addItemToShippingCart(101, 1);
  await takeOutPizza();
  await reloadAfter(119 * minutes);
  expect(await readTime()).toBeDefined();
  await reloadAfter(120 * minutes);
  expect(await readTime()).toBeUndefined();
});

it('takes an order for the same when only a course or the restaurant’s terms differ', async () => {
  await shop.choose(WebShopMode.TakeAway);
  await order.addItemToShippingCart(101, 1);
  await order.saveToStorage();
  const restorePoint = TestBed.inject(RestorePoint);
  const point = (await restorePoint.read())!;
  const [pizza] = order.shippingCartItems;
  // The stored point has no course and now gets another lead time as well, and it still counts as
  // the same order. A comment on the dish makes it a different one.
  order.annotateItem(pizza, { menucourse: 2 });
  expect(restorePoint.isCurrent({ ...point, serviceLeadTime: 99 })).toBe(true);
  order.annotateItem(pizza, { comment: 'scharf' });
  expect(restorePoint.isCurrent(point)).toBe(false);
});

it('keeps a restored order on the terms of today', async () => {
  await shop.choose(WebShopMode.Delivery);
  const place = await TestBed.inject(LocationService).GetWebshopLocationInfoViewModel(2, 101);
  await order.setServiceLocationInfo(place, '10115');
  await order.addItemToShippingCart(101, 1);
  const [mitte] = shop.company.locations;
  // Changes the company's own records after the order was saved, so the stored order and the
  // backend disagree at the next start.
  Object.assign(mitte, { delivery_lead_time: 60, mwst1: 7 });
  const area = { city: 'Berlin', minimum_order_value: 5, delivery_fee: 3.9 };
  Object.assign(mitte.delivery_areas[0], area);
  await reloadAfter(0);
  // The new terms may arrive after the order is shown, so the fee is awaited. What is checked
  // after it relies on that wait.
  await vi.waitFor(() => expect(order.deliveryFee).toBe(3.9));
  expect([order.minimumOrderValue, order.serviceLeadTime]).toEqual([5, 60]);
  expect(order.getBasketVatStats().map(({ percent }) => percent)).toEqual([7]);
  expect(await order.confirmOffer()).toBe(true);

  // The destination 10115 is no longer served. The order can't be confirmed and a sheet opens, but
  // the guest keeps her basket.
  mitte.delivery_areas = [{ zip: '10117', city: '', minimum_order_value: 0, delivery_fee: 0 }];
  await reloadAfter(0);
  expect(await order.confirmOffer()).toBe(false);
  await vi.waitFor(() => expect(shop.sheets).toHaveLength(1));
  expect(lines()).toEqual(['1 Pizza']);
});

it('asks what the company asks today, without a reload', async () => {
  await shop.choose(WebShopMode.TakeAway);
  await order.addItemToShippingCart(101, 1);
  expect([order.trinkgeldValue, order.hasCustomerInputFields]).toEqual([1, false]);
  const { settings } = shop.company;
  // The input fields come as JSON text within the settings, not as objects.
  settings['ordertypes'] = (settings['ordertypes'] as object[]).map((ordertype) => ({
    ...ordertype,
    request_tip: false,
    customer_input_fields: '[{ "used": true }]',
  }));
  await TestBed.inject(OrderSettings).askBackend();
  await vi.waitFor(() => expect(order.hasCustomerInputFields).toBe(true));
  // The order type no longer asks for a tip, so its value reads 0 although nobody changed it.
  expect(order.trinkgeldValue).toBe(0);
});

it('takes no order for a service that the company has dropped', async () => {
  // Taken from the first shop, since openWith builds a new one for the changed list.
  const ordertypes = shop.company.settings['ordertypes'] as { id: number }[];
  expect(await order.confirmLink(WebShopMode.TakeAway, 101)).toBe(true);
  await openWith(({ settings }) => {
    settings['ordertypes'] = ordertypes.filter(({ id }) => id !== WebShopMode.TakeAway);
  });
  await expect(shop.choose(WebShopMode.TakeAway)).rejects.toThrow();
  expect(await order.confirmLink(WebShopMode.TakeAway, 101)).toBe(false);
  // Dropping one service leaves links to the others valid. A location that doesn't exist makes a
  // link fail, even for a mode that needs no address.
  expect(await order.confirmLink(WebShopMode.Delivery, 102)).toBe(true);
  expect(await order.confirmLink(WebShopMode.Webvoucher, 999)).toBe(false);
});

it('starts afresh at another location, in its currency', async () => {
  await shop.choose(WebShopMode.Webvoucher);
  await order.setServiceMode(WebShopMode.Webvoucher, true, VoucherServiceType.Charge);
  await order.setServiceLocationByID(101);
  await order.addItemToShippingCart(101, 1);
  order.toggleFixedMode(true);
  // The new location takes away the lines and the lock on the basket, and brings its own currency.
  // What the voucher is for belongs to the mode and stays.
  await order.setServiceLocationByID(102);
  expect(lines()).toEqual([]);
  expect(order.formatCurrency(5)).toBe('5,00\u00a0CHF');
  expect(order.voucherServiceType).toBe(VoucherServiceType.Charge);
  expect(order.allowBasketModification).toBe(true);
  // A product has to belong to the chosen location, or a basket could mix prices and currencies of
  // two.
  await expect(order.addItemToShippingCart(101, 1)).rejects.toThrow('another location');
  await expect(order.setServiceLocationByID(999)).rejects.toThrow();
  order.resetWebshopService();
  // After the reset there is no mode, and without one neither a location nor a product can be
  // taken. The guest is led to the choice of service.
  await expect(order.setServiceLocationByID(101)).rejects.toThrow();
  await expect(order.addItemToShippingCart(101, 1)).rejects.toThrow('service mode');
  expect(shop.pages).toContain('/menuservice');
});

// One pizza at 9.50 stays below the minimum of 15. Four make 38.00, which meets it and also brings
// the final fee to 0, while the area's own fee is 2.50. For a postcode outside the areas both
// values are 0 and must not stay at those of the place before.
it('knows minimum and fee of the destination', async () => {
  await order.setServiceMode(WebShopMode.Delivery);
  const place = await TestBed.inject(LocationService).GetWebshopLocationInfoViewModel(2, 101);
  await order.setServiceLocationInfo(place, '10115');
  expect([order.minimumOrderValue, order.finalDeliveryFee]).toEqual([15, 2.5]);
  expect(order.webshopOrderDataViewModel).toEqual({ zip_code: '10115' });
  await order.addItemToShippingCart(101, 1);
  expect(order.meetMinimomPrice).toBe(false);
  await order.addItemToShippingCart(101, 1, { count: 3 });
  expect([order.meetMinimomPrice, order.finalDeliveryFee]).toEqual([true, 0]);
  await order.setServiceLocationInfo(place, '99999');
  expect([order.minimumOrderValue, order.deliveryFee]).toEqual([0, 0]);
});

it('asks before it drops the order of last time, however early', async () => {
  await shop.choose(WebShopMode.TakeAway);
  await order.addItemToShippingCart(101, 1);
  await shop.close();
  // Not awaited until loaded: the question has to wait for the stored order by itself, or it would
  // find an empty basket and let the change pass.
  order = shop.start();
  const answer = vi.fn();
  await order.openWarningResetBasketDialogIfNeed(102, WebShopMode.TakeAway, answer);
  expect(shop.sheets).toEqual([{ locationName: 'Demo Mitte' }]);
  // No answer was prepared, so the first question counts as declined and the basket stays.
  expect(answer.mock.calls).toEqual([[false]]);
  shop.answers.push(true);
  await order.openWarningResetBasketDialogIfNeed(102, WebShopMode.TakeAway, answer);
  expect(answer).toHaveBeenLastCalledWith(true);
});

// The rule applies as long as the pizza is there without the cola. Adding the cola fulfils it, and
// the list becomes empty.
it('recommends what is missing, and adds a product also when it cannot', async () => {
  const rule = { applicable_service: 1, needed_w_grps: [1], missing_w_grps: [2] };
  await openWith(({ settings }) => {
    settings['recommendation_rules'] = [{ ...rule, product_ids: [902, 901, 777] }];
  });
  await shop.choose(WebShopMode.TakeAway);
  await order.addItemToShippingCart(101, 1);
  expect(order.recommendationProductIds).toEqual([2]);
  await order.addItemToShippingCart(101, 2);
  expect(order.recommendationProductIds).toEqual([]);
  // A failure in the recommendations must not stop what adding a product has to do: the line is
  // there and the tip has followed.
  vi.spyOn(TestBed.inject(Recommendations), 'refresh').mockRejectedValue(new Error('unreadable'));
  await order.addItemToShippingCart(101, 3);
  expect(lines()).toEqual(['1 Pizza', '1 Cola', '1 Wein']);
  expect(order.trinkgeldValue).toBe(1.7);
});

// Price level 4 costs 8.99, and less 15 percent that is 7.6415, rounded to 7.64. The product page,
// the choice and the basket have to agree on it.
it('charges a customer what it has shown', async () => {
  shop.company.products[0]['prices'] = [
    { pe: 1, price: 9, extras: 9 },
    { pe: 4, price: 8.99, extras: 8.99 },
  ];
  shop.customer.record = { fname: 'Ada', pe: 4, discount: 15 };
  TestBed.inject(UserHelperService).SetIsRegistered(true);
  await shop.choose(WebShopMode.TakeAway);
  await order.addItemToShippingCart(101, 1);
  const [pizza] = order.getShippingCartItems();
  const product = (await TestBed.inject(ProductService).GetProduct(101, 'A', 1))!;
  expect((await order.getProductPrices(product, false)).discountPrice).toBe(7.64);
  expect(order.priceChoice(product, {}).price).toBe(7.64);
  expect(pizza.price).toBe(7.64);
  order.setDiscounts({ webvoucherDiscount: 20 });
  // 20 percent off 8.99 are 7.19. The higher discount applies alone; both added up would give
  // 5.84.
  expect(order.getShippingCartItems()[0].price).toBe(7.19);
  TestBed.inject(UserHelperService).SetIsRegistered(false);
  // Signed out, the line goes back to the price of level 1, without a discount.
  expect(order.getShippingCartItems()[0].price).toBe(9);
});

it('charges a customer’s own prices before the account has answered', async () => {
  shop.company.products[1]['prices'] = [
    { pe: 1, price: 2.8 },
    { pe: 4, price: 2 },
  ];
  shop.customer.record = { fname: 'Ada', pe: 4, discount: 10 };
  await shop.choose(WebShopMode.TakeAway);
  await order.addItemToShippingCart(101, 1);
  await shop.close();
  // From here on the account doesn't answer. The cola still has to cost 2.00 less 10 percent,
  // which is 1.80, and not the 2.80 of other guests.
  shop.customer.isSilent = true;
  await openAsCustomer();
  await order.addItemToShippingCart(101, 2);
  const prices = () => order.getShippingCartItems().map(({ price }) => price);
  // The pizza was added before the customer signed in and keeps its 9.50.
  expect(prices()).toEqual([9.5, 1.8]);
  TestBed.inject(UserHelperService).SetIsRegistered(false);
  expect(prices()).toEqual([9.5, 2.8]);
  await shop.close();
  shop.customer.record = undefined;
  await openAsCustomer();
  // A customer without a record must not cost the guest the restored basket.
  expect(lines()).toEqual(['1 Pizza', '1 Cola']);
});

it('keeps the customer’s data until the account has answered', async () => {
  shop.customer.record = { fname: 'Ada' };
  TestBed.inject(UserHelperService).SetIsRegistered(true);
  await shop.choose(WebShopMode.Delivery);
  order.setDeliveryAddress({ id: 'home', address: 'Seestr. 1' });
  shop.customer.record = { fname: 'Ada Maria' };
  shop.customer.changed.next();
  // Checked right after the announcement, before a new answer can have arrived: the old data has
  // to bridge the gap, or the form would be empty for a moment.
  expect(order.webshopOrderDataViewModel?.fname).toBe('Ada');
  await vi.waitFor(() => expect(order.webshopOrderDataViewModel?.fname).toBe('Ada Maria'));
  // The new record updates the name and leaves the address that was chosen for this order.
  expect(order.deliveryAddressViewModel.address).toBe('Seestr. 1');
});

it('offers its order types also without menu settings', async () => {
  await openWith((company) => (company.menuSettings = undefined));
  await order.setServiceMode(WebShopMode.TakeAway);
  // The type is found with an empty list of locations, so a mode can be set even though the offer
  // is unknown.
  expect(order.ordertype).toMatchObject({ id: 1, supported: false, locationIDs: [] });
});

// The guest's own pizza gives way to the foreign basket. Product 99 doesn't exist: it is left out
// with one message, and the rest is still taken.
it('takes over a basket that was put together elsewhere, and locks it', async () => {
  await shop.choose(WebShopMode.TakeAway);
  await order.addItemToShippingCart(101, 1);
  const items = [1, 99, 2].map((id) => ({ id, count: 2, variable_price: 3.5 }));
  shop.company.baskets = [{ location: 101, token: 'T', urlTrue: 'https://a.example', items }];
  // Not awaited, so the test waits for the page that ends the process; the loading page comes
  // before it.
  order.UseFixedBasket('token', 'hash');
  await vi.waitFor(() => expect(shop.pages.at(-1)).toBe('/webshop'));
  expect(lines()).toEqual(['2 Pizza', '2 Cola']);
  expect(shop.messages).toEqual(['failed']);
  // Four pieces at 3.50 make 14.00, and the two colas add 0.25 each.
  expect(order.getBasketSumTotal()).toBe(14.5);
  expect(order.returnURLSuccess).toBe('https://a.example');
  expect(order.allowBasketModification).toBe(false);
  await reloadAfter(0);
  // The lock is stored with the order. Without it a reload would open the basket to changes.
  expect(order.allowBasketModification).toBe(false);
  shop.company.baskets = [];
  order.UseFixedBasket('token', 'hash');
  // An empty answer ends with error 0, as for a basket that has been paid already.
  await vi.waitFor(() => expect(shop.pages.at(-1)).toBe('/fixedBasketError/0'));
});

it('takes over such a basket also where no order type is made for it', async () => {
  await openWith((company) => {
    // TakeAway is the only order type here, while a fixed basket is loaded in the mode for web
    // vouchers.
    company.settings['ordertypes'] = [{ id: 1, sortiment: 'A' }];
    const items = [{ id: 1, count: 2, variable_price: 3.5 }];
    company.baskets = [{ location: 101, token: 'T', items }];
  });
  order.UseFixedBasket('token', 'hash');
  await vi.waitFor(() => expect(lines()).toEqual(['2 Pizza']));
});

it('keeps a piece at the customer’s own price apart from an older one', async () => {
  shop.company.products[0]['prices'] = [
    { pe: 1, price: 12 },
    { pe: 4, price: 10 },
  ];
  await shop.choose(WebShopMode.TakeAway);
  await order.addItemToShippingCart(101, 1);
  shop.customer.record = { fname: 'Ada', pe: 4 };
  TestBed.inject(UserHelperService).SetIsRegistered(true);
  await order.onUserChange();
  await order.addItemToShippingCart(101, 1);
  await order.addItemToShippingCart(101, 1);
  // The first piece was added at 12.00, the later two at the customer's 10.00. Pieces merge only
  // at the same price, so 12 + 2 × 10 gives 32.
  expect(lines()).toEqual(['1 Pizza', '2 Pizza']);
  expect(order.getBasketSumDiscounted()).toBe(32);
});

it('says so when the customer’s voucher cannot be read, and keeps the terms it knows', async () => {
  await shop.choose(WebShopMode.TakeAway);
  await order.addItemToShippingCart(101, 1, { count: 2 });
  shop.customer.record = { fname: 'Ada', discount: 50 };
  TestBed.inject(UserHelperService).SetIsRegistered(true);
  await order.onUserChange();
  expect(shop.messages).toEqual([]);
  shop.customer.record = { fname: 'Ada', discount: 20, card_number: '123456789012345678' };
  // The balance is no number, so reading the voucher fails. The guest gets one message, and the 50
  // percent known before still apply: 19.00 becomes 9.50.
  shop.device.answer = () => ({ balance: 'viel' });
  await order.onUserChange();
  expect([shop.messages, order.getBasketSumDiscounted()]).toEqual([['failed'], 9.5]);
  await order.setServiceMode(WebShopMode.OrderToTable);
  // At the table the customer's discount doesn't count. Back in the other mode the 20 percent of
  // the latest record apply, without a second message.
  expect(order.discountPercent).toBe(0);
  await order.setServiceMode(WebShopMode.TakeAway);
  expect(order.discountPercent).toBe(20);
  // They are read once more before a payment.
  expect(shop.messages).toEqual(['failed']);
});

it('drops the discount of a customer who is gone; the tip follows unless it was typed', async () => {
  await shop.choose(WebShopMode.TakeAway);
  await order.addItemToShippingCart(101, 1, { count: 2 });
  order.setDiscounts({ userDiscount: 50 });
  // Two pizzas at half price are 9.50, and the tip follows to 1.
  expect([order.getBasketSumDiscounted(), order.trinkgeldValue]).toEqual([9.5, 1]);
  await reloadAfter(0);
  // Nobody is signed in after the reload, so the stored discount lapses: the sum is 19.00 again
  // and 10 percent of it are 1.90.
  expect([order.getBasketSumDiscounted(), order.trinkgeldValue]).toEqual([19, 1.9]);
  order.setTrinkgeldAmount(1.23);
  await reloadAfter(0);
  // A typed amount stays to the cent, where a tip from a percentage would be worked out anew.
  expect(order.trinkgeldValue).toBe(1.23);
});

it('keeps what a voucher in the basket is for, and asks before that changes', async () => {
  shop.customer.record = { fname: 'Ada' };
  TestBed.inject(UserHelperService).SetIsRegistered(true);
  await order.setServiceMode(WebShopMode.Webvoucher, true, VoucherServiceType.Charge);
  await order.setServiceLocationByID(101);
  await order.addItemToShippingCart(101, 1);
  // Without a voucher type the call means no change. If it fell back to a default, the credit in
  // the basket would become something else.
  await order.setServiceMode(WebShopMode.Webvoucher);
  expect([lines(), order.voucherServiceType]).toEqual([
    ['1 Aufladung Guthaben'],
    VoucherServiceType.Charge,
  ]);
  const answer = vi.fn();
  const ask = (voucher?: VoucherServiceType) =>
    order.openWarningResetBasketDialogIfNeed(101, WebShopMode.Webvoucher, answer, voucher);
  // No type or the same type passes without a sheet. Another type would empty the basket, so it
  // asks, and the missing answer counts as no.
  await ask();
  await ask(VoucherServiceType.Charge);
  expect(shop.sheets).toEqual([]);
  await ask(VoucherServiceType.Order);
  expect(shop.sheets).toEqual([{ locationName: 'Demo Mitte' }]);
  expect(answer.mock.calls.flat()).toEqual([true, true, false]);
});

it('charges credit only for a customer', async () => {
  const chargeCredit = async () => {
    await order.setServiceMode(WebShopMode.Webvoucher, true, VoucherServiceType.Charge);
    await order.setServiceLocationByID(101);
    await order.addItemToShippingCart(101, 1);
  };
  await chargeCredit();
  // Credit needs an account to go to. A guest without one finds neither the line nor the mode
  // after a reload.
  await reloadAfter(0);
  expect([lines(), order.getServiceMode()]).toEqual([[], null]);
  shop.customer.record = { fname: 'Ada' };
  TestBed.inject(UserHelperService).SetIsRegistered(true);
  await chargeCredit();
  TestBed.inject(UserHelperService).SetIsRegistered(false);
  // Signing out has the same effect while the app is running, though not at once, hence the wait.
  await vi.waitFor(() => expect([lines(), order.getServiceMode()]).toEqual([[], null]));
});

// Location 999 fails when it is to be set, before the basket is filled. So there is no lock and no
// address for a paid order, while the error handling resets the order and keeps the address of the
// basket. Error 1 tells the guest to try again later.
it('keeps the way back, and no lock, when a basket’s location is unknown', async () => {
  const addresses = { urlBasket: 'https://a.example/basket', urlTrue: 'https://a.example/paid' };
  shop.company.baskets = [{ location: 999, token: 'T', items: [], ...addresses }];
  order.UseFixedBasket('token', 'hash');
  await vi.waitFor(() => expect(shop.pages.at(-1)).toBe('/fixedBasketError/1'));
  expect(order).toMatchObject({
    returnURLBasket: addresses.urlBasket,
    returnURLSuccess: '',
    allowBasketModification: true,
  });
});
