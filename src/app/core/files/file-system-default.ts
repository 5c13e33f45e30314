/*
 * Turns the phone's callback-style file entries into promises. The methods that take a directory
 * and a path look up the entry and hand it to their `ByEntry` partner, which does the work.
 * Entries that were found stay in `known`, which look-ups read first and which removals and failed
 * openings must clear. Device calls go through `tryOnDevice` where a missing entry or an empty
 * answer is acceptable, and through `onDevice` where it is a failure. Nothing here puts
 * overlapping calls in order; `SafeFileSystem` does that.
 */
import type { DeviceBridge } from '../environment/device-bridge';
import { fileErrorText, onDevice, tryOnDevice, type DeviceCall } from './device-call';
import type { DirectoryEntry, Entry, FileEntry, FileError, FileWriter, Progress } from './entries';
import { EnvDir } from './env-dir';

/**
 * An empty path adds no slash, because a path with a slash in front would no longer be relative to
 * the directory it is looked up in.
 */
const join = (path: string, name: string) => (path ? `${path}/${name}` : name);

/** With a slash at the end for files too: whatever lies in a folder begins with its address. */
const addressOf = (entry: Entry) => entry.toURL().replace(/\/?$/, '/');

/**
 * The phone's files; browsers have none. Looking up what does not exist gives nothing, removing it
 * counts as done; every other failure is a text.
 */
export class FileSystemDefault {
  /** Entries already found, by directory and path. Saves calls through the bridge. */
  private readonly known = new Map<string, Entry>();

  /** With `webPath` the address under which the page itself reaches the shipped files. */
  static GetLocalDirpath(dir: EnvDir, webPath: boolean): string {
    const bridge: DeviceBridge | undefined = window.deviceBridge;
    // Without a bridge, `dir` and `webPath` make no difference.
    if (!bridge) {
      return 'www/assets/';
    }
    if (!bridge.files || webPath) {
      // Takes the first part of the page's path unless that is the page itself: `/app/index.html`
      // gives `/app/assets/`. For `/index.html` the folder becomes empty, and the double slash of
      // `//assets/` is then reduced to `/assets/`.
      const folder = location.pathname.split('/')[1].replace(/^.*\.html$/, '');
      return `/${folder}/assets/`.replace('//', '/');
    }
    switch (dir) {
      case EnvDir.assets:
        return bridge.files.applicationDirectory + 'www/assets/';
      case EnvDir.data:
        return bridge.files.dataDirectory;
      case EnvDir.cache:
        return bridge.files.cacheDirectory;
    }
  }

  static GetFileErrorMessage(error: FileError): string {
    return fileErrorText(error);
  }

  /**
   * Only tells the caller; the writing methods do not ask it, and the refusal comes from the
   * phone.
   */
  isReadOnly(dir: EnvDir): boolean {
    return dir === EnvDir.assets;
  }

  async GetEnvDirEntry(dir: EnvDir): Promise<DirectoryEntry> {
    // A numeric enum also holds its numbers as keys, so 0, 1 and 2 pass and 7 fails before the
    // bridge is called.
    if (!(dir in EnvDir)) {
      throw 'env_dir is not known.';
    }
    // The root is remembered under the empty path, for example as `1/` for the data directory.
    return this.remember(dir, '', () =>
      onDevice<DirectoryEntry>('GetEnvDir>resolveLocalFileSystemURL', (done, failed) => {
        const address = FileSystemDefault.GetLocalDirpath(dir, false);
        const files = window.deviceBridge?.files;
        return files
          ? files.resolveLocalFileSystemURL(address, done, failed)
          : failed('GetEnvDir>resolveLocalFileSystemURL: no files in browsers');
      }),
    );
  }

  async getDirectory(dir: EnvDir, path: string): Promise<DirectoryEntry | undefined> {
    const root = await this.GetEnvDirEntry(dir);
    // The empty path means the root itself, which must exist; any other path may give undefined.
    return path
      ? this.remember(dir, path, () =>
          tryOnDevice<DirectoryEntry>(`getDirectory(${path})`, (done, failed) =>
            root.getDirectory(path, {}, done, failed),
          ),
        )
      : root;
  }

