/*
 * Plays the server side of a push hub over WebSocket. A device first negotiates over HTTP, which
 * stores a connection under a fresh token; it then opens its line with that token, and the socket
 * is bound to the stored connection. Calls arriving on the line are recorded and answered from a
 * scripted result or by the method in the map, while events travel the other way. A lost line
 * leaves the connection stored for a while, so that the device can come back. Requests and lines
 * alike must carry a known token and its key.
 */
import type { IncomingMessage } from 'node:http';
import type { Duplex } from 'node:stream';
import { setTimeout as wait } from 'node:timers/promises';
import { WebSocketServer, type WebSocket } from 'ws';
import { filled, integer, listOf, record, Refusal } from './check.ts';
import { sendJson, type Exchange } from './exchange.ts';
import { randomToken } from './sign-ins.ts';

/** A guest's device at the hub. */
export interface HubConnection {
  id: string;
  location: number;
  /** Missing while the device is disconnected. */
  socket?: WebSocket;
}

/** Answers a call from a device; an error reaches the device as such. */
export type HubMethod = (connection: HubConnection, ...args: unknown[]) => unknown;

interface HubCall {
  /** Milliseconds since 1970. */
  at: number;
  connection: string;
  method: string;
  args: unknown[];
}

/** Result or error. */
type HubAnswer = { R: unknown } | { E: string };

interface ScriptedResult {
  method: string;
  /**
   * Counted down by each matching call; the entry goes when the count reaches exactly 0.
   */
  times: number;
  delay?: number;
  /**
   * Left undefined together with the error, the real method runs.
   */
  result?: unknown;
  error?: string;
}

/** Milliseconds after which a device that lost its line is forgotten. */
const awayLimit = 30_000;

const call = record({ H: filled, M: filled, A: listOf((value) => value), I: integer });

/** The push hub "qdc": devices call its methods and listen to its events. */
export class Hub {
  readonly methods = new Map<string, HubMethod>();
  /**
   * Keyed by the connection token from the query, not by the id inside the connection.
   */
  readonly connections = new Map<string, HubConnection>();
  readonly calls: HubCall[] = [];
  readonly scripted: ScriptedResult[] = [];
  /** What each token was given out for. */
  readonly tokens = new Map<string, { location: number; key: string }>();
  /** How many of the next connections are refused; until then no lost line comes back either. */
  refusals = 0;
  private readonly server = new WebSocketServer({ noServer: true });
  /**
   * Shared by all connections, so no two messages of this hub carry the same number.
   */
  private messageCount = 0;

  send(receiver: HubConnection, event: string, ...args: unknown[]): void {
    this.push(receiver, { M: [{ H: 'qdc', M: event, A: args }] });
  }

  /** Cuts the line without a word, as a lost network does. */
  drop({ socket }: HubConnection): void {
    // Ends the socket without a closing handshake. Its close event still fires, so the connection
    // stays known and the device may reconnect.
    socket?.terminate();
  }

  close(): void {
    this.connections.forEach((connection) => this.drop(connection));
    this.connections.clear();
  }

  /** The requests around the line itself. */
  answer({ request, response, url }: Exchange): void {
    // Phones and most shops are served from elsewhere.
    response.setHeader('Access-Control-Allow-Origin', request.headers.origin ?? '*');
    // Browsers reject the wildcard origin on requests with credentials, which is why the caller's
    // own origin is echoed when there is one.
    response.setHeader('Access-Control-Allow-Credentials', 'true');
    const { location } = this.permission(url);
    switch (url.pathname) {
      case '/signalr/negotiate':
        return sendJson(response, this.open(location));
      case '/signalr/start':
        // Called only for its refusal when the token is unknown.
        this.connectionOf(url);
        return sendJson(response, { Response: 'started' });
      case '/signalr/ping':
        return sendJson(response, { Response: 'pong' });
      case '/signalr/abort':
        // The entry is deleted at once; the timer that the close event starts later finds nothing
        // left to forget.
        this.connectionOf(url).socket?.close();
        this.connections.delete(tokenOf(url));
        return sendJson(response, {});
      default:
        throw new Refusal(404, 'The hub has no such address');
    }
  }

  private open(location: number): object {
    if (this.refusals > 0) {
      this.refusals--;
      throw new Refusal(503, 'The hub takes no connection', 0);
    }
    const token = randomToken();
    const id = randomToken();
    // No socket yet: the device is known from here on, but events to it go nowhere until its line
    // is accepted.
    this.connections.set(token, { id, location });
    return {
      Url: '/signalr',
      ConnectionToken: token,
      ConnectionId: id,
      KeepAliveTimeout: 20,
      DisconnectTimeout: awayLimit / 1000,
      ConnectionTimeout: 110,
      TryWebSockets: true,
      ProtocolVersion: '2.1',
      TransportConnectTimeout: 5,
      LongPollDelay: 0,
    };
  }

