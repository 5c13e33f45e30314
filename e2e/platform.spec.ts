/*
 * Holds the test platform to the behaviour that the app and the other tests build on. Several
 * tests prepare records, customers or scripted answers through the `platform` fixture, post with
 * `ask` and compare the data or the refusal. Tokens, external sign-in and the control channel are
 * addressed directly, since there the status, a header or the origin matters. The last two tests
 * leave the running server aside and look at the start command and at the caching rules in the
 * docs.
 */
import { spawn } from 'node:child_process';
import { readFileSync } from 'node:fs';
import { extname } from 'node:path';
import { text } from 'node:stream/consumers';
import type { APIRequestContext } from '@playwright/test';
import { WebSocket } from 'ws';
import { cacheControl, filesBelow } from '../platform/product-files.ts';
import { expect, test } from './fixtures/test.ts';

/**
 * A moment before all records used here, so a request with it gets everything. Tests spread it and
 * change or add single members.
 */
const everything = { changes_since_ymd: 19000101, changes_since_hms: 0 };
const browser = { client_id: 'Quendo', client_fingerprint: '' };
const emma = { ...browser, mail: 'emma@brivola.example', password: 'lecker123' };

/** Posts like the app and gives the data, or the status and code of a refusal. */
async function ask(request: APIRequestContext, path: string, data?: object, token?: string) {
  // Without a token the header is left out altogether, which is how the test of a missing sign-in
  // gets its 401.
  const headers = token === undefined ? undefined : { Authorization: `Bearer ${token}` };
  const reply = await request.post(`/api/${path}`, { data, headers });
  // The body is read before the status is looked at, so refusals have to be JSON as well.
  const body = await reply.json();
  return reply.ok() ? body.data : { refused: reply.status(), code: body.code };
}

test('sends what changed at or after the given second', async ({ platform, request }) => {
  // The three times are 10:14:59, 10:15:00 and 10:15:01, one second either side of the limit asked
  // for below. Record 2 lies exactly on it and must be sent; a strict comparison would lose it.
  const stamped = (id: number, hms: number) => ({
    id,
    change_at_ymd: 20240115,
    change_at_hms: hms,
  });
  await platform.records(0, [stamped(1, 101459), stamped(2, 101500), stamped(3, 101501)], {
    replace: true,
  });

  const since = { changes_since_ymd: 20240115, changes_since_hms: 101500 };
  const { news, request_at_ymd } = await ask(request, 'news/GetNewNews', since);

  expect(news.map(({ id }: { id: number }) => id)).toEqual([2, 3]);
  expect(request_at_ymd).toBeGreaterThan(20240115);
});

test('names the products that have left a range', async ({ platform, request }) => {
  // The two numbers differ on purpose: record 1 has product 901, so the answer below shows that
  // departed products are named by `product_id`, not by `id`.
  const product = (id: number) => ({ id, product_id: id + 900 });
  // Joins the customer number and the range that the request names separately.
  const key = '4711_Z';
  await platform.records(17, [product(1), product(2)], { key });
  // Replacing the records leaves product 2 alone, which makes product 1 one that was there and has
  // gone.
  await platform.records(17, [product(2)], { key, replace: true });

  const range = { ...everything, tes_cus_nr: 4711, sortiment: 'Z' };
  expect(await ask(request, 'menu/GetNewProducts4', range)).toMatchObject({
    products: [product(2)],
    productsNotInSortiment: [901],
  });
});

// Each row departs from a proper request in one respect. The client differs from the accepted one
// only in its first letter, so case counts there. `as const` keeps the rows as tuples, so that
// each member has its own type in the loop.
for (const [what, path, body, refused] of [
  ['a missing member', 'news/GetNewNews', { changes_since_ymd: 19000101 }, 400],
  ['a text for a number', 'news/GetNewNews', { ...everything, changes_since_hms: '0' }, 400],
  ['an unknown member', 'news/GetNewNews', { ...everything, changes_since: 0 }, 400],
  ['another client', 'account/SignInNobody', { client_id: 'quendo' }, 400],
  ['a rating out of range', 'feedback/AddFeedback', { rating: 60 }, 400],
  ['an unknown path', 'news/GetNews', everything, 404],
  ['orders without a sign-in', 'webshop/GetOrderHistory', everything, 401],
] as const) {
  test(`refuses ${what}`, async ({ platform, request }) => {
    expect(await ask(request, path, body)).toMatchObject({ refused });
    // A refused request is recorded too, once, with its body and status. Tests can therefore see
    // what the app sent even when it was turned away.
    expect(await platform.requests(path)).toMatchObject([{ body, status: refused }]);
  });
}

