/*
 * Drives the sign-in logic of QuendoServer against a scripted backend and a faked clock, and
 * compares what is sent, what is stored and what observers hear. A test calls start() first,
 * because content(), order() and openTab() read the backend that start() puts into a shared
 * variable. It then changes answers, delays or the expiry, starts an operation, and lets settled()
 * move the clock until the promises end. Requests are read through backend.sent(), which hands out
 * what has gone out since the previous call, so a bare call of it drops the requests of the
 * preparation.
 */
import { lost, refusal, reply, ScriptedBackend } from '../../testing/scripted-backend';
import type { CoreCOMService } from '../core/environment/core-com.service';
import type { Request } from '../core/http/http.service';
import { CoreUtils } from '../core/utilities/core-utils';
import { Lock } from '../core/utilities/lock';
import { ExternLoginData } from './extern-login-data';
import { QuendoServer } from './quendo-server';
import { PlainReply } from './service-response';

/**
 * Months count from 0 in Date.UTC, so this is noon on 15 January 2026.
 */
const now = Date.UTC(2026, 0, 15, 12);
const farAway = '2099-01-01T00:00:00';
/**
 * Cutting the ISO text to 19 characters removes the milliseconds and the "Z", which gives the same
 * form as farAway. At the start of a test, after(60) is "2026-01-15T12:01:00". A negative number
 * gives a time that the device already takes for past.
 */
const after = (seconds: number) => new Date(Date.now() + seconds * 1000).toISOString().slice(0, 19);

let backend: ScriptedBackend;
/**
 * This is a function so that the time is worked out when a sign-in is answered and not when the
 * test sets it. After the clock has moved, the same after(60) therefore yields a later expiry.
 */
let expiry: () => string;
/**
 * Counts the clearings that end one guest's data for good. Those announced with isSameGuest add
 * nothing, and neither do those of an Auth made by openTab(), which has no subscription here.
 */
let cleared: number;

/** Each sign-in brings another token: "nobody1", "customer2". */
function start(phone = false) {
  backend = new ScriptedBackend({ isMobile: phone });
  backend.stored.set('quendoDeviceToken', 'phone');
  expiry = () => farAway;
  // One counter serves all three kinds of sign-in, so the number in a token gives its place in the
  // whole order. A customer who follows a first sign-in as nobody gets "customer2", not
  // "customer1".
  let count = 0;
  for (const mode of ['Nobody', 'Anonymous', 'Customer']) {
    backend.answers['account/SignIn' + mode] = () =>
      reply(
        {
          access_token: mode.toLowerCase() + ++count,
          refresh_token: 'refresh',
          provider: 'Quendo',
          expires_utc: expiry(),
          fullname: 'Mia Sommer',
        },
        mode + 'SuccessLoginModel',
      );
  }
  // A second start() within one test replaces the backend, its stored values and this count
  // together. Whoever needs the earlier values has to keep a reference to them beforehand.
  cleared = 0;
  const { Auth } = backend.server;
  Auth.ObserveClearUserData.subscribe(({ isSameGuest }) => (cleared += Number(!isSameGuest)));
  return Auth;
}

/**
 * The two helpers stand for the two ways of waiting: public content may go out without a token
 * when a sign-in takes too long, whereas an order is held until there is one.
 */
const content = () =>
  backend.server.Api.RequestService(PlainReply, 'news/GetNewNews', {}, { scope: 'public' });
const order = () =>
  backend.server.Api.RequestService(PlainReply, 'order/Pay', {}, { isOrder: true });

/** Another tab of the same browser. It may still have an older copy of the stored values. */
function openTab(copy = backend.stored) {
  // Only reading is redirected to the copy. The other functions of the value storage are taken
  // over as they are, so what this tab writes lands in the shared store. With the default argument
  // both tabs see each other's changes at once, while a new Map keeps the old values however long
  // the test runs.
  const { coreCOMService, coreLogService, httpService, settingsService } = backend.server;
  const { environment } = coreCOMService;
  const get = async (_hive: number, key: string) => copy.get(key);
  const ownValues = { ...environment.valueStorage, get };
  const own = { environment: { ...environment, valueStorage: ownValues } } as CoreCOMService;
  return new QuendoServer(own, coreLogService, httpService, settingsService).Auth;
}

/** Lets everything end that waits for an answer. */
async function settled<T>(operation?: Promise<T>): Promise<T | string | number> {
  // The handler has to be attached before the clock moves, or a rejection during those 500 ms
  // would count as unhandled. An Error turns into its message and a rejected number stays a
  // number, so tests compare failures and results alike with toBe. What needs longer than 500 ms
  // must be given its time beforehand, because otherwise the returned promise never ends under the
  // faked clock.
  const outcome = operation?.catch((error: Error | number) =>
    error instanceof Error ? error.message : error,
  );
  await vi.advanceTimersByTimeAsync(500);
  return outcome as Promise<T | string | number>;
}

beforeEach(() => vi.useFakeTimers({ now }));
afterEach(() => vi.useRealTimers());

