import { randomBytes } from 'node:crypto';
import type { Account } from './accounts.ts';
import { Refusal } from './check.ts';

export interface SignIn {
  mode: 'nobody' | 'anonymous' | 'customer';
  /** Missing for the sign-in as "nobody". */
  account?: Account;
  accessToken: string;
  refreshToken: string;
  expires: Date;
}

const forGood = new Date('2099-01-01T00:00:00Z');

/** The tokens that are in force. */
export class SignIns {
  /** How long new tokens hold; for good unless a test asks for less. */
  secondsToLive?: number;
  private readonly byAccessToken = new Map<string, SignIn>();

  open(mode: SignIn['mode'], account?: Account): SignIn {
    const signIn = {
      mode,
      account,
      accessToken: randomToken(),
      refreshToken: randomToken(),
      expires:
        this.secondsToLive === undefined
          ? forGood
          : new Date(Date.now() + this.secondsToLive * 1000),
    };
    this.byAccessToken.set(signIn.accessToken, signIn);
    return signIn;
  }

  /** The sign-in of a request; undefined when the request carries no token. */
  of(authorization: string | undefined): SignIn | undefined {
    if (authorization === undefined) {
      return undefined;
    }
    const signIn = this.byAccessToken.get(authorization.replace(/^Bearer /, ''));
    if (!signIn || signIn.expires <= new Date()) {
      throw new Refusal(401, 'The sign-in is not in force');
    }
    return signIn;
  }

  /** Takes both tokens back and gives new ones; the old may have expired meanwhile. */
  renew(accessToken: string, refreshToken: string): SignIn {
    const signIn = this.byAccessToken.get(accessToken);
    if (signIn?.refreshToken !== refreshToken) {
      throw new Refusal(400, 'The tokens do not belong together');
    }
    this.close(signIn);
    return this.open(signIn.mode, signIn.account);
  }

  close({ accessToken }: SignIn): void {
    this.byAccessToken.delete(accessToken);
  }

  closeAllOf(account: Account): void {
    this.byAccessToken.forEach((signIn) => signIn.account === account && this.close(signIn));
  }
}

export function randomToken(): string {
  return randomBytes(18).toString('base64url');
}
