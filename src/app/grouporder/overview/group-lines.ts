import { localisedUnlessBlank } from '../../core/language/current-locale';
import { CoreUtils } from '../../core/utilities/core-utils';
import { ItemPickupState, pickupStateOf, valueOf } from '../../inhouse/table/table-views';
import type { PosTableItem, TableBasketItem } from '../../server/table-records';
import type { MenuCourse } from '../../store/models/webshop-settings';
import type { BasketItemViewModel, ShownExtra } from '../../webshop/rules/basket-item';

/** A line as the group's screens show it, in the current language. */
export interface GroupLine {
  /** Unique among a member's lines of one kind. */
  id: number;
  label: string;
  /** YYYYMMDD, 0 for none. */
  valid_date: number;
  extras: readonly ShownExtra[];
  count: number;
  /** Of one piece. */
  deposit: number;
  /** Of the whole line, with its deposit. */
  price: number;
  /** 0: the line shows no courses. */
  menucourse: number;
}

export interface GroupBasketItemViewModel extends GroupLine {
  record: TableBasketItem;
}

export interface MemberOrderedItemViewModel extends GroupLine {
  state: ItemPickupState;
}

function described(item: TableBasketItem | PosTableItem) {
  return {
    label: localisedUnlessBlank(item.name_de, item.name_en),
    valid_date: item.validDate_YMD ?? 0,
    extras: (item.extras ?? []).map(({ name_de, name_en, amount }) => ({
      title: localisedUnlessBlank(name_de, name_en),
      count: amount,
      subIndex: 0,
    })),
    count: item.amount,
    deposit: 0,
    price: valueOf([item]),
  };
}

function listed(course: number, courses: readonly MenuCourse[]): number {
  return courses.some(({ id }) => Number(id) === course) ? course : 0;
}

/** From the table's record alone. */
export function groupBasketLine(record: TableBasketItem): GroupBasketItemViewModel {
  return { ...described(record), record, id: record.position, menucourse: record.menu_course };
}

/**
 * With what only the location's product knows: deposit, nested extras, whether it has a course.
 * The price stays the table's, since this device knows no discount but that of its own guest.
 */
export function memberBasketLine(
  record: TableBasketItem,
  product: BasketItemViewModel | null,
  courses: readonly MenuCourse[],
): GroupBasketItemViewModel {
  const line = groupBasketLine(record);
  if (!product) {
    return { ...line, menucourse: 0 };
  }
  return {
    ...line,
    label: product.label,
    extras: product.product_extras,
    deposit: product.deposit,
    price: CoreUtils.moneyRound(line.price + product.deposit * line.count),
    menucourse: product.default_menucourse > 0 ? listed(line.menucourse, courses) : 0,
  };
}

export function memberOrderedLine(
  item: PosTableItem,
  courses: readonly MenuCourse[],
  now: Date,
): MemberOrderedItemViewModel {
  return {
    ...described(item),
    id: item.id,
    menucourse: listed(item.menuCourse, courses),
    state: pickupStateOf(item, now),
  };
}
