/*
 * Lists events on two tabs and handles the change between them. The loaded events sit in one
 * signal; eventsOfTab picks and sorts those of the chosen tab, and injectPaging turns them into
 * the rows to show. The events load again when the service reports a change, while a change of tab
 * only filters what is already there.
 */
import { Component, computed, inject } from '@angular/core';
import { SwipeDirective } from '../../core/views/swipe.directive';
import { EmptyPageComponent } from '../../core/widgets/empty-page.component';
import { TabPillsComponent } from '../../core/widgets/tab-pills.component';
import { OverlaySpinnerService } from '../../shell/page/overlay-spinner.service';
import { injectPaging } from '../../shell/routing/inject-paging';
import { keptSignal } from '../../shell/routing/kept-signal';
import { injectResolvedData } from '../../shell/routing/route-data';
import { RouterHelperService } from '../../shell/routing/router-helper.service';
import { ScrollHelper } from '../../shell/routing/scroll-helper';
import { LikeService } from '../../store/user/like.service';
import { ContentRowComponent } from '../lists/content-row.component';
import { injectContent } from '../lists/inject-content';
import { ListHeaderComponent } from '../lists/list-header.component';
import { EventService } from './event.service';

/**
 * The two numbers are also positions in tabeventStep, so the order there must match.
 */
const upcoming = 0;
const expired = 1;

/** Events to come, the next one first, and past ones, the latest first. */
@Component({
  selector: 'app-event',
  imports: [
    ContentRowComponent,
    EmptyPageComponent,
    ListHeaderComponent,
    SwipeDirective,
    TabPillsComponent,
  ],
  providers: [OverlaySpinnerService],
  templateUrl: './event.component.html',
  styles: `
    @use '../lists/content-page';
    @include content-page.list;

    [caption] {
      color: var(--brand-strong);
      font: var(--type-note);
      font-weight: 700;
    }
  `,
})
export class EventComponent {
  private readonly eventService = inject(EventService);
  private readonly likeService = inject(LikeService);
  private readonly routerHelper = inject(RouterHelperService);
  private readonly scrollHelper = inject(ScrollHelper);
  private readonly route = injectResolvedData();

  protected readonly tabeventStep = ['phEvent_TabName_Upcomming', 'phEvent_TabName_Expired'];
  protected readonly matGroupSelectedIndex = keptSignal('tab', upcoming);

  protected readonly events = injectContent({
    log: ['EventComponent.ReloadDataAndRender', 'GetEventViewModel'],
    load: async () => {
      const all = await this.eventService.GetEventViewModel();
      // The route resolves this flag before the page opens. When it is set, the list goes through
      // the filter of the like service first.
      return this.route().hasLikeFilter ? this.likeService.filterByLike(all) : all;
    },
    reloadOn: [this.eventService.ObserveChanges],
  });
  /**
   * isExpired was worked out when the list was loaded, so switching tabs does not look at the
   * clock again.
   */
  private readonly eventsOfTab = computed(() => {
    const showsExpired = this.matGroupSelectedIndex() === expired;
    const direction = showsExpired ? -1 : 1;
    // filter makes a new array, so the sort leaves the loaded list as it is.
    return (this.events() ?? [])
      .filter(({ isExpired }) => isExpired === showsExpired)
      .sort((a, b) => (+a.momentStartDate - +b.momentStartDate) * direction);
  });
  protected readonly rows = injectPaging(this.eventsOfTab, {
    pageSize: () => 4,
    tab: this.matGroupSelectedIndex,
  }).shown;

  protected changeTab(index: number): void {
    // Choosing the open tab again must not throw the user back to the top.
    if (index !== this.matGroupSelectedIndex()) {
      this.matGroupSelectedIndex.set(index);
      this.scrollHelper.ScrollElementToTop(0);
    }
  }

  protected swipeLeftHandler(): void {
    // Does nothing on the expired tab, since changeTab ignores the current index.
    this.changeTab(expired);
  }

  protected swipeRightHandler(): void {
    // A right swipe first goes back to the upcoming tab and leaves the page only from there.
    if (this.matGroupSelectedIndex() === expired) {
      this.changeTab(upcoming);
    } else {
      this.routerHelper.navigateBackSimple();
    }
  }
}
