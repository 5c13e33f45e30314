/*
 * Starts GuestStart with different addresses and records which of its stubbed neighbours it calls.
 * startWith puts a query and a history state in place, runs begin and returns the recorded calls,
 * while the answer variable decides whether the stubbed services succeed. The cases cover the
 * kinds of link, a reload of the same address, lost answers and what remains in the address
 * afterwards.
 */
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { FeatureServices } from './feature-services';
import { RouterHelperService } from '../routing/router-helper.service';
import { DeviceEvents } from './device-events';
import { GuestStart } from './guest-start';
import { TableReturn } from './table-return';
import { provideSnackBar } from '../../../testing/messages';

const calls: unknown[][] = [];
const note =
  (name: string, result?: unknown) =>
  (...values: unknown[]) => {
    calls.push([name, ...values]);
    return result;
  };

/**
 * Read at the moment of a call, so a test can replace it between two starts. It decides both the
 * answer to a payment and whether a link is confirmed.
 */
let answer: Promise<object | undefined>;

beforeEach(() => {
  calls.length = 0;
  answer = Promise.resolve({ done: 'Authorised' });
  const webshop = {
    UseFixedBasket: note('basket'),
    // A rejected answer becomes undefined here instead of an error, so the link stays unconfirmed.
    confirmLink: () =>
      answer.then(
        () => true,
        () => undefined,
      ),
    navigateToWebshop: note('shop'),
    openWarningResetBasketDialogIfNeed: (
      _location: unknown,
      _mode: unknown,
      goOn: (yes: boolean) => void,
    ) => goOn(true),
  };
  const checkout = { ShowFinalResult: note('result') };
  const paymentReturn = {
    answerTo: (token: string) => {
      calls.push(['return', token]);
      return answer;
    },
  };
  TestBed.configureTestingModule({
    providers: [
      { provide: Router, useValue: { navigateByUrl: note('open') } },
      { provide: RouterHelperService, useValue: { setRouteTargetDataByKey: note('hand over') } },
      {
        provide: FeatureServices,
        useValue: {
          webshop: async () => webshop,
          checkout: async () => checkout,
          paymentReturn: async () => paymentReturn,
        },
      },
      provideSnackBar(note('message')),
      { provide: DeviceEvents, useValue: {} },
      {
        provide: TableReturn,
        useValue: { TryGetBackToStoredTableOrGroup: note('table', Promise.resolve(false)) },
      },
    ],
  });
});

// The address and its state outlast a test, so they are put back for the next one.
afterEach(() => history.replaceState(null, '', '/'));

/**
 * A state with a navigationId, which Angular's router leaves in the history, stands for a reload.
 * The returned array is the shared one, so calls from earlier starts stay in it unless the test
 * empties it.
 */
async function startWith(query: string, state: object | null = null): Promise<unknown[][]> {
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
  history.replaceState(state, '', '/' + query);
  TestBed.inject(GuestStart).begin(new URLSearchParams(location.search));
  // A timer runs after the pending promise callbacks, so what begin has set off can finish first.
  await new Promise((resolve) => setTimeout(resolve));
  return calls;
}

// The fixed basket's token ends at the next '=' and stays encoded, so 'a+b%2F=c' gives 'a+b%2F'; a
// payment's 't+%2F=' is decoded to 't+/=' and keeps its plus sign. Service 99 and place -1 become
// null, while service 0 stays 0. A table code expects no call here, not even for the kept seat.
it.each([
  ['nothing', '', [['table']]],
  ['a table code', '?type=QRcodescanner&QRcode=BRI1', []],
  ['a jump', '?type=jump&ser=2&loc=7', [['shop', 2, 7]]],
  ['a jump to no service there is', '?type=jump&ser=99&loc=7', [['shop', null, 7]]],
  ['a jump without a place', '?type=jump&ser=0&loc=-1', [['shop', 0, null]]],
  ['a fixed basket, undecoded', '?token=a+b%2F=c&hash=h', [['basket', 'a+b%2F', 'h']]],
  [
    'an invitation without a place',
    '?type=groupcode&groupcode=G1',
    [
      ['hand over', 'groupcode', 'G1'],
      ['hand over', 'location', 0],
      ['hand over', 'groupname', null],
      ['hand over', 'groupcreator', null],
      ['open', '/groupOrderInvite'],
    ],
  ],
  [
    'a payment',
    '?type=checkout&token=t+%2F=',
    [
      ['return', 't+/='],
      ['result', { done: 'Authorised' }],
    ],
  ],
])('starts with %s', async (_, query, expected) => {
  expect(await startWith(query)).toEqual(expected);
});

