/*
 * Shows the orders of a table grouped by seat, for as long as the guest has a seat and the point
 * of sale is connected. The overview service turns the table into seats, and the seats signal here
 * shapes them for the template, so a new table or language redraws the list. On opening, the page
 * starts to watch for a lost seat and checks the connection once; if that check fails, the guest
 * is sent to the start page.
 */
import { Component, computed, DestroyRef, inject, signal } from '@angular/core';
import { Router } from '@angular/router';
import { InlineSVGDirective } from '../../core/icons/inline-svg.directive';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { CoreLogService } from '../../core/log/core-log.service';
import { SwipeDirective } from '../../core/views/swipe.directive';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';
import { SubheaderComponent } from '../../shell/page/subheader.component';
import { injectSwipeBack } from '../../shell/routing/inject-swipe-back';
import { RouterHelperService } from '../../shell/routing/router-helper.service';
import { WebshopService } from '../../webshop/order/webshop.service';
import { leaveWhenSeatIsLost } from '../landing/leave-with-seat';
import { TableFiguresComponent } from '../landing/table-figures.component';
import { TableUnreadComponent } from '../landing/table-unread.component';
import { InHouseOrderService } from '../table/in-house-order.service';
import { InHouseTableOrderOverviewService } from './in-house-table-order-overview.service';
import { PickupStateComponent } from './pickup-state.component';
import { ReadyNoticeComponent } from './ready-notice.component';
import { counted, setExtraString, sumItems } from './seat-list';

/** Everything that was ordered to the table, seat by seat, and how far the kitchen is. */
@Component({
  selector: 'inHouseTableOverview',
  imports: [
    InlineSVGDirective,
    LangKeyDirective,
    PickupStateComponent,
    ReadyNoticeComponent,
    SubheaderComponent,
    SwipeDirective,
    TableFiguresComponent,
    TableUnreadComponent,
  ],
  providers: [InHouseTableOrderOverviewService],
  templateUrl: './in-house-table-overview.component.html',
  styleUrl: './in-house-table-overview.component.scss',
})
export class InHouseTableOverviewComponent {
  private readonly log = inject(CoreLogService);
  private readonly page = inject(DestroyRef);
  private readonly router = inject(Router);
  private readonly routerHelper = inject(RouterHelperService);
  private readonly snackBar = inject(SnackBarService);
  private readonly webshop = inject(WebshopService);
  /**
   * Provided by this component, so the list lives and ends with the page. Creating it also starts
   * a read of the table.
   */
  private readonly service = inject(InHouseTableOrderOverviewService);
  protected readonly inHouseOrder = inject(InHouseOrderService);

  protected readonly swiperNavigateBack = injectSwipeBack(() => this.navigateBack());
  /**
   * Stays false until the status has confirmed the connection.
   */
  protected readonly isConnected = signal(false);
  /**
   * Only guests get a name; other seats have an empty one. A seat without an id does not count as
   * the reader's own, even if her token were empty too, hence the extra test in isOwner.
   */
  protected readonly seats = computed(() =>
    this.service.tableSeats().map(({ id, isGuest, nickname, items }) => ({
      id,
      name: isGuest ? nickname : '',
      isOwner: id !== '' && id === this.inHouseOrder.UserToken,
      lines: sumItems(items),
    })),
  );
  /**
   * Plain functions, held as fields because a template can reach only members of its class.
   */
  protected readonly counted = counted;
  protected readonly setExtraString = setExtraString;

  constructor() {
    // Has to run in the constructor: it injects services and ties its subscription to the life of
    // this page.
    leaveWhenSeatIsLost();
    void this.checkConnection();
  }

  protected navigateBack(): void {
    this.routerHelper.navigateBackOr('/inHauseServiceSelector');
  }

  protected setItemPrice(price: number, count: number): string {
    // The price is for one piece: 2.5 with a count of 3 is formatted as 7.5.
    return this.webshop.formatCurrency(price * count);
  }

  private async checkConnection(): Promise<void> {
    // An error is logged here and then treated like a missing connection, so the two cases below
    // cover every outcome.
    const status = await this.inHouseOrder
      .GetStatus()
      .catch((error) => this.log.error('InHouseTableOverviewComponent', 'GetStatus', error));
    if (status?.has_pos_connection) {
      // The only place that sets the flag; it is not taken back while the page is open.
      this.isConnected.set(true);
    } else if (!this.page.destroyed) {
      // Skipped when the guest has left in the meantime, since a late answer must not pull her
      // away from another page.
      this.snackBar.showFailure();
      // Replaces the entry in the history, so that going back does not lead here again.
      await this.router.navigateByUrl('/', { replaceUrl: true });
    }
  }
}
