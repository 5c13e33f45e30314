/*
 * Sends a guest's message and stars to the backend. AddFeedback checks the connection first and
 * then passes both on to SendFeedbackToServer; nothing is queued for later.
 */
import { inject, Service } from '@angular/core';
import { CoreLogService } from '../../core/log/core-log.service';
import {
  FeedbackDataModel,
  FeedbackListResponse,
  FeedbackRequest,
} from '../../store/models/feedback';
import { ObjObsInjectHelper } from '../../store/obj-obs-inject-helper';

/** What guests say about the app. It reaches the backend at once or not at all. */
@Service()
export class FeedbackService {
  private readonly log = inject(CoreLogService);
  private readonly helper = inject(ObjObsInjectHelper);

  async AddFeedback(message: string, stars: number): Promise<void> {
    // Throws before any request is made, so the caller's promise rejects and the caller still has
    // the message to try again.
    if (!this.helper.coreCOMService.environment.networkInformation.isOnline) {
      this.log.error('FeedbackService.AddFeedback', 'no internet');
      throw new Error('no internet');
    }
    await this.SendFeedbackToServer(message, stars);
  }

  async SendFeedbackToServer(message: string, stars: number): Promise<FeedbackDataModel[]> {
    const request: FeedbackRequest = { message, rating: stars };
    const { models } = await this.helper.quendoServer.Api.RequestData(
      'FeedbackService.SendFeedbackToServer',
      FeedbackListResponse,
      'feedback/AddFeedback',
      request,
    );
    // A reply without models becomes an empty array, so callers can loop over it. AddFeedback
    // ignores the list.
    return models ?? [];
  }
}
