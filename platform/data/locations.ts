/*
 * Expands a compact table of restaurants into the seed records of type 4. locations walks through
 * the table and has openDays write out the week for each order type and specialDays the
 * exceptions; both leave the parsing of hours to rangesOf. Special days are stored relative to
 * today and become dates when locations is called, not on import. The table is also exported, and
 * menu-settings.ts takes its ids from there.
 */
import type { ContentSeed } from './index.ts';
import type { Section } from './menu.ts';
import { daysFromNow, pictured } from './records.ts';

/**
 * Source of both the Service type and the service_ fields of a record. Without "as const" the type
 * would widen to string and misspelt offers would compile. A name added here shows up as false in
 * every record until a restaurant offers it.
 */
const services = [
  'browse',
  'pickup',
  'delivery',
  'inhouse',
  'orderahead',
  'webvoucher',
  'retail',
  'ticket',
] as const;
type Service = (typeof services)[number];

/** Opening hours from a weekday on until the next one named, Monday is 1; "" means closed. */
type Week = Record<number, string>;

interface SpecialDays {
  /** In days from today. */
  from: number;
  /**
   * Equal to from for a single day; from -1 to 1 spans yesterday to tomorrow.
   */
  to: number;
  /**
   * Same notation as in a Week; "" gives an entry with open false and no times.
   */
  hours: string;
  /**
   * Each type listed gets an entry of its own. Types left out get none.
   */
  ordertypes: number[];
}

export interface Restaurant {
  /**
   * Also the local part of the mail address, and what a coupon in loyalty.ts names as its
   * restaurant.
   */
  id: number;
  label_de: string;
  label_en: string;
  street: string;
  zip: string;
  town: string;
  /** Missing for the food truck, which is somewhere else every day. */
  position?: [latitude: number, longitude: number];
  phone: string;
  offers: Service[];
  /** Missing when the location serves the whole menu. */
  serves?: Section[];
  /**
   * Should name weekday 1, because days before the first one named come out closed.
   */
  hours: Week;
  /**
   * Replaces hours for order type 2 as a whole, not day by day: 4711 names only 1 and 7 here, so
   * its Friday delivery keeps Monday's 11-21:30 although hours has an entry for 5.
   */
  deliveryHours?: Week;
  /**
   * Does the same for order type 3.
   */
  tableHours?: Week;
  specialDays?: SpecialDays[];
  /** Postal code, town, minimum order and fee. Missing when the location delivers everywhere. */
  areas?: [zip: string, city: string, minimum: number, fee: number][];
  /** The page of a delivery service, on the platform. */
  deliveredBy?: string;
}

/**
 * Several restaurants hold this very array, so changing it in place through one of them would
 * change them all. Extra services are added by spreading it into a new array.
 */
const everything: Service[] = ['browse', 'pickup', 'delivery', 'inhouse', 'orderahead'];
const allOrdertypes = [0, 1, 2, 3, 4];

/**
 * The position in this array becomes sort_nr and plavoLocationID, so a new entry in the middle
 * renumbers all that follow.
 */
