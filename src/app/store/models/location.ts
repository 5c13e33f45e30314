import { lightFormat } from 'date-fns/lightFormat';
import { ContentType, Ordertype, ServiceMode } from '../../core/enumerations';
import { currentLocale } from '../../core/language/current-locale';
import { ImageStamp } from '../../core/pictures/image-path';
import { OpeningTimeTexts, OpeningTimeTextTable } from '../../core/texts/opening-time-texts';
import { productFeatures } from '../../core/product-features';
import { CoreUtils } from '../../core/utilities/core-utils';
import { ContentRow } from '../content-table';
import { StampedDataModel } from '../data-model-base';
import { definitionOf } from './ordertype-definitions';

export enum Weekday {
  Monday = 1,
  Tuesday = 2,
  Wednesday = 3,
  Thursday = 4,
  Friday = 5,
  Saturday = 6,
  Sunday = 7,
}

/** HHMMSS. An end before the start lies on the following day. */
export interface OpenTimeRange {
  start_hms: number;
  end_hms: number;
}

/** Hours on their own date. */
export interface OpenTime {
  start: Date;
  end: Date;
}

/** Regular hours. The general ones have the order type 0; every service has its own. */
export interface LocationOpenDay {
  type: Ordertype;
  weekday: Weekday;
  open: boolean;
  times: OpenTimeRange[];
}

/** Deviating hours of one order type, from the first day to the last. */
export interface LocationSpecialDay {
  type: Ordertype;
  specialday: number;
  specialdayTo: number;
  open: boolean;
  times: OpenTimeRange[];
}

/** An empty town stands for the whole postal code. */
export interface DeliveryArea {
  zip: string;
  city: string;
  minimum_order_value: number;
  delivery_fee: number;
}

function isOvernight({ start_hms, end_hms }: OpenTimeRange): boolean {
  return end_hms < start_hms;
}

/** A restaurant. Service modes serve as order types, since their numbers are the same. */
export class LocationDataModel extends StampedDataModel implements ImageStamp {
  /** The customer number that orders, tables and likes know the location by. */
  tes_cus_nr!: number;
  participate!: boolean;
  sort_nr!: number;
  label_de!: string;
  label_en!: string;
  street!: string;
  zip!: string;
  /** The town. */
  location!: string;
  country_id!: number;
  phone_no!: string;
  mail!: string;
  homepage!: string;
  open_days?: LocationOpenDay[];
  /** 0 and 0 when the location has no position. */
  latitude!: number;
  longitude!: number;
  /** Shown in the general lists. Ordering does not ask for it. */
  visible!: boolean;
  plavoLocationID!: number;
  currencySymbol!: string;
  mwst1!: number;
  mwst2!: number;
  service_browse!: boolean;
  service_pickup!: boolean;
  service_delivery!: boolean;
  service_inhouse!: boolean;
  service_orderahead!: boolean;
  service_webvoucher!: boolean;
  service_retail!: boolean;
  service_ticket!: boolean;
  /** Where deliveries are ordered instead, when not empty. */
  delivery_external_link!: string;
  /** In minutes: from now to the first time offered, and between two of them. */
  pickup_lead_time!: number;
  pickup_beat!: number;
  delivery_lead_time!: number;
  delivery_beat!: number;
  open_specialdays?: LocationSpecialDay[];
  /** Missing when the location delivers everywhere. */
  delivery_areas?: DeliveryArea[] | null;
  last_image_update_at_ymd!: number;
  last_image_update_at_hms!: number;
  last_map_image_update_at_ymd!: number;
  last_map_image_update_at_hms!: number;
  /** 0: there is no picture of the map. */
  last_map_image_update_by!: number;
  deleted!: boolean;

  get DM_Key(): number {
    return this.tes_cus_nr;
  }

  get last_image_update_at(): Date {
    return CoreUtils.GetMomentFromInt(this.last_image_update_at_ymd, this.last_image_update_at_hms);
  }

  get last_map_image_update_at(): Date {
    return CoreUtils.GetMomentFromInt(
      this.last_map_image_update_at_ymd,
      this.last_map_image_update_at_hms,
    );
  }

  /** A location that is no longer offered is kept for the orders that were placed there. */
  get isOffered(): boolean {
    return this.participate && !this.deleted;
  }

  /** Tables need the push hub, so a product without it offers them nowhere. */
  offersService(mode: ServiceMode): boolean {
    const definition = definitionOf(mode);
    if (!definition || (definition.useQDSBasket && !productFeatures().pushHub)) {
      return false;
    }
    return this[definition.locationServicePropertyName];
  }

  /** The order type whose hours a service keeps. Sales without their own go by the general ones. */
  hoursOf(mode: ServiceMode): Ordertype {
    const type: Ordertype = Number(mode);
    const hasOwn = this.open_days?.some((day) => day.type === type);
    return hasOwn || definitionOf(mode)?.serviceHours ? type : Ordertype.allUnknown;
  }

