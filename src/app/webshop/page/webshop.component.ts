import { Component, computed, inject, resource } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { leaveFor } from '../../core/environment/outside-links';
import { InlineSVGDirective } from '../../core/icons/inline-svg.directive';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { fillPlain } from '../../core/markup/fill';
import { AmountComponent } from '../../core/widgets/amount.component';
import { LocationService } from '../../locations/data/location.service';
import { EmptyPageComponent } from '../../core/widgets/empty-page.component';
import { SubheaderComponent } from '../../shell/page/subheader.component';
import { RouterHelperService } from '../../shell/routing/router-helper.service';
import { BasketItemViewModel, extrasText, MaxItemCount } from '../rules/basket-item';
import { WebshopService } from '../order/webshop.service';

/** The basket: its lines, and what they come to. */
@Component({
  selector: 'qd-webshop',
  imports: [
    AmountComponent,
    EmptyPageComponent,
    InlineSVGDirective,
    LangKeyDirective,
    SubheaderComponent,
  ],
  templateUrl: './webshop.component.html',
  styleUrl: './webshop.component.scss',
})
export class WebshopComponent {
  private readonly locations = inject(LocationService);
  private readonly routerHelper = inject(RouterHelperService);
  protected readonly language = inject(CoreLanguageService);
  protected readonly webshop = inject(WebshopService);

  protected readonly mostPieces = MaxItemCount;
  protected readonly lines = toSignal(this.webshop.ShippingCartObserver, { requireSync: true });
  protected readonly canNavigateBack = computed(
    () => this.webshop.allowBasketModification || !!this.webshop.returnURLBasket,
  );
  protected readonly location = resource({
    params: () => this.webshop.locationID ?? undefined,
    loader: ({ params: id }) => this.locations.GetWebshopLocationViewModelByID(id),
  });
  protected readonly hintIcon = computed(() => this.webshop.ordertype!.iconFilename);
  protected readonly freeShippingText = computed(() => {
    const {
      useFreeShipping,
      deliveryFee,
      remainingAmountUntilFreeShipping: missing,
    } = this.webshop;
    return useFreeShipping && deliveryFee > 0 && missing > 0
      ? this.textWithAmount('phWebshop_FreeShippingAt_BASE', 'amount', missing)
      : '';
  });

  /** "inkl. 2,00 € Pfand · Käse, 2x Schinken" */
  protected details({ deposit, count, product_extras }: BasketItemViewModel): string {
    const depositText =
      deposit > 0 &&
      this.textWithAmount('phWebshop_Shippingcart_IncludeDeposit_BASE', 'deposit', deposit * count);
    return [depositText, extrasText(product_extras)].filter(Boolean).join(' · ');
  }

  protected sum({ price, deposit, count }: BasketItemViewModel): string {
    return this.webshop.formatCurrency((price + deposit) * count);
  }

  /**
   * The menu opens again on the group that the guest came from. From a basket that was put together
   * elsewhere, the way leads back there.
   */
  protected navigateBack(): void {
    const { activeItemGroupId, allowBasketModification, returnURLBasket } = this.webshop;
    if (!allowBasketModification) {
      leaveFor(returnURLBasket);
      return;
    }
    if (activeItemGroupId !== null) {
      this.routerHelper.setRouteTargetDataByKey('activeItemGroupId', activeItemGroupId);
    }
    this.routerHelper.navigateBackOr('/menugroup');
  }

  private textWithAmount(key: string, name: string, amount: number): string {
    return fillPlain(this.language.value(key), { [name]: this.webshop.formatCurrency(amount) });
  }
}
