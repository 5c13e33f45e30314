/*
 * Plays the question about ready notices against a demo hub. A test seats the guest, starts
 * `askForNotification` without waiting for it, answers the sheets as they open, and then checks
 * the result and what the hub was sent.
 */
import { DemoHub, DemoTable, withDemoTable } from '../../../testing/demo-table';

let table: DemoTable;
let hub: DemoHub;
withDemoTable((made) => {
  ({ hub } = table = made);
  // `NoticeQuestion` hands these settings and the seat's location to `usesReadyNotices` before it
  // opens any sheet.
  table.shop.company.settings['in_house_order'] = { use_tolvin_locations: [101] };
});

const number = '+491713920040';

/**
 * Waits until the sheet of that name is open, since sheets are loaded lazily, and closes it with
 * the value as the guest's answer; undefined plays the cross or a step back.
 */
async function answer(name: string, value: unknown): Promise<void> {
  await vi.waitFor(() => expect(table.sheet?.name).toBe(name), 5000);
  table.sheet!.dismiss(value);
}

// Neither call is given an answer, so a sheet that opened would leave it hanging. The first is
// settled by the notification type 2; for the second the type is 0 again, so the new table's
// location has to settle it.
it('is not put elsewhere, nor twice', async () => {
  hub.customer.notification_typ = 2;
  const service = await table.sitDown();
  expect(await table.run(service.askForNotification())).toBe(true);
  hub.customer.notification_typ = 0;
  await table.run(service.SetTableCode('OST5', 'Mia'));
  expect(await table.run(service.askForNotification())).toBe(true);
});

it('ends with a step back to another page', async () => {
  const asking = (await table.sitDown()).askForNotification();
  await answer('notificationsDialog', undefined);
  expect(await table.run(asking)).toBe(false);
});

it('registers a new push subscription in place of the old one', async () => {
  const unsubscribe = vi.fn();
  const subscribe = vi.fn(async (_: PushSubscriptionOptionsInit) => ({ endpoint: 'new' }));
  const pushManager = { getSubscription: async () => ({ unsubscribe }), subscribe };
  vi.stubGlobal('PushManager', class {});
  vi.stubGlobal('Notification', { requestPermission: async () => 'granted' });
  const asking = (await table.sitDown()).askForNotification();
  // Replaces the whole navigator, so it waits until the guest is seated, but must be in place
  // before the answer that starts the push registration.
  vi.stubGlobal('navigator', { serviceWorker: { getRegistration: async () => ({ pushManager }) } });
  hub.script('GetVapidPublicKey', { key: '-_8' });
  await answer('notificationsDialog', true);
  expect(await table.run(asking)).toBe(true);
  expect(unsubscribe).toHaveBeenCalledBefore(subscribe);
  expect([...(subscribe.mock.calls[0][0].applicationServerKey as Uint8Array)]).toEqual([251, 255]);
  expect(hub.sent('RegisterNotification')).toEqual([{ type: 0, data: '{"endpoint":"new"}' }]);
});

// The last two columns are whether the order goes on and how many failure messages appear. A
// refusal shows one and opens the number sheet again, the cross shows none, and a rejected call
// ends in the catch of `askForNotification`, which shows one.
it.each([
  ['a refused number is asked for again', [{ status: -1 }], [number, number], true, 1],
  ['the cross ends it', [], [undefined], false, 0],
  ['a hub that is gone ends it', [new Error('gone')], [number], false, 1],
])('without push: %s', async (_, replies, numbers, goesOn, failures) => {
  const asking = (await table.sitDown()).askForNotification();
  replies.forEach((reply) => hub.script('RegisterNotification', reply));
  await answer('notificationsDialog', true);
  for (const typed of numbers) {
    await answer('notificateViaSMSDialog', typed);
  }
  expect(await table.run(asking)).toBe(goesOn);
  expect(table.shop.messages).toHaveLength(failures);
  // The guest's phone number must not reach any log call, also when its registration fails.
  expect(
    JSON.stringify(Object.values(table.shop.device.log).map(({ mock }) => mock.calls)),
  ).not.toContain(number);
});
