import {
  anyRecord,
  between,
  check,
  filled,
  listOf,
  number,
  optional,
  record,
  text,
  yesOrNo,
  type Check,
} from './check.ts';
import type { ContentSeed } from './data/index.ts';
import { sendJson, type Handler } from './exchange.ts';
import type { Platform } from './platform.ts';
import { steerTables } from './tables/steering.ts';
import { voucherNumber } from './api/vouchers.ts';

export interface LoggedRequest {
  /** Milliseconds since 1970. */
  at: number;
  method: string;
  path: string;
  query: Record<string, string>;
  headers: Record<string, unknown>;
  body: unknown;
  /** 0 while the request is unanswered, and when its answer was dropped. */
  status: number;
}

/** An answer that a test has asked for in place of the platform's own. */
export interface ScriptedAnswer {
  path: string;
  times: number;
  delay?: number;
  status?: number;
  body?: unknown;
  drop?: boolean;
}

const kinds: unknown[] = ['product_details', 'fixed_basket', 'payment'];
const storeType = check<ContentSeed['type']>(
  'a content type',
  (value) => Number.isInteger(value) || kinds.includes(value),
);
const records = record({
  type: storeType,
  key: optional(text),
  records: listOf(anyRecord),
  replace: optional(yesOrNo),
});
const answers = record({
  path: filled,
  times: optional(between(1, 1000)),
  delay: optional(number),
  status: optional(between(200, 599)),
  body: (value) => value,
  drop: optional(yesOrNo),
});
const customers = record({
  mail: filled,
  password: filled,
  activated: optional(yesOrNo),
  record: optional(anyRecord),
});
const voucher = record({
  cardnumber: voucherNumber,
  balance: optional(number),
  balance_bonus: optional(number),
  discount_bonus: optional(number),
});
const tokens = record({ seconds: optional(number) });

/** A path as the app names it, "news/GetNewNews"; addresses outside the API keep their slash. */
export function nameOf(path: string): string {
  return path.replace(/^\/?api\//, '');
}

/** A name that ends in a slash stands for everything below it. */
function isBelow(path: string, name: string): boolean {
  return path === name || (name.endsWith('/') && path.startsWith(name));
}

const order =
  <T>(body: Check<T>, carryOut: (order: T, platform: Platform) => void): Handler =>
  ({ platform, response, body: given }) => {
    carryOut(body(given, 'The body'), platform);
    sendJson(response, {});
  };

/** What tests and people look at and change, by the path below "/control/". */
export const steering: Record<string, Handler> = {
  requests: ({ platform, response, url }) => {
    const name = nameOf(url.searchParams.get('path') ?? '');
    sendJson(
      response,
      platform.requests.filter(({ path }) => name === '' || isBelow(path, name)),
    );
  },
  orders: ({ platform, response }) => sendJson(response, platform.orders.list()),
  records: order(records, ({ replace, ...seed }, { content }) =>
    replace ? content.replace(seed) : content.put(seed),
  ),
  answers: order(answers, ({ path, times = 1, ...answer }, { scripted }) =>
    scripted.push({ path: nameOf(path), times, ...answer }),
  ),
  customers: order(customers, (customer, { accounts }) => accounts.add(customer)),
  vouchers: order(voucher, (values, { vouchers }) => vouchers.issue(values)),
  device: (exchange) => exchange.platform.phones.steer(exchange),
  tables: steerTables,
  tokens: order(tokens, ({ seconds }, { signIns }) => {
    signIns.secondsToLive = seconds;
  }),
};

/** Takes the next answer that was scripted for a path. */
export function takeScripted(scripted: ScriptedAnswer[], path: string): ScriptedAnswer | undefined {
  const index = scripted.findIndex((answer) => isBelow(path, answer.path));
  const answer = scripted[index];
  if (answer && --answer.times === 0) {
    scripted.splice(index, 1);
  }
  return answer;
}
