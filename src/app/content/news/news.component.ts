import { Component, inject } from '@angular/core';
import { ContentType } from '../../core/enumerations';
import { SwipeDirective } from '../../core/views/swipe.directive';
import { EmptyPageComponent } from '../../core/widgets/empty-page.component';
import { OverlaySpinnerService } from '../../shell/page/overlay-spinner.service';
import { RouterHelperService } from '../../shell/routing/router-helper.service';
import { ContentRowComponent } from '../lists/content-row.component';
import { injectLocatedList } from '../lists/inject-located-list';
import { ListHeaderComponent } from '../lists/list-header.component';
import { LocationFilterButtonComponent } from '../lists/location-filter-button.component';
import { FavoritebuttonComponent } from '../opinions/favorite-button.component';
import { NewsService } from './news.service';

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
    <qd-listheader name="phUserLike_ContentType.News">
      <qd-locationfilterbutton
        [ids]="list.locationFilterIds()"
        [hasBadge]="!list.locationFilterIds().length"
        (chosen)="list.chooseLocations($event)"
      />
    </qd-listheader>
    <div class="page" (swipeRight)="routerHelper.navigateBackSimple()">
      @for (item of list.shown(); track item.id) {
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
            [likeStatus]="list.isLiked(item)"
          />
        </qd-contentrow>
      }
      @if (list.isEmpty()) {
        <qd-emptypage emptyTitle="phEmptyPage_Title" emptyContent="phEmptyPage_Message" />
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
  protected readonly routerHelper = inject(RouterHelperService);

  protected readonly contentType = ContentType.News;
  protected readonly list = injectLocatedList({
    type: ContentType.News,
    log: ['NewsComponent.ReloadDataAndRender', 'GetNewsViewModel'],
    load: () => this.newsService.GetNewsViewModel(),
    changes: this.newsService.ObserveChanges,
    dateOf: ({ momentDate }) => +momentDate,
  });
}
