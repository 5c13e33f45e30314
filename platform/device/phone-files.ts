/*
 * Imitates a phone's file interface in the browser, with callback-style entries for directories,
 * files and writers. Lookups go through one in-memory map, which is filled from IndexedDB once at
 * the start; every change goes to the map and then to the database. Entries hold only a path and
 * look it up again on each call, so an entry kept after its file was deleted fails with "not
 * found". The async helpers throw plain error objects, and these reach the caller's failure
 * callback as they are. The shipped directory stands apart from the map and refuses changes.
 */
import type {
  DirectoryEntry,
  Entry,
  FileEntry,
  FileError,
  FileWriter,
} from '../../src/app/core/files/entries.ts';
import type { DeviceFiles } from '../../src/app/core/environment/device-bridge.ts';

/**
 * The files of the simulated phone. The shipped ones come over the web, the others lie in the
 * browser's database and survive a reload. The function is sent to the page as text: whatever it
 * needs stands inside.
 */
export function phoneFiles(shippedPaths: string[]): DeviceFiles {
  type Failed = (error: FileError) => void;
  /** Directories have no content. */
  interface Stored {
    /**
     * An empty file still has a zero-length buffer, which is truthy, so testing this field tells
     * files from directories.
     */
    content?: ArrayBuffer;
    modified: number;
  }

  const error = {
    notFound: { code: 1 },
    noModification: { code: 6 },
    invalidModification: { code: 9 },
    typeMismatch: { code: 11 },
  };
  /** As on real phones one reading of a directory gives only a part. */
  const readAtOnce = 10;
  const scheme = 'file:///';
  const shipped = 'application/www/assets';

  const database = new Promise<IDBDatabase>((resolve, reject) => {
    const request = indexedDB.open('simulated phone', 1);
    request.onupgradeneeded = () => request.result.createObjectStore('files');
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });

  // Settles with the transaction, not with the request, so a finished write is really committed.
  // The request must be made without any await after the transaction is opened, because an idle
  // transaction closes by itself.
  async function inStore<Result>(
    mode: IDBTransactionMode,
    run: (store: IDBObjectStore) => IDBRequest<Result>,
  ): Promise<Result> {
    const transaction = (await database).transaction('files', mode);
    const request = run(transaction.objectStore('files'));
    return new Promise((resolve, reject) => {
      transaction.oncomplete = () => resolve(request.result);
      transaction.onabort = () => reject(transaction.error);
    });
  }

  /** By path, which begins with "data" or "cache". */
  const tree = (async () => {
    // Keys and values come back in the same key order, so the index pairs them. Saving and
    // discarding wait for this map, so this page changes nothing between the two reads.
    const paths = await inStore('readonly', (store) => store.getAllKeys());
    const files = await inStore<Stored[]>('readonly', (store) => store.getAll());
    const root = { modified: 0 };
    return new Map<string, Stored>([
      ['data', root],
      ['cache', root],
      ...files.map((file, index) => [String(paths[index]), file] as const),
    ]);
  })();

  async function existing(path: string): Promise<Stored> {
    const stored = (await tree).get(path);
    if (!stored) {
      throw error.notFound;
    }
    return stored;
  }

  // The map changes before the database does, so later lookups see the entry without waiting for
  // the transaction.
  async function save(path: string, content?: ArrayBuffer): Promise<void> {
    const stored = { content, modified: Date.now() };
    (await tree).set(path, stored);
    await inStore('readwrite', (store) => store.put(stored, path));
  }

  async function discard(path: string): Promise<void> {
    const files = await tree;
    // The slash added to both sides keeps siblings out: discarding "data/a" takes "data/a" and
    // "data/a/b" but leaves "data/ab".
    for (const inside of [...files.keys()].filter((other) => `${other}/`.startsWith(`${path}/`))) {
      files.delete(inside);
      await inStore('readwrite', (store) => store.delete(inside));
    }
  }

  async function childrenOf(path: string): Promise<string[]> {
    // Direct children only: "data/a/b" is cut to "data/a", so it belongs to "data/a" and not to
    // "data".
    const isChild = (other: string) => other.slice(0, other.lastIndexOf('/')) === path;
    return [...(await tree).keys()].filter(isChild);
  }

  /**
   * Reports the result as a phone does: asynchronously, through a success or a failure callback.
   */
  function answer<Result>(work: Promise<Result>, done: (result: Result) => void, failed?: Failed) {
    // Both callbacks go into a single then, so an exception thrown by done does not end up in
    // failed.
    work.then(done, failed);
  }

  const nameOf = (path: string) => path.slice(path.lastIndexOf('/') + 1);

  function common(path: string) {
    return {
      name: nameOf(path),
      fullPath: `/${path}`,
      getMetadata: (done: Parameters<Entry['getMetadata']>[0], failed?: Failed) =>
        answer(
          existing(path).then(({ content, modified }) => ({
            modificationTime: new Date(modified),
            size: content?.byteLength ?? 0,
          })),
          done,
          failed,
        ),
      remove: (done: () => void, failed?: Failed) => answer(remove(path), done, failed),
    };
  }

  // A missing path gives code 1 and a directory that still has children gives code 9; only files
  // and empty directories are discarded.
  async function remove(path: string): Promise<void> {
    await existing(path);
    if ((await childrenOf(path)).length) {
      throw error.invalidModification;
    }
    await discard(path);
  }

  function file(path: string): FileEntry {
    const read = async () => {
      const { content, modified } = await existing(path);
      return new File([content!], nameOf(path), { lastModified: modified });
    };
    return {
      ...common(path),
      isFile: true,
      isDirectory: false,
      toURL: () => scheme + path,
      file: (done, failed) => answer(read(), done, failed),
      createWriter: (done, failed) => answer(createWriter(path), done, failed),
    };
  }

  async function createWriter(path: string): Promise<FileWriter> {
    let content = (await existing(path)).content!;
    let position = 0;
    // Events come in the order writestart, then write or error, then writeend. The first is raised
    // before write or truncate returns, so handlers must be set beforehand.
    const change = async (changed: Promise<ArrayBuffer>) => {
      writer.onwritestart?.(new ProgressEvent('writestart'));
      try {
        content = await changed;
        // Saving would bring back a file that was removed after this writer was made; this check
        // turns that into an error event.
        await existing(path);
        await save(path, content);
        writer.onwrite?.(new ProgressEvent('write'));
      } catch {
        writer.onerror?.(new ProgressEvent('error'));
      }
      writer.onwriteend?.(new ProgressEvent('writeend'));
    };
    const writer: FileWriter = {
      get length() {
        return content.byteLength;
      },
      onwritestart: null,
      onprogress: null,
      onwrite: null,
      onwriteend: null,
      onabort: null,
      onerror: null,
      seek: (target) => (position = target),
      truncate: (size) => void change(Promise.resolve(content.slice(0, size))),
      write(data) {
        // Overwrites in place and grows at the end: with 10 bytes and position 4, 3 new bytes
        // replace bytes 4 to 6 and the length stays 10; from position 8 it becomes 11. The parts
        // are cut from the content as it is now, so a further write must wait for writeend.
        const end = position + data.size;
        const parts = [content.slice(0, position), data, content.slice(end)];
        position = end;
        void change(new Blob(parts).arrayBuffer());
      },
    };
    return writer;
  }

  function directory(path: string): DirectoryEntry {
    async function open(name: string, create: boolean, isFile: boolean): Promise<string> {
      const target = `${path}/${name}`;
      const found = (await tree).get(target);
      // A directory asked for as a file, or the reverse, gives code 11, whether or not create is
      // set.
      if (found && !!found.content !== isFile) {
        throw error.typeMismatch;
      }
      if (!found) {
        // With create, the parent must already exist, as missing parents are not made. Without it,
        // the target itself is looked up, which throws here, so nothing gets saved.
        await existing(create ? target.slice(0, target.lastIndexOf('/')) : target);
        await save(target, isFile ? new ArrayBuffer() : undefined);
      }
      return target;
    }
    return {
      ...common(path),
      isFile: false,
      isDirectory: true,
      toURL: () => `${scheme}${path}/`,
      getFile: (name, { create = false }, done, failed) =>
        answer(open(name, create, true).then(file), done, failed),
      getDirectory: (name, { create = false }, done, failed) =>
        answer(open(name, create, false).then(directory), done, failed),
      createReader() {
        // Each reader keeps its own place. For 23 children, successive calls give 10, 10, 3 and
        // then none; the empty list tells the caller to stop.
        let read = 0;
        const next = async () => {
          const files = await tree;
          const children = (await childrenOf(path)).slice(read, read + readAtOnce);
          read += children.length;
          return children.map((child) => (files.get(child)!.content ? file : directory)(child));
        };
        return { readEntries: (done, failed) => answer(next(), done, failed) };
      },
      removeRecursively: (done, failed) =>
        answer(
          existing(path).then(() => discard(path)),
          done,
          failed,
        ),
    };
  }

  /** What was shipped with the app can only be read, and only by its name. */
  function shippedDirectory(): DirectoryEntry {
    // Stands in for several methods, ignores the success callback and reports code 6.
    const refuse = (_: unknown, failed?: Failed) => failed?.(error.noModification);
    const readOnly = { getMetadata: refuse, remove: refuse };
    const fetchFile = async (path: string): Promise<FileEntry> => {
      if (!shippedPaths.includes(path)) {
        throw error.notFound;
      }
      const address = new URL(`assets/${path}`, document.baseURI).href;
      // The content is loaded when the entry is requested, so its file method can answer at once.
      const content = await (await fetch(address)).blob();
      return {
        ...readOnly,
        name: nameOf(path),
        fullPath: `/${shipped}/${path}`,
        isFile: true,
        isDirectory: false,
        toURL: () => address,
        file: (done) => done(new File([content], nameOf(path), { type: content.type })),
        createWriter: refuse,
      };
    };
    return {
      ...readOnly,
      name: nameOf(shipped),
      fullPath: `/${shipped}`,
      isFile: false,
      isDirectory: true,
      toURL: () => `${scheme}${shipped}/`,
      // Asking to create is refused even if the file was shipped.
      getFile: (path, { create }, done, failed) =>
        create ? failed?.(error.noModification) : answer(fetchFile(path), done, failed),
      getDirectory: (_path, _options, _done, failed) => failed?.(error.notFound),
      createReader: () => ({ readEntries: refuse }),
      removeRecursively: refuse,
    };
  }

  return {
    applicationDirectory: `${scheme}application/`,
    dataDirectory: `${scheme}data/`,
    cacheDirectory: `${scheme}cache/`,
    resolveLocalFileSystemURL(address, done, failed) {
      const path = address.replace(scheme, '').replace(/\/$/, '');
      if (path === shipped) {
        done(shippedDirectory());
      } else {
        answer(
          existing(path).then(() => directory(path)),
          done,
          failed,
        );
      }
    },
  };
}
