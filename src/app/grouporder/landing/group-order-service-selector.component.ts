/*
 * Joins the table's state, the guest's actions and the dialogs into the landing page of a group.
 * The component provides GroupTable and the page's services itself, so
 * GroupOrderServiceSelectorService, the basket child and the template read the same table, and the
 * instances end with the page. TableActions, GroupSheets and InHouseOrderService come from further
 * up and outlive it. Creating the component starts the loading; after that the handlers only read
 * current state and pass the work on.
 */
import { Component, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { TileComponent } from '../../core/widgets/tile.component';
import { InHauseServiceSelectorService } from '../../inhouse/landing/in-hause-service-selector.service';
import { TableActions } from '../../inhouse/landing/table-actions';
import { TableUnreadComponent } from '../../inhouse/landing/table-unread.component';
import { InHouseOrderService } from '../../inhouse/table/in-house-order.service';
import { OverlaySpinnerService } from '../../shell/page/overlay-spinner.service';
import { GroupBasketComponent, GroupBasketTexts } from '../parts/group-basket.component';
import { GroupPageComponent } from '../parts/group-page.component';
import { GroupSheets } from '../parts/group-sheets';
import { GroupTable } from '../parts/group-table';
import { ReadyBadgeComponent } from '../parts/ready-badge.component';
import { SentenceComponent } from '../parts/sentence.component';
import { GroupOrderServiceSelectorService } from './group-order-service-selector.service';

/** Staying is the safe choice, so it is the second button that leaves. */
const leaveGroup = {
  title: 'phGroupOrder_LeaveTable_Dialog_Title',
  description: 'phGroupOrder_LeaveTable_Dialog_Content',
  buttonTextAccept: 'phGlobal_Return',
  buttonTextDeny: 'phGroupOrder_LeaveTable_Dialog_Button',
};

/** The home of a group's member: send the basket, see the others, order, pay, call, leave. */
@Component({
  selector: 'groupOrderServiceSelector',
  imports: [
    GroupBasketComponent,
    GroupPageComponent,
    LangKeyDirective,
    ReadyBadgeComponent,
    RouterLink,
    SentenceComponent,
    TableUnreadComponent,
    TileComponent,
  ],
  providers: [
    GroupOrderServiceSelectorService,
    GroupTable,
    InHauseServiceSelectorService,
    OverlaySpinnerService,
  ],
  templateUrl: './group-order-service-selector.component.html',
  styleUrl: './group-order-service-selector.component.scss',
})
export class GroupOrderServiceSelectorComponent {
  private readonly actions = inject(TableActions);
  private readonly sheets = inject(GroupSheets);
  private readonly groupService = inject(GroupOrderServiceSelectorService);
  private readonly inHouseOrder = inject(InHouseOrderService);
  protected readonly group = inject(GroupTable);
  protected readonly service = inject(InHauseServiceSelectorService);

  /**
   * Keys, not finished texts: GroupBasketComponent looks them up when it renders. The deny key is
   * used only in the question that it asks before sending.
   */
  protected readonly basketTexts: GroupBasketTexts = {
    title: 'phGroupOrder_Landingpage_BasketTitle',
    worth: 'phGroupOrder_Landingpage_BasketContent',
    empty: 'phGroupOrder_Landingpage_EmptyBasketContent',
    send: 'phGroupOrder_Landingpage_SendGroupOrder_Btn',
    deny: 'phGlobal_Return',
  };
  /**
   * The signal itself is handed on, not its value, so each reader sees the present state. It is
   * false while there is no table, and true from the first item in posTable.
   */
  protected readonly hasOpenItems = this.groupService.has_open_items;

  constructor() {
    // A constructor cannot wait, so the page renders before the loading has finished.
    void this.service.load();
  }

  protected navigateToPayment(): Promise<void> {
    // The signal is read at the tap, so an order that was placed while the page stood open counts.
    return this.actions.navigateToPayment(
      this.hasOpenItems(),
      'phGroupOrder_NoOrderYet_Description',
    );
  }

  protected async closeGroupOrderingAsync(): Promise<void> {
    // The question is asked only if something is open: with no unpaid items and an empty group
    // basket, one item in the guest's own cart is enough. The accept button of leaveGroup means
    // going back, so true keeps the guest at the table and only an exact false leaves. Testing for
    // a falsy value instead would also leave on undefined.
    if (!this.groupService.isSomethingOpen() || (await this.sheets.ask(leaveGroup)) === false) {
      await this.inHouseOrder.leaveByChoice();
    }
  }
}
