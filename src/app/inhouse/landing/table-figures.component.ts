/*
 * Shows two figures of the table in a description list: the number of open items and the open sum.
 * Both are read from the current summary of TableSummary, the same source as the table button, so
 * the view follows each new summary without any code here.
 */
import { Component, inject } from '@angular/core';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { TableSummary } from '../../webshop/order/table-summary';
import { WebshopService } from '../../webshop/order/webshop.service';

/** What all guests of the table have ordered and not yet paid. */
@Component({
  selector: 'qd-tablefigures',
  imports: [LangKeyDirective],
  template: `
    <dl>
      <div>
        <dt langkey="phInHouseService_Ordered_Items"></dt>
        <dd>{{ uiData().open_amount }}</dd>
      </div>
      <div>
        <dt langkey="phInHouseService_Open_Bill"></dt>
        <dd>{{ webshop.formatCurrency(uiData().open_price) }}</dd>
      </div>
    </dl>
  `,
  styles: `
    dl {
      display: grid;
      gap: var(--space-2);
      margin: 0;
    }
    div {
      display: flex;
      align-items: baseline;
      justify-content: space-between;
      gap: var(--space-4);
    }
    dt {
      color: var(--app-ink-soft);
    }
    dd {
      margin: 0;
      font: var(--type-price);
      font-variant-numeric: tabular-nums;
    }
  `,
})
export class TableFiguresComponent {
  protected readonly webshop = inject(WebshopService);
  /**
   * A signal, which the template calls for each figure; the price is a bare number until
   * formatCurrency turns it into text.
   */
  protected readonly uiData = inject(TableSummary).current;
}
