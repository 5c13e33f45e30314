import { ContentType } from '../../core/enumerations';
import { ContentRow } from '../content-table';
import { NumberedDataModel } from './bases';

export class ProductTagDataModel extends NumberedDataModel {}

export const productTagRows: ContentRow[] = [
  {
    type: ContentType.ProductTag,
    endpoint: 'webshop/GetNewArticleTags',
    list: 'article_tags',
    model: ProductTagDataModel,
  },
];
