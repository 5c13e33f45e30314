/*
 * Reads location records from the object store and turns them into the view models of the lists,
 * the webshop, bonuses and events. The filtered methods go through read, which admits a record
 * when isOffered holds and the caller's own condition does too; offering adds the given numbers
 * and the service mode to that. Likes, reservations and the position are extras: a failure there
 * is logged and leaves the field undefined or the position null, so the list still appears.
 * getCurrentLocation also keeps its result in lastPosition, from which pages can take a distance
 * without waiting for the device.
 */
import { inject, Service } from '@angular/core';
import { filter, fromEvent, merge } from 'rxjs';
import {
  ContentType,
  LocationActionType,
  LocationPermissionState,
  ServiceMode,
} from '../../core/enumerations';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { GeoPosition } from '../../core/environment/geo-position';
import { CoreLogService } from '../../core/log/core-log.service';
import { logFailure } from '../../core/log/log-failure';
import { EventLocationViewModel } from '../../store/models/event';
import { LocationDataModel } from '../../store/models/location';
import { LikeService } from '../../store/user/like.service';
import {
  BonusLocationViewModel,
  LocationAddressViewModel,
  LocationViewModel,
  MenuChangeLocationViewModel,
  WebshopLocationViewModel,
} from './location-view-models';
import { ReservationSettingService } from './reservation-setting.service';
import { injectStore } from '../../store/inject-store';

/** The restaurants, always in the order of their customer numbers. */
@Service()
export class LocationService {
  private readonly log = inject(CoreLogService);
  private readonly likes = inject(LikeService);
  private readonly reservations = inject(ReservationSettingService);
  private readonly coreCOMService = inject(CoreCOMService);
  /**
   * Class fields are set in textual order, so the store has to come before ObserveChanges and
   * listsOutdated, which read it.
   */
  private readonly store = injectStore(ContentType.Location);

  /** Where the guest was seen last. */
  lastPosition: GeoPosition | null = null;

  /** Customer numbers of changed locations. */
  readonly ObserveChanges = this.store.ObserveChanges;
  /** When lists have to be read again: guests may also come back to them on another day. */
  readonly listsOutdated = merge(
    this.ObserveChanges,
    fromEvent(document, 'visibilitychange').pipe(filter(() => !document.hidden)),
  );

  /** For the general lists. Only with the permission given is the position asked for. */
  async GetLocationViewModel(
    withPosition = true,
    clockLabel = false,
    permissionState = LocationPermissionState.IsNotActivated,
  ): Promise<LocationViewModel[]> {
    const operation = 'GetLocationViewModel';
    const records = await this.read(operation, ({ visible }) => visible);
    const now = new Date();
    // The three reads do not need each other and run side by side. Each catches its own errors, so
    // a failed extra does not make Promise.all reject.
    const [position, liked, reservable] = await Promise.all([
      withPosition ? this.permittedPosition(permissionState) : null,
      this.likedLocations(operation),
      this.reservableLocations(operation),
    ]);
    return records.filter(hasHours).map((record) => {
      const location = new LocationViewModel(record, now, position, clockLabel);
      // Three outcomes: true, false, or undefined when the likes could not be read.
      location.like = liked?.includes(record.tes_cus_nr);
      location.hasReservation = reservable?.includes(record.tes_cus_nr);
      if (location.hasReservation) {
        location.locationActions.push(LocationActionType.reservationAction);
      }
      return location;
    });
  }

  /** Those of the given locations that offer the service. */
  async GetWebshopLocationViewModel(
    serviceMode: ServiceMode,
    locationIds: number[],
    permissionState = LocationPermissionState.IsNotActivated,
    position: GeoPosition | null = null,
  ): Promise<WebshopLocationViewModel[]> {
    const operation = 'GetWebshopLocationViewModel';
    const records = await this.offering(operation, serviceMode, locationIds);
    // A position handed in by the caller spares the question to the device; without one the
    // permission decides.
    const [from, liked] = await Promise.all([
      position ?? this.permittedPosition(permissionState),
      this.likedLocations(operation),
    ]);
    const now = new Date();
    return records.filter(hasHours).map((record) => {
      const location = new WebshopLocationViewModel(record, serviceMode, now, from);
      location.like = liked?.includes(record.tes_cus_nr);
      return location;
    });
  }

