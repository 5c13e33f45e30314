import { Directive, effect, ElementRef, inject, input } from '@angular/core';
import { of, switchMap } from 'rxjs';
import { CoreImageService } from './core-image.service';
import { nearView } from './near-view';

/** A picture that comes within so many milliseconds came with its screen, and does not fade in. */
const noticeable = 200;

/**
 * Shows a picture of the restaurant's content. Its box keeps size and ground until the picture fades
 * in: `<div class="photo"><img class="qd_image" [src]="news.image_photo" alt="" /></div>`.
 */
@Directive({ selector: 'img.qd_image' })
export class CoreImageDirective {
  /** An image path; empty when there is no picture. */
  readonly src = input.required<string | undefined>();
  /** "1" does without the copy that came with the app, which may be small. */
  readonly ignore_assets = input<string>();
  /** "eager" also loads what is out of sight. */
  readonly loading = input<'lazy' | 'eager'>('lazy');

  private readonly image = inject<ElementRef<HTMLImageElement>>(ElementRef).nativeElement;
  private address = '';
  private requestedAt = 0;

  constructor() {
    const { image } = this;
    const images = inject(CoreImageService);
    image.addEventListener('load', () => {
      image.classList.toggle('shown', this.address !== CoreImageService.loadingImageURL);
      image.classList.toggle('at-once', performance.now() - this.requestedAt < noticeable);
    });
    image.addEventListener('error', () => {
      if (this.address !== CoreImageService.errorImageURL) {
        this.show(CoreImageService.errorImageURL);
      }
    });
    effect((onCleanup) => {
      const path = this.src();
      const useShippedCopy = this.ignore_assets() !== '1';
      // The browser's own waiting would outlast the addresses of copies in memory.
      const waits = images.keepsCopies && this.loading() === 'lazy';
      image.loading = images.keepsCopies ? 'eager' : this.loading();
      image.classList.remove('shown');
      if (!path) {
        image.removeAttribute('src');
        return;
      }
      const addresses = (waits ? nearView(image) : of(undefined))
        .pipe(switchMap(() => images.getURLByPath(path, useShippedCopy)))
        .subscribe((address) => this.show(address));
      onCleanup(() => addresses.unsubscribe());
    });
  }

  private show(address: string): void {
    this.requestedAt = performance.now();
    this.address = this.image.src = address;
  }
}
