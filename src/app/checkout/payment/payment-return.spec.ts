/*
 * Runs the return of outside payments through the real PaymentReturn, CheckoutService and
 * SentOrders, with fakes for backend, storage, router and messages. The fakes read the variables
 * below at the moment of each call, so a test can change a payment's outcome or the signed-in
 * guest between two steps. Typically a test sends orders, sets what the backend knows, lets a
 * token come back by link or asks again, and then compares what the guest was shown. The variables
 * outlive a test, hence the reset before each one.
 */
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { NEVER } from 'rxjs';
import { provideSheets, provideSnackBar } from '../../../testing/messages';
import { Ordertype } from '../../core/enumerations';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { ErrorNotice } from '../../core/http/error-notice';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { CoreLogService } from '../../core/log/core-log.service';
import { RouterHelperService } from '../../shell/routing/router-helper.service';
import { ObjObsInjectHelper } from '../../store/obj-obs-inject-helper';
import type { CheckoutPaymentModel, LastOrderInfo } from './checkout-models';
import { CheckoutService } from './checkout.service';
import { PaymentReturn } from './payment-return';
import { SentOrder, SentOrders } from './sent-orders';

/**
 * The fake value storage. It holds the last order and the record of sent orders, so both services
 * see each other's writes.
 */
const stored = new Map<string, unknown>();
/** What the backend knows of a payment: by token, the order's id and the outcome. */
let payments: Record<string, [id: string, done: string]>;
/**
 * While true, requests reject with a TypeError. That is no CheckoutRefusal, so the search for the
 * token's order stops at the first candidate instead of trying the next.
 */
let isSilent: boolean;
/** What the backend waits for before it answers for a token. */
let waits: Record<string, Promise<void>>;
/** The mail address of whoever is signed in. */
let customer: string | undefined;
/** What the guest was shown: results with their order, failures, and the warning of a lost answer. */
let shown: string[];

/**
 * The product 901 and the fixed basket are marks: a test can tell from them whether the basket was
 * kept or emptied when the order was recalled.
 */
const infoOf = (id: string) =>
  ({
    id,
    ordertype: Ordertype.pickup,
    fixedBasket: true,
    basket: { service: 1, voucherservice: null, location: 1, products: [901] },
  }) as unknown as LastOrderInfo;

/** An order that went out to a payment page, or was paid in cash. */
async function send(id: string, members: Partial<SentOrder> = {}): Promise<void> {
  const total = `${id} €`;
  // The key is the id as a number, so a test can point to an order by hand, as with `sentKey: 2`
  // for the order "2".
  const order = { key: Number(id), sentAt: Date.now(), total, locationName: '', locTele: '' };
  // `members` comes last and so overrides the defaults, for example `isOutside: false` for an
  // order paid in cash.
  const state = { hasMail: false, isOutside: true, id, info: infoOf(id), ...members };
  const sentOrders = TestBed.inject(SentOrders);
  // The sender is whoever is signed in at this moment; changing `customer` later does not touch
  // the order.
  await sentOrders.remember({ ...order, ...state, customer: await sentOrders.customer() });
  await TestBed.inject(CheckoutService).setLastOrderInfo(infoOf(id));
}

const lastOrder = () => TestBed.inject(CheckoutService).getLastOrderInfo();
const warned = async () => (await TestBed.inject(SentOrders).refresh()).map(({ id }) => id);

beforeEach(() => {
  stored.clear();
  [payments, isSilent, waits, shown] = [{}, false, {}, []];
  customer = undefined;
  const User = { GetStoredUserInfo: async () => ({ email: customer }) };
  const RequestService = async (_: unknown, path: string, body: Record<string, string>) => {
    if (isSilent) {
      throw new TypeError('Failed to fetch');
    }
    // A token without an entry waits for undefined, which lets the request go on at once.
    await waits[body['token']];
    const [id, done] = payments[body['token']] ?? [];
    // An unknown token has no id and so matches no order. The 404 counts as a refusal, not as a
    // lost answer, which makes PaymentReturn try the token on the next order.
    return id === body['order_id']
      ? { OK: true, Data: { done, order_id: id }, HttpResponse: {} }
      : { OK: false, HttpResponse: { status: 404, code: 404, codeText: 'Not Found' } };
  };
  const valueStorage = {
    ObserveOtherTabs: NEVER,
    get: async (_: number, key: string) => stored.get(key),
    set: async (_: number, key: string, value: unknown) => void stored.set(key, value),
  };
  // Filled by the hand-over to the result page, which has to happen before the navigation that
  // reads it.
  let result = '';
  TestBed.configureTestingModule({
    providers: [
      { provide: CoreCOMService, useValue: { environment: { client: {}, valueStorage } } },
      { provide: CoreLanguageService, useValue: { value: () => '{total}' } },
      { provide: CoreLogService, useValue: { error: () => undefined, debug: () => undefined } },
      { provide: ErrorNotice, useValue: { show: (_: string, text: string) => shown.push(text) } },
      {
        provide: ObjObsInjectHelper,
        useValue: { quendoServer: { Api: { RequestService }, User } },
      },
      {
        provide: Router,
        useValue: {
          // `push` returns the new length, at least 1, so the navigation counts as successful and
          // the order gets settled. The last order is read here to prove that it was recalled
          // before the page opened.
          navigateByUrl: async () => !!shown.push(`${(await lastOrder())!.id} ${result}`),
        },
      },
      {
        provide: RouterHelperService,
        useValue: {
          setRouteTargetDataByKey: (_: string, { done }: { done: string }) => (result = done),
        },
      },
      provideSheets(() => undefined),
      provideSnackBar(() => shown.push('failed')),
    ],
  });
});

