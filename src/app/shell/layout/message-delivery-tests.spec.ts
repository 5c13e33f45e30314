/*
 * Runs the push registration against stubbed browser objects, once per table row, and compares the
 * snack bar texts and the requested paths with the expected ones, both in order. No prompt, worker
 * or network is involved.
 */
import { TestBed } from '@angular/core/testing';
import { MessageDeliveryTests } from './message-delivery-tests';
import { provideSnackBar } from '../../../testing/messages';

const subscription = { endpoint: 'https://push.example/1' };

// The last two columns are gathered by the rest parameter into expected, so they line up with
// [messages, requests].
it.each([
  ['refused', null, ['_NoPermission'], []],
  ['granted', null, ['_NowCanReciveMsg'], ['GetPublicKey', 'SetSubscription']],
  ['granted', subscription, ['_AlreadySubscribet', '_NowCanReciveMsg'], ['SetSubscription']],
])(
  'registers for push messages: %s, subscribed before: %o',
  async (permission, held, ...expected) => {
    const messages: string[] = [];
    const requests: string[] = [];
    const pushManager = {
      getSubscription: async () => held,
      subscribe: async () => subscription,
    };
    vi.spyOn(console, 'log').mockImplementation(() => undefined);
    vi.stubGlobal('Notification', { requestPermission: async () => permission });
    vi.stubGlobal('navigator', {
      serviceWorker: { getRegistration: async () => ({ pushManager }) },
    });
    vi.stubGlobal('fetch', async (address: string) => {
      requests.push(address.replace('/push/api/notification/', ''));
      return { ok: true, status: 200 };
    });
    const ShowMessage = (message: string) => void messages.push(message);
    TestBed.configureTestingModule({
      providers: [provideSnackBar(ShowMessage)],
    });
    await TestBed.inject(MessageDeliveryTests).registerPushNotification();
    // Comes before the comparison, so that a failing row does not pass its stubs on to the next
    // one.
    vi.unstubAllGlobals();
    expect([messages, requests]).toEqual(expected);
  },
);
