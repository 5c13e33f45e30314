/*
 * Runs a small hand-made table record through seatListOf to check the order of the seats, and
 * feeds the items of one seat to sumItems to check which of them merge. Both tests build their
 * seats with seatsWith, so they share the guests, the own token and the time.
 */
import type { InHouseTable, PosTableItem } from '../../server/table-records';
import { ItemPickupState } from '../table/table-views';
import { seatListOf, setExtraString, sumItems } from './seat-list';

const noon = new Date(2026, 11, 18, 12, 0);
const cheese = { name_de: 'Käse', amount: 2 };
const bacon = { name_de: 'Speck', amount: 1 };

function seatsWith(...items: Partial<Record<keyof PosTableItem, unknown>>[]) {
  const burger = { name_de: 'Burger', price: 1290, amount: 1, status: 10, userToken: 'mia' };
  // Nobody orders for idle, so seatListOf has to drop that seat; otherwise it would be listed
  // after ben, as place 5 follows 4.
  const customers = Object.entries({ ben: 4, mia: 3, eva: 1, idle: 5 }).map(
    ([user_token, place_no]) => ({ user_token, place_no, guest: true }),
  );
  const table = {
    posTable: { items: items.map((item) => ({ ...burger, ...item })) },
    qdsTable: { customers },
  };
  return seatListOf(table as InHouseTable, 'mia', noon);
}

it('lists the own seat, the others by place, then what belongs to nobody', () => {
  const owners = ['', 'ben', 'stranger', 'mia', 'eva'];
  const seats = seatsWith(...owners.map((userToken) => ({ userToken, placeNumber: 2 })));
  expect(seats.map(({ id }) => id)).toEqual(['mia', 'eva', 'stranger', 'ben', '']);
});

it('sums only items that a guest cannot tell apart', () => {
  // Seen from noon, 11:51 is nine minutes ago and still waits for pickup, while 11:49 is eleven
  // minutes ago and counts as picked up.
  const ready = { status: 30, readyAt_YMD: 2026_12_18 };
  const [{ items }] = seatsWith(
    { amount: 2 },
    { extras: [cheese, bacon] },
    { ...ready, readyAt_HMS: 11_51_00 },
    { status: 20 },
    { extras: [bacon, cheese] },
    { price: 990 },
    { ...ready, readyAt_HMS: 11_49_00 },
    { extras: [cheese, bacon] },
  );
  const { InPreperation, ReadyForPickUp, PickedUp } = ItemPickupState;
  // The first line counts 3 because the 2 plain pieces and the one with status 20 share a state.
  expect(
    sumItems(items).map((line) => [
      line.count,
      line.price,
      line.state,
      setExtraString(line.extras),
    ]),
  ).toEqual([
    [3, 12.9, InPreperation, ''],
    [2, 12.9, InPreperation, '2x Käse, Speck'],
    [1, 12.9, ReadyForPickUp, ''],
    [1, 12.9, InPreperation, 'Speck, 2x Käse'],
    [1, 9.9, InPreperation, ''],
    [1, 12.9, PickedUp, ''],
  ]);
});
