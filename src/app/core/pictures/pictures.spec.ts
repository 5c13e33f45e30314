/*
 * Checks which addresses the picture service hands out, in what order, and what the picture
 * element makes of them. Each test calls `start` to choose phone or browser. The device's files
 * live in `stored`, and the object URLs lead to blobs in `inMemory`. `addresses` collects an
 * answer from first to last, with the bytes in place of a blob address, so 'old' means a copy on
 * the device and 'new' a download. Storing may go on after an answer is complete, so checks of
 * `stored` wait.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { lastValueFrom, map, toArray } from 'rxjs';
import { CoreCOMService } from '../environment/core-com.service';
import { EnvDir } from '../files/env-dir';
import { SafeFileSystem } from '../files/safe-file-system';
import { HttpService } from '../http/http.service';
import { CoreLogService } from '../log/core-log.service';
import { CoreUtils } from '../utilities/core-utils';
import { CoreImageDirective } from './core-image.directive';
import { CoreImageService } from './core-image.service';

/**
 * Type, file, day and time of the last change, as `readImagePath` splits them: the version is
 * 20240110_135500, the change happened at 13:55:00.
 */
const path = '17/501_photo_102/20240110/135500';
const localFile = 'data/images/product/501_photo_102';
const serverURL = /\/ImageHandler\.ashx\?type=17&file=501_photo_102&width=\d+&v=20240110_135500$/;

/** What lies behind the addresses made of bytes. */
const inMemory = new Map<string, Blob>();
/**
 * Keeps counting across tests, because `inMemory` still holds entries of earlier ones and an
 * address must not repeat.
 */
let made = 0;
let stored: Map<string, { content: string; at: Date }>;
let environment: { client: object; networkInformation: { isOnline: boolean } };

const fileAt = (dir: EnvDir, folder: string, name: string) => `${EnvDir[dir]}/${folder}/${name}`;
const files = {
  getFile: vi.fn(async (...place: Parameters<typeof fileAt>) => {
    const key = fileAt(...place);
    const file = stored.get(key);
    const getMetadata = (done: (metadata: object) => void) => done({ modificationTime: file!.at });
    return file && { key, getMetadata };
  }),
  readFromFileByEntry: async ({ key }: { key: string }) => stored.get(key)!.content,
  createFile: async (...place: Parameters<typeof fileAt>) => {
    // The entry exists, empty, before the bytes arrive, so a write that fails leaves an empty file
    // until something removes it.
    stored.set(fileAt(...place), { content: '', at: new Date() });
    return { key: fileAt(...place) };
  },
  writeToFileByEntry: vi.fn(async ({ key }: { key: string }, content: Blob) => {
    stored.set(key, { content: await content.text(), at: new Date() });
  }),
  removeFile: async (...place: Parameters<typeof fileAt>) => stored.delete(fileAt(...place)),
};
const Request = vi.fn();

function start(client: { isMobile: boolean }): CoreImageService {
  environment = { client, networkInformation: { isOnline: true } };
  TestBed.configureTestingModule({
    providers: [
      { provide: CoreCOMService, useValue: { environment } },
      { provide: SafeFileSystem, useValue: files },
      { provide: HttpService, useValue: { Request } },
      { provide: CoreLogService, useValue: { error: () => undefined } },
    ],
  });
  return TestBed.inject(CoreImageService);
}

/** The addresses in their order; for those made of bytes, the bytes. */
async function addresses(
  images: CoreImageService,
  image = path,
  checksSize?: boolean,
  width?: number,
): Promise<string[]> {
  // The bytes are read as soon as an address is emitted, so a later revocation does no harm.
  // `toArray` waits for the stream to complete; one that stays open would let the test time out.
  const contents = images.getURLByPath(image, checksSize, width).pipe(
    map((address) => inMemory.get(address)?.text() ?? address),
    toArray(),
  );
  return Promise.all(await lastValueFrom(contents));
}

beforeEach(() => {
  stored = new Map();
  files.getFile.mockClear();
  // `mockReset` also drops a reply that an earlier test has set, while `mockClear` above forgets
  // calls but keeps the fake `getFile`.
  Request.mockReset().mockImplementation(async () => ({ ok: true, body: new Blob(['new']) }));
  URL.createObjectURL = (content: Blob) => {
    const address = `blob:${++made}`;
    inMemory.set(address, content);
    return address;
  };
  URL.revokeObjectURL = (address) => void inMemory.delete(address);
});

