/*
 * Lists the item groups that hold products at the location of the route, and leads on to a group's
 * products or back to the step before. Groups are loaded at once and again whenever the menu, the
 * groups or the connection report a change; the result passes through paging to the list and its
 * tab labels. Tags are loaded separately, so that neither waits for the other. Swipes move a
 * highlighted index over the shown groups and turn into going back at the first one.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Router, RouterLink } from '@angular/router';
import { filter, merge, startWith, switchMap } from 'rxjs';
import { WebShopMode } from '../../core/enumerations';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { InlineSVGDirective } from '../../core/icons/inline-svg.directive';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { CoreLogService } from '../../core/log/core-log.service';
import { CoreImageDirective } from '../../core/pictures/core-image.directive';
import { SwipeDirective } from '../../core/views/swipe.directive';
import { ViewType, ViewTypeService } from '../../core/views/view-type.service';
import { injectLazy } from '../../core/utilities/inject-lazy';
import type { MenuSettingData } from '../../shell/guards/resolvers';
import { EmptyPageComponent } from '../../core/widgets/empty-page.component';
import { SubheaderComponent } from '../../shell/page/subheader.component';
import { injectSwipeBack } from '../../shell/routing/inject-swipe-back';
import { RouterHelperService } from '../../shell/routing/router-helper.service';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';
import type { ItemGroupViewModel } from '../../store/models/item-group';
import { WebshopService } from '../../webshop/order/webshop.service';
import { BasketButtonComponent } from './basket-button.component';
import type { FilterTagData } from '../tags/filter-tag-dialog.component';
import { HeaderTabsComponent } from './header-tabs.component';
import { ItemTagButtonComponent } from '../tags/item-tag-button.component';
import { MenuService } from './menu.service';
import { MenugroupService } from './menugroup.service';
import { injectPaging } from '../../shell/routing/inject-paging';
import { injectResolvedData } from '../../shell/routing/route-data';

/** The parts of the menu that hold something for the guest now. */
@Component({
  selector: 'app-menugroup',
  imports: [
    LangKeyDirective,
    BasketButtonComponent,
    CoreImageDirective,
    EmptyPageComponent,
    HeaderTabsComponent,
    InlineSVGDirective,
    ItemTagButtonComponent,
    RouterLink,
    SubheaderComponent,
    SwipeDirective,
  ],
  templateUrl: './menu-group.component.html',
  styleUrl: './menu-group.component.scss',
})
export class MenuGroupComponent {
  /**
   * Needed just for going back while ordering to a table, so it is imported on demand.
   */
  private readonly inHouseOrder = injectLazy(() =>
    import('../../inhouse/table/in-house-order.service').then((file) => file.InHouseOrderService),
  );
  private readonly log = inject(CoreLogService);
  private readonly menugroupService = inject(MenugroupService);
  private readonly menuService = inject(MenuService);
  private readonly router = inject(Router);
  private readonly routerHelper = inject(RouterHelperService);
  private readonly snackBar = inject(SnackBarService);
  private readonly viewType = inject(ViewTypeService);
  private readonly webshop = inject(WebshopService);

  protected readonly ghosts = Array.from({ length: 6 });

  /**
   * Has to stand above itemGroups, as do the services that load() uses: toSignal subscribes while
   * the fields are being set, and startWith calls load() right then. The location to observe is
   * read once at that moment, whereas load() reads the route data anew each time.
   */
  private readonly routeData = injectResolvedData();
  protected readonly tags = signal<FilterTagData | null>(null);
  /** Unset until they are there for the first time. With a new connection they are read again. */
  protected readonly itemGroups = toSignal(
    merge(
      this.menugroupService.ObserveChanges,
      this.menuService.ObserveChanges(this.routeData().locationId),
      inject(CoreCOMService).environment.events.online,
    ).pipe(
      startWith(undefined),
      switchMap(() => this.load()),
      filter((itemGroups) => itemGroups !== undefined),
    ),
  );
  /**
   * Before the first load an empty list stands in for the groups. A small view takes 100 groups a
   * page, others 200.
   */
  protected readonly shownGroups = injectPaging(() => this.itemGroups() ?? [], {
    pageSize: () => (this.viewType.viewType === ViewType.Small ? 100 : 200),
  }).shown;
  /**
   * Made from the shown groups, not from all, so that an index means the same in the tabs and in
   * the list.
   */
  protected readonly itemGroupLabels = computed(() => this.shownGroups().map(({ label }) => label));
  protected readonly currentItemGroupTabIndex = signal(0);
  protected readonly SwiperNavigateBack = injectSwipeBack(() => void this.navigateBack());

