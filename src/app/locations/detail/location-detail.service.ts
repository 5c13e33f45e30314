import { inject, Injectable } from '@angular/core';
import { map, Observable } from 'rxjs';
import { ContentType, LocationActionType } from '../../core/enumerations';
import { CoreLogService } from '../../core/log/core-log.service';
import { logFailure } from '../../core/log/log-failure';
import { injectStore } from '../../store/inject-store';
import { WebshopOrdertypesService } from '../../webshop/order/webshop-ordertypes.service';
import type { OrdertypeViewModel } from '../../webshop/rules/ordertype-view-model';
import { LocationDetailViewModel } from '../data/location-view-models';
import { LocationService } from '../data/location.service';

/** What a location's own page shows. */
@Injectable()
export class LocationDetailService {
  private readonly log = inject(CoreLogService);
  private readonly locations = inject(LocationService);
  private readonly ordertypes = inject(WebshopOrdertypesService);
  private readonly store = injectStore(ContentType.Location);

  /** Customer numbers of changed locations. */
  readonly ObserveChanges = this.store.ObserveChanges;

  /** What can be ordered there. */
  getSupportServices$(locationId: number): Observable<OrdertypeViewModel[]> {
    return this.ordertypes.supportedOrdertypes$.pipe(
      map((ordertypes) =>
        ordertypes.filter(
          ({ show_in_location, locationIDs }) =>
            show_in_location && locationIDs.includes(locationId),
        ),
      ),
    );
  }

  /**
   * Null when there is no such location; one that is no longer offered keeps its page. The page
   * does not wait for a position: the distance is from where the guest was seen last.
   */
  async GetLocationDetailViewModel(locationId: number): Promise<LocationDetailViewModel | null> {
    const operation = 'GetLocationDetailViewModel';
    const tag = 'LocationDetailService.' + operation;
    const [record, liked, reservable] = await Promise.all([
      logFailure(this.log, tag, 'GetObject', this.store.GetObject(locationId)),
      this.locations.likedLocations(operation),
      this.locations.reservableLocations(operation),
    ]);
    if (!record) {
      return null;
    }
    const location = new LocationDetailViewModel(record, new Date(), this.locations.lastPosition);
    location.like = liked?.includes(locationId);
    location.hasReservation = reservable?.includes(locationId);
    if (location.hasReservation) {
      location.locationActions.push(LocationActionType.reservationAction);
    }
    return location;
  }
}