it('starts a first visit as nobody and remembers it', async () => {
  const auth = start();
  expect(await settled(auth.SingInFromStorage())).toBe(false);
  expect(await settled(auth.SignInAnonymousOrNobodyIfNeed())).toBe(true);

  expect(backend.requests[0]).toMatchObject({
    uri: 'api/account/SignInNobody',
    body: { client_id: 'Quendo' },
    headers: { Accept: 'application/json' },
  });
  // Nobody is signed in yet, so there is no token this request could carry.
  expect(backend.requests[0].headers).not.toHaveProperty('Authorization');
  // The backend sends its expiry without a zone and it is read as UTC: 2099-01-01T00:00:00 becomes
  // 4070908800000 ms. A local reading would shift the end of the sign-in by the offset of the
  // device.
  expect(backend.stored.get('quendoAuthData')).toEqual({
    nobody: true,
    anonymous: false,
    registerd: false,
    expiresUtcUnix: 4070908800000,
    bearerToken: 'nobody1',
    refreshToken: 'refresh',
    provider: 'Quendo',
    userName: 'Nobody',
  });
});

it.each([
  ['comes', undefined, true],
  ['is lost', lost, false],
])(
  'content waits 10 s for a sign-in whose answer %s late, an order until then',
  async (_, answer, isSent) => {
    const auth = start();
    const enter = backend.answers['account/SignInNobody'];
    backend.delays['account/SignInNobody'] = 40_000;
    backend.answers['account/SignInNobody'] = answer ?? enter;
    // When the answer is lost this order rejects long before the test awaits it, so the rejection
    // is caught here.
    const ordering = order().catch(() => undefined);
    const early = content();
    // The limit runs from the start of the sign-in and not from each request. The early request
    // has waited 9 s here and the later one none, yet both are released by the same 10 s mark, and
    // the third, made after it, goes straight out. All three lack a token, which sent() would show
    // after the path.
    await vi.advanceTimersByTimeAsync(9000);
    const later = content();
    expect(backend.sent()).toEqual(['account/SignInNobody']);
    await vi.advanceTimersByTimeAsync(1500);
    expect(await settled(Promise.all([early, later, content()]))).toMatchObject(
      Array(3).fill({ OK: true }),
    );
    expect(backend.sent()).toEqual(Array(3).fill('news/GetNewNews'));
    // The stores ask for no likes of nobody, so that lists do not wait for these either.
    expect(auth.IsNobody).toBe(true);

    // This passes the 40 s mark, since about 11 s are already over. Either the answer arrives and
    // the held order leaves with the new token, or the sign-in fails and the order is never sent.
    await vi.advanceTimersByTimeAsync(30_000);
    await ordering;
    expect(backend.sent()).toEqual(isSent ? ['order/Pay nobody1'] : []);
    expect(auth.IsActive).toBe(isSent);
  },
);

it.each([
  ['a new guest', undefined, true],
  ['one whose sign-in has run out', { anonymous: true, bearerToken: 'old' }, false],
])('on a phone, the likes of %s need not wait: %s', async (_, stored, isNobody) => {
  const auth = start(true);
  backend.delays['account/SignInAnonymous'] = 5000;
  backend.stored.set('quendoAuthData', stored);
  const reading = content();
  await vi.advanceTimersByTimeAsync(1000);
  // Both values are read while the sign-in is still under way. A new guest counts as nobody until
  // it ends, so lists need not wait for likes. A guest who was anonymous before may own likes, and
  // treating this one as nobody would show lists without them.
  expect([backend.sent(), auth.IsNobody]).toEqual([['account/SignInAnonymous'], isNobody]);
  await vi.advanceTimersByTimeAsync(5000);
  await reading;
  expect([auth.IsAnonymous, auth.IsNobody]).toEqual([true, false]);
});

it('signs a customer in after the sign-in as nobody has run out', async () => {
  const auth = start();
  expiry = () => after(2);
  await settled(auth.SignInNobody());
  await vi.advanceTimersByTimeAsync(3000);
  expect(auth.IsActive).toBe(false);
  expiry = () => farAway;
  backend.sent();

  expect(await settled(auth.SignInCustomer('mia@brivola.test', 'right'))).toBe(true);
  // No logout precedes the sign-in here, because the token of nobody has already run out. With a
  // token still in force, "account/logout nobody1" would go first, as the test of overlapping
  // sign-ins shows.
  expect(backend.sent()).toEqual(['account/SignInCustomer', 'account/GetUserInfo3 customer2']);
  expect(auth.IsCustomer).toBe(true);
  expect(backend.stored.get('quendoAuthData')).toMatchObject({
    nobody: false,
    userName: 'Mia Sommer',
  });
});

// The third column is what settled() makes of the attempt. Wrong credentials are an ordinary
// false, whereas a missing activation has to reach the caller as its code 104. The third answer is
// a success by its status, but its type belongs to an anonymous sign-in and must not make anybody
// a customer.
it.each([
  ['wrong credentials', refusal(401, 102), false],
  ['an account that is not activated', refusal(400, 104), 104],
  ['a reply for somebody else', reply({}, 'AnonymousSuccessLoginModel'), 'parse request error'],
  ['no answer', lost, 'no answer'],
])('goes on as nobody after %s', async (_, answer, outcome) => {
  const auth = start();
  await settled(auth.SignInNobody());
  backend.answers['account/SignInCustomer'] = answer;
  backend.sent();

  const signIn = auth.SignInCustomer('mia@brivola.test', 'secret');
  // Content is requested in the very moment the attempt ends, whichever way. The guest must be
  // able to go on as nobody by then, which the last assertion proves through the token the request
  // carries.
  const next = signIn.then(content, content);
  expect(await settled(signIn)).toBe(outcome);
  await next;
  expect(auth.IsNobody).toBe(true);
  expect(backend.sent().at(-1)).toBe('news/GetNewNews ' + auth.BearerToken);
});

