/*
 * Answers the requests under /control/tables, with which hub and tables can be inspected and
 * driven from outside. A GET yields a snapshot; with another method the rest of the path picks an
 * entry of orders, whose body check runs before the platform is touched. Seating, baskets and free
 * calls go through the hub's methods over a makeshift connection, while items, states, payment and
 * closing act on Tables directly. Unknown orders, tables, guests and methods end in a 404 Refusal.
 */
import {
  between,
  filled,
  integer,
  listOf,
  number,
  oneOf,
  optional,
  record,
  Refusal,
  text,
  yesOrNo,
  type Check,
} from '../check.ts';
import { sendJson, type Handler } from '../exchange.ts';
import type { Platform } from '../platform.ts';
import type { BasketLine } from './records.ts';
import { customerOf, type Guest, type Table } from './table.ts';

const anything: Check<unknown> = (value) => value;

/**
 * Just undefined counts as missing; null, 0 and false pass.
 */
function found<T>(value: T | undefined, what: string): T {
  if (value === undefined) {
    throw new Refusal(404, `There is no ${what}`);
  }
  return value;
}

/** By a table's code or by a group's. */
function tableOf({ tables: { seating } }: Platform, code: string): Table {
  const table = seating.codes.find((entry) => entry.code === code);
  // A table's code opens the single guests' bill if need be, whereas a group's code must belong to
  // an open group.
  return table
    ? seating.tableAt(table.location, table.number)
    : found(seating.groupWith(code), `table or group ${code}`);
}

const guestOf = ({ tables }: Platform, token: string) =>
  found(tables.seating.guestWith(token), 'such guest');

const dish = record({
  name: filled,
  price: integer,
  product_id: optional(integer),
  amount: optional(between(1, 99)),
  vat: optional(integer),
  menu_course: optional(integer),
  freetext: optional(text),
  /** The owner's user token; missing for an item without an owner. */
  owner: optional(filled),
});

function lineOf(given: ReturnType<typeof dish>, position: number, guest?: Guest): BasketLine {
  // Dishes without a product_id get one from their position, so that they differ from each other:
  // the first becomes 9001, the second 9002.
  const { name, price, product_id = 9000 + position, amount = 1, vat = 1900 } = given;
  return {
    user_token: guest?.token ?? '',
    place_number: guest?.place ?? 0,
    ihah: 'IH',
    position,
    product_id,
    name_de: name,
    name_en: name,
    freetext: given.freetext ?? '',
    amount,
    menu_course: given.menu_course ?? 0,
    orgprice: price,
    price,
    pe: 1,
    discount: 0,
    vat,
    usingType: 0,
    validDate_YMD: 0,
    extras: [],
    book_info: '',
  };
}

/** Calls the hub as a guest without a device would. */
function call(platform: Platform, from: Guest | number, method: string, args: unknown[]) {
  // This connection is not entered in hub.connections here, and Tables.tell() sends to the entries
  // there. A plain number is the location of somebody who has no seat yet.
  const connection = { id: '', location: typeof from === 'number' ? from : from.table.location };
  if (typeof from !== 'number') {
    // Needed before the call, so that tables.guestAt() can resolve the connection to its guest.
    platform.tables.bind(connection, from);
  }
  return found(platform.hub.methods.get(method), `method ${method}`)(connection, ...args);
}

/**
 * Checks the body first, so a malformed one is refused before anything has changed.
 */
const order =
  <T>(body: Check<T>, carryOut: (order: T, platform: Platform) => unknown) =>
  (given: unknown, platform: Platform) =>
    carryOut(body(given, 'The body'), platform);

