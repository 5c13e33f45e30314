/// <reference types="node" />
import { spawn, type ChildProcess } from 'node:child_process';
import { once } from 'node:events';
import { WebSocket } from 'ws';
import { AppEnvironmentConfig } from '../../settings/app-environment-config';
import { ProductType } from '../core/enumerations';
import type { QuendoServer } from './quendo-server';
import { QuendoServerSoket } from './quendo-server-soket';

const host = '127.0.0.1';
/**
 * The process id spreads parallel runs over the ports 20000 to 29999: process 34567 gets 20000 +
 * 4567 = 24567.
 */
const port = 20000 + (process.pid % 10000);
const home = `http://${host}:${port}/`;
/**
 * Copied at load time because the tests overwrite both settings; `beforeEach` puts the product
 * type back and `afterAll` the addresses.
 */
const { HubAddresses, producttype } = AppEnvironmentConfig;
let platform: ChildProcess;

async function post(path: string, body: object) {
  const reply = await fetch(home + path, { method: 'POST', body: JSON.stringify(body) });
  expect(reply.ok).toBe(true);
  return reply.json();
}

/**
 * Arranges what the hub does: `result` or `error` answers a call of `method`, `event` is sent to
 * the app, and `drop` cuts the line. An answer must be arranged before the matching `Send`, which
 * does not wait for one.
 */
const order = (body: object) => post('control/tables', body);

async function devices(): Promise<{ location: number; isOpen: boolean }[]> {
  const reply = await fetch(home + 'control/tables');
  return (await reply.json()).connections;
}

/** The app's side of the hub; `answers` replace what the backend would say. */
function setUp(answers: Record<string, () => unknown> = {}, values = new Map<string, unknown>()) {
  const asked: string[] = [];
  const error = vi.fn();
  const server = {
    coreCOMService: {
      environment: {
        valueStorage: {
          // Two calls of `setUp` that are given the same map share their storage, which is how a
          // test plays a restart of the app.
          get: async (_: number, key: string) => values.get(key),
          set: async (_: number, key: string, value: unknown) => void values.set(key, value),
        },
      },
    },
    coreLogService: { error, debug: vi.fn() },
    Api: {
      RequestData: async (_tag: string, _type: unknown, path: string, body: object) => {
        asked.push(path);
        // A canned answer is a function that runs once per request, so it can return a value, a
        // promise that stays open or a rejected one. Paths without one go to the platform process.
        return answers[path] ? answers[path]() : (await post(`api/${path}`, body)).data;
      },
    },
  };
  const socket = new QuendoServerSoket(server as unknown as QuendoServer);
  const events: string[] = [];
  // Subscribed before any `Connect`, since a Subject does not repeat earlier events to those who
  // come later.
  socket.ObserveOpend.subscribe(() => events.push('opened'));
  socket.ObserveReconnecting.subscribe(() => events.push('reconnecting'));
  socket.ObserveClosed.subscribe(() => events.push('closed'));
  return { socket, events, asked, error, values };
}

/** A browser reports a line given up early as an event, not as a failure of the whole page. */
class BrowserSocket extends WebSocket {
  constructor(address: string) {
    super(address);
    // An emitter in Node throws when an `error` event has no listener, so this empty one keeps a
    // socket closed during its handshake from failing the run.
    this.on('error', () => undefined);
  }
}

