/*
 * Collects the lines of an order and derives its totals, VAT list and the model that is posted.
 * The lines sit in a signal and have signals of their own, so the computed totals follow both a
 * changed list and a changed count within a line. Products enter through `addBasketProduct`, which
 * joins equal lines. Operations on an existing line go by identity, so callers must pass an object
 * taken from `products`.
 */
import { computed, signal } from '@angular/core';
import { Subject } from 'rxjs';
import { Ordertype } from '../../../core/enumerations';
import { CoreUtils } from '../../../core/utilities/core-utils';
import { sumOf } from './basket-extras';
import { SOTBasketProductEditModel, SOTBasketProductViewModel } from './basket-line';
import { PayType, postProductOf, SOTOrderPostModel, VatLevel } from './order-post-model';
import type { SOTPriceContext } from './price-context';
import type { SOTProductViewModel } from './product-view-model';
import { SOTVatList } from './vat-list';

const { moneyRound } = CoreUtils;

/** Sums are added up as they are and rounded once. */
export class SOTBasket {
  private readonly lines = signal<readonly SOTBasketProductViewModel[]>([]);
  private readonly merged = new Subject<void>();

  /** Another basket's lines have come in. */
  readonly BasketChanged = this.merged.asObservable();

  readonly getTotalSum = computed(() => moneyRound(sumOf(this.lines(), (line) => line.totalSum)));
  readonly getDepositSum = computed(() =>
    moneyRound(sumOf(this.lines(), (line) => line.depositSum)),
  );
  readonly getCount = computed(() => sumOf(this.lines(), (line) => line.count));
  /**
   * The start list and the lists of the lines are built anew on each run, so rounding the entries
   * in place does not alter what the lines report.
   */
  readonly getVats = computed(() => {
    const list = this.lines().reduce((all, line) => all.merge(line.getVats()), new SOTVatList());
    for (const entry of list.vats) {
      entry.amount = moneyRound(entry.amount);
      entry.vat = moneyRound(entry.vat);
    }
    return list;
  });

  constructor(private readonly context: SOTPriceContext) {}

  get products(): readonly SOTBasketProductViewModel[] {
    return this.lines();
  }

  addProduct(product: SOTProductViewModel, atFront = false): void {
    this.addBasketProduct(new SOTBasketProductViewModel(product), atFront);
  }

  /** An equal line grows instead. */
  addBasketProduct(line: SOTBasketProductViewModel, atFront = false): void {
    let lines = this.lines();
    const equal = lines.find((known) => known.isEqualTo(line));
    if (equal) {
      // The count's setter caps the sum at 99: 60 and 50 become 99.
      equal.count += line.count;
    } else {
      lines = atFront ? [line, ...lines] : [...lines, line];
    }
    // Also drops a line that came in with a count of 0. `filter` returns a new array in either
    // case, so the signal is updated.
    this.lines.set(lines.filter(({ count }) => count > 0));
  }

  removeBasketProduct(line: SOTBasketProductViewModel): void {
    if (this.holds(line, 'removeProduct')) {
      this.lines.update((lines) => lines.filter((known) => known !== line));
    }
  }

  /** Empties the other basket. */
  merge(other: SOTBasket): void {
    // The line objects themselves move over and are not copied, so the other basket has to be
    // cleared for the two not to share them.
    other.products.forEach((line) => this.addBasketProduct(line));
    this.merged.next();
    other.clear();
  }

  /**
   * The new line takes the old one's position and is not joined with an equal one elsewhere.
   */
  replaceProduct(old: SOTBasketProductViewModel, line: SOTBasketProductViewModel): void {
    if (this.holds(old, 'replaceProduct')) {
      this.lines.update((lines) => lines.map((known) => (known === old ? line : known)));
    }
  }

  /**
   * Null if the line is no longer in the basket.
   */
  getProductForEdit(line: SOTBasketProductViewModel): SOTBasketProductEditModel | null {
    return this.holds(line, 'replaceProduct') ? new SOTBasketProductEditModel(line) : null;
  }

  clear(): void {
    this.lines.set([]);
  }

  cretaeCopyAsSOTBasketModel(
    paymenttype: PayType,
    cardno: string,
    pagerno: number,
  ): SOTOrderPostModel {
    // Each order type other than pickup is posted at the in-house level.
    const vatLevel =
      this.context.GetOrderType() === Ordertype.pickup ? VatLevel.pickup : VatLevel.inHouse;
    return {
      paymenttype,
      cardno,
      pagerno,
      customer: 0,
      webvoucherno: 0,
      tip: 0,
      price: this.getTotalSum(),
      discount_percentage: this.context.GetBestDiscountPercent(),
      products: this.lines().map((line) => postProductOf(line, vatLevel)),
    };
  }

  /**
   * Compares by identity: an equal line that is a different object is not found. A miss is only
   * logged, and the callers then leave the basket as it is.
   */
  private holds(line: SOTBasketProductViewModel, operation: string): boolean {
    const isHeld = this.lines().includes(line);
    if (!isHeld) {
      console.debug(`Basket ${operation}: product not found`);
    }
    return isHeld;
  }
}
