import { inject, Service } from '@angular/core';
import {
  catchError,
  distinctUntilChanged,
  EMPTY,
  from,
  map,
  merge,
  Observable,
  skip,
  startWith,
  switchMap,
} from 'rxjs';
import { ItemTagType } from '../../core/enumerations';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { CoreLogService } from '../../core/log/core-log.service';
import { logFailure } from '../../core/log/log-failure';
import { whileInSight } from '../../core/views/while-in-sight';
import type { ProductDataModel } from '../../store/models/product';
import { ScheduleContext } from '../../store/models/product-schedule';
import { WebshopService } from '../../webshop/order/webshop.service';
import type { FilterTagData } from '../tags/filter-tag-dialog.component';
import { ItemTagHelperService } from '../catalogue/item-tag-helper.service';
import type { ItemTagViewModel } from '../catalogue/item-tag-view-model';
import { isPriced } from '../catalogue/product-prices';
import { ProductViewModel } from '../catalogue/product-view-model';
import { ProductService } from '../catalogue/product.service';

const minute = 60_000;

/** Lists of products as the guest may order them now, unsorted. */
@Service()
export class MenuService {
  private readonly log = inject(CoreLogService);
  private readonly language = inject(CoreLanguageService);
  private readonly itemTagHelper = inject(ItemTagHelperService);
  private readonly productService = inject(ProductService);
  private readonly webshopService = inject(WebshopService);

  /** Once for each burst of changes at that location, and when hours of its products begin or end. */
  ObserveChanges(location: number): Observable<void> {
    const hoursChanges = whileInSight(minute).pipe(
      startWith(undefined),
      // A failure is no change, and the list is told of it by its own load.
      switchMap(() => from(this.scheduleResults(location)).pipe(catchError(() => EMPTY))),
      distinctUntilChanged(),
      skip(1),
      map(() => undefined),
    );
    return merge(
      this.productService.ProductChangesOf(location, this.webshopService.sortiment),
      hoursChanges,
    );
  }

  /** What guests can like and dislike about products; null while the shop does without. */
  async GetItemTags(): Promise<FilterTagData | null> {
    const { is_itemtag_enabled, itemtag_type: itemTagType = ItemTagType.Text } =
      await this.webshopService.getWebshopSettingsDataModel();
    const itemTags = is_itemtag_enabled ? await this.itemTagHelper.GetProductTags() : null;
    return itemTags && { itemTags, itemTagType };
  }

  /** Without those that their schedule hides. */
  GetProducts(
    location: number,
    groupIds: readonly number[],
    itemTags: readonly ItemTagViewModel[] | null = null,
    likedTagIds: readonly number[] = [],
  ): Promise<ProductViewModel[]> {
    return this.list(
      'GetProducts',
      location,
      (product, context) => product.inGroup(groupIds) && !product.isScheduledFor(context).hide,
      itemTags,
      likedTagIds,
    );
  }

  GetProductsByProductIds(
    location: number,
    ids: readonly number[],
    itemTags: readonly ItemTagViewModel[] | null = null,
    likedTagIds: readonly number[] = [],
  ): Promise<ProductViewModel[]> {
    return this.list(
      'GetProductsByProductIds',
      location,
      ({ id }) => ids.includes(id),
      itemTags,
      likedTagIds,
    );
  }

  private async list(
    operation: string,
    location: number,
    isWanted: (product: ProductDataModel, context: ScheduleContext) => boolean,
    itemTags: readonly ItemTagViewModel[] | null,
    likedTagIds: readonly number[],
  ): Promise<ProductViewModel[]> {
    const context = await this.scheduleContext(location);
    const products = await logFailure(
      this.log,
      `MenuService.${operation}`,
      'GetObjectsByFilter',
      this.productService.GetProductsByFilter(
        location,
        this.webshopService.sortiment,
        (product) => !product.deleted && product.saleable && isWanted(product, context),
      ),
    );
    return products
      .filter((product) => isPriced(this.webshopService.pricesOf(product)))
      .map((product) => new ProductViewModel(location, product, itemTags, likedTagIds, context));
  }

  private async scheduleContext(location: number): Promise<ScheduleContext> {
    const settings = await this.webshopService.getWebshopSettingsDataModel();
    return new ScheduleContext(new Date(), location, settings, this.language);
  }

  /**
   * What the schedules say about all products now, as one text to compare. The guest has not asked
   * for it, so nothing is said when the products are missing.
   */
  private async scheduleResults(location: number): Promise<string> {
    const context = await this.scheduleContext(location);
    const results: unknown[] = [];
    const store = this.productService.GetProductObsServ(location, this.webshopService.sortiment);
    await store.ContainsByFilter((product) => {
      const { active, hide, hint } = product.isScheduledFor(context);
      results.push(active, hide, hint);
      return false;
    });
    return results.join('|');
  }
}
