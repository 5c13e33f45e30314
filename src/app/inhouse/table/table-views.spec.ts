/*
 * Feeds raw records with the server's short member names through the decoders and hands the result
 * to the view functions, so both are checked together. The clock is fixed shortly after midnight,
 * which puts the pick-up limit on the day before. The table built here has one listed customer,
 * and items of other owners show how strangers and nobody are treated.
 */
import type { InHouseTable, PosTableItem } from '../../server/table-records';
import { DecodePosTable, DecodeQdsTable } from './table-decoding';
import {
  countOf,
  ItemPickupState,
  itemsReadyForPickUp,
  pickupStateOf,
  seatsOf,
  valueOf,
} from './table-views';

/**
 * Months count from 0, so this is 19 December 2026 at 00:05. Ten minutes earlier is 23:55 on the
 * 18th.
 */
const now = new Date(2026, 11, 19, 0, 5);
const itemsOf = (...it: object[]) => DecodePosTable({ it }).items!;

function tableOf(items: PosTableItem[]): InHouseTable {
  const customers = [{ user_token: 'mia', place_no: 1, guest: true, noticed_items: [2, 3] }];
  const qdsTable = { customers, payments: [], user_basket_items: [], group_basket_items: [] };
  return { posTable: { items }, qdsTable };
}

it('decodes items with their extras, and invents no list', () => {
  expect(DecodePosTable({ tn: '12', it: null })).toEqual({ tableNumber: '12' });
  const names = { name_de: '', name_en: '' };
  expect(itemsOf({ pr: 350, op: 400 }, { pr: 350 }, { ex: [{ pi: 50, li: 80 }] })).toEqual([
    { ...names, price: 350, orgprice: 400 },
    { ...names, price: 350, orgprice: 350 },
    { ...names, extras: [{ ...names, amount: 1, productID: 50, linked: 80 }] },
  ]);
});

it('adds up a basket whose lines have members in another type', () => {
  // The null and the 'x' are dropped, so lines[1] is the fourth entry. The count is 1 + 2 = 3, and
  // the value is 450 + 2 * 300 = 1050 cents, or 10.5.
  const gb = [{ amount: 1, price: 450 }, null, 'x', { amount: '2', price: '300', name_de: 7 }];
  const lines = DecodeQdsTable({ gb }).group_basket_items!;
  expect([countOf(lines), valueOf(lines), lines[1].name_de]).toEqual([3, 10.5, '7']);
  expect(() => DecodePosTable({ it: 'none' })).toThrow();
});

// Ready at 23:55:00 is exactly ten minutes ago and still counts as ready; one second earlier is
// past the limit. A date of 0 does not expire.
it.each([
  [{ st: 20 }, ItemPickupState.InPreperation],
  [{ st: 30, rd: 2026_12_18, rt: 23_55_00 }, ItemPickupState.ReadyForPickUp],
  [{ st: 30, rd: 2026_12_18, rt: 23_54_59 }, ItemPickupState.PickedUp],
  [{ st: 30, rd: 0, rt: 0 }, ItemPickupState.ReadyForPickUp],
  [{ st: 40 }, ItemPickupState.PickedUp],
  [{ st: 60 }, ItemPickupState.None],
])('five minutes after midnight %j has the state %d', (item, state) => {
  expect(pickupStateOf(itemsOf(item)[0], now)).toBe(state);
});

it('gives every item a seat, also those of nobody and of a stranger', () => {
  const seats = seatsOf(tableOf(itemsOf({ ut: 'lou', pn: 7 }, { ut: '' }, {}, { ut: 'mia' })));
  expect(
    [...seats].map(([token, { customer, pos_items }]) => [
      token,
      customer?.place_no,
      pos_items.length,
    ]),
  ).toEqual([
    ['mia', 1, 1],
    ['', undefined, 2],
    ['lou', 7, 1],
  ]);
});

it('counts the own ready items that are new or still shown', () => {
  const ready = { ut: 'mia', st: 30 };
  const table = tableOf(
    itemsOf(
      ...[1, 2, 3].map((id) => ({ ...ready, id })),
      { ...ready, id: 4, ut: 'ben' },
      { ...ready, id: 5, rd: 2026_12_18, rt: 20_00_00 },
    ),
  );
  // Item 2 was noticed, 3 was too but is still shown, 4 belongs to ben, and 5 expired hours ago.
  expect(itemsReadyForPickUp(table, 'mia', [3], now).map(({ id }) => id)).toEqual([1, 3]);
  // Ben owns a ready item but is not a listed customer, so he gets nothing.
  expect(itemsReadyForPickUp(table, 'ben', [], now)).toEqual([]);
});
