import { inject, Service } from '@angular/core';
import { AsyncSubject } from 'rxjs';
import { CoreLogService } from '../../core/log/core-log.service';
import { CoreUtils } from '../../core/utilities/core-utils';
import { within } from '../../core/utilities/time-limit';
import { BasketItemExtraViewModel, BasketItemViewModel } from '../rules/basket-item';
import { CustomerTerms } from './customer-terms';
import { OrderChoice } from './order-choice';
import { OrderCustomer } from './order-customer';
import { OrderState } from './order-state';
import { isFresh, RestorePoint, WebshopBasketRestorePoint } from './restore-point';

/** Screens wait for the stored order. After that time they go on without it. */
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
  private readonly restorePoint = inject(RestorePoint);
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
      if (point && isFresh(savedAt, new Date())) {
        await this.restoreFromRestorePoint(point, () => !isLate);
      } else if (point || savedAt) {
        this.restorePoint.remove();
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

  /** The lines keep the prices that they were stored with. */
  async restoreFromRestorePoint(
    point: WebshopBasketRestorePoint,
    isWanted = () => true,
  ): Promise<void> {
    const { state } = this;
    if (await this.choice.takeMode(point.serviceMode)) {
      await this.customerTerms.recall();
      void this.customerTerms.refresh();
    }
    if (!isWanted()) {
      return;
    }
    const {
      serviceMode,
      useFreeShipping,
      locationMwst1,
      orderComment,
      orderASAP,
      shippingCartItems,
      trinkgeldValue = 0,
      trinkgeldPercentage = 0,
      fixedBasket,
      ...place
    } = point;
    state.changePlace(place);
    state.useFreeShipping.set(useFreeShipping);
    state.locationMwst1.set(locationMwst1);
    state.orderComment.set(orderComment);
    state.orderASAP.set(orderASAP);
    state.trinkgeldValue.set(trinkgeldValue);
    state.trinkgeldPercentage.set(trinkgeldPercentage);
    this.choice.toggleFixedMode(fixedBasket);
    // The table's server keeps the basket; it is read when the guest is back at the table.
    if (!state.ordertype()?.useQDSBasket) {
      state.lines.set(shippingCartItems.map(rebuiltLine));
    }
    state.announceBasket();
    // Only this may need the backend, and the order is there even if it fails.
    await this.choice.initializeService();
    this.customer.applyDestination();
    this.restorePoint.save();
  }
}
