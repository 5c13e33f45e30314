import { inject, Service } from '@angular/core';
import { finalize, from, Observable, of, shareReplay } from 'rxjs';
import { AppEnvironmentConfig } from '../../../settings/app-environment-config';
import { AppSettings } from '../../../settings/app-settings';
import { ImageSize, type ContentType } from '../enumerations';
import { CoreCOMService } from '../environment/core-com.service';
import { onDevice } from '../files/device-call';
import type { FileEntry, Metadata } from '../files/entries';
import { EnvDir } from '../files/env-dir';
import { SafeFileSystem } from '../files/safe-file-system';
import { HttpService } from '../http/http.service';
import { CoreLogService } from '../log/core-log.service';
import { CoreUtils } from '../utilities/core-utils';
import { readImagePath } from './image-path';

/** Milliseconds after which an in-memory address that nobody asked for is released. */
const expirationTime = 60_000;

const signatures: [RegExp, string][] = [
  [/^.PNG/, 'png'],
  [/^\xff\xd8/, 'jpeg'],
  [/^GIF8/, 'gif'],
  [/^RIFF.{4}WEBP/s, 'webp'],
  [/<svg/, 'svg+xml'],
];

/** A copy's name has no extension, and without its type a drawing is not shown. */
function mediaTypeOf(bytes: string): string {
  const start = bytes.slice(0, 1000);
  const [, type] = signatures.find(([signature]) => signature.test(start)) ?? [];
  return type ? 'image/' + type : '';
}

interface Copy {
  address: string;
  isCurrent: boolean;
  isShipped?: boolean;
}

function fitsScreen(size: number): boolean {
  return CoreUtils.GetViewInnerWidth() <= ImageSize[`Size${size}` as 'Size1'];
}

/**
 * Where the pictures of the restaurant's content come from: in browsers the image server, on phones
 * a copy on the device until the content names a newer picture.
 */
@Service()
export class CoreImageService {
  static readonly loadingImageURL = CoreImageService.getImageURL('image_loading.svg');
  static readonly errorImageURL = CoreImageService.getImageURL('image_error.svg');

  /** Of a picture that comes with every build. */
  static getImageURL(name: string): string {
    return 'assets/core/img/' + name;
  }

  static CreateImageKey(...parts: (string | number | boolean)[]): string {
    return parts.join('_');
  }

  private readonly environment = inject(CoreCOMService).environment;
  private readonly files = inject(SafeFileSystem);
  private readonly httpService = inject(HttpService);
  private readonly log = inject(CoreLogService);

  /** Whether pictures are kept on the device. */
  readonly keepsCopies = this.environment.client.isMobile;

  private columnWidth = 0;
  /** Copies held in memory, by image path. */
  private readonly copies = new Map<string, Copy & { usedAt: number }>();
  private readonly searches = new Map<string, Observable<string>>();

  constructor() {
    if (this.keepsCopies) {
      setInterval(() => this.releaseUnused(), expirationTime);
    } else {
      addEventListener('resize', () => (this.columnWidth = 0));
    }
  }

  /**
   * Addresses for an image element: first what is there, then what is better. Elements that show
   * the same picture share one search and one download. With the size check a shipped copy is the
   * last word only on a screen that is no wider than the `ImageSize` which the width names.
   */
  getURLByPath(path: string, checksSize = false, width = -1): Observable<string> {
    if (!this.keepsCopies) {
      return of(this.getServerURL(path, width));
    }
    const key = CoreImageService.CreateImageKey(path, checksSize, width);
    let search = this.searches.get(key);
    if (!search) {
      search = from(this.search(path, checksSize, width)).pipe(
        finalize(() => this.searches.delete(key)),
        shareReplay(1),
      );
      this.searches.set(key, search);
    }
    return search;
  }

  /** The same by the parts of a path. */
  getURL(
    type: ContentType,
    file: string,
    ymd: number,
    hms: number,
    checksSize = false,
    width = -1,
  ): Observable<string> {
    return this.getURLByPath([type, file, ymd, hms].join('/'), checksSize, width);
  }

  /** The copy on this phone, however old; "" where there is none. */
  async getLocalURLByPath(path: string): Promise<string> {
    const copy = this.keepsCopies ? await this.findCopy(path) : undefined;
    return copy?.address ?? '';
  }

  /** An address for a file's bytes, released like those of the pictures. */
  async getBlobURLForFileEntry(entry: FileEntry): Promise<string> {
    const key = entry.toURL();
    return (this.copyInMemory(key) ?? this.remember(key, await this.read(entry), true)).address;
  }

