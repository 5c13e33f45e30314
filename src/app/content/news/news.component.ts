import { Component, computed, inject } from '@angular/core';
import { ContentType } from '../../core/enumerations';
import { SwipeDirective } from '../../core/views/swipe.directive';
import { EmptyPageComponent } from '../../core/widgets/empty-page.component';
import { OverlaySpinnerService } from '../../shell/page/overlay-spinner.service';
import { injectPaging } from '../../shell/routing/inject-paging';
import { keptSignal } from '../../shell/routing/kept-signal';
import { injectResolvedData } from '../../shell/routing/route-data';
import { RouterHelperService } from '../../shell/routing/router-helper.service';
import type { NewsViewModel } from '../../store/models/news';
import { LikeService } from '../../store/user/like.service';
import { ContentRowComponent } from '../lists/content-row.component';
import { injectContent } from '../lists/inject-content';
import { injectScrollTarget } from '../lists/inject-scroll-target';
import { ListHeaderComponent } from '../lists/list-header.component';
import {
  concernsAnyOf,
  LocationFilterButtonComponent,
} from '../lists/location-filter-button.component';
import { FavoritebuttonComponent } from '../opinions/favorite-button.component';
import { injectLikes } from '../opinions/inject-likes';
import { NewsService } from './news.service';

const tag = 'NewsComponent.ReloadDataAndRender';

/** The company's news, newest first. */
@Component({
  selector: 'news',
  imports: [
    ContentRowComponent,
    EmptyPageComponent,
    FavoritebuttonComponent,
    ListHeaderComponent,
    LocationFilterButtonComponent,
    SwipeDirective,
  ],
  providers: [OverlaySpinnerService],
  template: `
    <qd-listheader>
      <qd-locationfilterbutton
        [(ids)]="locationFilterIds"
        [hasBadge]="!locationFilterIds().length"
      />
    </qd-listheader>
    <div class="page" (swipeRight)="routerHelper.navigateBackSimple()">
      @for (item of paging.shown(); track item.id) {
        <qd-contentrow
          class="news-button"
          detailPath="/newsdetail"
          icon="tessaro-news.svg"
          [item]="item"
        >
          <qd-favoritebutton
            customClass="custom-favorite-button"
            [contentType]="contentType"
            [modelId]="item.id"
            [likeStatus]="likes()?.has(item.id) ?? item.like"
          />
        </qd-contentrow>
      } @empty {
        @if (newsList()) {
          <qd-emptypage emptyTitle="phEmptyPage_Title" emptyContent="phEmptyPage_Message" />
        }
      }
    </div>
  `,
  styles: `
    @use '../lists/content-page';
    @include content-page.list;
  `,
})
export class NewsComponent {
  private readonly newsService = inject(NewsService);
  private readonly likeService = inject(LikeService);
  private readonly route = injectResolvedData();
  protected readonly routerHelper = inject(RouterHelperService);

  protected readonly contentType = ContentType.News;
  protected readonly likes = injectLikes(ContentType.News);
  protected readonly locationFilterIds = keptSignal<number[]>('locations', []);

  private readonly news = injectContent({
    log: [tag, 'GetNewsViewModel'],
    load: () => this.load(),
    reloadOn: [this.newsService.ObserveChanges],
  });
  protected readonly newsList = computed(() => {
    const news = this.news();
    return news === undefined ? news : (news ?? []).filter(concernsAnyOf(this.locationFilterIds()));
  });
  protected readonly paging = injectPaging(() => this.newsList() ?? [], {
    pageSize: () => 4,
    restartsWith: this.locationFilterIds,
  });

  constructor() {
    injectScrollTarget(tag, this.newsList, this.paging);
  }

  private async load(): Promise<NewsViewModel[]> {
    const all = await this.newsService.GetNewsViewModel();
    const news = this.route().hasLikeFilter ? this.likeService.filterByLike(all) : all;
    return news.sort((a, b) => +b.momentDate - +a.momentDate);
  }
}
