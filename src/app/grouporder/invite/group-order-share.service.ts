/*
 * Builds the invitation link and works out whether the group has room. The link is put together
 * once, when the service is created, from the origin and the held group code, so the code must be
 * known by then; groupIsFull instead follows the settings and the table as they change.
 */
import { computed, inject, Injectable } from '@angular/core';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { InHouseOrderService } from '../../inhouse/table/in-house-order.service';
import type { WebshopSettings } from '../../store/models/webshop-settings';
import { ObjObsInjectHelper } from '../../store/obj-obs-inject-helper';
import { OrderSettings } from '../../webshop/order/order-settings';
import { GroupTable } from '../parts/group-table';

/** True where groups are not set up; never true where they have no limit. */
export function isGroupFull({ in_house_order }: WebshopSettings, members: number): boolean {
  const group = in_house_order?.grouporder;
  // With a limit of 4, three members give false and four give true; a limit of 0 is kept by ?? and
  // is full at once.
  return !group || members >= (group.participants_per_group ?? Infinity);
}

@Injectable()
export class GroupOrderShareService {
  private readonly settings = inject(OrderSettings);
  private readonly group = inject(GroupTable);
  /** The phone app's own page has no address that friends could open. */
  private readonly origin = inject(CoreCOMService).environment.client.isMobile
    ? inject(ObjObsInjectHelper).quendoServer.BaseURI
    : `${location.origin}/`;

  /**
   * Must stay below origin, since fields are set in the order they are written.
   */
  readonly groupLink = `${this.origin}group/${inject(InHouseOrderService).GroupCode}`;

  readonly groupIsFull = computed(() => {
    const settings = this.settings.current();
    const table = this.group.table();
    return !!settings && !!table && isGroupFull(settings, table.qdsTable.customers.length);
  });
}
