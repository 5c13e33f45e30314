/*
 * Shows the description of a product as plain text, and fetches it only when nearView reports the
 * element. The request then waits its turn in one of the shared queues, and its answer becomes a
 * signal from which the text is computed.
 */
import { Component, computed, ElementRef, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { switchMap } from 'rxjs';
import { localised } from '../../core/language/current-locale';
import { CoreLogService } from '../../core/log/core-log.service';
import { textOf } from '../../core/markup/clean-markup';
import { nearView } from '../../core/pictures/near-view';
import { CoreUtils } from '../../core/utilities/core-utils';
import { Lock } from '../../core/utilities/lock';
import type { ProductDataModel, ProductDetailsDataModel } from '../../store/models/product';
import { ProductDetailsHelperService } from '../catalogue/product-details-helper.service';

/** Each product has details of its own to be fetched; a long list does so three at a time. */
const queues = [new Lock(), new Lock(), new Lock()];
/**
 * Counts over all instances: requests 0, 1 and 2 go to different queues, and 3 lines up behind 0.
 */
let asked = 0;

/** What a product without a picture has to say, as much as fits. */
@Component({ selector: 'qd-articledescription', template: '{{ description() }}' })
export class ArticleDescriptionComponent {
  private readonly log = inject(CoreLogService);
  private readonly productDetails = inject(ProductDetailsHelperService);

  readonly product = input.required<ProductDataModel>();

  private readonly details = toSignal(
    nearView(inject<ElementRef<Element>>(ElementRef).nativeElement).pipe(
      switchMap(() => queues[asked++ % queues.length].run(() => this.load())),
    ),
  );
  /**
   * Empty until the details are there, and also when loading failed. Entities are decoded first,
   * so that markup written with them reaches textOf as markup.
   */
  protected readonly description = computed(() => {
    const details = this.details();
    return details
      ? textOf(
          CoreUtils.decodeHTMLEntities(localised(details.details_de, details.details_en) ?? ''),
        )
      : '';
  });

  /**
   * Catches its errors, because toSignal would throw them again wherever the signal is read.
   */
  private async load(): Promise<ProductDetailsDataModel | undefined> {
    try {
      return await this.productDetails.GetProductDetails(this.product());
    } catch (error) {
      this.log.error('ArticleCardComponent.getProductDetailDataModel', 'catch', error);
      return undefined;
    }
  }
}
