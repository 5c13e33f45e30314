import { CoreUtils } from '../core/utilities/core-utils';
import { within } from '../core/utilities/time-limit';
import { AuthStorageData } from './auth-storage-data';
import type { QuendoServer } from './quendo-server';

/** What is stored about the sign-in besides the tokens. */
export interface SharedSession {
  /** Stays the same over renewals. */
  id?: number;
  /** Since when a customer has tried to order while her tokens could not be renewed. */
  heldUpSince?: number;
}

export const authDataKey = 'quendoAuthData';
const sessionKey = 'quendoAuthSession';
const lockName = 'sign-in';
/** Milliseconds, longer than any request may be silent: a browser may freeze the tab at work. */
const longestTurn = 70_000;
/** Milliseconds after which the other tabs have heard of new tokens. */
const timeToTell = 100;

/** The stored sign-in, which all tabs of a browser share. */
export class SharedSignIn {
  /** It could not be read, and may be a customer's. */
  isUnread = false;

  constructor(private readonly server: QuendoServer) {}

  async read(): Promise<{ signIn: AuthStorageData; session: SharedSession }> {
    try {
      const stored = await this.storage.get(0, authDataKey);
      const session = await this.storage.get<SharedSession>(0, sessionKey);
      this.isUnread = false;
      return { signIn: CoreUtils.GetExtend(new AuthStorageData(), stored), session: session ?? {} };
    } catch (error) {
      this.isUnread = true;
      this.logError('SingInFromStorage', 'valueStorage.get', error);
      return { signIn: new AuthStorageData(), session: {} };
    }
  }

  /** Without a sign-in, none is stored any more. */
  write(signIn?: AuthStorageData): void {
    const written = signIn
      ? this.storage.set(0, authDataKey, { ...signIn })
      : this.storage.remove(0, authDataKey);
    written.catch((error) => this.logError('SaveAuthInStorage', '_valueStorageService.set', error));
  }

  /** A failure is logged by the storage, and affects only the other tabs. */
  writeSession(session: SharedSession): void {
    this.storage.set(0, sessionKey, session).catch(() => undefined);
  }

  /**
   * One tab at a time. The browser's lock ends with the page that holds it; where there is none, each
   * page goes on alone.
   */
  async inTurn<Result>(work: () => Promise<Result>): Promise<Result> {
    let result: Promise<Result> | undefined;
    const begin = () => (result ??= work());
    const turn = () => begin().finally(() => CoreUtils.wait(timeToTell));
    const locked = Promise.resolve(navigator.locks?.request(lockName, turn));
    await within(longestTurn, locked, 'late').catch(() => undefined);
    return begin();
  }

  private get storage() {
    return this.server.coreCOMService.environment.valueStorage;
  }

  private logError(operation: string, text: string, error: unknown): void {
    this.server.coreLogService.error('QuendoServerAuth.' + operation, text, error);
  }
}
