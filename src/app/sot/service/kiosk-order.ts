/*
 * Holds the state of one order at a time: basket, card, pay type, tip, pager and order type. It is
 * also the price context that its baskets ask for price level, discount and availability. `reset`
 * clears it for the next guest and raises `serial`, by which `whileThisOrder` recognises actions
 * of an order that has ended. `toPostModel` gathers the state into the model that is sent.
 */
import { inject, Service, signal } from '@angular/core';
import { Ordertype } from '../../core/enumerations';
import { CoreLogService } from '../../core/log/core-log.service';
import { CoreUtils } from '../../core/utilities/core-utils';
import type { OperationCard } from './bridge/frames';
import { KioskAvailability } from './kiosk-availability';
import { KioskTerminal } from './kiosk-terminal';
import { SOTBasket } from './models/basket';
import { PayType, SOTOrderPostModel, withTip } from './models/order-post-model';
import type { SOTPriceContext } from './models/price-context';
import type { SOTProductViewModel } from './models/product-view-model';

/** All that belongs to the guest at the terminal, and goes with them. */
@Service()
export class KioskOrder implements SOTPriceContext {
  readonly coreLogService = inject(CoreLogService);
  private readonly terminal = inject(KioskTerminal);
  private readonly availability = inject(KioskAvailability);

  /**
   * One object for all orders: `reset` empties it and never replaces it, so references to it stay
   * valid.
   */
  readonly basket: SOTBasket = new SOTBasket(this);
  readonly tagFilter = signal<number[]>([]);
  readonly card = signal<OperationCard | null>(null);
  /** As the point of sale has named it. */
  readonly orderNo = signal('');
  /**
   * Only a first value; `ResetPaytype` sets the one that suits the terminal.
   */
  readonly payType = signal(PayType.ecTerminal);
  tipPercent = 0;
  /** 0: none. */
  pagerNo = 0;
  forceTagFilterClosed = false;
  /** From the choice of the order type on. */
  isRunning = false;
  /** The bridge has the order. */
  isSent = false;
  /** Changes with each order. */
  serial = 0;

  private readonly orderType = signal(Ordertype.inHouse);

  get deposit_view(): boolean {
    return this.terminal.settings().deposit_view;
  }

  get use_allergens(): boolean {
    return this.terminal.settings().use_allergens;
  }

  /**
   * The card's amount counts as already used; without a card it is 0. Rounding matters for the
   * limit: 0.1 + 0.2 gives slightly more than 0.3 in floating point, and would exceed a limit of
   * 0.3.
   */
  get cardTotalAmount(): number {
    return CoreUtils.moneyRound(this.basket.getTotalSum() + (this.card()?.amount ?? 0));
  }

  /**
   * The limit itself is still allowed: with 45 on the card and a limit of 50, a basket of 5 passes
   * and one of 5.10 does not. Without a card the limit is 0.
   */
  get isCardUnderLimit(): boolean {
    return this.cardTotalAmount <= (this.card()?.limit ?? 0);
  }

  GetOrderType(): Ordertype {
    return this.orderType();
  }

  /**
   * The checks only write to the log; the type is set in any case.
   */
  SetOrderType(type: Ordertype): void {
    const tag = 'SOTService.SetCurrentOrderType';
    const { allow_in_house, allow_pickup } = this.terminal.settings();
    if (type !== Ordertype.inHouse && type !== Ordertype.pickup) {
      this.coreLogService.error(tag, 'not supported ordertype', type);
    } else if (!(type === Ordertype.inHouse ? allow_in_house : allow_pickup)) {
      this.coreLogService.error(tag, 'ordertype forbidden by customer', type);
    }
    this.orderType.set(type);
  }

  /**
   * The price level of the order type, or 0 when the settings name none.
   */
  GetServicePE(): number {
    const { model } = this.terminal.settings();
    switch (this.orderType()) {
      case Ordertype.inHouse:
        return model.in_house_default_pe ?? 0;
      case Ordertype.pickup:
        return model.pickup_default_pe ?? 0;
      default:
        this.coreLogService.error('SOTService.GetPE', 'unknown ordertype', this.orderType());
        return 0;
    }
  }

  /** A kiosk knows no customers, and so neither their price levels nor their discounts. */
  GetUserPE(): number {
    return -1;
  }

  GetBestDiscountPercent(): number {
    return 0;
  }

  AvailabilityIsProductAvailable(productId: number): boolean {
    return this.availability.AvailabilityIsProductAvailable(productId);
  }

  /** A basket of its own, in which the guest chooses the product's extras. */
  GetNewProductBasket(product: SOTProductViewModel): SOTBasket {
    // It shares this price context, so it follows the same order type, while the guest's own
    // basket stays untouched until the choice is made.
    const basket = new SOTBasket(this);
    basket.addProduct(product);
    return basket;
  }

  /** Whether the pay type has changed. */
  SetPayType(payType: PayType): boolean {
    const { payAtTerminal, payAtPOS, payAtCard } = this.terminal;
    const allowed = {
      [PayType.ecTerminal]: payAtTerminal,
      [PayType.atPOS]: payAtPOS,
      [PayType.atCard]: payAtCard,
    };
    // Choosing the present type again is no change and no error, so it is not checked against the
    // settings.
    if (payType === this.payType()) {
      return false;
    }
    if (!allowed[payType]) {
      this.coreLogService.error(
        'SOTService.SetPayType',
        'payType not allowed',
        payType,
        payAtTerminal,
        payAtPOS,
      );
      return false;
    }
    this.payType.set(payType);
    return true;
  }

  ResetPaytype(): void {
    // Card payment is never the default; it has to be chosen through `SetPayType`.
    this.payType.set(this.terminal.payAtTerminal ? PayType.ecTerminal : PayType.atPOS);
  }

  toPostModel(): SOTOrderPostModel {
    const order = this.basket.cretaeCopyAsSOTBasketModel(
      this.payType(),
      this.card()?.no ?? '',
      this.pagerNo,
    );
    return withTip(order, this.tipPercent);
  }

  /** The same action, which does nothing once the present order has ended. */
  whileThisOrder<Args extends unknown[]>(
    action: (...args: Args) => unknown,
  ): (...args: Args) => void {
    // Taken when the action is wrapped, not when it runs, so wrap it before any wait. Wrapped at
    // serial 7, it does nothing once a reset has made it 8.
    const { serial } = this;
    return (...args) => {
      if (serial === this.serial) {
        action(...args);
      }
    };
  }

  /** The order type stays. */
  reset(): void {
    // Raised first, so that wrapped actions set off by the steps below already count as belonging
    // to an ended order.
    this.serial++;
    this.isRunning = this.isSent = this.forceTagFilterClosed = false;
    this.tipPercent = this.pagerNo = 0;
    this.tagFilter.set([]);
    this.orderNo.set('');
    this.card.set(null);
    this.ResetPaytype();
    this.basket.clear();
  }
}
