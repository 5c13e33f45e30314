import { ContentType, InputFieldType } from '../../core/enumerations';
import { localised, localisedUnlessBlank } from '../../core/language/current-locale';
import type { CoreLogService } from '../../core/log/core-log.service';
import { ImageStamp, photoPath } from '../../core/pictures/image-path';
import { CoreUtils } from '../../core/utilities/core-utils';
import { ContentRow } from '../content-table';
import { dropUnlessLists } from '../data-model-base';
import { NumberedDataModel } from './bases';

/** Key of the only record. */
export const WebshopSettingsDMKey = 0;

/** Where guests first see a deposit. */
export enum DepositView {
  AddInBasket = 0,
  /** Prices in lists and on the product page include it. */
  AddInArticlelist = 1,
}

/** What happens to products that cannot be ordered at the moment. */
export enum ArticleOption {
  hide = 0,
  showHint = 1,
}

/** The days of a time set. */
export enum ScheduleWeekday {
  Holiday = 0,
  Monday = 1,
  Tuesday = 2,
  Wednesday = 3,
  Thursday = 4,
  Friday = 5,
  Saturday = 6,
  Sunday = 7,
}

/** Hours that end before they start run past midnight. */
export interface TimeSetDay {
  active: boolean;
  from_time_hms: number;
  to_time_hms: number;
  /** What guests read outside these hours. */
  resp_txt: string;
  resp_txt_en: string;
}

/** Products refer to it by its number. */
export interface TimeSet {
  id: number;
  /** By `ScheduleWeekday`. */
  days: TimeSetDay[];
}

/** A location's holidays, from one moment to another. */
export interface Holiday {
  /** Customer number. */
  location: number;
  begin_date_ymd: number;
  begin_time_hms: number;
  end_date_ymd: number;
  end_time_hms: number;
}

export class OrdertypeLocationSettings {
  location!: number;
  order_confirmation_extra_text_de!: string;
  order_confirmation_extra_text_en!: string;

  get order_confirmation_extra_text(): string {
    return localised(this.order_confirmation_extra_text_de, this.order_confirmation_extra_text_en);
  }
}

/** One way to order, such as pickup; its number is that of the service mode. */
export class WebshopOrdertype {
  id!: number;
  label_de!: string;
  label_en!: string;
  description_de!: string;
  description_en!: string;
  /** Letter of the product range. */
  sortiment!: string;
  /** The price level. */
  default_pe!: number;
  sort_nr!: number;
  show_on_startpage!: boolean;
  show_in_location!: boolean;
  /** Guests are asked for a tip when both are set. */
  can_request_tip!: boolean;
  request_tip!: boolean;
  tip_percentage!: number;
  /** Kinds of payment: allowed, and in use. The app asks the backend how guests can pay. */
  can_webvoucher!: boolean;
  use_webvoucher!: boolean;
  can_cash!: boolean;
  use_cash!: boolean;
  can_cashless!: boolean;
  use_cashless!: boolean;
  can_accounting!: boolean;
  use_accounting!: boolean;
  can_paypal!: boolean;
  use_paypal!: boolean;
  can_tessaropay!: boolean;
  use_tessaropay!: boolean;
  /** Guests may choose several tickets one after another. */
  multi_selection!: boolean;
  /** A JSON text; `readCustomerInputFields` reads it. */
  customer_input_fields!: string;
  location_settings!: OrdertypeLocationSettings[];
}

/** What forms ask of a customer: for one order type, or in the account's forms by service. */
export interface CustomerInputFieldSetting {
  /** A `CustomerFieldId`, as a number or as its text. */
  field: number | string;
  type: InputFieldType;
  used?: boolean;
  required?: boolean;
  usedDelivery?: boolean;
  usedPickUp?: boolean;
  usedInHouse?: boolean;
  usedWebvoucher?: boolean;
  requiredDelivery?: boolean;
  requiredPickUp?: boolean;
  requiredInHouse?: boolean;
  requiredWebvoucher?: boolean;
}

/** Null when the text is missing or cannot be read. */
export function readCustomerInputFields(
  text: string | undefined,
  log: CoreLogService,
): CustomerInputFieldSetting[] | null {
  if (!text) {
    return null;
  }
  try {
    const fields: unknown = JSON.parse(text);
    return Array.isArray(fields) ? fields : null;
  } catch (error) {
    log.error('readCustomerInputFields', 'JSON.parse', text, error);
    return null;
  }
}

