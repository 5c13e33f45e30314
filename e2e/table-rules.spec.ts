/*
 * Checks the rules for seats, shared bills, groups and payments by calling the hub and the HTTP
 * API directly, without opening a page. Guests get their seats from the `tables` fixture, and
 * calls are then made with the place, code and token that a seat carries. The helpers build
 * requests from such a seat or boil a table down to short strings. The steps within a test build
 * on each other: a selection limits the next one, and a payment uses up what was selected.
 * Refusals come back as a `status` from the hub and as an HTTP status from the payment routes.
 */
import { expect, tableCode, test, type Seat, type Tables } from './fixtures/table.ts';

const cappuccino = { name: 'Cappuccino', price: 350, amount: 3 };
const burger = { name: 'Burger', price: 1290, vat: 700 };

/**
 * Copies just the named fields, so that a `status` on the seat does not travel along. `change` is
 * spread last and therefore overrides any field, even with null.
 */
function placeRequest(seat: Seat, change: object = {}) {
  const { table_no, group_name, group_code, nickname, place_no, user_token } = seat;
  const request = { table_no, group_name, group_code, nickname, place_no, user_token };
  return { ...request, release_group_names: [], ...change };
}

/**
 * Takes basket rows as they were read from the table, so a test can send back a row that has
 * become outdated in the meantime.
 */
const diff = (...items: object[]) => ({ change_type: 1, items, return_items: false });

/**
 * Gives undefined when there is no table under the code, and an empty array when the table is
 * there with nothing on its bill.
 */
async function bill(tables: Tables, code = tableCode) {
  return (await tables.table(code))?.items.map(({ am, nd }) => `${am} ${nd}`);
}

test('a seat is given again for its own token, place and table only', async ({ tables }) => {
  const mia = await tables.seat('Mia');
  const ben = await tables.seat('Ben');
  await tables.putItems([{ ...cappuccino, owner: mia }]);
  expect([mia.place_no, ben.place_no]).toEqual([1, 2]);

  const ask = (change: object) => tables.call(ben, 'GetPlace', placeRequest(mia, change));
  // Mia's request goes out through Ben. Three cappuccinos at 350 make 1050, and the count stays at
  // 2, so the new nickname does not make her a third guest.
  expect(await ask({ nickname: 'Maria' })).toMatchObject({
    status: 0,
    user_token: mia.user_token,
    open_amount: 3,
    open_price: 1050,
    customer_count: 2,
  });
  // Each case spoils one aspect of a request that has just succeeded; place 2, for instance, is
  // Ben's. `toEqual` also makes sure that a refusal carries nothing but its status, and so no
  // token.
  for (const [change, status] of [
    [{ place_no: 2 }, 1],
    [{ table_no: '11' }, 1],
    [{ user_token: 'made up' }, 1],
    [{ table_no: '99', place_no: null, user_token: null }, 1],
    [{ nickname: ' chef ' }, 2],
  ] as const) {
    expect(await ask(change), JSON.stringify(change)).toEqual({ status });
  }
  // The very same request that is otherwise granted now gets -1, which keeps an unreachable till
  // apart from a refused seat.
  await tables.steer({ pos: false });
  expect(await ask({})).toEqual({ status: -1 });
});

