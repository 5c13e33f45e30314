/*
 * Turns the tab-separated nutrition text of a product into titled values for the guest. The texts
 * are split once, for the languages asked for, while the getters choose between the two results on
 * each read, so a language switch shows without building the model again.
 */
import { currentLocale } from '../../core/language/current-locale';
import type { ProductDetailsDataModel } from '../../store/models/product';
import nutrients from './nutrients.json';

/** German names, exactly as the point of sale writes them, to English ones. */
const NutritionsMapDeToEn = new Map(Object.entries(nutrients));

export interface NutritionItemViewModel {
  title: string;
  value?: string;
}

/** What 100 g hold, in the languages that were asked for. */
export class NutritionViewModel {
  headerDE = '';
  headerEN = '';
  nutritionItemViewModelsDE: NutritionItemViewModel[] = [];
  nutritionItemViewModelsEN: NutritionItemViewModel[] = [];

  /**
   * A locale other than "de" gets English. The header stays empty when that language was not asked
   * for.
   */
  get header(): string {
    return currentLocale() === 'de' ? this.headerDE : this.headerEN;
  }

  get nutritionItemViewModels(): NutritionItemViewModel[] {
    return currentLocale() === 'de'
      ? this.nutritionItemViewModelsDE
      : this.nutritionItemViewModelsEN;
  }
}

/**
 * "Natrium\t1 g" becomes title "Natrium" and value "1 g". Missing or empty text gives no items,
 * where splitting it would give one with an empty title.
 */
function readLines(text: string | undefined): NutritionItemViewModel[] {
  return text
    ? text.split('\n').map((line) => {
        const [title, value] = line.split('\t');
        return { title, value };
      })
    : [];
}

/**
 * The lookup is exact, so a title that differs in a single character is logged and shown
 * untranslated.
 */
function inEnglish(title: string): string {
  const english = NutritionsMapDeToEn.get(title);
  if (english === undefined) {
    console.error(`getNutritionsViewModel: Couldn't find Translation for: ${title}`);
  }
  return english ?? title;
}

export function getNutritionsViewModel(
  details: ProductDetailsDataModel,
  german: boolean,
  english: boolean,
): NutritionViewModel {
  const nutrition = new NutritionViewModel();
  if (german) {
    nutrition.headerDE = details.nutrition_title_de;
    nutrition.nutritionItemViewModelsDE = readLines(details.nutrition_values_de);
  }
  if (english) {
    nutrition.headerEN = 'Nutritional value per 100g';
    // The titles in the English text are looked up as German names too; the values stay as they
    // are.
    nutrition.nutritionItemViewModelsEN = readLines(details.nutrition_values_en).map(
      ({ title, value }) => ({ title: inEnglish(title), value }),
    );
  }
  return nutrition;
}