describe('a stored sign-in', () => {
  const customer = {
    nobody: false,
    anonymous: false,
    expiresUtcUnix: now + 3600_000,
    bearerToken: 'stored',
    refreshToken: 'refresh',
    provider: 'Quendo',
    userName: 'Mia',
  };
  // The columns after the name are the changes to the stored values, the answer to the request
  // that tests the token, whether the device is online, whether the customer is restored, and the
  // number of clearings. A refusal ends the sign-in, but a failing or silent backend proves
  // nothing against it and keeps it. Offline with the time run out, the customer is not restored
  // and yet nothing is cleared, as the tokens may still be renewed later.
  it.each([
    ['that the backend accepts', {}, reply({}), true, true, 0],
    ['that the backend refuses', {}, refusal(401), true, false, 1],
    ['that the backend refuses with a code', {}, refusal(403, 7), true, false, 1],
    ['of nobody that the backend refuses', { nobody: true }, refusal(401), true, false, 0],
    ['while the backend is in trouble', {}, refusal(500), true, true, 0],
    ['while the backend is silent', {}, lost, true, true, 0],
    ['while offline', {}, lost, false, true, 0],
    ['that has run out, while offline', { expiresUtcUnix: now - 1 }, lost, false, false, 0],
    ['of another provider', { provider: 'quendo' }, reply({}), true, false, 1],
    ['that cannot be renewed', { refreshToken: '' }, reply({}), true, false, 1],
  ])('%s', async (_, changes, answer, online, restored, clearings) => {
    const auth = start();
    backend.network.isOnline = online;
    backend.stored.set('quendoAuthData', { ...customer, ...changes });
    backend.answers['like/GetNewLikes'] = answer;
    // Renewal is refused in every row, so no case can be rescued by new tokens and each result
    // comes from the stored values and the test request alone.
    backend.answers['token'] = refusal(400);
    expect(await settled(auth.SingInFromStorage())).toBe(restored);
    expect(auth.IsCustomer).toBe(restored);
    expect(cleared).toBe(clearings);
  });

  it('that has run out overnight is renewed at the start', async () => {
    const auth = start();
    backend.stored.set('quendoAuthData', { ...customer, expiresUtcUnix: now - 1 });
    const tokens = { access_token: 'renewed', refresh_token: 'next', provider: 'Quendo' };
    const body = { ...tokens, token_type: 'bearer', expires_utc: farAway, user_name: 'Mia' };
    backend.answers['token'] = { ok: true, body };
    // The start does not wait for it.
    expect(await settled(auth.SingInFromStorage())).toBe(false);
    // The call has returned false, but the renewal it set off ends within the same 500 ms. The new
    // token is not tested with a request for likes first: "token" is the only request.
    expect(auth).toMatchObject({ IsCustomer: true, BearerToken: 'renewed' });
    expect([backend.sent(), cleared]).toEqual([['token'], 0]);
  });

  it.each([3600_000, -1])(
    'that cannot be read at first is taken up later, with %i ms left',
    async (left) => {
      const auth = start();
      const stored = { ...customer, expiresUtcUnix: now + left };
      backend.stored.set('quendoAuthData', stored);
      // A failing read must not be taken for an empty store. The guest goes on as nobody, but the
      // customer's data is not cleared and the stored sign-in is not overwritten, so that it can
      // be taken up once reading works again.
      const reading = vi.spyOn(backend.stored, 'get').mockImplementation(() => {
        throw new Error('unreadable');
      });
      await settled(auth.SingInFromStorage());
      await settled(content());
      expect([auth.IsNobody, cleared]).toEqual([true, 0]);

      reading.mockRestore();
      expect(backend.stored.get('quendoAuthData')).toEqual(stored);
      await settled(auth.followOtherTab());
      // HoldsCustomer is compared instead of IsCustomer because with -1 ms left the customer is
      // known although the time has run out.
      expect(auth).toMatchObject({ HoldsCustomer: true, BearerToken: 'stored' });
    },
  );

  it('is not lost to a request that is faster than the start', async () => {
    const auth = start();
    backend.stored.set('quendoAuthData', customer);
    // Content is called before the start on purpose. It must wait for the stored sign-in to be
    // read and accepted, otherwise it would begin a sign-in as nobody over the customer.
    await settled(Promise.all([content(), auth.SingInFromStorage()]));
    expect(backend.sent()).toEqual(['like/GetNewLikes stored', 'news/GetNewNews stored']);
  });
});