export class MenuCourse {
  id!: number;
  de_name!: string;
  en_name!: string;
  /** Guests may choose the courses from 1 to 3. */
  sortnumber!: number;

  get name(): string {
    return localisedUnlessBlank(this.de_name, this.en_name);
  }
}

/** What buttons at the table are called where the restaurant has no words of its own for them. */
const usualLabels: Record<string, readonly [german: string, english: string]> = {
  order_label: ['Bestellen', 'Order'],
  pay_label: ['Bezahlen', 'Pay'],
  service_call_label: ['Service rufen', 'Call for service'],
  my_order_group_label: ['Meine Gruppe', 'My group'],
  single_order_label: ['Für mich bestellen', 'Order for myself'],
  group_order_label: ['Mit anderen bestellen', 'Order with others'],
};

function usualLabel(name: string): string {
  const [german, english] = usualLabels[name] ?? ['', ''];
  return localised(german, english);
}

/** Texts and picture of a page at the table. Each text comes as a pair and is read by its name. */
function tablePageSettings<Name extends string>(picture: ContentType, texts: readonly Name[]) {
  class TablePageSettings implements ImageStamp {
    last_image_update_at_ymd!: number;
    last_image_update_at_hms!: number;

    get last_image_update_at(): Date {
      const { last_image_update_at_ymd: ymd, last_image_update_at_hms: hms } = this;
      return CoreUtils.GetMomentFromInt(ymd, hms);
    }

    get image_photo(): string {
      return photoPath(picture, 0, this);
    }
  }
  for (const name of texts) {
    Object.defineProperty(TablePageSettings.prototype, name, {
      get(this: Record<string, string>) {
        return localised(this[`${name}_de`], this[`${name}_en`]) || usualLabel(name);
      },
    });
  }
  return TablePageSettings as new () => TablePageSettings &
    Record<`${Name}_de` | `${Name}_en`, string> &
    Readonly<Record<Name, string>>;
}

export class InHouseLandingPageSettings extends tablePageSettings(
  ContentType.Inhouse_Landingpage_Image,
  [
    'image_label',
    'pay_label',
    'pay_subtext',
    'order_label',
    'order_subtext',
    'service_call_label',
    'service_call_subtext',
    'my_order_group_label',
    'my_order_group_subtext',
  ],
) {
  use_image_label!: boolean;

  get pay_subtexe(): string {
    return this.pay_subtext;
  }
}

/** Guests at a table who order together. */
export class GroupOrderSettings extends tablePageSettings(ContentType.Inhouse_GroupOrder_Image, [
  'welcome_text_caption',
  'welcome_text_description',
]) {
  is_active!: boolean;
  /** Missing: no limit is known. */
  participants_per_group?: number;
  use_welcome_text!: boolean;
  single_order_label_de!: string;
  single_order_label_en!: string;
  single_order_subtext_de!: string;
  single_order_subtext_en!: string;
  group_order_label_de!: string;
  group_order_label_en!: string;
  group_order_subtext_de!: string;
  group_order_subtext_en!: string;

  get single_order_label(): string {
    return (
      localisedUnlessBlank(this.single_order_label_de, this.single_order_label_en) ||
      usualLabel('single_order_label')
    );
  }

  get single_order_subtext(): string {
    return localisedUnlessBlank(this.single_order_subtext_de, this.single_order_subtext_en);
  }

  get group_order_label(): string {
    return (
      localisedUnlessBlank(this.group_order_label_de, this.group_order_label_en) ||
      usualLabel('group_order_label')
    );
  }

  get group_order_subtext(): string {
    return localisedUnlessBlank(this.group_order_subtext_de, this.group_order_subtext_en);
  }
}

export interface InHouseOrderSettings {
  landing_page?: InHouseLandingPageSettings;
  grouporder?: GroupOrderSettings;
  /** A table is joined only near its location. */
  check_gps: boolean;
  /** In metres. */
  gps_radius: number;
  /** Where guests are told that their order is ready. */
  use_tolvin_all_locations: boolean;
  use_tolvin_locations?: number[];
}

export interface TableCode {
  /** Compared without regard to case. */
  qrCode: string;
  tableNr: string;
  tableName: string;
}

