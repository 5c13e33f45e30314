/*
 * Assembles the one large settings record of the web shop: services, forms, opening windows,
 * holidays, table codes, recommendations and delivery terms. Most parts are constants worked out
 * when the module loads, while webshopSettings adds what depends on the current year. The services
 * name their product range through the ranges of products.ts, so their assortments match the keys
 * of the product lists. The field lists for name, phone and address are shared between the
 * services' forms and the account form.
 */
import type { ContentSeed } from './index.ts';
import { restaurants } from './locations.ts';
import { ranges } from './products.ts';
import { pictured } from './records.ts';

/**
 * Ids are numbers here and turned into text only when a form is written out.
 */
type InputField = [id: number, type: 'text' | 'date', required: boolean];

const name: InputField[] = [
  [4, 'text', true],
  [3, 'text', true],
  [31, 'text', true],
];
/**
 * Kept as a single field and not a list, because the account form compares against this very array
 * to leave it out for vouchers.
 */
const phone: InputField = [13, 'text', true];
/**
 * Besides filling forms, this list decides which account fields count as address fields, and those
 * are asked for delivery only.
 */
const address: InputField[] = [
  [5, 'text', false],
  [7, 'text', true],
  [21, 'text', false],
  [9, 'text', true],
  [10, 'text', true],
];

/** The app expects a JSON text with the ids as texts. */
const inputFields = (fields: InputField[]) =>
  JSON.stringify(
    fields.map(([id, type, required]) => ({ field: String(id), type, used: true, required })),
  );

/**
 * Whatever is left out has a meaning: no fields gives an empty form text, no pays switches off
 * each way to pay, and more holds only what differs from the defaults in ordertype.
 */
interface OrdertypeSeed {
  id: number;
  texts: [label_de: string, label_en: string, description_de: string, description_en: string];
  sortiment: string;
  fields?: InputField[];
  pays?: string[];
  more?: object;
}

/**
 * Shared by the services that take online payment. Gift vouchers have a list of their own, without
 * webvoucher.
 */
const online = ['webvoucher', 'paypal', 'tessaropay'];
/**
 * The order here is the order of sort_nr, whatever the ids: browsing the menu has id 0 but comes
 * fourth.
 */
const ordertypes: OrdertypeSeed[] = [
  {
    id: 1,
    texts: [
      'Abholen',
      'Pick up',
      'Vorbestellen und ohne Warten mitnehmen',
      'Order ahead, skip the queue',
    ],
    sortiment: ranges.toGo,
    fields: [...name, phone],
    pays: [...online, 'cash', 'cashless'],
    more: { show_on_startpage: true, can_request_tip: true, request_tip: true, tip_percentage: 5 },
  },
  {
    id: 2,
    texts: [
      'Liefern lassen',
      'Delivery',
      'Heiß und frisch bis an Deine Tür',
      'Hot and fresh to your door',
    ],
    sortiment: ranges.toGo,
    fields: [...name, phone, ...address],
    pays: [...online, 'cash'],
    more: {
      default_pe: 2,
      show_on_startpage: true,
      can_request_tip: true,
      request_tip: true,
      tip_percentage: 10,
    },
  },
  {
    id: 3,
    texts: [
      'Am Tisch bestellen',
      'Order at your table',
      'Code scannen, aussuchen, zurücklehnen',
      'Scan the code, choose, lean back',
    ],
    sortiment: ranges.house,
    pays: [...online, 'accounting'],
    more: {
      show_on_startpage: true,
      can_request_tip: true,
      request_tip: true,
      tip_percentage: 10,
      location_settings: [
        {
          location: 4711,
          order_confirmation_extra_text_de:
            'Getränke kommen zuerst, das Essen folgt frisch aus der Küche.',
          order_confirmation_extra_text_en:
            'Drinks come first, your food follows fresh from the kitchen.',
        },
      ],
    },
  },
  {
    id: 0,
    texts: [
      'Speisekarte ansehen',
      'Browse the menu',
      'Erst einmal Appetit holen',
      'Just work up an appetite',
    ],
    sortiment: ranges.house,
  },
  {
    id: 6,
    texts: [
      'Für zuhause',
      'For your home',
      'Honig, Soßen und Kaffee per Paket',
      'Honey, sauces and coffee by post',
    ],
    sortiment: ranges.parcel,
    fields: [...name, ...address, [6, 'text', true]],
    pays: online,
  },
  {
    id: 7,
    texts: [
      'Tickets',
      'Tickets',
      'Dinner auf dem See, Kochkurse und Jazz',
      'Dinner on the lake, cooking classes and jazz',
    ],
    sortiment: ranges.evenings,
    fields: name,
    pays: online,
    more: { multi_selection: true },
  },
  {
    id: 8,
    texts: [
      'Gutscheine',
      'Gift vouchers',
      'Genuss verschenken, sofort zum Ausdrucken',
      'Give a treat, ready to print',
    ],
    sortiment: ranges.evenings,
    fields: name,
    pays: ['paypal', 'tessaropay'],
  },
];