it.each([
  ['an anonymous guest, whose likes have to survive', 'Anonymous', 0, []],
  ['a customer who is refused, whose data must not reach the next guest', 'Customer', 1, ['token']],
] as const)('replaces %s, after the time has run out', async (_, mode, clearings, renewal) => {
  const auth = start(true);
  backend.answers['token'] = refusal(400);
  const refused = vi.fn();
  auth.ObserveCustomerRefused.subscribe(refused);
  expiry = () => after(60);
  await settled(mode === 'Customer' ? auth.SignInCustomer('a', 'b') : auth.SignInAnonymous());
  await vi.advanceTimersByTimeAsync(3600_000);
  expiry = () => farAway;
  backend.sent();

  // Three requests at once must share one renewal or sign-in, so each entry request appears a
  // single time in the expected list. An anonymous guest has no tokens renewed and simply signs in
  // again, and content waits for that. For a customer the content leaves first without a token,
  // then the renewal is refused and an anonymous sign-in follows.
  await settled(Promise.all([content(), content(), content()]));
  expect(auth.BearerToken).toBe('anonymous2');
  const entry = [...renewal, 'account/SignInAnonymous'];
  const isSignedIn = mode === 'Anonymous';
  // Content does not wait for a customer's tokens.
  const news = Array(3).fill(isSignedIn ? 'news/GetNewNews anonymous2' : 'news/GetNewNews');
  expect(backend.sent()).toEqual(isSignedIn ? [...entry, ...news] : [...news, ...entry]);
  expect([cleared, refused.mock.calls.length]).toEqual([clearings, clearings]);
});

it.each([
  ['as somebody new', {}, 'nobody2'],
  ['as whom the guest has become in another tab', { nobody: false, bearerToken: 'mia' }, 'mia'],
])('goes on %s when the backend takes the sign-in back', async (_, changes, token) => {
  const auth = start();
  await settled(auth.SignInNobody());
  const stored = backend.stored.get('quendoAuthData') as object;
  backend.stored.set('quendoAuthData', { ...stored, ...changes });
  // Only the token "nobody1" is refused. When the store still holds it, a new sign-in is needed
  // and brings "nobody2". When another tab has stored "mia" meanwhile, that sign-in is adopted and
  // no further one is made.
  const isInForce = ({ headers }: Request) =>
    headers?.['Authorization'] === 'Bearer nobody1' ? refusal(401) : reply({});
  backend.answers['news/GetNewNews'] = backend.answers['like/GetNewLikes'] = isInForce;

  expect(await settled(content())).toMatchObject({ OK: true });
  expect(auth.BearerToken).toBe(token);
});

it('does not replace a customer who signs in at the same moment in another tab', async () => {
  await settled(start().SignInCustomer('mia@brivola.test', 'right'));
  // The reference is kept because the next start() replaces the backend. SignInNobody is called
  // before the values are copied, so the customer appears in the store while that sign-in is
  // already running. Its result must then give way to the stored customer and not be written over
  // it.
  const ofMia = backend.stored;
  const other = start();
  const entering = other.SignInNobody();
  ofMia.forEach((value, key) => backend.stored.set(key, value));

  expect(await settled(entering)).toBe(true);
  expect(other.IsCustomer).toBe(true);
  expect(backend.stored.get('quendoAuthData')).toMatchObject({ bearerToken: 'customer1' });
});

it('forgets a customer who has signed out in another tab', async () => {
  const auth = start();
  await settled(auth.SignInCustomer('mia@brivola.test', 'right'));
  const stored = backend.stored.get('quendoAuthData') as object;
  const other = { ...stored, nobody: true, userName: 'Nobody', bearerToken: 'other' };
  backend.stored.set('quendoAuthData', other);
  backend.answers['news/GetNewNews'] = refusal(401);

  await settled(content());
  expect(auth.BearerToken).toBe('other');
  expect(cleared).toBe(1);
  // The sign-in of the other tab is adopted and left as it is, even though this backend refuses
  // the news. Writing a fresh one here would replace the sign-in the other tab is using.
  expect(backend.stored.get('quendoAuthData')).toEqual(other);
});

// The outcome only tells how the backend took the sign-out. In each row the token, the stored
// sign-in and the guest's data go from this device regardless, and the data is cleared exactly
// once. In the last row 7200 s exceed the 3600 s of the sign-in, so there is nothing left to end
// at the backend and the lost answer does not matter.
it.each([
  ['confirmed', true, 0, reply({}), true],
  ['refused', true, 0, refusal(500), false],
  ['unanswered', true, 0, lost, 'no answer'],
  ['offline', false, 0, lost, 'no internet'],
  ['after the time has run out', true, 7200, lost, true],
])('a sign-out clears the data of the guest: %s', async (_, online, wait, answer, outcome) => {
  const auth = start();
  expiry = () => after(3600);
  await settled(auth.SignInCustomer('mia@brivola.test', 'right'));
  backend.answers['token'] = refusal(400);
  await vi.advanceTimersByTimeAsync(wait * 1000);
  backend.network.isOnline = online;
  backend.answers['account/logout'] = answer;

  expect(await settled(auth.SignOut())).toBe(outcome);
  expect(auth.BearerToken).toBe('');
  expect(backend.stored.has('quendoAuthData')).toBe(false);
  expect(cleared).toBe(1);
});

it('lets overlapping sign-ins follow each other', async () => {
  const auth = start();
  await settled(
    Promise.all([
      auth.SignInAnonymousOrNobodyIfNeed(),
      auth.SignInCustomer('mia@brivola.test', 'right'),
      auth.SignInAnonymousOrNobodyIfNeed(),
    ]),
  );
  // The calls run one after the other. The customer's sign-in finds nobody in force and ends that
  // first, and the third call then finds an active sign-in and must leave the customer in place.
  expect(backend.sent().slice(0, 3)).toEqual([
    'account/SignInNobody',
    'account/logout nobody1',
    'account/SignInCustomer',
  ]);
  expect(auth.IsCustomer).toBe(true);
});