  /**
   * Gives the raw records and, unlike GetWebshopLocationViewModel, keeps those without open days,
   * so it can return more locations for the same arguments.
   */
  GetWebshopGuardSingleLocationData(
    serviceMode: ServiceMode,
    locationIds: number[],
  ): Promise<LocationDataModel[]> {
    return this.offering('GetWebshopGuardSingleLocationData', serviceMode, locationIds);
  }

  /** Also when the location does not offer the service; its hours may still say open. */
  async GetWebshopLocationInfoViewModel(
    serviceMode: ServiceMode,
    locationId: number,
  ): Promise<WebshopLocationViewModel> {
    const operation = 'GetWebshopLocationInfoViewModel';
    const records = await this.read(operation, ({ tes_cus_nr }) => tes_cus_nr === locationId);
    // An unknown number and a location that is not offered both end here with zero records;
    // callers get a rejection, not null.
    if (records.length !== 1) {
      this.log.error('LocationService.' + operation, 'Could Not find valid Location', locationId);
      throw new Error('Could Not find valid Location');
    }
    const location = new WebshopLocationViewModel(records[0], serviceMode, new Date());
    location.like = (await this.likedLocations(operation))?.includes(locationId);
    return location;
  }

  /** Also of a location that is no longer offered. */
  async GetWebshopLocationViewModelByID(
    locationId: number,
  ): Promise<LocationAddressViewModel | null> {
    // Goes to the store by key and so passes by the isOffered condition in read.
    const record = await logFailure(
      this.log,
      'LocationService.GetWebshopLocationViewModelByID',
      'GetObject',
      this.store.GetObject(locationId),
    );
    return record ? new LocationAddressViewModel(record) : null;
  }

  /** The company's only restaurant, or null when it has several. */
  async GetSingleLocationData(): Promise<LocationDataModel | null> {
    // Neither visibility nor open days count: one visible and one hidden restaurant make two
    // records and give null.
    const records = await this.read('GetSingleLocationData');
    return records.length === 1 ? records[0] : null;
  }

  async GetMenuChangeLocation(
    locationId: number,
    serviceMode: ServiceMode,
  ): Promise<MenuChangeLocationViewModel | null> {
    const [record] = await this.read(
      'GetMenuChangeLocation',
      ({ tes_cus_nr }) => tes_cus_nr === locationId,
    );
    return record ? new MenuChangeLocationViewModel(record, serviceMode, new Date()) : null;
  }

  /**
   * The order is that of the store, not of locationIds; repeated numbers have no effect and those
   * without an offered location are skipped.
   */
  async GetBunosActionLocation(locationIds: number[]): Promise<BonusLocationViewModel[]> {
    const records = await this.read('GetBunosActionLocation', ({ tes_cus_nr }) =>
      locationIds.includes(tes_cus_nr),
    );
    return records.map((record) => new BonusLocationViewModel(record));
  }

  /** All but the given ones. */
  async GetBlackListBunosActionLocation(locationIds: number[]): Promise<BonusLocationViewModel[]> {
    // With an empty array the condition holds for all, and every offered location is returned.
    const records = await this.read(
      'GetBlackListBunosActionLocation',
      ({ tes_cus_nr }) => !locationIds.includes(tes_cus_nr),
    );
    return records.map((record) => new BonusLocationViewModel(record));
  }

  async GetEventActionLocations(locationIds: number[]): Promise<EventLocationViewModel[]> {
    const records = await this.read('GetEventActionLocations', ({ tes_cus_nr }) =>
      locationIds.includes(tes_cus_nr),
    );
    return records.map(({ tes_cus_nr, label_de, label_en }) =>
      Object.assign(new EventLocationViewModel(), { tes_cus_nr, label_de, label_en }),
    );
  }