test('no item is selected or paid twice, and the last one closes the table', async ({
  tables,
  request,
}) => {
  const mia = await tables.seat('Mia');
  const ben = await tables.seat('Ben');
  const [coffee, meal] = await tables.putItems([cappuccino, burger]);

  expect(await tables.select(ben, [coffee, 1])).toEqual({ status: 0 });
  // Ben holds 1 of 3 coffees, so 3 are too many for Mia. The whole call is refused, burger
  // included, which is why her amount is still 0 below.
  expect(await tables.select(mia, [meal, 1], [coffee, 3])).toEqual({ status: 1 });
  expect((await tables.table())?.payments.map(({ am }) => am)).toEqual([0, 350]);
  expect(await tables.select(mia, [coffee, -1])).toEqual({ status: 1 });
  // One burger and the two remaining coffees fit exactly. From here on everything on the bill is
  // selected by somebody.
  expect(await tables.select(mia, [meal, 1], [coffee, 2])).toEqual({ status: 0 });

  await tables.pay(mia);
  expect(await bill(tables)).toEqual(['1 Cappuccino']);
  // Mia's selection was used up by the first payment, so a second one conflicts instead of
  // touching Ben's coffee.
  const again = await request.post('control/tables/pay', { data: { guest: mia.user_token } });
  expect(again.status()).toBe(409);

  await tables.pay(ben);
  expect(await tables.table()).toBeUndefined();
  const next = await tables.seat('Lou');
  // Lou has opened the table anew under the same number. Mia's token from the closed table must
  // not let her in again.
  expect(await tables.call(next, 'GetPlace', placeRequest(mia))).toEqual({ status: 1 });
});

test('a group has a bill, names and a basket of its own', async ({ tables, request }) => {
  await tables.changeSettings({}, { grouporder: { is_active: true, participants_per_group: 2 } });
  const api = async (path: string, data: object) =>
    (await (await request.post(`api/webshop/${path}`, { data })).json()).data;
  const propose = async (): Promise<string[]> =>
    (await api('GetTableGroupInfo', { location: 4711, table_no: '12' })).group_names;

  const names = await propose();
  // Two proposals in a row share no name, so names are held from the moment they are proposed.
  expect((await propose()).filter((name) => names.includes(name))).toEqual([]);
  const anna = await tables.foundGroup(names[1], 'Anna');
  // All three names are released, but the middle one now belongs to Anna's group and must not be
  // proposed again.
  await api('ReleaseGroupNames', { location: 4711, names });
  const later = await propose();
  expect(names.map((name) => later.includes(name))).toEqual([true, false, true]);
  expect((await tables.foundGroup(names[1].toUpperCase(), 'Kim')).status).toBe(3);

  const { group_code: code } = anna;
  // Nicknames and group names are compared without regard to case. Lou fails below for another
  // reason: the group is limited to two participants.
  expect((await tables.joinGroup(anna, 'anna')).status).toBe(2);
  const ben = await tables.joinGroup(anna, 'Ben');
  expect((await tables.joinGroup(anna, 'Lou')).status).toBe(4);
  expect(await api('GetGroupcodeInfo', { code })).toMatchObject({ table_no: '12', is_full: true });
  // A group seat is found under the number of the real table as well as under the group's own.
  for (const table_no of ['12', ben.table_no]) {
    expect((await tables.call(ben, 'GetPlace', placeRequest(ben, { table_no }))).status).toBe(0);
  }
  // Without following the redirect, the test can read its target from the header.
  const link = await request.get(`group/${code}`, { maxRedirects: 0 });
  expect(link.headers()['location']).toMatch(`type=groupcode&loc=4711&groupcode=${code}`);

  // The same product at the same own position again is a new line, not a change of the shared one.
  await tables.fillGroupBasket(anna, [burger]);
  await tables.fillGroupBasket(anna, [burger]);
  await tables.fillBasket(ben, [cappuccino]);
  const [shared] = (await tables.table(code))!.groupBasket;
  // The shared row is Anna's, so Ben cannot change it.
  expect(await tables.call(ben, 'ChangeBasket', diff(shared))).toEqual({ status: 1 });
  await tables.call(anna, 'ChangeBasket', diff({ ...shared, menu_course: 2 }));

  // Both order at the same moment, yet `items` must hold exactly two burgers, since
  // `toMatchObject` compares array lengths. Ben's cappuccino stays in his own basket, as this
  // order type takes only the shared one.
  await Promise.all([anna, ben].map((guest) => tables.call(guest, 'Order', { order_type: 1 })));
  // `shared` was read before the order, and its row can no longer be changed.
  expect(await tables.call(anna, 'ChangeBasket', diff(shared))).toEqual({ status: 1 });
  const { items, guests } = (await tables.table(code))!;
  expect(items).toMatchObject([
    { nd: 'Burger', mc: 2, st: 10, ut: anna.user_token },
    { nd: 'Burger', mc: 0 },
  ]);
  expect(guests.map(({ basket }) => basket.length)).toEqual([0, 1]);
  expect(await bill(tables)).toEqual([]);

  await tables.close(code);
  expect(await api('GetGroupcodeInfo', { code })).toMatchObject({ valide: false });
});

