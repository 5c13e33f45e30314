import { ItemTagStatus } from '../core/enumerations';
import { LabelledViewModel } from '../store/models/bases';
import type { ProductTagDataModel } from '../store/models/product-tag';

/** A tag as guests see it, and what they think of it. */
export class ItemTagViewModel extends LabelledViewModel {
  id!: number;
  /** A drawing as markup from outside: show it through `| drawing`. */
  svgIcon!: string;
  sortNumber!: number;
  color!: string;
  itemTagStatus!: ItemTagStatus;

  static of(record: ProductTagDataModel): ItemTagViewModel {
    return Object.assign(new ItemTagViewModel(), {
      id: record.id,
      label_de: record.name_de,
      label_en: record.name_en,
      svgIcon: record.svg,
      sortNumber: record.sort_no,
      color: record.color,
      itemTagStatus: ItemTagStatus.neutral,
    });
  }
}
