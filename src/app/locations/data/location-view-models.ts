/*
 * Turns location records into the objects that lists, pages and the shop show. A view model copies
 * plain members from its record through a generated base class and derives the rest, such as
 * hours, distance and picture paths, while it is constructed. The current business day comes from
 * the record and is the anchor for the weeks and special days. Results that depend on the time are
 * fixed at construction unless a method takes the time, so a later day needs a new view model.
 * Days are numbers like 20250610: they compare like dates, but are moved with nextYMD and not by
 * adding.
 */
import {
  ContentType,
  ImageOrientation,
  LocationActionType,
  ServiceMode,
} from '../../core/enumerations';
import { GeoPosition } from '../../core/environment/geo-position';
import { currentLocale, localised } from '../../core/language/current-locale';
import { photoPath } from '../../core/pictures/image-path';
import { OpeningTimeTexts } from '../../core/texts/opening-time-texts';
import { CoreUtils } from '../../core/utilities/core-utils';
import { DateFormatHelper } from '../../core/utilities/date-format-helper';
import { LabelledViewModel } from '../../store/models/bases';
import {
  currentOpeningTimeTexts,
  LocationDataModel,
  LocationSpecialDay,
  nextYMD,
  OpenTimeRange,
  Weekday,
} from '../../store/models/location';

/** Stands for no distance, and sorts behind all others. */
export const noDistance = 1_000_000;

/** In kilometres with one decimal. Coordinates of 0 or below mean that a location has none. */
export function distanceTo(
  { latitude, longitude }: Pick<LocationDataModel, 'latitude' | 'longitude'>,
  position: GeoPosition | null,
): number {
  // Written as a negation so that missing coordinates are caught as well: a comparison with
  // undefined is false. One missing coordinate is enough to give up.
  if (!position || !(latitude > 0 && longitude > 0)) {
    return noDistance;
  }
  const distance = CoreUtils.getDistanceBetweenPoints(
    position.latitude,
    position.longitude,
    latitude,
    longitude,
  );
  // A distance of 12.46 becomes 124.6, then 125, and ends as 12.5.
  return Math.round(distance * 10) / 10;
}

/** "12,5 km"; "" when the distance is unknown. */
export function distanceString(distance: number | undefined): string {
  if (!distance || distance === noDistance) {
    return '';
  }
  // Numbers print without needless decimals, so 1 gives "1 km" and 12.5 gives "12,5 km" in German.
  // The locale is read at the time of the call.
  return `${currentLocale() === 'de' ? String(distance).replace('.', ',') : distance} km`;
}

/** The distance as screens show it, without metres. */
export function distanceText(distance: number | undefined): string {
  // An unknown distance is passed on as well, and distanceString makes an empty text of it.
  return distance && distance < 1 ? '< 1 km' : distanceString(distance);
}

export function actionsOf(record: LocationDataModel): LocationActionType[] {
  const { phone_no, latitude, longitude, mail } = record;
  // The order of these pairs is the order of the result, since filtering keeps it.
  const actions: [LocationActionType, boolean][] = [
    [LocationActionType.callAction, !!phone_no],
    [LocationActionType.directionAction, latitude != null && !!longitude],
    [LocationActionType.emailAction, !!mail],
  ];
  return actions.filter(([, offered]) => offered).map(([action]) => action);
}

/** "Hussenstraße 12, 78462 Konstanz" */
export function addressOf({
  street,
  zip,
  location,
}: Pick<LocationDataModel, 'street' | 'zip' | 'location'>): string {
  // Empty parts are removed before joining, so a missing zip leaves no space and a missing street
  // no comma.
  const town = [zip, location].filter(Boolean).join(' ');
  return [street, town].filter(Boolean).join(', ');
}

function mapPath({
  tes_cus_nr,
  last_map_image_update_by,
  last_map_image_update_at_ymd: ymd,
  last_map_image_update_at_hms: hms,
}: LocationDataModel): string {
  // Date and time of the last change are part of the path, so a new picture gets a new address:
  // 4711 changed on 20250101 at 93000 ends in "/20250101/93000". A record that nobody has changed
  // yet has no picture.
  const file = `${tes_cus_nr}_map_${ImageOrientation.Landscape}`;
  return last_map_image_update_by === 0 ? '' : `${ContentType.Location}/${file}/${ymd}/${hms}`;
}