it('renews the tokens shortly before they run out', async () => {
  const auth = start();
  expiry = () => after(3600);
  await settled(auth.SignInNobody());
  backend.answers['token'] = refusal(500);
  // The sign-in lasts 60 minutes, so at 55.5 minutes 4.5 are left and one renewal has been tried.
  // Its failure with 500 leaves the old token in use, since it is still valid.
  await vi.advanceTimersByTimeAsync(55.5 * 60_000);
  expect(backend.sent()).toEqual(['account/SignInNobody', 'token']);
  expect(auth.BearerToken).toBe('nobody1');

  const tokens = { access_token: 'renewed', refresh_token: 'next', provider: 'Quendo' };
  backend.answers['token'] = {
    ok: true,
    body: { ...tokens, token_type: 'bearer', expires_utc: farAway, user_name: '' },
  };
  await vi.advanceTimersByTimeAsync(24 * 3600_000);
  // The earlier sent() has taken the first, failed attempt off the list, so this counts the ones
  // after it. The second attempt brings an expiry in 2099, and no other follows for the rest of
  // the 24 hours.
  expect(backend.requests.filter(({ uri }) => uri === 'token')).toHaveLength(1);
  expect(String(backend.requests[0].body)).toBe(
    'grant_type=refresh_token&client_id=Quendo&client_fingerprint=&access_token=nobody1&refresh_token=refresh',
  );
  expect(auth).toMatchObject({ BearerToken: 'renewed', IsNobody: true, UserName: 'Nobody' });
});

