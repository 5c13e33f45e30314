import type { ItemTagStatus } from '../../core/enumerations';
import { drawingImage } from '../../core/markup/clean-markup';
import { LabelledViewModel } from '../../store/models/bases';
import type { ProductTagDataModel } from '../../store/models/product-tag';

/** A tag as guests see it, and what they think of it. */
export class ItemTagViewModel extends LabelledViewModel {
  readonly id: number;
  /** A drawing from outside: show it through `| drawing`. */
  readonly svgIcon: string;
  readonly color: string;
  private drawnImage?: string;

  constructor(
    private readonly record: ProductTagDataModel,
    readonly itemTagStatus: ItemTagStatus,
  ) {
    super();
    this.id = record.id;
    this.label_de = record.name_de;
    this.label_en = record.name_en;
    this.svgIcon = record.svg;
    this.color = record.color;
  }

  /** The drawing in the tag's own colour, as an image for a style. */
  get image(): string {
    return (this.drawnImage ??= drawingImage(this.svgIcon, this.color));
  }

  withStatus(itemTagStatus: ItemTagStatus): ItemTagViewModel {
    return new ItemTagViewModel(this.record, itemTagStatus);
  }
}