  async getFile(dir: EnvDir, path: string, name: string): Promise<FileEntry | undefined> {
    const root = await this.GetEnvDirEntry(dir);
    const file = join(path, name);
    return this.remember(dir, file, () =>
      tryOnDevice<FileEntry>(`getFile(${file})`, (done, failed) =>
        root.getFile(file, {}, done, failed),
      ),
    );
  }

  /** Every missing level of the path is created. */
  async createDirectory(dir: EnvDir, path: string): Promise<DirectoryEntry> {
    // Must come before `remember`: for an empty path both use the same key, so the root is found
    // there and the walk below does not run.
    const root = await this.GetEnvDirEntry(dir);
    return this.remember(dir, path, async () => {
      let directory = root;
      // The phone creates one level at a time. For `store/product` it first opens or creates
      // `store`, then `product` inside it; only the last one is remembered under this path.
      for (const name of path.split('/')) {
        const parent = directory;
        directory = await onDevice(`createDirectories(${path})`, (done, failed) =>
          parent.getDirectory(name, { create: true }, done, failed),
        );
      }
      return directory;
    });
  }

  /** An existing file is opened unchanged. */
  createFile(dir: EnvDir, path: string, name: string): Promise<FileEntry> {
    // A remembered file is returned without asking the phone, so if the system has deleted it
    // meanwhile, this shows only when it is opened.
    return this.remember(dir, join(path, name), async () => {
      const directory = await this.createDirectory(dir, path);
      return onDevice<FileEntry>(`createFile(${path}/${name})`, (done, failed) =>
        directory.getFile(name, { create: true }, done, failed),
      );
    });
  }

  async getAllEntries(dir: EnvDir, path: string): Promise<Entry[]> {
    return this.getAllEntriesByEntry(await this.existingDirectory(dir, path));
  }

  async getAllFiles(dir: EnvDir, path: string): Promise<FileEntry[]> {
    return this.getAllFilesByEntry(await this.existingDirectory(dir, path));
  }

  async getAllSubDirectories(dir: EnvDir, path: string): Promise<DirectoryEntry[]> {
    return this.getAllSubDirectoriesByEntry(await this.existingDirectory(dir, path));
  }

  async getAllEntriesByEntry(directory: DirectoryEntry): Promise<Entry[]> {
    // One reader serves the whole loop, because it keeps its place in the list; a new one would
    // begin again at the first entry.
    const reader = directory.createReader();
    const entries: Entry[] = [];
    for (;;) {
      const some = await onDevice<Entry[]>(`getAllEntries(${directory.name})`, (done, failed) =>
        reader.readEntries(done, failed),
      );
      // Only an empty part ends the loop. A short one does not, as the phone may split the list as
      // it likes.
      if (!some.length) {
        return entries;
      }
      entries.push(...some);
    }
  }

  async getAllFilesByEntry(directory: DirectoryEntry): Promise<FileEntry[]> {
    // The check on `isFile` also narrows the type, so the result needs no cast.
    return (await this.getAllEntriesByEntry(directory)).filter((entry) => entry.isFile);
  }

  async getAllSubDirectoriesByEntry(directory: DirectoryEntry): Promise<DirectoryEntry[]> {
    return (await this.getAllEntriesByEntry(directory)).filter((entry) => entry.isDirectory);
  }

  async removeFile(dir: EnvDir, path: string, name: string): Promise<true> {
    const file = await this.getFile(dir, path, name);
    // A missing file gives true at once, without a removal call.
    return !file || this.removeFileByEntry(file);
  }

  /** Only an empty directory can be removed. */
  async removeDirectory(dir: EnvDir, path: string): Promise<true> {
    const directory = await this.getDirectory(dir, path);
    return !directory || this.removeDirectoryByEntry(directory);
  }

  /** Everything in the directory goes, and the directory itself too. */
  async removeAllSubDirectories(dir: EnvDir, path: string): Promise<true> {
    const directory = await this.getDirectory(dir, path);
    return !directory || this.removeAllSubDirectoriesByEntry(directory);
  }

  /** The files and empty directories that lie directly in the directory go. */
  async removeAllFiles(dir: EnvDir, path: string): Promise<true> {
    const directory = await this.getDirectory(dir, path);
    return !directory || this.removeAllFilesByEntry(directory);
  }

