/*
 * Works out from the content store what the items of an order may cost, and refuses order types,
 * products and extras that are not on offer. The constructor settles the kind of order and its
 * settings first, because the range, price level, deposit and VAT that `line` picks depend on
 * them. `ways` then calls `line` for each combination of discount and sign-in moment. Sums stay in
 * the units of the records and become whole cents only when a line is finished.
 */
import { Refusal } from '../check.ts';
import type { ContentStore } from '../content.ts';
import {
  cents,
  kinds,
  uses,
  type Line,
  type OrderItem,
  type PurchaseOrder,
} from './purchase-order.ts';

interface Priced {
  id: number;
  price: number;
  dep: number;
  dep_ah: number;
  prices?: { pe: number; price: number; dep: number; dep_ah: number }[];
}

interface Product extends Priced {
  label_de: string;
  usingtype: number;
  vat: number;
  vat_ah: number;
  noDiscount?: boolean;
  minDiscountPrice?: number;
}

interface OrdertypeSettings extends Record<`use_${string}`, boolean | undefined> {
  id: number;
  sortiment: string;
  default_pe: number;
}

export interface ShopSettings {
  ordertypes: OrdertypeSettings[];
  has_adyen: boolean;
  has_wallee: boolean;
  order_inhouse_without_payment: boolean;
}

/** What the location of an order sells in the way that it is ordered, and at which prices. */
export class PriceList {
  readonly settings: ShopSettings;
  readonly kind: number;
  /**
   * Its `id` can differ from `kind`: a fixed basket takes the voucher settings, and vouchers may
   * take those of deliveries. Decisions about the kind of order must therefore use `kind`.
   */
  readonly ordertype: OrdertypeSettings;
  private readonly content: ContentStore;
  private readonly order: PurchaseOrder;

  constructor(content: ContentStore, order: PurchaseOrder) {
    this.content = content;
    this.order = order;
    // The store must hold a record of type 1013 before a price list is made, as the cast checks
    // nothing.
    this.settings = content.all(1013)[0] as unknown as ShopSettings;
    // `Math.abs` lets both 4 and -4 count, so topping up credit is treated like buying a voucher.
    // One ordinary product among the items keeps the order a delivery.
    const buysVouchers =
      order.ordertype === kinds.delivery &&
      order.items.every(({ usingtype }) => Math.abs(usingtype) === uses.voucher);
    this.kind = buysVouchers ? kinds.voucher : order.ordertype;
    const ofKind = (kind: number) => this.settings.ordertypes.find(({ id }) => id === kind);
    // Vouchers without a type of their own borrow the range of deliveries, but not their prices.
    const delivery = ofKind(kinds.delivery);
    // The spread makes a copy, so setting `default_pe` to 0 leaves the stored delivery settings as
    // they are.
    const ordertype =
      ofKind(this.kind === kinds.fixedBasket ? kinds.voucher : this.kind) ??
      (delivery && { ...delivery, default_pe: 0 });
    if (!ordertype) {
      throw new Refusal(400, `Order type ${order.ordertype} is not offered`);
    }
    this.ordertype = ordertype;
  }

  /**
   * Every right way to price the items. A line keeps the price level that it was shown at, so those
   * from before the customer signed in may stand at the service's level.
   */
  ways(customerLevel: number, discounts: number[]): Line[][] {
    const { items } = this.order;
    // Items before `place` are priced at level -1, the rest at the customer's level. With two
    // items and level 3, the places 0, 1 and 2 give the levels 3/3, -1/3 and -1/-1. A negative
    // customer level needs just one place, since no index is below 0.
    const signInPlaces = customerLevel < 0 ? [0] : [...items.keys(), items.length];
    return [...new Set(discounts)].flatMap((discount) =>
      signInPlaces.map((place) =>
        items.map((item, index) => this.line(item, index < place ? -1 : customerLevel, discount)),
      ),
    );
  }

  private line(item: OrderItem, customerLevel: number, discount: number): Line {
    const range = `${this.order.location}_${this.ordertype.sortiment}`;
    const product = find<Product>(this.content.all(17, range), item.product_id, 'product');
    const leavesHouse = this.kind === kinds.pickup || this.kind === kinds.delivery;
    const knows = (level: number) => product.prices?.some(({ pe }) => pe === level);
    const { default_pe } = this.ordertype;
    // The customer's level counts only if the product lists prices for both that level and the
    // default one. With default 0 and customer level 3, a product that lists only level 3 falls
    // back to level 0, and `atLevel` then takes the price on the record itself.
    const level = knows(default_pe) && knows(customerLevel) ? customerLevel : default_pe;
    const atLevel = (priced: Priced) => priced.prices?.find(({ pe }) => pe === level) ?? priced;
    const depositOf = ({ dep, dep_ah }: Omit<Priced, 'id'>) => (leavesHouse ? dep_ah : dep);

    // For these items the amount comes from the order, as the content holds no price to charge.
    const hasOwnPrice =
      this.kind === kinds.fixedBasket || (product.usingtype === uses.voucher && !product.price);
    let base = hasOwnPrice ? item.variable_price : atLevel(product).price;
    let deposit = depositOf(product);
    // Besides naming the extras, this adds their prices and deposits to `base` and `deposit`, so
    // it has to run before the discount is worked out.
    const extras = item.product_extras.map(({ product_extra_id, count }) => {
      const details = this.content.all('product_details');
      const { extras } = find<{ extras: object[] }>(details, product.id, 'product with extras');
      const extra = find<Priced & { title_de: string }>(extras, product_extra_id, 'extra');
      base += atLevel(extra).price * count;
      deposit += depositOf(atLevel(extra)) * count;
      return { count, name: extra.title_de };
    });
    // The minimum limits the discount but never raises the price. At a base of 10 and 15 percent
    // off, 8.5 becomes 9 with a minimum of 9; with a minimum of 12, the `Math.min` below brings it
    // back to 10.
    const lowered = Math.max((base * (100 - discount)) / 100, product.minDiscountPrice ?? 0);
    return {
      item,
      name: item.usingtype === uses.credit ? 'Aufladung Guthaben' : product.label_de,
      extras,
      base: cents(base),
      price: cents(product.noDiscount ? base : Math.min(lowered, base)),
      deposit: cents(deposit),
      vat: leavesHouse ? product.vat_ah : product.vat,
    };
  }
}

/**
 * Ids are compared strictly, so a record with a text id does not match. The cast to `Found` is
 * unchecked, and callers must name the type that the list really holds.
 */
function find<Found>(records: object[], id: number, what: string): Found {
  const found = records.find((record) => Reflect.get(record, 'id') === id);
  if (!found) {
    throw new Refusal(400, `There is no ${what} ${id} here`);
  }
  return found as Found;
}
