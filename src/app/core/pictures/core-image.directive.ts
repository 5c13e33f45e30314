import { Directive, ElementRef, inject, input, OnChanges, OnDestroy } from '@angular/core';
import { of, Subscription, switchMap } from 'rxjs';
import { withNextConnection } from '../utilities/next-connection';
import { CoreImageService } from './core-image.service';
import { nearView } from './near-view';

/** A picture that comes within so many milliseconds came with its screen, and does not fade in. */
const noticeable = 200;

/**
 * Shows a picture of the restaurant's content. Its box keeps size and ground until the picture fades
 * in: `<div class="photo"><img class="qd_image" [src]="news.image_photo" alt="" /></div>`.
 */
@Directive({ selector: 'img.qd_image' })
export class CoreImageDirective implements OnChanges, OnDestroy {
  /** An image path; empty when there is no picture. */
  readonly src = input.required<string | undefined>();
  /** With "1" the copy that came with the app, which may be small, gives way to a download. */
  readonly ignore_assets = input<string>();
  /** Pixels, for a thumbnail. Phones keep one copy for all boxes. */
  readonly boxWidth = input(-1);
  /** "eager" also loads what is out of sight. */
  readonly loading = input<'lazy' | 'eager'>('lazy');

  private readonly image = inject<ElementRef<HTMLImageElement>>(ElementRef).nativeElement;
  private readonly images = inject(CoreImageService);
  private address = '';
  private requestedAt = 0;
  private search?: Subscription;

  constructor() {
    const { image } = this;
    image.addEventListener('load', () => {
      image.classList.toggle('shown', this.address !== CoreImageService.loadingImageURL);
      image.classList.toggle('at-once', performance.now() - this.requestedAt < noticeable);
    });
    image.addEventListener('error', () => {
      if (!this.hasFailed) {
        this.show(CoreImageService.errorImageURL);
        withNextConnection(() => this.hasFailed && image.isConnected && this.ngOnChanges());
      }
    });
  }

  ngOnChanges(): void {
    const { image, images } = this;
    const path = this.src();
    this.search?.unsubscribe();
    image.classList.remove('shown');
    if (!path) {
      image.removeAttribute('src');
    } else if (images.keepsCopies) {
      // The browser's own waiting would outlast the addresses of copies in memory.
      const isDue = this.loading() === 'lazy' ? nearView(image) : of(undefined);
      this.search = isDue
        .pipe(switchMap(() => images.getURLByPath(path, this.ignore_assets() === '1')))
        .subscribe((address) => this.show(address));
    } else {
      image.loading = this.loading();
      const width = this.boxWidth() > 0 ? Math.ceil(this.boxWidth() * devicePixelRatio) : -1;
      this.show(images.getServerURL(path, width));
    }
  }

  ngOnDestroy(): void {
    this.search?.unsubscribe();
  }

  private get hasFailed(): boolean {
    return this.address === CoreImageService.errorImageURL;
  }

  private show(address: string): void {
    this.requestedAt = performance.now();
    this.address = this.image.src = address;
  }
}