  /** Null when there is none to be had. */
  async getCurrentLocation(): Promise<GeoPosition | null> {
    const tag = 'LocationService.getCurrentLocation';
    const { client, Diagnostic, geolocation } = this.coreCOMService.environment;
    try {
      // Diagnostic is consulted on mobile devices only; a browser goes straight to geolocation.
      // The permission is not checked here, so a caller that minds it looks at
      // getlocationServiceStatus first.
      if (client.isMobile && !(await Diagnostic!.isLocationEnabled())) {
        // With location switched off the old position is forgotten, whereas the catch below leaves
        // it, so after an error lastPosition can hold a value although null is returned.
        this.lastPosition = null;
        this.log.info(tag, 'currentPosition', 'locationService is off');
        return null;
      }
      this.lastPosition = await geolocation.currentPosition(true, 5000, 10_000);
      return this.lastPosition;
    } catch (error) {
      this.log.error(tag, 'currentPosition try catch', error);
      return null;
    }
  }

  /**
   * Switched off is tested before permission, so a device with both against it reports
   * IsNotActivated. An error in either question becomes ResponseError and does not reach the
   * caller.
   */
  async getlocationServiceStatus(): Promise<LocationPermissionState> {
    const { client, Diagnostic } = this.coreCOMService.environment;
    if (!client.isMobile) {
      return LocationPermissionState.BrowserMode;
    }
    try {
      if (!(await Diagnostic!.isLocationEnabled())) {
        return LocationPermissionState.IsNotActivated;
      }
      return (await Diagnostic!.isLocationAuthorized())
        ? LocationPermissionState.Authorized
        : LocationPermissionState.NotAuthorized;
    } catch (error) {
      this.log.error('LocationService.getlocationServiceStatus', ' try catch', error);
      return LocationPermissionState.ResponseError;
    }
  }

  /**
   * BrowserMode gives null just as the refused states do, so lists in a browser get no position
   * this way.
   */
  private async permittedPosition(state: LocationPermissionState): Promise<GeoPosition | null> {
    return state === LocationPermissionState.Authorized ? this.getCurrentLocation() : null;
  }

  private read(
    operation: string,
    filter: (record: LocationDataModel) => boolean = () => true,
  ): Promise<LocationDataModel[]> {
    return logFailure(
      this.log,
      'LocationService.' + operation,
      'GetObjectsByFilter',
      this.store.GetObjectsByFilter((record) => record.isOffered && filter(record)),
    );
  }

  private offering(
    operation: string,
    mode: ServiceMode,
    locationIds: number[],
  ): Promise<LocationDataModel[]> {
    return this.read(
      operation,
      (record) => locationIds.includes(record.tes_cus_nr) && record.offersService(mode),
    );
  }

  /** Nothing when the likes cannot be read; a list is worth showing without them. */
  async likedLocations(operation: string): Promise<number[] | undefined> {
    try {
      // Without await a rejection would leave the try block uncaught and reach the callers.
      return await this.likes.GetContentIDForActiveLikes(ContentType.Location);
    } catch (error) {
      this.log.error('LocationService.' + operation, 'HasLike try catch', error);
      return undefined;
    }
  }

  /** Nothing when the settings cannot be read. */
  async reservableLocations(operation: string): Promise<number[] | undefined> {
    try {
      // The service answers null when no location takes reservations; the empty array turns that
      // into a false hasReservation, while undefined stays reserved for a failed read.
      return (await this.reservations.GetReservatonSetting()) ?? [];
    } catch (error) {
      this.log.error('LocationService.' + operation, 'GetReservatonSetting try catch', error);
      return undefined;
    }
  }
}

/**
 * False for null, undefined and an empty array alike.
 */
function hasHours({ open_days }: LocationDataModel): boolean {
  return !!open_days?.length;
}
