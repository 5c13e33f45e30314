import {
  SOTBasketItemExtraGroupViewModel,
  SOTBasketItemExtraItemViewModel,
  SOTBasketItemSubExtraItemViewModel,
} from '../../service/models/basket-extras';
import { SOTBasketProductViewModel } from '../../service/models/basket-line';
import {
  SOTProductExtraGroupViewModel,
  SOTProductExtraItemViewModel,
} from '../../service/models/extra-view-models';
import { SOTProductViewModel } from '../../service/models/product-view-model';

type Line = SOTBasketProductViewModel;
type Group = SOTProductExtraGroupViewModel;
type Item = SOTProductExtraItemViewModel;

/** One thing to choose: an extra, or an extra in one of its variants. */
export interface ExtraOption {
  group: Group;
  item: Item;
  sub?: Item;
}

export function optionsOf(group: Group): ExtraOption[] {
  return group.extra_items.flatMap((item): ExtraOption[] =>
    item.is_single ? [{ group, item }] : item.sub_items.map((sub) => ({ group, item, sub })),
  );
}

export function titleOf(extra: { title: string }, sub?: { title: string }): string {
  return sub ? `${extra.title} (${sub.title})` : extra.title;
}

export function priceOf({ item, sub }: ExtraOption): number {
  return item.price + (sub?.price ?? 0);
}

export function visibleExtragroups(product: SOTProductViewModel): Group[] {
  return product.extraGroups.filter(({ hasNoChoice }) => !hasNoChoice);
}

/** The units of a whole group, of one extra, or of one variant of it. */
export function getCount(
  line: Line,
  { group, item, sub }: { group: Group } & Partial<ExtraOption>,
): number {
  const extras = line.extra_groups.find(({ query }) => query === group.query)?.extras ?? [];
  if (!item) {
    return extras.reduce((sum, { count }) => sum + count, 0);
  }
  const extra = extras.find(({ extra_id }) => extra_id === item.id);
  return (sub ? extra?.sub_extras.find(({ extra_id }) => extra_id === sub.id) : extra)?.count ?? 0;
}

export function isExtraSelected(line: Line, option: ExtraOption): boolean {
  return getCount(line, option) > 0;
}

export function isExtraAvailable({ item, sub }: ExtraOption): boolean {
  return !!item.product?.isInStock && (!sub || !!sub.product?.isInStock);
}

export function remainingCapacity(line: Line, group: Group): number {
  return group.max_choices - getCount(line, { group });
}

export function canAddExtra(line: Line, option: ExtraOption): boolean {
  return remainingCapacity(line, option.group) > 0 && isExtraAvailable(option);
}

export const canRemoveExtra = isExtraSelected;

/** An obligatory group is complete with exactly `max_choices` units. */
export function areExtraGroupRequirementsMet(line: Line, group: Group): boolean {
  return !group.force_mode || remainingCapacity(line, group) === 0;
}

export function isComplete(line: Line): boolean {
  return line.model.extraGroups.every((group) => areExtraGroupRequirementsMet(line, group));
}

export function addExtra(line: Line, option: ExtraOption): void {
  if (canAddExtra(line, option)) {
    line.addExtraGroup(option.group.query, option.item.id, option.sub?.id ?? 0);
  }
}

export function removeExtra(line: Line, option: ExtraOption): void {
  if (canRemoveExtra(line, option)) {
    line.removeExtraGroup(option.group.query, option.item.id, option.sub?.id ?? 0);
  }
}

/** Comes as near to the target as the group's room, the stock and the line's own limit allow. */
export function setExtraCountTo(line: Line, target: number, option: ExtraOption): void {
  let before: number | undefined;
  let count = getCount(line, option);
  while (count !== target && count !== before) {
    (count > target ? removeExtra : addExtra)(line, option);
    [before, count] = [count, getCount(line, option)];
  }
}

export function toggleExtraInSingleChoice(line: Line, option: ExtraOption): void {
  if (!isExtraAvailable(option)) {
    return;
  }
  const wasSelected = isExtraSelected(line, option);
  optionsOf(option.group).forEach((other) => setExtraCountTo(line, 0, other));
  if (!wasSelected) {
    addExtra(line, option);
  }
}

/** What a touch on an option does. */
export function onDishClick(line: Line, option: ExtraOption): void {
  (option.group.max_choices === 1 ? toggleExtraInSingleChoice : addExtra)(line, option);
}

/** The only option of each group that leaves the guest nothing to decide. */
function fixedOptions(product: SOTProductViewModel): ExtraOption[] {
  return product.extraGroups.filter(({ hasNoChoice }) => hasNoChoice).flatMap(optionsOf);
}

export function prefillGroupsWithoutChoice(line: Line): void {
  for (const option of fixedOptions(line.model)) {
    setExtraCountTo(line, option.group.max_choices, option);
  }
}

/** There is nothing to choose, and what belongs to the product is in stock. */
export function canAddDirectlytoCart(product: SOTProductViewModel): boolean {
  return product.extraGroups.every(
    (group) =>
      group.hasNoChoice &&
      (!group.force_mode || group.max_choices === 0 || optionsOf(group).some(isExtraAvailable)),
  );
}

/** The product's price with the extras that always come with it. */
export function getBasketProductShownBasePrice(line: Line): number {
  return line.extra_groups
    .filter(({ model }) => model.hasNoChoice)
    .reduce((sum, { priceSum }) => sum + priceSum, line.basePrice);
}

export function getBasketSubExtraPrice(
  extra: SOTBasketItemExtraItemViewModel,
  sub: SOTBasketItemSubExtraItemViewModel,
): number {
  return extra.model.price * sub.count + sub.priceSum;
}

/** The line's extras as the guest reads them, for one unit of the product. */
export function extraRows(line: Line): { text: string; price?: number }[] {
  const row = (
    group: SOTBasketItemExtraGroupViewModel,
    count: number,
    title: string,
    price: number,
  ) => ({
    text: count > 1 ? `${count}x ${title}` : title,
    price: group.model.hasNoChoice ? undefined : price,
  });
  return line.extra_groups.flatMap((group) =>
    group.extras.flatMap((extra) =>
      extra.sub_extras.length
        ? extra.sub_extras.map((sub) =>
            row(group, sub.count, titleOf(extra, sub), getBasketSubExtraPrice(extra, sub)),
          )
        : [row(group, extra.count, extra.title, extra.priceSum)],
    ),
  );
}
