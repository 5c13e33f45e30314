/*
 * Drives the selection service against a demo hub with a fixed bill, under fake time. The tests
 * make ticks, let time pass and compare three things: the lines the guest sees, the calls the hub
 * received and the sum to pay. Lines change at once, whereas the sum follows what the hub has
 * accepted, and many of the cases turn on that gap.
 */
import { TestBed } from '@angular/core/testing';
import { DemoHub, DemoTable, withDemoTable } from '../../../testing/demo-table';
import { TableChangeFlags } from '../../server/table-records';
import { InhousePaymentOrderService } from './inhouse-payment-order.service';
import { sortOptions } from './seat-orders';

let table: DemoTable;
let hub: DemoHub;
withDemoTable((made) => ({ hub } = table = made));

const own = 'secret-1';
/**
 * Moves the fake clock far enough for an ordinary hub reply; tests with a slower scripted reply
 * pass a longer time.
 */
const pass = (milliseconds = 200) => vi.advanceTimersByTimeAsync(milliseconds);
const item = (id: number, nd: string, am: number, pr: number, ut: string, pn = 0) => {
  return { id, pi: id + 100, nd, ne: '', am, pr, ut, pn };
};
const record = (id: number, amount: number) => ({ id, prod_id: id + 100, amount });
const payment = (ut: string, ...it: object[]) => ({ ut, it });

/**
 * The items are out of order on purpose, so the order of the blocks has to come from the service:
 * own items first, then ben at place 2, cem at 7, and last what belongs to nobody. The hub needs
 * its items and payments before the guest sits down.
 */
async function open(...payments: ReturnType<typeof payment>[]) {
  hub.items = [
    item(13, 'Wasser', 2, 280, ''),
    item(15, 'Tee', 1, 300, 'cem', 7),
    item(12, 'Burger', 1, 1290, 'ben', 2),
    item(14, 'Apfel', 1, 120, own),
    item(11, 'Cappuccino', 3, 350, own),
  ];
  hub.payments = payments;
  table.shop.providers.push(InhousePaymentOrderService);
  await table.sitDown();
  const selection = TestBed.inject(InhousePaymentOrderService);
  expect(await table.run(selection.startPaymentSelect())).toBe(true);
  return selection;
}

/**
 * The price covers the chosen pieces, or the entire line if none is chosen: one of two cappuccinos
 * gives 3.5, none of three gives 10.5.
 */
const lines = (selection: InhousePaymentOrderService) =>
  selection
    .orders()
    .flatMap(({ items }) => items)
    .map((line) => {
      const chosen = line.isLockedForPayment ? 'locked' : line.selectedCount;
      return `${line.label} ${chosen}/${line.count} ${line.price}`;
    });
const sent = () => hub.sent('ChangePaymentSelect').map((call) => Reflect.get(call!, 'items'));

it('splits the bill into what is free, chosen and taken by others', async () => {
  const selection = await open(
    payment(own, record(11, 1)),
    payment('ben', record(11, 1), record(15, 1), record(13, 1)),
    payment('cem', record(13, 1)),
  );
  // Of three cappuccinos ben has taken one, which becomes a locked line of its own; the other two
  // stay together with one chosen. The two waters are taken by different guests but form one
  // locked line.
  expect(lines(selection)).toEqual([
    'Cappuccino 1/2 3.5',
    'Cappuccino locked/1 3.5',
    'Apfel 0/1 1.2',
    'Burger 0/1 12.9',
    'Tee locked/1 3',
    'Wasser locked/2 5.6',
  ]);
  // A block is locked only when none of its lines is left to choose, so ben's stays open for the
  // burger.
  expect(selection.orders().map((block) => block.isLockedForPayment)).toEqual([
    false,
    false,
    true,
    true,
  ]);
  expect(selection.sum()).toBe(3.5);
});

it('sends the differences of an operation in one call, and nothing without one', async () => {
  const selection = await open(payment(own, record(11, 1), record(12, 1)));
  const [cappuccino, apple] = selection.orders()[0].items;
  // Of these four operations only the first selectMyItems changes anything. The apple is already
  // at 0, the second call finds the same choice, and the cappuccinos are at 3 of 3.
  apple.decrement();
  selection.selectMyItems();
  selection.selectMyItems();
  cappuccino.increment();
  // Still the old choice, 3.5 + 12.9, because the hub has not answered yet.
  expect(selection.sum()).toBe(16.4);
  await pass();
  // The amounts are differences: cappuccino goes from 1 to 3, the apple from 0 to 1, the burger
  // from 1 to 0 and the unowned water from 0 to 2. The new sum is 10.5 + 1.2 + 5.6 = 17.3.
  expect(sent()).toEqual([[record(11, 2), record(14, 1), record(12, -1), record(13, 2)]]);
  expect(selection.sum()).toBe(17.3);
});

