import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { isActive, NavigationEnd, Router } from '@angular/router';
import { defer, filter, map, retry, switchMap } from 'rxjs';
import { InlineSVGDirective } from '../../core/icons/inline-svg.directive';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { fillPlain } from '../../core/markup/fill';
import { ViewType, ViewTypeService } from '../../core/views/view-type.service';
import { UserHelperService } from '../../store/user/user-helper.service';
import { TableSummary } from '../../webshop/order/table-summary';
import { FeatureServices } from '../start/feature-services';
import { RouterHelperService } from '../routing/router-helper.service';
import { FrameSheets } from './frame-sheets.service';

/** The guest's tools in the header: table or group, basket, chosen location, account. */
@Component({
  selector: 'qd-headertools',
  imports: [InlineSVGDirective],
  templateUrl: './header-tools.component.html',
  styleUrl: './header-tools.component.scss',
})
export class HeaderToolsComponent {
  private readonly router = inject(Router);
  private readonly features = inject(FeatureServices);
  private readonly routerHelper = inject(RouterHelperService);
  private readonly viewType = inject(ViewTypeService);
  private readonly userHelper = inject(UserHelperService);
  protected readonly language = inject(CoreLanguageService);
  protected readonly sheets = inject(FrameSheets);

  // The order service loads on demand; until then the basket counts as empty. A signal that has
  // failed throws at every read, which would stop the whole frame from updating.
  private readonly loadedWebshop = defer(() => this.features.webshop()).pipe(
    retry({
      delay: () => this.router.events.pipe(filter((event) => event instanceof NavigationEnd)),
    }),
  );
  private readonly webshop = toSignal(this.loadedWebshop);
  private readonly tableSummary = inject(TableSummary);
  protected readonly table = computed(() => {
    const { place_no, isGroup, open_amount, customer_count } = this.tableSummary.current();
    return {
      hasSeat: place_no > 0,
      isGroup,
      openItems: open_amount,
      guests: customer_count > 9 ? '9+' : String(customer_count),
    };
  });
  protected readonly itemsInBasket = toSignal(
    this.loadedWebshop.pipe(
      switchMap((webshop) =>
        webshop.ShippingCartObserver.pipe(
          map((basket) => (basket ? webshop.getTotalCountOfItems() : 0)),
        ),
      ),
    ),
    { initialValue: 0 },
  );
  private readonly isBasketOpen = isActive('/webshop', this.router);
  /**
   * No sum on small screens, which have a bar for it, or on the basket page, which shows its own.
   */
  protected readonly showsSum = computed(
    () => this.viewType.viewType === ViewType.Wide && !this.isBasketOpen(),
  );
  protected readonly basketSum = computed(() => {
    const webshop = this.webshop();
    return webshop?.formatCurrency(webshop.getBasketSumDiscounted());
  });
  /** For screen readers. The basket's own page announces its total until the last line is gone. */
  protected readonly basketState = computed(() => {
    const [count, sum = ''] = [this.itemsInBasket(), this.basketSum()];
    const isTold = this.isBasketOpen() ? count === 0 : count > 0;
    return isTold
      ? fillPlain(this.language.value('phAccessibility_Basket_State'), { count, sum })
      : '';
  });
  protected readonly isLocationCheckedIn = computed(
    () =>
      !!this.routerHelper.LastChildRouteDataObservable().showLocationCheckedIn &&
      !!this.webshop()?.locationID &&
      !this.table().hasSeat &&
      !this.table().isGroup &&
      this.viewType.navigationEnabled,
  );
  protected readonly isRegistered = computed(() => this.userHelper.IsRegistered);

  protected open(address: string): void {
    void this.router.navigateByUrl(address);
  }

  protected openAccount(): void {
    if (this.isRegistered()) {
      this.open('/userprofile');
    } else {
      void this.sheets.openLoginDialog();
    }
  }
}
