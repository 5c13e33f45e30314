/*
 * Shows the start pages in a carousel and uses the quiet time to take over changed products. Each
 * products event, and the making of the screen itself, either starts or stops one idle timer. When
 * it runs out, the service refreshes its data behind a spinner, and a failure starts the wait
 * again. A click anywhere in the component stops the timer and moves on to the choice of order
 * type.
 */
import { Component, DestroyRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { startWith } from 'rxjs';
import { LangKeyDirective } from '../../../core/language/lang-key.directive';
import { CoreImageDirective } from '../../../core/pictures/core-image.directive';
import { CoreVideoDirective } from '../../../core/pictures/core-video.directive';
import { CarouselComponent } from '../../../core/widgets/carousel.component';
import { OverlaySpinnerService } from '../../../shell/page/overlay-spinner.service';
import { SOTService } from '../../service/sot.service';
import { SOTTextPipe } from '../widgets/sot-text.pipe';

/** Milliseconds without a guest before changed products are taken over. */
const idleBeforeRefresh = 10_000;

/** Plays the location's start pages until a guest touches the screen. */
@Component({
  selector: 'sot-splashscreen',
  imports: [
    CarouselComponent,
    CoreImageDirective,
    CoreVideoDirective,
    LangKeyDirective,
    SOTTextPipe,
  ],
  providers: [OverlaySpinnerService],
  host: { '(click)': 'navigateToOrdertype()' },
  template: `
    <h1 class="visually-hidden" langkey="ordertype_title"></h1>
    <qd-carousel
      [delay]="showTemplate === 'slider' ? 5000 : 0"
      [movesAlways]="true"
      [clickTolerance]="30"
      [endless]="true"
    >
      @for (page of pages; track page) {
        <button type="button" [attr.aria-label]="'button_order_now' | sotText">
          <span class="btn action" langkey="button_order_now"></span>
          @if (page.media_is_video) {
            <video
              class="qd_video"
              [src]="page.media_path"
              autoplay
              loop
              playsinline
              [muted]="true"
            ></video>
          } @else {
            <img class="qd_image" loading="eager" [src]="page.media_path" alt="" />
          }
        </button>
      }
    </qd-carousel>
  `,
  styles: `
    :host {
      display: flex;
      justify-content: center;
      background: var(--kiosk-surround);
      cursor: pointer;
    }
    qd-carousel {
      flex: 1;
      grid-template-rows: 100%;

      @media (min-aspect-ratio: 5 / 8) {
        flex: none;
        height: 100%;
        aspect-ratio: 9 / 16;
      }
    }
    button {
      position: relative;
      outline-offset: -6px;
    }
    // It lies beneath the picture or film, and is seen only when that does not come.
    .btn {
      position: absolute;
      inset: 78% 20% auto;
      animation: fade-in var(--motion-screen) 1s backwards;
    }
    img,
    video {
      position: relative;
      display: block;
      width: 100%;
      height: 100%;
      object-fit: cover;
    }
  `,
})
export class SplashscreenComponent {
  private readonly sot = inject(SOTService);
  private readonly overlay = inject(OverlaySpinnerService);
  private readonly destroyRef = inject(DestroyRef);
  private refreshTimer?: ReturnType<typeof setTimeout>;

  private readonly startpageViewModels = this.sot.GetStartpages();
  /**
   * The getter used here reads the view models, so this field must stay below them. Without a
   * slider one page remains, and an empty list stays empty.
   */
  protected readonly pages =
    this.showTemplate === 'slider'
      ? this.startpageViewModels
      : this.startpageViewModels.slice(0, 1);

  constructor() {
    // The changes may have come before this screen was made, so startWith makes the first check at
    // once. The event only prompts a look at the service's flag. Further events while it is set
    // begin the ten seconds anew.
    this.sot.evProductsChanged
      .pipe(startWith(undefined), takeUntilDestroyed())
      .subscribe(() =>
        this.sot.ProductsChanged
          ? this.startIdleForProductRefresh()
          : this.stopIdleForProductRefresh(),
      );
    // Ending the subscription does not end a timer that is already running.
    this.destroyRef.onDestroy(() => this.stopIdleForProductRefresh());
  }

  /**
   * The first page decides. A film followed by a picture gives 'video' and plays alone; a picture
   * followed by a film gives 'slider' with both. No pages at all count as 'image'.
   */
  protected get showTemplate(): 'video' | 'slider' | 'image' {
    const [first, second] = this.startpageViewModels;
    if (first?.media_is_video) {
      return 'video';
    }
    return second ? 'slider' : 'image';
  }

  protected navigateToOrdertype(): void {
    this.stopIdleForProductRefresh();
    this.sot.GoToOrdertype();
  }

  private startIdleForProductRefresh(): void {
    // Keeps at most one timer pending. Without this the older handle would be overwritten and
    // could no longer be cancelled.
    this.stopIdleForProductRefresh();
    this.refreshTimer = setTimeout(() => void this.RefreshProducts(), idleBeforeRefresh);
  }

  private stopIdleForProductRefresh(): void {
    clearTimeout(this.refreshTimer);
  }

  /**
   * Errors of the refresh are caught and logged, which is why the timer can drop the promise.
   * After a success no timer is started here; the next products event decides.
   */
  private async RefreshProducts(): Promise<void> {
    try {
      await this.overlay.during(this.sot.refreshProductData());
    } catch (error) {
      this.sot.coreLogService.error(
        'SplashscreenComponent.RefreshProducts',
        'refreshProductData',
        error,
      );
      // The guest may have left while the refresh ran. The destroy callback has then already been
      // called, so a new timer would outlive the screen.
      if (!this.destroyRef.destroyed) {
        this.startIdleForProductRefresh();
      }
    }
  }
}