/**
 * Each kind becomes a can_ and a use_ member in each service. A kind named in pays but absent here
 * would be dropped without an error.
 */
const payments = ['webvoucher', 'cash', 'cashless', 'accounting', 'paypal', 'tessaropay'];

/**
 * Later spreads win, so more must stay last: delivery replaces default_pe 1 with 2, and the table
 * service replaces the empty location_settings with its own. Placed earlier, those values would be
 * overwritten by the defaults.
 */
function ordertype(
  { id, texts, sortiment, fields, pays = [], more }: OrdertypeSeed,
  index: number,
) {
  const [label_de, label_en, description_de, description_en] = texts;
  return {
    id,
    label_de,
    label_en,
    description_de,
    description_en,
    sortiment,
    default_pe: 1,
    sort_nr: index + 1,
    show_on_startpage: false,
    show_in_location: true,
    can_request_tip: false,
    request_tip: false,
    tip_percentage: 0,
    multi_selection: false,
    ...Object.fromEntries(
      payments.flatMap((kind) => [
        [`can_${kind}`, pays.includes(kind)],
        [`use_${kind}`, pays.includes(kind)],
      ]),
    ),
    customer_input_fields: fields ? inputFields(fields) : '',
    location_settings: [],
    ...more,
  };
}

/** The account's forms: what each service asks for. */
const accountFields = JSON.stringify(
  [...name, phone, ...address].map((field) => {
    // The whole tuple is kept next to its parts because the comparisons below need the original
    // array.
    const [id, type, required] = field;
    // Both includes and the check against phone compare by reference, so a copied field with the
    // same id would not be recognised. The phone field ends up used for delivery and pick-up, name
    // fields also for vouchers, address fields for delivery alone. A field is required only where
    // it is used.
    const isAddress = address.includes(field);
    return {
      field: String(id),
      type,
      usedDelivery: true,
      usedPickUp: !isAddress,
      usedInHouse: false,
      usedWebvoucher: !isAddress && field !== phone,
      requiredDelivery: required,
      requiredPickUp: required && !isAddress,
      requiredInHouse: false,
      requiredWebvoucher: required && !isAddress && field !== phone,
    };
  }),
);

/**
 * Times are written as HHMMSS numbers, so 90000 is 9:00 and 113000 is 11:30. Null marks a day
 * without hours.
 */
type Hours = [from: number, to: number] | null;

/** Holiday first, then Monday to Sunday; none: not on that day. */
function timeSet(id: number, days: Hours[], resp_txt: string, resp_txt_en: string) {
  // The position in days carries the meaning, so callers must pass eight entries in order. A null
  // day stays in the list as inactive with both times 0; leaving it out would shift the days after
  // it.
  return {
    id,
    days: days.map((hours) => ({
      active: hours !== null,
      from_time_hms: hours?.[0] ?? 0,
      to_time_hms: hours?.[1] ?? 0,
      resp_txt,
      resp_txt_en,
    })),
  };
}

