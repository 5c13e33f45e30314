import { ContentType } from '../../core/enumerations';
import { ContentRow } from '../content-table';
import { NumberedDataModel } from './bases';

/** A location's stock. The lists are texts with "|" in between; products go by `product_id`. */
export class ArticleAvailabilityDataModel extends NumberedDataModel {
  /** Customer number. */
  location!: number;
  product_ids!: string;
  /** In the order of `product_ids`; -1: plenty. */
  product_ids_count!: string;
  /** Products that are unavailable, whatever their count. */
  product_ids_blacklist!: string;
}

export const articleAvailabilityRows: ContentRow[] = [
  {
    type: ContentType.ArticleAvailabililty,
    endpoint: 'webshop/GetNewArticleAvailabilities',
    list: 'article_availability',
    model: ArticleAvailabilityDataModel,
    synced: 'unless reduced',
  },
];
