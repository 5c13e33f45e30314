import { inject, Injectable, OnDestroy } from '@angular/core';
import { Router } from '@angular/router';
import { CheckoutService } from '../../checkout/payment/checkout.service';
import { CoreLogService } from '../../core/log/core-log.service';
import { injectLazy } from '../../core/utilities/inject-lazy';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';
import { NoReply } from '../../server/hub-client';
import { HubRequestStatus, InHouseOrderType, TableDataType } from '../../server/table-records';
import { OutOfStep } from '../order/table-seat';
import { TableSummary } from '../order/table-summary';
import { WebshopService } from '../order/webshop.service';

/** What the webshop page does at a table. It lives as long as the page. */
@Injectable()
export class TableOrder implements OnDestroy {
  private readonly checkout = inject(CheckoutService);
  private readonly log = inject(CoreLogService);
  private readonly router = inject(Router);
  private readonly snackBar = inject(SnackBarService);
  private readonly summary = inject(TableSummary);
  private readonly webshop = inject(WebshopService);
  private readonly table = injectLazy(() =>
    import('../../inhouse/table/in-house-order.service').then((file) => file.InHouseOrderService),
  );
  private isSelecting = false;
  /** The basket went out and no answer came. If the table holds it no more, it has been taken. */
  private isUnanswered = false;

  get isInGroup(): boolean {
    return this.summary.current().isGroup;
  }

  /** A payment that goes on outside the app still needs its selection. */
  ngOnDestroy(): void {
    if (!this.checkout.isOutsidePaymentOpen()) {
      this.abortPayment();
    }
  }

  /** Rejects unless the table lets the guest pay. */
  async startPayment(): Promise<void> {
    this.isSelecting = true;
    const { status } = await (await this.table()).StartPaymentSelect();
    if (status !== HubRequestStatus.Okay) {
      throw new Error(`StartPaymentSelect status ${status}`);
    }
  }

  /** Nobody waits for the answer. */
  abortPayment(): void {
    if (!this.isSelecting) {
      return;
    }
    this.isSelecting = false;
    this.table()
      .then((table) => table.AbortPaymentSelect())
      .catch((error) =>
        this.log.error('WebshopComponent.navigateBack', 'AbortPaymentSelect', error),
      );
  }

  async _orderInhouse(): Promise<void> {
    if (await this.handOverBasket('WebshopService._orderInhouse', 'Order')) {
      await this.router.navigateByUrl('/inHauseOrderConfirm');
    }
  }

  async _moveUserBasketToGroupBasketInhouse(): Promise<void> {
    const tag = 'WebshopService._moveUserBasketToGroupBasketInhouse';
    if (await this.handOverBasket(tag, 'MoveToGroupBasket')) {
      await (await this.table()).openInHauseLandingPage();
    }
  }

  /** The basket is emptied once the table has taken it; otherwise the guest is told. */
  private async handOverBasket(
    tag: string,
    method: 'Order' | 'MoveToGroupBasket',
  ): Promise<boolean> {
    const table = await this.table().catch(() => undefined);
    if (!table?.UserToken) {
      this.snackBar.showFailure();
      return false;
    }
    // A read that fails has logged why.
    const countLines = () =>
      table.GetTable(TableDataType.MyBasked).then(
        ({ qdsTable }) => qdsTable.user_basket_items.length,
        () => undefined,
      );
    // An earlier try may have arrived after all.
    if (this.isUnanswered && (await countLines()) === 0) {
      return this.emptyBasket();
    }
    let mayStillArrive = false;
    try {
      const { status } = await (method === 'Order'
        ? table.Order(InHouseOrderType.UserBasket)
        : table.MoveToGroupBasket());
      if (status === HubRequestStatus.Okay) {
        return this.emptyBasket();
      }
      this.log.error(tag, `${method} status not Okay`, status);
    } catch (error) {
      this.log.error(tag, `${method} catch`, error);
      if (error instanceof OutOfStep) {
        return false;
      }
      this.isUnanswered = true;
      mayStillArrive = error instanceof NoReply;
    }
    await table.whenSettled();
    const count = await countLines();
    if (this.isUnanswered && count === 0) {
      return this.emptyBasket();
    }
    if (this.isUnanswered && (mayStillArrive || count === undefined) && method === 'Order') {
      table.warnOfUnconfirmedOrder();
    } else if (table.UserToken) {
      // Another tab may have ordered or changed the basket.
      await this.webshop.syncQDSServerBasketToLocal();
      this.snackBar.showFailure();
    }
    return false;
  }

  private emptyBasket(): true {
    this.isUnanswered = false;
    this.webshop.clearItems();
    return true;
  }
}
