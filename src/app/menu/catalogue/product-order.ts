/*
 * Gives the sort keys for a product list by priority: liked tags, the restaurant's chosen field,
 * then the item number.
 */
import { SortDirection } from '../../core/enumerations';
import type { SortOption } from '../../core/views/paging';
import { MenuSortType } from '../../store/models/menu-settings';
import type { ProductViewModel } from './product-view-model';

/**
 * The literal types let these names pass as fields of the product.
 */
const restaurantsOrder = {
  [MenuSortType.Alphabetic]: 'label',
  [MenuSortType.Itemnumber]: 'artikelNo',
  [MenuSortType.FreeItemnumber]: 'free_item_nr',
} as const;

/** What the guest likes comes first, then the restaurant's own order holds. */
export function productOrder(sortType: MenuSortType): SortOption<ProductViewModel>[] {
  return [
    { field: 'amountOfLikedTags', direction: SortDirection.DESC },
    { field: restaurantsOrder[sortType], direction: SortDirection.ASC },
    { field: 'artikelNo', direction: SortDirection.ASC },
  ];
}
