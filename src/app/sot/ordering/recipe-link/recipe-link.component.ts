/*
 * Lists the products of one recipe link and passes the guest on to the one that is touched. The
 * link comes from the hand-over; it is checked and its list filtered once, at creation, so neither
 * changes while the screen is shown. If something else was handed over, the template draws nothing
 * and the constructor gives up. Opening a product and going back both pass through handOver.leave,
 * and both use the callback that came with the link: the first hands it on, the second runs it.
 */
import { Component, inject } from '@angular/core';
import { LangKeyDirective } from '../../../core/language/lang-key.directive';
import { SOTProductViewModel } from '../../service/models/product-view-model';
import { SOTRecipeLinkingViewModel } from '../../service/models/recipe-linking-view-model';
import { SOTService } from '../../service/sot.service';
import { BackButtonComponent } from '../widgets/back-button.component';
import { DishComponent } from '../widgets/dish.component';
import { injectProductHandOver } from '../widgets/hand-over';
import { LangCall } from '../widgets/lang-call.component';
import { ProductPictureComponent } from '../widgets/product-picture.component';
import { SOTScrollerComponent } from '../widgets/sot-scroller.component';
import { itemTagSettings } from '../widgets/display-settings';
import { TruncateTextDirective } from '../widgets/truncate-text.directive';

/** The products that the menu shows behind one card. */
@Component({
  selector: 'sot-recipelink',
  imports: [
    BackButtonComponent,
    DishComponent,
    LangCall,
    LangKeyDirective,
    ProductPictureComponent,
    SOTScrollerComponent,
    TruncateTextDirective,
  ],
  host: { class: 'sot-columns' },
  template: `
    @if (entry) {
      <header class="sot-product-head sot-dark">
        <sot-product-picture [path]="entry.image_path" [label]="entry.label" />
        <div>
          <h1 [originalText]="entry.label"></h1>
          <p [originalText]="entry.details.description"></p>
          <footer>
            <button
              type="button"
              class="btn ghost"
              langkey="details_info"
              (click)="showProductInfo(entry)"
            ></button>
          </footer>
        </div>
      </header>
      <div class="main">
        <sot-scroller-vertical>
          <div class="dishes">
            @for (product of products; track product.product_id) {
              <article
                sot-dish
                [product]="product"
                [price]="product.price"
                [showsTags]="tagSettings.isItemTagEnabled"
                (opened)="openProduct(product, entry)"
              ></article>
            }
          </div>
        </sot-scroller-vertical>
      </div>
      <aside>
        <h2 langkey="main_basket"></h2>
        <sot-backbtn (click)="back()" />
        <sot-langcall />
      </aside>
    }
  `,
  styles: `
    .dishes {
      padding: 24px 20px 24px 24px;
    }
    sot-backbtn {
      margin-top: auto;
    }
  `,
})
export class RecipeLinkComponent {
  private readonly sot = inject(SOTService);
  private readonly handOver = injectProductHandOver();

  protected readonly tagSettings = itemTagSettings(this.sot);
  /**
   * Has to stand above products, which reads it. When it is undefined, products is undefined too,
   * and the outer condition of the template keeps the loop from running.
   */
  protected readonly entry =
    this.handOver.product instanceof SOTRecipeLinkingViewModel ? this.handOver.product : undefined;
  /** What the menu hides, such as a dish out of season, is not listed here, either. */
  protected readonly products = this.entry?.sotProducts.filter(({ schadule }) => !schadule.hide);

  constructor() {
    // The fields are already set when this runs. What was handed over is passed on as it came,
    // whatever its type.
    if (!this.entry) {
      this.handOver.giveUp('RecipeLinkComponent', this.handOver.product);
    }
  }

  /**
   * The entry comes from the template, where the condition has already ruled out undefined; the
   * field itself would need another check.
   */
  protected openProduct(product: SOTProductViewModel, entry: SOTRecipeLinkingViewModel): void {
    const { itemGroup, callback } = this.handOver;
    // The entry goes along so that ProductComponent knows it as its recipeLink and can come back
    // to this list. The item group is passed on for the recommendations after adding, and the
    // callback so that a finished product leads to where the link was opened, without stopping
    // here again.
    this.handOver.leave(() => this.sot.OpenProduct(product, itemGroup, entry, callback));
  }

  protected back(): void {
    // The callback itself is handed over, not its result. Calling it here would lead away before
    // leave has begun.
    this.handOver.leave(this.handOver.callback);
  }

  protected showProductInfo(entry: SOTRecipeLinkingViewModel): void {
    // Doesn't pass through leave, because the guest stays on this screen and the hand-over is
    // still needed after the dialog.
    this.sot.OpenProductDialog(entry, true);
  }
}