export const restaurants: Restaurant[] = [
  {
    id: 4711,
    label_de: 'Brivola Altstadt',
    label_en: 'Brivola Old Town',
    street: 'Hussenstraße 12',
    zip: '78462',
    town: 'Konstanz',
    position: [47.6603, 9.1751],
    phone: '+49 171 3920011',
    offers: [...everything, 'webvoucher'],
    hours: { 1: '8-23', 5: '8-23:30', 7: '9-22' },
    deliveryHours: { 1: '11-21:30', 7: '12-21' },
    areas: [
      ['78462', 'Konstanz', 15, 2.5],
      ['78464', 'Konstanz', 18, 2.9],
      ['78465', 'Litzelstetten', 25, 4.9],
      ['78465', 'Dingelsdorf', 25, 4.9],
      ['78479', 'Reichenau', 30, 5.9],
    ],
  },
  {
    id: 4712,
    label_de: 'Brivola Seeterrasse',
    label_en: 'Brivola Lake Terrace',
    street: 'Seepromenade 8',
    zip: '88709',
    town: 'Meersburg',
    position: [47.6931, 9.2711],
    phone: '+49 171 3920012',
    offers: ['browse', 'pickup', 'inhouse', 'orderahead', 'ticket'],
    hours: { 1: '11-22', 2: '', 3: '11-22', 6: '10-23', 7: '10-21' },
    specialDays: [{ from: 6, to: 6, hours: '17-23:30', ordertypes: [0, 3] }],
  },
  {
    id: 4713,
    label_de: 'Brivola Hafenplatz',
    label_en: 'Brivola Harbour Square',
    street: 'Karl-Wolf-Straße 5',
    zip: '78315',
    town: 'Radolfzell',
    position: [47.7361, 8.9694],
    phone: '+49 171 3920013',
    offers: everything,
    hours: { 1: '11:30-14:30 17-22', 6: '11:30-22' },
    areas: [
      ['78315', 'Radolfzell', 15, 2.5],
      ['78345', 'Moos', 20, 3.9],
    ],
  },
  {
    id: 4714,
    label_de: 'Brivola Promenade',
    label_en: 'Brivola Promenade',
    street: 'Landungsplatz 3',
    zip: '88662',
    town: 'Überlingen',
    position: [47.7656, 9.1606],
    phone: '+49 171 3920014',
    offers: everything,
    hours: { 1: '11-22', 7: '11-21' },
    specialDays: [{ from: -1, to: 1, hours: '', ordertypes: allOrdertypes }],
    areas: [['88662', '', 20, 3.5]],
  },
  {
    id: 4715,
    label_de: 'Brivola Uferpark',
    label_en: 'Brivola Lakeside Park',
    street: 'Uferstraße 21',
    zip: '88045',
    town: 'Friedrichshafen',
    position: [47.6512, 9.4792],
    phone: '+49 171 3920015',
    offers: everything,
    hours: { 1: '10-22' },
    areas: [
      ['88045', 'Friedrichshafen', 15, 2.5],
      ['88046', 'Friedrichshafen', 15, 2.5],
      ['88048', 'Friedrichshafen', 20, 3.5],
    ],
  },
  {
    id: 4716,
    label_de: 'Brivola Insel',
    label_en: 'Brivola Island',
    street: 'Maximilianstraße 30',
    zip: '88131',
    town: 'Lindau',
    position: [47.5459, 9.6839],
    phone: '+49 171 3920016',
    offers: everything,
    hours: { 1: '11-22', 5: '11-23', 7: '11-21' },
  },
  {
    id: 4717,
    label_de: 'Brivola Manufaktur',
    label_en: 'Brivola Workshop',
    street: 'Industriestraße 44',
    zip: '78224',
    town: 'Singen',
    position: [47.7527, 8.8636],
    phone: '+49 171 3920017',
    offers: ['browse', 'pickup', 'retail'],
    serves: ['breakfast', 'dessert', 'cold', 'hot'],
    hours: { 1: '9-18', 6: '9-14', 7: '' },
  },
  {
    id: 4718,
    label_de: 'Brivola Marienplatz',
    label_en: 'Brivola Marienplatz',
    street: 'Marienplatz 17',
    zip: '88212',
    town: 'Ravensburg',
    position: [47.7816, 9.6121],
    phone: '+49 171 3920018',
    offers: [...everything, 'ticket'],
    hours: { 1: '9-22', 5: '9-23', 7: '10-21' },
    specialDays: [
      { from: 12, to: 14, hours: '11-16', ordertypes: allOrdertypes },
      { from: 20, to: 20, hours: '', ordertypes: allOrdertypes },
    ],
    areas: [
      ['88212', 'Ravensburg', 15, 2.5],
      ['88214', 'Ravensburg', 18, 2.9],
      ['88250', 'Weingarten', 25, 3.9],
    ],
  },
  {
    id: 4719,
    label_de: 'Brivola Markthalle',
    label_en: 'Brivola Market Hall',
    street: 'Dorotheenstraße 4',
    zip: '70173',
    town: 'Stuttgart',
    position: [48.7761, 9.1795],
    phone: '+49 171 3920019',
    offers: everything,
    hours: { 1: '8-20', 7: '' },
    deliveredBy: 'web/lieferung',
  },
  {
    id: 4720,
    label_de: 'Brivola Nachtküche',
    label_en: 'Brivola Night Kitchen',
    street: 'Müllerstraße 45',
    zip: '80469',
    town: 'München',
    position: [48.1317, 11.5702],
    phone: '+49 89 99998120',
    offers: everything,
    serves: ['burger', 'sides', 'grill', 'dessert', 'cold', 'bar'],
    hours: { 1: '17-1', 4: '17-3', 7: '17-1' },
    areas: [
      ['80469', 'München', 20, 3.5],
      ['80331', 'München', 20, 3.5],
    ],
  },
  {
    id: 4721,
    label_de: 'Brivola Mitte',
    label_en: 'Brivola Mitte',
    street: 'Invalidenstraße 112',
    zip: '10115',
    town: 'Berlin',
    position: [52.5296, 13.3846],
    phone: '+49 30 23125121',
    offers: everything,
    hours: { 1: '9-23', 6: '10-24', 7: '10-23' },
    // Open round the clock, so that table ordering can be tried at any hour.
    tableHours: { 1: '5-4:59' },
    areas: [
      ['10115', 'Berlin', 15, 2.9],
      ['10117', 'Berlin', 20, 3.9],
      ['10119', 'Berlin', 20, 3.9],
    ],
  },
  {
    id: 4722,
    label_de: 'Brivola Foodtruck',
    label_en: 'Brivola Food Truck',
    street: 'Jeden Tag woanders',
    zip: '',
    town: 'Bodensee',
    phone: '',
    offers: ['browse', 'pickup'],
    serves: ['burger', 'sides', 'cold'],
    hours: { 1: '', 3: '11:30-15', 6: '11:30-20' },
  },
];

