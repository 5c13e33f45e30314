import { ContentType } from '../../core/enumerations';
import { CoreUtils } from '../../core/utilities/core-utils';
import { ContentRow } from '../content-table';
import {
  dropUnlessLists,
  SyncListResponseBase,
  SyncRequestBase,
  SyncSingleResponseBase,
} from '../data-model-base';
import { NumberedDataModel, PicturedDataModel } from './bases';
import { isScheduledFor, Schedule, ScheduleContext, ScheduleResult } from './product-schedule';

export enum ProductUsingType {
  Standart = 0,
  /** Without a price, the guest chooses the amount. */
  Webvoucher = 4,
}

export enum ProductBaseUnit {
  NONE = 0,
  PIECE = 1,
  LITER = 2,
  KILO = 3,
}

/** What a product costs, in currency units. The "ah" members count for what leaves the house. */
export interface ProductAmounts {
  price: number;
  /** The price with the extras that always come with the product. */
  extras: number;
  dep: number;
  dep_ah: number;
  dep_with_extras: number;
  dep_with_extras_ah: number;
  /** In percent. */
  vat: number;
  vat_ah: number;
}

/** What something costs at one price level. */
export type AtPriceLevel<Amounts> = Amounts & { pe: number };

/** A missing deposit is none. A missing price stays missing, since nothing is sold without one. */
function fillDeposits(amounts: { dep: number; dep_ah: number }): void {
  amounts.dep ??= 0;
  amounts.dep_ah ??= 0;
}

/** A product of one location and product range. */
export class ProductDataModel extends PicturedDataModel implements ProductAmounts, Schedule {
  /** The product's number at the point of sale; pictures, likes, ratings and stock go by it. */
  product_id!: number;
  artikel_nr!: number;
  free_item_nr!: number;
  label_de!: string;
  label_en!: string;
  usingtype!: ProductUsingType;
  /** The product's groups at the point of sale, on three levels. */
  hgr_grp_id_item!: number;
  wgr_grp_id_item!: number;
  ugr_grp_id_item!: number;
  tag_ids?: number[];
  saleable!: boolean;
  deleted!: boolean;

  scheduled!: boolean;
  scheduled_from_ymd!: number;
  scheduled_to_ymd!: number;
  scheduled_from_hms!: number;
  scheduled_to_hms!: number;
  time_set!: number;

  price!: number;
  extras!: number;
  dep!: number;
  dep_ah!: number;
  dep_with_extras!: number;
  dep_with_extras_ah!: number;
  vat!: number;
  vat_ah!: number;
  prices!: AtPriceLevel<ProductAmounts>[];
  noDiscount!: boolean;
  /** No discount makes the product cheaper than that. */
  minDiscountPrice!: number;
  /** Missing counts as true. */
  hasExtras?: boolean;
  /** The age that a guest has to confirm. */
  ask_age?: number;

  isScheduledFor(context: ScheduleContext): ScheduleResult {
    return isScheduledFor(this, context);
  }

  inGroup(groupIds: readonly number[]): boolean {
    return (
      groupIds.includes(this.wgr_grp_id_item) ||
      groupIds.includes(this.ugr_grp_id_item) ||
      groupIds.includes(this.hgr_grp_id_item)
    );
  }

  override FillGaps(): void {
    this.usingtype ??= ProductUsingType.Standart;
    this.vat ??= 0;
    this.vat_ah ??= 0;
    this.prices ??= [];
    fillDeposits(this);
    dropUnlessLists(this, 'tag_ids');
  }
}

export interface ExtraAmounts {
  price: number;
  dep: number;
  dep_ah: number;
}

/** Query groups, the questions that a guest answers with extras, count from 1 to 16. */
export const queryGroups = Array.from({ length: 16 }, (_, index) => index + 1);

export class ProductExtra implements ExtraAmounts {
  id!: number;
  /** The recipe at the point of sale. */
  rez_id!: number;
  /** The extra's own number at the point of sale; its stock goes by it. */
  product_id!: number;
  sort_nr!: number;
  title_de!: string;
  title_en!: string;
  price!: number;
  dep!: number;
  dep_ah!: number;
  /** One bit for each query group. */
  q!: number;
  prices!: AtPriceLevel<ExtraAmounts>[];
  /** An extra with sub-extras has a number above 0. Its sub-extras have that number with a minus. */
  SubIndex!: number;
  /** Not offered in the product range of that letter. */
  [notInRange: `NoSort${string}`]: boolean | undefined;

