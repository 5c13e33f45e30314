/*
 * Checks the rules by which table records become what the group sees: a basket line combined with
 * its product, the totals of each member, and the limit on members. The functions get plain
 * objects, so no Angular setup is needed. The objects hold little more than the fields that a rule
 * reads and are cast to the full types.
 */
import type { InHouseTable, TableBasketItem } from '../../server/table-records';
import type { MenuCourse, WebshopSettings } from '../../store/models/webshop-settings';
import { BasketItemViewModel } from '../../webshop/rules/basket-item';
import { isGroupFull } from '../invite/group-order-share.service';
import { memberBasketLine } from './group-lines';
import { membersOf } from './group-members';

/**
 * The price is in hundredths of a currency unit and for one piece: 3 pieces at 200 make a line of
 * 6.
 */
const record = (change: Partial<TableBasketItem> = {}) =>
  ({ name_de: 'Limo', amount: 3, price: 200, menu_course: 2, ...change }) as TableBasketItem;
const product = (change: Partial<BasketItemViewModel> = {}) =>
  new BasketItemViewModel().with({ labelDE: 'Limonade', default_menucourse: 1, ...change });
const courses = [{ id: 1 }, { id: 2 }] as MenuCourse[];

// With the deposit, 3 × 2.00 + 3 × 0.25 = 6.75. At the table's price of 180 the line is 3 × 1.80 =
// 5.40, although the product says 2. Course 7 is not among the offered 1 and 2, so it becomes 0.
it.each([
  ['adds the deposit', record(), product({ deposit: 0.25 }), { price: 6.75, menucourse: 2 }],
  ["keeps the table's price", record({ price: 180 }), product({ price: 2 }), { price: 5.4 }],
  ['hides a course that is not offered', record({ menu_course: 7 }), product(), { menucourse: 0 }],
  [
    'has no course unless its product has',
    record(),
    product({ default_menucourse: 0 }),
    { menucourse: 0 },
  ],
  ['does without its product', record(), null, { label: 'Limo', price: 6, menucourse: 0 }],
])("a member's basket line %s", (_, item, known, expected) => {
  // Only the fields named in a case are compared; the others may have any value.
  expect(memberBasketLine(item, known, courses)).toMatchObject(expected);
});

it('counts units by member, and gives a line without a customer to nobody', () => {
  const table = {
    posTable: { items: [{ userToken: 'b', amount: 2, price: 450 }] },
    qdsTable: {
      customers: [{ user_token: 'a' }, { user_token: 'b', notification_typ: 2 }],
      group_basket_items: [
        record({ user_token: 'a', amount: 2, price: 10 }),
        record({ user_token: 'gone' }),
        record({ user_token: 'a', amount: 3, price: 10 }),
      ],
    },
  } as InHouseTable;
  // Member a has 2 + 3 = 5 units at 10, which is 0.5; member b has 2 ordered units at 450, which
  // is 9. The length of the array is compared as well, so an extra entry for the token without a
  // customer would fail.
  expect(membersOf(table)).toMatchObject([
    { groupBasket_itemsCount: 5, groupBasket_itemsAmount: 0.5, hasNotification: false },
    { basket: [], ordered_itemsCount: 2, ordered_itemsAmount: 9, hasNotification: true },
  ]);
});

// The group is full once the members reach the limit: 3 of 4 leaves room, 4 of 4 does not. A setup
// without a limit never fills up, while a missing setup counts as full even for one member.
it.each([
  [{ participants_per_group: 4 }, 3, false],
  [{ participants_per_group: 4 }, 4, true],
  [{}, 99, false],
  [undefined, 1, true],
])('a group set up as %o with %i members is full: %s', (grouporder, members, isFull) => {
  expect(isGroupFull({ in_house_order: { grouporder } } as WebshopSettings, members)).toBe(isFull);
});
