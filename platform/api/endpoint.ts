import type { Account } from '../accounts.ts';
import { Refusal, type Check } from '../check.ts';
import type { Exchange } from '../exchange.ts';
import type { Platform } from '../platform.ts';
import type { SignIn } from '../sign-ins.ts';

/** What an endpoint knows besides the request's body. */
export class Caller {
  readonly platform: Platform;
  /** Address under which the caller reaches the platform; ends with a slash. */
  readonly home: string;
  /** The origin and the path of the page that asks. */
  readonly origin: string;
  readonly page: string;
  private readonly signIn?: SignIn;

  constructor({ platform, request, url }: Exchange) {
    this.platform = platform;
    this.home = new URL('/', url).href;
    this.origin = request.headers.origin ?? url.origin;
    this.page = URL.parse(request.headers.referer ?? '')?.pathname ?? '';
    this.signIn = platform.signIns.of(request.headers.authorization);
  }

  signedIn(): SignIn {
    if (!this.signIn) {
      throw new Refusal(401, 'Only with a sign-in');
    }
    return this.signIn;
  }

  /** The key of the caller's likes, ratings and orders. */
  owner(): string {
    const { account, accessToken } = this.signedIn();
    return account?.id ?? accessToken;
  }

  account(): Account {
    const { account } = this.signedIn();
    if (!account) {
      throw new Refusal(403, 'Nobody has no account');
    }
    return account;
  }

  customer(): Account {
    if (this.signedIn().mode !== 'customer') {
      throw new Refusal(403, 'Only for customers');
    }
    return this.account();
  }
}

export interface Endpoint {
  /** Name of the reply's model, where the app looks at it. */
  dataType?: string;
  answer(body: unknown, caller: Caller): unknown;
}

export type Endpoints = Record<string, Endpoint>;

/** An endpoint answers only a body that passes its check. */
export function endpoint<T>(
  body: Check<T>,
  answer: (body: T, caller: Caller) => unknown,
  dataType?: string,
): Endpoint {
  return { dataType, answer: (value, caller) => answer(body(value, 'The body'), caller) };
}
