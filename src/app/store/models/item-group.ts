/*
 * Defines the synced record of an item group, two view models of which the second extends the
 * first, and the row that ties the record class to its endpoint.
 */
import { ContentType } from '../../core/enumerations';
import { ContentRow } from '../content-table';
import { LabelledViewModel, PicturedDataModel } from './bases';

export class ItemGroupDataModel extends PicturedDataModel {
  release!: boolean;
  public!: boolean;
  deleted!: boolean;
  sort_nr!: number;
  use_label!: boolean;
  label_de!: string;
  label_en!: string;
  /** Product groups whose products belong here. */
  item_mappings!: number[];

  /**
   * ModelManager calls this before it keeps a record, so a missing or null list becomes empty and
   * a present one stays.
   */
  override FillGaps(): void {
    this.item_mappings ??= [];
  }
}

/** A tab of the product list. */
export class ItemGroupMenuViewModel extends LabelledViewModel {
  id!: number;
  sort_nr!: number;
  item_mappings!: number[];
}

export class ItemGroupViewModel extends ItemGroupMenuViewModel {
  use_label!: boolean;
  imagePhoto!: string;
}

export const itemGroupRows: ContentRow[] = [
  {
    type: ContentType.Item_Group,
    endpoint: 'menu/GetNewItemGroups',
    list: 'item_groups',
    model: ItemGroupDataModel,
    synced: 'always',
  },
];
