/*
 * Turns the calls that devices make at the hub into changes of the shared `tables`. Each call has
 * its argument checked first; most then need a seated guest and a point of sale before their own
 * code runs. Answers are plain objects, usually with a status, and what other guests should learn
 * goes out separately through `tables.announce`. A device takes its seat with GetPlace before the
 * calls that need one can succeed.
 */
import { createECDH } from 'node:crypto';
import {
  between,
  filled,
  integer,
  listOf,
  nothing,
  oneOf,
  record,
  text,
  type Check,
} from '../check.ts';
import { readBody } from '../exchange.ts';
import type { HubConnection, HubMethod } from '../hub.ts';
import {
  basketChange,
  flags,
  noticeRequest,
  placeRequest,
  selectionChange,
  status,
} from './records.ts';
import { customerOf, type Guest } from './table.ts';
import type { Tables } from './tables.ts';

const okay = { status: status.okay };
const fail = { status: status.fail };
const error = { status: status.error };
/**
 * The `change_type` whose items are passed on as the whole list; with 1 the same methods are told
 * that it is not.
 */
const whole = 0;

/**
 * Wraps a typed answer as a hub method: a second argument is ruled out and the first is checked
 * before `answer` sees it, so the answers below can rely on its shape.
 */
function method<T>(
  argument: Check<T>,
  answer: (argument: T, connection: HubConnection) => object,
): HubMethod {
  return (connection, given, further) => {
    nothing(further, 'A second argument');
    return answer(argument(given, 'The argument'), connection);
  };
}

function isSubscription(data: string): boolean {
  const { endpoint, keys } = (readBody(data) ?? {}) as { endpoint?: unknown; keys?: unknown };
  return typeof endpoint === 'string' && !!keys;
}

/** What devices can call at the hub. */
export function tableMethods(tables: Tables): Record<string, HubMethod> {
  const { seating } = tables;
  // Made once for each set of methods, so every device gets the same key until the platform is
  // built anew.
  const pushKey = createECDH('prime256v1').generateKeys('base64url');

  /** Without a seat, or without the point of sale, the status is Error. */
  const seated = <T>(argument: Check<T>, answer: (guest: Guest, argument: T) => object) =>
    method(argument, (given, connection) => {
      const guest = tables.guestAt(connection);
      return guest && tables.hasPointOfSale ? answer(guest, given) : error;
    });

  return {
    GetStatus: method(nothing, (_, connection) => {
      // Not `seated`, because a device may ask before it has a place: it then gets an empty table
      // number and no customer.
      const guest = tables.guestAt(connection);
      return {
        has_pos_connection: tables.hasPointOfSale,
        table_no: guest?.table.posNumber ?? '',
        customer: guest && customerOf(guest),
      };
    }),

    GetPlace: method(placeRequest, (request, connection) => {
      // Either a guest or a number comes back, and a number is the status that says why there is
      // no seat.
      const guest = tables.hasPointOfSale
        ? seating.place(connection.location, request)
        : status.error;
      if (typeof guest === 'number') {
        return { status: guest };
      }
      // The calls that need a seat look the guest up by connection, so they depend on this
      // binding.
      tables.bind(connection, guest);
      tables.announce(guest.table, flags.customers);
      return { ...okay, ...guest.table.placeOf(guest) };
    }),

    GetTable: seated(between(1, 7), (guest, part) => ({
      ...okay,
      ...guest.table.read(guest, part),
    })),

    ChangeBasket: seated(basketChange, (guest, { change_type, items }) => {
      // Both baskets are remembered from before the change. The comparisons below tell old from
      // new only as long as `changeBasket` puts new arrays in place instead of altering these.
      const { table, basket } = guest;
      const { groupBasket } = table;
      if (!table.changeBasket(guest, items, change_type === whole)) {
        return fail;
      }
      // The group is told only whether a member's own basket is empty.
      if (groupBasket !== table.groupBasket) {
        tables.announce(table, flags.items);
      } else if (table.group && !basket.length !== !guest.basket.length) {
        // Going from no lines to two is announced, and so is emptying the basket, but going from
        // two to three is not.
        tables.announce(table, flags.customers);
      }
      return okay;
    }),

    MoveToGroupBasket: seated(nothing, (guest) => {
      if (!guest.table.group) {
        return error;
      }
      guest.table.moveToGroupBasket(guest);
      // The flags are single bits, so 4 | 2 sends 6 and reports both changes in one announcement.
      tables.announce(guest.table, flags.items | flags.customers);
      return okay;
    }),

    // Of two members who send at once, the second finds the group's order sent, which is no error.
    Order: seated(record({ order_type: oneOf(0, 1) }), (guest, { order_type: isShared }) => {
      const { table } = guest;
      // `splice(0)` empties the basket in place and hands over its lines, so the same lines cannot
      // be ordered twice.
      const lines = (isShared ? table.groupBasket : guest.basket).splice(0);
      if (lines.length) {
        tables.order(table, lines);
      }
      // An empty basket of one's own is an error, and so is an empty shared one at a table without
      // a group.
      return lines.length || (isShared && table.group) ? okay : error;
    }),

    StartPaymentSelect: seated(nothing, (guest) => {
      tables.startSelection(guest);
      return okay;
    }),

    ChangePaymentSelect: seated(selectionChange, (guest, { change_type, items }) => {
      if (!guest.selection) {
        return error;
      }
      if (!guest.table.select(guest, guest.selection, items, change_type === whole)) {
        return fail;
      }
      tables.selectionChanged(guest);
      return okay;
    }),

    AbortPaymentSelect: seated(nothing, (guest) => {
      tables.endSelection(guest);
      return okay;
    }),

    ServiceCall: seated(record({ message: filled }), ({ table, nickname }, { message }) => {
      tables.serviceCalls.push({ table_no: table.number, nickname, message });
      console.log(`Table ${table.number} calls: ${message}`);
      return okay;
    }),

    ItemsNoticed: seated(record({ items: listOf(integer) }), (guest, { items }) => {
      // Ids that were noticed before do not make the set grow: with 3 already in it, [3] announces
      // nothing, while [3, 4] does.
      const { size } = guest.noticed;
      items.forEach((id) => guest.noticed.add(id));
      if (guest.noticed.size > size) {
        tables.announce(guest.table, flags.customers);
      }
      return okay;
    }),

    GetVapidPublicKey: method(nothing, () => ({ key: pushKey })),

    RegisterNotification: seated(noticeRequest, (guest, { type: isSMS, data }) => {
      // Type 1 needs a phone number with a plus and 7 to 15 digits; type 0 needs the JSON of a
      // push subscription.
      if (!(isSMS ? /^\+\d{7,15}$/.test(data) : isSubscription(data))) {
        return error;
      }
      // Kept one higher than it was sent, 2 for SMS and 1 for push; GetNotificationInfo relies on
      // the 2.
      guest.notice = { type: isSMS ? 2 : 1, data };
      tables.announce(guest.table, flags.customers);
      return okay;
    }),

    GetNotificationInfo: method(nothing, (_, connection) => {
      // Only a phone number is given back; a push subscription, like no notice at all, yields an
      // empty text.
      const notice = tables.guestAt(connection)?.notice;
      return { info: notice?.type === 2 ? notice.data : '' };
    }),

    RecommendGroupNames: method(nothing, (_, { location }) => ({
      group_names: seating.propose(location),
    })),

    ReleaseGroupNames: method(
      record({ group_names: listOf(text) }),
      ({ group_names }, { location }) => {
        seating.release(location, group_names);
        return { success: true };
      },
    ),
  };
}
