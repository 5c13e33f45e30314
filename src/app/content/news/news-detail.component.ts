/*
 * Shows the one news item that the route names. The work lies in injectDetail, which loads through
 * NewsDetailService and returns a signal with three cases for the template: an item draws the
 * article, null draws the empty page, and undefined draws the subheader alone.
 */
import { Component, inject } from '@angular/core';
import { ContentType } from '../../core/enumerations';
import { EmptyPageComponent } from '../../core/widgets/empty-page.component';
import { OverlaySpinnerService } from '../../shell/page/overlay-spinner.service';
import { SubheaderComponent } from '../../shell/page/subheader.component';
import { ArticleComponent } from '../lists/article.component';
import { injectDetail } from '../lists/inject-detail';
import { NewsDetailService } from './news.service';

@Component({
  selector: 'newsdetail',
  imports: [ArticleComponent, EmptyPageComponent, SubheaderComponent],
  providers: [OverlaySpinnerService],
  template: `
    <qd-subheader />
    @if (newsViewModel(); as news) {
      <article class="page">
        <qd-article [contentType]="contentType" [item]="news">
          <p class="date">
            <strong>{{ news.day }}{{ news.month }}</strong
            >{{ news.year }}
          </p>
        </qd-article>
      </article>
    } @else if (newsViewModel() === null) {
      <qd-emptypage
        [isScreen]="true"
        emptyTitle="phEmptyPage_Title"
        emptyContent="phEmptyPage_Message"
      />
    }
  `,
  styles: `
    @use '../lists/content-page';
    @include content-page.detail;

    .date {
      display: grid;
      padding: var(--space-2) var(--space-3);
      border-radius: var(--corner-small);
      background: var(--app-tint);
      font: var(--type-note);
      text-align: center;
    }
    strong {
      font: var(--type-price);
    }
  `,
})
export class NewsDetailComponent {
  /**
   * Has to stand above newsViewModel: fields are set in order, and that one reads ObserveChanges
   * from this service at once.
   */
  private readonly newsDetailService = inject(NewsDetailService);

  protected readonly contentType = ContentType.News;
  protected readonly newsViewModel = injectDetail({
    type: ContentType.News,
    log: ['NewsDetailComponent.ReloadDataAndRender', 'GetNewsViewModel'],
    // The id is the route's text turned into a number. Text such as "abc" becomes NaN, which
    // equals no record's id, so the service answers undefined.
    load: (id) => this.newsDetailService.GetNewsViewModel(id),
    changes: this.newsDetailService.ObserveChanges,
  });
}
