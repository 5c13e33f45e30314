/*
 * Shows a product's picture, label, description and properties, with a single button that leads
 * back. The product is read once from the dialog data when the dialog is created. Without one, the
 * constructor logs an error and the template renders just the footer, so the guest can still
 * leave.
 */
import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { Component, inject } from '@angular/core';
import { LangKeyDirective } from '../../../core/language/lang-key.directive';
import { CoreLogService } from '../../../core/log/core-log.service';
import { dialogTitleId, SingleProductDialogData } from '../../service/kiosk-dialogs';
import { ProductPictureComponent } from '../widgets/product-picture.component';
import { Properties } from '../widgets/properties.component';
import { SOTScrollerComponent } from '../widgets/sot-scroller.component';

/** All that is known of a product. It changes nothing. */
@Component({
  selector: 'sot-singleproductdialog',
  imports: [LangKeyDirective, ProductPictureComponent, Properties, SOTScrollerComponent],
  host: { class: 'sot-dialog' },
  template: `
    @if (product) {
      <sot-product-picture [path]="product.image_path" [label]="product.label" />
      <sot-scroller-vertical>
        <h2 [id]="titleId">{{ product.label }}</h2>
        <p>{{ product.details.description }}</p>
        <sot-properties [product]="product" />
      </sot-scroller-vertical>
    }
    <footer class="sot-buttons">
      <button type="button" class="btn" langkey="button_back" (click)="Close()"></button>
    </footer>
  `,
  styles: `
    sot-scroller-vertical {
      flex: 0 1 815px;
    }
    p {
      margin-block: var(--space-2) var(--space-4);
      white-space: pre-line;
    }
  `,
})
export class SingleProductDialogComponent {
  private readonly dialogRef = inject(DialogRef);
  private readonly data = inject<SingleProductDialogData | null>(DIALOG_DATA);

  protected readonly titleId = dialogTitleId(this.dialogRef);
  /**
   * The data may be null, hence the optional chaining; `data` has to be initialised first. A plain
   * field suffices because the product does not change while the dialog is open.
   */
  protected readonly product = this.data?.product;

  constructor() {
    if (!this.product) {
      // A constructor runs in an injection context, so the log service can be requested here, and
      // only when there is something to report.
      inject(CoreLogService).error('SingleProductDialogComponent.constructor', 'no data.product');
    }
  }

  protected Close(): void {
    // Closes without a result, so the opener receives undefined.
    this.dialogRef.close();
  }
}
