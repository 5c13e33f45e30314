/*
 * Freezes the answers that depend on the moment and the guest, and passes the rest through. The
 * constructor asks the model's schedule once and narrows the given tags to the product's own; the
 * getters read that stored result or the model. Another time or another set of liked tags
 * therefore needs a new instance.
 */
import { LabelledViewModel } from '../../store/models/bases';
import type { ProductDataModel } from '../../store/models/product';
import type { ScheduleContext, ScheduleResult } from '../../store/models/product-schedule';
import type { ItemTagViewModel } from './item-tag-view-model';

/** A product in a list, as it could be ordered when the list was made. */
export class ProductViewModel extends LabelledViewModel {
  readonly itemTags: ItemTagViewModel[];
  readonly amountOfLikedTags: number;
  private readonly schedule: ScheduleResult;

  constructor(
    readonly location: number,
    readonly model: ProductDataModel,
    itemTags: readonly ItemTagViewModel[] | null | undefined,
    likedTagIds: readonly number[] | null | undefined,
    context: ScheduleContext,
  ) {
    super();
    const { tag_ids = [] } = model;
    this.label_de = model.label_de;
    this.label_en = model.label_en;
    // Keeps the order of the given tags, not that of `tag_ids`: tags 2, 3, 4 with `tag_ids` [4, 2]
    // give 2, 4.
    this.itemTags = itemTags?.filter(({ id }) => tag_ids.includes(id)) ?? [];
    // Without liked tags the test yields undefined for each tag, so the count is 0.
    this.amountOfLikedTags = this.itemTags.filter(({ id }) => likedTagIds?.includes(id)).length;
    this.schedule = model.isScheduledFor(context);
  }

  get availible(): boolean {
    return this.schedule.active;
  }

  /** Why it cannot be ordered. */
  get schadule_hint(): string {
    return this.schedule.hint;
  }

  get id(): number {
    return this.model.id;
  }

  get product_id(): number {
    return this.model.product_id;
  }

  get artikelNo(): number {
    return this.model.artikel_nr;
  }

  get free_item_nr(): number {
    return this.model.free_item_nr;
  }
}
