/*
 * Checks a kiosk's order in two passes. The first tests the form: members, their order, and their
 * ranges. The second prices each line again from the location's settings, products and extras in
 * the content store, and compares the result with the amounts the kiosk sent. Sums are made in
 * whole cents and divided by 100 only for comparing, so adding up brings no rounding errors.
 */
import {
  between,
  check,
  integer,
  listOf,
  oneOf,
  record,
  Refusal,
  text,
  type Check,
} from '../check.ts';
import type { ContentStore } from '../content.ts';

/**
 * Rounds because 1.15 * 100 is 114.99999999999999 in floating point; the result is 115.
 */
const cents = (amount: number) => Math.round(amount * 100);

/**
 * 1.15 passes, as 115 / 100 gives it back; 1.155 does not survive the round trip and is refused.
 */
const money = check<number>(
  'an amount in whole cents',
  (value) => typeof value === 'number' && value >= 0 && cents(value) / 100 === value,
);

/** The point of sale reads the members one after the other. */
function inOrder<Shape extends Record<string, Check<unknown>>>(shape: Shape) {
  return (value: unknown, at: string) => {
    const checked = record(shape)(value, at);
    // Compares the names joined by commas, so the same members in another order are refused.
    expect(`${at}'s members`, String(Object.keys(value as object)), String(Object.keys(shape)));
    return checked;
  };
}

/**
 * The order of the members here is part of the check: moving one changes which payloads pass.
 */
const order = inOrder({
  paymenttype: oneOf(1, 2, 3),
  cardno: text,
  pagerno: between(0, 999_999),
  customer: oneOf(0),
  webvoucherno: oneOf(0),
  tip: money,
  price: money,
  discount_percentage: oneOf(0),
  products: listOf(
    inOrder({
      product_id: integer,
      pe: integer,
      price: money,
      vat_level: oneOf(1, 2),
      count: between(1, 99),
      addons: check<string>(
        'numbers with commas in between',
        (value) => typeof value === 'string' && /^(\d+(,\d+)*)?$/.test(value),
      ),
      addons_price: money,
      valid_date: oneOf(0),
    }),
  ),
});

export type KioskOrder = ReturnType<typeof order>;

interface Amounts {
  price: number;
  dep?: number;
  dep_ah?: number;
}
/**
 * An item may have its own amounts for each `pe`; `sum` prefers these to the item's general ones.
 */
type Priced = Amounts & { prices?: (Amounts & { pe: number })[] };

/**
 * Returns `never`, so it can stand after `??` and leave the found value's type without undefined.
 */
function refuse(reason: string): never {
  throw new Refusal(400, reason);
}

function expect(what: string, found: unknown, expected: unknown): void {
  if (found !== expected) {
    refuse(`${what} should be ${expected}, got ${found}`);
  }
}

/** In cents, by the location's own menu. */
function lineTotal(
  line: KioskOrder['products'][number],
  content: ContentStore,
  location: number,
): number {
  const at = `Product ${line.product_id}`;
  const isToGo = line.vat_level === 2;
  const service = isToGo ? 'pickup' : 'in_house';
  const [settings] = content.all(1017, String(location));
  // Also covers a location without settings: the expected value is then undefined, which no
  // integer equals, so the code below can rely on `settings`.
  expect(`${at}: pe`, line.pe, settings?.[`${service}_default_pe`]);
  const product =
    content
      .all(17, `${location}_${settings[`${service}_sortiment`]}`)
      .find(({ product_id, deleted }) => product_id === line.product_id && !deleted) ??
    refuse(`${at} is not on the menu`);
  const details = content.all('product_details').find(({ id }) => id === product['id']);
  const offered = (details?.['extras'] ?? []) as (Priced & { rez_id: number })[];
  // An extra named twice is found twice and charged twice. Empty `addons` give no extras.
  const extras = (line.addons ? line.addons.split(',') : []).map(
    (id) =>
      offered.find(({ rez_id }) => rez_id === Number(id)) ?? refuse(`${at} has no extra ${id}`),
  );
  const sum = (items: Priced[], member: keyof Amounts) =>
    items
      .map((item) => item.prices?.find(({ pe }) => pe === line.pe) ?? item)
      .reduce((total, amounts) => total + cents(amounts[member] ?? 0), 0);
  const all = [product as unknown as Priced, ...extras];
  // With a product at 3.50 and `dep` 0.25 and an extra at 0.50, this is 425. `addons_price` has to
  // be 0.50, without any `dep`.
  const price = sum(all, 'price') + sum(all, isToGo ? 'dep_ah' : 'dep');
  expect(`${at}: addons_price`, line.addons_price, sum(extras, 'price') / 100);
  expect(`${at}: price`, line.price, price / 100);
  // The line's `price` is for one piece; the count enters only here, so two pieces give 850.
  return price * line.count;
}

/** Adds the order up again; throws a `Refusal` that names what does not agree. */
export function checkOrder(payload: string, content: ContentStore, location: number): KioskOrder {
  // Text that is not JSON throws a `SyntaxError` here, not a `Refusal`.
  const taken = order(JSON.parse(payload), 'The order');
  if (!taken.products.length) {
    refuse('The order has no products');
  }
  if (taken.paymenttype === 3 && !taken.cardno) {
    refuse('A card payment needs a card');
  }
  const total = taken.products.reduce((sum, line) => sum + lineTotal(line, content, location), 0);
  // For a total of 850 cents, 5 % is 42.5 and rounds to 43, so a tip of 0.43 passes. No tip passes
  // as 0 %.
  if (![0, 5, 10, 15].some((percent) => Math.round((total * percent) / 100) === cents(taken.tip))) {
    refuse(`The tip of ${taken.tip} is not 5, 10 or 15 % of ${total / 100}`);
  }
  // The tip is part of the order's price: 850 and 43 cents make 8.93.
  expect('The order: price', taken.price, (total + cents(taken.tip)) / 100);
  return taken;
}
