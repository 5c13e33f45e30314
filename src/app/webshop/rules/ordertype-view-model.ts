/*
 * Joins an order type from the settings with its definition in the app and the locations that
 * offer it. The base class copies the plain fields onto the instance, and the getters add texts in
 * the current language and values from the definition. The input fields arrive as JSON text and
 * are parsed on first use.
 */
import { localised } from '../../core/language/current-locale';
import type { CoreLogService } from '../../core/log/core-log.service';
import type { OrdertypeDefinition } from '../../store/models/ordertype-definitions';
import {
  CustomerInputFieldSetting,
  readCustomerInputFields,
  WebshopOrdertype,
} from '../../store/models/webshop-settings';

type Fields = Readonly<Omit<WebshopOrdertype, 'customer_input_fields'>>;

/**
 * The input fields are held back because the subclass has only a getter of that name, and
 * assigning to it would throw.
 */
const FieldsOfOrdertype = class {
  constructor({ customer_input_fields, ...fields }: WebshopOrdertype) {
    Object.assign(this, fields);
  }
} as new (model: WebshopOrdertype) => Fields;

/** An order type of the settings with what the app knows of it and the locations that offer it. */
export class OrdertypeViewModel extends FieldsOfOrdertype {
  /**
   * Undefined until first read; null is a result too and is not parsed again.
   */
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
