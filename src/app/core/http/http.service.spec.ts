/*
 * Tests HttpService with the real service but a stubbed fetch and a fake ErrorNotice, so what goes
 * out, what comes back and when the guest is told can all be checked without a network. The mocks
 * and the product type are shared by the whole file and are put back around each test. Refusals
 * lead to a health check that runs on after the reply has been handed over, while network failures
 * lead to a delayed notice; the tests therefore wait or move fake timers before they count
 * notices.
 */
import { TestBed } from '@angular/core/testing';
import { AppEnvironmentConfig } from '../../../settings/app-environment-config';
import { ProductType } from '../enumerations';
import { ErrorNotice } from './error-notice';
import { HttpService, type Request } from './http.service';

const backend = AppEnvironmentConfig.QuendoServer.BaseURI;
const order: Request = { baseURI: backend, uri: 'api/checkout/Order', method: 'POST' };
/**
 * HttpService recognises the backend by how baseURI ends. Here the path and query are part of
 * baseURI, so a failed picture leads to neither a health check nor a notice.
 */
const picture: Request = { baseURI: backend + 'image?file=1', uri: '', method: 'GET' };

/**
 * Showing the notice also marks it as open, as the contract of ErrorNotice demands. Without that,
 * two failures in a row would show it twice.
 */
const notice = { isOpen: false, show: vi.fn(() => (notice.isOpen = true)) };
const network = vi.fn<typeof fetch>();
let service: HttpService;

/**
 * Request is imported as a type only, so this builds the browser's own Request from the arguments
 * fetch was given. That gives headers and body in the form in which they would be sent.
 */
const sent = (call = 0) => new Request(...(network.mock.calls[call] as [string, RequestInit]));
const refusal = (status: number, body: unknown = '') =>
  new Response(typeof body === 'string' ? body : JSON.stringify(body), {
    status,
    statusText: 'Refused',
  });

beforeEach(() => {
  // The mock lives as long as the file, so replies and calls left by the previous test have to go
  // first.
  vi.stubGlobal('fetch', network.mockReset());
  notice.isOpen = false;
  notice.show.mockClear();
  TestBed.configureTestingModule({ providers: [{ provide: ErrorNotice, useValue: notice }] });
  service = TestBed.inject(HttpService);
});

afterEach(() => {
  // The product type is a static field that outlives the TestBed, so a kiosk test would otherwise
  // turn the following tests into kiosk tests.
  AppEnvironmentConfig.producttype = ProductType.app;
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
  vi.useRealTimers();
});

it('sends an object as JSON and form fields as a form, with the version of the app', async () => {
  // Two requests follow, and the body of a Response can be read only once, so each call gets a new
  // one.
  network.mockImplementation(
    async () => new Response('{"data":1}', { headers: { 'X-Kind': 'a' } }),
  );

  const reply = await service.Request({ ...order, body: { tip: 2 }, params: { v: 1 } });
  // URLSearchParams pass through unchanged and without a Content-Type from the service; the
  // browser adds the form type itself. An object would get application/json.
  await service.Request({ ...order, body: service.UrlencodedParams({ token: 'a b&c' }) });

  expect(reply).toMatchObject({ ok: true, code: 200, qd_error_code: 0, body: { data: 1 } });
  expect(reply.headers).toMatchObject({ 'x-kind': 'a' });
  expect(sent().url).toBe(backend + 'api/checkout/Order?v=1');
  // Headers list their names in lower case, hence qd-version here although the service sets
  // QD-Version.
  expect(Object.fromEntries(sent().headers)).toEqual({
    'content-type': 'application/json',
    'qd-version': '1.5.0915',
  });
  expect(await sent().json()).toEqual({ tip: 2 });
  expect(await sent(1).text()).toBe('token=a+b%26c');
  expect(sent(1).headers.get('content-type')).toContain('application/x-www-form-urlencoded');
});

it('keeps the version a caller has set', async () => {
  network.mockResolvedValue(new Response());
  await service.Request({ ...order, headers: { 'QD-Version': '2' } });
  expect(sent().headers.get('QD-Version')).toBe('2');
});

