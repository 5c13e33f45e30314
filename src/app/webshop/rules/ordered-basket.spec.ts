/*
 * Checks when a basket counts as begun after the order was placed, for baskets with products and
 * for tables.
 */
import { WebShopMode } from '../../core/enumerations';
import { isBegunSince, OrderedBasket } from './ordered-basket';

const basket = (service: WebShopMode, products: number[], location = 101): OrderedBasket => ({
  service,
  voucherservice: null,
  location,
  products,
});
const { TakeAway, OrderToTable } = WebShopMode;

// One shared product is enough to be the same basket: 901 alone still matches an order of 901 and
// 902. At a table, the products are not looked at.
it.each([
  ['the ordered basket', basket(TakeAway, [901]), basket(TakeAway, [901, 902]), false],
  ['no basket', basket(TakeAway, []), basket(TakeAway, [901]), false],
  ['other dishes', basket(TakeAway, [903]), basket(TakeAway, [901]), true],
  ['another restaurant', basket(TakeAway, [901], 102), basket(TakeAway, [901]), true],
  ['the table that was paid', basket(OrderToTable, []), basket(OrderToTable, []), false],
  ['a table since the pickup', basket(OrderToTable, []), basket(TakeAway, [901]), true],
])('%s', (_, current, ordered, isNew) => {
  expect(isBegunSince(current, ordered)).toBe(isNew);
});
