import { Component, inject } from '@angular/core';
import { ContentType } from '../../core/enumerations';
import { MarkupPipe } from '../../core/markup/markup.pipe';
import { CoreImageDirective } from '../../core/pictures/core-image.directive';
import { EmptyPageComponent } from '../../core/widgets/empty-page.component';
import { OverlaySpinnerService } from '../../shell/page/overlay-spinner.service';
import { SubheaderComponent } from '../../shell/page/subheader.component';
import { injectDetail } from '../lists/inject-detail';
import { FavoritebuttonComponent } from '../opinions/favorite-button.component';
import { RatingRowComponent } from '../opinions/rating-row.component';
import { NewsDetailService } from './news.service';

@Component({
  selector: 'newsdetail',
  imports: [
    CoreImageDirective,
    EmptyPageComponent,
    FavoritebuttonComponent,
    MarkupPipe,
    RatingRowComponent,
    SubheaderComponent,
  ],
  providers: [OverlaySpinnerService],
  template: `
    <qd-subheader />
    @if (newsViewModel(); as news) {
      <article class="page">
        <div class="photo">
          <img class="qd_image" [src]="news.image_photo" loading="eager" alt="" />
        </div>
        <header>
          <p class="date">
            <strong>{{ news.day }}{{ news.month }}</strong
            >{{ news.year }}
          </p>
          <h1>{{ news.label }}</h1>
          <qd-favoritebutton
            [contentType]="contentType"
            [modelId]="news.id"
            [likeStatus]="news.like"
          />
        </header>
        @if (news.text) {
          <section class="qd-rich-text" [innerHTML]="news.text | markup"></section>
        }
        <qd-ratingrow [contentType]="contentType" [item]="news" [rate]="news.rate" />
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
  private readonly newsDetailService = inject(NewsDetailService);

  protected readonly contentType = ContentType.News;
  protected readonly newsViewModel = injectDetail({
    type: ContentType.News,
    log: ['NewsDetailComponent.ReloadDataAndRender', 'GetNewsViewModel'],
    load: (id) => this.newsDetailService.GetNewsViewModel(id),
    changes: this.newsDetailService.ObserveChanges,
  });
}
