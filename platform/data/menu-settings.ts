/*
 * Seeds one settings record, id 0, that switches the menu options on for every restaurant listed
 * in locations.ts; the ids are collected on import.
 */
import type { ContentSeed } from './index.ts';
import { restaurants } from './locations.ts';

export const menuSettings: ContentSeed = {
  type: 1000,
  records: [
    {
      id: 0,
      locations: restaurants.map(({ id }) => id),
      sort_type: 1,
      use_eCommerce: true,
      use_app_description: true,
      use_co2: true,
      use_additives: true,
      use_allergens: true,
      use_nutrition_values: true,
    },
  ],
};
