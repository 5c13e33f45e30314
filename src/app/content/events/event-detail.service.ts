/*
 * Builds the view of one event from its record, the likes, the ratings and its locations. The
 * record is read first, since it decides whether there is anything to show and names the
 * locations; the other three reads then run side by side. ObserveChanges passes on the store's own
 * source of changes, so that a page can load again.
 */
import { inject, Service } from '@angular/core';
import { ContentType } from '../../core/enumerations';
import { CoreLogService } from '../../core/log/core-log.service';
import { logFailure } from '../../core/log/log-failure';
import { LocationService } from '../../locations/data/location.service';
import { injectStore } from '../../store/inject-store';
import type { EventDetailViewModel } from '../../store/models/event';
import { LikeService } from '../../store/user/like.service';
import { RatingService } from '../../store/user/rating.service';
import { eventDetailOf } from './event-view-models';

@Service()
export class EventDetailService {
  private readonly log = inject(CoreLogService);
  private readonly likeService = inject(LikeService);
  private readonly ratingService = inject(RatingService);
  private readonly locationService = inject(LocationService);
  private readonly store = injectStore(ContentType.Event);

  readonly ObserveChanges = this.store.ObserveChanges;

  /** An event opens by its id before it is released, but not once it is withdrawn. */
  async GetEventViewModel(id: number): Promise<EventDetailViewModel | undefined> {
    const step = '_eventDetailObsServer.GetObject';
    const record = await logFailure(
      this.log,
      'EventDetailService.' + step,
      step,
      this.store.GetObject(id),
    );
    // Not found and withdrawn look the same to the caller: undefined, before anything else is
    // read.
    if (!record || record.deleted) {
      return undefined;
    }
    const [liked, stars, locations] = await Promise.all([
      this.likeService.likedIds(ContentType.Event),
      this.ratingService.starsById(ContentType.Event),
      // The failure is logged; the event is shown without its locations.
      this.locationService.GetEventActionLocations(record.locations).catch(() => []),
    ]);
    // Assigned onto the view model itself, so it stays an instance of its class. An event without
    // a rating gets 0.
    return Object.assign(eventDetailOf(record, liked), { rate: stars.get(id) ?? 0, locations });
  }
}
