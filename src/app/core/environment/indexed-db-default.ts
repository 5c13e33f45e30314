import { ProductType } from '../enumerations';
import type { CoreLogService } from '../log/core-log.service';
import { within } from '../utilities/time-limit';
import { productType } from '../product-features';

const databaseNames: Record<ProductType, string> = {
  [ProductType.app]: 'app',
  [ProductType.plavo]: 'plavo',
  [ProductType.webshop]: 'quendo',
  [ProductType.sot]: 'sot',
};
const storeName = 'dic';
const openLimit = 15_000;

/** The browser database: values by key, in one store. A failed operation changes nothing. */
export class IndexedDBDefault {
  private database = openDatabase();

  /** True when the browser has no database, refuses it or never opens it. Holds until a reload. */
  readonly isUnusable: Promise<boolean>;

  constructor(private readonly log: CoreLogService) {
    this.database.catch((error: unknown) =>
      this.log.error('IndexedDBDefault.constructor', 'onerror', error),
    );
    this.isUnusable = this.opened().then(
      () => false,
      () => true,
    );
  }

  /** Undefined when the key is not stored. */
  async get<T = unknown>(key: string): Promise<T | undefined> {
    const record = await this.run('get', 'readonly', (store) => store.get(key));
    return record?.value;
  }

  /** Fails when the key is stored. */
  async add(key: string, value: unknown): Promise<void> {
    await this.run('add', 'readwrite', (store) => store.add({ key, value }));
  }

  async clear(): Promise<void> {
    await this.run('clear', 'readwrite', (store) => store.clear());
  }

  async put(key: string, value: unknown): Promise<void> {
    await this.run('put', 'readwrite', (store) => store.put({ key, value }));
  }

  /** Reads in one transaction; one for each of thousands of values would be slow. */
  async getMany<T = unknown>(keys: readonly string[]): Promise<(T | undefined)[]> {
    const requests = await this.run('getMany', 'readonly', (store) => ({
      result: keys.map((key) => store.get(key)),
    }));
    return requests.map(({ result }) => result?.value);
  }

  /** Writes all values in one transaction. */
  async putMany(values: readonly (readonly [key: string, value: unknown])[]): Promise<void> {
    await this.run('putMany', 'readwrite', (store) => ({
      result: values.map(([key, value]) => store.put({ key, value })),
    }));
  }

  async delete(key: string): Promise<void> {
    await this.run('delete', 'readwrite', (store) => store.delete(key));
  }

  /** Everything below the prefix and a slash. */
  async deleteStartWith(prefix: string): Promise<void> {
    // "0" is the character after "/".
    const range = IDBKeyRange.bound(`${prefix}/`, `${prefix}0`, false, true);
    await this.run('deleteStartWith', 'readwrite', (store) => store.delete(range), prefix);
  }

  /** Both ends included. */
  async deleteRange(from: string, to: string): Promise<void> {
    const range = IDBKeyRange.bound(from, to);
    await this.run('deleteRange', 'readwrite', (store) => store.delete(range), from, to);
  }

  private async run<Result>(
    operation: string,
    mode: IDBTransactionMode,
    start: (store: IDBObjectStore) => { readonly result: Result },
    ...details: string[]
  ): Promise<Result> {
    let transaction: IDBTransaction;
    try {
      transaction = (await this.opened()).transaction(storeName, mode);
    } catch (error) {
      if (!(error instanceof DOMException) || error.name !== 'InvalidStateError') {
        throw error;
      }
      // Phones close the database of a page that waits in the background.
      this.database = openDatabase();
      transaction = (await this.opened()).transaction(storeName, mode);
    }
    const request = start(transaction.objectStore(storeName));
    // Safari keeps a page that is left, and what it has not committed would block the next page.
    transaction.commit();
    return new Promise((resolve, reject) => {
      let error: DOMException | null = null;
      const fail = () => {
        error ??= transaction.error;
        this.log.error(`IndexedDBDefault.${operation}`, 'request.onerror', ...details, error);
        reject(error);
      };
      transaction.onerror = ({ target }) => (error ??= (target as IDBRequest).error);
      transaction.onabort = fail;
      // A write counts only when its transaction completes: a full disk is reported that late. One
      // that Safari has dropped, because the page was left, completes with a failed request.
      transaction.oncomplete = () => (error ? fail() : resolve(request.result));
    });
  }

  private async opened(): Promise<IDBDatabase> {
    const timeout = 'timeout';
    try {
      return await within(openLimit, this.database, timeout);
    } catch (error) {
      if (error === timeout) {
        this.log.error('IndexedDBDefault.ensureInitDone', timeout);
      }
      throw error;
    }
  }
}

function openDatabase(): Promise<IDBDatabase> {
  return new Promise((resolve, reject) => {
    const request = indexedDB.open(databaseNames[productType()], 1);
    request.onupgradeneeded = () => request.result.createObjectStore(storeName, { keyPath: 'key' });
    request.onsuccess = () => {
      const database = request.result;
      if (database.objectStoreNames.contains(storeName)) {
        resolve(database);
        return;
      }
      // A database without its store is damaged and has to be created anew.
      database.close();
      const removal = indexedDB.deleteDatabase(database.name);
      removal.onsuccess = () => resolve(openDatabase());
      removal.onerror = removal.onblocked = () => reject(new Error('The database has no store.'));
    };
    request.onerror = () => reject(request.error);
  });
}
