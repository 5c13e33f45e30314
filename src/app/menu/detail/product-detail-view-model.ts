import type { Signal } from '@angular/core';
import { ContentType, ItemTagType } from '../../core/enumerations';
import { localised, localisedUnlessBlank } from '../../core/language/current-locale';
import { photoPath } from '../../core/pictures/image-path';
import {
  ProductDataModel,
  ProductDetailsDataModel,
  ProductUsingType,
} from '../../store/models/product';
import type { ItemTagViewModel } from '../catalogue/item-tag-view-model';
import type { NutritionViewModel } from '../catalogue/nutrition';
import type { ProductExtraGroupViewModel } from '../catalogue/product-extras';
import type { ProductPrices } from '../catalogue/product-prices';

export enum ProductDetailHeaderGroup {
  Overview = 1,
  CO2 = 2,
  Additives = 3,
  Allergens = 4,
  eCommerce = 5,
  Nutritions = 6,
}

/** A kind of information about a product. */
export class ProductHeaderGroupViewModel {
  constructor(
    readonly id: ProductDetailHeaderGroup,
    /** A text key. */
    readonly label: string,
    /** Markup. */
    private readonly contentDE = '',
    private readonly contentEN = '',
  ) {}

  get content(): string {
    return localised(this.contentDE, this.contentEN);
  }
}

/** What there is to see of a product before its details are there. */
export class ProductPreviewViewModel {
  constructor(
    readonly model: ProductDataModel,
    /** Credit for the guest's own account: charged once, in an order of its own. */
    readonly isCharge: boolean,
  ) {}

  get id(): number {
    return this.model.id;
  }

  /** The number at the point of sale; pictures, likes, ratings and stock go by it. */
  get productId(): number {
    return this.model.product_id;
  }

  get label(): string {
    const { label_de, label_en } = this.model;
    return this.isCharge
      ? localised('GUTHABEN AUFLADEN', 'CHARGE CREDIT')
      : localisedUnlessBlank(label_de, label_en);
  }

  /** Empty without a picture. */
  get imagePhoto(): string {
    return this.model.last_image_update_at_hms > 0
      ? photoPath(ContentType.sub_Product, this.productId, this.model)
      : '';
  }

  get isWebvoucher(): boolean {
    return this.model.usingtype === ProductUsingType.Webvoucher;
  }
}

/** Trade facts, which not every company shows. */
export type TradeFacts = Pick<
  ProductDetailsDataModel,
  | 'item_content'
  | 'item_provider_name'
  | 'item_provider_addr'
  | 'item_base_unit_id'
  | 'item_base_factor'
  | 'item_caffeine'
  | 'item_alcohol'
>;

/** Everything that the product page shows about a product at one location. */
export class ProductDetailViewModel extends ProductPreviewViewModel {
  /** 0 to 5 stars; unknown when the guest's ratings cannot be read. */
  rate?: number;
  like?: boolean;
  eCommerce?: TradeFacts;
  nutritions?: NutritionViewModel;
  productHeaderGroups!: ProductHeaderGroupViewModel[];
  /** The day on which the menu was last brought up to date. */
  lastSynceData?: string;
  itemTags!: ItemTagViewModel[];
  itemTagType?: ItemTagType;

  /** Prices and extras follow the order: its price level, its discount, and the stock. */
  constructor(
    model: ProductDataModel,
    isCharge: boolean,
    readonly details: ProductDetailsDataModel,
    private readonly prices: Signal<ProductPrices>,
    private readonly extras: Signal<ProductExtraGroupViewModel[]>,
  ) {
    super(model, isCharge);
  }

  /** With the extras that always come with the product. */
  get price(): number {
    return this.prices().discountPriceWithExtras;
  }

  get basePrice(): number {
    return this.prices().discountPrice;
  }

  get deposit(): number {
    return this.prices().deposit;
  }

  get productExtraItems(): ProductExtraGroupViewModel[] {
    return this.extras();
  }

  /** The guest says what it is to be worth. */
  get hasVariablePrice(): boolean {
    const { isWebvoucher, model, price } = this;
    return isWebvoucher && (price === 0 || (!price && !model.price));
  }

  get hasDepositPrice(): boolean {
    const extras = this.productExtraItems.flatMap(({ productExtraItem }) => productExtraItem);
    return this.deposit > 0 || extras.some(({ deposit = 0 }) => deposit > 0);
  }
}