/** View models that take these members over from their record as they are. */
function copyOf<Member extends keyof LocationDataModel>(...members: Member[]) {
  abstract class Copy extends LabelledViewModel {
    constructor(record: LocationDataModel) {
      super();
      // Values are copied once, so a member replaced on the record later is not seen here. Arrays
      // and objects stay shared with the record, and changing them changes both.
      members.forEach((member) => Object.assign(this, { [member]: record[member] }));
    }
  }
  // The compiler cannot see members that are assigned in a loop, so the cast adds them to the
  // type.
  return Copy as abstract new (
    record: LocationDataModel,
  ) => LabelledViewModel & Pick<LocationDataModel, Member>;
}

/** An entry of the location lists. */
export class LocationViewModel extends copyOf(
  'tes_cus_nr',
  'participate',
  'label_de',
  'label_en',
  'street',
  'location',
  'phone_no',
  'mail',
  'latitude',
  'longitude',
  'sort_nr',
) {
  /**
   * These initialisers read this.model, which is set as a parameter property right after super().
   * They rely on class fields being compiled to assignments that follow it. Native class fields
   * would run first and find model undefined.
   */
  readonly zipCode = this.model.zip;
  readonly serviceBrowse = this.model.service_browse;
  readonly servicePickup = this.model.service_pickup;
  readonly serviceDelivery = this.model.service_delivery;
  readonly serviceInhouse = this.model.service_inhouse;
  readonly serviceOrderahead = this.model.service_orderahead;
  readonly serviceWebvoucher = this.model.service_webvoucher;
  readonly serviceRetail = this.model.service_retail;
  readonly serviceTicket = this.model.service_ticket;
  readonly image_photo = photoPath(ContentType.Location, this.model.tes_cus_nr, this.model);
  /** Of the current business day. */
  readonly openTime_de: string;
  readonly openTime_en: string;
  readonly locationActions = actionsOf(this.model);
  /**
   * Can be replaced after construction, and distanceString follows because it reads the value on
   * each access.
   */
  distance: number;
  /** Both are missing when they could not be read. */
  like?: boolean;
  hasReservation?: boolean;

  constructor(
    readonly model: LocationDataModel,
    now: Date,
    position: GeoPosition | null = null,
    clockLabel = false,
  ) {
    super(model);
    // After midnight this can still be the day before: with hours from 18:00 to 03:00, 01:00 on 10
    // June belongs to 9 June.
    const today = model.businessDay(now);
    const { de, en } = OpeningTimeTexts;
    // Both languages are prepared here for type 0, the general hours, so a change of language
    // needs no new view model.
    this.openTime_de = model.GetOpenDayTimeAsString(de, today, 0, clockLabel);
    this.openTime_en = model.GetOpenDayTimeAsString(en, today, 0, clockLabel);
    this.distance = distanceTo(model, position);
  }

  /**
   * Picks one of the two prepared texts at each access.
   */
  get openTime(): string {
    return localised(this.openTime_de, this.openTime_en);
  }

  get distanceString(): string {
    return distanceString(this.distance);
  }
}