/** The link by which a payment page leads back. */
async function comeBack(token: string): Promise<string[]> {
  // A fresh array, so the returned one holds just what this return has shown.
  shown = [];
  const link = `app://type=checkout&token=${token}&outside=true`;
  await TestBed.inject(PaymentReturn).onExternIntent(link);
  return shown;
}

// The second return finds the token already noted on the order and is treated as a repeated
// question, which shows final results alone. After "Authorised" the order is paid and the token
// finds none.
it.each([
  ['Authorised', ['1 Authorised'], []],
  ['Refused', ['1 Refused'], []],
  ['Pending', ['1 Pending'], []],
  ['DoAction', ['failed'], []],
])('shows the result %s once', async (done, first, second) => {
  await send('1');
  payments['a'] = ['1', done];
  expect(await comeBack('a')).toEqual(first);
  expect(await comeBack('a')).toEqual(second);
  expect(await warned()).toEqual(done === 'Pending' ? ['1'] : []);
});

it.each(['DoAction', 'Refused'])(
  'tells a guest who has heard of %s only of a success',
  async (done) => {
    const payment = TestBed.inject(PaymentReturn);
    await send('1');
    payments['a'] = ['1', done];
    await comeBack('a');
    payments['a'] = ['1', 'Cancelled'];
    // Another failure is no news, whether the app asks by itself or the old link arrives again.
    expect([await payment.askAgain(), await comeBack('a')]).toEqual([false, []]);
    payments['a'] = ['1', 'Authorised'];
    shown = [];
    expect([await payment.askAgain(), shown]).toEqual([true, ['1 Authorised']]);
    expect(await payment.askAgain()).toBe(false);
  },
);

it('asks once at the start for a payment whose link has started the app', async () => {
  await send('1');
  payments['a'] = ['1', 'Pending'];
  await comeBack('a');
  payments['a'] = ['1', 'Authorised'];
  const payment = TestBed.inject(PaymentReturn);
  // The return above has raised the count to 1. Compared with 0, a payment is already back, so no
  // token is asked and the new "Authorised" stays unseen until the next call, which starts from
  // the current count.
  expect([await payment.askAgain(0), shown]).toEqual([true, ['1 Pending']]);
  expect([await payment.askAgain(), shown]).toEqual([true, ['1 Pending', '1 Authorised']]);
});

it('finds the order of each payment, and leaves alone what has happened since', async () => {
  await send('1');
  await send('2', { isOutside: false, isTaken: true });
  await send('3');
  payments = { a: ['1', 'Authorised'], b: ['3', 'Pending'] };

  // Order 3 is the newest and is asked first. The backend refuses, so the token goes on to order
  // 1; order 2 is taken and left out.
  expect(await comeBack('a')).toEqual(['1 Authorised']);
  // The basket of that order went with the second one.
  expect(await lastOrder()).toMatchObject({ fixedBasket: false, basket: { products: [] } });
  expect(await warned()).toEqual(['3']);
  expect(await comeBack('b')).toEqual(['3 Pending']);
  expect(await lastOrder()).toMatchObject({ fixedBasket: true, basket: { products: [901] } });
});

it('keeps to the order that is being paid while another is asked about, or shown', async () => {
  const payment = TestBed.inject(PaymentReturn);
  await send('1');
  payments['a'] = ['1', 'Pending'];
  await comeBack('a');
  await send('2');
  // "Pending" is not final, so no page opens and order 2 stays the last order.
  expect([await payment.askAgain(), (await lastOrder())?.id]).toEqual([false, '2']);

  payments['a'] = ['1', 'Authorised'];
  shown = [];
  await payment.askAgain();
  // Order 1 has just become the last order, so the key must bring order 2 back before its page
  // opens.
  const answer = { done: 'Authorised', sentKey: 2 } as CheckoutPaymentModel;
  await TestBed.inject(CheckoutService).ShowFinalResult(answer);
  expect(shown).toEqual(['1 Authorised', '2 Authorised']);
});

