/*
 * Lays a group screen's projected content out in one centred column, with an optional arrow bar
 * above it and a swipe to the right handled on the whole page. The caller can replace the way back
 * through the `back` input, which holds a function and not a route.
 */
import { Component, inject, input } from '@angular/core';
import { SwipeDirective } from '../../core/views/swipe.directive';
import { SubheaderComponent } from '../../shell/page/subheader.component';
import { injectSwipeBack } from '../../shell/routing/inject-swipe-back';
import { RouterHelperService } from '../../shell/routing/router-helper.service';

/** The column in which the group's screens stand, with the way back by arrow and by swipe. */
@Component({
  selector: 'qd-grouppage',
  imports: [SubheaderComponent, SwipeDirective],
  template: `
    <div class="page" (swipeRight)="SwiperNavigateBack()">
      @if (hasArrow()) {
        <qd-subheader
          [hasContent]="true"
          [disableNavigateBack]="true"
          (onNavigateBackClick)="back()()"
        />
      }
      <div class="column"><ng-content /></div>
    </div>
  `,
  styles: `
    :host,
    .page {
      display: flex;
      flex: 1;
      flex-direction: column;
    }
    .column {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: var(--space-3);
      width: 100%;
      max-width: 680px;
      margin: 0 auto;
      padding: 0 var(--page-edge) var(--space-8);

      &:first-child {
        padding-top: var(--space-3);

        @media (min-width: 785px) {
          padding-top: var(--space-8);
        }
      }
    }
  `,
})
export class GroupPageComponent {
  private readonly routerHelper = inject(RouterHelperService);

  /**
   * Without the arrow bar the column is the page's first child, so its own top padding applies:
   * `--space-3`, or `--space-8` from 785px.
   */
  readonly hasArrow = input(true);
  /**
   * The arrow function is the default value itself, not a factory for one. The template therefore
   * writes `back()()`: the first call reads the input, the second one navigates.
   */
  readonly back = input(() => this.routerHelper.navigateBackOr('/'));

  protected readonly SwiperNavigateBack = injectSwipeBack(() => this.back()());
}
