/*
 * Exercises LocationService against fakes at the edges of the program: the object stores, the
 * device environment and the log. setUp makes the store registry answer from plain arrays and
 * returns a new service together with the geolocation spy. LikeService and
 * ReservationSettingService have no provider here, so they run for real on the faked stores. Six
 * records, each departing from the first in at most one field besides the number, show which
 * filter let them through.
 */
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import {
  ContentType,
  LocationActionType,
  LocationPermissionState,
  ServiceMode,
} from '../../core/enumerations';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { GeoPosition } from '../../core/environment/geo-position';
import { CoreLogService } from '../../core/log/core-log.service';
import { LocationDataModel } from '../../store/models/location';
import { ObjectObserverRegistry } from '../../store/object-observer-registry';
import { ObjObsInjectHelper } from '../../store/obj-obs-inject-helper';
import { LocationService } from './location.service';

const hours = [
  { type: 0, weekday: 1, open: true, times: [{ start_hms: 110000, end_hms: 220000 }] },
];

/**
 * Fills a real LocationDataModel, so that isOffered and offersService, which the service consults,
 * are the model's own. The overrides are spread last and win over the defaults.
 */
function location(tes_cus_nr: number, fields: Partial<LocationDataModel> = {}) {
  return Object.assign(new LocationDataModel(), {
    tes_cus_nr,
    participate: true,
    visible: true,
    deleted: false,
    service_pickup: true,
    open_days: hours,
    latitude: 47.75,
    longitude: 9.175,
    phone_no: '',
    mail: '',
    homepage: 'https://brivola.example/',
    ...fields,
  });
}

const shown = location(1);
const hidden = location(2, { visible: false });
const withoutHours = location(3, { open_days: [] });
const everything = [
  shown,
  hidden,
  withoutHours,
  location(4, { deleted: true }),
  location(5, { participate: false }),
  location(6, { service_pickup: false }),
];

function setUp({
  locations = everything,
  isMobile = true,
  isLocationEnabled = true,
  isLocationAuthorized = true,
  likes = async () => [{ content_id: 1 }],
} = {}) {
  const readers: Partial<Record<ContentType, object>> = {
    [ContentType.Location]: {
      GetObjectsByFilter: async (filter: (record: LocationDataModel) => boolean) =>
        locations.filter(filter),
      GetObject: async (id: number) => locations.find(({ tes_cus_nr }) => tes_cus_nr === id),
    },
    [ContentType.Like]: { GetObjectsByFilter: likes },
    [ContentType.ReservationSettings]: { GetObject: async () => ({ locations: [1] }) },
  };
  // Has to be in place before the service is injected, because the services take their stores in
  // field initialisers. A content type with no entry in readers gets a bare ObserveChanges, since
  // spreading undefined adds nothing.
  vi.spyOn(ObjectObserverRegistry, 'GetObjectObserverByInjectionHelper').mockImplementation(
    (type) => ({ ObserveChanges: new Subject(), ...readers[type] }) as never,
  );
  // The position has the longitude of the locations and lies 0.09 degrees of latitude south of
  // them: 0.09 times about 111 km gives the distance of 10 expected below.
  const geolocation = { currentPosition: vi.fn(async () => new GeoPosition(true, 9.175, 47.66)) };
  const environment = {
    client: { isMobile },
    geolocation,
    Diagnostic: isMobile && {
      isLocationEnabled: async () => isLocationEnabled,
      isLocationAuthorized: async () => isLocationAuthorized,
    },
  };
  TestBed.configureTestingModule({
    providers: [
      { provide: CoreCOMService, useValue: { environment } },
      { provide: CoreLogService, useValue: { error: vi.fn(), info: vi.fn() } },
      { provide: ObjObsInjectHelper, useValue: {} },
    ],
  });
  return { service: TestBed.inject(LocationService), geolocation };
}

const ids = (list: { tes_cus_nr: number }[]) => list.map(({ tes_cus_nr }) => tes_cus_nr);