it('keeps out of the next order’s way when the guest has gone on before the thanks', async () => {
  const payment = TestBed.inject(PaymentReturn);
  await send('1');
  payments['a'] = ['1', 'Pending'];
  await comeBack('a');
  payments['a'] = ['1', 'Authorised'];
  // Fails one navigation. The order is then not settled and keeps its token, so the next question
  // can show the result.
  vi.spyOn(TestBed.inject(Router), 'navigateByUrl').mockResolvedValueOnce(false);
  await payment.askAgain();
  expect(TestBed.inject(CheckoutService).unshownSuccess).toBeUndefined();
  shown = [];
  await payment.askAgain();
  expect(shown).toEqual(['1 Authorised']);
});

it('warns while the answer is missing, and asks again with the same token', async () => {
  await send('1');
  await send('2');
  payments = { a: ['1', 'Authorised'] };
  isSilent = true;
  // With no answer, the newest order is taken for the likeliest, so the warning names order 2
  // although the token belongs to order 1. `\s` also matches a no-break space.
  expect(await comeBack('a')).toEqual([expect.stringMatching(/^2\s€/), 'failed']);
  isSilent = false;
  shown = [];
  expect(await TestBed.inject(PaymentReturn).askAgain()).toBe(true);
  expect(shown).toEqual(['1 Authorised']);
  expect(await warned()).toEqual(['2']);
});

// Calls `answerTo` directly, because links would queue behind the lock of a single PaymentReturn
// and could not overlap as two tabs do.
it('counts two payments as paid that come back in two tabs at a time', async () => {
  const payment = TestBed.inject(PaymentReturn);
  const show = (answer?: CheckoutPaymentModel) =>
    TestBed.inject(CheckoutService).ShowFinalResult(answer!);
  const areTaken = async () =>
    (await TestBed.inject(SentOrders).all()).map(({ isTaken }) => !!isTaken);
  await send('1');
  await send('2');
  await send('3');
  payments = { a: ['1', 'Authorised'], b: ['2', 'Authorised'], c: ['3', 'Authorised'] };
  let answer = () => {};
  waits['a'] = new Promise((resolve) => (answer = resolve));
  const first = payment.answerTo('a');
  await show(await payment.answerTo('c'));
  answer();
  const answers = [await first, await payment.answerTo('b')];
  // Orders 1 and 2 have their answers but are not yet taken: that is written once the result page
  // has opened.
  expect(await areTaken()).toEqual([false, false, true]);
  await Promise.all(answers.map(show));
  expect(await areTaken()).toEqual([true, true, true]);
});

it('hears of a pending payment although others have come back since', async () => {
  const payment = TestBed.inject(PaymentReturn);
  payments = { a: ['1', 'Pending'], b: ['2', 'Pending'], c: ['3', 'Authorised'] };
  await send('3');
  await send('1');
  await comeBack('a');
  await send('2');
  await comeBack('b');
  isSilent = true;
  await comeBack('c');
  isSilent = false;
  shown = [];
  // The tokens are asked newest order first: b and a are still pending and show nothing, then c
  // brings the final result.
  expect([await payment.askAgain(), shown]).toEqual([true, ['3 Authorised']]);
  for (const [token, id] of [
    ['a', '1'],
    ['b', '2'],
  ]) {
    payments[token] = [id, 'Authorised'];
    shown = [];
    expect([await payment.askAgain(), shown]).toEqual([true, [`${id} Authorised`]]);
  }
  expect(await payment.askAgain()).toBe(false);
});

// An order is hidden just when both sender and reader are known and differ.
it.each([
  ['mia@post.example', 'mia@post.example', ['1']],
  ['mia@post.example', 'ben@post.example', []],
  ['mia@post.example', undefined, ['1']],
  [undefined, 'ben@post.example', ['1']],
])('of an order that %s has sent, warns %s: %j', async (sender, reader, orders) => {
  customer = sender;
  await send('1');
  customer = reader;
  expect(await warned()).toEqual(orders);
});

it('takes the return of a payment that an earlier release has sent out', async () => {
  // This record has neither id nor key. The id "1", without which no token can be matched, stands
  // in the last order alone.
  stored.set('WebshopUnconfirmedOrder', { sentAt: Date.now(), total: '1 €', isOutside: true });
  stored.set('WebshopLastOrderInfo', infoOf('1'));
  payments['a'] = ['1', 'Authorised'];
  expect(await warned()).toEqual(['1']);
  expect([await comeBack('a'), await comeBack('a')]).toEqual([['1 Authorised'], []]);
  expect(await warned()).toEqual([]);
});

// Neither case may show a failure: with no open order, the link is dropped before anything is
// asked or counted.
it('has nothing to say about a link that belongs to no open order', async () => {
  expect(await comeBack('a')).toEqual([]);
  await send('1', { isTaken: true });
  expect(await comeBack('a')).toEqual([]);
});
