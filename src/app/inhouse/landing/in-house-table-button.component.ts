/*
 * Shows a foldable button with two parts: a tab that opens and closes it, and an info area with
 * the open items and the open price that leads back to the order. All figures come from one signal
 * of TableSummary, so text, count and price belong to the same summary. Its isGroup flag picks
 * wording, icon and route together: group name and group route, or table number and table route.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { Router } from '@angular/router';
import { InlineSVGDirective } from '../../core/icons/inline-svg.directive';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { fillPlain } from '../../core/markup/fill';
import { TableSummary } from '../../webshop/order/table-summary';
import { WebshopService } from '../../webshop/order/webshop.service';

/** At the edge of the home screen: the table at which the guest sits, and the way back to it. */
@Component({
  selector: 'qd-inHouseTableButton',
  imports: [InlineSVGDirective],
  host: { '[class.collapsed]': '!expanded()' },
  template: `
    @let isGroup = uiData().isGroup;
    <button
      type="button"
      class="tab"
      [attr.aria-label]="language.value('phInHouse_Payment_Table')"
      [attr.aria-expanded]="expanded()"
      (click)="toggleExpand()"
    >
      <span inlineSVG="expand_less.svg"></span>
    </button>
    <button
      type="button"
      class="info"
      [inert]="!expanded()"
      (click)="isGroup ? navigateToGroupOrder() : navigateToTable()"
    >
      <small>{{
        language.value(isGroup ? 'phGroupOrder_Button_Text' : 'phInHouseService_Button_Text')
      }}</small>
      <strong>{{ isGroup ? uiData().group_name : tableNumberText() }}</strong>
      <span [inlineSVG]="isGroup ? 'tessaro-user-multi.svg' : 'tessaro-tisch-voll.svg'"></span>
      <span class="bill">
        <span>{{ openItemsText() }}</span>
        <b>{{ webshop.formatCurrency(uiData().open_price) }}</b>
      </span>
    </button>
  `,
  styleUrl: './in-house-table-button.component.scss',
})
export class InHouseTableButtonComponent {
  private readonly router = inject(Router);
  protected readonly language = inject(CoreLanguageService);
  protected readonly webshop = inject(WebshopService);

  protected readonly uiData = inject(TableSummary).current;
  /**
   * Starts open. When false, the host gets the class collapsed and the info button becomes inert,
   * so it takes neither focus nor clicks and only the tab still reacts.
   */
  protected readonly expanded = signal(true);
  /**
   * Used only when isGroup is false; a group shows its group_name in this place.
   */
  protected readonly tableNumberText = computed(() =>
    fillPlain(this.language.value('phInHouseService_Table'), { table_no: this.uiData().table_no }),
  );
  /**
   * With an open_amount of 3, the placeholder items_count is filled with 3.
   */
  protected readonly openItemsText = computed(() =>
    fillPlain(this.language.value('phInHouseService_Items'), {
      items_count: this.uiData().open_amount,
    }),
  );

  protected toggleExpand(): void {
    this.expanded.update((expanded) => !expanded);
  }

  protected navigateToTable(): void {
    // The result of the navigation is dropped on purpose: nothing here depends on whether the
    // router got there.
    void this.router.navigateByUrl('/inHauseServiceSelector');
  }

  protected navigateToGroupOrder(): void {
    void this.router.navigateByUrl('/groupOrderServiceSelector');
  }
}