describe('while tokens are renewed', () => {
  let inForce: string;
  let renewals: number;

  beforeEach(() => {
    renewals = 0;
    const turns = new Lock();
    // Stands in for the browser's lock that tabs share: turns are run one after another by a
    // single Lock, whatever name is asked for. Without it two tabs could send the same refresh
    // token at once, and the second would be refused.
    const locks = { request: (_: string, turn: () => Promise<void>) => turns.run(turn) };
    // It has to be configurable, or afterEach could not delete it and the lock would remain for
    // later tests.
    Object.defineProperty(navigator, 'locks', { configurable: true, value: locks });
  });
  afterEach(() => Reflect.deleteProperty(navigator, 'locks'));

  /** A customer whose old token is void from the moment the backend is asked for a new one. */
  async function signInCustomer() {
    const auth = start();
    await settled(auth.SignInCustomer('mia@brivola.test', 'right'));
    inForce = 'renewed';
    const tokens = { access_token: inForce, refresh_token: 'next', provider: 'Quendo' };
    const body = { ...tokens, token_type: 'bearer', expires_utc: farAway, user_name: 'Mia' };
    // Grants new tokens once, and only for a form that contains "customer1". The counter stands
    // last in the condition, so a form with another token does not use up the one renewal. A
    // second request with the old token gets 400, which would end the sign-in and show up as a
    // clearing.
    backend.answers['token'] = ({ body: form }) =>
      String(form).includes('customer1') && !renewals++ ? { ok: true, body } : refusal(400);
    backend.answers['order/Pay'] = backend.answers['like/GetNewLikes'] = ({ headers }) =>
      headers?.['Authorization'] === 'Bearer ' + inForce ? reply({}) : refusal(401);
    backend.sent();
    cleared = 0;
    return auth;
  }
  // This empties the whole list, not just the orders, so a test can ask for it only once.
  const orders = () => backend.sent().filter((request) => request.startsWith('order'));

  it('a request waits, and one that was under way is repeated once', async () => {
    const auth = await signInCustomer();
    const early = order();
    const renewal = auth.RefreshToken();
    await vi.advanceTimersByTimeAsync(5);
    const replies = await settled(Promise.all([early, order(), renewal]));
    expect(replies).toMatchObject([{ OK: true }, { OK: true }, true]);
    // The early order goes out with the old token, is refused and repeated after the renewal. The
    // one placed during the renewal waits and is sent a single time, which makes three.
    expect(orders()).toEqual(['order/Pay customer1', 'order/Pay renewed', 'order/Pay renewed']);
  });

  it('content that the backend gives only to a sign-in comes after the renewal', async () => {
    const auth = await signInCustomer();
    backend.answers['news/GetNewNews'] = backend.answers['order/Pay'];
    // Once the token is forgotten, the first request leaves without one. The backend refuses it,
    // and that refusal is what makes content wait for the renewal after all.
    auth.forget(auth.BearerToken);
    expect(await settled(content())).toMatchObject({ OK: true });
    expect(backend.sent()).toEqual(['news/GetNewNews', 'token', 'news/GetNewNews renewed']);
  });

  it.each([
    ['renew the tokens once', undefined, { IsCustomer: true, BearerToken: 'renewed' }, 0],
    ['go on as nobody when the sign-in has ended', refusal(400), { IsNobody: true }, 1],
  ])('tabs that wake at once %s', async (_, answer, outcome, clearings) => {
    const auth = await signInCustomer();
    backend.answers['token'] = answer ?? backend.answers['token'];
    const other = openTab();
    await settled(Promise.all([order(), other.SingInFromStorage()]));
    expect(backend.sent().filter((request) => request === 'token')).toHaveLength(1);
    expect([auth, other]).toMatchObject([outcome, outcome]);
    // The count covers only the first tab, so 1 means that this tab has cleared its data once,
    // although both tabs have learnt of the ended sign-in.
    expect(cleared).toBe(clearings);
  });

  it('the next tab waits until new tokens are stored, and finds them without being told', async () => {
    const auth = await signInCustomer();
    // The copy never receives the new tokens, so this tab can find them only in the database.
    // Following first makes it hold "customer1" like the other tab.
    const other = openTab(new Map(backend.stored));
    await settled(other.followOtherTab());
    const { put } = backend.database;
    backend.database.put = async (...record) => {
      await CoreUtils.wait(2000);
      return put(...record);
    };
    const renewals = Promise.all([auth.RefreshToken(), other.RefreshToken()]);
    await vi.advanceTimersByTimeAsync(500);
    // At 500 ms the first tab already uses its new token, but its record takes 2 s to be written
    // and the turn is not given up until then. If it were, the second tab would find no record,
    // send the old token again and be refused.
    expect([auth.BearerToken, other.BearerToken]).toEqual(['renewed', 'customer1']);
    await vi.advanceTimersByTimeAsync(2000);
    expect(await settled(renewals)).toEqual([true, true]);
    expect([other.BearerToken, cleared]).toEqual(['renewed', 0]);
    expect(backend.sent().filter((request) => request === 'token')).toHaveLength(1);

    await settled(auth.SignOut());
    expect(backend.database.records.size).toBe(0);
  });

  it('a database that never answers does not keep the tabs from their tokens', async () => {
    const auth = await signInCustomer();
    const other = openTab();
    await settled(other.followOtherTab());
    // These promises never settle, so waiting for them without a limit would hold the shared lock
    // for good. The first tab has to be finished within 9 s, and the second, which must wait for
    // its turn, within about 25 s.
    backend.database.get = backend.database.put = () => new Promise(() => undefined);
    const renewals = Promise.all([auth.RefreshToken(), other.RefreshToken()]);
    await vi.advanceTimersByTimeAsync(9000);
    expect(auth.BearerToken).toBe('renewed');
    await vi.advanceTimersByTimeAsync(16_000);
    expect(await settled(renewals)).toEqual([true, true]);
    expect(other.BearerToken).toBe('renewed');
  });

  it('a tab that has heard of the tokens before their session renews them for all', async () => {
    const auth = await signInCustomer();
    const other = openTab();
    const session = backend.stored.get('quendoAuthSession');
    // Values reach a tab one by one, so it may see the tokens while the session is still a
    // different one. The loop plays this through: first an id that does not fit, then the true
    // session, with the tab following after each.
    for (const heard of [{ id: -1 }, session]) {
      backend.stored.set('quendoAuthSession', heard);
      await settled(other.followOtherTab());
    }
    await settled(other.RefreshToken());
    await settled(auth.followOtherTab());
    expect([auth.BearerToken, cleared]).toEqual(['renewed', 0]);
  });

  it.each([
    ['in another tab', () => openTab().ClearData()],
    ['in this tab', () => void backend.server.Auth.SignOut()],
  ])('a customer who signs out %s stays signed out', async (_, signOut) => {
    const auth = await signInCustomer();
    const tokens = backend.answers['token'];
    backend.answers['token'] = (request) => {
      // The sign-out happens while the backend is answering the renewal, so the new tokens arrive
      // for somebody who has left. They must be dropped and not stored, or the customer would be
      // signed in again.
      signOut();
      return typeof tokens === 'function' ? tokens(request) : tokens;
    };
    await settled(auth.RefreshToken());
    expect([auth.BearerToken, cleared]).toEqual(['', 1]);
    expect(backend.stored.has('quendoAuthData')).toBe(false);
  });

  it.each([
    ['has ended', () => (backend.answers['token'] = refusal(400))],
    [
      'is by now that of a namesake',
      () => {
        const stored = backend.stored.get('quendoAuthData') as object;
        backend.stored.set('quendoAuthData', { ...stored, bearerToken: inForce });
        // The stored token is one the backend would accept and the name is the same, so only the
        // session id reveals another sign-in. An order begun in the first session must not be paid
        // in the second.
        backend.stored.set('quendoAuthSession', { id: 2 });
      },
    ],
  ])('an order is not repeated when the sign-in %s', async (_, elsewhere) => {
    await signInCustomer();
    elsewhere();
    expect(await settled(order())).toMatchObject({ OK: false });
    expect(orders()).toEqual(['order/Pay customer1']);
  });

  it.each([
    [refusal(401), 2],
    [refusal(500), 1],
    [lost, 1],
  ])('an order answered with %o goes out %i times', async (answer, times) => {
    await signInCustomer();
    // The first token stays valid here, so the result depends on the order's own answer. A 401
    // says that the order was not taken and allows one repetition. After a 500 or a lost answer it
    // is open whether the order was carried out, and a second one might be paid twice.
    inForce = 'customer1';
    backend.answers['order/Pay'] = answer;
    await settled(order());
    expect(orders()).toHaveLength(times);
  });
});

