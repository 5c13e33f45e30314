/*
 * Switches the head of a page between a photo and a plain bar. The subheader is rendered in both
 * cases; only its hasContent flag flips, so that it has content exactly when no photo is shown.
 */
import { Component, computed, input } from '@angular/core';
import { CoreImageDirective } from '../../core/pictures/core-image.directive';
import { SubheaderComponent } from '../../shell/page/subheader.component';

/** The way back: over the restaurant's picture if there is one, else in a bar. */
@Component({
  selector: 'qd-tablehead',
  imports: [CoreImageDirective, SubheaderComponent],
  template: `
    <qd-subheader [hasContent]="!hasImagePhoto()" />
    @if (hasImagePhoto()) {
      <div class="photo">
        <img class="qd_image" alt="Logo" loading="eager" [src]="picture()?.image_photo" />
      </div>
    }
  `,
  styles: `
    :host {
      display: contents;
    }
    .photo {
      flex: none;
      aspect-ratio: 5 / 2;
      margin-bottom: var(--space-4);

      @media (min-width: 785px) {
        aspect-ratio: 4;
        margin: var(--space-4) var(--page-edge) var(--space-6);
        border-radius: var(--corner-large);
      }
    }
  `,
})
export class TableHeadComponent {
  readonly picture = input<{ last_image_update_at_ymd: number; image_photo: string }>();

  /**
   * The update stamp decides, not image_photo: no picture gives 0 and thus false, a stamp of 0
   * gives false even with a filled image_photo, and a stamp of 1 gives true.
   */
  protected readonly hasImagePhoto = computed(
    () => (this.picture()?.last_image_update_at_ymd ?? 0) > 0,
  );
}
