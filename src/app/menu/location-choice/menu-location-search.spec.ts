/*
 * Checks the location search against a handful of made-up locations. The first table covers
 * deliveries: which locations stay for a postal code, which towns are offered and when a town
 * counts as chosen. Later tests cover the text search of the other services, the change between a
 * located and a typed postal code, and the destination that an order gets. The expected names are
 * joined into one string, so each table row checks membership and order together.
 */
import type { DeliveryArea } from '../../store/models/location';
import {
  destinationIn,
  findDeliveringLocations,
  findLocations,
  LocationSearch,
  noCity,
  searchByGuest,
  searchByPosition,
  untouchedSearch,
} from './menu-location-search';

/**
 * Minimum and fee stay 0, since the expectations here concern postal code and town alone.
 */
const areas = (...places: [zip: string, city: string][]): DeliveryArea[] =>
  places.map(([zip, city]) => ({ zip, city, minimum_order_value: 0, delivery_fee: 0 }));

/**
 * Street, postal code and town are the same for each place, so "hussen" or "7846" finds Altstadt
 * as well as Berlin; only the label tells them apart.
 */
const place = (label: string, delivery_areas: DeliveryArea[]) => ({
  label,
  street: 'Hussenstraße 12',
  zip: '78462',
  location: 'Konstanz',
  delivery_areas,
});

/**
 * The blanks around the second town must not reach the town list, where it is expected as
 * "Litzelstetten".
 */
const altstadt = place('Altstadt', areas(['78462', 'Konstanz'], ['78462', ' Litzelstetten ']));
const seeblick = place('Seeblick', []);
const berlin = place('Berlin', areas(['10115', 'Berlin']));
/**
 * An area without a town stands for its whole postal code and adds nothing to the town list.
 */
const promenade = place('Promenade', areas(['88662', '']));
const london = place('London', areas(['SW1A 1AA', 'London']));

/**
 * The town has to follow the spread, because searchByGuest sets it back to noCity.
 */
const chosen = (searchLocationKey: string, selectedCity: string): LocationSearch => ({
  ...searchByGuest(searchLocationKey),
  selectedCity,
});
const both = ['Konstanz', 'Litzelstetten'];

// Rows without a last column expect noCity. For 10115, Berlin alone gives one town for one
// location, so the town is chosen by itself; with Seeblick there are two locations for one named
// town, and nothing is chosen.
it.each([
  ['no postal code', [altstadt, berlin], searchByGuest(' '), 'Altstadt Berlin', [], noCity],
  ['two towns', [altstadt, seeblick, berlin], searchByGuest('78462'), 'Altstadt Seeblick', both],
  ['half a postal code', [altstadt, seeblick, berlin], searchByGuest('7846'), 'Seeblick', []],
  ['a town chosen', [altstadt, berlin], chosen('78462', 'Konstanz'), 'Altstadt', both, 'Konstanz'],
  [
    'a town with blanks',
    [altstadt],
    chosen('78462', 'Litzelstetten'),
    'Altstadt',
    both,
    'Litzelstetten',
  ],
  ['a town that is gone', [altstadt], chosen('78462', 'Berlin'), 'Altstadt', both],
  ['one town everywhere', [berlin], searchByGuest('10115 '), 'Berlin', ['Berlin'], 'Berlin'],
  [
    'one town, one without areas',
    [seeblick, berlin],
    searchByGuest('10115'),
    'Seeblick Berlin',
    ['Berlin'],
  ],
  ['no towns named', [promenade, berlin], searchByGuest('88662'), 'Promenade', []],
  ['letters in either case', [london], searchByGuest('sw1a 1aa'), 'London', ['London'], 'London'],
  ['nothing found', [altstadt, berlin], searchByGuest('99999'), '', []],
])('deliveries: %s', (_, locations, search, names, cityList, selectedCity = noCity) => {
  const found = findDeliveringLocations(locations, search);
  expect(found.locations.map(({ label }) => label).join(' ')).toBe(names);
  expect(found).toMatchObject({ cityList, selectedCity });
});

it('keeps a location that serves the whole postal code when a town is chosen', () => {
  const named = place('Überlingen', areas(['88662', 'Überlingen'], ['88662', 'Nußdorf']));
  const search = chosen('88662', 'Nußdorf');
  expect(findDeliveringLocations([promenade, named, altstadt], search).locations).toEqual([
    promenade,
    named,
  ]);
});

it.each([
  ['', 'Altstadt Berlin'],
  ['BERL', 'Berlin'],
  ['hussen ', 'Altstadt Berlin'],
  ['7846', 'Altstadt Berlin'],
  ['Hamburg', ''],
])('other services: "%s" finds "%s"', (text, names) => {
  const { locations } = findLocations([altstadt, berlin], searchByGuest(text));
  expect(locations.map(({ label }) => label).join(' ')).toBe(names);
});

it('takes the postal code of the position until the guest types', () => {
  const found = searchByPosition(untouchedSearch, '78462');
  expect(found).toMatchObject({ searchLocationKey: '78462', origin: 'position' });
  // toBe asks for the very same object: a search that the position does not change is handed back,
  // not copied.
  expect(searchByPosition(untouchedSearch, '')).toBe(untouchedSearch);
  const typed = searchByGuest('1011');
  expect(searchByPosition(typed, '78462')).toBe(typed);
  const decided = { ...found, selectedCity: 'Konstanz' };
  expect(searchByPosition(decided, '78462')).toBe(decided);
  // A town belongs to its postal code, so moving from 78462 to 10115 drops Konstanz.
  expect(searchByPosition(decided, '10115').selectedCity).toBe(noCity);
});

it.each([
  ['10115', 'berlin', '10115 Berlin'],
  [' 10115', 'Berlin', '10115 Berlin'],
  ['10117', noCity, '10117 '],
  ['88662', 'Nußdorf', '88662 '],
])('an order to "%s" "%s" goes to "%s"', (postalCode, city, expected) => {
  // The last row shows that the area's spelling wins: 88662 has an area without a town, so Nußdorf
  // is left out of the destination. For 10117 there is no area, and the postal code is used as
  // given.
  const served = [...berlin.delivery_areas, ...promenade.delivery_areas];
  const destination = destinationIn(served, postalCode, city);
  expect(`${destination.zip} ${destination.city}`).toBe(expected);
});