  getQ(q: number): boolean {
    return CoreUtils.isBitInBitfieldSet(this.q, q - 1);
  }
}

/** The titles of the query groups; "" for none. */
export class ProductExtraText {
  [title: `q${number}`]: string;
}

export class ProductExtraMode {
  /** One bit for each query group that has to be answered in full. */
  q!: number;
  /** How many extras a guest may choose there. */
  [maxChoices: `c${number}`]: number;

  getForceMode(q: number): boolean {
    return CoreUtils.isBitInBitfieldSet(this.q, q - 1);
  }
}

/** Known by the number of its product record. */
export class ProductDetailsDataModel extends NumberedDataModel {
  extras!: ProductExtra[];
  extratext_de!: ProductExtraText | null;
  extratext_en!: ProductExtraText | null;
  extramode!: ProductExtraMode | null;
  /** What the kiosk reckons the price of one unit from. */
  baseprice!: number;
  /** In grams. */
  co2!: number;
  menu_course!: number;
  nutrition_title_de!: string;
  nutrition_title_en!: string;
  /** One nutrient a line: name, tab, value. */
  nutrition_values_de!: string;
  nutrition_values_en!: string;
  /** Texts with marked keys, such as "*Z1" and "*Ag". */
  additives_de!: string;
  additives_en!: string;
  allergens_de!: string;
  allergens_en!: string;
  /** With character references. */
  details_de!: string;
  details_en!: string;
  /** Markup, like the provider's name and address. */
  item_content!: string;
  item_provider_name!: string;
  item_provider_addr!: string;
  item_base_unit!: string;
  item_base_unit_id!: ProductBaseUnit;
  /** Units in one product. */
  item_base_factor!: number;
  /** In milligrams. */
  item_caffeine!: number;
  /** In percent by volume. */
  item_alcohol!: number;

  override DeserializeSubTypes(): void {
    this.extras &&= this.extras.map((extra) => Object.assign(new ProductExtra(), extra));
    this.extratext_de &&= Object.assign(new ProductExtraText(), this.extratext_de);
    this.extratext_en &&= Object.assign(new ProductExtraText(), this.extratext_en);
    this.extramode &&= Object.assign(new ProductExtraMode(), this.extramode);
  }

  override FillGaps(): void {
    this.extras ??= [];
    for (const extra of this.extras) {
      extra.SubIndex ??= 0;
      extra.prices ??= [];
      fillDeposits(extra);
      extra.prices.forEach(fillDeposits);
    }
    // A value that is no text must not keep the other language's allergens from being read.
    for (const key of ['additives_de', 'additives_en', 'allergens_de', 'allergens_en'] as const) {
      if (typeof this[key] !== 'string') {
        this[key] = '';
      }
    }
  }
}

export class ProductDetailsSyncRequest extends SyncRequestBase {
  constructor(readonly id: number) {
    super();
  }
}

/** Without a record, nothing has changed. */
export class ProductDetailsSyncSingleResponse extends SyncSingleResponseBase<ProductDetailsDataModel> {
  product_details?: ProductDetailsDataModel | null;

  get model(): ProductDetailsDataModel | null | undefined {
    return this.product_details;
  }

  setModel(model: ProductDetailsDataModel): void {
    this.product_details = model;
  }

  DeserializeType(): void {
    this._DeserializeType(ProductDetailsDataModel);
  }
}

/** The details of all of a location's products at once. */
export class AllProductDetailsSyncListResponse extends SyncListResponseBase<ProductDetailsDataModel> {
  product_details?: ProductDetailsDataModel[];

  get models(): ProductDetailsDataModel[] | undefined {
    return this.product_details;
  }

  /** One reply for each record, to be filed as if it had come alone. */
  get product_details_as_single(): ProductDetailsSyncSingleResponse[] {
    const { request_at_ymd, request_at_hms, product_details = [] } = this;
    return product_details.map((record) =>
      Object.assign(new ProductDetailsSyncSingleResponse(), {
        request_at_ymd,
        request_at_hms,
        product_details: record,
      }),
    );
  }

  DeserializeType(): void {
    this._DeserializeType(ProductDetailsDataModel);
  }
}

export const productRows: ContentRow[] = [
  {
    type: ContentType.sub_Product,
    endpoint: 'menu/GetNewProducts4',
    list: 'products',
    model: ProductDataModel,
    isKeyed: true,
  },
];
