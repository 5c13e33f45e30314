import type { IndexedDBDefault } from '../core/environment/indexed-db-default';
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

/** The newest tokens, and those that they have replaced. */
interface Renewed {
  formers: string[];
  signIn: AuthStorageData;
}

export const authDataKey = 'quendoAuthData';
const sessionKey = 'quendoAuthSession';
/**
 * An entry of its own in the browser's database. Of the small values each tab holds a copy, which may
 * be out of date, and with each change the tab writes all of them.
 */
const renewedKey = 'quendoAuthRenewed';
/** A tab can miss this many renewals, as while the browser has put it to sleep. */
const keptFormers = 20;
const lockName = 'sign-in';
/** Milliseconds, longer than any request may be silent: a browser may freeze the tab at work. */
const longestTurn = 70_000;
/**
 * Milliseconds after which a database that does not answer is left out. Many tabs on a slow device
 * take seconds, and requests wait ten for new tokens.
 */
const databaseLimit = 8000;
/** Milliseconds after which the other tabs have heard of new tokens without the database. */
const timeToTell = 100;

/** The stored sign-in, which all tabs of a browser share. */
export class SharedSignIn {
  /** It could not be read, and may be a customer's. */
  isUnread = false;
  private renewed?: Renewed;
  /** The next tab waits for it. */
  private storing?: Promise<unknown>;

  constructor(private readonly server: QuendoServer) {}

  async read(): Promise<{ signIn: AuthStorageData; session: SharedSession }> {
    try {
      const stored = await this.storage.get<AuthStorageData>(0, authDataKey);
      const session = await this.storage.get<SharedSession>(0, sessionKey);
      this.isUnread = false;
      const isReplaced = stored && this.renewed?.formers.includes(stored.bearerToken);
      const latest = isReplaced ? this.renewed?.signIn : stored;
      return { signIn: CoreUtils.GetExtend(new AuthStorageData(), latest), session: session ?? {} };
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

  /** Tells the tab whose turn is next that the former tokens are void. */
  writeRenewed(former: string, signIn: AuthStorageData): void {
    const formers = [former, ...(this.renewed?.formers ?? [])].slice(0, keptFormers);
    const renewed = { formers, signIn: { ...signIn } as AuthStorageData };
    this.renewed = renewed;
    this.storing = this.inDatabase((database) => database.put(renewedKey, renewed));
  }

  forgetRenewed(): void {
    this.renewed = undefined;
    void this.inDatabase((database) => database.delete(renewedKey));
  }

  /**
   * One tab at a time, and each knows what the one before it has stored. The browser's lock ends with
   * the page that holds it; where there is none, each page goes on alone.
   */
  async inTurn<Result>(work: () => Promise<Result>): Promise<Result> {
    let result: Promise<Result> | undefined;
    const begin = () => (result ??= this.readRenewed().then(work));
    const begun = new Promise<unknown>((start) => {
      const turn = async () => {
        start(undefined);
        await begin().catch(() => undefined);
        await Promise.all([this.storing, CoreUtils.wait(timeToTell)]);
      };
      Promise.resolve(navigator.locks?.request(lockName, turn)).then(start, start);
    });
    await within(longestTurn, begun, 'late').catch(() => undefined);
    return begin();
  }

  private async readRenewed(): Promise<void> {
    this.renewed = await this.inDatabase((database) => database.get<Renewed>(renewedKey));
  }

  /** Not on phones, where the app has only one page. */
  private async inDatabase<Result>(
    work: (database: IndexedDBDefault) => Promise<Result>,
  ): Promise<Result | undefined> {
    const { client, indexedDB } = this.server.coreCOMService.environment;
    return client.isMobile
      ? undefined
      : within(databaseLimit, work(indexedDB), 'late').catch(() => undefined);
  }

  private get storage() {
    return this.server.coreCOMService.environment.valueStorage;
  }

  private logError(operation: string, text: string, error: unknown): void {
    this.server.coreLogService.error('QuendoServerAuth.' + operation, text, error);
  }
}
