/*
 * Checks which stored data survives a change of the storage version and a kiosk's change of
 * location. The tests fill a simulated device with empty documents, run the migration or the
 * cleanup, and compare the names that are left. Small values such as the version and the basket
 * live in a map that replaces the value storage.
 */
import { AppEnvironmentConfig } from '../../settings/app-environment-config';
import { StoreDevice } from '../../testing/store-device';
import { ProductType } from '../core/enumerations';
import type { CoreCOMService } from '../core/environment/core-com.service';
import { StoreMigration } from './store-migration';

let device: StoreDevice;
let values: Map<string, unknown>;
let holder: CoreCOMService;
/**
 * The configuration is shared by all tests, so the product type that the kiosk test changes is put
 * back after each one.
 */
const { producttype } = AppEnvironmentConfig;

beforeEach(() => {
  device = new StoreDevice();
  values = new Map();
  holder = device.helper.coreCOMService;
  Object.assign(holder.environment, {
    valueStorage: {
      get: async (_: number, key: string) => values.get(key),
      set: async (_: number, key: string, value: unknown) => void values.set(key, value),
      remove: async (_: number, key: string) => void values.delete(key),
    },
  });
});

afterEach(() => {
  AppEnvironmentConfig.producttype = producttype;
});

/**
 * The last two are product lists of locations. They have to be told apart from the plain product
 * store and from the details in product/17, which other steps delete.
 */
const stores = [
  'news',
  'bonusaction',
  'webshop_settings',
  'product',
  'product/17',
  'product_4711_A',
  'product_104711_B2',
];
const fill = (name: (store: string) => string) =>
  stores.forEach((store) => device.documents.set(name(store), '{}'));

// From version 4, steps 5 to 8 run: step 5 drops the bonus, shop and list stores, but product
// details go only in steps 1 and 3 and therefore stay.
it.each([
  ['first start', undefined, undefined, stores],
  ['from before versions were kept', undefined, {}, ['news']],
  ['up to date', 8, {}, stores],
  ['interrupted after the fourth step', 4, {}, ['news', 'product', 'product/17']],
  [
    'product lists, which only phones drop',
    6,
    {},
    stores.filter((name) => name !== 'webshop_settings'),
  ],
])('in browsers, %s', async (_, version, quendoAuthData, left) => {
  if (version) {
    values.set('storeVersion', version);
  }
  values.set('quendoAuthData', quendoAuthData);
  values.set('WebshopBasket', []);
  fill((store) => store);
  await StoreMigration.Update(holder);
  expect([...device.documents.keys()]).toEqual(left);
  expect(values.get('storeVersion')).toBe(8);
  // This compares identity, not content: only the cases that run no step use the stores array
  // itself. The others all reach step 8, which removes the basket.
  expect(values.has('WebshopBasket')).toBe(left === stores);
});

// Version 0 is stored here, so it counts as known and no sign-in is needed. From 6, step 7 drops
// the product lists, which browsers keep.
it.each([
  [0, ['news']],
  [6, ['news', 'bonusaction', 'product', 'product/17']],
])('on phones, from version %i', async (version, left) => {
  device.client.isMobile = true;
  values.set('storeVersion', version);
  fill((store) => `data/store/${store}.json`);
  await StoreMigration.Update(holder);
  expect([...device.documents.keys()]).toEqual(left.map((store) => `data/store/${store}.json`));
});

it('leaves the stores of a newer build alone and says so', async () => {
  values.set('storeVersion', 9);
  fill((store) => store);
  await expect(StoreMigration.Update(holder)).rejects.toThrow('The storage version 9 is not 8.');
  expect(device.documents.size).toBe(stores.length);
});

it('clears a kiosk of the location that it leaves and of no other', async () => {
  await expect(StoreMigration.CleanUpDataOfSOT(holder, 123)).rejects.toThrow();
  AppEnvironmentConfig.producttype = ProductType.sot;
  const others = [
    'sot_settings_1234',
    'product_1234_A',
    'recipe_linking_12',
    'local_value_storage',
  ];
  // The names in others look similar on purpose: 1234 begins with 123, yet its stores must stay.
  // The details in product/7 name no location and go all the same.
  const own = [
    'sot_settings_123',
    'sot_languages_123',
    'product_123_A',
    'product_123_B',
    'product/7',
  ];
  [...own, ...others].forEach((name) => device.documents.set(name, '{}'));
  await StoreMigration.CleanUpDataOfSOT(holder, 123);
  expect([...device.documents.keys()]).toEqual(others);
});
