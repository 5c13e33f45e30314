/*
 * Runs a WebSocket server that plays the point of sale for kiosks, and a handler that steers it
 * and reports on it. Each connection gets a `Till`, which receives the frames and calls back into
 * the bridge to send, to check an order, to number it and to learn the pace. These callbacks read
 * the bridge's fields when called, so steering also affects kiosks that are already connected.
 * Received frames are kept for the report until `reset`.
 */
import { once } from 'node:events';
import type { AddressInfo } from 'node:net';
import { WebSocketServer, type WebSocket } from 'ws';
import { between, integer, listOf, optional, record, Refusal, text, yesOrNo } from '../check.ts';
import { sendJson, type Handler } from '../exchange.ts';
import type { Platform } from '../platform.ts';
import { checkOrder } from './orders.ts';
import { Till } from './till.ts';

export const usualBridgePort = 50100;

/**
 * Listed before it is handled; `refused` is added to the same object afterwards if handling
 * throws.
 */
export interface ReceivedFrame {
  /** Milliseconds since 1970. */
  at: number;
  text: string;
  /** Why the bridge did not take it. */
  refused?: string;
}

/**
 * Every member is optional, and a setting left out keeps its value.
 */
const steering = record({
  running: optional(yesOrNo),
  port: optional(between(0, 65535)),
  automatic: optional(yesOrNo),
  pace: optional(between(0, 60_000)),
  location: optional(integer),
  send: optional(listOf(text)),
});

/**
 * The program between a kiosk and its point of sale. It stands on the kiosk's own machine, whatever
 * host the rest of the platform has, and outlasts a reset of the company.
 */
export class Bridge {
  /** 0 before the first start. A restart uses the same port. */
  port = 0;
  frames: ReceivedFrame[] = [];

  /**
   * A function rather than a platform, so each use gets the current one even after a reset has
   * replaced it.
   */
  private readonly platform: () => Platform;
  private readonly tills = new Map<WebSocket, Till>();
  private server?: WebSocketServer;
  /**
   * The starting values from here to `orderNo` are repeated in `reset`; change both together.
   */
  private isAutomatic = true;
  private pace = 3000;
  private location?: number;
  /**
   * Counted up before use, so the first order gets 815. All kiosks share the count.
   */
  private orderNo = 814;

  constructor(platform: () => Platform) {
    this.platform = platform;
  }

  /** Port 0 takes a free one. */
  async start(port = this.port): Promise<void> {
    // Frees the port first, as a restart usually wants the same one.
    await this.stop();
    const server = new WebSocketServer({ host: '127.0.0.1', port });
    // Rejects if the port is taken; `this.server` then stays unset and the bridge counts as
    // stopped.
    await once(server, 'listening');
    server.on('connection', (socket) => this.accept(socket));
    this.server = server;
    // Asks the server, because with port 0 the system has chosen the number. Keeping it gives the
    // next start the same port.
    this.port = (server.address() as AddressInfo).port;
  }

  async stop(): Promise<void> {
    const { server } = this;
    this.server = undefined;
    // Closing the server does not end open connections but waits for them, so without this `stop`
    // would hang while a kiosk is connected.
    this.tills.forEach((_, socket) => socket.terminate());
    await new Promise((resolve) => (server ? server.close(resolve) : resolve(undefined)));
  }

  /**
   * Leaves the server, its port and the connected kiosks alone.
   */
  reset(): void {
    this.frames = [];
    this.isAutomatic = true;
    this.pace = 3000;
    this.location = undefined;
    this.orderNo = 814;
  }

  readonly steer: Handler = async ({ request, response, body }) => {
    if (request.method === 'POST') {
      const { running, port, automatic, pace, location, send = [] } = steering(body, 'The body');
      this.isAutomatic = automatic ?? this.isAutomatic;
      this.pace = pace ?? this.pace;
      this.location = location ?? this.location;
      if (running !== undefined) {
        await (running ? this.start(port) : this.stop());
      }
      // Comes after the settings, which therefore stay in force even when this refuses.
      if (send.length && !this.tills.size) {
        throw new Refusal(409, 'No kiosk is connected');
      }
      send.forEach((frame) => this.tills.forEach((till) => till.send(frame)));
    }
    const { port, frames } = this;
    sendJson(response, { running: !!this.server, port, kiosks: this.tills.size, frames });
  };

  /** An order does not name its location: unless steered, it is that of the kiosk started last. */
  private get kioskLocation(): number {
    // Takes the latest request for kiosk settings, whose body names the location; 4711 applies
    // when there has been none.
    const start = this.platform().requests.findLast(({ path }) => path === 'sot/GetNewSettings');
    return (
      this.location ?? (start?.body as { tes_cus_nr?: number } | undefined)?.tes_cus_nr ?? 4711
    );
  }

  private accept(socket: WebSocket): void {
    const till = new Till({
      send: (frame) => socket.send(frame),
      checkOrder: (payload) => checkOrder(payload, this.platform().content, this.kioskLocation),
      nextOrderNo: () => ++this.orderNo,
      // Undefined while the automatic mode is off, which a pace of 0 is not.
      pace: () => (this.isAutomatic ? this.pace : undefined),
    });
    this.tills.set(socket, till);
    // An 'error' event without a listener would end the process. Terminating leads to 'close',
    // which ends the till and drops it.
    socket.on('error', () => socket.terminate());
    socket.on('close', () => {
      till.end();
      this.tills.delete(socket);
    });
    socket.on('message', (data, isBinary) => {
      const frame: ReceivedFrame = { at: Date.now(), text: String(data) };
      this.frames.push(frame);
      try {
        if (isBinary) {
          throw new Error('Frames are texts');
        }
        till.receive(frame.text);
      } catch (error) {
        // The failure stays with this frame: it is noted, and the connection remains open for the
        // next one.
        frame.refused = (error as Error).message;
        console.error(`Bridge ${frame.text.slice(0, 30)}: ${frame.refused}`);
      }
    });
  }
}
