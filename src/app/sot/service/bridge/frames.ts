// What the bridge sends: a dollar sign, a code of two digits, a colon, the payload.

export interface Frame {
  text: string;
  code: number;
  payload: string;
}

export enum FrameCode {
  paymentDone = 3,
  reset = 4,
  paymentFailed = 5,
  card = 12,
  pager = 14,
  coupon = 16,
  printer = 91,
}

export interface OperationCard {
  no: string;
  /** Already booked on it. */
  amount: number;
  limit: number;
}

/** Nothing for a text of another shape. */
export function readFrame(text: string | undefined): Frame | undefined {
  return text && text.length > 4 && text[0] === '$' && text[3] === ':'
    ? { text, code: Number(text.slice(1, 3)), payload: text.slice(4) }
    : undefined;
}

/** 0 where the frame ends with that digit or before it. */
export function payTypeOf({ text }: Frame): number {
  return text.length > 17 ? Number(text[16]) : 0;
}

export function orderNoOf({ text }: Frame): string | undefined {
  return text.includes('=') ? text.slice(text.lastIndexOf('=') + 1) : undefined;
}

/** Fails on data that are not a record. */
export function readCard(data: string): OperationCard | null {
  const { cardno, amount, limit } = JSON.parse(data) as Record<string, unknown>;
  const no = typeof cardno === 'string' || typeof cardno === 'number' ? String(cardno) : '';
  return no ? { no, amount: Number(amount) || 0, limit: Number(limit) || 0 } : null;
}

/** Fails on data that are not a pager's number. */
export function readPager(data: string): number {
  const pager = Number(data);
  if (!Number.isSafeInteger(pager) || pager < 0) {
    throw new Error('not a number');
  }
  return pager;
}

/** Nothing for an address without a code. Fails on data that are neither address nor code. */
export function readCoupon(data: string): string | undefined {
  const text = data.trim();
  return text.startsWith('TSAR=')
    ? text.slice(5)
    : (new URL(text).searchParams.get('TSAR') ?? undefined);
}
