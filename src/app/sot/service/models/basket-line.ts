/*
 * Represents a line of the basket: a product, how many of it, and the chosen extra groups. Changes
 * to extras are passed to the group concerned, while `keep` holds the list of groups free of empty
 * ones and in a fixed order. Prices are worked out for one item first and then multiplied by the
 * count, without rounding the sums. The edit model takes a flat snapshot of a line, so that a
 * replacement can be built while the line itself stays unchanged.
 */
import { computed, signal } from '@angular/core';
import { CoreUtils } from '../../../core/utilities/core-utils';
import { areEqual, clampCount, SOTBasketItemExtraGroupViewModel, sumOf } from './basket-extras';
import type { SOTProductViewModel } from './product-view-model';
import { SOTVatList } from './vat-list';

/** A product with its count and extras. Whatever reads it in a template follows its changes. */
export class SOTBasketProductViewModel {
  private readonly units = signal(1);
  private readonly groups = signal<readonly SOTBasketItemExtraGroupViewModel[]>([]);

  /**
   * The computed values also depend on the signals inside the groups, so they are renewed when an
   * extra's count changes, even if the list of groups stays the same.
   */
  private readonly extrasPrice = computed(() => sumOf(this.groups(), (group) => group.priceSum));
  private readonly extrasDeposit = computed(() =>
    sumOf(this.groups(), (group) => group.depositSum),
  );
  private readonly extraTexts = computed(() =>
    this.groups().flatMap(({ extras }) => extras.flatMap((extra) => extra.toStringArray())),
  );

  constructor(readonly model: SOTProductViewModel) {}

  /** From 0 to 99. */
  get count(): number {
    return this.units();
  }

  set count(count: number) {
    this.units.set(clampCount(count));
  }

  /** Groups without a choice come first. */
  get extra_groups(): readonly SOTBasketItemExtraGroupViewModel[] {
    return this.groups();
  }

  get label(): string {
    return this.model.label;
  }

  /**
   * Without extras, and rounded, unlike `price`, which feeds the sums.
   */
  get basePrice(): number {
    return CoreUtils.moneyRound(this.model.price);
  }

  /** Of one item with its extras, like the deposit. */
  get price(): number {
    return this.model.price + this.extrasPrice();
  }

  get deposit(): number {
    return this.model.deposit + this.extrasDeposit();
  }

  get has_deposit(): boolean {
    return this.deposit > 0;
  }

  get priceSum(): number {
    return this.price * this.count;
  }

  get depositSum(): number {
    return this.deposit * this.count;
  }

  /**
   * With a price of 8.50, extras of 1.00, a deposit of 0.25 and a count of 2, this is 19.00 + 0.50
   * = 19.50.
   */
  get totalSum(): number {
    return this.priceSum + this.depositSum;
  }

  /** Extras and deposits are taxed like the product. */
  getVats(): SOTVatList {
    const vats = new SOTVatList();
    // The total includes the deposits. A product without a VAT rate is entered with the rate 0.
    vats.addVat(this.model.getPrices().vat ?? 0, this.totalSum);
    return vats;
  }

  /** One more unit of the extra, or of its sub extra. */
  addExtraGroup(query: number, extraId: number, subExtraId = 0): void {
    const known = this.groups().find((group) => group.query === query);
    if (known) {
      known.addExtra(extraId, subExtraId);
      return;
    }
    const group = SOTBasketItemExtraGroupViewModel.make(this.model, query, extraId, subExtraId);
    if (group) {
      this.keep([...this.groups(), group]);
    } else {
      console.error('SOTBasketProductViewModel addExtraGroup: fail add group');
    }
  }

  removeExtraGroup(query: number, extraId: number, subExtraId = 0): void {
    const known = this.groups().find((group) => group.query === query);
    if (known) {
      known.removeExtra(extraId, subExtraId);
      // The group may have lost its last extra; filtering again removes it from the line.
      this.keep(this.groups());
    } else {
      console.error('SOTBasketProductViewModel removeExtraGroup: extra not found');
    }
  }

  extrasToStringArray(): string[] {
    return this.extraTexts();
  }

  /** The same product with the same extras, however many of it. */
  isEqualTo(other: SOTBasketProductViewModel): boolean {
    return (
      this.model.product_id === other.model.product_id &&
      areEqual(this.extra_groups, other.extra_groups)
    );
  }

  /**
   * Drops groups without extras and sorts the rest by `query` within the two kinds. `isEqualTo`
   * compares groups by position and relies on this order.
   */
  private keep(groups: readonly SOTBasketItemExtraGroupViewModel[]): void {
    this.groups.set(
      groups
        .filter(({ extras }) => extras.length)
        .sort(
          (a, b) => Number(b.model.hasNoChoice) - Number(a.model.hasNoChoice) || a.query - b.query,
        ),
    );
  }
}

export interface SOTBasketEditExtra {
  count: number;
  extra_id: number;
  /** 0: none. */
  sub_extra_id: number;
}

export interface SOTBasketEditExtraGroup {
  query: number;
  extras: SOTBasketEditExtra[];
}

/** A plain copy of a line, from which the product screen builds the one that replaces it. */
export class SOTBasketProductEditModel {
  readonly product_id = this.view_model.model.product_id;
  readonly count = this.view_model.count;
  /**
   * An extra with sub extras becomes one entry for each of them. Extra 7 with sub extra 11 twice
   * and 12 once gives (2, 7, 11) and (1, 7, 12); a single extra 8 chosen three times gives (3, 8,
   * 0).
   */
  readonly extra_groups: SOTBasketEditExtraGroup[] = this.view_model.extra_groups.map(
    ({ query, extras }) => ({
      query,
      extras: extras.flatMap(({ count, extra_id, sub_extras }) =>
        sub_extras.length
          ? sub_extras.map((sub) => ({ count: sub.count, extra_id, sub_extra_id: sub.extra_id }))
          : [{ count, extra_id, sub_extra_id: 0 }],
      ),
    }),
  );

  constructor(readonly view_model: SOTBasketProductViewModel) {}
}
