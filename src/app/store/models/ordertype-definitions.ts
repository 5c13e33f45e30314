import { Ordertype, ServiceMode } from '../../core/enumerations';
import type { LocationDataModel } from './location';
import type { WebshopSettings } from './webshop-settings';

/**
 * What the app itself knows of an order type. Code asks for one of these. Only where a single type
 * differs, such as the sale of vouchers, it asks for that type's `WebShopMode`.
 */
export interface OrdertypeDefinition {
  iconFilename: string;
  /** The member of a location that says whether it offers the order type. */
  locationServicePropertyName: Extract<keyof LocationDataModel, `service_${string}`>;
  /** For what is made while the service is open. Everything else is sold around the clock. */
  serviceHours?: ServiceHoursTexts;
  /** Guests choose when the order is to be ready. */
  hasTimeSelection?: boolean;
  timeSources?: TimeSources;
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
  /** What the guest is told after the payment. */
  thanks?: ThanksTexts;
}

/** The members that say which times guests can choose. */
interface TimeSources {
  /** Minutes until the first time, and between two of them. */
  leadTime: Extract<keyof LocationDataModel, `${string}_lead_time`>;
  step: Extract<keyof LocationDataModel, `${string}_beat`>;
  /** Whether guests can order for as soon as possible. */
  asap: Extract<keyof WebshopSettings, `use_asap_${string}`>;
}

/** Text keys. */
interface ServiceHoursTexts {
  title: string;
  /** Where the sheet that tells of a closed service has a title of its own. */
  closedTitle?: string;
  /** The end of the keys of that sheet. */
  closedSheet: string;
  noTimeLeft: string;
}

/** Text keys. */
interface ThanksTexts {
  text: string;
  /** For an order whose street is not known. */
  withoutStreet: string;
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
    timeSources: {
      leadTime: 'pickup_lead_time',
      step: 'pickup_beat',
      asap: 'use_asap_pickup',
    },
    isAusserHaus: true,
    hasRecommendations: true,
    prefersNearLocation: true,
    takesOnlyLocation: true,
    beginsAtLocation: true,
    thanks: {
      text: 'phOrderResult_SuccessPickup_BASE',
      withoutStreet: 'phOrderResult_SuccessPickup_BASE_Nostreet',
    },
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
    timeSources: {
      leadTime: 'delivery_lead_time',
      step: 'delivery_beat',
      asap: 'use_asap_delivery',
    },
    isSentToAddress: true,
    isAusserHaus: true,
    hasRecommendations: true,
    prefersNearLocation: true,
    thanks: {
      text: 'phOrderResult_SuccessDelivery_BASE',
      withoutStreet: 'phOrderResult_SuccessDelivery_BASE_Nostreet',
    },
  },
  [Ordertype.inHouse]: {
    iconFilename: 'tessaro-tisch.svg',
    locationServicePropertyName: 'service_inhouse',
    serviceHours: {
      title: 'phGlobal_OpenTime',
      closedTitle: 'phGlobal_InHouse_openTime',
      closedSheet: 'InHouse',
      noTimeLeft: 'phWebshop_NoInHause_Time',
    },
    useQDSBasket: true,
    hasRecommendations: true,
    thanks: {
      text: 'phOrderResult_SuccessInHause_BASE',
      withoutStreet: 'phOrderResult_SuccessInHause_BASE',
    },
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

/** Text key of what a location's hours are called while ordering. */
export function serviceHoursTitle(type: Ordertype | ServiceMode | null): string {
  return definitionOf(type)?.serviceHours?.title ?? 'phGlobal_OpenTime';
}
