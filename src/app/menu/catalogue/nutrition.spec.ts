/*
 * Checks that one set of details yields both languages, and that the header and items follow the
 * guest's locale when they are read, so a switch needs no rebuilding.
 */
import { switchLocale } from '../../core/language/current-locale';
import { ProductDetailsDataModel } from '../../store/models/product';
import { getNutritionsViewModel } from './nutrition';

it('shows what 100 g hold in the language of the guest', () => {
  // The English pass logs each title that it can't translate, as it does for plain "Natrium"
  // below.
  vi.spyOn(console, 'error').mockReturnValue();
  // The last line has no tab, so its value is undefined and not an empty string.
  const lines = 'Natrium (Na)\t0,4 g\nNatrium\t1 g\nZinK (Zn)';
  const nutrition = getNutritionsViewModel(
    Object.assign(new ProductDetailsDataModel(), {
      nutrition_title_de: 'Nährwerte pro 100 g',
      nutrition_values_de: lines,
      nutrition_values_en: lines,
    }),
    true,
    true,
  );
  expect(nutrition.header).toBe('Nährwerte pro 100 g');
  expect(nutrition.nutritionItemViewModels[0]).toEqual({ title: 'Natrium (Na)', value: '0,4 g' });
  switchLocale('en');
  expect(nutrition.header).toBe('Nutritional value per 100g');
  expect(nutrition.nutritionItemViewModels).toEqual([
    { title: 'Sodium (Na)', value: '0,4 g' },
    { title: 'Natrium', value: '1 g' },
    { title: 'Zinc (Zn)', value: undefined },
  ]);
});

it('has nothing to show for a product without values', () => {
  const nutrition = getNutritionsViewModel(new ProductDetailsDataModel(), true, false);
  expect(nutrition.nutritionItemViewModels).toEqual([]);
});
