/*
 * Prepares a product's details for display: defaults for missing figures, and texts in the current
 * language. The fixed figures are copied once when the object is created, whereas description,
 * nutrition and markings are getters, so they follow a change of language. Recipe links use the
 * same shape, built on an empty details model, and override what differs.
 */
import {
  currentLocale,
  localised,
  localisedUnlessBlank,
} from '../../../core/language/current-locale';
import { CoreUtils } from '../../../core/utilities/core-utils';
import {
  extractAdditivesAndAllergiesKeysFromText,
  getTranslationsFromAdditivesAndAllergiesKeys,
} from '../../../menu/catalogue/additives-and-allergies';
import { getNutritionsViewModel, NutritionViewModel } from '../../../menu/catalogue/nutrition';
import { ProductBaseUnit, ProductDetailsDataModel } from '../../../store/models/product';
import type { RecipeLinkingDataModel } from '../../../store/models/recipe-linking';

/** Every language but German reads the English tables. */
const isGerman = () => currentLocale() === 'de';

/** What only one of the texts names counts as well. */
function markedTexts(german: string, english: string): string[] {
  // The line break keeps the last word of one text apart from the first of the other. A key found
  // in both is listed once through the `Set` below.
  const keys = extractAdditivesAndAllergiesKeysFromText(`${german}\n${english}`);
  return getTranslationsFromAdditivesAndAllergiesKeys([...new Set(keys)], isGerman() ? 'de' : 'en');
}

export class SOTProductDetailsViewModel {
  /**
   * The type is written out because a readonly `false` would otherwise be inferred as the literal
   * type, and the subclass could not override it with true.
   */
  readonly is_recipe_linking: boolean = false;
  readonly co2 = this.model.co2 ?? 0;
  readonly item_Content = this.model.item_content ?? '';
  readonly alcohol_Content = this.model.item_alcohol ?? 0;
  readonly caffeine_Content = this.model.item_caffeine ?? 0;
  /**
   * Reads the two fields above, so it has to stay below them.
   */
  readonly hasContentLevel = this.alcohol_Content > 0 || this.caffeine_Content > 0;
  readonly item_Base_Unit = this.model.item_base_unit_id ?? ProductBaseUnit.NONE;
  readonly item_Base_Factor = this.model.item_base_factor ?? 0;
  readonly item_Base_Price = this.model.baseprice ?? 0;
  readonly item_Provider_Name = this.model.item_provider_name ?? '';
  readonly item_Provider_Addr = this.model.item_provider_addr ?? '';
  readonly hasProvider_Info = !!(this.item_Provider_Name || this.item_Provider_Addr);

  /** Decoding takes an element, and a menu reads a thousand descriptions. */
  private decoded?: { source: string; text: string };

  constructor(readonly model: ProductDetailsDataModel) {}

  get description(): string {
    const source = localisedUnlessBlank(this.model.details_de, this.model.details_en) ?? '';
    // The source text serves as the cache key, so a switch of language decodes again, while
    // repeated readings do not.
    if (this.decoded?.source !== source) {
      // HTML entities begin with an ampersand, so a text without one needs no decoding.
      const text = source.includes('&') ? CoreUtils.decodeHTMLEntities(source) : source;
      this.decoded = { source, text };
    }
    return this.decoded.text;
  }

  get nutritions(): NutritionViewModel {
    // Exactly one of the two flags is true, so one language is requested at a time.
    return getNutritionsViewModel(this.model, isGerman(), !isGerman());
  }

  get additives(): string[] {
    return markedTexts(this.model.additives_de, this.model.additives_en);
  }

  get allergens(): string[] {
    return markedTexts(this.model.allergens_de, this.model.allergens_en);
  }
}

/** A recipe link has a description and nothing else to tell. */
export class SOTRecipeLinkingDetailsViewModel extends SOTProductDetailsViewModel {
  override readonly is_recipe_linking = true;

  constructor(private readonly link: RecipeLinkingDataModel) {
    // The empty model lets the inherited fields fall back to their defaults.
    super(new ProductDetailsDataModel());
  }

  override get description(): string {
    return localised(this.link.details_de ?? '', this.link.details_en ?? '');
  }

  override get nutritions(): NutritionViewModel {
    return new NutritionViewModel();
  }
}
