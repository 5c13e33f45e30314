import type { WebshopLocationViewModel } from '../../locations/data/location-view-models';
import type { DeliveryArea } from '../../store/models/location';
import {
  findDeliveryArea,
  isInDeliveryArea,
  isSameText,
} from '../../webshop/rules/delivery-destination';

/** Means that no town has been chosen yet. */
export const noCity = '-1';

export interface LocationSearch {
  /** A postal code for deliveries, else part of a name or an address. */
  readonly searchLocationKey: string;
  readonly selectedCity: string;
  /** Where the postal code came from. One that the guest typed is never replaced. */
  readonly origin: 'nobody' | 'position' | 'guest';
}

export const untouchedSearch: LocationSearch = {
  searchLocationKey: '',
  selectedCity: noCity,
  origin: 'nobody',
};

export function searchByGuest(searchLocationKey: string): LocationSearch {
  return { searchLocationKey, selectedCity: noCity, origin: 'guest' };
}

/** "" when the position has no postal code. A town stays chosen as long as its postal code does. */
export function searchByPosition(search: LocationSearch, postalCode: string): LocationSearch {
  return search.origin === 'guest' || !postalCode || postalCode === search.searchLocationKey
    ? search
    : { searchLocationKey: postalCode, selectedCity: noCity, origin: 'position' };
}

type SearchedLocation = Pick<
  WebshopLocationViewModel,
  'label' | 'street' | 'zip' | 'location' | 'delivery_areas'
>;

export interface FoundLocations<T> {
  locations: T[];
  /** The towns of the postal code that locations name. */
  cityList: string[];
  /** The guest's choice, or the only one there is. */
  selectedCity: string;
}

/** In the given order. Each part of the address is looked at for itself. */
export function findLocations<T extends SearchedLocation>(
  locations: readonly T[],
  { searchLocationKey }: LocationSearch,
): FoundLocations<T> {
  const text = searchLocationKey.trim().toLowerCase();
  return {
    locations: locations.filter(({ label, street, zip, location }) =>
      [label, street, zip, location].some((part) => part?.toLowerCase().includes(text)),
    ),
    cityList: [],
    selectedCity: noCity,
  };
}

/** Those that deliver there, in the given order. Without delivery areas a location always does. */
export function findDeliveringLocations<T extends SearchedLocation>(
  locations: readonly T[],
  search: LocationSearch,
): FoundLocations<T> {
  const postalCode = search.searchLocationKey.trim();
  if (!postalCode) {
    return { locations: [...locations], cityList: [], selectedCity: noCity };
  }
  const delivering = locations.filter(
    ({ delivery_areas: areas }) => !areas.length || areasOf(areas, postalCode).length > 0,
  );
  const cities = delivering.flatMap(({ delivery_areas: areas }) =>
    areasOf(areas, postalCode).map(({ city }) => city.trim()),
  );
  const cityList = [...new Set(cities)].filter(Boolean);
  // Where a location delivers everywhere, the guest may live in another town than the named one.
  const isOnlyCity =
    cityList.length === 1 && cities.every(Boolean) && cities.length === delivering.length;
  const wanted = isOnlyCity ? cityList[0] : search.selectedCity;
  const selectedCity = cityList.includes(wanted) ? wanted : noCity;
  return {
    locations: delivering.filter(
      ({ delivery_areas }) =>
        selectedCity === noCity || isInDeliveryArea(postalCode, selectedCity, delivery_areas),
    ),
    cityList,
    selectedCity,
  };
}

/** Written as in the location's own area, since the order looks up fee and minimum by it. */
export function destinationIn(
  areas: readonly DeliveryArea[],
  postalCode: string,
  selectedCity: string,
): Pick<DeliveryArea, 'zip' | 'city'> {
  const city = selectedCity === noCity ? '' : selectedCity;
  return findDeliveryArea(areas, postalCode, city) ?? { zip: postalCode.trim(), city };
}

function areasOf(areas: readonly DeliveryArea[], postalCode: string): DeliveryArea[] {
  return areas.filter(({ zip }) => isSameText(zip, postalCode));
}
