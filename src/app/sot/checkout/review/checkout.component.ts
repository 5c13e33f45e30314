/*
 * Lets the guest change the basket, open recommended products and pick a way to pay. Each choice
 * of payment ends in payWith, which stores the pay type and leads on to the pager step, if need be
 * after a question about the tip. Leaving for a product hands over a way back that remembers the
 * scroll position, and the constructor restores such a position when the page is built again.
 */
import { afterNextRender, Component, computed, inject, signal, viewChild } from '@angular/core';
import { InlineSVGDirective } from '../../../core/icons/inline-svg.directive';
import { LangKeyDirective } from '../../../core/language/lang-key.directive';
import { CoreImageDirective } from '../../../core/pictures/core-image.directive';
import { BasketLineComponent } from '../../ordering/menu/basket-line.component';
import { BackButtonComponent } from '../../ordering/widgets/back-button.component';
import { ProcessCardComponent } from '../../ordering/widgets/process-card.component';
import { SOTScrollerComponent } from '../../ordering/widgets/sot-scroller.component';
import { SOTStepperComponent } from '../../ordering/widgets/sot-stepper.component';
import { SOTBasketProductViewModel } from '../../service/models/basket-line';
import { PayType } from '../../service/models/order-post-model';
import { SOTProductViewModel } from '../../service/models/product-view-model';
import { SOTPricePipe } from '../../service/sot-price.pipe';
import { SOTService } from '../../service/sot.service';
import { RecommendationsComponent } from './recommendations.component';

/** Where the guest looks the basket over and chooses how to pay. */
@Component({
  selector: 'sot-checkout',
  imports: [
    BackButtonComponent,
    BasketLineComponent,
    CoreImageDirective,
    InlineSVGDirective,
    LangKeyDirective,
    ProcessCardComponent,
    RecommendationsComponent,
    SOTPricePipe,
    SOTScrollerComponent,
    SOTStepperComponent,
  ],
  host: { class: 'sot-columns', '[class.has_recs]': 'show_recommendations()' },
  templateUrl: './checkout.component.html',
  styleUrl: './checkout.component.scss',
})
export class CheckoutComponent {
  protected readonly sot = inject(SOTService);
  private readonly list = viewChild.required(SOTScrollerComponent);

  protected readonly basket = this.sot.GetBasket();
  protected readonly processCard = this.sot.currentCard;
  protected readonly recommendations = this.sot.GetRecommendations();
  /**
   * Decided once, when the page is built. Closing sets it to false and nothing here sets it back,
   * so the strip stays away until the page is created anew.
   */
  protected readonly show_recommendations = signal(this.recommendations.length > 0);
  protected readonly is_basket_empty = computed(() => this.basket.getCount() === 0);

  constructor() {
    // Reading the buffer also clears it, so a position serves one return only; without a buffer
    // the list starts at 0. The list is a required view child and can't be read in the
    // constructor, so the scrolling waits for the first render.
    const position = this.sot.GetAndClearCheckoutComponentBuffer()?.scroll_position ?? 0;
    afterNextRender(() => (this.list().area.scrollTop = position));
  }

  protected editProduct(line: SOTBasketProductViewModel): void {
    // Without a product to edit, nothing opens and the guest stays on this page.
    const copy = this.basket.getProductForEdit(line);
    if (copy) {
      void this.sot.OpenEditBasketProduct(copy, this.wayBack());
    }
  }

  protected openProduct(product: SOTProductViewModel): void {
    void this.sot.OpenProduct(product, null, null, this.wayBack());
  }

  protected closeRecommendations(): void {
    this.show_recommendations.set(false);
  }

  protected selectPayAtTerminal(): void {
    this.payWith(PayType.ecTerminal);
  }

  protected selectPayAtPOS(): void {
    this.payWith(PayType.atPOS);
  }

  protected selectPayAtCard(): void {
    // An empty basket goes to payWith as well, which returns at once, so the limit dialog can't
    // appear for an order of nothing. With a filled basket and a card over its limit, the dialog
    // opens and the pay type stays as it was.
    if (this.is_basket_empty() || this.sot.isCardUnderLimit) {
      this.payWith(PayType.atCard);
    } else {
      this.sot.OpenCardlimitDialog();
    }
  }

  protected back(): void {
    void this.sot.GoToMenu();
  }

  private payWith(payType: PayType): void {
    const { sot } = this;
    if (this.is_basket_empty()) {
      return;
    }
    // Stored before moving on, since the pager page reads the pay type to choose between the card
    // scan and the payment.
    sot.SetPayType(payType);
    // Card orders skip the tip even when the setting is on. For the others, moving on is left to
    // the dialog's callback, so the pager page doesn't open over the question.
    if (payType !== PayType.atCard && sot.GetSettings().request_tip) {
      sot.OpenTippingDialog(() => sot.GoToPager());
    } else {
      sot.GoToPager();
    }
  }

  /** Leads to the checkout as it is scrolled now. */
  private wayBack(): () => unknown {
    const { sot } = this;
    // Measured now and kept in the closure: a list left at 340 leads back to 340, even if this
    // page is gone when the function is called.
    const position = this.list().area.scrollTop;
    return () => sot.GoToCheckout(position);
  }
}
