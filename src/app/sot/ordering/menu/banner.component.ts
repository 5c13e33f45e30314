/*
 * Fills the banner area with a carousel holding one button per advertisement, with a logo if there
 * is none, or with nothing if the logo's path is missing too. The advertisements come from the
 * service through a computed signal, while the logo's path is read once on creation. A touch is
 * not acted on here; the advertisement goes to the parent as an output.
 */
import { Component, computed, inject, output } from '@angular/core';
import { CoreImageDirective } from '../../../core/pictures/core-image.directive';
import { CarouselComponent } from '../../../core/widgets/carousel.component';
import { SOTAdvertisementViewModel } from '../../service/models/media-view-models';
import { SOTService } from '../../service/sot.service';
import { controlName } from '../widgets/control-names';

/** The advertisements that apply now and in the guest's language, or else the location's logo. */
@Component({
  selector: 'sot-banner',
  imports: [CarouselComponent, CoreImageDirective],
  template: `
    @if (advertisements().length) {
      <qd-carousel
        [delay]="5000"
        [stopsOnSwipe]="true"
        [movesAlways]="true"
        [clickTolerance]="30"
        [endless]="true"
      >
        @for (advertisement of advertisements(); track advertisement) {
          <button
            type="button"
            class="photo"
            [attr.aria-label]="controlName('offer') + ' ' + ($index + 1)"
            (click)="touched.emit(advertisement)"
          >
            @if (advertisement.has_image) {
              <img class="qd_image" loading="eager" [src]="advertisement.image_path" alt="" />
            }
          </button>
        }
      </qd-carousel>
    } @else if (logo_image_path) {
      <img class="qd_image logo" loading="eager" [src]="logo_image_path" alt="" />
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template: 252px / 100%;
    }
    .photo {
      aspect-ratio: auto;
      outline-offset: -6px;
    }
    .logo {
      place-self: center;
      width: 60%;
      height: 70%;
      object-fit: contain;
    }
  `,
})
export class BannerComponent {
  private readonly sot = inject(SOTService);

  readonly touched = output<SOTAdvertisementViewModel>();

  /**
   * A template reaches only members of its class, so the imported function is exposed as a field.
   * It names the buttons, whose images have an empty `alt`; the number added starts at 1.
   */
  protected readonly controlName = controlName;
  /**
   * Has to stay below `sot`, since field initialisers run in order. A path that changes later is
   * not picked up until the component is created again.
   */
  protected readonly logo_image_path = this.sot.GetSettings().logo_image_path;
  /**
   * Recomputes when a signal read inside the call changes. The template tracks the objects
   * themselves, so new objects for the same advertisements rebuild their buttons.
   */
  protected readonly advertisements = computed(() => this.sot.GetAdvertisments());
}
