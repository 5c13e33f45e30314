import { Service } from '@angular/core';

export interface Request {
  baseURI: string;
  uri: string;
  method: string;
  headers?: Record<string, string>;
  params?: Record<string, unknown>;
  body?: unknown;
  responseType?: string;
}

export class HttpResponse {
  ok = false;
  /** 0 none, 100 when the backend sent no code of its own. */
  qd_error_code = 0;
  code = 500;
  codeText = 'Internal Server Error';
  headers: Record<string, string> | null = null;
  // eslint-disable-next-line @typescript-eslint/no-explicit-any -- whatever the other side sent
  body: any = null;
}

/** The gateway for every request. HTTP errors complete with a record, network failures reject. */
@Service()
export class HttpService {
  Request(_request: Request): Promise<HttpResponse> {
    return Promise.reject(new Error('not connected yet'));
  }

  UrlencodedParams(fields: Record<string, string | number>): URLSearchParams {
    return new URLSearchParams(
      Object.entries(fields).map(([name, value]) => [name, String(value)]),
    );
  }
}
