/*
 * Holds the extras chosen for a product as a tree of groups, extras and sub extras, with their
 * counts, prices and texts. Counts and lists are signals, so sums computed from them follow a
 * change at any depth. Additions go down from the group, and the `make` methods return undefined
 * for a choice the product does not offer. On removal a count falls first and `tidied` then drops
 * what has reached zero, so an extra leaves its group once its last sub extra is gone.
 */
import { signal } from '@angular/core';
import type {
  SOTProductExtraGroupViewModel,
  SOTProductExtraItemViewModel,
} from './extra-view-models';
import type { SOTProductViewModel } from './product-view-model';

/**
 * Keeps counts within 0 to 99: 120 becomes 99, -1 becomes 0, and NaN becomes 0 through the `||`.
 */
export const clampCount = (count: number) => Math.min(Math.max(count || 0, 0), 99);

/**
 * An empty list gives 0.
 */
export function sumOf<T>(items: readonly T[], value: (item: T) => number): number {
  return items.reduce((sum, item) => sum + value(item), 0);
}

/**
 * Compares by position, so both lists must be in the same order. The sorting in `tidied` provides
 * that for extras, whatever order the guest chose them in.
 */
export function areEqual<T extends { isEqualTo(other: T): boolean }>(
  a: readonly T[],
  b: readonly T[],
): boolean {
  return a.length === b.length && a.every((item, index) => item.isEqualTo(b[index]));
}

/**
 * One unit shows the bare title, two show as "2x Title".
 */
const counted = (count: number, title: string) => (count > 1 ? `${count}x ${title}` : title);

/** An extra or a sub extra that the guest has chosen. */
abstract class ChosenExtra {
  /**
   * This and the next field read a constructor parameter property, which needs the parameters to
   * be assigned before field initialisers run, as TypeScript does with `useDefineForClassFields`
   * off.
   */
  readonly extra_id = this.model.id;
  readonly rez_id = this.model.rez_id;
  /**
   * A choice starts with one unit, so creating it already counts as the first addition.
   */
  protected readonly units = signal(1);

  constructor(
    readonly model: SOTProductExtraItemViewModel,
    readonly product: SOTProductViewModel,
  ) {}

  get title(): string {
    return this.model.title;
  }

  /**
   * Asked of the product at each reading and not stored here. An extra for which the product has
   * no prices counts as free.
   */
  protected get unitPrice(): number {
    return this.product.getExtraPrices(this.extra_id)?.discountPrice ?? 0;
  }

  protected get unitDeposit(): number {
    return this.product.getExtraPrices(this.extra_id)?.deposit ?? 0;
  }
}

/** Those that are left, in the order of the product's page. */
function tidied<T extends ChosenExtra & { count: number }>(extras: readonly T[]): T[] {
  // `filter` makes a new array, so the sort does not touch the one held in the signal, and the
  // signal notices the change.
  return extras.filter(({ count }) => count > 0).sort((a, b) => a.model.order - b.model.order);
}

export class SOTBasketItemSubExtraItemViewModel extends ChosenExtra {
  constructor(
    readonly parent: SOTBasketItemExtraItemViewModel,
    model: SOTProductExtraItemViewModel,
  ) {
    super(model, parent.product);
  }

  get count(): number {
    return this.units();
  }

  /**
   * A count of 0 does not remove the entry by itself; that happens when the parent's list is
   * tidied.
   */
  set count(count: number) {
    this.units.set(clampCount(count));
  }

  get priceSum(): number {
    return this.unitPrice * this.count;
  }

  get depositSum(): number {
    return this.unitDeposit * this.count;
  }

  isEqualTo(other: SOTBasketItemSubExtraItemViewModel): boolean {
    return this.extra_id === other.extra_id && this.count === other.count;
  }
}

/** With sub extras, its own price and number count once for each of their units. */
export class SOTBasketItemExtraItemViewModel extends ChosenExtra {
  /**
   * Stays empty for a single extra, whose number is kept in `units` instead.
   */
  private readonly subExtras = signal<readonly SOTBasketItemSubExtraItemViewModel[]>([]);

  private constructor(
    readonly parent: SOTBasketItemExtraGroupViewModel,
    model: SOTProductExtraItemViewModel,
  ) {
    super(model, parent.parent);
  }

  /** One unit, or nothing where the group offers no such choice. */
  static make(
    group: SOTBasketItemExtraGroupViewModel,
    extraId: number,
    subExtraId: number,
  ): SOTBasketItemExtraItemViewModel | undefined {
    // `void` turns the logged error into undefined, so that it can be returned as the refusal.
    const refuse = (reason: string) =>
      void console.error(`SOTBasketItemExtraItemViewModel constructor: ${reason}`);
    const item = group.model.extra_items.find(({ id }) => id === extraId);
    if (!item) {
      return refuse('extra for extra_id not found');
    }
    // True for both mismatches: a single extra that comes with a sub extra, and an extra with sub
    // extras that comes without one.
    if (item.is_single === subExtraId > 0) {
      return refuse(
        item.is_single
          ? 'sub_extra_id setted for single'
          : 'sub_extra_id not setted for not single',
      );
    }
    const extra = new SOTBasketItemExtraItemViewModel(group, item);
    if (!item.is_single) {
      extra.addSubExtra(subExtraId);
    }
    // The count is still 0 if `addSubExtra` did not find the sub extra, and then the extra is
    // refused as well.
    return extra.count ? extra : undefined;
  }

  get sub_extras(): readonly SOTBasketItemSubExtraItemViewModel[] {
    return this.subExtras();
  }

  get count(): number {
    return this.model.is_single ? this.units() : sumOf(this.sub_extras, ({ count }) => count);
  }

