import { inject, Injectable } from '@angular/core';
import { InHouseOrderService } from '../../inhouse/table/in-house-order.service';

/** The group that the guest has just created. */
@Injectable()
export class GroupOrderGuideService {
  private readonly inHouseOrder = inject(InHouseOrderService);

  get groupName(): string {
    return this.inHouseOrder.GroupName;
  }
}
