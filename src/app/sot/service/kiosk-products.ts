/*
 * Keeps the kiosk's catalogue: it downloads products, details and tags into local stores, and
 * builds from these one offer for eating in and one for pickup. Store changes only raise a flag;
 * the catalogue itself changes when a refresh reads the stores again and replaces the whole cache
 * in one step, so readers do not meet a half-built state. The start-up must set the content before
 * other methods run, since it decides which product ranges exist. Dishes that lack details are
 * retried separately, and a success raises the same flag.
 */
import { DestroyRef, inject, Service, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { DomSanitizer } from '@angular/platform-browser';
import { merge, Subject } from 'rxjs';
import { ContentType } from '../../core/enumerations';
import { currentLocale } from '../../core/language/current-locale';
import { CoreLogService } from '../../core/log/core-log.service';
import { CoreUtils } from '../../core/utilities/core-utils';
import { ProductDetailsHelperService } from '../../menu/catalogue/product-details-helper.service';
import { injectStores } from '../../store/inject-store';
import { ProductUsingType } from '../../store/models/product';
import { ProductObserverData } from '../../store/object-observer-data';
import { sortedProducts } from './catalogue-rules';
import { KioskOrder } from './kiosk-order';
import { InitialisationStatus, KioskTerminal } from './kiosk-terminal';
import { isInUse, LocationContent } from './location-content';
import { bySortNo, SOTItemGroupViewModel } from './models/item-group-view-model';
import { SOTProductMap, SOTProductViewModel } from './models/product-view-model';
import { SOTProductTagViewModel } from './models/tag-view-model';

/** So many details are read at once; the page gets a turn in between. */
const batchSize = 100;

/**
 * The products of one range, shared by both order types when they use the same range; sorting and
 * grouping come later, per offer.
 */
interface RangeProducts {
  products: readonly SOTProductViewModel[];
  byId: SOTProductMap;
}

/** What one order type offers. */
export interface Offer extends RangeProducts {
  groups: readonly SOTItemGroupViewModel[];
}

interface Caches {
  inHouse: Offer;
  pickup: Offer;
  /** By id, in their order. */
  tags: ReadonlyMap<number, SOTProductTagViewModel>;
}

/**
 * Stands in for an order type that is switched off, and for both until the first build.
 */
const nothing: Offer = { products: [], byId: new Map(), groups: [] };

/** Fetches the location's products and builds the catalogue of them, always as a whole. */
@Service()
export class KioskProducts {
  private readonly log = inject(CoreLogService);
  private readonly terminal = inject(KioskTerminal);
  private readonly order = inject(KioskOrder);
  private readonly details = inject(ProductDetailsHelperService);
  private readonly sanitizer = inject(DomSanitizer);
  private readonly destroyRef = inject(DestroyRef);
  private readonly stores = injectStores();

  /** Set by the start-up, before anything else here is used. */
  content!: LocationContent;
  readonly caches = signal<Caches>({ inHouse: nothing, pickup: nothing, tags: new Map() });

  private readonly isChanged = signal(false);
  private readonly flips = new Subject<void>();
  readonly evProductsChanged = this.flips.asObservable();

  /**
   * The locale the cached products were last sorted for.
   */
  private sortLanguage = '';
  /**
   * The rebuild in progress, if there is one; later callers join it.
   */
  private refreshing?: Promise<void>;
  /** The last download of the changed details has failed. */
  private areDetailsBehind = false;
  /** The product whose details have failed last. */
  private failedId?: number;

  /** The stores hold something newer than the catalogue. */
  get ProductsChanged(): boolean {
    return this.isChanged();
  }

  SetProductsChanged(isChanged: boolean): void {
    // Subscribers hear of flips, not of repeated changes: three store updates in a row emit once,
    // until a rebuild has lowered the flag. The signal is set first, so a subscriber reads the new
    // value.
    if (isChanged !== this.isChanged()) {
      this.isChanged.set(isChanged);
      this.flips.next();
    }
  }

  followStores(): void {
    const stores = [
      ...this.ranges.map((range) => this.storeOf(range)),
      this.stores(ContentType.ProductTag),
    ];
    // Needs content and location, as the stores are looked up here once. The explicit destroyRef
    // allows the call outside an injection context.
    merge(...stores.map(({ ObserveChanges }) => ObserveChanges))
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe(() => this.SetProductsChanged(true));
  }

  async syncProductDataFromServer(enoughSince?: number): Promise<void> {
    // A failed range or detail download rejects the whole call, though the other downloads run on.
    // Only the tags may fail unnoticed.
    await Promise.all([
      ...this.ranges.map((range) => this.storeOf(range).RefreshObjectsFromServer(enoughSince)),
      this.syncDetails(),
      // The menu can do without its tags.
      this.stores(ContentType.ProductTag)
        .RefreshObjectsFromServer(enoughSince)
        .catch(() => undefined),
    ]);
  }

  /** Dishes whose details did not arrive are not for sale, so these are asked for again soon. */
  async retryDetails(): Promise<void> {
    if (this.areDetailsBehind) {
      // The error can be dropped because syncDetails leaves its mark set, so the next call tries
      // the download again.
      await this.syncDetails().catch(() => undefined);
    }
    const { inHouse, pickup } = this.caches();
    // Both order types may offer the same product.
    const byId = new Map(
      [...inHouse.products, ...pickup.products]
        .filter(({ lacksDetails }) => lacksDetails)
        .map(({ model }) => [model.id, model]),
    );
    const lacking = [...byId.values()];
    // Starts behind the dish that failed last, so that one bad dish does not block the rest. With
    // 4, 7 and 9 lacking and 7 failed, the index is 1 + 1 = 2 and the order becomes 9, 4, 7. If
    // the failed id is no longer lacking, -1 + 1 = 0 starts at the front.
    const behind = lacking.findIndex(({ id }) => id === this.failedId) + 1;
    let haveChanged = false;
    for (const model of [...lacking.slice(behind), ...lacking.slice(0, behind)]) {
      // A backend that is down is asked only once, and next time for another dish.
      if ((await this.details.GetProductDetails(model, true)) === undefined) {
        this.failedId = model.id;
        break;
      }
      haveChanged = true;
    }
    // Also reached after a failure, since dishes before it may have received their details.
    if (haveChanged) {
      this.SetProductsChanged(true);
    }
  }

  async syncProductDataToCache(): Promise<void> {
    // Lowered before reading, so that a change arriving during the reads raises it again and is
    // not lost.
    this.SetProductsChanged(false);
    const { model } = this.content.settings;
    // Each range is read once, even if both order types offer it.
    const byRange = new Map<string, RangeProducts>();
    for (const range of this.ranges) {
      byRange.set(range, await this.readRange(range));
    }
    const tags = await this.readTags();
    const inHouse = model.allow_in_house
      ? this.offerOf(byRange.get(model.in_house_sortiment)!, 'in_house')
      : nothing;
    const pickup = model.allow_pickup
      ? this.offerOf(byRange.get(model.pickup_sortiment)!, 'pickup')
      : nothing;
    // An allowed order type without a single filled group counts as a failed build. The check
    // comes before the cache is set, so the old catalogue stays in place.
    if (model.allow_in_house && !inHouse.groups.length) {
      throw new Error('no in house item group');
    }
    if (model.allow_pickup && !pickup.groups.length) {
      throw new Error('no pickup item group');
    }
    this.sortLanguage = currentLocale();
    this.caches.set({ inHouse, pickup, tags });
  }

  /** After a failure the old catalogue stays, and the change is still to be taken over. */
  refreshProductData(): Promise<void> {
    // Calls during a rebuild share its promise and its outcome. It is cleared on success and
    // failure alike, so a failed rebuild does not block the next one.
    return (this.refreshing ??= this.rebuild().finally(() => (this.refreshing = undefined)));
  }

  /** Whether the order of the products had to follow the language. */
  ResortProducts(): boolean {
    if (
      !this.terminal.settings().isProductAlphabeticSort ||
      currentLocale() === this.sortLanguage
    ) {
      return false;
    }
    this.sortLanguage = currentLocale();
    // Works on the cached products without reading the stores. A switched-off order type has no
    // products, so its groups come out empty again.
    this.caches.update(({ inHouse, pickup, tags }) => ({
      inHouse: this.offerOf(inHouse, 'in_house'),
      pickup: this.offerOf(pickup, 'pickup'),
      tags,
    }));
    return true;
  }

  private async syncDetails(): Promise<void> {
    try {
      const { location } = this.terminal;
      const haveChanged = await this.details.GetAllProductDetails(location!, this.ranges);
      this.areDetailsBehind = false;
      // Details may come long after their products, which the catalogue has taken over by then.
      if (haveChanged) {
        this.SetProductsChanged(true);
      }
    } catch (error) {
      this.areDetailsBehind = true;
      // Passed on so that a full sync fails visibly; retryDetails swallows it.
      throw error;
    }
  }

  private async rebuild(): Promise<void> {
    const tag = 'SOTService.refreshProductData';
    // Remembered so that a failed rebuild can put it back. A status other than done is logged but
    // does not stop the rebuild.
    const status = this.terminal.status();
    if (status !== InitialisationStatus.done) {
      this.log.error(tag, 'initalisation_status is not done', status);
    }
    this.terminal.changeInitalisationStatus(InitialisationStatus.prepare_data);
    try {
      await this.syncProductDataToCache();
    } catch (error) {
      this.log.error(tag, 'syncProductDataToCache', error);
      // The build lowered the flag at its start; without raising it again the pending change would
      // be forgotten.
      this.SetProductsChanged(true);
      this.terminal.changeInitalisationStatus(status);
      throw error;
    }
    this.terminal.changeInitalisationStatus(InitialisationStatus.done);
  }

  /** The product ranges; only one when both order types use the same. */
  private get ranges(): string[] {
    const { allow_in_house, allow_pickup, in_house_sortiment, pickup_sortiment } =
      this.content.settings.model;
    // The set drops a repeated range but keeps the order, so the in-house range comes first if
    // eating in is allowed.
    return [
      ...new Set([
        ...(allow_in_house ? [in_house_sortiment] : []),
        ...(allow_pickup ? [pickup_sortiment] : []),
      ]),
    ];
  }

  private storeOf(range: string) {
    // Products are stored per location and range, so the location must be known by now.
    return this.stores(
      ContentType.sub_Product,
      new ProductObserverData(this.terminal.location!, range),
    );
  }

  private async readRange(range: string): Promise<RangeProducts> {
    const store = this.storeOf(range);
    const records = await store.GetObjectsByFilter(
      ({ deleted, usingtype, prices }) =>
        !deleted && Array.isArray(prices) && Math.abs(usingtype) !== ProductUsingType.Webvoucher,
    );
    const products: SOTProductViewModel[] = [];
    const byId = new Map<number, SOTProductViewModel>();
    // 250 records make batches of 100, 100 and 50; the last slice simply ends with the array.
    for (let start = 0; start < records.length; start += batchSize) {
      const batch = records.slice(start, start + batchSize);
      // The results keep the order of the batch, which is why details[index] below belongs to the
      // record at the same index.
      const details = await Promise.all(
        batch.map((record) => this.details.GetProductDetails(record, true)),
      );
      products.push(
        ...batch.map(
          (record, index) =>
            new SOTProductViewModel(record, details[index], range, byId, this.order),
        ),
      );
      await CoreUtils.wait(0);
    }
    // Filled in place, because the products already hold this very map.
    products.forEach((product) => byId.set(product.product_id, product));
    if (range !== this.ranges[0]) {
      await store.Release();
    }
    return { products, byId };
  }

  private offerOf(
    { products: unsorted, byId }: RangeProducts,
    orderType: 'in_house' | 'pickup',
  ): Offer {
    const { settings, itemGroups, recipeLinkings } = this.content;
    const products = sortedProducts(unsorted, settings.model.sort_type);
    // Collected over all recipe links, so a product hidden by any one of them is passed to every
    // group as hidden.
    const hiddenIds = recipeLinkings
      .flatMap((link) => link.products ?? [])
      .filter(({ hide }) => hide)
      .map(({ product_id }) => product_id);
    const groups = itemGroups
      .map(
        (group) => new SOTItemGroupViewModel(group, orderType, products, recipeLinkings, hiddenIds),
      )
      .filter((group) => group.products.length);
    return { products, byId, groups };
  }

  private async readTags(): Promise<Caches['tags']> {
    try {
      const records = await this.stores(ContentType.ProductTag).GetObjectsByFilter(isInUse);
      return new Map(
        records
          .sort(bySortNo)
          .map((tag) => [tag.id, new SOTProductTagViewModel(tag, this.sanitizer)]),
      );
    } catch {
      this.log.error(
        'SOTService.syncProductDataToCache',
        'get product tags catch',
        this.terminal.status(),
      );
      // An empty map lets the build go on, so a failure here costs the tags but not the catalogue.
      return new Map();
    }
  }
}