describe('pictures on phones', () => {
  const written = (at: string) => ({ content: 'old', at: new Date(at) });
  const refused = async () => ({ ok: false });
  const { loadingImageURL } = CoreImageService;

  // The content changed at 13:55:00. A copy written at 14:37:22, 42 minutes later, is shown and
  // then replaced, while one from 15:02, 67 minutes later, counts as fresh. An empty file counts
  // as no copy. When the download is refused, the old copy stays or, without one, the server's
  // address follows the loading picture.
  it.each([
    ['a fresh copy', { [localFile]: written('2024-01-10 15:02') }, undefined, ['old']],
    [
      'a copy that may be old',
      { [localFile]: written('2024-01-10 14:37:22') },
      undefined,
      ['old', 'new'],
    ],
    ['an old copy, server down', { [localFile]: written('2023-01-01') }, refused, ['old']],
    [
      'an empty copy',
      { [localFile]: { content: '', at: new Date() } },
      undefined,
      [loadingImageURL, 'new'],
    ],
    ['no copy', {}, undefined, [loadingImageURL, 'new']],
    ['no copy, server down', {}, refused, [loadingImageURL, expect.stringMatching(serverURL)]],
  ])('%s', async (_, present, reply, expected) => {
    const images = start({ isMobile: true });
    stored = new Map(Object.entries(present));
    if (reply) {
      Request.mockImplementation(reply);
    }
    expect(await addresses(images)).toEqual(expected);
  });

  it('offline, show what there is', async () => {
    const images = start({ isMobile: true });
    environment.networkInformation.isOnline = false;
    expect(await addresses(images)).toEqual([expect.stringMatching(serverURL)]);
    stored.set(localFile, written('2023-01-01'));
    expect(await addresses(images)).toEqual(['old']);
    expect(Request).not.toHaveBeenCalled();
  });

  // One second decides: 11:28:02 gets the shipped file alone, 11:28:03 gets it first and then the
  // download. Shipped files keep their plain path instead of a blob address.
  it('come with the app until the content names a newer one', async () => {
    const images = start({ isMobile: true });
    stored.set('assets/images/product/501_photo_102', written('2023-09-26'));
    const shipped = 'assets/images/product/501_photo_102';
    expect(await addresses(images, '17/501_photo_102/20230926/112802')).toEqual([shipped]);
    expect(await addresses(images, '17/501_photo_102/20230926/112803')).toEqual([shipped, 'new']);
  });

  // The content's time, 20230926/0, lies before the limit in the test above, so the download here
  // comes from the size check. For size 2 the shipped picture is enough at 828 but not at 829; for
  // -1 it is not enough even at 320.
  it.each([
    ['a small screen', 828, 2, []],
    ['a wider screen', 829, 2, ['new']],
    ['no size named', 320, -1, ['new']],
  ])(
    'that came with the app show at once under the size check, %s',
    async (_, screen, size, next) => {
      const images = start({ isMobile: true });
      vi.spyOn(CoreUtils, 'GetViewInnerWidth').mockReturnValue(screen);
      const shipped = 'assets/images/product/501_photo_102';
      stored.set(shipped, written('2023-09-26'));
      expect(await addresses(images, '17/501_photo_102/20230926/0', true, size)).toEqual([
        shipped,
        ...next,
      ]);
    },
  );

  it.each([
    ['\x89PNG\r\n', 'image/png'],
    ['\xff\xd8\xff\xe0', 'image/jpeg'],
    ['RIFF\n\0\0\0WEBP', 'image/webp'],
    ['<?xml version="1.0"?>\n<svg/>', 'image/svg+xml'],
  ])('keep their bytes and media type on the device, %j', async (content, type) => {
    const images = start({ isMobile: true });
    expect(await images.getLocalURLByPath(path)).toBe('');
    stored.set(localFile, { content, at: new Date('2023-01-01') });
    const copy = inMemory.get(await images.getLocalURLByPath(path));
    // One character must become one byte: '\x89PNG\r\n' has 6 characters but would take 7 bytes as
    // UTF-8. The media type has to come from the content, as the file name has no extension.
    expect(copy).toMatchObject({ type, size: content.length });
    expect(Request).not.toHaveBeenCalled();
  });

  it('are downloaded once for all elements and kept', async () => {
    const images = start({ isMobile: true });
    // Both calls begin before either has its answer and share one request. The later call gets
    // 'new' without the loading picture before it.
    await Promise.all([addresses(images), addresses(images)]);
    expect(await addresses(images)).toEqual(['new']);
    expect(Request).toHaveBeenCalledOnce();
    await vi.waitFor(() => expect(stored.get(localFile)?.content).toBe('new'));
  });

  it('leave no half-written file, and still arrive when files fail', async () => {
    const images = start({ isMobile: true });
    // A failed read counts as no copy. The failed write comes after `createFile` has made an empty
    // entry, which must be gone in the end.
    files.getFile.mockRejectedValueOnce('Abort error');
    files.writeToFileByEntry.mockRejectedValueOnce('Storage quota exceeded');
    expect(await addresses(images)).toEqual([loadingImageURL, 'new']);
    await vi.waitFor(() => expect(stored.size).toBe(0));
  });

  it('of the same name lie apart', async () => {
    const images = start({ isMobile: true });
    await addresses(images, '22/0_photo_102/20240110/0');
    await addresses(images, '24/0_photo_102/20240110/0');
    await vi.waitFor(() => expect(stored.size).toBe(2));
  });

  it('leave memory when nobody has asked for them for a minute', async () => {
    vi.useFakeTimers();
    const images = start({ isMobile: true });
    await addresses(images);
    // Earlier tests leave entries behind, so the count is compared with this one and not with a
    // fixed number. The picture is still held after one minute and released after two.
    const held = inMemory.size;
    vi.advanceTimersByTime(60_000);
    expect(inMemory.size).toBe(held);
    vi.advanceTimersByTime(60_000);
    expect(inMemory.size).toBe(held - 1);
    vi.useRealTimers();
    // The copy written to the device answers now, so the number of requests stays at one.
    expect(await addresses(images)).toEqual(['new']);
    expect(Request).toHaveBeenCalledOnce();
  });
});

