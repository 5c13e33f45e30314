import { ContentType, Ordertype } from '../../../core/enumerations';
import { localised } from '../../../core/language/current-locale';
import { createProductExtras } from '../../../menu/catalogue/product-extras';
import {
  applyDiscount,
  calculateProductPrices,
  ProductPrices,
} from '../../../menu/catalogue/product-prices';
import { ProductDataModel, ProductDetailsDataModel } from '../../../store/models/product';
import { ScheduleContext, ScheduleResult } from '../../../store/models/product-schedule';
import { SOTProductDetailsViewModel } from './details-view-models';
import { SOTProductExtraGroupViewModel } from './extra-view-models';
import { photoPathIfAny } from './media-view-models';
import type { SOTPriceContext } from './price-context';

/** A catalogue's products by `product_id`. */
export type SOTProductMap = ReadonlyMap<number, SOTProductViewModel>;

export interface SOTExtraPrices {
  price: number;
  deposit: number;
  discountPrice: number;
}

interface PriceCache {
  takeAway: boolean;
  level: number;
  discount: number;
  prices: ProductPrices;
  extraGroups?: SOTProductExtraGroupViewModel[];
}

/** Prices and extras are worked out when first read, and again for another order type. */
export class SOTProductViewModel {
  readonly is_recipe_linking = false;
  readonly product_id = this.model.product_id;
  readonly artikel_nr = this.model.artikel_nr;
  readonly free_item_nr = this.model.free_item_nr;
  readonly has_extras = this.model.hasExtras ?? true;
  readonly product_tag_ids = this.model.tag_ids ?? [];
  readonly image_path = photoPathIfAny(ContentType.sub_Product, this.product_id, this.model);
  readonly has_image = !!this.image_path;
  readonly linkedProducts: readonly SOTProductViewModel[] = [];
  readonly details: SOTProductDetailsViewModel;
  schadule = new ScheduleResult();

  private cache?: PriceCache;

  constructor(
    readonly model: ProductDataModel,
    /** Null when the backend has none, undefined when the request for them has failed. */
    private readonly detailsRecord: ProductDetailsDataModel | null | undefined,
    private readonly range: string,
    private readonly products: SOTProductMap,
    private readonly context: SOTPriceContext,
  ) {
    model.prices ??= [];
    if (detailsRecord) {
      detailsRecord.extras ??= [];
      detailsRecord.extras.forEach((extra) => (extra.prices ??= []));
    }
    this.details = new SOTProductDetailsViewModel(detailsRecord ?? new ProductDetailsDataModel());
  }

  get label(): string {
    return localised(this.model.label_de, this.model.label_en);
  }

  get lacksDetails(): boolean {
    return this.detailsRecord === undefined;
  }

  /** In stock, and nothing is missing that the guest has to know or choose. */
  get is_available(): boolean {
    const isIncomplete = this.lacksDetails
      ? this.has_extras || this.context.use_allergens
      : !this.detailsRecord && this.model.hasExtras;
    return !isIncomplete && Number.isFinite(this.price) && this.isInStock;
  }

  /** All that counts for a product that is an extra of another. */
  get isInStock(): boolean {
    return this.context.AvailabilityIsProductAvailable(this.product_id);
  }

  get extraGroups(): SOTProductExtraGroupViewModel[] {
    const cache = this.priced();
    return (cache.extraGroups ??= this.detailsRecord
      ? createProductExtras(this.range, this.detailsRecord, cache.prices).map(
          (group) => new SOTProductExtraGroupViewModel(group, this.products),
        )
      : []);
  }

  get bestPE(): number {
    return this.priced().level;
  }

  get price(): number {
    return this.getPrices().discountPrice;
  }

  get priceWithExtras(): number {
    return this.getPrices().discountPriceWithExtras ?? this.price;
  }

  get deposit(): number {
    return this.getPrices().deposit ?? 0;
  }

  get has_deposit(): boolean {
    return this.deposit > 0;
  }

  get depositWithExtras(): number {
    return this.getPrices().depositWithExtras ?? 0;
  }

  get has_depositWithExtras(): boolean {
    return this.depositWithExtras > 0;
  }

  get show_price(): number {
    return this.priceWithExtras + (this.context.deposit_view ? this.depositWithExtras : 0);
  }

  getPrices(): ProductPrices {
    return this.priced().prices;
  }

  /** Nothing for an extra that the product does not offer. */
  getExtraPrices(extraId: number): SOTExtraPrices | undefined {
    const prices = this.getPrices().extras[extraId];
    return prices?.price === undefined ? undefined : (prices as SOTExtraPrices);
  }

  refreshSchadule(context: ScheduleContext): void {
    this.schadule = this.model.isScheduledFor(context);
  }

  private priced(): PriceCache {
    const { cache, context } = this;
    const takeAway = context.GetOrderType() === Ordertype.pickup;
    // A kiosk knows no customer, so the service's level holds, also where the product lacks its row.
    const level = context.GetServicePE();
    const discount = context.GetBestDiscountPercent();
    if (cache?.takeAway === takeAway && cache.level === level && cache.discount === discount) {
      return cache;
    }
    const prices = this.calculatePrices(takeAway, level, discount);
    return (this.cache = { takeAway, level, discount, prices });
  }

  /** An extra without a row for the level costs what its own columns say, or is not offered. */
  private calculatePrices(takeAway: boolean, level: number, discount: number): ProductPrices {
    const { model, detailsRecord: details } = this;
    // Coupons and recommendations also lead to products that are not saleable.
    const withExtras = model.saleable || !!details;
    const log = this.context.coreLogService;
    const prices = calculateProductPrices(
      model,
      takeAway,
      level,
      discount,
      withExtras,
      details,
      log,
    );
    for (const extra of details?.extras ?? []) {
      const atLevel = prices.extras[extra.id];
      const { price, deposit } = Number.isFinite(atLevel.price)
        ? (atLevel as SOTExtraPrices)
        : { price: extra.price, deposit: takeAway ? extra.dep_ah : extra.dep };
      prices.extras[extra.id] = Number.isFinite(price)
        ? {
            price,
            deposit: deposit ?? 0,
            discountPrice: applyDiscount(price, discount, 0, model.noDiscount),
          }
        : {};
    }
    return prices;
  }
}
