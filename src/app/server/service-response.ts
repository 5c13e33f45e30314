import type { HttpResponse } from '../core/http/http.service';

/** A reply record: made empty, filled from the reply, then asked to type its nested members. */
export type ReplyClass<T> = new () => T & { DeserializeType(): void };

/** A reply that needs no typing of its own. */
export class PlainReply {
  DeserializeType(): void {}
}

export class ServiceResponse<T> {
  private data?: T;

  constructor(
    readonly classOfT: ReplyClass<T>,
    private readonly http_resp: HttpResponse,
  ) {}

  get Data(): T | undefined {
    return this.data;
  }

  get OK(): boolean {
    return this.http_resp.ok;
  }

  get HttpResponse(): HttpResponse {
    return this.http_resp;
  }
}
