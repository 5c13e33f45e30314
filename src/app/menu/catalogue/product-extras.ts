import { localised } from '../../core/language/current-locale';
import { ProductDetailsDataModel, ProductExtra, queryGroups } from '../../store/models/product';
import type { ProductPrices } from './product-prices';

export class ProductExtraItemViewModel {
  id!: number;
  rez_id!: number;
  product_id!: number;
  order!: number;
  titleDE!: string;
  titleEN!: string;
  /** Above 0: has sub extras, which carry the same number below 0. */
  subIndex!: number;
  /** With the guest's discount. Missing: not sold at the guest's price level. */
  price?: number;
  deposit?: number;
  isAvailable!: boolean;

  get title(): string {
    return localised(this.titleDE, this.titleEN);
  }
}

/** A question of the product page, with its possible answers. */
export class ProductExtraGroupViewModel {
  queryOrder!: number;
  /** The guest has to choose as many as there may be. */
  forceMode!: boolean;
  maxChoices?: number;
  titleDE!: string | null;
  titleEN!: string | null;
  productExtraItem!: ProductExtraItemViewModel[];

  get title(): string {
    return localised(this.titleDE ?? '', this.titleEN ?? '');
  }
}

/** The extras of a product range, each followed by its sub extras. */
function offeredExtras(
  range: string,
  { extras }: ProductDetailsDataModel,
): { main: ProductExtra; subs: ProductExtra[] }[] {
  const offered = extras.filter((extra) => !extra[`NoSort${range}`]);
  return offered
    .filter(({ SubIndex }) => SubIndex >= 0)
    .map((main) => ({
      main,
      subs: main.SubIndex > 0 ? offered.filter(({ SubIndex }) => SubIndex === -main.SubIndex) : [],
    }));
}

export function mapToProductExtraItemViewModel(
  extra: ProductExtra,
  prices: ProductPrices,
): ProductExtraItemViewModel {
  const { discountPrice, deposit } = prices.extras[extra.id] ?? {};
  return Object.assign(new ProductExtraItemViewModel(), {
    id: extra.id,
    rez_id: extra.rez_id,
    product_id: extra.product_id,
    order: extra.sort_nr,
    titleDE: extra.title_de,
    titleEN: extra.title_en,
    subIndex: extra.SubIndex,
    price: discountPrice,
    deposit,
    isAvailable: discountPrice !== undefined,
  });
}

/** The questions that a product asks in a range. The prices have to include the extras. */
export function createProductExtras(
  range: string,
  details: ProductDetailsDataModel,
  prices: ProductPrices,
): ProductExtraGroupViewModel[] {
  const { extramode, extratext_de, extratext_en } = details;
  const offered = offeredExtras(range, details);
  return queryGroups
    .map((q) =>
      Object.assign(new ProductExtraGroupViewModel(), {
        queryOrder: q,
        forceMode: !!extramode?.getForceMode(q),
        maxChoices: extramode ? extramode[`c${q}`] : 1,
        titleDE: extratext_de?.[`q${q}`] || null,
        titleEN: extratext_en?.[`q${q}`] || null,
        productExtraItem: offered
          .filter(({ main }) => main.getQ(q))
          .flatMap(({ main, subs }) => [main, ...subs])
          .map((extra) => mapToProductExtraItemViewModel(extra, prices)),
      }),
    )
    .filter(({ productExtraItem }) => productExtraItem.length);
}

export interface ExtraChoice {
  id: number;
  count: number;
}

/** What comes with a product that is added without asking: the only answer of each question. */
export function defaultExtras(range: string, details: ProductDetailsDataModel): ExtraChoice[] {
  const offered = offeredExtras(range, details);
  return queryGroups
    .map((q) => offered.filter(({ main }) => main.getQ(q)))
    .filter((answers) => answers.length === 1)
    .map(([{ main }]) => ({ id: main.id, count: 1 }));
}

/** What a guest cannot but choose: forced questions with a single answer, as often as asked for. */
export function forcedExtras(range: string, details: ProductDetailsDataModel): ExtraChoice[] {
  const { extramode } = details;
  if (!extramode) {
    return [];
  }
  const offered = offeredExtras(range, details);
  return queryGroups
    .filter((q) => extramode.getForceMode(q))
    .flatMap((q) => {
      const answers = offered.filter(({ main }) => main.getQ(q));
      if (answers.length !== 1 || answers[0].subs.length > 1) {
        return [];
      }
      const [{ main, subs }] = answers;
      const count = Math.max(extramode[`c${q}`] || 0, 1);
      return [main, ...subs].map(({ id }) => ({ id, count }));
    });
}
