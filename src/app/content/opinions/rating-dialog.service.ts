import { inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter, firstValueFrom, map } from 'rxjs';
import { ContentType, SnackBarPanelClass } from '../../core/enumerations';
import { CoreLogService } from '../../core/log/core-log.service';
import { SnackBarMessage, SnackBarService } from '../../dialogs/messages/snack-bar.service';
import { RatingDataModel } from '../../store/models/like-rating';
import { ObjObsInjectHelper } from '../../store/obj-obs-inject-helper';
import { RatingService } from '../../store/user/rating.service';
import { BottomSheetHelperService } from '../../dialogs/sheet/bottom-sheet-helper.service';
import { FeedbackService } from './feedback.service';

/** A rating as the guest sees it. */
export class RatingViewModel {
  content_type!: ContentType;
  content_id!: number;
  /** Whole stars, 0 to 5. */
  rating = 0;
  message = '';
}

export interface RatingSheetData {
  /** `Feedback` for what the guest says about the app. */
  contentType: ContentType;
  /** Unset for feedback. */
  contentId?: number;
  /** Heading of the sheet. */
  title: string;
}

export interface RatingResult {
  outcome: 'closed' | 'saved' | 'failed';
  /** Of a saved rating. */
  stars?: number;
}

/** Lets the guest rate content, or the app. */
@Service()
export class RatingDialogService {
  private readonly log = inject(CoreLogService);
  private readonly bottomSheet = inject(BottomSheetHelperService);
  private readonly snackBar = inject(SnackBarService);
  private readonly ratingService = inject(RatingService);
  private readonly feedbackService = inject(FeedbackService);

  /** What the guest wrote last, as long as it has not been saved. */
  unsent?: RatingViewModel;
  private isSaving = false;

  constructor() {
    inject(ObjObsInjectHelper)
      .quendoServer.Auth.ObserveClearUserData.pipe(
        // Whose sign-in turns out to have ended while sending keeps the text.
        filter(({ isSameGuest }) => !isSameGuest && !this.isSaving),
        takeUntilDestroyed(),
      )
      .subscribe(() => (this.unsent = undefined));
  }

  /** Opens the sheet, and tells the guest whether the rating was saved. */
  async openRating(data: RatingSheetData): Promise<RatingResult> {
    try {
      const { RatingDialogComponent } = await import('./rating-dialog.component');
      const sheet = this.bottomSheet.open<
        InstanceType<typeof RatingDialogComponent>,
        RatingSheetData,
        Promise<RatingViewModel | void>
      >(RatingDialogComponent, { data });
      // In an object: a bare promise would be awaited with the sheet, and saved feedback, which has
      // no value, would look like a closed sheet.
      const closed = sheet.afterDismissed().pipe(map((saving) => ({ saving })));
      const { saving } = await firstValueFrom(closed);
      if (!saving) {
        return { outcome: 'closed' };
      }
      this.isSaving = true;
      const rating = await saving;
      this.unsent = undefined;
      this.snackBar.ShowMessage(
        SnackBarMessage.successfullyExecuted,
        SnackBarPanelClass.Successful,
      );
      return { outcome: 'saved', stars: rating?.rating };
    } catch (error) {
      this.log.error('RatingDialogService.openRating', 'save', error);
      this.snackBar.showFailure();
      return { outcome: 'failed' };
    } finally {
      this.isSaving = false;
    }
  }

  /** Undefined when the guest has not rated the content yet. */
  async GetRatingViewModel(type: ContentType, id: number): Promise<RatingViewModel | undefined> {
    const record = await this.ratingService.GetRating(type, id);
    return record && this.mapDataModelToViewModel(record);
  }

  SaveRatingViewModel(rating: RatingViewModel): Promise<void> {
    return this.ratingService.SetRating(
      rating.message,
      RatingService.StarsToRating(rating.rating),
      rating.content_type,
      rating.content_id,
    );
  }

  SaveFeedbackRatingViewModel(message: string, stars: number): Promise<void> {
    return this.feedbackService.AddFeedback(message, stars);
  }

  mapDataModelToViewModel(record: RatingDataModel): RatingViewModel {
    const { content_type, content_id, message = '', rating } = record;
    return { content_type, content_id, message, rating: RatingService.RatingToStars(rating) };
  }
}