it('takes pictures in browsers from the image server, measuring once per window size', async () => {
  const measure = vi.spyOn(CoreUtils, 'GetAPPLogicalWidth').mockReturnValue(784);
  const images = start({ isMobile: false });
  // The first call measures the window and the second reuses the width; after a resize the next
  // call measures again.
  await addresses(images);
  expect(await addresses(images)).toEqual([expect.stringMatching(/&width=784&v=/)]);
  expect(measure).toHaveBeenCalledOnce();
  measure.mockReturnValue(360);
  window.dispatchEvent(new Event('resize'));
  expect(await addresses(images)).toEqual([expect.stringMatching(/&width=360&v=/)]);
});

describe('the picture element', () => {
  @Component({
    imports: [CoreImageDirective],
    template: `<img class="qd_image" alt="" [src]="path()" />`,
  })
  class Host {
    readonly path = signal(path);
  }

  it('fades in what has arrived and shows a sign for what has not, until there is a connection', async () => {
    start({ isMobile: false });
    const fixture = TestBed.createComponent(Host);
    await fixture.whenStable();
    const image: HTMLImageElement = fixture.nativeElement.querySelector('img');
    expect(image.src).toMatch(serverURL);
    expect(image.loading).toBe('lazy');
    expect(image.classList).not.toContain('shown');
    image.dispatchEvent(new Event('load'));
    expect(image.classList).toContain('shown');

    fixture.componentInstance.path.set('17/502_photo_102/20240110/0');
    await fixture.whenStable();
    expect(image.classList).not.toContain('shown');
    image.dispatchEvent(new Event('error'));
    expect(image.src).toContain(CoreImageService.errorImageURL);
    // The new connection clears the failed path, so the same picture is tried again.
    window.dispatchEvent(new Event('online'));
    expect(image.src).toContain('file=502_photo_102');

    fixture.componentInstance.path.set('');
    await fixture.whenStable();
    expect(image.hasAttribute('src')).toBe(false);
  });

  it('on phones, downloads nothing before it comes near the screen', async () => {
    // Set when the directive creates its observer, so it can be called once the fixture is stable.
    let comeNear!: (changes: { isIntersecting: boolean }[]) => void;
    vi.stubGlobal(
      'IntersectionObserver',
      class {
        observe = vi.fn();
        disconnect = vi.fn();
        constructor(changed: typeof comeNear) {
          comeNear = changed;
        }
      },
    );
    start({ isMobile: true });
    const fixture = TestBed.createComponent(Host);
    await fixture.whenStable();
    comeNear([{ isIntersecting: false }]);
    // Gives pending promises a turn; otherwise a file access begun too early could go unnoticed.
    await new Promise((resolve) => setTimeout(resolve));
    expect(files.getFile).not.toHaveBeenCalled();
    comeNear([{ isIntersecting: true }]);
    const image: HTMLImageElement = fixture.nativeElement.querySelector('img');
    await vi.waitFor(() => expect(image.src).toMatch(/^blob:/));
  });
});