  /** Takes the line that a device opens. */
  accept(request: IncomingMessage, socket: Duplex, head: Buffer): void {
    const url = new URL(request.url ?? '/', 'http://hub');
    // Turned away without lowering the count, which only negotiations use up.
    if (this.refusals > 0 && url.pathname.endsWith('/reconnect')) {
      socket.end('HTTP/1.1 503 Service Unavailable\r\n\r\n');
      return;
    }
    let connection: HubConnection;
    // An upgrade has no response object to report through, so a refusal is caught here and written
    // to the raw socket.
    try {
      this.permission(url);
      connection = this.connectionOf(url);
    } catch (error) {
      console.error(`${url.pathname}: ${(error as Error).message}`);
      socket.end('HTTP/1.1 403 Forbidden\r\n\r\n');
      return;
    }
    this.server.handleUpgrade(request, socket, head, (line) => {
      connection.socket = line;
      // Half of the 20 seconds that negotiation announces as the keep-alive timeout, so a quiet
      // line is not taken for a dead one.
      const keepAlive = setInterval(() => line.send('{}'), 10_000);
      line.on('close', () => {
        clearInterval(keepAlive);
        // After a reconnect the old line may close late. It must not then clear the newer socket
        // that took its place.
        if (connection.socket === line) {
          connection.socket = undefined;
          setTimeout(() => this.forget(tokenOf(url)), awayLimit).unref();
        }
      });
      line.on('message', (message) => {
        this.reply(connection, line, String(message)).catch((error) => {
          console.error(`${message}: ${error.message}`);
          line.close(1007);
        });
      });
      this.push(connection, url.pathname.endsWith('/connect') ? { S: 1, M: [] } : { M: [] });
    });
  }

  /**
   * Looks again for a socket when the timer fires, because a device that has reconnected by then
   * must be kept.
   */
  private forget(token: string): void {
    if (!this.connections.get(token)?.socket) {
      this.connections.delete(token);
    }
  }

  private async reply(connection: HubConnection, line: WebSocket, message: string): Promise<void> {
    const { M: method, A: args, I: id } = call(JSON.parse(message), 'The call');
    // Recorded before anything is answered, so scripted and failing calls are listed too.
    this.calls.push({ at: Date.now(), connection: connection.id, method, args });
    const { delay, result, error } = this.takeScript(method) ?? {};
    // An error wins over a result. Null counts as a scripted result and gives { R: null }; with
    // neither, this is false and the method is asked.
    const scripted = error === undefined ? result !== undefined && { R: result } : { E: error };
    // With a delay alone the call is carried out at once, and only its answer is late.
    const answer = scripted || this.ask(method, connection, args);
    // Turned into text before the delay, so later changes to the returned objects don't show in
    // the answer. The id goes back as a string: 3 becomes "3".
    const text = JSON.stringify({ I: String(id), ...answer });
    if (delay) {
      await wait(delay);
    }
    line.send(text);
  }

  private takeScript(method: string): ScriptedResult | undefined {
    // The first entry for the method wins. With times 2, the first call leaves 1 and the second
    // reaches 0 and removes it. Without a match the index is -1, and reading there gives
    // undefined.
    const index = this.scripted.findIndex((script) => script.method === method);
    const script = this.scripted[index];
    if (script && --script.times === 0) {
      this.scripted.splice(index, 1);
    }
    return script;
  }

  private ask(name: string, connection: HubConnection, args: unknown[]): HubAnswer {
    try {
      const method = this.methods.get(name);
      if (!method) {
        throw new Error('There is no such method');
      }
      // The value isn't awaited, so a method must return its result directly; a promise would be
      // serialised as an empty object.
      return { R: method(connection, ...args) };
    } catch (error) {
      const { message } = error as Error;
      console.error(`Hub method ${name}: ${message}`);
      return { E: message };
    }
  }

  private push({ socket }: HubConnection, message: object): void {
    // Without a socket the argument isn't evaluated either, so the message is dropped and the
    // count stays.
    socket?.send(JSON.stringify({ C: `d-${++this.messageCount}`, ...message }));
  }

  private permission({ searchParams: query }: URL) {
    const permission = this.tokens.get(query.get('a') ?? '');
    if (query.get('v') !== '1' || !permission || permission.key !== query.get('k')) {
      throw new Refusal(403, 'The token was not given out for this key');
    }
    return permission;
  }

  private connectionOf(url: URL): HubConnection {
    const connection = this.connections.get(tokenOf(url));
    if (!connection) {
      throw new Refusal(400, 'There is no such connection');
    }
    return connection;
  }
}

const tokenOf = ({ searchParams }: URL) => searchParams.get('connectionToken') ?? '';
