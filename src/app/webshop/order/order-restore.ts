import { inject, Service } from '@angular/core';
import { AsyncSubject, concatMap, firstValueFrom } from 'rxjs';
import { VoucherServiceType, WebShopMode } from '../../core/enumerations';
import { CoreLogService } from '../../core/log/core-log.service';
import { CoreUtils } from '../../core/utilities/core-utils';
import { within } from '../../core/utilities/time-limit';
import { BasketItemExtraViewModel, BasketItemViewModel } from '../rules/basket-item';
import { BasketPrices } from './basket-prices';
import { CustomerTerms } from './customer-terms';
import { OrderChoice } from './order-choice';
import { OrderCustomer } from './order-customer';
import { OrderState, TrinkgeldInputMethod } from './order-state';
import { OrderTerms } from './order-terms';
import { linkedMenu } from './menu-link';
import { isFresh, RestorePoint, WebshopBasketRestorePoint } from './restore-point';
import { TableBasket } from './table-basket';

/** Milliseconds that screens wait for the stored order before they go on without it. */
const patience = 5000;

function rebuiltLine(stored: BasketItemViewModel): BasketItemViewModel {
  const line = CoreUtils.GetExtend(new BasketItemViewModel(), stored);
  line.product_extras = line.product_extras.map((extra) =>
    CoreUtils.GetExtend(new BasketItemExtraViewModel(), extra),
  );
  return line;
}

/** Brings a guest's unfinished order back when the app starts. */
@Service()
export class OrderRestore {
  private readonly log = inject(CoreLogService);
  private readonly state = inject(OrderState);
  private readonly choice = inject(OrderChoice);
  private readonly customer = inject(OrderCustomer);
  private readonly customerTerms = inject(CustomerTerms);
  private readonly prices = inject(BasketPrices);
  private readonly terms = inject(OrderTerms);
  private readonly restorePoint = inject(RestorePoint);
  private readonly table = inject(TableBasket);
  private readonly ended = new AsyncSubject<void>();
  private isStarted = false;

  /** Emits once; replayed to late subscribers. */
  readonly fullyLoaded = this.ended.asObservable();

  /** Once per run, however often it is asked for. */
  async restoreFromValueStorage(): Promise<void> {
    if (this.isStarted) {
      return;
    }
    this.isStarted = true;
    let step = 'valueStorage.get WebshopBasketTime';
    let isLate = false;
    const restore = async () => {
      const savedAt = await this.restorePoint.readTime();
      step = 'valueStorage.get WebshopBasket';
      const point = await this.restorePoint.read();
      if (isLate) {
        return;
      }
      const isCharge = point?.voucherServiceType === VoucherServiceType.Charge;
      const isOfGoneCustomer = isCharge && !this.state.loginState();
      const isRecent = isFresh(savedAt, new Date());
      if (point && isRecent && !isOfGoneCustomer) {
        await this.restoreFromRestorePoint(point, () => !isLate);
      } else if (!point && isRecent) {
        // The basket was emptied, not sent. As long as that is stored, other tabs keep time and tip.
        this.state.emptiedAt = Date.now();
        void this.restorePoint.save();
      } else if (point || savedAt) {
        void this.restorePoint.remove();
      }
      const menu = linkedMenu();
      if (menu && this.state.serviceMode() === null) {
        step = 'the linked menu';
        await this.choice.takeMode(WebShopMode.Viewing);
        if (!isLate) {
          await this.choice.setServiceLocationByID(menu);
        }
      }
    };
    try {
      await within(patience, restore(), new Error('no answer'));
    } catch (error) {
      this.log.error('WebshopService.restoreFromValueStorage', step, error);
    }
    isLate = true;
    this.ended.next();
    this.ended.complete();
  }

  /** The lines keep their stored prices, except for the customer's price level and discount. */
  async restoreFromRestorePoint(
    point: WebshopBasketRestorePoint,
    isWanted = () => true,
  ): Promise<void> {
    await this.takeMode(point);
    if (!isWanted()) {
      return;
    }
    this.takeOrder(point);
    if (!this.state.loginState()) {
      // The order may have been that of a customer whose sign-in has run out since.
      this.customer.forgetCustomer();
      this.prices.applyDiscount(this.state.discountPercent());
    }
    await this.terms.refresh();
    await this.prepareCustomer();
    void this.restorePoint.save();
  }