/**
 * On working days this window ends at 11:30, just where the noon window begins.
 */
const early: Hours = [90000, 113000];
const late: Hours = [90000, 140000];
const noon: Hours = [113000, 143000];
/**
 * The first set runs until 14:00 on holidays and weekends and until 11:30 on the other days; the
 * second applies only from Monday to Friday. The texts repeat the hours by hand, so they have to
 * be changed together with the windows.
 */
const timeSets = [
  timeSet(
    1,
    [late, early, early, early, early, early, late, late],
    'Wieder ab 9:00 Uhr',
    'Back at 9:00',
  ),
  timeSet(
    2,
    [null, noon, noon, noon, noon, noon, null, null],
    'Montag bis Freitag, 11:30 bis 14:30 Uhr',
    'Monday to Friday, 11:30 to 14:30',
  ),
];

/** Public holidays everywhere in the company, as month and day. */
const holidays = [101, 106, 501, 1003, 1101, 1225, 1226];

/**
 * Gives one entry for each restaurant and holiday, covering the whole day from 0 to 235959. Month
 * and day are added to the year as a number: 2030 × 10000 + 106 = 20300106.
 */
function holidaysOf(year: number) {
  return restaurants.flatMap(({ id }) =>
    holidays.map((day) => ({
      location: id,
      begin_date_ymd: year * 10000 + day,
      begin_time_hms: 0,
      end_date_ymd: year * 10000 + day,
      end_time_hms: 235959,
    })),
  );
}

/** A table's code is printed on it: "B1107" is table 7 of location 4711. */
function tableCodes(location: number) {
  // Restaurant 4711 gets B1101 to B1112. Only the last two digits of its id go into the code, so
  // two restaurants sharing them would share codes as well. The padding keeps the codes equally
  // long, while tableNr stays unpadded. Tables 9 to 12 are named Terrasse 1 to 4.
  return Array.from({ length: 12 }, (_, index) => {
    const number = String(index + 1).padStart(2, '0');
    return {
      qrCode: `B${String(location).slice(-2)}${number}`,
      tableNr: String(index + 1),
      tableName: index < 8 ? `Tisch ${index + 1}` : `Terrasse ${index - 7}`,
    };
  });
}

/**
 * Landing page and group order each carry the picture stamp themselves, next to their texts in
 * both languages.
 */
const inHouseOrder = {
  check_gps: false,
  gps_radius: 500,
  use_tolvin_all_locations: false,
  use_tolvin_locations: [4711, 4721],
  landing_page: {
    use_image_label: true,
    image_label_de: 'Schön, dass Du da bist!',
    image_label_en: 'Good to have you here!',
    pay_label_de: 'Bezahlen',
    pay_label_en: 'Pay',
    pay_subtext_de: 'Zusammen oder getrennt',
    pay_subtext_en: 'Together or separately',
    order_label_de: 'Bestellen',
    order_label_en: 'Order',
    order_subtext_de: 'Direkt in die Küche',
    order_subtext_en: 'Straight to the kitchen',
    service_call_label_de: 'Service rufen',
    service_call_label_en: 'Call for service',
    service_call_subtext_de: 'Wir sind gleich bei Dir',
    service_call_subtext_en: 'We will be right with you',
    my_order_group_label_de: 'Meine Runde',
    my_order_group_label_en: 'My group',
    my_order_group_subtext_de: 'Wer ist dabei und was kommt?',
    my_order_group_subtext_en: 'Who is in and what is coming?',
    ...pictured,
  },
  grouporder: {
    is_active: true,
    participants_per_group: 8,
    use_welcome_text: true,
    welcome_text_caption_de: 'Zusammen schmeckt es besser',
    welcome_text_caption_en: 'Food tastes better together',
    welcome_text_description_de: 'Jeder sucht am eigenen Telefon aus, bestellt wird gemeinsam.',
    welcome_text_description_en: 'Everyone chooses on their own phone, you order together.',
    single_order_label_de: 'Für mich bestellen',
    single_order_label_en: 'Order for myself',
    single_order_subtext_de: 'Nur mein Warenkorb',
    single_order_subtext_en: 'Just my own basket',
    group_order_label_de: 'Mit anderen bestellen',
    group_order_label_en: 'Order with others',
    group_order_subtext_de: 'Ein Warenkorb für die ganze Runde',
    group_order_subtext_en: 'One basket for the whole table',
    ...pictured,
  },
};

