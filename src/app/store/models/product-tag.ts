import { ContentType } from '../../core/enumerations';
import { ContentRow } from '../content-table';
import { NumberedDataModel } from './bases';

export class ProductTagDataModel extends NumberedDataModel {
  name_de!: string;
  name_en!: string;
  /** A drawing as markup. */
  svg!: string;
  sort_no!: number;
  /** As in a style sheet; may be empty. */
  color!: string;
  active!: boolean;
  deleted!: boolean;
}

export const productTagRows: ContentRow[] = [
  {
    type: ContentType.ProductTag,
    endpoint: 'webshop/GetNewArticleTags',
    list: 'article_tags',
    model: ProductTagDataModel,
  },
];
