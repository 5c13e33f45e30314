import { AppEnvironmentConfig } from '../../settings/app-environment-config';
import {
  contentStorageNames,
  GetContentStorageName,
  NamedContentType,
} from '../core/content-storage-names';
import { ContentType } from '../core/enumerations';
import type { ComEnvironment } from '../core/environment/com-environment';
import type { CoreCOMService } from '../core/environment/core-com.service';
import { EnvDir } from '../core/files/env-dir';
import { productFeatures } from '../core/product-features';

/** The stored data that a new format invalidates, in the order in which it is deleted. */
interface FormatChange {
  values?: readonly string[];
  productDetails?: boolean;
  stores?: readonly NamedContentType[];
  /** The product lists of all locations. */
  productLists?: 'everywhere' | 'phones';
}

const basketValues = ['WebshopBasket', 'WebshopBasketTime', 'WebshopLastOrderInfo'];
const newShopSettings: FormatChange = {
  values: basketValues,
  stores: [ContentType.WebshopSettings],
};

/** By the version that brought the change. */
const formatChanges: Record<number, FormatChange> = {
  1: {
    values: ['quendoUserData', 'BonuspointsDataModel', ...basketValues],
    productDetails: true,
    stores: [
      ContentType.sub_Product,
      ContentType.Item_Group,
      ContentType.Location,
      ContentType.Menu,
      ContentType.MenuSettings,
      ContentType.WebshopSettings,
      ContentType.ArticleAvailabililty,
    ],
  },
  2: newShopSettings,
  3: { productDetails: true, productLists: 'everywhere' },
  4: newShopSettings,
  5: {
    values: ['quendoUserData'],
    stores: [ContentType.WebshopSettings, ContentType.BonusactionBenefit, ContentType.Bonusaction],
    productLists: 'everywhere',
  },
  6: { stores: [ContentType.Bonusaction] },
  7: { productLists: 'phones' },
  8: newShopSettings,
  9: newShopSettings,
};

const hive = 0;
const versionKey = 'storeVersion';
const productName = GetContentStorageName(ContentType.sub_Product);

export class StoreMigration {
  /**
   * Brings what an earlier build stored up to this build's format. It has to run before anything
   * reads a store and before the first sign-in is stored. A newer format is left alone: it fails.
   */
  static async Update({ environment }: CoreCOMService): Promise<void> {
    const { valueStorage } = environment;
    const { storeVersion } = AppEnvironmentConfig;
    let version = await valueStorage.get<number>(hive, versionKey);
    if (version === undefined) {
      // Builds without version left a sign-in behind.
      version = (await valueStorage.get(hive, 'quendoAuthData')) ? 0 : storeVersion;
      await valueStorage.set(hive, versionKey, version);
    }
    while (version < storeVersion) {
      version++;
      await apply(formatChanges[version], environment);
      await valueStorage.set(hive, versionKey, version);
    }
    if (version !== storeVersion) {
      throw new Error(`The storage version ${version} is not ${storeVersion}.`);
    }
  }

  /** Deletes what a kiosk holds of the location that it leaves. */
  static async CleanUpDataOfSOT({ environment }: CoreCOMService, location: number): Promise<void> {
    if (!productFeatures().kiosk) {
      throw new Error('The producttype is not SOT.');
    }
    if (environment.client.isMobile) {
      throw new Error('The SOT is not running on mobile device.');
    }
    // Only the stores of a location have its number in their names.
    for (const storageName of contentStorageNames) {
      const name = `${storageName}_${location}`;
      await environment.indexedDB.delete(name);
      await environment.indexedDB.deleteRange(`${name}_`, `${name}_~`);
    }
    await environment.indexedDB.deleteStartWith(productName);
  }
}

async function apply(change: FormatChange, environment: ComEnvironment): Promise<void> {
  const { client, fileSystem, indexedDB, valueStorage } = environment;
  for (const key of change.values ?? []) {
    await valueStorage.remove(hive, key);
  }
  if (change.productDetails) {
    await (client.isMobile
      ? fileSystem.removeAllSubDirectories(EnvDir.data, `store/${productName}`)
      : indexedDB.deleteStartWith(productName));
  }
  for (const type of change.stores ?? []) {
    const name = GetContentStorageName(type);
    await (client.isMobile
      ? fileSystem.removeFile(EnvDir.data, 'store', `${name}.json`)
      : indexedDB.delete(name));
  }
  if (change.productLists && client.isMobile) {
    const lists = new RegExp(`^${productName}_\\d+_\\w+\\.json$`);
    await fileSystem.removeFilesByFilter(EnvDir.data, 'store', lists);
  } else if (change.productLists === 'everywhere') {
    // Another store's name begins with the same word.
    await indexedDB.deleteRange(`${productName}_0`, `${productName}_9~`);
  }
}