it('serves a customer whose device is hours ahead', async () => {
  const auth = start();
  // Seen from the device, the sign-in ended two hours before it began. It must still be used,
  // since only the backend can tell that the token is good.
  expiry = () => after(-7200);
  backend.answers['order/Pay'] = reply({});
  await settled(auth.SignInCustomer('mia@brivola.test', 'right'));
  expect(await settled(order())).toMatchObject({ OK: true });
  expect(backend.sent().at(-1)).toBe('order/Pay customer1');
  expect([auth.IsCustomer, cleared]).toEqual([true, 0]);
});

it('sends nothing of a customer whose time has run out', async () => {
  const auth = start(true);
  const { User } = backend.server;
  backend.answers['account/GetUserInfo3'] = reply({ fname: 'Mia' });
  expiry = () => after(30);
  await settled(auth.SignInCustomer('mia@brivola.test', 'right'));
  await vi.advanceTimersByTimeAsync(3600_000);
  expiry = () => farAway;
  backend.sent();

  const name = { fname: 'Mira', name: 'Berg', bday_ymd: 0, gender: 1 };
  const address = () => settled(User.SetCustomerMainAddress({ city: 'Singen' }));
  backend.answers['token'] = lost;
  expect(await settled(User.SaveUserInfo(name))).toBe('The sign-in has ended.');
  expect(await address()).toBe('The sign-in has ended.');
  // Two changes were attempted but only one renewal was sent: shortly after a failure the next
  // call fails at once. Neither the name nor the address has left the device, and the customer is
  // still held because a lost answer is no refusal.
  expect(backend.sent()).toEqual(['token']);
  expect(auth.HoldsCustomer).toBe(true);

  // After 10 s a renewal is tried again, and this time the backend refuses it. That ends the
  // sign-in, so the following call meets a guest and fails with "no customer".
  await vi.advanceTimersByTimeAsync(10_000);
  backend.answers['token'] = refusal(400);
  expect(await address()).toBe('The sign-in has ended.');
  expect(await address()).toBe('no customer');
  expect(backend.sent()).toEqual(['token', 'account/SignInAnonymous']);
});

it.each([
  ['answers 500', refusal(500)],
  ['is silent', lost],
  ['sends a page for maintenance', { ...reply({}), body: {} }],
])('lets a customer order as a guest when the backend %s for long', async (_, answer) => {
  const auth = start();
  const refused = vi.fn();
  auth.ObserveCustomerRefused.subscribe(refused);
  expiry = () => after(30);
  await settled(auth.SignInCustomer('mia@brivola.test', 'right'));
  await vi.advanceTimersByTimeAsync(3600_000);
  expiry = () => farAway;
  backend.answers['token'] = answer;
  const { User } = backend.server;
  // The parameter counts seconds and hides the function of the same name within this helper.
  const tryToOrder = async (after: number) => {
    await vi.advanceTimersByTimeAsync(after * 1000);
    return settled(order());
  };

  // Who only looks around stays signed in, however long it lasts.
  for (let minute = 0; minute < 30; minute++) {
    await settled(Promise.all([content(), User.GetUserInfo(true).catch(() => undefined)]));
    await vi.advanceTimersByTimeAsync(60_000);
  }
  const enterAsNobody = backend.answers['account/SignInNobody'];
  // The four attempts come at roughly 0, 40, 61 and 66 s after the first. The customer is kept at
  // 40 s. At 61 s the sign-in as nobody is refused, so the customer must stay rather than be lost
  // with nothing in exchange. At 66 s the change succeeds, but that order still fails, so that the
  // guest learns of it before ordering again.
  expect(await tryToOrder(0)).toBe('The sign-in has ended.');
  expect(await tryToOrder(40)).toBe('The sign-in has ended.');
  backend.answers['account/SignInNobody'] = refusal(500);
  expect(await tryToOrder(20)).toBe('The sign-in has ended.');
  expect([auth.HoldsCustomer, cleared, refused.mock.calls.length]).toEqual([true, 0, 0]);

  backend.answers['account/SignInNobody'] = enterAsNobody;
  expect(await tryToOrder(5)).toBe('The sign-in has ended.');
  expect([auth.IsNobody, cleared, refused.mock.calls.length]).toEqual([true, 1, 1]);
  expect(await tryToOrder(5)).toMatchObject({ OK: true });
});

it('drops a personal reply that arrives after the sign-out', async () => {
  const auth = start();
  await settled(auth.SignInCustomer('mia@brivola.test', 'right'));
  // The comma runs ClearData before the reply is handed over, so the answer belongs to a guest who
  // is gone by the time it arrives.
  backend.answers['like/SetLike'] = () => (auth.ClearData(), reply({ likes: [] }));
  const { Api } = backend.server;
  const liked = Api.RequestService(PlainReply, 'like/SetLike', {}, { scope: 'personal' });
  expect(await settled(liked)).toBe('The sign-in has ended.');
});

it('clears what the device holds when no sign-in is stored, but only at the start', async () => {
  const auth = start();
  await settled(auth.SingInFromStorage());
  await settled(auth.SingInFromStorage());
  expect(cleared).toBe(1);
});

