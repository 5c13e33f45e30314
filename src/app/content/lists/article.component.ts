/*
 * Renders the head of a detail page from one item and its content type. It loads and changes
 * nothing itself: the item goes to the picture, title and text, while type, id, like state and
 * rating are handed on to the heart and the rating row. The text passes through the markup pipe,
 * and its section is left out when there is none.
 */
import { Component, input } from '@angular/core';
import type { ContentType } from '../../core/enumerations';
import { MarkupPipe } from '../../core/markup/markup.pipe';
import { CoreImageDirective } from '../../core/pictures/core-image.directive';
import { FavoritebuttonComponent } from '../opinions/favorite-button.component';
import { RatingRowComponent } from '../opinions/rating-row.component';
import type { ContentRowItem } from './content-row.component';

/**
 * How the page of a news item, event, coupon or bonus action begins: picture, title with heart,
 * text and rating. Its content stands before the title.
 */
@Component({
  selector: 'qd-article',
  imports: [CoreImageDirective, FavoritebuttonComponent, MarkupPipe, RatingRowComponent],
  template: `
    @let article = item();
    <div class="photo">
      <img class="qd_image" [src]="article.image_photo" loading="eager" alt="" />
    </div>
    <header id="headerTitleContainer">
      <ng-content />
      <h1 id="headerTitle">{{ article.label }}</h1>
      <qd-favoritebutton
        [contentType]="contentType()"
        [modelId]="article.id"
        [likeStatus]="article.like"
      />
    </header>
    @if (article.text) {
      <section class="qd-rich-text" [innerHTML]="article.text | markup"></section>
    }
    <qd-ratingrow [contentType]="contentType()" [item]="article" [rate]="article.rate" />
  `,
  styleUrl: './article.component.scss',
})
export class ArticleComponent {
  /**
   * Heart and rating row both receive this type along with the item, so it has to match the item's
   * kind.
   */
  readonly contentType = input.required<ContentType>();
  /**
   * Extends the list row's item by what only heart and rating need. A new object from the parent
   * updates the whole head.
   */
  readonly item = input.required<ContentRowItem & { like: boolean; rate: number }>();
}
