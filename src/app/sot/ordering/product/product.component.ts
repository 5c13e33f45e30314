/*
 * Turns the product handed over into a draft and puts it into the basket when the guest confirms.
 * What was handed over is examined once, at creation: an edit model means that a line of the
 * basket will be replaced, a plain product that a new one will be merged. Until then the code here
 * leaves the basket alone. The add button depends on both the draft and the step reached in the
 * extras. Adding and going back both pass through handOver.leave, while a hand-over without a
 * usable product is given up in the constructor.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { InlineSVGDirective } from '../../../core/icons/inline-svg.directive';
import { LangKeyDirective } from '../../../core/language/lang-key.directive';
import { SOTBasketProductEditModel } from '../../service/models/basket-line';
import { SOTProductViewModel } from '../../service/models/product-view-model';
import { SOTPricePipe } from '../../service/sot-price.pipe';
import { SOTService } from '../../service/sot.service';
import {
  extraRows,
  getBasketProductShownBasePrice,
  isComplete,
  visibleExtragroups,
} from '../extras/extras-selection';
import { startDraft } from '../extras/product-draft';
import { showProductRecommendations } from '../extras/recommend';
import { BackButtonComponent } from '../widgets/back-button.component';
import { injectProductHandOver } from '../widgets/hand-over';
import { LangCall } from '../widgets/lang-call.component';
import { ProductPictureComponent } from '../widgets/product-picture.component';
import { ProductTagsComponent } from '../widgets/product-tags.component';
import { Properties } from '../widgets/properties.component';
import { SOTScrollerComponent } from '../widgets/sot-scroller.component';
import { itemTagSettings } from '../widgets/display-settings';
import { TruncateTextDirective } from '../widgets/truncate-text.directive';
import { ExtrasStepsComponent } from './extras-steps.component';
import { ProductFactsComponent } from './product-facts.component';

/** One product, put together step by step, or a basket line being changed. */
@Component({
  selector: 'sot-product',
  imports: [
    BackButtonComponent,
    ExtrasStepsComponent,
    InlineSVGDirective,
    LangCall,
    LangKeyDirective,
    ProductFactsComponent,
    ProductPictureComponent,
    ProductTagsComponent,
    Properties,
    SOTPricePipe,
    SOTScrollerComponent,
    TruncateTextDirective,
  ],
  host: { class: 'sot-columns' },
  templateUrl: './product.component.html',
  styleUrl: './product.component.scss',
})
export class ProductComponent {
  private readonly sot = inject(SOTService);
  private readonly handOver = injectProductHandOver();
  /**
   * The fields from here down to stepCount build on one another and are set from top to bottom, so
   * their order has to stay.
   */
  private readonly edited =
    this.handOver.product instanceof SOTBasketProductEditModel ? this.handOver.product : undefined;
  private readonly product = this.edited?.view_model.model ?? this.handOver.product;

  protected readonly tagSettings = itemTagSettings(this.sot);
  protected readonly isFromRecipeLinking = !!this.handOver.recipeLink;
  /**
   * Anything but a product, such as a recipe link, gives no draft, and the constructor then gives
   * up. Code that uses the draft must allow for undefined.
   */
  protected readonly draft =
    this.product instanceof SOTProductViewModel
      ? startDraft(this.sot, this.product, this.edited)
      : undefined;

  protected readonly stepIndex = signal(0);
  /**
   * Counted once, at creation. It has to count the same groups as the steps of
   * ExtrasStepsComponent, because stepIndex is compared with it.
   */
  private readonly stepCount = this.draft?.tempProduct.model.has_extras
    ? visibleExtragroups(this.draft.tempProduct.model).length
    : 0;

  protected readonly extraRows = extraRows;
  protected readonly shownBasePrice = getBasketProductShownBasePrice;

  private readonly canAddProductToBasket = computed(() => {
    const line = this.draft?.tempProduct;
    return !!line && line.model.is_available && line.model.schadule.active && isComplete(line);
  });
  /**
   * A complete line isn't enough while steps remain. With three groups the button waits for index
   * 2, even if the requirements of all three are met from the start. With one group or none, only
   * the line decides.
   */
  protected readonly AddProductButtonStateActive = computed(
    () => this.canAddProductToBasket() && this.stepIndex() >= this.stepCount - 1,
  );

  constructor() {
    if (!this.draft) {
      this.handOver.giveUp('ProductComponent', this.product);
    }
  }

  protected addToBasket(): void {
    const { sot, draft, edited, handOver } = this;
    // The state is checked here too, so a call while the button is inactive changes nothing.
    if (!draft || !this.AddProductButtonStateActive()) {
      return;
    }
    // All changes to the basket are inside the function given to leave, so none happens before
    // leave runs it.
    handOver.leave(() => {
      if (edited) {
        sot.GetBasket().replaceProduct(edited.view_model, draft.tempProduct);
      } else {
        sot.GetBasket().merge(draft.tempBasket);
      }
      // An edit started from the menu passes no item group, and then nothing is recommended.
      if (handOver.itemGroup) {
        showProductRecommendations(sot, handOver.itemGroup, this.tagSettings.isItemTagEnabled);
      }
      // Comes last, so the basket already holds the product when the callback leads away.
      handOver.callback();
    });
  }

  protected back(): void {
    // A product opened from a recipe link goes back to that link, not to where the link was
    // opened. The link gets the same group and callback again, so going back once more from there
    // still works.
    const { recipeLink, itemGroup, callback } = this.handOver;
    this.handOver.leave(() =>
      recipeLink ? this.sot.OpenProduct(recipeLink, itemGroup, null, callback) : callback(),
    );
  }

  protected showProductInfo(product: SOTProductViewModel): void {
    this.sot.OpenProductDialog(product, true);
  }
}
