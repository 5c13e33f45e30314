import { inject, Service } from '@angular/core';
import { Observable, of } from 'rxjs';
import type { ContentType } from '../enumerations';
import { CoreImageService } from './core-image.service';

/** Where the films of the restaurant's content come from. They are never kept on the device. */
@Service()
export class CoreVideoService {
  static readonly errorImageURL = CoreImageService.errorImageURL;

  private readonly images = inject(CoreImageService);
  /** A film keeps its address when the window changes, so that it is not fetched again. */
  private readonly _videoCache = new Map<string, string>();

  getURLByPath(path: string): Observable<string> {
    return of(this.addressOf(path));
  }

  getURL(type: ContentType, file: string, ymd: number, hms: number): Observable<string> {
    return this.getURLByPath([type, file, ymd, hms].join('/'));
  }

  addressOf(path: string): string {
    const address = this._videoCache.get(path) ?? this.images.getServerURL(path);
    this._videoCache.set(path, address);
    return address;
  }
}
