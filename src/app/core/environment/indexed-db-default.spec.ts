/*
 * Checks the key-value store against a simulated IndexedDB, first in normal use and then when the
 * database closes, drops a write, lacks its store, is absent or never opens. Those failures are
 * produced with spies and replaced globals, which `afterEach` undoes.
 */
import { forceCloseDatabase, IDBFactory } from 'fake-indexeddb';
import type { CoreLogService } from '../log/core-log.service';
import { IndexedDBDefault } from './indexed-db-default';

describe('IndexedDBDefault', () => {
  const log = { error: vi.fn() };
  // Each call makes a separate instance, but the data belongs to the global `indexedDB`, so a
  // second instance reads what the first one wrote.
  const open = () => new IndexedDBDefault(log as unknown as CoreLogService);

  afterEach(() => {
    vi.restoreAllMocks();
    vi.unstubAllGlobals();
    vi.useRealTimers();
    // The log is shared by all tests, and one of them counts its calls.
    log.error.mockClear();
  });

  it('keeps values by key', async () => {
    const database = open();
    await database.put('news', { old: true });
    await database.put('news', { old: false });
    expect(await open().get('news')).toEqual({ old: false });
    await database.delete('news');
    expect(await database.get('news')).toBeUndefined();
  });

  it.each([
    [
      'a prefix',
      (database: IndexedDBDefault) => database.deleteStartWith('a'),
      ['a', 'a/1', 'a/b/c', 'a0', 'ab/1'],
      ['a', 'a0', 'ab/1'],
    ],
    [
      'a range',
      (database: IndexedDBDefault) => database.deleteRange('x_1', 'x_1~'),
      ['x_1', 'x_1_2', 'x_1~', 'x_2'],
      ['x_2'],
    ],
  ])('deletes %s', async (_, remove, keys, kept) => {
    const database = open();
    // Each key is its own value, so what remains after dropping the undefined results names the
    // surviving keys. The prefix "a" removes "a/1" and "a/b/c" but keeps "a", "a0" and "ab/1": it
    // matches only up to a slash. The range removes both of its ends.
    await database.putMany(keys.map((key) => [key, key]));
    await remove(database);
    const left = await database.getMany(keys);
    expect(left.filter(Boolean)).toEqual(kept);
  });

  it('goes on when the system has closed the database of a waiting page', async () => {
    const opened = vi.spyOn(indexedDB, 'open');
    const database = open();
    await database.put('news', 1);
    // The result of the first open request is the live connection. After it is closed from
    // outside, the read below must still find the value.
    forceCloseDatabase((opened.mock.results[0].value as IDBOpenDBRequest).result as never);
    expect(await database.get('news')).toBe(1);
  });

  it('commits each transaction at once, so that none stays open when the page is left', async () => {
    const database = open();
    // Opens the connection before the spies are set, so they see just the five calls below.
    await database.put('news', 1);
    const commit = vi.spyOn(IDBTransaction.prototype, 'commit');
    const begun = vi.spyOn(IDBDatabase.prototype, 'transaction');
    await Promise.all([
      database.get('news'),
      database.getMany(['news', 'events']),
      database.put('news', 2),
      database.putMany([['events', 1]]),
      database.delete('events'),
    ]);
    expect(begun).toHaveBeenCalledTimes(5);
    // The contexts are the transactions that `commit` was called on. They must equal the begun
    // ones, in the same order.
    expect(commit.mock.contexts).toEqual(begun.mock.results.map(({ value }) => value));
  });

  it('reports a write that was dropped although its transaction completes', async () => {
    const database = open();
    await database.put('news', 1);
    const dropped = new DOMException('Script execution context has stopped', 'InvalidStateError');
    const begin = IDBDatabase.prototype.transaction;
    vi.spyOn(IDBDatabase.prototype, 'transaction').mockImplementationOnce(function (
      this: IDBDatabase,
      ...details
    ) {
      const transaction = begin.apply(this, details);
      // The real transaction runs on undisturbed while its error handler is called by hand. The
      // microtask delays that until the code that asked for the transaction has set the handler.
      queueMicrotask(() =>
        transaction.onerror!({ target: { error: dropped } } as unknown as Event),
      );
      return transaction;
    });
    await expect(database.put('news', 2)).rejects.toBe(dropped);
  });

  it('adds only what is new, and clears', async () => {
    const database = open();
    await database.add('once', 1);
    await expect(database.add('once', 2)).rejects.toMatchObject({ name: 'ConstraintError' });
    await database.clear();
    expect(await database.get('once')).toBeUndefined();
  });

  it('makes a database anew that has lost its store', async () => {
    vi.stubGlobal('indexedDB', new IDBFactory());
    for (const name of ['app', 'plavo', 'quendo']) {
      // Opening without an upgrade handler leaves a database of version 1 with no store in it. It
      // is closed again so that the connection cannot block a later upgrade or deletion.
      const request = indexedDB.open(name, 1);
      await new Promise((resolve) => (request.onsuccess = resolve));
      request.result.close();
    }
    const database = open();
    await database.put('news', 1);
    expect(await database.get('news')).toBe(1);
  });

  it('fails at once where there is no database', async () => {
    vi.stubGlobal('indexedDB', undefined);
    const database = open();
    await expect(database.get('news')).rejects.toThrow();
    await expect(database.put('news', 1)).rejects.toThrow();
    // Both calls fail, yet the error is logged once.
    expect(log.error).toHaveBeenCalledOnce();
  });

  it('does not wait for ever for a database that never opens', async () => {
    vi.useFakeTimers();
    const request: Partial<IDBOpenDBRequest> = {};
    vi.stubGlobal('indexedDB', { open: () => request });
    // The expectation is attached before the clock moves, so the rejection is already handled when
    // it comes.
    const reading = expect(open().get('news')).rejects.toBe('timeout');
    await vi.advanceTimersByTimeAsync(15_000);
    await reading;
  });
});