  constructor() {
    // Read once. When it fails, tags stays null and the groups are shown all the same, hence a log
    // entry but no message to the guest.
    this.menuService.GetItemTags().then(
      (tags) => this.tags.set(tags),
      (error) => this.log.error('MenuGroupComponent.itemTagInitilization', 'GetItemTags', error),
    );
  }

  protected navigateToMenuList({ id }: ItemGroupViewModel): void {
    void this.router.navigateByUrl(`/menu/${id}`);
  }

  /** Swipes on the header move its highlight and open nothing. */
  protected swipeLeftHandler(): void {
    // The lower bound serves the empty list, where length - 1 would put the index at -1. With
    // three groups last is 2, and a swipe at 2 stays there.
    const last = Math.max(this.shownGroups().length - 1, 0);
    this.currentItemGroupTabIndex.update((index) => Math.min(index + 1, last));
  }

  protected swipeRightHandler(): void {
    // At the first group there is nothing further to the left, so the same swipe leaves the
    // screen.
    if (this.currentItemGroupTabIndex() > 0) {
      this.currentItemGroupTabIndex.update((index) => index - 1);
    } else {
      this.SwiperNavigateBack();
    }
  }

  /** To the step that led here; from anywhere else, to the one that would have. */
  protected async navigateBack(): Promise<void> {
    const mode = this.webshop.getServiceMode()!;
    // The order counts: the browser's history goes before any service mode, and ordering to a
    // table has its own landing page. The remaining modes work out the former screen, for which
    // they may have to ask for the locations.
    if (this.routeData().useBrowserHistory) {
      this.routerHelper.navigateBackOr('/menuservice');
    } else if (mode === WebShopMode.OrderToTable) {
      await (await this.inHouseOrder()).openInHauseLandingPage();
    } else {
      try {
        const formerScreen = await this.formerScreen(mode);
        // Set before navigating, for each former screen except /menuservice.
        if (formerScreen !== '/menuservice') {
          this.routerHelper.setRouteTargetDataByKey('useBrowserHistory', false);
        }
        // Takes the place of the menu in the history, so the browser's back button does not return
        // to it from there.
        await this.router.navigateByUrl(formerScreen, { replaceUrl: true });
      } catch (error) {
        this.log.error('MenuGroupComponent.navigateBack', 'HasSingleLocation', error);
        this.snackBar.showFailure();
      }
    }
  }

  /**
   * Delivery leads to /menulocation without asking how many locations there are. In the other
   * modes that depends on the answer: Webvoucher goes to /vouchercredit with a single location,
   * but to /menulocation with several.
   */
  private async formerScreen(mode: WebShopMode): Promise<string> {
    if (mode === WebShopMode.Delivery || !(await this.webshop.HasSingleLocation(mode))) {
      return '/menulocation';
    }
    return mode === WebShopMode.Webvoucher ? '/vouchercredit' : '/menuservice';
  }

  /** Nothing when it fails: what the guest sees stays. */
  private async load(): Promise<ItemGroupViewModel[] | undefined> {
    const { locationId, menuSettingData } = this.routeData();
    const { menuSettingLocationIds } = menuSettingData as MenuSettingData;
    try {
      // A location outside the menu settings is passed as null, for which the service gives an
      // empty list without a request. The guest then sees an empty menu, not one that is still
      // loading. Awaited here so that a failure lands in the catch.
      return await this.menugroupService.GetItemGroupsWithProducts(
        menuSettingLocationIds.includes(locationId) ? locationId : null,
      );
    } catch (error) {
      this.log.error('MenuGroupComponent.reloadDataAndRender', 'GetItemGroup', error);
      this.snackBar.showFailure();
      // The filter behind switchMap drops undefined, so the signal keeps its last groups. Letting
      // the error through would end the stream, and no later change would load anything.
      return undefined;
    }
  }
}
