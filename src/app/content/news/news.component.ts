/*
 * Joins the news store to the shared located list: injectLocatedList loads, sorts, filters and
 * pages, and the template draws a row with a heart for each item of the current page. The same
 * list object goes to qd-locatedlist, which runs the filter button and the empty page from it. The
 * button has its badge as long as no location is chosen.
 */
import { Component, inject } from '@angular/core';
import { ContentType } from '../../core/enumerations';
import { OverlaySpinnerService } from '../../shell/page/overlay-spinner.service';
import { ContentRowComponent } from '../lists/content-row.component';
import { injectLocatedList } from '../lists/inject-located-list';
import { LocatedListComponent } from '../lists/located-list.component';
import { FavoritebuttonComponent } from '../opinions/favorite-button.component';
import { NewsService } from './news.service';

/** The company's news, newest first. */
@Component({
  selector: 'news',
  imports: [ContentRowComponent, FavoritebuttonComponent, LocatedListComponent],
  providers: [OverlaySpinnerService],
  template: `
    <qd-locatedlist
      name="phUserLike_ContentType.News"
      [list]="list"
      [hasBadge]="!list.locationFilterIds().length"
    >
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
    </qd-locatedlist>
  `,
})
export class NewsComponent {
  private readonly newsService = inject(NewsService);

  protected readonly contentType = ContentType.News;
  protected readonly list = injectLocatedList({
    type: ContentType.News,
    log: ['NewsComponent.ReloadDataAndRender', 'GetNewsViewModel'],
    // Without an id the service returns all visible news.
    load: () => this.newsService.GetNewsViewModel(),
    changes: this.newsService.ObserveChanges,
    // The plus makes a number of the date, as the list sorts by subtraction: with 100 and 300 the
    // 300 comes first.
    dateOf: ({ momentDate }) => +momentDate,
  });
}
