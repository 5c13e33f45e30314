import { computed, Directive, inject, input } from '@angular/core';
import { CoreImageService } from './core-image.service';

/** Plays a film of the restaurant's content from the image server. */
@Directive({ selector: 'video.qd_video', host: { '[attr.src]': 'address()' } })
export class CoreVideoDirective {
  private readonly images = inject(CoreImageService);

  /** An image path. */
  readonly src = input.required<string | undefined>();

  protected readonly address = computed(() => {
    const path = this.src();
    return path ? this.images.getServerURL(path) : null;
  });
}