describe('QuendoServerSoket', () => {
  beforeAll(async () => {
    const options = ['--quiet', '--host', host, '--port', String(port)];
    platform = spawn('node', ['platform/main.ts', ...options], { stdio: ['ignore', 'pipe', 2] });
    // The first output counts as the sign that the platform is up. That is why its stdout is
    // piped, while its stderr goes straight to that of the test run.
    await once(platform.stdout!, 'data');
    // The simulated browser's own one stumbles over its events.
    vi.stubGlobal('WebSocket', BrowserSocket);
  });

  beforeEach(async () => {
    await post('control/reset', {});
    // The platform's address has to be in the settings, or `GetURLsFromServer` would filter it out
    // and no test could connect.
    Object.assign(AppEnvironmentConfig, { HubAddresses: [home], producttype });
  });

  afterAll(() => {
    platform.kill();
    AppEnvironmentConfig.HubAddresses = HubAddresses;
  });

  it('calls the hub and hears its events', async () => {
    const { socket, events } = setUp();
    const heard = vi.fn();
    // There is no proxy yet, so `On` merely remembers the handler and `BindTo` attaches it during
    // `Connect`.
    socket.On('TableChanged', heard);
    await socket.Connect(4711);
    expect(socket.Status).toBe(1);

    await order({ method: 'GetStatus', result: { has_pos_connection: true } });
    expect(await socket.Send('GetStatus', 1)).toEqual({ has_pos_connection: true });
    await order({ method: 'GetStatus', error: 'The till is off' });
    await expect(socket.Send('GetStatus')).rejects.toThrow('The till is off');

    await order({ event: 'TableChanged', args: [2, 'basket'] });
    await vi.waitFor(() => expect(heard).toHaveBeenCalledExactlyOnceWith(2, 'basket'));

    await socket.Disconnect();
    expect(socket.Status).toBe(4);
    // The app's own stop is heard as well, because `Disconnect` stops the connection before
    // `Unbind` takes the `.app` handlers off.
    expect(events).toEqual(['opened', 'closed']);
    await expect(socket.Send('GetStatus')).rejects.toThrow('not connected');
  });

  it('counts as reconnecting from the moment at which the line is cut', async () => {
    const { socket, events, error } = setUp();
    await socket.Connect(4711);
    const seen: unknown[] = [];
    // Takes a snapshot at the moment the lost line is logged. The client still reports "connected"
    // then, and `Status` gives 2 because the socket is no longer open. The events are copied, as
    // the array goes on growing.
    error.mockImplementation(() => seen.push([socket.Status, [...events]]));
    await order({ drop: true });
    await vi.waitFor(() => expect(seen[0]).toEqual([2, ['opened']]));
    await socket.Disconnect();
  });

  it('fails at once when the hub greets with null', async () => {
    // The token is fetched with `fetch` and still arrives; what reads as `null` is the hub's
    // greeting. The parser from `BindTo` turns it into `{}`, without which `Connect` would hang
    // instead of failing.
    const greeting = vi.spyOn(XMLHttpRequest.prototype, 'responseText', 'get');
    greeting.mockReturnValue('null');
    onTestFinished(() => greeting.mockRestore());
    await expect(setUp().socket.Connect(4711)).rejects.toThrow();
  });

  it('says goodbye to the hub, and leaves no failure uncaught when that is out of reach', async () => {
    const { socket } = setUp();
    await socket.Connect(4711);
    await socket.Disconnect();
    // `Disconnect` does not wait until the hub has heard the goodbye, hence the polling.
    await vi.waitFor(async () => expect(await devices()).toEqual([]));

    await socket.Connect(4711);
    const failure = Promise.reject(new TypeError('Failed to fetch'));
    const caught = vi.spyOn(failure, 'catch');
    // The replacement may only start after `Connect`, which needs the real `fetch` for its token.
    // It ends before the expectation, so a failure there does not spoil later tests.
    const online = fetch;
    vi.stubGlobal('fetch', () => failure);
    await socket.Disconnect();
    vi.stubGlobal('fetch', online);
    expect(caught).toHaveBeenCalled();
  });

  it('keeps its handlers over a stop, a lost line and a change of location', async () => {
    const { socket, events } = setUp();
    const heard = vi.fn();
    socket.On('TableChanged', heard);
    await socket.Connect(4711);

    // With `false` the connection and its data stay, so the next `Connect` to 4711 takes the short
    // way through `BindTo`, which only renews the record and the query string.
    await socket.Disconnect(false);
    expect(socket.Connection.location).toBe(4711);
    await socket.Connect(4711);
    await order({ event: 'TableChanged', args: ['after a stop'] });
    await vi.waitFor(() => expect(heard).toHaveBeenCalledExactlyOnceWith('after a stop'));

    // Emptied in place, because the subscriptions made in `setUp` push to this very array.
    events.length = 0;
    await order({ drop: true });
    // The client waits a second before it tries again, which is as long as `waitFor` waits by
    // default; hence the longer limit.
    await vi.waitFor(() => expect(events).toContain('reconnecting'), 3000);
    // Whether the client got its line back or gave up does not matter here: the `Connect` below
    // has to work after both.
    await vi.waitFor(() => expect(socket.Status).not.toBe(2), 3000);
    await socket.Connect(4711);

    events.length = 0;
    await socket.Connect(4712);
    // No "closed" appears: for a new location `Unbind` detaches the `.app` handlers first and
    // stops the old connection afterwards.
    expect(events).toEqual(['opened']);
    await vi.waitFor(async () =>
      expect((await devices()).filter(({ isOpen }) => isOpen)).toMatchObject([{ location: 4712 }]),
    );
    socket.Off('TableChanged', heard);
    socket.On('TableChanged', (text) => heard(`new: ${text}`));
    await order({ event: 'TableChanged', args: ['elsewhere'] });
    await vi.waitFor(() => expect(heard).toHaveBeenLastCalledWith('new: elsewhere'));
    // One call came after the stop and one just now. Had `Off` left the old handler attached, it
    // would have been called with the plain "elsewhere" too, making three.
    expect(heard).toHaveBeenCalledTimes(2);
    await socket.Disconnect();
  });

  it('asks where the hub is once, and again when it has moved', async () => {
    // The entry for 4712 has to survive when the address of 4711 is added beside it.
    const values = new Map<string, unknown>([['sockedUrl', { 4712: 'http://other/' }]]);
    const first = setUp({}, values);
    await first.socket.Connect(4711);
    await first.socket.Disconnect();
    expect(values.get('sockedUrl')).toEqual({ 4711: home, 4712: 'http://other/' });

    const restarted = setUp({}, values);
    await restarted.socket.Connect(4711);
    await restarted.socket.Disconnect();
    expect(restarted.asked).toEqual(['socket/GetToken']);

    // The token request still succeeds, as it does not go to this address, so it is the start of
    // the connection that fails. `Connect` then forgets the endpoint, and the second attempt asks
    // for the present one.
    values.set('sockedUrl', { 4711: `http://${host}:1/` });
    const moved = setUp({}, values);
    await expect(moved.socket.Connect(4711)).rejects.toThrow();
    await moved.socket.Connect(4711);
    expect(values.get('sockedUrl')).toEqual({ 4711: home });
    await moved.socket.Disconnect();
  });

  it.each([
    ['http://a.hub.example/', false],
    ['https://hub.example/', false],
    ['https://a.b.hub.example/', false],
    ['https://a.hub.example:8443/', false],
    ['https://a.hub.example.evil.example/', false],
    ['https://a.hub.example?x=/', false],
    ['https://a.hub.example', true],
    ['https://a.hub.example/tables', true],
  ])('takes %s as an address of the hub: %s', async (url, isTaken) => {
    // The star becomes `[\w-]+`, which matches one label without dots. So "a.hub.example" passes,
    // while "a.b.hub.example" has one label too many and "hub.example" one too few. After the host
    // only a slash or the end may follow, which rules out a port, a query or a longer host name.
    AppEnvironmentConfig.HubAddresses = ['https://*.hub.example/'];
    const { socket, asked, error } = setUp({
      'socket/GetURLs': () => ({ urls: [url] }),
      'socket/GetToken': () => ({ token: '' }),
    });
    await expect(socket.Connect(4711)).rejects.toThrow('no connection possible');
    // `Connect` fails for every address here, so the request for a token is what tells a taken
    // address from a rejected one.
    expect(asked.includes('socket/GetToken')).toBe(isTaken);
    expect(error.mock.calls.some(([, text]) => /wrong url/.test(text))).toBe(!isTaken);
  });

  it('can be stopped while it waits for a token, which then opens nothing', async () => {
    let give!: (reply: object) => void;
    const token = new Promise((resolve) => (give = resolve));
    const { socket, asked } = setUp({ 'socket/GetToken': () => token });
    // The expectation is attached before the stop, so that the rejection finds a handler when it
    // comes.
    const connecting = expect(socket.Connect(4711)).rejects.toThrow('stopped');
    await vi.waitFor(() => expect(asked).toContain('socket/GetToken'));
    // No connection exists yet, so `Disconnect` itself fails, but only after it has ended the
    // waiting `Connect`.
    await expect(socket.Disconnect()).rejects.toThrow('not connected');
    await connecting;
    give({ token: 'late' });
    await token;
    // Leaves time for a connection to open if the late token were still used.
    await new Promise((resolve) => setTimeout(resolve, 50));
    expect(socket.Connection.location).toBeNaN();
  });

  it('needs a location and a product that has tables', async () => {
    const { socket, asked } = setUp();
    await expect(socket.Connect(0)).rejects.toThrow('no connection possible');
    expect(asked).toEqual([]);
    // The product is checked in `BindTo`, after the token has been fetched, so this attempt gets
    // further than the one with location 0.
    AppEnvironmentConfig.producttype = ProductType.sot;
    await expect(socket.Connect(4711)).rejects.toThrow('does not support the push hub');
    await expect(socket.Disconnect()).rejects.toThrow();
  });

  it('takes a failed synchronisation as none', async () => {
    const { socket } = setUp({ 'socket/SyncConnection': () => Promise.reject(new Error('lost')) });
    expect(await socket.SyncConnectionWithServer()).toBe(false);
    // A location's payment is asked for separately and does not depend on the synchronisation that
    // failed.
    expect(await socket.HasPaymentOnServer(4711)).toBe(true);
  });
});
