/*
 * Shows short facts about a product, each only where it applies. Alcohol and caffeine need the
 * eCommerce setting and a value above zero, the deposit needs a product that has one, and the
 * price per unit needs either of the two conditions and a unit with a text. The setting and the
 * deposit key are read once, while unit and price follow the product input. When nothing applies,
 * the host is hidden, so it takes no space in the layout around it.
 */
import { Component, computed, inject, input } from '@angular/core';
import { LangKeyDirective } from '../../../core/language/lang-key.directive';
import { CoreUtils } from '../../../core/utilities/core-utils';
import { ProductBaseUnit } from '../../../store/models/product';
import { SOTProductViewModel } from '../../service/models/product-view-model';
import { SOTPricePipe } from '../../service/sot-price.pipe';
import { SOTService } from '../../service/sot.service';
import { depositKey } from '../widgets/display-settings';

/**
 * A unit without an entry gives undefined, and the template then leaves out the whole price per
 * unit. A further unit appears only once it has a key here.
 */
const unitKeys: Partial<Record<ProductBaseUnit, string>> = {
  [ProductBaseUnit.PIECE]: 'details_baseunit_piece',
  [ProductBaseUnit.LITER]: 'details_baseunit_liter',
  [ProductBaseUnit.KILO]: 'details_baseunit_kilo',
};

/** Alcohol, caffeine, price per unit and deposit. */
@Component({
  selector: 'sot-product-facts',
  imports: [LangKeyDirective, SOTPricePipe],
  template: `
    @let details = product().details;
    @if (use_eCommerce && details.alcohol_Content > 0) {
      <p><span langkey="details_alcohol"></span> {{ details.alcohol_Content }} %Vol.</p>
    }
    @if (use_eCommerce && details.caffeine_Content > 0) {
      <p><span langkey="details_caffeine"></span> {{ details.caffeine_Content }} mg</p>
    }
    @if (use_eCommerce || product().has_deposit) {
      @if (unitKey(); as key) {
        <p>{{ pricePerUnit() }} /1 <span [langkey]="key"></span></p>
      }
    }
    @if (product().has_deposit) {
      <p><span [langkey]="deposit_langkey"></span> {{ product().deposit | sotPrice }}</p>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      column-gap: var(--space-4);
      font: var(--type-note);
    }
    :host(:empty) {
      display: none;
    }
  `,
})
export class ProductFactsComponent {
  private readonly sot = inject(SOTService);

  readonly product = input.required<SOTProductViewModel>();

  protected readonly use_eCommerce = this.sot.GetSettings().use_eCommerce;
  protected readonly deposit_langkey = depositKey(this.sot);
  protected readonly unitKey = computed(() => unitKeys[this.product().details.item_Base_Unit]);
  /**
   * Worked out only when the template reads it, which it does just for a unit with a text. The
   * result is already formatted as currency, so the template adds no price pipe.
   */
  protected readonly pricePerUnit = computed(() => {
    const { item_Base_Price, item_Base_Factor } = this.product().details;
    return this.sot.formatCurrency(CoreUtils.pricePerUnit(item_Base_Price, item_Base_Factor));
  });
}
