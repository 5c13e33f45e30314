import { ContentType } from '../../core/enumerations';
import { ContentRow } from '../content-table';
import { NumberedDataModel } from './bases';

export class ArticleAvailabilityDataModel extends NumberedDataModel {}

export const articleAvailabilityRows: ContentRow[] = [
  {
    type: ContentType.ArticleAvailabililty,
    endpoint: 'webshop/GetNewArticleAvailabilities',
    list: 'article_availability',
    model: ArticleAvailabilityDataModel,
  },
];
