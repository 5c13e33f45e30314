/*
 * Shows the products of one item group at a time and lets the guest change groups by tab or swipe.
 * The route gives the location, the groups and the first active group; load() fetches the products
 * of all groups together with the tags, and computed values narrow them down to the current group,
 * sort them, page them and split off the disliked ones. Changing the group therefore needs no new
 * load. A new load happens when the location, the menu, the tags or the connection change, and a
 * failed one leaves the former menu standing.
 */
import { Location } from '@angular/common';
import { Component, computed, inject, linkedSignal, OnInit } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { filter, merge, startWith, Subject, switchMap } from 'rxjs';
import { ItemTagStatus, ItemTagType, WebShopMode } from '../../core/enumerations';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { InlineSVGDirective } from '../../core/icons/inline-svg.directive';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { CoreLogService } from '../../core/log/core-log.service';
import { injectGradualCount } from '../../core/views/gradual-count';
import { KeptByDirective } from '../../core/views/kept-by.directive';
import { PagingHelper } from '../../core/views/paging';
import { SwipeDirective } from '../../core/views/swipe.directive';
import { ViewType, ViewTypeService } from '../../core/views/view-type.service';
import { EmptyPageComponent } from '../../core/widgets/empty-page.component';
import { SubheaderComponent } from '../../shell/page/subheader.component';
import { PlavoService } from '../../shell/product/plavo.service';
import { RouterHelperService } from '../../shell/routing/router-helper.service';
import { ScrollHelper } from '../../shell/routing/scroll-helper';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';
import type { ItemGroupMenuViewModel } from '../../store/models/item-group';
import { ProductUsingType } from '../../store/models/product';
import { WebshopService } from '../../webshop/order/webshop.service';
import { ArticleCardComponent, ArticleCardOptions } from '../card/article-card.component';
import { BasketButtonComponent } from './basket-button.component';
import type { FilterTagData } from '../tags/filter-tag-dialog.component';
import { HeaderTabsComponent } from './header-tabs.component';
import { ItemTagButtonComponent } from '../tags/item-tag-button.component';
import { MenuService } from './menu.service';
import { productOrder } from '../catalogue/product-order';
import type { ProductViewModel } from '../catalogue/product-view-model';
import { injectResolvedData } from '../../shell/routing/route-data';
import { injectPaging } from '../../shell/routing/inject-paging';

interface Menu {
  /** Of all item groups. */
  products: ProductViewModel[];
  tags: FilterTagData | null;
}

/**
 * Used to estimate how many cards can fill the window at most, together with the lowest height of
 * a card.
 */
const mostColumns = 3;
/** In pixels, with the gap below it. */
const lowestCard = 109;

/**
 * One disliked tag is enough, whatever the guest thinks of the others.
 */
const isDisliked = ({ itemTags }: ProductViewModel) =>
  itemTags.some(({ itemTagStatus }) => itemTagStatus === ItemTagStatus.dislike);

/** The products of the chosen location, one item group at a time. */
@Component({
  selector: 'qd-menu',
  imports: [
    ArticleCardComponent,
    BasketButtonComponent,
    EmptyPageComponent,
    HeaderTabsComponent,
    InlineSVGDirective,
    ItemTagButtonComponent,
    KeptByDirective,
    LangKeyDirective,
    SubheaderComponent,
    SwipeDirective,
  ],
  host: { '[class.qd-is-plavo]': 'isPlavo' },
  templateUrl: './menu.component.html',
  styleUrl: './menu.component.scss',
})
export class MenuComponent implements OnInit {
  private readonly events = inject(CoreCOMService).environment.events;
  private readonly location = inject(Location);
  private readonly log = inject(CoreLogService);
  private readonly menuService = inject(MenuService);
  private readonly route = inject(ActivatedRoute);
  private readonly routerHelper = inject(RouterHelperService);
  private readonly scrollHelper = inject(ScrollHelper);
  private readonly snackBar = inject(SnackBarService);
  private readonly viewType = inject(ViewTypeService);
  private readonly webshop = inject(WebshopService);

  protected readonly isPlavo = inject(PlavoService).isActive;
  protected readonly ghosts = Array.from({ length: 9 });

  private readonly routeData = injectResolvedData();
  private readonly routeParameters = toSignal(this.route.paramMap, { requireSync: true });
  protected readonly itemGroups = computed<ItemGroupMenuViewModel[]>(
    () => this.routeData().itemGroups ?? [],
  );
  protected readonly itemGroupLabels = computed(() => this.itemGroups().map(({ label }) => label));
  /**
   * Follows the route but can be set by hand in between; the next change of the parameter takes
   * over again. A parameter that is no number becomes NaN, which equals no id, so the first group
   * is shown.
   */
  protected readonly activeItemGroupId = linkedSignal(() =>
    Number(this.routeParameters().get('activeItemGroupId')),
  );
  /** An unknown group gives way to the first one. */
  protected readonly currentItemGroupIndex = computed(() =>
    Math.max(
      this.itemGroups().findIndex(({ id }) => id === this.activeItemGroupId()),
      0,
    ),
  );

  protected readonly ArticleCardConfig = computed<ArticleCardOptions>(() => ({
    allowAddingToBasket: this.webshop.getServiceMode() !== WebShopMode.Viewing,
  }));

  /**
   * Has to be declared before menu, which subscribes while the fields are being set and merges
   * this subject right away. An emission loads the products anew with the tags as they are then.
   */
  protected readonly tagsChanged = new Subject<void>();
  /** Unset until it is there for the first time. */
  protected readonly menu = toSignal(
    this.route.data.pipe(
      switchMap(({ locationId }) =>
        merge(
          this.menuService.ObserveChanges(locationId),
          this.events.online,
          this.tagsChanged,
        ).pipe(
          startWith(undefined),
          switchMap(() => this.load(locationId)),
        ),
      ),
      filter((menu) => menu !== undefined),
    ),
  );

