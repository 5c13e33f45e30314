import { Ordertype, WebShopMode } from '../../core/enumerations';
import { localised } from '../../core/language/current-locale';
import type { CoreLogService } from '../../core/log/core-log.service';
import {
  CustomerInputFieldSetting,
  readCustomerInputFields,
  WebshopOrdertype,
} from '../../store/models/webshop-settings';

/** What the app itself knows of an order type. */
export interface OrdertypeDefinition {
  id: Ordertype;
  iconFilename: string;
  /** Guests choose when the order is to be ready. */
  hasTimeSelection: boolean;
  /** The basket is kept at the table's server. */
  useQDSBasket?: boolean;
}

/** An order type without a row here is not offered. */
export const ordertypeDefinitions: readonly OrdertypeDefinition[] = [
  { id: Ordertype.allUnknown, iconFilename: 'tessaro-menu.svg', hasTimeSelection: false },
  { id: Ordertype.pickup, iconFilename: 'tessaro-abholen.svg', hasTimeSelection: true },
  { id: Ordertype.delivery, iconFilename: 'tessaro-liefern.svg', hasTimeSelection: true },
  {
    id: Ordertype.inHouse,
    iconFilename: 'tessaro-tisch.svg',
    hasTimeSelection: false,
    useQDSBasket: true,
  },
  { id: Ordertype.retail, iconFilename: 'tessaro-retail.svg', hasTimeSelection: false },
  { id: Ordertype.ticket, iconFilename: 'tessaro-ticketshop.svg', hasTimeSelection: false },
  { id: Ordertype.webvoucher, iconFilename: 'tessaro-gutschein.svg', hasTimeSelection: false },
];

/** The menu can be read, and vouchers be bought, also where the company's settings have no row for it. */
export const needsOrdertype = (mode: WebShopMode) =>
  mode !== WebShopMode.Viewing && mode !== WebShopMode.Webvoucher;

type Fields = Readonly<Omit<WebshopOrdertype, 'customer_input_fields'>>;

const FieldsOfOrdertype = class {
  constructor({ customer_input_fields, ...fields }: WebshopOrdertype) {
    Object.assign(this, fields);
  }
} as new (model: WebshopOrdertype) => Fields;

/** An order type of the settings with what the app knows of it and the locations that offer it. */
export class OrdertypeViewModel extends FieldsOfOrdertype {
  private inputFields?: CustomerInputFieldSetting[] | null;

  constructor(
    readonly model: WebshopOrdertype,
    readonly settingsModel: OrdertypeDefinition,
    /** Customer numbers. */
    readonly locationIDs: readonly number[],
    private readonly log: CoreLogService,
  ) {
    super(model);
  }

  get iconFilename(): string {
    return this.settingsModel.iconFilename;
  }

  get useQDSBasket(): boolean {
    return !!this.settingsModel.useQDSBasket;
  }

  get label(): string {
    return localised(this.label_de, this.label_en);
  }

  get description(): string {
    return localised(this.description_de, this.description_en);
  }

  get supported(): boolean {
    return this.locationIDs.length > 0;
  }

  get customer_input_fields_JSON(): string {
    return this.model.customer_input_fields;
  }

  /** Null for none. */
  get customer_input_fields(): CustomerInputFieldSetting[] | null {
    if (this.inputFields === undefined) {
      this.inputFields = readCustomerInputFields(this.customer_input_fields_JSON, this.log);
    }
    return this.inputFields;
  }
}
