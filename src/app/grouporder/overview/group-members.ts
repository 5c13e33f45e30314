/*
 * Turns one state of the table into an entry for each customer, with the basket lines and the
 * counts and sums of basket and ordered items. Both lists are grouped by token once and then
 * looked up for each customer, so a line whose token fits no customer appears nowhere. Nothing is
 * kept between calls.
 */
import { countOf, valueOf } from '../../inhouse/table/table-views';
import { InHouseTable, NotificationType, TableBasketItem } from '../../server/table-records';

/** Amounts are in currency units, without deposits. */
export interface GroupMemberViewModel {
  userToken: string;
  name: string;
  isOrdering: boolean;
  hasNotification: boolean;
  /**
   * The table's own records, not copies. To show a change, copy the record first, as
   * CourseChoice.withChoice does.
   */
  basket: TableBasketItem[];
  groupBasket_itemsCount: number;
  groupBasket_itemsAmount: number;
  ordered_itemsCount: number;
  ordered_itemsAmount: number;
}

/**
 * Items keep their order within each owner.
 */
function byOwner<Item>(items: Item[], ownerOf: (item: Item) => string): Map<string, Item[]> {
  const owned = new Map<string, Item[]>();
  for (const item of items) {
    const list = owned.get(ownerOf(item)) ?? [];
    // The map holds the array itself, so the push that follows reaches the stored list, whether it
    // is new or was found.
    owned.set(ownerOf(item), list);
    list.push(item);
  }
  return owned;
}

/** In the table's order. */
export function membersOf({ posTable, qdsTable }: InHouseTable): GroupMemberViewModel[] {
  const baskets = byOwner(qdsTable.group_basket_items, ({ user_token }) => user_token);
  const orders = byOwner(posTable.items, ({ userToken }) => userToken);
  return qdsTable.customers.map(({ user_token, nickname, is_ordering, notification_typ }) => {
    // A member without lines gets an empty array, so the counts, the sums and the length check in
    // GroupOverviewService need no special case.
    const basket = baskets.get(user_token) ?? [];
    const ordered = orders.get(user_token) ?? [];
    return {
      userToken: user_token,
      name: nickname ?? '',
      isOrdering: !!is_ordering,
      hasNotification: (notification_typ ?? NotificationType.NONE) !== NotificationType.NONE,
      basket,
      groupBasket_itemsCount: countOf(basket),
      groupBasket_itemsAmount: valueOf(basket),
      ordered_itemsCount: countOf(ordered),
      ordered_itemsAmount: valueOf(ordered),
    };
  });
}
