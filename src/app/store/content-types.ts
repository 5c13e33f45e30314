import { ContentType, ProductType } from '../core/enumerations';

export { GetContentStorageName } from '../core/content-storage-names';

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
