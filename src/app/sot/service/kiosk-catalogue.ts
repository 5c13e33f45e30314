/*
 * Narrows the loaded products, tags and media to what suits the order type, tag filter, schedule,
 * language and basket. The data belongs to KioskProducts and the state of the order to KioskOrder;
 * each call reads both afresh, and only the ids of unknown tags are remembered here. offer() picks
 * the products of the current order type, and the menu and the recommendations start from it. Both
 * refresh a product's schedule before they read it, as the result is stored on the shared product.
 */
import { inject, Service } from '@angular/core';
import { Ordertype } from '../../core/enumerations';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { currentLocale } from '../../core/language/current-locale';
import { CoreLogService } from '../../core/log/core-log.service';
import { CoreUtils } from '../../core/utilities/core-utils';
import { ScheduleContext } from '../../store/models/product-schedule';
import type { SOTRecommendationRuleDataModel } from '../../store/models/sot';
import { isAdvertisedAt, recommendedIds } from './catalogue-rules';
import { KioskOrder } from './kiosk-order';
import { KioskProducts, Offer } from './kiosk-products';
import { KioskTerminal } from './kiosk-terminal';
import { bySortNo, SOTItemGroupViewModel } from './models/item-group-view-model';
import type { SOTAdvertisementViewModel, SOTStartpageViewModel } from './models/media-view-models';
import type { SOTProductViewModel } from './models/product-view-model';
import type { SOTMenuEntry } from './models/recipe-linking-view-model';
import type { SOTProductTagViewModel } from './models/tag-view-model';

/** What the kiosk offers this guest at this moment. */
@Service()
export class KioskCatalogue {
  private readonly log = inject(CoreLogService);
  private readonly language = inject(CoreLanguageService);
  private readonly terminal = inject(KioskTerminal);
  private readonly order = inject(KioskOrder);
  private readonly products = inject(KioskProducts);

  /** Every error line goes to the point of sale, so each is told once. */
  private readonly unknownTags = new Set<number>();

  GetStartpages(): SOTStartpageViewModel[] {
    return this.products.content.startpages;
  }

  GetAdvertisments(): SOTAdvertisementViewModel[] {
    const now = new Date();
    // A record without a list of languages is not shown in any language.
    return this.products.content.advertisements.filter(
      ({ model }) =>
        this.isForOrderType(model) &&
        model.languages?.includes(currentLocale()) &&
        isAdvertisedAt(model, now),
    );
  }

  GetRecommendationRules(): SOTRecommendationRuleDataModel[] {
    // Asking for the offer also logs an unknown order type, for which there are no rules.
    return this.offer('SOTService.GetItemGroups')
      ? this.products.content.rules.filter((rule) => this.isForOrderType(rule))
      : [];
  }

  /** In a new order each time. */
  GetRecommendations(): SOTProductViewModel[] {
    // The rules look at the product records in the basket, while the result is made of view
    // models. An id that the current offer does not have is dropped by the flatMap.
    const inBasket = this.order.basket.products.map((line) => line.model.model);
    const schedule = this.scheduleContext();
    const products = recommendedIds(this.GetRecommendationRules(), inBasket)
      .flatMap((id) => this.offer('SOTService.GetItemGroups')?.byId.get(id) ?? [])
      .filter((product) => {
        // Must come before schadule is read, or the answer would be as old as the last refresh.
        product.refreshSchadule(schedule);
        return product.is_available && product.schadule.active && this.matchesFilter(product);
      });
    return CoreUtils.shuffle(products);
  }

  /** Evaluates every schedule, so call it when a screen opens, not from a template. */
  GetItemGroups(): SOTItemGroupViewModel[] {
    // One context for the whole call, so that every entry is judged at the same time.
    const schedule = this.scheduleContext();
    const isShown = (entry: SOTMenuEntry) => {
      entry.refreshSchadule(schedule);
      // Only hidden entries are left out; unlike a recommendation, an entry need not be available
      // or active to be shown.
      return !entry.schadule.hide && this.matchesFilter(entry);
    };
    return (this.offer('SOTService.GetItemGroups')?.groups ?? [])
      .map((group) => {
        // A block may offer products that no section shows.
        group.recommendations.forEach(({ products }) =>
          products.forEach((product) => product.refreshSchadule(schedule)),
        );
        // The filtered list goes to withProducts(), so the cached group keeps its full list for
        // the next call. Groups left empty are removed afterwards.
        return group.withProducts(group.products.filter(isShown));
      })
      .filter((group) => group.products.length);
  }

  GetAllProducts(): SOTProductViewModel[] {
    const { inHouse, pickup } = this.products.caches();
    // A product object that both order types share is listed once, at its place among the pickup
    // products.
    return [...new Set([...pickup.products, ...inHouse.products])];
  }

  GetProductTags(): SOTProductTagViewModel[] {
    return [...this.products.caches().tags.values()];
  }

  GetProductTagsByIds(ids: readonly number[]): SOTProductTagViewModel[] {
    const { tags } = this.products.caches();
    for (const id of ids) {
      if (!tags.has(id) && !this.unknownTags.has(id)) {
        this.unknownTags.add(id);
        this.log.error('SOTService.GetProductTagsByIds', 'no product_tag found for id', id);
      }
    }
    // For the ids 1, 9 and 2 with 9 unknown, this gives tags 1 and 2 by their sort_no. flatMap()
    // makes a new array, so sorting leaves the caller's ids alone.
    return ids.flatMap((id) => tags.get(id) ?? []).sort(bySortNo);
  }

  /** The offer of the current order type. An unknown order type is logged under the tag. */
  offer(tag: string): Offer | undefined {
    const type = this.order.GetOrderType();
    const { inHouse, pickup } = this.products.caches();
    if (type === Ordertype.inHouse || type === Ordertype.pickup) {
      return type === Ordertype.inHouse ? inHouse : pickup;
    }
    this.log.error(tag, 'unknown ordertype', type);
    return undefined;
  }

  /**
   * Needs a terminal whose location is set, since the location is taken without a check.
   */
  scheduleContext(): ScheduleContext {
    const { webshopSettings } = this.products.content;
    return new ScheduleContext(new Date(), this.terminal.location!, webshopSettings, this.language);
  }

  private matchesFilter({ product_tag_ids }: SOTMenuEntry): boolean {
    // An entry must have every chosen tag. An empty filter lets everything through, as every() is
    // true for an empty list.
    return this.order.tagFilter().every((id) => product_tag_ids.includes(id));
  }

  private isForOrderType(record: {
    use_in_house_service: boolean;
    use_pickup_service: boolean;
  }): boolean {
    // An order type that is neither in house nor pickup gives false, whatever the record allows.
    const type = this.order.GetOrderType();
    return type === Ordertype.inHouse
      ? record.use_in_house_service
      : type === Ordertype.pickup && record.use_pickup_service;
  }
}
