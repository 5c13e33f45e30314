/*
 * Lists the sums of one order as rows: its parts, the total, the VAT lines and, where a voucher
 * pays a share, that share and the rest. All amounts come ready from the order; nothing is added
 * up here. The emphasis of the amount due sits on the total while there is no voucher share, and
 * moves to the final price once there is one. WebshopService formats each amount.
 */
import { Component, computed, inject, input } from '@angular/core';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { WebshopService } from '../../webshop/order/webshop.service';
import type { AddPurchaseOrderDataModel } from '../../webshop/rules/purchase-order';
import { vatLinesOf } from './payment-rules';

/** What an order costs, and what is left of that after the voucher. */
@Component({
  selector: 'qd-paymentsums',
  imports: [LangKeyDirective],
  template: `
    <dl>
      @for (part of parts(); track part.key) {
        <div>
          <dt [langkey]="part.key"></dt>
          <dd>{{ priceFormatter(part.amount) }}</dd>
        </div>
      }
      <div class="ruled total" [class.due]="!order().partialPaymentAmount">
        <dt langkey="phGlobal_Total"></dt>
        <dd>{{ priceFormatter(order().grossprice) }}</dd>
      </div>
      @for (line of vatLines(); track line.percent) {
        <div class="vat">
          <dt>
            MwSt. {{ line.letter }} {{ line.percent }}% (
            {{ priceFormatter(line.assessedAmount) }} )
          </dt>
          <dd>{{ priceFormatter(line.vat) }}</dd>
        </div>
      }
      @if (order().partialPaymentAmount; as voucherPart) {
        <div class="ruled">
          <dt langkey="phPayment_Webvoucher"></dt>
          <dd>-{{ priceFormatter(voucherPart) }}</dd>
        </div>
        <div class="due">
          <dt langkey="phPayment_FinalPrice"></dt>
          <dd>{{ priceFormatter(order().paymentAmount) }}</dd>
        </div>
      }
    </dl>
  `,
  styles: `
    dl {
      display: grid;
      gap: var(--space-2);
      margin: 0;
      font-variant-numeric: tabular-nums;
    }
    div {
      display: flex;
      justify-content: space-between;
      gap: var(--space-4);
    }
    dd {
      margin: 0;
      white-space: nowrap;
    }
    .ruled {
      margin-top: var(--space-1);
      padding-top: var(--space-3);
      border-top: 1px solid var(--app-line);
    }
    .total {
      font: var(--type-label);
    }
    .due {
      font: var(--type-title);
    }
    .vat {
      margin-top: calc(-1 * var(--space-1));
      color: var(--app-ink-soft);
      font: var(--type-note);
    }
  `,
})
export class PaymentSumsComponent {
  private readonly webshop = inject(WebshopService);

  /**
   * The rows are computed from this signal input, so a changed order has to arrive as a new
   * object. Changing the same object in place would not refresh them.
   */
  readonly order = input.required<AddPurchaseOrderDataModel>();

  protected readonly parts = computed(() => {
    const { baseprice, discountTotal, deposit, deliveryCost, tip } = this.order();
    const others = [
      { key: 'phGlobal_Discount', amount: discountTotal },
      { key: 'phGlobal_Deposit', amount: deposit },
      { key: 'phGlobal_DeliveryFee', amount: deliveryCost },
      { key: 'phWebshop_Shippingcart_tip', amount: tip },
    ];
    // The base price is shown even at 0, while the other rows drop out when their amount is 0 or
    // missing. With a base price of 20, a delivery cost of 2.5 and no discount, deposit or tip,
    // two rows remain: 20 and 2.5.
    return [{ key: 'phGlobal_Sum', amount: baseprice }, ...others.filter(({ amount }) => amount)];
  });
  /**
   * Letters follow the position in vatStats and are given before untaxed rates are removed, so the
   * order of that list matters. For 19% with no tax and 7% with 1.24, the one line left is B 7%.
   */
  protected readonly vatLines = computed(() => vatLinesOf(this.order().vatStats));

  protected priceFormatter(amount: number): string {
    return this.webshop.formatCurrency(amount);
  }
}