// Each row gives the reply, then the expected qd_error_code, code, codeText and status, then the
// number of requests. A numeric code in the body, such as 102, replaces the HTTP status 401 and
// needs no health check. Without one, qd_error_code becomes 100 and a second request asks for the
// health. Markup under status 200 counts as a refusal with code 422, while status stays 200.
it.each([
  ['with a code', refusal(401, { code: 102, status: 'Wrong' }), [102, 102, 'Wrong', 401], 1],
  ['without a body', refusal(500), [100, 500, 'Refused', 500], 2],
  ['with markup', refusal(502, '<html>'), [100, 502, 'Refused', 502], 2],
  [
    'that is no reply of the backend',
    new Response('<html>'),
    [100, 422, 'Unprocessable Entity', 200],
    2,
  ],
])('a refusal %s', async (_, reply, [qd_error_code, code, codeText, status], requests) => {
  // The first answer is the refusal; the second one serves the health check, whose ok reply leads
  // to no notice.
  network.mockResolvedValueOnce(reply).mockResolvedValue(new Response('{}'));
  expect(await service.Request(order)).toMatchObject({
    ok: false,
    qd_error_code,
    code,
    codeText,
    status,
  });
  // The health check calls fetch before Request returns its record, so the count is already final
  // here.
  expect(network).toHaveBeenCalledTimes(requests);
});

const notLive = { portalConnectorHealth: { liveStatus: false } };
// The last column is the number of notices after two failed requests at once. A notice needs a
// failed health check that reports liveStatus false, and a product other than a kiosk.
it.each([
  ['not live', order, ProductType.app, notLive, 1],
  ['live', order, ProductType.app, { portalConnectorHealth: { liveStatus: true } }, 0],
  ['not live, in a kiosk', order, ProductType.sot, notLive, 0],
  ['not asked for a picture', picture, ProductType.app, notLive, 0],
  ['not asked in silence', { ...order, withoutNotice: true }, ProductType.app, notLive, 0],
])('after a failure the backend is %s', async (_, request, product, health, notices) => {
  AppEnvironmentConfig.producttype = product;
  network.mockImplementation(async () => refusal(503, health));
  await Promise.all([service.Request(request), service.Request(request)]);
  // Two requests with two health checks make four calls. The kiosk checks too and only keeps the
  // notice back, whereas the picture and the silent request, being other objects than order, stay
  // at two.
  await vi.waitFor(() => expect(network).toHaveBeenCalledTimes(request === order ? 4 : 2));
  // The last calls have only been made by now; one turn of the event loop lets their bodies be
  // read and a notice appear.
  await new Promise((resolve) => setTimeout(resolve));
  expect(notice.show).toHaveBeenCalledTimes(notices);
});

it.each([
  ['a request', order, ProductType.app, true, 1],
  ['a request of a kiosk', order, ProductType.sot, true, 0],
  ['a request of a device that loses its network', order, ProductType.app, false, 0],
  [
    'a request whose caller tells the guest',
    { ...order, withoutNotice: true },
    ProductType.app,
    true,
    0,
  ],
  ['a picture', picture, ProductType.app, true, 0],
])('without an answer to %s', async (_, request, product, isOnline, notices) => {
  vi.useFakeTimers();
  AppEnvironmentConfig.producttype = product;
  const failure = new TypeError('Failed to fetch');
  network.mockRejectedValue(failure);
  // The very error of fetch must reach the caller, whether or not a notice follows. The second
  // failure falls into the same waiting time and must not add a second notice.
  await expect(service.Request(request)).rejects.toBe(failure);
  await expect(service.Request(request)).rejects.toBe(failure);
  if (!isOnline) {
    // The event arrives within the 500 milliseconds the service waits, so its question whether the
    // device stays online is settled with no before the timer can say yes.
    window.dispatchEvent(new Event('offline'));
  }
  await vi.advanceTimersByTimeAsync(500);
  expect(notice.show).toHaveBeenCalledTimes(notices);
});

// The limit of 60 seconds runs from the last piece, not from the start. A piece at 50 seconds
// moves the end to 110, so the request is still alive at 100 seconds and fails 10 seconds later.
it('gives up a silent connection, not a slow one', async () => {
  vi.useFakeTimers();
  let piece: (text: string) => void;
  network.mockImplementation(async (_address, { signal } = {}) => {
    const body = new ReadableStream({
      start(output) {
        piece = (text) => output.enqueue(new TextEncoder().encode(text));
        // A real fetch breaks off the body when its signal aborts. The stub has to do this itself,
        // or the pending read would never end.
        signal!.addEventListener('abort', () => output.error(signal!.reason));
      },
    });
    return new Response(body);
  });
  const outcome = vi.fn();
  // Not awaited, because the request fails only once the timers below have moved on.
  service.Request(order).catch(outcome);

  await vi.advanceTimersByTimeAsync(50_000);
  piece!('{"data":');
  await vi.advanceTimersByTimeAsync(50_000);
  expect(outcome).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(10_000);
  expect(outcome).toHaveBeenCalledOnce();
  // The notice waits another 500 milliseconds after the failure, in case the device reports being
  // offline.
  await vi.advanceTimersByTimeAsync(500);
  expect(notice.show).toHaveBeenCalledOnce();
});
