/*
 * Offers to read the table again for as long as the order service marks it as unread. Without that
 * mark the host is empty and takes up no space.
 */
import { Component, inject } from '@angular/core';
import { UnreadComponent } from '../../core/widgets/unread.component';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';
import { InHouseOrderService } from '../table/in-house-order.service';

/** Says why a page shows no orders. Empty once the table is read. */
@Component({
  selector: 'qd-tableunread',
  imports: [UnreadComponent],
  template: `
    @if (table.isUnread()) {
      <qd-unread text="phInHouse_Table_Unread" [read]="readAgain" />
    }
  `,
  styles: `
    :host:empty {
      display: none;
    }
  `,
})
export class TableUnreadComponent {
  private readonly snackBar = inject(SnackBarService);
  protected readonly table = inject(InHouseOrderService);

  /**
   * An arrow function, because it is handed over as an input and must keep its this. A failed read
   * ends in a message instead of a rejection.
   */
  protected readonly readAgain = () => this.table.reread().catch(() => this.snackBar.showFailure());
}
