import { LabelledViewModel } from '../../store/models/bases';
import type {
  ExtraChoice,
  ProductExtraGroupViewModel,
  ProductExtraItemViewModel,
} from '../catalogue/product-extras';

/** How often the guest wants an extra, by question and extra. Of an extra with subs, only they count. */
export type ChosenExtras = ReadonlyMap<string, number>;

/** An extra or one of its sub extras, as the guest may choose it. */
export class ChoiceExtraItemViewModel extends LabelledViewModel {
  readonly id: number;
  readonly sortNr: number;
  readonly price: number;
  count = 0;

  constructor(
    extra: ProductExtraItemViewModel,
    readonly isAvailable: boolean,
    readonly subExtras: readonly ChoiceExtraItemViewModel[],
  ) {
    super();
    this.id = extra.id;
    this.sortNr = extra.order;
    this.price = extra.price ?? NaN;
    this.label_de = extra.titleDE;
    this.label_en = extra.titleEN;
  }
}

/** A question of the product page. */
export class ChoiceExtraGroupViewModel extends LabelledViewModel {
  readonly sortNr: number;
  /** How many choices there may be, and how many there have to be. */
  readonly max: number;
  readonly min: number;
  readonly count: number;
  readonly items: readonly ChoiceExtraItemViewModel[];
  /** The guest is not asked: the only answer has to be taken. A question once answered stays. */
  readonly hasNoChoice: boolean;

  constructor(group: ProductExtraGroupViewModel, chosen: ChosenExtras) {
    super();
    const { queryOrder, forceMode, maxChoices = 0 } = group;
    this.sortNr = queryOrder;
    this.label_de = group.titleDE ?? '';
    this.label_en = group.titleEN ?? '';
    this.max = maxChoices > 0 ? maxChoices : 1;
    this.min = forceMode ? this.max : 0;
    this.items = createItems(group.productExtraItem);
    const options = optionsOf(this);
    const isAnswered = [...chosen.keys()].some((key) => isAnswerTo(this, key));
    this.hasNoChoice = options.length === 0 || (options.length === 1 && forceMode && !isAnswered);
    this.count = this.countOptions(options, chosen);
    for (const item of this.items.filter(({ subExtras }) => subExtras.length)) {
      item.count = item.subExtras.reduce((sum, { count }) => sum + count, 0);
    }
  }

  /** What was chosen before counts as far as it is still on offer. */
  private countOptions(options: ChoiceExtraItemViewModel[], chosen: ChosenExtras): number {
    let count = 0;
    for (const option of options) {
      const wanted = option.isAvailable ? (chosen.get(keyOf(this, option)) ?? 0) : 0;
      option.count = this.hasNoChoice ? this.max : Math.min(wanted, this.max - count);
      count += option.count;
    }
    return count;
  }
}

function createItems(extras: readonly ProductExtraItemViewModel[]): ChoiceExtraItemViewModel[] {
  return extras
    .filter(({ subIndex }) => subIndex >= 0)
    .map((main) => {
      const subs = extras
        .filter(({ subIndex }) => main.subIndex > 0 && subIndex === -main.subIndex)
        .map((sub) => new ChoiceExtraItemViewModel(sub, main.isAvailable && sub.isAvailable, []));
      const isAvailable = subs.length === 1 ? subs[0].isAvailable : main.isAvailable;
      return new ChoiceExtraItemViewModel(main, isAvailable, subs);
    })
    .sort((a, b) => a.sortNr - b.sortNr);
}

/** What the guest can choose from: of an extra with subs, only these. */
const optionsOf = ({ items }: ChoiceExtraGroupViewModel) =>
  items.flatMap((item) => (item.subExtras.length ? item.subExtras : item));

const keyOf = (group: ChoiceExtraGroupViewModel, { id }: ChoiceExtraItemViewModel) =>
  `${group.sortNr}/${id}`;
const isAnswerTo = (group: ChoiceExtraGroupViewModel, key: string) =>
  key.startsWith(`${group.sortNr}/`);

/** The product's questions with the guest's answers; those that are not asked come first. */
export function createChoiceExtras(
  groups: readonly ProductExtraGroupViewModel[],
  chosen: ChosenExtras,
): ChoiceExtraGroupViewModel[] {
  return groups
    .map((group) => new ChoiceExtraGroupViewModel(group, chosen))
    .sort((a, b) => Number(b.hasNoChoice) - Number(a.hasNoChoice) || a.sortNr - b.sortNr);
}

/** The questions that the guest is asked. */
export function visibleExtragroups(
  groups: readonly ChoiceExtraGroupViewModel[],
): ChoiceExtraGroupViewModel[] {
  return groups.filter(({ hasNoChoice }) => !hasNoChoice);
}

/** A question without a name is counted among those that the guest is asked. */
export function titleOf(
  group: ChoiceExtraGroupViewModel,
  groups: readonly ChoiceExtraGroupViewModel[],
  unnamed: string,
): string {
  return group.label || `${unnamed} ${visibleExtragroups(groups).indexOf(group) + 1}`;
}

/**
 * A question that is answered in full takes no more. The new answer holds: what has sold out or left
 * the menu before does not come back in its place.
 */
export function changeCount(
  chosen: ChosenExtras,
  group: ChoiceExtraGroupViewModel,
  option: ChoiceExtraItemViewModel,
  difference: number,
): ChosenExtras {
  const count = option.count + difference;
  if (count < 0 || group.count + difference > group.max) {
    return chosen;
  }
  const others = [...chosen].filter(([key]) => !isAnswerTo(group, key));
  const answers = optionsOf(group).map((each) => [keyOf(group, each), each.count] as const);
  return new Map([...others, ...answers]).set(keyOf(group, option), count);
}

/** What goes into the basket with the product. */
export function extrasOf(groups: readonly ChoiceExtraGroupViewModel[]): ExtraChoice[] {
  return groups
    .flatMap(({ items }) => items)
    .flatMap((item) => [item, ...item.subExtras])
    .filter(({ count }) => count > 0)
    .map(({ id, count }) => ({ id, count }));
}
