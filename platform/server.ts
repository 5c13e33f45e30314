import { createServer, type IncomingMessage, type Server, type ServerResponse } from 'node:http';
import { text } from 'node:stream/consumers';
import { setTimeout as wait } from 'node:timers/promises';
import { renewTokens } from './api/account.ts';
import { Caller } from './api/endpoint.ts';
import { openInvitation } from './api/groups.ts';
import { endpoints } from './api/index.ts';
import { Bridge } from './bridge/bridge.ts';
import { Refusal } from './check.ts';
import { checkoutPages } from './checkout/pages.ts';
import { nameOf, steering, takeScripted } from './control.ts';
import {
  readBody,
  redirect,
  sendJson,
  type Exchange,
  type Handler,
  type SocketHandler,
} from './exchange.ts';
import { outsidePages } from './pages.ts';
import { Platform } from './platform.ts';
import { receiptPage } from './receipts.ts';
import { sendProductFile } from './product-files.ts';

/** Who answers, by the beginning of the address; the first that fits does. */
const routes: Record<string, Handler> = {
  ...outsidePages,
  '/receipt/': receiptPage,
  ...checkoutPages,
  '/api/health/check': ({ response }) =>
    sendJson(response, { portalConnectorHealth: { liveStatus: true } }),
  '/api/': answerApi,
  // The picture library takes a while to load, and the start should not wait for it.
  '/ImageHandler.ashx': async (exchange) => (await import('./images.ts')).sendImage(exchange),
  '/group/': openInvitation,
  '/signalr/': (exchange) => exchange.platform.hub.answer(exchange),
  // The debug screen only looks whether the push service is there.
  '/push/api/notification/': ({ response }) => sendJson(response, {}),
  '/token': (exchange) =>
    sendJson(exchange.response, renewTokens(exchange.body, new Caller(exchange))),
};

const sockets: Record<string, SocketHandler> = {
  '/control/device': ({ phones }, request, socket, head) =>
    isStranger(request) ? socket.destroy() : phones.connect(request, socket, head),
  '/signalr/connect': ({ hub }, ...line) => hub.accept(...line),
  '/signalr/reconnect': ({ hub }, ...line) => hub.accept(...line),
};

/** Serves one company of its own; several run side by side on different hosts. */
export function startPlatform(
  port: number,
  host: string,
  startPage = (query: string) => `/webshop/${query}`,
): Promise<Server & { bridge: Bridge }> {
  const home = `http://${host}:${port}/`;
  let platform = new Platform(home);
  const bridge = new Bridge(() => platform);

  async function answer(request: IncomingMessage, response: ServerResponse): Promise<void> {
    const url = new URL(`http://${request.headers.host}${request.url ?? '/'}`);
    const body = readBody(await text(request));
    const exchange = { platform, request, response, url, body, startPage };
    try {
      if (allowOtherHosts(exchange)) {
        response.writeHead(204).end();
      } else if (url.pathname.startsWith('/control/') && isStranger(request)) {
        throw new Refusal(403, 'Only pages of this platform may steer it');
      } else if (url.pathname === '/control/reset') {
        if (request.method !== 'POST') {
          throw new Refusal(405, 'Requests are posted');
        }
        platform.hub.close();
        platform = new Platform(home);
        bridge.reset();
        sendJson(response, {});
      } else if (url.pathname === '/control/bridge') {
        await bridge.steer(exchange);
      } else if (url.pathname.startsWith('/control/')) {
        await steer(exchange);
      } else {
        await answerApp(exchange);
      }
    } catch (error) {
      refuse(exchange, error);
    }
  }

  return new Promise((resolve, reject) => {
    // An idle connection that closes just as a client uses it again would look like a lost answer.
    const server = createServer({ keepAliveTimeout: 0 }, (request, response) => {
      answer(request, response).catch((error) => {
        console.error(error);
        response.writeHead(400).end();
      });
    });
    server.on('upgrade', (request, socket, head) => {
      // After an upgrade the server no longer handles socket errors, and one would end the process.
      socket.on('error', () => socket.destroy());
      const [path] = (request.url ?? '/').split('?');
      if (Object.hasOwn(sockets, path)) {
        sockets[path](platform, request, socket, head);
      } else {
        socket.destroy();
      }
    });
    server
      .once('error', reject)
      .listen(port, host, () => resolve(Object.assign(server, { bridge })));
  });
}

