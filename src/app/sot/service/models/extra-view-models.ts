import { currentLocale } from '../../../core/language/current-locale';
import type {
  ProductExtraGroupViewModel,
  ProductExtraItemViewModel,
} from '../../../menu/catalogue/product-extras';
import type { SOTProductMap, SOTProductViewModel } from './product-view-model';

/** German and English have their own title or none; other languages take what there is. */
function titleOf({ titleDE, titleEN }: { titleDE: string | null; titleEN: string | null }): string {
  const locale = currentLocale();
  return (locale === 'de' ? titleDE : locale === 'en' ? titleEN : titleEN || titleDE) ?? '';
}

export class SOTProductExtraItemViewModel {
  readonly id = this.extra.id;
  /** The extra's number in the order. */
  readonly rez_id = this.extra.rez_id;
  readonly order = this.extra.order;
  readonly product_id = this.extra.product_id;
  readonly price = this.extra.price ?? 0;
  readonly deposit = this.extra.deposit ?? 0;
  /** Missing in the catalogue: the extra is not available. */
  readonly product: SOTProductViewModel | undefined;
  readonly sub_items: SOTProductExtraItemViewModel[];
  readonly is_single: boolean;

  constructor(
    private readonly extra: ProductExtraItemViewModel,
    subItems: readonly ProductExtraItemViewModel[],
    products: SOTProductMap,
  ) {
    this.product = products.get(extra.product_id);
    this.sub_items = subItems.map((item) => new SOTProductExtraItemViewModel(item, [], products));
    this.is_single = !subItems.length;
  }

  get title(): string {
    return titleOf(this.extra);
  }
}

export class SOTProductExtraGroupViewModel {
  readonly query = this.group.queryOrder;
  /** The guest has to choose exactly `max_choices` units. */
  readonly force_mode = this.group.forceMode;
  readonly max_choices = this.group.maxChoices ?? 1;
  readonly extra_items: SOTProductExtraItemViewModel[];
  readonly countOfExtraOptions: number;
  /** Nothing to decide: the screens fill the group and do not show it. */
  readonly hasNoChoice: boolean;

  constructor(
    private readonly group: ProductExtraGroupViewModel,
    products: SOTProductMap,
  ) {
    // Extras that share their sub extras each bring them along.
    const items = [...new Map(group.productExtraItem.map((item) => [item.id, item])).values()].sort(
      (a, b) => a.order - b.order,
    );
    const isPriced = ({ price }: ProductExtraItemViewModel) => price !== undefined;
    this.extra_items = items
      .filter((item) => item.subIndex >= 0 && isPriced(item))
      .flatMap((item) => {
        const subItems = item.subIndex
          ? items.filter((sub) => sub.subIndex === -item.subIndex)
          : [];
        const priced = subItems.filter(isPriced);
        const isOffered = priced.length > 0 || !subItems.length;
        return isOffered ? [new SOTProductExtraItemViewModel(item, priced, products)] : [];
      });
    const options = this.extra_items.reduce((sum, item) => sum + (item.sub_items.length || 1), 0);
    this.countOfExtraOptions = options;
    this.hasNoChoice = options === 0 || (options === 1 && this.force_mode);
  }

  get title(): string {
    return titleOf(this.group);
  }
}
