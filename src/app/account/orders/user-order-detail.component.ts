/*
 * Shows the order whose id is in the route and keeps it current while the screen is open. The
 * route parameter feeds `OrderDetailService.follow`, whose results land in `orderDetailViewModel`;
 * the location, the payment label and the currency are derived from that signal. The receipt opens
 * outside the app.
 */
import { Component, computed, inject, resource } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { switchMap } from 'rxjs';
import { AppEnvironmentConfig } from '../../../settings/app-environment-config';
import { openOutside } from '../../core/environment/outside-links';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { CoreImageDirective } from '../../core/pictures/core-image.directive';
import { CoreUtils } from '../../core/utilities/core-utils';
import { SwipeDirective } from '../../core/views/swipe.directive';
import { EmptyPageComponent } from '../../core/widgets/empty-page.component';
import { SubheaderComponent } from '../../shell/page/subheader.component';
import type { OrderDetailViewModel } from '../../store/models/order-history';
import { injectSwipeBack } from '../../shell/routing/inject-swipe-back';
import { OrderDetailService } from './order-detail.service';
import { describeOrderType } from './order-history';
import { PaymentMethodTextKeys } from './payment-method-text-keys';

/** One past order, with the way to its receipt. */
@Component({
  selector: 'userOrderDetail',
  imports: [
    CoreImageDirective,
    EmptyPageComponent,
    LangKeyDirective,
    SubheaderComponent,
    SwipeDirective,
  ],
  providers: [OrderDetailService],
  templateUrl: './user-order-detail.component.html',
  styleUrl: './user-order-detail.component.scss',
})
export class UserOrderDetailComponent {
  private readonly orderDetail = inject(OrderDetailService);

  protected readonly swipeRightHandler = injectSwipeBack('/userprofiledetail/1');
  /** Undefined while it loads, null when there is no such order. */
  protected readonly orderDetailViewModel = toSignal(
    inject(ActivatedRoute).paramMap.pipe(
      switchMap((parameters) => this.orderDetail.follow(Number(parameters.get('id')))),
    ),
  );
  /**
   * The order is emitted anew with each change in the store, but this value changes only with the
   * location, so the picture is not loaded again each time.
   */
  private readonly locationId = computed(() => this.orderDetailViewModel()?.location);
  /**
   * While the id is undefined, the resource stays idle and the loader does not run.
   */
  protected readonly orderLocation = resource({
    params: this.locationId,
    // A failed read ends as a missing location, not as an error state of the resource.
    loader: ({ params }) =>
      this.orderDetail.GetOrderLocationViewModel(params).catch(() => undefined),
  });
  /**
   * Without an order or a payment method the lookup uses the key -1. Because of `??`, a method
   * with the number 0 is still looked up as 0.
   */
  protected readonly paymentLabel = computed(
    () => PaymentMethodTextKeys[this.orderDetailViewModel()?.payment_method ?? -1],
  );

  protected OrderTypeLabel(type: number): string {
    return describeOrderType(type).label;
  }

  protected FormatCurrency(amount: number): string {
    return CoreUtils.currencyFormatter(amount, this.orderDetailViewModel()?.currency);
  }

  protected NavigateToRavelo({ ravelo_code = '' }: OrderDetailViewModel): void {
    const { production, ReceiptServiceURI, ReceiptTestServiceURI } = AppEnvironmentConfig;
    // The test service is used only outside production and only if it is configured; in each other
    // case `ReceiptServiceURI` applies.
    const service = (!production && ReceiptTestServiceURI) || ReceiptServiceURI;
    // Encoding keeps the code within one path segment: 'a/b' becomes 'a%2Fb'.
    openOutside(`${service}/${encodeURIComponent(ravelo_code)}`);
  }
}
