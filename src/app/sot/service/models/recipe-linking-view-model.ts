/*
 * Builds one menu entry out of several products and mirrors members of a product, so that a list
 * can treat both alike. The constructor picks the linked products; availability and shown price
 * are worked out from them at each read, so they follow the order type and the stock. The schedule
 * is different: it is a stored result and changes only through `refreshSchadule`.
 */
import { ContentType } from '../../../core/enumerations';
import { localised } from '../../../core/language/current-locale';
import { ScheduleContext, ScheduleResult } from '../../../store/models/product-schedule';
import type { RecipeLinkingDataModel } from '../../../store/models/recipe-linking';
import { SOTRecipeLinkingDetailsViewModel } from './details-view-models';
import type { SOTProductExtraGroupViewModel } from './extra-view-models';
import { photoPathIfAny } from './media-view-models';
import type { SOTProductViewModel } from './product-view-model';

/** What a row of the menu shows; `is_recipe_linking` tells the two apart. */
export type SOTMenuEntry = SOTProductViewModel | SOTRecipeLinkingViewModel;

/** Several products under one entry. It never goes into a basket itself. */
export class SOTRecipeLinkingViewModel {
  readonly is_recipe_linking = true;
  /** Never that of a product. */
  readonly product_id = -this.model.id;
  readonly artikel_nr = this.model.item_number;
  /**
   * `Number` turns '12' into 12, and text that is no number into NaN instead of an error.
   */
  readonly free_item_nr = Number(this.model.free_item_number);
  readonly has_extras = true;
  readonly image_path = photoPathIfAny(ContentType.RecipeLinking, this.model.id, this.model);
  readonly has_image = !!this.image_path;
  readonly details = new SOTRecipeLinkingDetailsViewModel(this.model);
  readonly extraGroups: SOTProductExtraGroupViewModel[] = [];
  readonly bestPE = 0;
  /**
   * The fixed zeros only fill the members that a product has; the price for guests is
   * `show_price`.
   */
  readonly price = 0;
  readonly priceWithExtras = 0;
  readonly deposit = 0;
  readonly has_deposit = false;
  readonly depositWithExtras = 0;
  readonly has_depositWithExtras = false;
  readonly sotProducts: SOTProductViewModel[];
  readonly product_tag_ids: number[];
  schadule = new ScheduleResult();

  constructor(
    readonly model: RecipeLinkingDataModel,
    saleable: readonly SOTProductViewModel[],
  ) {
    // Without `products` the set is simply empty, and so is the entry.
    const linked = new Set(model.products?.map(({ product_id }) => product_id));
    // Filtering the given list keeps its order and drops links to products that are not in it.
    this.sotProducts = saleable.filter(({ product_id }) => linked.has(product_id));
    // Tags shared by several products count once: [1, 2] and [2, 3] give [1, 2, 3].
    this.product_tag_ids = [
      ...new Set(this.sotProducts.flatMap((product) => product.product_tag_ids)),
    ];
  }

  get linkedProducts(): readonly SOTProductViewModel[] {
    return this.sotProducts;
  }

  get label(): string {
    return localised(this.model.name_de, this.model.name_en);
  }

  get is_available(): boolean {
    return this.sotProducts.some((product) => product.is_available);
  }

  get show_price(): number {
    // The lowest price wins: 4.50 and 3.90 show 3.90. `Math.min` without arguments would give
    // Infinity, hence the 0 for an empty entry.
    const prices = this.sotProducts.map((product) => product.show_price);
    return prices.length ? Math.min(...prices) : 0;
  }

  /**
   * Prices belong to the single products, so callers have to check `is_recipe_linking` first.
   */
  getPrices(): never {
    throw new Error('getPrices not implementet yet');
  }

  getExtraPrices(_extraId: number): never {
    return this.getPrices();
  }

  refreshSchadule(context: ScheduleContext): void {
    // The products come first, since the entry's result is read from theirs.
    this.sotProducts.forEach((product) => product.refreshSchadule(context));
    const schedules = this.sotProducts.map((product) => product.schadule);
    // One product that is active or not hidden makes the first value true; the second needs all of
    // them hidden. With no products this gives false and true.
    this.schadule = new ScheduleResult(
      schedules.some(({ active, hide }) => active || !hide),
      schedules.every(({ hide }) => hide),
    );
  }
}
