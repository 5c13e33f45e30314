import { Component, inject, input } from '@angular/core';
import { Router } from '@angular/router';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { CoreLogService } from '../../core/log/core-log.service';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';
import { InHouseOrderService } from '../../inhouse/table/in-house-order.service';
import { NoReply } from '../../server/hub-client';
import {
  HubRequestStatus,
  InHouseOrderType,
  InHouseTable,
  TableBasketItem,
  TableDataType,
} from '../../server/table-records';
import { OverlaySpinnerService } from '../../shell/page/overlay-spinner.service';
import { WebshopService } from '../../webshop/order/webshop.service';
import { GroupSheets } from './group-sheets';
import { GroupTable } from './group-table';

/** Text keys: each screen has its own. */
export interface GroupBasketTexts {
  title: string;
  worth: string;
  empty: string;
  send: string;
  /** Of the question before sending. */
  deny: string;
}

/** What the group's basket holds, and the button with which any member sends it. */
@Component({
  selector: 'qd-groupbasket',
  template: `
    <div role="status">
      @if (group.basketCount() || titleWhenEmpty()) {
        <h2>{{ language.value(texts().title) }}:</h2>
      }
      <p>
        @if (group.basketCount(); as count) {
          <b>{{ count }}</b> {{ language.value(texts().worth) }}
          @if (group.basketPrice(); as price) {
            <b>{{ webshop.formatCurrency(price) }}</b>
          }
        } @else if (group.table()) {
          {{ language.value(texts().empty) }}
        }
      </p>
    </div>
    <button
      type="button"
      class="qd-button wide"
      [disabled]="!group.basketCount()"
      (click)="sendGroupOrder()"
    >
      {{ language.value(texts().send) }}
    </button>
  `,
  styles: `
    h2 {
      margin-bottom: var(--space-1);
      font: var(--type-name);
    }
    p {
      color: var(--app-ink-soft);
    }
    b {
      color: var(--brand-ink);
      font: var(--type-price);
      font-variant-numeric: tabular-nums;
      white-space: nowrap;
    }
  `,
})
export class GroupBasketComponent {
  private readonly log = inject(CoreLogService);
  private readonly router = inject(Router);
  private readonly overlay = inject(OverlaySpinnerService);
  private readonly snackBar = inject(SnackBarService);
  private readonly sheets = inject(GroupSheets);
  private readonly inHouseOrder = inject(InHouseOrderService);
  protected readonly language = inject(CoreLanguageService);
  protected readonly webshop = inject(WebshopService);
  protected readonly group = inject(GroupTable);
  private isSending = false;

  readonly texts = input.required<GroupBasketTexts>();
  readonly titleWhenEmpty = input(false);

  protected async sendGroupOrder(): Promise<void> {
    const table = this.group.table();
    if (this.isSending || !table) {
      return;
    }
    // Taken before the question is asked, since another member may send while it is open.
    const wasOrdered = orderedSince(table);
    this.isSending = true;
    try {
      const isConfirmed = await this.sheets.ask({
        title: 'phGroupOrder_SendOrderDialog_Title',
        description: 'phGroupOrder_SendOrderDialog_Description',
        buttonTextAccept: 'phGroupOrder_SendOrderDialog_AcceptBtn',
        buttonTextDeny: this.texts().deny,
      });
      if (isConfirmed && (await this.overlay.during(this.order(wasOrdered)))) {
        this.webshop.clearItems();
        // What the guest has not handed to the group is still in the own basket at the table.
        void this.webshop.syncQDSServerBasketToLocal();
        await this.router.navigateByUrl('/inHauseOrderConfirm');
      }
    } finally {
      this.isSending = false;
    }
  }

  /** A refusal or a lost answer is no failure if the kitchen has the dishes: they would come twice. */
  private async order(wasOrdered: (table: InHouseTable) => boolean): Promise<boolean> {
    const tag = 'GroupBasketComponent.sendGroupOrder';
    const { inHouseOrder } = this;
    const hadSeat = !!inHouseOrder.UserToken;
    let isUnanswered = false;
    let mayStillArrive = false;
    try {
      const { status } = await inHouseOrder.Order(InHouseOrderType.GroupBasket);
      if (status === HubRequestStatus.Okay) {
        return true;
      }
      this.log.error(tag, 'Order status not Okay', status);
    } catch (error) {
      this.log.error(tag, 'Order catch', error);
      isUnanswered = hadSeat;
      mayStillArrive = error instanceof NoReply;
    }
    await inHouseOrder.whenSettled();
    // A read that fails has logged why.
    const table = await inHouseOrder.GetTable(TableDataType.All).catch(() => undefined);
    if (table && wasOrdered(table)) {
      return true;
    }
    if (isUnanswered && (mayStillArrive || !table)) {
      inHouseOrder.warnOfUnconfirmedOrder();
    } else {
      this.snackBar.showFailure();
    }
    return false;
  }
}

/** Returns a check for a later table: true when these basket lines are gone and new items came. */
function orderedSince({ qdsTable, posTable }: InHouseTable): (later: InHouseTable) => boolean {
  const keyOf = ({ user_token, position }: TableBasketItem) => `${user_token}/${position}`;
  const lines = new Set(qdsTable.group_basket_items.map(keyOf));
  const dishes = new Set(posTable.items.map(({ id }) => id));
  return (later) =>
    !later.qdsTable.group_basket_items.some((line) => lines.has(keyOf(line))) &&
    later.posTable.items.some(({ id }) => !dishes.has(id));
}
