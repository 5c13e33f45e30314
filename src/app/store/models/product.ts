import { ContentType } from '../../core/enumerations';
import { ContentRow } from '../content-table';
import { NumberedDataModel, PicturedDataModel } from './bases';

export class ProductDataModel extends PicturedDataModel {
  /** The product's number at the point of sale. */
  product_id!: number;
  saleable!: boolean;
}

export class ProductDetailsDataModel extends NumberedDataModel {}

export const productRows: ContentRow[] = [
  {
    type: ContentType.sub_Product,
    endpoint: 'menu/GetNewProducts4',
    list: 'products',
    model: ProductDataModel,
  },
];
