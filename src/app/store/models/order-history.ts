/*
 * Keeps the signed-in customer's past orders, as stored records and as the view of a single order.
 * A record holds its moments as pairs of integers, and getters join each pair into a `Date` when
 * read. The view takes the date as finished text and adds the yes-or-no answers that a page needs
 * to decide which parts to show. The content row at the end ties the record class to its endpoint.
 */
import { ContentType } from '../../core/enumerations';
import { localised } from '../../core/language/current-locale';
import { CoreUtils } from '../../core/utilities/core-utils';
import { ContentRow } from '../content-table';
import { DataModelBase } from '../data-model-base';

export interface OrderHistoryItem {
  count: number;
  name: string;
  price: number;
  extras?: { count: number; name: string }[];
}

/** A past order of the signed-in customer. Amounts are in currency units. */
export class OrderHistoryDataModel extends DataModelBase {
  id!: number;
  /** 0: not shown in the order list. */
  status!: number;
  deleted!: boolean;
  /** 1 take-away, 2 delivery, 3 order to table. */
  order_type!: number;
  /**
   * Every moment is a pair of YYYYMMDD and HHMMSS: 20240114 and 183000 are 14 January 2024, 18:30.
   */
  order_at_ymd!: number;
  order_at_hms!: number;
  wanted_handover_at_ymd!: number;
  wanted_handover_at_hms!: number;
  pickedupfrom_pos_at_ymd!: number;
  pickedupfrom_pos_at_hms!: number;
  in_processing_pos_at_ymd!: number;
  in_processing_pos_at_hms!: number;
  /** -1 while the order is not completed. */
  process_completed_pos_at_ymd!: number;
  process_completed_pos_at_hms!: number;
  operation_failure_pos_at_ymd!: number;
  operation_failure_pos_at_hms!: number;
  changed_at_ymd!: number;
  changed_at_hms!: number;
  location!: number;
  /**
   * The order carries the location's name and address itself, so they can be shown without looking
   * up the location.
   */
  loc_label_de!: string;
  loc_label_en!: string;
  loc_street!: string;
  loc_zip!: string;
  loc_city!: string;
  payment_method!: number;
  currency!: string;
  payment_amount!: number;
  delivery_fee!: number;
  tip!: number;
  /** Code and PIN of the digital receipt. */
  ravelo_code?: string;
  ravelo_pin?: string;
  items!: OrderHistoryItem[];

  get DM_Key(): number {
    return this.id;
  }

  get order_at(): Date {
    return CoreUtils.GetMomentFromInt(this.order_at_ymd, this.order_at_hms);
  }

  get wanted_handover_at(): Date {
    return CoreUtils.GetMomentFromInt(this.wanted_handover_at_ymd, this.wanted_handover_at_hms);
  }

  get pickedupfrom_pos_at(): Date {
    return CoreUtils.GetMomentFromInt(this.pickedupfrom_pos_at_ymd, this.pickedupfrom_pos_at_hms);
  }

  get in_processing_pos_at(): Date {
    return CoreUtils.GetMomentFromInt(this.in_processing_pos_at_ymd, this.in_processing_pos_at_hms);
  }

  /**
   * Meaningful only for a completed order. Before that the day is -1, so check
   * `process_completed_pos_at_ymd` first.
   */
  get process_completed_pos_at(): Date {
    return CoreUtils.GetMomentFromInt(
      this.process_completed_pos_at_ymd,
      this.process_completed_pos_at_hms,
    );
  }

  get operation_failure_pos_at(): Date {
    return CoreUtils.GetMomentFromInt(
      this.operation_failure_pos_at_ymd,
      this.operation_failure_pos_at_hms,
    );
  }

  get changed_at(): Date {
    return CoreUtils.GetMomentFromInt(this.changed_at_ymd, this.changed_at_hms);
  }
}

/** An order as its own page shows it. */
export class OrderDetailViewModel {
  id!: number;
  location!: number;
  loc_label_de!: string;
  loc_label_en!: string;
  loc_street!: string;
  loc_zip!: string;
  loc_city!: string;
  /** Date and time as text. */
  order_at!: string;
  order_type!: number;
  process_completed_pos_at_ymd!: number;
  payment_method!: number;
  ravelo_code?: string;
  ravelo_pin?: string;
  items!: OrderHistoryItem[];
  currency!: string;
  delivery_fee!: number;
  tip!: number;
  payment_amount!: number;

  get label(): string {
    // Chooses between the two names by the current language at each read, so it follows a switch.
    return localised(this.loc_label_de, this.loc_label_en);
  }

  get process_completed(): boolean {
    // A missing day is treated like -1, so undefined gives false and 20240114 gives true. Any
    // other number counts as completed, even 0.
    return (this.process_completed_pos_at_ymd ?? -1) !== -1;
  }

  get isTip(): boolean {
    // False for 0 and also for a missing tip, since undefined > 0 is false.
    return this.tip > 0;
  }

  get isDeliveryFee(): boolean {
    return this.delivery_fee > 0;
  }

  /** Whether there is a digital receipt. */
  get isRavelo(): boolean {
    // The code alone decides; a missing PIN does not change the answer.
    return !!this.ravelo_code;
  }
}

export interface OrderLocationViewModel {
  locationId: number;
  location_image: string;
}

/**
 * `list` has to match the member of the reply that holds the orders, because the records are found
 * by that name.
 */
export const orderHistoryRows: ContentRow[] = [
  {
    type: ContentType.OrderHistory,
    endpoint: 'webshop/GetOrderHistory',
    list: 'orders',
    model: OrderHistoryDataModel,
    isPersonal: true,
    synced: 'unless reduced',
  },
];
