/*
 * Loads the records of one location that a kiosk needs beside the products. The constructor opens
 * the stores, `refresh` asks the server for newer records, and `read` filters them, releases the
 * stores, checks the result and wraps part of it in view models. Because `read` ends with the
 * release, a refresh belongs before it. Records that are missing but indispensable end in an
 * `IncompleteContent`, which callers can tell apart from a failed store access by its class.
 */
import { ContentType } from '../../core/enumerations';
import { CoreUtils } from '../../core/utilities/core-utils';
import type { injectStores } from '../../store/inject-store';
import type { RecipeLinkingDataModel } from '../../store/models/recipe-linking';
import {
  SOTItemGroupDataModel,
  SOTRecommendationRuleDataModel,
  SOTSettingsKey,
} from '../../store/models/sot';
import { WebshopSettings, WebshopSettingsDMKey } from '../../store/models/webshop-settings';
import { LocationObserverData } from '../../store/object-observer-data';
import { bySortNo } from './models/item-group-view-model';
import { SOTAdvertisementViewModel, SOTStartpageViewModel } from './models/media-view-models';
import { SOTSettingsViewModel } from './models/settings-view-model';

/** What a location shows beside its products. It is read once, at the start. */
export interface LocationContent {
  settings: SOTSettingsViewModel;
  /** Needed for the product schedules. */
  webshopSettings: WebshopSettings;
  /**
   * Sorted by `sort_no` and not empty, since `read` throws without a start page.
   */
  startpages: SOTStartpageViewModel[];
  advertisements: SOTAdvertisementViewModel[];
  /**
   * Sorted by `sort_no` and not empty; each group names at least one article group.
   */
  itemGroups: SOTItemGroupDataModel[];
  recipeLinkings: RecipeLinkingDataModel[];
  rules: SOTRecommendationRuleDataModel[];
}

/** The location's data have arrived, but no kiosk can run on them. */
export class IncompleteContent extends Error {}

/**
 * A record can be deleted and still be marked active, so both flags count.
 */
export const isInUse = ({ active, deleted }: { active: boolean; deleted: boolean }) =>
  active && !deleted;

export class LocationContentStores {
  private readonly settings;
  private readonly recipeLinkings;
  private readonly startpages;
  private readonly advertisements;
  private readonly itemGroups;
  private readonly rules;
  private readonly webshopSettings;

  /**
   * The store factory is handed in rather than injected here. The webshop settings are the one
   * store opened without the location's key.
   */
  constructor(stores: ReturnType<typeof injectStores>, location: number) {
    const key = new LocationObserverData(location);
    this.settings = stores(ContentType.SOTSettings, key);
    this.recipeLinkings = stores(ContentType.RecipeLinking, key);
    this.startpages = stores(ContentType.SOTStartpage, key);
    this.advertisements = stores(ContentType.SOTAdvertisement, key);
    this.itemGroups = stores(ContentType.SOTItemGroup, key);
    this.rules = stores(ContentType.SOTRecommendationRules, key);
    this.webshopSettings = stores(ContentType.WebshopSettings);
  }

  /**
   * The stores refresh side by side, and the first failure rejects the whole call.
   */
  async refresh(enoughSince: number): Promise<void> {
    await Promise.all(this.all.map((store) => store.RefreshObjectsFromServer(enoughSince)));
  }

  /** Lets go of the stores afterwards. */
  async read(): Promise<LocationContent> {
    const settings = await this.settings.GetObject(SOTSettingsKey);
    const webshopSettings = await this.webshopSettings.GetObject(WebshopSettingsDMKey);
    const startpages = await this.startpages.GetObjectsByFilter(isInUse);
    const advertisements = await this.advertisements.GetObjectsByFilter(isInUse);
    // A missing id list compares as `undefined > 0`, which is false, so such a group is dropped
    // like one with an empty list.
    const itemGroups = await this.itemGroups.GetObjectsByFilter(
      (group) => isInUse(group) && group.article_group_ids?.length > 0,
    );
    const recipeLinkings = await this.recipeLinkings.GetObjectsByFilter(
      ({ deleted, use_sot }) => !deleted && use_sot,
    );
    const rules = await this.rules.GetObjectsByFilter(isInUse);
    // A store saves its first records in the next turn, unless it was released by then.
    await CoreUtils.wait(0);
    // The release comes before the checks below, so that incomplete content does not leave the
    // stores held.
    await Promise.all(this.all.map((store) => store.Release()));

    // The checks run in order and the first gap decides the message. Advertisements, recipe links
    // and rules are not checked, as they may be empty.
    if (!settings) {
      throw new IncompleteContent('no settings');
    }
    if (!settings.allow_in_house && !settings.allow_pickup) {
      throw new IncompleteContent('no ordertype (in_house/takeaway)');
    }
    if (!startpages.length) {
      throw new IncompleteContent('no startpage');
    }
    if (!itemGroups.length) {
      throw new IncompleteContent('no item group');
    }
    if (!webshopSettings) {
      throw new IncompleteContent('no webshop settings');
    }
    return {
      settings: new SOTSettingsViewModel(settings),
      webshopSettings,
      startpages: startpages.sort(bySortNo).map((page) => new SOTStartpageViewModel(page)),
      advertisements: advertisements
        .sort(bySortNo)
        .map((record) => new SOTAdvertisementViewModel(record)),
      itemGroups: itemGroups.sort(bySortNo),
      recipeLinkings,
      rules,
    };
  }

  /**
   * Both `refresh` and the release in `read` go through this list. A store added to the class has
   * to be added here too, or it would be neither refreshed nor released.
   */
  private get all() {
    const { settings, recipeLinkings, startpages, advertisements, itemGroups, rules } = this;
    return [
      settings,
      recipeLinkings,
      startpages,
      advertisements,
      itemGroups,
      rules,
      this.webshopSettings,
    ];
  }
}