  protected readonly itemTagType = computed(
    () => this.menu()?.tags?.itemTagType ?? ItemTagType.Text,
  );

  /** Of the shown group, in the order in which they are listed. */
  private readonly products = computed(() => {
    // Until the first load has finished, the list is empty.
    const products = this.menu()?.products ?? [];
    // Undefined when the route brought no groups; the empty mappings below stand in for it.
    const group = this.itemGroups()[this.currentItemGroupIndex()];
    const { sortType } = this.routeData().menuSettingData;
    // The filter makes a new array, so sorting in place leaves the loaded menu untouched.
    return products
      .filter(({ model }) => model.inGroup(group?.item_mappings ?? []))
      .sort(new PagingHelper().fieldSorter(productOrder(sortType)));
  });
  protected readonly shownProducts = injectPaging(this.products, {
    tab: this.currentItemGroupIndex,
  }).shown;
  /**
   * This list and the disliked one split the shown products between them without overlap, each
   * keeping the order.
   */
  private readonly productList = computed(() =>
    this.shownProducts().filter((product) => !isDisliked(product)),
  );
  protected readonly dislikeProductList = computed(() => this.shownProducts().filter(isDisliked));

  private readonly drawnCount = injectGradualCount({
    // Enough for the densest layout: a window 900 high holds 9 rows of 109 pixels, rounded up,
    // which makes 27 cards in three columns.
    first: () => mostColumns * Math.ceil(window.innerHeight / lowestCard),
    total: () => this.shownProducts().length,
    tab: this.currentItemGroupIndex,
  });
  /** Cards that are not drawn yet have their places kept. */
  protected readonly drawnLists = computed(() => {
    // Liked products come first and use up the count, and the disliked ones get what remains. With
    // a count of 27, 10 liked products leave 17 for the others, while 40 leave none, as the
    // difference is kept from turning negative.
    const [liked, disliked] = [this.productList(), this.dislikeProductList()];
    const split = (list: ProductViewModel[], count: number) => ({
      products: list.slice(0, count),
      places: list.slice(count),
    });
    const count = this.drawnCount();
    return [split(liked, count), split(disliked, Math.max(count - liked.length, 0))];
  });

  ngOnInit(): void {
    // A group handed over by the screen before goes ahead of the one in the address.
    const handedOver = this.routerHelper.getRouteTargetData('activeItemGroupId');
    if (handedOver) {
      this.activeItemGroupId.set(handedOver);
    }
    // The webshop is told the active group here and at each later change, so it has to be set
    // along with the signal.
    this.webshop.activeItemGroupId = this.activeItemGroupId();
    // Without groups there is nothing to show, so the guest goes back to where they came from or
    // to /menugroup.
    if (!this.itemGroups().length) {
      this.navigateBack();
    }
  }

  protected itemGroupChange(index: number): void {
    const group = this.itemGroups()[index];
    // Covers an index past either end as well as the tab that is open already, which would
    // otherwise scroll to the top for nothing.
    if (!group || index === this.currentItemGroupIndex()) {
      return;
    }
    this.activeItemGroupId.set(group.id);
    this.webshop.activeItemGroupId = group.id;
    // Changes the address without a navigation: the router's parameters stay, so the signal set
    // above is not overwritten and nothing is loaded. The state of the history entry is passed on,
    // as replacing it would drop it.
    this.location.replaceState(`/menu/${group.id}`, '', this.location.getState());
    this.scrollHelper.ScrollElementToTop(0);
  }

  protected swipeRightHandler(): void {
    const index = this.currentItemGroupIndex();
    if (index > 0) {
      // Swiping right goes to the group before. At the first one it leaves the screen, but just in
      // a small view; elsewhere it does nothing.
      this.itemGroupChange(index - 1);
    } else if (this.viewType.viewType === ViewType.Small) {
      this.navigateBack();
    }
  }

  protected navigateBack(): void {
    this.routerHelper.navigateBackOr('/menugroup');
  }

  /** Nothing when it fails: what the guest sees stays. */
  private async load(location: number): Promise<Menu | undefined> {
    try {
      // Awaited before the products, since the tags and the liked ids taken from them go into that
      // request.
      const tags = await this.menuService.GetItemTags();
      // Without tags the whole chain gives undefined, not an empty list.
      const likedTagIds = tags?.itemTags
        .filter(({ itemTagStatus }) => itemTagStatus === ItemTagStatus.like)
        .map(({ id }) => id);
      // Asks for the mappings of all groups at once, which is what lets a change of tab work on
      // products already loaded.
      const products = await this.menuService.GetProducts(
        location,
        this.itemGroups().flatMap(({ item_mappings }) => item_mappings),
        tags?.itemTags,
        likedTagIds,
      );
      const sellsVouchers = this.webshop.getServiceMode() === WebShopMode.Webvoucher;
      // Compares two truths: in voucher mode just the vouchers remain, and in any other mode just
      // the products that are none.
      const isSold = ({ model }: ProductViewModel) =>
        (model.usingtype === ProductUsingType.Webvoucher) === sellsVouchers;
      return { products: products.filter(isSold), tags };
    } catch (error) {
      this.log.error('MenuComponent.reloadDataAndRender', 'GetProducts', error);
      this.snackBar.showFailure();
      // Dropped by the filter in menu, which keeps both the last value and the stream; an error
      // passed on would end the updates.
      return undefined;
    }
  }
}
