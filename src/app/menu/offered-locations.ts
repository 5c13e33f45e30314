/*
 * Provides the sorted locations for one way of ordering and the guest's postal code as two
 * signals. A call starts locating the guest where the mode calls for it, and subscribes to a
 * stream that reads the list whenever the position or the location data changes. The inner
 * functions share their state through signals held in the closure, and the position is written
 * last because it sets off a new read.
 */
import { computed, inject, Signal, signal } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { merge, switchMap } from 'rxjs';
import {
  LocationPermissionState,
  SnackBarPanelClass,
  SortDirection,
  WebShopMode,
} from '../core/enumerations';
import { GeoPosition } from '../core/environment/geo-position';
import { CoreLogService } from '../core/log/core-log.service';
import { CoreUtils } from '../core/utilities/core-utils';
import { PagingHelper } from '../core/views/paging';
import { WebshopLocationViewModel } from '../locations/location-view-models';
import { LocationService } from '../locations/location.service';
import { SnackBarMessage, SnackBarService } from '../shell/snack-bar.service';
import { ObjObsInjectHelper } from '../store/obj-obs-inject-helper';

/** A known position takes no longer. The list does not wait while the guest is asked for it. */
const positionPatience = 800;
const { NotAuthorized, BrowserMode } = LocationPermissionState;
const paging = new PagingHelper();
const option = (field: keyof WebshopLocationViewModel, direction = SortDirection.ASC) =>
  paging.createSortOption<WebshopLocationViewModel>(field, direction);

export interface OfferedLocations {
  /** The guest's favourites first; missing until they have been read. */
  locations: Signal<WebshopLocationViewModel[] | undefined>;
  /** Where the guest is; "" until it is known. Only deliveries ask for it. */
  postalCode: Signal<string>;
}

/** The locations that offer a service. For a screen, while it is shown. */
export function offeredLocations(mode: WebShopMode, locationIds: number[]): OfferedLocations {
  // inject() works only in an injection context, so the function has to be called from a
  // constructor or a field initializer.
  const log = inject(CoreLogService);
  const snackBar = inject(SnackBarService);
  const locationService = inject(LocationService);
  const { Api } = inject(ObjObsInjectHelper).quendoServer;

  const position = signal<GeoPosition | null>(null);
  const postalCode = signal('');
  const sortsByDistance = signal(false);
  const list = signal<WebshopLocationViewModel[] | undefined>(undefined);

  // Answers with an empty string on failure, which also switches off sorting by distance for a
  // delivery.
  const postalCodeOf = async ({ latitude, longitude }: GeoPosition) => {
    try {
      return await Api.GetZipFromGeolocation(`${latitude},${longitude}`);
    } catch (error) {
      log.error('MenuLocationComponent.getUserPostalCode', 'GetZipFromGeolocation', error);
      return '';
    }
  };

  const locate = async () => {
    const [found, permission] = await Promise.all([
      locationService.getCurrentLocation(),
      locationService.getlocationServiceStatus(),
    ]);
    // Without a position the signals keep their initial values, and the list is shown unlocated.
    if (found?.success) {
      const code = mode === WebShopMode.Delivery ? await postalCodeOf(found) : '';
      const isMeasuredHere = [NotAuthorized, BrowserMode].includes(permission);
      // A delivery with the code 78462 is sorted by distance, one with an empty code is not. For
      // the other modes the permission state decides.
      sortsByDistance.set(mode === WebShopMode.Delivery ? code !== '' : isMeasuredHere);
      postalCode.set(code);
      position.set(found);
    }
  };

  // Nobody needs the nearest location for a parcel.
  const { Delivery, TakeAway, Webvoucher } = WebShopMode;
  // For a mode outside this list the value is undefined, so the race in read() is over at once.
  const located = [Delivery, TakeAway, Webvoucher].includes(mode) ? locate() : undefined;

  const read = async () => {
    await Promise.race([located, CoreUtils.wait(positionPatience)]);
    // Read after the wait, so a position found within the 800 ms is already used. One that comes
    // later triggers another read through the stream below.
    const from = position();
    try {
      return await locationService.GetWebshopLocationViewModel(mode, locationIds, undefined, from);
    } catch (error) {
      log.error('MenuLocationComponent.ReloadDataAndRender', 'GetLocationViewModel', error);
      snackBar.ShowMessage(SnackBarMessage.failed, SnackBarPanelClass.Error);
      // A failed read keeps the former list; the first one gives an empty list, so that locations
      // does not stay undefined.
      return list() ?? [];
    }
  };
  // The initial null of the position starts the first read. switchMap ignores a read that is still
  // running when the next one starts, so an old answer cannot replace a newer one.
  merge(toObservable(position), locationService.ObserveChanges)
    .pipe(switchMap(read), takeUntilDestroyed())
    .subscribe((locations) => list.set(locations));

  const locations = computed(() => {
    const options = [
      option('like', SortDirection.DESC),
      ...(sortsByDistance() ? [option('distance')] : []),
      option('sort_nr'),
    ];
    // Sorts a copy, since the array in the signal must not be changed in place.
    return list()?.toSorted(paging.fieldSorter(options));
  });
  // The postal code is handed out read-only, so that only locate() can set it.
  return { locations, postalCode: postalCode.asReadonly() };
}
