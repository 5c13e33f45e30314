/*
 * Reads the locations for one way of ordering and sorts them, using the guest's position where the
 * mode prefers near locations. Creating an instance starts locate() and subscribes to a stream
 * that reads the list again when the position or the location data changes. The results meet in
 * private signals, from which the public ones are derived. An instance must be created in an
 * injection context, whose end also ends the subscription.
 */
import { computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { merge, switchMap } from 'rxjs';
import { LocationPermissionState, SortDirection, WebShopMode } from '../../core/enumerations';
import { GeoPosition } from '../../core/environment/geo-position';
import { CoreLogService } from '../../core/log/core-log.service';
import { CoreUtils } from '../../core/utilities/core-utils';
import { PagingHelper } from '../../core/views/paging';
import { WebshopLocationViewModel } from '../../locations/data/location-view-models';
import { LocationService } from '../../locations/data/location.service';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';
import { definitionOf } from '../../store/models/ordertype-definitions';
import { ObjObsInjectHelper } from '../../store/obj-obs-inject-helper';

/** Milliseconds that the list waits for a position; too short for a permission prompt. */
const positionPatience = 800;
const { NotAuthorized, BrowserMode } = LocationPermissionState;

const paging = new PagingHelper();
const option = (field: keyof WebshopLocationViewModel, direction = SortDirection.ASC) =>
  paging.createSortOption<WebshopLocationViewModel>(field, direction);

/** The locations that offer a service, kept up to date as long as the screen that made this. */
export class OfferedLocations {
  private readonly log = inject(CoreLogService);
  private readonly snackBar = inject(SnackBarService);
  private readonly locationService = inject(LocationService);
  private readonly api = inject(ObjObsInjectHelper).quendoServer.Api;

  private readonly position = signal<GeoPosition | null>(null);
  private readonly zip = signal('');
  private readonly sortsByDistance = signal(false);
  private readonly list = signal<WebshopLocationViewModel[] | undefined>(undefined);

  /** Where the guest is; "" until it is known. Only deliveries ask for it. */
  readonly postalCode = this.zip.asReadonly();
  /** The guest's favourites first; missing until they have been read. */
  readonly locations = computed(() => {
    // Distance takes part only while sortsByDistance is set. The flag is a signal, so the order
    // changes with it, without another read.
    const options = [
      option('like', SortDirection.DESC),
      ...(this.sortsByDistance() ? [option('distance')] : []),
      option('sort_nr'),
    ];
    // toSorted returns a new array and leaves the one in the signal untouched.
    return this.list()?.toSorted(paging.fieldSorter(options));
  });

  constructor(
    private readonly mode: WebShopMode,
    private readonly locationIds: number[],
  ) {
    // For other modes this stays undefined, and Promise.race settles at once instead of waiting.
    const located = definitionOf(mode)?.prefersNearLocation ? this.locate() : undefined;
    // toObservable also emits the initial null, which starts the first read. With a position after
    // two seconds, the list appears without it after about 800 ms and is read again once it is
    // set. switchMap drops the result of a round that a newer one has overtaken.
    merge(toObservable(this.position), this.locationService.listsOutdated)
      .pipe(
        switchMap(() => Promise.race([located, CoreUtils.wait(positionPatience)])),
        switchMap(() => this.read()),
        takeUntilDestroyed(),
      )
      .subscribe((locations) => this.list.set(locations));
  }

  private async locate(): Promise<void> {
    const [position, permission] = await Promise.all([
      this.locationService.getCurrentLocation(),
      this.locationService.getlocationServiceStatus(),
    ]);
    // Without a position nothing is set, and the list keeps the order by favourites and sort_nr.
    if (!position?.success) {
      return;
    }
    if (this.mode === WebShopMode.Delivery) {
      this.zip.set(await this.getUserPostalCode(position));
      // A delivery is sorted by distance only if the position led to a postal code.
      this.sortsByDistance.set(this.zip() !== '');
    } else {
      this.sortsByDistance.set([NotAuthorized, BrowserMode].includes(permission));
    }
    // Set last, because this starts the next read; postal code and sorting are settled by then.
    this.position.set(position);
  }

  private async getUserPostalCode({ latitude, longitude }: GeoPosition): Promise<string> {
    try {
      return await this.api.GetZipFromGeolocation(`${latitude},${longitude}`);
    } catch (error) {
      this.log.error('MenuLocationComponent.getUserPostalCode', 'GetZipFromGeolocation', error);
      // An empty postal code leaves the search alone, so the guest can still type one.
      return '';
    }
  }

  private async read(): Promise<WebshopLocationViewModel[]> {
    try {
      return await this.locationService.GetWebshopLocationViewModel(
        this.mode,
        this.locationIds,
        undefined,
        this.position(),
      );
    } catch (error) {
      const tag = 'MenuLocationComponent.ReloadDataAndRender';
      this.log.error(tag, 'GetLocationViewModel', error);
      this.snackBar.showFailure();
      // Keeps the former list on failure. After a failed first read it is empty rather than
      // undefined, so that it no longer counts as loading.
      return this.list() ?? [];
    }
  }
}
