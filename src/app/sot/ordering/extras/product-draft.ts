import { SOTBasket } from '../../service/models/basket';
import {
  SOTBasketProductEditModel,
  SOTBasketProductViewModel,
} from '../../service/models/basket-line';
import { SOTProductViewModel } from '../../service/models/product-view-model';
import { SOTService } from '../../service/sot.service';
import { prefillGroupsWithoutChoice } from './extras-selection';

/** A product being put together, in a basket of its own. */
export interface ProductDraft {
  tempBasket: SOTBasket;
  tempProduct: SOTBasketProductViewModel;
}

/** Starts with the extras that always come with the product, and with those of an edited line. */
export function startDraft(
  sot: SOTService,
  product: SOTProductViewModel,
  edited?: SOTBasketProductEditModel,
): ProductDraft {
  const tempBasket = sot.GetNewProductBasket(product);
  const [tempProduct] = tempBasket.products;
  if (edited) {
    restore(tempProduct, edited);
  }
  prefillGroupsWithoutChoice(tempProduct);
  for (const item of product.extraGroups.flatMap(({ extra_items }) => extra_items)) {
    if (!item.product) {
      console.debug(`Missing Product for Extra [ProductID=${item.product_id}] "${item.title}"`);
    }
  }
  return { tempBasket, tempProduct };
}

/** What the guest has chosen stays chosen, in stock or not. */
function restore(line: SOTBasketProductViewModel, edited: SOTBasketProductEditModel): void {
  line.count = edited.count;
  for (const { query, extras } of edited.extra_groups) {
    for (const { count, extra_id, sub_extra_id } of extras) {
      for (let unit = 0; unit < count; unit++) {
        line.addExtraGroup(query, extra_id, sub_extra_id);
      }
    }
  }
}