/**
 * A page of another origin, which a developer may have open beside the platform. Browsers name the
 * origin of all that such a page can send to change something; tools name none.
 */
function isStranger({ headers }: IncomingMessage): boolean {
  return headers.origin !== undefined && headers.origin !== `http://${headers.host}`;
}

/**
 * A shop may be served from another host than its backend. True for the browser's question whether
 * it may send a request.
 */
function allowOtherHosts({ request, response, url }: Exchange): boolean {
  if (!/^\/(api\/|token$|ImageHandler|pay\/drop-in\.)/.test(url.pathname)) {
    return false;
  }
  response.setHeader('Access-Control-Allow-Origin', '*');
  if (request.method === 'OPTIONS') {
    response.setHeader('Access-Control-Allow-Headers', 'authorization, content-type, qd-version');
    response.setHeader('Access-Control-Max-Age', 7200);
  }
  return request.method === 'OPTIONS';
}

async function steer(exchange: Exchange): Promise<void> {
  const name = exchange.url.pathname.slice('/control/'.length).split('/')[0];
  const handler = Object.hasOwn(steering, name) ? steering[name] : undefined;
  if (!handler) {
    throw new Refusal(404, `There are: reset, bridge, ${Object.keys(steering).join(', ')}`);
  }
  await handler(exchange);
}

async function answerApp(exchange: Exchange): Promise<void> {
  const { platform, request, response, url, body } = exchange;
  const path = nameOf(url.pathname);
  const logged = {
    at: Date.now(),
    method: request.method ?? '',
    path,
    query: Object.fromEntries(url.searchParams),
    headers: request.headers,
    body,
    status: 0,
  };
  platform.requests.push(logged);
  response.on('finish', () => (logged.status = response.statusCode));

  const scripted = takeScripted(platform.scripted, path);
  if (scripted?.delay) {
    await wait(scripted.delay);
  }
  if (scripted?.drop) {
    response.destroy();
  } else if (scripted?.status !== undefined || scripted?.body !== undefined) {
    const { status = 200, body: answer = '' } = scripted;
    response
      .writeHead(status, { 'Content-Type': 'application/json; charset=utf-8' })
      .end(typeof answer === 'string' ? answer : JSON.stringify(answer));
  } else {
    const route = Object.keys(routes).find((beginning) => url.pathname.startsWith(beginning));
    await (route ? routes[route] : answerPage)(exchange);
  }
}

function answerApi(exchange: Exchange): void {
  const path = nameOf(exchange.url.pathname);
  if (!Object.hasOwn(endpoints, path)) {
    throw new Refusal(404, 'There is no such request');
  }
  if (exchange.request.method !== 'POST') {
    throw new Refusal(405, 'Requests are posted');
  }
  const { dataType = path.slice(path.indexOf('/') + 1), answer } = endpoints[path];
  const data = answer(exchange.body, new Caller(exchange));
  sendJson(exchange.response, { data_type: dataType, data });
}

async function answerPage(exchange: Exchange): Promise<void> {
  const { platform, response, url, startPage } = exchange;
  if (url.pathname === '/') {
    redirect(response, startPage(url.search));
    return;
  }
  if (/^\/\w+$/.test(url.pathname)) {
    redirect(response, `${url.pathname}/${url.search}`);
    return;
  }
  const isSent =
    (url.pathname.endsWith('/bridge.js') && (await platform.phones.sendScript(exchange))) ||
    (await sendProductFile(decodeURIComponent(url.pathname), response));
  if (!isSent) {
    throw new Refusal(404, 'There is nothing here');
  }
}

/** A request that the app should not have sent shows on the console; a wrong password does not. */
function refuse({ request, response, url }: Exchange, error: unknown): void {
  const isExpected = error instanceof Refusal;
  const { status, code, message } = isExpected ? error : new Refusal(500, String(error));
  if (status === code) {
    console.error(`${request.method} ${url.pathname}: ${status}`, isExpected ? message : error);
  }
  sendJson(response, { code, status: message, message }, status);
}
