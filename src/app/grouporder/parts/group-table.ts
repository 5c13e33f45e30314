import { computed, inject, Injectable, linkedSignal, OnDestroy } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { leaveWhenSeatIsLost } from '../../inhouse/landing/leave-with-seat';
import { InHouseOrderService } from '../../inhouse/table/in-house-order.service';
import { countOf, valueOf } from '../../inhouse/table/table-views';
import type { InHouseTable } from '../../server/table-records';
import { GroupSheets, linkExpired } from './group-sheets';

/** The group and its table as one screen follows them, up to the moment when the group expires. */
@Injectable()
export class GroupTable implements OnDestroy {
  private readonly inHouseOrder = inject(InHouseOrderService);
  private readonly sheets = inject(GroupSheets);
  private wasWarningSuppressed = this.inHouseOrder.suppressNextTableClosedWarning;

  readonly GroupInfo = {
    groupName: this.inHouseOrder.GroupName,
    groupCreator: this.inHouseOrder.GroupCreator,
  };
  readonly ownToken = this.inHouseOrder.UserToken;

  /** Unset until it is read. A closed table stays as it was last seen. */
  readonly table = linkedSignal({
    source: () => {
      const table = this.inHouseOrder.Table();
      // Copied, because the service updates its table in place.
      return table && { ...table };
    },
    computation: (table, former?: { value?: InHouseTable }) => table ?? former?.value,
  }).asReadonly();

  private readonly basket = computed(() => this.table()?.qdsTable.group_basket_items ?? []);
  readonly basketCount = computed(() => countOf(this.basket()));
  /** Without deposits. */
  readonly basketPrice = computed(() => valueOf(this.basket()));
  readonly readyForPickUpCount = computed(() => {
    const table = this.table();
    return table ? this.inHouseOrder.GetReadyForPickUpCount(table) : 0;
  });

  constructor() {
    leaveWhenSeatIsLost();
    // A failure is logged, and the next change of the table reads again.
    this.inHouseOrder.GetTable().catch(() => undefined);
    // The sheet about the expired group replaces the table's own warning.
    this.inHouseOrder.suppressNextTableClosedWarning = true;
    this.inHouseOrder.ObserveOnTableClosedChanged.pipe(takeUntilDestroyed()).subscribe(() => {
      this.wasWarningSuppressed = false;
      void this.OpenWarningLinkExpired();
    });
  }

  ngOnDestroy(): void {
    this.inHouseOrder.suppressNextTableClosedWarning = this.wasWarningSuppressed;
  }

  private OpenWarningLinkExpired(): Promise<void> {
    return this.sheets.warn(linkExpired, '/menuservice');
  }
}