test('keeps likes per customer and forgets them with the account', async ({
  platform,
  request,
}) => {
  await platform.customer('mika@example.org', 'geheim12');
  // The account was made with a small m, so signing in must not depend on the case of the address.
  const mika = { ...browser, mail: 'Mika@example.org', password: 'geheim12' };
  const { access_token: hers } = await ask(request, 'account/SignInCustomer', emma);
  const { access_token: his } = await ask(request, 'account/SignInCustomer', mika);
  const like = { content_type: 4, content_id: 4720 };

  await ask(request, 'like/SetLike', { ...like, like: true }, his);
  const { likes } = await ask(request, 'like/GetNewLikes', everything, his);
  const { likes: others } = await ask(request, 'like/GetNewLikes', everything, hers);
  expect(likes).toMatchObject([{ ...like, deleted: false }]);
  // Only this like must be absent, as Emma may have others of her own.
  expect(others).not.toContainEqual(expect.objectContaining(like));

  await ask(request, 'account/AnonymizeCustomer', {}, his);
  // The token ends with the account, although nobody signed out.
  expect(await ask(request, 'like/GetNewLikes', everything, his)).toMatchObject({ refused: 401 });
  // The same address comes back as a new account. Its empty list shows that likes were really
  // dropped and not merely hidden until the address returned.
  await platform.customer('mika@example.org', 'geheim12');
  const { access_token: again } = await ask(request, 'account/SignInCustomer', mika);
  expect(await ask(request, 'like/GetNewLikes', everything, again)).toMatchObject({ likes: [] });
});

test('lets a new customer in once the address is confirmed', async ({
  page,
  request,
  platform,
}) => {
  const guest = { ...browser, mail: 'gast@example.org', password: 'geheim12' };
  const registration = { ...guest, language: 'de', terms: [] };
  expect(await ask(request, 'account/RegisterCustomer', registration)).toEqual({ success: true });
  // A second registration is answered with a success of false, not with an error status, so `ask`
  // passes it on as data.
  expect(await ask(request, 'account/RegisterCustomer', registration)).toEqual({ success: false });
  // The password is right here, so 104 stands for the unconfirmed address. After the confirmation,
  // another password gives 102.
  expect(await ask(request, 'account/SignInCustomer', guest)).toMatchObject({ code: 104 });

  await page.goto(`${platform.address}mail/`);
  await page.getByRole('link', { name: 'Bitte bestätige Deine Adresse' }).click();

  expect(await ask(request, 'account/SignInCustomer', { ...guest, password: '' })).toMatchObject({
    code: 102,
  });
  expect(await ask(request, 'account/SignInCustomer', guest)).toMatchObject({ provider: 'Quendo' });
});

test('gives new tokens for old ones, once', async ({ request }) => {
  const { access_token, refresh_token } = await ask(request, 'account/SignInCustomer', emma);
  // The renewal needs both old tokens and goes as a form to `/token`, outside `/api/`, so `ask`
  // cannot send it.
  const form = { ...browser, grant_type: 'refresh_token', access_token, refresh_token };

  const renewed = await (await request.post('/token', { form })).json();

  expect(renewed).toMatchObject({ token_type: 'bearer', user_name: 'Emma Lindner' });
  // The old access token stops working as soon as the new one is given out, not when it would have
  // run out.
  expect(await ask(request, 'account/GetUserInfo3', undefined, access_token)).toMatchObject({
    refused: 401,
  });
  expect(await ask(request, 'account/GetUserInfo3', undefined, renewed.access_token)).toMatchObject(
    { fname: 'Emma' },
  );
  // The very form that worked above fails the second time, so a pair of tokens can be exchanged
  // only once.
  expect((await request.post('/token', { form })).ok()).toBe(false);
});