  /** Special days act on their own order type only; the first one listed wins. */
  GetSpecialDayForYMD(ymd: number, type = 0): LocationSpecialDay | undefined {
    return this.open_specialdays?.find(
      (day) => day.type === type && day.specialday <= ymd && ymd <= day.specialdayTo,
    );
  }

  GetOpenDayForYMD(ymd: number, type = 0): LocationOpenDay {
    const weekday: Weekday = CoreUtils.GetMomentFromInt(ymd).getDay() || Weekday.Sunday;
    const special = this.GetSpecialDayForYMD(ymd, type);
    if (special) {
      return { type, weekday, open: special.open, times: special.times };
    }
    const regular = this.open_days?.find((day) => day.type === type && day.weekday === weekday);
    return regular ?? { type, weekday, open: false, times: [] };
  }

  /** The business day of a moment: hours past midnight belong to the day on which they began. */
  GetTheoreticalOpenYMD(ymd: number, hms: number, type = 0): number {
    const dayBefore = nextYMD(ymd, -1);
    const { open, times } = this.GetOpenDayForYMD(dayBefore, type);
    const goesOn = open && times.some((range) => isOvernight(range) && range.end_hms >= hms);
    return goesOn ? dayBefore : ymd;
  }

  businessDay(now: Date, type = 0): number {
    return this.GetTheoreticalOpenYMD(
      CoreUtils.GetYMDFromMoment(now),
      CoreUtils.GetHMSFromMoment(now),
      type,
    );
  }

  /**
   * The hours of the business day that a moment belongs to, laid on that day's own date; empty when
   * closed. The business day follows the service's hours unless another order type is given for it.
   */
  GetOpenTimes(now: Date, type: number, businessDayType = type): OpenTime[] {
    const day = this.businessDay(now, businessDayType);
    const { open, times } = this.GetOpenDayForYMD(day, type);
    return (open ? times : []).map((range) => ({
      start: CoreUtils.GetMomentFromInt(day, range.start_hms),
      end: CoreUtils.GetMomentFromInt(isOvernight(range) ? nextYMD(day) : day, range.end_hms),
    }));
  }

  /** Whether a service is open now. The first and the last second count as closed. */
  checkOpenTime(now: Date, type: number): boolean {
    return this.GetOpenTimes(now, type).some(({ start, end }) => start < now && now < end);
  }

  /** Whether the first hours of the business day have begun, or are over already. */
  hasOpened(now: Date, type: number, businessDayType = type): boolean {
    const [first] = this.GetOpenTimes(now, type, businessDayType);
    return !!first && first.start <= now;
  }

  /** "11:00 - 14:00, 18:00 - Di 02:00" */
  GetOpenDayTimeAsString(
    table = currentOpeningTimeTexts(),
    ymd: number,
    type = 0,
    clockLabel = false,
  ): string {
    const { open, times, weekday } = this.GetOpenDayForYMD(ymd, type);
    if (!open || !times.length) {
      return table.phClosed;
    }
    // `lightFormat` keeps the names of months and weekdays out of the first download.
    const clock = (hms: number) =>
      lightFormat(CoreUtils.GetMomentFromInt(CoreUtils.MinYMD, hms), table.opentimeFormat);
    const pattern = clockLabel ? table.opentimeCombine : table.opentimeCombineWithoutColockLabel;
    return times
      .map((range, index) => {
        const endsNextDay = index === times.length - 1 && isOvernight(range);
        const nextDay = endsNextDay ? table[`ph${Weekday[(weekday % 7) + 1]}`] + ' ' : '';
        return pattern
          .replace('{0}', clock(range.start_hms))
          .replace('{1}', nextDay + clock(range.end_hms));
      })
      .join(table.opendaytimeSeperator);
  }

  override FillGaps(): void {
    this.pickup_lead_time ??= 0;
    this.delivery_lead_time ??= 0;
    this.delivery_areas?.forEach((area) => {
      area.city ??= '';
      area.minimum_order_value ??= 0;
      area.delivery_fee ??= 0;
    });
    this.open_days?.forEach((day) => (day.times ??= []));
    this.open_specialdays?.forEach((day) => (day.times ??= []));
  }
}

export function currentOpeningTimeTexts(): OpeningTimeTextTable {
  return currentLocale() === 'de' ? OpeningTimeTexts.de : OpeningTimeTexts.en;
}

/** The date so many days later, or earlier. */
export function nextYMD(ymd: number, days = 1): number {
  const date = CoreUtils.GetMomentFromInt(ymd);
  date.setDate(date.getDate() + days);
  return CoreUtils.GetYMDFromMoment(date);
}

export const locationRows: ContentRow[] = [
  {
    type: ContentType.Location,
    endpoint: 'location/GetNewLocations2',
    list: 'locations',
    model: LocationDataModel,
    synced: 'always',
  },
];
