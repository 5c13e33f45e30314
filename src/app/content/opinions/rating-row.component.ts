/*
 * Shows an item's stars inside a button and opens the rating sheet on a click. The stars come from
 * the parent and are not changed here, so a newly saved rating appears once the parent passes a
 * new `rate`.
 */
import { Component, inject, input } from '@angular/core';
import { ContentType } from '../../core/enumerations';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { StarBarComponent } from '../../core/widgets/star-bar.component';
import { RatingDialogService } from './rating-dialog.service';

/** The guest's own stars for an item; a tap opens the rating sheet. */
@Component({
  selector: 'qd-ratingrow',
  imports: [LangKeyDirective, StarBarComponent],
  template: `
    <button type="button" (click)="openRateModel()">
      <span class="visually-hidden" langkey="phFeedback_Modal_Title"></span>
      <qd-stars [stars]="rate()" [readonly]="true" />
    </button>
  `,
  styles: `
    button {
      display: flex;
      padding: 0;
      border: 0;
      border-radius: var(--corner-small);
      background: none;
      color: var(--app-star);
      cursor: pointer;

      @media (min-width: 785px) {
        --star-size: 40px;
      }
    }
  `,
})
export class RatingRowComponent {
  private readonly ratingDialog = inject(RatingDialogService);

  readonly contentType = input.required<ContentType>();
  readonly item = input.required<{ id: number; label: string }>();
  readonly rate = input.required<number>();

  /**
   * The item's label becomes the heading of the sheet. openRating turns failures into an outcome
   * and reports them to the guest itself, so nothing is caught here.
   */
  protected async openRateModel(): Promise<void> {
    const { id: contentId, label: title } = this.item();
    await this.ratingDialog.openRating({ contentId, contentType: this.contentType(), title });
  }
}
