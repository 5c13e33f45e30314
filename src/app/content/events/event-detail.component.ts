/*
 * Loads one event and derives from it what the page shows. injectDetail gets the loader and the
 * source of changes, and gives back a signal that may hold no event. The date lines and the
 * started flag both follow from that signal, so a newly loaded event updates both.
 */
import { Component, computed, inject, linkedSignal } from '@angular/core';
import { ContentType } from '../../core/enumerations';
import { SwipeDirective } from '../../core/views/swipe.directive';
import { EmptyPageComponent } from '../../core/widgets/empty-page.component';
import { OverlaySpinnerService } from '../../shell/page/overlay-spinner.service';
import { SubheaderComponent } from '../../shell/page/subheader.component';
import { RouterHelperService } from '../../shell/routing/router-helper.service';
import { ArticleComponent } from '../lists/article.component';
import { injectDetail } from '../lists/inject-detail';
import { LocationPanelComponent } from '../lists/location-panel.component';
import { DateCountdownComponent } from './date-countdown.component';
import { EventDetailService } from './event-detail.service';
import { dateLinesOf } from './event-view-models';
import { DateLinesComponent } from '../lists/date-lines.component';

@Component({
  selector: 'eventdetail',
  imports: [
    ArticleComponent,
    DateCountdownComponent,
    DateLinesComponent,
    EmptyPageComponent,
    LocationPanelComponent,
    SubheaderComponent,
    SwipeDirective,
  ],
  providers: [OverlaySpinnerService],
  templateUrl: './event-detail.component.html',
  styles: `
    @use '../lists/content-page';
    @include content-page.detail;
  `,
})
export class EventDetailComponent {
  private readonly eventDetailService = inject(EventDetailService);
  protected readonly routerHelper = inject(RouterHelperService);

  protected readonly contentType = ContentType.Event;
  protected readonly eventViewModel = injectDetail({
    type: ContentType.Event,
    log: ['EventDetailComponent.ReloadDataAndRender', 'GetEventViewModel'],
    // An arrow function, so that the method is called on the service and keeps its this.
    load: (id) => this.eventDetailService.GetEventViewModel(id),
    changes: this.eventDetailService.ObserveChanges,
  });
  /**
   * Empty while there is no event, so it can be looped over without a check.
   */
  protected readonly dateLines = computed(() => {
    const event = this.eventViewModel();
    return event ? dateLinesOf(event) : [];
  });
  /**
   * The clock is no signal: passing time alone does not change this, only a new event or a direct
   * set, which a computed would not allow. Without an event the start counts as 0, so the flag is
   * true.
   */
  protected readonly eventStarted = linkedSignal(
    () => Date.now() >= +(this.eventViewModel()?.momentStartDate ?? 0),
  );
}