/** A location as it is offered for one service mode. */
export class WebshopLocationViewModel extends copyOf(
  'tes_cus_nr',
  'participate',
  'label_de',
  'label_en',
  'street',
  'zip',
  'location',
  'latitude',
  'longitude',
  'sort_nr',
  'mwst1',
  'mwst2',
  'phone_no',
  'plavoLocationID',
  'currencySymbol',
  'open_specialdays',
  'service_browse',
  'service_pickup',
  'service_delivery',
  'service_inhouse',
  'service_orderahead',
  'service_webvoucher',
  'service_retail',
  'service_ticket',
  'delivery_external_link',
  'pickup_lead_time',
  'pickup_beat',
  'delivery_lead_time',
  'delivery_beat',
) {
  /**
   * The same array as in the record, not a copy.
   */
  readonly openDaysList = this.model.open_days;
  /** Empty: delivered everywhere. */
  readonly delivery_areas = this.model.delivery_areas ?? [];
  readonly image_photo = photoPath(ContentType.Location, this.model.tes_cus_nr, this.model);
  /** From the current business day on. */
  readonly openDays: LocationOpenDayViewModel[];
  /** Whether the current business day is an open one. */
  readonly open: boolean;
  /** The hours of the business day, empty when closed. */
  readonly momentOpenTimeService: OpenTimeRange[];
  distance: number;
  /** Missing when it could not be read. */
  like?: boolean;

  constructor(
    readonly model: LocationDataModel,
    readonly serviceType: ServiceMode,
    now: Date,
    position: GeoPosition | null = null,
  ) {
    super(model);
    // The hours that apply to the service are looked up once and used for the business day, the
    // opening times and the week. Mixing in another type could pair the times of one day with the
    // week of the next.
    const hours = model.hoursOf(serviceType);
    const today = model.businessDay(now, hours);
    const { open, times } = model.GetOpenDayForYMD(today, hours);
    this.open = open;
    // The times of a closed day are dropped, so users of the list need not check open first.
    this.momentOpenTimeService = open ? times : [];
    this.openDays = weekOf(model, today, hours);
    this.distance = distanceTo(model, position);
  }

  /** Whether the location serves in this mode now. */
  checkOpenTime(now: Date): boolean {
    // Asks the record again for the given moment. The field open, in contrast, covers the whole
    // business day and keeps its value from construction.
    return this.model.checkOpenTime(now, this.model.hoursOf(this.serviceType));
  }

  get distanceString(): string {
    return distanceString(this.distance);
  }
}

/** A location on its own page. */
export class LocationDetailViewModel extends copyOf(
  'tes_cus_nr',
  'label_de',
  'label_en',
  'street',
  'zip',
  'location',
  'phone_no',
  'mail',
  'homepage',
  'country_id',
  'latitude',
  'longitude',
  'sort_nr',
  'open_days',
) {
  readonly image_photo = photoPath(ContentType.Location, this.model.tes_cus_nr, this.model);
  /** Empty when there is no picture of the map. */
  readonly image_map = mapPath(this.model);
  /**
   * Holds for the moment of construction and does not change as time passes.
   */
  readonly isOpenNow: boolean;
  /** From the general business day on. */
  readonly openDays: LocationOpenDayViewModel[];
  /**
   * This list and the following ones begin on the general business day too, so that the same
   * position means the same date in each of them.
   */
  readonly openDaysPickup: LocationOpenDayViewModel[];
  readonly openDaysDelivery: LocationOpenDayViewModel[];
  readonly openDaysInHause: LocationOpenDayViewModel[];
  readonly openDaysOrderahead: LocationOpenDayViewModel[];
  /** Deviations from the general hours within the next 30 days. */
  readonly upcomingSpecialDays: SpecialDayViewModel[];
  readonly locationActions = actionsOf(this.model);
  readonly distance: number;
  /** Both are missing when they could not be read. */
  like?: boolean;
  hasReservation?: boolean;

  constructor(
    readonly model: LocationDataModel,
    now: Date,
    position: GeoPosition | null = null,
  ) {
    super(model);
    const today = model.businessDay(now);
    // From 20250610 this gives 20250710, and that day is still included below.
    const lastDay = nextYMD(today, 30);
    this.isOpenNow = model.checkOpenTime(now, 0);
    this.openDays = weekOf(model, today, 0);
    this.openDaysPickup = weekOf(model, today, ServiceMode.TakeAway);
    this.openDaysDelivery = weekOf(model, today, ServiceMode.Delivery);
    this.openDaysInHause = weekOf(model, today, ServiceMode.OrderToTable);
    this.openDaysOrderahead = weekOf(model, today, ServiceMode.OrderAhead);
    this.distance = distanceTo(model, position);
    // Two periods overlap when each starts no later than the other ends. On 10 June a period from
    // 1 to 10 June is kept and one from 1 to 9 June is not. Type 0 limits the list to the general
    // hours, and a record without special days gives an empty list.
    this.upcomingSpecialDays = (model.open_specialdays ?? [])
      .filter((day) => day.type === 0 && day.specialday <= lastDay && today <= day.specialdayTo)
      .map((day) => new SpecialDayViewModel(model, day, today));
  }

  get distanceString(): string {
    return distanceString(this.distance);
  }
}

