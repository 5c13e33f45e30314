/*
 * Checks when the items chosen for payment are given back to the other guests, and how often the
 * hub is asked. Replies are scripted in the demo hub, the clock is moved by hand, and the calls
 * that were sent are counted. The later tests leave a selection in the hub's table and join it
 * under different records of sent orders.
 */
import { TestBed } from '@angular/core/testing';
import { DemoHub, DemoTable, withDemoTable } from '../../../testing/demo-table';
import { sentOrdersKey } from '../../core/environment/value-storage-facility';
import { ValueStorage } from '../../store/value-storage';
import { rememberLeaving } from './outside-payment';

let table: DemoTable;
let hub: DemoHub;
withDemoTable((made) => ({ hub } = table = made));

const refusal = { status: -1 };

// With pauses of 2000 and 10,000 ms the tries fall at about 0, 2 and 12 seconds. After the third
// no pause is left, so the minute that passes below would reveal a fourth.
it.each([
  ['once if the hub agrees', [], 1],
  ['again after a refusal', [refusal], 2],
  ['three times at most', [new Error('lost'), refusal, new Error('lost')], 3],
])('gives the chosen items back %s', async (_, replies, calls) => {
  const service = await table.sitDown();
  replies.forEach((reply) => hub.script('AbortPaymentSelect', reply));
  void service.AbortPaymentSelect();
  await vi.advanceTimersByTimeAsync(60_000);
  expect(hub.sent('AbortPaymentSelect')).toHaveLength(calls);
});

it('does not let a repeated abort end the next selection', async () => {
  const service = await table.sitDown();
  hub.script('AbortPaymentSelect', refusal);
  void service.AbortPaymentSelect();
  // The start raises the counter that the abort has noted, so the retry due after 2 seconds finds
  // a different number and gives up.
  void service.StartPaymentSelect();
  await vi.advanceTimersByTimeAsync(60_000);
  expect(hub.sent('AbortPaymentSelect')).toHaveLength(1);
});

it('does not repeat a change that the lost line may have carried out', async () => {
  const service = await table.sitDown();
  hub.script('ChangePaymentSelect', new Error('lost'), 100);
  const change = service.ChangePaymentSelect({ change_type: 1, items: [], return_items: false });
  // The change rejects while the clock is being moved, before the expectation below listens;
  // without this handler that would count as an unhandled rejection.
  change.catch(() => undefined);
  // Lets the waiting promises run so that the call is on its way when the line breaks; its reply
  // would take 100 ms.
  await vi.advanceTimersByTimeAsync(0);
  hub.stumble();
  hub.recover();
  await vi.advanceTimersByTimeAsync(60_000);
  await expect(change).rejects.toThrow('lost');
  expect(hub.sent('ChangePaymentSelect')).toHaveLength(1);
});

it('is given back by the next join, unless the guest is paying', async () => {
  const paying = await table.sitDown();
  hub.payments = [{ ut: 'secret-1', it: [] }];
  await table.run(paying.StartPaymentSelect());
  paying.Pause();
  paying.Resume();
  await vi.advanceTimersByTimeAsync(60_000);
  // Two `GetPlace` calls prove that the guest has joined again. Nothing was aborted, because the
  // started selection still holds its lock release.
  expect([hub.sent('GetPlace').length, hub.sent('AbortPaymentSelect').length]).toEqual([2, 0]);
  await table.run(table.start().TryGetBackToStoredTableOrGroup());
  expect(hub.sent('AbortPaymentSelect')).toHaveLength(1);
});

it('is kept while another tab may show the page that it is paid on', async () => {
  const service = table.start();
  const storage = TestBed.inject(ValueStorage);
  const payment = { sentAt: Date.now(), isOutside: true, isAtTable: true };
  // The pickup order is newer but not at a table, so the search for the last table order must pass
  // over it and find the payment.
  const pickup = { sentAt: Date.now(), isTaken: true };
  hub.payments = [{ ut: 'secret-1', it: [] }];
  await table.run(storage.set(0, sentOrdersKey, [payment, pickup]));
  await table.run(service.SetTableCode('AB12C', 'Mia'));
  expect(hub.sent('AbortPaymentSelect')).toHaveLength(0);
  // Writing the record wakes the waiting check. `isTaken: false` is an outcome too: only undefined
  // means that the payment is still open.
  await table.run(storage.set(0, sentOrdersKey, [{ ...payment, isTaken: false }, pickup]));
  expect(hub.sent('AbortPaymentSelect')).toHaveLength(1);
});

it('is given back by the tab that has shown that page itself', async () => {
  const service = table.start();
  // One minute is well within the 30 that a payment may take, so without `rememberLeaving` the
  // selection would be kept.
  const sentAt = Date.now() - 60_000;
  const order = { sentAt, isOutside: true, isAtTable: true };
  hub.payments = [{ ut: 'secret-1', it: [] }];
  await table.run(TestBed.inject(ValueStorage).set(0, sentOrdersKey, [order]));
  rememberLeaving(sentAt);
  await table.run(service.SetTableCode('AB12C', 'Mia'));
  expect(hub.sent('AbortPaymentSelect')).toHaveLength(1);
});
