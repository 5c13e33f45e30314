/*
 * Checks which addresses the contact service opens for routes, maps and reservations. A spy takes
 * the place of window.open and collects them in one shared list, which is emptied before each
 * test. The environment is that of a browser, so the branches for phones are not entered.
 */
import { TestBed } from '@angular/core/testing';
import { AppEnvironmentConfig } from '../../../settings/app-environment-config';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { GeoPosition } from '../../core/environment/geo-position';
import { LocationDataModel } from '../../store/models/location';
import { LocationContactService, phoneAddress } from './location-contact.service';
import { LocationDetailViewModel } from './location-view-models';
import { LocationService } from './location.service';

const maps = AppEnvironmentConfig.RouteServiceURI;
const opened: string[] = [];

/**
 * Must run before the service is used, because it installs the spy as well as the providers. The
 * position given here is what the service sees as the guest's last one.
 */
function contact(lastPosition: GeoPosition | null = null) {
  vi.spyOn(window, 'open').mockImplementation((address) => {
    opened.push(String(address));
    return null;
  });
  TestBed.configureTestingModule({
    providers: [
      { provide: CoreCOMService, useValue: { environment: { client: { isMobile: false } } } },
      { provide: LocationService, useValue: { lastPosition } },
    ],
  });
  return TestBed.inject(LocationContactService);
}

/**
 * The given fields win over the defaults, so a test can take the coordinates away by passing 0.
 */
function location(fields: Partial<LocationDataModel>) {
  const place = { label_de: 'See & Blick', latitude: 47.75, longitude: 9.175, ...fields };
  return new LocationDetailViewModel(Object.assign(new LocationDataModel(), place), new Date());
}

// Empties the array in place, since the spy and the tests hold on to the same one.
beforeEach(() => opened.splice(0));

/**
 * The constructor takes the longitude before the latitude, while the addresses expected below have
 * the latitude first.
 */
const seen = new GeoPosition(true, 9.2, 47.66);

// The second position is an hour old, far beyond the limit of 60,000 ms. Without a usable start
// the parameter is left out, and the address goes on with "?&daddr=".
it.each([
  ['where the guest was just seen', seen, 'saddr=47.66,9.2'],
  [
    'not where the guest was long ago',
    Object.assign(new GeoPosition(), seen, { takenAt: Date.now() - 3_600_000 }),
    '',
  ],
  ['wherever the guest is', null, ''],
])('the way to a location starts %s', (_, position, start) => {
  contact(position).onDirectionRequest(location({}));
  expect(opened).toEqual([`${maps}?${start}&daddr=47.75,9.175`]);
});

// A "(0)" is removed only after a digit, as in "+49 (0)7531". In "(07531)" the zero belongs to the
// area code and stays.
it.each([
  ['+49 (0)7531 12 34-5', '+49753112345'],
  ['(07531) 12345', '0753112345'],
])('"%s" is dialled as it is meant', (phone_no, dialled) => {
  expect(phoneAddress(phone_no)).toBe('tel:' + dialled);
});

// The address wins over the position when there is a street. With neither a street nor coordinates
// no window opens, so the list stays empty.
it.each([
  [
    'by its address',
    { street: 'Seestraße 1', zip: '78462', location: 'Konstanz' },
    ['/search/?api=1&query=Seestra%C3%9Fe%201%2C%2078462%20Konstanz'],
  ],
  ['by its position', { street: '' }, ['?q=47.75,9.175(See%20%26%20Blick)']],
  ['nowhere', { street: '', latitude: 0, longitude: 0 }, []],
])('the map shows a location %s', (_, fields, ways) => {
  contact().openMapMarker(location(fields));
  expect(opened).toEqual(ways.map((way) => maps + way));
});

// A homepage without a scheme gets https, while one that names http keeps it.
it.each([
  ['www.example.org', 'https://www.example.org/'],
  ['http://example.org/tisch', 'http://example.org/tisch'],
])('a table is reserved at "%s"', (homepage, address) => {
  contact().openReservation(location({ homepage }));
  expect(opened).toEqual([address]);
});

// The order counts: the route comes first, as a browser may refuse the second window. The street
// is given so that the map is opened by address.
it("a location's own page opens the route and the place", async () => {
  await contact().showWay(location({ street: 'Seestraße 1' }));
  expect(opened).toEqual([expect.stringContaining('daddr='), expect.stringContaining('/search/')]);
});
