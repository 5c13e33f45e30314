/*
 * Runs the file operations against a simulated phone, mostly through `SafeFileSystem` and so
 * through its lock. Tests that need a method it does not offer take the environment's file system,
 * and some make a new `FileSystemDefault` to get one that remembers no entries. Each test on the
 * phone begins without the `store` folder. The last tests check the addresses of the shipped
 * files, with no phone at all.
 */
import { TestBed } from '@angular/core/testing';
import { playSimulatedPhone } from '../../../testing/simulated-phone';
import { CoreCOMService } from '../environment/core-com.service';
import type { FileEntry } from './entries';
import { EnvDir } from './env-dir';
import { FileSystemDefault } from './file-system-default';
import { SafeFileSystem } from './safe-file-system';

describe('files on a phone', () => {
  let files: SafeFileSystem;
  const fileSystem = () => TestBed.inject(CoreCOMService).environment.fileSystem;
  const read = (path: string, name: string) => files.readStringFromFile(EnvDir.data, path, name);

  // Creates the file first, since writing demands an existing one. It returns the entry so that a
  // test can go on writing to the same file.
  async function write(path: string, name: string, text: string): Promise<FileEntry> {
    const file = await files.createFile(EnvDir.data, path, name);
    await files.writeStringToFileByEntry(file, text, false);
    return file;
  }

  beforeEach(async () => {
    playSimulatedPhone();
    files = TestBed.inject(SafeFileSystem);
    // Clears what an earlier test may have left; if the folder is missing, this still succeeds.
    await files.removeAllSubDirectories(EnvDir.data, 'store');
  });

  it('survive a restart of the app', async () => {
    expect(await files.getFile(EnvDir.data, 'store/product', '7.json')).toBeUndefined();
    await write('store/product', '7.json', 'Käsespätzle');
    playSimulatedPhone();
    // The new instance has an empty `known`, so the text must come from the phone's storage. The
    // umlaut shows that it is decoded as text and not byte by byte.
    expect(await new FileSystemDefault().readStringFromFile(1, 'store/product', '7.json')).toBe(
      'Käsespätzle',
    );
  });

  it('hold exactly what was written last', async () => {
    const file = await write('store', 'news.json', 'a long text');
    // The second text is shorter on purpose: without emptying the file first, the rest of the long
    // one would remain.
    await files.writeStringToFileByEntry(file, 'short', false);
    expect(await read('store', 'news.json')).toBe('short');
    await files.writeStringToFileByEntry(file, '', false);
    expect(await read('store', 'news.json')).toBe('');
  });

  it('take lines in the order of the calls', async () => {
    const file = await write('store', 'log', '');
    const numbers = Array.from({ length: 10 }, (_, index) => index);
    // All ten calls start without waiting for each other. Each append begins at the length its
    // writer saw on opening, so overlapping ones could overwrite each other.
    await Promise.all(
      numbers.map((number) => files.writeStringToFileByEntry(file, String(number), true)),
    );
    expect(await read('store', 'log')).toBe('0123456789');
  });

  it('are all listed, though the phone names them in parts', async () => {
    await Promise.all(Array.from({ length: 25 }, (_, index) => write('store', `${index}`, '')));
    await files.createDirectory(EnvDir.data, 'store/product');
    // 25 files and one folder; the folder must be missing from the count of files below.
    expect(await files.getAllEntries(EnvDir.data, 'store')).toHaveLength(26);
    expect(await files.getAllFiles(EnvDir.data, 'store')).toHaveLength(25);
  });

  // Each way of removing must also clear `known`. Otherwise the second `write` would get the old
  // entry back and fail on opening it.
  it.each([
    ['one by one', () => files.removeFile(EnvDir.data, 'store/product', '7.json')],
    ['with their folder', () => files.removeAllSubDirectories(EnvDir.data, 'store/product')],
    ['with a folder above', () => files.removeAllSubDirectories(EnvDir.data, 'store')],
    [
      'by a pattern',
      () => fileSystem().removeFilesByFilter(EnvDir.data, 'store/product', /^\d+\.json$/),
    ],
  ])('can be written again after they were removed %s', async (_, remove) => {
    await write('store/product', '7.json', 'old');
    await remove();
    await write('store/product', '7.json', 'new');
    expect(await read('store/product', '7.json')).toBe('new');
  });

  it('are looked up afresh when the system had removed them', async () => {
    await write('store', 'news.json', 'old');
    // A separate instance removes the file, so the app's own one still remembers it, just as when
    // the system deletes something.
    await new FileSystemDefault().removeFile(EnvDir.data, 'store', 'news.json');
    // This write uses the outdated entry and fails, which makes `use` forget it; the next one
    // creates the file anew.
    await expect(write('store', 'news.json', 'lost')).rejects.toContain('File not found');
    await write('store', 'news.json', 'new');
    expect(await read('store', 'news.json')).toBe('new');
  });

  it('count as removed when they are not there', async () => {
    expect(await files.removeFile(EnvDir.data, 'nowhere', 'nothing')).toBe(true);
    expect(await files.removeAllFiles(EnvDir.data, 'nowhere')).toBe(true);
  });

  it('go on after a call that the phone never answers', async () => {
    const file = await write('store', 'news.json', 'text');
    // Only the timeout functions are replaced, so the limit of 30 seconds can pass at once.
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
    // Calls neither callback, like a phone that does not answer.
    const silent = { ...file, createWriter: () => undefined };
    // The expectation is attached before the time moves on, so that the rejection already has a
    // handler when it comes.
    const stuck = expect(files.writeStringToFileByEntry(silent, 'x', false)).rejects.toBe(
      'writeToFile(news.json): Abort error',
    );
    // Waits in the lock behind the stuck write and can start only after that has failed. It finds
    // the old text, as no writer was ever opened.
    const next = read('store', 'news.json');
    await vi.advanceTimersByTimeAsync(30_000);
    vi.useRealTimers();
    await stuck;
    expect(await next).toBe('text');
  });

  it('fail with a text', async () => {
    await expect(fileSystem().GetEnvDirEntry(7 as EnvDir)).rejects.toBe('env_dir is not known.');
    // The empty path leaves only the slash before the name in the text.
    await expect(files.createFile(EnvDir.assets, '', 'new.json')).rejects.toBe(
      'createFile(/new.json): Modification not allwed',
    );
    expect(FileSystemDefault.GetFileErrorMessage({ code: 42 })).toBe('Unknown errorcode 42');
  });
});

it.each([
  ['without a bridge', undefined, false, 'www/assets/'],
  ['in a browser', {}, false, '/assets/'],
])('finds the shipped files %s', (_, bridge, webPath, address) => {
  // The empty bridge has no `files`, so the address is taken from the page's own path.
  window.deviceBridge = bridge;
  expect(FileSystemDefault.GetLocalDirpath(EnvDir.assets, webPath)).toBe(address);
});
