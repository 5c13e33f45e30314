import { availability } from './availability.ts';
import { company } from './company.ts';
import { events } from './events.ts';
import { homeScreen } from './home.ts';
import { itemGroups } from './item-groups.ts';
import { kioskContent } from './kiosk.ts';
import { legalTexts } from './legal.ts';
import { locations, restaurants } from './locations.ts';
import { loyalty } from './loyalty.ts';
import { menuSettings } from './menu-settings.ts';
import { news } from './news.ts';
import { productDetails } from './product-details.ts';
import { products } from './products.ts';
import { recipeLinks } from './recipe-links.ts';
import { reservationSettings } from './reservation-settings.ts';
import { tags } from './tags.ts';
import { webshopSettings } from './webshop-settings.ts';

/** The records of one content type, as the backend keeps and sends them. */
export interface ContentSeed {
  /** The kinds with a name are no content types, but are kept like them. */
  type: number | 'product_details' | 'fixed_basket' | 'payment';
  /**
   * Location ("4711"), location and product range ("4711_A"), customer or device, token and hash
   * of a basket ("token/hash"), token of a payment.
   */
  key?: string;
  records: Record<string, unknown>[];
}

/** The demo company as shipped. Some records name pages of the platform, which is at `home`. */
export function demoCompany(home: string): ContentSeed[] {
  const everywhere = restaurants.map(({ id }) => id);
  return [
    ...company(home),
    ...legalTexts,
    ...homeScreen(home),
    locations(home),
    news(everywhere),
    events(everywhere),
    ...loyalty(everywhere),
    itemGroups,
    ...products(),
    productDetails,
    recipeLinks,
    tags,
    availability,
    menuSettings,
    reservationSettings,
    webshopSettings(),
    ...kioskContent(),
  ];
}