  /**
   * With sub extras the count is a sum and cannot be set; the attempt is logged and changes
   * nothing.
   */
  set count(count: number) {
    if (this.model.is_single) {
      this.units.set(clampCount(count));
    } else {
      console.error('SOTBasketItemExtraItemViewModel try set count with sub_extras');
    }
  }

  /**
   * With an extra at 1.00 and its sub extras twice at 0.50 and once at 0.30, the count is 3 and
   * the sum is 3.00 + 1.00 + 0.30 = 4.30. A single extra has no sub extras, so the second part is
   * 0.
   */
  get priceSum(): number {
    return this.unitPrice * this.count + sumOf(this.sub_extras, (sub) => sub.priceSum);
  }

  get depositSum(): number {
    return this.unitDeposit * this.count + sumOf(this.sub_extras, (sub) => sub.depositSum);
  }

  addSubExtra(subExtraId: number): void {
    const chosen = this.sub_extras.find(({ extra_id }) => extra_id === subExtraId);
    const item = this.model.sub_items.find(({ id }) => id === subExtraId);
    if (this.model.is_single) {
      console.error('SOTBasketItemExtraItemViewModel addSubExtra: try add sub_extra_id for single');
    } else if (chosen) {
      // The count is a signal of its own, so the list needs no new value here.
      chosen.count++;
    } else if (item) {
      this.subExtras.set(
        tidied([...this.sub_extras, new SOTBasketItemSubExtraItemViewModel(this, item)]),
      );
    } else {
      console.error(
        'SOTBasketItemSubExtraItemViewModel constructor: sub_extra for extra_id not found',
      );
      console.error('SOTBasketItemExtraItemViewModel addSubExtra: fail add extra');
    }
  }

  removeSubExtra(subExtraId: number): void {
    const chosen = this.sub_extras.find(({ extra_id }) => extra_id === subExtraId);
    if (chosen) {
      chosen.count--;
      // Takes the sub extra out if this was its last unit.
      this.subExtras.update(tidied);
    } else {
      console.error('SOTBasketItemExtraItemViewModel removeSubExtra: extra not found');
    }
  }

  /**
   * Each chosen sub extra gives its own text with the extra's title in front, such as "2x Pasta
   * (Penne)".
   */
  toStringArray(): string[] {
    return this.model.is_single
      ? [counted(this.count, this.title)]
      : this.sub_extras.map((sub) => counted(sub.count, `${this.title} (${sub.title})`));
  }

  isEqualTo(other: SOTBasketItemExtraItemViewModel): boolean {
    return (
      this.extra_id === other.extra_id &&
      this.count === other.count &&
      areEqual(this.sub_extras, other.sub_extras)
    );
  }
}

/** What the guest has chosen in one of a product's extra groups. */
export class SOTBasketItemExtraGroupViewModel {
  readonly query = this.model.query;

  private readonly chosen = signal<readonly SOTBasketItemExtraItemViewModel[]>([]);

  private constructor(
    readonly parent: SOTProductViewModel,
    readonly model: SOTProductExtraGroupViewModel,
  ) {}

  /** With its first unit, or nothing where the product offers no such choice. */
  static make(
    product: SOTProductViewModel,
    query: number,
    extraId: number,
    subExtraId: number,
  ): SOTBasketItemExtraGroupViewModel | undefined {
    const model = product.extraGroups.find((group) => group.query === query);
    const group = model && new SOTBasketItemExtraGroupViewModel(product, model);
    // Fails for an unknown group as well as for a refused extra, so both end in the same error
    // below.
    if (group?.addNew(extraId, subExtraId)) {
      return group;
    }
    console.error('SOTBasketItemExtraGroupViewModel constructor: fail add extra');
    return undefined;
  }

  get extras(): readonly SOTBasketItemExtraItemViewModel[] {
    return this.chosen();
  }

  get priceSum(): number {
    return sumOf(this.extras, (extra) => extra.priceSum);
  }

  get depositSum(): number {
    return sumOf(this.extras, (extra) => extra.depositSum);
  }

  get totalSum(): number {
    return this.priceSum + this.depositSum;
  }

  /**
   * A known extra grows by one unit, of itself or of the given sub extra; an unknown one is
   * created. A `subExtraId` of 0 stands for none.
   */
  addExtra(extraId: number, subExtraId = 0): void {
    const extra = this.extras.find(({ extra_id }) => extra_id === extraId);
    if (extra && subExtraId) {
      extra.addSubExtra(subExtraId);
    } else if (extra) {
      extra.count++;
    } else if (!this.addNew(extraId, subExtraId)) {
      console.error('SOTBasketItemExtraGroupViewModel addExtra: fail add extra');
    }
  }

  removeExtra(extraId: number, subExtraId = 0): void {
    const extra = this.extras.find(({ extra_id }) => extra_id === extraId);
    if (!extra) {
      console.error('SOTBasketItemExtraGroupViewModel removeExtra: extra not found');
    } else if (subExtraId) {
      extra.removeSubExtra(subExtraId);
    } else {
      extra.count--;
    }
    // Runs after each branch; an extra whose sub extras are all gone has a count of 0 and is
    // dropped here.
    this.chosen.update(tidied);
  }

  isEqualTo(other: SOTBasketItemExtraGroupViewModel): boolean {
    return this.query === other.query && areEqual(this.extras, other.extras);
  }

  /**
   * Returns false and leaves the list as it was if the extra is refused.
   */
  private addNew(extraId: number, subExtraId: number): boolean {
    const extra = SOTBasketItemExtraItemViewModel.make(this, extraId, subExtraId);
    if (extra) {
      this.chosen.set(tidied([...this.extras, extra]));
    }
    return !!extra;
  }
}
