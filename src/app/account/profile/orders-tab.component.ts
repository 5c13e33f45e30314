/*
 * Lists the customer's past orders as tiles, one year at a time. The observed history runs through
 * a chain of computed signals: orders grouped by year, the list of years, the year in effect and
 * finally the orders of that year. The guest's choice is the one writable signal in this chain, so
 * a new history or another choice updates the list by itself. A click on a tile opens the order by
 * its id.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { DateFormat } from '../../core/enumerations';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { CoreUtils } from '../../core/utilities/core-utils';
import { DateFormatHelper } from '../../core/utilities/date-format-helper';
import { EmptyPageComponent } from '../../core/widgets/empty-page.component';
import { describeOrderType, OrderHistoryViewModel, ordersByYear } from '../orders/order-history';
import { AccountTileComponent } from '../parts/account-tile.component';
import { UserProfileDetailService } from './user-profile-detail.service';

@Component({
  selector: 'qd-orderstab',
  imports: [AccountTileComponent, EmptyPageComponent],
  template: `
    @if (yearList().length) {
      <div class="qd-select-arrow">
        <select
          #field
          class="qd-input-text"
          [attr.aria-label]="language.value('phAccessibility_Year')"
          (change)="chosenYear.set(field.value)"
        >
          @for (year of yearList(); track year) {
            <option [value]="year" [selected]="year === selectedYear()">{{ year }}</option>
          }
        </select>
      </div>
      <div class="tiles">
        @for (order of ordersOfSelectedYear(); track order.id) {
          @let type = describeOrderType(order.order_type);
          <button
            accountTile
            [icon]="type.icon"
            [heading]="
              language.value('phUserProfileDetail_Order_List_Header') + ' ' + FormatDate(order)
            "
            (click)="NavigateToOrderDetail(order.id)"
          >
            <span
              >{{ language.value('phUserProfileDetail_Order_Location') }}
              {{ order.loc_label_de }}</span
            >
            <span
              >{{ language.value('phUserOrderDetail_Order_Service') }}
              {{ language.value(type.label) }}</span
            >
            <span
              >{{ language.value('phUserProfileDetail_Order_Amount') }}
              <b>{{ formatCurrency(order) }}</b></span
            >
          </button>
        }
      </div>
    } @else if (orderHistory()) {
      <qd-emptypage emptyContent="phUserProfileDetail_Empty_Order" />
    } @else if (orderHistory() === null) {
      <qd-emptypage emptyTitle="phEmptyPage_Title" emptyContent="phEmptyPage_Message" />
    }
  `,
  styles: `
    @use '../parts/screen';

    .qd-select-arrow {
      width: 120px;
      margin: 0 0 var(--space-3) auto;

      @media (min-width: 785px) {
        margin: 0 auto var(--space-4);
      }
    }
    select {
      background: var(--app-card);
    }
    b {
      color: var(--brand-ink);
      font-variant-numeric: tabular-nums;
    }
  `,
})
export class OrdersTabComponent {
  private readonly router = inject(Router);

  protected readonly language = inject(CoreLanguageService);
  /**
   * A template reaches only members of its class, so the imported function is made one.
   */
  protected readonly describeOrderType = describeOrderType;
  /**
   * Three states without orders have to stay apart: undefined before the first value, when the
   * template shows nothing, null, which brings the general empty page, and an empty list, which
   * says that there are no orders.
   */
  protected readonly orderHistory = toSignal(inject(UserProfileDetailService).followOrderHistory());
  /**
   * Undefined and null count as no orders here, so the signals below need no check of their own.
   */
  private readonly years = computed(() => ordersByYear(this.orderHistory() ?? []));
  /**
   * A map yields its keys in the order of insertion, so the grouping decides the order of the
   * years and with it which one is shown first.
   */
  protected readonly yearList = computed(() => [...this.years().keys()]);
  /**
   * Holds the text of the select field. The years in the map must therefore be strings too, or
   * `has()` would not find the chosen one.
   */
  protected readonly chosenYear = signal('');
  /**
   * Falls back to the first year before a choice is made and when the chosen one has left the
   * history. With 2024 and 2023 in the list and 2023 chosen, 2023 stays in effect until an update
   * no longer contains it; then 2024 is shown.
   */
  protected readonly selectedYear = computed(() =>
    this.years().has(this.chosenYear()) ? this.chosenYear() : this.yearList()[0],
  );
  /**
   * Undefined when there are no years, but the template reads it only after checking that the list
   * of years has entries.
   */
  protected readonly ordersOfSelectedYear = computed(() => this.years().get(this.selectedYear()));

  protected FormatDate({ order_at }: OrderHistoryViewModel): string {
    return DateFormatHelper.MomentAsString(order_at, DateFormat.DDMMYYYY);
  }

  /**
   * An order without a currency borrows that of the first order in the history: if that one is in
   * CHF, an amount of 12 is formatted as CHF. The index 0 exists because this runs only for an
   * order taken from that same list.
   */
  protected formatCurrency({ payment_amount, currency }: OrderHistoryViewModel): string {
    return CoreUtils.currencyFormatter(
      payment_amount,
      currency || this.orderHistory()?.[0].currency,
    );
  }

  protected NavigateToOrderDetail(id: number): void {
    void this.router.navigate(['/userOrderDetail', id]);
  }
}
