import type { IncomingMessage, ServerResponse } from 'node:http';
import type { Duplex } from 'node:stream';
import { gzipSync } from 'node:zlib';
import type { Platform } from './platform.ts';

/** One request and the means to answer it. */
export interface Exchange {
  platform: Platform;
  request: IncomingMessage;
  response: ServerResponse;
  url: URL;
  /** JSON or form fields as a record, any other text as it came, nothing when there was none. */
  body: unknown;
  /** Where "/" leads when it is called with that query. */
  startPage: (query: string) => string;
}

export type Handler = (exchange: Exchange) => void | Promise<void>;

/** Takes over a connection that a browser opens as a WebSocket. */
export type SocketHandler = (
  platform: Platform,
  request: IncomingMessage,
  socket: Duplex,
  head: Buffer,
) => void;

export function takesGzip({ req }: ServerResponse): boolean {
  return !!req.headers['accept-encoding']?.includes('gzip');
}

export function sendJson(response: ServerResponse, value: unknown, status = 200): void {
  const text = JSON.stringify(value) ?? '';
  const isCompressed = text.length > 1024 && takesGzip(response);
  response
    .writeHead(status, {
      'Content-Type': 'application/json; charset=utf-8',
      ...(isCompressed && { 'Content-Encoding': 'gzip' }),
    })
    .end(isCompressed ? gzipSync(text) : text);
}

export function redirect(response: ServerResponse, address: string): void {
  response.writeHead(302, { Location: address }).end();
}

export function readBody(text: string): unknown {
  if (text === '') {
    return undefined;
  }
  if (/^\w+=/.test(text)) {
    return Object.fromEntries(new URLSearchParams(text));
  }
  try {
    return JSON.parse(text);
  } catch {
    return text;
  }
}
