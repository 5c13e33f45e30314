import { computed, inject, Injectable } from '@angular/core';
import { WebshopService } from '../../webshop/order/webshop.service';
import { GroupTable } from '../parts/group-table';

/** What is still open for the group, as its landing page needs to know. */
@Injectable()
export class GroupOrderServiceSelectorService {
  private readonly group = inject(GroupTable);
  private readonly webshop = inject(WebshopService);

  /** Ordered, and not paid yet. */
  readonly has_open_items = computed(() => !!this.group.table()?.posTable.items.length);

  /** Also what lies in the group's basket or the guest's own. */
  isSomethingOpen(): boolean {
    return (
      this.has_open_items() ||
      this.group.basketCount() > 0 ||
      this.webshop.getShippingCartItems().length > 0
    );
  }
}
