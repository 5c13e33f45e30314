import { Ordertype, ServiceMode } from '../../core/enumerations';
import type { LocationDataModel } from './location';

/** What the app itself knows of an order type. Code asks for one of these, and lists no types. */
export interface OrdertypeDefinition {
  iconFilename: string;
  /** The member of a location that says whether it offers the order type. */
  locationServicePropertyName: Extract<keyof LocationDataModel, `service_${string}`>;
  /** For what is made while the service is open. Everything else is sold around the clock. */
  serviceHours?: ServiceHoursTexts;
  /** Guests choose when the order is to be ready. */
  hasTimeSelection?: boolean;
  /** The basket is kept at the table's server. */
  useQDSBasket?: boolean;
  isSentToAddress?: boolean;
  /** Dishes leave the house, with their own deposit and VAT. */
  isAusserHaus?: boolean;
  /** Also there when the company's settings have no row for the order type. */
  worksWithoutSettings?: boolean;
  hasRecommendations?: boolean;
  /** The guest's position is asked for, to show the nearest locations first. */
  prefersNearLocation?: boolean;
  /** Where only one location offers the order type, guests are not asked for one. */
  takesOnlyLocation?: boolean;
  /** Guests can begin at a location that they look at: no address or table has to be known first. */
  beginsAtLocation?: boolean;
}

/** Text keys. */
interface ServiceHoursTexts {
  title: string;
  /** The end of the keys of the sheet that tells of a closed service. */
  closedSheet: string;
  noTimeLeft: string;
}

/** The backend knows these two as well, but the app does not offer them. */
type OfferedOrdertype = Exclude<Ordertype, Ordertype.orderAhead | Ordertype.externalBasket>;

export const ordertypeDefinitions: Readonly<Record<OfferedOrdertype, OrdertypeDefinition>> = {
  [Ordertype.allUnknown]: {
    iconFilename: 'tessaro-menu.svg',
    locationServicePropertyName: 'service_browse',
    worksWithoutSettings: true,
  },
  [Ordertype.pickup]: {
    iconFilename: 'tessaro-abholen.svg',
    locationServicePropertyName: 'service_pickup',
    serviceHours: {
      title: 'phGlobal_Pickup_openTime',
      closedSheet: 'Tekeaway',
      noTimeLeft: 'phWebshop_NoPickup_Time',
    },
    hasTimeSelection: true,
    isAusserHaus: true,
    hasRecommendations: true,
    prefersNearLocation: true,
    takesOnlyLocation: true,
    beginsAtLocation: true,
  },
  [Ordertype.delivery]: {
    iconFilename: 'tessaro-liefern.svg',
    locationServicePropertyName: 'service_delivery',
    serviceHours: {
      title: 'phGlobal_Delivery_openTime',
      closedSheet: 'Delivery',
      noTimeLeft: 'phWebshop_NoDelivery_Time',
    },
    hasTimeSelection: true,
    isSentToAddress: true,
    isAusserHaus: true,
    hasRecommendations: true,
    prefersNearLocation: true,
  },
  [Ordertype.inHouse]: {
    iconFilename: 'tessaro-tisch.svg',
    locationServicePropertyName: 'service_inhouse',
    serviceHours: {
      title: 'phGlobal_InHouse_openTime',
      closedSheet: 'InHouse',
      noTimeLeft: 'phWebshop_NoInHause_Time',
    },
    useQDSBasket: true,
    hasRecommendations: true,
  },
  [Ordertype.retail]: {
    iconFilename: 'tessaro-retail.svg',
    locationServicePropertyName: 'service_retail',
    isSentToAddress: true,
    hasRecommendations: true,
    beginsAtLocation: true,
  },
  [Ordertype.ticket]: {
    iconFilename: 'tessaro-ticketshop.svg',
    locationServicePropertyName: 'service_ticket',
    hasRecommendations: true,
    beginsAtLocation: true,
  },
  [Ordertype.webvoucher]: {
    iconFilename: 'tessaro-gutschein.svg',
    locationServicePropertyName: 'service_webvoucher',
    worksWithoutSettings: true,
    prefersNearLocation: true,
    takesOnlyLocation: true,
    beginsAtLocation: true,
  },
};

/** Service modes and order types share their numbers. Nothing for one that the app does not offer. */
export function definitionOf(
  type: Ordertype | ServiceMode | null,
): OrdertypeDefinition | undefined {
  return ordertypeDefinitions[type as OfferedOrdertype];
}