  /**
   * The pattern must not have the `g` or `y` flag: `test` would then carry its position from one
   * name to the next and could pass over files that match. A missing directory counts as having no
   * files.
   */
  async removeFilesByFilter(dir: EnvDir, path: string, name: RegExp): Promise<void> {
    const directory = await this.getDirectory(dir, path);
    const files = directory ? await this.getAllFilesByEntry(directory) : [];
    await Promise.all(
      files.filter((file) => name.test(file.name)).map((file) => this.removeFileByEntry(file)),
    );
  }

  removeFileByEntry(file: FileEntry): Promise<true> {
    return this.remove(file, `removeFile(${file.name})`);
  }

  removeDirectoryByEntry(directory: DirectoryEntry): Promise<true> {
    return this.remove(directory, `removeDirectory(${directory.name})`);
  }

  removeAllSubDirectoriesByEntry(directory: DirectoryEntry): Promise<true> {
    // Replaces the default call of `remove`, which would refuse a directory with contents.
    return this.remove(directory, `removeAllSubDirectories(${directory.name})`, (done, failed) =>
      directory.removeRecursively(done, failed),
    );
  }

  async removeAllFilesByEntry(directory: DirectoryEntry): Promise<true> {
    const entries = await this.getAllEntriesByEntry(directory);
    const step = `removeAllFiles(${directory.name})`;
    // The removals run side by side. The first failure rejects the whole call, while the others
    // that have started still go on.
    await Promise.all(entries.map((entry) => this.remove(entry, step)));
    return true;
  }

  async writeToFile(
    dir: EnvDir,
    path: string,
    name: string,
    data: BlobPart,
    append: boolean,
    progress?: Progress,
  ): Promise<void> {
    // Writing does not create the file; `createFile` has to come first, or this fails with a text.
    const file = await this.existingFile(dir, path, name);
    return this.writeToFileByEntry(file, data, append, progress);
  }

  async writeStringToFile(
    dir: EnvDir,
    path: string,
    name: string,
    text: string,
    append: boolean,
    progress?: Progress,
  ): Promise<void> {
    const file = await this.existingFile(dir, path, name);
    return this.writeStringToFileByEntry(file, text, append, progress);
  }

  async readFromFile(
    dir: EnvDir,
    path: string,
    name: string,
    progress?: Progress,
  ): Promise<string> {
    return this.readFromFileByEntry(await this.existingFile(dir, path, name), progress);
  }

  async readStringFromFile(
    dir: EnvDir,
    path: string,
    name: string,
    progress?: Progress,
  ): Promise<string> {
    return this.readStringFromFileByEntry(await this.existingFile(dir, path, name), progress);
  }

  /** Without `append` the file then holds exactly the new content. */
  async writeToFileByEntry(
    file: FileEntry,
    data: BlobPart,
    append: boolean,
    progress?: Progress,
  ): Promise<void> {
    const step = `writeToFile(${file.name})`;
    // Goes through `use`, so that a remembered file that no longer exists is dropped from `known`.
    const writer = await this.use<FileWriter>(file, step, (done, failed) =>
      file.createWriter(done, failed),
    );
    // Runs one operation of the writer and waits for its end. It uses `tryOnDevice` because
    // `done()` passes no result, which `onDevice` would take for a missing file. Each run has the
    // time limit of one device call.
    const run = (start: () => void, listener: Progress | null = null) =>
      tryOnDevice<void>(step, (done, failed) => {
        writer.onwritestart = writer.onprogress = writer.onwrite = listener;
        writer.onabort = () => failed(`${step} onabort`);
        writer.onerror = () => failed(`${step} onerror`);
        // Also fires after an abort or error, but by then `failed` has settled the promise and
        // `done` has no effect.
        writer.onwriteend = (event) => {
          listener?.(event);
          done();
        };
        start();
      });
    if (append) {
      // Moves to the end, since a new writer starts at position 0 and would overwrite the
      // beginning.
      writer.seek(writer.length);
    } else {
      // Emptying must finish before the write starts, as a writer takes one operation at a time.
      // Without it, `short` written over `a long text` would leave `shortg text`. It runs without
      // the listener, so `progress` hears only of the real write.
      await run(() => writer.truncate(0));
    }
    await run(() => writer.write(data instanceof Blob ? data : new Blob([data])), progress);
  }