/** What goes well with what, by the point of sale's groups and product numbers. */
const recommendations = [1, 2, 3].flatMap((applicable_service) =>
  [
    { needed_w_grps: [10], missing_w_grps: [11], product_ids: [151, 152, 153] },
    { needed_w_grps: [], missing_w_grps: [21, 22, 23], product_ids: [701, 703, 704] },
    { needed_w_grps: [15], missing_w_grps: [17], product_ids: [602, 604] },
  ].map((rule) => ({ applicable_service, ...rule })),
);

/**
 * Each row gives the minimum order value, the fee and the order value from which delivery is free.
 * A last value of 0 means there is no free delivery, as for Switzerland, where use_free_shipping
 * becomes false; it does not mean free from the first cent.
 */
const deliveryCountries = [
  ['Deutschland', 'Germany', 15, 4.9, 60],
  ['Österreich', 'Austria', 25, 9.9, 90],
  ['Schweiz', 'Switzerland', 40, 14.9, 0],
].map(([country_de, country_en, minimum, fee, freeFrom]) => ({
  country_de,
  country_en,
  minimum_order_value: minimum,
  delivery_fee: fee,
  free_shipping_threshold: freeFrom,
  use_free_shipping: freeFrom !== 0,
}));

/**
 * A function and not a constant, so that the year is read when the settings are asked for. Only
 * restaurants that offer "inhouse" get table codes, twelve each.
 */
export function webshopSettings(): ContentSeed {
  // The holidays are listed for this year and the next, so that the first days of January are
  // already covered in late December.
  const year = new Date().getFullYear();
  return {
    type: 1013,
    records: [
      {
        id: 0,
        ordertypes: ordertypes.map(ordertype),
        menu_courses: [
          { id: 1, de_name: 'Vorspeise', en_name: 'Starter', sortnumber: 1 },
          { id: 2, de_name: 'Hauptgang', en_name: 'Main course', sortnumber: 2 },
          { id: 3, de_name: 'Nachspeise', en_name: 'Dessert', sortnumber: 3 },
        ],
        use_menu_course: true,
        use_item_annotation: true,
        order_inhouse_without_payment: true,
        payment_inhouse_without_order: false,
        in_house_order: inHouseOrder,
        customer_location_qrCode: restaurants
          .filter(({ offers }) => offers.includes('inhouse'))
          .map(({ id }) => ({ locationId: id, tableQRCode: tableCodes(id) })),
        recommendation_rules: recommendations,
        delivery_countries: deliveryCountries,
        use_free_shipping: true,
        free_shipping_threshold: 40,
        use_ask_age: true,
        order_day_limit: 7,
        use_asap_delivery: true,
        use_asap_pickup: true,
        article_availability: true,
        article_availability_minimum: 0,
        vacation_notification: false,
        vacation_notification_text: 'Wir machen Ferien und sind bald wieder für Dich da.',
        is_itemtag_enabled: true,
        itemtag_type: 0,
        is_itemtag_sot_enabled: true,
        is_itemtag_sot_forced: false,
        is_vouchercharge_enabled: true,
        name_blacklist: ['Chef', 'Kellner', 'Brivola'],
        has_adyen: true,
        has_wallee: false,
        deposit_view: 0,
        article_option: 1,
        information_text_when_leaving: true,
        customer_input_fields: accountFields,
        time_sets: timeSets,
        holidays: [...holidaysOf(year), ...holidaysOf(year + 1)],
      },
    ],
  };
}