it('does not act on the link of a menu again after a reload, but on a kept seat', async () => {
  expect(await startWith('?type=jump&ser=0&loc=7')).toEqual([['shop', 0, 7]]);
  calls.length = 0;
  expect(await startWith('?type=jump&ser=0&loc=7', { navigationId: 1 })).toEqual([['table']]);
});

it('acts on the link of a menu again when it could not be followed before', async () => {
  answer = Promise.reject(new Error('lost'));
  expect(await startWith('?type=jump&ser=0&loc=7')).toEqual([]);
  answer = Promise.resolve({});
  const reload = () => startWith('?type=jump&ser=0&loc=7', { navigationId: 1 });
  expect(await reload()).toEqual([['shop', 0, 7]]);
  // The list was not emptied: the shop entry comes from the reload before, and this one adds only
  // the table.
  expect(await reload()).toEqual([['shop', 0, 7], ['table']]);
});

it('forgets with the next link that an earlier one could not be followed', async () => {
  answer = Promise.reject(new Error('lost'));
  await startWith('?type=jump&ser=2&loc=7');
  answer = Promise.resolve({});
  // This link is followed, which must also clear the failure of the one before; the reload then
  // turns to the kept seat.
  await startWith('?type=jump&ser=0&loc=7');
  calls.length = 0;
  expect(await startWith('?type=jump&ser=0&loc=7', { navigationId: 1 })).toEqual([['table']]);
});

it('says so when the answer to a payment cannot be fetched', async () => {
  answer = Promise.reject(new Error('lost'));
  expect(await startWith('?type=checkout&token=t')).toContainEqual([
    'message',
    'failed',
    'snackbar-error-message',
  ]);
});

it('takes the seat again when the answer to a payment at a table cannot be fetched', async () => {
  answer = Promise.reject(new Error('lost'));
  expect(await startWith('?type=checkout_ih&token=t')).toContainEqual(['table']);
});

it('begins as usual with the address of a payment whose result is known', async () => {
  // With undefined there is no result to show: the start goes on to the kept seat, and the query
  // is removed.
  answer = Promise.resolve(undefined);
  expect(await startWith('?type=checkout&token=t')).toEqual([['return', 't'], ['table']]);
  expect(location.search).toBe('');
});

it('says so when the guest has turned back at the outside page', async () => {
  answer = Promise.resolve({ done: 'DoAction' });
  // Only the names are compared, which leaves the wording open and shows that 'DoAction' leads to
  // a message, not to a result.
  expect((await startWith('?type=checkout&token=t')).map(([name]) => name)).toEqual([
    'return',
    'message',
  ]);
});

// A jump that was answered loses type, ser and loc but keeps lng. Without an answer the whole
// query stays, so a reload can try again. A menu with ser=0 and a fixed basket keep theirs even
// when answered.
it.each([
  ['a jump', '?type=jump&ser=2&loc=7&lng=en', true, '?lng=en'],
  ['a jump without an answer', '?type=jump&ser=2&loc=7', false, '?type=jump&ser=2&loc=7'],
  ['a menu to look at', '?type=jump&ser=0&loc=7', true, '?type=jump&ser=0&loc=7'],
  ['a payment', '?type=checkout&token=t', true, ''],
  ['a payment without an answer', '?type=checkout&token=t', false, '?type=checkout&token=t'],
  ['a fixed basket', '?token=a%2B&hash=h', true, '?token=a%2B&hash=h'],
])('leaves in the address what a reload needs of %s', async (_, query, isAnswered, rest) => {
  answer = isAnswered ? answer : Promise.reject(new Error('lost'));
  await startWith(query);
  expect(location.search).toBe(rest);
});
