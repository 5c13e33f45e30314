/*
 * Reads the item groups of the menu and works out which of them have something to show at a
 * location. Group records come from the store and become view models, while products come from
 * ProductService and are judged by a ScheduleContext. GetItemGroupsWithProducts joins the two
 * sides: it collects the group numbers of products that are shown and priced, then keeps the item
 * groups whose item_mappings contain one of those numbers. Nothing is cached here, so each call
 * reads again.
 */
import { inject, Service } from '@angular/core';
import { ContentType } from '../../core/enumerations';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { CoreLogService } from '../../core/log/core-log.service';
import { logFailure } from '../../core/log/log-failure';
import { photoPath } from '../../core/pictures/image-path';
import {
  ItemGroupDataModel,
  ItemGroupMenuViewModel,
  ItemGroupViewModel,
} from '../../store/models/item-group';
import type { ProductDataModel } from '../../store/models/product';
import { ScheduleContext } from '../../store/models/product-schedule';
import { UserHelperService } from '../../store/user/user-helper.service';
import { WebshopService } from '../../webshop/order/webshop.service';
import { isPriced } from '../catalogue/product-prices';
import { ProductService } from '../catalogue/product.service';
import { injectStore } from '../../store/inject-store';

/** The parts of the menu. */
@Service()
export class MenugroupService {
  private readonly log = inject(CoreLogService);
  private readonly language = inject(CoreLanguageService);
  private readonly productService = inject(ProductService);
  private readonly userHelper = inject(UserHelperService);
  private readonly webshopService = inject(WebshopService);
  private readonly store = injectStore(ContentType.Item_Group);

  readonly ObserveChanges = this.store.ObserveChanges;

  /** All that are released, unsorted; null when there is none. */
  async GetItemGroup(): Promise<ItemGroupViewModel[] | null> {
    // A test user also gets groups that are not public, but deleted or unreleased ones stay hidden
    // from test users too.
    const records = await logFailure(
      this.log,
      'MenugroupService.GetItemGroup',
      'GetObjectsByFilter',
      this.store.GetObjectsByFilter(
        (group) => !group.deleted && group.release && (group.public || this.userHelper.IsTestUser),
      ),
    );
    // An empty result turns into null, so callers must handle null and need not expect an empty
    // list.
    return records.length ? records.map(toViewModel) : null;
  }

  GetItemMenuGroup(): Promise<ItemGroupMenuViewModel[] | null> {
    return this.GetItemGroup();
  }

  /** Copies of all that the guest may see at the location. */
  GetItemGroupProducts(location: number, context: ScheduleContext): Promise<ProductDataModel[]> {
    // The caller's context fixes the moment at which schedules are judged. Products without a
    // price are included here, whereas productGroupsAt leaves them out.
    return logFailure(
      this.log,
      'MenugroupService.GetItemGroupProducts',
      'GetObjectsByFilter',
      this.productService.GetProductsByFilter(location, this.webshopService.sortiment, (product) =>
        isShown(product, context),
      ),
    );
  }

  /** Those that hold something the guest may see at the location now, in their order. */
  async GetItemGroupsWithProducts(location: number | null): Promise<ItemGroupViewModel[]> {
    // Both null and 0 count as no location, and nothing is read for them.
    if (!location) {
      return [];
    }
    // Neither load needs the other's result, so they run side by side; if one rejects, the whole
    // call rejects.
    const [groups, present] = await Promise.all([
      this.GetItemGroup(),
      this.productGroupsAt(location),
    ]);
    // One shared number is enough: a group with item_mappings [3, 12] stays when a single product
    // carries 12 in one of its three group fields. Sorting in place is harmless because filter has
    // already made a new array.
    return (groups ?? [])
      .filter(({ item_mappings }) => item_mappings.some((group) => present.has(group)))
      .sort((a, b) => a.sort_nr - b.sort_nr);
  }

  /** By the numbers of the point of sale, which the item groups are made of. */
  private async productGroupsAt(location: number): Promise<Set<number>> {
    const settings = await this.webshopService.getWebshopSettingsDataModel();
    // One context serves the whole visit, so all products are judged at the same moment.
    const context = new ScheduleContext(new Date(), location, settings, this.language);
    const groups = new Set<number>();
    await logFailure(
      this.log,
      'MenugroupService.GetItemGroupsWithProducts',
      'VisitProducts',
      this.productService.VisitProducts(location, this.webshopService.sortiment, (product) => {
        if (isShown(product, context) && isPriced(this.webshopService.pricesOf(product))) {
          // A product counts for three group numbers at once, so an item group may be mapped to
          // any of them. The set swallows repeats from products of the same group.
          groups.add(product.hgr_grp_id_item);
          groups.add(product.wgr_grp_id_item);
          groups.add(product.ugr_grp_id_item);
        }
      }),
    );
    return groups;
  }
}

function isShown(product: ProductDataModel, context: ScheduleContext): boolean {
  return !product.deleted && product.saleable && !product.isScheduledFor(context).hide;
}

function toViewModel(record: ItemGroupDataModel): ItemGroupViewModel {
  // Only the fields named here reach the view model; a new field of the record has to be added in
  // both lists.
  const { id, sort_nr, use_label, label_de, label_en, item_mappings } = record;
  return Object.assign(new ItemGroupViewModel(), {
    id,
    sort_nr,
    use_label,
    label_de,
    label_en,
    item_mappings,
    imagePhoto: photoPath(ContentType.Item_Group, id, record),
  });
}
