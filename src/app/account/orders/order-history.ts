import { Observable, startWith, switchMap } from 'rxjs';
import type { OrderHistoryDataModel } from '../../store/models/order-history';
import type { ObjectObserver } from '../../store/object-observer';

export enum OrderHistoryType {
  TakeAway = 1,
  Delivery = 2,
  OrderToTable = 3,
}

export type OrderHistoryViewModel = Pick<
  OrderHistoryDataModel,
  'id' | 'order_at' | 'order_at_ymd' | 'order_type' | 'loc_label_de' | 'payment_amount' | 'currency'
>;

/** The text key and the icon. Every other type counts as an order at the table. */
export function describeOrderType(type: number): { label: string; icon: string } {
  switch (type) {
    case OrderHistoryType.TakeAway:
      return { label: 'phMenuService_TakeAway', icon: 'tessaro-abholen.svg' };
    case OrderHistoryType.Delivery:
      return { label: 'phMenuService_Delivery', icon: 'tessaro-liefern.svg' };
    default:
      return { label: 'phMenuService_OderToTable', icon: 'tessaro-tisch.svg' };
  }
}

/** Years and their orders, both newest first. */
export function ordersByYear(
  orders: readonly OrderHistoryViewModel[],
): Map<string, OrderHistoryViewModel[]> {
  const years = new Map<string, OrderHistoryViewModel[]>();
  for (const order of orders.toSorted((a, b) => b.order_at.getTime() - a.order_at.getTime())) {
    const year = String(order.order_at.getFullYear());
    const ofYear = years.get(year) ?? [];
    ofYear.push(order);
    years.set(year, ofYear);
  }
  return years;
}

/**
 * Reads what the device has, and again after each change. The backend is asked meanwhile, since an
 * order just paid, or its new state, is not on the device yet.
 */
export function followOrders<T>(
  store: ObjectObserver<OrderHistoryDataModel>,
  read: () => Promise<T>,
): Observable<T> {
  // A failure is logged with the request; what is stored stays on screen.
  store.RefreshObjectsFromServer(Date.now()).catch(() => undefined);
  return store.ObserveChanges.pipe(startWith(null), switchMap(read));
}
