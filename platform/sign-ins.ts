import { randomBytes } from 'node:crypto';
import { Refusal } from './check.ts';

export type SignInMode = 'nobody' | 'anonymous' | 'customer';

export interface SignIn {
  mode: SignInMode;
  /** Whose likes, ratings and orders these are: a customer's address or a device token. */
  owner: string;
  accessToken: string;
  refreshToken: string;
  expires: Date;
}

const farAway = new Date('2099-01-01T00:00:00Z');

/** The tokens that are in force. */
export class SignIns {
  private readonly byAccessToken = new Map<string, SignIn>();

  open(mode: SignInMode, owner: string): SignIn {
    const signIn = {
      mode,
      owner,
      accessToken: randomBytes(18).toString('base64url'),
      refreshToken: randomBytes(18).toString('base64url'),
      expires: farAway,
    };
    this.byAccessToken.set(signIn.accessToken, signIn);
    return signIn;
  }

  /** Who sends a request; nothing without an Authorization header. */
  of(authorization: string | undefined): SignIn | undefined {
    if (authorization === undefined) {
      return undefined;
    }
    const signIn = this.byAccessToken.get(authorization.replace(/^Bearer /, ''));
    if (!signIn || signIn.expires <= new Date()) {
      throw new Refusal(401, 'The token is not valid');
    }
    return signIn;
  }
}
