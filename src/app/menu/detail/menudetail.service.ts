/*
 * Reads a product and assembles the view models for its page. GetPreview needs the product alone,
 * while GetProductDetailById passes it on to mapToProductDetailViewModel, which fetches the rest
 * side by side. Details and settings are indispensable there; ratings, likes, the sync date and
 * tags may fail or come late without spoiling the page. Prices and extras are handed over as
 * computed signals and keep following the webshop, whereas the other values are fixed at loading
 * time.
 */
import { computed, inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { ContentType, DateFormat, VoucherServiceType, WebShopMode } from '../../core/enumerations';
import { CoreLogService } from '../../core/log/core-log.service';
import { logFailure } from '../../core/log/log-failure';
import { CoreUtils } from '../../core/utilities/core-utils';
import { DateFormatHelper } from '../../core/utilities/date-format-helper';
import { within } from '../../core/utilities/time-limit';
import { MenuSettingsDataModel } from '../../store/models/menu-settings';
import {
  ProductDataModel,
  ProductDetailsDataModel,
  ProductUsingType,
} from '../../store/models/product';
import { LikeService } from '../../store/user/like.service';
import { RatingService } from '../../store/user/rating.service';
import { WebshopService } from '../../webshop/order/webshop.service';
import {
  extractAdditivesAndAllergiesKeysFromText,
  getTranslationsFromAdditivesAndAllergiesKeys,
} from '../catalogue/additives-and-allergies';
import { MenuService } from '../list/menu.service';
import { getNutritionsViewModel } from '../catalogue/nutrition';
import {
  ProductDetailHeaderGroup,
  ProductDetailViewModel,
  ProductHeaderGroupViewModel,
  ProductPreviewViewModel,
} from './product-detail-view-model';
import { ProductDetailsHelperService } from '../catalogue/product-details-helper.service';
import { createProductExtras, ProductExtraGroupViewModel } from '../catalogue/product-extras';
import type { ProductPrices } from '../catalogue/product-prices';
import { ProductService } from '../catalogue/product.service';

/**
 * Also marks failed reads that began in GetPreview, since both ways share readProduct.
 */
const readingTag = 'MenudetailService.GetProductDetailById';
/**
 * Milliseconds. The four optional readings start together, so at worst they delay the page by
 * about 2 seconds, not by 8.
 */
const patience = 2000;

/**
 * German first, then English: describe takes them apart by position. They are shown as markup.
 */
const chargeDescription = [
  'Lade jetzt dein Guthaben über deinen Wunschbetrag auf.<br>Gutscheine sind in allen teilnehmenden Standorten einlösbar.',
  'Charge your credit now over your desired amount. Vouchers can be redeemed in all participating locations.',
];

/** Gathers what the product page shows. */
@Injectable()
export class MenudetailService {
  private readonly log = inject(CoreLogService);
  private readonly menuService = inject(MenuService);
  private readonly productService = inject(ProductService);
  private readonly productDetails = inject(ProductDetailsHelperService);
  private readonly ratings = inject(RatingService);
  private readonly likes = inject(LikeService);
  private readonly webshop = inject(WebshopService);

  /**
   * Has to stay below productService, because fields are initialised in the order in which they
   * are written.
   */
  readonly MenuSettingObserveChanges = this.productService.MenuSettingsChangedChanges;

  ProductObserveChanges(location: number): Observable<void> {
    // The sortiment is read at the time of the call, so a caller needs a new observable after it
    // changes.
    return this.productService.ProductChangesOf(location, this.webshop.sortiment);
  }

  /** Name and picture, which are there at once. */
  async GetPreview(location: number, id: number): Promise<ProductPreviewViewModel | undefined> {
    const product = await this.readProduct(location, id);
    return product && new ProductPreviewViewModel(product, this.isVoucherCharge());
  }

  /** Null when the location has no such product. */
  async GetProductDetailById(location: number, id: number): Promise<ProductDetailViewModel | null> {
    const product = await this.readProduct(location, id);
    // A product that was not found goes in as undefined and comes out as null. A failure while
    // mapping is logged and still rejects for the caller.
    const mapping = this.mapToProductDetailViewModel(location, product);
    return logFailure(this.log, readingTag, 'mapToProductDetailViewModel', mapping);
  }

  async mapToProductDetailViewModel(
    location: number,
    product: ProductDataModel | undefined,
  ): Promise<ProductDetailViewModel | null> {
    if (!product) {
      return null;
    }
    const { product_id, tag_ids = [] } = product;
    const type = ContentType.sub_Product;
    // The names on the left match the readings by position, so both lists must be changed
    // together. A rejection of the two bare readings rejects the whole, while those wrapped in
    // optional yield undefined instead.
    const [details, settings = new MenuSettingsDataModel(), rate, like, lastSyncAt, tags] =
      await Promise.all([
        this.productDetails.GetProductDetails(product),
        this.productService.GetMenuSettings(),
        this.optional('GetRatingStars', this.ratings.GetRatingStars(type, product_id)),
        this.optional('HasLike', this.likes.HasLike(type, product_id)),
        this.optional(
          'GetLastSyncAt',
          this.productService.GetProductLastSyncAt(location, this.webshop.sortiment),
        ),
        this.optional('GetItemTags', this.menuService.GetItemTags()),
      ]);
    // Trade facts are shown unless the settings refuse them; nutrition values need an explicit
    // yes. setProductHeaderGroups repeats the first default, and the two must agree, or a group
    // could appear without its facts.
    const { use_eCommerce = true, use_nutrition_values } = settings;
    const prices = computed(() => this.webshop.pricesOf(product, details));
    // Reading prices() inside makes the extras recompute whenever the prices do.
    const extras = computed(() => this.setProductExtras(details, prices()));
    const isCharge = this.isVoucherCharge();
    // Anything optional that did not arrive stays undefined, except itemTags, which becomes an
    // empty list so that it can be iterated without a check. Otherwise it holds the tags whose id
    // the product names.
    return Object.assign(new ProductDetailViewModel(product, isCharge, details, prices, extras), {
      rate,
      like,
      eCommerce: use_eCommerce ? details : undefined,
      nutritions: use_nutrition_values ? getNutritionsViewModel(details, true, true) : undefined,
      productHeaderGroups: this.setProductHeaderGroups(settings, product, details),
      lastSynceData: lastSyncAt && DateFormatHelper.MomentAsString(lastSyncAt, DateFormat.DDMMYYYY),
      itemTags: tags?.itemTags.filter(({ id }) => tag_ids.includes(id)) ?? [],
      itemTagType: tags?.itemTagType,
    });
  }

  /**
   * Returns the groups in a fixed order with the overview first. A web voucher gets the overview
   * alone, whatever the settings allow.
   */
  setProductHeaderGroups(
    settings: MenuSettingsDataModel,
    { usingtype }: ProductDataModel,
    details: ProductDetailsDataModel,
  ): ProductHeaderGroupViewModel[] {
    const overview = this.describe(settings, details);
    if (usingtype === ProductUsingType.Webvoucher) {
      return [overview];
    }
    const { use_eCommerce = true, use_co2, use_additives, use_allergens } = settings;
    const { item_provider_addr, item_provider_name, item_content } = details;
    // One of the three facts is enough: with item_content 'Wasser' and no provider the group
    // appears.
    const hasTradeFacts = !!(item_provider_addr || item_provider_name || item_content);
    // With ?? a footprint of 0 becomes '0'; with || it would be lost as if unknown.
    const co2 = String(details.co2 ?? '');
    // Takes English before German but returns German before English, which is the order the
    // group's constructor expects when the pair is spread into it.
    const additives = paragraphs(details.additives_en, details.additives_de);
    const allergens = paragraphs(details.allergens_en, details.allergens_de);
    const { CO2, Additives, Allergens, eCommerce, Nutritions } = ProductDetailHeaderGroup;
    // A group whose condition fails leaves false, undefined or another falsy value in its place,
    // and the filter at the end drops these.
    return [
      overview,
      use_co2 && new ProductHeaderGroupViewModel(CO2, 'phProductDetail_CO2', co2, co2),
      use_additives &&
        additives &&
        new ProductHeaderGroupViewModel(Additives, 'phProductDetail_Additives', ...additives),
      use_allergens &&
        allergens &&
        new ProductHeaderGroupViewModel(Allergens, 'phProductDetail_Allergy', ...allergens),
      use_eCommerce && hasTradeFacts && new ProductHeaderGroupViewModel(eCommerce, ''),
      settings.use_nutrition_values &&
        new ProductHeaderGroupViewModel(Nutritions, 'phProductDetail_Nutrition'),
    ].filter((group) => group instanceof ProductHeaderGroupViewModel);
  }

  setProductExtras(
    details: ProductDetailsDataModel,
    prices: ProductPrices,
  ): ProductExtraGroupViewModel[] {
    const groups = createProductExtras(this.webshop.sortiment, details, prices);
    for (const { productExtraItem } of groups) {
      for (const extra of productExtraItem) {
        // Can only withdraw availability: an extra already marked unavailable stays so, and the
        // webshop is not asked about it.
        extra.isAvailable &&= this.webshop.isProductAvailable(extra.product_id);
      }
      // Sorts in place; extras of equal order keep their sequence.
      productExtraItem.sort((a, b) => a.order - b.order);
    }
    return groups;
  }

  private describe(
    { use_app_description }: MenuSettingsDataModel,
    { details_de, details_en }: ProductDetailsDataModel,
  ): ProductHeaderGroupViewModel {
    // The charge text takes precedence over the product's own description. If neither applies,
    // both texts are empty but the group still exists.
    const [german, english] = this.isVoucherCharge()
      ? chargeDescription
      : use_app_description
        ? [details_de, details_en].map((text) => CoreUtils.decodeHTMLEntities(text ?? ''))
        : ['', ''];
    const { Overview } = ProductDetailHeaderGroup;
    return new ProductHeaderGroupViewModel(Overview, 'phProductDetail_Desciption', german, english);
  }

  /**
   * Evaluated once for each view model, which keeps the answer as a plain boolean even if the
   * webshop's mode changes later.
   */
  private isVoucherCharge(): boolean {
    return (
      this.webshop.getServiceMode() === WebShopMode.Webvoucher &&
      this.webshop.voucherServiceType === VoucherServiceType.Charge
    );
  }

  private async readProduct(location: number, id: number): Promise<ProductDataModel | undefined> {
    const reading = this.productService.GetProduct(location, this.webshop.sortiment, id);
    const product = await logFailure(this.log, readingTag, 'GetObjectsByFilter', reading);
    // A product marked as deleted counts as not there, so callers have a single case to handle.
    return product?.deleted ? undefined : product;
  }

  /** Waits only briefly for data that the page can do without. */
  private async optional<T>(step: string, reading: Promise<T>): Promise<T | undefined> {
    try {
      // The await is needed: returning the bare promise would let its rejection slip past the
      // catch. The reading is already running when it comes in, so a late answer is ignored, not
      // cancelled.
      return await within(patience, reading, 'no answer in time');
    } catch (error) {
      this.log.error('MenudetailService.mapToProductViewModel', `${step} try catch`, error);
      return undefined;
    }
  }
}

/**
 * One for each marked key, in German and in English; none without any. A guest with an allergy
 * relies on them, so a key counts in whichever text it stands.
 */
function paragraphs(english = '', german = ''): [german: string, english: string] | undefined {
  // The line break keeps a key at the end of the English text apart from the start of the German
  // one. The set keeps first appearances: '*Ag' with 'Milch *Ag, Ei *Ac' gives two keys, hence two
  // paragraphs in both languages.
  const keys = [...new Set(extractAdditivesAndAllergiesKeysFromText(`${english}\n${german}`))];
  const inLanguage = (locale: 'de' | 'en') =>
    getTranslationsFromAdditivesAndAllergiesKeys(keys, locale)
      .map((text) => `<p>${text}</p>`)
      .join('');
  // Undefined, unlike a pair of empty texts, lets the caller leave out the whole group.
  return keys.length ? [inLanguage('de'), inLanguage('en')] : undefined;
}
