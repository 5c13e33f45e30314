import { SOTItemGroupViewModel } from '../../service/models/item-group-view-model';
import { SOTService } from '../../service/sot.service';

/** Offers what goes with a product of the group, as far as the guest's filter lets it through. */
export function showProductRecommendations(
  sot: SOTService,
  group: SOTItemGroupViewModel,
  isItemTagEnabled: boolean,
): void {
  const tags = sot.GetProductTagFilter();
  const recommendations = group.recommendations
    .map((block) =>
      block.withProducts(
        block.products.filter(({ product_tag_ids }) =>
          tags.every((id) => product_tag_ids.includes(id)),
        ),
      ),
    )
    .filter(({ products }) => products.length > 0);
  if (recommendations.length) {
    sot.OpenProductRecommendationDialog({ recommendations }, isItemTagEnabled);
  }
}
