import { localised, localisedUnlessBlank } from '../../core/language/current-locale';
import type { ProductUsingType } from '../../store/models/product';

/** The highest count of a basket line. */
export const MaxItemCount = 99;

export interface BasketItemExtraPrices {
  price: number;
  deposit: number;
}

/** What one piece of a product costs at one price level. */
export interface BasketItemPrices {
  price: number;
  priceWithDefaultExtras: number;
  deposit: number;
  /** In percent. */
  vat: number;
  /** By the extra's id. */
  extraPrices: Record<number, BasketItemExtraPrices>;
}

export class BasketItemExtraViewModel {
  product_extra_id!: number;
  /** The recipe and the product that the point of sale knows the extra by. */
  pos_rez_id!: number;
  pos_product_id!: number;
  count!: number;
  titleDE!: string;
  titleEN!: string;
  /** Above 0: has sub extras, which carry the same number below 0. */
  subIndex!: number;

  get title(): string {
    return localised(this.titleDE, this.titleEN);
  }
}

export type ShownExtra = Pick<BasketItemExtraViewModel, 'title' | 'count' | 'subIndex'>;

/** "Käse, 2x Pizza(Salami, 2x Oliven)": sub extras stand behind their own extra. */
export function extrasText(extras: readonly ShownExtra[]): string {
  const describe = (described: readonly ShownExtra[]) =>
    described.map(({ count, title }) => (count > 1 ? `${count}x ${title}` : title));
  return extras
    .filter(({ subIndex }) => subIndex >= 0)
    .map((extra) => {
      const subs = extras.filter(
        ({ subIndex }) => extra.subIndex > 0 && subIndex === -extra.subIndex,
      );
      const [text] = describe([extra]);
      return subs.length ? `${text}(${describe(subs).join(', ')})` : text;
    })
    .join(', ');
}

/** A line of the basket. Its amounts are for one piece, extras included. */
export class BasketItemViewModel {
  /** Its number in the basket; a line that is not in one may have none. */
  id: number | null = null;
  product_id!: number;
  pos_product_id!: number;
  labelDE!: string;
  labelEN!: string;
  usingtype!: ProductUsingType;
  noDiscount!: boolean;
  /** No discount makes a piece cheaper than that. */
  minDiscountPrice!: number;
  /** The price levels of the service and of the customer when the line was priced. */
  servicePe: number | null = null;
  userPe: number | null = null;
  wgrGroupId!: number;
  /** 0: none. */
  menucourse = 0;
  default_menucourse = 0;
  /** By price level. */
  pePrices: Record<number, BasketItemPrices> = {};
  fallbackPrices!: BasketItemPrices;
  /** The stored form of `count`. */
  itemcount = 1;
  /** YYYYMMDD, 0 for none. */
  valid_date = 0;
  /** The price that the guest has set, 0 for none. */
  variable_price = 0;
  product_extras: BasketItemExtraViewModel[] = [];
  comment = '';
  vatPercent = 0;
  /** Before the discount. */
  basePrice = 0;
  deposit = 0;
  appliedDiscount = 0;
  price = 0;

  get count(): number {
    return this.itemcount;
  }

  set count(count: number) {
    this.itemcount = Math.min(Math.max(count, 0), MaxItemCount);
  }

  /** Lines in the basket never change: a row that has one as its input would not redraw. */
  with(change: Partial<BasketItemViewModel> = {}): BasketItemViewModel {
    return Object.assign(new BasketItemViewModel(), this, change);
  }

  get label(): string {
    return localisedUnlessBlank(this.labelDE, this.labelEN);
  }
}
