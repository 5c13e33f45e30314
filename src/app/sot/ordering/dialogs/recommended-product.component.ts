/*
 * Works on one basket line of a recommended product and derives from it which extras can be
 * chosen, which price to show and whether the product may be added. A local flag switches between
 * the extras and the product information. The component puts nothing into a basket itself; the
 * outcome leaves it through its outputs.
 */
import { Component, computed, input, output, signal } from '@angular/core';
import { InlineSVGDirective } from '../../../core/icons/inline-svg.directive';
import { LangKeyDirective } from '../../../core/language/lang-key.directive';
import { SOTBasketProductViewModel } from '../../service/models/basket-line';
import { SOTPricePipe } from '../../service/sot-price.pipe';
import { ExtraOptionComponent } from '../extras/extra-option.component';
import {
  getBasketProductShownBasePrice,
  isComplete,
  optionsOf,
  visibleExtragroups,
} from '../extras/extras-selection';
import { RequirementComponent } from '../extras/requirement.component';
import { ProductPictureComponent } from '../widgets/product-picture.component';
import { ProductTagsComponent } from '../widgets/product-tags.component';
import { Properties } from '../widgets/properties.component';
import { SOTScrollerComponent } from '../widgets/sot-scroller.component';
import { TruncateTextDirective } from '../widgets/truncate-text.directive';

/** A recommended product within the dialog, with all its extra groups in one list. */
@Component({
  selector: 'sot-recommended-product',
  imports: [
    ExtraOptionComponent,
    InlineSVGDirective,
    LangKeyDirective,
    ProductPictureComponent,
    ProductTagsComponent,
    Properties,
    RequirementComponent,
    SOTPricePipe,
    SOTScrollerComponent,
    TruncateTextDirective,
  ],
  host: { class: 'sot-dialog' },
  templateUrl: './recommended-product.component.html',
  styles: `
    :host {
      flex: 1;
      gap: var(--space-4);
      width: auto;
    }
    sot-scroller-vertical {
      flex: 1;
    }
    section {
      display: grid;
      gap: var(--space-2);
      padding-bottom: var(--space-4);
    }
    .description {
      white-space: pre-line;
    }
    .about {
      align-items: center;
    }
  `,
})
export class RecommendedProductComponent {
  readonly line = input.required<SOTBasketProductViewModel>();
  readonly titleId = input.required<string>();
  readonly isItemTagEnabled = input(false);
  readonly back = output<void>();
  readonly added = output<void>();

  protected readonly showInfo = signal(false);
  /**
   * Groups without a choice are left out, but they still count in the price and in `isComplete`.
   * Variants are flattened: an extra with two variants gives two options, a single extra gives
   * one.
   */
  protected readonly groups = computed(() =>
    visibleExtragroups(this.line().model).map((group) => ({ group, options: optionsOf(group) })),
  );
  protected readonly showsExtras = computed(() => this.groups().length > 0 && !this.showInfo());
  /**
   * While the extras are listed, the price stays at the base price plus the fixed extras and does
   * not move with the guest's choice. A product for 8.90 with a fixed dip for 0.40 shows 9.30,
   * whether or not cheese is chosen as well. Otherwise the line's total is shown.
   */
  protected readonly price = computed(() =>
    this.showsExtras() ? getBasketProductShownBasePrice(this.line()) : this.line().totalSum,
  );
  /**
   * `isComplete` looks at all groups, the hidden ones too, so a fixed obligatory group that could
   * not be filled also prevents adding.
   */
  protected readonly canAddProductToBasket = computed(
    () => this.line().model.is_available && isComplete(this.line()),
  );

  protected add(): void {
    // Keeps the rule that `added` is emitted only for an available and complete line, however this
    // method is reached.
    if (this.canAddProductToBasket()) {
      this.added.emit();
    }
  }
}
