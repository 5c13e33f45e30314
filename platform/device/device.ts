import { readFileSync } from 'node:fs';
import type { IncomingMessage } from 'node:http';
import type { Duplex } from 'node:stream';
import { WebSocketServer, type WebSocket } from 'ws';
import type { DeviceRecord } from '../../src/app/core/environment/device-bridge.ts';
import { anyRecord, filled, number, oneOf, optional, record, text, yesOrNo } from '../check.ts';
import { paymentForm, paymentWindow, playNativeDropIn } from '../checkout/payment-forms.ts';
import { sendJson, type Exchange } from '../exchange.ts';
import { filesBelow } from '../product-files.ts';
import { phoneFiles } from './phone-files.ts';
import { followPlatform } from './phone-link.ts';
import { playPhone, type PhoneCall, type PhoneOrders } from './phone.ts';

const models: Record<string, DeviceRecord> = {
  android: {
    platform: 'Android',
    manufacturer: 'Simulator',
    model: 'Phone A',
    version: '15',
    serial: 'SIM-A-0001',
    uuid: '5f2c1d7a90be4e63',
  },
  ios: {
    platform: 'iOS',
    manufacturer: 'Simulator',
    model: 'Phone B',
    version: '18.3',
    serial: 'unknown',
    uuid: '0B6E2C1F-7D54-4A90-8E13-5C2F9AB7D641',
  },
};

/** The bridge's script raises the ready event, so it runs last. */
const bridge = readFileSync(new URL('../../src/root/bridge.js', import.meta.url), 'utf8');
const server = new WebSocketServer({ noServer: true });

/**
 * The script that makes an ordinary browser a phone, in place of the page's own bridge. The phone
 * has the shipped files on board and begins with the orders.
 */
export function phoneScript(
  device: DeviceRecord,
  shipped: string[],
  orders: PhoneOrders[],
): string {
  const files = `(${phoneFiles})(${JSON.stringify(shipped)})`;
  const play = `(report) => (${playPhone})(${JSON.stringify(device)}, ${files}, report)`;
  const dropIn = `(${playNativeDropIn})(${paymentForm}, ${paymentWindow});`;
  return `${dropIn}\n(${followPlatform})(${play}, ${JSON.stringify(orders)});\n${bridge}`;
}

/** Orders that set a lasting state, as opposed to one-time events. */
const lasting = ['online', 'position', 'location', 'camera', 'pushToken', 'startLink'];

const event = optional(oneOf(true));
const steeringOrders = record({
  /** The phone to simulate from now on, for pages whose address names no device. */
  device: optional(oneOf('android', 'ios', 'none')),
  online: optional(yesOrNo),
  position: optional(record({ latitude: number, longitude: number, accuracy: optional(number) })),
  location: optional(oneOf('on', 'off', 'refused')),
  camera: optional(yesOrNo),
  pushToken: optional(filled),
  startLink: optional(filled),
  pause: event,
  resume: event,
  back: event,
  link: optional(filled),
  push: optional(
    record({
      title: text,
      body: optional(text),
      imageUrl: optional(text),
      data: optional(anyRecord),
    }),
  ),
  tap: optional(anyRecord),
  scan: optional(filled),
});

/** The simulated phones of all open pages. They are all told the same. */
export class Phones {
  /** What the app asked of its phone, oldest first. */
  private readonly calls: PhoneCall[] = [];
  private readonly pages = new Set<WebSocket>();
  private device = 'none';
  /** The lasting orders, which a reloaded page is given again. */
  private state: PhoneOrders = {};
  /** Events that came while no page was open; the next page receives them. */
  private waiting: PhoneOrders[] = [];

  /**
   * Sends the phone's script in place of the bridge; says whether the page plays a phone at all. The
   * app's router drops the query from the address, so a cookie keeps what it said.
   */
  async sendScript({ request, response, url }: Exchange): Promise<boolean> {
    const { cookie, referer } = request.headers;
    const folder = url.pathname.replace('bridge.js', '');
    const asked = new URL(referer ?? url).searchParams.get('device');
    if (asked) {
      response.setHeader('Set-Cookie', `device=${encodeURIComponent(asked)}; Path=${folder}`);
    }
    const name = asked ?? /\bdevice=(\w+)/.exec(cookie ?? '')?.[1] ?? this.device;
    if (!Object.hasOwn(models, name)) {
      return false;
    }
    const shipped = await filesBelow(`${folder}assets`);
    response
      .writeHead(200, { 'Content-Type': 'text/javascript', 'Cache-Control': 'no-store' })
      .end(phoneScript(models[name], shipped, [this.state, ...this.waiting.splice(0)]));
    return true;
  }

  /** Answers `/control/device`. */
  steer({ request, response, body }: Exchange): void {
    if (request.method === 'POST') {
      this.order(steeringOrders(body, 'The body'));
    }
    sendJson(response, { device: this.device, calls: this.calls });
  }

  /** An outside page leads back into the app. */
  comeBack(link: string): void {
    this.order({ resume: true, link } as ReturnType<typeof steeringOrders>);
  }

  connect(request: IncomingMessage, socket: Duplex, head: Buffer): void {
    server.handleUpgrade(request, socket, head, (page) => {
      this.pages.add(page);
      page.on('close', () => this.pages.delete(page));
      page.on('message', (call) => this.calls.push(JSON.parse(String(call))));
      this.waiting.splice(0).forEach((orders) => page.send(JSON.stringify(orders)));
    });
  }

  private order({ device, ...orders }: ReturnType<typeof steeringOrders>): void {
    this.device = device ?? this.device;
    const given = Object.entries(orders).filter(([, value]) => value !== undefined);
    Object.assign(this.state, Object.fromEntries(given.filter(([name]) => lasting.includes(name))));
    if (!given.length) {
      return;
    }
    if (this.pages.size) {
      this.pages.forEach((page) => page.send(JSON.stringify(orders)));
    } else {
      this.waiting.push(Object.fromEntries(given));
    }
  }
}
