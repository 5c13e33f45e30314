/*
 * Shows the picture if there is a path and otherwise the label, which is hidden from screen
 * readers just as the picture's empty alt text is.
 */
import { Component, input } from '@angular/core';
import { CoreImageDirective } from '../../../core/pictures/core-image.directive';

/** A product's picture, or its name in the picture's place. */
@Component({
  selector: 'sot-product-picture',
  imports: [CoreImageDirective],
  host: { class: 'photo', style: 'display: block' },
  template: `
    @if (path()) {
      <img class="qd_image" loading="eager" [src]="path()" alt="" />
    } @else {
      <span class="noimg" aria-hidden="true">{{ label() }}</span>
    }
  `,
})
export class ProductPictureComponent {
  /**
   * Required, but may be empty; that selects the label.
   */
  readonly path = input.required<string>();
  readonly label = input.required<string>();
}
