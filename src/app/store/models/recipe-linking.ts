import { ContentType } from '../../core/enumerations';
import { ContentRow } from '../content-table';
import { PicturedDataModel } from './bases';

/** An entry of the kiosk's menu that stands for several products. */
export class RecipeLinkingDataModel extends PicturedDataModel {
  name_de!: string;
  name_en!: string;
  details_de?: string;
  details_en?: string;
  item_number!: number;
  /** A number as text. */
  free_item_number!: string;
  /** A hidden product is not offered on its own. */
  products!: { product_id: number; hide: boolean }[];
  /** The item groups that show the entry. */
  groups!: { content_type: ContentType; content_id: number }[];
  sot_ordertype_inhouse!: boolean;
  sot_ordertype_takeaway!: boolean;
  use_sot!: boolean;
  deleted!: boolean;

  override FillGaps(): void {
    this.products ??= [];
    this.groups ??= [];
  }
}

export const recipeLinkingRows: ContentRow[] = [
  {
    type: ContentType.RecipeLinking,
    endpoint: 'recipelinking/GetNewRecipeLinkings',
    list: 'recipe_linkings',
    model: RecipeLinkingDataModel,
    synced: 'always',
  },
];
