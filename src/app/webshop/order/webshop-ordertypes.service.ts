/*
 * Combines the shop settings, the menu settings and the locations into the list of order types.
 * The list is composed at the first subscription and again whenever one of the three stores
 * reports a change, and a newer run replaces one still in progress. Later subscribers share the
 * latest result, from which the lookups by id and the supported types are derived.
 */
import { inject, Service } from '@angular/core';
import { first, map, merge, Observable, shareReplay, startWith, switchMap } from 'rxjs';
import { ContentType, Ordertype, WebShopMode } from '../../core/enumerations';
import { CoreLogService } from '../../core/log/core-log.service';
import { MenuSettingsDMKey } from '../../store/models/menu-settings';
import { definitionOf } from '../../store/models/ordertype-definitions';
import { WebshopSettingsDMKey } from '../../store/models/webshop-settings';
import { OrdertypeViewModel } from '../rules/ordertype-view-model';
import { injectStores } from '../../store/inject-store';

/** Which order types the shop offers, and where. */
@Service()
export class WebshopOrdertypesService {
  private readonly log = inject(CoreLogService);
  private readonly stores = injectStores();
  private readonly settings = this.stores(ContentType.WebshopSettings);
  private readonly menuSettings = this.stores(ContentType.MenuSettings);
  private readonly locations = this.stores(ContentType.Location);

  /** In the settings' order. A new subscriber gets the latest list. */
  readonly ordertypes$: Observable<OrdertypeViewModel[]> = merge(
    this.settings.ObserveChanges,
    this.menuSettings.ObserveChanges,
    this.locations.ObserveChanges,
  ).pipe(
    startWith(undefined),
    switchMap(() => this.compose()),
    shareReplay(1),
  );

  /**
   * Types that are in the settings but not supported stay in the full list and are left out only
   * here.
   */
  readonly supportedOrdertypes$ = this.ordertypes$.pipe(
    map((ordertypes) => ordertypes.filter(({ supported }) => supported)),
  );

  /** One answer, as soon as the order types are known; none for a type that the shop has not. */
  getOrdertypeByID(id: Ordertype | WebShopMode): Observable<OrdertypeViewModel | undefined> {
    // Completes after one list, whereas getOrdertypeByID$ goes on with each new one.
    return this.getOrdertypeByID$(id).pipe(first());
  }

  getOrdertypeByID$(id: Ordertype | WebShopMode): Observable<OrdertypeViewModel | undefined> {
    return this.ordertypes$.pipe(
      map((ordertypes) => ordertypes.find((ordertype) => ordertype.id === id)),
    );
  }

  /** Always gives a list, even when the locations cannot be read. */
  private async compose(): Promise<OrdertypeViewModel[]> {
    // The reads run side by side, and attempt turns a failed one into undefined. One unreadable
    // store thus doesn't cost the results of the others.
    const [settings, menuSettings, locations] = await Promise.all([
      this.attempt('WebshopSettings', this.settings.GetObject(WebshopSettingsDMKey)),
      this.attempt('MenuSettings', this.menuSettings.GetObject(MenuSettingsDMKey)),
      this.attempt('Location', this.locations.GetAllObjects()),
    ]);
    // Without menu settings the set is empty, so no location is offering. The order types are
    // still listed, with empty location lists.
    const inMenu = new Set(menuSettings?.locations);
    const offering =
      locations?.filter(({ tes_cus_nr, isOffered }) => isOffered && inMenu.has(tes_cus_nr)) ?? [];
    return (settings?.ordertypes ?? []).flatMap((ordertype) => {
      const definition = definitionOf(ordertype.id);
      const locationIds = offering
        .filter((location) => location.offersService(Number(ordertype.id)))
        .map(({ tes_cus_nr }) => tes_cus_nr);
      // An order type without a definition yields an empty array, which flatMap drops from the
      // list.
      return definition
        ? [new OrdertypeViewModel(ordertype, definition, locationIds, this.log)]
        : [];
    });
  }

  /**
   * Must not reject: an error would end the shared stream, and later changes in the stores would
   * no longer reach its subscribers.
   */
  private async attempt<T>(store: string, read: Promise<T>): Promise<T | undefined> {
    try {
      return await read;
    } catch (error) {
      this.log.error('WebshopOrdertypesService.compose', store, error);
      return undefined;
    }
  }
}