it('keeps a tap that the hub has yet to answer when the table is read meanwhile', async () => {
  const selection = await open();
  // The reply takes a second, so the table is read again while the tap is still open. The tick
  // must survive that, while ben's new claim on the apple must show.
  hub.script('ChangePaymentSelect', undefined, 1000);
  selection.orders()[0].items[0].toggleSelection(true);
  hub.payments = [payment('ben', record(14, 1))];
  hub.emit('TableChanged', 1, TableChangeFlags.Payment);
  await pass();
  expect(lines(selection).slice(0, 2)).toEqual(['Cappuccino 3/3 10.5', 'Apfel locked/1 1.2']);
  expect(selection.sum()).toBe(0);
  await table.run(selection.whenAnswered());
  expect(selection.sum()).toBe(10.5);
});

it('keeps a tap when the table was read before it', async () => {
  const selection = await open();
  // Here the read is the slow one: it starts before the tap and ends after it, so its result knows
  // nothing of the burger and must not untick it.
  hub.script('GetTable', undefined, 1000);
  hub.emit('TableChanged', 1, TableChangeFlags.Items);
  await pass();
  selection.orders()[1].toggleSelection(true);
  await pass(1100);
  expect([lines(selection)[2], selection.sum()]).toEqual(['Burger 1/1 12.9', 12.9]);
  expect(await table.run(selection.whenAnswered())).toBe(true);
});

it('takes back a refused tap, also when the next one was accepted', async () => {
  const selection = await open();
  // Only the first of the two calls is refused. whenAnswered still reports false, although the
  // burger stays chosen and is charged.
  hub.script('ChangePaymentSelect', { status: 1 });
  selection.orders()[0].items[0].toggleSelection(true);
  selection.orders()[1].toggleSelection(true);
  expect(await table.run(selection.whenAnswered())).toBe(false);
  expect(lines(selection).slice(0, 3)).toEqual([
    'Cappuccino 0/3 10.5',
    'Apfel 0/1 1.2',
    'Burger 1/1 12.9',
  ]);
  expect(selection.total()).toBe(12.9);
});

it.each([
  ['refuses', { status: 1 }, []],
  ['reports an error', { status: -1 }, ['/inHauseServiceSelector']],
  ['fails', new Error('gone'), ['/inHauseServiceSelector']],
])('charges nothing for a change when the hub %s', async (_, reply, pages) => {
  const selection = await open();
  hub.script('ChangePaymentSelect', reply);
  // Shows whether the table is read again: after a refusal ben's claim locks the line, while after
  // an error the ticks stay as they were and the guest is sent away. The sum is 0 in all three
  // cases.
  hub.payments = [payment('ben', record(11, 3))];
  selection.selectAll();
  await pass();
  expect([selection.sum(), table.shop.pages]).toEqual([0, pages]);
  expect(lines(selection)[0]).toBe(
    pages.length ? 'Cappuccino 3/3 10.5' : 'Cappuccino locked/3 10.5',
  );
});

it('lets the last of percent and amount decide the tip', async () => {
  const selection = await open();
  const amounts = () => [selection.tippingAmount(), selection.total()];
  expect(() => selection.continue()).toThrow('Can not continue');
  // A tip alone is enough to continue, even with no item chosen.
  selection.setTippingAmount(2);
  expect(selection.canContinue()).toBe(true);
  selection.orders()[1].toggleSelection(true);
  await pass();
  expect(amounts()).toEqual([2, 14.9]);
  selection.setTippingPercent(15);
  // 15 percent of 12.9 is 1.935, rounded to 1.94, and replaces the fixed 2.
  expect(amounts()).toEqual([1.94, 14.84]);
});

it.each([
  [0, 'Cappuccino'],
  [1, 'Apfel'],
  [2, 'Apfel'],
  [3, 'Cappuccino'],
])('sorts by option %i, also after the table has changed', async (index, first) => {
  const selection = await open();
  selection.setSelectedSortOption(sortOptions[index]);
  expect(selection.orders()[0].items[0].label).toBe(first);
  // Rebuilds the blocks from the table, which must not fall back to the default order.
  await table.run(selection.bindNewTableData(true));
  expect(selection.orders()[0].items[0].label).toBe(first);
});

it('gives the selection back after a pause, once the seat is taken again', async () => {
  const selection = await open();
  table.service.Pause();
  await pass();
  table.service.Resume();
  // Asked right after Resume, so the call has to wait for the seat instead of failing.
  expect(await table.run(selection.abortPaymentSelect())).toBe(true);
});

it('sends a tick that was made during a restart of the hub as soon as that is over', async () => {
  const selection = await open();
  hub.emit('ServerIsDisconnecting');
  await pass();
  selection.orders()[1].toggleSelection(true);
  await pass(4000);
  // Exactly one call arrives, and the restart does not lead the guest off the page.
  expect([sent(), table.shop.pages]).toEqual([[[record(12, 1)]], []]);
});
