/*
 * Plays the guest's basket against a demo hub that stands for the table. `hub.basket` is what the
 * table holds, `lines()` is what the guest sees, and most tests make the two differ and then check
 * which one wins. `hub.script` sets up a refusal, an error or a late reply for a coming call, so
 * it has to run before the action that makes that call. Timers are moved by hand, and work left
 * unawaited with `void` is meant to overlap with the next step.
 */
import { Injector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { DemoHub, DemoTable, withDemoTable } from '../../../testing/demo-table';
import { CheckoutService } from '../../checkout/payment/checkout.service';
import { WebShopMode } from '../../core/enumerations';
import { InHouseOrderType } from '../../server/table-records';
import { ValueStorage } from '../../store/value-storage';
import { TableBasket } from '../../webshop/order/table-basket';
import { TableOrder } from '../../webshop/page/table-order';
import { TableActions } from '../landing/table-actions';

let table: DemoTable;
let hub: DemoHub;
// One assignment sets both variables; the parentheses keep the braces from being read as a
// function body. Helpers below read them when called, so they work only inside a test.
withDemoTable((made) => ({ hub } = table = made));

/**
 * Gives position, count and German name, such as `1: 2 Pizza`, so that one comparison covers all
 * three.
 */
const lines = () =>
  table.shop.service.shippingCartItems.map(
    ({ id, count, labelDE }) => `${id}: ${count} ${labelDE}`,
  );

/**
 * Leaves one pizza at position 1, both in the app and in `hub.basket`.
 */
async function withPizza() {
  await table.sitDown();
  const shop = table.shop.service;
  await table.run(shop.addItemToShippingCart(101, 1));
  return shop;
}

// 9.50 less 10 percent is 8.55, hence 950 and 855. Both rates are in hundredths too: 10 becomes
// 1000 and 19 becomes 1900.
it('sends a line in cents, with the discount', async () => {
  await table.sitDown();
  table.shop.service.setDiscounts({ userDiscount: 10 });
  await table.run(
    table.shop.service.addItemToShippingCart(101, 1, { count: 2, comment: 'scharf' }),
  );
  expect(hub.sent('ChangeBasket')).toMatchObject([{ change_type: 1, return_items: false }]);
  expect(hub.basket).toMatchObject([
    {
      ...{ user_token: 'secret-1', place_number: 1, position: 1, product_id: 901, amount: 2 },
      ...{ orgprice: 950, price: 855, discount: 1000, vat: 1900, freetext: 'scharf' },
    },
  ]);
});

// The slow first reply keeps the second tap and the order waiting. The counts sent are totals, 2
// and then 3, not steps of one, and the basket is compared by a `GetTable` before the order
// leaves.
it('counts every fast tap, and orders only after the last', async () => {
  const shop = await withPizza();
  const [pizza] = shop.shippingCartItems;
  hub.script('ChangeBasket', undefined, 500);
  void shop.addCountItem(pizza);
  void shop.addCountItem(pizza);
  await table.run(table.service.Order(InHouseOrderType.UserBasket));
  expect(hub.calls.slice(-4)).toMatchObject([
    { argument: { items: [{ amount: 2 }] } },
    { argument: { items: [{ amount: 3 }] } },
    { method: 'GetTable' },
    { method: 'Order', argument: { order_type: 0 } },
  ]);
});

// The count of 5 is set behind the app's back, so it can appear only if the refusal makes the app
// read the table. The refused Cola must not stay on show.
it('shows what the table holds after a refusal', async () => {
  const shop = await withPizza();
  hub.basket[0].amount = 5;
  hub.script('ChangeBasket', { status: 1 });
  await table.run(shop.addItemToShippingCart(101, 2));
  expect([lines(), table.shop.messages]).toEqual([['1: 5 Pizza'], ['failed']]);
});

it('takes a course that is not offered for no other basket', async () => {
  const shop = await withPizza();
  const replaced = vi.fn();
  shop.orderTakenOver.subscribe(replaced);
  shop.annotateItem(shop.shippingCartItems[0], { menucourse: 2 });
  // The course has to reach the table first, or the later flush would overwrite the 0 set below.
  await table.run(shop.flushItems());
  hub.basket[0].menu_course = 0;
  await table.run(shop.syncQDSServerBasketToLocal());
  expect(shop.shippingCartItems[0].menucourse).toBe(0);
  expect(replaced).not.toHaveBeenCalled();
});

// An error, unlike a refusal with a status, leaves open what the table holds. The guest is
// therefore taken from the seat instead of being shown a basket read again.
it('leaves the table when a change cannot be sent', async () => {
  const shop = await withPizza();
  hub.script('ChangeBasket', new Error('gone'));
  await table.run(shop.addCountItem(shop.shippingCartItems[0]));
  expect([lines(), table.sheet?.name]).toEqual([[], 'phInHouse_LostConnection_Title']);
});

it('keeps lines that were on their way out of the next order', async () => {
  const shop = await withPizza();
  hub.script('ChangeBasket', undefined, 500);
  // The adds may fail once the seat is given up, so they are gathered with `allSettled`. Switching
  // after 100 ms falls into the 500 ms that the first reply takes; neither a late line nor a sheet
  // about the lost table may reach the takeaway order.
  const adding = Promise.allSettled([2, 3].map((id) => shop.addItemToShippingCart(101, id)));
  await vi.advanceTimersByTimeAsync(100);
  await table.run(table.shop.choose(WebShopMode.TakeAway));
  await table.run(adding);
  expect([lines(), shop.getServiceMode(), table.sheet]).toEqual([
    [],
    WebShopMode.TakeAway,
    undefined,
  ]);
});

// Each row names the case, changes the menu, and lists the lines shown, the records held and the
// messages. In the first, number 901 is no longer found, so the record goes back with amount 0. In
// the second, 850 differs from the 950 held, so a correction is sent, and the demo hub then lists
// that record last. In the third nothing differs, so the order of the records stays.
it.each<[string, (pizza: Record<string, unknown>) => void, string[], object[], string[]]>([
  [
    'a dish that has left the menu is taken out',
    (pizza) => (pizza['product_id'] = 999),
    ['4: 2 Cola'],
    [{ position: 4 }],
    ['Nicht mehr erhältlich und aus Deinem Warenkorb genommen: Pizza'],
  ],
  [
    'a new price is what the guest pays',
    (pizza) => (pizza['price'] = 8.5),
    ['1: 1 Pizza', '4: 2 Cola'],
    [{ position: 4 }, { position: 1, price: 850 }],
    [],
  ],
  [
    'a deleted dish with the same number is passed over',
    (pizza) => table.shop.company.products.unshift({ ...pizza, id: 9, deleted: true }),
    ['1: 1 Pizza', '4: 2 Cola'],
    [{ position: 1, price: 950 }, { position: 4 }],
    [],
  ],
])('reads the basket back after a restart: %s', async (_, change, shown, held, messages) => {
  const shop = await withPizza();
  // Position 4 leaves a gap after 1, which shows that positions are kept and not counted anew.
  await table.run(shop.addItemToShippingCart(101, 2, { id: 4, count: 2 }));
  change(table.shop.company.products[0]);
  // Without its stored documents the restarted app has to load the menu, and so meets the change
  // made above.
  table.shop.device.documents.clear();
  await table.run(table.start().SetTableCode('AB12C', 'Mia'));
  expect([lines(), table.shop.messages]).toEqual([shown, messages]);
  expect(hub.basket).toMatchObject(held);
});

it('adds a dish to a basket that could not be read only after reading it', async () => {
  await withPizza();
  const service = table.start();
  hub.script('GetTable', { status: 1 });
  await table.run(service.TryGetBackToStoredTableOrGroup());
  hub.script('GetTable', { status: 1 });
  // A function, because each call must be a new attempt: the first meets the second scripted
  // failure, the other one gets through.
  const add = () => table.run(table.shop.service.addItemToShippingCart(101, 2));
  await expect(add()).rejects.toThrow();
  expect(hub.basket).toHaveLength(1);
  await add();
  // Position 2 proves that the Cola was numbered after the pizza had been read back.
  expect(lines()).toEqual(['1: 1 Pizza', '2: 1 Cola']);
  expect(hub.basket).toHaveLength(2);
});

it('follows what another tab has changed, without telling that tab in turn', async () => {
  const shop = await withPizza();
  hub.basket[0].amount = 3;
  const values = TestBed.inject(ValueStorage);
  await table.run(values.set(0, 'WebshopBasket', undefined));
  // The spy comes after the test's own `set`, so it sees only what the app writes. A write in
  // answer to the other tab would set that tab off in turn.
  const written = vi.spyOn(values, 'set');
  values.ObserveOtherTabs.next(['WebshopBasket']);
  await table.run(Promise.resolve());
  expect(lines()).toEqual(['1: 3 Pizza']);
  expect(written).not.toHaveBeenCalled();
  // The tap counts on from the 3 just read and sends 4, not 2.
  await table.run(shop.addCountItem(shop.shippingCartItems[0]));
  expect(hub.basket).toMatchObject([{ amount: 4 }]);
});

// The note is written while the read is still under way, when position 1 still shows the pizza. By
// the time it could be sent, that position is a Cola, so position alone must not decide where a
// note goes.
it('gives no note to the dish that has taken the number of another', async () => {
  const shop = await withPizza();
  hub.basket[0].product_id = 902;
  hub.script('GetTable', undefined, 500);
  void shop.syncQDSServerBasketToLocal();
  shop.annotateItem(shop.shippingCartItems[0], { comment: 'ohne Zwiebeln' });
  await table.run(shop.flushItems());
  expect([lines(), hub.basket[0].freetext]).toEqual([['1: 1 Cola'], '']);
});

// `flushItems` has to wait for the minus and report its refusal; the false is what can stop an
// order that the guest believes to be smaller.
it('holds an order back after a minus that the table has refused', async () => {
  const shop = await withPizza();
  hub.script('ChangeBasket', { status: 1 }, 500);
  void shop.removeCountItem(shop.shippingCartItems[0]);
  expect(await table.run(shop.flushItems())).toBe(false);
});

// Both extras share `product_id` 50, so only `linked`, 70 or 80, tells them apart. The price is
// 9.50 + 2 * 1.00 = 11.50, and it must come out the same after the line has been rebuilt from the
// table.
it('finds the extras of a line again', async () => {
  const extra = { price: 1, dep: 0, dep_ah: 0, prices: [], product_id: 50, title_de: 'Käse' };
  const extras = [7, 8].map((id) => ({ ...extra, id, rez_id: id * 10 }));
  table.shop.company.details.push({ id: 1, extras });
  await table.sitDown();
  const shop = table.shop.service;
  await table.run(shop.addItemToShippingCart(101, 1, { extras: [{ id: 8, count: 2 }] }));
  expect(hub.basket).toMatchObject([{ price: 1150, extras: [{ linked: 80, price: 0 }] }]);
  shop.clearItems();
  await table.run(shop.syncQDSServerBasketToLocal());
  expect(shop.shippingCartItems).toMatchObject([
    { price: 11.5, product_extras: [{ product_extra_id: 8, count: 2 }] },
  ]);
});

it('does not take the basket of a closed table to the next seat', async () => {
  await withPizza();
  hub.emit('TableChanged', 1, 128);
  // Checked without waiting: the lines are gone as soon as the event has been handled.
  expect(lines()).toEqual([]);
  hub.basket = [];
  await table.run(table.service.SetTableCode('AB12C', 'Mia'));
  expect(lines()).toEqual([]);
});

it('says that dishes cannot be shown, and asks for them ever more rarely', async () => {
  const { device } = table.shop;
  await withPizza();
  const { answer } = device;
  device.documents.clear();
  // Only the request for products fails; all others still get their usual answer.
  device.answer = (path, body) => path !== 'menu/GetNewProducts4' && answer(path, body);
  await table.run(table.start().SetTableCode('AB12C', 'Mia'));
  const isUnread = TestBed.inject(TableBasket).isUnread;
  expect([lines(), isUnread()]).toEqual([[], true]);
  // Counts the `GetTable` calls that go out within the given time. Six in 23 seconds are three
  // tries of two reads each, and the following minute has none, as the pauses grow with every
  // failure in a row.
  const asked = async (milliseconds: number) => {
    const before = hub.sent('GetTable').length;
    await vi.advanceTimersByTimeAsync(milliseconds);
    return hub.sent('GetTable').length - before;
  };
  // Each try reads the table and the basket.
  expect([await asked(23_000), await asked(60_000)]).toEqual([6, 0]);
  // Once the menu loads again, a change at the table is enough to bring the lines back, without
  // waiting for the next long pause to end.
  device.answer = answer;
  hub.emit('TableChanged', 1, 1);
  await vi.advanceTimersByTimeAsync(500);
  expect([lines(), isUnread()]).toEqual([['1: 1 Pizza'], false]);
});

it('reads table and basket again when the first read after a return fails', async () => {
  const shop = await withPizza();
  shop.clearItems();
  const service = table.start();
  hub.script('GetTable', { status: 1 });
  await table.run(service.TryGetBackToStoredTableOrGroup());
  expect([service.isUnread(), lines()]).toEqual([true, []]);
  await vi.advanceTimersByTimeAsync(2500);
  expect([service.isUnread(), lines().length]).toEqual([false, 1]);
});

// A missing price, a price that is no number, and a missing count. The first item is sound, so
// adding up what is readable would show 1290, too little for the bill.
it.each([{ am: 2 }, { am: 2, pr: 'x' }, { am: null, pr: 280 }])(
  'shows no sum for a bill with the item %j',
  async (item) => {
    hub.items = [{ am: 1, pr: 1290 }, item];
    const service = await table.sitDown();
    expect([service.isUnread(), service.Table()]).toEqual([true, undefined]);
  },
);

it('shows the lines again that the table does not give up before paying', async () => {
  await withPizza();
  hub.script('ChangeBasket', { status: 1 });
  // Not awaited yet, since it waits for the sheet that is confirmed below.
  const paying = TestBed.inject(TableActions).navigateToPayment(true);
  await vi.advanceTimersByTimeAsync(10);
  table.sheet!.dismiss(true);
  await table.run(paying);
  // The table refused to let the pizza go, so it must be on show again and not vanish unpaid.
  expect(lines()).toHaveLength(1);
});

/**
 * Makes a new `TableOrder` each time over the services of the running test. The checkout is an
 * empty object, so a call to any method of its own would fail the test.
 */
const order = () =>
  Injector.create({
    providers: [TableOrder, { provide: CheckoutService, useValue: {} }],
    parent: TestBed.inject(Injector),
  })
    .get(TableOrder)
    ._orderInhouse();

describe('nothing is ordered or paid', () => {
  it.each<[string, () => void, string[], string]>([
    [
      'the table holds another basket',
      () => (hub.basket[0].amount = 2),
      ['1: 2 Pizza'],
      'basketChanged',
    ],
    [
      'the basket cannot be read',
      () => hub.script('GetTable', { status: 1 }),
      ['1: 1 Pizza'],
      'failed',
    ],
  ])('while %s', async (_, change, shown, message) => {
    const shop = await withPizza();
    const replaced = vi.fn();
    shop.orderTakenOver.subscribe(replaced);
    change();
    await table.run(order());
    expect([lines(), table.shop.messages, hub.sent('Order')]).toEqual([shown, [message], []]);
    // Applied a second time. An amount of 2 is by now what the guest sees, so the comparison
    // succeeds; a further scripted failure leaves the basket unread, so it does not.
    // `orderTakenOver` has fired once in the first case and not at all in the second.
    change();
    expect(await table.run(shop.syncAndCompareBasket())).toBe(message === 'basketChanged');
    expect(replaced).toHaveBeenCalledTimes(message === 'basketChanged' ? 1 : 0);
  });

  it('with a note that the table could not get', async () => {
    const shop = await withPizza();
    // One failure is for the sync, the other for the read that has to come before the note can be
    // sent. The order's own read then succeeds and shows the line without its note, which the
    // guest has to see before ordering.
    hub.script('GetTable', { status: 1 });
    hub.script('GetTable', { status: 1 });
    await table.run(shop.syncQDSServerBasketToLocal());
    shop.annotateItem(shop.shippingCartItems[0], { comment: 'ohne Zwiebeln' });
    await table.run(shop.flushItems());
    await table.run(order());
    expect([shop.shippingCartItems[0].comment, hub.sent('Order')]).toEqual(['', []]);
    expect(table.shop.messages.at(-1)).toBe('basketChanged');
  });

  // A menu that fails to load is not a dish that has left it: no record may be set to 0, so the
  // table still holds its one pizza.
  it('while the menu cannot be loaded, and the table keeps its dishes', async () => {
    const { device } = table.shop;
    await withPizza();
    const { answer } = device;
    device.documents.clear();
    device.answer = (path, body) => path !== 'menu/GetNewProducts4' && answer(path, body);
    await table.run(table.start().SetTableCode('AB12C', 'Mia'));
    await table.run(order());
    expect([lines(), hub.sent('Order'), hub.basket.length]).toEqual([[], [], 1]);
  });
});

describe('an order without an answer', () => {
  it('has arrived if its reply lacks the status and the basket is gone', async () => {
    await withPizza();
    hub.script('Order', {}, 5);
    const ordering = order();
    // The basket may be emptied only once the order is out. Any earlier, the comparison before
    // ordering would find a difference and send nothing.
    await vi.waitFor(() => expect(hub.sent('Order')).toHaveLength(1));
    hub.basket = [];
    await table.run(ordering);
    expect(table.shop.pages).toEqual(['/inHauseOrderConfirm']);
  });

  it('may have arrived, the guest is told, before hearing that the seat is lost', async () => {
    await withPizza();
    hub.script('Order', undefined, 5000);
    const ordering = order();
    await vi.waitFor(() => expect(hub.sent('Order')).toHaveLength(1));
    hub.refusals = 2;
    hub.drop();
    await table.run(ordering);
    expect(table.sheet?.name).toBe('phPayment_Unconfirmed_Title');
    // The second sheet must wait for this one to be closed, or the guest would miss that the order
    // may have gone through.
    table.sheet!.dismiss(true);
    expect(table.sheet?.name).toBe('phInHouse_LostConnection_Title');
  });
  it('may still arrive while the line stands, and is not ordered twice then', async () => {
    const shop = await withPizza();
    // The reply takes longer than the app waits for it, so the call stays open and the basket
    // counts as out of step.
    hub.script('Order', { status: 0 }, 24_000);
    await table.run(order());
    expect([table.sheet?.name, lines()]).toEqual(['phPayment_Unconfirmed_Title', ['1: 1 Pizza']]);
    hub.basket = [];
    // The tap reads the table first and finds it empty. Sending the pizza with a count of 2
    // straight away would have put the dish on the table again.
    await table.run(shop.addCountItem(shop.shippingCartItems[0]));
    expect([lines(), hub.basket]).toEqual([[], []]);
  });
});