it.each([0, 3600])('lets an anonymous guest sign in as the same guest after %i s', async (wait) => {
  const auth = start(true);
  expiry = () => after(30);
  await settled(auth.SignInAnonymous());
  await vi.advanceTimersByTimeAsync(wait * 1000);
  const clearings: unknown[] = [];
  // The events themselves are recorded because the shared counter leaves out those with
  // isSameGuest. Becoming a customer keeps the guest's identity even when the 30 s have long run
  // out, while the sign-out ends it.
  auth.ObserveClearUserData.subscribe((clearing) => clearings.push(clearing));
  await settled(auth.SignInCustomer('mia@brivola.test', 'right'));
  await settled(auth.SignOut());
  expect(clearings).toEqual([{ isSameGuest: true }, { isSameGuest: false }]);
});

it('keeps a customer signed in whose record cannot be loaded yet', async () => {
  const auth = start();
  backend.answers['account/GetUserInfo3'] = refusal(500);
  expect(await settled(auth.SignInCustomer('mia@brivola.test', 'right'))).toBe(true);
  expect(auth.IsCustomer).toBe(true);
});

it.each([
  [true, 1],
  [false, 0],
])('deletes an account, confirmed: %s', async (success, clearings) => {
  const auth = start();
  await settled(auth.SignInCustomer('mia@brivola.test', 'right'));
  // The reply counts as answered in both rows, so only the success field decides whether the data
  // is cleared and the customer signed out.
  backend.answers['account/AnonymizeCustomer'] = reply({ success });
  expect(await settled(auth.AnonymizeCustomer())).toMatchObject({ success });
  expect(cleared).toBe(clearings);
  expect(auth.IsCustomer).toBe(!success);
});

it('registers with the token of an anonymous guest only', async () => {
  const auth = start(true);
  backend.answers['account/RegisterCustomer'] = reply({ success: true });
  await settled(auth.SignInNobody());
  expect(await settled(auth.RegisterCustomer('mia@brivola.test', 'new', []))).toBe(true);
  await settled(auth.SignInAnonymous());
  await settled(auth.RegisterCustomer('mia@brivola.test', 'new', []));
  // A sign-in as nobody has a token too, but it is left out of the registration. The second token
  // is "anonymous2" because the sign-in as nobody took number 1.
  expect(backend.sent().filter((request) => request.includes('Register'))).toEqual([
    'account/RegisterCustomer',
    'account/RegisterCustomer anonymous2',
  ]);
});

describe('a sign-in at another provider', () => {
  const text = (changes = {}) => {
    const values = {
      provider: 'Google',
      access_token: 'google',
      refresh_token: 'refresh',
      registered: 'true',
      issued_utc: '2026-01-15T12:00:00',
      expires_utc: farAway,
      user_name: 'Mia',
      ...changes,
    };
    const pairs = Object.entries(values).map(([name, value]) => `${name}=${value}`);
    // Adds a name that is not known and a pair with two equals signs. Both must be passed over,
    // whereas the same flaw in a needed value, as in user_name "a=b", makes the whole text
    // invalid.
    return btoa(pairs.join('&') + '&other=1&a=b=c');
  };

  beforeEach(() => {
    sessionStorage.clear();
    // A plain object takes the place of location, so assigning href merely stores the text and the
    // page does not navigate away.
    vi.stubGlobal('location', { protocol: 'https:', host: 'brivola.test', href: '' });
    vi.stubGlobal('history', { state: null, replaceState: vi.fn() });
  });
  afterEach(() => vi.unstubAllGlobals());

  it.each([
    ['complete', text(), true],
    ['without a date', text({ issued_utc: '' }), false],
    ['from an unknown provider', text({ provider: 'google' }), false],
    ['with two signs in a pair', text({ user_name: 'a=b' }), false],
    ['not encoded', 'provider=Google', false],
  ])('%s', (_, encoded, okay) => {
    expect(new ExternLoginData(encoded).IsOkay).toBe(okay);
  });

  it('counts only when this browser has asked for it', async () => {
    const auth = start();
    const back = 'https://brivola.test/?table=7&extern_login=' + text();
    location.href = back;
    expect(await settled(auth.ExternLoginCallback(new ExternLoginData(text())))).toBe(false);
    expect(auth.IsActive).toBe(false);

    // Nor when the guest has come back without an answer.
    await settled(auth.ExternLoginRedirect('Google'));
    // The pageshow event tells that the guest is back on the page. It withdraws the request made
    // before, so the same data that would have been accepted is refused.
    window.dispatchEvent(new Event('pageshow'));
    expect(await settled(auth.ExternLoginCallback(new ExternLoginData(text())))).toBe(false);

    await settled(auth.ExternLoginRedirect('Google'));
    expect(location.href).toContain(
      'api/account/ExternalLogin?provider=Google&response_type=token&client_id=Quendo' +
        '&client_fingerprint=&redirect_uri=https%3A%2F%2Fbrivola.test%2F',
    );
    // The redirect has overwritten href, so the return address is set again. Afterwards the
    // sign-in data must be gone from the address while table=7 stays, or a reload or a copied
    // address would carry the tokens.
    location.href = back;
    expect(await settled(auth.ExternLoginCallback(new ExternLoginData(text())))).toBe(true);
    expect(auth).toMatchObject({ IsCustomer: true, BearerToken: 'google', Provider: 'Google' });
    expect(String(vi.mocked(history.replaceState).mock.lastCall![2])).toBe(
      'https://brivola.test/?table=7',
    );
  });
});
