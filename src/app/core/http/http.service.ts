import { inject, Service } from '@angular/core';
import { AppEnvironmentConfig } from '../../../settings/app-environment-config';
import { AppSettings } from '../../../settings/app-settings';
import { ErrorNotice } from './error-notice';
import { productFeatures } from '../product-features';

export interface Request {
  baseURI: string;
  uri: string;
  method: string;
  headers?: Record<string, string>;
  params?: Record<string, unknown>;
  /** An object goes out as JSON. */
  body?: unknown;
  /** "json" unless it is "text", "blob" or "arraybuffer". */
  responseType?: string;
  /**
   * The general error dialog stays away: the caller tells the guest of a failure, or the guest has
   * asked for nothing.
   */
  withoutNotice?: boolean;
}

export class HttpResponse {
  ok = false;
  /** 0 none, 100 when the backend sent no code of its own. */
  qd_error_code = 0;
  /** The backend's own code where it sent one, else the HTTP status. */
  code = 500;
  codeText = 'Internal Server Error';
  /** The HTTP status, whatever the backend's code. */
  status = 500;
  /** By name in lower case. */
  headers: Record<string, string> | null = null;
  // eslint-disable-next-line @typescript-eslint/no-explicit-any -- whatever the other side sent
  body: any = null;
}

const methods = ['GET', 'POST', 'PUT', 'DELETE'];
/** Milliseconds without a sign of life after which a connection counts as lost. */
const silenceLimit = 60_000;

/** HTTP errors complete with a record, network failures reject. */
@Service()
export class HttpService {
  private readonly errorNotice = inject(ErrorNotice);

  async Request(request: Request): Promise<HttpResponse> {
    if (!request) {
      throw new Error('HttpService.Request request param is null.');
    }
    if (!methods.includes(request.method)) {
      throw new Error(`Request.method '${request.method}' is unknown.`);
    }
    const headers = new Headers(request.headers);
    if (!headers.has('QD-Version')) {
      headers.set('QD-Version', AppSettings.version);
    }
    const isBackend = request.baseURI.toLowerCase().endsWith(AppEnvironmentConfig.BackendDomain);
    let response: HttpResponse;
    try {
      response = await send(request, headers);
    } catch (error) {
      if (isBackend && !request.withoutNotice) {
        this.noticeSilence();
      }
      throw error;
    }
    if (isBackend && response.qd_error_code === 100 && !request.withoutNotice) {
      void this.checkHealth(request.baseURI, headers);
    }
    return response;
  }

  UrlencodedParams(fields: Record<string, string | number>): URLSearchParams {
    return new URLSearchParams(
      Object.entries(fields).map(([name, value]) => [name, String(value)]),
    );
  }

  /** Tells the guest that no answer has come, unless the device is offline. */
  noticeSilence(): void {
    void staysOnline().then((isOnline) => isOnline && this.showNotice());
  }

  private async checkHealth(baseURI: string, headers: Headers): Promise<void> {
    try {
      const check = { baseURI, uri: 'api/health/check', method: 'GET' };
      const { ok, body } = await send(check, headers);
      if (!ok && body?.portalConnectorHealth?.liveStatus === false) {
        this.showNotice();
      }
    } catch (error) {
      // No answer says nothing about the backend's own connections.
      console.error('health check has error', error);
    }
  }

  private showNotice(): void {
    if (!productFeatures().kiosk && !this.errorNotice.isOpen) {
      this.errorNotice.show('phErrorMessage_Title', 'phErrorMessage_Text');
    }
  }
}

type Piece = Uint8Array<ArrayBuffer>;

async function send(request: Request, headers: Headers): Promise<HttpResponse> {
  const connection = new AbortController();
  let timer: ReturnType<typeof setTimeout> | undefined;
  const listen = () => {
    clearTimeout(timer);
    timer = setTimeout(
      () => connection.abort(new Error('The connection is silent.')),
      silenceLimit,
    );
  };
  listen();
  try {
    const reply = await fetch(addressOf(request), {
      method: request.method,
      headers,
      body: bodyOf(request, headers),
      signal: connection.signal,
    });
    const pieces: Piece[] = [];
    const reader = reply.body?.getReader();
    for (let next = await reader?.read(); next?.value; next = await reader!.read()) {
      listen();
      pieces.push(next.value);
    }
    return await read(reply, pieces, request.responseType);
  } finally {
    clearTimeout(timer);
  }
}

/** Waits briefly: a device often reports being offline only after its requests have failed. */
function staysOnline(): Promise<boolean> {
  return new Promise((resolve) => {
    if (!navigator.onLine) {
      resolve(false);
    }
    window.addEventListener('offline', () => resolve(false), { once: true });
    setTimeout(() => resolve(true), 500);
  });
}

function addressOf({ baseURI, uri, params = {} }: Request): string {
  const query = new URLSearchParams(
    Object.entries(params).map(([name, value]) => [name, String(value)]),
  );
  const address = baseURI + uri;
  return query.size ? address + (address.includes('?') ? '&' : '?') + query : address;
}

function bodyOf({ body }: Request, headers: Headers): BodyInit | undefined {
  if (!body) {
    return undefined;
  }
  if (body instanceof URLSearchParams) {
    return body;
  }
  if (!headers.has('Content-Type')) {
    headers.set('Content-Type', 'application/json');
  }
  return JSON.stringify(body);
}

async function read(reply: Response, pieces: Piece[], type?: string): Promise<HttpResponse> {
  const response = Object.assign(new HttpResponse(), {
    ok: reply.ok,
    code: reply.status,
    codeText: reply.statusText,
    status: reply.status,
    headers: Object.fromEntries(reply.headers),
  });
  if (reply.ok && (type === 'blob' || type === 'arraybuffer')) {
    const blob = new Blob(pieces, { type: reply.headers.get('Content-Type') ?? '' });
    response.body = type === 'blob' ? blob : await blob.arrayBuffer();
    return response;
  }
  const decoder = new TextDecoder();
  const text = pieces.map((piece) => decoder.decode(piece, { stream: true })).join('');
  if (reply.ok && type === 'text') {
    response.body = text;
    return response;
  }
  try {
    response.body = text ? JSON.parse(text) : null;
  } catch {
    response.body = text;
    if (reply.ok) {
      // Not from the backend: the sign-in page of a guest network, for instance.
      Object.assign(response, { ok: false, code: 422, codeText: 'Unprocessable Entity' });
    }
  }
  if (!response.ok) {
    const { code, status } = response.body ?? {};
    const refusal = { qd_error_code: code, code, codeText: status };
    Object.assign(response, typeof code === 'number' ? refusal : { qd_error_code: 100 });
  }
  return response;
}