/** One calendar day of a location for one order type. */
export class LocationOpenDayViewModel {
  /**
   * Like the initialisers above, this needs the parameter property ymd to be assigned before it
   * runs.
   */
  readonly day = CoreUtils.GetMomentFromInt(this.ymd);
  readonly open: boolean;
  private readonly weekday: Weekday;

  constructor(
    readonly model: LocationDataModel,
    readonly ymd: number,
    readonly ordertype: number,
  ) {
    // The weekday is taken from the record's answer together with open, so both describe the same
    // entry.
    const { open, weekday } = model.GetOpenDayForYMD(ymd, ordertype);
    this.open = open;
    this.weekday = weekday;
  }

  weekdayToString(): string {
    // The key is built from the name of the enum member, so renaming a member of Weekday would
    // break the lookup of its text.
    return currentOpeningTimeTexts()[`ph${Weekday[this.weekday]}Full`];
  }

  timesToString(): string {
    // No texts are passed, which leaves the choice of language to the record at the time of the
    // call.
    return this.model.GetOpenDayTimeAsString(undefined, this.ymd, this.ordertype);
  }
}

/** Deviating hours for one day or several. */
export class SpecialDayViewModel {
  /**
   * Start and end must stand above duration, which is calculated from them as the fields are
   * initialised. Its rounding absorbs the hour that a clock change adds or takes: in Germany 3
   * March to 3 June 2025 is an hour short of 92 days and still gives 92.
   */
  readonly start = CoreUtils.GetMomentFromInt(this.day.specialday);
  readonly end = CoreUtils.GetMomentFromInt(this.day.specialdayTo);
  /** In days; 0 for a single one. */
  readonly duration = Math.round((this.end.getTime() - this.start.getTime()) / 86_400_000);
  readonly open = this.day.open;
  readonly ordertype = this.day.type;
  readonly active: boolean;

  constructor(
    readonly model: LocationDataModel,
    private readonly day: LocationSpecialDay,
    today: number,
  ) {
    // Both ends count, so a period up to 20250603 is still active on that day.
    this.active = day.specialday <= today && today <= day.specialdayTo;
  }

  /** "3.03 - 3.06" */
  dateToString(): string {
    // A single day is shown as one date, since "10.06 - 10.06" would say nothing more.
    const dates =
      this.day.specialday === this.day.specialdayTo ? [this.start] : [this.start, this.end];
    return dates.map((date) => DateFormatHelper.MomentAsString(date, 'D.MM')).join(' - ');
  }

  timesToString(): string {
    // Asks for the first day only; its hours stand for the whole period.
    return this.model.GetOpenDayTimeAsString(undefined, this.day.specialday, this.day.type);
  }
}

export class MenuChangeLocationViewModel extends copyOf(
  'tes_cus_nr',
  'label_de',
  'label_en',
  'street',
  'zip',
  'location',
) {
  /** From the general business day on. */
  readonly openDays: LocationOpenDayViewModel[];

  constructor(record: LocationDataModel, service: ServiceMode, now: Date) {
    super(record);
    // The first day follows the general hours, while the times shown are those of the service. At
    // 01:00 on Tuesday, with general hours until 03:00, the list starts with Monday even if the
    // service closed at 22:00. WebshopLocationViewModel instead lets the service's hours decide
    // the day.
    this.openDays = weekOf(record, record.businessDay(now), record.hoursOf(service));
  }
}

/**
 * The empty body is needed because copyOf returns an abstract class, which cannot be instantiated
 * itself.
 */
export class BonusLocationViewModel extends copyOf(
  'tes_cus_nr',
  'label_de',
  'label_en',
  'location',
) {}

export class LocationAddressViewModel extends copyOf(
  'label_de',
  'label_en',
  'street',
  'zip',
  'location',
) {
  /**
   * Put together at each access from the copied members, which addressOf accepts because their
   * names match those of the record.
   */
  get address(): string {
    return addressOf(this);
  }
}

/** Seven days from the given one on. */
export function weekOf(
  record: LocationDataModel,
  from: number,
  type: number,
): LocationOpenDayViewModel[] {
  // The first entry is the given day itself, the last one six days later. nextYMD takes care of
  // the ends of months, where adding to the number would give days that do not exist.
  return Array.from(
    { length: 7 },
    (_, days) => new LocationOpenDayViewModel(record, nextYMD(from, days), type),
  );
}
