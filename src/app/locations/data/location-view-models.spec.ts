/*
 * Checks the texts and days that the location view models derive from a record. Records are built
 * from the few fields that matter to a case, and the current time is passed in, so the results do
 * not depend on the day of the run. Several cases sit on a border, such as the last day of a
 * period or an hour after midnight that still belongs to the day before.
 */
import { GeoPosition } from '../../core/environment/geo-position';
import { switchLocale } from '../../core/language/current-locale';
import { LocationDataModel } from '../../store/models/location';
import {
  actionsOf,
  distanceText,
  distanceTo,
  LocationAddressViewModel,
  LocationDetailViewModel,
  MenuChangeLocationViewModel,
  noDistance,
  SpecialDayViewModel,
} from './location-view-models';

/**
 * Fields that are not given keep the defaults of a new record.
 */
const record = (fields: Partial<LocationDataModel>) =>
  Object.assign(new LocationDataModel(), fields);

describe('distance', () => {
  // Longitude first, then latitude.
  const here = new GeoPosition(true, 9.175, 47.66);

  // One degree of latitude is about 111 km, so 0.0036 degrees make 0.4 km and 0.09 degrees make 10
  // km. The last row differs from the first only in its sign, and counts as having no coordinates.
  it.each([
    ['a few streets away', 47.6636, 9.175, 0.4],
    ['in the next town', 47.75, 9.175, 10],
    ['without coordinates', 0, 0, noDistance],
    ['west of the zero meridian', 47.6636, -9.175, noDistance],
  ])('of a location %s', (_, latitude, longitude, distance) => {
    expect(distanceTo({ latitude, longitude }, here)).toBe(distance);
    expect(distanceTo({ latitude, longitude }, null)).toBe(noDistance);
  });

  // Below one kilometre the number itself is not shown. Both 0 and noDistance read as unknown.
  it.each([
    [0.4, '< 1 km', '< 1 km'],
    [1, '1 km', '1 km'],
    [12.5, '12,5 km', '12.5 km'],
    [0, '', ''],
    [noDistance, '', ''],
  ])('%d reads "%s"', (distance, german, english) => {
    // The German text is checked first, while the locale has not been switched yet.
    expect(distanceText(distance)).toBe(german);
    switchLocale('en');
    expect(distanceText(distance)).toBe(english);
  });
});

// Separators appear only between parts that exist, so a missing street leaves no comma at the
// start.
it.each([
  ['Hussenstraße 12', '78462', 'Konstanz', 'Hussenstraße 12, 78462 Konstanz'],
  ['', '78462', 'Konstanz', '78462 Konstanz'],
  ['Hussenstraße 12', '', 'Konstanz', 'Hussenstraße 12, Konstanz'],
  ['', '', '', ''],
])('address of "%s", "%s", "%s"', (street, zip, location, address) => {
  expect(new LocationAddressViewModel(record({ street, zip, location })).address).toBe(address);
});

// Empty strings and zeros must count the same as fields that were not given.
it.each([
  [
    'all it can have',
    { phone_no: '07531 1', latitude: 47.6, longitude: 9.1, mail: 'a@b.example' },
    3,
  ],
  ['empty values', { phone_no: '', latitude: 0, longitude: 0, mail: '' }, 0],
  ['nothing of it', {}, 0],
])('a location with %s', (_, fields, actions) => {
  expect(actionsOf(record(fields))).toHaveLength(actions);
});

it('shows special days with their dates and hours', () => {
  const days = [
    { type: 0, specialday: 20250303, specialdayTo: 20250603, open: false, times: [] },
    {
      type: 1,
      specialday: 20250610,
      specialdayTo: 20250610,
      open: true,
      times: [{ start_hms: 110000, end_hms: 150000 }],
    },
  ];
  const location = record({ open_specialdays: days });
  // Today is 3 June, the last day of the first period, which still makes it active. The second
  // starts a week later.
  const shown = days.map((day) => new SpecialDayViewModel(location, day, 20250603));
  expect(shown.map((day) => [day.dateToString(), day.timesToString(), day.active])).toEqual([
    ['3.03 - 3.06', 'Geschlossen', true],
    ['10.06', '11:00 - 15:00', false],
  ]);
});

// At 01:00 on Tuesday the general hours of Monday, 18:00 to 03:00, are still running, so the week
// starts with Monday. The service's own hours ended at 22:00, but they do not decide the first
// day. The hours shown are those of the service.
it('starts the week of a service with the general business day', () => {
  const open = { weekday: 1, open: true };
  const location = record({
    open_days: [
      { ...open, type: 0, times: [{ start_hms: 180000, end_hms: 30000 }] },
      { ...open, type: 1, times: [{ start_hms: 110000, end_hms: 220000 }] },
    ],
  });
  const { openDays } = new MenuChangeLocationViewModel(location, 1, new Date('2025-06-10 01:00'));
  expect(openDays.map((day) => `${day.weekdayToString()} ${day.timesToString()}`)).toEqual([
    'Montag 11:00 - 22:00',
    'Dienstag Geschlossen',
    'Mittwoch Geschlossen',
    'Donnerstag Geschlossen',
    'Freitag Geschlossen',
    'Samstag Geschlossen',
    'Sonntag Geschlossen',
  ]);
});

it('announces deviating hours that touch the next 30 days', () => {
  // Without further arguments it is a single day that deviates from the general hours, which have
  // type 0.
  const day = (specialday: number, specialdayTo = specialday, type = 0) => ({
    type,
    specialday,
    specialdayTo,
    open: false,
    times: [],
  });
  // Thirty days after 10 June is 10 July, so 11 July falls out and 10 July stays. The period up to
  // 10 June still touches today, while the one up to 9 June is over. The last entry concerns a
  // single service and not the general hours.
  const open_specialdays = [
    day(20250711),
    day(20250710),
    day(20250601, 20250610),
    day(20250601, 20250609),
    day(20250612, 20250612, 1),
  ];
  const { upcomingSpecialDays } = new LocationDetailViewModel(
    record({ open_specialdays }),
    new Date('2025-06-10 12:00'),
  );
  expect(upcomingSpecialDays.map((special) => [special.dateToString(), special.active])).toEqual([
    ['10.07', false],
    ['1.06 - 10.06', true],
  ]);
});

// A changer of 0 means that there is no picture. The time is a plain number, so 09:30:00 appears
// as 93000 without its leading zero.
it.each([
  [0, ''],
  [7, '4/4711_map_102/20250101/93000'],
])('map picture changed by %d', (last_map_image_update_by, path) => {
  const location = record({
    tes_cus_nr: 4711,
    last_map_image_update_by,
    last_map_image_update_at_ymd: 20250101,
    last_map_image_update_at_hms: 93000,
  });
  expect(new LocationDetailViewModel(location, new Date()).image_map).toBe(path);
});
