/*
 * Gives the list page its events as finished rows. The records visible to the current user and the
 * ids of liked events are read side by side, then each record becomes a row.
 */
import { inject, Service } from '@angular/core';
import { ContentType } from '../../core/enumerations';
import { CoreLogService } from '../../core/log/core-log.service';
import { logFailure } from '../../core/log/log-failure';
import { injectStore } from '../../store/inject-store';
import type { EventViewModel } from '../../store/models/event';
import { LikeService } from '../../store/user/like.service';
import { UserHelperService } from '../../store/user/user-helper.service';
import { isVisibleTo } from '../lists/articles';
import { eventRowOf } from './event-view-models';

@Service()
export class EventService {
  private readonly log = inject(CoreLogService);
  private readonly likeService = inject(LikeService);
  private readonly userHelper = inject(UserHelperService);
  private readonly store = injectStore(ContentType.Event);

  readonly ObserveChanges = this.store.ObserveChanges;

  async GetEventViewModel(): Promise<EventViewModel[]> {
    const visible = this.store.GetObjectsByFilter(isVisibleTo(this.userHelper.IsTestUser));
    const [records, liked] = await Promise.all([
      logFailure(this.log, 'EventService.GetEventViewModel', 'GetEventViewModel', visible),
      this.likeService.likedIds(ContentType.Event),
    ]);
    // Taken once, after the reads: a slow load does not make the comparison stale, and no two rows
    // are judged by different times.
    const now = new Date();
    return records.map((record) => eventRowOf(record, liked, now));
  }
}
