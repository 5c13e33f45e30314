/*
 * Offers additions to a product in steps, one group of cards per step. Choosing a card starts a
 * draft with a basket of its own; adding merges that basket into the order and moves on, while
 * going back to the cards drops it. The step index and the draft are the only state that changes,
 * and showStep closes the dialog when the index leaves the groups.
 */
import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { Component, inject, signal } from '@angular/core';
import { InlineSVGDirective } from '../../../core/icons/inline-svg.directive';
import { LangKeyDirective } from '../../../core/language/lang-key.directive';
import { dialogTitleId, ProductDialogData } from '../../service/kiosk-dialogs';
import { SOTProductViewModel } from '../../service/models/product-view-model';
import { SOTService } from '../../service/sot.service';
import { ProductDraft, startDraft } from '../extras/product-draft';
import { SOTScrollerComponent } from '../widgets/sot-scroller.component';
import { RecommendationDishComponent } from './recommendation-dish.component';
import { RecommendedProductComponent } from './recommended-product.component';

/** Leads through what goes with a product, one block of recommendations at a time. */
@Component({
  selector: 'sot-productRecommendationDialog',
  imports: [
    InlineSVGDirective,
    LangKeyDirective,
    RecommendationDishComponent,
    RecommendedProductComponent,
    SOTScrollerComponent,
  ],
  templateUrl: './product-dialog.component.html',
  styles: `
    :host {
      display: flex;
      width: 984px;
      height: 1480px;
      max-height: 100%;
    }
    .list {
      flex: 1;
      background: var(--brand-page);
      --scroller-ground: var(--brand-page);
    }
    .hideSteps {
      display: none;
    }
    sot-scroller-vertical {
      flex: 1;
      animation: fade-in var(--motion-screen) var(--ease);
    }
    .dishes {
      --columns: 3;
      --dish-height: 338px;
    }
  `,
})
export class ProductDialogComponent {
  private readonly sot = inject(SOTService);
  private readonly dialogRef = inject(DialogRef);

  protected readonly titleId = dialogTitleId(this.dialogRef);
  protected readonly data = inject<ProductDialogData>(DIALOG_DATA);
  /**
   * Built once when the dialog opens. Unavailable and hidden products go first and then the groups
   * left empty, so each step has something to show: groups with 2, 0 and 1 visible products become
   * two steps, 0 and 1.
   */
  protected readonly productGroups = this.data.recommendations
    .map(({ title, products }) => ({
      title,
      products: products.filter(({ is_available, schadule }) => is_available && !schadule.hide),
    }))
    .filter(({ products }) => products.length > 0);
  protected readonly selectedProductGroupIndex = signal(0);
  /** None while the cards are shown. */
  protected readonly draft = signal<ProductDraft | undefined>(undefined);

  constructor() {
    // With no group left there is no step to show, so the dialog closes itself. The timeout puts
    // this off until the constructor has finished and the dialog is set up.
    if (!this.productGroups.length) {
      setTimeout(() => this.dialogRef.close());
    }
  }

  protected selectProductDetail(product: SOTProductViewModel): void {
    // A product outside its schedule but not hidden still has a card, so the choice is checked
    // again here.
    if (product.is_available && product.schadule.active) {
      this.draft.set(startDraft(this.sot, product));
    }
  }

  protected backToDishListBtn(): void {
    // Drops the draft together with its basket; unless addBtn has merged it before, the order
    // stays as it was.
    this.draft.set(undefined);
  }

  protected addBtn(): void {
    const draft = this.draft();
    if (draft) {
      // Merged before the draft is cleared. Then the next group follows, or the dialog closes if
      // this was the last.
      this.sot.GetBasket().merge(draft.tempBasket);
      this.backToDishListBtn();
      this.continueBtn();
    }
  }

  protected backBtn(): void {
    this.showStep(this.selectedProductGroupIndex() - 1);
  }

  protected continueBtn(): void {
    this.showStep(this.selectedProductGroupIndex() + 1);
  }

  /** Before the first step and behind the last, the dialog ends. */
  private showStep(index: number): void {
    // On an array, "in" tests whether the index exists: with two groups 0 and 1 pass, while -1 and
    // 2 close the dialog.
    if (index in this.productGroups) {
      this.selectedProductGroupIndex.set(index);
    } else {
      this.dialogRef.close();
    }
  }
}
