import { Ordertype } from '../../core/enumerations';
import { lastOrderKey, ValueStorageFacility } from '../../core/environment/value-storage-facility';
import type { CoreLogService } from '../../core/log/core-log.service';

/** The members of the last order that may tell who ordered. */
interface WhoOrdered {
  ordertype: Ordertype;
  customerMail: string;
  handoverStreet: string;
  deliveryAddressViewModel: object | null;
}

/** The order without what it tells about the customer. */
export function withoutCustomer<Order extends WhoOrdered>(order: Order): Order {
  // Unless it was a delivery, this is the restaurant's street.
  const handoverStreet = order.ordertype === Ordertype.delivery ? '' : order.handoverStreet;
  return { ...order, customerMail: '', deliveryAddressViewModel: null, handoverStreet };
}

/**
 * Takes a former customer's mail and address out of the last order. The rest stays, because a
 * payment on an outside page may still come back for it.
 */
export async function forgetWhoOrdered(
  log: CoreLogService,
  valueStorage: ValueStorageFacility,
  newCustomerMail?: string,
): Promise<void> {
  try {
    const order = await valueStorage.get<WhoOrdered>(0, lastOrderKey);
    if (!order || order.customerMail === newCustomerMail) {
      return;
    }
    const { customerMail, handoverStreet, deliveryAddressViewModel } = order;
    const rest = withoutCustomer(order);
    if (customerMail || deliveryAddressViewModel || handoverStreet !== rest.handoverStreet) {
      await valueStorage.set(0, lastOrderKey, rest);
    }
  } catch (error) {
    log.error('forgetWhoOrdered', 'valueStorage', error);
  }
}
