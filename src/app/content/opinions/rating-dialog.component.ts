/*
 * Collects stars and a comment for the opened content and hands the running save back to the
 * opener. Stars and text live in signals, filled first from the service's unsent draft and then,
 * except for feedback, from the stored rating, which overwrites the draft and blocks sending.
 * Sending dismisses the sheet at once with the promise of the save, so
 * RatingDialogService.openRating does the waiting and tells the guest the outcome.
 */
import { Component, computed, inject, OnInit, signal } from '@angular/core';
import { MAT_BOTTOM_SHEET_DATA, MatBottomSheetRef } from '@angular/material/bottom-sheet';
import { ContentType } from '../../core/enumerations';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { CoreLogService } from '../../core/log/core-log.service';
import { StarBarComponent } from '../../core/widgets/star-bar.component';
import { RatingDialogService, RatingSheetData, RatingViewModel } from './rating-dialog.service';
import { SheetFrameComponent } from '../../dialogs/sheet/sheet-frame.component';

/**
 * Counted in UTF-16 units, as string length is, so one 🍕 uses up two.
 */
const textAreaLimitation = 400;

/**
 * Stars and a comment for one piece of content, or for the app. An earlier rating is read-only. The
 * sheet's result is the promise of the save.
 */
@Component({
  selector: 'qd-ratingdialog',
  imports: [LangKeyDirective, SheetFrameComponent, StarBarComponent],
  templateUrl: './rating-dialog.component.html',
  styleUrl: './rating-dialog.component.scss',
})
export class RatingDialogComponent implements OnInit {
  private readonly bottomSheetRef =
    inject<MatBottomSheetRef<unknown, Promise<RatingViewModel | void>>>(MatBottomSheetRef);
  private readonly ratingDialogService = inject(RatingDialogService);
  private readonly log = inject(CoreLogService);
  protected readonly data = inject<RatingSheetData>(MAT_BOTTOM_SHEET_DATA);

  protected readonly stars = signal(0);
  protected readonly message = signal('');
  protected readonly hasRating = signal(false);
  protected readonly textAreaCounter = computed(() => textAreaLimitation - this.message().length);
  protected readonly canSend = computed(() => this.stars() > 0 && !this.hasRating());
  private readonly triedToSend = signal(false);
  private isSent = false;
  /**
   * triedToSend is never reset; the hint goes away because stars() is no longer 0.
   */
  protected readonly showValidationError = computed(
    () => this.triedToSend() && !this.stars() && !this.hasRating(),
  );

  private get isFeedback(): boolean {
    return this.data.contentType === ContentType.Feedback;
  }

  ngOnInit(): void {
    const { unsent } = this.ratingDialogService;
    // For feedback both ids are undefined and therefore equal, so the type alone decides. Without
    // a draft the first comparison already fails.
    if (
      unsent?.content_type === this.data.contentType &&
      unsent.content_id === this.data.contentId
    ) {
      this.stars.set(unsent.rating);
      this.message.set(unsent.message);
    }
    if (!this.isFeedback) {
      void this.showFormerRating();
    }
  }

  /**
   * A failed read is only logged: hasRating stays false, so the guest can still rate.
   */
  private async showFormerRating(): Promise<void> {
    const { contentType, contentId } = this.data;
    try {
      const rating = await this.ratingDialogService.GetRatingViewModel(contentType, contentId!);
      if (rating) {
        this.stars.set(rating.rating);
        this.message.set(rating.message);
        this.hasRating.set(true);
      }
    } catch (error) {
      this.log.error('RatingDialogComponent.ngOnInit', 'GetRatingViewModel', error);
    }
  }

  protected limitText(area: HTMLTextAreaElement): void {
    const text = firstCharacters(area.value, textAreaLimitation);
    // Assigning a different value moves the caret to the end, so the field is left alone unless
    // something was cut.
    if (text !== area.value) {
      area.value = text;
    }
    this.message.set(text);
  }

  protected saveRating(): void {
    if (!this.canSend()) {
      this.triedToSend.set(true);
    } else if (!this.isSent) {
      // The button can still be tapped while the sheet goes down.
      this.isSent = true;
      const saving = this.save();
      // The opener handles a failure, but only once the sheet is gone.
      saving.catch(() => undefined);
      this.bottomSheetRef.dismiss(saving);
    }
  }

  private async save(): Promise<RatingViewModel | void> {
    const { contentType, contentId } = this.data;
    const [message, rating] = [this.message(), this.stars()];
    const model = { content_type: contentType, content_id: contentId!, message, rating };
    // Runs before the first await, so the draft exists before the request can fail. openRating
    // clears it after a success.
    this.ratingDialogService.unsent = model;
    if (this.isFeedback) {
      return this.ratingDialogService.SaveFeedbackRatingViewModel(message, rating);
    }
    await this.ratingDialogService.SaveRatingViewModel(model);
    return model;
  }
}

/** Cuts the text to the length without splitting an emoji. */
function firstCharacters(text: string, length: number): string {
  // Finds the character that covers index 400, or undefined if the text ends before it, so exactly
  // 400 units stay whole. With 399 letters and a 🍕 on units 399 and 400, the cut falls at 399.
  const next = new Intl.Segmenter().segment(text).containing(length);
  return next ? text.slice(0, next.index) : text;
}
