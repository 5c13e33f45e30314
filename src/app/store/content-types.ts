import { ContentType, ProductType } from '../core/enumerations';

const storageNames: Partial<Record<ContentType, string>> = {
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
};

/** Base name of the store's file or database entry; none for types without a store. */
export function GetContentStorageName(type: ContentType): string | undefined {
  return storageNames[type];
}

/** These stores belong to the signed-in customer. */
export const UserBoundContentTypes: readonly ContentType[] = [
  ContentType.Like,
  ContentType.Rating,
  ContentType.OrderHistory,
];

const syncedContentTypes: readonly ContentType[] = [
  ContentType.Impressum,
  ContentType.Term,
  ContentType.Navigation,
  ContentType.Item_Group,
  ContentType.Home_Slider,
  ContentType.Home_Tile,
  ContentType.Home_PrioTile,
  ContentType.Location,
  ContentType.News,
  ContentType.Coupon,
  ContentType.Event,
  ContentType.BonusactionSettings,
  ContentType.Bonusaction,
  ContentType.BonusactionBenefit,
  ContentType.Settings,
  ContentType.MenuSettings,
  ContentType.WebshopSettings,
  ContentType.ReservationSettings,
  ContentType.Inhouse_ServiceCalls,
  ContentType.BlackWhiteList,
  ContentType.ExternalLinksSettings,
  ContentType.RecipeLinking,
];

export class ContentTypeHelper {
  /** What the complete synchronisation refreshes. */
  static autoSyncAllowedContentTypes(productType: ProductType, reduce: boolean): ContentType[] {
    if (productType === ProductType.sot) {
      return reduce ? [] : [ContentType.ArticleAvailabililty];
    }
    return reduce
      ? [...syncedContentTypes]
      : [...syncedContentTypes, ContentType.ArticleAvailabililty, ...UserBoundContentTypes];
  }

  static deleteLocalStoragedDataAllowedContentTypes(productType: ProductType): ContentType[] {
    return productType === ProductType.sot ? [] : [...UserBoundContentTypes];
  }
}
