/*
 * Shows a basket line with its label, total and extras, and lets the guest change the amount, edit
 * or remove it. Amount and removal act directly on the line and on the service's basket, so the
 * parent needs no handler for them. Editing is merely announced through an output.
 */
import { Component, inject, input, output } from '@angular/core';
import { InlineSVGDirective } from '../../../core/icons/inline-svg.directive';
import { LangKeyDirective } from '../../../core/language/lang-key.directive';
import { SOTBasketProductViewModel } from '../../service/models/basket-line';
import { SOTPricePipe } from '../../service/sot-price.pipe';
import { SOTService } from '../../service/sot.service';
import { controlName } from '../widgets/control-names';
import { SOTAmountComponent } from '../widgets/sot-amount.component';

/** A line of the basket. Its price always includes the deposit. */
@Component({
  selector: 'li[sot-basket-line], div[sot-basket-line]',
  imports: [InlineSVGDirective, LangKeyDirective, SOTAmountComponent, SOTPricePipe],
  template: `
    <div class="sot-row">
      <h3>{{ line().label }}</h3>
      <span class="price">{{ line().totalSum | sotPrice }}</span>
    </div>
    <p class="note extras">{{ extras }}</p>
    @if (line().has_deposit) {
      <p class="note">(<span langkey="details_incl_deposit"></span>)</p>
    }
    <footer>
      <sot-amount [amount]="line().count" (amountChange)="setProductAmount($event)" />
      @if (canEdit()) {
        <button
          type="button"
          class="sot-sign"
          [attr.aria-label]="controlName('edit')"
          (click)="edited.emit()"
        >
          <span inlineSVG="sot/edit.svg"></span>
        </button>
      }
      <button
        type="button"
        class="sot-sign"
        [attr.aria-label]="controlName('remove')"
        (click)="removeProductFromBasket()"
      >
        <span inlineSVG="sot/close.svg"></span>
      </button>
    </footer>
  `,
  styles: `
    :host {
      display: block;
      padding: 16px 0 6px;
    }
    :host(li:not(:first-child)) {
      border-top: 2px solid var(--brand-page);
    }
    .sot-row,
    p {
      padding-inline: 4px;
    }
    h3,
    .price {
      font-size: var(--line-size, 25px);
      line-height: 1.16;
    }
    h3 {
      overflow-wrap: anywhere;
    }
    .extras {
      white-space: pre-line;
    }
    footer {
      display: flex;
    }
    sot-amount {
      margin-right: auto;
    }
    .sot-sign {
      outline-offset: -3px;
      color: var(--app-ink-soft);
    }
    .icon {
      width: 30px;
    }
  `,
})
export class BasketLineComponent {
  /**
   * Fetched once, on creation. Removal goes to this basket, so `line` is expected to be one of its
   * lines.
   */
  private readonly basket = inject(SOTService).GetBasket();

  readonly line = input.required<SOTBasketProductViewModel>();
  /**
   * Hides just the edit button; amount and removal stay available.
   */
  readonly canEdit = input(true);
  readonly edited = output<void>();

  protected readonly controlName = controlName;

  /**
   * A getter, so the text is built anew whenever the template is checked. The line breaks show
   * because `.extras` uses `white-space: pre-line`: "2x Dip" and "Käse" appear as "2x Dip," with
   * "Käse" below it. A line without extras gives an empty text.
   */
  protected get extras(): string {
    return this.line().extrasToStringArray().join(',\r\n');
  }

  protected setProductAmount(amount: number): void {
    // Keeps a line from staying in the basket with no units: going from 2 to 1 sets the count,
    // going from 1 to 0 takes the whole line out, just as the remove button does.
    if (amount > 0) {
      this.line().count = amount;
    } else {
      this.removeProductFromBasket();
    }
  }

  protected removeProductFromBasket(): void {
    // Passes the line object itself and not a position, so the call does not depend on where the
    // line stands in the list.
    this.basket.removeBasketProduct(this.line());
  }
}
