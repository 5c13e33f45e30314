/*
 * Loads a feature's code by dynamic import and then takes its service from Angular's injector, so
 * that the caller needs no static import of the feature.
 */
import { inject, Injector, ProviderToken, Service } from '@angular/core';

/** The features' services that the frame calls, each loaded when it is first asked for. */
@Service()
export class FeatureServices {
  private readonly injector = inject(Injector);

  locations() {
    return this.get(
      import('../../locations/data/location.service').then((file) => file.LocationService),
    );
  }

  webshop() {
    return this.get(
      import('../../webshop/order/webshop.service').then((file) => file.WebshopService),
    );
  }

  checkout() {
    return this.get(
      import('../../checkout/payment/checkout.service').then((file) => file.CheckoutService),
    );
  }

  paymentReturn() {
    return this.get(
      import('../../checkout/payment/payment-return').then((file) => file.PaymentReturn),
    );
  }

  inHouseOrder() {
    return this.get(
      import('../../inhouse/table/in-house-order.service').then((file) => file.InHouseOrderService),
    );
  }

  /**
   * A failed import rejects the returned promise, so callers have to handle that. Asking again is
   * cheap, because import() hands out a module that is already loaded.
   */
  private async get<T>(service: Promise<ProviderToken<T>>): Promise<T> {
    return this.injector.get(await service);
  }
}