test('sends the tokens of an external sign-in only to the app', async ({ request, platform }) => {
  // Hides the outer `ask` within this test. Without `maxRedirects: 0` the request would follow the
  // redirect, and its `location` header could not be examined.
  const ask = (redirect_uri: string) =>
    request.get('/api/account/ExternalLogin', {
      params: {
        ...browser,
        provider: 'Google',
        response_type: 'token',
        agreed: '',
        redirect_uri,
      },
      maxRedirects: 0,
    });
  expect((await ask('http://elsewhere.example/')).status()).toBe(400);
  expect((await ask(platform.address)).headers()['location']).toContain('?extern_login=');
});

test('pages of another origin can neither steer nor end it', async ({ platform, request }) => {
  const own = new URL(platform.address).origin;
  const strange = 'http://elsewhere.example';
  const steer = async (origin: string) =>
    (await request.post('/control/tokens', { headers: { origin }, data: {} })).status();
  const connect = (path: string, origin: string) =>
    new Promise((resolve) => {
      const line = new WebSocket(own.replace('http', 'ws') + path, { origin });
      line.on('error', () => resolve('refused'));
      // Closes the line once it is open, so that no connection outlives the test.
      line.on('open', () => resolve('open')).on('open', () => line.close());
    });
  // The checks that follow also show that the server still answers after this odd path.
  expect(await connect('//', strange)).toBe('refused');
  expect(await connect('/control/device', strange)).toBe('refused');
  expect(await connect('/control/device', own)).toBe('open');
  // Both calls send the same body and differ only in their origin, so that alone decides between
  // 403 and 200.
  expect([await steer(strange), await steer(own)]).toEqual([403, 200]);
  // A link or an image can cause a GET from any page, so a reset must not react to one.
  expect((await request.get('/control/reset')).status()).toBe(405);
});

test('answers as scripted, then as usual', async ({ platform, request }) => {
  const path = 'settings/GetNewSettings';
  // Scripted answers are used up in the order given: two errors, one dropped connection, then the
  // usual reply.
  await platform.answer(path, { status: 500, times: 2 });
  await platform.answer(path, { drop: true });
  const statuses = [];
  for (let turn = 0; turn < 4; turn++) {
    // A dropped connection makes the request throw. The catch turns that into undefined, which
    // keeps its place in the list of statuses.
    const reply = await request.post(`/api/${path}`, { data: everything }).catch(() => undefined);
    statuses.push(reply?.status());
  }
  expect(statuses).toEqual([500, 500, undefined, 200]);
});

test('a start on a taken port names the way out before it builds', async ({ platform }) => {
  const { hostname } = new URL(platform.address);
  const start = spawn('node', ['tools/run.mjs', 'start', 'sot', '--host', hostname]);
  // Both streams are read at once, so neither can fill up and stall the child. They end when it
  // does, and an empty output shows that it stopped before reporting any build step.
  const [output, errors] = await Promise.all([text(start.stdout), text(start.stderr)]);
  expect(output).toBe('');
  expect(errors).toMatch(/^Another program uses port 8000 .* End it/);
});

test('browsers keep the same files by the docs’ web server as here', async () => {
  const docs = readFileSync('docs/webshop.md', 'utf8');
  // Collects each pattern with its header value from the docs, whether or not the pattern is in
  // quotes.
  const rules = [...docs.matchAll(/location ~ "?(.+?)"? {\s+add_header Cache-Control "(.+)"/g)];
  // The first rule that fits wins, as nginx does with its regular expression locations, so their
  // order in the docs counts. A file that fits none gets `no-cache`.
  const byDocs = (path: string) =>
    rules.find(([, pattern]) => new RegExp(pattern).test(`/${path}`))?.[2] ?? 'no-cache';
  const files = (await filesBelow('webshop')).filter((path) => extname(path));
  // Keeps the path beside its header, so a failed comparison names the file concerned.
  const kept = (header: (path: string) => string) => files.map((path) => [path, header(path)]);

  expect(kept(byDocs)).toEqual(kept((path) => cacheControl(`/webshop/${path}`)));
  const isKeptForGood = (path: string) => byDocs(path).includes('immutable');
  // Files outside `assets/` that are not kept for good must be exactly these four. A new one fails
  // the test until someone has decided how long browsers may keep it.
  const others = files.filter((path) => !path.startsWith('assets/') && !isKeptForGood(path)).sort();
  expect(others).toEqual(['3rdpartylicenses.txt', 'bridge.js', 'index.html', 'manifest.json']);
});
