import { computed, Directive, inject, input } from '@angular/core';
import { CoreVideoService } from './core-video.service';

/** Plays a film of the restaurant's content from the image server. */
@Directive({ selector: 'video.qd_video', host: { '[attr.src]': 'address()' } })
export class CoreVideoDirective {
  private readonly videos = inject(CoreVideoService);

  /** An image path. */
  readonly src = input.required<string | undefined>();

  protected readonly address = computed(() => {
    const path = this.src();
    return path ? this.videos.addressOf(path) : null;
  });
}