  /** Unless told, the image server scales to the screen, in browsers to the main column. */
  getServerURL(path: string, width = -1): string {
    if (width === -1) {
      width = this.keepsCopies
        ? CoreUtils.GetViewInnerWidth()
        : (this.columnWidth ||= CoreUtils.GetAPPLogicalWidth());
    }
    const { type, file, version } = readImagePath(path);
    const query = `type=${type}&file=${encodeURIComponent(file)}&width=${width}&v=${version}`;
    return `${AppEnvironmentConfig.ImageServerURI}?${query}`;
  }

  private async findCopy(path: string): Promise<Copy | undefined> {
    return (
      this.copyInMemory(path) ?? (await this.findLocalCopy(path)) ?? this.findShippedCopy(path)
    );
  }

  private async *search(path: string, checksSize: boolean, width: number): AsyncGenerator<string> {
    const copy = await this.findCopy(path);
    if (copy) {
      yield copy.address;
      if (copy.isCurrent && !(checksSize && copy.isShipped && !fitsScreen(width))) {
        return;
      }
    }
    const serverURL = this.getServerURL(path, width);
    let address;
    if (this.environment.networkInformation.isOnline) {
      if (!copy) {
        yield CoreImageService.loadingImageURL;
      }
      address = await this.download(path, serverURL);
    } else {
      this.log.error('CoreImageService.getURL', 'no internet', serverURL);
    }
    // An outdated picture is better than none.
    if (address || !copy) {
      yield address ?? serverURL;
    }
  }

  private copyInMemory(path: string): Copy | undefined {
    const copy = this.copies.get(path);
    if (copy) {
      copy.usedAt = Date.now();
    }
    return copy;
  }

  private async findLocalCopy(path: string): Promise<Copy | undefined> {
    const { folder, file, changedAt } = readImagePath(path);
    try {
      const entry = await this.files.getFile(EnvDir.data, folder, file);
      if (!entry) {
        return undefined;
      }
      const { modificationTime } = await onDevice<Metadata>('getMetadata', (done, failed) =>
        entry.getMetadata(done, failed),
      );
      // With a margin, since the backend's clock may differ.
      const isCurrent = changedAt.getTime() < new Date(modificationTime).setMinutes(-10);
      const content = await this.read(entry);
      // An empty file: the app ended before it could write the picture.
      return content.size ? this.remember(path, content, isCurrent) : undefined;
    } catch (error) {
      this.log.error('CoreImageService.getURL', 'getFile/Data', error);
      return undefined;
    }
  }

  private async read(entry: FileEntry): Promise<Blob> {
    const bytes = await this.files.readFromFileByEntry(entry);
    const content = Uint8Array.from(bytes, (character) => character.charCodeAt(0));
    return new Blob([content], { type: mediaTypeOf(bytes) });
  }

  private async findShippedCopy(path: string): Promise<Copy | undefined> {
    const { folder, file, changedAt } = readImagePath(path);
    try {
      const entry = await this.files.getFile(EnvDir.assets, folder, file);
      return (
        entry && {
          address: `assets/${folder}/${file}`,
          isCurrent: changedAt <= AppSettings.created_at(),
          isShipped: true,
        }
      );
    } catch (error) {
      this.log.error('CoreImageService.getURL', 'getFile/Assets', error);
      return undefined;
    }
  }

  private async download(path: string, serverURL: string): Promise<string | undefined> {
    const request = { method: 'GET', baseURI: serverURL, uri: '', responseType: 'blob' };
    try {
      const { ok, body } = await this.httpService.Request(request);
      if (ok) {
        void this.keep(path, body);
        return this.remember(path, body, true).address;
      }
    } catch (error) {
      this.log.error('CoreImageService.getURL', 'HttpService.Request', request, error);
    }
    return undefined;
  }

  private async keep(path: string, content: Blob): Promise<void> {
    const { folder, file } = readImagePath(path);
    try {
      const entry = await this.files.createFile(EnvDir.data, folder, file);
      await this.files.writeToFileByEntry(entry, content, false);
    } catch (error) {
      this.log.error('CoreImageService.getURL', 'writeToFileByEntry', error);
      // What was written so far would count as a current picture.
      await this.files.removeFile(EnvDir.data, folder, file).catch(() => undefined);
    }
  }

  private remember(path: string, content: Blob, isCurrent: boolean): Copy {
    this.release(path);
    const copy = { address: URL.createObjectURL(content), isCurrent, usedAt: Date.now() };
    this.copies.set(path, copy);
    return copy;
  }

  private release(path: string): void {
    const copy = this.copies.get(path);
    if (copy) {
      URL.revokeObjectURL(copy.address);
      this.copies.delete(path);
    }
  }

  private releaseUnused(): void {
    for (const [path, { usedAt }] of this.copies) {
      if (Date.now() - usedAt > expirationTime) {
        this.release(path);
      }
    }
  }
}
