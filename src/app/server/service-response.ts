import type { HttpResponse } from '../core/http/http.service';
import { CoreUtils } from '../core/utilities/core-utils';
import { withoutNulls } from '../core/utilities/without-nulls';

/** A reply record: made empty, filled from the reply, then asked to type its nested members. */
export type ReplyClass<T> = new () => T & { DeserializeType(): void };

/** A reply that needs no typing of its own. */
export class PlainReply {
  DeserializeType(): void {}
}

/** Stands for a reply without a body. Throws for a type that cannot do without its members. */
export function emptyReply<T>(type: ReplyClass<T>): T {
  const reply = new type();
  reply.DeserializeType();
  return reply;
}

/** The backend has answered, but not with what was asked for. */
export class RefusedRequest extends Error {
  constructor(readonly response: HttpResponse) {
    super(response.codeText);
  }

  /** The request itself is at fault: sending it again would not help. */
  get isFinal(): boolean {
    const { status } = this.response;
    return status >= 400 && status < 500 && ![401, 408, 429].includes(status);
  }
}

export class ServiceResponse<T> {
  private data?: T;

  constructor(
    readonly classOfT: ReplyClass<T>,
    private readonly http_resp: HttpResponse,
  ) {
    if (!http_resp.ok || !http_resp.body) {
      return;
    }
    try {
      const data = fill(new classOfT(), withoutNulls(http_resp.body.data));
      data.DeserializeType();
      this.data = data;
    } catch (error) {
      console.error(error);
      http_resp.ok = false;
      http_resp.code = 422;
      http_resp.codeText = 'Unprocessable Entity';
    }
  }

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

/**
 * Lists are taken over as they are, since nobody else holds the reply: to copy thousands of records
 * takes several times as long as to read them.
 */
function fill<T extends object>(record: T, data: unknown): T {
  if (data !== undefined && typeof data !== 'object') {
    throw new Error('The reply holds no record.');
  }
  const others: Record<string, unknown> = { ...data };
  for (const [name, value] of Object.entries(others)) {
    if (Array.isArray(value) && name !== '__proto__') {
      Reflect.set(record, name, value);
      delete others[name];
    }
  }
  return CoreUtils.GetExtend(record, others);
}