export interface LocationTableCodes {
  locationId: number;
  tableQRCode: TableCode[];
}

/** What to recommend with the item groups in a basket. */
export interface RecommendationRule {
  /** A service mode. */
  applicable_service: number;
  needed_w_grps?: number[];
  missing_w_grps?: number[];
  /** The point of sale's numbers. */
  product_ids: number[];
}

export interface DeliveryCountry {
  country_de: string;
  country_en: string;
  minimum_order_value: number;
  delivery_fee: number;
  free_shipping_threshold?: number;
  use_free_shipping?: boolean;
}

/** How the company runs its web shop and the orders at its tables. */
export class WebshopSettings extends NumberedDataModel {
  /** In the order in which guests see them. */
  ordertypes!: WebshopOrdertype[];
  menu_courses?: MenuCourse[];
  use_menu_course?: boolean;
  /** Basket lines may carry a comment. */
  use_item_annotation?: boolean;
  in_house_order?: InHouseOrderSettings;
  /** Orders go to the kitchen at once and are paid later at the table. */
  order_inhouse_without_payment?: boolean;
  /** Guests only pay with the app. */
  payment_inhouse_without_order?: boolean;
  customer_location_qrCode?: LocationTableCodes[];
  recommendation_rules?: RecommendationRule[];
  delivery_countries?: DeliveryCountry[];
  use_free_shipping?: boolean;
  free_shipping_threshold?: number;
  use_ask_age?: boolean;
  is_itemtag_enabled?: boolean;
  /** A `DisplayMode`. */
  itemtag_type?: number;
  is_itemtag_sot_enabled?: boolean;
  is_itemtag_sot_forced?: boolean;
  is_vouchercharge_enabled?: boolean;
  /** Words that no guest or group name may contain. */
  name_blacklist?: string[];
  /** When missing, guests can order only for today. */
  order_day_limit?: number;
  use_asap_delivery?: boolean;
  use_asap_pickup?: boolean;
  article_availability?: boolean;
  /** A product can be ordered while more than this many of it are left. */
  article_availability_minimum?: number;
  /** The shop is closed; also when this is missing. */
  vacation_notification?: boolean;
  vacation_notification_text?: string;
  has_adyen?: boolean;
  has_wallee?: boolean;
  deposit_view?: DepositView;
  /** A JSON text for the account's forms; `addressSettings` reads it. */
  customer_input_fields?: string;
  /** Guests read a notice before they leave for a location's own delivery page. */
  information_text_when_leaving?: boolean;
  article_option!: ArticleOption;
  time_sets?: TimeSet[];
  holidays?: Holiday[];

  override DeserializeSubTypes(): void {
    this.menu_courses &&= this.menu_courses.map((course) => become(MenuCourse, course));
    this.ordertypes &&= this.ordertypes.map((record) => {
      const ordertype = become(WebshopOrdertype, record);
      ordertype.location_settings &&= ordertype.location_settings.map((settings) =>
        become(OrdertypeLocationSettings, settings),
      );
      return ordertype;
    });
    const table = this.in_house_order;
    if (table?.landing_page) {
      table.landing_page = become(InHouseLandingPageSettings, table.landing_page);
    }
    if (table?.grouporder) {
      table.grouporder = become(GroupOrderSettings, table.grouporder);
    }
  }

  override FillGaps(): void {
    dropUnlessLists(this, 'holidays');
    this.ordertypes ??= [];
    this.ordertypes.forEach((type) => (type.location_settings ??= []));
    this.recommendation_rules?.forEach((rule) => (rule.product_ids ??= []));
    this.customer_location_qrCode?.forEach((codes) => (codes.tableQRCode ??= []));
    this.time_sets?.forEach((set) => (set.days ??= []));
    this.delivery_countries?.forEach((country) => {
      country.country_de ??= country.country_en ?? '';
      country.minimum_order_value ??= 0;
      country.delivery_fee ??= 0;
    });
  }
}

function become<T extends object>(type: new () => T, record: T): T {
  return record instanceof type ? record : CoreUtils.GetExtend(new type(), record);
}

export const webshopSettingsRows: ContentRow[] = [
  {
    type: ContentType.WebshopSettings,
    endpoint: 'webshop/GetNewWebshopSettings2',
    list: 'settings',
    model: WebshopSettings,
    synced: 'always',
  },
];
