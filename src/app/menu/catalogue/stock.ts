import type { ArticleAvailabilityDataModel } from '../../store/models/article-availability';

/** What a location has left, by the products' numbers at the point of sale. */
export interface Stock {
  counts: ReadonlyMap<number, number>;
  blacklist: ReadonlySet<number>;
}

function numbersIn(list: string): number[] {
  return list ? list.split('|').map((entry) => Number.parseInt(entry, 10)) : [];
}

/** Counts that cannot be told apart count as unknown; then `reject` is called. */
export function readStock(
  { product_ids, product_ids_count, product_ids_blacklist }: ArticleAvailabilityDataModel,
  reject: () => void,
): Stock {
  let ids = numbersIn(product_ids);
  let counts = numbersIn(product_ids_count);
  if (ids.length !== counts.length) {
    // Only one of the lists may end with a separator.
    [ids, counts] = [product_ids, product_ids_count].map((list) =>
      numbersIn(list?.replace(/^\|+|\|+$/g, '')),
    );
  }
  const isReadable = ids.length === counts.length;
  if (!isReadable) {
    reject();
  }
  return {
    counts: new Map(isReadable ? ids.map((id, index) => [id, counts[index]]) : []),
    blacklist: new Set(numbersIn(product_ids_blacklist)),
  };
}