/** By what follows "/control/tables". */
const orders: Record<string, (body: unknown, platform: Platform) => unknown> = {
  '': order(
    record({
      kitchen: optional(yesOrNo),
      pos: optional(yesOrNo),
      refuse: optional(between(0, 1000)),
      location: optional(integer),
      event: optional(filled),
      args: optional(listOf(anything)),
      drop: optional(yesOrNo),
      forget: optional(yesOrNo),
      method: optional(filled),
      times: optional(integer),
      delay: optional(number),
      result: anything,
      error: optional(text),
    }),
    (given, { hub, tables }) => {
      const { location, event, args = [], method, times = 1, delay, result, error } = given;
      // A missing switch keeps the present value; ?? instead of || lets false and 0 take effect.
      tables.hasKitchen = given.kitchen ?? tables.hasKitchen;
      tables.hasPointOfSale = given.pos ?? tables.hasPointOfSale;
      hub.refusals = given.refuse ?? hub.refusals;
      for (const [token, connection] of hub.connections) {
        if ((location ?? connection.location) === connection.location) {
          // Sending comes before dropping and forgetting, so one order can deliver a last event
          // and then cut the connection. Once the entry is forgotten, Tables.tell() no longer
          // reaches the guest through it.
          if (event !== undefined) {
            hub.send(connection, event, ...args);
          }
          if (given.drop) {
            hub.drop(connection);
          }
          if (given.forget) {
            hub.connections.delete(token);
          }
        }
      }
      if (method !== undefined) {
        hub.scripted.push({ method, times, delay, result, error });
      }
    },
  ),

  '/seat': order(
    record({ code: filled, nickname: text, group_name: optional(filled) }),
    ({ code, nickname, group_name = '' }, platform) => {
      const { location, number: table_no, group } = tableOf(platform, code);
      // A null user_token makes Seating.place() give out a new seat instead of looking for an old
      // one.
      const newSeat = { release_group_names: [], place_no: null, user_token: null };
      const request = { ...newSeat, table_no, nickname, group_name, group_code: group?.code ?? '' };
      return call(platform, location, 'GetPlace', [request]);
    },
  ),

  '/call': order(
    record({ guest: filled, method: filled, args: optional(listOf(anything)) }),
    ({ guest, method, args = [] }, platform) =>
      call(platform, guestOf(platform, guest), method, args),
  ),

  '/basket': order(record({ guest: filled, dishes: listOf(dish) }), (given, platform) => {
    const guest = guestOf(platform, given.guest);
    // Positions count from 1; up to 1000, Table.changeBasket() takes a line as one of the guest's
    // own basket.
    const items = given.dishes.map((entry, index) => lineOf(entry, index + 1, guest));
    return call(platform, guest, 'ChangeBasket', [{ change_type: 0, items, return_items: false }]);
  }),

  '/items': order(record({ code: filled, dishes: listOf(dish) }), ({ code, dishes }, platform) => {
    // The owners are looked up before the order is placed, so an unknown token leaves the bill
    // untouched.
    const lines = dishes.map((entry, index) =>
      lineOf(entry, index + 1, entry.owner ? guestOf(platform, entry.owner) : undefined),
    );
    return platform.tables.order(tableOf(platform, code), lines);
  }),

  '/state': order(
    record({
      code: filled,
      state: oneOf(0, 10, 20, 30, 40, 50, 60),
      ids: optional(listOf(integer)),
      at: optional(record({ ymd: integer, hms: integer })),
    }),
    ({ code, state, ids, at }, platform) => {
      const table = tableOf(platform, code);
      // Without ids all items are meant, but an empty list selects none, since includes() then
      // gives false and ?? keeps it.
      const items = table.items.filter(({ id }) => ids?.includes(id) ?? true);
      // A missing time makes setState() use the present one; it is stored just for the ready
      // state.
      platform.tables.setState(table, items, state, at);
    },
  ),

  '/pay': order(record({ guest: filled }), ({ guest }, platform) =>
    platform.tables.paymentOf(guestOf(platform, guest)).settle(),
  ),

  '/close': order(record({ code: filled }), ({ code }, platform) =>
    platform.tables.close(tableOf(platform, code)),
  ),
};

function overview({ hub, tables }: Platform) {
  // Sets and Maps become arrays because JSON would show them as empty objects. Guests are copied
  // field by field because guest.table leads back to the table, a cycle that JSON cannot hold.
  return {
    connections: [...hub.connections.values()].map(({ id, location, socket }) => ({
      id,
      location,
      isOpen: socket !== undefined,
    })),
    calls: hub.calls,
    tables: [...tables.seating.open].map((table) => ({
      code: table.group?.code ?? tables.seating.codeOf(table.location, table.number)?.code,
      group: table.group,
      guests: table.guests.map((guest) => ({ ...customerOf(guest), basket: guest.basket })),
      items: table.items,
      groupBasket: table.groupBasket,
      payments: table.payments,
    })),
    reservedNames: [...tables.seating.reserved.values()].flatMap((names) => [...names]),
    serviceCalls: tables.serviceCalls,
    notices: tables.notices,
  };
}

/** Shows hub and tables, and plays the staff, the network and other guests. */
export const steerTables: Handler = ({ platform, request, response, url, body }) => {
  if (request.method === 'GET') {
    return sendJson(response, overview(platform));
  }
  // The path /control/tables/seat leaves "/seat" as the key.
  const name = url.pathname.slice('/control/tables'.length);
  // Orders that return nothing, such as "/close", are answered with an empty object.
  sendJson(response, found(orders[name], `order ${name}`)(body, platform) ?? {});
};
