/*
 * Drives the home page of a seated guest. The seat and its open amount come from
 * InHouseOrderService, the rest from InHauseServiceSelectorService, which is provided per page and
 * shows nothing as loaded until the constructor has called load. The open amount steers most
 * choices: whether the overview opens or a notice appears, whether paying is active, and whether
 * leaving needs a question. Those questions are put through TableActions.
 */
import { Component, computed, inject, linkedSignal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { InlineSVGDirective } from '../../core/icons/inline-svg.directive';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { fillPlain } from '../../core/markup/fill';
import { SwipeDirective } from '../../core/views/swipe.directive';
import { TileComponent } from '../../core/widgets/tile.component';
import type { SecureCheckData } from '../../dialogs/generic/secure-check-dialog.component';
import { injectSwipeBack } from '../../shell/routing/inject-swipe-back';
import type { TableUiData } from '../../webshop/order/table-summary';
import { WebshopService } from '../../webshop/order/webshop.service';
import { InHouseOrderService } from '../table/in-house-order.service';
import { AppBannerComponent } from './app-banner.component';
import { InHauseServiceSelectorService } from './in-hause-service-selector.service';
import { leaveWhenSeatIsLost } from './leave-with-seat';
import { TableActions } from './table-actions';
import { TableFiguresComponent } from './table-figures.component';
import { TableHeadComponent } from './table-head.component';

const noOrdersYet: SecureCheckData = {
  title: 'phInHouse_Table_Overview_Empty_Title',
  description: 'phInHouse_Table_Overview_Empty_Desc',
  buttonTextAccept: 'phGlobal_Return',
  icon: 'tessaro-tisch-voll.svg',
};

/** Staying is the safe choice, so it is the second button that leaves. */
const leaveTable: SecureCheckData = {
  title: 'phInHauseService_Leave_Table_Dialog_Title',
  description: 'phInHauseService_Leave_Table_Content',
  buttonTextAccept: 'phGlobal_Return',
  buttonTextDeny: 'phInHauseService_Leave_Table_Dialog_Button',
  icon: 'tessaro-achtung.svg',
};

/** The home of a guest at a table: order, pay, call the service, leave. */
@Component({
  selector: 'inHauseServiceSelector',
  imports: [
    AppBannerComponent,
    InlineSVGDirective,
    LangKeyDirective,
    SwipeDirective,
    TableFiguresComponent,
    TableHeadComponent,
    TileComponent,
  ],
  providers: [InHauseServiceSelectorService],
  templateUrl: './in-hause-service-selector.component.html',
  styleUrls: ['./tile-page.scss', './in-hause-service-selector.component.scss'],
})
export class InHauseServiceSelectorComponent {
  private readonly router = inject(Router);
  private readonly language = inject(CoreLanguageService);
  private readonly webshop = inject(WebshopService);
  private readonly inHouseOrder = inject(InHouseOrderService);
  private readonly actions = inject(TableActions);
  protected readonly service = inject(InHauseServiceSelectorService);

  protected readonly swiperNavigateBack = injectSwipeBack();
  /**
   * Holds a number from the start although its type allows undefined, because the subject behind
   * the stream emits its current count on subscription.
   */
  protected readonly readyForPickUpCount = toSignal(this.service.readyForPickUpCount$);
  private readonly hasOpenItems = computed(() => this.inHouseOrder.UiData.open_amount > 0);
  /**
   * Needs both an amount to pay and payment after the order, which a group always has. With 12.50
   * open and payment up front it stays false, and so it does with 0 open.
   */
  protected readonly isPaymentButtonActive = computed(
    () => this.hasOpenItems() && this.service.orderWithoutPayment(),
  );
  /** Keeps its name behind the sheet that says that the table was closed. */
  private readonly seat = linkedSignal({
    source: () => this.inHouseOrder.UiData,
    // When table 7 is closed, the new seat has no table_no and the former value is kept, so the
    // title goes on naming table 7. The first run has no former value and takes the seat as it is.
    computation: (seat, former?: { value: TableUiData }) =>
      seat.table_no || !former ? seat : former.value,
  });
  protected readonly title = computed(() => {
    const { table_no, place_no, user_nickname } = this.seat();
    const tableNumberText = fillPlain(this.language.value('phInHouseService_Table'), { table_no });
    // A place of 0 or less is left blank instead of being shown as a number. A nickname replaces
    // this whole text in the title.
    const guestText = fillPlain(this.language.value('phInHouseService_Guest'), {
      seat_no: place_no > 0 ? place_no : '',
    });
    return `${tableNumberText}, ${user_nickname || guestText}`;
  });

  constructor() {
    // Set up before load, which may itself give up the table when there is no connection.
    leaveWhenSeatIsLost();
    void this.service.load();
  }

  protected navigateToTableOverview(): void {
    // With nothing open the overview would be empty, so a notice is shown in its place.
    if (this.hasOpenItems()) {
      void this.router.navigateByUrl('/inHouseTableOverview');
    } else {
      void this.actions.ask(noOrdersYet);
    }
  }

  protected navigateToMenuGroup(): void {
    void this.router.navigateByUrl('/menugroup');
  }

  protected navigateToPayment(): void {
    // The flag is handed over instead of being tested here, so a press while paying is inactive
    // still reaches TableActions.
    void this.actions.navigateToPayment(this.isPaymentButtonActive());
  }

  protected navigateToServiceCall(): void {
    void this.router.navigateByUrl('/servicecall');
  }

  protected async closeInHouseOrderingAsync(): Promise<void> {
    // Items in the cart that have not been ordered yet count as well, since leaving is then worth
    // a question.
    const isSomethingOpen = this.hasOpenItems() || this.webshop.getShippingCartItems().length > 0;
    // Only an explicit false, the deny button, leaves; another answer keeps the seat. With an open
    // amount of 0 and an empty cart the question is skipped and the guest leaves at once.
    if (!isSomethingOpen || (await this.actions.ask(leaveTable)) === false) {
      await this.inHouseOrder.leaveByChoice();
    }
  }
}