/** "11-14:30 18-2" */
function rangesOf(hours: string) {
  const hms = (time: string) => {
    // "18" has no second part, so minute falls back to 0.
    const [hour, minute = 0] = time.split(':').map(Number);
    // 14:30 becomes 143000. The remainder turns 24 into 0, so "10-24" runs from 100000 to 0. An
    // end below its start is thus normal for a range that passes midnight: "17-1" gives 170000 and
    // 10000.
    return (hour % 24) * 10000 + minute * 100;
  };
  return hours.split(' ').flatMap((range) => {
    const [start, end] = range.split('-');
    // Splitting "" still yields one empty range. It has no end, and the empty array makes flatMap
    // drop it, so a closed day has no times.
    return end ? { start_hms: hms(start), end_hms: hms(end) } : [];
  });
}

function openDays(type: number, week: Week) {
  // Carries the last hours named from one weekday to the next, which is why the map below has to
  // run from Monday to Sunday.
  let hours = '';
  return [1, 2, 3, 4, 5, 6, 7].map((weekday) => {
    // The operator must be ?? and not ||, since "" is a value that closes the day. With { 1:
    // '11-22', 2: '', 3: '11-22', 6: '10-23' } Tuesday is closed, and Thursday and Friday take
    // over Wednesday's hours.
    hours = week[weekday] ?? hours;
    return { type, weekday, open: hours !== '', times: rangesOf(hours) };
  });
}

function specialDays({ from, to, hours, ordertypes }: SpecialDays) {
  // The entry { from: 6, to: 6, hours: '17-23:30', ordertypes: [0, 3] } becomes two records for
  // the same day, each open from 170000 to 233000.
  return ordertypes.map((type) => ({
    type,
    specialday: daysFromNow(from),
    specialdayTo: daysFromNow(to),
    open: hours !== '',
    times: rangesOf(hours),
  }));
}

/**
 * home is put directly in front of relative paths such as web/, so it has to end with a slash.
 */
export function locations(home: string): ContentSeed {
  const records = restaurants.map((place, index) => {
    const { id, hours, position, offers, specialDays: special = [] } = place;
    // open_days gets 5 order types × 7 weekdays = 35 entries. A place without a position gets an
    // empty mail address and 0 for both coordinates. Later keys win, so the fields after the
    // spread of pictured hold even if it brings the same names.
    return {
      tes_cus_nr: id,
      participate: true,
      sort_nr: index + 1,
      label_de: place.label_de,
      label_en: place.label_en,
      street: place.street,
      zip: place.zip,
      location: place.town,
      country_id: 1,
      phone_no: place.phone,
      mail: position ? `${id}@brivola.example` : '',
      homepage: `${home}web/`,
      open_days: allOrdertypes.flatMap((type) =>
        openDays(type, { 2: place.deliveryHours, 3: place.tableHours }[type] ?? hours),
      ),
      latitude: position?.[0] ?? 0,
      longitude: position?.[1] ?? 0,
      visible: true,
      plavoLocationID: index + 1,
      currencySymbol: '€',
      mwst1: 19,
      mwst2: 7,
      ...Object.fromEntries(services.map((name) => [`service_${name}`, offers.includes(name)])),
      delivery_external_link: place.deliveredBy ? home + place.deliveredBy : '',
      pickup_lead_time: 20,
      pickup_beat: 15,
      delivery_lead_time: 45,
      delivery_beat: 15,
      open_specialdays: special.flatMap(specialDays),
      delivery_areas: (place.areas ?? []).map(([zip, city, minimum, fee]) => ({
        zip,
        city,
        minimum_order_value: minimum,
        delivery_fee: fee,
      })),
      ...pictured,
      last_map_image_update_at_ymd: pictured.last_image_update_at_ymd,
      last_map_image_update_at_hms: pictured.last_image_update_at_hms,
      last_map_image_update_by: position ? 1 : 0,
      deleted: false,
      change_by: 0,
    };
  });
  return { type: 4, records };
}
