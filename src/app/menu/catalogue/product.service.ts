import { inject, Service, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import {
  auditTime,
  concatMap,
  filter,
  ignoreElements,
  map,
  merge,
  Observable,
  startWith,
  Subject,
  Subscription,
  tap,
} from 'rxjs';
import { ContentType } from '../../core/enumerations';
import { CoreLogService } from '../../core/log/core-log.service';
import { whileInSight } from '../../core/views/while-in-sight';
import type { ArticleAvailabilityDataModel } from '../../store/models/article-availability';
import { MenuSettingsDataModel, MenuSettingsDMKey } from '../../store/models/menu-settings';
import type { ProductDataModel } from '../../store/models/product';
import { WebshopSettings, WebshopSettingsDMKey } from '../../store/models/webshop-settings';
import type { ObjectObserver } from '../../store/object-observer';
import { ProductObserverData } from '../../store/object-observer-data';
import { ObjectObserverRegistry } from '../../store/object-observer-registry';
import { readStock, Stock } from './stock';
import { injectStore, injectStores } from '../../store/inject-store';
import { productFeatures } from '../../core/product-features';

/** In milliseconds. Prices and stock change while the app stays open. */
const refreshInterval = 300_000;
/** A request leaves a little after its interval has begun. */
const leeway = 5000;
/** Changes come in bursts; the list is redrawn once, this many milliseconds after the first. */
const changesSettleAfter = 200;

interface OpenStore {
  location: number;
  store: ObjectObserver<ProductDataModel>;
  changes: Subscription;
  /** Records by their number at the point of sale, until the store changes. */
  idsByPosId?: Map<number, number[]>;
}

/** The products of each location and range, and what the locations have left of them. */
@Service()
export class ProductService {
  private readonly log = inject(CoreLogService);
  private readonly stores = injectStores();
  private readonly menuSettingsStore = injectStore(ContentType.MenuSettings);

  private readonly openStores = new Map<string, OpenStore>();
  /** The key of the store that changed; undefined when stores were dropped. */
  private readonly productChanges = new Subject<string | undefined>();
  private readonly menuSettingsChanged = new Subject<void>();
  /** By location. */
  private readonly stocks = signal<ReadonlyMap<number, Stock>>(new Map());

  /** The settings that the open stores were opened under. */
  private ordertypes?: string;
  private locations: readonly number[] = [];

  /** Emits when any product of any location changes. */
  readonly ProductChanges = this.productChanges.pipe(map(() => undefined));
  /** The menu's settings or the web shop's. */
  readonly MenuSettingsChangedChanges = this.menuSettingsChanged.asObservable();

  constructor() {
    // The kiosk looks after its products itself.
    if (!productFeatures().kiosk) {
      this.followSettings();
      this.followStock();
    }
  }

  GetProductObsServ(location: number, range: string): ObjectObserver<ProductDataModel> {
    return this.open(location, range).store;
  }

  GetProductLastSyncAt(location: number, range: string): Promise<Date> {
    return this.GetProductObsServ(location, range).GetLastSyncAt();
  }

  GetProduct(location: number, range: string, id: number): Promise<ProductDataModel | undefined> {
    return this.GetProductObsServ(location, range).GetObject(id);
  }

  GetProductsByFilter(
    location: number,
    range: string,
    matches: (product: ProductDataModel) => boolean,
  ): Promise<ProductDataModel[]> {
    return this.GetProductObsServ(location, range).GetObjectsByFilter(matches);
  }

  /** Visits all products in place, without copying; the visitor must not change them. */
  async VisitProducts(
    location: number,
    range: string,
    visit: (product: ProductDataModel) => void,
  ): Promise<void> {
    await this.GetProductObsServ(location, range).GetObjectsByFilter((product) => {
      visit(product);
      return false;
    });
  }

  /** The point of sale's number may stand for several products. */
  async GetProductsByPosId(
    location: number,
    range: string,
    posId: number,
  ): Promise<ProductDataModel[]> {
    const open = this.open(location, range);
    if (!open.idsByPosId) {
      const index = new Map<number, number[]>();
      await this.VisitProducts(location, range, ({ id, product_id }) =>
        index.set(product_id, [...(index.get(product_id) ?? []), id]),
      );
      open.idsByPosId = index;
    }
    const ids = open.idsByPosId.get(posId) ?? [];
    const products = await Promise.all(ids.map((id) => open.store.GetObject(id)));
    return products.filter((product) => product !== undefined);
  }

  RefreshLocationProductData(location: number, range: string): Promise<void> {
    return this.GetProductObsServ(location, range).RefreshObjectsFromServer();
  }

  /** For whoever shows the products of one location and range. Meanwhile they are kept up to date. */
  ProductChangesOf(location: number, range: string): Observable<void> {
    const shown = new ProductObserverData(location, range).GetKey();
    const changes = this.productChanges.pipe(
      filter((changed) => changed === undefined || changed === shown),
      auditTime(changesSettleAfter),
      map(() => undefined),
    );
    const refreshes = whileInSight(refreshInterval).pipe(
      startWith(undefined),
      tap(() => this.refresh(this.GetProductObsServ(location, range))),
      ignoreElements(),
    );
    return merge(changes, refreshes);
  }

  GetMenuSettings(): Promise<MenuSettingsDataModel | undefined> {
    return this.menuSettingsStore.GetObject(MenuSettingsDMKey);
  }

  /** -1: plenty, or unknown. */
  getProductAvailabilityCount(location: number, posId: number): number {
    return this.stocks().get(location)?.counts.get(posId) ?? -1;
  }

  isProductAvailabilityBlacklisted(location: number, posId: number): boolean {
    return this.stocks().get(location)?.blacklist.has(posId) ?? false;
  }

  private open(location: number, range: string): OpenStore {
    const data = new ProductObserverData(location, range);
    const key = data.GetKey();
    const known = this.openStores.get(key);
    if (known) {
      return known;
    }
    const store = this.stores(ContentType.sub_Product, data);
    const changes = store.ObserveChanges.subscribe(() => {
      open.idsByPosId = undefined;
      this.productChanges.next(key);
    });
    const open: OpenStore = { location, store, changes };
    this.openStores.set(key, open);
    return open;
  }

  private followSettings(): void {
    const webshopSettingsStore = this.stores(ContentType.WebshopSettings);
    merge(this.menuSettingsStore.ObserveChanges, webshopSettingsStore.ObserveChanges)
      .pipe(
        startWith(undefined),
        concatMap(() => this.takeSettings(webshopSettingsStore)),
        takeUntilDestroyed(),
      )
      .subscribe();
  }

  /** Drops the stores of locations that left the menu, and all when the ranges may have changed. */
  private async takeSettings(webshopSettingsStore: ObjectObserver<WebshopSettings>): Promise<void> {
    let isChanged = true;
    try {
      const [menuSettings, webshopSettings] = await Promise.all([
        this.GetMenuSettings(),
        webshopSettingsStore.GetObject(WebshopSettingsDMKey),
      ]);
      const locations = menuSettings?.locations ?? [];
      const ordertypes = JSON.stringify(webshopSettings?.ordertypes ?? []);
      const hasOtherRanges = this.ordertypes !== undefined && this.ordertypes !== ordertypes;
      const hasLeft = (location: number) =>
        this.locations.includes(location) && !locations.includes(location);
      isChanged = this.drop(({ location }) => hasOtherRanges || hasLeft(location));
      this.ordertypes = ordertypes;
      this.locations = locations;
    } catch (error) {
      this.log.error('ProductService.takeSettings', 'GetObject', error);
    }
    this.menuSettingsChanged.next();
    if (isChanged) {
      this.productChanges.next(undefined);
    }
  }

  private drop(isOutdated: (open: OpenStore) => boolean): boolean {
    const outdated = [...this.openStores].filter(([, open]) => isOutdated(open));
    for (const [key, { store, changes }] of outdated) {
      changes.unsubscribe();
      void ObjectObserverRegistry.ReleaseObjectObserverByObserver(store);
      this.openStores.delete(key);
    }
    return outdated.length > 0;
  }

  private followStock(): void {
    const store = this.stores(ContentType.ArticleAvailabililty);
    store.ObserveChanges.pipe(
      startWith(undefined),
      concatMap(() => this.takeStock(store)),
      takeUntilDestroyed(),
    ).subscribe();
    whileInSight(refreshInterval)
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.refresh(store));
  }

  /** Without an answer the device's copy stays, and the next interval tries again. */
  private refresh(store: Pick<ObjectObserver, 'RefreshObjectsFromServer'>): void {
    const enoughSince = Date.now() - refreshInterval + leeway;
    store.RefreshObjectsFromServer(enoughSince).catch(() => undefined);
  }

  private async takeStock(store: ObjectObserver<ArticleAvailabilityDataModel>): Promise<void> {
    const tag = 'ProductService.takeStock';
    try {
      const records = await store.GetAllObjects();
      const reject = () => this.log.error(tag, 'aaIDs and aaCounts should be the same length');
      this.stocks.set(
        new Map(records.map((record) => [record.location, readStock(record, reject)])),
      );
    } catch (error) {
      this.log.error(tag, 'GetAllObjects', error);
    }
  }
}