  /** All tabs share one order: a line added in one shows in all, and paying empties it in all. */
  followOtherTabs(): void {
    this.restorePoint.changedElsewhere
      .pipe(
        concatMap(() =>
          this.takeOver().catch((error) =>
            this.log.error('OrderRestore.followOtherTabs', 'takeOver', error),
          ),
        ),
      )
      .subscribe();
  }

  private async takeOver(): Promise<void> {
    const { state } = this;
    await firstValueFrom(this.fullyLoaded);
    const point = await this.restorePoint.read();
    const wasEmptied = !point && !!(await this.restorePoint.readTime());
    if (!point && !wasEmptied) {
      // The order was sent or given up there, maybe after this tab had seen its last line go.
      state.emptiedAt = 0;
    }
    if (point ? this.restorePoint.isCurrent(point) : !state.lines().length) {
      return;
    }
    if (state.serviceMode() === WebShopMode.OrderToTable) {
      // Both tabs have one seat, whose basket the table keeps.
      await this.table.loaded?.lines.readAgain();
      this.restorePoint.dropPendingSave();
      return;
    }
    if (point?.serviceMode === WebShopMode.OrderToTable) {
      return;
    }
    if (!point) {
      this.dropOrder(wasEmptied);
    } else {
      const isSamePlace =
        point.serviceMode === state.serviceMode() && point.locationID === state.place().locationID;
      if (!isSamePlace) {
        // Forgotten here first, since a change of mode would also remove the stored order.
        this.choice.resetWebshopLocationService();
        state.forgetService();
        await this.takeMode(point);
      }
      this.takeOrder(point);
      await this.terms.refresh();
    }
    this.restorePoint.dropPendingSave();
    state.takenOver.next();
    if (point) {
      await this.prepareCustomer();
    }
  }

  /** The guest stays in the location's menu, unless the basket was put together elsewhere. */
  private dropOrder(wasEmptied: boolean): void {
    const { state } = this;
    if (!state.allowBasketModification()) {
      this.choice.resetWebshopLocationService();
    }
    state.lines.set([]);
    if (wasEmptied) {
      state.emptiedAt = Date.now();
    } else {
      state.trinkgeldValue.set(0);
      state.orderComment.set('');
    }
    state.announceBasket();
  }

  private async takeMode({ serviceMode }: WebshopBasketRestorePoint): Promise<void> {
    if (await this.choice.takeMode(serviceMode)) {
      await this.customerTerms.recall();
      void this.customerTerms.refresh();
    }
  }

  private takeOrder(point: WebshopBasketRestorePoint): void {
    const { state } = this;
    const {
      serviceMode,
      useFreeShipping,
      locationMwst1,
      orderComment,
      orderASAP,
      serviceOrderTime,
      shippingCartItems,
      trinkgeldInputMethod = TrinkgeldInputMethod.Percentage,
      trinkgeldValue = 0,
      trinkgeldPercentage = 0,
      fixedBasket,
      ...place
    } = point;
    state.changePlace({
      ...place,
      serviceOrderTime: serviceOrderTime ? new Date(serviceOrderTime) : null,
    });
    state.orderASAP.set(orderASAP);
    state.useFreeShipping.set(useFreeShipping);
    state.locationMwst1.set(locationMwst1);
    state.orderComment.set(orderComment);
    state.trinkgeldInputMethod.set(trinkgeldInputMethod);
    state.trinkgeldValue.set(trinkgeldValue);
    state.trinkgeldPercentage.set(trinkgeldPercentage);
    this.choice.toggleFixedMode(fixedBasket);
    // The table's server keeps the basket; it is read when the guest is back at the table.
    if (!state.ordertype()?.useQDSBasket) {
      state.lines.set(shippingCartItems.map(rebuiltLine));
    }
    state.announceBasket();
  }

  /** The only step that may need the backend. The order is restored even if it fails. */
  private async prepareCustomer(): Promise<void> {
    await this.choice.initializeService();
    this.customer.applyDestination();
  }
}