/** Two cappuccinos at 3,50 € with a tip, from a guest who has given no data. */
function orderOf(product_id: number) {
  const parts = ['Co', 'Adress', 'Addition', 'Plz', 'City', 'Country', 'Tel', 'Mail'];
  // Eight parts give 16 address fields, and with the other ten names this makes 26 empty strings.
  const texts = [
    ...parts.flatMap((part) => [`cusDelivery${part}`, `cusBill${part}`]),
    ...['cusTitle', 'cusName', 'cusFname', 'cusPrefix', 'tel1', 'tel2', 'telM'],
    ...['comment', 'partialpaymentInfo', 'token'],
  ];
  const zeros = [
    ...['wantedHandoverDate', 'wantedHandoverTime', 'birth'],
    ...['discountTotal', 'deposit', 'deliveryCost', 'partialPaymentAmount'],
  ];
  const item = { comment: '', usingtype: 0, variable_price: 0, valid_date: 0, product_extras: [] };
  // Amounts are in euros here, while the table counts in cents: 2 × 3.50 = 7, plus 0.70 tip =
  // 7.70. The VAT is contained in the price, 7 − 7 / 1.19 ≈ 1.12, and leaves out the tip.
  return {
    ...Object.fromEntries([...texts.map((name) => [name, '']), ...zeros.map((name) => [name, 0])]),
    ...{ language: 'de', location: 4711, ordertype: 3, currencySymbol: '€', cusGuest: true },
    ...{ baseprice: 7, tip: 0.7, grossprice: 7.7, paymentAmount: 7.7, vat: 1.12 },
    items: [{ ...item, position: 1, product_id, count: 2 }],
    vatStats: [{ percent: 19, assessedAmount: 7, vat: 1.12 }],
  };
}

test('a payment is taken for just what its seat has selected', async ({ tables, request }) => {
  const mia = await tables.seat('Mia');
  const [coffee] = await tables.putItems([cappuccino]);
  const hub = { version: 1, location: 4711, key: 'abcde' };
  const { token } = (await (await request.post('api/socket/GetToken', { data: hub })).json()).data;
  const pay = (auth_token = token) => {
    const { table_no, group_name, group_code, place_no, user_token } = mia;
    const data = {
      ...{ locale: 'de', device: 'android', channel: 'Android' },
      ...{ return_url: '', return_url_params: '', data_json: 'null' },
      order: orderOf(coffee.pi),
      ih_data: { table_no, group_name, group_code, place_no, user_token, auth_token },
    };
    return request.post('api/checkout/MakeAccountingPayment', { data });
  };

  await tables.select(mia, [coffee, 3]);
  // The order is for two cappuccinos but three are selected, so it is turned down.
  expect((await pay()).status()).toBe(409);
  // A new selection replaces the old one instead of adding to it. It now matches the order, so the
  // 403 can only come from the token.
  await tables.select(mia, [coffee, 2]);
  expect((await pay('made up')).status()).toBe(403);
  const { data } = await (await pay()).json();
  expect(data).toMatchObject({ done: 'Authorised', table_name: 'Terrasse 4' });
  // The selection went with the first payment, so the same order no longer matches anything.
  expect((await pay()).status()).toBe(409);
  expect(await bill(tables)).toEqual(['1 Cappuccino']);
});
