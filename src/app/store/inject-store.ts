/*
 * Gives components and services typed access to the stores of the registry. A map from content
 * type to record class exists for the compiler alone: it turns the type passed in into the record
 * type of the store that comes back. One function looks a store up at once, the other returns a
 * lookup for later use, and the first is built on the second. The model imports are for types
 * only, so this module does not load the models.
 */
import { inject } from '@angular/core';
import type { ContentType } from '../core/enumerations';
import type { DataModelBase, ValueStorageModel } from './data-model-base';
import type * as Models from './models';
import type * as Kiosk from './models/sot';
import { ObjObsInjectHelper } from './obj-obs-inject-helper';
import type { ObjectObserver } from './object-observer';
import type { ObjectObserverData } from './object-observer-data';
import { ObjectObserverRegistry } from './object-observer-registry';

/**
 * A new content type needs a line here as well as its row in the content table, and both should
 * name the same class, because nothing compares them at run time. `ContentType.News`, for example,
 * yields a store of `NewsDataModel`. A type without a line still compiles, but its records are
 * then known only as `DataModelBase`.
 */
interface ContentModels {
  [ContentType.ArticleAvailabililty]: Models.ArticleAvailabilityDataModel;
  [ContentType.Bonusaction]: Models.BonusactionDataModel;
  [ContentType.BonusactionBenefit]: Models.BonusactionBenefitDataModel;
  [ContentType.BonusactionSettings]: Models.BonusactionSettingsDataModel;
  [ContentType.Coupon]: Models.CouponDataModel;
  [ContentType.BlackWhiteList]: Models.BlackWhiteListDeviceDataModel;
  [ContentType.Event]: Models.EventDataModel;
  [ContentType.Home_Slider]: Models.HomeSliderDataModel;
  [ContentType.Home_PrioTile]: Models.HomePrioTileDataModel;
  [ContentType.Home_Tile]: Models.HomeTileDataModel;
  [ContentType.Item_Group]: Models.ItemGroupDataModel;
  [ContentType.Like]: Models.LikeDataModel;
  [ContentType.Rating]: Models.RatingDataModel;
  [ContentType.Location]: Models.LocationDataModel;
  [ContentType.MenuSettings]: Models.MenuSettingsDataModel;
  [ContentType.Navigation]: Models.NavigationDataModel;
  [ContentType.News]: Models.NewsDataModel;
  [ContentType.OrderHistory]: Models.OrderHistoryDataModel;
  [ContentType.ProductTag]: Models.ProductTagDataModel;
  [ContentType.sub_Product]: Models.ProductDataModel;
  [ContentType.RecipeLinking]: Models.RecipeLinkingDataModel;
  [ContentType.Inhouse_ServiceCalls]: Models.ServiceCallDataModel;
  [ContentType.Settings]: Models.SettingsDataModel;
  [ContentType.ReservationSettings]: Models.ReservationSettingsDataModel;
  [ContentType.SOTLanguages]: Kiosk.SOTLanguagesDataModel;
  [ContentType.SOTSettings]: Kiosk.SOTSettingsDataModel;
  [ContentType.SOTStyle]: Kiosk.SOTStyleDataModel;
  [ContentType.SOTItemGroup]: Kiosk.SOTItemGroupDataModel;
  [ContentType.SOTRecommendationRules]: Kiosk.SOTRecommendationRuleDataModel;
  [ContentType.SOTStartpage]: Kiosk.SOTStartpageDataModel;
  [ContentType.SOTAdvertisement]: Kiosk.SOTAdvertisementDataModel;
  [ContentType.Term]: Models.TermDataModel;
  [ContentType.Impressum]: Models.ImpressumDataModel;
  [ContentType.ExternalLinksSettings]: Models.ExternalLinksSettingsDataModel;
  [ContentType.WebshopSettings]: Models.WebshopSettings;
  [ContentType.Local_ValueStorage]: ValueStorageModel;
}

/** The class of a content type's records. */
export type ModelOf<Type extends ContentType> = Type extends keyof ContentModels
  ? ContentModels[Type]
  : DataModelBase;

/** Finds a store whose type or key is known only later, such as the products of a location. */
export function injectStores() {
  // `inject` works only in an injection context, such as a field initialiser or a constructor. The
  // returned function keeps the helper and can therefore be called at any time afterwards, for
  // instance once the location is known.
  const helper = inject(ObjObsInjectHelper);
  return <Type extends ContentType>(type: Type, key?: ObjectObserverData) =>
    ObjectObserverRegistry.GetObjectObserverByInjectionHelper<ModelOf<Type>>(type, helper, key);
}

/**
 * For a store whose type and key are known when the caller is created. The lookup happens at once,
 * so this too must be called in an injection context, and a key that changes later has no effect
 * on the store returned.
 */
export function injectStore<Type extends ContentType>(
  type: Type,
  key?: ObjectObserverData,
): ObjectObserver<ModelOf<Type>> {
  return injectStores()(type, key);
}
