/*
 * Keeps one table from content type to storage name and derives a list, a type and a lookup from
 * it. `satisfies` checks the entries without widening the keys, so NamedContentType follows the
 * table by itself when an entry is added or removed.
 */
import { ContentType } from './enumerations';

/**
 * Names a content type's data store, and its folder of pictures on phones. Pictures lie below the
 * stores, and also types without a store have them, so the names stand here and not in the rows.
 */
const storageNames = {
  [ContentType.News]: 'news',
  [ContentType.Coupon]: 'coupon',
  [ContentType.Event]: 'event',
  [ContentType.Aktion]: 'aktion',
  [ContentType.Location]: 'location',
  [ContentType.Menu]: 'menu',
  [ContentType.Bonussystem]: 'bonussystem',
  [ContentType.Reservation]: 'reservation',
  [ContentType.WebVoucher]: 'web_voucher',
  [ContentType.Impressum]: 'impressum',
  [ContentType.Term]: 'term',
  [ContentType.Home_Slider]: 'home_slider',
  [ContentType.Home_PrioTile]: 'home_prio_tile',
  [ContentType.Home_Tile]: 'home_tile',
  [ContentType.Settings]: 'settings',
  [ContentType.Navigation]: 'navigation',
  [ContentType.Item_Group]: 'item_group',
  [ContentType.sub_Product]: 'product',
  [ContentType.Inhouse_ServiceCalls]: 'servicecall',
  [ContentType.RecipeLinking]: 'recipe_linking',
  [ContentType.SOTStartpage]: 'sot_startpage',
  [ContentType.SOTAdvertisement]: 'sot_advertisement',
  [ContentType.SOTItemGroup]: 'sot_item_group',
  [ContentType.MenuSettings]: 'menu_settings',
  [ContentType.ReservationSettings]: 'reservation_settings',
  [ContentType.Like]: 'like',
  [ContentType.Rating]: 'rating',
  [ContentType.Feedback]: 'feedback',
  [ContentType.Local_ValueStorage]: 'local_value_storage',
  [ContentType.Server_ValueStorage]: 'server_value_storage',
  [ContentType.Bonusaction]: 'bonusaction',
  [ContentType.BonusactionBenefit]: 'bonusaction_benefit',
  [ContentType.OrderHistory]: 'order_history',
  [ContentType.BlackWhiteList]: 'black_white_list',
  [ContentType.BonusactionSettings]: 'bonusaction_settings',
  [ContentType.ExternalLinksSettings]: 'external_links_settings',
  [ContentType.WebshopSettings]: 'webshop_settings',
  [ContentType.ArticleAvailabililty]: 'article_availibilty',
  [ContentType.SOTLanguages]: 'sot_languages',
  [ContentType.SOTStyle]: 'sot_style',
  [ContentType.SOTSettings]: 'sot_settings',
  [ContentType.SOTRecommendationRules]: 'sot_recommendation_rules',
  [ContentType.ProductTag]: 'product_tag',
} satisfies Partial<Record<ContentType, string>>;

/** Only these can have a data store. */
export type NamedContentType = keyof typeof storageNames;

/**
 * Integer keys are listed in ascending order, wherever they stand in the table: news (0) comes
 * first and product_tag (1019) last.
 */
export const contentStorageNames: readonly string[] = Object.values(storageNames);

/**
 * A type known to be in the table gives a plain string, so the caller has no undefined to handle.
 * This overload must come first, as the wider one below would match these calls too.
 */
export function GetContentStorageName(type: NamedContentType): string;
/**
 * For a type known only at run time, such as one read from data.
 */
export function GetContentStorageName(type: ContentType): string | undefined;
export function GetContentStorageName(type: ContentType): string | undefined {
  // The cast admits types without an entry: News gives 'news', ExternalLink gives undefined.
  return (storageNames as Partial<Record<ContentType, string>>)[type];
}
