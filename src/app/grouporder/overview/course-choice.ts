/*
 * Shows a guest's course choices at once while they travel to the table. updateItem writes a
 * choice into wanted, withChoice lays it over the table's record for display, and send passes it
 * to the table and fetches the group's basket again. When the entry in wanted is cleared, the
 * record alone counts. An entry therefore also marks a line whose call is still running.
 */
import { computed, inject, Injectable, signal } from '@angular/core';
import { WebShopMode } from '../../core/enumerations';
import { CoreLogService } from '../../core/log/core-log.service';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';
import { InHouseOrderService } from '../../inhouse/table/in-house-order.service';
import { TableBasketItem, TableDataType } from '../../server/table-records';
import { OrderSettings } from '../../webshop/order/order-settings';
import { WebshopService } from '../../webshop/order/webshop.service';
import { offeredCourses } from '../../webshop/rules/menu-courses';
import { GroupTable } from '../parts/group-table';

/** The courses of the guest's own lines in the group's basket. A choice shows at once. */
@Injectable()
export class CourseChoice {
  private readonly log = inject(CoreLogService);
  private readonly snackBar = inject(SnackBarService);
  private readonly settings = inject(OrderSettings);
  private readonly webshop = inject(WebshopService);
  private readonly inHouseOrder = inject(InHouseOrderService);
  private readonly group = inject(GroupTable);
  /** By position: the courses that the table has yet to confirm. */
  private readonly wanted = signal<Record<number, number | undefined>>({});

  /**
   * Empty in any mode but OrderToTable, which makes GroupLineComponent leave out its chips.
   */
  readonly menucourses = computed(() =>
    this.webshop.getServiceMode() === WebShopMode.OrderToTable
      ? offeredCourses(this.settings.current())
      : [],
  );

  isOwn({ user_token }: TableBasketItem): boolean {
    return user_token === this.group.ownToken;
  }

  withChoice(record: TableBasketItem): TableBasketItem {
    // Positions are unique only within one member's lines, so without the check for the owner a
    // choice would also show on another member's line at the same position.
    const menu_course = this.isOwn(record) ? this.wanted()[record.position] : undefined;
    // Compared with undefined because 0 is a real choice: it takes the course away. The record is
    // copied, so the table's data stays as it came.
    return menu_course === undefined ? record : { ...record, menu_course };
  }

  /** One call at a time for each line; the latest choice wins. */
  async updateItem(record: TableBasketItem, course: number): Promise<void> {
    const { position } = record;
    // Has to be read before want stores the new course. Afterwards the entry would be set in any
    // case and no call would ever start.
    const isRunning = this.wanted()[position] !== undefined;
    const want = (course?: number) => this.wanted.update((all) => ({ ...all, [position]: course }));
    want(course);
    // The loop that is already running for this position compares again after its call and sends
    // the newer course itself.
    if (isRunning) {
      return;
    }
    try {
      let sent: number;
      do {
        // Read afresh in each round. If 2 and then 3 are chosen while 1 is being sent, the loop
        // finds 3 instead of 1, sends 3 and stops; 2 is never sent. The entry cannot be undefined
        // here, since it is cleared only after the loop.
        sent = this.wanted()[position]!;
        await this.send(record, sent);
      } while (sent !== this.wanted()[position]);
    } catch (error) {
      this.log.error('CourseChoice.updateItem', 'catch', error);
      this.snackBar.showFailure();
    }
    // Runs after a failure too. The line then shows the record's course again, and the next choice
    // can start a new loop; a leftover entry would block the line for good.
    want(undefined);
  }

  private async send(record: TableBasketItem, menucourse: number): Promise<void> {
    const line = await this.webshop.mapQDSBasketItemToBasketItemViewModel(record);
    // A false result is turned into an error so that a refusal takes the same path as a failed
    // call.
    if (!(await this.webshop.updateQDSItem(line.with({ menucourse })))) {
      throw new Error('the table has refused the course');
    }
    // Awaited while the choice still covers the old record. If the entry were cleared first, the
    // line could jump back to its former course until the new basket arrives.
    await this.inHouseOrder.GetTable(TableDataType.GroupBasked);
  }
}