it('gives each caller the locations it may offer', async () => {
  const { service } = setUp();
  const all = everything.map(({ tes_cus_nr }) => tes_cus_nr);
  const { TakeAway, ExternalBasket } = ServiceMode;
  // Number 2 is not visible, 3 has no open days, 4 is deleted and 5 does not participate; 6 stays,
  // as pickup does not count here.
  expect(ids(await service.GetLocationViewModel())).toEqual([1, 6]);
  // Visibility does not count for the webshop, so 2 returns, while 6 falls out for want of pickup.
  expect(ids(await service.GetWebshopLocationViewModel(TakeAway, all))).toEqual([1, 2]);
  expect(ids(await service.GetWebshopLocationViewModel(TakeAway, [2, 6]))).toEqual([2]);
  expect(ids(await service.GetWebshopLocationViewModel(ExternalBasket, all))).toEqual([]);
  // The guard does not look at open days, hence the extra 3.
  expect(ids(await service.GetWebshopGuardSingleLocationData(TakeAway, all))).toEqual([1, 2, 3]);
  expect(ids(await service.GetBunosActionLocation([1, 4]))).toEqual([1]);
  expect(ids(await service.GetBlackListBunosActionLocation([1, 2]))).toEqual([3, 6]);
});

it('finds one location by its number, whatever it offers', async () => {
  const { service } = setUp();
  const { OrderToTable } = ServiceMode;
  expect(await service.GetWebshopLocationInfoViewModel(OrderToTable, 3)).toMatchObject({
    tes_cus_nr: 3,
    open: false,
    momentOpenTimeService: [],
    delivery_areas: [],
  });
  // Number 4 is in the store but deleted, so the filtered read finds nothing and the call rejects,
  // while the read by ID below still returns it.
  await expect(service.GetWebshopLocationInfoViewModel(OrderToTable, 4)).rejects.toThrow();
  expect(await service.GetWebshopLocationViewModelByID(4)).not.toBeNull();
  expect(await service.GetWebshopLocationViewModelByID(7)).toBeNull();
  expect(await service.GetMenuChangeLocation(4, OrderToTable)).toBeNull();
});

it.each([
  ['the only one', [withoutHours], 3],
  ['one of several', everything, undefined],
])('tells whether a location is %s', async (_, locations, id) => {
  const { service } = setUp({ locations });
  // Of the six records 1, 2, 3 and 6 are offered, so there is no single one; the optional chaining
  // turns that null into undefined.
  expect((await service.GetSingleLocationData())?.tes_cus_nr).toBe(id);
});

it('adds likes, reservations and distances, and does without what cannot be read', async () => {
  const { Authorized } = LocationPermissionState;
  const [first, last] = await setUp().service.GetLocationViewModel(true, false, Authorized);
  const { directionAction, reservationAction } = LocationActionType;
  expect(first).toMatchObject({
    like: true,
    hasReservation: true,
    distance: 10,
    locationActions: [directionAction, reservationAction],
  });
  expect(last).toMatchObject({ like: false, hasReservation: false });

  // An injected TestBed cannot be configured again, so it is reset before the second setUp.
  TestBed.resetTestingModule();
  const { service } = setUp({ likes: () => Promise.reject(new Error('unreadable')) });
  expect((await service.GetLocationViewModel())[0].like).toBeUndefined();
});

it.each([
  ['a browser', { isMobile: false }, LocationPermissionState.BrowserMode, true],
  ['a phone', {}, LocationPermissionState.Authorized, true],
  ['a strict phone', { isLocationAuthorized: false }, LocationPermissionState.NotAuthorized, true],
  ['a phone without', { isLocationEnabled: false }, LocationPermissionState.IsNotActivated, false],
])('position of %s', async (_, device, state, asked) => {
  const { service, geolocation } = setUp(device);
  expect(await service.getlocationServiceStatus()).toBe(state);
  // A strict phone is asked too: getCurrentLocation checks whether location is switched on, not
  // whether it is permitted.
  expect(await service.getCurrentLocation()).toEqual(asked ? expect.any(GeoPosition) : null);
  geolocation.currentPosition.mockClear();

  await service.GetLocationViewModel(true, false, state);
  await service.GetLocationViewModel(false, false, state);
  // With Authorized the first list asks once and the second, called without position, not at all;
  // in the other states neither asks.
  const needed = state === LocationPermissionState.Authorized;
  expect(geolocation.currentPosition).toHaveBeenCalledTimes(needed ? 1 : 0);

  geolocation.currentPosition.mockRejectedValue(new Error('late'));
  expect(await service.getCurrentLocation()).toBeNull();
});
