import { VoucherServiceType, WebShopMode } from '../../core/enumerations';

/** What the device remembers of a basket when it is ordered. */
export interface OrderedBasket {
  service: WebShopMode | null;
  voucherservice: VoucherServiceType | null;
  location: number | null;
  /** Their ids; none at a table, whose server keeps the basket. */
  products: number[];
}

/** Whether the guest has begun another basket since: choosing a place or a service anew empties it. */
export function isBegunSince(current: OrderedBasket, ordered: OrderedBasket): boolean {
  // A table's basket is kept by its server, so only the service tells.
  if (current.service === WebShopMode.OrderToTable) {
    return ordered.service !== current.service;
  }
  const isSame =
    current.service === ordered.service &&
    current.location === ordered.location &&
    current.products.some((id) => ordered.products.includes(id));
  return current.products.length > 0 && !isSame;
}
