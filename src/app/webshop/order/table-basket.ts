import { inject, Service } from '@angular/core';
import { CoreLogService } from '../../core/log/core-log.service';
import type { InHouseOrderService } from '../../inhouse/table/in-house-order.service';
import { FeatureServices } from '../../shell/start/feature-services';
import type { BasketItemViewModel } from '../rules/basket-item';
import { OrderState } from './order-state';

const notConnected = 4;

/** The order's way to the table, whose server keeps the baskets of its guests. */
@Service()
export class TableBasket {
  private readonly log = inject(CoreLogService);
  private readonly state = inject(OrderState);
  private readonly features = inject(FeatureServices);
  /** None until table ordering is loaded; before that nobody sits at a table. */
  private table?: InHouseOrderService;

  async follow(): Promise<void> {
    try {
      this.table = await this.features.inHouseOrder();
    } catch (error) {
      this.log.error('TableBasket.follow', 'inHouseOrder', error);
    }
  }

  /** Whether a changed line may be taken over. Nobody is asked away from the table. */
  async updateQDSItem(_line: BasketItemViewModel): Promise<boolean> {
    return !this.state.ordertype()?.useQDSBasket;
  }

  disconnect(): void {
    if (this.table && this.table.Status !== notConnected) {
      this.table.Disconnect().catch((error) => {
        const tag = 'WebshopService.resetWebshopLocationService';
        this.log.error(tag, 'inHouseOrderService.Disconnect.catch', error);
      });
    }
  }
}
