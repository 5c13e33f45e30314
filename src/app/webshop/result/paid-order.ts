import { DestroyRef, inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter, take } from 'rxjs';
import type { LastOrderInfo } from '../../checkout/payment/checkout-models';
import { forgetStartParameters } from '../../shell/routing/start-parameters';
import { UserHelperService } from '../../store/user/user-helper.service';
import { WebshopService } from '../order/webshop.service';
import { isBegunSince } from '../rules/ordered-basket';

/** What follows an authorised payment. A result page provides it, and waits for the restored order. */
@Injectable()
export class PaidOrder {
  private readonly destroyRef = inject(DestroyRef);
  private readonly userHelper = inject(UserHelperService);
  private readonly webshop = inject(WebshopService);

  /**
   * Neither the device nor the page's address offers the order again. A payment can be confirmed long
   * after it was made: a basket that was begun since then stays.
   */
  empty(lastOrder: LastOrderInfo | undefined): void {
    const ordered = lastOrder?.basket;
    // A basket that was put together elsewhere locks the shop until it is emptied.
    const isLocked = lastOrder?.fixedBasket && !this.webshop.allowBasketModification;
    if (!ordered || isLocked || !isBegunSince(this.webshop.describeBasket(), ordered)) {
      this.webshop.resetWebshopService();
    }
    forgetStartParameters('token', 'hash');
  }

  /** An address that was typed for the order goes into the account, once there is one. */
  keepAddress(lastOrder: LastOrderInfo | undefined): void {
    const address = lastOrder?.deliveryAddressViewModel;
    if (address?.id === '' && address.address && !this.destroyRef.destroyed) {
      this.userHelper.RegisterObserver.pipe(
        filter(Boolean),
        take(1),
        takeUntilDestroyed(this.destroyRef),
      ).subscribe(() => this.webshop.saveNewCustomerFurtherAddress(address));
    }
  }
}
