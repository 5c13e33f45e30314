/*
 * Provides customers with known sign-in data, along with the likes, ratings and orders that belong
 * to them. Orders are kept in a short form with ages in minutes, and `orderRecord` expands each
 * into a full record with moments counted back from the current time. This happens when
 * `demoCustomers` is called, so the orders are as old as stated at that point and age normally
 * afterwards. Addresses and labels of the restaurants are copied in from `restaurants`.
 */
import type { NewCustomer } from '../accounts.ts';
import type { ContentSeed } from './index.ts';
import { restaurants } from './locations.ts';
import { stampMembers, stampOf } from '../stamps.ts';

/** A customer who can sign in, with likes, ratings and orders. */
export interface DemoCustomer extends NewCustomer {
  /**
   * Kept apart from `record`, as these are lists of content with types of their own.
   */
  content: ContentSeed[];
}

interface Order {
  id: number;
  minutesAgo: number;
  restaurant: number;
  orderType: 1 | 2 | 3;
  /**
   * The price covers the whole row, not one piece: two pizzas at 26.4 add 26.4 to the payment. Any
   * texts after the price are extras, each of which is recorded with a count of 1 and no price.
   */
  items: [count: number, name: string, price: number, ...extras: string[]][];
  fee?: number;
  tip?: number;
  /**
   * Leaves the moment of completion at -1; otherwise it equals the wanted handover.
   */
  isOpen?: boolean;
  receipt?: [code: string, pin: string];
}

const day = 24 * 60;

const orders: Order[] = [
  {
    id: 70518,
    minutesAgo: 10,
    restaurant: 4711,
    orderType: 1,
    items: [
      [1, 'Brivola-Burger mit Röstzwiebeln', 13.9, 'Käse'],
      [1, 'Süßkartoffel-Pommes', 5.9],
    ],
    isOpen: true,
  },
  {
    id: 70341,
    minutesAgo: 6 * day + 40,
    restaurant: 4711,
    orderType: 2,
    items: [
      [2, 'Steinofen-Pizza Peperoni', 26.4],
      [1, 'Hauslimonade Zitrone-Minze', 4.9],
    ],
    fee: 2.5,
    tip: 3,
    receipt: ['7H2KQ9', '4821'],
  },
  {
    id: 69877,
    minutesAgo: 19 * day + 95,
    restaurant: 4718,
    orderType: 3,
    items: [
      [1, 'Falafel-Bowl mit Zitronen-Tahini', 11.9],
      [1, 'Pancakes mit Ahornsirup', 8.9],
      [2, 'Cappuccino', 7.2, 'Hafermilch'],
    ],
    tip: 2.8,
    receipt: ['M4XW1D', '0937'],
  },
  {
    id: 68210,
    minutesAgo: 47 * day + 210,
    restaurant: 4713,
    orderType: 1,
    items: [[3, 'Linguine mit Tomatensugo', 37.2]],
  },
];

/**
 * Rounds to two decimals but stays in the main currency unit, unlike the function of the same name
 * in the checkout, which returns whole cents. It removes the tiny errors of adding decimal
 * fractions.
 */
const cents = (amount: number) => Math.round(amount * 100) / 100;

function orderRecord({ restaurant, items, fee = 0, tip = 0, receipt, ...order }: Order) {
  // The `!` checks nothing at run time: an order must name a restaurant from the list, or reading
  // its label below throws.
  const place = restaurants.find(({ id }) => id === restaurant)!;
  // Counts from the moment of ordering, not from now. For an order placed 10 minutes ago, 0 gives
  // that moment and 30 gives a time 20 minutes ahead, which is why an open order can still await
  // its handover.
  const minutesAfter = (minutes: number) =>
    stampOf(new Date(Date.now() + (minutes - order.minutesAgo) * 60_000));
  const never = { ymd: -1, hms: -1 };
  const ordered = minutesAfter(0);
  const handover = minutesAfter(30);
  // The sum starts at fee plus tip, so the order with rows of 26.4 and 4.9, a fee of 2.5 and a tip
  // of 3 comes to 36.8.
  return {
    id: order.id,
    status: 1,
    deleted: false,
    order_type: order.orderType,
    ...stampMembers('order_at', ordered),
    ...stampMembers('wanted_handover_at', handover),
    ...stampMembers('pickedupfrom_pos_at', ordered),
    ...stampMembers('in_processing_pos_at', ordered),
    ...stampMembers('process_completed_pos_at', order.isOpen ? never : handover),
    ...stampMembers('operation_failure_pos_at', never),
    location: restaurant,
    loc_label_de: place.label_de,
    loc_label_en: place.label_en,
    loc_street: place.street,
    loc_zip: place.zip,
    loc_city: place.town,
    payment_method: 26,
    currency: '€',
    payment_amount: cents(items.reduce((sum, [, , price]) => sum + price, fee + tip)),
    delivery_fee: fee,
    tip,
    ravelo_code: receipt?.[0] ?? '',
    ravelo_pin: receipt?.[1] ?? '',
    items: items.map(([count, name, price, ...extras]) => ({
      count,
      name,
      price,
      extras: extras.map((extra) => ({ count: 1, name: extra })),
    })),
  };
}

/**
 * A `ContentStore` keys likes by both numbers, as in "4/4711", so liking the same thing twice
 * leaves one record. Having no stamp, a like counts as created when it is put there.
 */
const like = (content_type: number, content_id: number) => ({
  content_type,
  content_id,
  deleted: false,
});

/**
 * Returns fresh objects on each call, with the order times worked out anew.
 */
export function demoCustomers(): DemoCustomer[] {
  return [
    {
      mail: 'emma@brivola.example',
      password: 'lecker123',
      record: {
        prefix: 'Frau',
        fname: 'Emma',
        name: 'Lindner',
        bday_ymd: 19930614,
        gender: 1,
        address: 'Schottenstraße 8',
        zip_code: '78462',
        city: 'Konstanz',
        country: 'Deutschland',
        telephone_mobile: '+491713920030',
        further_addresses: [
          {
            token: 'office',
            address_type: 1,
            co: 'Seeblick Architekten',
            address: 'Bücklestraße 3',
            addition: '2. Stock',
            zip: '78467',
            city: 'Konstanz',
            country: 'Deutschland',
            telefon: '+491713920031',
          },
        ],
      },
      content: [
        {
          type: 1002,
          records: [like(4, 4711), like(4, 4718), like(17, 101), like(0, 43), like(2, 1)],
        },
        { type: 1003, records: [{ content_type: 0, content_id: 43, rating: 80, message: '' }] },
        { type: 1009, records: orders.map(orderRecord) },
      ],
    },
    {
      // Sees what is released but not yet public, and eats for less.
      mail: 'jonas@brivola.example',
      password: 'lecker123',
      record: { fname: 'Jonas', name: 'Keller', is_testuser: true, discount: 15 },
      content: [{ type: 1002, records: [like(4, 4711)] }],
    },
  ];
}