  writeStringToFileByEntry(
    file: FileEntry,
    text: string,
    append: boolean,
    progress?: Progress,
  ): Promise<void> {
    // A blob stores text as UTF-8, so `Käse` takes five bytes. `readStringFromFile` gives its four
    // characters back, while `readFromFile` returns five.
    const data = new Blob([text], { type: 'text/plain' });
    return this.writeToFileByEntry(file, data, append, progress);
  }

  /** One character for each byte. */
  readFromFileByEntry(file: FileEntry, progress?: Progress): Promise<string> {
    return this.read(file, (reader, content) => reader.readAsBinaryString(content), progress);
  }

  readStringFromFileByEntry(file: FileEntry, progress?: Progress): Promise<string> {
    return this.read(file, (reader, content) => reader.readAsText(content), progress);
  }

  private async read(
    entry: FileEntry,
    start: (reader: FileReader, content: File) => void,
    progress: Progress | null = null,
  ): Promise<string> {
    // Asking for the file's content is where a vanished file is noticed, and `use` then forgets
    // it.
    const content = await this.use<File>(entry, `file(${entry.name})`, (done, failed) =>
      entry.file(done, failed),
    );
    const step = `readFromFile(${content.name})`;
    // An empty file gives an empty string, not undefined, and so does not count as missing here.
    return onDevice<string>(step, (done, failed) => {
      const reader = new FileReader();
      reader.onloadstart = reader.onprogress = reader.onload = progress;
      reader.onabort = () => failed(`${step} onabort`);
      reader.onerror = () => failed(`${step} onerror`);
      // Follows success and failure alike; after an abort or error the promise is already
      // rejected, so the empty result goes nowhere.
      reader.onloadend = (event) => {
        progress?.(event);
        done(reader.result as string);
      };
      start(reader, content);
    });
  }

  /**
   * Turns the undefined of a look-up into a failure, for the operations that cannot work without a
   * directory.
   */
  private async existingDirectory(dir: EnvDir, path: string): Promise<DirectoryEntry> {
    const directory = await this.getDirectory(dir, path);
    if (!directory) {
      throw `There is no directory ${path}`;
    }
    return directory;
  }

  private async existingFile(dir: EnvDir, path: string, name: string): Promise<FileEntry> {
    const file = await this.getFile(dir, path, name);
    if (!file) {
      throw `There is no file ${join(path, name)}`;
    }
    return file;
  }

  private async remember<Found extends Entry | undefined>(
    dir: EnvDir,
    path: string,
    find: () => Promise<Found>,
  ): Promise<Found> {
    // The directory's number keeps equal paths apart: `1/store/news.json` is in the data
    // directory, `2/store/news.json` in the cache.
    const key = `${dir}/${path}`;
    const entry = (this.known.get(key) as Found | undefined) ?? (await find());
    // A miss is not stored, so a file that is created later is found by the next look-up.
    if (entry) {
      this.known.set(key, entry);
    }
    return entry;
  }

  private async remove(
    entry: Entry,
    step: string,
    call: DeviceCall<void> = (done, failed) => entry.remove(done, failed),
  ): Promise<true> {
    // A missing entry resolves here like a removed one, and both are then forgotten. Any other
    // failure throws first and leaves the entry in `known`, as it still exists.
    await tryOnDevice(step, call);
    this.forget(entry);
    return true;
  }

  /** Opens a file for reading or writing. One that has vanished is looked up afresh next time. */
  private async use<Result>(
    file: FileEntry,
    step: string,
    call: DeviceCall<Result>,
  ): Promise<Result> {
    try {
      return await onDevice(step, call);
    } catch (error) {
      // Every failure drops the entry, a passed time limit too; the cost is just one more look-up.
      this.forget(file);
      throw error;
    }
  }

  /** Removes the entry from `known`; for a directory, also everything in it. */
  private forget(removed: Entry): void {
    // The closing slash keeps neighbours apart: removing `store` drops `store/product/7.json`, but
    // not `store2`. Deleting from a map while looping over it is allowed.
    const address = addressOf(removed);
    for (const [key, entry] of this.known) {
      if (addressOf(entry).startsWith(address)) {
        this.known.delete(key);
      }
    }
  }
}
