/*
 * Stands for an order that has not begun: no mode, no location, an empty cart. Questions about
 * state are answered at once, while setting a mode or asking for the settings rejects, so callers
 * have to handle that rejection.
 */
import { Service } from '@angular/core';
import { BehaviorSubject, Observable, of } from 'rxjs';
import { WebShopMode } from '../core/enumerations';
import type { WebshopSettings } from '../store/models/webshop-settings';

/** The guest's order. */
@Service()
export class WebshopService {
  private readonly cart = new BehaviorSubject<readonly { count: number }[]>([]);

  readonly ShippingCartObserver: Observable<readonly { count: number }[]> = this.cart;
  locationID: number | null = null;
  allowBasketModification = true;

  getServiceMode(): WebShopMode | null {
    return null;
  }

  setServiceMode(_mode: WebShopMode): Promise<WebShopMode> {
    return Promise.reject(new Error('no shop yet'));
  }

  getServiceLocation(): number | null {
    return this.locationID;
  }

  /**
   * Emits once and completes on subscription, so code that waits for loading goes on without
   * delay.
   */
  getFullyLoadedObservable(): Observable<void> {
    return of(undefined);
  }

  restoreFromValueStorage(): void {}

  getWebshopSettingsDataModel(): Promise<WebshopSettings> {
    return Promise.reject(new Error('no shop yet'));
  }

  openVacationWarningDialog(): void {}

  tryAndRouteToSingleVariableWebvoucher(): void {}

  toggleFixedMode(_fixed: boolean): void {}

  /**
   * The callback runs with true before this method returns; callers must not rely on it coming
   * later.
   */
  openWarningResetBasketDialogIfNeed(
    _location: number | null,
    _service: WebShopMode | null,
    answer: (goOn: boolean) => void,
  ): void {
    answer(true);
  }

  navigateToWebshop(_service: WebShopMode | null, _location: number | null): void {}

  UseFixedBasket(_token: string, _hash: string): void {}

  /**
   * Counts pieces, not lines: lines of 2 and 3 give 5, and an empty cart gives 0.
   */
  getTotalCountOfItems(): number {
    return this.cart.value.reduce((sum, line) => sum + line.count, 0);
  }
}
