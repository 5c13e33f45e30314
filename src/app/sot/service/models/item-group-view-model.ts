/*
 * Builds the sections of the menu for one order type, with their products, recipe links and
 * recommendations. The constructors do the filtering by saleability, group and order type, and
 * leave out links and recommendation blocks that end up without products. Later changes go through
 * `withProducts`, which returns a copy and leaves the original alone. Labels and titles are read
 * at each access and so follow the current language.
 */
import { ContentType } from '../../../core/enumerations';
import { currentLocale } from '../../../core/language/current-locale';
import type { RecipeLinkingDataModel } from '../../../store/models/recipe-linking';
import type { SOTItemGroupDataModel, SOTRecommendationBlock } from '../../../store/models/sot';
import type { SOTProductViewModel } from './product-view-model';
import { SOTMenuEntry, SOTRecipeLinkingViewModel } from './recipe-linking-view-model';

export const bySortNo = (a: { sort_no: number }, b: { sort_no: number }) => a.sort_no - b.sort_no;

/**
 * Copies the own fields onto an object with the same prototype without running the constructor, so
 * nothing is filtered again and the getters still work. The copy is shallow: fields not named in
 * `changes` are shared with the original.
 */
function changedCopy<T extends object>(original: T, changes: Partial<T>): T {
  return Object.assign(Object.create(Object.getPrototypeOf(original)), original, changes);
}

/** What is offered after a product of a section went into the basket. */
export class SOTRecommendationViewModel {
  products: SOTProductViewModel[];

  constructor(
    readonly model: SOTRecommendationBlock,
    products: readonly SOTProductViewModel[],
  ) {
    if (!model?.active) {
      throw new Error('model is wrong');
    }
    // Taken out beforehand, because `model` in the callback below is the product's and hides the
    // block's.
    const groups = [model.article_group_id];
    this.products = products.filter(({ model }) => model.saleable && model.inGroup(groups));
  }

  get title(): string {
    return this.model.titles?.[currentLocale()] ?? '';
  }

  /**
   * Takes the given products as they are, without checking group or saleability.
   */
  withProducts(products: readonly SOTProductViewModel[]): SOTRecommendationViewModel {
    return changedCopy<SOTRecommendationViewModel>(this, { products: [...products] });
  }
}

/** A section of the menu for one order type. */
export class SOTItemGroupViewModel {
  readonly id: number;
  readonly sotProducts: SOTProductViewModel[];
  readonly sotRecipeLinkings: SOTRecipeLinkingViewModel[];
  products: SOTMenuEntry[];
  recommendations: SOTRecommendationViewModel[];

  constructor(
    readonly model: SOTItemGroupDataModel,
    orderType: 'in_house' | 'pickup',
    products: readonly SOTProductViewModel[],
    recipeLinkings: readonly RecipeLinkingDataModel[],
    hiddenProductIds: readonly number[],
  ) {
    if (!model?.active || model.deleted) {
      throw new Error('model is wrong');
    }
    this.id = model.id;
    const saleable = products.filter((product) => product.model.saleable);
    const hidden = new Set(hiddenProductIds);
    // Hidden products are left out of the section's own list. Links and recommendations below
    // start from `saleable`, which still contains them.
    this.sotProducts = saleable.filter(
      (product) =>
        product.model.inGroup(model.article_group_ids) && !hidden.has(product.product_id),
    );
    this.sotRecipeLinkings = recipeLinkings
      .filter((link) =>
        orderType === 'in_house' ? link.sot_ordertype_inhouse : link.sot_ordertype_takeaway,
      )
      .filter(({ groups }) =>
        groups?.some(
          ({ content_id, content_type }) =>
            content_id === model.id && content_type === ContentType.SOTItemGroup,
        ),
      )
      .map((link) => new SOTRecipeLinkingViewModel(link, saleable))
      .filter((link) => link.sotProducts.length);
    // The section's own products come first, then the recipe links.
    this.products = [...this.sotProducts, ...this.sotRecipeLinkings];
    // Inactive blocks must go before the mapping, as the constructor throws for them. Filtering
    // also makes a new array, so the sort leaves the model's list in its order.
    this.recommendations = (model.recommendations ?? [])
      .filter(({ active }) => active)
      .sort(bySortNo)
      .map((block) => new SOTRecommendationViewModel(block, saleable))
      .filter((block) => block.products.length);
  }

  get label(): string {
    return this.model.labels?.[currentLocale()] ?? '';
  }

  /**
   * Descriptions share the record with the labels under a prefixed key, such as `description_de`
   * for German.
   */
  get description(): string {
    return this.model.labels?.[`description_${currentLocale()}`] ?? '';
  }

  /** A copy whose lists, those of its blocks too, are the caller's own. */
  withProducts(products: readonly SOTMenuEntry[]): SOTItemGroupViewModel {
    return changedCopy<SOTItemGroupViewModel>(this, {
      products: [...products],
      recommendations: this.recommendations.map((block) => block.withProducts(block.products)),
    });
  }
}
