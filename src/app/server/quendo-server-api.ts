import type { QuendoServer } from './quendo-server';
import type { ReplyClass, ServiceResponse } from './service-response';

export interface RequestOptions {
  headers?: Record<string, string>;
  params?: Record<string, unknown>;
}

export class QuendoServerApi {
  readonly MainPath = 'api/';

  constructor(readonly QuendoServer: QuendoServer) {}

  /** Rejects only when no reply arrived; a refusal is a reply with `OK` false. */
  RequestService<T>(
    _type: ReplyClass<T>,
    _path: string,
    _body?: unknown,
    _options?: RequestOptions,
  ): Promise<ServiceResponse<T>> {
    return Promise.reject(new Error('not connected yet'));
  }

  /** "" in browsers, none when the registration failed. */
  GetDeviceToken(): Promise<string | undefined> {
    return Promise.resolve('');
  }
}
