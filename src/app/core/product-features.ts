import { AppEnvironmentConfig } from '../../settings/app-environment-config';
import { ProductType } from './enumerations';

/** What a product can do. Code asks for one of these, not for the product's type. */
export interface ProductFeatures {
  /** Stands unattended at one location: own texts, own catalogue, no customer, no error dialog. */
  readonly kiosk: boolean;
  /** The digital menu's title and layout. */
  readonly menuEdition: boolean;
  /** Which content the navigation offers. */
  readonly content: 'all' | 'menuAndLocations' | 'menu';
  readonly pushHub: boolean;
  /** App links arrive through the device bridge, not in the page's address. */
  readonly appLinks: boolean;
  /** Registers the background script that receives web push. */
  readonly webPush: boolean;
  /** Fetches the products of all locations behind the home screen. */
  readonly preloadsProducts: boolean;
}

const app: ProductFeatures = {
  kiosk: false,
  menuEdition: false,
  content: 'all',
  pushHub: true,
  appLinks: true,
  webPush: false,
  preloadsProducts: false,
};

const inBrowser = { ...app, appLinks: false };

const features: Record<ProductType, ProductFeatures> = {
  [ProductType.app]: app,
  [ProductType.webshop]: {
    ...inBrowser,
    content: 'menuAndLocations',
    webPush: true,
    preloadsProducts: true,
  },
  [ProductType.plavo]: {
    ...inBrowser,
    menuEdition: true,
    content: 'menu',
    pushHub: false,
    preloadsProducts: true,
  },
  [ProductType.sot]: { ...inBrowser, kiosk: true, pushHub: false },
};

export function productFeatures(): ProductFeatures {
  return features[AppEnvironmentConfig.producttype];
}

/** Products that share an address use the type to keep their stored data apart. */
export function productType(): ProductType {
  return AppEnvironmentConfig.producttype;
}
